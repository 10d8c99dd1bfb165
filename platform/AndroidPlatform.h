// The phone of those who sign in to its game services.
#pragma once

#include "engine/service/GameServices.h"
#include "platform/MobilePlatform.h"

class AndroidPlatform : public MobilePlatform {
public:
    explicit AndroidPlatform(const std::string& savePath);
    static AndroidPlatform& Create(const std::string& userFolder, const std::string& saveFile);

    std::string GetOnlineNicknameForPlayerInput(const IPlatformInput&) override;
    std::string GetOnlineUIDForPlayerInput(const IPlatformInput& aPlayer) override {
        return GetOnlineNicknameForPlayerInput(aPlayer);
    }
    void CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                  OnOnlineAuthorization aCallback) override;

    void UnlockAchievement(GameAchievement aAchievement) override;
    bool LaunchLeaderboardUI(GameLeaderboard aLeaderboard) override;

    void Created() override;
    DESCRIBED

private:
    void SignIn();
    Routine Authorize(std::vector<PlatformInput> aPlayers, OnOnlineAuthorization aCallback);
    void CheckPlatinumAchievement(const std::vector<GameServices::Achievement>& achievements);
};
