// Shows what Volto-9's own drawings can't: which lamp he drains, where his laser will burn, and whose
// controls he has turned round.
#pragma once

#include "bosses/cybervelmo/CyberVelmoController.h"

class CyberVelmoSigns : public Component {
public:
    // Content. It stands on his object.
    Ref<Sprite> arc;                       // drawn from left to right; from his frame's P_PLUG to the lamp
    Ref<SceneObject> lane;                 // drawn to the right, on the floor
    std::vector<Ref<SceneObject>> arrows;  // one for each player, above the head

    void AfterFrame() override;
    DESCRIBED

private:
    void ShowArc(const CyberVelmoController& boss);
    void ShowArrows();
};
