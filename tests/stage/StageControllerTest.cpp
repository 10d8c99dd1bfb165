/*
 * Checks how a stage runs: its clock, the arrow that shows the way, how players come in and come
 * back, whom enemies choose, what a defeat counts for and which places kill. A test sets fields of
 * Stage() or the world around it, lets the street run and looks at the result, often through the
 * static events of StageController. Listeners are added under a local Object that lives as long as
 * the test. Pause flags, game mode and difficulty are global too, and online the clock depends on
 * who is master of the room.
 */
#include "engine/service/Analytics.h"
#include "engine/service/Rooms.h"
#include "gui/hud/AchievementPopup.h"
#include "items/Item.h"
#include "stage/BugKiller.h"
#include "stage/HitKillCollider.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/waves/Wave.h"
#include "tests/stage/StageWithSeats.h"
#include "tests/support/TwoMachines.h"

class StageControllerTest : public StageWithSeats {
protected:
    // Shows a picture 400 wide and 240 high with x as its left edge, so MoveView(500) covers 500
    // to 900. The two frames let whatever depends on the anchors follow.
    void MoveView(float x) {
        StageReferences& view = *Stage().stageRef_stageReferences;
        view.anchor_lowerLeft->SetPosition({x, 0});
        view.anchor_upperRight->SetPosition({x + 400, 240});
        street.Step(2);
    }
};

// ---- The clock

TEST_F(StageControllerTest, TakesTwoSecondsForEachOfTheClock) {
    int timesUp = 0;
    Object listener;
    StageController::OnTimeUp.Add(listener, [&] { ++timesUp; });
    street.Step();
    EXPECT_EQ(Stage().GetTimeLeft(), 99);
    // One unit of the clock lasts two seconds: after 1.9 seconds it isn't up, after 2.1 it is.
    // From then on the event comes again and again until ResetTime.
    Stage().timeLeft = 1;
    street.Wait(1.9f);
    EXPECT_EQ(timesUp, 0);
    street.Wait(0.2f);
    EXPECT_GT(timesUp, 1);  // until somebody gives it more
    Stage().ResetTime();
    EXPECT_EQ(Stage().GetTimeLeft(), 99);
    timesUp = 0;
    street.Step();
    EXPECT_EQ(timesUp, 0);

    // The length of a unit depends on the difficulty. Each case looks a tenth of a second before
    // and after the end, for OKKO at 2.9 and 3.1 seconds.
    for (const auto& [difficulty, seconds] : {std::pair{Game_Difficulty::OKKO, 3.f},  // with time to dawdle
                                              {Game_Difficulty::HARD, 2.f},
                                              {Game_Difficulty::ELITE, 2.f}}) {
        GameState::currentDifficulty = difficulty;
        Stage().timeLeft = 1;
        timesUp = 0;
        street.Wait(seconds - 0.1f);
        EXPECT_EQ(timesUp, 0);
        street.Wait(0.2f);
        EXPECT_GT(timesUp, 0);
    }
}

TEST_F(StageControllerTest, ShowsWholeSeconds) {
    // Rounds up, so 0.2 still shows 1 and a 0 means that time is really up. Below zero it stays at
    // 0.
    for (auto [time, shown] : {std::pair{98.2f, 99}, {0.2f, 1}, {0.f, 0}, {-0.5f, 0}}) {
        Stage().timeLeft = time;
        EXPECT_EQ(Stage().GetTimeLeft(), shown);
    }
}

TEST_F(StageControllerTest, StopsTheClockAndSaysSoEachTime) {
    int told = 0;
    Object listener;
    // Each event adds to a digit of its own: 1 for a timer pause, 10 for its end, 100 for a game
    // pause, 1000 for its end. So 1112 reads as two timer pauses and one of each other event.
    StageController::OnTimerPause.Add(listener, [&] { ++told; });
    street.Step();
    float before = Stage().timeLeft;
    Stage().ToggleTimerPause(true);
    // A second pause is announced although the clock already stands, but it doesn't add up: one
    // resume is enough to let the clock run again.
    Stage().ToggleTimerPause(true);
    street.Wait(1);
    EXPECT_EQ(Stage().timeLeft, before);
    EXPECT_EQ(told, 2);
    StageController::OnTimerResume.Add(listener, [&] { told += 10; });
    Stage().ToggleTimerPause(false);
    EXPECT_EQ(told, 12);
    StageController::OnGamePause.Add(listener, [&] { told += 100; });
    StageController::OnGameResume.Add(listener, [&] { told += 1000; });
    Stage().TogglePause(true);
    EXPECT_EQ(told, 112);
    street.Wait(1);
    EXPECT_EQ(Stage().timeLeft, before);
    Stage().TogglePause(false);
    EXPECT_EQ(told, 1112);
    // Here the pause is asked for in the name of an object and ended in the same name; the clock
    // stands just between the two.
    const Object talk;
    for (const bool talks : {true, false}) {
        Stage().ToggleTimerPause(talks, talk);
        street.Wait(1);
        EXPECT_EQ(Stage().timeLeft == before, talks);
    }
}

