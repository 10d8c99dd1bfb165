// What is drawn: quads in painting order. Neighbours on the same surface go to the card together.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/object/Describe.h"
#include "engine/render/Fineness.h"
#include "engine/render/Texture.h"

enum class Blend { Normal, Add, Multiply, Opaque };
NAMED_VALUES(Blend, Normal, Add, Multiply, Opaque)

struct Surface {
    const Texture* texture = nullptr;  // none: plain colour
    const Texture* palette = nullptr;  // of an indexed texture
    Blend blend = Blend::Normal;
    bool smooth = false;  // turned or scaled: filtered
    bool operator==(const Surface&) const = default;
};

struct Corner {
    Vector2 place;    // world
    Vector2 texture;  // 0 to 1
    uint32_t color;   // multiplied with the picture
    uint32_t flash;   // painted over it as far as its alpha says
};

struct Quad {
    Surface surface;
    Corner corners[4];  // lower left, lower right, upper right, upper left
};

class QuadList {
public:
    std::vector<Quad> quads;

    // How far the camera is drawn from where it is. What moves along the street is put on the pixels as the
    // camera sees it, or somebody who walks with the camera would tremble; what stands keeps its pixels.
    float shift = 0;
    // In a picture between two frames: moves what is added from where it is to where it is seen.
    Affine between;

    // A part of a texture, in pixels from its upper left, laid into `area` of the place's own units. A
    // picture that is neither turned nor scaled is put on the frame's whole pixels, which keeps it crisp and
    // its neighbours close.
    void Add(const Surface& surface, const Affine& place, const Rect& area, const Rect& pixels, Color color,
             Color flash = {0, 0, 0, 0});
    void AddPlain(const Affine& place, const Rect& area, Color color, Blend blend = Blend::Normal);
    // Another colour at the lower edge of what was added since there were so many.
    void TintFeet(size_t from, Color color);
    // A finished picture of many parts, laid into the place as one.
    void Add(const QuadList& others, const Affine& place);

    // Until the next call, what stands outside is cut away.
    void ClipTo(const Rect* area) {
        clipped_ = area;
        if (area) clip_ = *area;
    }

private:
    bool PutOnWholePixels(Affine& at) const;
    void Add(Quad quad) {
        if (!clipped_ || Clip(quad)) quads.push_back(quad);
    }
    bool Clip(Quad& quad) const;

    Rect clip_;
    bool clipped_ = false;
};
