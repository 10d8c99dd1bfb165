// What every boss does alike: how his battle begins, the steps of his frame, blows given and taken, his
// death, and what he tells his copies on other machines. A boss derives from it through BossOf.
//
// One machine owns him: it decides, and only there he loses life.
#pragma once

#include <span>

#include "bosses/framework/BossLife.h"
#include "bosses/framework/BossSetups.h"
#include "core/animation/FighterBoxes.h"
#include "core/fighter/PlayerController.h"
#include "engine/service/NetView.h"
#include "engine/sprite/SheetFile.h"

class GenericAABB;
class NormalPlayerController;
class StageBossAnimation;
class Wave;
struct WaveConfig;

class StageBoss : public PlayerController {
public:
    // Content.
    bool b_turnOn = false;  // the battle begins with his next frame
    BossLife bossLife_easy, bossLife_normal, bossLife_hard, bossLife_elite;
    Ref<Wave> wave_myWave;        // his escort, if he has one
    bool b_disableWaves = false;  // he never calls it

    bool b_startBattle = false;
    float f_firstRangeValue = 0, f_secondRangeValue = 0;
    FighterBoxes boxes{*this};
    Event<> RESET;

    void StartBattle();
    virtual void Reset();  // back to his place, where he waits for StartBattle; not when he is dying
    void RPCReset() { Reset(); }
    bool IsDying() const { return b_deadActionStartCalled; }  // or dead
    bool IsFighting() const { return b_startBattle && !IsDying() && HasSetup(); }
    static bool StandsStill();  // a pause stops him only offline, a super special always
    virtual BossPhase GetPhase() const { return BossPhase(enum_lifeLevel); }
    virtual std::string StateName() const = 0;
    virtual std::string ActionName() const = 0;

    // Does his box that touches this player hurt, besides the player's own test?
    virtual bool MayStrike(const NormalPlayerController& /*player*/) const { return true; }

    bool IsBoss() const override { return true; }
    StageController* GetStageController() override;
    void TransferOwnership() override;

    void LifeProcessor() override;  // he dies at 0, and his phase follows his life
    void AnimationProcessor() override;
    void AdjustCollidersAndPivos() override { boxes.AdjustCollidersAndPivos(); }
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override;

    bool GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                Vector2 otherGroundReference) override;
    bool ReceiveHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* hitMe,
                    const Attack& attack, Vector3 damageOrigin, bool forceHitSuccess, bool blockRPC) override;
    using PlayerController::ConfirmHit;
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound) override;
    void PlayConfirmHitSound(const AttackInfo* attack) override;
    void BreakGrab(bool selfCall, bool blockRpc) override;  // frees whom he holds

    void DeadStart() final;
    void DeadFinish() final;  // his to call, when his dying is over

    void Created() override;
    void Started() override;
    void AfterFrame() final;
    DESCRIBED

