/*
 * Turns the height of a base object into a draw order for up to two renderers, once at creation
 * and, with b_updateLayer, again whenever the height differs from the last one sorted.
 */
#include "stage/scenery/LayerSorting.h"

#include <cmath>

#include "engine/object/Read.h"

DESCRIBE(LayerSorting, Component,
         FIELDS(spr_sprite, plain_sprite, trans_transformBase, f_startPositionBase, f_layerStep, i_layerBonus,
                i_multiplyBonus, b_inverseValue, b_updateLayer),
         METHODS())

int LayerSorting::CalculateOrderInLayer(float yPositon, float initialYPosition, float layerStep,
                                        int multiplyLayerBonus, int layerBonus, bool inverseValue) {
    // Floats throughout: with more digits, some heights would fall on another step.
    float steps = std::ceil((yPositon - initialYPosition) / layerStep);
    // A layer step of 0 gives infinity or NaN, which can't go into an int; the order then rests on
    // the bonus alone.
    if (!std::isfinite(steps)) steps = 0;
    constexpr float LIMIT = 2147483520;  // the last float that an int holds
    // With start 5, step 0.2 and multiplier 1, height 4.5 gives ceil(-2.5) = -2, or 2 when
    // inverted.
    float order = std::clamp(steps * float(multiplyLayerBonus) + float(layerBonus), -LIMIT, LIMIT);
    return int(inverseValue ? -order : order);
}

void LayerSorting::Created() {
    if (trans_transformBase) Sort();
}

void LayerSorting::Frame() {
    if (b_updateLayer && trans_transformBase && trans_transformBase->Position().y != m_lastY) Sort();
}

void LayerSorting::Sort() {
    m_lastY = trans_transformBase->Position().y;
    int order = CalculateOrderInLayer(m_lastY, f_startPositionBase, f_layerStep, i_multiplyBonus,
                                      i_layerBonus, b_inverseValue);
    if (spr_sprite) spr_sprite->order = order;
    if (plain_sprite) plain_sprite->order = order;
}
