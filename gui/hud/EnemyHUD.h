// Beside a player's bars: those of the common enemy with whom it last traded a blow, for a few seconds, but
// none while a boss has his bar. An enemy with much life has several bars, one behind the other.
#pragma once

#include "core/fighter/NormalPlayerController.h"
#include "engine/sprite/TextMesh.h"
#include "gui/hud/HUDFace.h"

class EnemyHUD : public Component {
public:
    // Content.
    Ref<TextMesh> characterName;
    Ref<Sprite> faceSprite, hpBar, hpBarBelow;
    float baseHPBarFullValue = 100;  // the life that one bar holds
    std::vector<Color> hpBarColors;  // from the last bar on

    Ref<NormalPlayerController> playerController;

    void OnEnemyHit(PlayerController& aPlayerController, PlayerController* aEnemyController);
    void OnPlayerHit(PlayerController& aPlayerController, PlayerController* aEnemyController);
    bool DisplayWith(NormalPlayerController& aEnemyController);  // false, and unchanged, for a stranger

    void Frame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void Meet(PlayerController* enemy, bool isHurt);
    void Show(NormalPlayerController& enemy, bool isHurt);
    bool ShowLife();

    HUDFace face_;
    std::shared_ptr<SpriteCollection> commonFaces_;  // for all who bring none of their own
    int numOfBars = 0;
    float m_remainingDisplayTime = 0;

    Ref<NormalPlayerController> next_;  // once the blow is over
    bool isNextHurt_ = false;
    float blowLasts_ = 0;
};
