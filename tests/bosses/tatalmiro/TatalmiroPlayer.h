// Keeps out of Gumbo's lane and out of his shadow, draws his attacks by turns, and strikes when he is open.
#pragma once

#include "bosses/tatalmiro/TatalmiroController.h"
#include "tests/support/BossPlayer.h"

class TatalmiroPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    void Think() override {
        constexpr float REACH = 62, CLEAR_OF_THE_QUAKE = 30, ABOUT_TO_RISE = 0.25f;
        const auto& gumbo = static_cast<TatalmiroController&>(*boss);
        // The second player has yet to learn what the ring on the lawn means.
        if (seat == 1 && !hasBeenSatOn && (Saw("FALLING") || Saw("AIMING"))) return;
        hasBeenSatOn |= Saw("AREA_ATTACK_SUCCESS");

        if (Saw("FALLING") || Saw("ATTACK_AREA") || gumbo.ShakesGround())
            return LeaveLane(gumbo, CLEAR_OF_THE_QUAKE);
        const bool isOpen =
            Saw("STUN_INITIAL") || Saw("STUN") || Saw("EXHAUSTED") || Saw("EXHAUSTED_AREA_ATTACK");
        if (isOpen && !wasOpen) ++openings;
        wasOpen = isOpen;
        const bool isWinded = Saw("EXHAUSTED") || Saw("EXHAUSTED_AREA_ATTACK");
        if (isWinded && gumbo.timers.f_currentExhaustedTime < ABOUT_TO_RISE) return LeaveLane(gumbo, 16);
        if (Saw("RECOVERY")) return StandOff(gumbo, 150);
        if (isOpen || gumbo.CanBeStunned() || Saw("AREA_ATTACK_SUCCESS")) return Strike(gumbo, REACH);
        if (Saw("ATTACK_CYCLONIC")) return DodgeSpin();
        const float distance = std::array{165.f, 165.f, 105.f, 70.f}[openings % 4];
        if (Saw("ATTACK")) {
            StandOff(gumbo, distance);
            return LeaveLane(gumbo, 16);
        }
        if (Saw("CYCLONIC_WAR_CRY")) return LeaveLane(gumbo, 30);
        if ((gumbo.IsInTree() || std::abs(Way().x) > 130) && FightEscort()) return;

        StandOff(gumbo, distance);
        if (std::abs(Way().x) > distance - 50) EnterLane(gumbo);
    }

    // By the lane that he will be in when he gets here.
    void DodgeSpin() {
        const Vector2 speed = boss->v2_currentSpeed;
        const float gap = std::max(0.f, std::abs(Way().x) - 40);
        DynamicObject& ahead = spinAhead;
        ahead.v2_groundReference = boss->v2_groundReference;
        if (Way().x * speed.x < 0) ahead.v2_groundReference.y += speed.y * gap / std::abs(speed.x);
        float& lane = ahead.v2_groundReference.y;
        lane = lane > 88 ? 176 - lane : lane < 8 ? 16 - lane : lane;
        LeaveLane(ahead, 34);
    }

    DynamicObject spinAhead;
    size_t openings = 0;
    bool wasOpen = false, hasBeenSatOn = false;
};
