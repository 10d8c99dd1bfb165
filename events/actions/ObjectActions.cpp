// Steps that move things, hang them on others, and switch them on and off.
#include "core/animation/Shadow.h"
#include "core/fighter/NormalPlayerController.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "events/staging/Motion.h"

// ---- Moving

class MovingAction : public CustomEvent {
    Ref<Shadow> m_shadowObj;  // without one, the foot point stays where it is
    bool m_keepSameGroundReference = false, m_setGroundReference = true;
    float m_groundReference = 0;
    float m_ground = 0;

    virtual Routine Move() = 0;
    Routine Run() override {
        if (!m_obj) co_return;
        const auto* body = m_obj->Get<DynamicObject>();
        m_ground = body && m_keepSameGroundReference ? body->v2_groundReference.y : m_groundReference;
        co_await RunOnScene(Move());
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }

protected:
    Ref<SceneObject> m_obj, m_targetPos;
    float m_speed = 0;

    void StepTowards(Vector3 goal, float speed) const {
        m_obj->SetPosition(MoveTowards(m_obj->Position(), goal, speed * Clock::RealDelta()));
        if (!m_shadowObj) return;
        auto* body = m_obj->Get<DynamicObject>();
        if (body && (m_keepSameGroundReference || m_setGroundReference))
            body->v2_groundReference = {m_obj->Position().x, m_ground};
        m_shadowObj->UpdateShadow();
    }
    void Check(StepCheck& check) const override {
        check.Need(m_obj, "m_obj");
        check.NeedAboveZero(m_speed, "m_speed");
    }
    DESCRIBED
};
DESCRIBE(MovingAction, CustomEvent,
         FIELDS(m_obj, m_targetPos, m_speed, m_shadowObj, m_keepSameGroundReference, m_setGroundReference,
                m_groundReference),
         METHODS())

// Follows a target that moves, and ends exactly on it.
class ActionMoveObject : public MovingAction {
    Routine Move() override {
        const float there = std::sqrt(10.f);
        while (m_obj && m_targetPos && Distance3(m_obj->Position(), m_targetPos->Position()) > there) {
            co_await NextFrameInPlay();
            if (m_obj && m_targetPos) StepTowards(m_targetPos->Position(), m_speed);
        }
        if (m_obj && m_targetPos) m_obj->SetPosition(m_targetPos->Position());
    }
    void Check(StepCheck& check) const override {
        MovingAction::Check(check);
        check.Need(m_targetPos, "m_targetPos");
    }
    DESCRIBED
};
DESCRIBE(ActionMoveObject, MovingAction, FIELDS(), METHODS())

enum class MoveMode { MoveTo, MoveBy };
NAMED_VALUES(MoveMode, MoveTo, MoveBy)

class ActionMoveObjectSmooth : public MovingAction {
    MoveMode m_mode = MoveMode::MoveTo;
    Vector3 m_byOffset;
    Ref<SceneObject> m_controlPoint;  // bends the way; needs m_isY without m_consumeAllY
    float m_endSpeed = 0;
    bool m_isX = true, m_isY = false, m_consumeAllY = true;
    EaseType ease = EaseType::Linear;

    float WayTo(Vector3 goal) const {
        const Vector3 place = m_obj->Position();
        if (!m_isY || !m_consumeAllY) return std::abs(goal.x - place.x);
        return m_isX ? Distance3(place, goal) : std::abs(goal.y - place.y);
    }
    Routine Move() override {
        constexpr float THERE = 1;
        if (m_mode == MoveMode::MoveTo && !m_targetPos) co_return;
        const Vector3 goal =
            m_mode == MoveMode::MoveBy ? m_obj->Position() + m_byOffset : m_targetPos->Position();
        const float whole = WayTo(goal);
        while (m_obj && WayTo(goal) > THERE) {
            co_await NextFrameInPlay();
            if (!m_obj) co_return;
            const float left = Eased(ease, WayTo(goal) / whole);
            const bool bends = m_controlPoint && m_isY && !m_consumeAllY;
            StepTowards(bends ? goal + (m_controlPoint->Position() - goal) * left : goal,
                        Lerp(m_endSpeed, m_speed, left));
        }
    }
    void Check(StepCheck& check) const override {
        MovingAction::Check(check);
        if (m_mode == MoveMode::MoveTo) check.Need(m_targetPos, "m_targetPos");
        check.NeedAboveZero(m_endSpeed, "m_endSpeed");
    }
    DESCRIBED
};
DESCRIBE(ActionMoveObjectSmooth, MovingAction,
         FIELDS(m_mode, m_byOffset, m_controlPoint, m_endSpeed, m_isX, m_isY, m_consumeAllY, ease), METHODS())

