/*
 * Shows a giant made of a body, a head and two hands, each with its own animator. ShowState picks
 * a clip name by his state and action, and PlayFromStart plays it on all four, so that they move
 * as one. Created fetches the sprites of the parts that CheckContent asks for. UpdateAnimation
 * then hands the body's pause on and sees to halo and signs, while MakeLayerSorting settles which
 * part covers which.
 */
#include "bosses/giant/BigBossAnimation.h"

#include "bosses/giant/BigBossController.h"
#include "stage/scenery/LayerSorting.h"

DESCRIBE(BigBossAnimation, StageBossAnimation,
         FIELDS(str_idle, str_walk, str_grabSearch, str_grabStart, str_grabRecovery, str_deadStart,
                str_deadLoop, str_hide, str_intro, str_jokenpo, str_jokenpoPaper, str_jokenpoRock,
                str_jokenpoScissors, str_punchSimpleLoop, str_punchSimpleRecovery, str_punchDoubleLoop,
                str_punchDoubleRecovery, str_specialStart, str_specialLoop, animator_sprAnimatorLeftHand,
                animator_sprAnimatorRightHand, animator_sprAnimatorHead, animator_gem, animator_charge,
                i_leftHandBackgroundLayer, i_leftHandPlayerLayer, i_rightHandBackgroundLayer,
                i_rightHandPlayerLayer, i_headBackgroundLayer, i_headPlayerLayer, str_smokeFront,
                str_smokeBack, animator_leftSmokeFront, animator_leftSmokeBack, animator_rightSmokeFront,
                animator_rightSmokeBack, leftSign, rightSign, halo, bursting),
         METHODS())

std::array<SpriteAnimator*, 3> BigBossAnimation::Parts() const {
    return {animator_sprAnimatorHead.Get(), animator_sprAnimatorLeftHand.Get(),
            animator_sprAnimatorRightHand.Get()};
}

void BigBossAnimation::CheckContent(Reading& reading) const {
    if (std::ranges::count(Parts(), nullptr) > 0 || !animator_sprAnimatorBase || !animator_gem ||
        !animator_charge) {
        reading.Mistake("one of his parts is missing");
        // The checks below ask the parts themselves, so nothing more can be looked at without
        // them.
        return;
    }
    for (const std::string& clip :
         {str_idle, str_walk, str_grabSearch, str_grabStart, str_grabRecovery, str_deadStart, str_deadLoop,
          str_hide, str_intro, str_jokenpo, str_jokenpoPaper, str_jokenpoRock, str_jokenpoScissors,
          str_punchSimpleLoop, str_punchSimpleRecovery, str_punchDoubleLoop, str_punchDoubleRecovery,
          str_specialStart, str_specialLoop}) {
        CheckClips(reading, {clip});
        // One name is played on body, head and hands alike, so each of their sheets must have it.
        for (const SpriteAnimator* part : Parts()) part->CheckClip(reading, clip);
    }
}

void BigBossAnimation::Created() {
    StageBossAnimation::Created();
    spr_leftHand = animator_sprAnimatorLeftHand->Get<Sprite>();
    spr_rightHand = animator_sprAnimatorRightHand->Get<Sprite>();
    spr_head = animator_sprAnimatorHead->Get<Sprite>();
    spr_gem = animator_gem->Get<Sprite>();
    spr_charge = animator_charge->Get<Sprite>();
    // Commands can stand on the frames of head and hands too; they are passed on with the part's
    // own animator and clip.
    for (SpriteAnimator* part : Parts())
        part->FRAME_EVENT.Add(*this, [this](SpriteAnimator& animator, const SheetClip& clip, int step) {
            ActionAnimationEventTriggered(animator, clip, step);
        });
}

// ---- Playing

void BigBossAnimation::UpdateAnimation() {
    StageBossAnimation::UpdateAnimation();
    // The base class has settled the pause on the body's animator; the parts copy it from there.
    PauseParts(animator_sprAnimatorBase->paused);
    if (!animator_sprAnimatorBase->paused) TurnHalo();
    ShowSigns();
}

void BigBossAnimation::PauseAnimation(bool pause) {
    StageBossAnimation::PauseAnimation(pause);
    PauseParts(pause);
}

void BigBossAnimation::PauseParts(bool pause) {
    for (SpriteAnimator* part : Parts()) part->paused = pause;
    // Null is asked for here because smoke and signs may be missing, while CheckContent insists on
    // the parts above.
    for (const auto* effect :
         {&animator_gem, &animator_charge, &animator_leftSmokeFront, &animator_leftSmokeBack,
          &animator_rightSmokeFront, &animator_rightSmokeBack, &leftSign, &rightSign})
        if (*effect) (*effect)->paused = pause;
}

void BigBossAnimation::PlayFromStart(const std::string& clip) {
    StageBossAnimation::PlayFromStart(clip);
    // Begin comes here for a fresh start, so a clip that begins again starts over on head and
    // hands too.
    for (SpriteAnimator* part : Parts()) part->Play(clip);
}

