// Keeps copies of a fighter on other machines in step: the owner reports how it stands, the copies walk
// there.
#pragma once

#include <optional>

#include "core/NormalPlayerVO.h"

class NetworkEventManager;
class NormalPlayerController;

class FighterOnline {
public:
    bool b_disableOnlineUpdate = false;
    bool b_disableVOAndRPCs = false;  // tells nothing, hears nothing
    bool b_makeOnlineMove = false;
    float f_onlineMoveStopMargin = 2;
    std::optional<NormalPlayerVO> vo_lastVo;

    explicit FighterOnline(NormalPlayerController& fighter) : fighter(fighter) {}

    NormalPlayerVO GeneratePlayerVO() const;
    void FillFromPlayerVO(const NormalPlayerVO& vo);
    void SetMoveTarget(float targetX, float targetY, float ping);
    void DisableMoveTarget();
    void OnlineFakeInput();
    void ForceOnlinePositions();
    void ResetOwnerPositions();
    void ChangeOwnerReset();
    NetworkEventManager* GetNetworkEventManager();

    void Reset();

private:
    NormalPlayerController& fighter;
    Vector2 v2_targetPositionForOnlineMove, v2_ownerPlayerPosition, v2_ownerPlayerGroundReference;
    bool b_upOnlineMoveBlock = false, b_downOnlineMoveBlock = false;
    bool b_leftOnlineMoveBlock = false, b_rightOnlineMoveBlock = false;
};
