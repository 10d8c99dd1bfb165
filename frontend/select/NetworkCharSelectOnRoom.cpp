/*
 * Keeps the seats of an online character select in step across machines through network
 * properties. A column played here reports a change, which goes as a text into this player's own
 * properties; the host checks it and copies it into the room's properties, and from there each
 * machine updates its columns. Even the giving up of an own seat takes effect only when it comes
 * back from the room. When all seats are confirmed, ready flags travel the same way and a short
 * countdown leads to the start. InitializeSlotsCharSelect has to run first, since it subscribes to
 * the events and replays what the room already holds.
 */
#include "frontend/select/NetworkCharSelectOnRoom.h"

#include "engine/loop/Clock.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/menu/GUIState.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/session/SceneNames.h"

DESCRIBE(NetworkCharSelectOnRoom, Component, FIELDS(charSelectGUI), METHODS())

using Session = NetworkSessionManager;

constexpr int SEATS = GameState::kMaxPlayerSlots;
// Counted down by AllPlayersDone below zero: after the call that sets 10, the next ten bring it to
// 0 and the eleventh returns true.
constexpr int FRAMES_TO_START = 10;

// Seats count from 0 here but from 1 in the key, so seat 0 gets the key ending in 1.
static std::string ReadyKey(int seat) { return Session::KEY_PLAYER + std::to_string(seat + 1); }
static int NumPlayers() { return Rooms::RoomProperties().Get<int>(Session::KEY_NUM_PLAYERS).value_or(0); }

// A player's properties go along into the next room.
static void ClearOwnProperties() {
    Properties gone{{Session::KEY_CLIENT_SLOTS, Value()}};
    for (int seat = 0; seat < SEATS; ++seat)
        gone.insert({{SeatText::Key(seat), Value()}, {ReadyKey(seat), Value()}});
    Rooms::ChangeMe(gone);
}

// None where there is no text, or one that no column could show.
static std::optional<SeatText> ValidText(const Properties& properties, int seat) {
    const auto text = SeatText::Of(properties, seat);
    if (!text) return {};
    // A character of -1 passes only up to WaitingInputAction. In a later state it needs a playable
    // character, because ShowRemoteSeat hands the id to the column.
    const bool hasNobodyYet = text->character == -1 && text->state <= SeatText::WaitingInputAction;
    const bool hasLevels = !text->upgrades || std::ranges::all_of(*text->upgrades, [](int level) {
        return level >= 0 && level <= SaveData::CharacterUpgrades::HIGHEST_LEVEL;
    });
    // ShowRemoteSeat casts this number to the enum, so it must lie within its range.
    const bool hasState = text->state >= SeatText::Available && text->state <= SeatText::ShowingStats;
    if (hasState && hasLevels && (hasNobodyYet || PlayableCharacterList::IsPlayable(text->character)))
        return text;
    Log::Warning("Dropped a malformed text of seat " + std::to_string(seat));
    return {};
}

// ---- Coming in

void NetworkCharSelectOnRoom::Created() {
    if (!GameState::isOnline) World::Destroy(*this);
}

void NetworkCharSelectOnRoom::Listen() {
    using Self = NetworkCharSelectOnRoom;
    CharSelectSlot::OnChangeCharacterEvent.Add<&Self::LocalRoomPropertiesChangedEvent>(*this);
    Session::OnPlayerPropertiesChangedEvent.Add<&Self::RemotePlayerPropertiesChangedEvent>(*this);
    Session::OnRoomPropertiesChangedEvent.Add<&Self::RemoteRoomPropertiesChangedEvent>(*this);
    Session::OnLeftRoomSucessfulEvent.Add<&Self::PlayerLeftRoomEvent>(*this);
    // Without a run the coordinator lets a lost connection pass; the lobby connects again.
    Session::OnDisconnect.Add<&Self::PlayerLeftRoomEvent>(*this);
    Session::OnRoomCreatedJoinedFailedEvent.Add(*this, [this](const auto&...) { CancelJoining(); });
    NetworkEventManager::OnPlayerSlotRequestEvent.Add<&Self::LocalJoiningRoomEvent>(*this);
    NetworkEventManager::HOST_CHANGED.Add<&Self::EndWithRoom>(*this);
}

