/*
 * Turns parts of textures into quads whose corners are fully worked out. A place is first moved by
 * `between`, then either put on whole pixels or, when it is turned or scaled, marked for
 * filtering. If a clip area is set, the quad is cut to it before it joins the list, and is left
 * out when nothing remains. The pixel grid is asked of Painter while adding, so the positions suit
 * the frame size of that moment.
 */
#include "engine/render/QuadList.h"

#include "engine/render/Painter.h"

// Red ends up in the lowest byte and alpha in the highest. Parts outside 0 to 1 are clamped first,
// so none spills into its neighbour; adding a half rounds, so 0.5 becomes 128.
static uint32_t Pack(Color color) {
    auto byte = [](float part) { return uint32_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

// True when pictures can be put there without being turned or scaled; the place is then on whole pixels.
bool QuadList::PutOnWholePixels(Affine& at) const {
    // Mirrored pictures pass too, since -1 is as good as 1 here. When this returns false, the
    // place is left as it was.
    if (at.alongX.y != 0 || at.alongY.x != 0 || std::abs(at.alongX.x) != 1 || std::abs(at.alongY.y) != 1)
        return false;
    const float fine = Painter::PixelsPerUnit();
    at.origin = {ToWholePixel(at.origin.x + shift, fine), ToWholePixel(at.origin.y, fine)};
    return true;
}

// Its edges take on something of what is clear beside it, so it covers no longer all.
static void Smoothen(Surface& surface) {
    surface.smooth = surface.texture != nullptr;
    if (surface.blend == Blend::Opaque) surface.blend = Blend::Normal;
}

void QuadList::Add(const Surface& surface, const Affine& place, const Rect& area, const Rect& pixels,
                   Color color, Color flash) {
    Quad quad{surface, {}};
    Affine at = between * place;
    if (!PutOnWholePixels(at)) Smoothen(quad.surface);

    // Pixels are divided by the texture's size: in one 256 wide, pixel 64 lies at 0.25. Without a
    // texture the divisor is 1, which leaves the empty `pixels` harmless.
    float width = surface.texture ? float(surface.texture->Width()) : 1;
    float height = surface.texture ? float(surface.texture->Height()) : 1;
    Vector2 low{pixels.left / width, pixels.bottom / height}, high{pixels.right / width, pixels.top / height};
    uint32_t tint = Pack(color), over = Pack(flash);
    quad.corners[0] = {at * Vector2{area.left, area.bottom}, {low.x, low.y}, tint, over};
    quad.corners[1] = {at * Vector2{area.right, area.bottom}, {high.x, low.y}, tint, over};
    quad.corners[2] = {at * Vector2{area.right, area.top}, {high.x, high.y}, tint, over};
    quad.corners[3] = {at * Vector2{area.left, area.top}, {low.x, high.y}, tint, over};
    Add(quad);
}

void QuadList::Add(const QuadList& others, const Affine& place) {
    Affine at = between * place;
    // The place is put on the pixels once for the whole picture, not for each quad, so the parts
    // keep their distances to each other.
    bool crisp = PutOnWholePixels(at);
    // Each quad is copied, so `others` stays unchanged and can be laid down again elsewhere.
    for (Quad quad : others.quads) {
        if (!crisp) Smoothen(quad.surface);
        for (Corner& corner : quad.corners) corner.place = at * corner.place;
        Add(quad);
    }
}

// `from` has to be the length of `quads` noted beforehand, not a count of calls, since quads that
// were clipped away never got into the list.
void QuadList::TintFeet(size_t from, Color color) {
    for (size_t i = from; i < quads.size(); ++i)
        quads[i].corners[0].color = quads[i].corners[1].color = Pack(color);
}

void QuadList::AddPlain(const Affine& place, const Rect& area, Color color, Blend blend) {
    Add({nullptr, nullptr, blend}, place, area, {}, color);
}

// Only for upright quads, which is what stands in scroll areas.
bool QuadList::Clip(Quad& quad) const {
    // `low` and `high` are copies, because cut() overwrites the corners while it still reads from
    // these two.
    Corner *c = quad.corners, low = c[0], high = c[2];
    // In a mirrored picture the first corner isn't the lower left one. Place and texture are
    // swapped together, so the picture stays mirrored.
    if (low.place.x > high.place.x) {
        std::swap(low.place.x, high.place.x);
        std::swap(low.texture.x, high.texture.x);
    }
    if (low.place.y > high.place.y) {
        std::swap(low.place.y, high.place.y);
        std::swap(low.texture.y, high.texture.y);
    }
    Rect seen{std::max(low.place.x, clip_.left), std::max(low.place.y, clip_.bottom),
              std::min(high.place.x, clip_.right), std::min(high.place.y, clip_.top)};
    // A quad that only touches the edge is dropped as well. What gets past here has some width and
    // height, so at() never divides by zero.
    if (seen.left >= seen.right || seen.bottom >= seen.top) return false;
    // The texture is cut in the same proportion as the place: a quad from 0 to 10 that shows 0 to
    // 1 of its texture has 0.4 at x = 4.
    auto at = [](float from, float to, float a, float b, float x) {
        return a + (b - a) * (x - from) / (to - from);
    };
    auto cut = [&](Corner& corner, float x, float y) {
        corner.place = {x, y};
        corner.texture = {at(low.place.x, high.place.x, low.texture.x, high.texture.x, x),
                          at(low.place.y, high.place.y, low.texture.y, high.texture.y, y)};
    };
    cut(c[0], seen.left, seen.bottom);
    cut(c[1], seen.right, seen.bottom);
    cut(c[2], seen.right, seen.top);
    cut(c[3], seen.left, seen.top);
    return true;
}
