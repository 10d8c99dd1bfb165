// Pictures that a loading screen may show, each loaded when it is asked for.
#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/SpriteCollection.h"

class LoadingArtList : public Component {
public:
    std::vector<std::string> imagePath;  // below "LoadingImages/"

    std::shared_ptr<SpriteCollection> LoadImageAt(int i) const;  // null for none
    DESCRIBED
};
