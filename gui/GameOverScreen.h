// The end of a run: a curtain falls, two spotlights find the words, and they fade away, and a press leads
// out.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"

class SoundClip;
class StageGUI;

class GameOverScreen : public Component {
public:
    // Content.
    Ref<SceneObject> gameOverPanel, gameOverCurtainFull;
    Ref<Sprite> gameOverCurtainBG;
    Ref<SpriteAnimator> gameOverLeftSpotlight, gameOverRightSpotlight;
    Ref<TextMesh> gameOver_GameW, gameOver_OverW;
    Ref<SpriteAnimator> gameOverAnimTxt;
    std::shared_ptr<SoundClip> gameOverClip;
    Ref<SceneObject> hints;  // shown once a press leads out
    Ref<TextMesh> runTxt;    // among them, where the run can be taken up again

    void Begin();
    void UpdateState();  // once a frame: a press leads out
    void OnSkipGameOverBtn();

    void Created() override;
    DESCRIBED

private:
    Routine Play();
    void StopTheWorld();
    void ShowWhereRunWaits();

    Ref<StageGUI> screen_;
};
