#include "bosses/tatalmiro/Fish.h"
#include "engine/animation/StateAnimator.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/service/Wire.h"
#include "engine/sound/SoundClip.h"
#include "stage/StageController.h"
#include "start/Game.h"
#include "tests/bosses/Arena.h"
#include "tests/bosses/Shortcut.h"
#include "tests/bosses/tatalmiro/TatalmiroPlayer.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"

BOSS_CASE(
    Tatalmiro,
    {{"IDLE", "idle"},
     {"WALK", "walk", "step_heavy_1"},
     {"STUN_INITIAL", "stun_initial", "fish_slap_1"},
     {"STUN", "stun", "stars"},
     {"RECOVERY", "recovery", "gumbo_thump"},
     {"PREPARE_TO_CLIMB", "prepare_to_climb"},
     {"CLIMB", "climb", "gumbo_climb_1"},
     {"AIMING", "climb"},
     {"FALLING", "falling", "gumbo_plummet"},
     {"EXHAUSTED", "exhausted", "voice_gumbo_pant"},
     {"EXHAUSTED_AREA_ATTACK", "stuck", "voice_gumbo_strain"},
     {"AREA_ATTACK_SUCCESS", "gloat", "voice_gumbo_laugh"},
     {"CYCLONIC_WAR_CRY", "war_cry", "voice_gumbo_cry"},
     {"ATTACK_PUNCH", "punch", "voice_gumbo_heave"},
     {"ATTACK_CYCLONIC", "spin", "voice_gumbo_spin"},
     {"ATTACK_FISH", "throw", "gumbo_reel"},
     {"ATTACK_FISH_STUN", "throw_snag", "voice_gumbo_strain"},
     {"ATTACK_AREA", "land", "gumbo_quake"}},
    {{"DEAD_TIME", "dead_with_hat", "voice_gumbo_death"}},
    {"fish_flies", "fish_flops", "fish_tumbles", "lawn_marked", "lawn_cracks", "lawn_quakes", "crown_shakes"},
    {{"WALK", {BossHabit::ANY, BossHabit::ANY, 10.1, 6.8, BossHabit::ANY}},
     {"ATTACK_PUNCH", {11.6, 11.6, 12.8, 9, 12.8}, {16}},
     {"ATTACK_CYCLONIC",
      {BossHabit::ANY, BossHabit::ANY, BossHabit::ANY, BossHabit::ANY, BossHabit::ANY},
      {18}},
     {"PREPARE_TO_CLIMB", {1.4, 1.6, 2.5, 2.2, 2.3}},
     {"AIMING", {1.9, 2.2, 1.9, 1.6, 1.7}},
     {"FALLING", {1.9, 2.1, 3, 3.5, 2.5}},
     {"EXHAUSTED", {17.5, 15.6, 16.6, 22.2, 15}}},
    80, {0, 1, 1, 3}, 0.25, MakePlayer<TatalmiroPlayer>, GameAchievement::BeatTatalmiro,
    [] {
        const auto& gumbo = *World::FindFirst<TatalmiroController>();
        EXPECT_FALSE(gumbo.b_inAir);
        EXPECT_FALSE(gumbo.ShakesGround());
        EXPECT_FALSE(World::FindFirst<Fish>());
        for (const Ref<Tree>& tree : gumbo.list_targets)
            EXPECT_TRUE(tree->sprAnim_tree->IsPlaying(tree->str_treeIdle));
    },
    /*longestFight=*/240);

class TatalmiroTest : public testing::Test {
protected:
    using enum TatalmiroState;
    using Act = TatalmiroAction;

