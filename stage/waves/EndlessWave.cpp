/*
 * Runs a wave that climbs through levels. InRange asks the stage, sets level 0 and starts
 * WaveProcessor, which lets SpendTime count down any pause and then the wave time, in which
 * enemies are called. Once the time is gone, the street empty and no request open, the master goes
 * on to the next level. CurrentNumberInScreen rises with each request and falls when nobody comes
 * or the enemy has left; DrawKind relies on it.
 */
#include "stage/waves/EndlessWave.h"

#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "stage/StageController_Trovalis.h"

DESCRIBE_RECORD(EndlessEnemyConfig, Enemy, StartAppearingAtLevel, StopAppearingAfterLevel,
                MaximumNumberInScreen, UseMaxNumberPerPlayer)
DESCRIBE(EndlessWave, Wave,
         FIELDS(m_maximumWaveLevel, m_waveTime, m_timeBetweenLevels, m_waveWidth, m_enemies,
                m_maxEnemiesInScenePerPlayer, m_increaseEnemiesInSceneEachLevels, m_increaseEnemiesInSceneBy,
                m_maxEnemiesAttackPerPlayer, m_increaseEnemiesInAttackEachLevels, m_increaseEnemiesInAttackBy,
                m_enemiesPerPlayerMultiplier),
         METHODS())

bool EndlessEnemyConfig::AppearsAt(int level) const {
    return level >= StartAppearingAtLevel &&
           (StopAppearingAfterLevel <= 0 || StopAppearingAfterLevel > level);
}

// ---- Levels

static int AtLeastOne(int count, const char* what) {
    if (count > 0) return count;
    Log::Warning("[EndlessWave] Max Enemies " + std::string(what) + " not set, defaulting to 1.");
    return 1;
}

void EndlessWave::Created() {
    Wave::Created();
    for (const Kind& kind : m_enemies) kind->Enemy->KeepPictures();
}

void EndlessWave::InRange() {
    // Interact disarms the trigger all the same, so Frame does not come back here every frame.
    if (m_enemies.empty())
        return Log::Error("[EndlessWave] No Enemy set for this EndlessWave [" + Host().Name() +
                          "] (ID: " + std::to_string(i_id) + ")!");
    m_maxEnemiesInScenePerPlayer = AtLeastOne(m_maxEnemiesInScenePerPlayer, "in Scene");
    m_maxEnemiesAttackPerPlayer = AtLeastOne(m_maxEnemiesAttackPerPlayer, "Attacking");
    if (b_waveStarted || b_waveEnded) return;
    StageController* stage = GetStageController();
    m_stageControllerTrovalis = dynamic_cast<StageController_Trovalis*>(stage);
    if (stage && !stage->WaveStarted(*this, -1)) return;
    // StartWave gets here without Interact, so the trigger is disarmed here too.
    b_authorizeTest = false;
    b_waveStarted = true;
    m_waveLevel = 0;
    // Kept as floats so that parts of an enemy add up: 3 with 0.5 more each level gives 3, 3.5 and
    // 4, of which 3, 3 and 4 count.
    m_enemiesInScene = float(m_maxEnemiesInScenePerPlayer);
    m_enemiesInAttack = float(m_maxEnemiesAttackPerPlayer);
    f_currentTime = m_waveTime;
    UpdateEnemiesToCreate();
    WaveStarted(*this);
    StartRoutine(WaveProcessor());
}

Routine EndlessWave::WaveProcessor() {
    if (list_spawnPoint.empty()) co_return;
    // With a maximum of 3, levels 0, 1 and 2 are played; reaching 3 ends the loop and the wave.
    while (!b_waveEnded && !HasReachedItsEnd()) {
        co_await NextFrame{};
        if (!GetStageController()) co_return;
        // A world standing still or m_wavePaused skips SpendTime, so pause and wave time both stop
        // and no level can rise.
        bool isWaveTime = !b_waveEnded && !StageController::IsWorldStill() && !m_wavePaused &&
                          SpendTime(Clock::RealDelta());
        // The second wait makes a round two frames long while one delta is spent: at an even frame
        // rate 30 seconds take about 60. The stage may be gone after either wait, so it is asked
        // for after both.
        co_await NextFrame{};
        if (!GetStageController()) co_return;
        // Somebody on the way is not among the stage's enemies yet, so an empty list alone would
        // raise the level too early.
        if (isWaveTime && Rooms::IsMaster() && !b_waveEnded && f_currentTime <= 0 &&
            GetStageController()->enemies.empty() && !IsAnybodyOnTheWay())
            IncrementWaveLevel();
    }
    FinishWave();
}

bool EndlessWave::SpendTime(float elapsed) {
    if (m_timer > 0) {
        m_timer -= elapsed;
        return false;
    }
    if (f_currentTime > 0) {
        f_currentTime = std::max(f_currentTime - elapsed, 0.f);
        EnemiesCreation();
    }
    return true;
}

void EndlessWave::IncrementWaveLevel() {
    // The level has to rise first, as UpdateEnemiesToCreate reads it.
    UpdateWaveLevel();
    f_currentTime = m_waveTime;
    UpdateEnemiesToCreate();
    m_timer = m_timeBetweenLevels;
    if (!HasReachedItsEnd()) OnWaveLeveledUp(*this);
}

void EndlessWave::UpdateWaveLevel() {
    ++m_waveLevel;
    // With 3 this holds at levels 3, 6 and 9. The first test also keeps a 0 out of the modulo.
    auto isDue = [&](int eachLevels) { return eachLevels > 0 && m_waveLevel % eachLevels == 0; };
    if (isDue(m_increaseEnemiesInSceneEachLevels)) m_enemiesInScene += m_increaseEnemiesInSceneBy;
    if (isDue(m_increaseEnemiesInAttackEachLevels)) m_enemiesInAttack += m_increaseEnemiesInAttackBy;
}

