// The one door to the platform that the game runs on.
#pragma once

#include "engine/object/Event.h"
#include "platform/GameAchievement.h"
#include "platform/IPlatformInput.h"
#include "save/SaveData.h"

enum class GameLeaderboard { BestOfTrovalisMode };

namespace PlatformEnvironment {
using Input = std::shared_ptr<IPlatformInput>;

const std::vector<Input>& GetConnectedControllerList();
Input GetPlayerInput(int aPlayerID);  // the device of that player; null for none
IPlatformInput* GetAppOwnerInput();

SaveData* GetAppOwnerSaveData();                               // null for none
SaveData* GetSaveDataForPlayerInput(IPlatformInput* aPlayer);  // null for who plays elsewhere

void UnlockAchievement(GameAchievement aAchievement, IPlatformInput* aTargetPlayerInput);
void SendLeaderboardScoreInt(GameLeaderboard aLeaderboard, int aScore, IPlatformInput* aPlayer);

// The device, its player, and whether the online service did it.
extern Event<IPlatformInput*, int, bool> PAIRED_USER_SIGNED_OUT;
}  // namespace PlatformEnvironment
