#include "core/PlayerAnimation.h"
#include "items/ItemContainer.h"
#include "items/ItemWeapon.h"
#include "tests/support/Playground.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::GRAB, PLAYER_STATE::CAPTURED, PLAYER_STATE::GET_ITEM,
    PLAYER_STATE::STUN;
using enum INPUT_TYPE;

namespace {
struct Grabs : testing::Test {
    Playground street;
    NormalPlayerController& player = street.AddFighter({100, 50});
    NormalPlayerController& enemy = street.AddEnemy({140, 50});

    void WalkIntoEnemy() {
        street.Hold(player, RIGHT);
        street.WaitUntil([&] { return player.IsIn(GRAB); });
        street.LetGo(player, RIGHT);
        street.Step();
    }
    void PressWith(INPUT_TYPE direction, INPUT_TYPE button) {
        street.Hold(player, direction);
        street.Press(player, button);
        street.LetGo(player, direction);
    }
    void ExpectFree() {
        EXPECT_FALSE(player.IsIn(GRAB));
        EXPECT_FALSE(enemy.IsIn(CAPTURED));
        EXPECT_FALSE(player.controller_playerCapturedByMe);
        EXPECT_FALSE(enemy.controller_playerWhoCapturedMe);
    }
};
}  // namespace

TEST_F(Grabs, WalkingIntoSomebodyTakesHold) {
    WalkIntoEnemy();
    EXPECT_TRUE(enemy.IsIn(CAPTURED));
    EXPECT_TRUE(player.grabs.b_frontGrab);
    EXPECT_NEAR(enemy.GetTransformPosition().x, player.GetTransformPosition().x + 20, 0.1f);
    EXPECT_NEAR(street.WaitUntil([&] { return !player.IsIn(GRAB); }), 2, 0.05f);
    ExpectFree();
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    EXPECT_EQ(enemy.GetTransformPosition().y, 50);
}

TEST_F(Grabs, BlowsProlongAHoldUntilTheLastKnocksOut) {
    WalkIntoEnemy();
    for (int i = 1; i <= 3; ++i) {
        street.Press(player, PUNCH);
        street.Wait(0.5f);
        EXPECT_TRUE(enemy.IsIn(CAPTURED));
        EXPECT_EQ(enemy.f_currentLife, 100 - 5 * i);
        EXPECT_GT(player.grabs.f_currentTimeToBreakGrab, 1.5f);
    }
    street.Press(player, PUNCH);
    street.WaitUntil([&] { return enemy.IsIn(STUN); });
    EXPECT_EQ(enemy.f_currentLife, 75);
    ExpectFree();
}

TEST_F(Grabs, WithoutAFinisherTheCommonBlowGoesOn) {
    player.attacks.info_attacks.attackInfo_grabFinisherAttack->b_attackEnabled = false;
    WalkIntoEnemy();
    for (int i = 1; i <= 4; ++i) {
        street.Press(player, PUNCH);
        street.Wait(0.5f);
    }
    EXPECT_EQ(enemy.f_currentLife, 80);
    EXPECT_TRUE(enemy.IsIn(CAPTURED));
}

TEST_F(Grabs, AThrowSendsTheHeldOneIntoTheOthers) {
    auto& other = street.AddEnemy({190, 50});
    WalkIntoEnemy();
    PressWith(RIGHT, PUNCH);
    EXPECT_TRUE(enemy.b_thrown);
    street.WaitUntil([&] { return enemy.IsIn(STUN); });
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_EQ(enemy.f_currentLife, 90);
    EXPECT_EQ(other.f_currentLife, 93);
    EXPECT_TRUE(player.IsIn(IDLE));
    ExpectFree();
}

TEST_F(Grabs, BackIsABackThrowAndFromBehindItIsASuplex) {
    for (bool fromBehind : {false, true}) {
        enemy.ResetPlayer({140, 50}, 0, false, 0, true);
        enemy.b_right = fromBehind;
        player.SetTransformPosition({100, 50});
        player.b_right = true;
        WalkIntoEnemy();
        EXPECT_EQ(player.grabs.b_frontGrab, !fromBehind);
        PressWith(LEFT, PUNCH);
        EXPECT_EQ(player.attackInfo_currentAttack,
                  fromBehind ? player.attacks.info_attacks.attackInfo_grabSuplexThrow
                             : player.attacks.info_attacks.attackInfo_grabBackThrow);
        street.Wait(4);
    }
}

