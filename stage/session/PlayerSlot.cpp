/*
 * Takes a seat through joining, fighting, losing lives, continuing and leaving the run. The device
 * decides whether a seat is remote, and with that where its lives and score come from. A fighter's
 * DEAD event leads to Die, which lets the seat go on, starts the countdown for a continue or
 * leaves it watching. actionDead tells the listeners outside. Online, SyncOnlineVars publishes a
 * seat's state, lives and gauges, and OnPlayerPropertiesChanged applies them to the matching
 * remote seat on another machine.
 */
#include "stage/session/PlayerSlot.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/log/Log.h"
#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"
#include "platform/PlatformEnvironment.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

using enum PlayerSlot::PlayableState;

static constexpr int MANY_LOST_LIVES = 98;  // one more is an achievement

// A seat that isn't available starts in GameOver: it counts as out, and publishes nothing unless
// forced.
PlayerSlot::PlayerSlot(int aIdx, bool aAvailable)
    : m_slotIdx(aIdx), m_playableState(aAvailable ? WaitForJoin : GameOver) {
    Rooms::PLAYER_CHANGED.Add<&PlayerSlot::OnPlayerPropertiesChanged>(*this);
}

// Like the two setters below, does nothing for a remote seat, so that local code can't overrule
// the machine that plays it.
void PlayerSlot::SetSlotState(PlayableState state) {
    if (!IsRemote()) m_playableState = state;
}
void PlayerSlot::SetRemainingLives(int lives) {
    // Local seats share the manager, so this changes the count for the other one too.
    if (!IsRemote() && m_lifeManager) m_lifeManager->CommonLives = lives;
}
void PlayerSlot::SetRemainingContinues(int continues) {
    if (!IsRemote()) m_remainingContinues = continues;
}

SaveData* PlayerSlot::PlayerSaveData() const {
    return PlatformEnvironment::GetSaveDataForPlayerInput(m_playerInput.get());
}

// ---- Coming and going

static void TakeDevice(PlayerSlot& seat, PlayerSlot::Input device, const std::string& call) {
    if (dynamic_cast<const TouchJoystickInput*>(device.get()))
        Log::Info("PlayerSlot::" + call + " aInput is TouchJoystickInput");
    seat.m_playerInput = std::move(device);
    // Goes through the member, because the parameter is empty after the move.
    if (seat.m_playerInput) seat.m_playerInput->AssociateWithPlayer(seat.m_slotIdx);
}

void PlayerSlot::SetWaitForJoin(Input aInput) {
    // The old device gives up its number before the new one gets it. If both are the same device,
    // the reverse order would leave it with -1.
    if (m_playerInput) m_playerInput->AssociateWithPlayer(-1);
    // Whoever sat here before has no more claim to the seat; otherwise Seating could still give it
    // back to their device.
    m_ownInput = nullptr;
    TakeDevice(*this, std::move(aInput), "SetWaitForJoin");
    m_playableState = WaitForJoin;
}

void PlayerSlot::SetSelectingCharacter(Input aInput) {
    TakeDevice(*this, std::move(aInput), "SetSelectingCharacter");
    m_playableState = SelectingCharacter;
}

void PlayerSlot::JoinGame(PlayableCharacter* aChosenCharacter, Input aInput,
                          const std::string& aOnlineNickName, const std::string& aOnlineUID) {
    // Must come first: ChooseLives, ChooseScore and SyncOnlineVars ask IsRemote, which looks at
    // the device set here.
    TakeDevice(*this, std::move(aInput), "JoinGame");
    m_selectedCharacter = aChosenCharacter;
    m_onlineNickName = aOnlineNickName;
    m_onlineUserID = aOnlineUID;
    m_playableState = InGame;
    // Zero life tells CreateVisibleSprite that there is nothing to carry over, so the fighter
    // keeps the values it came with.
    CurrentLife = CurrentSpecial = 0;
    ChooseLives();
    ChooseScore();
    SyncOnlineVars(/*force=*/false);
}

