// Small behaviours that scenes use to move on and to choose what they show.
#pragma once

#include "engine/object/Component.h"
#include "localization/LocalizationTool.h"

// Loads another scene after a while.
class CallScene : public Component {
public:
    std::string sceneToCall;
    float time = 0;

    void Started() override;
    void CallTheScene();
    DESCRIBED
};

// Its object is there in one language only.
class EnableOnLanguage : public Component {
public:
    Language language = Language::English;

    void Started() override;
    DESCRIBED
};
