/*
 * Checks how a wave starts, sends its enemies, keeps its time and ends, and what that does to the
 * stage, the camera and the fighters. The fixture seats one player and builds waves in code, with
 * handlers that count starts and ends. Tests let time pass in the street and compare the character
 * numbers in the stage's enemy list, in order, with the expected ones. Enemies need a moment to
 * arrive after they are called, so a test waits before it looks. The last tests turn to the marks
 * that set a wave off and to the objects that follow it.
 */
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/waves/TriggerOnWave.h"
#include "stage/waves/Wave.h"
#include "tests/stage/StageWithSeats.h"

class WaveTest : public StageWithSeats {
protected:
    // Initialised after the base constructor has run, so the session and its seats are there for
    // Join.
    NormalPlayerController& player = Join(0, {100, 40});
    int started = 0, ended = 0;
    Object listener;

    // Two places to come from, at x 500 and 600.
    Wave& AddWave(WaveConfig config, WAVE_TYPE type = WAVE_TYPE::TIME) {
        // All waves get the number 1, and a test with two that must be told apart changes one of
        // them. The counters are shared, so started and ended are sums over the waves of a test.
        SceneObject& object = World::Create("wave");
        Wave& wave = object.Add<Wave>();
        wave.i_id = 1;
        wave.enum_type = type;
        wave.ForceLists(config);
        for (float x : {500.f, 600.f}) {
            wave.list_spawnPoint.push_back(&World::Create("spawn", &object));
            wave.list_spawnPoint.back()->SetPosition({x, 50});
        }
        wave.WaveStarted.Add(listener, [this](Wave&) { ++started; });
        wave.WaveEnded.Add(listener, [this](Wave&) { ++ended; });
        return wave;
    }

    // The characters are listed in the order in which they are to come. atOnce limits how many
    // stand in the street together, while one at a time may attack.
    static WaveConfig Gang(float time, int atOnce, std::initializer_list<int> characters) {
        WaveConfig config;
        config.f_waveTime = time;
        config.i_maxEnemiesInSceneFor1Player = atOnce;
        config.i_maxEnemiesAttackFor1Player = 1;
        for (int id : characters)
            config.list_enemiesFor1Player.push_back(PlayableCharacterList::GetCharacter(id));
        return config;
    }

    std::vector<int> WhoIsThere() {
        std::vector<int> ids;
        // Keeps the order of the stage's list, which lets tests check who came first. The cast is
        // to a reference, so an enemy of another type throws instead of being left out.
        for (auto& enemy : Stage().enemies)
            ids.push_back(dynamic_cast<NormalPlayerController&>(*enemy).i_characterID);
        return ids;
    }
    // Whoever is called comes a moment later.
    std::vector<int> WhoHasComeThen() {
        street.Wait(1);
        return WhoIsThere();
    }
};

TEST_F(WaveTest, SendsItsGangInTurnAndEndsWithTheLastOneAfterItsTime) {
    Wave& wave = AddWave(Gang(9, 2, {50, 80, 70}));
    player.f_currentSpecial = 0;
    // The second call must change nothing: started is still 1 at the end.
    for (int times = 0; times < 2; ++times) wave.StartWave();
    street.Wait(0.1f);
    EXPECT_TRUE(WhoIsThere().empty());
    EXPECT_EQ(wave.f_currentTime, 9);  // runs from the first enemy on
    EXPECT_EQ(WhoHasComeThen(), (std::vector{50, 80}));
    const float left = wave.f_currentTime;
    street.Wait(0.5f);
    EXPECT_NEAR(wave.f_currentTime, left - 0.5f, 0.01f);
    // Two may be there at once. When 50 falls, 70 takes the free place beside 80. Once both are
    // gone, the gang begins again with 50 and 80.
    Kill(*Stage().enemies.at(0));
    EXPECT_EQ(WhoHasComeThen(), (std::vector{80, 70}));
    Stage().KillEnemies();
    street.WaitUntil([&] { return WhoIsThere().empty(); });
    // An empty street doesn't end the wave while it has time left.
    street.Step(3);
    EXPECT_EQ(ended, 0) << "more are to come";
    EXPECT_EQ(WhoHasComeThen(), (std::vector{50, 80}));

    // This is longer than what is left of the 9 seconds. The time is over, but the wave stays the
    // current one until the last enemy is dead.
    street.Wait(9);
    EXPECT_EQ(Stage().wave_currentWave, &wave);
    EXPECT_EQ(ended, 0);
    KillEnemies();
    EXPECT_EQ(started, 1);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Stage().wave_currentWave);
    EXPECT_EQ(Stage().i_lastBeatenWave, 1);
    // The player began with 0, so this quarter is what the end of the wave gave.
    EXPECT_EQ(player.f_currentSpecial, 0.25f);
    street.Wait(1);
    EXPECT_TRUE(WhoIsThere().empty());
}

