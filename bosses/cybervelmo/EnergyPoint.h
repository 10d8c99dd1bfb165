// One of Volto-9's lamps: it shows what is lit or what is dark, and flickers between them.
#pragma once

#include "core/object/DynamicObject.h"
#include "engine/sprite/SpriteAnimator.h"

class EnergyPoint : public DynamicObject {
public:
    // The first flickers until it is told otherwise, the second comes on by itself.
    enum class CURRENT_STATE { LAG_ON_OFF, LAG_OFF_ON, ON, OFF };
    using enum CURRENT_STATE;

    // Content. Times are seconds, drawn between their bounds.
    std::vector<Ref<SceneObject>> list_energyPoint, list_shadowPoint;  // lit, dark
    float f_lagTimeMin = 0, f_lagTimeMax = 0;                          // of one flicker
    float f_lagTimeOffOnMin = 0, f_lagTimeOffOnMax = 0;                // of the first, when it comes on
    Ref<SpriteAnimator> sprAnim_animator;                              // may be missing
    std::string str_on, str_off, str_lag;
    float f_offOnTimeMin = 0, f_offOnTimeMax = 0;  // until it is on

    void SetState(CURRENT_STATE state);
    void Switch(CURRENT_STATE state);  // unless it is so already
    CURRENT_STATE GetState() const { return enum_myState; }

    void CheckContent(Reading& reading) const override;
    void Started() override { v2_groundReference = GetTransformPosition(); }
    void Frame() override;
    DESCRIBED

private:
    void Show(bool lit);
    void Flicker();

    CURRENT_STATE enum_myState = ON;
    float f_currentLagOffTime = 0, f_currentLagTime = 0;
    bool showsLit_ = true;
};
