/*
 * Puts a fighter into states and situations and checks what is seen of it: the clips on its body
 * and on the element layer over it, their colour, order and direction, its boxes and its shadow. A
 * test enters a state through Be, which refreshes the picture without letting time pass, or lets
 * the playground run with Step and Wait. It then reads the result through Clip and Boxes. Where
 * the fighter's own logic would lead it out of the state under test, b_stopUpdateProcessor holds
 * that logic still while the clips go on. Several tests bring a small sheet of their own, so that
 * the number of steps and the speed of each clip are known.
 */
#include "core/animation/ClipCues.h"
#include "core/animation/NormalPlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/loop/Loop.h"
#include "items/ItemWeapon.h"
#include "stage/session/GameState.h"
#include "tests/support/Playground.h"

using enum PLAYER_STATE;

namespace {
struct Looks : testing::Test {
    // This has to stay the first member: the references below are initialised in the order of
    // declaration, each from the one before it.
    Playground street;
    NormalPlayerController& fighter = street.AddFighter({100, 50});
    PlayerAnimation& look = *fighter.animation_playerAnimation;
    SpriteAnimator& body = *look.animator_sprAnimatorBase;
    SpriteAnimator& effect = *look.animator_sprAnimatorElement;

    // Builds the effect clips by name. They share a single frame, because the tests ask which clip
    // is shown and not what it looks like. Two steps at 10 a second make each clip 0.2 s long.
    Looks() {
        Sheet sheet;
        // The box of 44 by 40 is unlike the figure's 20 by 60, so a test can tell whose box the
        // fighter has been given.
        sheet.frames.push_back({"effect", 0, 0, 0, 0, 0, 0, 0, {{"C_BODY", 0, 20, 44, 40, 0}}});
        for (const char* name :
             {"Ice_Hit", "Ice_Stun", "Ice_Break", "Shock_Hit", "Shock_Stun", "Burn_Hit", "Burn_Stun",
              "Mumified_Hit", "Mumified_Stun", "Stone_Stun", "Stone_Break", "Wind_Stun", "Akuma_Effect_1",
              "Akuma_Effect_2", "Akuma_Effect_3", "Akuma_Eye"}) {
            // Stun clips loop because a flight has no fixed length. The others play once and reach
            // an end, which the tests on melting and on Ice_Hit rely on.
            const bool goesOn = std::string_view(name).ends_with("Stun");
            sheet.clips.push_back({name,
                                   10,
                                   goesOn ? SheetClip::Wrap::Loop : SheetClip::Wrap::Once,
                                   0,
                                   {{0, "", 0, 0}, {0, "", 0, 0}}});
        }
        effect.collection = std::make_shared<SpriteCollection>("effects", std::move(sheet));
    }
    // Enters the state and updates the picture at once, so a clip can be checked at its first
    // step. The flag is set for the three states in which a fighter is hurt or down, and is read
    // back from the fighter after Enter.
    void Be(PLAYER_STATE state) {
        fighter.Enter(state);
        look.b_changeHitSprite = fighter.IsIn(RECEIVE_DAMAGE, STUN, DEAD_TIME);
        look.UpdateAnimation();
    }
    // A layer that is switched off gives an empty string. Joining both layers therefore tells what
    // is seen: "Ice_Hit" means that the body is hidden, "stunIce_Break" that shards lie over a
    // visible body.
    std::string Clip(SpriteAnimator& layer) {
        return layer.Host().IsActive() ? layer.CurrentClip()->name : "";
    }
    // Boxes on inactive objects are passed over, so an empty result means that none of this kind
    // is in use, not that none exists.
    std::vector<Vector2> Boxes(COLLIDER_TYPE kind) {
        std::vector<Vector2> sizes;
        for (auto& box : fighter.list_colliders)
            if (box->enum_colliderType == kind && box->Host().IsActive())
                sizes.push_back(box->collider_boxCollider->size);
        return sizes;
    }
};
}  // namespace