void PlayerSlot::ChooseLives() {
    constexpr int LIVES_OF_ENDLESS_WAVES = 5;
    if (IsRemote()) {
        // A count of its own, 0 until the owner's figures arrive. With the shared one, those
        // figures would overwrite the lives of this machine.
        m_lifeManager = std::make_shared<LifeManager>(false);
        return;
    }
    if (m_lifeManager) return;  // who was removed, and is back, fills up nobody's lives
    m_lifeManager = LifeManager::PlayerLives();
    // The shared manager outlives the sessions and may still hold what the last run left.
    m_lifeManager->Reload();
    // Set after Reload, so lives from a saved run don't count here: 8 saved ones still become 5.
    if (GameState::currentPlayMode == Game_Mode::MODETROVALIS)
        m_lifeManager->CommonLives = LIVES_OF_ENDLESS_WAVES;
    // With a single life, the first death already counts as the last.
    if (GameState::currentPlayMode == Game_Mode::VERSUS) m_lifeManager->CommonLives = 1;
}

static int SavedPoints(const PlayerSlot& seat) {
    const SaveData* save = seat.PlayerSaveData();
    return save ? save->AmountXP() : 0;
}

// Saved points come along only for a local seat in an offline campaign; otherwise the score starts
// at 0.
void PlayerSlot::ChooseScore() {
    const bool bringsPoints =
        GameState::currentPlayMode == Game_Mode::CAMPAIGN && !GameState::isOnline && !IsRemote();
    m_totalScore = bringsPoints ? SavedPoints(*this) : 0;
}

void PlayerSlot::SyncFromContinueData(const SaveData::ContinueData& aContinueData) {
    PlayableCharacter* character = PlayableCharacterList::GetCharacter(aContinueData.ChosenCharacter());
    if (!character) {
        Log::Warning("The saved run has character " + std::to_string(aContinueData.ChosenCharacter()) +
                     ", whom nobody knows.");
        // An unknown character is replaced by the first in the list. With an empty list the seat
        // joins with null.
        const auto& all = PlayableCharacterList::Get();
        character = all.empty() ? nullptr : all.front().Get();
    }
    JoinGame(character, PlatformEnvironment::GetPlayerInput(m_slotIdx));
    // A match takes just the character from the saved run.
    if (GameState::currentPlayMode == Game_Mode::VERSUS) return;
    // Continues and points follow JoinGame, which sets the score by its own rule and would
    // overwrite an earlier one.
    SetRemainingContinues(aContinueData.RemainingContinues());
    m_totalScore = SavedPoints(*this);
}

// Changes just the state, and gives back neither lives nor continues. On a remote seat
// SetSlotState has no effect.
void PlayerSlot::ContinuePlayer() {
    if (IsInGame()) return;
    Log::Info("Continue Slot " + std::to_string(m_slotIdx) + ".");
    SetSlotState(InGame);
    SyncOnlineVars(/*force=*/false);
}

void PlayerSlot::DropFromGame() {
    if (m_playableState == GameOver) return;
    Log::Info("Dropping Slot " + std::to_string(m_slotIdx) + " from game.");
    // Set before actionDead is raised, so its listeners already find the seat out. It also makes a
    // second call return at the top.
    m_playableState = GameOver;
    actionDead(*this, {}, true);
    // Must be forced, since a seat in GameOver is otherwise skipped and the other machines would
    // not hear of it.
    SyncOnlineVars(/*force=*/true);
}

void PlayerSlot::UseInput(const Input& aInput) {
    TakeDevice(*this, aInput, "ChangeInput");
    // The fighter's input holds a device of its own, so a change in mid-stage has to be passed on
    // to it.
    if (m_playerController) m_playerController->input_playerInput->SetOriginalUserInput(m_playerInput);
}

// ---- Its fighter

void PlayerSlot::CreateVisibleSprite(NormalPlayerController& aController) {
    m_playerController = &aController;
    if (aController.input_playerInput) aController.input_playerInput->SetOriginalUserInput(m_playerInput);
    aController.DEAD.Add<&PlayerSlot::OnPlayerDead>(*this);

    const GameSession* session = GameSession::Instance.Get();
    // Gauges go along only within a campaign whose session asks for it; elsewhere a fighter starts
    // afresh.
    bool goesOn =
        GameState::currentPlayMode == Game_Mode::CAMPAIGN && session && session->PersistPlayerStatus;
    // Who joins now, or lay dead when the last scene ended, brings nothing along.
    if (goesOn && CurrentLife > 0) {
        aController.f_currentLife = CurrentLife;
        aController.f_currentSpecial = CurrentSpecial;
    }
    SyncOnlineVars(/*force=*/false);  // when this seat joined, the other machine may have had no seats yet
}