    TatalmiroTest() {
        arena.WaitUntil([&] { return !player.b_inAir; });
        player.hits.f_currentInvincibilityTime = 0;
        timers.f_currentTimeToAuthorizeWarCry = timers.f_currentTimeToAuthorizeRodAttack = 99;
        timers.f_currentTimeToAuthorizeTreeAttack = 99;
        PlaceHim({330, 48});
        arena.PlacePlayer({-280, 0});
    }
    void PlaceHim(Vector2 place) {
        gumbo.SetTransformPosition(gumbo.v2_groundReference = place);
        gumbo.b_right = false;
    }
    bool Comes(TatalmiroState state) {
        return arena.WaitUntil([&] { return gumbo.IsIn(state); }, 15);
    }
    float SecondsIn(TatalmiroState state) {
        const float begun = arena.seconds;
        arena.WaitUntil([&] { return !gumbo.IsIn(state); });
        return arena.seconds - begun;
    }
    void OpenStunWindow() {
        gumbo.MakeAction(Act::ATTACK_FISH_STUN, false);
        ASSERT_TRUE(arena.WaitUntil([&] { return gumbo.CanBeStunned(); }));
    }
    float LostLife() const { return player.f_maxLife - player.f_currentLife; }
    bool IsPlayerHurt() const { return LostLife() > 0; }
    TatalmiroVO Record(TatalmiroState state, float left = 0) {
        TatalmiroVO vo = gumbo.GetTatalmiroVO();
        vo.i_playerState = state;
        vo.f_currentExhaustedTime = vo.f_currentTimeToRecoveryFromStun = left;
        return vo;
    }

    Arena arena{"Tatalmiro"};
    NormalPlayerController& player = arena.Player();
    TatalmiroController& gumbo = arena.As<TatalmiroController>();
    TatalmiroTimers& timers = gumbo.timers;
    const TatalmiroSetup& setup = *gumbo.GetCurrentSetup();
};

TEST_F(TatalmiroTest, HeAnswersToWhereAPlayerStands) {
    const std::pair<Vector2, const char*> cases[] = {{{-60, 0}, "punch"},   {{50, 0}, "punch"},
                                                     {{-60, 9}, "nothing"}, {{-140, 9}, "rod"},
                                                     {{-96, 18}, "cry"},    {{100, 0}, "nothing"}};
    gumbo.b_stopMovimentationProcessor = true;
    for (const auto& [place, answer] : cases) {
        gumbo.Reset();
        gumbo.StartBattle();
        arena.Step(2);
        arena.PlacePlayer(place);
        timers.f_currentTimeToAuthorizeWarCry = timers.f_currentTimeToAuthorizeRodAttack = 0;
        gumbo.AttackProcessor();
        EXPECT_STREQ(gumbo.Does(Act::ATTACK_PUNCH)  ? "punch"
                     : gumbo.IsIn(ATTACK)           ? "rod"
                     : gumbo.IsIn(CYCLONIC_WAR_CRY) ? "cry"
                                                    : "nothing",
                     answer)
            << place.x << ", " << place.y;
        EXPECT_EQ(gumbo.b_right, place.x == 50);
        arena.PlacePlayer({-280, 0});
    }
}

TEST_F(TatalmiroTest, HeWalksUpToArmsLength) {
    PlaceHim({330, 80});
    arena.PlacePlayer({-150, -50});
    arena.Step(2);
    EXPECT_EQ(gumbo.v2_currentSpeed, -setup.v2_walkingSpeed);
    arena.WaitUntil([&] { return gumbo.b_attackInAction; });
    EXPECT_NEAR(gumbo.Position().x - player.Position().x, gumbo.v2_alignMargin.x, 8);
    EXPECT_NEAR(gumbo.Position().y, player.Position().y, gumbo.v2_alignMargin.y);
}

