/*
 * Coordinates an online game through one object that outlives the scenes. Room events arrive
 * through the handlers that Listen ties up and change the seats, the platform flags and the level.
 * The master publishes the level as room properties, while the shared state repeats it along with
 * the seats. When the line or the host is lost, a countdown leads to the title screen;
 * isCountingDown_ and isGoingBack_ keep that from happening twice.
 */
#include "network/NetworkEventManager.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sprite/TextMesh.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizedTextMesh.h"
#include "localization/TextNames.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/IPlatformInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

using Service = NetworkSessionManager;

Ref<NetworkEventManager> NetworkEventManager::instance;
Event<int> NetworkEventManager::SEAT_LEFT;
Event<> NetworkEventManager::HOST_CHANGED;

DESCRIBE(NetworkEventManager, Component,
         FIELDS(m_waitingSign, m_messagePopup, m_messagePopupText, m_messagePopupCountdown),
         METHODS(RPCPlayerSlotRequest, RPCPlayerSlotResponse, RPCCharacterAvailableRequest,
                 RPCCharacterAvailableResponse, RPCSetSyncRequest, RPCWaitsInScene, RPCSetSyncGameplay,
                 RPCSetNetViewID))

NetworkEventManager& NetworkEventManager::Provide() {
    // Relies on Created running within Spawn, as that is what sets the instance returned below.
    if (!instance) World::Spawn("Network/Coordinator");
    return *instance;
}

void NetworkEventManager::Created() {
    // A second coordinator, such as one that a scene brings along, removes itself and leaves the
    // first untouched.
    if (instance) return World::Destroy(Host());
    instance = this;
    World::KeepAcrossScenes(Host());
    NetView& view = Get<NetView>() ? *Get<NetView>() : Host().Add<NetView>();
    view.fixedOwner = true;
    // Each machine takes the same fixed number for its own coordinator, so that they belong
    // together without one having to be spawned for the others.
    view.UseOwnNumber(0);
    ActivePlatforms = PlatformEnvironment::CurrentPlatformFlag();
    for (const Ref<SceneObject>& notice : {m_waitingSign, m_messagePopup}) {
        if (!notice) continue;
        notice->SetLayer(notice->Layer(), /*alsoBelow=*/true);
        notice->SetActive(false);
    }
    // Comes last, so that no event meets a half prepared object.
    Listen();
}

void NetworkEventManager::Listen() {
    Rooms::JOINED.Add<&NetworkEventManager::OnJoinedRoom>(*this);
    Service::OnRoomCreatedSuccessfulEvent.Add(*this, [this] {
        Log::Info("OnRoomCreatedSuccessful");
        SetCurrentLevel(Level::CharSelect);
    });
    Service::OnRoomPropertiesChangedEvent.Add<&NetworkEventManager::FollowSeatTexts>(*this);
    Service::OnPlayerPropertiesChangedEvent.Add<&NetworkEventManager::OnPlayerPropertiesChanged>(*this);
    Service::OnMasterClientSwitchedEvent.Add<&NetworkEventManager::OnMasterClientSwitched>(*this);
    Service::OnPlayerDisconnectEvent.Add<&NetworkEventManager::OnPlayerDisconnect>(*this);
    Service::OnPlayerConnectionFailEvent.Add(
        *this, [this](const std::string&) { OnConnectionLost(IDS_ONLINE_LOST_MESSAGE); });
    Service::OnDisconnect.Add<&NetworkEventManager::OnDisconnected>(*this);
    PlatformEnvironment::PAIRED_USER_SIGNED_OUT.Add<&NetworkEventManager::OnUserSignedOut>(*this);
}

void NetworkEventManager::Frame() {
    WaitForFirstSeat();
    CheckSyncState();
    ShowWaiting();
}

// Only logs. The caller has to return by itself, before it has changed anything.
void NetworkEventManager::Refuse(const char* method) { Log::Warning(std::string("Ignored ") + method); }

// ---- The game

bool NetworkEventManager::IsFriendlyFireOn() const {
    return !Rooms::IsOffline() &&
           Rooms::RoomProperties().Get<bool>(Service::KEY_FRIENDLY_FIRE).value_or(false);
}

// Which stage a campaign leads to; none after the last one.
Level NetworkEventManager::After(Level level) {
    // Counts on Level1 to Level6 being numbered in a row: Level4 gives Level5. A bonus stage gives
    // the stage that follows it, so LevelEX1 gives Level5 too, and Bounds::NextLevel can tell by
    // this that it fits after Level4.
    if (level >= Level::Level1 && level <= Level::Level5) return Level(int(level) + 1);
    if (level == Level::LevelEX1) return Level::Level5;
    return level == Level::LevelEX2 ? Level::Level3 : Level::None;
}

