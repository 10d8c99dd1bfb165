// The bar of the stage's boss.
#pragma once

#include "core/fighter/PlayerController.h"
#include "engine/sprite/TextMesh.h"
#include "gui/hud/HUDFace.h"

class BossHUD : public Component {
public:
    enum class BossType { SrWilmaro, Hardko, Espirro, Tatalmiro, Cybr1, Boss, BigBoss };

    // Content, or what the script that shows the boss says.
    Ref<PlayerController> playerController;
    BossType bossType = BossType::Boss;
    std::string localizedName_EN, localizedName_BR;

    // Content.
    Ref<TextMesh> characterName;
    Ref<Sprite> barFrame, hpBar, faceSprite;
    std::array<Color, 3> hpBarColors;     // for each LIFE_LEVEL
    std::array<std::string, 7> faceSets;  // for each BossType

    void Init();  // after playerController, bossType and the names were set
    void OnEnemyHit(PlayerController&, PlayerController*);
    bool HasFallen() const { return playerController && playerController->b_deadActionStartCalled; }

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void LetThrough(Sprite& part) const;

    HUDFace face_;
    Ref<PlayerController> listenedTo_;
};
NAMED_VALUES(BossHUD::BossType, SrWilmaro, Hardko, Espirro, Tatalmiro, Cybr1, Boss, BigBoss)
