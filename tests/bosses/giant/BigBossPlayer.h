// Goes for the giant's fingers, steps out from under one fist, jumps the quake of both, and keeps before his
// grab. A pair lets his first grab and his first super come, to see what they are.
#pragma once

#include "bosses/giant/BigBossController.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"
#include "tests/support/BossPlayer.h"

class BigBossPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    static constexpr float HANDS_LANE = 46, FRONT_LANE = 20;

    void Think() override {
        const auto& giant = static_cast<BigBossController&>(*boss);
        const float x = giant.v2_groundReference.x;
        const bool isPair = StageController::Instance->players.size() > 1;
        hasBeenGrabbed |= giant.Does(BigBossAction::GRAB_HIT) || Saw("GRAB_RECOVERY");
        hasFeltSuper |= giant.Does(BigBossAction::SPECIAL_EXECUTE);
        if (!Saw("PUNCH_DOUBLE")) sawFistsRise = time;

        if (Saw("PUNCH_DOUBLE")) {
            JumpTheQuake();
        } else if (Saw("PUNCH_SIMPLE")) {
            WalkTo({x + 14, HANDS_LANE});
        } else if (Saw("GRAB")) {
            WalkTo({me->v2_groundReference.x, isPair && !hasBeenGrabbed ? HANDS_LANE : FRONT_LANE});
        } else if (Saw("SPECIAL")) {
            if (!isPair || hasFeltSuper) StrikeHand(giant);
        } else if (FightEscort()) {
            return;
        } else if (Saw("JOKENPO") || Saw("SPAWN") || Saw("PUNCH_SIMPLE_LOOP") || Saw("PUNCH_DOUBLE_LOOP")) {
            StrikeHand(giant);
        } else if (const Wave* roof = giant.wave_myWave.Get()) {
            WalkTo({(roof->GetLeftLimit() + roof->GetRightLimit()) / 2 + 8 * float(seat), HANDS_LANE});
        }
    }

    void JumpTheQuake() {
        constexpr float TAKE_OFF = 0.98f;
        WalkTo({me->v2_groundReference.x, FRONT_LANE});
        if (const float waited = time - sawFistsRise; waited > TAKE_OFF && waited < TAKE_OFF + 0.1f)
            Tap(INPUT_TYPE::JUMP);
    }

    void StrikeHand(const BigBossController& giant) {
        constexpr float REACH = 56, BEFORE_IT = 33;
        const float way = giant.go_rightHandGroundRef->Position().x - me->v2_groundReference.x;
        const bool isThere = std::abs(way) < REACH && (way > 0) == me->b_right;
        const float depth = me->v2_groundReference.y;
        if (!isThere) Hold(way > 0 ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT);
        if (depth < BEFORE_IT) Hold(INPUT_TYPE::UP);
        if (depth > HANDS_LANE + 8) Hold(INPUT_TYPE::DOWN);
        if (isThere && depth >= BEFORE_IT && depth <= HANDS_LANE + 8) Tap(INPUT_TYPE::PUNCH);
    }

    float sawFistsRise = 0;
    bool hasBeenGrabbed = false, hasFeltSuper = false;
};
