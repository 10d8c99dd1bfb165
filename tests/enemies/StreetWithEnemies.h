// A street with somebody to fight.
#pragma once

#include "enemies/Brains.h"
#include "tests/support/Playground.h"

class StreetWithEnemies : public testing::Test {
protected:
    Playground street;
    NormalPlayerController& rook = street.AddFighter({200, 50});

    // Punches at once whoever is near, and does nothing else.
    template<class Brain = MirvelIA>
    Brain& AddEnemy(Vector2 place) {
        // The object is switched off while the brain is added and its numbers are set, and on
        // again only after the last of them, so that whatever runs on activation already finds
        // them in place.
        NormalPlayerController& fighter = street.AddEnemy(place);
        SceneObject& object = fighter.Host();
        object.SetActive(false);
        Brain& brain = object.Add<Brain>();
        // Each minimum equals its maximum here and below: a walking speed taken from between them
        // can only be {60, 40}, so nothing depends on chance.
        brain.v2_minWalkingSpeed = brain.v2_maxWalkingSpeed = {60, 40};
        brain.v2_minRunningSpeed = brain.v2_maxRunningSpeed = {120, 60};
        brain.v2_minWalkBackMargin = brain.v2_maxWalkBackMargin = {100, 20};
        brain.v2_walkBackAddMargin = {10, 10};
        brain.f_punchMinDistance = 25;
        brain.f_punchMaxDistance = 40;
        brain.f_timeToPunchAttack = 0.5f;
        object.SetActive(true);
        return brain;
    }
    float DistanceTo(const Enemy& enemy) const {
        // Only the way along x counts.
        return std::abs(enemy.playerController_controller->v2_groundReference.x - rook.v2_groundReference.x);
    }
    // The time is written after Enter, so that it outlasts whatever entering the state sets.
    static void KnockOut(NormalPlayerController& fighter, float seconds) {
        fighter.Enter(PLAYER_STATE::STUN);
        fighter.hits.f_currentTimeToRecoveryFromStun = seconds;
    }
};
