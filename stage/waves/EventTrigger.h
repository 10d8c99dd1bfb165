// Fires once, when the camera or another object comes into its range.
#pragma once

#include "engine/object/Component.h"

class CameraTargetController;

class EventTrigger : public Component {
public:
    // Content.
    Ref<SceneObject> go_rangeLeft, go_rangeRight;  // their x counts
    Ref<SceneObject> go_triggerObject;             // who is watched in place of the camera
    bool b_checkBothSides = false;  // the view must lie between the marks, or the marks within the view
    bool b_triggerWithCamera = true;
    bool b_authorizeTest = true;

    bool b_inRange = false;

    void Interact();    // as if in range
    void ComeToMeet();  // it has fired on the other machine, where the camera stands a little differently
    virtual void InRange() {}

    void Started() override;
    void Frame() override;
    DESCRIBED

protected:
    Ref<CameraTargetController> m_cameraTarget;

private:
    bool IsInRange(float triggerX) const;

    float reach_ = 0;  // by how much early it fires
};
