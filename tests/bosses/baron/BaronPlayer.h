// Steps out of Baron Gantry's lane when he winds up, strikes from arm's length between his attacks, and stops
// when the lid comes out.
#pragma once

#include "bosses/baron/BossController.h"
#include "tests/support/BossPlayer.h"

class BaronPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

protected:
    static constexpr float REACH = 66;

    void Think() override {
        const auto& baron = static_cast<BossController&>(*boss);
        if (Saw("JUMP") || Saw("ON_TABLE")) {
            if (!FightEscort()) WalkTo({baron.go_table->Position().x - 60, 40});
        } else if (Saw("AREA_ATTACK") || Saw("AIR_COUNTER")) {
            LeaveLane(baron, 28);
            StandOff(baron, 125);
        } else if (Saw("ATTACK")) {
            if (std::abs(Way().y) >= 16 && FightEscort()) return;
            LeaveLane(baron, 18);
            if (Saw("PUNCH_1") || Saw("PUNCH_2")) StandOff(baron, Saw("PUNCH_1") ? 120 : REACH);
        } else if (Saw("BLOCK")) {
            LeaveLane(baron, 18);
            if (std::abs(Way().y) > 14) StandOff(baron, 150);
        } else if (IsInHisGrasp()) {
            LeaveLane(baron, 22);
            StandOff(baron, REACH + 12);
        } else if (Saw("RECEIVE_DAMAGE") || !FightEscort()) {
            Strike(baron, REACH);
        }
    }

private:
    bool IsInHisGrasp() {
        constexpr float HIS_GRASP = 46;
        isTooClose = std::abs(Way().x) < (isTooClose ? REACH - 6 : HIS_GRASP);
        return isTooClose && !(std::abs(Way().y) > 16 && FightEscort());
    }

    bool isTooClose = false;
};