TEST_F(Looks, FollowTheState) {
    // The jump flags come before the state: the fighter is in WALK all the time, yet shows the
    // preparation until both are down.
    fighter.movement.b_prepareJumpState = true;
    Be(WALK);
    EXPECT_EQ(Clip(body), "jump_prepare");
    fighter.movement.b_prepareJumpState = false;
    fighter.movement.b_makeJump = true;
    Be(WALK);
    EXPECT_EQ(Clip(body), "jump_prepare") << "until it leaves the ground";
    fighter.movement.b_makeJump = false;
    fighter.b_inWalkBack = true;
    Be(WALK);
    EXPECT_EQ(Clip(body), "walk_back");
    // BY_HAND takes its clip from this field, while the other three ways of being captured have
    // clips of their own.
    fighter.info_animations.str_capturedByHand = "grab";
    for (auto [state, clip] : {std::pair{CAPTURED_STATE::NORMAL, "captured"},
                               {CAPTURED_STATE::HORIZONTAL, "captured_horizontal"},
                               {CAPTURED_STATE::BY_HAND, "grab"},
                               {CAPTURED_STATE::VERTICAL, "captured_vertical"}}) {
        fighter.enum_capturedState = state;
        Be(CAPTURED);
        EXPECT_EQ(Clip(body), clip);
    }
    // This state leaves the clip alone, so the last one of the loop above is still there. The
    // expected name depends on VERTICAL being last in that list.
    Be(SPECIAL_START);
    EXPECT_EQ(Clip(body), "captured_vertical") << "others started its clip";
}

TEST_F(Looks, TellEachStoryFromItsBeginningToItsEnd) {
    auto& enemy = street.AddEnemy({300, 50});
    // Damage of 1 hurts and 200 kills. The upward speed decides between toppling on the ground and
    // flying.
    const auto strike = [&](float damage, bool fells, float up) {
        AttackConfigurations blow;
        blow.f_damage = damage, blow.b_forceStun = fells, blow.f_enemyVerticalSpeed = up;
        fighter.ReceiveHit(nullptr, nullptr, &enemy, AttackInfo::Of(blow), {200, 50},
                           /*forceHitSuccess=*/false, /*blockRPC=*/false);
    };
    auto& knife = World::Create("knife").Add<ItemWeapon>();
    knife.enum_weaponType = WEAPON_TYPE::KNIFE;
    knife.SetEnabled(false);
    // The fighter and the weapon have to know each other, so both sides of the link are set.
    const auto arm = [&] {
        fighter.items.weapon_curretWeapon = &knife;
        knife.SetPlayerOwner(&fighter);
    };
    using enum INPUT_TYPE;
    // Each story is an action and the clips that follow from it. The lists begin with a space
    // because the loop puts one before each name.
    const struct {
        std::function<void()> begin;
        const char* clips;
    } stories[] = {
        {[&] { street.Press(fighter, JUMP); }, " jump_prepare jump jump_air ground_touch idle"},
        {[&] { street.Press(fighter, PUNCH); }, " punch_1 idle"},
        {[&] { strike(1, false, 0); }, " idle hurt_1 idle"},
        {[&] { strike(1, true, 0); }, " idle topple stun stun_recovery idle"},
        {[&] { strike(1, true, 150); }, " idle stun_air stun stun_recovery idle"},
        {[&] { strike(200, false, 0); }, " idle topple dead"},
        {[&] { strike(200, false, 150); }, " idle dead_air dead"},
        {[&] { fighter.Enter(GET_ITEM); }, " idle get_item get_item_return idle"},
        {[&] {
             fighter.Enter(GET_ITEM);
             // The knife comes into the hand 0.1 s after the fighter has bent down, so the clip
             // changes to the armed one in the middle of the move.
             fighter.CallLater(0.1f, [&] { arm(), fighter.items.b_authorizeCatchItem = true; });
         },
         " idle get_item knife_item_get_item knife_item_get_item_return knife_item_idle"},
        {[&] { arm(), fighter.Enter(GET_ITEM); },
         " idle knife_item_get_item knife_item_get_item_return knife_item_idle"},
        {[&] { fighter.GrabPlayer(&enemy, /*blockRpc=*/false); }, " idle grab idle"},
        {[&] { enemy.GrabPlayer(&fighter, /*blockRpc=*/false); }, " captured ground_touch idle"},
        {[&] { fighter.attacks.MakeBlock(), fighter.CallLater(1, [&] { fighter.attacks.CancelBlock(); }); },
         " idle block idle"},
        {[&] { arm(), street.Press(fighter, JUMP); },
         " jump_prepare knife_item_jump knife_item_jump_air ground_touch knife_item_idle"},
        {[&] {
             arm(), street.Press(fighter, RIGHT), street.Hold(fighter, RIGHT);
             fighter.CallLater(1, [&] { street.LetGo(fighter, RIGHT); });
         },
         " knife_item_walk knife_item_run knife_item_idle"},
    };
    fighter.info_animations.f_animatedStunChance = 0;
    // Longer than the 2.5 s for which a story is watched, so a beaten fighter is still lying there
    // at the end.
    fighter.hits.info_damage.f_deadTimeToDestroy = 9;
    for (const auto& [begin, clips] : stories) {
        // Each story starts from the same place with empty hands. The step afterwards lets the
        // reset show before the action begins.
        fighter.ResetPlayer({100, 50}, 0, false, 0, true);
        fighter.items.Forget();
        street.Step();
        begin();
        // Set again for each story, since 9 s would run out during the fourth one.
        enemy.hits.f_currentInvincibilityTime = 9;  // nobody takes hold of it by chance
        std::string shown;
        int stooping = 0;
        for (int frame = 0; frame < 150; ++frame) {
            const std::string clip = Clip(body);
            // A name is added when it differs from the last one. The space in the comparison
            // matters: without it "idle" would count as already seen after "knife_item_idle".
            if (!shown.ends_with(" " + clip)) shown += " " + clip;
            // Counts the frames spent in GET_ITEM. Bending down a second time for the same item
            // could leave the list of clips unchanged, but not this number.
            stooping += fighter.IsIn(GET_ITEM);
            street.Step();
        }
        EXPECT_EQ(shown, clips);
        EXPECT_LT(stooping, 20) << "once, also for what the hand closes around";
    }
}

