#include "core/animation/PlayerAnimation.h"
#include "core/animation/Shadow.h"
#include "events/scripts/BossShowEvent.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/Walk.h"
#include "gui/InGameGUI.h"
#include "stage/camera/StageReferences.h"
#include "tests/events/Talks.h"

// A boss that does nothing but remember that his battle was started. No test calls StartBattle
// itself: the scenes have to, which is why it is listed among the described methods. The flag is
// not reset, so a wait for it can't miss the moment.
class TestBoss : public PlayerController {
public:
    bool fights = false;
    void StartBattle() { fights = true; }
    DESCRIBED
};
DESCRIBE(TestBoss, PlayerController, FIELDS(), METHODS(StartBattle))

class BossScriptsTest : public CutsceneTest {
protected:
    // The type must be registered before a scene that names TestBoss is opened. Dialogs are
    // switched off here for each new test, so a test that wants them turns them on before it opens
    // its scene.
    BossScriptsTest() {
        RegisterTypes<TestBoss>();
        GameState::currentCutsceneDialogsEnabled = false;
    }
    // Opens a show whose real boss stands at x 300, beside a gang that has to wait for the fight.
    // The name is given in two languages so that a test can tell which one was chosen.
    static BossShowEvent& OpenShow() {
        Open(R"({"name": "Boss", "position": [300, 40], "components": {"TestBoss": {}}}, {"name": "Gang"},
            {"name": "Show", "template": "Cutscenes/BossShow",
             "components": {"BossShowEvent": {"BossController": "/Boss", "Bosswave": "/Gang",
                                              "StartSpecialAction": "fidget", "SpecialAction": "victory"},
                            "Cutscene": {"actions": {"bar": {"Boss": "/Boss", "bossName_EN": "BIG", "bossName_BR": "GRANDE"}}}},
             "children": [{"name": "Standing", "components": {"Sprite": {"collection": "sprites/gristle"}}}]})");
        return The<BossShowEvent>("Show");
    }
    // Nip starts inactive and the scene has to bring him in; he is handed to the template's
    // Entrance as its playerController.
    static void OpenArcade() {
        Open(R"({"name": "Boss", "position": [300, 40], "components": {"TestBoss": {}}},
            {"name": "Nip", "template": "Fighters/nip", "position": [20, 78], "active": false},
            {"name": "Arcade", "template": "NeonMile/Arcade", "components": {"BossShowEvent": {"BossController": "/Boss"}},
             "children": [{"name": "Entrance", "components": {"PlayerControllerContainer": {"playerController": "/Nip"}}}]})");
    }
};

