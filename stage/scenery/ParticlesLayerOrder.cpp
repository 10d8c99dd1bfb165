/*
 * Sets a renderer's order once, at creation, and replaces its sorting layer only if a name is
 * given.
 */
#include "stage/scenery/ParticlesLayerOrder.h"

#include "engine/object/Read.h"

DESCRIBE(ParticlesLayerOrder, Component, FIELDS(particleSystem_system, str_layer, i_defaulOrder), METHODS())

void ParticlesLayerOrder::Created() {
    if (!particleSystem_system) return;
    particleSystem_system->order = i_defaulOrder;
    if (!str_layer.empty()) particleSystem_system->sortingLayer = str_layer;
}
