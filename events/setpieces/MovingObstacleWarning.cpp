/*
 * Blinks a sign while something approaches, faster the nearer it is. A loop of scenery found in
 * Started(), or a caller of Initialize(), supplies a direction and the objects; Watch() keeps both
 * and settles the trigger distance. From then on AfterFrame() asks Closest() for the nearest
 * active object that has not passed, and Show() or Hide() acts on the Animator's object. Without
 * points nothing is closest, so the sign stays hidden.
 */
#include "events/setpieces/MovingObstacleWarning.h"

#include <limits>

#include "engine/object/Read.h"
#include "events/setpieces/MovingObstacles.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

DESCRIBE(MovingObstacleWarning, Component,
         FIELDS(Animator, Blink, MinimumAnimSpeed, MaximumAnimSpeed, Pooling, minimunDistanceForTrigger,
                useDifficultySettings, minimunDistanceForTrigger_easy, minimunDistanceForTrigger_normal,
                minimunDistanceForTrigger_hard, minimunDistanceForTrigger_elite),
         METHODS())

void MovingObstacleWarning::CheckContent(Reading& reading) const {
    if (Pooling && !Loop()) reading.Mistake("Pooling is no loop of scenery");
    // Hide() switches off the Animator's object, which would take the warning down with it if they
    // shared one.
    if (!Animator || &Animator->Host() == &Host())
        return reading.Mistake("the Animator belongs on an object below the warning");
    Animator->CheckClip(reading, Blink);
}

void MovingObstacleWarning::Started() {
    // Taken before AfterFrame() moves the sign: with 120 here and a vehicle at y -50, the sign
    // goes to y 70.
    height_ = Animator->Host().LocalPosition().y;
    Hide();
    if (const LoopOfPieces* loop = Loop()) Initialize(loop->WherePiecesComeFrom(), loop->Pieces());
}

static Vector2 SizeOfArea(const Rect& area) { return {area.Width(), area.Height()}; }

void MovingObstacleWarning::Initialize(Vector3 direction, const std::vector<MovingObstacles*>& obstacles) {
    std::vector<MovingPoint> points;
    for (MovingObstacles* each : obstacles) points.push_back({&each->Host(), SizeOfArea(each->HitArea())});
    Watch(direction, std::move(points));
    showsLane_ = true;
}

void MovingObstacleWarning::Initialize(Vector3 direction, const std::vector<SceneObject*>& objects) {
    std::vector<MovingPoint> points;
    for (SceneObject* each : objects) {
        // An object without a TriggerBox is watched as a point of size 0.
        const TriggerBox* box = each->GetBelow<TriggerBox>();
        points.push_back({each, box ? SizeOfArea(box->InWorld().bounds) : Vector2{}});
    }
    Watch(direction, std::move(points));
}

void MovingObstacleWarning::Watch(Vector3 direction, std::vector<MovingPoint> points) {
    m_displaceDirection = direction;
    MovingPoints = std::move(points);
    if (useDifficultySettings)
        minimunDistanceForTrigger =
            AtThisDifficulty(minimunDistanceForTrigger_easy, minimunDistanceForTrigger_normal,
                             minimunDistanceForTrigger_hard, minimunDistanceForTrigger_elite);
}

void MovingObstacleWarning::AfterFrame() {
    if (const LoopOfPieces* loop = Loop(); loop && (!loop->HasStarted() || loop->Ended())) return Hide();
    if (StageController::SpecialInAction) Hide();
    // A still world freezes the sign as it is, shown or hidden.
    if (StageController::IsWorldStill()) return PauseAnimation();
    ResumeAnimation();
    const auto [closest, distance] = Closest();
    if (!closest || distance > minimunDistanceForTrigger) return Hide();
    Show(distance);
    SceneObject& sign = Animator->Host();
    if (showsLane_) sign.SetPosition({sign.Position().x, closest->Position().y + height_, sign.Position().z});
}

std::pair<const SceneObject*, float> MovingObstacleWarning::Closest() const {
    const float side = m_displaceDirection.x >= 0 ? 1 : -1;
    const Vector2 compare = Vector2(Position()) + Vector2(Host().LocalPosition()) * side;
    std::pair<const SceneObject*, float> closest{nullptr, std::numeric_limits<float>::max()};
    for (const MovingPoint& point : MovingPoints) {
        if (!point.object || !point.object->IsActive()) continue;
        const Vector2 front = Vector2(point.object->Position()) - point.size * side;
        // With a direction of x 1 and compare.x at 100, a front at 300 gives 200 and is still
        // coming; one at 50 gives -50 and has passed.
        const bool hasPassed = (front.x - compare.x) * m_displaceDirection.x < 0;
        if (const float distance = Distance(front, compare); !hasPassed && distance < closest.second)
            closest = {point.object.Get(), distance};
    }
    return closest;
}

void MovingObstacleWarning::Show(float distance) {
    // With a trigger distance of 400, a distance of 100 gives nearness 0.75, and speeds from 10 to
    // 80 give 62.5 frames a second; a clip of 25 then plays at 2.5 times its own speed.
    const float nearness = minimunDistanceForTrigger > 0 ? 1 - distance / minimunDistanceForTrigger : 1;
    m_animSpeed = Lerp(MinimumAnimSpeed, MaximumAnimSpeed, nearness);
    Animator->Host().SetActive(true);
    if (!Animator->IsPlaying(Blink)) Animator->Play(Blink);
    if (const SheetClip* clip = Animator->CurrentClip())
        Animator->speed = m_animSpeed / clip->framesPerSecond;
}
