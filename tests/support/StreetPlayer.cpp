/*
 * Plays a fighter through the street by simple rules. In each frame Look picks a target and counts
 * who stands close on either side, Decide turns that into held buttons according to the manner,
 * and BreakWhatIsInTheWay may override them when the fighter is stuck. Only the manner that mixes
 * makes plans, which last for a while and are replaced when they end or danger comes. Without a
 * target he walks on.
 */
#include "tests/support/StreetPlayer.h"

#include "bosses/framework/StageBoss.h"
#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "items/ItemContainer.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"

using enum PLAYER_STATE;

constexpr float REACH = 50, LANE = 7, REACTION = 0.2f;

void StreetPlayer::Play() {
    BeginFrame();
    // Without a fighter nothing is held, and UseKeys below still releases what was down.
    fighter = GameSession::Instance->GetPlayer(seat)->m_playerController.Get();
    if (fighter && IsInCutscene()) {
        Tap(INPUT_TYPE::JUMP, 0.3f);  // which turns the pages
        // Time spent in a cutscene must not count as being stuck.
        movedAt = time;
    } else if (fighter) {
        // Decide comes first, because the next call reads its choice of buttons and changes it.
        Decide();
        BreakWhatIsInTheWay();
    }
    UseKeys();
}

bool StreetPlayer::IsInCutscene() const {
    return GameState::IsInEvent || fighter->b_inEvent || fighter->input_playerInput->b_inputLocked;
}

// Works by time without movement along x while left or right is held. After 0.2 s he punches; from
// 2 s to 3.2 s he walks around the obstacle, then punches until 5.2 s, and then tries the other
// side. Any movement along x, or no wish for it, starts the count again.
void StreetPlayer::BreakWhatIsInTheWay() {
    constexpr float GIVES_UP = 2, WAY_ROUND = 1.2f;
    const bool wantsToMove = Holds(INPUT_TYPE::LEFT) || Holds(INPUT_TYPE::RIGHT);
    if (!wantsToMove || fighter->v2_groundReference.x != lastX) movedAt = time;
    lastX = fighter->v2_groundReference.x;
    if (time > movedAt + REACTION) Tap(INPUT_TYPE::PUNCH, 0.3f);
    const float stuck = time - movedAt - GIVES_UP;
    if (stuck < 0 || std::fmod(stuck, GIVES_UP + WAY_ROUND) > WAY_ROUND) return;
    // Takes back what Decide chose, since a punch or the opposite direction would spoil the way
    // round.
    for (INPUT_TYPE button : {INPUT_TYPE::PUNCH, INPUT_TYPE::UP, INPUT_TYPE::DOWN}) LetGo(button);
    // 3.2 s is one full round: stuck 0 to 1.2 gives round 0 and -1, stuck 3.2 to 4.4 gives round 1
    // and +1.
    HoldAcross(int(stuck / (GIVES_UP + WAY_ROUND)) % 2 ? 1.f : -1.f);  // below it, and the next time above
}

// The order sets the priority: being held leaves no other choice, and Look must run before the
// rest because they use its target and way.
void StreetPlayer::Decide() {
    if (fighter->IsIn(CAPTURED)) return Struggle();
    if (!Look()) return GoOn();
    if (fighter->IsIn(GRAB)) return UseHold();
    if (seeksHold) return WalkIntoTarget();
    switch (manner) {
        case Manner::OnlyPunches:
            return Tap(INPUT_TYPE::PUNCH, 0.17f);
        case Manner::WalksAndPunches:
            return Fight();
        case Manner::Mixes:
            return Think();
    }
}

