/*
 * Sends a fixed set of vehicles across the picture, parks each at the far limit and uses it again.
 * Initialize collects them and Reset lines them up; after that Frame moves those that are out and
 * lets TrySpawn send the next. Offline TrySpawn calls Spawn itself; online the machine that
 * decides sends RPCSpawnObstacle, and each machine spawns when that arrives. CutsceneEnded brings
 * the end, at once through End or later through m_wantToEnd, which Move, Pool and TrySpawn watch.
 */
#include "events/setpieces/MovingObstacleEvent.h"

#include <algorithm>
#include <limits>

#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/MovingObstacles.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameState.h"

DESCRIBE(MovingObstacleEvent, Component,
         FIELDS(m_startOnAwake, m_obstacleWarning, Obstacles, Speed, m_moveDirection, m_startLimit,
                m_endLimit, m_timeToWaitBeforeSpawns, m_randomizeRespawnTime, m_minTimeToRespawn,
                m_maxTimeToRespawn, m_maximumNumberOfSpawnedObstacles, m_randomizePooling,
                m_randomizePoolingChance, m_delayedEnd, m_endWhenPieceIsPooled,
                m_endWhenLastSpawnedPieceCrossScreen),
         METHODS(Interact, CutsceneEnded, RPCSpawnObstacle))

// ---- Beginning and end

void MovingObstacleEvent::Created() {
    if (GameState::isOnline && !Get<NetView>()) Host().Add<NetView>();
    if (!m_obstacleWarning) m_obstacleWarning = World::FindFirst<MovingObstacleWarning>();
    if (m_startOnAwake) Initialize();
}

// Online only the owner of the view chooses and times the vehicles; the others wait for its
// messages. A machine without a view decides for itself.
bool MovingObstacleEvent::Decides() const {
    const NetView* view = Get<NetView>();
    return !GameState::isOnline || !view || view->IsMine();
}

void MovingObstacleEvent::Interact() {
    isCalledOff_ = false;
    if (!m_initialized)
        Initialize();
    else if (Decides())
        Reset();
}

void MovingObstacleEvent::Initialize() {
    m_initialized = true;
    std::vector<MovingObstacles*> all;
    for (const Ref<SceneObject>& carrier : Obstacles)
        if (MovingObstacles* obstacle = carrier ? carrier->GetBelow<MovingObstacles>() : nullptr) {
            // Carriers that are empty or have no MovingObstacles below them are left out, so
            // indexes count this list and not Obstacles. Online they are sent as numbers, so the
            // list must be the same on each machine.
            m_movingObstacles.push_back({carrier, obstacle});
            all.push_back(obstacle);
        }
    if (m_obstacleWarning) m_obstacleWarning->Initialize({-m_moveDirection.x, -m_moveDirection.y, 0}, all);
    Reset();
}

void MovingObstacleEvent::Reset() {
    if (!m_startLimit || !m_endLimit) return;
    // A spawn was sent but hasn't come back yet. It belongs to the round that ends here, so it is
    // counted and RPCSpawnObstacle drops it on arrival.
    if (m_spawningObstacle) ++staleSpawns_;
    m_ended = m_wantToEnd = m_spawningObstacle = false;
    for (Vehicle& vehicle : m_movingObstacles) {
        Park(vehicle);
        // Only a place to wait; Spawn sets the exact one.
        vehicle.carrier->SetPosition(
            Vector2((m_moveDirection.x < 0 ? m_endLimit : m_startLimit)->Position()));
    }
    m_nextObjectToSpawn = 0;
    m_lastSpawnedObject = -1;
    m_isRunning = true;
}

// With a delayed end, the flags choose what finishes it: the vehicle picked by ChooseLast leaving
// the picture, the next one being pooled, or, with neither flag, the next TrySpawn. Further calls
// while the end is under way change nothing.
void MovingObstacleEvent::CutsceneEnded() {
    isCalledOff_ = true;
    if (m_wantToEnd || m_ended) return;
    if (GameState::currentPlayMode == Game_Mode::VERSUS)
        for (Vehicle& vehicle : m_movingObstacles) vehicle.obstacle->DisableAllDamage();
    if (!m_delayedEnd || !m_isRunning) return End();
    m_wantToEnd = true;
    if (m_endWhenLastSpawnedPieceCrossScreen) ChooseLast();
}

