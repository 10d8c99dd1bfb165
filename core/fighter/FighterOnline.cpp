#include "core/fighter/FighterOnline.h"

#include <limits>

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/service/Rooms.h"
#include "stage/session/GameSession.h"

using enum PLAYER_STATE;

constexpr float TOO_FAR_TO_WALK = 50;

// ---- What the owner reports

template<class Field>
static Field Fit(int value) {
    using Limits = std::numeric_limits<Field>;
    return Field(std::clamp<int>(value, Limits::min(), Limits::max()));
}

static PlayerSlot* SeatOf(NormalPlayerController& fighter) {
    GameSession* session = fighter.GetGameSession();
    const bool hasSeat = fighter.i_myPlayerIndex >= 0 && fighter.i_myPlayerIndex < GameState::kMaxPlayerSlots;
    return session && hasSeat ? session->GetPlayer(fighter.i_myPlayerIndex) : nullptr;
}

NormalPlayerVO FighterOnline::GeneratePlayerVO() const {
    const PlayerInput* input = fighter.input_playerInput.Get();
    const PlayerSlot* seat = SeatOf(fighter);
    NormalPlayerVO vo;
    vo.i_playerState = fighter.enum_playerState;
    vo.i_blitzPunchLevel = Fit<uint8_t>(fighter.attacks.i_blitzPunchLevel);
    vo.i_blitzKickLevel = Fit<uint8_t>(fighter.attacks.i_blitzKickLevel);
    vo.i_comboPunchLevel = Fit<uint8_t>(fighter.attacks.i_comboPunchLevel);
    vo.i_comboKickLevel = Fit<uint8_t>(fighter.attacks.i_comboKickLevel);
    vo.i_hitCount = Fit<int16_t>(fighter.attacks.i_hitCount);
    vo.i_points = seat ? seat->m_totalScore : 0;
    vo.f_currentLife = fighter.f_currentLife;
    vo.f_currentStun = fighter.f_currentStun;
    vo.f_currentSpecial = fighter.f_currentSpecial;

    vo.Set(NormalPlayerVO::b_inRun, fighter.movement.b_inRun);
    vo.Set(NormalPlayerVO::b_inAir, fighter.b_inAir);
    vo.Set(NormalPlayerVO::b_moveInput,
           input && (input->Holds(INPUT_TYPE::UP) || input->Holds(INPUT_TYPE::DOWN) ||
                     input->Holds(INPUT_TYPE::LEFT) || input->Holds(INPUT_TYPE::RIGHT)));
    vo.Set(NormalPlayerVO::b_right, fighter.b_right);
    vo.Set(NormalPlayerVO::b_walkBack, fighter.b_inWalkBack);
    vo.Set(NormalPlayerVO::b_friendlyFire, fighter.b_friendlyFire);
    vo.Set(NormalPlayerVO::b_disableReceiveHit, fighter.hits.b_disableReceiveHit);

    vo.v2_walkingSpeed = fighter.movement.info_movimentation.v2_walkingSpeed;
    vo.v2_runningSpeed = fighter.movement.info_movimentation.v2_runningSpeed;
    vo.v2_position = fighter.GetTransformPosition();
    vo.v2_currentSpeed = fighter.v2_currentSpeed;
    vo.v2_groundReference = fighter.v2_groundReference;
    return vo;
}

// ---- What a copy makes of it

void FighterOnline::FillFromPlayerVO(const NormalPlayerVO& vo) {
    if (fighter.b_inEvent || b_disableOnlineUpdate || b_disableVOAndRPCs) return;
    vo_lastVo = vo;
    v2_ownerPlayerPosition = vo.v2_position;
    v2_ownerPlayerGroundReference = vo.v2_groundReference;

    PlayerMovimentationInfo& speeds = fighter.movement.info_movimentation;
    if (vo.v2_walkingSpeed != Vector2{}) speeds.v2_walkingSpeed = vo.v2_walkingSpeed;
    if (vo.v2_runningSpeed != Vector2{}) speeds.v2_runningSpeed = vo.v2_runningSpeed;
    FollowLevels(vo);
    fighter.attacks.i_hitCount = vo.i_hitCount;
    FollowScore(vo.i_points);
    fighter.b_friendlyFire = vo.Is(NormalPlayerVO::b_friendlyFire);
    fighter.hits.b_disableReceiveHit = vo.Is(NormalPlayerVO::b_disableReceiveHit);

    FollowPlace(vo);
    FollowOrientation(vo);
    FollowState(vo);
    fighter.b_inWalkBack = vo.Is(NormalPlayerVO::b_walkBack);
    fighter.movement.b_inRun = vo.Is(NormalPlayerVO::b_inRun);
    fighter.f_currentLife = vo.f_currentLife;
    fighter.f_currentStun = vo.f_currentStun;
    fighter.f_currentSpecial = vo.f_currentSpecial;
}

