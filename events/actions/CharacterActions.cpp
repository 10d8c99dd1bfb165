// Steps that lock, walk, place and turn fighters.
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "enemies/Enemy.h"
#include "engine/log/Log.h"
#include "engine/service/NetView.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "events/staging/AtEnd.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

using Character = Ref<PlayerControllerContainer>;

// Null without a container, and null if the container has no fighter to give. Callers either test
// the result or ask IsAvailable before they use it.
static NormalPlayerController* FighterOf(const Character& character) {
    return character ? character->AquirePlayerController() : nullptr;
}

// ---- One fighter, at once

class CharacterAction : public CustomEvent {
    // Derived steps override this when a fighter at hand is all they need; Act has then found the
    // fighter and skips the step silently if there is none. Steps that need more override Act or
    // Run instead, which is why this does nothing rather than being pure.
    virtual void ActOn(NormalPlayerController& /*fighter*/) {}
    void Act() override {
        if (NormalPlayerController* fighter = FighterOf(m_character)) ActOn(*fighter);
    }

protected:
    Character m_character;

    // A derived step that overrides this has to call it if it still needs m_character.
    void Check(StepCheck& check) const override { check.Need(m_character, "m_character"); }
    DESCRIBED
};
DESCRIBE(CharacterAction, CustomEvent, FIELDS(m_character), METHODS())

class ActionCharacterSetInEvent : public CharacterAction {
    bool m_inEvent = false;

    void ActOn(NormalPlayerController& fighter) override { SetInEvent(fighter, m_inEvent); }
    DESCRIBED
};
DESCRIBE(ActionCharacterSetInEvent, CharacterAction, FIELDS(m_inEvent), METHODS())

class ActionCharacterDisableReceiveHit : public CharacterAction {
    bool m_enabled = true;  // it can be hit

    // The two flags are opposites: m_enabled false sets b_disableReceiveHit to true, and the
    // fighter can't be hit.
    void ActOn(NormalPlayerController& fighter) override { fighter.hits.b_disableReceiveHit = !m_enabled; }
    DESCRIBED
};
DESCRIBE(ActionCharacterDisableReceiveHit, CharacterAction, FIELDS(m_enabled), METHODS())

class ActionCharacterRequestOwnership : public CharacterAction {
    void ActOn(NormalPlayerController& fighter) override {
        // Without an online game or a net view there is no ownership to ask for, and the step does
        // nothing.
        if (GameState::isOnline && fighter.pv_netView) fighter.pv_netView->RequestOwnership();
    }
    DESCRIBED
};
DESCRIBE(ActionCharacterRequestOwnership, CharacterAction, FIELDS(), METHODS())

class ActionSetPlayerVisibility : public CharacterAction {
    bool isVisible = false;

    // Switches the fighter's whole object on or off, not just its picture.
    void ActOn(NormalPlayerController& fighter) override { fighter.Host().SetActive(isVisible); }
    DESCRIBED
};
DESCRIBE(ActionSetPlayerVisibility, CharacterAction, FIELDS(isVisible), METHODS())

class ActionSetPlayerLookDirection : public CharacterAction {
    Ref<PlayerController> m_characterController;
    bool orientationIsRight = false;

    // Overrides Act and not ActOn, because the fighter may be named directly, without a container.
    // If both are named, both are turned.
    void Act() override {
        // IsAvailable is asked first, so the result of FighterOf is used here without a test.
        if (m_character && m_character->IsAvailable())
            FighterOf(m_character)->ForceOrientation(orientationIsRight);
        if (m_characterController) m_characterController->ForceOrientation(orientationIsRight);
    }
    // Replaces the base's check on purpose, as either name will do and m_character alone isn't
    // required.
    void Check(StepCheck& check) const override {
        check.Need(m_character || m_characterController, "m_character or m_characterController");
    }
    DESCRIBED
};
DESCRIBE(ActionSetPlayerLookDirection, CharacterAction, FIELDS(m_characterController, orientationIsRight),
         METHODS())