// Of those in the picture the one that is nearest to where they enter. Others needn't come any more.
void MovingObstacleEvent::ChooseLast() {
    const StageReferences* picture = StageReferences::Main();
    if (!picture) return End();
    // With movement to the left they enter at the right edge. If that is at 100 and two vehicles
    // are centred at 90 and 40, the distances are 10 and 60, so the first is the last to go: it
    // has the longest way left.
    const float entry = m_moveDirection.x < 0 ? picture->maximumPosition.x : picture->minimumPosition.x;
    float nearest = std::numeric_limits<float>::max();
    for (size_t i = 0; i < m_movingObstacles.size(); ++i) {
        Vehicle& vehicle = m_movingObstacles[i];
        const Rect box = vehicle.obstacle->HitArea();
        if (box.right < picture->minimumPosition.x || box.left > picture->maximumPosition.x) {
            if (vehicle.isOut && !IsBeyond(vehicle, picture->minimumPosition, picture->maximumPosition))
                vehicle.obstacle->FallSilent();  // or it would be heard though it never comes
            // Parking clears isOut, so the test below passes over it as well as over those that
            // were waiting.
            Park(vehicle);
        }
        const float distance = std::abs(box.Centre().x - entry);
        if (!vehicle.isOut || distance >= nearest) continue;
        nearest = distance;
        m_lastSpawnedObject = int(i);
    }
    // Reset left it at -1, so this means that no vehicle is in the picture and there is nothing to
    // wait for.
    if (m_lastSpawnedObject < 0) End();
}

void MovingObstacleEvent::End() {
    if (m_spawningObstacle) ++staleSpawns_;
    m_ended = true;
    m_isRunning = m_spawningObstacle = false;
    for (Vehicle& vehicle : m_movingObstacles) Park(vehicle);
}

// ---- On the road

void MovingObstacleEvent::Frame() {
    if (StageController::IsWorldStill()) return;
    // Move can end the whole event and park everything, so m_isRunning is asked again before each
    // vehicle and once more before a spawn.
    for (size_t i = 0; i < m_movingObstacles.size() && m_isRunning; ++i)
        if (m_movingObstacles[i].isOut) Move(i);
    if (m_isRunning) TrySpawn();
}

void MovingObstacleEvent::Move(size_t index) {
    Vehicle& vehicle = m_movingObstacles[index];
    vehicle.carrier->SetPosition(vehicle.carrier->Position() +
                                 Vector3(m_moveDirection * (Speed * Clock::Delta())));
    const StageReferences* picture = StageReferences::Main();
    // The last one needn't reach the limit: leaving the picture is enough. The others go on to the
    // limit, where they are pooled.
    const bool isLast = m_wantToEnd && int(index) == m_lastSpawnedObject;
    const bool isThrough = IsBeyond(vehicle, m_startLimit->Position(), m_endLimit->Position());
    if (isLast && (isThrough || IsBeyond(vehicle, picture->minimumPosition, picture->maximumPosition)))
        End();
    else if (isThrough)
        Pool(vehicle);
}

// The whole box must be past the edge by more than 10, on the side it is heading for: moving left
// with lower.x at 0, box.right must be below -10. On a slanting way one axis is enough.
// m_startLimit has to be the lower corner and m_endLimit the upper, whichever way they move.
bool MovingObstacleEvent::IsBeyond(const Vehicle& vehicle, Vector2 lower, Vector2 upper) const {
    constexpr float WIDER = 10;
    const Rect box = vehicle.obstacle->HitArea();
    const Vector2 way = m_moveDirection;
    return (way.x < 0 && box.right + WIDER < lower.x) || (way.x > 0 && box.left - WIDER > upper.x) ||
           (way.y < 0 && box.top + WIDER < lower.y) || (way.y > 0 && box.bottom - WIDER > upper.y);
}

void MovingObstacleEvent::Park(Vehicle& vehicle) {
    vehicle.isOut = vehicle.obstacle->IsRunning = false;
    vehicle.obstacle->ChangeVisibility(false);
    vehicle.obstacle->Host().SetActive(false);  // what can't be seen mustn't hit
}

// The wait starts over here, so after a vehicle leaves the road the next one is a full wait away.
void MovingObstacleEvent::Pool(Vehicle& vehicle) {
    Park(vehicle);
    DrawWait();
    if (m_wantToEnd && m_endWhenPieceIsPooled) End();
}

// ---- The next one

int MovingObstacleEvent::CountOut() const {
    return int(std::ranges::count_if(m_movingObstacles, &Vehicle::isOut));
}

