// What content may use though nothing of the game does at the moment: two scenes hold it.
#include <gtest/gtest.h>

#include "audio/AudioPlayer.h"
#include "bosses/framework/BossInput.h"
#include "core/animation/MaterialPropertyApplyPalette.h"
#include "core/object/DynamicLevelObject.h"
#include "debug/TestTools.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/Rooms.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/cutscene/ActionList.h"
#include "events/props/SkyTransitions.h"
#include "gui/loading/LoadingArtList.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/ScrollController.h"
#include "network/NetworkSessionManager.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/The.h"

// A fixture that loads a whole scene and runs it through the real loop, so that each test finds it
// 1.5 s old. Objects are looked up by their path in the scene, and a derived fixture passes
// another scene file.
class WorkshopTest : public testing::Test {
protected:
    // The file is made known to Content before Scenes is asked for it, and the change is made here
    // rather than left to a later frame. The 90 frames after it give the objects time to start and
    // settle.
    explicit WorkshopTest(const std::string& scene = "tests/scenes/Workshop.json") {
        Game::Start();
        Content::AddSceneFile(scene);
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        Pass(1.5f);
    }
    // World, GUI, input and rooms are shared by the whole process, so what one test leaves there
    // would reach the next.
    ~WorkshopTest() override {
        World::Clear(true);
        GUIState::ResetState();
        Input::Reset();
        Rooms::Reset();
    }
    // Frames have a fixed length of 1/60 s, so results don't depend on the speed of the machine.
    // The product is rounded because floats can land just beside a whole number: 0.1 s has to give
    // 6 frames, not 5.
    static void Pass(float seconds) {
        for (long frames = std::lround(seconds * 60); frames > 0; --frames) Loop::Frame(1 / 60.f);
    }
    static std::string FrameOf(const std::string& path) { return The<Sprite>(path).CurrentFrame()->name; }
};

TEST_F(WorkshopTest, WhatIsSeen) {
    const std::string cookie = FrameOf("Cookie");
    Camera::DrawAll();
    Pass(1);
    EXPECT_NE(FrameOf("Cookie"), cookie);
    The("Clips").Send("ChangeAnimationTalms", {"walk"});
    EXPECT_TRUE(The<SpriteAnimator>("Rook").IsPlaying("walk"));
    EXPECT_EQ(The<Sprite>("Rook").palette, "alt1");
    EXPECT_EQ(The<Sprite>("Letter").palette, "alt2");
    EXPECT_EQ(The<Sprite>("Glow").blend, Blend::Add);
    EXPECT_EQ(The<Sprite>("Tint/Follower").color, Color(1, 0, 0, 1));
    // Half way is no half mixture: at 0.5 Day already has alpha 0 and Night has alpha 1.
    The<MultSpriteLerp>("Sky").Interpolate(0.5f);
    EXPECT_EQ(The<Sprite>("Sky/Day").color.a, 0);
    EXPECT_EQ(The<Sprite>("Sky/Night").color.a, 1);
    EXPECT_EQ(FrameOf("Button"), "X");
    EXPECT_EQ(The<ParticleSystem>("Sparks").speed, Vector2(6, 6));
    EXPECT_EQ(The<ParticleSystem>("Sparks").order, 7);
    EXPECT_NEAR(The("Wide").LocalScale().x, 4 / 3.f, 0.01f);
    EXPECT_LT(The<Sprite>("Mask").color.a, 1) << "it was told that the other one is seen";
}

TEST_F(WorkshopTest, WhatMovesAndIsTouched) {
    EXPECT_EQ(The<DynamicObject>("Ball").v2_groundReference, Vector2(50, 90));
    EXPECT_EQ(The("Under the ball").Position(), Vector3(50, 20));
    EXPECT_EQ(The("Follower").Position().x, 50 - 200);
    EXPECT_TRUE(World::Find("Area/Paint"));
    Input::Press(Keys::Left);
    Pass(0.1f);
    EXPECT_EQ(The<BossInput>("Keys").HeldDirection(), Vector2(-1, 0));
    The<DynamicLevelObject>("Hidden").ChangeVisibility(false);
    EXPECT_FALSE(The<TriggerBox>("Hidden").IsRunning());
}