bool StreetPlayer::FetchTicket() {
    constexpr float THERE = 4, ARM = 38;
    // The search is made once; finding none is remembered too.
    if (!ticket) ticket = World::FindFirst<ItemNewStage>(/*alsoInactive=*/true);
    if (!*ticket || (*ticket)->b_inUse) return false;
    const ItemContainer* box =
        (*ticket)->b_itemInScene ? nullptr : (*ticket)->Host().GetAbove<ItemContainer>();
    const Vector2 place = box ? box->GetBasePosition() : (*ticket)->v2_groundReference;
    const AABBObject& seen = StageController::Instance->CameraBasedWalkableRegion;
    // He needs an arm's length of room beside the ticket: if one can walk from x 0 to 400, it must
    // lie between 38 and 362.
    if (place.x < seen.v2_lowerLeftPoint.x + ARM || place.x > seen.v2_upperRightPoint.x - ARM) return false;

    // A box is approached at a spot 6 lower in y than its base, a loose ticket at its own place.
    const Vector2 to = place - fighter->v2_groundReference - Vector2{0, box ? 6.f : 0.f};
    // A box has to be within the arm's reach and in front of him. If he is close but looks away,
    // this is false and the walk towards it turns him round.
    const bool isNear = std::abs(to.x) <= (box ? ARM : THERE) && (!box || (to.x > 0) == fighter->b_right);
    if (!isNear) HoldTowards(to.x);
    if (std::abs(to.y) > THERE / 2) HoldAcross(to.y);
    if (isNear && std::abs(to.y) <= THERE / 2) Tap(INPUT_TYPE::PUNCH, 0.3f);
    return true;
}

void StreetPlayer::GoOn() {
    if (fetchesTickets && FetchTicket()) return;
    const CameraTargetController* camera = World::FindFirst<CameraTargetController>();
    HoldTowards(camera && camera->m_lockMovementToRight ? -1.f : 1.f);
}

// False when there is nobody to fight.
bool StreetPlayer::Look() {
    target = nullptr;
    left = right = 0;
    bool isInDanger = false;
    float nearest = 1e9f;
    const StageController& stage = *StageController::Instance;
    const bool isVersus = GameState::currentPlayMode == Game_Mode::VERSUS;
    // A copy, as the bosses are added to it. In versus it contains the fighter himself, whom the
    // loop skips.
    std::vector<Ref<PlayerController>> others = isVersus ? stage.players : stage.enemies;
    others.insert(others.end(), stage.bosses.begin(), stage.bosses.end());
    for (const Ref<PlayerController>& enemy : others) {
        if (!enemy || enemy == fighter || !enemy->IsRunning() || enemy->f_currentLife <= 0) continue;
        if (const auto* boss = dynamic_cast<const StageBoss*>(enemy.Get()); boss && !boss->IsFighting())
            continue;
        const auto* common = dynamic_cast<const NormalPlayerController*>(enemy.Get());
        // False for whoever is no NormalPlayerController, so such bosses are never taken to be
        // down, running or jumping.
        auto is = [&](PLAYER_STATE state) { return common && common->IsIn(state); };
        const Vector2 offset = enemy->v2_groundReference - fighter->v2_groundReference;
        const float distance = std::abs(offset.x), depth = std::abs(offset.y);
        // Looking here means facing the fighter: one to his right, with offset.x above 0, must
        // look left.
        const bool isDown = is(STUN) || is(RECOVERY), looksHere = enemy->b_right == (offset.x < 0);
        if (!isDown && distance < 75 && depth < 12) ++(offset.x > 0 ? right : left);
        isInDanger |=
            looksHere && depth < 12 && ((is(RUN) && distance < 180) || (is(JUMP) && distance < 110));
        // Depth counts double, and lying down costs 300: a standing enemy 100 away and 20 deep
        // costs 140 and is chosen before one lying 10 away, who costs 310.
        const float effort = distance + 2 * depth + (isDown ? 300 : 0);
        if (effort >= nearest) continue;
        nearest = effort;
        target = enemy;
        way = offset;
    }
    // Keeps the moment when the danger began for as long as it lasts, so that Think can react 0.2
    // s later and not at once.
    dangerSince = !isInDanger ? -1 : dangerSince < 0 ? time : dangerSince;
    return bool(target);
}

// ---- Who mixes

void StreetPlayer::Think() {
    const bool isSurrounded = left > 0 && right > 0;
    if (isSurrounded && fighter->f_currentSpecial >= 1) return Tap(INPUT_TYPE::SPECIAL, 0.4f);
    // Not while already stepping aside, or a lasting danger would restart the plan in every frame
    // and it would never end.
    if (plan != Plan::StepAside && dangerSince >= 0 && time > dangerSince + REACTION) {
        StartToStepAside();
    }
    if (time >= planEnds) MakePlan();
    switch (plan) {
        case Plan::Fight:
            return Fight();
        case Plan::JumpIn:
            return JumpIn();
        case Plan::RunIn:
            return RunIn();
        case Plan::StepAside:
            return StepAside();
    }
}

