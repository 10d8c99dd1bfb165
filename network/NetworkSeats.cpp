// The coordinator's seats and characters. A request counts only for who sent it, an answer only from the
// master.
#include <algorithm>

#include "engine/loop/Clock.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "network/SeatText.h"

using Service = NetworkSessionManager;

static constexpr int SEATS = GameState::kMaxPlayerSlots;

Event<int, int> NetworkEventManager::OnPlayerSlotRequestEvent;

// ---- Seats

bool NetworkEventManager::HasSeat(int actorId) const { return std::ranges::count(SlotReserved, actorId) > 0; }

// The lobby may go through several rooms with one coordinator. Who creates a room has its seat by now.
void NetworkEventManager::OnJoinedRoom() {
    CachePlayerProperties.clear();
    m_playersReady.clear();
    grantedCharacter_ = {};
    withoutSeatSince_.reset();
    if (Rooms::IsMaster()) return;
    SlotReserved.fill(-1);
    m_currentLevel = Level::None;
    // In a quick match the clock stays unset, so WaitForFirstSeat never gives up there.
    if (!Service::IsQuickMatch) withoutSeatSince_ = Clock::RealTime();
}

void NetworkEventManager::RPCSendPlayerSlotRequest(int actorId, const std::shared_ptr<IPlatformInput>&) {
    // Only a request for this machine's own player is waited for. The flag goes up before the
    // sending, so that the answer finds it set.
    if (actorId == Rooms::Me().id) flagPlayerSlotRequesting = true;
    Send(To::Master, RPC_PLAYER_SLOT_REQUEST, actorId);
}

void NetworkEventManager::RPCPlayerSlotRequest(int actorId) {
    if (!Rooms::IsMaster()) return;
    const RoomPlayer* player = Rooms::FindPlayer(actorId);
    if (!player) return;
    // New seats are given out only before the level select, which relies on the order of Level.
    // Later requests get a refusal.
    if (m_currentLevel < Level::LevelSelect)
        Service::TryAllocateNewSlot(*player, -1);
    else
        RPCSendPlayerSlotResponse(Service::ERROR_JOINING_ROOM_FAILED, actorId);
}

void NetworkEventManager::RPCSendPlayerSlotResponse(int seat, int actorId) {
    Send(To::All, RPC_PLAYER_SLOT_RESPONSE, seat, actorId);
}

void NetworkEventManager::RPCPlayerSlotResponse(int seat, int actorId) { TakeSeatAnswer(seat, actorId); }

// The seat is noted before HasSeat looks, or a player's first seat would count as none. A refusal
// changes no seat: who holds seat 0 and is refused a second one stays, who holds none leaves the
// room. Listeners are told in either case.
void NetworkEventManager::TakeSeatAnswer(int seat, int actorId) {
    if (seat >= 0) SlotReserved[size_t(seat)] = actorId;
    if (actorId == Rooms::Me().id) {
        flagPlayerSlotRequesting = false;
        withoutSeatSince_.reset();
        if (!HasSeat(actorId)) Rooms::Leave();
    }
    OnPlayerSlotRequestEvent(seat, actorId);
}

// The host may go, or hang, before it has answered.
void NetworkEventManager::WaitForFirstSeat() {
    constexpr double PATIENCE = 25;
    if (!Rooms::InRoom()) withoutSeatSince_.reset();
    // A machine that has become master itself has nobody left to wait for. The refusal takes the
    // usual way through TakeSeatAnswer, which also clears the clock, so this happens once.
    if (withoutSeatSince_ && (Rooms::IsMaster() || Clock::RealTime() - *withoutSeatSince_ > PATIENCE))
        TakeSeatAnswer(Service::ERROR_JOINING_ROOM_FAILED, Rooms::Me().id);
}

// Every machine that calls this clears its own record, but only the master writes to the room. The
// seat is emptied before the count: {7, 9} without seat 1 is {7, -1}, and 2 - 1 = 1 is taken. The
// text keeps the character's number while the seat becomes available.
void NetworkEventManager::RemoveFromRoomProperties(int seat) {
    SlotReserved[size_t(seat)] = -1;
    grantedCharacter_[size_t(seat)].reset();
    if (!Rooms::IsMaster()) return;
    const int character = SeatText::Of(Rooms::RoomProperties(), seat).value_or(SeatText{}).character;
    const auto taken = SEATS - std::ranges::count(SlotReserved, -1);
    Rooms::ChangeRoom({{SeatText::Key(seat), SeatText{character, SeatText::Available}.Text()},
                       {Service::KEY_PLAYER + std::to_string(seat + 1), Value()},
                       {Service::KEY_NUM_PLAYERS, taken}});
}

// ---- Characters

void NetworkEventManager::RPCSendCharacterAvailableRequest(int seat, int characterId, int actorId) {
    flagCharacterAvailableRequesting = true;
    // An earlier yes must not pass for the answer to this request.
    flagCharacterCanBeUsed = false;
    Send(To::Master, RPC_CHARACTER_AVAILABLE_REQUEST, seat, characterId, actorId);
}

// Both may ask for one fighter before either seat's text says that it has it.
void NetworkEventManager::RPCCharacterAvailableRequest(int seat, int characterId, int actorId) {
    // The seat must be the asker's or nobody's. The range is tested first, since the number is
    // used as an index.
    const bool isItsSeat = seat >= 0 && seat < SEATS &&
                           (SlotReserved[size_t(seat)] == actorId || SlotReserved[size_t(seat)] < 0);
    if (!Rooms::IsMaster() || !isItsSeat) return Refuse(RPC_CHARACTER_AVAILABLE_REQUEST);
    // This holds for two seats only: 0 gives 1, and 1 gives 0.
    const int otherSeat = 1 - seat;
    const SeatText other = SeatText::Of(Rooms::RoomProperties(), otherSeat).value_or(SeatText{});
    const bool isTaken = (other.HasChosen() && other.character == characterId) ||
                         grantedCharacter_[size_t(otherSeat)] == characterId;
    // The grant covers the time until the text follows. If seat 0 was granted 3, seat 1 is refused
    // 3 but gets 4. A refusal leaves the seat's earlier grant as it was.
    if (!isTaken) grantedCharacter_[size_t(seat)] = characterId;
    Send(To::All, RPC_CHARACTER_AVAILABLE_RESPONSE, seat, characterId, actorId, !isTaken);
}

void NetworkEventManager::RPCCharacterAvailableResponse(int, int, int actorId, bool canSelect) {
    // The answer goes to all machines, and each takes only its own player's.
    if (actorId != Rooms::Me().id) return;
    flagCharacterCanBeUsed = canSelect;
    flagCharacterAvailableRequesting = false;
}

// Looks only at seats whose text is among the changes. With SlotReserved at {7, 7}, seat 1
// becoming available gives {7, -1}; at {7, 9} the seat stays reserved here.
void NetworkEventManager::FollowSeatTexts(const Properties& roomChanges) {
    for (int seat = 0; seat < SEATS; ++seat) {
        const auto text = SeatText::Of(roomChanges, seat);
        if (!text) continue;
        // A seat that is choosing again or is free holds no fighter back, so the other seat may
        // now be granted it.
        if (text->state == SeatText::SelectingCharacter || text->state == SeatText::Available)
            grantedCharacter_[size_t(seat)].reset();
        // A machine with two seats has given one up. One with a single seat leaves, and is cleared away then.
        if (text->state == SeatText::Available && SlotReserved[0] == SlotReserved[1])
            SlotReserved[size_t(seat)] = -1;
    }
}
