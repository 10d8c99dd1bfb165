/*
 * Picks the clip for the boss's present state. ShowState repeats, holds or walks a clip; for some
 * states it also asks whether Pip is with him or which action he is in. Once ForceBackGround has
 * put him behind, the usual sorting must stay off while he falls.
 */
#include "bosses/espirro/EspirroAnimation.h"

#include "bosses/espirro/EspirroController.h"

DESCRIBE(EspirroAnimation, StageBossAnimation,
         FIELDS(str_idle, str_idleAlone, str_walk, str_walkBack, str_runAlone, str_blitz, str_hit, str_stun,
                str_stunFinish, str_drop, str_recovery, str_deathWalk, str_deathFalling, str_clone,
                str_backgroundLayer, i_backgroundOrder),
         METHODS())

void EspirroAnimation::CheckContent(Reading& reading) const {
    CheckClips(reading, {str_idle, str_idleAlone, str_walk, str_runAlone, str_blitz, str_hit, str_stun,
                         str_stunFinish, str_drop, str_recovery, str_deathWalk, str_deathFalling, str_clone});
}

void EspirroAnimation::ShowState() {
    const auto& boss = Shown<EspirroController>();
    switch (boss.GetPlayerState()) {
        using enum EspirroState;
        case IDLE:
        case ATTACK:
            return Repeat(boss.GetEspirroWithGasporinho() ? str_idle : str_idleAlone);
        case WALK:
            // Walking clips also get his speed over both axes: 3 across and 4 up count as 5.
            return Walk(str_walk, boss.v2_currentSpeed.Length());
        case SEARCH:
            return Walk(boss.Does(EspirroAction::RUN) ? str_runAlone : str_blitz,
                        boss.v2_currentSpeed.Length());
        case STUN:
            return Repeat(str_stun);
        case STUN_FINISH:
            return Hold(str_stunFinish);
        case RECEIVE_DAMAGE:
            return Hold(str_hit);
        case RECOVERY:
            return Hold(str_recovery);
        case DEATH_WALK:
            return Repeat(str_deathWalk);
        case DEATH_FALLING:
            return Hold(str_deathFalling);
        case DROP_GASPORINHO:
            return Hold(str_drop);
        case CLONE:
            return Repeat(str_clone);
    }
}

// Makes the same choice as ShowState does for IDLE, but starts the clip over.
void EspirroAnimation::PlayIdle() {
    Restart(Shown<EspirroController>().GetEspirroWithGasporinho() ? str_idle : str_idleAlone);
}

void EspirroAnimation::ForceBackGround() {
    if (!spr_base) return;
    spr_base->sortingLayer = str_backgroundLayer;
    spr_base->order = i_backgroundOrder;
}

// Left out during the fall, so that the layer and order from ForceBackGround aren't replaced by
// the usual ones.
void EspirroAnimation::MakeLayerSorting() {
    if (!Shown<EspirroController>().IsIn(EspirroState::DEATH_FALLING)) StageBossAnimation::MakeLayerSorting();
}
