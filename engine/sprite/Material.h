// Another look for the pictures of a sprite collection. Content: materials/NAME.json.
#pragma once

#include <memory>
#include <string>

#include "engine/object/Read.h"
#include "engine/render/QuadList.h"

struct Material {
    static constexpr int GROUND = 2000, PICTURES = 3000;

    std::string palette;  // of the collection, in place of the one that a sprite asks for
    Color color;          // multiplied with the picture
    Blend blend = Blend::Normal;
    int renderQueue = PICTURES;  // what is baked into one picture begins with the ground

    static std::shared_ptr<const Material> Load(const std::string& name);  // null when there is none
};
DESCRIBED_RECORD(Material)
