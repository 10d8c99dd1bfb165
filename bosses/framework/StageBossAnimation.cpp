/*
 * Keeps a boss's sprites in step with his state. UpdateAnimation settles the pause, lets
 * ChooseClip pick an attack's or a state's clip, runs the base class and fades the flash. Hold,
 * Repeat and Walk go through Begin when a clip must start anew; begunBy_ and isEndTold_ then
 * decide whether AnimationCompleted passes its end on.
 */
#include "bosses/framework/StageBossAnimation.h"

#include "bosses/framework/StageBoss.h"

DESCRIBE(StageBossAnimation, PlayerAnimation, FIELDS(), METHODS())

void StageBossAnimation::CheckClips(Reading& reading, std::initializer_list<std::string> clips) const {
    if (!animator_sprAnimatorBase) return;
    for (const std::string& clip : clips) animator_sprAnimatorBase->CheckClip(reading, clip);
}

void StageBossAnimation::UpdateAnimation() {
    const bool paused = b_pausedAnimation || StageBoss::StandsStill();
    for (SpriteAnimator* layer : {animator_sprAnimatorBase.Get(), animator_sprAnimatorFront.Get()})
        if (layer) layer->paused = paused;
    // With b_specialIgnoreForEffect set, the element's animator runs on while the body stands
    // still.
    if (animator_sprAnimatorElement)
        animator_sprAnimatorElement->paused = paused && !b_specialIgnoreForEffect;
    if (paused || !playerController_player || !spr_base) return;

    ChooseClip();
    PlayerAnimation::UpdateAnimation();
    ChooseClip();  // for what has come of the clip's end

    const Vector2 size = spr_base->Host().LocalScale();
    v3_scaleFactorFromPlayer = {size.x * spr_base->scale.x, size.y * spr_base->scale.y};
    ChangePlayerOrientation();
    if (shadow_Shadow) shadow_Shadow->UpdateShadow();
    FadeFlash();
}

// ---- Which clip plays

void StageBossAnimation::ChooseClip() {
    if (playerController_player->b_attackInAction) return ShowAttack();
    // The attack is over but its clip may still run; disowning it keeps AnimationCompleted from
    // reporting an end that belongs to no one.
    if (begunBy_ == BegunBy::Attack) begunBy_ = BegunBy::NobodyNow;
    ShowState();
}

void StageBossAnimation::StateChanged() {
    if (begunBy_ == BegunBy::State) begunBy_ = BegunBy::NobodyNow;
}

bool StageBossAnimation::Shows(const std::string& clip) const {
    const SheetClip* shown = animator_sprAnimatorBase->CurrentClip();
    return shown && shown->name == clip;
}

void StageBossAnimation::Begin(const std::string& clip, BegunBy by) {
    if (clip.empty()) return;
    begunBy_ = by;
    isEndTold_ = false;
    animator_sprAnimatorBase->speed = 1;
    PlayFromStart(clip);
}

void StageBossAnimation::PlayAttack(const std::string& clip) { Begin(clip, BegunBy::Attack); }
void StageBossAnimation::Restart(const std::string& clip) { Begin(clip, BegunBy::State); }

// States that share a clip take it over from each other while it runs.
void StageBossAnimation::Hold(const std::string& clip) {
    // A clip that nobody owns and that has run out is played anew; one still running is adopted
    // below, without a jump back to frame 0.
    const bool isLeftOver = begunBy_ == BegunBy::NobodyNow && animator_sprAnimatorBase->HasCompleted();
    if (!Shows(clip) || isLeftOver)
        Restart(clip);
    else if (begunBy_ == BegunBy::NobodyNow)
        begunBy_ = BegunBy::State;
}

void StageBossAnimation::Repeat(const std::string& clip) {
    if (isEndTold_)
        Restart(clip);
    else
        Hold(clip);
}

void StageBossAnimation::Walk(const std::string& clip, float speed) {
    Repeat(clip);
    const float drawnFor = animator_sprAnimatorBase->collection->Advance(clip);
    // A clip drawn for 40 at a wanted speed of 60 plays at 1.5. Begin resets the rate to 1, so
    // this must follow Repeat.
    if (drawnFor > 0) animator_sprAnimatorBase->speed = speed / drawnFor;
}

void StageBossAnimation::AnimationCompleted() {
    if (isEndTold_ || begunBy_ == BegunBy::NobodyNow) return;
    isEndTold_ = true;
    ActionAnimationCompleted(animator_sprAnimatorBase.Get(), animator_sprAnimatorBase->CurrentClip());
}

// ---- Most blows don't stagger a boss, so he lights up by how much they hurt

void StageBossAnimation::Flash(float strength) {
    constexpr float BRIGHTEST = 0.85f;
    // A strength of 0.5 gives 0.425; 1 or more gives 0.85, which FadeFlash takes down at 7 a
    // second, so it is gone in about 0.12 seconds.
    flash_ = BRIGHTEST * std::min(strength, 1.f);
}

void StageBossAnimation::FadeFlash() {
    constexpr float SPEED = 7;
    spr_base->flash.a = flash_;
    flash_ = std::max(flash_ - SPEED * Clock::Delta(), 0.f);
}
