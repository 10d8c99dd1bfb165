// Shows a part of the world. The screen is 1280 by 720 pixels, 3 of them to a world unit at zoom 1.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/render/QuadList.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Track.h"

class Camera : public Component {
public:
    float zoom = 1;
    int depth = 0;                               // a higher one draws over the others
    std::vector<std::string> layers{"Default"};  // of the objects that it sees
    bool clears = false;
    Color background{0, 0, 0, 1};
    float colorfulness = 1;                // 0: black and white
    Color grading{1, 1, 1, 1};             // multiplied over all that it has drawn
    std::shared_ptr<RenderTarget> target;  // none: the screen

    static Camera* Main();  // the one that sees the Default layer
    static Camera* For(const SceneObject& object);
    static void DrawAll(bool paints = true);  // once for each frame of the game
    // Another picture for a fast monitor: everything has gone this share of its way from the frame before.
    static void DrawBetween(float share);

    Rect ScreenRect() const;                      // the visible part of the world
    Vector2 ToWorld(Vector2 screenPixels) const;  // from the upper left of the screen
    Vector2 ToScreen(Vector2 world) const;
    bool Sees(const SceneObject& object) const;

    void Enabled() override;
    void Disabled() override;
    DESCRIBED

private:
    static Rect RectAround(Vector2 centre, float zoom, float pixelsPerUnit);
    void Draw(bool paints, float share);
    static void DrawEach(bool paints, float share);

    Track track_;
};