TEST_F(BossScriptsTest, TheFighterTakesThePuppetsPlaceAndFightsWhenTheShowIsOver) {
    // Has to come before the show is opened and played; with it the banner reads GRANDE and not
    // BIG.
    LocalizationTool::InitWithLanguage(Language::Portuguese);
    BossShowEvent& show = OpenShow();
    const long start = Clock::FrameCount();
    // Gathers the parts of the banner that appear and vanish together. It is a function, so each
    // call looks at what the show refers to by then.
    const auto frame = [&] {
        return std::vector{show.BossUIShadow.Get(), &show.TransparentBG->Host(), &show.TopBG->Host(),
                           &show.BottomBG->Host(), &show.NameText->Host()};
    };
    Camera& stageCamera = *StageReferences::Main()->camera_stageCamera;
    // Gives the stage's camera an unusual light. The zoom camera must take it over, and the three
    // halves then add up to 1.5.
    stageCamera.colorfulness = stageCamera.grading.r = stageCamera.background.b = 0.5f;
    EXPECT_TRUE(std::ranges::none_of(frame(), &SceneObject::IsActive) && !show.BossUI->Host().IsActive());
    show.Host().Send("Interact");
    // IsRunning is asked first, so a zoom value that was set before the camera came on doesn't end
    // the wait.
    PassUntil([&] { return show.ZoomCam->IsRunning() && show.ZoomCam->zoom == show.ZoomAmount; });
    EXPECT_EQ(Vector2(show.ZoomCam->Position()), Vector2(The("Show/Puppet/Face").Position()));
    EXPECT_EQ(show.ZoomCam->colorfulness + show.ZoomCam->grading.r + show.ZoomCam->background.b, 1.5f)
        << "in the same light";
    EXPECT_NEAR(show.BossUI->Position().x, 340, 1) << "where he has stood";
    // PassUntil returns the time that went by, here how long the full zoom was held. The wait ends
    // on the first frame below it, so the next check measures a single step back.
    EXPECT_GT(PassUntil([&] { return show.ZoomCam->zoom < show.ZoomAmount; }), 0.7f) << "one sees his face";
    EXPECT_GT(show.ZoomCam->zoom, show.ZoomAmount - 0.1f) << "it draws back, and doesn't jump";
    PassUntil([&] { return show.TransparentBG->Host().IsActive(); });
    EXPECT_LT(show.TransparentBG->Bounds().Width(), 200) << "it spreads";
    PassUntil([&] { return show.NameText->Host().IsActive(); });
    EXPECT_EQ(show.NameText->text, "GRANDE");
    EXPECT_NEAR(show.frame->Position().x, 213.3f, 0.1f) << "in the middle of the picture";
    EXPECT_FALSE(show.Boss->Host().IsActive()) << "there is only one of him";
    // The puppet was at 340 during the zoom and has now come to 300, the place of the real boss,
    // so that the change between them isn't seen.
    EXPECT_NEAR(show.BossUI->Position().x, 300, 1);
    EXPECT_TRUE(show.BossUI->Host().IsTurned()) << "he looks at the players";
    EXPECT_TRUE(std::ranges::all_of(frame(), &SceneObject::IsActive));
    // Both bars rest at a local height of 120, from which the slide past 135 is measured further
    // down.
    for (const auto& bar : {show.TopBG, show.BottomBG}) EXPECT_EQ(bar->Host().LocalPosition().y, 120);
    EXPECT_GE(show.TransparentBG->Bounds().Width(), 427);
    for (const char* figure : {"Show/Puppet", "Show/Puppet/Silhouette"})
        EXPECT_EQ(The<SpriteAnimator>(figure).CurrentClip()->name, "victory") << figure;
    EXPECT_TRUE(The<SoundSource>("Music").clip == SoundClip::Load("warning"));
    EXPECT_THAT(Unheard(start, {"boss_show"}), testing::IsEmpty());
    EXPECT_FALSE(StageGUI::Current->mainPanel->IsActive());
    EXPECT_FALSE(show.BossController->Host().IsActive() || show.Bosswave->IsActive());

    Pass(1);
    EXPECT_NEAR(show.BossUIShadow->LocalPosition().x, show.BossUIShadowFinalDistance.x, 0.1f);
    Pass(1);
    EXPECT_TRUE(show.NameText->Host().IsActive()) << "long enough to be read";

    // The starting values are the ones a bar that doesn't move and a background that doesn't fade
    // would leave, so both checks fail if nothing happens.
    float farthest = 0, faintest = 1;
    const auto lasted = PassUntil([&] {
        // Counts only while the bars are shown; what they are set to after being switched off says
        // nothing about the picture.
        if (show.TopBG->Host().IsActive()) {
            farthest = std::max(farthest, std::abs(show.TopBG->Host().LocalPosition().y));
            faintest = std::min(faintest, show.TransparentBG->color.a);
        }
        return The<TestBoss>("Boss").fights;
    });
    EXPECT_LT(lasted, 4);
    EXPECT_GT(farthest, 135) << "the bars slide out of the picture";
    EXPECT_LT(faintest, 0.5f) << "and what is between them fades";
    EXPECT_TRUE(std::ranges::none_of(frame(), &SceneObject::IsActive));
    EXPECT_TRUE(The<SoundSource>("Music").clip == SoundClip::Load("boss"));
    EXPECT_TRUE(show.BossController->Host().IsActive() && show.Bosswave->IsActive());
    EXPECT_FALSE(show.BossUI->Host().IsActive() || show.Boss->Host().IsActive());
    EXPECT_TRUE(World::FindFirst<InGameGUI>()->bossHUDReference->IsActive());
}