void StreetPlayer::MakePlan() {
    const float distance = std::abs(way.x);
    const int luck = Random::Range(0, 100);
    if (left > 0 && right > 0) return StartToStepAside();
    // One draw serves both tests. At distance 200, luck 30 runs and 70 fights; a jump can't come
    // up there, since whatever is below 40 is below 60 too. At distance 100, luck 30 jumps and 50
    // fights.
    plan = distance > 150 && luck < 60  ? Plan::RunIn
           : distance > 70 && luck < 40 ? Plan::JumpIn
                                        : Plan::Fight;
    planEnds = time + 1.2f;
}

void StreetPlayer::StartToStepAside() {
    constexpr float MIDDLE_OF_STREET = 48;
    plan = Plan::StepAside;
    planEnds = time + 0.5f;
    // Towards the middle, where there is room: from y 60 it goes down, from 30 up.
    aside = fighter->v2_groundReference.y > MIDDLE_OF_STREET ? -1 : 1;
}

// Has no distance at which it stops, as the hold comes from running into the target.
void StreetPlayer::WalkIntoTarget() {
    HoldTowards(way.x);
    if (std::abs(way.y) >= LANE / 2) HoldAcross(way.y);
}

void StreetPlayer::UseHold() {
    // Strikes at least once before throwing; the throw is the punch with forward held.
    const bool throws = manner == Manner::Mixes && fighter->grabs.i_currentGrabHits > 0;
    if (throws) HoldTowards(fighter->b_right ? 1.f : -1.f);
    Tap(INPUT_TYPE::PUNCH, 0.25f);
}

void StreetPlayer::Fight() {
    constexpr float OUT_OF_LANE = 14;
    // While still out of reach he closes in along x but leaves the target's row, until they are 14
    // apart in depth. Close to the lower edge, at y 24 or less, he goes up in any case.
    if (std::abs(way.x) >= REACH && std::abs(way.y) < OUT_OF_LANE && manner == Manner::Mixes) {
        HoldTowards(way.x);  // comes past the blows, not into them
        return HoldAcross(way.y > 0 && fighter->v2_groundReference.y > 24 ? -1.f : 1.f);
    }
    if (std::abs(way.x) >= REACH || std::abs(way.y) >= LANE) {
        // While either axis is off, both are brought a little further in than the blow needs, to 5
        // and 44, so that he doesn't stop right on the limit.
        if (std::abs(way.y) >= LANE - 2) HoldAcross(way.y);
        if (std::abs(way.x) >= REACH - 6) HoldTowards(way.x);
        return;
    }
    // Turns first; a blow now would go the wrong way.
    if ((way.x > 0) != fighter->b_right) return HoldTowards(way.x);
    const size_t blows = fighter->attacks.list_lastAttacks.size();
    // With three blows in the list the next is a kick; with more than three he steps aside.
    Tap(manner == Manner::Mixes && blows == 3 ? INPUT_TYPE::KICK : INPUT_TYPE::PUNCH, 0.17f);
    if (manner != Manner::Mixes || blows <= 3) return;
    StartToStepAside();
}

void StreetPlayer::JumpIn() {
    HoldTowards(way.x);
    if (std::abs(way.y) >= LANE) HoldAcross(way.y);
    if (fighter->b_inAir && std::abs(way.x) < 60) Tap(INPUT_TYPE::KICK, 0.5f);
    // Takes off within 110 and kicks within 60. Both go through the shared tap timer, so the kick
    // comes half a second after the jump at the earliest.
    if (!fighter->b_inAir && std::abs(way.x) < 110 && std::abs(way.y) < LANE) Tap(INPUT_TYPE::JUMP, 0.5f);
}

void StreetPlayer::RunIn() {
    if (std::abs(way.y) >= LANE) HoldAcross(way.y);
    const bool runs = fighter->movement.b_inRun;
    // Lets go for about two frames in six until he runs, because a run starts from repeated taps.
    if (runs || std::fmod(time, 0.1f) >= 0.03f) HoldTowards(way.x);  // otherwise taps once more
    if (runs && std::abs(way.x) < 85 && std::abs(way.y) < LANE) Tap(INPUT_TYPE::PUNCH, 0.5f);
}

void StreetPlayer::StepAside() {
    HoldAcross(aside);
    // Moves away from the fuller side: with one on the left and none on the right the sum is 1.5,
    // so he goes right; the other way round it is -0.5. The half decides a tie in favour of the
    // right.
    if (left + right > 0) HoldTowards(float(left - right) + 0.5f);
}
