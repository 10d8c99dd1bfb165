#include <gmock/gmock.h>

#include "engine/loop/Clock.h"
#include "engine/object/World.h"
#include "engine/service/Wire.h"
#include "engine/sound/SoundClip.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"
#include "tests/bosses/Arena.h"
#include "tests/bosses/hardokko/HardOkkoPlayer.h"

using testing::ElementsAre;
using Flight = ExplosiveBarrel::BARREL_STATE;

static float Colorfulness() { return StageReferences::Main()->camera_stageCamera->colorfulness; }
static size_t BarrelsOut() { return World::FindAll<ExplosiveBarrel>().size(); }

BOSS_CASE(HardOkko,
          {{"IDLE", "idle"},
           {"WALK", "walk", "suds_toot"},
           {"STUN_INITIAL", "slip", "suds_squeak"},
           {"STUN", "stun", "suds_dazed"},
           {"RECEIVE_DAMAGE", "hurt_1", "voice_suds_pain_1"},
           {"RECEIVE_DAMAGE", "stun_hurt_1"},
           {"BATHING_PREPARING", "bath_preparation", "voice_suds_sing_1"},
           {"BATHING_RAINBOW", "bath_rainbow", "suds_bath"},
           {"BATHING_FULL", "bath_full", "suds_bath"},
           {"RECOVERY", "recovery", "suds_squeak"},
           {"ATTACK_AREA_FROM_BARRELS", "belly_flop", "suds_flood"},
           {"ATTACK_AREA_FROM_STUN", "boil_over", "suds_flood"},
           {"ATTACK_AREA_FROM_RECOVERY", "belly_flop", "suds_flood"},
           {"ATTACK_BARRELS", "throw_first", "suds_throw"},
           {"ATTACK_BARRELS", "throw_next", "voice_suds_laugh"},
           {"ATTACK_BARRELS", "throw_next", "suds_burst"},
           {"BATHING", "idle"}},
          {{"DEAD_TIME", "death", "suds_sinks"}},
          {"barrel_rise", "barrel_fall", "barrel_mark", "barrel_burst", "flood_mark", "flood_puddle", "stars",
           "last_bubbles"},
          {{"IDLE", {9.6, 9, 4.3, 3.7, 2.9}},
           {"WALK", {22.5, BossHabit::ANY, BossHabit::ANY, BossHabit::ANY, BossHabit::ANY}, {12}},
           {"ATTACK_BARRELS", {27.9, 29.7, 33.8, BossHabit::ANY, 36.7}, {13, 16}, /*soundsOtherwise=*/true}},
          72, {0, 1, 1, 3}, 0.08, MakePlayer<HardOkkoPlayer>, GameAchievement::BeatHardko, [] {
              EXPECT_EQ(Colorfulness(), 1);
              EXPECT_EQ(BarrelsOut(), 0u);
          });

class HardOkkoTest : public testing::Test {
protected:
    using enum HardOkkoState;
    using Act = HardOkkoAction;

    HardOkkoTest() {
        arena.Player().hits.b_invincible = true;
        Comes(IDLE);
    }
    bool Comes(HardOkkoState state) {
        return arena.WaitUntil([&] { return suds.IsIn(state); }, 20);
    }
    void StayPut() { suds.timers.f_currentBossActionTime = 99; }
    void Stun() {
        Comes(ATTACK);
        arena.Hit(1);
        ASSERT_TRUE(Comes(BATHING_PREPARING));
        EXPECT_FLOAT_EQ(arena.LossFrom(1), suds.GetCurrentSetup()->f_damageFactor);
    }
    // What he does from now on, until he casts off.
    std::vector<std::string> Doings() {
        std::vector<std::string> doings;
        arena.WaitUntil(
            [&] {
                const std::string now = suds.IsIn(ATTACK) ? suds.ActionName() : suds.StateName();
                if (doings.empty() || doings.back() != now) doings.push_back(now);
                return suds.IsIn(WALK);
            },
            20);
        return doings;
    }
    // How long he lies still next.
    float Rest() {
        Comes(IDLE);
        const float begun = arena.seconds;
        arena.WaitUntil([&] { return !suds.IsIn(IDLE); });
        return arena.seconds - begun;
    }
    ExplosiveBarrel& Barrel(size_t index) { return *suds.list_explosiveBarrels[index]; }
    HardOkkoVO RecordWithBarrel(Vector2 landing) {
        HardOkkoVO vo = suds.GetHardOkkoVO();
        vo.v3_barrels = {Vector3{landing, 1}};
        return vo;
    }

