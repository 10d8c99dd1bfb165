#include "platform/PlatformEnvironment.h"

#include "engine/log/Log.h"
#include "platform/KeyboardInput.h"
#include "platform/NetworkDummyInput.h"

Event<IPlatformInput*, int, bool> PlatformEnvironment::PAIRED_USER_SIGNED_OUT;

const std::vector<PlatformEnvironment::Input>& PlatformEnvironment::GetConnectedControllerList() {
    static const std::vector<Input> devices{std::make_shared<KeyboardInput>(0),
                                            std::make_shared<KeyboardInput>(1)};
    return devices;
}

PlatformEnvironment::Input PlatformEnvironment::GetPlayerInput(int aPlayerID) {
    for (const Input& device : GetConnectedControllerList())
        if (device->PlayerID() == aPlayerID) return device;
    return nullptr;
}

IPlatformInput* PlatformEnvironment::GetAppOwnerInput() { return GetConnectedControllerList().front().get(); }

SaveData* PlatformEnvironment::GetAppOwnerSaveData() {
    static SaveData save;
    return &save;
}

static bool IsHere(const IPlatformInput* player) {
    return player && !dynamic_cast<const NetworkDummyInput*>(player);
}

SaveData* PlatformEnvironment::GetSaveDataForPlayerInput(IPlatformInput* aPlayer) {
    return IsHere(aPlayer) ? GetAppOwnerSaveData() : nullptr;
}

void PlatformEnvironment::UnlockAchievement(GameAchievement aAchievement,
                                            IPlatformInput* /*aTargetPlayerInput*/) {
    Log::Info("<color=green>PlatformEnvironment::UnlockAchievement " +
              std::string(NamesOf(aAchievement)[size_t(aAchievement)].name) + "</color>");
}

void PlatformEnvironment::SendLeaderboardScoreInt(GameLeaderboard, int, IPlatformInput*) {}
