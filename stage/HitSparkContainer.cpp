#include "stage/HitSparkContainer.h"

#include "engine/animation/StateAnimator.h"
#include "engine/sprite/Sprite.h"

DESCRIBE(HitSparkItem, Component, FIELDS(anim_animator, sprRen_sprite), METHODS())
DESCRIBE(HitSparkAnimatorReset, Component, FIELDS(), METHODS())
DESCRIBE(HitSparkContainer, Component, FIELDS(list_sparks), METHODS())

static const std::string SHOWS = "ActiveAnimation";

void HitSparkItem::PlaySpark(Vector2 position, int sortingOrder) {
    if (!anim_animator || !sprRen_sprite) return;
    sprRen_sprite->order = sortingOrder;
    SetPosition(position);
    anim_animator->Set(SHOWS, 1);
    anim_animator->Play(std::string(anim_animator->CurrentState()));
}

void HitSparkAnimatorReset::Created() {
    StateAnimator* animator = Get<StateAnimator>();
    if (!animator) return;
    animator->STATE_ENTERED.Add(*this, [](StateAnimator& entered, const std::string& state) {
        if (state != entered.states.front().name) entered.Set(SHOWS, 0);
    });
}

void HitSparkContainer::ShowHitSpark(Vector2 position, int sortingOrder) {
    constexpr float SAME_PLACE = 1e-5f;
    if (list_sparks.empty() || Distance(position, v2_lastPosition) < SAME_PLACE) return;
    v2_lastPosition = position;
    if (list_sparks[i_count]) list_sparks[i_count]->PlaySpark(position, sortingOrder);
    i_count = (i_count + 1) % list_sparks.size();
}
