// After a while switches something on, on every machine; after another while the battle of its bosses begins.
#pragma once

#include "bosses/framework/StageBoss.h"

class TURN_ON_CONTENT : public Component {
public:
    // Content.
    Ref<NetView> pv_view;  // of its own object; only its owner counts. None: every machine by itself
    float f_timeToTurnOnContent = 0, f_timeToTurnStartBattle = 0;  // at 0 it never comes
    Ref<SceneObject> go_content;
    Ref<StageBoss> boss_srWilmaro, boss_hardokko, boss_espirro, boss_tatalmiro, boss_cyberVelmo, boss_boss,
        boss_bigBoss;

    void RPCTurnOnContent();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void TurnOnContent();
    void RPCSendTurnOnContent();
    void StartBattles();

    float f_currentTimeToTurnOnContent = 0, f_currentTimeToStartBattle = 0;
    bool isContentOn_ = false;
};