// ---- Limits

static bool IsCapped(const EndlessWave::Kind& kind) { return kind->MaximumNumberInScreen > 0; }

int EndlessWave::CurrentEnemiesInScene() const {
    int most = int(m_enemiesInScene);
    // The stage's cap applies before the multiplier: a cap of 5 and a multiplier of 2 still allow
    // 10.
    return m_stageControllerTrovalis ? std::min(most, m_stageControllerTrovalis->MaximumNumberOfEnemies)
                                     : most;
}

int EndlessWave::GetEnemiesPerPlayerMultiplier() const {
    size_t players = CountPlayers();
    // One player counts as 1 whatever the multiplier is. For 3 players 0.75 gives 2.25, so 2;
    // without players it is 0 and nobody is called.
    return players == 1 ? 1 : int(std::nearbyint(m_enemiesPerPlayerMultiplier * float(players)));
}

int EndlessWave::GetMaxEnemiesAttack() const {
    return CurrentEnemiesInAttack() * GetEnemiesPerPlayerMultiplier();
}
float EndlessWave::GetLeftLimit() const { return Position().x; }
float EndlessWave::GetRightLimit() const { return Position().x + m_waveWidth; }

int EndlessWave::MaximumAvailableNumberOfEnemies() const {
    // A single kind without a cap leaves the sum open. The empty list is tested separately because
    // all_of is true for it.
    if (m_enemiesToCreate.empty() ||
        !std::all_of(m_enemiesToCreate.begin(), m_enemiesToCreate.end(), IsCapped))
        return -1;
    int total = 0;
    for (const Kind& kind : m_enemiesToCreate) total += kind->MostFor(int(CountPlayers()));
    return total;
}

// ---- Who comes

// Who stops after this level still comes in it.
void EndlessWave::UpdateEnemiesToCreate() {
    auto& list = m_enemiesToCreate;
    // The list carries over between levels, so nobody may enter twice. A kind that stops after 5
    // can join up to level 4, stays through 5 and is dropped at 6.
    for (const Kind& kind : m_enemies)
        if (kind->AppearsAt(m_waveLevel) && std::find(list.begin(), list.end(), kind) == list.end())
            list.push_back(kind);
    std::erase_if(list, [&](const Kind& kind) {
        return kind->StopAppearingAfterLevel > 0 && kind->StopAppearingAfterLevel < m_waveLevel;
    });
}

// One after the other: the next is called when the last one has come.
void EndlessWave::EnemiesCreation() {
    if (!Rooms::IsMaster() || m_enemiesToCreate.empty() || IsAnybodyOnTheWay()) return;
    ForgetWhoLeft();
    int ceiling = GetEnemiesPerPlayerMultiplier() * CurrentEnemiesInScene();
    int available = MaximumAvailableNumberOfEnemies();
    // Keeps DrawKind from being asked in vain when all kinds are full.
    if (available != -1) ceiling = std::min(ceiling, available);
    if (CountMissing(ceiling) == 0) return;
    Kind kind = DrawKind();
    const SceneObject* place = kind ? DrawFreePlace() : nullptr;
    if (!place) return;
    // Counted before anybody has come, so that the cap includes those on the way; Arrived takes it
    // back if nobody does.
    ++kind->CurrentNumberInScreen;
    Request(*kind->Enemy, *place, [this, kind](Enemy* enemy) { Arrived(kind, enemy); });
}

// The truck may stand where some would come from.
const SceneObject* EndlessWave::DrawFreePlace() const {
    const CollisionMap& walls = *GetStageController()->map_collision;
    std::vector<const SceneObject*> free;
    for (const Ref<SceneObject>& place : list_spawnPoint) {
        const Vector2 at = place->Position();
        // Left out for this draw only; if no place is free, EnemiesCreation gives up until its
        // next call.
        if (!walls.GetValidPoint(at, {at, at}).wall_lastWall) free.push_back(place.Get());
    }
    return free.empty() ? nullptr : Random::OneOf(free);
}

EndlessWave::Kind EndlessWave::DrawKind() const {
    // The draws may keep hitting full kinds, so one with room can be missed; null just means
    // another try at the next call.
    constexpr int TRIES = 10;
    for (int i = 0; i < TRIES; ++i) {
        const Kind& kind = Random::OneOf(m_enemiesToCreate);
        if (!IsCapped(kind) || kind->CurrentNumberInScreen < kind->MostFor(int(CountPlayers()))) return kind;
    }
    return nullptr;
}

void EndlessWave::Arrived(const Kind& kind, Enemy* enemy) {
    NormalPlayerController* fighter = enemy ? enemy->playerController_controller.Get() : nullptr;
    if (!fighter) {
        --kind->CurrentNumberInScreen;
        return;
    }
    present_.push_back({fighter, kind});
    fighter->DEAD.Add<&EndlessWave::OnEnemyDead>(*this);
}

void EndlessWave::OnEnemyDead(PlayerController& p_enemy, Vector2) { ForgetWhoLeft(&p_enemy); }

// Some leave without dying, taken away by their owner.
void EndlessWave::ForgetWhoLeft(const PlayerController* dead) {
    std::erase_if(present_, [&](const Present& each) {
        // The dead one may still be running when DEAD is raised, so it is compared by pointer as
        // well.
        bool isThere = each.enemy && each.enemy.Get() != dead && each.enemy->IsRunning();
        // The count falls together with the entry, so an enemy who dies and is then taken away is
        // subtracted once.
        if (!isThere) --each.kind->CurrentNumberInScreen;
        return !isThere;
    });
}