// Takes just this seat's handler off DEAD, but empties the other events for whoever listens. The
// reference is dropped at the end, so a repeated call does nothing.
void PlayerSlot::RemoveListeners() {
    NormalPlayerController* fighter = m_playerController.Get();
    if (!fighter) return;
    fighter->DEAD.Remove<&PlayerSlot::OnPlayerDead>(*this);
    fighter->DEAD_START.Clear();
    fighter->CONFIRM_HIT.Clear();
    fighter->RECEIVE_HIT.Clear();
    fighter->StartSpecialAction.Clear();
    fighter->EndSpecialAction.Clear();
    fighter->HIT_ALL_PLAYERS.Clear();
    fighter->HIT_ALL_ENEMIES.Clear();
    fighter->HIT_ALL_BOSSES.Clear();
    fighter->POINTS.Clear();
    fighter->SHAKE_CAM.Clear();
    m_playerController = nullptr;
}

void PlayerSlot::CopyGauges() {
    // A remote seat's gauges come from its owner, and a seat that is out keeps its last ones.
    if (!m_playerController || !IsInGame() || IsRemote()) return;
    CurrentLife = m_playerController->f_currentLife;
    CurrentSpecial = m_playerController->f_currentSpecial;
}

void PlayerSlot::Die(Vector2 aPosition) {
    // Whoever falls with the last life as the stage is won has finished it all the same, and gets up for it.
    const StageController* stage = StageController::Instance.Get();
    // On a won stage, a death with 1 life left costs nothing and is reported with false. With 2
    // left, one is still taken.
    const bool isSpared = stage && stage->isWon && RemainingLives() <= 1;
    if (isSpared || IsRemote()) return actionDead(*this, aPosition, false);  // a remote one's owner counts
    // Example: two seats share 1 life. The first death brings it to 0, and the second fighter then
    // falls with nothing to subtract, so its seat runs out directly.
    if (RemainingLives() <= 0) {
        // The other seat has taken the last life that they shared.
        if (IsInGame()) return RunOutOfLives(aPosition);
        return Log::Info("Should not be here at 0 lives.");
    }
    // Past the checks above the count is at least 1, which also means that m_lifeManager is set.
    bool wasLast = m_lifeManager->SubtractLife();
    Log::Info("P" + std::to_string(m_slotIdx + 1) +
              " is dead!\nRemaining lives: " + std::to_string(RemainingLives()));
    CountLostLife();
    if (wasLast) return RunOutOfLives(aPosition);
    actionDead(*this, aPosition, false);
    SyncOnlineVars(/*force=*/false);
}

void PlayerSlot::CountLostLife() {
    SaveData* save = PlayerSaveData();
    if (!save) return;
    save->GetPlayerStatistics().IncreaseTotalLostLives();
    // The 99th lost life is the first to pass this test. Later ones ask for the achievement again.
    if (save->GetPlayerStatistics().TotalLostLives() > MANY_LOST_LIVES)
        PlatformEnvironment::UnlockAchievement(GameAchievement::LostTrovalis, m_playerInput.get());
}

void PlayerSlot::RunOutOfLives(Vector2 aPosition) {
    std::string name = "P" + std::to_string(m_slotIdx + 1);
    // Counted down before the test, so the last continue can't be used: 2 become 1 and start a
    // countdown, 1 becomes 0 and ends in Watching.
    --m_remainingContinues;
    Log::Info(name + " Remaining continues: " + std::to_string(m_remainingContinues));
    if (m_remainingContinues > 0) {
        // KillPlayer can get here while a countdown already runs; this keeps it from starting a
        // second one.
        if (IsInGame()) {
            m_playableState = Continue;
            if (GameSession* session = GameSession::Instance.Get())
                session->StartRoutine(ContinueCountdown());
        }
        actionDead(*this, aPosition, true);
        return SyncOnlineVars(/*force=*/true);
    }
    // Changed before the sync and the event, so that the other machines and the listeners both
    // learn of Watching.
    m_playableState = Watching;
    HandMasterOver();
    Log::Info(name + " Game Over");
    SyncOnlineVars(/*force=*/true);
    actionDead(*this, aPosition, true);
    // Comes after actionDead, whose listeners can still reach the fighter through
    // m_playerController.
    RemoveListeners();
}