TEST_F(TatalmiroTest, HisThirdPunchInARowWindsHimButAFishBetweenThemRestsHisArm) {
    auto endsWinded = [&](Act action) {
        gumbo.MakeAction(action, false);
        arena.WaitUntil([&] { return !gumbo.b_attackInAction; });
        return gumbo.IsIn(EXHAUSTED);
    };
    for (Act action : {Act::ATTACK_PUNCH, Act::ATTACK_PUNCH, Act::ATTACK_FISH, Act::ATTACK_PUNCH,
                       Act::ATTACK_PUNCH, Act::ATTACK_FISH_STUN})
        EXPECT_FALSE(endsWinded(action));
    EXPECT_GT(timers.f_currentTimeToAuthorizeRodAttack, 1);
    EXPECT_LT(timers.f_currentTimeToAuthorizeRodAttack, 9) << "it counts from the fish";
    EXPECT_TRUE(endsWinded(Act::ATTACK_PUNCH));
    EXPECT_NEAR(arena.LossFrom(8), 8 * setup.f_damageFactorInExhausted, 0.001f);
    EXPECT_NEAR(SecondsIn(EXHAUSTED), setup.f_exhaustedPunchTime, 0.05f);
}

TEST_F(TatalmiroTest, ACopyIsWindedByTheSamePunchThoughItMissedTheOthers) {
    for (int thrown : {2, 0, 0, 0}) {
        gumbo.RPCTatalmiroMakeAction(int(Act::ATTACK_PUNCH), false, {}, {}, {}, thrown);
        ASSERT_TRUE(gumbo.Does(Act::ATTACK_PUNCH));
        arena.WaitUntil([&] { return !gumbo.b_attackInAction; });
        EXPECT_EQ(gumbo.IsIn(EXHAUSTED), thrown == 2);
        ASSERT_TRUE(Comes(WALK));
    }
}

TEST_F(TatalmiroTest, OnlyABlowWhileHisLineIsSnaggedStunsHim) {
    gumbo.MakeAction(Act::ATTACK_FISH_STUN, false);
    arena.Hit(1);
    ASSERT_TRUE(arena.WaitUntil([&] { return gumbo.CanBeStunned(); }));
    EXPECT_NEAR(arena.LossFrom(8), 8 * setup.f_damageFactorOutOfStun, 0.001f);
    ASSERT_TRUE(Comes(STUN));
    EXPECT_TRUE(arena.Hums("stars"));
    EXPECT_NEAR(arena.LossFrom(8), 8 * setup.f_damageFactor, 0.001f);
    EXPECT_NEAR(SecondsIn(STUN), setup.f_timeToRecoveryFromStun, 0.05f);
    EXPECT_FALSE(arena.Hums("stars"));
    gumbo.DeadStart();
    arena.Step(2);
    EXPECT_EQ(gumbo.animation_playerAnimation->animator_sprAnimatorBase->CurrentClip()->name, "dead");
}

TEST_F(TatalmiroTest, OfTheBlowsThatAreToldOnlyOneThatStunnedHimStunsHimHere) {
    for (const bool stuns : {false, true, false}) {
        gumbo.RPCTatalmiroReceiveHit({}, {}, gumbo.f_currentLife, 0, -1, {}, false, false, stuns, {}, {});
        EXPECT_EQ(gumbo.IsIn(STUN_INITIAL), stuns);
        ASSERT_TRUE(Comes(WALK));
    }
}

TEST_F(TatalmiroTest, AfterAStunHeTakesHisTimeForEverything) {
    OpenStunWindow();
    arena.Hit(1);
    ASSERT_TRUE(Comes(RECOVERY));
    timers = {};
    ASSERT_TRUE(Comes(IDLE));
    EXPECT_GT(timers.f_currentTimeToAuthorizeRodAttack, 1);
    EXPECT_GT(timers.f_currentTimeToAuthorizeTreeAttack, 1);
    EXPECT_GT(timers.f_currentTimeToAuthorizeWarCry, 1);
}

TEST_F(TatalmiroTest, LeftAloneHeLandsTheCatfishOnThePlayer) {
    arena.PlacePlayer({-130, 0});
    OpenStunWindow();
    arena.WaitUntil([&] { return !gumbo.CanBeStunned(); });
    EXPECT_FALSE(IsPlayerHurt());
    arena.Hit(1);
    EXPECT_TRUE(arena.WaitUntil([&] { return IsPlayerHurt(); }, 1));
    EXPECT_EQ(LostLife(), 24);
}

