/*
 * Keeps the list of enabled renderers and works out the number by which layer and order are
 * compared.
 */
#include "engine/render/Renderer.h"

#include <algorithm>

#include "engine/object/Read.h"

DESCRIBE(Renderer, Component, FIELDS(sortingLayer, order, visible), METHODS())

static std::vector<std::string> layers{"Default"};
static std::vector<Renderer*> all;
static long lastAge = 0;

void Renderer::SetSortingLayers(std::vector<std::string> names) { layers = std::move(names); }
const std::vector<Renderer*>& Renderer::All() { return all; }

void Renderer::Enabled() {
    // The age is given once, so a renderer that is disabled and enabled again keeps its rank among
    // equals.
    if (!age_) age_ = ++lastAge;
    // Starting the track anew keeps it from being shown on the way from where it was before.
    track_.Begin();
    all.push_back(this);
}
void Renderer::Disabled() { std::erase(all, this); }

static long LayerOf(const std::string& name) {
    // An unknown name gives the number of layers, which is what CheckContent() looks for.
    return std::find(layers.begin(), layers.end(), name) - layers.begin();
}

void Renderer::CheckContent(Reading& reading) const {
    if (LayerOf(sortingLayer) == long(layers.size()))
        reading.Mistake("there is no sorting layer \"" + sortingLayer + "\"");
}

// The layer fills the upper 32 bits, so it outweighs any order. Adding 1 << 30 keeps negative
// orders from going below zero: -5 becomes 1073741819. Orders must stay from -(1 << 30) to (1 <<
// 30) - 1.
long Renderer::SortingKey() const { return LayerOf(sortingLayer) << 32 | long(order + (1 << 30)); }
