// What a fighter takes and what it deals: blows, stun, death, and the confirmation of its own hits.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/fighter/FighterConfiguration.h"

class EnergyBall;
class NormalPlayerController;
class TriggerBox;

class FighterHits {
public:
    using Attack = std::shared_ptr<AttackInfo>;

    // Content.
    PlayerDamageInfo info_damage;
    float f_highLifeMeter = 0.5f, f_normalLifeMeter = 0.2f;  // shares of the full life

    Ref<NormalPlayerController> controller_hitMe;  // the last one, no boss
    ATTACK_EFFECT attackEffect_currentDamageType = ATTACK_EFFECT::NONE;
    bool b_stunAirDamage = false;
    bool b_stunAnim = false;
    bool b_invincible = false, b_disableReceiveHit = false;

    float f_currentTimeToRecoveryFromDamage = 0;
    float f_currentTimeToRecoveryFromStun = 0;
    float f_currentInvincibilityTime = 0;
    float f_currentTimeToDeadDestroy = 0;

    explicit FighterHits(NormalPlayerController& fighter) : fighter(fighter) {}

    bool GenericHitConfirmation(const AttackInfo& attackInfo, bool friendlyFire, bool isEnemy,
                                Vector2 otherGroundReference) const;
    bool ReceiveHit(TriggerBox* strikingBox, TriggerBox* struckBox, PlayerController* hitMe,
                    const Attack& receivedAttackInfo, Vector3 damageOrigin, bool forceHitSuccess,
                    bool blockRPC);
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound, bool validHit);
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound, bool validHit, bool stopMovimentation);
    void GameOverHit(PlayerController* hitMe);
    void PlayConfirmHitSound(const AttackInfo* attack);
    void PlayReceiveHitSound();
    void EnergyBallConfirmHit(EnergyBall& ball);

    // Steps of a blow, which one that another machine tells of takes as well.
    void NoteAttacker(PlayerController* attacker, const AttackConfigurations& blow);
    void LoseLife(float damage, const PlayerController* attacker);
    void StartStun();

    void Recover();  // once a frame
    void StartGettingUp();
    void FinishGettingUp();

    void DeadStart();
    void DeadFinish();

    // With the speeds of the configuration times `factor`.
    void KnockBack(const AttackConfigurations& configuration, float factor, float dragFactor = 1);

    float Weight() const;              // a share of the heaviest one's
    static bool PlayersFightOnline();  // players on several machines strike each other

    void Reset();

private:
    struct Blow;

    bool IsOutOfReach(bool forced) const;
    void LoseFooting();
    void Block(const AttackConfigurations& blow);
    void TakeDamage(const Blow& blow);
    void Suffer(const Blow& blow, bool blockRPC);
    void BeStunned(const AttackConfigurations& blow);
    void BeHurt(const Blow& blow);
    void CountHit();

    NormalPlayerController& fighter;
    long frameOfHitSound_ = -1;
    float lostToFriends_ = 0;  // of its life, lately
};
DESCRIBED_RECORD(FighterHits)
