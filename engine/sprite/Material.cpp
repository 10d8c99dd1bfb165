#include "engine/sprite/Material.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"

DESCRIBE_RECORD(Material, palette, color, blend, renderQueue)

std::shared_ptr<const Material> Material::Load(const std::string& name) {
    std::string file = "materials/" + name;
    if (!Content::HasData(file)) return nullptr;
    auto material = std::make_shared<Material>();
    Reading reading{file, name, nullptr, nullptr, {}};
    Reader<Material>::Read(*material, Node(Content::Data(file), reading));
    reading.ThrowMistakes();
    return material;
}
