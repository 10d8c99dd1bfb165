// Somebody who has learnt a boss's pattern and plays a seat against him by its keys. Each boss has a kind of
// his own, which says what to do; this is what they all know. Call Play before each frame.
#pragma once

#include "bosses/framework/StageBoss.h"
#include "core/fighter/NormalPlayerController.h"
#include "tests/support/SeatPlayer.h"

class BossPlayer : public SeatPlayer {
public:
    explicit BossPlayer(int seat) : SeatPlayer(seat) {}
    virtual ~BossPlayer() = default;
    void Play(StageBoss& opponent);

protected:
    virtual void Think() = 0;  // while he fights, and the player is free to act

    // What he does, as it was a moment ago: nobody reacts at once.
    bool Saw(std::string_view stateOrAction) const {
        return seenState_ == stateOrAction || seenAction_ == stateOrAction;
    }
    Vector2 WayTo(const DynamicObject& other) const {
        return other.v2_groundReference - me->v2_groundReference;
    }
    Vector2 Way() const { return WayTo(*boss); }

    void WalkTo(Vector2 place);
    void Strike(const DynamicObject& whom, float reach);        // walks up, and punches
    void JumpKick(const DynamicObject& whom, float reach);      // walks up, jumps, and kicks on the way down
    void LeaveLane(const DynamicObject& of, float depth = 24);  // to the side that has room
    void EnterLane(const DynamicObject& of);
    void StandOff(const DynamicObject& from, float distance);  // along the street, on a side that has room
    bool FightEscort();                                        // false when none of them is near

    StageBoss* boss = nullptr;
    NormalPlayerController* me = nullptr;

private:
    void Watch();
    bool FaceInReach(const DynamicObject& whom, float reach);
    void HoldTowards(Vector2 way, Vector2 margin = {});

    std::string seenState_, seenAction_;
    float noticedAt_ = 0;
};