    Arena arena{"HardOkko"};
    HardOkkoController& suds = arena.As<HardOkkoController>();
};

TEST_F(HardOkkoTest, ABlowWhileHeLiesStillIsAnsweredAndBringsHimNoNearerToHisBath) {
    arena.Hit(1);
    EXPECT_EQ(arena.LossFrom(10), 0) << "nothing hurts him in a flood";
    EXPECT_THAT(Doings(), ElementsAre("ATTACK_AREA_FROM_BARRELS", "IDLE", "WALK"));
    EXPECT_EQ(suds.i_currentHitsToStun, 1);
}

TEST_F(HardOkkoTest, AVolleyIsBrokenOnceAndLeftAloneHeBathesAndBeginsAnew) {
    suds.i_currentHitsToStun = 2;
    for (int left : {1, 0}) {
        Comes(ATTACK);
        arena.PlacePlayer({left == 1 ? 50.f : -50.f, 0});
        EXPECT_NEAR(arena.LossFrom(10), 10 * suds.GetCurrentSetup()->f_damageFactorOutOfStun, 0.01f);
        EXPECT_EQ(suds.b_right, left == 1) << "it hurts on the side of the blow";
        arena.Hit(1);
        EXPECT_EQ(suds.i_currentHitsToStun, left);
        EXPECT_THAT(Doings(), ElementsAre("RECEIVE_DAMAGE", "ATTACK_AREA_FROM_BARRELS", "IDLE", "WALK"));
    }
    Comes(IDLE);
    EXPECT_THAT(Doings(), ElementsAre("IDLE", "BATHING_PREPARING", "BATHING_RAINBOW", "IDLE", "WALK"));
    EXPECT_EQ(suds.i_currentHitsToStun, 1);
}

TEST_F(HardOkkoTest, ACruiseAndAVolleyAreAsLongAsDrawn) {
    HardOkkoSetup& setup = suds.setups.byDifficulty[size_t(Game_Difficulty::NORMAL)][0];
    setup.i_minSpots = setup.i_maxSpots = 4;
    setup.i_minBarrels = setup.i_maxBarrels = 5;
    int throws = 0, legs = 0;
    Object listener;
    suds.animation_playerAnimation->animator_sprAnimatorBase->CLIP_COMPLETED.Add(
        listener, [&](auto&, const SheetClip& clip) { throws += clip.name.starts_with("throw"); });
    ASSERT_TRUE(Comes(WALK));
    EXPECT_EQ(throws, 5);
    for (Vector2 last; !suds.IsIn(IDLE);) {
        arena.Step();
        const Vector2 place = suds.v2_groundReference;
        const bool isAtSpot = std::ranges::any_of(
            suds.list_spots, [&](auto& spot) { return Vector2(spot->Position()) == place; });
        legs += isAtSpot && place != last;
        last = place;
    }
    EXPECT_EQ(legs, 4);
}

TEST_F(HardOkkoTest, HisBowWaveAndHisFloodsHurtWhoIsNear) {
    arena.Player().hits.b_invincible = false;
    auto harm = [&] {
        const float life = arena.Player().f_currentLife;
        arena.WaitUntil([&] { return arena.Player().f_currentLife < life; }, 3);
        const float lost = life - arena.Player().f_currentLife;
        arena.WaitUntil([&] { return arena.Player().IsIn(PLAYER_STATE::IDLE); }, 5);
        arena.Player().f_currentLife = arena.Player().f_maxLife;
        return lost;
    };
    StayPut();
    arena.Step(2);  // there is still something of his bow wave
    arena.PlacePlayer({-50, 0});
    arena.Hit(1);
    arena.Wait(0.3f);
    EXPECT_TRUE(World::Find("Boss/Flood mark")->IsActive()) << "so far it will reach";
    EXPECT_EQ(harm(), 16);
    suds.RPCHardOkkoStunStart(suds.v2_groundReference);
    ASSERT_TRUE(Comes(STUN));
    suds.timers.f_currentTimeToRecoveryFromStun = 0.1f;
    arena.PlacePlayer({50, 0});
    EXPECT_EQ(harm(), 20);
    ASSERT_TRUE(Comes(WALK));
    suds.SetTransformPosition(suds.v2_groundReference = {100, 40});
    suds.list_spots[0]->SetPosition({300, 40});
    suds.RPCHardOkkoStartWalk(0, -1, -1, -1, -1);
    arena.Player().hits.f_currentInvincibilityTime = 0;
    arena.PlacePlayer({100, 0});
    EXPECT_EQ(harm(), 12);
}

