// A screen between two stages: a press of start leads into the stage of the mode that is played.
#pragma once

#include "engine/object/Component.h"
#include "stage/session/GameState.h"

class ModeEntrance : public Component {
public:
    bool newRun = true;  // otherwise the players of the last stage go on

    static const char* StageOf(Game_Mode mode);

    void Created() override;
    void Frame() override;
    DESCRIBED
};
