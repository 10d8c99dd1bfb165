// Keeps out of Captain Suds's lane and off the marks on the floor, breaks each volley with one blow, and
// strikes when he bathes.
#pragma once

#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoController.h"
#include "stage/StageController.h"
#include "tests/support/BossPlayer.h"

class HardOkkoPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    void Think() override {
        constexpr float REACH = 66, ABOUT_TO_WAKE = 0.1f, CLEAR_OF_FLOOD = 28;
        const auto& suds = static_cast<HardOkkoController&>(*boss);
        if (Saw("BATHING_RAINBOW")) hasWatchedABath = true;
        if (Saw("ATTACK_BARRELS") && volleySince < 0) volleySince = time;
        if (Saw("WALK")) volleySince = -1;
        if (DodgeBarrels(suds)) return;

        // He is left his first two barrels, and by two players one bath.
        const bool breaksVolley =
            volleySince >= 0 && time > volleySince + 0.3f && suds.Does(Act::ATTACK_BARRELS);
        const bool spoilsBath = Saw("BATHING_PREPARING") && (hasWatchedABath || !IsInCompany());
        const bool isStunned =
            Saw("STUN_INITIAL") || suds.timers.f_currentTimeToRecoveryFromStun > ABOUT_TO_WAKE;
        if (breaksVolley || spoilsBath || isStunned) return Strike(suds, REACH);
        if (std::abs(Way().x) > 110 && FightEscort()) return;
        if (Saw("WALK") || Saw("ATTACK") || Saw("RECEIVE_DAMAGE") || Saw("STUN"))
            LeaveLane(suds, CLEAR_OF_FLOOD);
        StandOff(suds, Saw("ATTACK_BARRELS") || Saw("IDLE") ? REACH : 100);
    }

    bool DodgeBarrels(const HardOkkoController& suds) {
        for (const Ref<ExplosiveBarrel>& barrel : suds.list_explosiveBarrels) {
            const Vector2 way = WayTo(*barrel);
            const bool isNear = barrel->Position().y - barrel->v2_groundReference.y < 170;
            if (!barrel->CheckInAttack() || !isNear || std::abs(way.x) > 48 || std::abs(way.y) > 18) continue;
            LeaveLane(*barrel, 19);
            return true;
        }
        return false;
    }

    bool IsInCompany() const { return boss->GetStageController()->players.size() > 1; }

    using Act = HardOkkoAction;
    float volleySince = -1;
    bool hasWatchedABath = false;
};
