// Keeps copies of a fighter on other machines in step: the owner reports how it stands, and the copies
// follow.
#pragma once

#include "core/fighter/NormalPlayerVO.h"
#include "core/fighter/OnlineSteering.h"

class NormalPlayerController;

class FighterOnline : public OnlineSteering {
public:
    bool b_disableOnlineUpdate = false;
    bool b_disableVOAndRPCs = false;  // tells nothing, hears nothing
    bool b_makeOnlineMove = false;

    explicit FighterOnline(NormalPlayerController& fighter);

    NormalPlayerVO GeneratePlayerVO() const;
    void FillFromPlayerVO(NormalPlayerVO vo);

    void SetMoveTarget(float targetX, float targetY, float ping);
    void OnlineFakeInput();  // once a frame, holds the buttons

    void CheckInputs();       // its owner's buttons drive it, or what its owner reports
    void ChangeOwnerReset();  // another machine drives it from now on

    // While an enemy passes from one machine to the other, neither owns it. So each counts all blows, and the
    // new owner goes on from its count.
    void CountBlow(float damage);

private:
    void RiseWithOwner(const NormalPlayerVO& vo);
    void FollowLevels(const NormalPlayerVO& vo);
    void FollowScore(int points);
    void FollowPlace(const NormalPlayerVO& vo);
    bool AwaitsNewOwner(const NormalPlayerVO& vo) const;
    void FollowOrientation(const NormalPlayerVO& vo);
    void FollowState(const NormalPlayerVO& vo);
    bool IsScripted() const;
    Leeway GetLeeway() const;

    NormalPlayerController& fighter;
    std::optional<float> countedLife_;
    float handedOverAt_ = -1000, unhurtAt_ = -1000;
};
