#include "core/animation/PlayerAnimation.h"
#include "core/attack/SpecialContent.h"
#include "tests/support/SharedStreet.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::DEAD_TIME, PLAYER_STATE::SPECIAL_START, PLAYER_STATE::SPECIAL_END;

namespace {
std::shared_ptr<AttackInfo> Super(const char* clip, float cost) {
    auto attack = std::make_shared<AttackInfo>();
    attack->enum_attackType = ATTACK_TYPE::SPECIAL_SCREEN;
    attack->b_attackDisplacementEnabled = false;
    attack->list_configurations = {std::make_shared<AttackConfigurations>()};
    attack->list_configurations[0]->str_animation = clip;
    attack->list_configurations[0]->f_special = cost;
    attack->list_configurations[0]->b_consumeResourcesInAction = true;
    return attack;
}

SpecialContent& AddSpecials() {
    auto& specials = World::Create("Specials").Add<SpecialContent>();
    specials.list_specialLevel1 = {Super("ice", 40), Super("fire", 40)};
    specials.list_specialLevel2 = {Super("more ice", 80), Super("more fire", 80)};
    return specials;
}

struct Specials : testing::Test {
    Playground street;
    SpecialContent& specials = AddSpecials();
    NormalPlayerController& rook = AddFighter();
    std::string story;

    NormalPlayerController& AddFighter() {
        NormalPlayerController& fighter = street.AddFighter({100, 50});
        fighter.attacks.info_attacks.list_specialLevel1 = {0};
        fighter.attacks.info_attacks.list_specialLevel2 = {1};
        // The screen, with pictures that take no time.
        fighter.StartSpecialAction.Add(specials,
                                       [this](PlayerController& who, const std::string& clip, const auto&) {
                                           story += clip + ", ";
                                           who.SpecialEnd();
                                       });
        fighter.HIT_ALL_ENEMIES.Add(specials,
                                    [this](PlayerController&, const auto&, bool) { story += "blow, "; });
        fighter.HIT_ALL_BOSSES.Add(specials,
                                   [this](PlayerController&, const auto&, bool) { story += "boss, "; });
        fighter.EndSpecialAction.Add(specials, [this](PlayerController&) { story += "end, "; });
        return fighter;
    }
};
}  // namespace

TEST_F(Specials, WhoWalksIntoOneStandsStillInIt) {
    rook.f_currentSpecial = 100;
    street.Hold(rook, INPUT_TYPE::RIGHT);
    street.Wait(0.2f);
    street.Press(rook, INPUT_TYPE::SUPER);
    const float x = rook.v2_groundReference.x;
    street.WaitUntil([&] { return rook.IsIn(SPECIAL_END); });
    EXPECT_EQ(rook.v2_groundReference.x, x);
}

TEST_F(Specials, WhoIsGrantedOneLateBeginsItFreeAndOnTheGround) {
    NormalPlayerController& enemy = street.AddEnemy({130, 50});
    enum { HELD, CROUCHES, JUMPS };
    for (int moment : {HELD, CROUCHES, JUMPS}) {
        if (moment == HELD)
            enemy.GrabPlayer(&rook, /*blockRpc=*/false);
        else
            street.Press(rook, INPUT_TYPE::JUMP);
        if (moment == JUMPS) street.WaitUntil([&] { return rook.GetTransformPosition().y > 60; });
        rook.specials.ForceSpecial(/*level1=*/false, 1);
        EXPECT_TRUE(rook.IsIn(SPECIAL_START) && enemy.IsIn(IDLE));
        EXPECT_EQ(rook.attackInfo_currentAttack->m_specialID, 1) << "whose pictures fill the screen";
        EXPECT_EQ(rook.GetTransformPosition().y, rook.v2_groundReference.y);
        street.Step();
        EXPECT_FALSE(rook.b_inAir);
        street.WaitUntil([&] { return rook.IsIn(IDLE); });
        street.Wait(0.3f);
        EXPECT_FALSE(rook.b_inAir);
        street.Wait(0.2f);
    }
}

TEST_F(Specials, InTheTutorialOneIsOnlyShown) {
    std::vector<int> levels;
    rook.FAKE_SPECIAL.Add(rook, [&](NormalPlayerController&, int level) { levels.push_back(level); });
    for (PLAYER_ACTIONS action : {PLAYER_ACTIONS::SPECIAL_FAKE_1, PLAYER_ACTIONS::SPECIAL_FAKE_2}) {
        ActionStruct shows;
        shows.i_action = int(action);
        rook.attacks.MakeAction(shows, /*addItemInGeneratedActionList=*/false,
                                /*callingByActionProcessors=*/false);
        street.WaitUntil([&] { return rook.IsIn(PLAYER_STATE::FAKE_SPECIAL_ACTION); });
        street.Wait(1);
        EXPECT_TRUE(rook.IsIn(PLAYER_STATE::FAKE_SPECIAL_ACTION)) << "until the tutorial ends it";
        rook.specials.FinishFakeSpecial();
        street.WaitUntil([&] { return rook.IsIn(IDLE); });
    }
    EXPECT_EQ(levels, (std::vector{1, 2}));
    EXPECT_EQ(rook.f_currentSpecial, 100);
    EXPECT_EQ(story, "");
}

