#include "tests/support/StreetPlayer.h"

#include "engine/math/Random.h"
#include "stage/StageController.h"

using enum PLAYER_STATE;

constexpr float REACH = 50, LANE = 7;

const StreetPlayer::Buttons& StreetPlayer::Play(float delta) {
    time += delta;
    held = {};
    if (!fighter) return held;
    if (fighter->IsIn(CAPTURED)) {
        Struggle();
    } else if (Look()) {
        if (fighter->IsIn(GRAB))
            UseHold();
        else if (manner == Manner::OnlyPunches)
            Tap(INPUT_TYPE::PUNCH, 0.17f);
        else if (manner == Manner::WalksAndPunches)
            Fight();
        else
            Think();
    }
    return held;
}

// False when there is nobody to fight.
bool StreetPlayer::Look() {
    target = nullptr;
    left = right = 0;
    bool isInDanger = false;
    float nearest = 1e9f;
    for (const Ref<PlayerController>& each : StageController::Instance->enemies) {
        auto* enemy = dynamic_cast<NormalPlayerController*>(each.Get());
        if (!enemy || enemy->IsIn(DEAD_TIME)) continue;
        const Vector2 way = enemy->v2_groundReference - fighter->v2_groundReference;
        const bool isDown = enemy->IsIn(STUN, RECOVERY);
        if (!isDown && std::abs(way.x) < 75 && std::abs(way.y) < 12) {
            ++(way.x > 0 ? right : left);
        }
        const bool comes = enemy->b_right == (way.x < 0) &&
                           (enemy->IsIn(RUN) || (enemy->IsIn(JUMP) && std::abs(way.x) < 110));
        isInDanger |= comes && std::abs(way.y) < 12 && std::abs(way.x) < 180;
        const float distance = std::abs(way.x) + 2 * std::abs(way.y) + (isDown ? 300 : 0);
        if (distance >= nearest) continue;
        nearest = distance;
        target = enemy;
        offset = way;
    }
    dangerSince = !isInDanger ? -1 : dangerSince < 0 ? time : dangerSince;
    return bool(target);
}

void StreetPlayer::Think() {
    if (left > 0 && right > 0 && fighter->f_currentSpecial >= 1 && fighter->IsIn(RECEIVE_DAMAGE, IDLE, WALK))
        return Tap(INPUT_TYPE::SPECIAL, 0.4f);
    constexpr float REACTION = 0.2f;
    if (plan != Plan::StepAside && dangerSince >= 0 && time > dangerSince + REACTION)
        plan = Plan::StepAside, planEnds = time + 0.5f;
    if (time >= planEnds) {
        const float distance = std::abs(offset.x);
        const int luck = Random::Range(0, 100);
        aside = fighter->v2_groundReference.y > 48 ? -1 : 1;
        blows = 0;
        if (left > 0 && right > 0)
            plan = Plan::StepAside, planEnds = time + 0.6f;
        else if (distance > 150 && luck < 60)
            plan = Plan::RunIn, planEnds = time + 1.2f;
        else if (distance > 70 && luck < 40)
            plan = Plan::JumpIn, planEnds = time + 0.9f;
        else
            plan = Plan::Fight, planEnds = time + 1.4f;
    }
    if (plan == Plan::Fight) Fight();
    if (plan == Plan::JumpIn) JumpIn();
    if (plan == Plan::RunIn) RunIn();
    if (plan == Plan::StepAside) StepAside();
}

void StreetPlayer::Tap(INPUT_TYPE button, float every) {
    if (time < nextTap) return;
    Hold(button);
    nextTap = time + every;
}

void StreetPlayer::HoldTowards(float x) { Hold(x > 0 ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT); }
void StreetPlayer::HoldAcross(float y) { Hold(y > 0 ? INPUT_TYPE::UP : INPUT_TYPE::DOWN); }

void StreetPlayer::Struggle() { Hold(std::fmod(time, 0.2f) < 0.1f ? INPUT_TYPE::LEFT : INPUT_TYPE::RIGHT); }

void StreetPlayer::UseHold() {
    if (manner == Manner::Mixes && fighter->grabs.i_currentGrabHits > 0)
        Hold(fighter->b_right ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT);
    Tap(INPUT_TYPE::PUNCH, 0.25f);
}

void StreetPlayer::Fight() {
    const bool inReach = std::abs(offset.x) < REACH && std::abs(offset.y) < LANE;
    if (!inReach) {
        // Comes from the side, not through the blows.
        if (std::abs(offset.y) >= LANE - 2) HoldAcross(offset.y);
        if (std::abs(offset.x) >= REACH - 6) HoldTowards(offset.x);
        return;
    }
    if ((offset.x > 0) != fighter->b_right) return HoldTowards(offset.x);
    const bool finishes = manner == Manner::Mixes && fighter->attacks.list_lastAttacks.size() == 3;
    Tap(finishes ? INPUT_TYPE::KICK : INPUT_TYPE::PUNCH, 0.17f);
    if (manner == Manner::Mixes && fighter->attacks.list_lastAttacks.size() > 3)
        plan = Plan::StepAside, planEnds = time + 0.5f;
}

void StreetPlayer::JumpIn() {
    HoldTowards(offset.x);
    if (std::abs(offset.y) >= LANE) HoldAcross(offset.y);
    if (!fighter->b_inAir && std::abs(offset.x) < 110 && std::abs(offset.y) < LANE)
        Tap(INPUT_TYPE::JUMP, 0.5f);
    if (fighter->b_inAir && std::abs(offset.x) < 60) Tap(INPUT_TYPE::KICK, 0.5f);
}

void StreetPlayer::RunIn() {
    if (std::abs(offset.y) >= LANE) HoldAcross(offset.y);
    if (!fighter->movement.b_inRun && std::fmod(time, 0.1f) < 0.03f) return;  // taps twice
    HoldTowards(offset.x);
    if (fighter->movement.b_inRun && std::abs(offset.x) < 85 && std::abs(offset.y) < LANE)
        Tap(INPUT_TYPE::PUNCH, 0.5f);
}

void StreetPlayer::StepAside() {
    HoldAcross(aside);
    if (left + right > 0) HoldTowards(float(left - right) + 0.5f);
}
