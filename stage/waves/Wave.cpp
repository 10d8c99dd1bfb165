/*
 * Carries a wave from its trigger to its end. InRange asks the stage and starts WaveProcessor,
 * which calls Step each frame unless the world stands still. While time is left, Step has
 * EnemiesCreation fill the street through Request, whose numbers stay in requests_ until the
 * callback comes. FinishWave stops open requests and tells the stage, then the listeners. Only the
 * master calls enemies; guests go by i_lastBeatenWave.
 */
#include "stage/waves/Wave.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

DESCRIBE(Wave, EventTrigger,
         FIELDS(i_id, enum_type, stageController_stageController, list_spawnPoint, go_leftWaveLimit,
                go_rightWaveLimit, i_maxInstantiate, waveConfig_easy, waveConfig_normal, waveConfig_hard,
                waveConfig_elite, gang),
         METHODS(StartWave, FinishWave))

// Online, all waves up to the last beaten one count as beaten, also after a boss. Before the first that is 0.
void Wave::CheckContent(Reading& reading) const {
    const bool isOnStage = World::FindFirst<StageController>(/*alsoInactive=*/true);
    if (isOnStage && i_id == 0) reading.Mistake("it needs an i_id, from 1 on");
    // A guest ends a wave once i_lastBeatenWave reaches its i_id, so a later wave with the same or
    // a lower number would end too early: 3 at x 100 and 2 at x 500 is reported.
    for (const Wave* next : World::FindAll<Wave>(/*alsoInactive=*/true))
        if (i_id > 0 && next->enum_type == WAVE_TYPE::TIME && next->Position().x > Position().x &&
            next->i_id <= i_id)
            reading.Mistake("its i_id has to be below that of " + next->Host().Name() +
                            ", which comes later");
}

void Wave::Created() {
    // Has to come first, as the pictures and the time below are read from the lists it fills.
    if (!gang.who.empty()) {
        waveConfig_easy = gang.At(Game_Difficulty::OKKO);
        waveConfig_normal = gang.At(Game_Difficulty::NORMAL);
        waveConfig_hard = gang.At(Game_Difficulty::HARD);
        waveConfig_elite = gang.At(Game_Difficulty::ELITE);
    }
    GetCurrentWaveConfig().KeepPictures();
    f_currentTime = GetCurrentWaveConfig().f_waveTime;
}

StageController* Wave::GetStageController() const {
    return stageController_stageController ? stageController_stageController.Get()
                                           : StageController::Instance.Get();
}

// ---- Its way from the beginning to the end

void Wave::InRange() {
    if (b_waveStarted || b_waveEnded) return;
    StageController* stage = GetStageController();
    if (stage && !stage->WaveStarted(*this, IgnoreWavesWithIDLessThan)) return;
    b_waveStarted = true;
    WaveStarted(*this);
    EnemyCreated = false;
    // Read again, since ForceLists may have replaced the lists after Created.
    f_currentTime = GetCurrentWaveConfig().f_waveTime;
    StartRoutine(WaveProcessor());
}

Routine Wave::WaveProcessor() {
    if (list_spawnPoint.empty()) co_return;
    while (!b_waveEnded && GetStageController()) {
        co_await NextFrame{};
        if (!b_waveEnded && GetStageController() && !StageController::IsWorldStill())
            Step(Clock::RealDelta());
    }
}

void Wave::Step(float elapsed) {
    // A boss's wave skips the clock and the check below, so Step does not finish it; that takes a
    // call of FinishWave. Several CallEnemies before one step count as one.
    if (enum_type == WAVE_TYPE::BOSS) {
        if (!b_callEnemies) return;
        b_callEnemies = false;
        return EnemiesCreation();
    }
    if (f_currentTime > 0) {
        // The time stands still until the first enemy has come, so a slow arrival costs none of
        // it.
        if (EnemyCreated) f_currentTime -= elapsed;
        EnemiesCreation();
    }
    // A guest's street may look empty while somebody is on the way to it, so only the master looks.
    const StageController& stage = *GetStageController();
    const bool isBeaten = Rooms::IsMaster() ? EnemyCreated && f_currentTime <= 0 && stage.enemies.empty()
                                            : stage.i_lastBeatenWave >= i_id;
    if (isBeaten) FinishWave();
}