protected:
    static constexpr int EFFECTS = 0, VOICE = 1;  // sound channels

    struct Blow {
        PlayerController* from;  // may be missing
        const AttackInfo& attack;
        const AttackConfigurations& configuration;
        Vector3 origin;
        bool forced;
        bool isReplay;  // `blockRPC`: another machine has told of it
        Vector2 spark;
    };

    // ---- Each boss says:
    virtual void BeginBattle() = 0;  // arms his timers, and tells his copies to turn on
    virtual void Processors();       // boxes, life, attack, movement, animation
    // LoseLife, whatever else the blow does to him, then TellHit. False: it doesn't count for the attacker.
    virtual bool TakeBlow(const Blow& blow) = 0;
    virtual bool TakesBlows() const { return IsFighting(); }
    virtual void BeginDeath() = 0;  // enters his dying, and tells his copies
    virtual void EndDeath() {}
    virtual void TellReset() { TellAsOwner("RPCReset"); }
    virtual void RunCommand(std::string_view name, const SheetClip::Step& step);  // of a frame
    virtual bool CallsEscort() const { return true; }                             // in this frame

    // ---- BossOf says:
    virtual bool HasSetup() const = 0;
    virtual const WaveConfig& GetEscort(BossPhase phase) const = 0;

    // ---- The players. Those who lie on the ground are never found.
    static bool IsDown(const NormalPlayerController& player);
    static bool IsInside(const Ref<GenericAABB>& area, const NormalPlayerController& player);
    bool IsInLane(const NormalPlayerController& player, float margin) const;
    NormalPlayerController* FindPlayer(const auto& test) {  // the first who passes it
        for (const Ref<PlayerController>& each : Players())
            if (NormalPlayerController* player = IfStanding(each); player && test(*player)) return player;
        return nullptr;
    }
    // The same, and `isRight` becomes the side that player is on. At his very x it stays.
    NormalPlayerController* FindPlayer(const auto& test, bool& isRight) {
        NormalPlayerController* found = FindPlayer(test);
        if (found) TakeSideOf(*found, isRight);
        return found;
    }
    NormalPlayerController* FindPlayerIn(const Ref<GenericAABB>& area, auto&... isRight) {
        return FindPlayer([&](const NormalPlayerController& player) { return IsInside(area, player); },
                          isRight...);
    }
    std::span<const Ref<PlayerController>> Players();
    void KillEnemies();

    // ---- His attacks.
    // Its clip plays from the start. False, and nothing changes, without such an attack or when he is dying.
    virtual bool StartAttack(const Attack& attack);
    virtual void DropAttack() { b_attackInAction = false; }
    void PlayVoice();      // of the attack, once
    void PlayMissSound();  // of the attack, once, unless it has hit
    void CheckAttacks(Reading& reading, std::initializer_list<const Attack*> attacks) const;
    void KeepInFront(SceneObject& object) const;  // of him, whichever way he faces
    void KeepInFront(std::initializer_list<const Ref<GenericAABB>*> areas) const;
    // The attack's projectile, from his pool or its template. It goes when he dies.
    virtual EnergyBall* CreateEnergyBall(Vector2 place, bool sendToBack);
    void RemoveShots();
    bool b_missAttack = false;  // it has hit nothing yet

    // ---- His life.
    static bool CountDown(float& timer);  // by the frame's time, to 0 at least; true at 0
    void LoseLife(const Blow& blow, float factor);
    void TurnTowards(Vector3 origin) { b_right = origin.x > GetTransformPosition().x; }  // of a blow
    void DieWhenBeaten();
    void FollowLifeBand();
    void ChangeEscort();  // to that of the setup in force
    StageBossAnimation* GetAnimation() const;

    // ---- Other machines. Offline nothing is sent.
    bool IsShared() const;
    template<class... T>
    void Tell(const char* method, const T&... arguments) {  // to the others, of what has happened here
        if (IsShared()) pv_netView->Send(To::Others, method, arguments...);
    }
    template<class... T>
    void TellAsOwner(const char* method, const T&... arguments) {
        if (GetPlayerIsOwner()) Tell(method, arguments...);
    }
    // To all machines in one order; here too it happens only when it comes back. Offline at once.
    template<class... T>
    void Announce(const char* method, const T&... arguments) {
        if (IsDying() || !GetPlayerIsOwner()) return;
        if (IsShared())
            pv_netView->Send(To::AllInOrder, method, arguments...);
        else
            Call(method, {Value(arguments)...});
    }
    // As Announce, but not while another decision is on its way. Its handler begins with HearDecision.
    template<class... T>
    bool Decide(const char* method, const T&... arguments) {
        if (!BeginDecision()) return false;
        Announce(method, arguments...);
        return true;
    }
    bool IsDeciding() const { return decisionWait_ > 0; }
    bool HearDecision();  // false: it comes too late. All other handlers ask IsFighting.

    // `flags` are what his call has between the blow's origin and its configuration.
    template<class... Flags>
    void TellHit(const char* method, const Blow& blow, Flags... flags) {
        if (ReportsHere(blow))
            Tell(method, v2_groundReference, Position(), f_currentLife, f_currentStun, ViewIdOf(blow.from),
                 blow.origin, flags..., blow.configuration, blow.spark);
    }
    void HearHit(float life, float stun, int attackerId, Vector3 origin, bool forced,
                 const AttackConfigurations& configuration, Vector2 spark);
    void HearDeath(Vector2 ground, Vector2 position);
    virtual void PlaceAt(Vector2 ground, Vector2 position);
    static int ViewIdOf(const PlayerController* fighter);  // -1 for none
    PlayerController* FindFighter(int viewId);

    void SetAudible(bool audible);

private:
    static NormalPlayerController* IfStanding(const Ref<PlayerController>& player);
    void TakeSideOf(const NormalPlayerController& player, bool& isRight) const;
    void KeepEscortPictures() const;
    void ChooseLife();
    void CallEscort();
    void FollowOwner();
    bool BeginDecision();
    bool ReportsHere(const Blow& blow) const;

    Vector2 startPlace_;
    bool b_netViewIsMine = true;
    bool b_authorizePlayVoiceAttackSound = false, b_authorizePlayMissAttackSound = false;
    bool isAudible_ = true;
    float decisionWait_ = 0;
    std::vector<Ref<EnergyBall>> shots_;
};
