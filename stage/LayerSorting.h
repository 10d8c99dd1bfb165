// Who stands nearer is drawn over who stands farther back.
#pragma once

namespace LayerSorting {
int CalculateOrderInLayer(float yPositon, float initialYPosition, float layerStep, int multiplyLayerBonus,
                          int layerBonus, bool inverseValue);
}
