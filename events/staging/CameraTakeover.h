// While one of these lives, the stage's camera doesn't follow the players. However the script ends, the
// camera is given back as it was found.
//
//   CameraTakeover camera;
//   co_await camera.ScrollTo(1400, {.speed = 150, .endSpeed = 40, .ease = EaseType::Out});
#pragma once

#include <memory>

#include "engine/object/SceneObject.h"
#include "events/staging/Motion.h"

class CameraController;
class CameraTargetController;
class PlayerController;

struct ScrollPace {
    float speed = 150;     // units a second, at the start
    float endSpeed = 150;  // and on arrival
    EaseType ease = EaseType::Linear;
    bool wholeUnits = false;
};

class CameraTakeover {
public:
    CameraTakeover();  // the stage's camera and target: the picture is exactly where the script says
    // Either may be missing. With the target alone, the camera glides after it.
    CameraTakeover(CameraController* camera, CameraTargetController* target);

    // Places are those of the picture's lower left corner.
    Vector3 Place() const;
    void MoveTo(Vector3 place);
    Routine Scroll(Vector3 goal, ScrollPace pace);  // until x is there
    Routine ScrollTo(float x, ScrollPace pace = {});

    // Where the picture's edges may be from now on. Neither given: the stage's.
    static void SetLimits(float left, float right, CameraController* camera = nullptr,
                          CameraTargetController* target = nullptr);

    // Wherever the players go from now on, the picture stays with him, as far as it needn't drag any of them.
    static void KeepInPicture(const PlayerController& boss);

    static CameraTargetController* StageTarget();

private:
    struct Suspension;
    static std::shared_ptr<Suspension> Suspend(Object* owner, bool& isSuspended);

    Ref<CameraController> camera_;
    Ref<CameraTargetController> target_;
    std::shared_ptr<Suspension> cameraSuspension_, targetSuspension_;
};