TEST_F(BossScriptsTest, AShowThatIsCutOffInItsZoomGivesThePictureBack) {
    BossShowEvent& show = OpenShow();
    show.Host().Send("Interact");
    PassUntil([&] { return show.ZoomCam->IsRunning(); });
    show.StopRoutines();
    // No frame passes after StopRoutines, so the camera must be given back within that call. The
    // fight must still begin afterwards, with the panel shown again.
    EXPECT_EQ(Camera::Main(), StageReferences::Main()->camera_stageCamera.Get());
    PassUntil([&] { return The<TestBoss>("Boss").fights; });
    EXPECT_TRUE(StageGUI::Current->mainPanel->IsActive());
}

TEST_F(BossScriptsTest, AFuseIsShownCloseUpAndThenTheStageAgain) {
    Open(
        R"({"name": "Lens", "active": false, "components": {"Camera": {}}}, {"name": "Fuse", "position": [235, 146],
        "components": {"HUDZoomEvent": {"ZoomCam": "/Lens", "ZoomPos": ".", "ZoomAmount": 2},
                       "Cutscene": {"actions": [{"do": "ComplexEvent", "m_complexEventScript": "."}]}}})");
    The("Fuse").Send("Interact");
    // The fuse names itself as the place to zoom to, so the camera must stand at the fuse's own
    // position, 235, 146.
    PassUntil([] { return Camera::Main()->zoom == 2; });
    EXPECT_EQ(Vector2(Camera::Main()->Position()), Vector2(235, 146));
    PassUntil([] { return Camera::Main() == StageReferences::Main()->camera_stageCamera.Get(); });
}

TEST_F(BossScriptsTest, EachBossHasAPrizeOfHisOwn) {
    using enum GameAchievement;
    const std::pair<std::string, GameAchievement> prizes[] = {
        {"SrWilmaro", BeatSrWilmaro}, {"HardOkko", BeatHardko},       {"Espirro", BeatEspirro},
        {"Tatalmiro", BeatTatalmiro}, {"CyberVelmo", BeatCyberVelmo}, {"Baron", BeatFinalBoss},
        {"BigBoss", BeatBigFinalBoss}};
    const Object listener;
    std::vector<GameAchievement> earned;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [&](auto one) { earned.push_back(one); });
    for (const auto& [boss, prize] : prizes) {
        // The boss's name is set into the template path, which makes for example Bosses/Baron.
        Open(R"({"name": "Boss", "template": "Bosses/)" + boss + R"("},
                {"components": {"OnBossDeadEvent": {"Boss": "/Boss"}}})");
        auto& controller = The<PlayerController>("Boss");
        controller.DEAD(controller, {});
        Pass(0.1f);
        // Exactly one prize is allowed, so a second one, or that of another boss, fails. The list
        // is emptied for the next boss.
        EXPECT_THAT(earned, testing::ElementsAre(prize)) << boss;
        earned.clear();
    }
}

TEST_F(BossScriptsTest, CaptainSudsLiesBeforeTheSceneryWhenHeFallsAtTheFront) {
    for (const bool isAtTheFront : {true, false}) {
        Open(R"({"name": "Boss", "template": "Bosses/HardOkko"},
                {"components": {"OnBossDeadEvent": {"Boss": "/Boss"}}})");
        auto& suds = The<PlayerController>("Boss");
        // A small y is the front of the stage. At 10 his body and shadow must move to the
        // foreground layer, at 50 both must stay out of it.
        suds.SetPosition({200, isAtTheFront ? 10.f : 50.f});
        suds.DEAD(suds, {});
        Pass(FRAME);
        for (const auto& part :
             {suds.animation_playerAnimation->spr_base, suds.Host().GetBelow<Shadow>()->spr_shadow})
            EXPECT_EQ(part->sortingLayer == "Cenario_Foreground", isAtTheFront);
    }
}