TEST_F(Looks, GiveEachCommandOnceAlsoAfterTheFighterWasAway) {
    Sheet sheet;
    sheet.frames.push_back({"figure", 0, 0, 0, 0, 0, 0, 0, {}});
    // The command sits on the second step, which comes after 0.1 s, so the wait of 0.15 s below
    // passes it once.
    sheet.clips.push_back({"idle", 10, SheetClip::Wrap::Once, 0, {{0, "", 0, 0}, {0, "Shake", 0, 0}}});
    body.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    int shakes = 0;
    fighter.SHAKE_CAM.Add(fighter, [&] { ++shakes; });
    // Switching the fighter off and on must not add another listener. If one were left over from
    // each round, the count would run ahead of the rounds.
    for (int time = 1; time <= 3; ++time) {
        fighter.Host().SetActive(false);
        fighter.Host().SetActive(true);
        body.Play("idle");
        street.Wait(0.15f);
        EXPECT_EQ(shakes, time);
    }
}

// At 60 steps a second each Step of the playground moves a clip on by one, so the numbers after
// the names can be counted by hand.
TEST_F(Looks, LeadFromAStanceIntoAWalkAndBack) {
    Sheet sheet;
    sheet.frames.push_back({"figure", 0, 0, 0, 0, 0, 0, 0, {}});
    const SheetClip::Step step{0, "", 0, 0};
    using enum SheetClip::Wrap;
    for (auto [name, wrap, steps] : {std::tuple{"idle", Loop, 2},
                                     {"walk", Loop, 8},
                                     {"run", Loop, 8},
                                     {"walk_start", Once, 2},
                                     {"walk_end", Once, 3},
                                     {"walk_jump", Once, 2},
                                     {"punch", Once, 2}})
        sheet.clips.push_back({name, 60, wrap, 0, std::vector(size_t(steps), step)});
    body.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    fighter.b_stopUpdateProcessor = true;  // only what is shown goes on
    // Notes the clip and its step before time passes, so the first entry shows how the change of
    // state itself was answered.
    auto shown = [&](std::vector<PLAYER_STATE> states) {
        std::string clips;
        for (PLAYER_STATE state : states) {
            Be(state);
            clips += Clip(body) + std::to_string(body.CurrentStep()) + " ";
            street.Step();
        }
        return clips;
    };
    // The two steps of walk_start stand in for the first two of the walk, which is therefore
    // joined at step 2 and not at 0.
    EXPECT_EQ(shown({IDLE, WALK, WALK, WALK, WALK}), "idle0 walk_start0 walk_start1 walk2 walk3 ");
    EXPECT_EQ(shown({IDLE, IDLE, IDLE, IDLE}), "walk_end0 walk_end1 walk_end2 idle0 ")
        << "the other foot is ahead";
    EXPECT_EQ(shown({WALK, WALK, WALK, RUN, IDLE}), "walk_start0 walk_start1 walk2 run0 idle0 ");
    // Leaving the walk after step 3 began walk_end at 0; leaving it after step 7 begins it at 1.
    // The place within the walk chooses where its end is entered.
    body.Play("walk", 7);
    EXPECT_EQ(shown({WALK, IDLE, IDLE, IDLE}), "walk7 walk_end1 walk_end2 idle0 ");
    // The result isn't needed: this just brings the fighter into a walk, so that the punch is what
    // lies between it and the stance.
    shown({WALK, WALK, WALK});
    body.Play("punch");
    EXPECT_EQ(shown({IDLE}), "idle0 ") << "it doesn't come from a walk";
    shown({WALK, WALK, WALK});
    // A jump prepared out of a walk has its own lead-in, walk_jump, in place of jump_prepare.
    fighter.movement.b_prepareJumpState = true;
    EXPECT_EQ(shown({WALK, WALK}), "walk_jump0 walk_jump1 ");
}

