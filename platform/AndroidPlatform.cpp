#include "platform/AndroidPlatform.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/service/Machine.h"
#include "platform/devices/NetworkDummyInput.h"

const TypeInfo& AndroidPlatform::Type() {
    static const TypeInfo type{"AndroidPlatform", &Component::Type(), {}, {}, nullptr, ORDER};
    return type;
}

AndroidPlatform::AndroidPlatform(const std::string& savePath) : MobilePlatform(savePath) {
    supportsExitFromMenu = true;
    onlineService = OnlineService::AndroidGameServices;
}

AndroidPlatform& AndroidPlatform::Create(const std::string& userFolder, const std::string& saveFile) {
    bool keepsFiles = !userFolder.empty();
    if (keepsFiles) GameServices::Use({.file = userFolder + "GameServices.json"});
    return CreateAs<AndroidPlatform>("PlatformEnvironment_Android",
                                     keepsFiles && saveFile.empty() ? userFolder + "SaveGame.dat" : saveFile);
}

void AndroidPlatform::Created() {
    MobilePlatform::Created();
    if (!GameServices::IsSignedIn()) SignIn();
}

// ---- Users

void AndroidPlatform::SignIn() {
    GameServices::SignIn(*this, [](bool succeeded) {
        Log::Info(succeeded ? "Signed in: " + GameServices::UserName() : "Signing in failed");
    });
}

std::string AndroidPlatform::GetOnlineNicknameForPlayerInput(const IPlatformInput&) {
    return GameServices::IsSignedIn() ? GameServices::UserName() : "Android";
}

void AndroidPlatform::CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                               OnOnlineAuthorization aCallback) {
    StartRoutine(Authorize(aPlayers, std::move(aCallback)));
}

Routine AndroidPlatform::Authorize(std::vector<PlatformInput> aPlayers, OnOnlineAuthorization aCallback) {
    using enum OnlineMultiplayerResult;
    std::vector<OnlineMultiplayerResult> results;
    co_await NextFrame{};
    for (const PlatformInput& player : aPlayers) {
        bool isRemote = dynamic_cast<const NetworkDummyInput*>(player.get());
        if (Machine::HasInternet() && !isRemote && !GameServices::IsSignedIn()) {
            bool answered = false;
            GameServices::SignIn(*this, [&](bool) { answered = true; });
            co_await WaitUntil{[&] { return answered; }};
        }
        results.push_back(!Machine::HasInternet()                  ? ConnectionError
                          : isRemote || GameServices::IsSignedIn() ? Authorized
                                                                   : NotSignedIn);
    }
    aCallback(aPlayers, results);
}

// ---- Achievements, known to the services by their names

void AndroidPlatform::UnlockAchievement(GameAchievement aAchievement) {
    if (!GameServices::IsSignedIn())
        return Log::Warning("AndroidPlatform::UnlockAchievement: User is not authenticated!");
    Log::Info("Sent Stats for achievement: " + NameOf(aAchievement));
    GameServices::ReportProgress(NameOf(aAchievement), 100, *this, [this, aAchievement](bool succeeded) {
        if (!succeeded)
            return Log::Info("Error requesting unlocking of achievement: " + NameOf(aAchievement));
        if (aAchievement == GameAchievement::Platinum) return;
        GameServices::LoadAchievements(*this, [this](const auto& list) { CheckPlatinumAchievement(list); });
    });
}

// The last one is for all the others.
void AndroidPlatform::CheckPlatinumAchievement(const std::vector<GameServices::Achievement>& achievements) {
    constexpr auto OTHERS = long(GameAchievement::Platinum);
    long completed = 0;
    for (const GameServices::Achievement& achievement : achievements) {
        if (!achievement.IsComplete()) continue;
        if (achievement.id == NameOf(GameAchievement::Platinum))
            return Log::Info(
                "AndroidPlatform::CheckPlatinumAchievement Achievement platinum is already unlocked!");
        ++completed;
    }
    if (completed >= OTHERS)
        PlatformEnvironment::UnlockAchievement(GameAchievement::Platinum, GetAppOwnerInput().get());
}

// ---- The leaderboard

bool AndroidPlatform::LaunchLeaderboardUI(GameLeaderboard aLeaderboard) {
    if (GameServices::IsSignedIn()) return GameServices::ShowLeaderboard(NameOf(aLeaderboard));
    SignIn();
    return false;
}
