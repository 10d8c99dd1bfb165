// Keeps copies of a fighter on other machines in step: the owner reports how it stands, and the copies walk
// there by themselves, as if somebody held the buttons.
#pragma once

#include <optional>

#include "core/fighter/NormalPlayerVO.h"

class NormalPlayerController;

class FighterOnline {
public:
    bool b_disableOnlineUpdate = false;
    bool b_disableVOAndRPCs = false;  // tells nothing, hears nothing
    bool b_makeOnlineMove = false;
    float f_onlineMoveStopMargin = 2;         // so near counts as arrived
    std::optional<NormalPlayerVO> vo_lastVo;  // none: its owner hasn't reported yet

    explicit FighterOnline(NormalPlayerController& fighter) : fighter(fighter) {}

    NormalPlayerVO GeneratePlayerVO() const;
    void FillFromPlayerVO(const NormalPlayerVO& vo);

    // Walks to that foot point, and on for as long as the news of it took to come: `ping` milliseconds.
    void SetMoveTarget(float targetX, float targetY, float ping);
    void DisableMoveTarget();
    void OnlineFakeInput();       // once a frame, holds the buttons
    void ForceOnlinePositions();  // to where its owner saw it last
    void ResetOwnerPositions();   // it has been placed here, and stays

    void CheckInputs();       // its owner's buttons drive it, or what its owner reports
    void ChangeOwnerReset();  // another machine drives it from now on
    void Reset();

private:
    void FollowLevels(const NormalPlayerVO& vo);
    void FollowScore(int points);
    void FollowPlace(const NormalPlayerVO& vo);
    void FollowOrientation(const NormalPlayerVO& vo);
    void FollowState(const NormalPlayerVO& vo);
    bool IsScripted() const;

    NormalPlayerController& fighter;
    Vector2 v2_targetPositionForOnlineMove, v2_ownerPlayerPosition, v2_ownerPlayerGroundReference;
    bool b_upOnlineMoveBlock = false, b_downOnlineMoveBlock = false;
    bool b_leftOnlineMoveBlock = false, b_rightOnlineMoveBlock = false;
};
