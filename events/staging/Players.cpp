#include "events/staging/Players.h"

#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Scenes.h"
#include "events/staging/AtEnd.h"
#include "events/staging/Motion.h"
#include "events/staging/Walk.h"
#include "gui/menu/GUIState.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

void SetEventFlag(bool inEvent) {
    GameState::IsInEvent = inEvent;
    if (Scenes::Current() != SceneName::ComboShopScene) TouchJoystickInput::ShowControls(!inEvent);
}

void SetInEvent(NormalPlayerController& fighter, bool inEvent) {
    fighter.b_inEvent = inEvent;
    fighter.input_playerInput->GetOnlineInputs().ResetAll();  // or a copy would walk on
    fighter.online.ResetOwnerPositions();
}

static void HoldPlay(bool hold) {
    GUIState::SetAllInputBlocked(hold);
    SetEventFlag(hold);
    if (StageController::Instance) StageController::Instance->ToggleTimerPause(hold);
    for (NormalPlayerController* fighter : PlayersInGame()) {
        fighter->b_disableFidget = hold;
        if (!hold || fighter->GetPlayerIsOwner()) fighter->input_playerInput->InputLocked(hold);
    }
}

static bool AllStand() {
    using enum PLAYER_STATE;
    const std::vector<NormalPlayerController*> fighters = PlayersInGame();
    return std::none_of(fighters.begin(), fighters.end(), [](const NormalPlayerController* fighter) {
        return fighter->b_inAir || fighter->b_attackInAction || fighter->f_currentLife <= 0 ||
               fighter->IsIn(GET_ITEM, GET_ITEM_RETURN, STUN, RECOVERY, RECEIVE_DAMAGE, DEAD_TIME);
    });
}

// Copies lag a little behind, and would stay so for a whole talk.
static bool AllHaveArrived() {
    return std::ranges::all_of(PlayersInGame(), [](auto* fighter) { return fighter->online.HasArrived(); });
}

Routine HoldPlayers() {
    constexpr float PATIENCE = 6;                                // enough to die and come back
    constexpr float LONGEST_WAY = 0.5f;                          // the friend may be on his next one by then
    while (StageController::IsGamePaused) co_await NextFrame{};  // its menu couldn't be closed any more
    HoldPlay(true);
    for (float waited = 0; waited < PATIENCE && !AllStand(); waited += Clock::RealDelta())
        co_await NextFrameInPlay();
    for (float waited = 0; waited < LONGEST_WAY && !AllHaveArrived(); waited += Clock::RealDelta())
        co_await NextFrameInPlay();
    for (NormalPlayerController* fighter : PlayersInGame()) {
        // Who stands to the left must be the same on both machines, by whatever hair's breadth.
        if (fighter->online.HasArrived()) fighter->online.ForceOnlinePositions();
        SetInEvent(*fighter, true);
    }
}

void ReleasePlayers() {
    HoldPlay(false);
    LockPlayersInScreen(true);
    for (NormalPlayerController* fighter : PlayersInGame()) SetInEvent(*fighter, false);
}

Routine PoseFighter(NormalPlayerController& fighter, std::string clip, float seconds) {
    co_await WaitUntil{[&] { return fighter.IsIn(PLAYER_STATE::IDLE) && !fighter.b_attackInAction; }};
    const AtEnd standAgain(fighter, [&] { fighter.b_stopAnimationUpdate = false; });
    fighter.b_stopAnimationUpdate = true;
    fighter.animation_playerAnimation->animator_sprAnimatorBase->Play(clip);
    co_await StageController::WaitInPlay(seconds);
}

void LockPlayersInScreen(bool lock) {
    for (NormalPlayerController* fighter : PlayersInGame())
        fighter->movement.b_limitPlayerInScreenBounds = fighter->movement.b_limitPlayerInGamePlayLane = lock;
}

const SceneObject* PlaceOfSeat(const std::vector<Ref<SceneObject>>& places,
                               const NormalPlayerController& fighter) {
    const size_t seat = size_t(fighter.i_myPlayerIndex);
    return seat < places.size() ? places[seat].Get() : nullptr;
}

void PlacePlayers(const std::vector<Ref<SceneObject>>& placeOfSeat) {
    for (NormalPlayerController* fighter : PlayersInGame()) {
        const SceneObject* place = PlaceOfSeat(placeOfSeat, *fighter);
        if (!place) continue;
        StopScriptedInput(*fighter);
        fighter->movement.b_limitPlayerInScreenBounds = false;
        PlaceFighter(*fighter, place->Position());
    }
}