TEST_F(Grabs, RightAndLeftByTurnsSetFree) {
    WalkIntoEnemy();
    for (auto [button, moves] :
         {std::pair{LEFT, 0}, {RIGHT, 1}, {RIGHT, 1}, {LEFT, 2}, {RIGHT, 3}, {LEFT, 4}, {RIGHT, 5}}) {
        street.Press(enemy, button);
        EXPECT_EQ(enemy.grabs.i_currentMovesToBreakCapture, moves);
    }
    street.Press(enemy, LEFT);
    ExpectFree();
}

TEST_F(Grabs, WhoNeedsNoStrugglingIsNeverHeld) {
    enemy.grabs.info_grabInfo.i_totalMovesToBreakCapture = 0;
    player.GrabPlayer(&enemy, true);
    ExpectFree();
}

TEST_F(Grabs, ABurstFreesButOnlyWhoCanPayForIt) {
    WalkIntoEnemy();
    for (float special : {10.f, 30.f}) {
        enemy.f_currentSpecial = special;
        street.Press(enemy, SPECIAL);
        EXPECT_EQ(enemy.IsIn(CAPTURED), special < 25);
    }
    ExpectFree();
    EXPECT_EQ(enemy.GetTransformPosition().y, 50);
}

namespace {
struct Items : Grabs {
    template<class T>
    T& Lay(Vector2 place) {
        SceneObject& object = World::Create("item");
        object.SetPosition(place);
        T& item = object.Add<T>();
        item.b_itemInScene = true;
        SceneObject& box = World::Create("box", &object);
        box.SetLayer("Combat_Colliders");
        auto& touched = box.Add<TriggerBox>();
        touched.size = {10, 10};
        auto& info = box.Add<ItemColliderInfo>();
        info.item_myItem = &item;
        info.collider_boxCollider = &touched;
        street.Step(3);
        return item;
    }
    ItemWeapon& LayKnife() {
        auto& knife = Lay<ItemWeapon>({100, 50});
        knife.enum_weaponType = WEAPON_TYPE::KNIFE;
        knife.f_weaponLife = 10;
        knife.i_dropQtd = 3;
        knife.Created();
        return knife;
    }
};
}  // namespace

TEST_F(Items, FoodHealsAndIsWorthPointsToTheHealthy) {
    for (auto [life, then, points] : {std::tuple{50.f, 80.f, 0}, {90.f, 100.f, 0}, {100.f, 100.f, 300}}) {
        auto& food = Lay<ItemResources>({100, 50});
        food.f_life = 30, food.f_special = 20, food.i_points = 300;
        int earned = 0;
        player.POINTS.Add(player, [&](int more) { earned += more; });
        player.f_currentLife = life;
        player.f_currentSpecial = 50;
        Ref<Item> meal = &food;
        street.Press(player, PUNCH);
        EXPECT_TRUE(player.IsIn(GET_ITEM));
        street.Wait(1);
        EXPECT_FALSE(meal);
        EXPECT_EQ(player.f_currentLife, then);
        EXPECT_EQ(player.f_currentSpecial, 70);
        EXPECT_EQ(earned, points);
        player.POINTS.Clear();
    }
}

TEST_F(Items, AWeaponIsSwungThrownAndDropped) {
    auto& knife = LayKnife();
    auto pickUp = [&] {
        street.Press(player, PUNCH);
        street.WaitUntil([&] { return player.IsIn(IDLE); });
        EXPECT_EQ(player.items.weapon_curretWeapon, &knife);
    };
    pickUp();
    street.Press(player, PUNCH);
    EXPECT_TRUE(player.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("knife_punch"));
    street.Wait(0.5f);

    player.ReceiveHit(nullptr, nullptr, &enemy, enemy.attacks.info_attacks.attackInfo_commonPunch, {140, 50},
                      false, true);
    EXPECT_FALSE(player.items.weapon_curretWeapon);
    EXPECT_FALSE(knife.controller_myOwner);
}

TEST_F(Items, ABrokenWeaponIsLeftAlone) {
    auto& knife = LayKnife();
    knife.ConfirmHit(10, false, {});
    street.Press(player, PUNCH);
    street.Wait(1);
    EXPECT_FALSE(player.items.weapon_curretWeapon);
}