TEST_F(WaveTest, PassesOverWhoIsThereAlready) {
    // This enemy comes from the test, not from the wave. It counts towards the limit of 3 and
    // stands for the 50 of the gang, so the wave adds 80 and 70.
    street.AddEnemy({300, 40}).i_characterID = 50;
    AddWave(Gang(10, 3, {50, 80, 70})).StartWave();
    EXPECT_EQ(WhoHasComeThen(), (std::vector{50, 80, 70}));
}

TEST_F(WaveTest, SendsOthersNowAndThen) {
    WaveConfig config = Gang(10, 1, {50});
    config.list_sporadicEnemiesFor1Player = {PlayableCharacterList::GetCharacter(70)};
    // With a share of 1 the choice falls on the sporadic list, so 70 takes the single place and 50
    // doesn't come.
    config.f_sporadicPerc = 1;
    AddWave(config).StartWave();
    EXPECT_EQ(WhoHasComeThen(), std::vector{70});
}

TEST_F(WaveTest, AsksForNoMoreThanItsLimitAtATime) {
    Wave& wave = AddWave(Gang(10, 30, {50}));
    // Two limits work together: 30 may be there in all, but no more than 4 are asked for at a
    // time. The first look therefore finds 4, and the others follow.
    wave.i_maxInstantiate = 4;
    wave.StartWave();
    street.WaitUntil([&] { return !WhoIsThere().empty(); });
    EXPECT_EQ(Stage().enemies.size(), 4u);
    street.WaitUntil([&] { return Stage().enemies.size() == 30; });
    std::set<float> places;
    for (const auto& enemy : Stage().enemies) places.insert(enemy->v2_groundReference.x);
    EXPECT_EQ(places, (std::set{500.f, 600.f})) << "from both sides";

    // Ends the wave long before its 10 seconds are over, and the enemies go too.
    Stage().EndFight();
    EXPECT_EQ(ended, 1);
    street.WaitUntil([&] { return WhoIsThere().empty(); });
}

TEST_F(WaveTest, RestsWhileTheWorldStandsStill) {
    Wave& wave = AddWave(Gang(3, 1, {50}));
    wave.StartWave();
    street.Wait(1);
    float left = wave.f_currentTime;
    StageController::SpecialInAction = true;
    // Five seconds would be more than the whole wave of 3, yet not a moment may be taken from its
    // time.
    street.Wait(5);
    StageController::SpecialInAction = false;
    EXPECT_EQ(wave.f_currentTime, left);
}

// Whoever kills the boss ends its wave first and then kills the gang.
TEST_F(WaveTest, EndsOnceAndCallsOffWhoIsOnTheWay) {
    Wave& wave = AddWave(Gang(10, 2, {50, 80}), WAVE_TYPE::BOSS);
    wave.StartWave();
    street.Wait(1);
    EXPECT_TRUE(WhoIsThere().empty());  // nobody has called
    wave.CallEnemies();
    // Long enough for the call to go out, too short for anyone to arrive.
    street.Step(3);
    Wave& next = AddWave(Gang(10, 1, {70}));
    next.i_id = 2;
    next.StartWave();
    // The first call ends the wave and drops 50 and 80, who are still on the way. The second must
    // not count again. As next is the current wave by now, ending the older one must leave it in
    // place.
    wave.FinishWave();
    wave.FinishWave();
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(Stage().wave_currentWave, &next);
    EXPECT_EQ(WhoHasComeThen(), std::vector{70});
}

TEST_F(WaveTest, WhoHasComeFightsOnWhenTheBossNeedsNobodyAnyMore) {
    Wave& wave = AddWave(Gang(10, 2, {50, 80}), WAVE_TYPE::BOSS);
    wave.StartWave();
    wave.CallEnemies();
    EXPECT_EQ(WhoHasComeThen(), (std::vector{50, 80}));
    KillEnemies();
    // A wave of type TIME would begin its gang again here, but a BOSS wave waits for another call.
    EXPECT_EQ(WhoHasComeThen(), std::vector<int>{}) << "who was called once comes once";
    wave.ForceLists({});
    EXPECT_EQ(wave.GetMaxEnemiesAttack(), 1);
}