TEST_F(Specials, ShowTheirBeginningAndTheirEnd) {
    const SpriteAnimator& body = *rook.animation_playerAnimation->animator_sprAnimatorBase;
    std::string shown;
    street.Press(rook, INPUT_TYPE::SUPER);
    for (int frame = 0; frame < 60; ++frame) {
        const std::string& clip = body.CurrentClip()->name;
        if (!shown.ends_with(" " + clip)) shown += " " + clip;
        street.Step();
    }
    EXPECT_EQ(shown, " special_start special_end idle");
}

TEST_F(Specials, OnlyWhoStandsBeginsOne) {
    using enum INPUT_TYPE;
    street.Press(rook, JUMP);
    street.WaitUntil([&] { return rook.b_inAir; });
    street.Press(rook, SUPER);
    EXPECT_FALSE(rook.IsIn(SPECIAL_START));
    street.WaitUntil([&] { return rook.IsIn(IDLE); });
    street.Wait(0.5f);
    street.Press(rook, RIGHT);
    street.Hold(rook, RIGHT);
    street.Step(3);
    ASSERT_TRUE(rook.IsIn(PLAYER_STATE::RUN));
    street.Press(rook, SUPER);
    EXPECT_FALSE(rook.IsIn(SPECIAL_START));
    street.LetGo(rook, RIGHT);
    street.Wait(0.3f);
    street.Press(rook, SUPER);
    EXPECT_TRUE(rook.IsIn(SPECIAL_START));
}

TEST_F(Specials, NoOtherButtonTakesOneBack) {
    street.Press(rook, INPUT_TYPE::JUMP);
    street.Hold(rook, INPUT_TYPE::PUNCH);
    street.Press(rook, INPUT_TYPE::SUPER);
    ASSERT_TRUE(rook.IsIn(SPECIAL_START));
    for (INPUT_TYPE button : {INPUT_TYPE::JUMP, INPUT_TYPE::PUNCH, INPUT_TYPE::JUMP})
        street.Press(rook, button);
    street.WaitUntil([&] { return rook.IsIn(IDLE); });
    EXPECT_EQ(story, "more fire, blow, boss, end, ");
    street.Step(3);
    EXPECT_FALSE(rook.b_inAir);
}

TEST_F(Specials, TheMeterDecidesTheLevel) {
    struct Case {
        float meter;
        const char* story;
        float left;
    };
    for (const Case& c : {Case{100, "more fire, blow, boss, end, ", 20},
                          {80, "more fire, blow, boss, end, ", 0},
                          {79, "ice, blow, boss, end, ", 39},
                          {40, "ice, blow, boss, end, ", 0},
                          {39, "", 39}}) {
        rook.f_currentSpecial = c.meter;
        EXPECT_EQ(rook.specials.HasEnoughForOne(), c.meter >= 40);
        story.clear();
        street.Press(rook, INPUT_TYPE::SUPER);
        street.Wait(1);
        EXPECT_EQ(story, c.story);
        EXPECT_FLOAT_EQ(rook.f_currentSpecial, c.left);
        EXPECT_TRUE(rook.IsIn(IDLE));
    }
}

TEST_F(Specials, OneAtATime) {
    NormalPlayerController& tansy = AddFighter();
    for (auto [first, second] : {std::pair{&rook, &tansy}, {&tansy, &rook}}) {
        first->specials.SpecialScreen();
        second->specials.SpecialScreen();
        EXPECT_TRUE(first->IsIn(SPECIAL_START) && second->IsIn(IDLE));
        street.WaitUntil([&] { return first->IsIn(IDLE); });
    }
    street.Stage().isTimerPaused = true;
    tansy.specials.SpecialScreen();
    EXPECT_TRUE(tansy.IsIn(IDLE));
    street.Stage().isTimerPaused = false;
    tansy.Enter(DEAD_TIME);
    tansy.specials.SpecialScreen();
    tansy.specials.ForceSpecial(true, 0);
    EXPECT_TRUE(tansy.IsIn(DEAD_TIME));
}

