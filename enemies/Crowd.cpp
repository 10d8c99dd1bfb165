// How enemies share the street: no two on one spot, and nobody walks in somebody else.
#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "stage/StageController.h"

using enum PLAYER_STATE;

static constexpr Vector2 SPOT{24, 10};  // what one takes up

// Who else stands there, apart from `known`.
static const PlayerController* FindNeighbour(const PlayerController& fighter,
                                             const std::vector<Ref<PlayerController>>& enemies, Vector2 place,
                                             const PlayerController* known = nullptr) {
    for (const Ref<PlayerController>& each : enemies) {
        if (!each || each == &fighter || each == known || each->f_currentLife <= 0) continue;
        const Vector2 apart = place - each->v2_groundReference;
        if (std::abs(apart.x) < SPOT.x && std::abs(apart.y) < SPOT.y) return each.Get();
    }
    return nullptr;
}

// Of two on one spot nobody could tell who will strike. Who waits makes room along the street. Others keep
// their way along it and make room in depth, so that no two can hold each other up for ever: in its target's
// lane one steps aside, and on the way there the one behind lets the other go first.
void Enemy::LeaveSharedSpot() {
    NormalPlayerController& fighter = *playerController_controller;
    const StageController* stage = fighter.GetStageController();
    if (!stage || fighter.b_attackInAction || fighter.IsIn(GRAB)) return;
    const Vector2 place = fighter.v2_groundReference;
    const PlayerController* other = FindNeighbour(fighter, stage->enemies, place);
    if (!other) return;

    const Vector2 apart = place - other->v2_groundReference;
    const auto first = std::find_if(stage->enemies.begin(), stage->enemies.end(),
                                    [&](const auto& each) { return each == &fighter || each == other; });
    const float side = *first == &fighter ? -1 : 1;  // should they stand in each other
    const Vector2 away{apart.x > 0 ? 1 : apart.x < 0 ? -1 : side, apart.y > 0 ? 1 : apart.y < 0 ? -1 : side};
    const bool waits = IsOneOf(enum_action, IA_ACTION::PEEKING, IA_ACTION::STAY) ||
                       playerController_target->IsIn(STUN, RECOVERY, DEAD_TIME);
    if (waits && v2_directionSelected.x == 0 && !IsAtWall(away.x)) {
        v2_directionSelected.x = away.x;
        fighter.b_inWalkBack = (away.x > 0) == (Offset().x > 0);
    } else if (v2_directionSelected.y == -away.y) {
        const Enemy* ahead = other->enemy_config.Get();
        if (ahead && IsOneOf(ahead->enum_action, IA_ACTION::HUNT, IA_ACTION::ATTACK) &&
            ahead->playerController_target == playerController_target)
            v2_directionSelected.y = 0;
    } else if (waits || away.y * Offset().y < v2_alignLaneMargin.y - 1) {
        constexpr float STEP = 1.5f;
        const Vector2 aside = place + Vector2{0, away.y * STEP};
        // Between two others it would tread to and fro.
        if (!FindNeighbour(fighter, stage->enemies, aside, other)) v2_directionSelected.y = away.y;
    }
}

// How far those who go the same way right ahead of it, or in the same place and came first, have yet to get.
float Enemy::RoomForThoseAhead() const {
    NormalPlayerController& fighter = *playerController_controller;
    const StageController* stage = fighter.GetStageController();
    const float way = v2_directionSelected.x;
    if (!stage || way == 0) return 0;
    float room = 0;
    bool cameFirst = false;
    for (const Ref<PlayerController>& other : stage->enemies) {
        if (other == &fighter) cameFirst = true;
        if (!other || other == &fighter || other->f_currentLife <= 0) continue;
        const Vector2 apart = other->v2_groundReference - fighter.v2_groundReference;
        const float ahead = apart.x * way;
        if (std::abs(apart.y) >= SPOT.y || ahead >= SPOT.x || ahead < 0 || (ahead == 0 && cameFirst))
            continue;
        const Enemy* brain = other->enemy_config.Get();  // it may be held up itself
        if (other->v2_currentSpeed.x * way > 0 || (brain && brain->v2_directionSelected.x == way))
            room += SPOT.x - ahead;
    }
    return room;
}

// Two who come along together would walk in each other all the way.
bool Enemy::LetsOthersGoAhead() {
    constexpr float LEAST = 0.2f,  // a shorter stop looks like a stumble
        THEN_GOES_ON = 0.8f;       // whoever is ahead may tread on the spot
    const NormalPlayerController& fighter = *playerController_controller;
    f_currentTimeToLetOthersGo -= Clock::Delta();
    if (fighter.b_inAir || fighter.movement.b_inRun || fighter.IsIn(GRAB) || enum_action == IA_ACTION::DODGE)
        return false;
    if (f_currentTimeToLetOthersGo < -THEN_GOES_ON)
        if (const float room = RoomForThoseAhead(); room > 0)
            f_currentTimeToLetOthersGo =
                std::max(room / fighter.movement.info_movimentation.v2_walkingSpeed.x, LEAST);
    return f_currentTimeToLetOthersGo > 0;
}