TEST_F(HardOkkoTest, WhatComesBeforeAndAfterSaysHowLongHeRests) {
    HardOkkoSetup& setup = suds.setups.byDifficulty[size_t(Game_Difficulty::NORMAL)][0];
    setup.f_stayTimeAfterThrowBarrels = 1;
    setup.f_stayTimeToStartBath = 2;
    setup.f_stayTimeAfterBath = 3;
    setup.f_stayTimeToStartThrowBarrels = 4;
    setup.f_stayTimeAfterAreaAttackInNomalHits = 5;
    Comes(ATTACK);
    suds.i_currentHitsToStun = 0;  // he'll need a bath
    for (const float rest : {1, 2, 3, 4}) {
        EXPECT_NEAR(Rest(), rest, 0.05f);
        EXPECT_FALSE(suds.b_right && !suds.IsIn(WALK)) << "he only turns to cruise";
    }
    arena.Hit(1);
    EXPECT_NEAR(Rest(), 5, 0.05f);
}

TEST_F(HardOkkoTest, StruckAtHisBathHeIsStunnedAndTheWorldIsGreyUntilHeHasBathed) {
    Stun();
    Comes(STUN);
    arena.Step();
    EXPECT_TRUE(arena.Hums("suds_dazed"));
    EXPECT_GT(World::Find("Boss/Stars")->Get<SpriteAnimator>()->GetSprite()->order,
              suds.GetStrikingSprite()->order);
    for (const bool rests : {true, false}) {
        StageController::SpecialInAction = rests;
        arena.Step();
        EXPECT_EQ(World::Find("Boss/Stars")->Get<SpriteAnimator>()->paused, rests);
    }
    const float begun = arena.seconds;
    while (!suds.b_attackInAction && arena.seconds < begun + 10) {
        EXPECT_NEAR(arena.LossFrom(2), 3, 0.01f);
        EXPECT_TRUE(World::Find("Boss/Stars")->IsActive());
        arena.Wait(0.2f);
    }
    EXPECT_NEAR(arena.seconds - begun, suds.GetCurrentSetup()->f_timeToRecoveryFromStun, 0.25f);
    EXPECT_FALSE(World::Find("Boss/Stars")->IsActive());

    Comes(BATHING_FULL);
    EXPECT_LT(Colorfulness(), 0.1f);
    EXPECT_FALSE(suds.GenericHitConfirmation(*AttackInfo::Of({}), false, false, suds.v2_groundReference));
    Comes(IDLE);
    EXPECT_EQ(Colorfulness(), 1);
}

TEST_F(HardOkkoTest, AFadeOfNoLengthEndsAtOnce) {
    suds.f_pbTime = 0;
    Stun();
    arena.Step();
    EXPECT_EQ(Colorfulness(), 0);
    Comes(BATHING_FULL);
    EXPECT_EQ(Colorfulness(), 1);
}

TEST_F(HardOkkoTest, ASuperThatGreysThePictureInMidFadeLeavesTheFadeToEnd) {
    Stun();
    arena.Wait(suds.f_pbTime / 2);
    for (bool runs : {true, false}) {
        StageController::SpecialInAction = runs;
        StageReferences::Main()->go_gbEffect->SetActive(runs);
        arena.Wait(1);
    }
    EXPECT_EQ(Colorfulness(), 0);
}

TEST_F(HardOkkoTest, ASpotBehindAWallIsReachedInTheEnd) {
    suds.list_spots[1]->SetPosition({300, 140});
    suds.RPCHardOkkoStartWalk(1, 99, 2, -1, -1);
    const float begun = arena.seconds;
    Comes(IDLE);
    EXPECT_NEAR(arena.seconds - begun, 5, 0.1f);
    EXPECT_EQ(suds.v2_groundReference, Vector2(300, 140));
}