// Whatever was said before this screen listened is still in the properties.
void NetworkCharSelectOnRoom::InitializeSlotsCharSelect() {
    // Comes before the seat is announced below, which would otherwise be wiped again. A ready flag
    // from an earlier room would also make Frame skip that seat.
    ClearOwnProperties();
    Listen();
    if (SlotReserved >= SEATS) SlotReserved = -1;
    // A seat above 0 was given to a guest. If this machine is the master now, the host left before
    // HOST_CHANGED was listened to.
    const bool isHostGone = SlotReserved > 0 && Rooms::IsMaster();
    if (!Rooms::InRoom() || isHostGone) return EndWithRoom();
    if (SlotReserved >= 0) {
        // The entry has to exist first, as LocalRoomPropertiesChangedEvent drops changes of seats
        // it does not know.
        charactersInfo[SlotReserved] = {.Slot = SlotReserved};
        LocalRoomPropertiesChangedEvent(
            {SlotReserved, -1, CharSelectSlot::ViewState::WaitingInputAction, nullptr});
    }
    RemoteRoomPropertiesChangedEvent(Properties(Rooms::RoomProperties()));
    for (const RoomPlayer& other : Rooms::Others())
        RemotePlayerPropertiesChangedEvent(other, other.properties);
}

// ---- Taking a seat

int NetworkCharSelectOnRoom::AvailableSlots() const { return SEATS - NumPlayers(); }
bool NetworkCharSelectOnRoom::CanJoinOnThisRoom() const {
    // A reserved seat needs no request. Otherwise one request runs at a time: lastInput stays set
    // until the seat is given or refused.
    return SlotReserved >= 0 || (AvailableSlots() > 0 && !lastInput);
}
bool NetworkCharSelectOnRoom::HasAnyRemoteSlot() const {
    return std::ranges::any_of(charactersInfo, [](const auto& seat) { return !seat.second.Local; });
}

void NetworkCharSelectOnRoom::TryToJoinRoom(const PlatformInput& input) {
    input->AssociateWithPlayer(0);
    if (SlotReserved >= 0) return TakeSeat(std::exchange(SlotReserved, -1), input);
    // Set before the request, because LocalJoiningRoomEvent ignores an answer while no input is
    // waiting.
    lastInput = input;
    Session::CreateOrJoinToRoom(RoomName, /*create=*/false, 1, input);
}

void NetworkCharSelectOnRoom::LocalJoiningRoomEvent(int seat, int actorId) {
    if (actorId != Rooms::Me().id || !lastInput) return;
    // A seat out of range counts as a refusal, and the input is released.
    if (seat < 0 || seat >= SEATS) return CancelJoining();
    TakeSeat(seat, std::exchange(lastInput, nullptr));
}

void NetworkCharSelectOnRoom::CancelJoining() {
    if (lastInput) lastInput->AssociateWithPlayer(-1);
    lastInput = nullptr;
}

void NetworkCharSelectOnRoom::TakeSeat(int seat, const PlatformInput& input) {
    // Replaces any older entry, including one marked Remove, so that the column's reports from
    // here on are passed on.
    charactersInfo[seat] = {.Slot = seat};
    Column(seat).EnableCharSelection(input);  // first, for a name may go by the seat
    const std::string nickname = PlatformEnvironment::GetOnlineNicknameForPlayerInput(input.get());
    charSelectGUI->controller->AssignOnlineInfo(seat, nickname,
                                                PlatformEnvironment::GetOnlineUIDForPlayerInput(input.get()));
    Column(seat).SetOnlineNickname(nickname);
    Column(seat).SetCharacterAsSelecting();
}

// ---- Telling. On the host, all that follows from a change happens within the call.

void NetworkCharSelectOnRoom::LocalRoomPropertiesChangedEvent(const CharSelectSlot::Change& change) {
    const auto found = charactersInfo.find(change.slot);
    // After a seat is given up, nothing more is told about it until the room has answered.
    if (found == charactersInfo.end() || !found->second.Local || found->second.Remove || playerLeftRoom)
        return;
    CharacterInfo& seat = found->second;
    seat.PlayerId = change.playerId;
    seat.State = int(change.state);
    // The entry is only marked here. OnOwnSeatText erases it, or leaves the room, once the host
    // has relayed the text.
    seat.Remove = seat.State == SeatText::Available;
    const SeatText text{seat.PlayerId, seat.State,
                        PlatformEnvironment::GetOnlineNicknameForPlayerInput(change.input.get()),
                        PlatformEnvironment::GetOnlineUIDForPlayerInput(change.input.get()), change.upgrades};
    // Has to stay last: on the host this call can run through to FreeSeat, which erases the entry
    // that seat refers to.
    Rooms::ChangeMe({{SeatText::Key(change.slot), text.Text()}});
}

