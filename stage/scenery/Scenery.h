// A place as content/scenery describes it: layers of pictures and clips that pass by at their own pace. They
// lie as written when the left edge of the picture is at the scenery's own place.
#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/SpriteCollection.h"

// Content writes ["hydrant", 104, 93], and what else it sets as a fourth entry: {"turned": true}.
struct SceneryPiece {
    std::string name;  // of a clip, a frame, or a wide picture
    Vector2 place;
    bool turned = false;
    float scale = 1;
    Color color;
    int count = 1;    // a row of them ...
    float every = 0;  // ... so far apart
    float drift = 0;  // units a second; it leaves on one side of the picture and comes back on the other
};
template<>
struct Reader<SceneryPiece> {
    static void Read(SceneryPiece& piece, const Node& node);
};

struct SceneryLayer {
    std::string sortingLayer;
    int order = 0;                     // of its first piece; the others count on from there
    float parallax = 1;                // 0 stays with the camera, 1 with the street, more passes by before it
    std::vector<SceneryPiece> pieces;  // from the back to the front
};
DESCRIBED_RECORD(SceneryLayer)

class Scenery : public Component {
public:
    // Content.
    std::shared_ptr<SpriteCollection> collection;
    std::vector<SceneryLayer> layers;
    // Where a stage has several places: it is only shown while the picture reaches between these.
    float left = -1e6f, right = 1e6f;

    void Created() override;
    void Started() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

    static constexpr int ORDER = 930;  // when its layers have followed the camera

private:
    struct Drifter {
        SceneObject* object;
        float start, speed;
    };
    void Build(const SceneryLayer& layer);
    void AddMoving(const SceneryPiece& piece, Vector2 place, SceneObject& parent, const SceneryLayer& layer,
                   int order);
    std::vector<std::string> FramesOf(const SceneryPiece& piece) const;
    void Show(bool shown);

    std::vector<SceneObject*> objects_;  // by layer
    std::vector<Drifter> drifters_;
    bool isShown_ = true;
};