void BigBossAnimation::TurnHalo() {
    constexpr float CALM = 9, CHARGING = 150;  // degrees a second
    if (!halo || !bursting) return;
    const auto& giant = Shown<BigBossController>();
    // A full turn takes 40 seconds at 9 degrees a second and 2.4 at 150. The fmod below keeps the
    // angle under 360: 359 and 2 more give 1.
    const float speed = giant.IsIn(BigBossState::SPECIAL) ? CHARGING : CALM;
    halo->SetRotation(std::fmod(halo->Rotation() + speed * Clock::Delta(), 360.f));
    // Switching the halo off makes the change happen once: in the next frame it is no longer
    // active and the method ends here.
    if (!giant.IsDying() || !halo->IsActiveSelf()) return;
    halo->SetActive(false);
    bursting->SetActive(true);
}

void BigBossAnimation::ShowSigns() {
    if (!leftSign || !rightSign) return;
    const auto& giant = Shown<BigBossController>();
    const bool areBothOpen =
        giant.Does(BigBossAction::SPECIAL_LOOP) || giant.IsIn(BigBossState::PUNCH_DOUBLE_LOOP);
    // Both signs are set anew on every call, so they vanish with the state. The simple punch shows
    // the right one, the double punch and the special's loop show both.
    leftSign->GetSprite()->visible = areBothOpen;
    rightSign->GetSprite()->visible = areBothOpen || giant.IsIn(BigBossState::PUNCH_SIMPLE_LOOP);
}

void BigBossAnimation::ShowState() {
    const auto& giant = Shown<BigBossController>();
    switch (giant.GetPlayerState()) {
        using enum BigBossState;
        case IDLE:
            return Repeat(str_idle);
        case WALK:
            // By Repeat and not by Walk, which changes the speed of the body's animator alone and
            // would bring head and hands out of step.
            return Repeat(str_walk);
        case DEAD_START:
            return Hold(str_deadStart);
        case DEAD_LOOP:
            return Repeat(str_deadLoop);
        case HIDE:
            return Hold(str_hide);
        case INTRO:
            return Hold(str_intro);
        case JOKENPO:
            return ShowDuel();
        case GRAB:
            // As with SPECIAL below, one state has two clips: the action tells the opening, held
            // on its last frame, from the loop.
            return giant.Does(BigBossAction::GRAB_START) ? Hold(str_grabStart) : Repeat(str_grabSearch);
        case GRAB_RECOVERY:
            return Hold(str_grabRecovery);
        case PUNCH_SIMPLE_LOOP:
            return Hold(str_punchSimpleLoop);
        case PUNCH_SIMPLE_RECOVERY:
            return Hold(str_punchSimpleRecovery);
        case PUNCH_DOUBLE_LOOP:
            return Hold(str_punchDoubleLoop);
        case PUNCH_DOUBLE_RECOVERY:
            return Hold(str_punchDoubleRecovery);
        case SPECIAL:
            return giant.Does(BigBossAction::SPECIAL_START) ? Hold(str_specialStart)
                                                            : Repeat(str_specialLoop);
        case ATTACK:
            return;
    }
}

void BigBossAnimation::ShowDuel() {
    const auto& giant = Shown<BigBossController>();
    // While none of the three actions runs, the clip of the duel itself shows.
    Hold(giant.Does(BigBossAction::JOKENPO_PAPER)      ? str_jokenpoPaper
         : giant.Does(BigBossAction::JOKENPO_ROCK)     ? str_jokenpoRock
         : giant.Does(BigBossAction::JOKENPO_SCISSORS) ? str_jokenpoScissors
                                                       : str_jokenpo);
}

// ---- What is drawn over what

void BigBossAnimation::MakeLayerSorting() {
    const auto& giant = Shown<BigBossController>();
    auto sort = [&](Sprite& part, const SceneObject* ground, int inBackground, int amongPlayers) {
        // A hand whose ground object is active is sorted by that object's y. Otherwise the part
        // takes one of two fixed orders, by whether its sprite is on the background layer.
        if (ground && ground->IsActiveSelf())
            part.order =
                LayerSorting::CalculateOrderInLayer(ground->Position().y, f_sortingLayerStartPositionBase,
                                                    f_sortingLayerSteps, 1, 0, /*inverseValue=*/true);
        else
            part.order = part.sortingLayer == giant.str_backgroundLayer ? inBackground : amongPlayers;
    };
    sort(*spr_leftHand, giant.go_leftHandGroundRef.Get(), i_leftHandBackgroundLayer, i_leftHandPlayerLayer);
    sort(*spr_rightHand, giant.go_rightHandGroundRef.Get(), i_rightHandBackgroundLayer,
         i_rightHandPlayerLayer);
    sort(*spr_head, nullptr, i_headBackgroundLayer, i_headPlayerLayer);
    // Must come after the head is sorted: with the head at 10 the gem gets 11 and the charge 12,
    // on the head's layer.
    spr_gem->sortingLayer = spr_charge->sortingLayer = spr_head->sortingLayer;
    spr_gem->order = spr_head->order + 1;
    spr_charge->order = spr_gem->order + 1;
}
