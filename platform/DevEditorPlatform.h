// The desktop: two players on the keyboard, or on pads as they are plugged in. Its leaderboard is
// that of this machine; what other services for players would do is written to the log.
#pragma once

#include <array>

#include "engine/input/Keys.h"
#include "platform/IPlatform.h"

class GenericJoystickInput;

class DevEditorPlatform : public IPlatform {
public:
    explicit DevEditorPlatform(const std::string& savePath) : IPlatform(savePath) {}
    static DevEditorPlatform& Create(const std::string& userFolder, const std::string& saveFile);

    PlatformInput GetPlayerInput(int aPlayerID) override;
    PlatformInput GetAppOwnerInput() override;

    std::string GetOnlineNicknameForPlayerInput(const IPlatformInput& aPlayer) override;
    std::string GetOnlineUIDForPlayerInput(const IPlatformInput&) override { return ""; }
    void RequestUserSigninForInput(const PlatformInput& aInput, OnSigninAnswer callback) override {
        callback(aInput, 1);
    }
    void CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                  OnOnlineAuthorization aCallback) override;
    void CreateMultiplayerOnlineSession(const std::vector<PlatformInput>&) override;
    void JoinMultiplayerOnlineSession(const PlatformInput&) override;
    void LeaveMultiplayerOnlineSession(const PlatformInput&) override;

    void UnlockAchievement(GameAchievement aAchievement) override;

    void Created() override;
    void Started() override;
    void Frame() override;
    void AppPaused(bool paused) override;
    void Destroyed() override { StopRumble(); }
    DESCRIBED

private:
    using Pad = std::shared_ptr<GenericJoystickInput>;

    void OnJoinedRoom();
    void StopRumble();
    void FindNewPads();
    void OnPadPlugged(GenericJoystickInput& pad, bool connected);

    std::array<Pad, Keys::JOYSTICKS> pads_;  // all that were ever plugged in, by number
};
