// Waits in the middle of the hall, steps out of Volto-9's lane when he aims, jumps over his waves, and goes
// for him when he charges. Towards the end it grows careless: it misses one charge, and strikes once when he
// isn't open.
#pragma once

#include "bosses/cybervelmo/CyberVelmoController.h"
#include "bosses/cybervelmo/CyberVelmoShots.h"
#include "engine/object/World.h"
#include "tests/support/BossPlayer.h"

class CyberVelmoPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    void Think() override {
        constexpr float REACH = 48, ABOUT_TO_WAKE = 0.6f, JUMP_AT = 64, CLEAR_OF_LASER = 26;
        const auto& volto = static_cast<CyberVelmoController&>(*boss);
        const bool isCareless = volto.f_currentLife < 0.45f * volto.f_maxLife;
        hasSeenLaser |= Saw("ATTACK_CHARGE");
        hasProvoked |= Saw("TELEPORTING_SHOT");
        stunSeen = Saw("STUN") ? stunSeen + 1 / 60.f : 0;

        if (const float wave = Nearest<WaveShot>(); wave < 2 * JUMP_AT) {
            if (wave < JUMP_AT) Tap(INPUT_TYPE::JUMP, 0.1f);
        } else if (Saw("ATTACK_CHARGE") || (Saw("CHARGE") && isCareless && !hasSeenLaser)) {
            LeaveLane(volto, CLEAR_OF_LASER);
        } else if (Saw("ATTACK_SIMPLE") || Nearest<SimpleShot>() < FAR) {
            LeaveLane(volto, 16);
        } else if (volto.IsIn(CyberVelmoState::CHARGE) && (Saw("CHARGE") || Saw("TELEPORTING_CHARGE"))) {
            Strike(volto, REACH);
        } else if (Saw("STUN")) {
            if (stunSeen < volto.GetCurrentSetup()->f_timeToRecoveryFromStun - ABOUT_TO_WAKE)
                Strike(volto, REACH);
        } else if (isCareless && !hasProvoked) {
            Strike(volto, REACH);
        } else if (!Saw("RECEIVE_DAMAGE") && !FightEscort()) {
            WalkTo({volto.go_deadSpot->Position().x + 24.f * float(seat), me->v2_groundReference.y});
        }
    }

    // Of those that are coming.
    template<class Shot>
    float Nearest() const {
        constexpr float PASSED = -20;
        float nearest = FAR;
        for (const Shot* shot : World::FindAll<Shot>())
            if (const float way = WayTo(*shot).x * (shot->b_right ? -1 : 1); way > PASSED)
                nearest = std::min(nearest, way);
        return nearest;
    }

    static constexpr float FAR = 1000;
    float stunSeen = 0;
    bool hasSeenLaser = false, hasProvoked = false;
};
