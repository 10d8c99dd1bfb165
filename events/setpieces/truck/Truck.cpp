/*
 * Moves a truck through its states, in which it stands, creeps, races off or runs everybody over,
 * until it reaches the end of its path. ChangeState is for changes the master decides for all
 * machines, DoChangeState for those each machine makes by itself; the latter notes the state, lets
 * Enter set speed, clip and boxes, and restarts the timeout. Each frame MovimentationProcessor
 * checks that timeout, flashes the boxes, looks for the ends and moves. Once _actionsEnded is set,
 * only FullBreak is still taken.
 */
#include "events/setpieces/truck/Truck.h"

#include "core/attack/NormalPlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/object/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "events/staging/CameraTakeover.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

DESCRIBE(Truck, StrikingLevelObject,
         FIELDS(EndLimit, BorderEndLimit, SetCameraLimit, Waves, WaitBeforeRunTime, Idle, Moving, Breaked,
                FullSpeed, Breaking, Broken, OnBreakTime, MovingTime, BreakTime, Collider, BigCollider, hit,
                BigHit, WallCollider, RespawnPoints, MaximumAllowedXDifference),
         METHODS(StartFullSpeed, CutSceneEnded, StartBreaking, Break, RPCChangeTruckState))
DESCRIBE(TruckColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

static constexpr float PATIENCE = 1;  // seconds for the master's word to come

static bool FollowsMaster() { return GameState::isOnline && !Rooms::IsMaster(); }

void Truck::CheckContent(Reading& reading) const {
    if (!EndLimit || !Collider || !BigCollider || !hit || !BigHit || !WallCollider)
        reading.Mistake("a truck needs EndLimit, WallCollider, both boxes and their hits");
}

// The two boxes differ in what they do: Collider deals an ordinary hit, while BigCollider has
// hitKill and ends the fighter's game. FlashBoxes uses the first while the truck drives and the
// second while it stands.
void Truck::OnStart() {
    Collider->Root = BigCollider->Root = this;
    Collider->hit = hit;
    BigCollider->hit = BigHit;
    BigCollider->hitKill = true;
    SetCollidersActive(false);
    ChangeVisibility(false);
    WallCollider->SetActive(false);
    for (const Ref<Wave>& wave : Waves)
        if (wave) wave->WaveEnded.Add<&Truck::WaveEnded>(*this);
}

void Truck::SetCollidersActive(bool state) {
    Collider->Host().SetActive(state);
    BigCollider->Host().SetActive(state);
}

// ---- What the stage asks of it

void Truck::OnTriggered() {
    if (_actionsEnded) return;
    SetCollidersActive(false);
    ChangeVisibility(true);
    WallCollider->SetActive(true);
    ChangeState(MovementType::Working);
    SetActonsForSpawn(true);
}

void Truck::StartFullSpeed() {
    if (_actionsEnded) return;
    SetCollidersActive(true);
    // The master sends its own x along, so that a truck that has drifted too far elsewhere can be
    // set right.
    ChangeState(MovementType::FullSpeed, Position().x);
    if (FollowsMaster()) StartRoutine(DriveOnUntold());
}

// A follower waits a second for the master's FullSpeed and then drives off by itself, so a late
// message does not leave the truck standing.
Routine Truck::DriveOnUntold() {
    if (_actualState == MovementType::FullSpeed) co_return;
    co_await StageController::WaitInPlay(PATIENCE);
    if (_actualState == MovementType::FullSpeed) co_return;
    // This machine may have become the master during the wait; then no word is to come, and
    // nothing must be skipped later.
    isAheadOfMaster_ = FollowsMaster();
    DoChangeState(MovementType::FullSpeed);
}

void Truck::StartBreaking() {
    if (_actionsEnded) return;
    SetCollidersActive(true);
    DoChangeState(MovementType::Breaking);
}

void Truck::Break() {
    if (_actionsEnded) return;
    _isOnWave = true;
    DoChangeState(MovementType::Broken);
}

void Truck::WaveEnded(Wave& p_wave) {
    // Each wave is heard only once; a later end of the same wave does not send the truck off
    // again.
    p_wave.WaveEnded.Remove<&Truck::WaveEnded>(*this);
    _isOnWave = false;
    StartRoutine(DriveOnLater());
}

Routine Truck::DriveOnLater() {
    co_await StageController::WaitInPlay(WaitBeforeRunTime);
    StartFullSpeed();
}

// ---- Its states

void Truck::ChangeState(MovementType type, float p_x) {
    NetView* view = Get<NetView>();
    if (!GameState::isOnline || !view)
        DoChangeState(type, p_x);
    else if (Rooms::IsMaster())
        view->Send(To::All, "RPCChangeTruckState", int(type), p_x);
}

void Truck::RPCChangeTruckState(int type, float p_x) {
    // FullBreak is not taken from the net, because each machine finds the end of the path itself
    // in CheckPathEnd.
    const bool isItsOwnAffair = MovementType(type) == MovementType::FullBreak;
    if (type < 0 || type > int(MovementType::RunOver) || isItsOwnAffair || !std::isfinite(p_x)) return;
    // If this truck has already driven off untold, the master's late FullSpeed is swallowed once.
    // Acting on it would restart the acceleration and could throw the truck back to where the
    // master's was.
    const bool isOldNews =
        isAheadOfMaster_ && FollowsMaster() && MovementType(type) == MovementType::FullSpeed;
    if (isOldNews)
        isAheadOfMaster_ = false;
    else
        DoChangeState(MovementType(type), p_x);
}

void Truck::DoChangeState(MovementType type, float p_x) {
    if (_actionsEnded && type != MovementType::FullBreak) return;
    // Move blends from this old speed to the one that Enter sets, so it must be kept before Enter
    // runs.
    _lastSpeed = _speed;
    _actualState = type;
    // Only a follower is corrected, and only when a place above 0 was given. With 50 allowed, a
    // truck at 300 stays there when told 340 and jumps when told 380.
    if (FollowsMaster() && p_x > 0 && std::abs(Position().x - p_x) > MaximumAllowedXDifference)
        SetPosition({p_x, Position().y, Position().z});
    Enter(type);

    _onceTimeout = true;
    // The state is read again instead of type, since Enter may have moved on: RunOver comes back
    // as FullSpeed and gets MovingTime.
    _lastEventOcurrence = _actualState == MovementType::Broken   ? OnBreakTime
                          : _actualState == MovementType::Stoped ? BreakTime
                                                                 : MovingTime;
}

void Truck::Enter(MovementType type) {
    switch (type) {
        case MovementType::FullSpeed:
            Drive(FullSpeed);
            OnFullSpeed();
            // With the truck at 500 and a border of 60, the picture's left limit goes to 440.
            if (CameraTargetController* target = CameraTakeover::StageTarget(); target && SetCameraLimit)
                target->SetLimitLeft(Position().x - BorderEndLimit, /*p_inWave=*/false, /*p_force=*/true);
            return;
        case MovementType::Breaking:
            Drive(Breaking);
            return OnBreaking();
        case MovementType::Broken:
            SetCollidersActive(false);
            // The speed given to a standing truck does not move it, as Move is skipped then; it is
            // the speed from which the next drive starts to blend.
            Stand(Breaked, Broken);
            return OnBroke();
        case MovementType::Working:
            Stand(Idle, Broken);
            return OnWorking();
        case MovementType::Stoped:
            SetCollidersActive(false);
            Stand(Idle, 0);
            return OnStop();
        case MovementType::SlowAdvance:
            SetCollidersActive(true);
            Drive(Breaking);
            return OnSlowAdvance();
        case MovementType::FullBreak:
            // This is passed twice: the first time DoEndPath sets _actionsEnded and asks for
            // FullBreak again, and the second time the truck comes to its stand.
            if (!_actionsEnded) return DoEndPath();
            Stand(Breaked, 0);
            return OnFullBreak();
        case MovementType::RunOver:
            return DoGameOver();
    }
}

void Truck::Drive(float speed) {
    if (TryPlayAnimation(Moving)) _isMoving = true;
    _speed = speed;
    _moveTime = 0;
}

void Truck::Stand(const std::string& clip, float speed) {
    if (TryPlayAnimation(clip)) _isMoving = false;
    _speed = speed;
}

// ---- Each frame

void Truck::MovimentationProcessor() {
    if (_actionsEnded) return;
    if (IsCheckingTimeout) {
        CheckTimeout();
        FlashBoxes();
    }
    // _isMoving is asked anew before each step, because the step before may have stopped the truck
    // or ended its path.
    if (_isMoving) CheckScreenPosition();
    if (_isMoving) CheckPathEnd();
    if (_isMoving) Move();
}

// The time is used up once per state. Broken lasts OnBreakTime and gives way to SlowAdvance; that
// lasts MovingTime and then alternates with Stoped, which lasts BreakTime. Other states just let
// it run out. Each machine counts for itself.
void Truck::CheckTimeout() {
    if (!_onceTimeout || _lastEventOcurrence > 0) {
        _lastEventOcurrence -= Clock::Delta();
        return;
    }
    _onceTimeout = false;
    if (IsOneOf(_actualState, MovementType::Broken, MovementType::Stoped))
        DoChangeState(MovementType::SlowAdvance);
    else if (_actualState == MovementType::SlowAdvance)
        DoChangeState(MovementType::Stoped);
}

// Each time a box comes on, it hits anew whoever is inside.
void Truck::FlashBoxes() {
    const bool drives =
        IsOneOf(_actualState, MovementType::FullSpeed, MovementType::Breaking, MovementType::SlowAdvance);
    if (!drives && !IsOneOf(_actualState, MovementType::Broken, MovementType::Stoped)) return;
    _colliderFlashTimer += Clock::Delta();
    // With a MovingTime of 4, the box changes every quarter of a second while driving and every
    // second while standing.
    if (_colliderFlashTimer < MovingTime * (drives ? 0.0625f : 0.25f)) return;
    _colliderFlashTimer = 0;
    SceneObject& box = (drives ? Collider : BigCollider)->Host();
    box.SetActive(!box.IsActiveSelf());
}

void Truck::Move() {
    if (_moveTime < 1) _moveTime += Clock::Delta();
    // The square makes the change of speed start gently: from 0 to 200 the truck has 50 after half
    // a second and 200 after a full one.
    const float speed = Lerp(_lastSpeed, _speed, _moveTime * _moveTime);
    SetPosition(Position() + Vector3{speed * Clock::Delta(), 0});
}

// ---- Its two ends

void Truck::CheckScreenPosition() {
    const StageReferences* view = StageReferences::Main();
    // Only the leading machine judges this, and tells the others by ChangeState. At FullSpeed the
    // truck may cross the edge, as it does when it leaves after a wave.
    if (!_isOnWave || !view || FollowsMaster() || _actualState == MovementType::FullSpeed) return;
    if (Position().x >= view->anchor_upperRight->Position().x - BorderEndLimit)
        ChangeState(MovementType::RunOver);
}

void Truck::DoGameOver() {
    _isOnWave = false;
    // RunOver is only passed through: the truck races on to the end of its path while the seats
    // are dropped from the game.
    DoChangeState(MovementType::FullSpeed);
    SetCollidersActive(false);
    GetGameSession();
    if (gameSession)
        for (const auto& seat : gameSession->m_players)
            if (seat) seat->DropFromGame();
    OnKillAll();
}

void Truck::CheckPathEnd() {
    if (Position().x >= EndLimit->Position().x) DoEndPath();
}

void Truck::DoEndPath() {
    _isOnWave = false;
    // This must be set before the change of state, or Enter would call DoEndPath again and again.
    _actionsEnded = true;
    DoChangeState(MovementType::FullBreak);
    SetCollidersActive(false);
    SetActonsForSpawn(false);
    OnAnctionEnded();
}

// ---- Who is in its way

void Truck::Hited(NormalPlayerColliderInfo& other) {
    const AnimatedSpriteObject* body = GetAnimatedSprite();
    ShowHitSpark(Collider->Get<TriggerBox>(), other.collider_boxCollider.Get(),
                 body ? body->sprite.Get() : nullptr);
    // Offline and outside MODETROVALIS, a hit by the standing or creeping truck sets it to Stoped
    // anew, so BreakTime starts over and the player gets time to get away.
    const bool isLenient = !GameState::isOnline && GameState::currentPlayMode != Game_Mode::MODETROVALIS;
    if (isLenient && IsOneOf(_actualState, MovementType::Stoped, MovementType::SlowAdvance))
        ChangeState(MovementType::Stoped);
    OnHit();
}

void Truck::SetActonsForSpawn(bool isOn) {
    GetGameSession();
    if (!gameSession) return;
    for (const auto& seat : gameSession->m_players) {
        if (seat && isOn) seat->actionDead.Add<&Truck::RepositionPlayers>(*this);
        if (seat && !isOn) seat->actionDead.Remove<&Truck::RepositionPlayers>(*this);
    }
}

void Truck::RepositionPlayers(PlayerSlot& playerSlot, Vector2, bool lifeEmpty) {
    // A player without lives left is not brought back, so there is nobody to place.
    if (!lifeEmpty) StartRoutine(PutAhead(&playerSlot));
}

Routine Truck::PutAhead(Ref<PlayerSlot> seat) {
    constexpr float SAFE_TIME = 2, DROP = 60;
    co_await EndOfFrame{};  // the stage brings the fighter back too, and may hear of the death later
    // Seat or fighter may be gone after the wait. A negative seat index turns into a huge number
    // by the cast and is caught by the same comparison as one beyond the list.
    if (!seat || !seat->m_playerController || size_t(seat->m_slotIdx) >= RespawnPoints.size()) co_return;
    const Ref<SceneObject>& point = RespawnPoints[size_t(seat->m_slotIdx)];
    // Only a fighter behind its point is moved: with the point at 450, one at 300 is put there and
    // one at 500 stays.
    if (point && seat->m_playerController->v2_groundReference.x < point->Position().x)
        seat->m_playerController->ResetPlayer(point->Position(), SAFE_TIME, /*stopUpdateProcessor=*/false,
                                              DROP,
                                              /*blockRpc=*/false);
}

void TruckColliderInfo::ContactBegan(TriggerBox& mine, TriggerBox& other) {
    auto* its = other.Get<NormalPlayerColliderInfo>();
    if (enum_colliderType != COLLIDER_TYPE::HIT || !Root || !its) return;
    NormalPlayerController* fighter = its->FighterInReach(Root->v2_groundReference, *hit);
    // Each machine deals hits only to the fighters it owns, so one contact seen on several
    // machines does not count several times.
    if (!fighter || !fighter->GetPlayerIsOwner()) return;
    Root->Hited(*its);
    if (hitKill) return fighter->GameOverHit(fighter);
    fighter->ReceiveHit(&mine, &other, nullptr, hit, {}, /*forceHitSuccess=*/false, /*blockRPC=*/false);
}
