#include "stage/LayerSorting.h"

#include <cmath>

int LayerSorting::CalculateOrderInLayer(float yPositon, float initialYPosition, float layerStep,
                                        int multiplyLayerBonus, int layerBonus, bool inverseValue) {
    int order = int(std::ceil((yPositon - initialYPosition) / layerStep)) * multiplyLayerBonus + layerBonus;
    return inverseValue ? -order : order;
}