TEST_F(HardOkkoTest, BarrelsComeDownAroundThePlayerAfterAWarningAndGoBackIntoTheTub) {
    Barrel(1).f_timeToStartFalling = 2 * Barrel(0).f_timeToStartFalling;
    ASSERT_TRUE(arena.WaitUntil([&] { return BarrelsOut() > 0; }));
    EXPECT_EQ(BarrelsOut(), 2u) << "the first throw is with both hands";
    EXPECT_GT(Barrel(0).Position().y, suds.Position().y + 20);
    EXPECT_TRUE(arena.WaitUntil([&] { return Barrel(0).CheckInAttack(); }, 1.2f));
    EXPECT_EQ(Barrel(1).GetBarrelState(), Flight::STAY) << "that one waits a little longer";
    EXPECT_LT(Distance(Barrel(0).GetTarget(), arena.Player().v2_groundReference), 37);
    EXPECT_TRUE(Barrel(0).landingMark->IsActive());
    const float marked = arena.seconds;
    arena.WaitUntil([&] { return Barrel(0).GetBarrelState() == Flight::EXPLOSION; });
    EXPECT_GT(arena.seconds - marked, 0.8f);
    arena.Step();
    EXPECT_FALSE(Barrel(0).landingMark->IsActive());
    EXPECT_TRUE(arena.WaitUntil([&] { return Barrel(0).Host().Parent() == &suds.Host(); }, 1));

    ASSERT_GT(BarrelsOut(), 0u);
    suds.DeadStart();
    EXPECT_EQ(BarrelsOut(), 0u) << "none comes down on who has beaten him";
}

TEST_F(HardOkkoTest, ABarrelBurstsAsLoudAsTheEffectsAreSet) {
    StayPut();
    auto& preferences = PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences();
    const float before = preferences.VolumeSFX();
    for (float volume : {0.f, 1.f}) {
        preferences.SetVolumeSFX(volume);
        Barrel(0).ForceAttack({120, 30});
        EXPECT_TRUE(arena.WaitUntil([&] { return Barrel(0).GetBarrelState() == Flight::EXPLOSION; }));
        EXPECT_EQ(SoundClip::Load("suds_burst")->heardIn == Clock::FrameCount(), volume > 0);
        EXPECT_TRUE(arena.WaitUntil([] { return BarrelsOut() == 0; }));
    }
    preferences.SetVolumeSFX(before);
}

TEST(HardOkkoAgainstTwoTest, BarrelsComeDownOnBoth) {
    constexpr float MIDDLE = 220;
    Arena arena("HardOkko", {.seats = 2});
    std::set<bool> sides;
    auto hasAimedAtBoth = [&] {
        for (int seat : {0, 1}) {
            NormalPlayerController& player = arena.Player(seat);
            player.hits.b_invincible = true;
            player.SetTransformPosition(player.v2_groundReference = {seat == 0 ? 60.f : 380.f, 40});
        }
        for (const Ref<ExplosiveBarrel>& barrel : arena.As<HardOkkoController>().list_explosiveBarrels)
            if (barrel->CheckInAttack()) sides.insert(barrel->GetTarget().x > MIDDLE);
        return sides.size() == 2;
    };
    EXPECT_TRUE(arena.WaitUntil(hasAimedAtBoth, 60));
}

TEST_F(HardOkkoTest, ABarrelHurtsOnceAndOnlyWithinItsMark) {
    StayPut();
    NormalPlayerController& player = arena.Player();
    player.hits.b_invincible = false;
    const std::pair<Vector2, float> cases[] = {{{0, 0}, 16}, {{0, 12}, 13}, {{30, 0}, 13}, {{43, 0}, 7},
                                               {{0, 16}, 0}, {{0, -16}, 0}, {{48, 0}, 0}};
    for (auto [aside, damage] : cases) {
        arena.Wait(4);
        player.v2_groundReference = {200, 40};
        player.SetTransformPosition({200, 40});
        player.f_currentLife = player.f_maxLife;
        const long fellAt = Clock::FrameCount();
        Barrel(0).ForceAttack(player.v2_groundReference + aside);
        EXPECT_GT(Barrel(0).shadow_shadow->spr_shadow->color.a, 0.1f) << "each time";
        arena.Step();
        EXPECT_EQ(Barrel(0).sprAnim_animator->GetSprite()->order > player.GetStrikingSprite()->order,
                  aside.y <= 0)
            << "it hides who stands behind its mark";
        arena.WaitUntil([] { return BarrelsOut() == 0; });
        EXPECT_EQ(player.f_maxLife - player.f_currentLife, damage) << aside.x << ", " << aside.y;
        EXPECT_EQ(SoundClip::Load("hit_wood_1")->heardIn > fellAt, aside == Vector2()) << "on the head";
    }
}