void NetworkCharSelectOnRoom::RemotePlayerPropertiesChangedEvent(const RoomPlayer& player,
                                                                 const Properties& changed) {
    NetworkEventManager* network = NetworkEventManager::instance.Get();
    if (!Rooms::IsMaster() || !network || playerLeftRoom) return;
    const int sender = player.id;
    Properties relayed, takenBack;
    for (int seat = 0; seat < SEATS; ++seat) {
        // This array holds the player id that owns each seat. Texts about seats of other players
        // are ignored.
        if (network->SlotReserved[size_t(seat)] != sender) continue;
        if (changed.Get<std::string>(ReadyKey(seat))) relayed[ReadyKey(seat)] = "OK";
        const auto text = ValidText(changed, seat);
        if (!text) continue;
        relayed[SeatText::Key(seat)] = text->Text();
        if (text->state != SeatText::Available) continue;
        // Overrides a flag relayed a few lines above, so a freed seat never counts as ready.
        relayed[ReadyKey(seat)] = Value();
        // With its only seat a machine leaves, and is counted off then.
        if (std::ranges::count(network->SlotReserved, sender) < SEATS) continue;
        relayed[Session::KEY_NUM_PLAYERS] = NumPlayers() - 1;
        takenBack = {{SeatText::Key(seat), Value()}, {ReadyKey(seat), Value()}};
        // The sender now holds fewer than SEATS, so a second seat given up in the same change is
        // not counted off here.
        network->SlotReserved[size_t(seat)] = -1;
    }
    // Goes before the room hears of the free seat: a ready flag left on the player would keep
    // Frame from flagging the seat when it is taken again.
    if (!takenBack.empty()) Rooms::ChangePlayer(sender, takenBack);
    if (!relayed.empty()) Rooms::ChangeRoom(relayed);
}

// ---- Hearing

void NetworkCharSelectOnRoom::RemoteRoomPropertiesChangedEvent(const Properties& changed) {
    // Handling one seat may leave the room, hence the check before each further one.
    for (int seat = 0; seat < SEATS && !playerLeftRoom; ++seat) {
        const auto text = ValidText(changed, seat);
        if (!text) continue;
        if (charactersInfo.contains(seat) && charactersInfo[seat].Local)
            OnOwnSeatText(seat, *text);
        else if (text->state == SeatText::Available)
            FreeSeat(seat);
        else
            ShowRemoteSeat(seat, *text);
    }
}

void NetworkCharSelectOnRoom::OnOwnSeatText(int seat, const SeatText& text) {
    if (!charactersInfo[seat].Remove || text.state != SeatText::Available) return;
    // The same split as on the host: only a machine that holds all seats can give one back and
    // stay. Any other leaves the room.
    if (HasAnyRemoteSlot() || charactersInfo.size() < SEATS) return PlayerLeaveRoom();
    if (const PlatformInput input = Column(seat).AssignedInput()) input->AssociateWithPlayer(-1);
    FreeSeat(seat);
}

void NetworkCharSelectOnRoom::FreeSeat(int seat) {
    charactersInfo.erase(seat);
    // A countdown that has begun is void once a seat is empty.
    framesToStart.reset();
    charSelectGUI->controller->ForgetChoice(seat);
    Column(seat).InitAsWaitInputAction(1);
}

// Texts in between may have been missed, so each one is shown from whatever the column shows now.
void NetworkCharSelectOnRoom::ShowRemoteSeat(int seat, const SeatText& text) {
    using enum CharSelectSlot::ViewState;
    // Resets the column, then the next line enters the seat again as remote: it is kept for
    // somebody who has not pressed yet.
    if (text.state == SeatText::WaitingInputAction) FreeSeat(seat);
    charactersInfo[seat] = {seat, text.character, /*Local=*/false, text.state};
    const auto state = CharSelectSlot::ViewState(text.state);
    if (state == WaitingInputAction || state == NotAvailable) return;

    CharSelectSlot& column = Column(seat);
    if (!column.IsRemote()) column.EnableCharSelection(std::make_shared<NetworkDummyInput>());
    // Read before the character is set, since it also decides below. If the column shows character
    // 3 as selected and the text says 5 is selected, the state is equal but must still be entered
    // anew.
    const bool isAnother = column.SelectedCharacterID() != text.character;
    if (isAnother) column.SetCharacterByPlayerId(text.character);
    column.SetOnlineNickname(text.nickname);
    charSelectGUI->controller->AssignOnlineInfo(
        seat, Utils::LimitUserNameLength(text.nickname, Utils::OnlineUserNameCharLimit), text.userId);
    // Handled ahead of the early return, because the levels can change while the state remains
    // ShowingStats.
    if (state == ShowingStats && text.upgrades) {
        column.SetStats(*text.upgrades);
        column.SetAsShowingStats();
    }
    if (column.IsIn(state) && !isAnother) return;
    if (state == SelectingCharacter) column.SetCharacterAsSelecting();
    if (state == CheckingCharacterAvailable) column.SetCharacterAsCheckingAvailable();
    if (state == CharacterSelected) column.SetCharacterAsSelected();
    if (state != CharacterConfirmed) return;
    charSelectGUI->CharacterConfirmed(column);
    column.ConfirmSelectedCharacter();
}

