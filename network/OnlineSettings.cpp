#include "network/OnlineSettings.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"
#include "engine/service/rooms/NetLink.h"
#include "platform/PlatformEnvironment.h"
#include "save/SaveData.h"

static std::string Setting(const std::string& path) {
    if (!Content::HasData("online")) return "";
    return Content::Data("online").value(nlohmann::json::json_pointer(path), "");
}

std::string OnlineSettings::Application() { return Setting("/application"); }

std::string OnlineSettings::Region() {
    static constexpr const char* BY_CODE[] = {"eu", "us", "asia", "jp", "", "au", "usw", "sa", "cae"};
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    const int code =
        save ? save->GetPreferences().OnlineServerRegion() : SaveData::Preferences().OnlineServerRegion();
    return size_t(code) < std::size(BY_CODE) ? BY_CODE[code] : "";
}

std::string OnlineSettings::Server() {
    if (!askedServer.empty()) return askedServer;
    const std::string regional = Setting("/regions/" + Region());
    return regional.empty() ? Setting("/server") : regional;
}

std::string OnlineSettings::StatusAddress() {
    if (askedServer.empty() && !Setting("/status").empty()) return Setting("/status");
    const auto server = ServerAddress::From(Server());
    return server ? "http://" + server->Text() + "/status" : "";
}