TEST_F(Looks, DontRiseToTheirFeetWhenTheyAreThrownFromTheShoulder) {
    Sheet sheet;
    sheet.frames.push_back({"figure", 0, 0, 0, 0, 0, 0, 0, {}});
    const SheetClip::Step step{0, "", 0, 0};
    for (const char* name : {"idle", "captured"})
        sheet.clips.push_back({name, 10, SheetClip::Wrap::Loop, 0, {step}});
    for (const char* name : {"captured_horizontal", "stun_air"})  // four steps from the feet to the back
        sheet.clips.push_back({name, 10, SheetClip::Wrap::LoopSection, 4, std::vector(6, step)});
    body.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    body.Play("idle");
    // Both rounds end in the same stun in the air. The first comes from the feet and starts
    // stun_air at 0, the second from lying on a shoulder and starts it at 2, half way through the
    // four steps of falling over.
    for (bool isCarried : {false, true}) {
        fighter.b_stopUpdateProcessor = true;  // only what is shown goes on
        fighter.b_inAir = false;
        Be(IDLE);
        fighter.enum_capturedState = CAPTURED_STATE::HORIZONTAL;
        // At 10 steps a second, 0.45 s reach step 4, where the looping part begins, so the fighter
        // is lying flat by then.
        if (isCarried) Be(CAPTURED), street.Wait(0.45f), Be(CAPTURED);
        // It has to be in the air before the stun begins, because on the ground the fighter would
        // topple instead.
        fighter.b_inAir = true;
        Be(STUN);
        EXPECT_EQ(Clip(body) + std::to_string(body.CurrentStep()), isCarried ? "stun_air2" : "stun_air0");
    }
}

TEST_F(Looks, KeepALockedClipOnItsLastFrame) {
    look.PlayAnimation("dead", true, false);
    body.Play("dead", 2);
    fighter.b_stopUpdateProcessor = true;  // nothing else is shown
    street.Wait(0.2f);
    // With the second argument true, asking for the clip that is already shown leaves it at step
    // 2. With false, as below, the same request starts it again from 0.
    look.PlayAnimation("dead", true, false);
    EXPECT_EQ(body.CurrentStep(), 2);
    look.PlayAnimation("dead", false, false);
    EXPECT_EQ(body.CurrentStep(), 0);
    look.PauseAnimation(true);
    // A request made during a pause must not lift it.
    look.PlayAnimation("", false, true);
    EXPECT_TRUE(look.b_pausedAnimation);
    // Now the fighter's own logic runs again and would show idle, but for half a second the pause
    // holds the clip where it is.
    fighter.b_stopUpdateProcessor = false;
    street.Wait(0.5f);
    EXPECT_EQ(Clip(body) + std::to_string(body.CurrentStep()), "dead0") << "it stays so";
    look.PauseAnimation(false);
    street.Wait(0.1f);
    EXPECT_EQ(Clip(body), "idle");
}

TEST_F(Looks, DontEndAStateWhoseClipHasNotBeenSeen) {
    look.PlayAnimation("hurt_1", false, false);
    fighter.b_attackInAction = true;
    fighter.b_stopUpdateProcessor = true;
    street.Wait(0.5f);
    // The rest proves nothing unless hurt_1 has really ended. Its end must not be taken for the
    // end of the stun that begins before any clip of its own was shown.
    ASSERT_TRUE(body.HasCompleted());
    fighter.b_attackInAction = false;
    Be(STUN);
    EXPECT_TRUE(fighter.IsIn(STUN));
    EXPECT_EQ(Clip(body), "topple");
}

