// The small parts of stages: skies, triggers, small bosses, the television.
#include "audio/AudioSFX.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/props/BossObjects.h"
#include "events/props/LevelProps.h"
#include "events/props/Television.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/Walk.h"
#include "stage/camera/CameraShake.h"
#include "stage/waves/Wave.h"
#include "tests/events/CutsceneTest.h"

// Puts single stage props on a bare stage and checks what a player would see or hear of them. A
// test opens its objects from a JSON description, drives them by moving the camera or a fighter or
// by sending the messages a cutscene would send, lets game time pass, and then reads sprites,
// sounds and positions. Tests that run through several cases clear the world before opening the
// next one, unless the cases are meant to follow each other on the same objects.
class PropsTest : public CutsceneTest {
protected:
    static void LookFrom(float left) {
        // The takeover ends with this function, so the time has to pass in here for the props to
        // see the camera at its new place.
        CameraTakeover camera;
        camera.MoveTo({left, 0});
        Pass(0.1f);
    }
};

TEST_F(PropsTest, SkiesFadeOneAfterTheOtherAndNeverComeBack) {
    Open(
        R"({"name": "Sky", "template": "NeonMile/Dusk", "children": [{"name": "From", "position": [100, 0]}, {"name": "To", "position": [500, 0]}],
             "components": {"Level01SkyTransition": {"LimitIni": "./From", "LimitEnd": "./To"}}})");
    auto alphas = [] {
        return std::vector{The<Sprite>("Sky/Sunset").color.a, The<Sprite>("Sky/Dusk").color.a,
                           The<Sprite>("Sky/Light").color.a};
    };
    // The camera goes to 400 and then back to 200. The same values are expected both times,
    // because a fade that has got so far must not be undone by walking back.
    for (float left : {400.f, 200.f}) {
        LookFrom(left);
        EXPECT_THAT(alphas(), testing::Pointwise(testing::FloatNear(0.01f), {0.f, 0.5f, 0.25f}));
    }
    // 900 lies well beyond the end marker at 500, so all three layers must be gone.
    LookFrom(900);
    EXPECT_THAT(alphas(), testing::Each(0));
}

TEST_F(PropsTest, ASkyThatIsToldToFadesWithinItsTime) {
    Open(
        R"({"name": "Sky", "template": "TigerFair/Night", "components": {"Level03SkyTransition": {"TransitionTime": 2}}})");
    const Sprite &night = The<Sprite>("Sky/Night"), &flash = The<Sprite>("Sky/Flash");
    The("Sky").Send("Run");
    // The rows are read half a second apart, at 0.5, 1, 1.5 and 2 seconds. With a TransitionTime
    // of 2 the night goes during the first second and the flash, full until then, during the
    // other.
    for (const auto& [nightLeft, flashLeft] : {std::pair{0.5f, 1.f}, {0.f, 1.f}, {0.f, 0.5f}, {0.f, 0.f}}) {
        Pass(0.5f);
        EXPECT_NEAR(night.color.a, nightLeft, 0.05f);
        EXPECT_NEAR(flash.color.a, flashLeft, 0.05f);
    }
}

TEST_F(PropsTest, WavesRunUpTheShoreAgainAndAgain) {
    Open(R"({"name": "Shore", "template": "SteamDocks/Shore"})");
    const auto& wave = The<SpriteAnimator>("Shore/Waves/Breaker");
    for (int times = 0; times < 3; ++times) {
        // A run is first awaited to its end. The time until the animation is running again is then
        // the pause between two waves, which must be shorter than waveTime.
        PassUntil([&] { return wave.HasCompleted(); });
        EXPECT_LT(PassUntil([&] { return !wave.HasCompleted(); }), The<OndasObject>("Shore/Waves").waveTime);
    }
}

