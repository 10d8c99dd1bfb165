/*
 * Describes the settings shared by all fighter animation and gives its steps empty bodies.
 * Playing, pausing and sorting change nothing, and the sorting order is 0 for every fighter.
 */
#include "core/PlayerAnimation.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"

// Covers the three sprite animators, the shadow and the sorting values; subclasses such as
// NormalPlayerAnimation name this class as their base and list only their own fields.
DESCRIBE(PlayerAnimation, Component,
         FIELDS(animator_sprAnimatorBase, animator_sprAnimatorFront, animator_sprAnimatorElement,
                shadow_Shadow, b_startLookingRight, f_sortingLayerStartPositionBase, f_sortingLayerSteps),
         METHODS())

void PlayerAnimation::PlayAnimation(const std::string&, bool, bool) {}
void PlayerAnimation::PlayAnimationWithExhibitionControll(const std::string&, bool, bool, bool, bool) {}
void PlayerAnimation::PlayAnimationFromFrame(const std::string&, int, bool) {}
void PlayerAnimation::PauseAnimation(bool) {}
// Overridden by NormalPlayerAnimation.
void PlayerAnimation::UpdateAnimation() {}
void PlayerAnimation::MakeLayerSorting() {}
int PlayerAnimation::GetPlayerSortingOrder() const { return 0; }
void PlayerAnimation::ForceSpriteBaseLayer(int) {}
void PlayerAnimation::ForceSpriteFrontLayer(int) {}
void PlayerAnimation::ChangePlayerOrientation() {}
void PlayerAnimation::ForceSpriteAnimationExibition() {}
void PlayerAnimation::ShowShadow(bool) {}
void PlayerAnimation::AkumaEffect() {}
void PlayerAnimation::AkumaEye() {}
void PlayerAnimation::Created() {}
void PlayerAnimation::Enabled() {}
void PlayerAnimation::Disabled() {}
