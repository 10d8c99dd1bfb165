#include "core/fighter/FighterOnline.h"

#include <limits>

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/service/Rooms.h"
#include "stage/session/GameSession.h"

using enum PLAYER_STATE;

constexpr float TOO_FAR_TO_WALK = 50;

FighterOnline::FighterOnline(NormalPlayerController& fighter) : OnlineSteering(fighter), fighter(fighter) {}

// ---- What the owner reports

template<class Field>
static Field Fit(int value) {
    using Limits = std::numeric_limits<Field>;
    return Field(std::clamp<int>(value, Limits::min(), Limits::max()));
}

static PlayerSlot* SeatOf(NormalPlayerController& fighter) {
    GameSession* session = GameSession::Instance.Get();
    const bool hasSeat = fighter.i_myPlayerIndex >= 0 && fighter.i_myPlayerIndex < GameState::kMaxPlayerSlots;
    return session && hasSeat ? session->GetPlayer(fighter.i_myPlayerIndex) : nullptr;
}

NormalPlayerVO FighterOnline::GeneratePlayerVO() const {
    const PlayerInput* input = fighter.input_playerInput.Get();
    const PlayerSlot* seat = SeatOf(fighter);
    NormalPlayerVO vo;
    vo.i_playerState = fighter.GetPlayerState();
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

void FighterOnline::FillFromPlayerVO(NormalPlayerVO vo) {
    if (b_disableOnlineUpdate || b_disableVOAndRPCs) return;
    RiseWithOwner(vo);
    if (fighter.b_inEvent) return;
    // After a silence of the line a friend may be far ahead. Then his copy pulls at the picture's edge, as he
    // would on one machine.
    vo.v2_position = fighter.movement.KeepOnScreen(vo.v2_position);
    vo.v2_groundReference = fighter.movement.KeepOnScreen(vo.v2_groundReference);
    if (AwaitsNewOwner(vo)) {
        vo.v2_position = fighter.GetTransformPosition();
        vo.v2_groundReference = fighter.v2_groundReference;
        vo.Set(NormalPlayerVO::b_moveInput, false);
    }
    HearOwner(vo.v2_position, vo.v2_groundReference, vo.Is(NormalPlayerVO::b_inAir),
              vo.Is(NormalPlayerVO::b_moveInput));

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
    fighter.movement.ForceRun(vo.Is(NormalPlayerVO::b_inRun));
    if (vo.f_currentLife > fighter.f_currentLife) countedLife_.reset();  // it has been healed
    fighter.f_currentLife = vo.f_currentLife;
    fighter.f_currentStun = vo.f_currentStun;
    fighter.f_currentSpecial = vo.f_currentSpecial;
}

// A script that holds one of the two keeps the call that tells of it from being sent or heard.
void FighterOnline::RiseWithOwner(const NormalPlayerVO& vo) {
    const bool isOwnerAlive = vo.f_currentLife > 0 && vo.i_playerState != DEAD_TIME;
    if (!fighter.b_isEnemy && fighter.b_deadActionStartCalled && isOwnerAlive)
        fighter.ResetPlayer(fighter.v2_groundReference, /*invincibility=*/0, /*stopUpdateProcessor=*/false,
                            /*distance=*/0, /*blockRpc=*/true);
}

void FighterOnline::FollowLevels(const NormalPlayerVO& vo) {
    FighterAttacks& attacks = fighter.attacks;
    if (attacks.i_blitzKickLevel != vo.i_blitzKickLevel) attacks.BlitzKickLevelUp(vo.i_blitzKickLevel);
    if (attacks.i_blitzPunchLevel != vo.i_blitzPunchLevel) attacks.BlitzPunchLevelUp(vo.i_blitzPunchLevel);
    if (attacks.i_comboKickLevel != vo.i_comboKickLevel)
        attacks.ComboLevelUp(/*punchFinisher=*/0, vo.i_comboKickLevel);
    if (attacks.i_comboPunchLevel != vo.i_comboPunchLevel)
        attacks.ComboLevelUp(/*punchFinisher=*/1, vo.i_comboPunchLevel);
}

void FighterOnline::FollowScore(int points) {
    if (const PlayerSlot* seat = SeatOf(fighter)) fighter.ForceAddPoints(points - seat->m_totalScore);
}

bool FighterOnline::IsScripted() const {
    return fighter.input_playerInput && fighter.input_playerInput->b_animInputs;
}

// Its new owner goes on from where he last knew it, mostly the same way. It would go back there, only to come
// again.
bool FighterOnline::AwaitsNewOwner(const NormalPlayerVO& vo) const {
    constexpr float LONGEST = 0.5f, NEAR = 25;
    if (Clock::SceneTime() - handedOverAt_ > LONGEST || !fighter.IsIn(IDLE, WALK, RUN) || fighter.b_inAir ||
        vo.Is(NormalPlayerVO::b_inAir))
        return false;
    const Vector2 ahead = fighter.v2_groundReference - vo.v2_groundReference, speed = vo.v2_currentSpeed;
    const bool comesNearer = ahead.x * speed.x + ahead.y * speed.y > 0;
    return ahead.Length() < NEAR && (comesNearer || speed == Vector2{});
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
    const bool suffers = fighter.IsIn(RECEIVE_DAMAGE, DEAD_TIME, STUN);
    if (!suffers) unhurtAt_ = Clock::SceneTime();
    // Its owner may still tell of an earlier blow, and who turns while he is pushed flies the other way.
    const bool isNewsToOwner = Clock::SceneTime() - unhurtAt_ < float(Rooms::Ping()) / 1000;
    const bool suffersAlone = suffers && (isNewsToOwner || fighter.GetPlayerState() != vo.i_playerState);
    if (fighter.IsIn(CAPTURED, RECOVERY) || suffersAlone) return;
    if (fighter.IsIn(GRAB) && fighter.b_right != right) fighter.grabs.TurnAbout();
    fighter.ForceOrientation(right);
}

// All other states come with actions and calls. Who is struck here is so at home when the call gets there.
void FighterOnline::FollowState(const NormalPlayerVO& vo) {
    if (fighter.IsIn(RECEIVE_DAMAGE, STUN, CAPTURED, DEAD_TIME)) return;
    const bool blocks = fighter.IsIn(BLOCK), shouldBlock = vo.i_playerState == BLOCK;
    if (shouldBlock && !blocks) {
        fighter.attacks.b_block = true;
        fighter.Enter(BLOCK);
        fighter.ForceOrientation(vo.Is(NormalPlayerVO::b_right));
        ForceOnlinePositions();
    } else if (!shouldBlock && (blocks || fighter.attacks.b_block)) {
        fighter.attacks.b_block = false;
        fighter.Enter(vo.i_playerState);
    }
    if (IsOneOf(vo.i_playerState, GET_ITEM, GET_ITEM_RETURN)) fighter.Enter(vo.i_playerState);
}

// ---- Walking there

OnlineSteering::Leeway FighterOnline::GetLeeway() const {
    const FighterMovement& movement = fighter.movement;
    return {movement.info_movimentation.f_lowerLimit, movement.info_movimentation.f_upperLimit,
            !fighter.IsIn(GRAB, STUN, RECOVERY, RECEIVE_DAMAGE, DEAD_TIME), movement.b_lockedLeft,
            movement.b_lockedRight};
}

void FighterOnline::SetMoveTarget(float targetX, float targetY, float ping) {
    OnlineSteering::SetMoveTarget({targetX, targetY}, ping, GetLeeway());
}

void FighterOnline::OnlineFakeInput() {
    HoldButtons(fighter.input_playerInput->GetOnlineInputs(), GetLeeway());
}

// ---- Who drives it

void FighterOnline::CheckInputs() {
    const bool follows = !fighter.GetPlayerIsOwner();
    if (fighter.input_playerInput) fighter.input_playerInput->EnableOnlineInputs(follows);
    fighter.b_executeActions = follows;
}

void FighterOnline::CountBlow(float damage) {
    countedLife_ = std::min(countedLife_.value_or(fighter.f_currentLife), fighter.f_currentLife) - damage;
}

void FighterOnline::ChangeOwnerReset() {
    CheckInputs();
    if (countedLife_ && fighter.GetPlayerIsOwner())
        fighter.f_currentLife = std::min(fighter.f_currentLife, *countedLife_);
    countedLife_.reset();
    fighter.ClearActionsForExecutions();
    fighter.ClearGeneratedPlayerActions();
    fighter.attacks.ForgetAttack();
    if (!fighter.IsIn(STUN, RECEIVE_DAMAGE, DEAD_TIME, BLOCK)) fighter.movement.StopForcedMovimentation();
    fighter.b_inAction = false;
    ForgetOwner();
    handedOverAt_ = Clock::SceneTime();
}
