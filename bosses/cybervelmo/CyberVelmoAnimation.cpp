/*
 * Chooses Volto-9's clip from the state of his controller. Standing, walking, stun and stagger
 * repeat their clips, while death, charge and both halves of a teleport hold theirs.
 */
#include "bosses/cybervelmo/CyberVelmoAnimation.h"

#include "bosses/cybervelmo/CyberVelmoController.h"

DESCRIBE(CyberVelmoAnimation, StageBossAnimation,
         FIELDS(str_idle, str_walk, str_hit, str_stun, str_dead, str_teleportingStart, str_teleportinEnd,
                str_charge),
         METHODS())

void CyberVelmoAnimation::CheckContent(Reading& reading) const {
    // A new clip has to be named here as well as in FIELDS, or its absence from the content goes
    // unnoticed.
    CheckClips(reading, {str_idle, str_walk, str_hit, str_stun, str_dead, str_teleportingStart,
                         str_teleportinEnd, str_charge});
}

void CyberVelmoAnimation::ShowState() {
    switch (Shown<CyberVelmoController>().GetPlayerState()) {
        using enum CyberVelmoState;
        case IDLE:
            return Repeat(str_idle);
        case WALK:
            return Repeat(str_walk);
        case STUN:
            return Repeat(str_stun);
        case RECEIVE_DAMAGE:
            return Repeat(str_hit);
        case DEAD_TIME:
            return Hold(str_dead);
        case CHARGE:
            return Hold(str_charge);
        case TELEPORTING_START:
            return Hold(str_teleportingStart);
        case TELEPORTING_END:
            return Hold(str_teleportinEnd);
        // The clip that is already showing is left alone, for an idle clip here would replace that
        // of the attack.
        case ATTACK:
            return;
    }
}