TEST_F(Looks, ToppleFromTheFeetButNotOutOfTheAir) {
    for (auto [state, lies] : {std::pair{STUN, "stun"}, {DEAD_TIME, "dead"}}) {
        // Both times are set because the loop covers both states. They outlast the waits, so
        // neither recovery nor removal gets in between.
        fighter.hits.f_currentTimeToRecoveryFromStun = fighter.hits.f_currentTimeToDeadDestroy = 9;
        Be(state);
        EXPECT_EQ(Clip(body), "topple");
        // Toppling ends between 0.25 s and 0.35 s, so these two waits look at it shortly before
        // and shortly after the change.
        street.Wait(0.25f);
        EXPECT_EQ(Clip(body), "topple");
        EXPECT_EQ(look.spr_base->color.a, 1) << "it flickers only where it lies";
        street.Wait(0.1f);
        EXPECT_EQ(Clip(body), lies);
        EXPECT_TRUE(fighter.IsIn(state));
        Be(IDLE);
        // Begun in the air and then landed, the same state goes straight to the lying clip, since
        // the fall has already been seen.
        fighter.b_inAir = true;
        Be(state);
        fighter.b_inAir = false;
        Be(state);
        EXPECT_EQ(Clip(body), lies);
        Be(IDLE);
    }
}

TEST_F(Looks, AreWhiteForThreeFramesWhenStruckAlsoIfTheGamePausesThen) {
    auto flashes = [&] { return look.spr_base->flash.a > 0; };
    fighter.hits.f_currentTimeToRecoveryFromDamage = 1;
    for (bool pauses : {false, true}) {
        Be(RECEIVE_DAMAGE);
        EXPECT_TRUE(flashes());
        // The flash has to count its frames even while the game is paused, or the fighter would
        // stay white for the whole pause. The flag is shared, so it is taken back after each
        // round.
        StageController::IsGamePaused = pauses;
        street.Step(2);
        EXPECT_TRUE(flashes());
        street.Step();
        EXPECT_FALSE(flashes());
        StageController::IsGamePaused = false;
    }
}

TEST_F(Looks, PutIceInPlaceOfTheBodyAndShardsOverIt) {
    fighter.hits.attackEffect_currentDamageType = ATTACK_EFFECT::ICE;
    // The second round shows that the element layer comes back after it was switched off and that
    // nothing of the first round sticks.
    for (int time = 1; time <= 2; ++time) {
        SCOPED_TRACE(time);
        fighter.hits.f_currentTimeToRecoveryFromDamage = 1;
        Be(RECEIVE_DAMAGE);
        EXPECT_EQ(Clip(body) + Clip(effect), "Ice_Hit");
        // Ice_Hit is over after 0.2 s but has to stay, because the body beneath it is hidden.
        street.Wait(0.5f);
        EXPECT_EQ(Clip(effect), "Ice_Hit") << "there would be nothing to see";
        fighter.b_inAir = true;
        Be(STUN);
        EXPECT_EQ(Clip(body) + Clip(effect), "Ice_Stun");
        fighter.b_inAir = false;
        Be(STUN);
        EXPECT_EQ(Clip(body) + Clip(effect), "stunIce_Break");
        // Keeps the stun from ending while the shards play. They last 0.2 s and have to be gone
        // after 0.25 s.
        fighter.hits.f_currentTimeToRecoveryFromStun = 9;
        street.Wait(0.25f);
        EXPECT_EQ(Clip(body) + Clip(effect), "stun") << "they have melted";
        Be(RECOVERY);
        EXPECT_EQ(Clip(body) + Clip(effect), "stun_recovery");
        Be(IDLE);
    }
    Be(STUN);
    EXPECT_EQ(Clip(body) + Clip(effect), "toppleIce_Break") << "from his feet";
}

TEST_F(Looks, FreezeIceInAPauseButNotWhatASuperDoesToThem) {
    fighter.hits.attackEffect_currentDamageType = ATTACK_EFFECT::ICE;
    fighter.hits.f_currentTimeToRecoveryFromDamage = 9;
    // While a super is on, the ice stands still unless the fighter is marked as struck by it. The
    // mark has to fall with the end of the super, or it would still hold during the next one.
    for (bool isStruckBySuper : {false, true}) {
        Be(RECEIVE_DAMAGE);
        StageController::SpecialInAction = true;
        look.b_specialIgnoreForEffect = isStruckBySuper;
        street.Step();
        EXPECT_EQ(effect.paused, !isStruckBySuper);
        StageController::SpecialInAction = false;
        street.Step();
        EXPECT_FALSE(effect.paused || look.b_specialIgnoreForEffect);
    }
}