TEST_F(BossScriptsTest, WhoFallsAtTheEdgeIsSeenWhole) {
    StartRun(2);
    Open(R"({"name": "Boss", "template": "Bosses/HardOkko"},
            {"components": {"OnBossDeadEvent": {"Boss": "/Boss"}}})");
    for (int seat : {0, 1}) PlaceFighter(Fighter(seat), {150, 40});
    auto& suds = The<PlayerController>("Boss");
    suds.SetPosition({420, 50});
    Pass(2);
    // He counts as seen whole when the right edge of his sprite lies within the right bound of the
    // picture.
    const auto isSeen = [&] {
        return suds.GetStrikingSprite()->Bounds().right < StageReferences::Main()->maximumPosition.x;
    };
    // Must be false first, after the camera has had time to settle; otherwise the wait below would
    // prove nothing.
    EXPECT_FALSE(isSeen());
    suds.DEAD_START(suds, {});
    PassUntil(isSeen, 3);
    // Puts him out of the picture again, so that DEAD has to bring him back by itself, apart from
    // what DEAD_START did.
    suds.SetPosition({460, 50});  // where he comes to lie
    Pass(2);
    EXPECT_FALSE(isSeen());
    suds.DEAD(suds, {});
    PassUntil(isSeen, 3);

    // Taken once before the loop, as the bound may move with the camera. The fighters take turns:
    // one stands 30 inside the left bound, the other 150 further on.
    const float atTheEdge = StageReferences::Main()->minimumPosition.x + 30;
    for (int seat : {0, 1}) {
        PlaceFighter(Fighter(seat), {atTheEdge, 40});
        PlaceFighter(Fighter(1 - seat), {atTheEdge + 150, 40});
        suds.SetPosition({540, 50});
        // To show the boss at 540 the picture would have to move right and push the fighter at the
        // edge along; he must stay within 40 of his place.
        CameraTakeover::KeepInPicture(suds);
        Pass(2);
        EXPECT_NEAR(Fighter(seat).v2_groundReference.x, atTheEdge, 40) << "nobody is dragged along for it";
    }
}

TEST_F(BossScriptsTest, NipFliesThroughTheWindowAndMisterTiltWalksToWhereHeTalks) {
    GameState::currentCutsceneDialogsEnabled = true;
    const long start = Clock::FrameCount();
    OpenArcade();
    const SceneObject& nip = The("Nip");
    const SceneObject& shadow = nip.GetBelow<Shadow>()->Host();
    int framesInWindow = 0;
    bool isShaken = false, loops = false;
    const SoundSource& music = The<SoundSource>("Music");
    const SceneObject& tilt = The("Arcade/Standing");
    const DialogBox& box = The<DialogBox>("Screen/Talk");
    std::vector<long> talks;
    int steps = 0, slides = 0;
    // Tilt's position at the last look; zero means that he wasn't there.
    Vector3 place;
    PassUntil(
        [&] {
            if (box.IsTalking()) {
                // Notes a talk's number when it changes, not on each frame it lasts, so the list
                // shows which talks came and in what order.
                if (talks.empty() || talks.back() != TalkIn(box)) talks.push_back(TalkIn(box));
                // The last tune lasts as long as a talk may.
                if (talks.size() != 3 || Unheard(start, {"standoff"}).empty()) Tap(0, "JUMP");
            }
            loops |= music.clip == SoundClip::Load("standoff") && music.loop;
            // Within 6 of the point where he hits the window. Frames are counted only if the
            // window is breaking at the same time.
            const bool isThere = nip.IsActive() && Distance(nip.Position(), {249, 122}) < 6;
            if (box.IsTalking() && tilt.IsActive()) {
                EXPECT_FALSE(tilt.Get<SpriteAnimator>()->IsPlaying("thin_walk")) << "he stands and talks";
            }
            if (nip.IsActive()) {
                // The shadow has to keep under him during the flight, and when he runs he must not
                // face right.
                EXPECT_NEAR(shadow.Position().x, nip.Position().x, 2);
                EXPECT_FALSE(nip.GetBelow<SpriteAnimator>()->IsPlaying("run") &&
                             nip.Get<PlayerController>()->b_right);
            }
            framesInWindow += isThere && The<SpriteAnimator>("Arcade/Window").IsPlaying("window_breaks");
            // Tilt's grab clip must play at his spot while the real Nip is hidden, or two of him
            // would be seen.
            isShaken |= tilt.Get<SpriteAnimator>()->IsPlaying("thin_grab") && !nip.IsActive() &&
                        Distance(tilt.Position(), {294, 74}) < 6;
            // A change of place with the walking clip counts as a step, and one without it as a
            // slide, which must not occur. Moving from 300 to 298 in thin_walk adds one step.
            if (tilt.IsActive() && place != Vector3{} && tilt.Position() != place)
                ++(tilt.Get<SpriteAnimator>()->IsPlaying("thin_walk") ? steps : slides);
            // Forgetting the place while he is hidden keeps his next appearance elsewhere from
            // counting as a slide.
            place = tilt.IsActive() ? tilt.Position() : Vector3{};
            return The<TestBoss>("Boss").fights;
        },
        60);
    EXPECT_GT(framesInWindow, 30) << "he sticks there";
    EXPECT_TRUE(isShaken);
    EXPECT_FALSE(nip.IsActive()) << "he has run";
    EXPECT_TRUE(The("Arcade/Shards").IsActive());
    EXPECT_THAT(Unheard(start, {"voice_squeaky_death_1", "hit_glass", "window_smash", "metal_door", "grab_2",
                                "voice_squeaky_pain_1", "voice_squeaky_pain_2", "voice_tilt_laugh",
                                "tilt_power_up", "entrance", "standoff"}),
                testing::IsEmpty());
    EXPECT_TRUE(loops) << "a talk may be long";
    EXPECT_THAT(talks, testing::ElementsAre(2, 3, 4, 5));
    EXPECT_GT(steps, 50);
    EXPECT_EQ(slides, 0);
}