TEST_F(TatalmiroTest, HisSpinTurnsAtTheEdgesSlowsDownAndWindsHim) {
    player.hits.b_invincible = true;
    auto& helper = *World::Spawn("Fighters/nip", {60, 80}).Get<NormalPlayerController>();
    helper.b_stopMovimentationProcessor = helper.b_stopAttackProcessor = true;
    PlaceHim({150, 80});
    gumbo.MakeAction(Act::CYCLONIC_WAR_CRY, false);
    EXPECT_NEAR(SecondsIn(CYCLONIC_WAR_CRY), setup.f_timeToAuthorizeCyclonicAttack, 0.05f);
    ASSERT_TRUE(Comes(ATTACK));
    EXPECT_LT(gumbo.v2_currentSpeed.x, 0);
    timers.f_currentTimeToAuthorizeWarCry = 0;
    Vector2 last;
    for (; gumbo.IsIn(ATTACK); arena.Step()) {
        last = gumbo.v2_currentSpeed;
        ASSERT_GT(gumbo.Position().x, gumbo.go_leftObject->Position().x - 4);
    }
    EXPECT_EQ(last, (Vector2{setup.v2_cyclonicMinVelocity.x, -setup.v2_cyclonicMinVelocity.y}));
    EXPECT_LT(helper.f_currentLife, helper.f_maxLife) << "it spares nobody";
    EXPECT_GT(timers.f_currentTimeToAuthorizeWarCry, 0.5f);
    EXPECT_NEAR(SecondsIn(EXHAUSTED), setup.f_exhaustedCyclonicTime, 0.05f);

    PlaceHim({150, 80});
    gumbo.b_right = true;
    gumbo.MakeAction(Act::CYCLONIC_WAR_CRY, true);
    ASSERT_TRUE(Comes(ATTACK));
    EXPECT_GT(gumbo.v2_currentSpeed.x, 0) << "to where he looks";
}

TEST_F(TatalmiroTest, HeCantDieInATreeAndComesDownWhereThePlayerStood) {
    timers.f_currentTimeToAuthorizeTreeAttack = 0;
    arena.PlacePlayer({-100, -30});
    ASSERT_TRUE(Comes(CLIMB));
    EXPECT_TRUE(std::ranges::any_of(
        gumbo.list_targets, [](const Ref<Tree>& tree) { return tree->particleSystem_tree->IsAlive(); }));
    arena.Hit(9999);
    EXPECT_EQ(gumbo.f_currentLife, 0.01f);
    ASSERT_TRUE(Comes(AIMING));
    for (const Ref<Tree>& tree : gumbo.list_targets) {
        EXPECT_TRUE(tree->sprAnim_tree->IsPlaying(tree->str_treeIdle));
        tree->particleSystem_tree->Clear();
        EXPECT_FALSE(tree->particleSystem_tree->IsAlive()) << "it sheds no more leaves";
    }
    const Vector2 place = player.v2_groundReference;
    int shakes = 0;
    Object listener;
    gumbo.SHAKE_CAM.Add(listener, [&] { ++shakes; });
    ASSERT_TRUE(Comes(ATTACK));
    EXPECT_EQ(shakes, 1);
    EXPECT_EQ(gumbo.GetTransformPosition(), place);
    EXPECT_LT(gumbo.animation_playerAnimation->spr_base->order,
              player.animation_playerAnimation->spr_base->order)
        << "he hides nobody who is as near";
    EXPECT_TRUE(Comes(AREA_ATTACK_SUCCESS));
    EXPECT_EQ(LostLife(), 24);

    timers.f_currentTimeToAuthorizeTreeAttack = 0;
    ASSERT_TRUE(Comes(FALLING));
    arena.PlacePlayer({-100, 0});
    EXPECT_TRUE(Comes(EXHAUSTED_AREA_ATTACK)) << "that one missed";
}