void Wave::FinishWave() {
    if (b_waveEnded) return;
    // Set before anybody is told, so that a listener who calls FinishWave again changes nothing.
    b_waveEnded = true;
    f_currentTime = 0;
    if (StageController* stage = GetStageController()) {
        // The member is emptied first, so a callback during StopRoutine cannot change the list
        // being walked.
        for (long request : std::exchange(requests_, {})) stage->StopRoutine(request);
        stage->WaveEnded(*this);
    }
    WaveEnded(*this);
    OnFinish();
}

// ---- Who comes

void Wave::ForceLists(const WaveConfig& config) {
    waveConfig_easy = waveConfig_normal = waveConfig_hard = waveConfig_elite = config;
}

const WaveConfig& Wave::GetCurrentWaveConfig() const {
    return AtThisDifficulty(waveConfig_easy, waveConfig_normal, waveConfig_hard, waveConfig_elite);
}

size_t Wave::CountPlayers() const {
    const StageController* stage = GetStageController();
    return stage ? stage->players.size() : 0;
}

// A boss may need nobody in his next phase, but whoever has come fights on.
int Wave::GetMaxEnemiesAttack() const {
    return std::max(GetCurrentWaveConfig().For(CountPlayers()).maxAttack, 1);
}
float Wave::GetLeftLimit() const { return go_leftWaveLimit ? go_leftWaveLimit->Position().x : Position().x; }
float Wave::GetRightLimit() const {
    return go_rightWaveLimit ? go_rightWaveLimit->Position().x : Position().x;
}

int Wave::CountMissing(int ceiling) const {
    int there = int(GetStageController()->enemies.size());
    // With a ceiling of 6, 3 there and 1 on the way, 2 are missing. i_maxInstantiate bounds a
    // single call and must not be negative, as clamp needs its limits in order.
    return there >= ceiling ? 0 : std::clamp(ceiling - there - int(requests_.size()), 0, i_maxInstantiate);
}

bool Wave::IsInPlay(const PlayableCharacter& character) const {
    const auto& enemies = GetStageController()->enemies;
    return std::any_of(enemies.begin(), enemies.end(), [&](const Ref<PlayerController>& each) {
        auto* enemy = dynamic_cast<const NormalPlayerController*>(each.Get());
        return enemy && enemy->i_characterID == character.characterID;
    });
}

const SceneObject* Wave::DrawSpawnPoint() const {
    return list_spawnPoint.empty() ? nullptr : Random::OneOf(list_spawnPoint).Get();
}

// Everybody of the list takes a turn, but whoever is there already waits for the next one.
void Wave::EnemiesCreation() {
    if (!Rooms::IsMaster() || !GetStageController()) return;
    const WaveConfig& config = GetCurrentWaveConfig();
    WaveConfig::Crowd crowd = config.For(CountPlayers());
    size_t size = crowd.enemies.size();
    if (size == 0) return;
    for (int missing = CountMissing(crowd.maxInScene); missing > 0; --missing) {
        size_t& turn = i_currentEnemyCreationIndex;
        // The turn is kept between calls, and the list may be shorter by now, for instance after a
        // player has left.
        turn %= size;
        // With A, B and C, the turn at B and B in play, C comes and A is next. If all are in play,
        // a full circle leads back to B, who then comes again.
        for (size_t tried = 0; tried < size && IsInPlay(*crowd.enemies[turn]); ++tried)
            turn = (turn + 1) % size;
        const WaveConfig::Enemies& from = crowd.sporadicEnemies;
        // A sporadic enemy uses up the turn of the one it replaces.
        bool isSporadic = !from.empty() && Random::Value() <= config.f_sporadicPerc;
        PlayableCharacter& enemy = isSporadic ? *Random::OneOf(from) : *crowd.enemies[turn];
        if (const SceneObject* place = DrawSpawnPoint()) Request(enemy, *place, {});
        ++turn;
    }
}

void Wave::Request(PlayableCharacter& character, const SceneObject& place,
                   std::function<void(Enemy*)> arrived) {
    // The callback is built before the number is known, so both sides share it. It has to run
    // after InstantiateEnemy has returned, or the push below would add a request that is already
    // answered.
    auto number = std::make_shared<long>();
    *number = GetStageController()->InstantiateEnemy(character, place.Position(),
                                                     [self = Ref<Wave>(this), number, arrived](Enemy* enemy) {
                                                         // The wave may be gone by the time the enemy comes.
                                                         if (!self) return;
                                                         std::erase(self->requests_, *number);
                                                         if (enemy) self->EnemyCreated = true;
                                                         // The request is off the list by now, so
                                                         // IsAnybodyOnTheWay no longer counts it.
                                                         if (arrived) arrived(enemy);
                                                     });
    requests_.push_back(*number);
}