void FighterOnline::FollowLevels(const NormalPlayerVO& vo) {
    FighterAttacks& attacks = fighter.attacks;
    if (attacks.i_blitzKickLevel != vo.i_blitzKickLevel) attacks.BlitzKickLevelUp(vo.i_blitzKickLevel);
    if (attacks.i_blitzPunchLevel != vo.i_blitzPunchLevel) attacks.BlitzPunchLevelUp(vo.i_blitzPunchLevel);
    if (attacks.i_comboKickLevel != vo.i_comboKickLevel) attacks.ComboLevelUp(0, vo.i_comboKickLevel);
    if (attacks.i_comboPunchLevel != vo.i_comboPunchLevel) attacks.ComboLevelUp(1, vo.i_comboPunchLevel);
}

void FighterOnline::FollowScore(int points) {
    if (const PlayerSlot* seat = SeatOf(fighter)) fighter.ForceAddPoints(points - seat->m_totalScore);
}

bool FighterOnline::IsScripted() const {
    return fighter.input_playerInput && fighter.input_playerInput->b_animInputs;
}

void FighterOnline::FollowPlace(const NormalPlayerVO& vo) {
    if (fighter.IsIn(STUN, RECOVERY, DEAD_TIME) || IsScripted()) return;
    const Vector2 target = vo.v2_groundReference;
    const bool isOnGround = !fighter.b_inAir && !vo.Is(NormalPlayerVO::b_inAir);
    if (isOnGround && Distance(fighter.v2_groundReference, target) > TOO_FAR_TO_WALK)
        return ForceOnlinePositions();
    if (fighter.IsIn(RECEIVE_DAMAGE, CAPTURED, GRAB)) return;
    b_makeOnlineMove = true;
    SetMoveTarget(target.x, target.y, vo.Is(NormalPlayerVO::b_moveInput) ? float(Rooms::Ping()) : 0);
}

void FighterOnline::FollowOrientation(const NormalPlayerVO& vo) {
    const bool right = vo.Is(NormalPlayerVO::b_right);
    const bool suffersAlone =
        fighter.IsIn(RECEIVE_DAMAGE, DEAD_TIME, STUN) && fighter.enum_playerState != vo.i_playerState;
    if (fighter.IsIn(CAPTURED, RECOVERY) || suffersAlone) return;
    if (fighter.IsIn(GRAB) && fighter.b_right != right)
        fighter.grabs.b_frontGrab = !fighter.grabs.b_frontGrab;
    fighter.ForceOrientation(right);
}

// All other states come with actions and calls.
void FighterOnline::FollowState(const NormalPlayerVO& vo) {
    const bool blocks = fighter.IsIn(BLOCK), shouldBlock = vo.i_playerState == BLOCK;
    if (shouldBlock && !blocks) {
        fighter.attacks.b_block = true;
        fighter.enum_playerState = BLOCK;
        fighter.ForceOrientation(vo.Is(NormalPlayerVO::b_right));
        ForceOnlinePositions();
    } else if (!shouldBlock && (blocks || fighter.attacks.b_block)) {
        fighter.attacks.b_block = false;
        fighter.enum_playerState = vo.i_playerState;
    }
    if (IsOneOf(vo.i_playerState, GET_ITEM, GET_ITEM_RETURN)) fighter.enum_playerState = vo.i_playerState;
}

// ---- Walking there

