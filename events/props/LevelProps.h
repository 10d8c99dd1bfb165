// Small things of a stage's scenery that do one thing each.
#pragma once

#include "core/object/DynamicLevelObject.h"
#include "engine/sprite/SpriteAnimator.h"

// A wave that runs up the shore again and again.
class OndasObject : public DynamicLevelObject {
public:
    float waveTime = 0;
    Ref<SpriteAnimator> SeaWave, SandWave;

    void MovimentationProcessor() override;
    DESCRIBED

private:
    float timePassed = 0;
};

// After "Interact" it goes for good once it is out of the picture.
class IslandObject : public DynamicLevelObject {
public:
    float border = 0;  // half its width

    bool CheckInsideCamera() const;
    void OnTriggered() override;
    void MovimentationProcessor() override;
    DESCRIBED

private:
    bool m_canDisable = false;
};

// A bomb that is thrown up passes into another sorting layer, and back. "Interact" ends that.
class BombOrderInLayerCalculator : public Component {
public:
    std::string m_middleSortingLayer;
    int m_YToChangeSortingLayerFirstTime = 960, m_YToChangeSortingLayerSecondTime = 960;

    void Interact() { SetEnabled(false); }
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    Ref<Renderer> renderer_;
    std::string m_startSortingLayer;
    bool m_changedFirst = false, m_changedSecond = false;
};

// A box that is only there while its level object can be seen.
class EnableCollider : public DynamicLevelObjectView {
public:
    Ref<TriggerBox> Collider;

    void ChangeVisibility(bool value) override;
    DESCRIBED
};

namespace SceneObjectExtensions {
inline bool GetActive(const SceneObject& object) { return object.IsActive(); }
}  // namespace SceneObjectExtensions