void NetworkEventManager::SetCurrentLevel(Level level) {
    if (!IsConnectedInRoom() || !Rooms::IsMaster()) return;
    m_currentLevel = level;
    const Properties& room = Rooms::RoomProperties();
    // A room without a level counts as being in LevelTransition, so setting that one in a new room
    // writes nothing.
    if (room.Get<int>(Service::KEY_LEVEL).value_or(int(Level::LevelTransition)) == int(level)) return;

    const bool leadsOn = level >= Level::Level1 && level <= Level::Level5;
    // The level and its successor go out in a single change, so that nobody sees one without the
    // other. The unlocked stage joins them only if the room already has that property.
    Properties changes{{Service::KEY_LEVEL, level}, {Service::KEY_NEXT_LEVEL, After(level)}};
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    if (leadsOn && save && room.contains(Service::KEY_LAST_LEVEL_UNLOCK))
        changes[Service::KEY_LAST_LEVEL_UNLOCK] =
            save->GetStageProgressForMode(GameState::currentPlayMode, GameState::currentDifficulty);
    Rooms::ChangeRoom(changes);
}

void NetworkEventManager::WriteState(ValueStream& out) {
    // Each state carries one seat, in turn, which keeps it small. A change of a seat is told
    // within kMaxPlayerSlots states, whereas the level goes with each.
    out.Write(idxSlotReservedSend, SlotReserved[size_t(idxSlotReservedSend)], m_currentLevel);
    idxSlotReservedSend = (idxSlotReservedSend + 1) % GameState::kMaxPlayerSlots;
}

void NetworkEventManager::ReadState(ValueStream& in) {
    int seat, actorId;
    Level level;
    if (!in.Read(seat, actorId, level)) return;
    // Checked before anything is stored, since the seat becomes an index. A negative seat passes,
    // but then only the level is taken over.
    if (seat >= GameState::kMaxPlayerSlots || level < Level::None || level > Level::LevelEX2)
        return Refuse("a state");
    if (seat >= 0) SlotReserved[size_t(seat)] = actorId;
    m_currentLevel = level;
}

void NetworkEventManager::RPCSetNetViewID(int viewId) {
    lastNetViewIDCreated = viewId;
    Log::Info("RPCSetNetViewID: " + std::to_string(viewId));
}

void NetworkEventManager::OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties& changes) {
    CachePlayerProperties[player.id] = changes;
    if (Rooms::IsMaster()) UpdatePlatforms();
}

// Built anew from this machine and the players present, so the flags of whoever left drop out: 1
// and 4 give 5, and 1 again once the other has gone.
void NetworkEventManager::UpdatePlatforms() {
    ActivePlatforms = PlatformEnvironment::CurrentPlatformFlag();
    for (const RoomPlayer& player : Rooms::Players())
        ActivePlatforms |= player.properties.Get<int>(Service::KEY_PLATFORM_FLAG).value_or(0);
    // A property not yet set differs from any number, so the first result is written; later only a
    // changed one is.
    if (Rooms::IsMaster() && Rooms::RoomProperties().Get<int>(Service::KEY_PLATFORM_FLAG) != ActivePlatforms)
        Rooms::ChangeRoom({{Service::KEY_PLATFORM_FLAG, ActivePlatforms}});
}

// ---- The other machine goes

void NetworkEventManager::OnMasterClientSwitched(const RoomPlayer&) {
    Log::Info("OnMasterClientSwitched: m_syncState=" + NameOf(m_syncState) +
              "; m_onlineGameState=" + NameOf(CurrentOnlineGameState));
    // The new master gets the full time for a synchronisation that the old one may have left half
    // done.
    RestartSyncDeadline();
    if (CurrentOnlineGameState == OnlineGameState::LevelSelectScreen) EndWithoutHost();
    HOST_CHANGED();
}

// Then a friend who has gone is in the ending, which tells of him here as well.
bool NetworkEventManager::IsCampaignWon() const {
    const StageController* stage = StageController::Instance.Get();
    return m_currentLevel == Level::Level6 && stage && stage->isWon;
}

