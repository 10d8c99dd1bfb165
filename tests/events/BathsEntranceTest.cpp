/*
 * Runs a boss's entrance from the Interact message to the start of the fight, offline with two
 * fighters and then on both sides of an online game. The offline test moves time on with PassUntil
 * and checks the scene at its turning points, so its checks depend on the order in which the scene
 * unfolds: zoom, banner, figure, fight. The online test has one side hang after the start and
 * expects it to reach the fight and the boss's death all the same.
 */
#include "audio/AudioPlayer.h"
#include "bosses/framework/StageBoss.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/Walk.h"
#include "gui/hud/BossHUD.h"
#include "stage/camera/CameraController.h"
#include "tests/events/CutsceneTest.h"
#include "tests/support/OnlinePair.h"

using BathsEntranceTest = CutsceneTest;

// The list ends in a comma on purpose: a test appends its own object named Boss, which
// bossController points to.
static const std::string ENTRANCE =
    R"({"name": "Entrance", "template": "SteamDocks/Entrance", "position": [4740, 0],
    "components": {"ParqueEndEvent": {"mainCam": "/Camera/View", "bossController": "/Boss"}}},)";

TEST_F(BathsEntranceTest, WalksInZoomsShowsTheNameAndGivesTheGameBack) {
    StartRun(2);
    Open(ENTRANCE + R"({"name": "Boss", "active": false})");
    {
        // The takeover lives in this block alone, so it is destroyed before Interact is sent and
        // doesn't compete with the scene's own camera.
        CameraTakeover camera;
        CameraTakeover::SetLimits(1972, 5000);
        camera.MoveTo({4500, 0});
        Pass(0.1f);
        PlaceFighter(Fighter(0), {4700, 40});
        PlaceFighter(Fighter(1), {4900, 60});
    }
    // This Boss has no components to supply a name, so the HUD is given one by hand; the banner
    // must later show the same text.
    World::FindFirst<BossHUD>(/*alsoInactive=*/true)->characterName->text = "SUDS";
    The("Entrance").Send("Interact");
    Camera& zoom = The<Camera>("Entrance/Zoom/View");
    PassUntil([&] { return zoom.zoom > 1.5f; });
    // A reference, so that the later checks read the clip and state of that moment, not of this
    // one.
    const auto& music = *World::FindFirst<AudioPlayer>()->bgm;
    EXPECT_TRUE(music.clip == SoundClip::Load("ship_horn") && !music.IsPlaying()) << "it has died away";
    EXPECT_EQ(Camera::Main(), &zoom);
    // He was put at 4700 and has been walked some 140 to the right, while the other, at 4900, must
    // not move at all.
    EXPECT_NEAR(Fighter(0).v2_groundReference.x, 4840, 30);
    EXPECT_EQ(Fighter(1).v2_groundReference.x, 4900) << "he is there already";
    const Sprite& flash = The<Sprite>("Entrance/Banner/Flash");
    float before = zoom.zoom, leap = 0, brightest = 0;
    PassUntil([&] {
        if (flash.Host().IsActive()) brightest = std::max(brightest, flash.color.a);
        // exchange returns the zoom of the last look and stores the present one: from 1.60 to 1.55
        // makes a leap of 0.05. The largest is kept.
        leap = std::max(leap, std::abs(zoom.zoom - std::exchange(before, zoom.zoom)));
        return The("Entrance/Banner/Name").IsActive();
    });
    EXPECT_LT(leap, 0.2f) << "it draws back, and doesn't jump";
    EXPECT_GT(brightest, 0.8f);
    EXPECT_EQ(The<TextMesh>("Entrance/Banner/Name").text, "SUDS");
    EXPECT_NEAR(zoom.ScreenRect().left, 4740, 0.4f) << "it shows what the stage's camera will";
    EXPECT_TRUE(Stage().isTimerPaused);
    EXPECT_TRUE(music.clip == SoundClip::Load("boss_show"));
    for (const char* part : {"Tin", "On the wall", "Banner/Bar", "Banner/Foam"})
        EXPECT_TRUE(The("Entrance/" + std::string(part)).IsActive()) << part;
    for (const char* part : {"Bar", "Foam/Ends"})
        EXPECT_GE(The<Sprite>("Entrance/Banner/" + std::string(part)).size.x, 427) << "from edge to edge";

    PassUntil([] { return !The("Entrance/Banner/Name").IsActive(); });
    EXPECT_FALSE(The("Entrance/Banner/Bar").IsActive());
    EXPECT_EQ(The<SpriteAnimator>("Entrance/Figure").CurrentClip()->name, "HardOkkoIntro03_IdleFinal");
    // The figure stands at 5053, measured from the entrance's own x of 4740, which also becomes
    // the left limit of the stage's camera.
    EXPECT_NEAR(The("Entrance/Figure").Position().x, 4740 + 313, 0.5f) << "where he will stand";
    PassUntil([] { return The("Boss").IsActive(); });
    EXPECT_FALSE(World::Find("Entrance/Figure"));
    Pass(1);
    EXPECT_FALSE(Stage().isTimerPaused || GameState::IsInEvent || GUIState::IsAllInputBlocked());
    EXPECT_EQ(Camera::Main(), &The<Camera>("Camera/View"));
    EXPECT_TRUE(music.IsPlaying() && music.loop && music.clip == SoundClip::Load("boss"));
    EXPECT_NEAR(CameraController::Main()->Position().x, 4740, 0.4f);
    EXPECT_EQ(CameraController::Main()->f_limitLeft, 4740) << "no way back";
}

TEST(BathsEntranceOnline, WhoHangsMeanwhileMissesNothingOfTheFight) {
    OnlinePair().Play([](Side& side) {
        AddBareStage(ENTRANCE + R"({"name": "Boss", "template": "Bosses/HardOkko", "active": false})");
        side.EnterStage("Test");
        CameraTakeover().MoveTo({4700, 0});
        for (const int seat : {0, 1}) PlaceFighter(Fighter(seat), {4800, 60});
        The("Entrance").Send("Interact");
        side.Meet();
        // The guest hangs after the scene has begun, so that part of it goes by without him.
        if (!side.isHost) side.Freeze(18);
        StageBoss& boss = The<StageBoss>("Boss");
        side.WaitUntil([&] { return boss.IsFighting(); }, 40);
        // Only the host starts the death; the guest must first get through his own wait for the
        // fight and then learn of it.
        if (side.isHost) boss.DeadStart();
        side.WaitUntil([&] { return boss.IsDying(); });
    });
}
