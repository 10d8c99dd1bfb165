// Steps that move, hold, shake and darken the picture.
#include "engine/sprite/Sprite.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/staging/CameraTakeover.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraShake.h"
#include "stage/camera/CameraTargetController.h"

// Base of the steps that may name a camera, a camera target or both. What a missing or a doubled
// name means is up to each step: scrolling prefers the target, placing fills in what is missing
// from the stage, and the limits are handed on with both names as they are.
class CameraAction : public CustomEvent {
protected:
    // Neither: the stage's camera and its target together.
    Ref<CameraController> m_camera;
    Ref<CameraTargetController> m_cameraTarget;

    bool NamesNone() const { return !m_camera && !m_cameraTarget; }
    DESCRIBED
};
DESCRIBE(CameraAction, CustomEvent, FIELDS(m_camera, m_cameraTarget), METHODS())

enum class ScrollMode { ScrollTo, ScrollBy };
NAMED_VALUES(ScrollMode, ScrollTo, ScrollBy)

class ActionScrollCamera : public CameraAction {
    Ref<SceneObject> m_target;  // where the picture's left edge goes
    Vector3 m_byOffset;         // only to the right; a named m_cameraTarget goes half a picture farther

    // The same speed at both ends gives an even scroll. Scroll and Check ask for the pace only
    // through here, so a derived step changes the movement by overriding this alone.
    virtual ScrollPace Pace() const { return {m_speed, m_speed}; }
    Routine Run() override { return RunOnScene(Scroll()); }
    Routine Scroll() {
        CameraTakeover camera = Take();
        if (m_mode == ScrollMode::ScrollTo) {
            if (m_target) co_await camera.ScrollTo(m_target->Position().x, Pace());
            co_return;
        }
        // ScrollBy counts from where the picture is now. From x 200, an offset of 100 leads to
        // 300; if m_cameraTarget is named and its m_halfCameraSize is 160, the goal is 460.
        Vector3 goal = camera.Place() + m_byOffset;
        if (m_cameraTarget) goal.x += m_cameraTarget->m_halfCameraSize;
        // A goal that isn't to the right is jumped to, not scrolled to: from 200, an offset of -50
        // gives 150, and MoveTo goes there at once. An offset only in height has the same x and so
        // jumps too.
        if (goal.x <= camera.Place().x) camera.MoveTo(goal);
        co_await camera.Scroll(goal, Pace());
    }
    CameraTakeover Take() const {
        if (NamesNone()) return {};
        // If both are named, the target wins and the camera is left out of the takeover.
        return {m_cameraTarget ? nullptr : m_camera.Get(), m_cameraTarget.Get()};
    }
    void Check(StepCheck& check) const override {
        if (m_mode == ScrollMode::ScrollTo) check.Need(m_target, "m_target");
        check.NeedAboveZero(m_speed, "m_speed");
        // The end speed is looked at only once m_speed is good. In the plain step the two are the
        // same number, and one mistake would otherwise be reported twice.
        if (m_speed > 0) check.NeedAboveZero(Pace().endSpeed, "m_endSpeed");
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }

protected:
    ScrollMode m_mode = ScrollMode::ScrollTo;
    float m_speed = 150;
    DESCRIBED
};
DESCRIBE(ActionScrollCamera, CameraAction, FIELDS(m_mode, m_target, m_byOffset, m_speed), METHODS())

class ActionScrollCameraSmooth : public ActionScrollCamera {
    // Has to be set: Check reports the 0 that it starts with.
    float m_endSpeed = 0;
    EaseType ease = EaseType::Linear;
    bool m_floorToIntPositions = false;

    ScrollPace Pace() const override {
        // The ease field counts for ScrollTo only; ScrollBy uses InOutSmooth whatever the field
        // says.
        return {m_speed, m_endSpeed, m_mode == ScrollMode::ScrollBy ? EaseType::InOutSmooth : ease,
                m_floorToIntPositions};
    }
    DESCRIBED
};
DESCRIBE(ActionScrollCameraSmooth, ActionScrollCamera, FIELDS(m_endSpeed, ease, m_floorToIntPositions),
         METHODS())

class ActionSetCameraPosition : public CameraAction {
    Ref<SceneObject> m_targetPosition;  // of the picture's lower left corner

    Routine Run() override { return RunOnScene(Place()); }
    Routine Place() {
        if (!m_targetPosition) co_return;
        // Unlike a scroll, which leaves a named target's camera out, this gives the takeover both:
        // whichever isn't named comes from the stage.
        CameraTakeover camera(m_camera ? m_camera.Get() : CameraController::Main(),
                              m_cameraTarget ? m_cameraTarget.Get() : CameraTakeover::StageTarget());
        // Only x and y come from the target object. The camera keeps its own z, so the depth at
        // which that object stands doesn't matter.
        camera.MoveTo({m_targetPosition->Position(), camera.Place().z});
        // The next step starts a frame later, not in the same frame as the jump.
        co_await NextFrame{};
    }
    void Check(StepCheck& check) const override { check.Need(m_targetPosition, "m_targetPosition"); }
    DESCRIBED
};
DESCRIBE(ActionSetCameraPosition, CameraAction, FIELDS(m_targetPosition), METHODS())

