/*
 * Chooses what is seen of the boss from what his controller says, and changes nothing in the
 * controller. ShowState maps his state to a clip that repeats, holds or keeps pace with his walk.
 * ShowLawn picks a second clip for the ground from his state, his action and the shaking. The two
 * run on separate animators, so the lawn can go on showing his fall whatever clip he is in
 * himself.
 */
#include "bosses/tatalmiro/TatalmiroAnimation.h"

#include "bosses/tatalmiro/TatalmiroController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(TatalmiroAnimation, StageBossAnimation,
         FIELDS(str_idle, str_walk, str_stunInitial, str_stun, str_recovery, str_dead, str_deadWithHat,
                str_prepareToClimb, str_climb, str_falling, str_exhausted, str_exhaustedAreaAttack,
                str_cyclonicWarCry, str_areaAttackSuccess, lawn, lawnMarked, lawnCracks, lawnQuakes),
         METHODS())

void TatalmiroAnimation::CheckContent(Reading& reading) const {
    // A clip name added to the class belongs in this list as well as in FIELDS, or it goes
    // unchecked.
    CheckClips(reading,
               {str_idle, str_walk, str_stunInitial, str_stun, str_recovery, str_dead, str_deadWithHat,
                str_prepareToClimb, str_climb, str_falling, str_exhausted, str_exhaustedAreaAttack,
                str_cyclonicWarCry, str_areaAttackSuccess, lawnMarked, lawnCracks, lawnQuakes});
}

void TatalmiroAnimation::UpdateAnimation() {
    StageBossAnimation::UpdateAnimation();
    // ShowLawn uses lawn without a test of its own, so the test has to stay here.
    if (lawn && playerController_player) ShowLawn();
}

void TatalmiroAnimation::ShowState() {
    const auto& boss = Shown<TatalmiroController>();
    switch (boss.GetPlayerState()) {
        using enum TatalmiroState;
        case IDLE:
            return Repeat(str_idle);
        case WALK:
            // The same speed as in the controller's Walk, haste included, so that the steps keep
            // up with the ground he covers.
            return Walk(str_walk, boss.GetCurrentSetup()->v2_walkingSpeed.x * boss.GetHaste());
        case STUN_INITIAL:
            return Hold(str_stunInitial);
        case STUN:
            return Repeat(str_stun);
        case RECOVERY:
            return Hold(str_recovery);
        case DEAD_TIME:
            return Hold(boss.GetDeadWithHat() ? str_deadWithHat : str_dead);
        // No clip is asked for, so the attack's own clip plays on. AnimationCompleted needs its
        // end to finish the attack.
        case ATTACK:
            return;
        case PREPARE_TO_CLIMB:
            return Hold(str_prepareToClimb);
        case CLIMB:
        // He hangs in the tree while he aims, so the climbing clip simply goes on.
        case AIMING:
            return Repeat(str_climb);
        case FALLING:
            return Hold(str_falling);
        case EXHAUSTED:
            return Repeat(str_exhausted);
        case EXHAUSTED_AREA_ATTACK:
            return Repeat(str_exhaustedAreaAttack);
        case AREA_ATTACK_SUCCESS:
            return Hold(str_areaAttackSuccess);
        case CYCLONIC_WAR_CRY:
            return Hold(str_cyclonicWarCry);
    }
}

void TatalmiroAnimation::ShowLawn() {
    const auto& boss = Shown<TatalmiroController>();
    // The first that holds wins: the mark while he falls, the cracks during the landing attack,
    // then the quakes as long as the ground shakes. With none of them the pointer is null, which
    // hides the sprite below.
    const std::string* clip = boss.IsIn(TatalmiroState::FALLING)        ? &lawnMarked
                              : boss.Does(TatalmiroAction::ATTACK_AREA) ? &lawnCracks
                              : boss.ShakesGround()                     ? &lawnQuakes
                                                                        : nullptr;
    lawn->paused = StageBoss::StandsStill();
    lawn->GetSprite()->visible = clip;
    if (clip) AuthorizeAnimation::TryPlay(lawn.Get(), *clip, /*lockedAnimation=*/true);
}
