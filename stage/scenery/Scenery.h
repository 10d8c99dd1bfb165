// The street as content/scenery describes it: layers of pictures and clips that pass by at their own pace.
#pragma once

#include "engine/object/Component.h"

class Scenery : public Component {
public:
    std::string street;  // a file of content/scenery, and the sheet of the same name

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    struct Layer {
        SceneObject* object;
        std::string name;
        float parallax;  // 1 stays with the street, 0 with the camera
    };
    struct Drifter {  // a cloud: leaves on one side of the screen and comes back on the other
        SceneObject* object;
        float start, speed;
    };
    Layer& LayerFor(const std::string& name, float parallax);

    std::vector<Layer> layers_;
    std::vector<Drifter> drifters_;
};