TEST_F(Looks, ShowWhatASuperDoesToThemOverAllThatIsInTheStreet) {
    fighter.hits.attackEffect_currentDamageType = ATTACK_EFFECT::ICE;
    fighter.hits.f_currentTimeToRecoveryFromDamage = 9;
    // Shows ice again before it reads the layer, so the same call also tests that ice returns to
    // its old place after an effect that was drawn elsewhere.
    const auto layerOfIce = [&] {
        Be(RECEIVE_DAMAGE);
        EXPECT_EQ(Clip(effect), "Ice_Hit");
        return effect.GetSprite()->sortingLayer;
    };
    const std::string inTheStreet = layerOfIce();
    for (bool isTheStrikersEye : {true, false}) {
        isTheStrikersEye ? look.AkumaEye() : look.AkumaEffect();
        // Just the beginning of the name is compared, because three clips share Akuma_Effect and
        // any of them will do.
        EXPECT_TRUE(Clip(effect).starts_with(isTheStrikersEye ? "Akuma_Eye" : "Akuma_Effect"));
        EXPECT_NE(effect.GetSprite()->sortingLayer, inTheStreet);
        EXPECT_EQ(layerOfIce(), inTheStreet);
    }
}

TEST_F(Looks, ShowEachElementInItsOwnWay) {
    using enum ATTACK_EFFECT;
    fighter.hits.f_currentTimeToRecoveryFromDamage = 1;
    // Each row gives what is seen when hurt, in flight and after landing, body first and element
    // second. Ice takes the body's place until it breaks, stone does so in flight alone, and wind
    // lies over a body that stays visible.
    for (auto [element, hurt, flies, lies] : {std::tuple{NONE, "hurt_1", "stun_air", "stun"},
                                              {ICE, "Ice_Hit", "Ice_Stun", "stunIce_Break"},
                                              {THUNDER, "Shock_Hit", "Shock_Stun", "stun"},
                                              {BURN, "Burn_Hit", "Burn_Stun", "stun"},
                                              {MUMMY, "Mumified_Hit", "Mumified_Stun", "stun"},
                                              {STONE, "hurt_1", "Stone_Stun", "stunStone_Break"},
                                              {WIND, "hurt_1", "stun_airWind_Stun", "stun"}}) {
        fighter.hits.attackEffect_currentDamageType = element;
        fighter.b_inAir = false;
        Be(RECEIVE_DAMAGE);
        EXPECT_EQ(Clip(body) + Clip(effect), hurt);
        fighter.b_inAir = true;
        Be(STUN);
        EXPECT_EQ(Clip(body) + Clip(effect), flies);
        fighter.b_inAir = false;
        Be(STUN);
        EXPECT_EQ(Clip(body) + Clip(effect), lies);
        // Goes back to the stance, so that the next element doesn't start from a fighter who is
        // lying down.
        Be(IDLE);
    }
}

TEST_F(Looks, BlinkAfterAFall) {
    fighter.hits.f_currentInvincibilityTime = 0.5f;
    int changes = 0;
    float last = 1;
    // 27 steps are 0.45 s and stay within the half second. At one change every 0.05 s that makes
    // about 9, which the tolerance allows.
    for (int i = 0; i < 27; ++i) {
        street.Step();
        // The exchange stores the new value and hands back the old one, so each frame is compared
        // with the one before it.
        if (std::exchange(last, look.spr_base->color.a) != look.spr_base->color.a) ++changes;
    }
    EXPECT_NEAR(changes, 8, 1);                // every 0.05 s
    for (float time : {0.05f, 0.1f, 0.15f}) {  // some end while it can't be seen
        fighter.hits.f_currentInvincibilityTime = time;
        // Outlasts the longest of the three times, so the blinking is over in each case and the
        // fighter has to be visible.
        street.Wait(0.2f);
        EXPECT_EQ(look.spr_base->color.a, 1) << time;
    }
}

TEST_F(Looks, ShowAnotherPainWhileTheLastOneIsSeen) {
    fighter.info_animations.list_receiveDamageAnimations = {"hurt_1", "captured_hit_1"};
    fighter.hits.f_currentTimeToRecoveryFromDamage = 9;
    Be(RECEIVE_DAMAGE);
    // With two clips to choose from they have to alternate. A free choice between them would get
    // through all eight blows just once in 256 runs.
    for (int blow = 0; blow < 8; ++blow) {
        const std::string before = Clip(body);
        street.Step(3);
        Be(RECEIVE_DAMAGE);
        EXPECT_NE(Clip(body), before);
    }
}

