/*
 * Passes the game's questions on to one running platform, which Impl makes on first use from what
 * Choose has stored. Even a simple query can therefore be the call that creates it. Requests
 * answered later go through WhileAlive, which ties the callback to the life of its asker. Lookups
 * of a player's save, nickname or ID pass IsHere first, so null and a NetworkDummyInput get an
 * empty answer without reaching the platform. The ticket and friend list calls are answered right
 * here, and run their callback before they return.
 */
#include "platform/PlatformEnvironment.h"

#include "engine/log/Log.h"
#include "platform/AndroidPlatform.h"
#include "platform/DevEditorPlatform.h"
#include "platform/devices/NetworkDummyInput.h"

using namespace PlatformEnvironment;

Event<const PlatformInput&> PlatformEnvironment::CONTROLLER_CONNECTED,
    PlatformEnvironment::CONTROLLER_DISCONNECTED;
Event<const PlatformInput&, SaveData::Result> PlatformEnvironment::SAVE_DATA_FINISHED_LOADING,
    PlatformEnvironment::SAVE_DATA_FINISHED_SAVING;
Event<IPlatformInput*, int, bool> PlatformEnvironment::PAIRED_USER_SIGNED_OUT;
Event<GameAchievement> PlatformEnvironment::ACHIEVEMENT_EARNED;
Event<bool> PlatformEnvironment::APP_CONSTRAINED;

// Read only while Impl makes the platform. Without a call to Choose, that is a desktop one.
static Kind chosenKind = Kind::Desktop;
static std::string userFolder, namedSaveFile;

// Only stores the choice. While a platform is running these values aren't read again, so a later
// call changes nothing about it.
void PlatformEnvironment::Choose(Kind kind, const std::string& folder, const std::string& saveFile) {
    chosenKind = kind;
    userFolder = folder;
    namedSaveFile = saveFile;
}

// Makes a platform if none is running. The last line asks Running again instead of using the new
// reference, so Create must have set it by then.
static IPlatform& Impl() {
    if (!IPlatform::Running()) {
        // The cast gives both branches the common type IPlatform&, which ?: can't work out by
        // itself from two separate derived classes.
        IPlatform& made = chosenKind == Kind::Phone
                              ? static_cast<IPlatform&>(AndroidPlatform::Create(userFolder, namedSaveFile))
                              : DevEditorPlatform::Create(userFolder, namedSaveFile);
        Log::Info(made.Host().Name());
    }
    return *IPlatform::Running();
}

// An answer that comes after its asker is gone is for nobody.
template<class... Args>
static std::function<void(Args...)> WhileAlive(const Object& asker, std::function<void(Args...)> callback) {
    // The lambda owns the callback and a hold on the asker's lifeline, but no reference to the
    // asker, so the platform may keep it for longer than the asker lives.
    return [hold = LifelineHold(asker.GetLifeline()), callback = std::move(callback)](Args... args) {
        // The callback is tested too, because calling an empty std::function throws. An answer
        // that is dropped leaves no trace.
        if (callback && hold.Get()) callback(args...);
    };
}

// False for null and for the dummy in a remote player's seat. The cast goes by the object's real
// type, so a class derived from the dummy would count as remote too.
static bool IsHere(const IPlatformInput* player) {
    return player && !dynamic_cast<const NetworkDummyInput*>(player);
}

// ---- What it can do

bool PlatformEnvironment::SupportsTouchGUI() { return Impl().supportsTouchGUI; }
bool PlatformEnvironment::ShouldUseVirtualKeyboard() { return Impl().shouldUseVirtualKeyboard; }
bool PlatformEnvironment::SupportsExitFromMenu() { return Impl().supportsExitFromMenu; }
bool PlatformEnvironment::SupportsResolutionChange() { return Impl().supportsResolutionChange; }
bool PlatformEnvironment::SupportsWindowedMode() { return Impl().supportsWindowedMode; }
uint32_t PlatformEnvironment::MaxLocalPlayers() { return Impl().maxLocalPlayers; }
Language PlatformEnvironment::BestLocalizationLanguage() { return Impl().BestLocalizationLanguage(); }
bool PlatformEnvironment::RequiresSignedIn() { return Impl().requiresSignedIn; }
bool PlatformEnvironment::IsOnlineAgeRestricted() { return Impl().isOnlineAgeRestricted; }
OnlineService PlatformEnvironment::OnlineServiceType() { return Impl().onlineService; }

// ---- Devices

const std::vector<PlatformInput>& PlatformEnvironment::GetConnectedControllerList() {
    // This is the platform's own vector and not a copy: don't keep iterators across anything that
    // may plug in or pull a device.
    return Impl().m_controllerList;
}
// Compares shared pointers, so it looks for this very object, not for one with the same name or
// number.
bool PlatformEnvironment::IsConnected(const PlatformInput& device) {
    return std::ranges::count(GetConnectedControllerList(), device) > 0;
}
PlatformInput PlatformEnvironment::GetPlayerInput(int aPlayerID) { return Impl().GetPlayerInput(aPlayerID); }
std::shared_ptr<MasterInput> PlatformEnvironment::GetMasterInput() { return Impl().m_masterInput; }
PlatformInput PlatformEnvironment::GetAppOwnerInput() { return Impl().GetAppOwnerInput(); }
IPlatformVirtualKeyboard* PlatformEnvironment::LaunchVirtualKeyboard(const std::string& aStartTxt,
                                                                     int aMaxLen) {
    return Impl().LaunchVirtualKeyboard(aStartTxt, aMaxLen);
}

