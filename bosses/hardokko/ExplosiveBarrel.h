// One of Captain Suds's barrels. It flies up out of the picture, waits, comes down near a player, bursts, and
// is back in his tub. Only his owner's machine chooses where it lands.
#pragma once

#include "audio/BossAudioBanks.h"
#include "core/animation/Shadow.h"
#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"

class ExplosiveBarrelColliderInfo;
class HardOkkoController;

class ExplosiveBarrel : public DynamicObject {
public:
    // A flight runs GO_TO_SKY, STAY, KAMIKAZE, EXPLOSION, which isn't the order of the names here.
    // DisableBarrel sets it back to GO_TO_SKY.
    enum class BARREL_STATE { GO_TO_SKY, SELECT_TARGET, KAMIKAZE, EXPLOSION, STAY };

    // Content.
    Vector2 v2_upVelocity, v2_downVelocity;
    float f_maxDistance = 0;  // the y at which it waits
    // Counted from the moment it passes f_maxDistance.
    float f_timeToStartFalling = 0;
    // Their levels change during a flight, so they hold state and not just content; DisableBarrel
    // resets both.
    std::shared_ptr<AttackInfo> attackInfo_kamikaze, attackInfo_explosion;
    std::string str_goToSky, str_kamikaze, str_explosion;
    Ref<SpriteAnimator> sprAnim_animator;
    Ref<Shadow> shadow_shadow;
    Ref<SceneObject> landingMark;  // below the shadow; shown while it falls
    std::vector<Ref<ExplosiveBarrelColliderInfo>> list_colliders;
    // The index is the channel of PlayAudio. The barrel's own sounds use channel 0, so an empty
    // list makes it silent.
    std::vector<Ref<SoundSource>> list_sources;

    void SetHardOkkoController(HardOkkoController* boss);
    void SetTarget(PlayerController* target, TriggerBox* smallArea, TriggerBox* bigArea);
    // The hit boxes take this side when they are next placed, so it is set before the barrel is
    // enabled.
    void ForceOrientation(bool right) { b_right = right; }
    void EnableBarrel();
    void DisableBarrel();
    void KamikazeAttack();
    // Needs no SetTarget before it, as the landing place is given and not drawn.
    void ForceAttack(Vector2 target);
    void ConfirmHit() { PlayAudio(HardOkkoAudioBank::BOSS_SFX::BARREL_HIT, 0, /*loop=*/false); }
    void PlayAudio(HardOkkoAudioBank::BOSS_SFX sfx, int channel, bool loop);

    BARREL_STATE GetBarrelState() const { return enum_currentState; }
    const std::shared_ptr<AttackInfo>& GetLastAttackInfo() const { return attackInfo_lastAttack; }
    bool GetActiveBarrel() const { return b_enabled; }
    Vector2 GetTarget() const { return v2_target; }
    // The comparison is exact. A barrel at home has its target cleared to {}, and b_enabled keeps
    // it from matching that.
    bool InTarget(Vector2 target) const { return b_enabled && target == v2_target; }
    // Still answers when the barrel is back in the tub, until the next burst.
    bool HasBurstAt(Vector2 place) const { return place == lastBurst_; }
    bool CheckInAttack() const;

    void Created() override;
    void AfterFrame() override;
    void MovimentationProcessor() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void AdjustCollidersAndPivos();
    void UpdateAnimations();
    void Burst();
    void GoHome();
    void SetShadowAlpha(float alpha);
    void AnimationCompleted(SpriteAnimator& animator, const SheetClip& clip);
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);

    BARREL_STATE enum_currentState = BARREL_STATE::GO_TO_SKY;
    bool b_enabled = false;  // it is out of the tub
    float f_currentTimeToStartFalling = 0;
    float f_originalShadowAlpha = 0.75f;
    // The step the hit boxes were last placed for; null makes the next frame place them.
    const SheetClip::Step* sprAnimFrame_lastFrame = nullptr;
    // Shares the object of one of the two attacks above, so a level raised through it is raised
    // there too.
    std::shared_ptr<AttackInfo> attackInfo_lastAttack;
    Ref<HardOkkoController> controller_hardOkko;
    Ref<PlayerController> controller_target;
    // The small area is laid around the player, the big one stays where it stands and serves when
    // there is no player.
    Ref<TriggerBox> collider_rndArea, collider_bigRndArea;
    Vector2 v2_target, lastBurst_;
};

class ExplosiveBarrelColliderInfo : public PlayerColliderInfo {
public:
    Ref<ExplosiveBarrel> eb_barrel;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED
};
