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

static int RegionCode() {
    const int code = PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().OnlineServerRegion();
    return size_t(code) < std::size(REGIONS) && REGIONS[code].first
               ? code
               : SaveData::Preferences().OnlineServerRegion();
}

std::string OnlineSettings::Region() { return REGIONS[RegionCode()].first; }
std::string OnlineSettings::RegionText() { return LocalizationTool::GetText(REGIONS[RegionCode()].second); }

void OnlineSettings::StepRegion(int step) {
    int code = RegionCode();
    do code = MathUtil::Repeat(code + step, int(std::size(REGIONS)));
    while (!REGIONS[code].first);
    PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().SetOnlineServerRegion(code);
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
