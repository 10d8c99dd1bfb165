/*
 * Chooses the clip to show from the controller's state, action and flags, without changing any of
 * them. Preparing a jump, recovering from a kick and dying on the ground are ended by the
 * controller's AnimationCompleted, so their clips must come to an end.
 */
#include "bosses/srwilmaro/SrWilmaroAnimation.h"

#include "bosses/srwilmaro/SrWilmaroController.h"

DESCRIBE(SrWilmaroAnimation, StageBossAnimation,
         FIELDS(str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne,
                str_punchGlitch, str_airKickRecovery, str_airKickExhausted, str_hitGlitch, str_deadAir,
                str_dead),
         METHODS())

void SrWilmaroAnimation::CheckContent(Reading& reading) const {
    CheckClips(reading, {str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne,
                         str_punchGlitch, str_airKickRecovery, str_airKickExhausted, str_hitGlitch,
                         str_deadAir, str_dead});
}

void SrWilmaroAnimation::ShowState() {
    const auto& boss = Shown<SrWilmaroController>();
    if (boss.GetInPrepareToJumpState()) return Hold(str_prepareToJump);
    switch (boss.GetPlayerState()) {
        using enum SrWilmaroState;
        case IDLE:
            // Between the end of the preparing clip and the take-off he is still IDLE with JUMP as
            // his action, so the preparing clip is held and the idle one doesn't flash up.
            if (boss.Does(SrWilmaroAction::JUMP)) return Hold(boss.b_inAir ? str_jump : str_prepareToJump);
            return Repeat(str_idle);
        case WALK:
            return Walk(boss.b_inWalkBack ? str_walkBack : str_walk,
                        boss.GetCurrentSetup()->v2_walkingSpeed.x);
        case JUMP:
            return Hold(boss.GetInAirborneState() ? str_jumpAirborne : str_jump);
        case GLITCH:
            return Repeat(str_punchGlitch);
        case KICK_RECOVERY:
            return Hold(str_airKickRecovery);
        case EXHAUSTED:
            return Repeat(str_airKickExhausted);
        case RECEIVE_DAMAGE:
            return Repeat(str_hitGlitch);
        case DEAD_TIME:
            // Killed in the air, he repeats the falling clip until he lands; only then does
            // str_dead start, whose end finishes the death.
            return boss.b_inAir ? Repeat(str_deadAir) : Hold(str_dead);
    }
}