TEST_F(Specials, TheNewestRegistryCounts) {
    const Ref<SpecialContent> old = &specials;
    SpecialContent& newer = AddSpecials();
    EXPECT_FALSE(old);
    street.Step(2);
    EXPECT_EQ(SpecialContent::Instance, &newer);
    EXPECT_EQ(rook.specials.GetSpecialContent(), &newer);
}

TEST_F(Specials, WhereLittleIsReadAheadFightersShareIt) {
    specials.PlatformsToReduceNumberOfSpecials = ~0;
    auto& own = rook.attacks.info_attacks.list_specialLevel1;
    own = {1};
    specials.m_loadedSpecialsIDs = {0};
    EXPECT_EQ(rook.specials.GetSpecial1ID(), 1);
    own = {1, 1};
    EXPECT_EQ(rook.specials.GetSpecial1ID(), 0);
    specials.m_loadedSpecialsIDs.clear();
    EXPECT_EQ(rook.specials.GetSpecial1ID(), 1);
    own.clear();
    EXPECT_EQ(rook.specials.GetSpecial1ID(), -1);
}

TEST_F(Specials, PicturesAreReadAhead) {
    Content::AddTemplate("Test/Blaze", R"({"components": {"Sprite": {"collection": "sprites/effects"}}})");
    specials.m_animatorPath = {"", "Test/Blaze"};
    for (int id : {-1, 0, 1, 1, 7}) specials.CacheSpecialAnimatorFromID(id, true);
    EXPECT_EQ(specials.m_loadedSpecialsIDs, std::vector{1});
    while (specials.GetSpecialAnimatorFromID(1).empty()) street.Step();
    EXPECT_EQ(specials.GetSpecialAnimatorFromID(1), "Test/Blaze");
    EXPECT_EQ(specials.GetSpecialAnimatorFromID(0), "");

    specials.m_animatorPath = {"Test/Blaze", "Test/Blaze", "Test/Blaze"};
    specials.m_loadedSpecialsIDs.clear();
    rook.SetEnabled(false);
    rook.SetEnabled(true);
    EXPECT_EQ(specials.m_loadedSpecialsIDs, (std::vector{0, 1})) << "those that he has";
}

TEST(SharedSpecials, TheMasterGrantsAGuestsSuper) {
    SharedStreet street;
    AddSpecials();
    auto rook = street.Add({100, 50}), guest = street.AddForSecondPlayer({200, 50});
    for (auto* fighter : {&rook.own, &guest.own}) {
        fighter->attacks.info_attacks.list_specialLevel2 = {0};
        fighter->specials.SpecialScreen();
    }
    EXPECT_TRUE(rook.own.IsIn(SPECIAL_START) && guest.own.IsIn(IDLE));
    street.Step(3);
    EXPECT_TRUE(rook.copy.IsIn(SPECIAL_START) && guest.own.IsIn(IDLE)) << "the second one is refused";
    street.WaitUntil([&] { return rook.own.IsIn(IDLE) && rook.copy.IsIn(IDLE); });
    guest.own.specials.SpecialScreen();
    street.Step(4);
    EXPECT_TRUE(guest.own.IsIn(SPECIAL_START) && guest.copy.IsIn(SPECIAL_START));
    street.WaitUntil([&] { return guest.own.IsIn(IDLE); });
    street.Wait(0.3f);
    EXPECT_EQ(guest.own.f_currentSpecial, 20);
    EXPECT_EQ(guest.copy.f_currentSpecial, 20);
}

TEST(SharedSpecials, WhatOneReadsAheadHisFriendHasTooHoweverLateHeComes) {
    SharedStreet street;
    RegisterTypes<Sprite>();
    Content::AddTemplate("Test/Blaze", R"({"components": {"Sprite": {"collection": "sprites/effects"}}})");
    Content::AddTemplate("Test/Specials", R"({"components": {"NetView": {}, "SpecialContent": {
      "m_animatorPath": ["Test/Blaze", "Test/Blaze", "Test/Blaze"]}}})");
    auto& own = *Rooms::Spawn("Test/Specials", {})->Get<SpecialContent>();
    own.CacheSpecialAnimatorFromID(2, /*sendRPC=*/true);
    SpecialContent::Instance = nullptr;  // each machine has its own
    Rooms::Deliver();
    auto& copy = *street.machines.CopyOf(*own.Get<NetView>())->Get<SpecialContent>();
    copy.SetEnabled(false);  // it starts there
    street.Step(2);
    copy.m_loadedSpecialsIDs.clear();
    street.machines.second.Do([&] { copy.Started(); });
    street.Step(2);
    EXPECT_EQ(copy.m_loadedSpecialsIDs, std::vector{2});
    own.CacheSpecialAnimatorFromID(0, /*sendRPC=*/true);
    street.Step(2);
    EXPECT_EQ(copy.m_loadedSpecialsIDs, (std::vector{2, 0}));
}