TEST_F(TatalmiroTest, HeClimbsNowThisTreeNowThat) {
    std::set<float> places;
    for (int climb = 0; climb < 12 && places.size() < gumbo.list_targets.size(); ++climb) {
        gumbo.Reset();
        gumbo.StartBattle();
        timers.f_currentTimeToAuthorizeTreeAttack = 0;
        ASSERT_TRUE(Comes(PREPARE_TO_CLIMB));
        places.insert(std::round(gumbo.Position().x / 10));
        EXPECT_TRUE(std::ranges::any_of(gumbo.list_targets, [&](const Ref<Tree>& tree) {
            return Distance(tree->go_target->Position(), gumbo.v2_groundReference) < 4;
        })) << "he stands right under it";
    }
    EXPECT_EQ(places.size(), gumbo.list_targets.size());
    for (int id = 0; id < int(gumbo.list_targets.size()); ++id) {
        gumbo.Reset();
        gumbo.StartBattle();
        gumbo.RPCTatalmiroGoToTree(id);
        ASSERT_TRUE(Comes(PREPARE_TO_CLIMB));
        EXPECT_LT(Distance(gumbo.list_targets[size_t(id)]->go_target->Position(), gumbo.v2_groundReference),
                  4)
            << "the one that he was told";
    }
}

TEST_F(TatalmiroTest, AMissLeavesHimStuckWhileTheLawnQuakes) {
    SpriteAnimator& lawn = *World::Find("Boss/Areas/Lawn")->Get<SpriteAnimator>();
    auto mark = [&] {
        arena.Step();
        return lawn.GetSprite()->visible ? lawn.CurrentClip()->name : "";
    };
    timers.f_currentTimeToAuthorizeTreeAttack = 0;
    arena.PlacePlayer({-100, -30});
    ASSERT_TRUE(Comes(AIMING));
    EXPECT_NEAR(SecondsIn(AIMING), setup.f_aimingTime, 0.05f);
    EXPECT_EQ(mark(), "lawn_marked");
    arena.PlacePlayer({-30, 21});
    ASSERT_TRUE(Comes(EXHAUSTED_AREA_ATTACK));
    EXPECT_FALSE(IsPlayerHurt());
    EXPECT_NEAR(arena.LossFrom(8), 8 * setup.f_damageFactorInExhausted, 0.001f);
    arena.Wait(0.2f);
    EXPECT_EQ(LostLife(), 8);
    arena.Wait(setup.f_shakeTime - 0.25f);
    EXPECT_EQ(mark(), "lawn_quakes");
    arena.Wait(0.1f);
    EXPECT_EQ(mark(), "");
    EXPECT_NEAR(SecondsIn(EXHAUSTED_AREA_ATTACK), setup.f_exhaustedAreaAttackTime - setup.f_shakeTime, 0.1f);
    EXPECT_GT(timers.f_currentTimeToAuthorizeTreeAttack, 2) << "he stays down for a while";
}

