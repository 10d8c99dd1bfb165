// Skies that lie over one another and fade away one by one, the first of the list first. They never come
// back.
#pragma once

#include "engine/sprite/Sprite.h"

class StageReferences;

class MultSpriteLerp : public Component {
public:
    struct CloudGroup {  // fades as one
        std::string description;
        std::vector<Ref<Sprite>> Sprites;
    };

    // Content.
    std::vector<Ref<Sprite>> SkySprites, CloudsSprites;
    bool UseCloudGroup = false;
    std::vector<CloudGroup> CloudGroupSprites{{"Dia", {}}, {"Tarde", {}}, {"Noite", {}}};
    Ref<SceneObject> LimitIni, LimitEnd;

    void Interpolate(float t);  // 0 to 1
    DESCRIBED

private:
    float _lastT = 0;
};
DESCRIBED_RECORD(MultSpriteLerp::CloudGroup)

// While the middle of the picture goes from one limit to the other.
class Level01SkyTransition : public MultSpriteLerp {
public:
    void AfterFrame() override;
    DESCRIBED

private:
    bool _hasFinished = false;
};

class Level03SkyTransition : public MultSpriteLerp {
public:
    float TransitionTime = 3;

    Routine Run();
    DESCRIBED
};
