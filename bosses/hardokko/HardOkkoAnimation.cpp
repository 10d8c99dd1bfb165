/*
 * Picks the clip that fits the boss's state and keeps his two effects in line with him. ShowState
 * reads state and facing from the controller, while the controller switches the effects on and
 * off. Several states end when their clip ends, so the choice of clip also times the fight.
 */
#include "bosses/hardokko/HardOkkoAnimation.h"

#include "bosses/hardokko/HardOkkoController.h"

DESCRIBE(HardOkkoAnimation, StageBossAnimation,
         FIELDS(str_idle, str_walk, str_bathPreparation, str_bathInAction, str_bathFull, str_stunInitial,
                str_stun, str_recovery, str_death, animator_stars, animator_death),
         METHODS())

void HardOkkoAnimation::CheckContent(Reading& reading) const {
    CheckClips(reading, {str_idle, str_walk, str_bathPreparation, str_bathInAction, str_bathFull,
                         str_stunInitial, str_stun, str_recovery, str_death});
}

void HardOkkoAnimation::ShowState() {
    const auto& boss = Shown<HardOkkoController>();
    // Compared and stored in whatever state he is, so that a turn made before a walk doesn't count
    // as a turn within it.
    const bool hasTurned = boss.b_right != facedRight_;
    facedRight_ = boss.b_right;
    switch (boss.GetPlayerState()) {
        using enum HardOkkoState;
        case IDLE:
            return Repeat(str_idle);
        case WALK:  // his bow wave has to build up anew, so that it doesn't leap at who follows him
            return hasTurned ? Restart(str_walk) : Repeat(str_walk);
        case STUN_INITIAL:
            // The end of this clip takes the controller on to STUN, where the stun time starts.
            // The preparation, rainbow, full bath, recovery and death clips move him on in the
            // same way.
            return Hold(str_stunInitial);
        case STUN:
            return Repeat(str_stun);
        case DEAD_TIME:
            return Hold(str_death);
        case BATHING_PREPARING:
            return Hold(str_bathPreparation);
        case BATHING_RAINBOW:
            return Hold(str_bathInAction);
        case BATHING_FULL:
            return Hold(str_bathFull);
        case RECOVERY:
            return Hold(str_recovery);
        case RECEIVE_DAMAGE:
        case ATTACK:
            return;  // their clips are running
    }
}

void HardOkkoAnimation::EnableStarsParticle(bool enable) {
    if (animator_stars) animator_stars->Host().SetActive(enable);
}

void HardOkkoAnimation::EnableDeathParticle(bool enable) {
    if (animator_death) animator_death->Host().SetActive(enable);
}

void HardOkkoAnimation::UpdateAnimation() {
    StageBossAnimation::UpdateAnimation();
    // The effects run on animators of their own and would go on circling while the boss stands
    // still.
    for (SpriteAnimator* effect : {animator_stars.Get(), animator_death.Get()})
        if (effect) effect->paused = b_pausedAnimation || StageBoss::StandsStill();
}

void HardOkkoAnimation::MakeLayerSorting() {
    StageBossAnimation::MakeLayerSorting();
    for (const SpriteAnimator* effect : {animator_stars.Get(), animator_death.Get()})
        if (Sprite* sprite = effect ? effect->GetSprite() : nullptr; sprite && spr_base) {
            sprite->sortingLayer = spr_base->sortingLayer;
            // Same layer, one step in front of him: with his sprite at 12 the effects are at 13.
            sprite->order = spr_base->order + 1;
        }
}