// ---- One fighter, as soon as it is there

class WaitingCharacterAction : public CharacterAction {
    // Gets a fighter that is there: WaitAndRun calls it only after the wait and after IsAvailable
    // has said so. Derived steps put their work here and leave Run as it is.
    virtual Routine RunWith(NormalPlayerController& fighter) = 0;
    Routine Run() override {
        if (m_character) co_await RunOn(*m_character, WaitAndRun());
    }
    Routine WaitAndRun() {
        co_await m_character->WaitForFighter();
        // The end of the wait alone isn't taken as proof of a fighter; without one the step ends
        // and RunWith isn't called.
        if (m_character->IsAvailable()) co_await RunWith(*FighterOf(m_character));
    }
};

// Locks or frees a fighter's input and in the same go sets its lane limit and its event state.
// Those two don't follow m_lock: with all fields at their defaults the step frees the input, yet
// holds the fighter to the lane and puts it in the event. To give a fighter back to its player
// fully, m_setInEvent has to be false as well.
class ActionControlPlayerInput : public WaitingCharacterAction {
    bool m_lock = false;
    bool m_limitInGamePlayLane = true;
    bool m_setInEvent = true;  // also when it unlocks
    bool m_executeOnlyIfIsOwner = false;

    Routine RunWith(NormalPlayerController& fighter) override {
        // Leaves before anything is changed, so a fighter that isn't owned here keeps its lock,
        // lane limit and event state.
        if (m_executeOnlyIfIsOwner && !fighter.GetPlayerIsOwner()) co_return;
        fighter.input_playerInput->InputLocked(m_lock);
        fighter.movement.b_limitPlayerInGamePlayLane = m_limitInGamePlayLane;
        SetInEvent(fighter, m_setInEvent);
    }
    DESCRIBED
};
// Names CharacterAction as the base, since WaitingCharacterAction adds no fields and has no
// description of its own. The same goes for ActionMoveCharacter.
DESCRIBE(ActionControlPlayerInput, CharacterAction,
         FIELDS(m_lock, m_limitInGamePlayLane, m_setInEvent, m_executeOnlyIfIsOwner), METHODS())

class ActionMoveCharacter : public WaitingCharacterAction {
    Ref<SceneObject> m_targetPos;
    float m_allowedOffset = 10;
    bool m_ignoreY = false, m_run = false;
    // Two limits on the walk, handed to Walk in the Gait, in this order.
    float m_timeoutValue = 7, m_maximumActionRunTime = 12;

    Routine RunWith(NormalPlayerController& fighter) override {
        // The target is tested only here, after the wait for the fighter; without it the step ends
        // and nobody walks.
        if (!m_targetPos) co_return;
        const Gait gait{m_allowedOffset, m_ignoreY, m_run, m_timeoutValue, m_maximumActionRunTime};
        // The place is read once, as the walk begins; if the target object moves afterwards, the
        // goal stays where it was.
        co_await Walk(&fighter, m_targetPos->Position(), gait);
    }
    void Check(StepCheck& check) const override {
        // This override hides the base's check, so it calls it; otherwise a missing m_character
        // would go unreported.
        CharacterAction::Check(check);
        check.Need(m_targetPos, "m_targetPos");
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionMoveCharacter, CharacterAction,
         FIELDS(m_targetPos, m_allowedOffset, m_ignoreY, m_run, m_timeoutValue, m_maximumActionRunTime),
         METHODS())

// ---- All players

class ActionControlPlayerFidgets : public CustomEvent {
    std::vector<Character> m_players;
    bool m_enable = true;

