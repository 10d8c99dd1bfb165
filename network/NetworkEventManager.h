// The coordinator of an online game, from the lobby to the title: who has which seat, what is played, what
// happens when somebody goes, and the barrier at which the machines wait for each other.
#pragma once

#include <map>
#include <set>

#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"
#include "localization/LocalizedTextID.h"
#include "stage/session/GameState.h"

class IPlatformInput;
class LocalizedTextMesh;
class TextMesh;

class NetworkEventManager : public Component, public SharedState {
public:
    enum class OnlineGameState {
        Loading,
        Lobby,
        CharacterSelect,
        LevelTransition,
        LevelSelectScreen,
        StartingGameplay,
        InGameplay,
        ComboShopScene,
    };
    enum class SyncState { Init, SyncRequest, WaitingRPC, Done, Clear };
    static constexpr float MAX_SYNC_TIMEOUT = 180, MAX_INPUT_IDLE_TIMEOUT = 120;  // seconds
    static constexpr const char *RPC_PLAYER_SLOT_REQUEST = "RPCPlayerSlotRequest",
                                *RPC_PLAYER_SLOT_RESPONSE = "RPCPlayerSlotResponse",
                                *RPC_CHARACTER_AVAILABLE_REQUEST = "RPCCharacterAvailableRequest",
                                *RPC_CHARACTER_AVAILABLE_RESPONSE = "RPCCharacterAvailableResponse",
                                *RPC_SYNC_REQUEST = "RPCSetSyncRequest",
                                *RPC_WAITS_IN_SCENE = "RPCWaitsInScene",
                                *RPC_SYNC_GAMEPLAY = "RPCSetSyncGameplay",
                                *RPC_NET_VIEW_ID = "RPCSetNetViewID";

    static Ref<NetworkEventManager> instance;  // the first one; it stays when the scene changes
    static NetworkEventManager* GetInstance() { return instance.Get(); }
    static NetworkEventManager* IfOnline() { return GameState::isOnline ? instance.Get() : nullptr; }
    static NetworkEventManager& Provide();  // makes it when there is none

    // Content.
    Ref<SceneObject> m_waitingSign;
    Ref<SceneObject> m_messagePopup;
    Ref<LocalizedTextMesh> m_messagePopupText;
    Ref<TextMesh> m_messagePopupCountdown;

    // ---- The game

    OnlineGameState CurrentOnlineGameState = OnlineGameState::Loading;  // each screen sets it when it starts
    int ActivePlatforms = 0;                                            // the PlatformFlags of all machines
    std::map<int, Properties> CachePlayerProperties;                    // each player's last change

    static Level After(Level level);
    Level CurrentLevel() const { return m_currentLevel; }
    void SetCurrentLevel(Level level);  // the room's master tells all what is played, and what comes next
    bool IsConnectedInRoom() const { return Rooms::InRoom(); }
    bool IsFriendlyFireOn() const;  // whoever made the room decides

    // ---- Seats and characters: NetworkSeats.cpp

    std::array<int, GameState::kMaxPlayerSlots> SlotReserved{-1, -1};  // the room's player who has it

    // The seat, or below 0 a refusal; and whose it is. A machine that is left without any seat leaves the
    // room.
    static Event<int, int> OnPlayerSlotRequestEvent;
    void RPCSendPlayerSlotRequest(int actorId, const std::shared_ptr<IPlatformInput>& input = nullptr);
    void RPCSendPlayerSlotResponse(int seat, int actorId);
    bool IsPlayerSlotRequesting() const { return flagPlayerSlotRequesting; }
    void ResetPlayerSlotRequestOp() { flagPlayerSlotRequesting = false; }

    void RPCSendCharacterAvailableRequest(int seat, int characterId, int actorId);
    bool IsCharacterAvailableRequesting() const { return flagCharacterAvailableRequesting; }
    bool IsCharacterCanBeUsed() const { return flagCharacterCanBeUsed; }
    void ResetCharacterAvailableOp() { flagCharacterAvailableRequesting = flagCharacterCanBeUsed = false; }

    // ---- The barrier: SyncBarrier.cpp

    struct SceneInWait {   // a cutscene in which a machine waits
        std::string path;  // of its object
        int turn = 0;      // it may come several times
    };

