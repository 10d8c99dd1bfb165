/*
 * Takes a boss from waiting through battle to death. Until the battle begins, AfterFrame only
 * animates him or calls StartBattle; from then on each frame follows the owner, runs the
 * Processors and may call the escort. His life decides his band, from which GetPhase by default
 * takes the phase, and a change of band changes the escort. On the owner, life at 0 leads to
 * DeadStart, which stops attack, shots and wave; DeadFinish ends his dying later. The flags
 * b_startBattle and b_deadActionStartCalled gate nearly all of this.
 */
#include "bosses/framework/StageBoss.h"

#include "bosses/framework/StageBossAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "stage/waves/Wave.h"

DESCRIBE(StageBoss, PlayerController,
         FIELDS(b_turnOn, bossLife_easy, bossLife_normal, bossLife_hard, bossLife_elite, wave_myWave,
                b_disableWaves),
         METHODS(StartBattle, Reset, RPCReset))

// ---- Before the battle

void StageBoss::Created() {
    PlayerController::Created();
    PlayerAnimation* animation = animation_playerAnimation.Get();
    if (!animation) return;
    animation->playerController_player = this;
    if (animation->shadow_Shadow) animation->shadow_Shadow->dy_object = this;
    animation->ActionAnimationCompleted.Add<&StageBoss::AnimationCompleted>(*this);
    animation->ActionAnimationEventTriggered.Add<&StageBoss::AnimationEventTriggered>(*this);
    b_right = animation->b_startLookingRight;
}

void StageBoss::Started() {
    RegisterShakeCam();
    startPlace_ = v2_groundReference = GetTransformPosition();
    b_right = b_initialOrientationIsRight;
    b_netViewIsMine = GetPlayerIsOwner();
    Rooms::MASTER_CHANGED.Add(*this, [this](const RoomPlayer& master) { MasterChange(master.id); });
    // If the battle has already begun, choosing again would give him back the life he has lost.
    if (!b_startBattle && !IsDying()) ChooseLife();  // his bar may be seen before he begins
    KeepEscortPictures();
    AnimationProcessor();
    if (b_turnOn) StartBattle();
}

StageController* StageBoss::GetStageController() {
    if (!stageController_stageController) stageController_stageController = StageController::Instance;
    return stageController_stageController.Get();
}

StageBossAnimation* StageBoss::GetAnimation() const {
    return dynamic_cast<StageBossAnimation*>(animation_playerAnimation.Get());
}

void StageBoss::StartBattle() {
    b_turnOn = b_startBattle = true;
    if (IsDying()) return;  // he was beaten on another machine while this one still showed his entrance
    ChooseLife();
    if (!HasSetup()) return;
    if (wave_myWave) {
        // The lists must be those of the phase in force before the wave starts, and ChooseLife has
        // just put him back in the HIGH band.
        wave_myWave->Host().SetActive(true);
        ChangeEscort();
        wave_myWave->StartWave();
    }
    BeginBattle();
}

void StageBoss::Reset() {
    if (IsDying()) return;
    BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    DropAttack();
    RemoveShots();
    KillEnemies();
    // His life isn't refilled here; ChooseLife does that when StartBattle runs again.
    b_turnOn = b_startBattle = b_inAir = false;
    b_right = b_initialOrientationIsRight;
    v2_currentSpeed = {};
    PlaceAt(startPlace_, startPlace_);
    // By default this makes the copies run Reset too. They aren't owners, so their own TellReset
    // sends nothing further.
    TellReset();
    RESET();
}

void StageBoss::ChooseLife() {
    constexpr size_t MOST_PLAYERS = 4;
    const BossLife tables[] = {bossLife_easy, bossLife_normal, bossLife_hard, bossLife_elite};
    const size_t difficulty = size_t(Game_Difficulty(GameState::currentDifficulty));
    // A difficulty outside the four tables gets a default BossLife instead of a read past the
    // array.
    const BossLife table = difficulty < std::size(tables) ? tables[difficulty] : BossLife{};
    const StageController* stage = GetStageController();
    const BossLife::Row row = table.For(stage ? stage->players.size() : MOST_PLAYERS);
    f_currentLife = f_maxLife = row.life;
    f_firstRangeValue = row.firstRange;
    f_secondRangeValue = row.secondRange;
    enum_lifeLevel = LIFE_LEVEL::HIGH;
}

// ---- The frame

bool StageBoss::StandsStill() {
    // Online a pause stops him only once the game is over, since the others play on until then.
    const bool isGameOver = StageGUI::Current && StageGUI::Current->IsGameOver();
    return StageController::SpecialInAction ||
           (StageController::IsGamePaused && (!GameState::isOnline || isGameOver));
}

void StageBoss::AfterFrame() {
    if (!b_startBattle) {
        // This frame only starts the battle and animates; his Processors run from the next one.
        if (b_turnOn) StartBattle();
        return AnimationProcessor();
    }
    SetAudible(!StandsStill() && !b_stopUpdateProcessor);
    if (StandsStill()) return AnimationProcessor();
    if (b_stopUpdateProcessor || !HasSetup()) return;

    b_receiveHit = b_hitConfirmation = false;
    FollowOwner();
    Processors();
    CallEscort();
}

void StageBoss::Processors() {
    AdjustCollidersAndPivos();
    LifeProcessor();
    // LifeProcessor comes first, so a boss who dies in this frame doesn't attack in it. Movement
    // and animation go on, as his dying needs them.
    if (!IsDying()) AttackProcessor();
    MovimentationProcessor();
    AnimationProcessor();
}

