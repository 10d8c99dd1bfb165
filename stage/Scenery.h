// The street as content/scenery describes it: layers of pictures and clips that scroll at their own pace.
#pragma once

#include "engine/object/Component.h"

class Scenery : public Component {
public:
    std::string street;  // a file of content/scenery, and the sheet of the same name

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    struct Layer {
        SceneObject* object;
        std::string name;
        float parallax;  // 1 stays with the street, 0 with the camera
    };
    SceneObject& LayerFor(const std::string& name, float parallax);
    std::vector<Layer> layers_;
};
