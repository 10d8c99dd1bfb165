// When the boss of the stage begins to die, it is won, and nothing hurts the players any more.
#pragma once

#include "engine/object/Component.h"

class PlayerController;
class StageController;

class BugKiller : public Component {
public:
    Ref<StageController> stageCont_stageController;  // none: the one of the scene
    Ref<PlayerController> playerCont_stageBoss;

    void Started() override;
    DESCRIBED

private:
    void SavePlayers(PlayerController& boss, Vector2 place);
};