void StageBoss::AnimationProcessor() {
    PlayerAnimation* animation = animation_playerAnimation.Get();
    if (!animation) return;
    if (StageController::SpecialInAction) animation->ForceSpriteAnimationExibition();
    if (b_stopAnimationUpdate) return;
    animation->UpdateAnimation();
    animation->MakeLayerSorting();
}

void StageBoss::SetAudible(bool audible) {
    // Without the second test, the end of a pause would switch the sounds of a dead boss back on.
    if (audible == isAudible_ || b_deadActionFinishCalled) return;
    isAudible_ = audible;
    sounds.EnableAllSFX(audible);
}

bool StageBoss::CountDown(float& timer) {
    // The clamp yields exactly 0, so the comparison holds. It stays true on every later call until
    // the timer is set again.
    timer = std::max(timer - GetFrameTime(), 0.f);
    return timer == 0;
}

// ---- The players, and his escort

bool StageBoss::IsDown(const NormalPlayerController& player) {
    return player.IsIn(PLAYER_STATE::STUN, PLAYER_STATE::RECOVERY, PLAYER_STATE::DEAD_TIME);
}

bool StageBoss::IsInside(const Ref<GenericAABB>& area, const NormalPlayerController& player) {
    return area && area->aabb_myObject.CheckPointInsideObject(player.v2_groundReference);
}

bool StageBoss::IsInLane(const NormalPlayerController& player, float margin) const {
    return std::abs(player.v2_groundReference.y - v2_groundReference.y) <= margin;
}

std::span<const Ref<PlayerController>> StageBoss::Players() {
    if (!GetStageController()) return {};
    return GetStageController()->players;
}

NormalPlayerController* StageBoss::IfStanding(const Ref<PlayerController>& player) {
    auto* fighter = dynamic_cast<NormalPlayerController*>(player.Get());
    return fighter && !IsDown(*fighter) ? fighter : nullptr;
}

void StageBoss::TakeSideOf(const NormalPlayerController& player, bool& isRight) const {
    const float way = player.v2_groundReference.x - v2_groundReference.x;
    if (way != 0) isRight = way > 0;
}

// So that the fight doesn't halt when one of them comes.
void StageBoss::KeepEscortPictures() const {
    // The pictures of all three phases are kept from the start, since his phase can change in
    // mid-fight.
    if (!wave_myWave || !HasSetup()) return;
    for (BossPhase phase : {BossPhase::Basic, BossPhase::FirstRange, BossPhase::SecondRange})
        GetEscort(phase).KeepPictures();
}

void StageBoss::CallEscort() {
    if (wave_myWave && !b_disableWaves && !IsDying() && GetPlayerIsOwner() && CallsEscort())
        wave_myWave->CallEnemies();
}

void StageBoss::ChangeEscort() {
    if (wave_myWave) wave_myWave->ForceLists(GetEscort(GetPhase()));
}

void StageBoss::KillEnemies() {
    if (GetStageController()) GetStageController()->KillEnemies();
}

// ---- Life and death

void StageBoss::LifeProcessor() {
    DieWhenBeaten();
    FollowLifeBand();
}

void StageBoss::DieWhenBeaten() {
    // A copy whose life reads 0 doesn't die by itself; it waits to be told.
    if (f_currentLife <= 0 && GetPlayerIsOwner()) DeadStart();
}

void StageBoss::FollowLifeBand() {
    // A limit belongs to the band above it: with limits 600 and 300, a life of 600 is HIGH, 599
    // and 300 are MID, and 299 is LOW.
    const LIFE_LEVEL band = f_currentLife >= f_firstRangeValue    ? LIFE_LEVEL::HIGH
                            : f_currentLife >= f_secondRangeValue ? LIFE_LEVEL::MID
                                                                  : LIFE_LEVEL::LOW;
    if (band == enum_lifeLevel) return;
    enum_lifeLevel = band;
    ChangeEscort();
}

void StageBoss::DeadStart() {
    if (IsDying()) return;
    BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    // b_turnOn matters for a copy that hasn't begun: its next AfterFrame calls StartBattle, which
    // sets b_startBattle and returns because he is dying. From then on the Processors run and can
    // play his death.
    b_deadActionStartCalled = b_turnOn = true;
    f_currentLife = 0;
    DropAttack();
    RemoveShots();
    sounds.ClearAllSFX();
    BeginDeath();
    if (wave_myWave) wave_myWave->FinishWave();
    KillEnemies();
    // The script that lets the players go on starts the clock again.
    if (GetStageController()) GetStageController()->ToggleTimerPause(true);
    DEAD_START(*this, v2_groundReference);
}

void StageBoss::DeadFinish() {
    // Does nothing before DeadStart, and takes effect only once.
    if (!IsDying() || b_deadActionFinishCalled) return;
    b_deadActionFinishCalled = true;
    sounds.ClearAllSFX();
    // Switched off directly, because SetAudible refuses once b_deadActionFinishCalled is set.
    sounds.EnableAllSFX(false);
    EndDeath();
    DEAD(*this, v2_groundReference);
}

void StageBoss::BreakGrab(bool selfCall, bool /*blockRpc*/) {
    // The field is emptied before the other is told, so a call that comes back finds nobody held.
    // Passing selfCall as false marks it as the answering call, which here isn't passed on.
    const Ref<PlayerController> held = controller_playerCapturedByMe;
    controller_playerCapturedByMe = nullptr;
    if (held && selfCall) held->BreakGrab(/*selfCall=*/false, /*blockRpc=*/false);
}