void MovingObstacleEvent::TrySpawn() {
    // No new vehicle may come while the chosen last one is crossing; Move brings the end then.
    if (m_wantToEnd && m_endWhenLastSpawnedPieceCrossScreen) return;
    if (m_wantToEnd && !m_endWhenPieceIsPooled) return End();
    if (!Decides() || m_spawningObstacle) return;
    // The limit is also capped by the number of vehicles: 5 allowed with 3 there means 3. An empty
    // list returns here too, so ChooseNext never divides by zero.
    if (CountOut() >= std::min(m_maximumNumberOfSpawnedObstacles, int(m_movingObstacles.size()))) return;
    if (m_nextObjectToSpawn < 0) return Log::Warning("[MovingObstacleEvent] Nothing pooled yet!");
    Vehicle& next = m_movingObstacles[size_t(m_nextObjectToSpawn)];
    if (next.isOut) return ChooseNext();  // none may have waited when it was chosen
    if (m_spawnTimer < m_timeToWaitBeforeSpawns) {
        m_spawnTimer += Clock::Delta();
        return;
    }
    if (NetView* view = GameState::isOnline ? Get<NetView>() : nullptr) {
        // Holds back further sends until Spawn clears it. It must be set before ChooseNext, which
        // uses it to avoid the vehicle just sent.
        m_spawningObstacle = true;
        view->Send(To::AllInOrder, "RPCSpawnObstacle", m_nextObjectToSpawn);
    } else {
        Spawn(next);
    }
    DrawWait();
    ChooseNext();
}

void MovingObstacleEvent::RPCSpawnObstacle(int index) {
    // Messages come in order, so the first to arrive are the stale ones. One spawn under way at
    // End makes the count 1; its arrival brings it back to 0, and the next is obeyed.
    if (staleSpawns_ > 0) {
        --staleSpawns_;
        return;
    }
    if (!m_initialized) Initialize();
    if (index < 0 || size_t(index) >= m_movingObstacles.size()) return;
    // A machine that has already ended is set going again, or the vehicle would be seen by the
    // others but not here.
    if (m_ended) Reset();
    if (m_isRunning) Spawn(m_movingObstacles[size_t(index)]);
    if (isCalledOff_ && !Decides()) CutsceneEnded();  // the owner sent it before the end came there too
}

// Puts the vehicle its own size outside the limit where it enters. Moving right from 0 with a box
// 4 wide, the carrier starts at -4; moving left from 50, at 54. The sign is used because the
// length of m_moveDirection must not change that distance.
void MovingObstacleEvent::Spawn(Vehicle& vehicle) {
    auto sign = [](float value) { return value > 0 ? 1.f : value < 0 ? -1.f : 0.f; };
    const bool goesForward = m_moveDirection.x != 0 ? m_moveDirection.x > 0 : m_moveDirection.y > 0;
    const Vector2 entry = (goesForward ? m_startLimit : m_endLimit)->Position();
    const Rect box = vehicle.obstacle->HitArea();
    vehicle.carrier->SetPosition(
        entry - Vector2{sign(m_moveDirection.x) * box.Width(), sign(m_moveDirection.y) * box.Height()});
    vehicle.isOut = true;
    vehicle.obstacle->BeginPass();
    m_spawningObstacle = false;
}

// Without random times only the timer is reset, and m_timeToWaitBeforeSpawns keeps its value from
// the content.
void MovingObstacleEvent::DrawWait() {
    m_spawnTimer = 0;
    if (m_randomizeRespawnTime)
        m_timeToWaitBeforeSpawns = Random::Range(m_minTimeToRespawn, m_maxTimeToRespawn);
}

// The chance is in percent: at 30, a value below 0.3 draws at random, and otherwise the next in
// the row is taken, with the first after the last.
void MovingObstacleEvent::ChooseNext() {
    constexpr int MOST_DRAWS = 10;
    const int count = int(m_movingObstacles.size());
    if (!m_randomizePooling || Random::Value() >= m_randomizePoolingChance / 100) {
        m_nextObjectToSpawn = (m_nextObjectToSpawn + 1) % count;
        return;
    }
    const int onItsWay = m_spawningObstacle ? m_nextObjectToSpawn : -1;  // online: not out yet, but soon
    // The draws are limited because all may be out. The last draw then stands, even if it can't be
    // used; TrySpawn sees that the vehicle is out and chooses again in a later frame.
    for (int draw = 0; draw < MOST_DRAWS; ++draw) {
        m_nextObjectToSpawn = Random::Range(0, count);
        if (m_nextObjectToSpawn != onItsWay && !m_movingObstacles[size_t(m_nextObjectToSpawn)].isOut) return;
    }
}
