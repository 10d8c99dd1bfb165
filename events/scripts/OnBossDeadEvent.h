// Makes a boss's death the end of the fight: the next cutscene starts, the gang falls, the players get their
// achievement. Once in a scene.
#pragma once

#include "engine/object/Component.h"

class PlayerController;

class OnBossDeadEvent : public Component {
public:
    // Content. Receivers are told to "Interact".
    Ref<PlayerController> Boss;
    Ref<SceneObject> StartDeadEventReceiver, eventReceiver;  // when it begins to die, and when it has died
    float waitTimeDeadStart = 0, waitTimeDeadEnd = 0;

    void Started() override;
    DESCRIBED

private:
    void OnDeadStart(PlayerController& boss, Vector2);
    void OnDead(PlayerController& boss, Vector2);
    Routine DeadStartEvent();
    Routine DeadEndEvent(const TypeInfo& kind);
};
