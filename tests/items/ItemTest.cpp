#include <set>

#include "core/animation/Shadow.h"
#include "engine/sprite/SpriteAnimator.h"
#include "items/ItemNewStage.h"
#include "items/ItemResources.h"
#include "stage/session/GameState.h"
#include "stage/waves/Wave.h"
#include "tests/items/StreetWithItems.h"
#include "tests/support/SharedStreet.h"

using enum INPUT_TYPE;
using PLAYER_STATE::GET_ITEM;

struct Items : testing::Test {
    StreetWithItems street;
    NormalPlayerController& player = street.AddFighter({100, 50});

    bool Takes(Item& item) {
        const Ref<Item> taken = &item;
        street.Press(player, PUNCH);
        street.Wait(1);
        return !taken;
    }
};

TEST_F(Items, FoodHealsAndIsWorthPointsToTheHealthy) {
    int earned = 0;
    player.POINTS.Add(player, [&](int more) { earned += more; });
    player.f_maxSpecial = 60;
    for (auto [life, then, points] : {std::tuple{50.f, 80.f, 0}, {90.f, 100.f, 0}, {100.f, 100.f, 300}}) {
        auto& food = street.Add<ItemResources>("Food", {100, 50});
        player.f_currentLife = life;
        player.f_currentSpecial = life / 2;
        earned = 0;
        EXPECT_TRUE(Takes(food));
        EXPECT_EQ(player.f_currentLife, then);
        EXPECT_EQ(player.f_currentSpecial, life == 50 ? 45 : 60) << "no fuller than full";
        EXPECT_EQ(earned, points);
    }
}

TEST_F(Items, WhatFallsComesDownWhereItShould) {
    auto& food = street.AddHidden<ItemResources>("Food", {0, 0});
    EXPECT_FALSE(Takes(food));
    food.DropItem({100, 80}, {100, 50}, true, false);
    street.Step();
    EXPECT_FALSE(player.items.item_inBase) << "out of reach in the air";
    food.DropItem({300, 80}, {300, 50}, true, false);
    EXPECT_EQ(food.GetTransformPosition().x, 100) << "it falls already";
    // Up for 0.2 s and 10 units, then down 40.
    EXPECT_NEAR(street.WaitUntil([&] {
        EXPECT_FALSE(player.items.item_inBase);
        EXPECT_EQ(Vector2(food.shadow_shadow->Position()), Vector2(100, 50));
        return !food.b_inAir;
    }),
                0.2f + 0.4f, 0.05f);
    EXPECT_EQ(food.GetTransformPosition(), Vector2(100, 50));
    street.WaitUntil([&] { return bool(player.items.item_inBase); });
    EXPECT_TRUE(Takes(food));
}

TEST_F(Items, NothingFallsOnInAPause) {
    for (const char* name : {"Food", "Knife"}) {
        auto& thing = street.AddHidden<Item>(name, {0, 0});
        thing.DropItem({200, 80}, {200, 50}, true, false);
        street.Step(3);
        const Vector2 place = thing.GetTransformPosition();
        StageController::IsGamePaused = true;
        street.Wait(1);
        EXPECT_EQ(thing.GetTransformPosition(), place) << name;
        StageController::IsGamePaused = false;
        street.WaitUntil([&] { return !thing.b_inAir; });
    }
}

TEST_F(Items, AThingThatComesBackCanBeTouchedAgain) {
    auto& food = street.Add<ItemResources>("Food", {100, 50});
    EXPECT_TRUE(player.items.item_inBase);
    food.SetItemInScene(false);
    street.Step(3);
    EXPECT_FALSE(player.items.item_inBase);
    food.SetItemInScene(true);
    street.Step(3);
    EXPECT_TRUE(player.items.item_inBase);
}

TEST_F(Items, OfTwoSideBySideEachHasItsTurn) {
    auto &left = street.Add<ItemResources>("Food", {90, 50}),
         &right = street.Add<ItemResources>("Food", {110, 50});
    const Ref<Item> apple = &left, pear = &right, first = player.items.item_inBase;
    EXPECT_TRUE(first);
    street.Press(player, PUNCH);
    street.WaitUntil([&] { return player.IsIn(PLAYER_STATE::IDLE); });
    EXPECT_FALSE(first);
    EXPECT_NE(bool(apple), bool(pear));
    street.Step(2);
    EXPECT_TRUE(player.items.item_inBase);
    street.Press(player, PUNCH);
    street.Wait(1);
    EXPECT_FALSE(apple || pear);
}

