// The banner of a round: its title drops in, rests and leaves; then a sign says "go".
#pragma once

#include "engine/sprite/TextMesh.h"
#include "events/cutscene/ComplexEvent.h"

class AnimateRoundStartTrovalis : public ComplexEvent {
public:
    // Content.
    Ref<TextMesh> m_roundTxt;
    Ref<SceneObject> m_bora;
    float m_startingY = -25, m_targetY = -50;
    float m_showSpeed = 25, m_hideSpeed = 35;  // moves in a real second
    float m_waitSecondsInScreen = 2, m_waitSecondsBoraInScreen = 2;
    int m_currentRound = 1;

    void SetRound(int round);
    Routine Run() override;

    void Created() override;
    DESCRIBED

private:
    Routine Move(float speed, bool in);
    void Place(float shown);  // 0 to 1
};
