// The scene "LevelTransitionScreen": between two stages the players walk over the map to the next one.
#pragma once

#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "frontend/map/StageMapGUI.h"

class LevelTransitionController : public Component {
public:
    void LoadStage(Level stage, const std::string& scene);
    DESCRIBED
};

class LevelTransitionGUI : public StageMapGUI {
public:
    // Content.
    Ref<LevelTransitionController> controller;
    std::vector<Ref<SceneObject>> playerPosList;     // by stage
    Ref<SceneObject> playersSprite;                  // the marker
    std::vector<Ref<SpriteAnimator>> animatedMinis;  // by seat
    Ref<SoundSource> sndMove, sndSelect;             // they set out; they arrive

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void RefreshHUD() override;
    void ShowPlayers();
    void LetWalk(bool walks);
    Routine AnimateLevelTransition();
    Routine FadeOutScreen();
};
