// The scene "Credits": scrolls them, as fast as the players like, and leads on to the title or the curtain.
#pragma once

#include "frontend/ending/CreditsController.h"
#include "gui/menu/GUIButtonDispatcher.h"

class MasterInput;

class CreditsGUI : public Component {
public:
    // Content.
    Ref<CreditsController> m_controller;
    Ref<SceneObject> m_creditsBody;
    Ref<SceneObject> standardLayout;  // the legend
    Ref<SceneObject> controlsMask;    // stands in its place until the first press
    Ref<GUIButtonDispatcher> skipMobileBtn;

    void TouchedScreen();
    void StoppedTouchScreen() { m_isTouching = false; }
    void OnSkipBtn();
    void Skip();
    void DisplayCommands();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    float LowestHeight() const;
    void ReadInput();
    void Escape();
    void SkipOnceExplained();
    void ChooseSpeed(MasterInput& input);
    void Scroll();
    void EndGame();

    float m_initialY = 0, m_speed = 0, m_maxDistance = 0;
    bool m_textLocked = false, m_isTouching = false, m_hasEnded = false;
};
