// The story of an enemy's frame, and the ways to strike from which each kind of enemy has its own choice.
// What else tells the kinds apart are a few traits (enemies/Brains.h) and the figures of their templates.
#pragma once

#include "core/input/InputType.h"
#include "enemies/Enemy.h"

class EnemyIA : public Enemy {
public:
    // What it has in mind. ::ATTACK_TYPE is the kind of a blow.
    enum class ATTACK_TYPE {
        PUNCH,
        KICK,
        GRAB,  // walks into its target, holds and beats it
        AIR_KICK,
        BLITZ,        // backs off, runs and strikes
        CHANGE_SIDE,  // gets behind its target
    };

    struct Traits {
        bool keepsPeeking = false;    // even while it is down itself
        bool targetsGrabbed = false;  // goes for whoever runs into its arms
        bool dodgesOnlyOnGround = false;
        INPUT_TYPE blitzButton = INPUT_TYPE::PUNCH;
        bool aimsBeforeBlitz = false;   // doesn't start running from another lane
        bool runsOnAfterBlitz = true;   // past its target, before it thinks of something else
        bool punchesInPassing = false;  // on its way to the other side
        bool shakesStreetInFall = false;
    };

    // Content. Chances are out of 100; what they leave over are punches. Distances are those along the
    // street.
    int i_punchChance = 0, i_kickChance = 0, i_grabChance = 0, i_airKickChance = 0, i_blitzChance = 0,
        i_changeSideChance = 0;
    float f_punchMinDistance = 0, f_punchMaxDistance = 0;  // begins within the first, gives up at the second
    float f_timeToPunchAttack = 0;
    float& f_timeToAttack = f_timeToPunchAttack;  // as some kinds of enemies call it
    float f_kickMinDistance = 0, f_kickMaxDistance = 0, f_timeToKickAttack = 0;
    float f_timeToGrabAttack = 0;
    float f_distanceToJump = 0, f_distaceToKick = 0;
    float f_startBlitzDistance = 0, f_blitzRunDistance = 0, f_blitzAttackDistance = 0;

    ATTACK_TYPE enum_attack = ATTACK_TYPE::PUNCH;

    ATTACK_TYPE SelectAttack() const;

    void Frame() override;
    DESCRIBED

protected:
    explicit EnemyIA(const Traits& traits) : traits(traits) {}

    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;
    bool AttackAction() override;
    bool GenericAction() override;
    virtual void AnswerThreat();

    bool IsThreatened() const;  // by a blow that its target aims at it
    void ConsiderDodge();

private:
    bool IsReadyToAct();
    void FaceTarget();
    void TargetGrabbedFighter();
    void CatchBreath();
    void ChooseAttack();
    bool StandsAtEdge(bool right) const;  // its target
    void HavePassedTarget();
    void Act();

    void ApproachLane();
    void ApproachAlongStreet();
    void StartAttack();
    void StartToChangeSide();
    void HuntAnew();
    float LeastDistance() const;
    float PunchDistance() const;
    bool BackOff();
    void StrikeWithin(float distance, INPUT_TYPE button, float cadence);
    void StrikeInTime(INPUT_TYPE button, float cadence);
    void StrikeGrabbedFighter();
    void JumpAndKick();
    void Blitz();
    void GetPastTarget();
    void StepBackAndComeAgain();
    void GetAwayFromTarget();

    const Traits traits;
    bool b_selectAttack = true;
    bool b_enemyInRightSideInLastFrame = false;
    float f_currentTimeToAttack = 0;
    bool b_blitzAvance = false;  // runs at its target already
    bool b_changeSide = false;   // hasn't passed its target yet
    float f_currentLimitTimeToStopChangeSide = 0;
};
NAMED_VALUES(EnemyIA::ATTACK_TYPE, PUNCH, KICK, GRAB, AIR_KICK, BLITZ, CHANGE_SIDE)
