// A boss who walks by a stick: after a player where he is owned, after his owner's reports elsewhere.
#pragma once

#include "bosses/framework/BossInput.h"
#include "bosses/framework/BossRecord.h"
#include "bosses/framework/StageBoss.h"
#include "core/fighter/ForcedMovement.h"
#include "core/fighter/OnlineSteering.h"

class WalkingBoss : public StageBoss {
public:
    // Content.
    float f_upperLimit = 90, f_lowerLimit = 5;  // of his depth
    Ref<SceneObject> go_areas;                  // stays on his foot point, with the floor boxes below it

    Ref<BossInput> input_boss;                      // of his object
    Ref<NormalPlayerController> controller_target;  // whom he is after
    ForcedMovement push{*this};
    OnlineSteering steering{*this};

    void ChangeOwner() override;
    void Created() override;
    DESCRIBED

protected:
    static constexpr float TOO_FAR_TO_WALK = 70;  // for a copy: it is put there

    // ---- Each boss says:
    virtual void InputProcessor() = 0;  // the owner's stick, from ResetAll on
    virtual bool MaySnap() const = 0;   // may a copy be put on the owner's very place in this state?
    virtual Vector2 KeepOnFloor(Vector2 ground) const;

    // ---- The stick.
    void HoldStick();  // once a frame
    void WalkTowards(Vector2 place, Vector2 margin);
    void BackAwayFrom(Vector2 place, float distance);  // facing it
    // Keeps his target while it stands, else takes the nearest who does. With none he walks back.
    void ChooseTarget();

    // ---- His body.
    bool StartAttack(const Attack& attack) override;  // with its lunge, which ends with its clip
    void DropAttack() override;
    void KnockBack(const AttackConfigurations& blow, float share);  // away from where he faces
    void TakeOff(float jumpPower);
    // Moves him by his speed; in the air his foot point goes along, and in depth by `drift`. True when he
    // lands.
    bool ApplySpeed(float drift = 0);
    Vector2 SpeedByStick(Vector2 fullSpeed) const;
    void FaceWhereHeGoes();
    Vector2 KeepInArena(Vector2 ground, float halfWidth) const;  // between the limits of his wave

    // ---- Records.
    void FillRecord(WalkingBossVO& record) const;
    void HearRecord(const WalkingBossVO& record);  // first, before the three below
    void SteerTo(const WalkingBossVO& record);
    void SteerOrSnapTo(const WalkingBossVO& record);
    void SnapTo(const WalkingBossVO& record);  // its foot point, when it is in the air
    void PlaceAt(Vector2 ground, Vector2 position) override;
    void ShiftTo(Vector2 ground);  // at the height that he has

    void Processors() override;
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;

private:
    OnlineSteering::Leeway GetLeeway() const;
};