TEST_F(PropsTest, ATriggerFiresOnceAfterItsWaitWhenOneOrAllWhoPlayHavePassed) {
    // One player alone, two who must both pass, and two of whom one is enough.
    for (const auto& [players, mustAll] : {std::pair{1, true}, {2, true}, {2, false}}) {
        SCOPED_TRACE(testing::Message() << players << " play, all must pass: " << mustAll);
        World::Clear(true);
        notes.clear();
        StartRun(players);
        Open(Named("Told", R"({"do": "Note", "text": "a"})") +
             R"(, {"position": [300, 0], "components": {"PlayerProximityTrigger": {
            "m_eventReceiver": "/Told", "m_waitTimeBeforeDispatch": 1, "m_allPlayersMustTrigger": )" +
             (mustAll ? "true" : "false") + "}}}");
        // Nobody is near the trigger yet, and 2 seconds are longer than its wait of 1, so a note
        // here would mean that it fired by itself.
        Pass(2);
        EXPECT_EQ(notes, "");
        // The last player steps just past the trigger at 300. In the first and third case that is
        // enough to start the wait.
        PlaceFighter(Fighter(players - 1), {301, 40});
        // With one of two past the trigger, 2 seconds must bring nothing. Fighter 1 then goes back
        // to 250 before fighter 0 passes, so the two are never beyond it together, and it must
        // fire all the same.
        if (players == 2 && mustAll) {
            Pass(2);
            EXPECT_EQ(notes, "");
            PlaceFighter(Fighter(1), {250, 40});  // who turns back has been there
            PlaceFighter(Fighter(0), {301, 60});
        }
        // The wait of 1 second counts from the last passing that was needed, not from the first.
        EXPECT_NEAR(PassUntil([this] { return !notes.empty(); }), 1, 0.1f);
        // Long enough for a second firing to show itself as "aa".
        Pass(3);
        EXPECT_EQ(notes, "a");
    }
}

// Two kinds of figure follow a boss. Each is tried with the boss killed and with the boss
// destroyed outright, and in both cases the gang has to end with him and the figure has to remain
// visible.
TEST_F(PropsTest, ASmallBossTakesItsWaveAlong) {
    const std::string tallow = R"(
        "components": {"DonaFizziaObject": {"IsDeadObject": true, "DonaFizziaContainer": "/Boss"}},
        "children": [{"components": {"Sprite": {}, "AnimatedSpriteObject": {"Owner": ".."}}}])";
    const std::string brisk = R"("template": "MossPark/BriskFigure",
        "components": {"LorvatObject": {"FollowCharacter": true, "Character": "/Boss"}},
        "children": [{"name": "Figure", "components": {"Sprite": {"visible": false}}},
                     {"name": "Shadow", "components": {"Sprite": {"visible": false}}}])";
    // Online, the owner may take the body away while it still flies here.
    for (const auto& [figure, isTakenAway] :
         {std::pair{tallow, false}, {tallow, true}, {brisk, false}, {brisk, true}}) {
        World::Clear(true);
        Open(R"({"name": "Boss", "template": "Fighters/tallow", "position": [380, 70],
                 "components": {"PlayerControllerContainer": {"playerController": "."}}},
                {"name": "Gang", "template": "Stage/Wave", "components": {"Wave": {"i_id": 1, "gang": {"who": ["nip"], "seconds": 999, "atOnce": 2}}}},
                {"name": "Figure", )" +
             figure + "}");
        PassUntil([] { return Stage().enemies.size() == 2; });
        EXPECT_NEAR(The("Figure").Position().x, The("Boss").Position().x, 2);
        if (figure == tallow) {
            // The figure's picture is turned exactly when the boss does not face right.
            EXPECT_NE(The("Figure").Children()[0]->IsTurned(), The<PlayerController>("Boss").b_right);
        }
        // Remembered now, because in half of the cases the boss no longer exists when the
        // direction is compared.
        const bool looksRight = The<PlayerController>("Boss").b_right;
        if (isTakenAway)
            World::Destroy(The("Boss"));
        else
            The<PlayerController>("Boss").KillPlayer();
        // The gang is set to last 999 seconds, so enemies that are gone within 10 went because of
        // the boss and not because their time ran out.
        PassUntil([] { return Stage().enemies.empty(); }, 10);
        EXPECT_TRUE(The<Wave>("Gang").b_waveEnded);
        // Both sprites of the brisk figure start out invisible, so for that figure this also shows
        // that they have been switched on.
        for (const Sprite* part : The("Figure").GetAllBelow<Sprite>()) EXPECT_TRUE(part->visible);
        if (figure == brisk) {
            EXPECT_EQ(The<SpriteAnimator>("Figure/Figure").CurrentClip()->name, "Dead_Dead");
            // The direction is compared just for a boss who was killed. For one taken away the
            // first half of the condition already holds.
            EXPECT_TRUE(isTakenAway || The("Figure/Figure").IsTurned() == looksRight) << "he lies as he fell";
        }
        The("Figure").Send("Kill");  // a cutscene says so once more
        Pass(1);
    }
}

