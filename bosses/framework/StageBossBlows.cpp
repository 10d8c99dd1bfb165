// The blows that a boss gives and takes, and what the frames of his clips command.
#include "bosses/framework/StageBoss.h"
#include "bosses/framework/StageBossAnimation.h"
#include "core/animation/FrameCommands.h"
#include "core/projectile/EnergyBall.h"
#include "core/walk/Wall.h"
#include "engine/object/World.h"

// ---- Striking

bool StageBoss::StartAttack(const Attack& attack) {
    // The empty list must be refused before GetAttackConfigurations is asked for an entry. False
    // means that nothing has changed and an attack already running goes on.
    if (!attack || attack->list_configurations.empty() || IsDying()) return false;
    attack->ResetLevel();
    attackInfo_currentAttack = attack;
    // An attack counts as missed until ConfirmHit clears the flag. The two permissions allow one
    // voice and one miss sound per attack; they and the current attack must be set before
    // PlayVoice, which reads them.
    b_attackInAction = b_missAttack = true;
    b_authorizePlayVoiceAttackSound = b_authorizePlayMissAttackSound = true;
    const auto configuration = attack->GetAttackConfigurations();
    if (configuration->b_forceVoice) PlayVoice();
    if (StageBossAnimation* animation = GetAnimation()) animation->PlayAttack(configuration->str_animation);
    return true;
}

void StageBoss::CheckAttacks(Reading& reading, std::initializer_list<const Attack*> attacks) const {
    const auto* animation = Get<StageBossAnimation>();
    for (const Attack* attack : attacks) {
        if (!*attack || (*attack)->list_configurations.empty())
            reading.Mistake("one of his attacks is missing");
        else if (animation)
            animation->CheckClips(reading, {(*attack)->GetAttackConfigurations()->str_animation});
    }
}

void StageBoss::KeepInFront(SceneObject& object) const {
    const Vector3 place = object.LocalPosition();
    // Mirrors the object when its side doesn't fit his facing: at x -12 while he faces right it
    // goes to 12. A second call changes nothing, so it may be repeated.
    if (b_right ? place.x < 0 : place.x > 0) object.SetLocalPosition({-place.x, place.y, place.z});
}

void StageBoss::KeepInFront(std::initializer_list<const Ref<GenericAABB>*> areas) const {
    for (const Ref<GenericAABB>* area : areas)
        if (*area) KeepInFront((*area)->Host());
}

void StageBoss::ConfirmHit(TriggerBox*, TriggerBox*, PlayerController* other, bool playSound) {
    CONFIRM_HIT(*this, other);
    if (playSound) PlayConfirmHitSound(attackInfo_currentAttack.get());
    b_missAttack = false;
}

void StageBoss::PlayConfirmHitSound(const AttackInfo* attack) {
    if (!attack) return;
    // The voice is that of his current attack, the hit sound that of `attack`; the two may differ.
    // PlayVoice keeps quiet if the voice has sounded already.
    PlayVoice();
    sounds.PlayAudio(attack->GetAttackConfigurations()->audioS_hit, EFFECTS);
}

void StageBoss::PlayVoice() {
    if (!b_authorizePlayVoiceAttackSound || !attackInfo_currentAttack) return;
    b_authorizePlayVoiceAttackSound = false;
    sounds.PlayAudio(attackInfo_currentAttack->GetAttackConfigurations()->audioS_voice, VOICE);
}

void StageBoss::PlayMissSound() {
    if (b_missAttack && b_authorizePlayMissAttackSound && attackInfo_currentAttack)
        sounds.PlayAudio(attackInfo_currentAttack->GetAttackConfigurations()->audioS_miss, EFFECTS);
    // Used up even when nothing sounded, so a later MissAttack frame of the same attack stays
    // silent.
    b_authorizePlayMissAttackSound = false;
}

// ---- Shooting

EnergyBall* StageBoss::CreateEnergyBall(Vector2 place, bool sendToBack) {
    if (!attackInfo_currentAttack) return nullptr;
    const auto configuration = attackInfo_currentAttack->GetAttackConfigurations();
    // A ball from GetEnergyBall comes first; one is spawned when that gives none. LaunchEnergyBall
    // is told by `recycle` which it was.
    EnergyBall* ball = GetEnergyBall(configuration->i_energyBallIndex);
    const bool isPooled = ball;
    if (!isPooled && !configuration->EnergyBall_bullet.empty())
        ball = World::Spawn(configuration->EnergyBall_bullet, place).Get<EnergyBall>();
    if (!ball) return nullptr;
    LaunchEnergyBall(*ball, place, sendToBack, /*recycle=*/isPooled);
    // Drops balls that no longer exist and this one's older entry, since a pooled ball can come
    // again: after A, B and A the list is B, A.
    std::erase_if(shots_, [&](const Ref<EnergyBall>& shot) { return !shot || shot == ball; });
    shots_.push_back(ball);
    return ball;
}

void StageBoss::RemoveShots() {
    for (const Ref<EnergyBall>& shot : shots_)
        if (shot && shot->b_enabled) shot->DestroyPower();
    shots_.clear();
}

// ---- What frames command

void StageBoss::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    if (!HasSetup()) return;
    const SheetClip::Step& now = clip.steps[size_t(step)];
    ForEachCommand(now.event, [&](std::string_view name) { RunCommand(name, now); });
}

void StageBoss::RunCommand(std::string_view name, const SheetClip::Step& step) {
    // Asks for one ball at each P_BULLET point, so a frame with three points fires up to three and
    // one with none fires nothing. A negative eventInt sends them to the back.
    if (name == "CreateEnergyBall" && !IsDying())
        boxes.ForEachPoint("P_BULLET", [&](Vector2 place) { CreateEnergyBall(place, step.eventInt < 0); });
    if (name == "PlayVoice") PlayVoice();
    if (name == "MissAttack") PlayMissSound();
    if (name == "PlayReceiveHit") PlayReceiveHitSound();
    if (name == "Shake") SHAKE_CAM();
    if (name == "RemoveShadow") animation_playerAnimation->ShowShadow(false);
}

// ---- Being struck

bool StageBoss::GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                       Vector2 otherGroundReference) {
    return TakesBlows() && IsInReachOf(attack, friendlyFire, isEnemy, otherGroundReference);
}

bool StageBoss::ReceiveHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* hitMe,
                           const Attack& attack, Vector3 damageOrigin, bool forceHitSuccess, bool blockRPC) {
    // TakesBlows is asked again here because HearHit comes without GenericHitConfirmation.
    if (!attack || attack->list_configurations.empty() || !TakesBlows()) return false;
    const auto configuration = attack->GetAttackConfigurations();
    const Vector2 spark =
        ShowHitSpark(myCollider, otherCollider, hitMe ? hitMe->GetStrikingSprite() : nullptr);
    RECEIVE_HIT(*this, hitMe);
    attack->AddTargetToCancelHits(this);
    return TakeBlow({hitMe, *attack, *configuration, damageOrigin, forceHitSuccess, blockRPC, spark});
}

void StageBoss::LoseLife(const Blow& blow, float factor) {
    const float damage = blow.configuration.f_damage * factor;
    // A copy's life stays as it is here, but the copy shows the flash all the same. Damage 10 at
    // factor 0.5 takes 5 and flashes at half strength; a factor of 0 does neither.
    if (GetPlayerIsOwner()) f_currentLife -= damage;
    if (StageBossAnimation* animation = GetAnimation(); animation && damage > 0) animation->Flash(factor);
}