TEST_F(Items, ThePictureComesToTheHandAndGoesBackWhenSomebodyElseIsQuicker) {
    for (float side : {1.f, -1.f}) {
        player.b_right = side > 0;
        auto& food = street.Add<ItemResources>("Food", {100 + 16 * side, 50});
        const SceneObject& picture = food.sprAnim_animator->Host();
        street.Press(player, PUNCH);
        food.b_blockUse = true;
        street.Wait(0.25f);
        EXPECT_NEAR(picture.Position().x, 100 + 10 * side, 0.5f);
        EXPECT_EQ(food.GetTransformPosition().x, 100 + 16 * side);
        street.Wait(1);
        EXPECT_NEAR(picture.Position().x, 100 + 16 * side, 0.1f);
        World::Destroy(food.Host());
    }
}

TEST_F(Items, WhatTheFootLeavesIsForgottenAndNothingElse) {
    auto &near = street.Add<ItemResources>("Food", {110, 50}),
         &far = street.Add<ItemResources>("Food", {128, 50});
    EXPECT_EQ(player.items.item_inBase, &near);
    street.Hold(player, RIGHT);
    street.WaitUntil([&] { return player.v2_groundReference.x > 130; });
    street.LetGo(player, RIGHT);
    street.Step(2);
    EXPECT_EQ(player.items.item_inBase, &far);
    street.Hold(player, RIGHT);
    street.WaitUntil([&] { return player.v2_groundReference.x > 170; });
    EXPECT_FALSE(player.items.item_inBase);
}

TEST_F(Items, EnemiesTakeWeaponsAlone) {
    auto& enemy = street.AddEnemy({300, 50});
    for (const char* name : {"Food", "Ticket", "Knife"}) {
        const bool isWeapon = name == std::string("Knife");
        const Ref<Item> thing = &street.Add<Item>(name, {300, 50});
        street.Press(enemy, PUNCH);
        EXPECT_EQ(enemy.IsIn(GET_ITEM), isWeapon) << name;
        street.Wait(0.8f);
        ASSERT_TRUE(thing) << name;
        EXPECT_EQ(thing->b_inUse, isWeapon) << name;
        if (!isWeapon) World::Destroy(thing->Host());
    }
}

TEST_F(Items, OutOfAWallItGoesOn) {
    street.AddWall({90, 40, 120, 60});
    street.Step(2);
    for (auto [right, x] : {std::pair{true, 120.1f}, {false, 89.9f}}) {
        auto& food = street.AddHidden<ItemResources>("Food", {0, 0});
        food.DropItem({100, 80}, {100, 50}, right, false);
        street.WaitUntil([&] { return !food.b_inAir; });
        EXPECT_NEAR(food.v2_groundReference.x, x, 0.01f);
    }
}

TEST_F(Items, ATicketWaitsAndBlinksAndIsGoneButNotInAFight) {
    Wave& fight = World::Create("Fight").Add<Wave>();
    const Ref<Item> boxed = &street.AddHidden<ItemNewStage>("Ticket", {300, 50});
    using enum Game_Difficulty;
    for (auto [difficulty, time] : {std::pair{OKKO, 4.f}, {NORMAL, 3.f}, {HARD, 1.f}, {ELITE, 0.5f}}) {
        GameState::currentDifficulty = difficulty;
        const Ref<Item> ticket = &street.Add<ItemNewStage>("Ticket", {300, 50});
        StageController::IsGamePaused = true;
        street.Wait(5);
        StageController::IsGamePaused = false;
        street.Stage().wave_currentWave = &fight;
        street.Wait(5);
        street.Stage().wave_currentWave = nullptr;
        street.Wait(time - 0.1f);
        const Sprite& picture = *ticket->sprAnim_animator->GetSprite();
        std::set<float> seen;  // how much of it
        for (int frame = 0; frame < 36; ++frame) {
            if (frame == 3) {
                EXPECT_EQ(seen, std::set{1.f}) << "not yet";
            }
            street.Step();
            seen.insert(picture.color.a);
        }
        EXPECT_EQ(seen, (std::set{0.f, 1.f})) << "it blinks";
        StageController::IsGamePaused = true;
        street.Wait(5);
        StageController::IsGamePaused = false;
        EXPECT_TRUE(ticket) << "a pause takes nothing away";
        street.WaitUntil([&] { return !ticket; });
    }
    EXPECT_TRUE(boxed) << "its time begins when the box breaks";
    GameState::currentDifficulty = NORMAL;
}

