// Where Tigro stands: in one of two spots at each end, which he shares out with his ghosts.
#include "bosses/espirro/EspirroController.h"
#include "bosses/espirro/EspirroGhostController.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

// ---- Who is where

bool EspirroController::CheckEspirroInSpotArea(const Ref<GenericAABB>& aabb, Vector2 point,
                                               ACTION_SPOT spotDirection) {
    // A missing box is never reached, so callers need no check of their own before they ask.
    if (!aabb || !IsOneOf(spotDirection, ACTION_SPOT::GO_TO_RIGHT, ACTION_SPOT::GO_TO_LEFT)) return false;
    const AABBObject& box = aabb->aabb_myObject;
    // A point past the box's outer edge counts as well, so a step that carries him over the box
    // still ends the walk. With a right box from x 90 to 100, 95 and 104 both count, at a depth
    // inside the box for the first; 80 does not.
    const bool isBeyond = spotDirection == ACTION_SPOT::GO_TO_RIGHT ? point.x > box.v2_upperRightPoint.x
                                                                    : point.x < box.v2_lowerLeftPoint.x;
    return isBeyond || box.CheckPointInsideObject(point);
}

bool EspirroController::HasReached(bool right, bool outer) const {
    if (right)
        return CheckEspirroInSpotArea(outer ? aabb_right1 : aabb_right2, v2_groundReference,
                                      ACTION_SPOT::GO_TO_RIGHT);
    return CheckEspirroInSpotArea(outer ? aabb_left1 : aabb_left2, v2_groundReference,
                                  ACTION_SPOT::GO_TO_LEFT);
}

bool EspirroController::ArePlayersAt(bool right) {
    return FindPlayerIn(right ? aabb_right1 : aabb_left1) || FindPlayerIn(right ? aabb_right2 : aabb_left2);
}

// Being on the way counts as holding the side, so another who chooses meanwhile already sees it as
// taken.
bool EspirroController::HoldsSide(bool right) const {
    return right ? IsOneOf(enum_currentSpot, ACTION_SPOT::GO_TO_RIGHT, ACTION_SPOT::IN_SPOT_RIGHT)
                 : IsOneOf(enum_currentSpot, ACTION_SPOT::GO_TO_LEFT, ACTION_SPOT::IN_SPOT_LEFT);
}

// Tigro sees the ghosts that are out; a ghost sees its master and the other ghost while that one's
// figure is active. Either entry may be null, so each use has to check.
std::array<const EspirroController*, 2> EspirroController::Others() const {
    auto whose = [](const Ref<EspirroGhostController>& ghost, bool isOut) -> const EspirroController* {
        return ghost && isOut ? ghost->GetMyController() : nullptr;
    };
    if (!b_isGhost)
        return {whose(espirroGhost_ghost1, b_firstGhost), whose(espirroGhost_ghost2, b_secondGhost)};
    if (!espirroGhost_myGhost) return {};
    const EspirroController* other = espirroGhost_myGhost->GetOtherGhostController();
    const bool isSeen = other && other->go_myContent && other->go_myContent->IsActive();
    return {espirroGhost_myGhost->GetMasterController(), isSeen ? other : nullptr};
}

// ---- Choosing a spot

EspirroSpot EspirroController::SelectSpot(bool invertSide) {
    const auto others = Others();
    auto countAt = [&](bool right) {
        return std::ranges::count_if(
            others, [&](const EspirroController* other) { return other && other->HoldsSide(right); });
    };
    if (invertSide) {
        // From elsewhere than the left spot the answer is NONE, upon which InputProcessor makes a
        // free choice at its next call.
        if (enum_currentSpot != ACTION_SPOT::IN_SPOT_LEFT) return ACTION_SPOT::NONE;
        if (countAt(/*right=*/true) > 1) {
            timers.f_currentTimeToChangeSide = Tuning().f_timeToChangeSide;
            return ACTION_SPOT::NONE;
        }
        // The outer lane if nobody holds the right side, the inner one if one does.
        b_laneLevel1 = countAt(/*right=*/true) == 0;
        return ACTION_SPOT::GO_TO_RIGHT;
    }

    const bool isRightTaken = countAt(/*right=*/true) > 0, isLeftTaken = countAt(/*right=*/false) > 0;
    // If just one side is taken he goes to the other: left taken and right free gives right. If
    // both or neither are, chance decides.
    const bool right = isRightTaken == isLeftTaken ? Random::Value() <= 0.5f : isLeftTaken;
    const auto neighbour = std::ranges::find_if(
        others, [&](const EspirroController* other) { return other && other->HoldsSide(right); });
    // Beside a neighbour he takes the lane that the neighbour doesn't have; alone he takes the
    // outer one.
    b_laneLevel1 = neighbour == others.end() || !(*neighbour)->b_laneLevel1;
    return right ? ACTION_SPOT::GO_TO_RIGHT : ACTION_SPOT::GO_TO_LEFT;
}