TEST_F(BossScriptsTest, WithoutDialogsMisterTiltComesPastAWindowThatIsBrokenAlready) {
    OpenArcade();
    PassUntil([] { return The("Arcade/Standing").IsActive(); });
    const auto& window = The<SpriteAnimator>("Arcade/Window");
    // Either will do, as the clip may have run out by the time Tilt appears.
    EXPECT_TRUE(window.IsPlaying("window_breaks") || window.HasCompleted());
    EXPECT_LT(PassUntil([&] { return window.HasCompleted(); }), 0.6f) << "its shards lie there";
}

TEST_F(BossScriptsTest, ABosssDeathEndsTheFightOnceEvenWhenTheBossIsGoneByThen) {
    Open(Named("Dying", R"({"do": "Note", "text": "a"})") + "," +
         Named("Dead", R"({"do": "Note", "text": "b"})") +
         R"(, {"name": "Boss", "components": {"TestBoss": {}}},
        {"name": "Thug", "template": "Fighters/nip", "position": [900, 40]},
        {"name": "Watch", "components": {"OnBossDeadEvent":
            {"Boss": "/Boss", "StartDeadEventReceiver": "/Dying", "eventReceiver": "/Dead",
             "waitTimeDeadStart": 1, "waitTimeDeadEnd": 2}}})");
    TestBoss& boss = The<TestBoss>("Boss");
    // Both events are raised twice, but each receiver may answer once: a second answer would show
    // as a doubled letter in the notes.
    for (int twice = 0; twice < 2; ++twice) {
        boss.DEAD_START(boss, {});
        boss.DEAD(boss, {});
    }
    // He is destroyed before either delay has run out, so the watch must finish without him.
    World::Destroy(boss.Host());
    Pass(0.9f);
    EXPECT_EQ(notes, "");
    // The clock stands at 1.9 now: past the first delay of 1, short of the second of 2. Both run
    // from the same moment, so b follows by 2.1 and not after 3.
    Pass(1);
    EXPECT_EQ(notes, "a");
    Pass(0.2f);
    EXPECT_EQ(notes, "ab");
    // The thug was not touched by the test; the end of the fight has to take his life too.
    EXPECT_EQ(The<PlayerController>("Thug").f_currentLife, 0);
}