TEST_F(TatalmiroTest, AThrownFishHurtsAndBouncesBackButADroppedOneDoesNot) {
    gumbo.b_stopMovimentationProcessor = true;
    arena.PlacePlayer({-150, 0});
    for (bool isThrown : {false, true}) {
        const Vector2 start = player.v2_groundReference + Vector2{25, 50};
        const Ref<Fish> fish = World::Spawn(gumbo.fish_fish, start).Get<Fish>();
        if (isThrown)
            fish->ThrownFish(&gumbo, start, setup.v2_fishForce);
        else
            fish->DropFish(&gumbo, start);
        arena.Step(3);
        EXPECT_EQ(fish->Position().y > start.y, isThrown);
        ASSERT_TRUE(arena.WaitUntil([&] { return !fish->b_inAir; }));
        EXPECT_EQ(LostLife(), isThrown ? 13 : 0);
        EXPECT_EQ(fish->b_right, isThrown);
        if (isThrown) {
            EXPECT_GT(SoundClip::Load("fish_slap_1")->heardIn + SoundClip::Load("fish_slap_2")->heardIn, 0);
        }
        const float endsAt = arena.seconds + fish->f_lifeTime;
        std::set<float> blinks;
        arena.WaitUntil([&] {
            if (fish) blinks.insert(fish->sprAnim_animator->GetSprite()->color.a);
            return !fish;
        });
        EXPECT_GT(blinks.size(), 1u);
        EXPECT_NEAR(arena.seconds, endsAt, 0.05f);
    }
    gumbo.b_right = true;
    Fish& another = *World::Spawn(gumbo.fish_fish).Get<Fish>();
    another.ThrownFish(&gumbo, {200, 90}, setup.v2_fishForce);
    arena.Step(3);
    EXPECT_GT(another.Position().x, 200) << "to where he looks";
    arena.WaitUntil([&] { return !another.b_inAir; });
    player.f_currentLife = player.f_maxLife;
    PlaceHim({150, 48});
    arena.PlacePlayer({200, 0});
    gumbo.MakeAction(Act::ATTACK_FISH, /*side=*/true);
    EXPECT_TRUE(arena.WaitUntil([&] { return LostLife() == 13; }, 3)) << "he casts as far as he sees";
}

TEST_F(TatalmiroTest, ARecordOfAnOpeningClosesTheStunWindow) {
    OpenStunWindow();
    gumbo.FillFromTatalmiroVO(Record(EXHAUSTED, 1));
    ASSERT_TRUE(gumbo.IsIn(EXHAUSTED));
    ASSERT_TRUE(Comes(WALK));
    gumbo.MakeAction(Act::ATTACK_PUNCH, false);
    arena.Hit(1);
    EXPECT_TRUE(gumbo.IsIn(ATTACK));
}

TEST_F(TatalmiroTest, ALateRecordOfAnOpeningDoesNotBringItBack) {
    for (const TatalmiroState told : {STUN, EXHAUSTED}) {
        gumbo.FillFromTatalmiroVO(Record(told, 0.1f));
        EXPECT_FALSE(gumbo.IsIn(told)) << NameOf(told);
    }
}

TEST_F(TatalmiroTest, ALateRecordOfHisFallLeavesHimInHisLane) {
    TatalmiroVO vo = Record(FALLING);
    vo.b_inAir = true;
    vo.v2_position.y += 30;
    gumbo.FillFromTatalmiroVO(vo);
    EXPECT_EQ(gumbo.Position().y, 48);
}

TEST_F(TatalmiroTest, ToldOfNoTreeOrActionOfHisHeStandsStill) {
    gumbo.RPCTatalmiroGoToTree(-7);
    gumbo.RPCTatalmiroMakeAction(99, false, {}, {}, {}, 0);
    arena.Wait(1);
    EXPECT_TRUE(gumbo.IsIn(IDLE));
}

TEST_F(TatalmiroTest, HisRecordTravelsInEightyFourBytes) {
    TatalmiroVO vo = Record(CYCLONIC_WAR_CRY);
    vo.f_currentExhaustedTime = 2;
    vo.b_inAir = true;
    vo.v2_groundReference = {1, -2};
    const Bytes bytes = *Wire::Write({vo});
    const auto at = [&](size_t offset) { return ByteReader(std::span(bytes).last(84).subspan(offset)); };
    EXPECT_EQ(at(0).Int32(), 14);
    EXPECT_EQ(at(36).Float(), 2);
    EXPECT_EQ(at(52).Int32(), 1);
    EXPECT_EQ(at(76).Point(), (Vector2{1, -2}));
}