void FighterOnline::SetMoveTarget(float targetX, float targetY, float ping) {
    Vector2& ground = fighter.v2_groundReference;
    const bool arrivedX = std::abs(targetX - ground.x) < f_onlineMoveStopMargin;
    const bool arrivedY = std::abs(targetY - ground.y) < f_onlineMoveStopMargin;
    if (arrivedX) ground.x = targetX;
    if (arrivedY) ground.y = targetY;
    if (arrivedX && arrivedY) {
        if (ping != 0) return;  // it walks on, and so does the copy
        DisableMoveTarget();
        if (!fighter.IsIn(STUN, RECOVERY, DEAD_TIME) && !fighter.b_inAir && vo_lastVo &&
            !vo_lastVo->Is(NormalPlayerVO::b_inAir))
            ForceOnlinePositions();
        return;
    }

    const Vector2 way = Vector2{targetX, targetY} - ground;
    b_leftOnlineMoveBlock = way.x < 0 && !fighter.movement.b_lockedLeft;
    b_rightOnlineMoveBlock = way.x > 0 && !fighter.movement.b_lockedRight;
    b_downOnlineMoveBlock = way.y < 0;
    b_upOnlineMoveBlock = way.y > 0;
    Vector2& target = v2_targetPositionForOnlineMove;
    target = ground + way * (1 + ping / 1000);
    const PlayerMovimentationInfo& lane = fighter.movement.info_movimentation;
    target.y = std::max(lane.f_lowerLimit, std::min(target.y, lane.f_upperLimit));
}

void FighterOnline::DisableMoveTarget() {
    b_upOnlineMoveBlock = b_downOnlineMoveBlock = b_leftOnlineMoveBlock = b_rightOnlineMoveBlock = false;
}

void FighterOnline::OnlineFakeInput() {
    Vector2& ground = fighter.v2_groundReference;
    const Vector2 target = v2_targetPositionForOnlineMove;
    auto endAt = [this](bool& held, float& place, float goal, bool isBeyond) {
        if (!held || (!isBeyond && std::abs(place - goal) >= f_onlineMoveStopMargin)) return;
        held = false;
        place = goal;
    };
    endAt(b_downOnlineMoveBlock, ground.y, target.y, ground.y < target.y);
    endAt(b_upOnlineMoveBlock, ground.y, target.y, ground.y > target.y);
    endAt(b_leftOnlineMoveBlock, ground.x, target.x, ground.x < target.x || fighter.movement.b_lockedLeft);
    endAt(b_rightOnlineMoveBlock, ground.x, target.x, ground.x > target.x || fighter.movement.b_lockedRight);

    const bool moves =
        b_upOnlineMoveBlock || b_downOnlineMoveBlock || b_leftOnlineMoveBlock || b_rightOnlineMoveBlock;
    const bool ownerStands =
        vo_lastVo && !vo_lastVo->Is(NormalPlayerVO::b_inAir) && !vo_lastVo->Is(NormalPlayerVO::b_moveInput);
    if (!moves && ownerStands && !fighter.b_inAir && !fighter.IsIn(STUN, RECOVERY, RECEIVE_DAMAGE, DEAD_TIME))
        ForceOnlinePositions();

    DummyPlayerInput& buttons = fighter.input_playerInput->GetOnlineInputs();
    buttons.DownDown(b_downOnlineMoveBlock);
    buttons.UpDown(b_upOnlineMoveBlock);
    buttons.LeftDown(b_leftOnlineMoveBlock);
    buttons.RightDown(b_rightOnlineMoveBlock);
}

void FighterOnline::ForceOnlinePositions() {
    if (!vo_lastVo) return;
    fighter.SetTransformPosition(v2_ownerPlayerPosition);
    fighter.v2_groundReference = v2_ownerPlayerGroundReference;
}

void FighterOnline::ResetOwnerPositions() {
    v2_ownerPlayerPosition = fighter.GetTransformPosition();
    v2_ownerPlayerGroundReference = fighter.v2_groundReference;
}

// ---- Who drives it

void FighterOnline::CheckInputs() {
    const bool follows = !fighter.GetPlayerIsOwner();
    if (fighter.input_playerInput) fighter.input_playerInput->EnableOnlineInputs(follows);
    fighter.b_executeActions = follows;
}

void FighterOnline::ChangeOwnerReset() {
    CheckInputs();
    FighterAttacks& attacks = fighter.attacks;
    fighter.b_attackInAction = attacks.b_missAttack = false;
    attacks.b_authorizePlayMissAttackSound = attacks.b_authorizePlayVoiceAttackSound = false;
    if (!fighter.IsIn(STUN, RECEIVE_DAMAGE, DEAD_TIME, BLOCK)) fighter.movement.StopForcedMovimentation();
    fighter.b_inAction = false;
    Reset();
}

void FighterOnline::Reset() {
    DisableMoveTarget();
    ResetOwnerPositions();
    vo_lastVo.reset();
}