TEST_F(WaveTest, GoesOnWhenSomebodyComesWhoCannotFight) {
    // Replaces the template of 70 by one without a fighter. The wave must not wait for it in its
    // single place, but go on to 50.
    Content::AddTemplate("Fighters/hush", R"({"components": {"NetView": {}}})");
    Wave& wave = AddWave(Gang(10, 1, {70, 50}));
    wave.StartWave();
    street.Wait(1);
    EXPECT_EQ(WhoHasComeThen(), std::vector{50});
}

TEST_F(WaveTest, IsSkippedByDevelopersWithItsEndButWithoutItsStart) {
    // The limit is static, so it is set back right after the start. A limit of 1 already passes
    // over the wave with number 1.
    Wave::IgnoreWavesWithIDLessThan = 1;
    AddWave(Gang(10, 1, {50})).StartWave();
    Wave::IgnoreWavesWithIDLessThan = -1;
    EXPECT_EQ(started, 0);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Stage().wave_currentWave);
}

TEST_F(WaveTest, HoldsThePictureBetweenItsLimitsUntilItEnds) {
    auto& camera = World::Create("camera").Add<CameraController>();
    // The stage must know the camera before the wave starts, since the start hands the limits
    // over.
    Stage().cameraController_camera = &camera;
    Wave& wave = AddWave(Gang(10, 1, {50}));
    wave.go_leftWaveLimit = &World::Create("left");
    wave.go_rightWaveLimit = &World::Create("right");
    wave.go_leftWaveLimit->SetPosition({300, 0});
    wave.go_rightWaveLimit->SetPosition({770, 0});
    wave.StartWave();
    EXPECT_EQ(std::pair(camera.GetWaveLimitLeft(), camera.GetWaveLimitRight()), std::pair(300.f, 770.f));
    NormalPlayerController& second = street.AddFighter({200, 40});
    player.f_currentSpecial = 1;
    // Already full, so what the end of the wave gives may not raise it above its maximum, while
    // the player's 1 does grow.
    second.f_currentSpecial = second.f_maxSpecial;
    wave.FinishWave();
    EXPECT_GT(player.f_currentSpecial, 1);
    EXPECT_EQ(second.f_currentSpecial, second.f_maxSpecial) << "no fuller than full";
    // Two zeros stand for no limits.
    EXPECT_EQ(std::pair(camera.GetWaveLimitLeft(), camera.GetWaveLimitRight()), std::pair(0.f, 0.f));
}

// ---- When it starts

TEST_F(WaveTest, StartsWhenThePictureComesNear) {
    constexpr float VIEW = 400;
    // view is the left edge of a picture 400 wide, so 1000 means 1000 to 1400. A mark at 0 isn't
    // placed. With one side, the edge must have reached the left mark: 1000 starts, 999 doesn't.
    // With both, either the picture lies within the marks (900 and 1500) or both marks lie within
    // it (1100 and 1200). One mark inside and one outside starts nothing.
    struct {
        const char* what;
        float left, right, view;
        bool bothSides, starts;
    } cases[] = {
        {"the view has come to the mark", 1000, 0, 1000, false, true},
        {"not yet", 1000, 0, 999, false, false},
        {"the view lies between the marks", 900, 1500, 1000, true, true},
        {"the marks lie in the view", 1100, 1200, 1000, true, true},
        {"half of them", 900, 1200, 1000, true, false},
        {"the other half", 1100, 1500, 1000, true, false},
    };
    for (auto& [what, left, right, view, bothSides, starts] : cases) {
        started = 0;
        auto& target = World::Create("target").Add<CameraTargetController>();
        target.SetPosition({view + VIEW / 2, 0});
        target.Initialize(VIEW, Stage().stageRef_stageReferences.Get(), {});
        // Keeps the target where the case has put it.
        target.PauseProcessing(true);
        Wave& wave = AddWave({});
        wave.b_checkBothSides = bothSides;
        for (auto [mark, x] : {std::pair{&wave.go_rangeLeft, left}, {&wave.go_rangeRight, right}}) {
            if (x == 0) continue;
            *mark = &World::Create("mark");
            (*mark)->SetPosition({x, 0});
        }
        street.Step(2);
        EXPECT_EQ(started, starts) << what;
        // Both go before the next case, which would otherwise have two targets and an older wave
        // beside its own.
        World::Destroy(wave);
        World::Destroy(target);
        street.Step();
    }
}