TEST_F(Items, ATicketCanBeCaughtInTheAir) {
    ITEM_TYPE got = ITEM_TYPE::NONE;
    player.GET_ITEM.Add(player, [&](NormalPlayerController&, ITEM_TYPE type) { got = type; });
    auto& ticket = street.AddHidden<ItemNewStage>("Ticket", {0, 0});
    ticket.str_dropAnimation = "floor";
    ticket.f_gravity = 20;
    ticket.DropItem({100, 52}, {100, 50}, true, {0, 0}, false);
    street.Step(2);
    EXPECT_TRUE(Takes(ticket));
    EXPECT_EQ(got, ITEM_TYPE::TRON);
}

TEST_F(Items, OnlineFoodGoesAlsoWhenItIsNotShared) {
    GameState::isOnline = true;
    for (bool isShared : {true, false}) {
        auto& food = street.Add<ItemResources>("Food", {100, 50});
        if (!isShared) food.pv_netView = nullptr;
        EXPECT_TRUE(Takes(food)) << isShared;
    }
}

TEST(SharedItems, FoodFallsOnBothMachines) {
    SharedStreet street;
    StreetWithItems::AddTemplates();
    for (const bool isThrownUp : {true, false}) {
        SceneObject* object = Rooms::Spawn("Test/FoodHidden", {100, 50});
        Rooms::Deliver();
        Item &here = *object->Get<Item>(),
             &there = *street.machines.CopyOf(*object->Get<NetView>())->Get<Item>();
        for (Item* each : {&here, &there}) StreetWithItems::Dress(each->Host());
        if (isThrownUp)
            here.DropItem({140, 60}, {140, 50}, true, {60, 200}, /*blockRPC=*/false);
        else
            here.DropItem({140, 90}, {140, 50}, true, /*blockRPC=*/false);
        street.Step(3);
        EXPECT_TRUE(there.b_inDrop && there.b_itemInScene) << isThrownUp;
        street.Wait(2);
        EXPECT_EQ(there.GetTransformPosition(), here.GetTransformPosition());
        EXPECT_EQ(here.GetTransformPosition().x > 150, isThrownUp);
    }
}

TEST(SharedItems, WhatAFriendEatsHealsHimAndIsGoneOnBothMachines) {
    SharedStreet street;
    StreetWithItems::AddTemplates();
    auto guest = street.AddForSecondPlayer({100, 50});
    SceneObject* object = Rooms::Spawn("Test/Food", {100, 50});
    Rooms::Deliver();
    const Ref<Item> here = object->Get<Item>(),
                    there = street.machines.CopyOf(*object->Get<NetView>())->Get<Item>();
    for (const Ref<Item>& each : {here, there}) StreetWithItems::Dress(each->Host());
    for (const bool isFelled : {true, false}) {
        for (NormalPlayerController* each : {&guest.own, &guest.copy}) {
            if (isFelled) each->Enter(PLAYER_STATE::STUN);
            each->hits.f_currentTimeToRecoveryFromStun = 5;
            each->b_inEvent = !isFelled;
        }
        street.Wait(0.2f);
        there->GiveTo(guest.own);
        street.Wait(0.3f);
        EXPECT_TRUE(here && there) << (isFelled ? "felled" : "held by a script") << " before he had it";
        for (NormalPlayerController* each : {&guest.own, &guest.copy}) {
            each->b_inEvent = false;
            each->FullReset();
        }
    }
    guest.own.f_currentLife = 50;
    street.Wait(0.2f);
    there->GiveTo(guest.own);
    street.Wait(0.3f);
    EXPECT_EQ(guest.own.f_currentLife, 80);
    EXPECT_EQ(guest.copy.f_currentLife, 80);
    EXPECT_FALSE(here || there);
}
