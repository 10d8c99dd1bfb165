// The coordinator's barrier. Each machine tells all that it has arrived; the master releases them through the
// server, so that the release has the same place in what each of them hears.
#include <algorithm>

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Clock.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "stage/session/GameSession.h"

bool NetworkEventManager::IsWaitingAtBarrier() const {
    return m_syncState == SyncState::SyncRequest || m_syncState == SyncState::WaitingRPC;
}

void NetworkEventManager::StartSyncState() {
    Log::Info("StartSyncState()");
    if (IsWaitingAtBarrier())
        return Log::Error("Existe uma operacao de sync em andamento, aguarde finalizacao");
    if (!Rooms::InRoom()) return Release();
    m_syncState = SyncState::SyncRequest;
    RestartSyncDeadline();
    RPCSendSyncRequest(Rooms::Me().id);
    CheckSyncState();
}

void NetworkEventManager::RestartSyncDeadline() {
    waitsSince_ = Clock::RealTime();
    rpcSent = false;
}

// It may come before this machine has arrived itself.
void NetworkEventManager::RPCSetSyncRequest(int actorId) {
    m_playersReady.insert(actorId);
    if (m_syncState == SyncState::SyncRequest) m_syncState = SyncState::WaitingRPC;
}

void NetworkEventManager::RPCWaitsInScene(const std::string& path, int turn) { othersScene_ = {path, turn}; }

const NetworkEventManager::SceneInWait* NetworkEventManager::AwaitedScene() const {
    const bool isAwaited = !IsWaitingAtBarrier() && !m_playersReady.empty() && !Rooms::Others().empty();
    return isAwaited && othersScene_ ? &*othersScene_ : nullptr;
}

void NetworkEventManager::CheckSyncState() {
    constexpr double GUESTS_PATIENCE = MAX_SYNC_TIMEOUT + 10;
    if (!IsWaitingAtBarrier() || !Rooms::InRoom() || rpcSent) return;
    const double waited = Clock::RealTime() - waitsSince_;
    if (!Rooms::IsMaster()) {
        if (waited > GUESTS_PATIENCE) Rooms::Disconnect();  // the host hangs
        return;
    }
    const bool areAllThere = std::ranges::all_of(
        Rooms::Players(), [&](const RoomPlayer& player) { return m_playersReady.contains(player.id); });
    if (!areAllThere && waited < MAX_SYNC_TIMEOUT) return;
    if (areAllThere)
        Log::Info("Enviando RPCSendSyncGameplay");
    else
        Log::Error("RPCTimeout: Enviando RPCSendSyncGameplay");
    rpcSent = true;
    RPCSendSyncGameplay(/*forceTimeout=*/!areAllThere);
}

// Then he stands still, and so does every enemy that is after him. In a scene he does so anyway, and the sign
// would lie over what is said.
static bool IsFriendSilent(float seconds) {
    return std::ranges::any_of(PlayersInGame(), [&](const NormalPlayerController* fighter) {
        const auto* shared = fighter->Get<NetworkPlayer>();
        return shared && !fighter->b_inEvent && shared->HearsNothingFor(seconds);
    });
}

// The picture may be dark, and the line silent for a while before it counts as lost.
void NetworkEventManager::ShowWaiting() {
    constexpr float LONG = 2;  // seconds
    const bool waits = IsWaitingAtBarrier(), waitsLong = waits && Clock::RealTime() - waitsSince_ > LONG;
    const bool hasSign = isCountingDown_ || (waits && hasOwnSign_);
    if (m_waitingSign) m_waitingSign->SetActive(!hasSign && (waitsLong || IsFriendSilent(LONG)));
}

// Who has handed the room over may hear his own release after that. The new master sees to it that all are
// there.
void NetworkEventManager::RPCSetSyncGameplay(bool forceTimeout) {
    if (Rooms::Sender() != Rooms::Master()) return Refuse(RPC_SYNC_GAMEPLAY);
    if (forceTimeout && !m_playersReady.contains(Rooms::Me().id)) Rooms::Disconnect();
    Release();
}

void NetworkEventManager::Release() {
    m_playersReady.clear();
    othersScene_.reset();
    m_syncState = SyncState::Done;
    ++releases_;
}

void NetworkEventManager::ResetSyncGameplay() {
    Log::Info("ResetSyncGameplay()");
    if (!IsWaitingAtBarrier()) m_syncState = SyncState::Clear;  // or somebody has begun the next one
}

// It runs as a part of the caller's routine, which may outlive the coordinator.
Routine NetworkEventManager::Sync(bool hasOwnSign, std::optional<SceneInWait> scene) {
    const Ref<NetworkEventManager> self = this;
    hasOwnSign_ = hasOwnSign;
    const int before = releases_;
    if (!IsWaitingAtBarrier()) {
        if (scene) Send(To::Others, RPC_WAITS_IN_SCENE, scene->path, scene->turn);
        StartSyncState();
    }
    while (self && releases_ == before) co_await NextFrame{};
    if (self) ResetSyncGameplay();
}

static void SetPlayersWaiting(bool areWaiting) {
    for (const PlayerSlot* seat : SeatsInGame()) {
        NormalPlayerController* fighter = seat->m_playerController.Get();
        if (!fighter) continue;
        fighter->hits.b_disableReceiveHit = areWaiting;
        if (seat->IsRemote()) continue;
        fighter->ShowHeadIcon(areWaiting ? PLAYER_HEAD_ICON::WAITING : PLAYER_HEAD_ICON::NONE,
                              /*forceSet=*/false);
        fighter->input_playerInput->InputLocked(areWaiting);
    }
}

Routine NetworkEventManager::WaitForPlayersSync() {
    SetPlayersWaiting(true);
    co_await Sync(/*hasOwnSign=*/true);
    SetPlayersWaiting(false);
}