TEST_F(StageControllerTest, GoesOnWithTheTimeOfTheSceneBefore) {
    // Both are set before the first frame of the stage, in which its clock takes the remaining
    // time over instead of starting at 99.
    GameSession::Instance->PersistPlayerStatus = true;
    GameSession::Instance->RemainingStageTime = 42;
    street.Step();
    EXPECT_EQ(Stage().GetTimeLeft(), 42);
}

TEST_F(StageControllerTest, WakesTheWorldThatTheLastStageLeftFrozen) {
    SceneObject& next = World::Create("next stage");
    // The flags are static and outlive a stage. A new controller must clear them when it is added,
    // and a leaving one when it is destroyed, or the next scene would stand still.
    StageController::SpecialInAction = StageController::IsGamePaused = true;
    next.Add<StageController>();
    EXPECT_FALSE(StageController::IsWorldStill());
    StageController::SpecialInAction = StageController::IsGamePaused = true;
    World::Destroy(next);
    street.Step();
    EXPECT_FALSE(StageController::IsWorldStill()) << "whoever leaves in a pause";
}

TEST_F(StageControllerTest, OnlineOnlyTheMastersClockCounts) {
    int timesUp = 0;
    Object listener;
    StageController::OnTimeUp.Add(listener, [&] {
        ++timesUp;
        Stage().ResetTime();
    });
    Stage().Host().Add<NetView>();
    street.Step();
    TwoMachines machines;
    GameState::isOnline = true;
    // As master this machine raises the event itself, once for each time the clock runs out, since
    // the listener resets it.
    for (int times : {1, 2}) {
        Stage().timeLeft = 0;
        street.Step();
        EXPECT_EQ(timesUp, times);
    }

    // The mastership goes to the other machine. From then on a clock at 0 neither moves nor raises
    // the event here, even during a whole second.
    Rooms::SetMaster(Rooms::Others().front().id);
    Rooms::Deliver();
    Stage().timeLeft = 0;
    street.Wait(1);
    EXPECT_EQ(Stage().timeLeft, 0);
    EXPECT_EQ(timesUp, 2);
    Stage().RPCOnTimeUp();  // as the master says
    EXPECT_EQ(timesUp, 3);
    Rooms::Reset();
}

// ---- "Go!"

TEST_F(StageControllerTest, BlinksTheArrowWhileTheWayIsFree) {
    bool arrow = false, left = false;
    Object listener;
    // Records both whether the arrow is shown and to which side, so the first check also proves
    // that UseLeftBora reaches the listeners.
    StageController::OnBoraOn.Add(listener, [&](bool useLeft) { arrow = true, left = useLeft; });
    StageController::OnBoraOff.Add(listener, [&] { arrow = false; });
    Stage().UseLeftBora(true);
    street.Wait(0.5f);
    EXPECT_TRUE(arrow && left && Stage().IsBoraOn());
    // Waits for off and then on again, since a single state couldn't tell blinking from a steady
    // arrow.
    street.WaitUntil([&] { return !arrow; });
    street.WaitUntil([&] { return arrow; });

    Stage().ToggleTimerPause(true);
    street.Step(2);
    EXPECT_FALSE(arrow);
    Stage().ToggleTimerPause(false);
    street.Step(2);
    // After a pause the arrow waits a moment before it returns: it is absent after two frames and
    // there within half a second.
    EXPECT_FALSE(arrow) << "the next scene may begin at once";
    street.Wait(0.5f);
    EXPECT_TRUE(arrow);
    Wave& wave = World::Create("wave").Add<Wave>();
    // A running wave holds the arrow back until it is finished, here for five seconds.
    wave.i_id = 1;
    wave.StartWave();
    street.Wait(5);
    EXPECT_FALSE(arrow);
    wave.FinishWave();
    street.Wait(0.5f);
    EXPECT_TRUE(arrow);
    Stage().SupressBora(true);
    street.Step(2);
    EXPECT_FALSE(arrow);
    Stage().SupressBora(false);
    street.Wait(0.5f);
    EXPECT_TRUE(arrow);
    AchievementPopup::IsOut = true;
    street.Step(2);
    EXPECT_FALSE(arrow);
    AchievementPopup::IsOut = false;
    // Counts showings from here on. The popup has just gone and the pause comes two frames later,
    // within the delay, so the arrow must not appear even for a moment.
    int shown = 0;
    StageController::OnBoraOn.Add(listener, [&](bool) { ++shown; });
    street.Step(2);
    Stage().ToggleTimerPause(true);
    street.Wait(1);
    EXPECT_EQ(shown, 0) << "nor does it flicker";
    Stage().ToggleTimerPause(false);
    NormalPlayerController& boss = street.AddEnemy({300, 40});
    Stage().bosses = {&boss};
    // The boss has begun to die but hasn't finished. Eight seconds are far more than the usual
    // delay, so only its unfinished death can hold the arrow back.
    boss.b_deadActionStartCalled = true;
    street.Wait(8);
    EXPECT_EQ(shown, 0) << "the boss is still falling";
    boss.b_deadActionFinishCalled = true;
    street.WaitUntil([&] { return arrow; });
}