TEST_F(HardOkkoTest, ABarrelWhoseTargetHasGoneFallsSomewhereOnTheFloor) {
    Barrel(0).SetTarget(nullptr, suds.collider_playerBarrelArea.Get(), suds.collider_bigBarrelArea.Get());
    Barrel(0).KamikazeAttack();
    EXPECT_TRUE(Rect(38, 10, 388, 86).Contains(Barrel(0).GetTarget()));
}

TEST_F(HardOkkoTest, ACopyDropsEachBarrelOfTheRecordsOnceAndNoneThatStillRises) {
    StayPut();
    suds.FillFromHardOkkoVO(RecordWithBarrel({}));
    EXPECT_EQ(BarrelsOut(), 0u);
    for (int record = 0; record < 2; ++record) suds.FillFromHardOkkoVO(RecordWithBarrel({120, 30}));
    EXPECT_EQ(BarrelsOut(), 1u);
    EXPECT_TRUE(Barrel(0).InTarget({120, 30}));

    arena.WaitUntil([] { return BarrelsOut() == 0; });
    suds.FillFromHardOkkoVO(RecordWithBarrel({120, 30}));
    EXPECT_EQ(BarrelsOut(), 0u) << "that record came late";
}

TEST_F(HardOkkoTest, ACopyIsStunnedAndHurtWithItsOwner) {
    HardOkkoVO vo = suds.GetHardOkkoVO();
    vo.f_currentTimeToRecoveryFromStun = vo.f_currentTimeToRecoveryFromDamage = 1;
    vo.i_currentHitsToStun = 7;
    for (const HardOkkoState told : {STUN, RECEIVE_DAMAGE}) {
        vo.i_playerState = told;
        suds.FillFromHardOkkoVO(vo);
        EXPECT_TRUE(suds.IsIn(told));
        EXPECT_EQ(suds.i_currentHitsToStun, 7);
    }
}

TEST_F(HardOkkoTest, LateWordOfAStunChangesNothing) {
    suds.i_currentHitsToStun = 1;
    Stun();
    ASSERT_TRUE(Comes(STUN));
    const HardOkkoVO record = suds.GetHardOkkoVO();
    for (const HardOkkoState state : {STUN, RECEIVE_DAMAGE}) {
        ASSERT_TRUE(suds.IsIn(state));
        suds.RPCHardOkkoStunStart(suds.GetTransformPosition());
        suds.FillFromHardOkkoVO(record);
        EXPECT_TRUE(suds.IsIn(state));
        arena.Hit(1);
    }
}

TEST_F(HardOkkoTest, CallsThatCrossAFloodDoNotFreezeHim) {
    arena.Hit(1);
    suds.RPCHardOkkoBathingPreparing(suds.v2_groundReference, suds.v2_groundReference);
    EXPECT_TRUE(suds.IsIn(ATTACK));
    suds.RPCHardOkkoStunStart(suds.v2_groundReference);
    EXPECT_THAT(Doings(), ElementsAre("STUN_INITIAL", "STUN", "ATTACK_AREA_FROM_STUN", "RECOVERY",
                                      "ATTACK_AREA_FROM_RECOVERY", "BATHING_FULL", "IDLE", "WALK"));
}

TEST_F(HardOkkoTest, HisRecordTravelsInAHundredAndTwelveBytes) {
    Barrel(4).ForceAttack({120, 30});
    Bytes bytes = *Wire::Write({suds.GetHardOkkoVO()});
    const auto at = [&](size_t offset) { return ByteReader(std::span(bytes).last(112).subspan(offset)); };
    EXPECT_EQ(at(8).Int32(), suds.i_currentHitsToStun);
    EXPECT_EQ(at(12).Float(), suds.f_currentLife);
    EXPECT_EQ(at(44).Point(), suds.v2_groundReference);
    EXPECT_EQ(at(100).Point(), Vector2(120, 30));
    EXPECT_EQ(Wire::Read(bytes)->front().As<HardOkkoVO>()->v3_barrels[4], Vector3(120, 30, 1));
}