    // Nobody goes on until all machines of the room have come as far. It may overlap with other callers'.
    // Unless the caller has a sign of its own, one comes up when it takes long.
    Routine Sync(bool hasOwnSign = false, std::optional<SceneInWait> scene = {});
    Routine WaitForPlayersSync();  // the same, while the players' fighters stand still and can't be hurt

    // Its steps, for a caller that is alone: start, ask in each frame, reset.
    void StartSyncState();
    bool IsSyncDone() const { return m_syncState == SyncState::Done; }
    void ResetSyncGameplay();
    bool IsSyncReleased() const { return m_syncState == SyncState::Init || m_syncState == SyncState::Clear; }
    const SceneInWait* AwaitedScene() const;  // in which another machine waits for this one

    // ---- Going

    bool playerLeftRoom = false;  // by this player's own choice: no message when the connection ends
    static Event<int> SEAT_LEFT;  // its machine has gone, and it is dropped from the game
    static Event<> HOST_CHANGED;  // told before SEAT_LEFT; also when a host who is out of lives hands over
    void OnInputTimeout(IPlatformInput& aUser);
    void EndWithoutHost();  // tells why, and goes back to the title
    void BackToMainMenu();

    void RPCSendNetViewID(int viewId) { Send(To::All, RPC_NET_VIEW_ID, viewId); }
    int LastNetViewIDCreated() const { return lastNetViewIDCreated; }
    void ResetLastNetViewIDCreated() { lastNetViewIDCreated = -1; }

    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;
    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    template<class... T>
    void Send(To to, const char* method, const T&... arguments) {
        Get<NetView>()->Send(to, method, arguments...);
    }
    static void Refuse(const char* method);

    void Listen();
    void OnJoinedRoom();
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties& changes);
    void UpdatePlatforms();
    void OnMasterClientSwitched(const RoomPlayer& master);
    bool IsCampaignWon() const;
    void OnPlayerDisconnect(const RoomPlayer& player, const Properties&);
    void OnConnectionLost(LocalizedTextID why);
    void OnDisconnected();
    void OnUserSignedOut(IPlatformInput* input, int userId, bool isFromOnlineService);
    void ShowCountdown(LocalizedTextID why);
    Routine CountDown();
    void RPCSetNetViewID(int viewId);

    bool HasSeat(int actorId) const;
    void RPCPlayerSlotRequest(int actorId);
    void RPCPlayerSlotResponse(int seat, int actorId);
    void TakeSeatAnswer(int seat, int actorId);
    void WaitForFirstSeat();
    void RPCCharacterAvailableRequest(int seat, int characterId, int actorId);
    void RPCCharacterAvailableResponse(int seat, int characterId, int actorId, bool canSelect);
    void FollowSeatTexts(const Properties& roomChanges);
    void RemoveFromRoomProperties(int seat);

    bool IsWaitingAtBarrier() const;
    void CheckSyncState();
    void ShowWaiting();
    void RestartSyncDeadline();
    void RPCSendSyncRequest(int actorId) { Send(To::All, RPC_SYNC_REQUEST, actorId); }
    void RPCSendSyncGameplay(bool forceTimeout) { Send(To::AllInOrder, RPC_SYNC_GAMEPLAY, forceTimeout); }
    void RPCSetSyncRequest(int actorId);
    void RPCWaitsInScene(const std::string& path, int turn);
    void RPCSetSyncGameplay(bool forceTimeout);
    void Release();

    Level m_currentLevel = Level::None;
    int idxSlotReservedSend = 0;
    int lastNetViewIDCreated = 0;
    bool isCountingDown_ = false, isGoingBack_ = false;

    bool flagPlayerSlotRequesting = false, flagCharacterAvailableRequesting = false,
         flagCharacterCanBeUsed = false;
    std::optional<double> withoutSeatSince_;
    std::array<std::optional<int>, GameState::kMaxPlayerSlots> grantedCharacter_;  // on the master

    SyncState m_syncState = SyncState::Init;
    std::set<int> m_playersReady;
    std::optional<SceneInWait> othersScene_;
    double waitsSince_ = 0;
    bool rpcSent = false, hasOwnSign_ = false;
    int releases_ = 0;
};
NAMED_VALUES(NetworkEventManager::OnlineGameState, Loading, Lobby, CharacterSelect, LevelTransition,
             LevelSelectScreen, StartingGameplay, InGameplay, ComboShopScene)
NAMED_VALUES(NetworkEventManager::SyncState, Init, SyncRequest, WaitingRPC, Done, Clear)
