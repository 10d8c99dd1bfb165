// Stands in Tigro's lane until he winds up, steps out of it, and waits beside Pip for his fall. Now and then
// it kicks Pip off his back, or crowds him until he changes ends.
#pragma once

#include "bosses/espirro/EspirroGhostController.h"
#include "bosses/espirro/GasporinhoController.h"
#include "bosses/espirro/TigradaInfinityBlitz.h"
#include "tests/support/BossPlayer.h"

class EspirroPlayer : public BossPlayer {
public:
    using BossPlayer::BossPlayer;

private:
    using enum EspirroState;
    enum class Plan { Lure, KickPip, LureFromNear, Crowd };
    static constexpr float REACH = 56, CLEAR = 21;

    EspirroController& Tigro() const { return static_cast<EspirroController&>(*boss); }

    void Think() override {
        const EspirroController& tigro = Tigro();
        if (tigro.IsGhost()) return;  // the last of it, after his death
        if (wasOpen && !tigro.IsIn(STUN)) {
            plan = Plan((int(plan) + 1) % 4);
            planSince = time;
        }
        wasOpen = tigro.IsIn(STUN);
        if (time > planSince + (plan == Plan::KickPip ? 18 : 9)) plan = Plan::Lure;

        LookForDanger();
        if (me->b_inAir) return JumpKick(tigro, REACH);
        if (!IsSafe(me->v2_groundReference.y)) return GoTo(me->v2_groundReference);
        if (const EspirroController* open = WhoIsOpen(); open && IsSafe(open->v2_groundReference.y))
            return Strike(*open, REACH);
        if (!tigro.GetEspirroWithGasporinho()) return WaitBesidePip();
        if (!FightEscort()) Provoke();
    }

    void Provoke() {
        const EspirroController& tigro = Tigro();
        const Vector2 his = tigro.v2_groundReference;
        const float ahead = tigro.b_right ? 1.f : -1.f;
        const bool holdsSpot =
            IsOneOf(tigro.GetCurrentActionSpot(), EspirroSpot::IN_SPOT_LEFT, EspirroSpot::IN_SPOT_RIGHT);
        if (plan == Plan::KickPip && IsSafe(his.y) && std::abs(Way().x) < 110) return JumpKick(tigro, REACH);
        if (!holdsSpot) return GoTo({me->v2_groundReference.x, Beside(his.y)});
        if (plan == Plan::KickPip || plan == Plan::Crowd) return GoTo({his.x + ahead * 36, Beside(his.y)});
        GoTo({his.x + ahead * (plan == Plan::Lure ? 190 : 125), his.y});
    }

    void WaitBesidePip() {
        const GasporinhoController& pip = *Tigro().controller_gasporinho;
        if (pip.b_inAir) return;
        GoTo({pip.v2_groundReference.x + (Tigro().b_right ? -1.f : 1.f) * 80,
              Beside(pip.v2_groundReference.y)});
    }

    // ---- Tigro and his ghosts

    void ForEachTigro(auto visit) const {
        visit(Tigro());
        for (const auto& ghost : {Tigro().espirroGhost_ghost1, Tigro().espirroGhost_ghost2})
            if (ghost->GetMyController()->IsFighting()) visit(*ghost->GetMyController());
    }

    const EspirroController* WhoIsOpen() const {
        constexpr float WORTH_THE_WAY = 110;
        if (Saw("STUN") && Tigro().IsIn(STUN)) return &Tigro();
        const EspirroController* open = nullptr;
        ForEachTigro([&](const EspirroController& each) {
            const bool isFrail =
                Tigro().GetCurrentSetup()->b_killGhostInAnyHit && WayTo(each).Length() < WORTH_THE_WAY;
            if (each.IsGhost() && each.espirroGhost_myGhost->GetGhostInAction() &&
                (each.IsIn(STUN) || isFrail))
                open = &each;
        });
        return open;
    }

    // ---- Lanes

    void LookForDanger() {
        constexpr float ROAR = 95, REACTION = 0.2f;
        dangers.clear();
        ForEachTigro([&](const EspirroController& each) {
            const GasporinhoController& pip = *each.controller_gasporinho;
            const bool isNear = std::abs(WayTo(each).x) < ROAR;
            const bool reachesFar =
                each.Does(EspirroAction::THROW, EspirroAction::ATTACK_FIRE) || each.IsIn(SEARCH);
            if (reachesFar || (isNear && each.IsIn(ATTACK, STUN_FINISH)))
                dangers.push_back(each.v2_groundReference.y);
            if (pip.GetPlayerState() == GasporinhoState::THROWN) dangers.push_back(pip.v2_groundReference.y);
        });
        for (const auto& tiger : Tigro().list_tigers)
            if (tiger->IsInRun() && tiger->b_right == (WayTo(*tiger).x < 0))
                dangers.push_back(tiger->v2_groundReference.y);
        if (dangers.empty()) calmUntil = time;
        if (time < calmUntil + REACTION) dangers.clear();
    }

    bool IsSafe(float lane, float room = CLEAR) const {
        return std::ranges::none_of(dangers, [&](float danger) { return std::abs(danger - lane) < room; });
    }

    float Beside(float lane) const {
        const bool goesUp = lane < 34 || (lane < 62 && me->v2_groundReference.y > lane);
        return lane + (goesUp ? 24.f : -24.f);
    }

    // Or as near to it as is safe, without crossing a lane that isn't.
    void GoTo(Vector2 place) {
        const float mine = me->v2_groundReference.y;
        if (!dangers.empty())
            for (float step = 0; step < 80; step += 2) {
                const float up = mine + step, down = mine - step;
                const float room = step == 0 ? CLEAR : CLEAR + 4;
                place.y = up <= 88 && IsSafe(up, room) ? up : down;
                if (place.y >= 8 && IsSafe(place.y, room)) break;
            }
        WalkTo(place);
    }

    Plan plan = Plan::Lure;
    float planSince = 0, calmUntil = 0;
    bool wasOpen = false;
    std::vector<float> dangers;  // lanes
};
