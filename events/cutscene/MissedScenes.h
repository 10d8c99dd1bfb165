// Online, a machine that has hung or wasn't heard for a while may miss what begins a scene, and the other one
// waits there in vain. Ten seconds later this brings the missing one along. No scene needs to know of it.
//
// Nobody can be called to any scene at any time: only to the next one in the stage's file in which the
// machines wait for each other, when no more than the fight that is on lies before it, and not away from a
// boss.
#pragma once

#include "network/NetworkEventManager.h"

class ActionList;
class StageController;

class MissedScenes : public Component {
public:
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void ComeTo(const NetworkEventManager::SceneInWait& awaited, StageController& stage);
    static void LetPass();
    static Routine ScrollPicture(float x);
    static Routine BringPicture(float x);

    std::vector<Ref<ActionList>> shared_;  // all scenes in which the machines wait, as they come
    float awaitedFor_ = 0, freeFor_ = 0;   // seconds
    bool isBrought_ = false, hasEndedFight_ = false;
};