TEST_F(TatalmiroTest, AnOrderThatIsOvertakenByHisCryIsVoid) {
    gumbo.MakeAction(Act::CYCLONIC_WAR_CRY, false);
    gumbo.RPCTatalmiroMakeAction(int(Act::ATTACK_PUNCH), false, {}, {}, {}, 0);
    ASSERT_TRUE(Comes(ATTACK));
    EXPECT_TRUE(gumbo.Does(Act::ATTACK_CYCLONIC));
}

TEST(TatalmiroAgainstTwoTest, HeComesDownNowOnOneNowOnTheOther) {
    Arena arena("Tatalmiro", {.seats = 2});
    auto& gumbo = arena.As<TatalmiroController>();
    std::set<int> targets;
    for (int fall = 0; fall < 12 && targets.size() < 2; ++fall) {
        gumbo.Reset();
        gumbo.StartBattle();
        gumbo.timers.f_currentTimeToAuthorizeTreeAttack = 0;
        ASSERT_TRUE(arena.WaitUntil([&] { return gumbo.IsIn(TatalmiroState::FALLING); }, 15));
        for (const int seat : {0, 1})
            if (gumbo.v2_groundReference == arena.Player(seat).v2_groundReference) targets.insert(seat);
    }
    EXPECT_EQ(targets.size(), 2u);
}

TEST(TatalmiroOnlineTest, ACopyThatIsStillOutOfBreathJoinsInHisNextAttack) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/Tatalmiro");
        auto& gumbo = *World::FindFirst<TatalmiroController>();
        side.WaitUntil([&] { return gumbo.b_startBattle; });
        if (!side.isHost) {
            TatalmiroVO winded = gumbo.GetTatalmiroVO();
            winded.i_playerState = TatalmiroState::EXHAUSTED;
            winded.f_currentExhaustedTime = 99;
            gumbo.FillFromTatalmiroVO(winded);
        }
        side.WaitUntil([&] { return gumbo.b_attackInAction; }, 10);
        side.Meet();
    });
}

TEST(TatalmiroOnlineTest, ACopyThatIsFirstAtTheTreeWaitsForItsOwner) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/Tatalmiro");
        auto& gumbo = *World::FindFirst<TatalmiroController>();
        side.WaitUntil([&] { return gumbo.b_startBattle; });
        gumbo.v2_groundReference = gumbo.GetTreeFromId(0)->go_target->Position() + Vector2{40, 0};
        gumbo.SetTransformPosition(gumbo.v2_groundReference);
        if (side.isHost)
            gumbo.b_stopUpdateProcessor = true;  // something keeps him there
        else
            gumbo.RPCTatalmiroGoToTree(0);
        side.Wait(2);
        EXPECT_FALSE(gumbo.IsInTree());
    });
}

TEST(TatalmirosPond, HisFallSetsTheOrbFree) {
    Game::Start();
    Shortcut{"Level04", 3560, 3350}.Take();
    StageRun run("Level04", {});
    auto& gumbo = *World::Find("Pond/Boss")->Get<TatalmiroController>();
    const StateAnimator& orb = *World::Find("Pond/Boss/Body/Orb/Light")->Get<StateAnimator>();
    while (!gumbo.IsIn(TatalmiroState::WALK) && run.Step()) {}
    EXPECT_EQ(orb.CurrentState(), "Kept");
    gumbo.f_currentLife = 0;
    while (!gumbo.IsIn(TatalmiroState::DEAD_TIME) && run.Step()) {}
    StageController::Instance->TogglePause(true);
    for (int frame = 0; frame < 120; ++frame) Loop::Frame(1 / 60.f);
    EXPECT_EQ(orb.CurrentState(), "Kept") << "he still has it in his picture";
    StageController::Instance->TogglePause(false);
    while (orb.CurrentState() != "Floats" && run.Step()) {}
    EXPECT_EQ(orb.CurrentState(), "Floats");
}
