/*
 * Ties a sprite and its animator to a level object. On creation it finds both, registers with the
 * owner if asked to, and then pauses and resumes its clips on the owner's events.
 */
#include "core/object/AnimatedSpriteObject.h"

#include "engine/object/Read.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(AnimatedSpriteObject, Component, FIELDS(Owner, SetOwner, CheckGamePaused), METHODS())

void AnimatedSpriteObject::Created() {
    sprite = Get<Sprite>();
    animation = Get<SpriteAnimator>();
    if (!Owner) return;
    // This calls the owner's OnStart at once, so sprite and animation have to be found before it.
    if (SetOwner) Owner->SetAnimatedSprite(this);
    if (!CheckGamePaused) return;
    Owner->OnPause.Add<&AnimatedSpriteObject::PauseAnimation>(*this);
    Owner->OnResume.Add<&AnimatedSpriteObject::ResumeAnimation>(*this);
}

void AnimatedSpriteObject::PauseAnimation() {
    if (animation) animation->paused = true;
}
void AnimatedSpriteObject::ResumeAnimation() {
    if (animation) animation->paused = false;
}

bool AnimatedSpriteObject::TryPlayAnimation(const std::string& animationName) {
    return AuthorizeAnimation::TryPlay(animation.Get(), animationName, /*lockedAnimation=*/false);
}
