// Gives a player's blitzes and finishers what the shop's table promises for each level: the fighter's
// element, more hits, more power, a shot. The fighter's first projectile says what its element is; the three
// after it are the shots of these moves, from short to long.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/CharUpgradeInfo.h"
#include "engine/sprite/SpriteAnimator.h"

class EnergyBallFixedDestroy;
class NormalPlayerController;
class PlayerController;

class MoveUpgrades : public Component {
public:
    Ref<SpriteAnimator> flare;  // the element at the fist or boot

    void Created() override;
    void Disabled() override { HideFlare(); }
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    using enum CharUpgradeInfo::Property;
    using Properties = std::array<int, 4>;  // by CharUpgradeInfo::Property

    EnergyBallFixedDestroy* Shot(int index) const;
    void DressShots();
    void DressBlitzes(const std::vector<std::shared_ptr<AttackInfo>>& fromRun,
                      const std::vector<std::shared_ptr<AttackInfo>>& inCombo,
                      const CharUpgradeInfo::UpgradeInfo& upgrade);
    void Strengthen(AttackInfo& attack, const Properties& has);
    void MakeFlurry(AttackInfo& attack, const Properties& has);
    void OnFrameEvent(SpriteAnimator& body, const SheetClip& clip, int step);
    void StayBehind(PlayerController& me, PlayerController* struck);
    void HideFlare();

    std::vector<std::pair<const AttackInfo*, int>> elemental_;  // and how strong its element is
};