// ---- Players

TEST_F(StageControllerTest, BringsPlayersInSideBySideFromWhereTheyHaveCome) {
    Content::AddTemplate("Fighters/Test", R"({"template": "Test/Fighter", "components": {"NetView": {}}})");
    MoveView(500);
    auto& target = World::Create("target").Add<CameraTargetController>();
    Stage().cameraController_camera = &World::Create("camera").Add<CameraController>();
    // The second seat starts 30 further into the picture, so the two don't stand on each other.
    Stage().secondSeatAhead = 30;
    for (const bool leadsLeft : {false, true}) {
        target.LockMovementToRight(leadsLeft);
        for (const int seat : {0, 1}) {
            const float inward = 30 * float(seat);
            Stage().InstantiatePlayer(
                *PlayableCharacterList::GetCharacter(2), Seat(seat), "Fighters/Test",
                [&](const NormalPlayerController& fighter) {
                    // With a picture from 500 to 900, the seats start at x = 500 and 530 when the
                    // way leads right, and at 900 and 870 when it leads left. Their y is 20 and
                    // 40, and both look into the picture.
                    EXPECT_EQ(fighter.v2_groundReference,
                              Vector2(leadsLeft ? 900 - inward : 500 + inward, 20 + 20 * float(seat)));
                    EXPECT_EQ(fighter.b_right, !leadsLeft);
                });
        }
    }
}

TEST_F(StageControllerTest, BringsAPlayerInAtTheEdgeOfThePicture) {
    Content::AddTemplate("Fighters/Test", R"({"template": "Test/Fighter", "components": {"NetView": {}}})");
    MoveView(500);
    PlayerSlot& seat = Seat(1);
    NormalPlayerController* fighter = nullptr;
    // The same seat is filled twice, and the checks look at the fighter that came last, so what is
    // left of the first must not get in the way.
    for (int i = 0; i < 2; ++i)
        Stage().InstantiatePlayer(*PlayableCharacterList::GetCharacter(2), seat, "Fighters/Test",
                                  [&](NormalPlayerController& loaded) { fighter = &loaded; });
    ASSERT_TRUE(fighter);
    EXPECT_EQ(fighter->v2_groundReference.x, 500);
    EXPECT_GT(fighter->hits.f_currentInvincibilityTime, 1);
    // Tells the room which network object belongs to seat 1, by the number of the new fighter.
    EXPECT_EQ(Rooms::Me().properties.Get<int>("Slot_New_1"), fighter->pv_netView->Id());
    EXPECT_EQ(Analytics::Latest().back().name, "P 2");
}

TEST_F(StageControllerTest, BringsTheDeadBackIntoThePictureEvenWhileTheClockStands) {
    street.AddWall({700, 0, 800, 60});
    Stage().ToggleTimerPause(true);
    MoveView(500);
    // The place is brought into the picture: x between 500 and 900, y between 5 and 90. So {100,
    // 300} becomes {500, 90} and {1000, -50} becomes {900, 5}.
    EXPECT_EQ(Stage().Respawn({100, 300}), (Vector2{500, 90}));
    EXPECT_EQ(Stage().Respawn({1000, -50}), (Vector2{900, 5}));
    // 705 is inside the wall that begins at 700, so the place moves out to its left, by the
    // collision margin.
    EXPECT_EQ(Stage().Respawn({705, 30}).x, 700 - AABBObject::C_f_collisionMargin);
}

