/*
 * Lets one seat pick a fighter from the roster. Init ties the chooser to a session and a seat;
 * after that UpdateState turns the device's input into Step or Confirm and keeps the two clocks
 * that IsCalledOff reads. Whatever moves m_curListIdx ends in RefreshSlotInfo, so that name, face
 * and shade follow it. Offline, Confirm lets the seat join at once; online it raises an event and
 * waits.
 */
#include "gui/hud/InGameCharSelectSlot.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/hud/HUDFace.h"
#include "gui/menu/MenuKeys.h"
#include "stage/session/GameSession.h"

Event<int, int> InGameCharSelectSlot::OnChangeCharacterEvent;
Event<PlayerSlot&, PlayableCharacter&> InGameCharSelectSlot::OnAddNewPlayerInGameEvent;

DESCRIBE(InGameCharSelectSlot, Component, FIELDS(characterNameTxt, face, inputHelper),
         METHODS(OnNextCharacterBtn, OnPrevCharacterBtn))

static const std::vector<Ref<PlayableCharacter>>& Roster() { return PlayableCharacterList::Get(); }

// Needs a roster that is not empty and an index within it; neither is checked here.
const PlayableCharacter* InGameCharSelectSlot::Shown() const { return Roster()[size_t(m_curListIdx)].Get(); }
int InGameCharSelectSlot::CharacterID() const { return Shown()->characterID; }

void InGameCharSelectSlot::Init(GameSession& aGameSession, int aPlayerIdx) {
    m_gameSession = &aGameSession;
    seat_ = aGameSession.GetPlayer(aPlayerIdx);
    inputHelper->SetExclusiveInput(seat_->m_playerInput);
    m_curListIdx = 0;
    // An index below 0, for a character who is not in the roster, becomes the first entry.
    if (seat_->m_selectedCharacter)
        m_curListIdx =
            std::max(0, PlayableCharacterList::GetCharacterIndex(seat_->m_selectedCharacter->characterID));
    // IsFree reads the session, the seat and the index, so all three are set before.
    if (!IsFree()) ShowFirstFree();
    seat_->SetSelectingCharacter();
    m_confirmedChar = WaitMasterConfirmChar = false;
    _firstRun = true;
    untouched_ = unfought_ = 0;
    RefreshSlotInfo();
}

// Somebody may have opened it by accident, and not with the device that is played on. Who fights beside it
// presses buttons for other reasons. Once nobody fights, the game is over with this choice.
bool InGameCharSelectSlot::IsCalledOff() const {
    constexpr float LEFT_ALONE = 30, LAST_CHANCE = 60;  // seconds
    if (_firstRun || seat_->IsRemote() || !seat_->IsInputConnected()) return false;
    return untouched_ >= LEFT_ALONE || unfought_ >= LAST_CHANCE ||
           MenuKeys::GoesBack(*seat_->m_playerInput) ||
           MenuKeys::IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed);
}

void InGameCharSelectSlot::UpdateState() {
    const bool isTouched = seat_->m_playerInput && MenuKeys::IsAnythingHeld(*seat_->m_playerInput);
    const bool isFought = m_gameSession->NumPlayersInGame() > 0;
    // Only one of the two clocks runs at a time. If the last fighter falls after 25 untouched
    // seconds, untouched_ returns to 0 and the 60 seconds of unfought_ begin.
    untouched_ = isTouched || !isFought ? 0 : untouched_ + Clock::Delta();
    unfought_ = isFought ? 0 : unfought_ + Clock::Delta();
    const bool isFirstRun = _firstRun;
    // Cleared only here, so that an IsCalledOff asked before this first pass also ignores the
    // opening press.
    _firstRun = false;
    if (isFirstRun || m_confirmedChar || WaitMasterConfirmChar) return;
    inputHelper->SetExclusiveInput(seat_->m_playerInput);  // another device may stand in
    const IPlatformInput* device = seat_->m_playerInput.get();
    if (inputHelper->RightPressed() || inputHelper->RightRepeat())
        Step(1);
    else if (inputHelper->LeftPressed() || inputHelper->LeftRepeat())
        Step(-1);
    else if (device && MenuKeys::Confirms(*device))
        Confirm();
    ShadeIfTaken();  // the other seat may come or go meanwhile
}

bool InGameCharSelectSlot::IsTaken() const {
    if (!m_gameSession) return false;
    // A seat that is still choosing takes nobody: two may look at the same fighter, and the first
    // to join gets him.
    return std::any_of(
        m_gameSession->m_players.begin(), m_gameSession->m_players.end(), [&](const auto& other) {
            return other.get() != seat_.Get() && other->IsInGame() && other->m_selectedCharacter == Shown();
        });
}

bool InGameCharSelectSlot::IsFree() const {
    return !IsTaken() && Shown()->IsUnlockedForPlayer(seat_->m_playerInput.get());
}

void InGameCharSelectSlot::ShowFirstFree() {
    // If nobody is free this stops at the last entry, which Confirm then refuses.
    m_curListIdx = 0;
    while (!IsFree() && size_t(m_curListIdx + 1) < Roster().size()) ++m_curListIdx;
}

void InGameCharSelectSlot::Confirm() {
    PlayableCharacter& character = *Roster()[size_t(m_curListIdx)];
    if (!IsFree()) return;
    if (!GameState::isOnline) {
        seat_->JoinGame(&character, seat_->m_playerInput);
        m_confirmedChar = true;
        return;
    }
    // Set before the event is raised, so that its listeners already find the slot waiting.
    WaitMasterConfirmChar = true;
    if (!seat_->IsRemote()) OnAddNewPlayerInGameEvent(*seat_, character);
}

void InGameCharSelectSlot::Step(int by) {
    untouched_ = 0;  // also by the mouse
    // One round of the roster at most, or a roster with everybody locked would never end the
    // search. Taken fighters are not skipped, only shaded.
    for (size_t tries = 0; tries < Roster().size(); ++tries) {
        m_curListIdx = PlayableCharacterList::StepOverPlayable(m_curListIdx, by);
        if (Shown()->IsUnlockedForPlayer(seat_->m_playerInput.get())) break;
    }
    RefreshSlotInfo();
    if (seat_->m_playerInput && !seat_->IsRemote()) OnChangeCharacterEvent(seat_->m_slotIdx, CharacterID());
}

void InGameCharSelectSlot::SetCharacterByPlayerId(int playerId) {
    // An unknown id keeps the present choice. Unlike Step, this raises no OnChangeCharacterEvent.
    if (int index = PlayableCharacterList::GetCharacterIndex(playerId); index >= 0) m_curListIdx = index;
    RefreshSlotInfo();
}

void InGameCharSelectSlot::RefreshSlotInfo() {
    characterNameTxt->text = Shown()->characterName();
    if (face) face->SetFrame(HUDFace::SetOf(*Shown()));
    ShadeIfTaken();
}

void InGameCharSelectSlot::ShadeIfTaken() {
    const bool isTaken = IsTaken();
    characterNameTxt->color = isTaken ? Color{0.6f, 0.55f, 0.7f, 1} : Color{1, 1, 1, 1};
    if (face) face->color = isTaken ? HUDFace::OF_WHO_IS_TAKEN : Color{1, 1, 1, 1};
}
