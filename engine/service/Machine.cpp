#include "engine/service/Machine.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <optional>

#include "engine/service/KeptFile.h"

static std::optional<bool> internet;

std::string Machine::Name() {
    char name[256] = "";
    gethostname(name, sizeof name - 1);
    return name;
}

std::string Machine::Language() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    std::string language = locales && locales->language ? locales->language : "";
    SDL_free(locales);
    return language;
}

std::string Machine::UserFolder(const std::string& game) {
    auto valueOf = [](const char* name) {
        const char* value = std::getenv(name);
        return std::filesystem::path(value ? value : "");
    };
    const std::filesystem::path data = valueOf("XDG_DATA_HOME"), home = valueOf("HOME");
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
        int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        bool isUp = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
        found = found || (isUp && (family == AF_INET || family == AF_INET6));
    }
    freeifaddrs(connections);
    return found;
}