    void Act() override {
        // Goes no further than the game has seats, and no further than the list is long: two
        // entries reach two players, and entries beyond kMaxPlayerSlots are ignored. An empty
        // entry is skipped, as FighterOf gives null for it.
        for (size_t i = 0; i < std::min(m_players.size(), size_t(GameState::kMaxPlayerSlots)); ++i)
            if (auto* fighter = FighterOf(m_players[i])) fighter->b_disableFidget = !m_enable;
    }
    DESCRIBED
};
DESCRIBE(ActionControlPlayerFidgets, CustomEvent, FIELDS(m_players, m_enable), METHODS())

class ActionLockPlayersInScreen : public CustomEvent {
    bool m_lock = false;

    void Act() override { LockPlayersInScreen(m_lock); }
    DESCRIBED
};
DESCRIBE(ActionLockPlayersInScreen, CustomEvent, FIELDS(m_lock), METHODS())

// Afterwards the picture's edges no longer hold them.
class ActionSetPlayerPosition : public CustomEvent {
    std::vector<Ref<SceneObject>> m_targetPos;  // for each seat

    // The list is handed over whole; which entry belongs to which seat is given by its order, so
    // an entry taken out shifts the ones behind it.
    void Act() override { PlacePlayers(m_targetPos); }
    DESCRIBED
};
DESCRIBE(ActionSetPlayerPosition, CustomEvent, FIELDS(m_targetPos), METHODS())

// Into a row, the foremost to the place; or around it, as in a wide door.
class ActionWalkPlayers : public CustomEvent {
    Ref<SceneObject> m_targetPos;
    bool m_run = false, aroundIt = false;
    bool orientationIsRight = true;

    Routine Run() override {
        // What isn't named here keeps the Gait's own defaults. The offset of 3 is tighter than the
        // 10 of ActionMoveCharacter.
        const Gait gait{.allowedOffset = 3, .run = m_run, .longestStall = 1.5f};
        return RunOnScene(WalkPlayers(m_targetPos->Position(), orientationIsRight, gait, aroundIt));
    }
    void Check(StepCheck& check) const override { check.Need(m_targetPos, "m_targetPos"); }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionWalkPlayers, CustomEvent, FIELDS(m_targetPos, m_run, aroundIt, orientationIsRight), METHODS())

// For a cheer on the spot; a talk does it by itself.
class ActionSpreadPlayers : public CustomEvent {
    float front = 0;  // of the floor, where nobody is to stand

    Routine Run() override { return RunOnScene(SpreadPlayers(front)); }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionSpreadPlayers, CustomEvent, FIELDS(front), METHODS())

// All play a clip and keep its last picture for a while. The list goes on meanwhile.
class ActionPosePlayers : public CustomEvent {
    std::string m_clipName = "victory";
    float m_duration = 2;

    void Act() override {
        // Each pose is a routine of its own on its own fighter. Act only starts them and returns,
        // so nobody's pose waits for another's.
        for (NormalPlayerController* fighter : PlayersInGame())
            StartOn(*fighter, PoseFighter(*fighter, m_clipName, m_duration));
    }
    DESCRIBED
};
DESCRIBE(ActionPosePlayers, CustomEvent, FIELDS(m_clipName, m_duration), METHODS())

// ---- Enemies who play a part

class ActionInstantiateCharacter : public Action {
    Character SpawnPosition;  // stands for the enemy from then on
    Ref<NormalPlayerController> Enemy_Easy, Enemy_Normal, Enemy_Hard, Enemy_Elite;  // switched off until now
    bool m_limitInGamePlayLane = false;
    bool m_setInEvent = true;