// ---- Places and parents

class PairAction : public CustomEvent {
    Ref<SceneObject> m_sourceObj, m_targetObj;

    virtual void ActOn(SceneObject& source, SceneObject& target) = 0;
    void Act() override {
        if (m_sourceObj && m_targetObj) ActOn(*m_sourceObj, *m_targetObj);
    }
    void Check(StepCheck& check) const override {
        check.Need(m_sourceObj && m_targetObj, "m_sourceObj and m_targetObj");
    }
    DESCRIBED
};
DESCRIBE(PairAction, CustomEvent, FIELDS(m_sourceObj, m_targetObj), METHODS())

static float RotationInScene(const SceneObject* object) {
    return object ? object->Rotation() + RotationInScene(object->Parent()) : 0;
}
static bool IsTurnedInScene(const SceneObject* object) {
    return object && object->IsTurned() != IsTurnedInScene(object->Parent());
}

class ActionCopyTransform : public PairAction {
    void ActOn(SceneObject& source, SceneObject& target) override {
        target.SetPosition(source.Position());
        target.SetRotation(RotationInScene(&source) - RotationInScene(target.Parent()));
        target.SetTurned(IsTurnedInScene(&source) != IsTurnedInScene(target.Parent()));
        target.SetLocalScale(source.LocalScale());
    }
    DESCRIBED
};
DESCRIBE(ActionCopyTransform, PairAction, FIELDS(), METHODS())

class ActionChangeTransformParent : public PairAction {
    void ActOn(SceneObject& source, SceneObject& target) override { source.SetParent(&target); }
    DESCRIBED
};
DESCRIBE(ActionChangeTransformParent, PairAction, FIELDS(), METHODS())

class ActionSetParent : public CustomEvent {
    Ref<PlayerControllerContainer> m_character;
    Ref<SceneObject> m_target;  // in place of a character
    Ref<SceneObject> m_parent;  // none: the scene

    void Act() override {
        if (m_character && m_character->IsAvailable())
            m_character->AquirePlayerController()->Host().SetParent(m_parent.Get());
        if (!m_character && m_target) m_target->SetParent(m_parent.Get());
    }
    void Check(StepCheck& check) const override {
        check.Need(m_character || m_target, "m_character or m_target");
    }
    DESCRIBED
};
DESCRIBE(ActionSetParent, CustomEvent, FIELDS(m_character, m_target, m_parent), METHODS())

// ---- On and off

class ActionEnableSceneObject : public CustomEvent {
    Ref<SceneObject> m_object;
    bool m_enabled = false;

    void Act() override {
        if (m_object) m_object->SetActive(m_enabled);
    }
    void Check(StepCheck& check) const override { check.Need(m_object, "m_object"); }
    DESCRIBED
};
DESCRIBE(ActionEnableSceneObject, CustomEvent, FIELDS(m_object, m_enabled), METHODS())

// One component of an object: {"object": "/Lamp", "type": "BlinkArea"}.
struct BehaviourName {
    Ref<SceneObject> object;
    std::string type;

    Component* Find() const {
        if (!object) return nullptr;
        for (const auto& component : object->Components())
            for (const TypeInfo* kind = &component->GetType(); kind; kind = kind->base)
                if (kind->name == type) return component.get();
        return nullptr;
    }
};
DESCRIBE_RECORD(BehaviourName, object, type)

class ActionEnableBehaviour : public Action {
    BehaviourName m_class;
    bool m_enabled = false;

    void Act() override {
        if (Component* behaviour = m_class.Find()) behaviour->SetEnabled(m_enabled);
    }
    void Check(StepCheck& check) const override {
        check.Need(m_class.Find(), "m_class: an object and the type of one of its components");
    }
    DESCRIBED
};
DESCRIBE(ActionEnableBehaviour, Action, FIELDS(m_class, m_enabled), METHODS())

void RegisterObjectActions() {
    RegisterActions<ActionMoveObject, ActionMoveObjectSmooth, ActionCopyTransform,
                    ActionChangeTransformParent, ActionSetParent, ActionEnableSceneObject,
                    ActionEnableBehaviour>();
}