TEST_F(WorkshopTest, ListsTextsAndWhatGoes) {
    ScrollController& list = The<ScrollController>("List");
    // It takes two items to see the spacing: the one at index 1 hangs at -10, which is downwards
    // as y grows upwards.
    for (int i = 0; i < 2; ++i) list.AddItem(World::Create("line"));
    EXPECT_EQ(list.m_itemList[1]->LocalPosition().y, -10);
    EXPECT_TRUE(The<LoadingArtList>("Pictures").LoadImageAt(0));
    EXPECT_NE(The<TextMesh>("Pads/Buttons").text, "");
    EXPECT_TRUE(World::Find("Caption/Lower/Box"));
    for (const char* gone : {"Rubbish", "Sketch", "Memory", "Monkey"})
        EXPECT_FALSE(World::Find(gone)) << gone;
    // The key is pressed after going offline, and the result is read from the room properties 6
    // frames later. The next scene has to be there within the 300 frames that follow.
    NetworkSessionManager::PlayInOfflineMode();
    Input::Press(Keys::Return);
    Pass(0.1f);
    EXPECT_EQ(Rooms::RoomProperties().Get<std::string>("slot0"), "3");
    Pass(5);
    EXPECT_EQ(Scenes::Current(), "Splashes");
}

struct RehearsalTest : WorkshopTest {
    RehearsalTest() : WorkshopTest("tests/scenes/Rehearsal.json") {}
    // Interact starts the cutscene, which then has 120 frames to finish. One that takes longer
    // fails here, and the caller's checks would look at a state that is half played.
    static void Play(const std::string& cutscene) {
        The<Cutscene>(cutscene).Interact();
        Pass(2);
        EXPECT_FALSE(The<Cutscene>(cutscene).IsRunning());
    }
};

TEST_F(RehearsalTest, StepsOfCutscenes) {
    const NormalPlayerController& one = *GameSession::Instance->GetPlayer(0)->m_playerController;
    // Before and After belong together: the first takes the fighter off the stage and holds the
    // timer, the second gives both back. Without Before, the checks on After could pass though it
    // did nothing.
    Play("Before");
    EXPECT_TRUE(World::Find("Sign/Box"));
    EXPECT_TRUE(one.hits.b_disableReceiveHit);
    EXPECT_TRUE(one.b_disableFidget);
    EXPECT_FALSE(one.Host().IsActive());
    EXPECT_TRUE(The("Rook").IsTurned());
    EXPECT_TRUE(GUIState::IsAllInputBlocked());
    EXPECT_TRUE(GameState::IsInEvent);
    EXPECT_TRUE(StageController::Instance->isTimerPaused.IsShared());
    EXPECT_TRUE(The("Behind the door").IsActive());
    Play("After");
    EXPECT_TRUE(one.Host().IsActive());
    EXPECT_FALSE(StageController::Instance->isTimerPaused.IsShared());
}

TEST_F(RehearsalTest, ToolsForDevelopers) {
    // The text is copied first because the label changes in place and the old value would be lost.
    const std::string life = The<TextMesh>("Tools").text;
    The<ForceDamage>("Tools").b_attack = true;
    Pass(0.1f);
    EXPECT_NE(The<TextMesh>("Tools").text, life);
    // The time left is read after the frames have passed, so the clock has to show the present
    // value, not the one it started with.
    EXPECT_EQ(The<TextMesh>("Clock").text, std::to_string(StageController::Instance->GetTimeLeft()));
    The<Wave>("Gang").StartWave();
    EXPECT_FALSE(The("Sign").IsActiveSelf());
    Input::Press(Keys::Return);
    Pass(0.1f);
    EXPECT_EQ(Scenes::Current(), "TitleScreen");
}
