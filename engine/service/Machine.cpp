#include "engine/service/Machine.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <optional>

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
    char* path = SDL_GetPrefPath(nullptr, game.c_str());
    std::string folder = path ? path : "";
    SDL_free(path);
    return folder;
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
