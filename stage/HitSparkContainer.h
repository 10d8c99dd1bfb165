// The flashes of hits: a ring of them, shown in turn, so that a fight makes no objects.
#pragma once

#include "engine/object/Component.h"

class Sprite;
class StateAnimator;

class HitSparkItem : public Component {
public:
    Ref<StateAnimator> anim_animator;  // shows the spark when "ActiveAnimation" is set
    Ref<Sprite> sprRen_sprite;

    void PlaySpark(Vector2 position, int sortingOrder);
    DESCRIBED
};

// Once the spark shows, the next one needs a request of its own.
class HitSparkAnimatorReset : public Component {
public:
    void Created() override;
    DESCRIBED
};

class HitSparkContainer : public Component {
public:
    std::vector<Ref<HitSparkItem>> list_sparks;

    void ShowHitSpark(Vector2 position, int sortingOrder);  // one for each place and frame

    void Frame() override { v2_lastPosition = {}; }
    DESCRIBED

private:
    size_t i_count = 0;  // whose turn it is
    Vector2 v2_lastPosition;
};
