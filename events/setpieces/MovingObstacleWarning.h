// The sign at the edge of the picture from which something is about to come. The nearer, the faster it
// blinks.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "events/cutscene/SceneryRun.h"

class MovingObstacles;

// What a sign needs to know of a loop of scenery.
class LoopOfPieces : public SceneryRun {
public:
    virtual bool HasStarted() const = 0;
    virtual Vector3 WherePiecesComeFrom() const = 0;       // a direction
    virtual std::vector<SceneObject*> Pieces() const = 0;  // those in front first
};

class MovingObstacleWarning : public Component {
public:
    static constexpr int ORDER = 950;  // when vehicles and camera have moved

    // Content.
    Ref<SpriteAnimator> Animator;  // the sign, on an object below this one
    std::string Blink;
    float MinimumAnimSpeed = 10, MaximumAnimSpeed = 80;  // frames a second
    Ref<SceneObject> Pooling;                            // a loop whose pieces it watches, if any
    float minimunDistanceForTrigger = 0;
    bool useDifficultySettings = false;  // one of these takes its place
    float minimunDistanceForTrigger_easy = 0, minimunDistanceForTrigger_normal = 0,
          minimunDistanceForTrigger_hard = 0, minimunDistanceForTrigger_elite = 0;

    float m_animSpeed = 30;

    // `direction` points from the sign to where they come from.
    void Initialize(Vector3 direction, const std::vector<MovingObstacles*>& obstacles);
    void Initialize(Vector3 direction, const std::vector<SceneObject*>& points);
    void PauseAnimation() { Animator->paused = true; }
    void ResumeAnimation() { Animator->paused = false; }
    bool IsShown() const { return Animator->Host().IsActiveSelf(); }

    void Started() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct MovingPoint {
        Ref<SceneObject> object;
        Vector2 size;
    };
    const LoopOfPieces* Loop() const { return Pooling ? Pooling->Get<LoopOfPieces>() : nullptr; }
    void Watch(Vector3 direction, std::vector<MovingPoint> points);
    std::pair<const SceneObject*, float> Closest() const;  // and how far it is
    void Show(float distance);
    void Hide() { Animator->Host().SetActive(false); }

    float height_ = 0;        // of the sign, above the lane
    bool showsLane_ = false;  // stands in the lane of what comes next
    Vector3 m_displaceDirection;
    std::vector<MovingPoint> MovingPoints;
};
