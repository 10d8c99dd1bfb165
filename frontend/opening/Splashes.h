// The scene "Splashes": two logos, one after the other. Once they have been seen, a press hurries them.
#pragma once

#include "engine/object/SceneLink.h"
#include "engine/sprite/Sprite.h"

class SplashesSceneController : public Component {
public:
    SceneLink nextScene;  // content

    void ChangeScene();
    DESCRIBED
};

class SplashesSceneGUI : public Component {
public:
    struct Splash {
        Ref<SceneObject> splash;
        float timeVisible = 1.5f;
    };
    static inline bool s_isFirstTime = true;

    // Content.
    Ref<SplashesSceneController> controller;
    Ref<Sprite> cameraFadeSquare;
    float fadeTime = 0.5f;
    std::array<Splash, 4> splashes;  // one that is never shown, a logo, a line of text, the logo below it

    void Started() override;
    DESCRIBED

private:
    Routine RunSplashes();
    Routine WaitSplash(float seconds);
    Routine Fade(Color& color, float from, float to);
};
DESCRIBED_RECORD(SplashesSceneGUI::Splash)
