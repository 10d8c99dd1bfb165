#include "bosses/espirro/EspirroCompanion.h"

#include "bosses/espirro/EspirroController.h"
#include "bosses/framework/HitBoxes.h"
#include "core/attack/PlayerColliderInfo.h"

DESCRIBE(EspirroCompanion, PlayerController,
         FIELDS(attackInfo_attack, spr_base, sprAnim_animator, shadow_shadow), METHODS())

void EspirroCompanion::Created() {
    PlayerController::Created();
    attackInfo_currentAttack = attackInfo_attack;
    if (shadow_shadow) shadow_shadow->dy_object = this;
}

void EspirroCompanion::SetEspirroController(EspirroController* boss) {
    controller_myEspirro = boss;
    if (boss) SetAudioBank(dynamic_cast<EspirroAudioBank*>(boss->sounds.GetAudioBank()));
}

void EspirroCompanion::PauseAnimation(bool pause) {
    if (sprAnim_animator) sprAnim_animator->paused = pause;
}

bool EspirroCompanion::Hurts() const { return !controller_myEspirro || controller_myEspirro->IsFighting(); }

void EspirroCompanion::PlaySound(const AttackAudioSetup& sound) {
    if (bank_) sounds.PlayAudio(bank_->GetAudioClip(sound), CHANNEL);
}

void EspirroCompanion::Show() {
    AnimationProcessor();
    AdjustCollidersAndPivos();
    if (shadow_shadow) shadow_shadow->UpdateShadow();
    if (!spr_base) return;
    spr_base->Host().SetTurned(b_right != IsDrawnFacingRight());
}

void EspirroCompanion::AdjustCollidersAndPivos() {
    const SheetFrame* frame = spr_base ? spr_base->CurrentFrame() : nullptr;
    if (!frame || frame == sprAnimFrame_lastFrame) return;
    // Switched off for a moment, a box hits anew whom it still touches.
    if (attackInfo_attack && attackInfo_attack->GetAttackConfigurations()->b_blinkDamage) SwitchBoxesOff();
    sprAnimFrame_lastFrame = frame;

    PlaceHitBoxes(list_colliders, *frame, b_right);
}

void EspirroCompanion::SwitchBoxesOff() {
    sprAnimFrame_lastFrame = nullptr;
    for (const Ref<PlayerColliderInfo>& box : list_colliders) box->Host().SetActive(false);
}
