#include "events/setpieces/bomb/BombTimeEvent.h"

#include "core/input/PlayerInput.h"
#include "events/cutscene/ActionListManager.h"
#include "events/setpieces/bomb/BombViews.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "gui/menu/GUIState.h"
#include "network/NetworkEventManager.h"

DESCRIBE(BombTimeEvent, ComplexEvent,
         FIELDS(TimeLimitEasy, TimeLimitNormal, TimeLimitHard, TimeLimitElite, stageController, Boss,
                InGameGui, BlankScreen, ExplosionDuration, GameGuiTimer, BombTimer, PauseButton,
                PauseOriginalPosi, PauseBattlePosi, DialogEvent, Players, StarPositions),
         METHODS(DialogFinished, StopTimer, EnableBlank, ResetBoss, EnableGameTimer, LockPlayersInput,
                 KillPlayers, SetPlayersPositions))
DESCRIBE(BombTimeEvent_Trovalis, BombTimeEvent, FIELDS(TimeLimit), METHODS(Interact))

void RegisterBomb() { RegisterTypes<BombCounterView, BombTimeEvent, BombTimeEvent_Trovalis, BombView>(); }

void BombTimeEvent::Started() {
    if (!stageController) stageController = StageController::Instance;
    if (!InGameGui) InGameGui = InGameGUI::Instance;
    if (Boss) {
        Boss->DEAD_START.Add(*this, [this](PlayerController&, Vector2) { StopTimer(); });
        Boss->RESET.Add<&BombTimeEvent::OnReset>(*this);
    }
    if (!InGameGui) return;
    InGameGui->FLASH_FINISH.Add<&BombTimeEvent::OnFlashFinish>(*this);
    if (!GameGuiTimer && InGameGui->stageTimerTxt) GameGuiTimer = InGameGui->stageTimerTxt->Host().Parent();
    if (!GameGuiTimer || !BombTimer) return;
    BombTimer->SetParent(GameGuiTimer->Parent());  // it comes and goes with the rest of the screen
    BombTimer->SetPosition(GameGuiTimer->Position());
}

// ---- The countdown

Routine BombTimeEvent::Run() {
    SetupTimer();
    _timePassed = 0;
    isStopped_ = Boss && Boss->IsDying();
    co_await NextFrame{};
    timeRunning = !isStopped_;
}

void BombTimeEvent::SetupTimer() {
    _timeLimit = AtThisDifficulty(TimeLimitEasy, TimeLimitNormal, TimeLimitHard, TimeLimitElite);
    EnableGameTimer(false);
    if (!stageController) return;
    stageController->ResetTime();
    stageController->gameTimeScale = 0;  // not paused: that would hold the fight, too
}

void BombTimeEvent::Frame() {
    if (!isGameLost_ && InGameGui && InGameGui->IsGameOver()) EndWithTheGame();
    if (!timeRunning || StageController::IsWorldStill()) return;
    _timePassed += Clock::Delta();
    if (_timePassed >= float(_timeLimit)) StartRoutine(TimeEnded());
}

// It has gone off on his owner's machine, and this one has hung for a while.
void BombTimeEvent::OnReset() {
    if (timeRunning) StartRoutine(TimeEnded());
}

void BombTimeEvent::StopTimer() {
    timeRunning = false;
    isStopped_ = true;
}

// ---- The explosion

void BombTimeEvent::Explode() {
    timeRunning = false;
    LockPlayersInput(true);
    SetEventFlag(true);  // or the game could pause itself, with a menu that nobody can work
    EXPLODED();
    isOwnFlash_ = true;
    if (InGameGui)
        InGameGui->MakeFlash(/*full=*/false);
    else
        OnFlashFinish();
}

void BombTimeEvent::OnFlashFinish() {
    if (!isOwnFlash_) return;
    isOwnFlash_ = false;
    StartRoutine(OnExplosionEnd());
}

Routine BombTimeEvent::TimeEnded() {
    Explode();
    co_await StageController::WaitInPlay(ExplosionDuration);
    co_await WaitForHisOwner();
    if (SparesPlayers()) co_return;
    KillPlayers();
    ResetBoss();
    co_await NextFrame{};
    SetPlayersPositions();
    EnableBlank(true);
}

Routine BombTimeEvent::OnExplosionEnd() {
    constexpr float UNTIL_THE_TALK = 2;
    co_await StageController::WaitInPlay(std::max(UNTIL_THE_TALK, ExplosionDuration));
    co_await WaitForHisOwner();
    co_await WaitForTheDead();
    if (SparesPlayers()) co_return;
    if (DialogEvent) DialogEvent->Interact();
}