TEST_F(StageControllerTest, KnowsEverybodyByTheNumberThatOtherMachinesSay) {
    NormalPlayerController &player = street.AddFighter({100, 40}), &enemy = street.AddEnemy({200, 40}),
                           &boss = street.AddEnemy({300, 40});
    // Taken off the global list, so that the boss can be found only through Stage().bosses.
    boss.RemovePlayerInGlobalList();
    Stage().bosses = {&boss};
    for (const NormalPlayerController* each : {&player, &enemy, &boss})
        EXPECT_EQ(Stage().GetControllerByViewID(each->pv_netView->Id()), each);
    EXPECT_EQ(Stage().GetControllerByViewID(-1), nullptr);
    // An item without a NetView has no number. The search for the apple must get past it.
    World::Create("burger").Add<Item>();
    SceneObject& object = World::Create("apple");
    object.Add<NetView>();
    Item& apple = object.Add<Item>();
    street.Step();
    EXPECT_EQ(Stage().GetItemByViewID(object.Get<NetView>()->Id()), &apple);
}

// ---- Whom to go for

TEST_F(StageControllerTest, SendsNoMoreThanTwoEnemiesAfterAPlayer) {
    NormalPlayerController &near = street.AddFighter({100, 40}), &far = street.AddFighter({300, 40});
    // Adds an enemy at x = 50, next to near, that already goes for the target with the given
    // action. With a null target it is one that still has to choose.
    auto addEnemyAfter = [&](NormalPlayerController* target, IA_ACTION action) -> NormalPlayerController& {
        NormalPlayerController& fighter = street.AddEnemy({50, 40});
        Enemy& enemy = fighter.Host().Add<Enemy>();
        enemy.playerController_target = target;
        enemy.enum_action = action;
        return fighter;
    };
    // The nearer player is preferred: from 350 that is far at 300, from 50 it is near at 100.
    EXPECT_EQ(Stage().GetNewTarget(street.AddEnemy({350, 40})), &far);
    NormalPlayerController& asking = addEnemyAfter(nullptr, IA_ACTION::NONE);
    addEnemyAfter(&near, IA_ACTION::ATTACK);
    addEnemyAfter(&near, IA_ACTION::PEEKING);  // only looks on
    // One enemy attacks and one only peeks, so near has one of two places taken and can still be
    // chosen.
    EXPECT_EQ(Stage().GetNewTarget(asking), &near);
    Wave& wave = World::Create("wave").Add<Wave>();
    wave.i_id = 1;
    WaveConfig gentle;
    // The wave lowers the limit to 1, which the one attacker already fills, so the choice falls on
    // far.
    gentle.i_maxEnemiesAttackFor2Player = 1;
    wave.ForceLists(gentle);
    wave.StartWave();
    EXPECT_EQ(Stage().GetNewTarget(asking), &far) << "fewer when the wave says so";
    // Hunting counts like attacking, which makes two after near. A limit of 3 leaves room for
    // another, but when the wave ends the usual two applies again and far is chosen.
    addEnemyAfter(&near, IA_ACTION::HUNT);
    gentle.i_maxEnemiesAttackFor2Player = 3;
    wave.ForceLists(gentle);
    EXPECT_EQ(Stage().GetNewTarget(asking), &near) << "or more";
    wave.FinishWave();
    EXPECT_EQ(Stage().GetNewTarget(asking), &far);
    // With far dead and near full there is no target left. The search for the closest player knows
    // no limit and still finds near.
    far.Enter(PLAYER_STATE::DEAD_TIME);
    EXPECT_EQ(Stage().GetNewTarget(asking), nullptr);
    EXPECT_EQ(Stage().GetClosestPlayer({300, 40}), &near);
    EXPECT_EQ(Stage().GetValidClosestPlayer({300, 40}), &near);
    // A player who lies or is getting up still counts as closest, but not as a valid one to go
    // for.
    for (const PLAYER_STATE lies : {PLAYER_STATE::STUN, PLAYER_STATE::RECOVERY}) {
        near.Enter(lies);
        EXPECT_EQ(Stage().GetClosestPlayer({300, 40}), &near);
        EXPECT_EQ(Stage().GetValidClosestPlayer({300, 40}), nullptr);
    }
}

TEST_F(StageControllerTest, DrawsATargetFromAllPlayers) {
    EXPECT_EQ(Stage().GetRandomTarget(), nullptr);
    NormalPlayerController &first = street.AddFighter({100, 40}), &second = street.AddFighter({300, 40});
    std::set<NormalPlayerController*> drawn;
    // If both are equally likely, fifty draws miss one of them about once in 2 to the power of 49
    // runs, so chance hardly ever fails this test.
    for (int i = 0; i < 50; ++i) drawn.insert(Stage().GetRandomTarget());
    EXPECT_EQ(drawn, (std::set{&first, &second}));
}