class ActionSetCameraLimits : public CameraAction {
    float m_leftLimits = 0, m_rightLimits = 0;

    void Act() override {
        // A name that isn't given goes along as null.
        CameraTakeover::SetLimits(m_leftLimits, m_rightLimits, m_camera.Get(), m_cameraTarget.Get());
    }
    DESCRIBED
};
DESCRIBE(ActionSetCameraLimits, CameraAction, FIELDS(m_leftLimits, m_rightLimits), METHODS())

class ActionCameraShake : public CustomEvent {
    bool m_shakeInX = true, m_shakeInY = true;
    CameraShakeMode m_shakeInXMode = CameraShakeMode::CHAOTIC, m_shakeInYMode = CameraShakeMode::CHAOTIC;
    CameraEaseMode m_easeInXMode = CameraEaseMode::CONSTANT, m_easeInYMode = CameraEaseMode::CONSTANT;
    float m_shakeStrengthInX = 1, m_shakeStrengthInY = 1;
    float m_shakeTime = 0.5f;
    bool m_useUnscaledTime = false;
    // Without it the step ends as soon as the shake has begun, and nobody here tells the shake
    // about a pause.
    bool m_waitCompletion = false;

    Routine Run() override {
        const Ref<CameraShake> shake = CameraShake::Instance();
        if (!shake) co_return;
        shake->Shake(m_shakeInX, m_shakeInXMode, m_easeInXMode, m_shakeStrengthInX, m_shakeInY,
                     m_shakeInYMode, m_easeInYMode, m_shakeStrengthInY, m_shakeTime, m_useUnscaledTime);
        if (m_waitCompletion) co_await RunOnScene(FollowPause(shake));
    }
    // Passes the stillness of the world on to the shake, frame by frame, until it is over. The Ref
    // is taken by value because a coroutine keeps only a reference to what it gets by reference.
    // It is tested in each round, as the shake may go away meanwhile.
    static Routine FollowPause(Ref<CameraShake> shake) {
        while (shake && shake->IsShaking()) {
            shake->PauseShake(StageController::IsWorldStill());
            co_await NextFrame{};
        }
    }
    // Only a step that waits is held up by a pause; the other one is over at once.
    PauseEffect EffectOfPause() const override {
        return m_waitCompletion ? PauseEffect::Stalls : PauseEffect::None;
    }
    DESCRIBED
};
DESCRIBE(ActionCameraShake, CustomEvent,
         FIELDS(m_shakeInX, m_shakeInXMode, m_easeInXMode, m_shakeStrengthInX, m_shakeInY, m_shakeInYMode,
                m_easeInYMode, m_shakeStrengthInY, m_shakeTime, m_useUnscaledTime, m_waitCompletion),
         METHODS())

enum class FadeMode { FadeIn, FadeOut };
NAMED_VALUES(FadeMode, FadeIn, FadeOut)

class ActionFadeCamera : public CustomEvent {
    Ref<Sprite> m_fadeObj, m_fadeTiledObj;  // covers the screen
    FadeMode m_mode = FadeMode::FadeIn;
    float m_duration = 0.2f;

    Routine Run() override {
        // The covers are switched on for both modes, before the first change of their alpha.
        // Nothing here switches them off again, so after a FadeIn they are still active, only
        // transparent.
        for (Sprite* cover : {m_fadeObj.Get(), m_fadeTiledObj.Get()})
            if (cover) cover->Host().SetActive(true);
        return RunOnScene(OverTime(m_duration, [this](float share) {
            for (Sprite* cover : {m_fadeObj.Get(), m_fadeTiledObj.Get()})
                if (cover) cover->color.a = m_mode == FadeMode::FadeIn ? 1 - share : share;
        }));
    }
    void Check(StepCheck& check) const override { check.Need(m_fadeObj || m_fadeTiledObj, "m_fadeObj"); }
    DESCRIBED
};
DESCRIBE(ActionFadeCamera, CustomEvent, FIELDS(m_fadeObj, m_fadeTiledObj, m_mode, m_duration), METHODS())

void RegisterCameraActions() {
    // CameraAction is left out, being only the base of the others.
    RegisterActions<ActionScrollCamera, ActionScrollCameraSmooth, ActionSetCameraPosition,
                    ActionSetCameraLimits, ActionCameraShake, ActionFadeCamera>();
}
