// A player's own bars: face, name, life, special in two stages, lives and score.
#pragma once

#include "core/fighter/NormalPlayerController.h"
#include "engine/sprite/TextMesh.h"
#include "gui/hud/HUDFace.h"

class PlayerSlot;

class PlayerHUD : public Component {
public:
    // Content. The boxes round lives and nickname are the parents of their texts.
    Ref<TextMesh> characterName, playerScore, lifeCount, onlineName;
    Ref<Sprite> hpBar;
    std::array<Ref<Sprite>, 2> specialBar;
    std::array<Ref<SceneObject>, 2> fullMarks;    // one for each stage of the special that is full
    std::array<float, 2> minValue{}, maxValue{};  // of the special, for each stage
    Ref<Sprite> playerMarker, playerFace;
    std::vector<std::string> playerMarkerSpriteID;  // a frame for each seat

    Ref<NormalPlayerController> playerController;

    void SetTarget(PlayerSlot& aPlayerSlot);
    void AddScore(int aPoints);
    void OnPlayerHit(PlayerController&, PlayerController*);

    void Frame() override;
    DESCRIBED

private:
    void ShowSpecial(float special);
    void ShowLivesAndScore();

    Ref<PlayerSlot> m_playerSlot;
    HUDFace face_;
    int m_lastLifeCount = 0, m_lastPlayerScore = 0;
};
