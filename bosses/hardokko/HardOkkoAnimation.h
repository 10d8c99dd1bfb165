// The clip of each of Captain Suds's states, and what circles or rises above him.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class HardOkkoAnimation : public StageBossAnimation {
public:
    // Content.
    std::string str_idle, str_walk, str_bathPreparation, str_bathInAction, str_bathFull;
    std::string str_stunInitial, str_stun, str_recovery, str_death;
    Ref<SpriteAnimator> animator_stars, animator_death;

    void PlayPain(const std::string& clip) { Restart(clip); }
    void EnableStarsParticle(bool enable);
    void EnableDeathParticle(bool enable);

    void UpdateAnimation() override;
    void MakeLayerSorting() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;

    bool facedRight_ = false;
};
