/*
 * Seats enemies in a train, starts the wave and walks them out to their places. InstantiateEnemies
 * asks the stage for them and Board makes each one wait; Run then starts the wave, frees the
 * players, sends every boarded enemy off through GetOff and waits for the wave's end. Enemies
 * links the two halves: it is filled as the enemies arrive, and Run only looks at it once, so
 * those not aboard by then are not walked out.
 */
#include "events/setpieces/train/WaveTrainEvent.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "enemies/Enemy.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "events/setpieces/train/TranFXController.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "stage/StageController.h"

DESCRIBE(WaveTrainEvent, ComplexEvent,
         FIELDS(Wave, Players, list_enemies_easy, list_enemies_normal, list_enemies_hard, list_enemies_elite,
                SpawnPosition, EnemiesEndPosition, m_allowedOffset),
         METHODS(InstantiateEnemies))

void RegisterTrain() { RegisterTypes<TranFXController, WaveTrainEvent>(); }

void WaveTrainEvent::CheckContent(Reading& reading) const {
    if (!Wave || SpawnPosition.size() < EnemiesEndPosition.size())
        reading.Mistake("a train needs its Wave, and a SpawnPosition for each end position");
}

const WaveConfig::Enemies& WaveTrainEvent::Passengers() const {
    return AtThisDifficulty(list_enemies_easy, list_enemies_normal, list_enemies_hard, list_enemies_elite);
}

void WaveTrainEvent::Started() {
    for (const Ref<PlayableCharacter>& kind : Passengers())
        if (kind) kind->KeepPictures();
}

// ---- In the train

void WaveTrainEvent::InstantiateEnemies() {
    // Every place gets its empty entry first, so that Board can write to its index whenever an
    // enemy arrives. With three end positions and two passengers, the third entry stays empty.
    Enemies.assign(EnemiesEndPosition.size(), nullptr);
    for (size_t place = 0; place < std::min(Enemies.size(), Passengers().size()); ++place) {
        if (!Passengers()[place]) continue;
        // The enemy is handed over through a callback, which keeps a Ref to this event and does
        // nothing if the event or the enemy is gone by then.
        StageController::Instance->InstantiateEnemy(*Passengers()[place], SpawnPosition[place]->Position(),
                                                    [self = Ref<WaveTrainEvent>(this), place](Enemy* enemy) {
                                                        if (self && enemy)
                                                            self->Board(
                                                                place, *enemy->Get<NormalPlayerController>());
                                                    });
    }
    if (GameState::isOnline) StartRoutine(LetCopiesStandInTheTrain());
}

// What is switched here, the lane limit, the input lock and the Enemy component, is switched back
// in GetOff. The lock is taken in the name of this event and must be released in the same name.
void WaveTrainEvent::Board(size_t place, NormalPlayerController& enemy) {
    Enemies[place] = &enemy;
    enemy.movement.b_limitPlayerInGamePlayLane = false;
    enemy.input_playerInput->InputLocked(true, *this);
    enemy.Get<Enemy>()->SetEnabled(false);  // with a target it would be handed to that player's machine
    enemy.ForceOrientation(false);
    enemy.Host().SetParent(SpawnPosition[place].Get());
    PlaceFighter(enemy, SpawnPosition[place]->Position());
    Log::Info("[WaveTrainEvent] Enemy Instantiated");
}

// Their owner says where they are. Those who become this machine's keep to the floor again.
Routine WaveTrainEvent::LetCopiesStandInTheTrain() {
    while (Wave && !Wave->b_waveEnded) {
        for (const Ref<PlayerController>& each : StageController::Instance->enemies) {
            auto* enemy = dynamic_cast<NormalPlayerController*>(each.Get());
            // Enemies from the own list are passed over, since Board and GetOff set their lane
            // limit; a change here would pull them out of the train's height.
            if (enemy && std::find(Enemies.begin(), Enemies.end(), enemy) == Enemies.end())
                enemy->movement.b_limitPlayerInGamePlayLane = enemy->GetPlayerIsOwner();
        }
        co_await NextFrame{};
    }
}

// ---- The wave

Routine WaveTrainEvent::Run() {
    Log::Info("[WaveTrainEvent] Starting Event");
    co_await NextFrame{};
    Wave->StartWave();
    ReleasePlayers();
    LockPlayers(false);
    // Each enemy walks in a routine of its own, so they leave side by side and the wait for the
    // wave's end does not depend on their arrival.
    for (size_t place = 0; place < Enemies.size(); ++place)
        if (Enemies[place]) StartRoutine(GetOff(Enemies[place], EnemiesEndPosition[place]->Position()));

    while (Wave && !Wave->b_waveEnded) co_await NextFrame{};
    LockPlayers(true);
    co_await HoldPlayers();
    LockPlayersInScreen(false);
}

Routine WaveTrainEvent::GetOff(Ref<NormalPlayerController> enemy, Vector2 goal) {
    enemy->Host().SetParent(nullptr);  // the train goes on without it
    const Gait gait{
        .allowedOffset = m_allowedOffset, .longestStall = 1, .putsAtGoal = false, .isInAFight = true};
    co_await Walk(enemy, goal, gait);
    // The enemy may be gone before its walk is over; then there is nothing to give back.
    if (!enemy) co_return;
    // Only now, off the train, is it bound to the floor, given its input and made a full enemy
    // again.
    enemy->movement.b_limitPlayerInGamePlayLane = true;
    enemy->input_playerInput->InputLocked(false, *this);
    enemy->Get<Enemy>()->SetEnabled(true);
}

void WaveTrainEvent::LockPlayers(bool lock) const {
    for (const Ref<PlayerControllerContainer>& player : Players)
        if (player && player->IsAvailable())
            player->AquirePlayerController()->input_playerInput->InputLocked(lock);
}
