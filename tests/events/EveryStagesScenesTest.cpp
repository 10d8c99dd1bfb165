// What one sees and hears of the scenes that every stage has, and of the first one's beginning.
#include "audio/Volumes.h"
#include "core/animation/PlayerAnimation.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"
#include "events/dialog/DialogBox.h"
#include "gui/InGameGUI.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "tests/events/CutsceneTest.h"

class EveryStagesScenes : public CutsceneTest {
protected:
    static void Begin(const std::string& objects) {
        StartRun(2);
        Open(objects);
        The("Scene").SetActive(true);
        The("Scene").Send("Interact");
    }
    static float Apart() {
        return std::abs(Fighter(0).v2_groundReference.x - Fighter(1).v2_groundReference.x);
    }
    static DialogBox& Box() { return The<DialogBox>("Screen/Talk"); }
};

TEST_F(EveryStagesScenes, TwoComeOutOfTheDarkSideBySide) {
    Begin(
        R"({"name": "Scene", "template": "Cutscenes/Opening", "components": {"ConfigurableFrustumEvent": null}})");
    const SceneObject& cover = The("Scene/Cover");
    EXPECT_TRUE(cover.IsActive()) << "nobody sees them put there";
    float nearest = 1000;
    PassUntil([&] {
        if (!cover.IsActive()) nearest = std::min(nearest, Apart());
        return Box().IsTalking();
    });
    EXPECT_FALSE(cover.IsActive()) << "it is still dark";
    EXPECT_GT(nearest, 40) << "one within the other";
    for (int seat : {0, 1}) EXPECT_GT(Fighter(seat).v2_groundReference.x, 20) << "out of the picture";
}

TEST_F(EveryStagesScenes, TheFirstEnemyComesTalksAndRunsAway) {
    Begin(
        R"({"name": "Scene", "template": "NeonMile/Opening", "components": {"ConfigurableFrustumEvent": null}})");
    const SceneObject& nip = The("Scene/Nip");
    const SpriteAnimator& clips = *nip.Get<SpriteAnimator>();
    float x = nip.Position().x;
    std::string clip;
    bool hasSpoken = false;
    PassUntil([&] {
        const float step = nip.Position().x - std::exchange(x, nip.Position().x);
        if (step != 0) {
            EXPECT_EQ(nip.IsTurned(), step < 0) << "he goes backwards";
            EXPECT_EQ(clip, step < 0 ? "walk" : "run");
        }
        clip = clips.CurrentClip()->name;
        if (Box().EnemyBox->IsActive() && !std::exchange(hasSpoken, true)) {
            EXPECT_EQ(clip, "idle");
            EXPECT_TRUE(x > 200 && x < 400) << "in their way: " << x;
        }
        if (Box().IsTalking()) Tap(0, "JUMP");
        return !GameState::IsInEvent;
    });
    EXPECT_TRUE(hasSpoken);
    EXPECT_FALSE(nip.IsActive());
}

TEST_F(EveryStagesScenes, AClearedStageHasItsBannerItsTuneAndItsWinners) {
    StartRun(2);
    Open(Named("Bar", R"({"do": "SetupBossHud", "Boss": "/Boss"})") +
         R"(, {"name": "Boss", "template": "Fighters/gristle", "active": false},
        {"name": "Ambience", "components": {"SoundSource": {"clip": "ambience_street"}}},
        {"name": "Scene", "template": "Cutscenes/StageClear"})");
    Play(The<Cutscene>("Bar"));
    EXPECT_TRUE(InGameGUI::Instance->bossHUDReference->IsActive());
    The("Scene").Send("Interact");
    const SceneObject& banner = The("Scene/Banner");
    PassUntil([&] { return banner.IsActive(); });
    Pass(1);
    EXPECT_FALSE(InGameGUI::Instance->bossHUDReference->IsActive());
    EXPECT_TRUE(Stage().isWon) << "whatever happens to the game";
    EXPECT_LT(std::abs(banner.Position().y), 100) << "out of the picture";
    const TextMesh& label = The<TextMesh>("Scene/Banner/Label");
    EXPECT_EQ(label.text, LocalizationTool::GetText(IDS_HUD_STAGE_CLEAR));
    EXPECT_NEAR(label.Host().LocalScale().x, 1, 0.1f);
    const SoundSource& music = The<SoundSource>("Music");
    EXPECT_TRUE(music.IsPlaying() && !music.loop && music.volume == VolumeBGM());
    EXPECT_TRUE(music.clip == SoundClip::Load("stage_clear"));
    for (int seat : {0, 1})
        EXPECT_TRUE(Fighter(seat).animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("victory"));

    const SoundSource& street = The<SoundSource>("Ambience");
    EXPECT_TRUE(street.IsPlaying());
    const Sprite& cover = The<Sprite>("Scene/Cover");
    float darkness = 0;
    bool isNoisy = true;
    PassUntil([&] {
        if (Scenes::Current() != "Test") return true;
        darkness = cover.Host().IsActive() ? cover.color.a : 0;
        isNoisy = street.IsPlaying();
        return false;
    });
    EXPECT_GT(darkness, 0.9f);
    EXPECT_FALSE(isNoisy);
}
