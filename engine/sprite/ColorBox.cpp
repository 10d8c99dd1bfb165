#include "engine/sprite/ColorBox.h"

#include "engine/sprite/Sprite.h"

DESCRIBE(ColorBox, Renderer, FIELDS(size, color, blend), METHODS())

void ColorBox::Draw(QuadList& quads) const {
    Vector2 half = size / 2;
    if (color.a > 0) quads.AddPlain(Host().Place(), {-half.x, -half.y, half.x, half.y}, color, blend);
}

Rect ColorBox::Bounds() const {
    Vector2 half{size.x * Host().Scale().x / 2, size.y * Host().Scale().y / 2}, centre = Position();
    return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}
