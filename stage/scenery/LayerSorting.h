// Who stands nearer is drawn over who stands farther back.
#pragma once

#include "engine/render/Renderer.h"

class LayerSorting : public Component {
public:
    Ref<Renderer> spr_sprite, plain_sprite;
    Ref<SceneObject> trans_transformBase;  // its height decides
    float f_startPositionBase = 5;         // where the order is 0
    float f_layerStep = 0.2f;
    int i_layerBonus = 0, i_multiplyBonus = 1;
    bool b_inverseValue = false;
    bool b_updateLayer = false;  // the base moves

    // Fighters and bosses invert it: the lower, the nearer.
    static int CalculateOrderInLayer(float yPositon, float initialYPosition, float layerStep,
                                     int multiplyLayerBonus, int layerBonus, bool inverseValue);

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    void Sort();

    float m_lastY = 0;
};
