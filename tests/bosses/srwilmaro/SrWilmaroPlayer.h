// Steps out of Mister Tilt's lane when he winds up, lures him into the air with a jump, and strikes when he
// is open.
#pragma once

#include "bosses/srwilmaro/SrWilmaroController.h"
#include "tests/support/BossPlayer.h"

class SrWilmaroPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    void Think() override {
        constexpr float REACH = 60, ABOUT_TO_THAW = 0.35f;
        const auto& tilt = static_cast<SrWilmaroController&>(*boss);
        const bool isFrozen = Saw("GLITCH") && tilt.timers.f_currentTimeToRecoveryFromGlitch > ABOUT_TO_THAW;
        if (isFrozen || Saw("EXHAUSTED")) return Strike(tilt, REACH);

        // Between two of his freezes it draws a flying kick, or after one a dash, and then lets him come.
        if (Saw("GLITCH")) hasLured = false;
        if (!hasLured && (Saw("BLITZ_PUNCH") || Saw("AIR_KICK") || Saw("KICK"))) {
            hasLured = true;
            luresDash = Saw("AIR_KICK");
        }
        const float distance = hasLured ? 70 : luresDash ? 200 : 125;
        if (!Saw("NONE") || Saw("GLITCH")) {
            LeaveLane(tilt);
            if (!hasLured) StandOff(tilt, distance);
        } else if (!hasLured && std::abs(Way().x) < distance - 45) {
            LeaveLane(tilt);
            StandOff(tilt, distance);
        } else if (std::abs(Way().x) < 130 || !FightEscort()) {
            StandOff(tilt, distance);
            EnterLane(tilt);
            if (!hasLured && !luresDash && std::abs(Way().y) < 8 && std::abs(Way().x) < 150)
                Tap(INPUT_TYPE::JUMP);
        }
    }

    bool hasLured = false, luresDash = true;
};
