// The one door to the platform that the game runs on: its devices, users, saves and services.
//
// What is answered at once takes a plain pointer to a device, null included. What is answered later keeps the
// device, and its callback ends with the object that asked.
#pragma once

#include <functional>

#include "core/Utils.h"
#include "engine/object/Event.h"
#include "platform/GameAchievement.h"
#include "platform/PlatformTypes.h"
#include "platform/devices/IPlatformInput.h"
#include "platform/devices/MasterInput.h"
#include "save/SaveData.h"

namespace PlatformEnvironment {
// Before anything else here is used. The folder is for this user's files; without one, saves last as long as
// the program, unless a file is named for them.
enum class Kind { Desktop, Phone };
void Choose(Kind kind, const std::string& userFolder, const std::string& saveFile = "");

// What it can do.
inline PlatformFlag CurrentPlatformFlag() { return Utils::CurrentPlatformToFlag(); }
bool SupportsTouchGUI();
bool ShouldUseVirtualKeyboard();
bool SupportsExitFromMenu();
bool SupportsResolutionChange();
bool SupportsWindowedMode();
uint32_t MaxLocalPlayers();
Language BestLocalizationLanguage();
bool RequiresSignedIn();
bool IsOnlineAgeRestricted();
OnlineService OnlineServiceType();
constexpr UserMode UserManagementMode() { return UserMode::SingleUser; }
constexpr OnlineServiceUserStatus UserOnlineServiceStatus() { return OnlineServiceUserStatus::NotSigned; }

// Devices. The list changes as they are plugged in and pulled.
const std::vector<PlatformInput>& GetConnectedControllerList();
bool IsConnected(const PlatformInput& device);
PlatformInput GetPlayerInput(int aPlayerID);  // null for none
std::shared_ptr<MasterInput> GetMasterInput();
PlatformInput GetAppOwnerInput();                       // whoever started the game
inline void PromoteAsAppOwner(const PlatformInput&) {}  // there is one user, who owns it
inline bool InputHasAnyUserConnected(const IPlatformInput*) { return true; }
extern Event<const PlatformInput&> CONTROLLER_CONNECTED, CONTROLLER_DISCONNECTED;
IPlatformVirtualKeyboard* LaunchVirtualKeyboard(const std::string& aStartTxt, int aMaxLen);  // null for none

// Saves. The events tell how it went, one for each call. TaskIgnored: the same is running already, and its
// own event is yet to come; after loading, wait for that one.
SaveData* GetAppOwnerSaveData();
SaveData* GetSaveDataForPlayerInput(const IPlatformInput* aPlayer);  // null for who plays elsewhere
void CommitSaveData(const PlatformInput& aPlayer, bool aQuick);
void LoadSaveData(const PlatformInput& aPlayer);
extern Event<const PlatformInput&, SaveData::Result> SAVE_DATA_FINISHED_LOADING, SAVE_DATA_FINISHED_SAVING;

// Users. Those who play elsewhere have no names here.
std::string GetOnlineNicknameForPlayerInput(const IPlatformInput* aPlayer);
std::string GetOnlineUIDForPlayerInput(const IPlatformInput* aPlayer);
void RequestUserSigninForInput(const PlatformInput& aInput, const Object& asker, OnSigninAnswer callback);
void RenewAppOwnerTicket(const std::function<void(bool)>& aCallback);
bool RequestFriendList(
    const std::function<void(const std::vector<std::string>&, int)>& aCallback);  // has none
inline std::string GetAppOwnerUserId() { return ""; }
inline std::string GetAppOwnerTicket() { return ""; }
inline std::string GetAppEnvironment() { return ""; }
extern Event<IPlatformInput*, int, bool> PAIRED_USER_SIGNED_OUT;  // whose player; did the service do it

// Playing online.
void CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers, const Object& asker,
                              OnOnlineAuthorization aCallback);
void CreateMultiplayerOnlineSession(const std::vector<PlatformInput>& aMembers);
void JoinMultiplayerOnlineSession(const PlatformInput& aPlayer);
void LeaveMultiplayerOnlineSession(const PlatformInput& aPlayer);

// Fame. Of who plays here only.
constexpr int TOTAL_ACHIEVEMENTS = int(GameAchievement::Platinum) + 1;
void UnlockAchievement(GameAchievement aAchievement, IPlatformInput* aTargetPlayerInput);
extern Event<GameAchievement> ACHIEVEMENT_EARNED;  // for the first time
void SendLeaderboardScoreInt(GameLeaderboard aLeaderboard, int aScore, IPlatformInput* aPlayer,
                             const std::string& aPlayedWith);  // the fighter's name
void DownloadLeaderboardEntries(GameLeaderboard aLeaderboard, int aStartRow, int aEndRow, bool aAroundUser,
                                const Object& asker, OnDownloadedLeaderboardEntries aCallback);
bool LaunchLeaderboardUI(GameLeaderboard aLeaderboard);  // false when the platform has no such screen
inline void SetRichPresence(RichPresence, const IPlatformInput*) {}  // no platform shows it
inline void SendAnalyticStat(GameAnalyticsStats, int /*aValue*/, const IPlatformInput*) {}
inline void SendAnalyticStat(GameAnalyticsStats, const IPlatformInput*) {}

extern Event<bool> APP_CONSTRAINED;  // the game is laid aside, or taken up again
}  // namespace PlatformEnvironment