void NetworkEventManager::OnPlayerDisconnect(const RoomPlayer& player, const Properties&) {
    Log::Info("OnPlayerDisconnect: " + std::to_string(player.id) +
              " OnlineGameState: " + NameOf(CurrentOnlineGameState));
    CachePlayerProperties.erase(player.id);
    UpdatePlatforms();
    for (int seat = 0; seat < GameState::kMaxPlayerSlots; ++seat) {
        PlayerSlot* slot = GameSession::Instance ? GameSession::Instance->GetPlayer(seat) : nullptr;
        // Whatever the one who has gone said about the seats, nobody else can play them now.
        const bool isDeserted = slot && slot->IsRemote() && Rooms::Others().empty();
        // If seats 0 and 1 are reserved for players 1 and 2 and player 2 goes, only seat 1 is
        // cleared. A remote seat is also cleared when nobody else is in the room, even if its
        // reservation names another.
        if (SlotReserved[size_t(seat)] != player.id && !isDeserted) continue;
        RemoveFromRoomProperties(seat);
        if (slot) {
            // After the last stage is won the slot stays in the game for the ending, but its
            // online session is left all the same.
            if (!IsCampaignWon()) slot->DropFromGame();
            PlatformEnvironment::LeaveMultiplayerOnlineSession(slot->m_playerInput);
        }
        // Told last, when the room and the slot no longer hold the player.
        SEAT_LEFT(seat);
    }
}

// ---- This machine goes

void NetworkEventManager::OnConnectionLost(LocalizedTextID why) {
    if (playerLeftRoom || CurrentOnlineGameState == OnlineGameState::Lobby) return;  // which connects again
    GUIState::SetAllInputBlocked(true, *this);
    ShowCountdown(why);
}

// Leaving on purpose goes straight to the title. An unexpected loss shows the countdown if a
// session runs, and does nothing without one.
void NetworkEventManager::OnDisconnected() {
    if (playerLeftRoom) return BackToMainMenu();
    if (GameSession::Instance) OnConnectionLost(IDS_ONLINE_LOST_MESSAGE);
}

// Finds the local seat that this very device plays, compared by address. Gives none offline,
// without a session, or for a device that holds no seat.
static PlayerSlot* SeatOf(const IPlatformInput& device) {
    if (!GameState::isOnline || !GameSession::Instance) return nullptr;
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat && seat->m_playerInput.get() == &device && !seat->IsRemote()) return seat.get();
    return nullptr;
}

// A device without a seat, or whose player isn't in the game, may idle as long as it likes.
void NetworkEventManager::OnInputTimeout(IPlatformInput& aUser) {
    const PlayerSlot* seat = SeatOf(aUser);
    if (!seat || !seat->IsInGame()) return;
    Log::Warning("Input timeout: " + aUser.DisplayName());
    ShowCountdown(IDS_ONLINE_IDLE_MESSAGE);
}

// Drops just this player's seat; the connection stays, and there is no countdown.
void NetworkEventManager::OnUserSignedOut(IPlatformInput* input, int, bool isFromOnlineService) {
    PlayerSlot* seat = input && isFromOnlineService ? SeatOf(*input) : nullptr;
    if (!seat) return;
    Log::Info("Player dropped: " + std::to_string(seat->m_slotIdx + 1));
    seat->DropFromGame();
}

// Only the host chooses a stage.
void NetworkEventManager::EndWithoutHost() {
    // The message has to come before the disconnection: that may report a lost line, which
    // ShowCountdown then ignores because this reason is already up.
    OnConnectionLost(IDS_ONLINE_HOST_LEFT_MESSAGE);
    Rooms::Disconnect();
}

void NetworkEventManager::ShowCountdown(LocalizedTextID why) {
    // The first reason stays on the screen, and a second routine never starts.
    if (isCountingDown_ || isGoingBack_) return;
    isCountingDown_ = true;
    if (m_messagePopupText) {
        m_messagePopupText->referenceID = why;
        m_messagePopupText->RefreshString();
    }
    if (m_messagePopup) m_messagePopup->SetActive(true);
    StartRoutine(CountDown());
}

Routine NetworkEventManager::CountDown() {
    // Shows 5 down to 0 for a second each, six seconds in all. Real seconds, so that a paused or
    // slowed game gets there too.
    for (int left = 5; left >= 0; --left) {
        if (m_messagePopupCountdown) m_messagePopupCountdown->text = std::to_string(left);
        co_await WaitRealSeconds{1};
    }
    BackToMainMenu();
}

void NetworkEventManager::BackToMainMenu() {
    if (isGoingBack_) return;
    // Set before disconnecting, because OnDisconnected may call this method again.
    isGoingBack_ = true;
    if (m_messagePopup) m_messagePopup->SetActive(false);
    Rooms::Disconnect();  // the other player needn't wait for the title
    // The game may have been paused or slowed when the line broke, and the title must not inherit
    // that.
    Clock::SetScale(1);
    GUIState::SetAllInputBlocked(true);
    LoadingLevel::EndIn(SceneName::TitleScreen);
}