TEST_F(WaveTest, MayStartForAThingInPlaceOfThePicture) {
    SceneObject &cart = World::Create("cart"), &mark = World::Create("mark");
    mark.SetPosition({1000, 0});
    // The picture is far beyond the mark from the beginning. If the wave still looked at it, it
    // would start with the cart at 990.
    World::Create("target").Add<CameraTargetController>().SetPosition({2000, 0});
    Wave& wave = AddWave({});
    wave.b_triggerWithCamera = false;
    wave.go_triggerObject = &cart;
    wave.go_rangeLeft = &mark;
    for (const float x : {990.f, 1000.f}) {
        cart.SetPosition({x, 0});
        street.Step(2);
        EXPECT_EQ(wave.b_waveStarted, x == 1000);
    }
}

// A friend's camera has set it off, and this one stands a little short of it.
TEST_F(WaveTest, ComesToMeetWhoStandsJustBeforeItUnlessAnotherIsOn) {
    constexpr float VIEW = 400, MARK = 1000;
    auto& target = World::Create("target").Add<CameraTargetController>();
    // The left edge of the picture stands at 970, 30 short of the mark, so the wave wouldn't start
    // by its mark alone.
    target.SetPosition({MARK - 30 + VIEW / 2, 0});
    target.Initialize(VIEW, Stage().stageRef_stageReferences.Get(), {});
    target.PauseProcessing(true);
    Wave &before = AddWave(Gang(10, 1, {50})), &wave = AddWave(Gang(10, 1, {50}));
    before.StartWave();
    wave.i_id = 2;
    wave.go_rangeLeft = &World::Create("mark");
    wave.go_rangeLeft->SetPosition({MARK, 0});
    // The news arrives while before is still on, so the wave has to wait. When before ends, it
    // starts although the picture hasn't moved.
    Stage().RPCWaveStarted(2);
    street.Step(2);
    EXPECT_FALSE(wave.b_waveStarted);
    before.FinishWave();
    street.Step(2);
    EXPECT_TRUE(wave.b_waveStarted);
}

TEST_F(WaveTest, WakesOthersAtItsStartAfterAWhileAndAtItsEnd) {
    Wave& wave = AddWave(Gang(2, 0, {}));
    // A share from 0 to 1 wakes the receiver after that part of the wave's time, and a negative
    // one stands for its end. Receivers begin switched off, so that being active proves they were
    // woken.
    auto follow = [&](float share) -> SceneObject& {
        SceneObject& receiver = World::Create("receiver");
        receiver.SetActive(false);
        auto& follower = World::Create("follower").Add<TriggerOnWave>();
        follower.m_wave = &wave;
        follower.m_enableReceiver = true;
        follower.m_triggerAfterWavePercentage = share;
        (share < 0 ? follower.m_onWaveEndEventReceiver : follower.m_onWaveStartEventReceiver) = &receiver;
        return receiver;
    };
    SceneObject &atOnce = follow(0), &halfWay = follow(0.5f), &atTheEnd = follow(-1),
                &barrier = World::Create("barrier");
    auto& opener = World::Create("follower").Add<TriggerOnWaveDisable>();
    opener.m_wave = &wave;
    opener.m_disableReceiver = true;
    opener.m_onWaveEndEventReceiver = &barrier;
    Wave& next = AddWave(Gang(2, 0, {}));
    auto& caller = World::Create("follower").Add<TriggerOnWave>();
    caller.m_wave = &wave;
    // The receiver is another wave here. Being woken starts it, without a call to StartWave.
    caller.m_onWaveEndEventReceiver = &next.Host();
    street.Step();
    wave.StartWave();
    // No frame has passed since the start, so a share of 0 must act within StartWave itself.
    EXPECT_TRUE(atOnce.IsActive());
    EXPECT_FALSE(halfWay.IsActive());
    EXPECT_FALSE(atTheEnd.IsActive());
    EXPECT_TRUE(barrier.IsActive());
    wave.FinishWave();
    EXPECT_TRUE(atTheEnd.IsActive());
    EXPECT_FALSE(barrier.IsActive());
    EXPECT_TRUE(next.b_waveStarted);
    // Half of the wave's 2 seconds is 1 second. The receiver is woken then, even though the wave
    // was ended before.
    street.Wait(1.1f);
    EXPECT_TRUE(halfWay.IsActive());
}
