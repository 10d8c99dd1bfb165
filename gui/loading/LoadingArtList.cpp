#include "gui/loading/LoadingArtList.h"

#include "engine/object/Read.h"

DESCRIBE(LoadingArtList, Component, FIELDS(imagePath), METHODS())

std::shared_ptr<SpriteCollection> LoadingArtList::LoadImageAt(int i) const {
    if (size_t(i) >= imagePath.size()) return nullptr;
    const std::string name = "LoadingImages/" + imagePath[size_t(i)];
    return SpriteCollection::Exists(name) ? SpriteCollection::Load(name) : nullptr;
}