TEST_F(PropsTest, TheCashierBangsHerPanEachTimeSheIsTold) {
    Open(R"({"name": "Counter", "template": "SteamDocks/Counter", "components": {"Wave": {"i_id": -1}}})");
    const auto& sound = The<AudioSFX>("Counter/Cashier");
    for (int times = 0; times < 2; ++times) {
        The("Counter/Cashier").Send("HitBalcony");
        EXPECT_LT(PassUntil([&] { return sound.IsPlayingSFX(); }), 0.8f);
        EXPECT_TRUE(CameraShake::Instance()->IsShaking());
        // The sound must be over before she is told again, or the next round would take the old
        // sound for a new one.
        PassUntil([&] { return !sound.IsPlayingSFX(); });
    }
}

TEST_F(PropsTest, WhatLeapsKeepsItsFootOnTheFloor) {
    Open(
        R"({"name": "Figure", "position": [100, 40], "components": {"TatalmiroObject": {"shadow": "./Shadow"}},
             "children": [{"name": "Shadow", "template": "Cutscenes/Shadow",
                           "components": {"Shadow": {"dy_object": "..", "spr_shadow": "."}}}]})");
    auto& figure = The<TatalmiroObject>("Figure");
    // Sends a message, lifts or lowers the figure to y, and returns where its foot is then. The
    // shadow has to lie at that same height each time.
    auto footAfter = [&](const char* message, const Values& arguments, float y) {
        EXPECT_TRUE(figure.Call(message, arguments));
        figure.SetPosition({100, y});
        Pass(0.1f);
        EXPECT_EQ(The("Figure/Shadow").Position().y, figure.v2_groundReference.y);
        return figure.v2_groundReference.y;
    };
    // The figure starts at 40. A bare FixY holds the foot there although the figure rises to 90,
    // FixY with 25 puts it at 25, and after OnGround it follows the figure itself to 30.
    EXPECT_EQ(footAfter("FixY", {}, 90), 40);
    EXPECT_EQ(footAfter("FixY", {25}, 90), 25);
    EXPECT_EQ(footAfter("OnGround", {}, 30), 30);
}

TEST_F(PropsTest, TheGiantsHatIsHeardFallingAndThenHimself) {
    Open(R"({"name": "Giant", "template": "GantryTower/Giant"})");
    The("Giant/Hat").SetActive(true);
    for (const auto& [message, sound] :
         {std::pair{"PlaySound1", "giant_falling"}, {"PlaySound2", "thunder_1"}}) {
        // No time passes between the two checks, so both ask about the same frame: the sound is
        // missing before the message and no longer missing after it.
        const long now = Clock::FrameCount();
        EXPECT_THAT(Unheard(now, {sound}), testing::SizeIs(1));
        The("Giant/Hat").Send(message);
        EXPECT_THAT(Unheard(now, {sound}), testing::IsEmpty());
    }
}

TEST_F(PropsTest, TheTelevisionWorksAndTheIslandStaysOnlyInThePicture) {
    Open(R"({"name": "TV", "template": "NeonMile/Television"},
            {"name": "Island", "position": [900, 0], "components": {"IslandObject": {"border": 50}}})");
    const auto& picture = *The("TV").GetBelow<CameraPicture>();
    EXPECT_TRUE(picture.camera->target);
    // The rows build on each other. The island at 900 has a border of 50: seen from 940 it is 40
    // behind and stays, while from 1290 it is 390 behind and is switched off. The television works
    // in the middle row alone.
    for (auto [left, works, stays] :
         {std::tuple{700.f, false, true}, {940.f, true, true}, {1290.f, false, false}}) {
        LookFrom(left);
        The("Island").Send("Interact");
        EXPECT_EQ(The("TV/Lens").IsActive(), works) << left;
        // A fresh list for each row, so that the count below is of this drawing alone: one quad
        // while the television works, none otherwise.
        QuadList shown;
        picture.Draw(shown);
        EXPECT_EQ(shown.quads.size(), works ? 1 : 0);
        EXPECT_EQ(The("Island").IsActive(), stays) << left;
    }
}
