#include "network/OnlineSettings.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"
#include "engine/service/rooms/NetLink.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/OnlineVersion.h"
#include "platform/PlatformEnvironment.h"
#include "save/SaveData.h"

static std::string Setting(const std::string& path) {
    if (!Content::HasData("online")) return "";
    return Content::Data("online").value(nlohmann::json::json_pointer(path), "");
}

std::string OnlineSettings::Application() { return Setting("/application"); }

Rooms::Settings OnlineSettings::For(const std::string& server) {
    return {.server = server,
            .application = Application(),
            .gameVersion = ONLINE_VERSION,
            .authentication = {{"version", ONLINE_VERSION}}};
}

// By their codes in the save; one of those stands for no region.
static constexpr std::pair<const char*, LocalizedTextID> REGIONS[] = {{"eu", IDS_ONLINE_SERVER_REGION_EU},
                                                                      {"us", IDS_ONLINE_SERVER_REGION_US},
                                                                      {"asia", IDS_ONLINE_SERVER_REGION_ASIA},
                                                                      {"jp", IDS_ONLINE_SERVER_REGION_JP},
                                                                      {nullptr, NO_TEXT},
                                                                      {"au", IDS_ONLINE_SERVER_REGION_AU},
                                                                      {"usw", IDS_ONLINE_SERVER_REGION_USW},
                                                                      {"sa", IDS_ONLINE_SERVER_REGION_SA},
                                                                      {"cae", IDS_ONLINE_SERVER_REGION_CAE}};

static int UsualRegion() { return SaveData::Preferences().OnlineServerRegion(); }

static int RegionCode() {
    const int code = PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().OnlineServerRegion();
    return size_t(code) < std::size(REGIONS) && REGIONS[code].first ? code : UsualRegion();
}

std::string OnlineSettings::RegionText() { return LocalizationTool::GetText(REGIONS[RegionCode()].second); }

static std::string OwnServerOf(int code) {
    return REGIONS[code].first ? Setting(std::string("/regions/") + REGIONS[code].first) : "";
}

static std::string ServerOf(int code) {
    if (!OnlineSettings::askedServer.empty()) return OnlineSettings::askedServer;
    const std::string own = OwnServerOf(code);
    return own.empty() ? Setting("/server") : own;
}

std::string OnlineSettings::Server() { return ServerOf(RegionCode()); }

// The next region with another server; the same one where there is none. Of those that share the default
// server only the usual one can be chosen.
static int NextRegion(int step) {
    const int current = RegionCode();
    const auto isChoice = [&](int code) {
        return (code == UsualRegion() || !OwnServerOf(code).empty()) && ServerOf(code) != ServerOf(current);
    };
    int code = current;
    do code = MathUtil::Repeat(code + step, int(std::size(REGIONS)));
    while (code != current && !isChoice(code));
    return code;
}

bool OnlineSettings::CanChooseRegion() { return NextRegion(1) != RegionCode(); }

void OnlineSettings::StepRegion(int step) {
    PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().SetOnlineServerRegion(NextRegion(step));
}

std::string OnlineSettings::StatusAddress() {
    if (askedServer.empty() && !Setting("/status").empty()) return Setting("/status");
    const auto server = ServerAddress::From(Server());
    return server ? "http://" + server->Text() + "/status" : "";
}