TEST_F(Looks, AreSeenWhileASuperFillsTheScreen) {
    SceneObject& object = World::Create("shadow");
    look.shadow_Shadow = &object.Add<Shadow>();
    Sprite& shadow = object.Add<Sprite>();
    look.shadow_Shadow->spr_shadow = &shadow;
    look.color_shadow.a = 0.5f;
    fighter.hits.f_currentInvincibilityTime = 1;
    street.WaitUntil([&] { return look.spr_base->color.a == 0; });
    EXPECT_EQ(shadow.color.a, 0);
    StageController::SpecialInAction = true;
    // Two frames are shorter than the 0.05 s for which a blink hides the fighter, so it is the
    // super that brings it back. The shadow returns to its own 0.5, not to full strength.
    street.Step(2);
    EXPECT_EQ(look.spr_base->color.a, 1);
    EXPECT_EQ(shadow.color.a, 0.5f);
}

TEST_F(Looks, DontBlinkInACutscene) {
    fighter.hits.f_currentInvincibilityTime = 1;
    street.WaitUntil([&] { return look.spr_base->color.a == 0; });
    GameState::IsInEvent = true;
    // A third of a second would hold several blinks, and invincibility is still running, so it is
    // the cutscene that keeps the fighter visible from the first frame on.
    for (int i = 0; i < 20; ++i) {
        street.Step();
        EXPECT_EQ(look.spr_base->color.a, 1);
    }
    GameState::IsInEvent = false;
}

TEST_F(Looks, BlinkFromPictureToPictureWhenBeatenAlsoOnASlowMonitor) {
    fighter.f_currentLife = 0;
    street.WaitUntil([&] {
        // Beaten fighters first fly in the same state, so being on the ground is part of the
        // condition.
        const bool lies = fighter.IsIn(DEAD_TIME) && !fighter.b_inAir;
        EXPECT_TRUE(lies || look.spr_base->color.a == 1) << "not while it flies";
        return lies;
    });
    // At 30 pictures a second each one covers two frames of 1/60 s. If the colour changed in both,
    // every picture would look the same and no blinking would be seen.
    for (float pictures : {60.f, 50.f, 30.f, 20.f}) {
        // This first picture at the new rate isn't checked; the comparison starts from it.
        Loop::Advance(1 / pictures);
        for (int i = 0; i < 5; ++i) {
            const float before = look.spr_base->color.a;
            Loop::Advance(1 / pictures);
            EXPECT_NE(look.spr_base->color.a, before) << pictures;
        }
    }
}

TEST_F(Looks, WarnOfAMoveForAsLongAsItGoesOn) {
    SceneObject& sign = World::Create("sign");
    sign.Add<Sprite>();
    auto& picture = sign.Add<SpriteAnimator>();
    picture.collection = effect.collection;
    sign.SetActive(false);
    auto& cues = fighter.Host().Add<ClipCues>();
    cues.body = &body;
    ClipCues::Cue& warning = cues.cues.emplace_back();
    // Wind_Stun loops and would never end by itself, so it takes the change from punch_1 to hurt_1
    // to switch the sign off.
    warning.command = "Warn", warning.effect = &picture, warning.clip = "Wind_Stun";
    warning.endsWithMove = true;
    fighter.b_stopUpdateProcessor = true;  // only what is shown goes on
    body.Play("punch_1");
    ClipCues::Play(fighter, "Warn");
    street.Step(3);
    EXPECT_TRUE(sign.IsActive());
    body.Play("hurt_1");
    street.Step();
    EXPECT_FALSE(sign.IsActive());
}

TEST_F(Looks, PutWhoeverStandsNearerInFront) {
    auto& nearer = street.AddFighter({100, 30});
    street.Step();
    EXPECT_GT(nearer.animation_playerAnimation->spr_base->order, look.spr_base->order);
    // Whoever has the lower y stands nearer and gets the higher order. The element is four above
    // its own body, so it is drawn over it.
    EXPECT_EQ(look.spr_base->order, -225);
    EXPECT_EQ(look.spr_element->order, -221);
    street.Press(nearer, INPUT_TYPE::JUMP);
    // By now the one in front is higher on the screen than the one behind at y 50. The order has
    // to follow the place on the ground, or the jumper would slip behind.
    street.WaitUntil([&] { return nearer.GetTransformPosition().y > 60; });
    EXPECT_GT(nearer.animation_playerAnimation->spr_base->order, look.spr_base->order) << "in a jump too";
}