// Who only watches must not decide for those who play. After a match nobody does, and both wait for the
// master.
void PlayerSlot::HandMasterOver() {
    if (GameState::currentPlayMode == Game_Mode::VERSUS) return;
    const GameSession* session = GameSession::Instance.Get();
    // Only the master can pass the role on, and it keeps it while someone on this machine is
    // alive.
    if (!GameState::isOnline || !Rooms::IsMaster() || !session || session->HasLocalPlayersAlive()) return;
    for (const auto& seat : session->m_players) {
        // The new master is found through the owner of a fighter's NetView, so a seat without a
        // fighter in this stage can't be chosen.
        if (!seat || !seat->IsInGame() || !seat->IsRemote() || !seat->m_playerController) continue;
        const NetView* view = seat->m_playerController->pv_netView.Get();
        // The owner may have left the room, hence the lookup. The first seat that fits ends the
        // search; if none does, the master stays.
        if (view && Rooms::FindPlayer(view->Owner())) return Rooms::SetMaster(view->Owner());
    }
}

Routine PlayerSlot::ContinueCountdown() {
    // Waits a second for each number from 10 down to 0, eleven in all, and leaves the counter at
    // -1.
    for (m_countinueCounter = GameState::kContinueTime; m_countinueCounter >= 0; --m_countinueCounter)
        co_await WaitSeconds{1};
    // Who has continued or been dropped in the meantime keeps that state.
    if (m_playableState != Continue) co_return;
    m_playableState = GameOver;
    SyncOnlineVars(/*force=*/true);
}

void PlayerSlot::KillPlayer(PlayerController*) {
    Log::Info("Kill Slot " + std::to_string(m_slotIdx) + ".");
    // With 1 life left, Die finds that this was the last. The count is shared, so the other local
    // seat loses its lives too. For a remote seat this is ignored, and Die just raises actionDead.
    SetRemainingLives(1);
    Die({});
}

// ---- What it has

void PlayerSlot::IncreaseScore(int aPoints) {
    // DecreaseScore comes through here with negative points; nothing stops the total at 0.
    m_totalScore += aPoints;
    SyncOnlineVars(/*force=*/false);
}
void PlayerSlot::IncreaseSupersUsed() {
    ++m_totalSupersUsed;
    SyncOnlineVars(/*force=*/false);
}
void PlayerSlot::IncreaseLife() {
    if (m_lifeManager) m_lifeManager->AddExtraLife();
    SyncOnlineVars(/*force=*/false);
}

// ---- Online

std::string PlayerSlot::Key(const char* what) const {
    // Slot 1 and "state" give "PSlot_1_state". The number keeps the seats apart, as one machine
    // may publish several.
    return "PSlot_" + std::to_string(m_slotIdx) + "_" + what;
}

void PlayerSlot::SyncOnlineVars(bool force) {
    // Force lifts both limits, so it publishes a remote seat as well as one in GameOver. Offline,
    // nothing is sent either way.
    if (!GameState::isOnline || (!force && (IsRemote() || m_playableState == GameOver))) return;
    Rooms::ChangeMe({{Key("state"), int(m_playableState)},
                     {Key("lives"), RemainingLives()},
                     {Key("currentLife"), CurrentLife},
                     {Key("currentSpecial"), CurrentSpecial}});
}

void PlayerSlot::OnPlayerPropertiesChanged(const RoomPlayer&, const Properties& properties) {
    // Each seat hears of each change, and its own key tells whether it is meant. SyncOnlineVars
    // sends the four values together, so a missing state means that there is nothing here for this
    // seat.
    auto state = properties.Get<int>(Key("state"));
    if (!IsRemote() || !state) return;
    if (m_lifeManager) m_lifeManager->CommonLives = properties.Get<int>(Key("lives")).value_or(0);
    switch (PlayableState(*state)) {
        case InGame:
        case Continue:
            m_playableState = PlayableState(*state);
            CurrentLife = properties.Get<float>(Key("currentLife")).value_or(0);
            CurrentSpecial = properties.Get<float>(Key("currentSpecial")).value_or(0);
            break;
        case GameOver:
        case Watching:
            m_playableState = PlayableState(*state);
            RemoveListeners();
            break;
        // WaitForJoin and SelectingCharacter aren't taken over; the seat keeps its state, though
        // its lives have been updated above.
        default:
            break;
    }
}
