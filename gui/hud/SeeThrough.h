// Signs that lie over the street: they turn pale while a fighter behind them would be hidden.
#pragma once

#include "engine/sprite/TextMesh.h"

class PlayerController;

namespace SeeThrough {
// The street's camera and the screen's see other parts of the world: where the screen has this place.
Vector2 OnScreen(Vector2 inStreet, const Component& sign);
void Fade(Color& sign, float opacity, float rate = 4);  // a little further in each frame
constexpr float PALE = 0.5f;
}  // namespace SeeThrough

// The hits of a seat. They are counted where the heads of those may be who jump or stand at the back.
class HitCounter : public Component {
public:
    std::array<Ref<TextMesh>, 2> texts;  // content

    void Frame() override;
    DESCRIBED

private:
    bool HidesHead(const PlayerController& fighter) const;
};