TEST_F(Looks, TurnWithTheFighter) {
    for (bool looksRight : {false, true}) {
        fighter.b_right = looksRight;
        street.Step();
        for (const SpriteAnimator* layer : {&body, &effect})
            EXPECT_EQ(layer->Host().IsTurned(), !looksRight) << layer->Host().Name();
    }
}

TEST_F(Looks, GiveTheFighterItsBoxes) {
    street.Step(2);
    EXPECT_EQ(Boxes(COLLIDER_TYPE::BODY), (std::vector{Vector2{20, 60}}));
    EXPECT_TRUE(Boxes(COLLIDER_TYPE::HIT).empty());
    fighter.b_attackInAction = true;
    look.PlayAnimation("punch_1", false, false);
    // The box for hitting belongs to step 1 of the punch, so the clip is put there before the
    // colliders are fitted to it.
    body.Play("punch_1", 1);
    fighter.AdjustCollidersAndPivos();
    EXPECT_EQ(Boxes(COLLIDER_TYPE::HIT), (std::vector{Vector2{20, 10}}));
    EXPECT_TRUE(Boxes(COLLIDER_TYPE::GRAB_AREA).empty());

    // The effect's frame has no box for hitting, so the one of the punch has to go when ice
    // replaces the body.
    look.PlayAnimation("Ice_Stun", false, false);
    fighter.AdjustCollidersAndPivos();
    EXPECT_EQ(Boxes(COLLIDER_TYPE::BODY), (std::vector{Vector2{44, 40}})) << "of the block of ice";
    EXPECT_TRUE(Boxes(COLLIDER_TYPE::HIT).empty());
}

TEST_F(Looks, PlaceTheGrabPointAhead) {
    look.PlayAnimation("grab", false, false);
    fighter.AdjustCollidersAndPivos();
    // The point lies 20 ahead of the fighter at x 100: at 120 when it looks right and at 80 when
    // it looks left. After a turn the object waits for the next frame of the clip, while FindPoint
    // gives the mirrored place at once.
    EXPECT_EQ(Vector2(fighter.go_grabPivo->Position()), (Vector2{120, 50}));
    fighter.b_right = false;
    fighter.AdjustCollidersAndPivos();
    EXPECT_EQ(fighter.go_grabPivo->Position().x, 120) << "until the next frame of the clip";
    Vector2 place;
    ASSERT_TRUE(fighter.boxes.FindPoint("P_GRAB", place));
    EXPECT_EQ(place, (Vector2{80, 50}));
}

TEST_F(Looks, ShrinkTheShadowWithTheHeight) {
    SceneObject& object = World::Create("shadow");
    auto& shadow = object.Add<Shadow>();
    shadow.dy_object = &fighter;
    shadow.spr_shadow = &object.Add<Sprite>();
    shadow.b_shouldUpdate = true;
    // The size falls from 1 to 0.2 over a height of 90, in steps and not smoothly. The values fit
    // 12 steps of 7.5 each: height 1 already costs one step, 1 - 0.8 / 12 = 0.9333, and 45 costs
    // six, which gives 0.6. Above 90 it stays at 0.2.
    for (auto [height, size] :
         {std::pair{0.f, 1.f}, {1.f, 0.9333f}, {45.f, 0.6f}, {90.f, 0.2f}, {200.f, 0.2f}}) {
        fighter.SetTransformPosition({100, 50 + height});
        shadow.UpdateShadow();
        EXPECT_NEAR(object.LocalScale().x, size, 0.001f) << height;
    }
    // The fighter is still 200 up here, so the shadow has to lie on the ground below it.
    EXPECT_EQ(Vector2(object.Position()), (Vector2{100, 50}));
    // The sideways part turns with the fighter, 104 or 96, while the upward part stays the same.
    shadow.v2_displacement = {4, 2};
    for (bool looksRight : {true, false}) {
        fighter.b_right = looksRight;
        shadow.UpdateShadow();
        EXPECT_EQ(Vector2(object.Position()), (Vector2{looksRight ? 104.f : 96.f, 52}));
    }
    // Without steps there is nothing to divide by, and the shadow keeps its full size even at this
    // height.
    shadow.i_steps = 0;
    shadow.UpdateShadow();
    EXPECT_EQ(object.LocalScale().x, 1);
}