// ---- Starting

bool NetworkCharSelectOnRoom::AreAllConfirmed() const {
    // The size matters: all_of alone would also hold with seats missing, or with none taken.
    return charactersInfo.size() == SEATS && std::ranges::all_of(charactersInfo, [](const auto& seat) {
               return seat.second.State == SeatText::CharacterConfirmed;
           });
}

// By then the other one's pad must be asleep.
bool NetworkCharSelectOnRoom::IsStarting() const {
    constexpr float LATEST = 3;
    // If no countdown has begun by the time readyFor_ reaches LATEST, this turns false again, so a
    // start that fails to come does not hold on forever.
    return framesToStart || (AreAllConfirmed() && readyFor_ < LATEST);
}

// A seat is flagged when both players have confirmed and its fighter's cry has been heard. The flag stays, so
// nobody gets it while waiting for the other one: the device may fall asleep meanwhile.
void NetworkCharSelectOnRoom::Frame() {
    readyFor_ = AreAllConfirmed() ? readyFor_ + Clock::Delta() : 0;
    if (!Rooms::InRoom() || playerLeftRoom || framesToStart || !AreAllConfirmed()) return;
    Properties flags;
    std::string seats;
    for (const auto& [seat, info] : charactersInfo) {
        // Returns instead of skipping the seat, so one cry still playing, even in a remote column,
        // holds back all flags.
        if (Column(seat).IsInputMissed() || Column(seat).selectedAudioSource->IsPlaying()) return;
        if (!info.Local || Rooms::Me().properties.contains(ReadyKey(seat))) continue;
        flags[ReadyKey(seat)] = "OK";
        // Joins the seats counted from 0: two local seats, 0 and 1, give "0;1".
        seats += (seats.empty() ? "" : ";") + std::to_string(seat);
    }
    if (flags.empty()) return;
    Log::Info("Alterando propriedades");
    flags[Session::KEY_CLIENT_SLOTS] = seats;
    Rooms::ChangeMe(flags);
}

bool NetworkCharSelectOnRoom::AllPlayersDone() {
    if (!Rooms::InRoom() || playerLeftRoom) return false;
    // Each call takes one off the countdown, so asking more than once a frame shortens it.
    if (framesToStart) return --*framesToStart < 0;
    // Looks at the room's flags, not the players' own, so a flag counts only after the host has
    // relayed it.
    for (int seat = 0; seat < SEATS; ++seat)
        if (!Rooms::RoomProperties().contains(ReadyKey(seat)) ||
            !Column(seat).IsIn(CharSelectSlot::ViewState::CharacterConfirmed))
            return false;
    // With all seats played on this machine the countdown does not begin.
    if (NumPlayers() == SEATS && HasAnyRemoteSlot()) framesToStart = FRAMES_TO_START;
    return false;
}

// ---- Leaving

void NetworkCharSelectOnRoom::DoLeaveRoom() {
    Log::Info("DoLeaveRoom()");
    // Set first, so that events arriving during the steps below find the leaving under way and do
    // not start it again.
    playerLeftRoom = true;
    GUIState::SetAllInputBlocked(true, *this);
    CancelJoining();
    for (const auto& [seat, info] : charactersInfo)
        if (Column(seat).IsLocal()) Column(seat).AssignedInput()->AssociateWithPlayer(-1);
    if (NetworkEventManager::instance) World::Destroy(NetworkEventManager::instance->Host());
}

void NetworkCharSelectOnRoom::EndWithRoom() {
    if (playerLeftRoom) return;
    // Tells a room that ended by itself from one the player chose to leave. The check above keeps
    // it unset when leaving has already begun.
    HasRoomEnded = true;
    PlayerLeaveRoom();
}

void NetworkCharSelectOnRoom::PlayerLeaveRoom() {
    if (playerLeftRoom) return;
    DoLeaveRoom();
    // Rooms::Leave is answered by the event that calls PlayerLeftRoomEvent. Outside a room it is
    // called directly to get back to the lobby.
    if (Rooms::InRoom())
        Rooms::Leave();
    else
        PlayerLeftRoomEvent();
}

void NetworkCharSelectOnRoom::PlayerLeftRoomEvent() {
    // Without a leave begun here, the room or the connection was lost, and the cleanup is still to
    // be done.
    if (!playerLeftRoom) {
        HasRoomEnded = true;
        DoLeaveRoom();
    }
    ClearOwnProperties();
    LoadingLevel::nextLevel = SceneName::OnlineLobby;
    charSelectGUI->ChangeToScene(SceneName::Loading);
}