// ---- Going there, and staying

void EspirroController::InputProcessor() {
    if (b_attackInAction || !b_withGasporinho || IsIn(CLONE)) return;
    input_boss->ResetAll();
    // Choosing takes up this whole call; the stick is first held at the next one.
    if (enum_currentSpot == ACTION_SPOT::NONE) {
        enum_currentSpot = SelectSpot(/*invertSide=*/false);
        return;
    }
    if (IsOneOf(enum_currentSpot, ACTION_SPOT::GO_TO_RIGHT, ACTION_SPOT::GO_TO_LEFT)) {
        const bool right = enum_currentSpot == ACTION_SPOT::GO_TO_RIGHT;
        // Only the box of his own lane ends the walk. Once there, he goes on below in the same
        // call, with his timers freshly set.
        if (!HasReached(right, b_laneLevel1)) return input_boss->GetDummyInput().HoldSideways(right);
        Arrive(right ? ACTION_SPOT::IN_SPOT_RIGHT : ACTION_SPOT::IN_SPOT_LEFT);
    }

    b_callTigersRun = true;
    // Where he stands is measured anew, whatever spot he holds. While no player is on that side he
    // stays and the time to change sides stands still; it runs on only when this loop finds no
    // side to hold.
    for (bool right : {true, false})
        if ((HasReached(right, /*outer=*/true) || HasReached(right, /*outer=*/false)) && !ArePlayersAt(right))
            return HoldSpot(right);
    if (CountDown(timers.f_currentTimeToChangeSide)) enum_currentSpot = SelectSpot(/*invertSide=*/true);
}

void EspirroController::Arrive(ACTION_SPOT spot) {
    enum_currentSpot = spot;
    timers.f_currentTimeToChangeSide = Tuning().f_timeToChangeSide;
    timers.f_currentTimeToAuthorizeThrowGasporinho = Tuning().f_timeToAuthorizeThrowGasporinho;
    timers.f_currentTimeToAling = Tuning().f_timeToAlign;
}

void EspirroController::HoldSpot(bool right) {
    const bool outer = HasReached(right, /*outer=*/true);
    // InputProcessor has found one of the two boxes reached, and a missing box never is, so this
    // one exists. The outer box is asked first, because someone beyond the inner one has reached
    // that too.
    const Ref<GenericAABB>& box =
        right ? (outer ? aabb_right1 : aabb_right2) : (outer ? aabb_left1 : aabb_left2);
    if (CountDown(timers.f_currentTimeToAling)) FollowDepth(right, box);
    const float x = box->aabb_myObject.GetPointInsideObject(v2_groundReference).x;
    // The margin leads from the ground point, which belongs in the box, to the transform, so it is
    // added on the right and subtracted on the left.
    SetTransformPosition({x + (right ? f_rightMargin : -f_leftMargin), GetTransformPosition().y});
}

void EspirroController::FollowDepth(bool right, const Ref<GenericAABB>& box) {
    if (const NormalPlayerController* target = controller_target.Get()) {
        // A player who has come into his spot, or into the inner one next to it, is no longer
        // followed, nor is one who is inactive. The search below can find a new one in the same
        // call.
        const bool isBesideHim =
            IsInside(box, *target) || IsInside(right ? aabb_right2 : aabb_left2, *target);
        if (isBesideHim || !target->Host().IsActive()) controller_target = nullptr;
    }
    if (!controller_target && GetStageController())
        SetTarget(GetStageController()->GetClosestPlayer(v2_groundReference));
    // The goal has his own x, so he walks in depth only.
    if (controller_target)
        WalkTowards({v2_groundReference.x, controller_target->v2_groundReference.y}, {0, f_alignMargin});
}

void EspirroController::SetTarget(NormalPlayerController* target) {
    // Finding nobody leaves the present target alone.
    if (target) controller_target = target;
}
