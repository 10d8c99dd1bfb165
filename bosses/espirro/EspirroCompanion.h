// What Pip and the tigers share: Tigro sends them across the floor, they hurt whom they touch, and nobody can
// hit them. Every machine moves its own.
#pragma once

#include "audio/BossAudioBanks.h"
#include "core/animation/Shadow.h"
#include "core/fighter/PlayerController.h"
#include "engine/sprite/SpriteAnimator.h"

class EspirroController;

class EspirroCompanion : public PlayerController {
public:
    // Content.
    Attack attackInfo_attack;
    Ref<Sprite> spr_base;
    Ref<SpriteAnimator> sprAnim_animator;
    Ref<Shadow> shadow_shadow;

    void SetEspirroController(EspirroController* boss);  // whose sounds it takes too
    EspirroController* GetMyEspirro() const { return controller_myEspirro.Get(); }
    void SetAudioBank(EspirroAudioBank* bank) { bank_ = bank; }
    void PauseAnimation(bool pause);

    virtual bool Hurts() const;  // only while he fights
    virtual PlayerController& Attacker() { return *this; }

    void AdjustCollidersAndPivos() override;
    Sprite* GetStrikingSprite() const override { return spr_base.Get(); }

    void Created() override;
    DESCRIBED

protected:
    static constexpr int CHANNEL = 0;

    void Show();  // where it is now: clip, facing, boxes, shadow
    virtual bool IsDrawnFacingRight() const { return true; }
    void SwitchBoxesOff();
    void PlaySound(const AttackAudioSetup& sound);

    Ref<EspirroController> controller_myEspirro;
    Ref<EspirroAudioBank> bank_;
};