    // Takes the enemy that fits the difficulty and puts it in the container. The other ones stay
    // as they are, switched off. Steps that name this container, such as ActionEnableEnemyAI, find
    // the enemy only after this one has run.
    void Act() override {
        NormalPlayerController* enemy =
            AtThisDifficulty(Enemy_Easy, Enemy_Normal, Enemy_Hard, Enemy_Elite).Get();
        // One message serves for both, a missing enemy and a missing SpawnPosition.
        if (!enemy || !SpawnPosition) return Log::Error("A cutscene has no enemy for this difficulty.");
        // From here on FighterOf gives this enemy for the container.
        SpawnPosition->playerController = enemy;
        enemy->Host().SetParent(&SpawnPosition->Host());
        // Zero in the parent's units, so the enemy stands just where the container is. Parent and
        // place are set while it is still switched off; after SetActive it would be seen at its
        // old place first.
        enemy->Host().SetLocalPosition({});
        enemy->Host().SetActive(true);
        enemy->movement.b_limitPlayerInGamePlayLane = m_limitInGamePlayLane;
        // Locked whatever the fields say. An ActionControlPlayerInput on the same container with
        // m_lock false frees it again.
        enemy->input_playerInput->InputLocked(true);
        enemy->b_inEvent = m_setInEvent;
    }
    // Only the container is demanded. A difficulty that has no enemy shows up when the step runs
    // at that difficulty, as the error in Act.
    void Check(StepCheck& check) const override { check.Need(SpawnPosition, "SpawnPosition"); }
    DESCRIBED
};
DESCRIBE(ActionInstantiateCharacter, Action,
         FIELDS(SpawnPosition, Enemy_Easy, Enemy_Normal, Enemy_Hard, Enemy_Elite, m_limitInGamePlayLane,
                m_setInEvent),
         METHODS())

class ActionEnableEnemyAI : public CustomEvent {
    Ref<Enemy> m_enemyAI;
    Character m_enemyContainer;
    bool m_enabled = true;

    void Act() override {
        const NormalPlayerController* fighter = FighterOf(m_enemyContainer);
        // An enemy named directly wins; the container is the way to one that was put there during
        // the cutscene, through the Enemy component of its fighter. If neither leads to one,
        // nothing happens.
        Enemy* mind = m_enemyAI ? m_enemyAI.Get() : fighter ? fighter->Get<Enemy>() : nullptr;
        // Switches only this component; the fighter's object stays active and in view.
        if (mind) mind->SetEnabled(m_enabled);
    }
    void Check(StepCheck& check) const override {
        check.Need(m_enemyAI || m_enemyContainer, "m_enemyAI or m_enemyContainer");
    }
    DESCRIBED
};
DESCRIBE(ActionEnableEnemyAI, CustomEvent, FIELDS(m_enemyAI, m_enemyContainer, m_enabled), METHODS())

enum class InputMode { Press, Release };
NAMED_VALUES(InputMode, Press, Release)
struct InputData {
    INPUT_TYPE input{};
    InputMode inputMode{};
};
DESCRIBE_RECORD(InputData, input, inputMode)
struct InputDataList {
    std::string comments;
    float amountTime = 0;
    std::vector<InputData> inputList;
};
DESCRIBE_RECORD(InputDataList, comments, amountTime, inputList)

// Only keeps a sequence of presses; nothing plays it.
class ActionAnimateUserInput : public CustomEvent {
    Ref<NormalPlayerController> m_player;
    std::vector<InputDataList> m_inputSequence;

public:
    // Replaces the fighter that the data has named; the sequence stays as it is.
    void SetPlayerController(NormalPlayerController* fighter) { m_player = fighter; }
    DESCRIBED
};
DESCRIBE(ActionAnimateUserInput, CustomEvent, FIELDS(m_player, m_inputSequence), METHODS())

void RegisterCharacterActions() {
    // CharacterAction and WaitingCharacterAction are left out: they are bases, and the latter
    // can't be made at all, as its RunWith is pure.
    RegisterActions<ActionCharacterSetInEvent, ActionCharacterDisableReceiveHit,
                    ActionCharacterRequestOwnership, ActionSetPlayerVisibility, ActionSetPlayerLookDirection,
                    ActionControlPlayerInput, ActionMoveCharacter, ActionControlPlayerFidgets,
                    ActionLockPlayersInScreen, ActionSetPlayerPosition, ActionWalkPlayers,
                    ActionSpreadPlayers, ActionPosePlayers, ActionInstantiateCharacter, ActionEnableEnemyAI,
                    ActionAnimateUserInput>();
}