// ---- Saves

SaveData* PlatformEnvironment::GetAppOwnerSaveData() { return &Impl().m_saveData; }
SaveData* PlatformEnvironment::GetSaveDataForPlayerInput(const IPlatformInput* aPlayer) {
    // All local players share one object, the app owner's, so what is written for one of them is
    // written for all.
    return IsHere(aPlayer) ? GetAppOwnerSaveData() : nullptr;
}
void PlatformEnvironment::CommitSaveData(const PlatformInput& aPlayer, bool aQuick) {
    if (aQuick)
        Impl().QuickSave(aPlayer);
    else
        Impl().CommitSaveData(aPlayer);
}
void PlatformEnvironment::LoadSaveData(const PlatformInput& aPlayer) { Impl().LoadSaveData(aPlayer); }

// ---- Users

std::string PlatformEnvironment::GetOnlineNicknameForPlayerInput(const IPlatformInput* aPlayer) {
    return IsHere(aPlayer) ? Impl().GetOnlineNicknameForPlayerInput(*aPlayer) : "";
}
std::string PlatformEnvironment::GetOnlineUIDForPlayerInput(const IPlatformInput* aPlayer) {
    return IsHere(aPlayer) ? Impl().GetOnlineUIDForPlayerInput(*aPlayer) : "";
}
void PlatformEnvironment::RequestUserSigninForInput(const PlatformInput& aInput, const Object& asker,
                                                    OnSigninAnswer callback) {
    Impl().RequestUserSigninForInput(aInput, WhileAlive(asker, std::move(callback)));
}
void PlatformEnvironment::RenewAppOwnerTicket(const std::function<void(bool)>& aCallback) {
    // The answer comes inside the call, so the callback can't count on anything that the caller
    // sets up afterwards.
    if (aCallback) aCallback(true);
}
bool PlatformEnvironment::RequestFriendList(
    const std::function<void(const std::vector<std::string>&, int)>& aCallback) {
    // The callback hears an empty list and -1 before the return, so it runs even though the result
    // is false.
    if (aCallback) aCallback({}, -1);
    return false;
}

// ---- Playing online

void PlatformEnvironment::CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                                   const Object& asker, OnOnlineAuthorization aCallback) {
    Impl().CheckOnlineAuthorization(aPlayers, WhileAlive(asker, std::move(aCallback)));
}
void PlatformEnvironment::CreateMultiplayerOnlineSession(const std::vector<PlatformInput>& aMembers) {
    Impl().CreateMultiplayerOnlineSession(aMembers);
}
void PlatformEnvironment::JoinMultiplayerOnlineSession(const PlatformInput& aPlayer) {
    Impl().JoinMultiplayerOnlineSession(aPlayer);
}
void PlatformEnvironment::LeaveMultiplayerOnlineSession(const PlatformInput& aPlayer) {
    Impl().LeaveMultiplayerOnlineSession(aPlayer);
}

// ---- Fame

void PlatformEnvironment::UnlockAchievement(GameAchievement aAchievement,
                                            IPlatformInput* aTargetPlayerInput) {
    // Logged ahead of the check, so calls for null or remote players show up as well.
    Log::Info("<color=green>PlatformEnvironment::UnlockAchievement " + NameOf(aAchievement) + "</color>");
    // Must stay ahead of the save lookup below: that gives null for just these players, and its
    // result is used without a test.
    if (!IsHere(aTargetPlayerInput)) return;
    // The platform is told on each call, and the save decides whether it is news. If
    // MarkAchievementUnlocked says true and then false for the same achievement, the platform
    // hears two calls and listeners one event.
    Impl().UnlockAchievement(aAchievement);
    if (GetSaveDataForPlayerInput(aTargetPlayerInput)->MarkAchievementUnlocked(aAchievement))
        ACHIEVEMENT_EARNED(aAchievement);
}
void PlatformEnvironment::SendLeaderboardScoreInt(GameLeaderboard aLeaderboard, int aScore, IPlatformInput*,
                                                  const std::string& aPlayedWith) {
    Impl().SendLeaderboardScoreInt(aLeaderboard, aScore, aPlayedWith);
}
void PlatformEnvironment::DownloadLeaderboardEntries(GameLeaderboard aLeaderboard, int aStartRow, int aEndRow,
                                                     bool /*aAroundUser*/, const Object& asker,
                                                     OnDownloadedLeaderboardEntries aCallback) {
    Impl().DownloadLeaderboardEntries(aLeaderboard, aStartRow, aEndRow,
                                      WhileAlive(asker, std::move(aCallback)));
}
bool PlatformEnvironment::LaunchLeaderboardUI(GameLeaderboard aLeaderboard) {
    return Impl().LaunchLeaderboardUI(aLeaderboard);
}
