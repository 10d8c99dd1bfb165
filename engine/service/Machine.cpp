/*
 * Describes the computer and its user from environment variables, the host name and the network
 * interfaces. Each call looks afresh; what lasts between calls is the choice made with
 * SetInternet, which HasInternet puts before anything the system reports.
 */
#include "engine/service/Machine.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <optional>
#include <sstream>

#include "engine/service/KeptFile.h"

static std::optional<bool> internet;

static std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string Machine::Name() {
    char name[256] = "";
    // The array starts as zeros and its last byte isn't offered, so a name that is cut off still
    // ends with a zero.
    gethostname(name, sizeof name - 1);
    return name;
}

// Found as the system's own programs find them, but LANGUAGE also counts where no locale is set.
std::vector<std::string> Machine::Languages() {
    std::string locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (locale.empty()) locale = Variable(name);
    // A locale of C or POSIX means no language at all, even when LANGUAGE lists some.
    if (locale == "C" || locale == "POSIX") return {};

    const std::string preferred = Variable("LANGUAGE");
    std::istringstream names(preferred.empty() ? locale : preferred);
    std::vector<std::string> languages;
    for (std::string name; std::getline(names, name, ':');)  // pt_BR.UTF-8
        languages.push_back(name.substr(0, name.find_first_of("_.@")));
    return languages;
}

std::string Machine::UserFolder(const std::string& game) {
    const std::filesystem::path data = Variable("XDG_DATA_HOME"), home = Variable("HOME");
    if (data.empty() && home.empty()) return "";
    const std::filesystem::path folder = (data.empty() ? home / ".local/share" : data) / game;
    return KeptFile::MakeFolder(folder) ? folder.string() + "/" : "";
}

void Machine::SetInternet(bool has) { internet = has; }

// Some connection to other machines must do: nobody is called to find out.
bool Machine::HasInternet() {
    if (internet) return *internet;
    ifaddrs* connections = nullptr;
    if (getifaddrs(&connections) != 0) return false;
    bool found = false;
    for (const ifaddrs* each = connections; each; each = each->ifa_next) {
        // An interface can come without an address, so the pointer is checked before its family is
        // read.
        int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        bool isUp = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
        found = found || (isUp && (family == AF_INET || family == AF_INET6));
    }
    freeifaddrs(connections);
    return found;
}