void BombTimeEvent::LetGo() {
    EnableBlank(false);
    LockPlayersInput(false);
    if (!ActionListManager::Instance().IsGameplayBlocked())
        SetEventFlag(false);  // else it is that cutscene's
}

// One machine's countdown may run ahead. Whether he was beaten in time is known where he is owned: his death
// or his reset comes from there.
Routine BombTimeEvent::WaitForHisOwner() {
    while (Boss && !Boss->GetPlayerIsOwner() && Boss->IsFighting() && !isStopped_) co_await NextFrame{};
}

bool BombTimeEvent::SparesPlayers() {
    if (!isStopped_) return false;
    LetGo();
    return true;
}

// Only then is it known whether anybody had a life left.
Routine BombTimeEvent::WaitForTheDead() {
    auto isAnybodyBack = [] {
        return std::ranges::any_of(PlayersInGame(), [](const NormalPlayerController* fighter) {
            return fighter->f_currentLife > 0 && !fighter->IsIn(PLAYER_STATE::DEAD_TIME);
        });
    };
    do {
        co_await NextFrame{};
        if (PlayersInGame().empty()) GUIState::SetAllInputBlocked(false, *this);  // somebody may drop in
    } while (!isAnybodyBack());
    LockPlayersInput(true);
}

// The stage stands still for good then, so its waits would never end, and the last screen needs the keys.
void BombTimeEvent::EndWithTheGame() {
    isGameLost_ = true;
    timeRunning = isOwnFlash_ = false;
    StopRoutines();
    LetGo();
}

void BombTimeEvent::DialogFinished() {
    LockPlayersInput(false);
    StartRoutine(Run());
    if (Boss) Boss->StartBattle();
}

// ---- What it does to the stage

void BombTimeEvent::EnableBlank(bool show) {
    if (BlankScreen) BlankScreen->SetActive(show);
}

void BombTimeEvent::EnableGameTimer(bool state) {
    if (GameGuiTimer) GameGuiTimer->SetActive(state);
    if (BombTimer) BombTimer->SetActive(!state);
    if (PauseButton) PauseButton->SetLocalPosition(state ? PauseOriginalPosi : PauseBattlePosi);
}

void BombTimeEvent::ResetBoss() {
    if (Boss) Boss->Reset();
}

std::vector<NormalPlayerController*> BombTimeEvent::Fighters() const {
    std::vector<NormalPlayerController*> fighters;
    for (const Ref<PlayerControllerContainer>& player : Players)
        if (player && player->IsAvailable()) fighters.push_back(player->AquirePlayerController());
    return fighters;
}

void BombTimeEvent::LockPlayersInput(bool state) {
    GUIState::SetAllInputBlocked(state, *this);
    if (stageController) stageController->ToggleTimerPause(state, *this);
    for (NormalPlayerController* fighter : Fighters()) fighter->input_playerInput->InputLocked(state, *this);
}

// Each machine has its own countdown, and kills its own.
void BombTimeEvent::KillPlayers() {
    for (NormalPlayerController* fighter : Fighters())
        if (fighter->GetPlayerIsOwner()) fighter->KillPlayer();
    LockPlayersInput(true);
}

void BombTimeEvent::SetPlayersPositions() {
    for (NormalPlayerController* fighter : PlayersInGame()) {
        const SceneObject* place = PlaceOfSeat(StarPositions, *fighter);
        if (!place) continue;
        PlaceFighter(*fighter, place->Position());
        fighter->ForceOrientation(true);
    }
}

// ---- In the endless waves

void BombTimeEvent_Trovalis::SetupTimer() {
    _timeLimit = TimeLimit;
    if (BombTimer) BombTimer->SetActive(true);
}

Routine BombTimeEvent_Trovalis::TimeEnded() {
    Explode();
    co_await NextFrame{};
}

Routine BombTimeEvent_Trovalis::OnExplosionEnd() {
    EnableBlank(true);
    co_await StageController::WaitInPlay(ExplosionDuration / 2);
    co_await WaitForHisOwner();
    if (SparesPlayers()) co_return;
    SetPlayersPositions();
    KillPlayers();
    ResetBoss();
    co_await StageController::WaitInPlay(ExplosionDuration / 2);
    co_await WaitForTheDead();
    if (NetworkEventManager* machines = NetworkEventManager::IfOnline())
        co_await Routines::WaitFor(machines->StartRoutine(machines->WaitForPlayersSync()));
    LetGo();
    co_await NextFrame{};
    DialogFinished();
}
