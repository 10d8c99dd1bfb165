/*
 * Turns one frame of a boss fight into keys for a seat. Play looks up the fighter anew, lets Watch
 * refresh what has been noticed of the boss, picks one reaction and hands the keys over last. The
 * moves further down work by holding or tapping keys, so they are called again frame after frame,
 * and they read me without a check, as Play makes it before Think.
 */
#include "tests/support/BossPlayer.h"

#include "core/input/PlayerInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

static constexpr float FLOOR_BOTTOM = 8, FLOOR_TOP = 88;

void BossPlayer::Play(StageBoss& opponent) {
    BeginFrame();
    boss = &opponent;
    me = GameSession::Instance->GetPlayer(seat)->m_playerController.Get();
    Watch();
    if (me && me->IsIn(PLAYER_STATE::CAPTURED))
        Struggle();
    else if (me && me->IsIn(PLAYER_STATE::GRAB))
        Tap(INPUT_TYPE::PUNCH);
    else if (me && boss->IsFighting())
        Think();
    UseKeys();
}

// noticedAt_ keeps up with time while the boss matches what was seen, and stands still once he
// differs. If it stopped at 3.0, the new names are taken from 3.2 on; a change undone before then
// goes unnoticed.
void BossPlayer::Watch() {
    constexpr float REACTION = 0.2f;
    if (boss->StateName() == seenState_ && boss->ActionName() == seenAction_) noticedAt_ = time;
    if (time < noticedAt_ + REACTION) return;
    seenState_ = boss->StateName();
    seenAction_ = boss->ActionName();
}

// ---- Getting about

void BossPlayer::HoldTowards(Vector2 way, Vector2 margin) {
    if (me->input_playerInput->b_invertControls) way = -way;
    if (std::abs(way.x) > margin.x) Hold(way.x > 0 ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT);
    if (std::abs(way.y) > margin.y) Hold(way.y > 0 ? INPUT_TYPE::UP : INPUT_TYPE::DOWN);
}

void BossPlayer::WalkTo(Vector2 place) {
    constexpr float THERE = 4;
    HoldTowards(place - me->v2_groundReference, {THERE, THERE});
}

void BossPlayer::LeaveLane(const DynamicObject& of, float depth) {
    const float lane = of.v2_groundReference.y, mine = me->v2_groundReference.y;
    if (std::abs(mine - lane) >= depth) return;
    // Up when there is no room below, else down when there is none above, else the side he is on.
    // With a depth of 24, a lane at 20 sends him up (-4 is under 8) and one at 70 down (94 is over
    // 88).
    const bool goesUp = lane - depth < FLOOR_BOTTOM || (lane + depth <= FLOOR_TOP && mine > lane);
    HoldTowards({0, goesUp ? 1.f : -1.f});
}

void BossPlayer::EnterLane(const DynamicObject& of) { HoldTowards({0, WayTo(of).y}, {0, 3}); }

void BossPlayer::StandOff(const DynamicObject& from, float distance) {
    constexpr float EDGE = 38, CLOSE_ENOUGH = 12;
    const Wave* wave = StageController::Instance->wave_currentWave.Get();
    const AABBObject& seen = StageController::Instance->CameraBasedWalkableRegion;
    const float left = (wave ? wave->GetLeftLimit() : seen.v2_lowerLeftPoint.x) + EDGE;
    const float right = (wave ? wave->GetRightLimit() : seen.v2_upperRightPoint.x) - EDGE;
    const float x = from.v2_groundReference.x;
    // He keeps to his side if it has room. With a left limit of 100 the bound is 138: left of
    // somebody at 200, a distance of 80 would need 120, so he crosses to 280.
    const bool goesLeft = WayTo(from).x > 0 ? x - distance >= left : x + distance > right;
    HoldTowards({x + (goesLeft ? -distance : distance) - me->v2_groundReference.x, 0}, {CLOSE_ENOUGH, 0});
}

// ---- Striking

bool BossPlayer::FaceInReach(const DynamicObject& whom, float reach) {
    constexpr float LANE = 5;
    const Vector2 way = WayTo(whom);
    const bool faces = (way.x > 0) == me->b_right;
    // Facing away he has no margin, so a key is held even within reach to turn him round.
    HoldTowards(way, {faces ? reach : 0, LANE});
    return faces && std::abs(way.x) <= reach && std::abs(way.y) <= LANE;
}

void BossPlayer::Strike(const DynamicObject& whom, float reach) {
    if (FaceInReach(whom, reach)) Tap(INPUT_TYPE::PUNCH);
}

void BossPlayer::JumpKick(const DynamicObject& whom, float reach) {
    if (!me->b_inAir) {
        if (FaceInReach(whom, reach)) Tap(INPUT_TYPE::JUMP, 0.3f);
        return;
    }
    HoldTowards({WayTo(whom).x, 0}, {reach / 2, 0});
    if (me->GetInAirborneState()) Tap(INPUT_TYPE::KICK);
}

bool BossPlayer::FightEscort() {
    constexpr float NEAR = 90, REACH = 44;
    // The first fit one in the list is taken, not the nearest, and the result is true even while
    // he still walks up.
    for (const Ref<PlayerController>& each : StageController::Instance->enemies) {
        auto* enemy = dynamic_cast<NormalPlayerController*>(each.Get());
        if (!enemy || enemy->IsIn(PLAYER_STATE::STUN, PLAYER_STATE::RECOVERY, PLAYER_STATE::DEAD_TIME))
            continue;
        if (WayTo(*enemy).Length() > NEAR) continue;
        Strike(*enemy, REACH);
        return true;
    }
    return false;
}