TEST_F(StageControllerTest, CountsDefeatsOfTheCampaignUntilTheyAreAnAchievement) {
    LogLines log;
    NormalPlayerController &player = Join(0), &enemy = street.AddEnemy({300, 40});
    enemy.i_characterID = 53;
    // The fourth entry of the list is the count that character 53 adds to. Of the three defeats in
    // the loop only the one in the campaign counts: 97 + 1 = 98.
    save.ParseJsonData(R"({"playerStats": {"totalDeadEnemies": [0, 0, 0, 97]}})");
    for (Game_Mode mode : {Game_Mode::VERSUS, Game_Mode::MODETROVALIS, Game_Mode::CAMPAIGN}) {
        GameState::currentPlayMode = mode;
        Stage().Playerkiller(enemy, &player);
    }
    // A defeat by another enemy leaves the count at 98. The next one by the player makes 99 and
    // unlocks the achievement.
    Stage().Playerkiller(enemy, &street.AddEnemy({200, 40}));  // was in its way
    EXPECT_EQ(save.GetPlayerStatistics().DefeatedEnemies(53), 98);
    EXPECT_EQ(log.Count("UnlockAchievement Beat100SameEnemy"), 0);
    Stage().Playerkiller(enemy, &player);
    EXPECT_EQ(log.Count("UnlockAchievement Beat100SameEnemy"), 1);
}

TEST_F(StageControllerTest, TheHeavierWhoFallsTheHarderThePictureShakes) {
    NormalPlayerController& fighter = street.AddFighter({100, 40});
    // Without this the fighter's SHAKE_CAM wouldn't reach the event of the stage.
    Stage().RegisterInShakeCam(fighter);
    float last = 0;
    Object listener;
    StageController::SHAKE_CAM.Add(listener, [&](float hardness) {
        EXPECT_GT(hardness, last);
        last = hardness;
    });
    // The factor falls from 1.4 to 0.8, and the listener demands a harder shake each time.
    for (const float flight : {1.4f, 1.f, 0.8f}) {  // the lighter, the farther a blow throws
        fighter.hits.info_damage.f_hitFactor = flight;
        fighter.SHAKE_CAM();
    }
    // If the event never came, the check in the listener would never run; last would still be 0
    // and fail here.
    EXPECT_GT(last, 0);
}

// ---- Deadly and saving places

TEST_F(StageControllerTest, APitKillsWhoFallsInAndLetsHimComeBack) {
    NormalPlayerController& fighter = Join(0, {300, 40});
    street.Step(2);
    SceneObject& pit = World::Create("pit");
    pit.SetPosition({300, 40});
    pit.Add<TriggerBox>().size = {60, 60};
    auto& trap = pit.Add<HitKillCollider>();
    // The hit is put together by hand. Its damage of 1000 is meant to kill at one blow, so that
    // one life is lost.
    trap.m_hit = std::make_shared<AttackInfo>();
    trap.m_hit->list_configurations = {std::make_shared<AttackConfigurations>()};
    trap.m_hit->list_configurations[0]->f_damage = 1000;
    // Long enough to last through the whole fall, so the death shows that the pit overrides it.
    fighter.hits.f_currentInvincibilityTime = 100;  // doesn't help
    street.WaitUntil([&] { return Seat(0).RemainingLives() == LIVES - 1; });
    EXPECT_EQ(fighter.f_currentLife, fighter.f_maxLife);
}

TEST_F(StageControllerTest, NothingHurtsThePlayersOnceTheBossDies) {
    NormalPlayerController &player = Join(0), &second = Join(1), &boss = street.AddEnemy({300, 40});
    World::Create("saver").Add<BugKiller>().playerCont_stageBoss = &boss;
    street.Step();
    EXPECT_FALSE(player.hits.b_invincible);
    // Both have no life left, but only the second has begun to die. The death of the boss saves
    // the first and leaves the second at 0, since a death under way isn't taken back.
    player.f_currentLife = second.f_currentLife = 0;
    second.b_deadActionStartCalled = true;
    boss.DEAD_START(boss, {});
    EXPECT_TRUE(player.hits.b_invincible && second.hits.b_invincible);
    EXPECT_TRUE(Stage().isWon);
    EXPECT_GT(player.f_currentLife, 0) << "struck down in the same moment";
    EXPECT_EQ(second.f_currentLife, 0) << "falls already";
}
