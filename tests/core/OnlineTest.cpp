// How copies of a fighter on another machine keep in step with it.
#include "core/animation/NormalPlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/sound/SoundSource.h"
#include "network/NetworkEventManager.h"
#include "stage/HitSparkContainer.h"
#include "tests/core/Crate.h"
#include "tests/support/SharedStreet.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::WALK, PLAYER_STATE::GRAB, PLAYER_STATE::CAPTURED, PLAYER_STATE::STUN,
    PLAYER_STATE::RECEIVE_DAMAGE, PLAYER_STATE::DEAD_TIME;
using enum INPUT_TYPE;

// Each Shared pair holds the fighter itself as own and its double on the other machine as copy.
// The tests act on own, let the street run so that the news can travel, and then look at copy.
// Where a second player takes part, his own stands on the machine where the first player's
// fighters are copies.
struct OnlineFighters : testing::Test {
    SharedStreet street;

    // Measures between the foot points, so a difference in jump height doesn't count.
    static float Gap(const SharedStreet::Shared& fighter) {
        return Distance(fighter.own.v2_groundReference, fighter.copy.v2_groundReference);
    }
};

TEST_F(OnlineFighters, ACopyWalksAlong) {
    auto rook = street.Add({100, 40});
    for (const std::vector<INPUT_TYPE>& way :
         std::vector<std::vector<INPUT_TYPE>>{{RIGHT, UP}, {LEFT, DOWN}, {RIGHT}, {LEFT}, {UP}, {DOWN}}) {
        SCOPED_TRACE(way[0]);
        for (INPUT_TYPE button : way) street.Hold(rook.own, button);
        float largestGap = 0, x = rook.copy.v2_groundReference.x;
        for (int frame = 0; frame < 60; ++frame) {
            street.Step();
            largestGap = std::max(largestGap, Gap(rook));
            const float step = rook.copy.v2_groundReference.x - x;
            // Only a way that begins with LEFT may lower x. For UP and DOWN x may stand still, but
            // a copy that overshoots and corrects itself would fail here.
            EXPECT_GE(way[0] == LEFT ? -step : step, 0) << "it never steps back";
            x += step;
        }
        // Walking covers 60 a second, so 12 is a lag of about 0.2 seconds.
        EXPECT_LT(largestGap, 12);
        EXPECT_TRUE(rook.copy.IsIn(WALK));
        for (INPUT_TYPE button : way) street.LetGo(rook.own, button);
        street.Wait(0.3f);
        // Once the owner stands, the copy must reach the very same point, not just come near it.
        // The next way starts from there, so a leftover error would show again.
        EXPECT_EQ(rook.copy.v2_groundReference, rook.own.v2_groundReference);
        EXPECT_TRUE(rook.copy.IsIn(IDLE));
    }
}

TEST_F(OnlineFighters, ACopyRunsAlong) {
    auto rook = street.Add({60, 40});
    street.Press(rook.own, RIGHT);
    street.Hold(rook.own, RIGHT);
    street.Wait(0.5f);
    EXPECT_TRUE(rook.own.IsIn(PLAYER_STATE::RUN));
    EXPECT_TRUE(rook.copy.IsIn(PLAYER_STATE::RUN));
    // At the running speed of 120 a second, 20 is about a sixth of a second behind.
    EXPECT_LT(Gap(rook), 20);
}

TEST_F(OnlineFighters, ACopyStoopsForWhatItsOwnerTakes) {
    auto rook = street.Add({100, 40});
    rook.own.Enter(PLAYER_STATE::GET_ITEM);
    EXPECT_LT(street.WaitUntil([&] { return rook.copy.IsIn(PLAYER_STATE::GET_ITEM); }), 0.2f);
    street.WaitUntil([&] { return rook.own.IsIn(IDLE) && rook.copy.IsIn(IDLE); });
}

TEST_F(OnlineFighters, ACopyJumpsAndLandsWhereItsOwnerDoes) {
    auto rook = street.Add({100, 40});
    street.Hold(rook.own, RIGHT);
    street.Press(rook.own, JUMP);
    street.WaitUntil([&] { return rook.copy.b_inAir; });
    float height = rook.copy.GetTransformPosition().y;
    street.WaitUntil([&] {
        // Stores the new height and hands back the one of the frame before. A jump leaves the
        // ground at 200 a second, about 3.3 a frame, so a change of 5 means the copy was set down
        // instead of falling.
        const float before = std::exchange(height, rook.copy.GetTransformPosition().y);
        EXPECT_LT(std::abs(height - before), 5) << "it drops out of the air";
        return !rook.copy.b_inAir && !rook.own.b_inAir;
    });
    street.LetGo(rook.own, RIGHT);
    street.Wait(0.4f);
    EXPECT_EQ(rook.copy.v2_groundReference, rook.own.v2_groundReference);
    EXPECT_EQ(rook.copy.GetTransformPosition(), rook.own.GetTransformPosition());
}

TEST_F(OnlineFighters, WhoComesBackDoesSoOnBothMachines) {
    auto rook = street.Add({100, 40});
    for (auto [invincibility, height] : {std::pair{2.f, 60.f}, {0.5f, 0.f}}) {
        // With blockRpc false the reset is also sent to the other machine. The second round comes
        // back on the ground and with a shorter invincibility, so values left over from the first
        // can't pass.
        rook.own.ResetPlayer({150, 50}, invincibility, /*stopUpdateProcessor=*/false, height,
                             /*blockRpc=*/false);
        EXPECT_EQ(rook.own.hits.f_currentInvincibilityTime, invincibility);
        street.Step();
        // The step that brings the news may already have used up a frame of the time, hence the
        // margin.
        EXPECT_NEAR(rook.copy.hits.f_currentInvincibilityTime, invincibility, 0.05f);
        EXPECT_NEAR(rook.copy.GetTransformPosition().y, 50 + height, 2);
        EXPECT_EQ(rook.copy.v2_groundReference, Vector2(150, 50));
        street.Wait(1);
    }
}

// All that a friend sees of a fighter, or that counts when his machine strikes it.
TEST_F(OnlineFighters, ACopyKnowsAllThatItsOwnerHas) {
    auto rook = street.Add({100, 40});
    NormalPlayerController& own = rook.own;
    own.f_currentLife = 70, own.f_currentStun = 20, own.f_currentSpecial = 30;
    own.attacks.info_attacks.list_blitzKick = own.attacks.info_attacks.list_blitzKickInCombo =
        rook.copy.attacks.info_attacks.list_blitzKick = rook.copy.attacks.info_attacks.list_blitzKickInCombo =
            own.attacks.info_attacks.list_blitzPunch;
    // The four levels all differ and are raised on own alone. They have to come out as 4321 on the
    // copy, so two that were swapped on the way would show.
    own.attacks.BlitzPunchLevelUp(4), own.attacks.BlitzKickLevelUp(3);
    own.attacks.ComboLevelUp(/*punchFinisher=*/1, 2), own.attacks.ComboLevelUp(/*punchFinisher=*/0, 1);
    // The hits must still be 7 after three waits of 0.2 seconds, so the time until they are
    // cleared is set well beyond that.
    own.attacks.i_hitCount = 7, own.attacks.f_currentTimeToClearHits = 9;
    own.movement.info_movimentation.v2_walkingSpeed = {70, 50};
    own.movement.info_movimentation.v2_runningSpeed = {130, 80};
    // Writes everything into one string, so that a single comparison covers it all and a failure
    // prints both sides in full.
    auto known = [](const NormalPlayerController& fighter) {
        const FighterAttacks& attacks = fighter.attacks;
        const PlayerMovimentationInfo& speeds = fighter.movement.info_movimentation;
        std::ostringstream all;
        all << fighter.f_currentLife << " " << fighter.f_currentStun << " " << fighter.f_currentSpecial
            << ", moves " << attacks.i_blitzPunchLevel << attacks.i_blitzKickLevel
            << attacks.i_comboPunchLevel << attacks.i_comboKickLevel << ", hits " << attacks.i_hitCount
            << ", speeds " << speeds.v2_walkingSpeed.x << " " << speeds.v2_walkingSpeed.y << " "
            << speeds.v2_runningSpeed.x << " " << speeds.v2_runningSpeed.y << ", looks " << fighter.b_right
            << ", back " << fighter.b_inWalkBack << ", friendly fire " << fighter.b_friendlyFire
            << ", spared " << fighter.hits.b_disableReceiveHit;
        return all.str();
    };
    // Over the three rounds each of the four flags is both true and false, so none can pass by
    // merely keeping its default.
    for (auto [looksRight, walksBack, strikesFriends, isSpared] :
         {std::tuple{true, false, true, false}, {false, true, false, false}, {true, true, false, true}}) {
        own.b_right = looksRight, own.b_inWalkBack = walksBack;
        own.b_friendlyFire = strikesFriends, own.hits.b_disableReceiveHit = isSpared;
        street.Wait(0.2f);
        EXPECT_EQ(known(rook.copy), known(own));
        // Equal strings alone would also pass if own had lost its values, so the start is checked
        // against fixed numbers.
        EXPECT_TRUE(known(own).starts_with("70 20 30, moves 4321, hits 7")) << known(own);
    }
}

TEST_F(OnlineFighters, OfTwoButtonsPressedAlmostTogetherACopyShowsTheBurstAlone) {
    auto rook = street.Add({100, 40});
    for (int apart : {1, 2, 3})
        for (auto [first, second] : {std::pair{JUMP, PUNCH}, {PUNCH, JUMP}}) {
            SCOPED_TRACE(testing::Message() << apart << " frames after " << first);
            // Refilled for every pair of buttons, since the burst has to be paid for.
            rook.own.f_currentSpecial = 100;
            street.Press(rook.own, first);
            // The first press takes a frame itself, so three frames apart means the press and two
            // more steps.
            street.Step(apart - 1);
            street.Press(rook.own, second);
            EXPECT_LT(street.WaitUntil([&] {
                // This runs in every frame that is polled, so even a single frame of the jump on
                // the copy fails the test.
                EXPECT_FALSE(rook.copy.b_inAir);
                const auto& attack = rook.copy.attackInfo_currentAttack;
                return attack && attack->enum_attackType == ATTACK_TYPE::SPECIAL_AREA;
            }),
                      0.12f);
            street.Wait(1);
        }
}

TEST_F(OnlineFighters, WhoCannotPayForAnotherBurstJumpsOnBothMachines) {
    auto rook = street.Add({100, 40});
    // Enough for one burst. Afterwards the rest is set to 0, so the same two buttons that would
    // make a burst have to end in a jump.
    rook.own.f_currentSpecial = 1;
    street.Press(rook.own, SPECIAL);
    street.Wait(1.5f);
    rook.own.f_currentSpecial = 0;
    street.Press(rook.own, JUMP);
    street.Press(rook.own, PUNCH);
    EXPECT_LT(street.WaitUntil([&] { return rook.own.b_inAir && rook.copy.b_inAir; }), 0.5f);
    street.Wait(1.5f);
    street.Press(rook.own, SPECIAL);
    // A burst that was refused must not begin late either, so both machines are watched for a
    // third of a second.
    for (int frame = 0; frame < 20; ++frame) {
        street.Step();
        EXPECT_FALSE(rook.own.b_attackInAction || rook.copy.b_attackInAction);
    }
}

TEST_F(OnlineFighters, ACopyLiesAsItsOwnerDoes) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({130, 50}, true);
    for (float chance : {0.f, 1.f}) {
        nip.own.info_animations.f_animatedStunChance = chance;
        // The copy gets the opposite chance, so a copy that drew for itself would show the wrong
        // clip: with 0 at home it would have 1 here and play stun_anim instead of stun.
        nip.copy.info_animations.f_animatedStunChance = 1 - chance;
        nip.own.ResetPlayer({130, 50}, 0, false, 0, /*blockRpc=*/false);
        street.Wait(0.3f);
        street.Press(rook.own, KICK);
        for (NormalPlayerController* each : {&nip.own, &nip.copy}) {
            const SpriteAnimator& body = *each->animation_playerAnimation->animator_sprAnimatorBase;
            street.WaitUntil([&] { return body.IsPlaying("stun") || body.IsPlaying("stun_anim"); });
            EXPECT_TRUE(body.IsPlaying(chance == 1 ? "stun_anim" : "stun"));
        }
        street.Wait(3);
    }
}

TEST_F(OnlineFighters, ABlowHurtsOnBothMachines) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({130, 50}, true);
    street.Press(rook.own, PUNCH);
    // Both must be true in the same frame: the copy is seen striking while the struck one is seen
    // hurt.
    street.WaitUntil([&] { return rook.copy.b_attackInAction && nip.copy.IsIn(RECEIVE_DAMAGE); });
    street.Wait(1);
    EXPECT_EQ(nip.own.f_currentLife, 90);
    // The copy loses the same 10 as its owner and loses it once, though it can both see the blow
    // and hear of it.
    EXPECT_EQ(nip.copy.f_currentLife, 90);
    EXPECT_EQ(nip.copy.v2_groundReference, nip.own.v2_groundReference);
    EXPECT_EQ(rook.copy.attacks.i_hitCount, 1);
}

TEST_F(OnlineFighters, ABlowSparksOnBothMachines) {
    HitSparkContainer& sparks = street.AddHitSparks(3);
    auto rook = street.Add({100, 50});
    for (INPUT_TYPE blow : {PUNCH, KICK}) {  // one that hurts, and one that fells
        auto nip = street.Add({130, 50}, true);
        // Moves the sparks of the round before out of the way, so that the count below finds new
        // ones only.
        for (auto& spark : sparks.list_sparks) spark->SetPosition({});
        street.Press(rook.own, blow);
        street.Wait(0.6f);
        const auto seen = std::ranges::count_if(
            sparks.list_sparks, [](auto& spark) { return std::abs(spark->Position().y - 90) < 1; });
        // One spark for each machine, both about 40 above the ground at y 50.
        EXPECT_EQ(seen, 2) << blow;
        World::Destroy(nip.own.Host()), World::Destroy(nip.copy.Host());
        street.Wait(1);
    }
}

TEST_F(OnlineFighters, ACopyTellsTheSameStoryAsItsOwner) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({140, 50}, true);
    // Hits the victim where he is at home and lets the news go out, so whatever the copy shows
    // comes from the message. Damage of 200 kills, fells forces a stun, and up throws him into the
    // air.
    const auto strike = [&](SharedStreet::Shared& victim, NormalPlayerController& striker, float damage,
                            bool fells, float up) {
        AttackConfigurations blow;
        blow.f_damage = damage, blow.b_forceStun = fells, blow.f_enemyVerticalSpeed = up;
        blow.f_enemyHorizontalSpeed = blow.f_enemyHorizontalMinSpeed = 30;
        victim.own.ReceiveHit(nullptr, nullptr, &striker, AttackInfo::Of(blow), {300, 50},
                              /*forceHitSuccess=*/false, /*blockRPC=*/false);
    };
    const std::pair<const char*, std::function<void()>> stories[] = {
        {"jumps", [&] { street.Press(rook.own, JUMP); }},
        {"kicks", [&] { street.Press(rook.own, KICK); }},
        {"bursts", [&] { street.Press(rook.own, SPECIAL); }},
        {"is hurt", [&] { strike(rook, nip.own, 1, false, 0); }},
        {"is felled", [&] { strike(rook, nip.own, 1, true, 0); }},
        {"is thrown", [&] { strike(rook, nip.own, 1, true, 150); }},
        {"dies", [&] { strike(rook, nip.own, 200, false, 0); }},
        {"dies in the air", [&] { strike(rook, nip.own, 200, false, 150); }},
        {"stoops", [&] { rook.own.Enter(PLAYER_STATE::GET_ITEM); }},
        {"holds", [&] { rook.own.GrabPlayer(&nip.own, /*blockRpc=*/false); }},
        {"is held", [&] { nip.own.GrabPlayer(&rook.own, /*blockRpc=*/false); }},
    };
    // Without fidgets, the clips recorded below belong to the story and not to a fighter who
    // stands about.
    rook.own.b_disableFidget = rook.copy.b_disableFidget = true;
    for (const auto& [story, begin] : stories) {
        SCOPED_TRACE(story);
        // A story may leave rook dead, held or far away, so both are put back to 100 and 140. They
        // come in at a height of 60 and have a second to land before the next story begins.
        for (auto* each : {&rook, &nip})
            each->own.ResetPlayer({each == &nip ? 140.f : 100.f, 50}, 0, false, /*distance=*/60,
                                  /*blockRpc=*/false);
        street.Wait(1);
        begin();
        std::string own, copy;
        for (int frame = 0; frame < 240; ++frame) {
            for (auto [fighter, shown] : {std::pair{&rook.own, &own}, {&rook.copy, &copy}}) {
                const std::string& clip =
                    fighter->animation_playerAnimation->animator_sprAnimatorBase->CurrentClip()->name;
                // Notes a clip when it differs from the last one noted, so the copy may be late or
                // hold a clip for longer. The space in front makes the whole name count. The first
                // idle is left out, as the copy starts the story a little after its owner.
                if (!shown->ends_with(" " + clip) && !(shown->empty() && clip == "idle"))
                    *shown += " " + clip;
            }
            street.Step();
        }
        EXPECT_EQ(copy, own);
        // The same clips are not enough, as both must also end the story in nearly the same place.
        EXPECT_LT(Gap(rook), 2);
    }
}

TEST_F(OnlineFighters, ACopyGoesThroughTheSameChain) {
    auto rook = street.Add({100, 50});
    street.Add({130, 50}, true);
    street.Press(rook.own, PUNCH);
    // The second punch is pressed after the first has been confirmed as a hit, which lets the
    // chain go on to punch_2.
    street.WaitUntil([&] { return rook.own.attacks.b_hitConfirmationForCombo; });
    street.Press(rook.own, PUNCH);
    std::string shown;  // by the copy
    for (int frame = 0; frame < 60; ++frame) {
        street.Step();
        const std::string& clip =
            rook.copy.animation_playerAnimation->animator_sprAnimatorBase->CurrentClip()->name;
        // Collects the punches alone and each of them once in a row, so a copy that began punch_1
        // again after punch_2 would add a third name.
        if (clip.starts_with("punch") && !shown.ends_with(clip)) shown += " " + clip;
    }
    EXPECT_EQ(shown, " punch_1 punch_2");
}

TEST_F(OnlineFighters, OnlyTheFistOfAFighterItselfBreaksBoxes) {
    DescribeCrate();
    auto rook = street.Add({100, 50});
    for (bool isFighterItself : {false, true}) {
        const Ref<SceneObject> box = &World::Spawn("Test/Crate", {130, 50});
        // In each round one of the two has fists that can strike. First it is the copy, whose
        // punch must leave the box whole, then the fighter himself, whose punch must break it.
        for (NormalPlayerController* each : {&rook.own, &rook.copy})
            for (const auto& fist : each->list_colliders)
                fist->Host().SetLayer((each == &rook.own) == isFighterItself ? "Combat_Colliders"
                                                                             : "Elsewhere");
        street.Press(rook.own, PUNCH);
        street.Wait(0.6f);
        // The Ref turns false as soon as the box is destroyed, so an empty Ref means a broken box.
        EXPECT_EQ(!box, isFighterItself);
        if (box) World::Destroy(*box);
        street.Wait(0.5f);
    }
}

TEST_F(OnlineFighters, TheAttackersMachineReportsABlow) {
    // The guest is at home where nip is a copy, so this blow lands on a copy first and has to be
    // reported to nip's owner.
    auto guest = street.AddForSecondPlayer({100, 50});
    auto nip = street.Add({130, 50}, true);
    guest.own.attacks.info_attacks.attackInfo_commonKick->list_configurations[0]->enum_effect =
        ATTACK_EFFECT::ICE;
    int shown = 0;  // in the bar of who is struck
    nip.own.RECEIVE_HIT.Add(nip.own, [&](PlayerController&, PlayerController*) { ++shown; });
    street.Press(guest.own, KICK);
    street.WaitUntil([&] { return nip.own.IsIn(STUN); });
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(nip.own.f_currentLife, 85);
    EXPECT_TRUE(nip.copy.IsIn(STUN));
    for (const NormalPlayerController* each : {&nip.own, &nip.copy})
        EXPECT_EQ(each->hits.attackEffect_currentDamageType, ATTACK_EFFECT::ICE);
    // On the machine where nip is at home the striker is the guest's copy, so the message must be
    // turned into the fighter of that machine.
    EXPECT_EQ(nip.own.hits.controller_hitMe, &guest.copy) << "who is paid for him";
    street.WaitUntil([&] { return nip.own.IsIn(IDLE) && nip.copy.IsIn(IDLE); });
    street.Wait(0.3f);
    // Checked again after he has got up, because a report that came later could have taken the 15
    // off twice or given it back.
    EXPECT_EQ(nip.copy.f_currentLife, 85);
    EXPECT_EQ(nip.copy.v2_groundReference, nip.own.v2_groundReference);
}

TEST_F(OnlineFighters, ABlowIsHeardOnBothMachinesWhateverBecomesOfWhoIsStruck) {
    auto rook = street.Add({100, 50});
    for (NormalPlayerController* each : {&rook.own, &rook.copy}) {
        each->sounds.list_sources = {&each->Host().Add<SoundSource>()};
        each->Host().Add<AudioBank>().list_genericHits = {
            std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000))};
        each->attacks.info_attacks.attackInfo_commonPunch->GetAttackConfigurations()->audioS_hit = {
            ATTACK_SFX::GENERIC_HIT};
    }
    for (PLAYER_STATE ending : {PLAYER_STATE::BLOCK, STUN, DEAD_TIME}) {
        auto nip = street.Add({130, 50}, true);
        for (NormalPlayerController* each : {&nip.own, &nip.copy}) {
            // Turns him to the left, towards rook, who stands at 100.
            each->ForceOrientation(false);
            each->f_maxStun = 1;
            // In the BLOCK round he has a life of 1 as well, so a punch that got through would
            // kill him and the ending would differ. In the STUN round he keeps his life and the
            // full stun bar fells him.
            if (ending != STUN) each->f_currentLife = 1;
            if (ending == PLAYER_STATE::BLOCK) each->attacks.MakeBlock();
        }
        street.Press(rook.own, PUNCH);
        street.Wait(0.4f);
        EXPECT_EQ(nip.copy.GetPlayerState(), ending);
        for (NormalPlayerController* each : {&rook.own, &rook.copy}) {
            EXPECT_TRUE(each->Get<SoundSource>()->IsPlaying()) << ending;
            // Silences the source, so that the next round can't hear this punch.
            each->Get<SoundSource>()->Stop();
        }
        // The dead leave by themselves, while the others have to be cleared away before the next
        // one takes their place.
        if (ending != DEAD_TIME) World::Destroy(nip.own.Host()), World::Destroy(nip.copy.Host());
        street.Wait(1);
    }
}

TEST_F(OnlineFighters, WhomABlowFellsOnlyWhereHeIsAtHomeFlashesOnceHereToo) {
    auto guest = street.AddForSecondPlayer({100, 50});
    auto nip = street.Add({130, 50}, true);
    // Set at home alone. On the guest's machine the punch merely hurts the copy, and the news that
    // it felled him comes later and must not start a second flash.
    nip.own.f_maxStun = 1;
    street.Press(guest.own, PUNCH);
    int white = 0;
    street.WaitUntil([&] {
        white += nip.copy.animation_playerAnimation->spr_base->flash.a > 0;
        return nip.copy.IsIn(PLAYER_STATE::RECOVERY);
    });
    // One flash lasts FLASH seconds, and the frames it covers are rounded up. A second flash would
    // add its frames to the sum.
    EXPECT_EQ(white, std::ceil(NormalPlayerAnimation::FLASH / Playground::FRAME));
    EXPECT_EQ(nip.own.f_currentLife, 90);
}

TEST_F(OnlineFighters, ASuperReachesWhoHasJustGotUpOnBothMachines) {
    auto rook = street.Add({100, 50}), nip = street.Add({130, 50}, true);
    for (bool isSuper : {false, true}) {
        // Both are out of reach for 9 seconds, so a common blow does nothing on either machine.
        // With forceHitSuccess the blow lands all the same, and the copy must follow that
        // decision.
        for (NormalPlayerController* each : {&nip.own, &nip.copy}) each->hits.f_currentInvincibilityTime = 9;
        nip.own.ReceiveHit(nullptr, nullptr, &rook.own, AttackInfo::Of({}), {100, 50},
                           /*forceHitSuccess=*/isSuper, /*blockRPC=*/false);
        street.Step(2);
        EXPECT_EQ(nip.own.IsIn(RECEIVE_DAMAGE), isSuper);
        EXPECT_EQ(nip.copy.IsIn(RECEIVE_DAMAGE), isSuper);
    }
}

TEST_F(OnlineFighters, WhoDiesLeavesBothMachines) {
    auto nip = street.Add({130, 50}, true);
    // The Refs outlive the fighters and turn false when they are gone, which the references in nip
    // can't show.
    const Ref<PlayerController> own = &nip.own, copy = &nip.copy;
    nip.copy.KillPlayer();
    street.Step();
    EXPECT_FALSE(nip.copy.IsIn(DEAD_TIME)) << "that is for its owner to say";
    nip.own.hits.attackEffect_currentDamageType = ATTACK_EFFECT::BURN;
    nip.own.KillPlayer();
    // His ground lies at y 50, so the copy is in the air once it is above 51.
    street.WaitUntil([&] { return copy->GetTransformPosition().y > 51; });
    EXPECT_TRUE(nip.copy.IsIn(DEAD_TIME));
    EXPECT_EQ(nip.copy.hits.attackEffect_currentDamageType, ATTACK_EFFECT::BURN);
    street.WaitUntil([&] { return !nip.own.b_inAir && !nip.copy.b_inAir; });
    EXPECT_GT(nip.own.v2_groundReference.x, 150) << "it looks left, and flies backwards";
    EXPECT_NEAR(nip.copy.v2_groundReference.x, nip.own.v2_groundReference.x, 8);
    // The owner's body goes first, and the copy has two frames to follow it.
    street.WaitUntil([&] { return !own; });
    street.Step(2);
    EXPECT_FALSE(copy);

    auto sapo = street.Add({200, 50}, true);
    street.Wait(0.3f);
    // He turns and dies with no step between, so the new facing has to reach the copy along with
    // the news of his death.
    sapo.own.b_right = true;
    sapo.own.KillPlayer();
    street.WaitUntil([&] { return sapo.copy.IsIn(DEAD_TIME); });
    EXPECT_TRUE(sapo.copy.b_right);
}

TEST_F(OnlineFighters, WhomABlowKillsFliesAsFarAndAsFrozenOnBothMachines) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({150, 50}, true);
    AttackConfigurations blow;
    blow.f_damage = 200, blow.enum_effect = ATTACK_EFFECT::ICE;
    // The vertical 150 against gravity 500 gives a flight of 0.6 seconds. Sideways the speed drops
    // from 150 to 100 in a sixth of a second, about 21, and the rest adds about 43, so he lands
    // near 214.
    blow.f_enemyHorizontalSpeed = 150, blow.f_enemyHorizontalDrag = 300, blow.f_enemyVerticalSpeed = 150;
    blow.f_enemyHorizontalMinSpeed = 100;
    street.Wait(0.2f);
    nip.own.ReceiveHit(nullptr, nullptr, &rook.own, AttackInfo::Of(blow), {100, 50},
                       /*forceHitSuccess=*/false, /*blockRPC=*/false);
    street.WaitUntil([&] { return nip.copy.IsIn(DEAD_TIME); });
    EXPECT_EQ(nip.copy.hits.attackEffect_currentDamageType, ATTACK_EFFECT::ICE);
    street.WaitUntil([&] { return !nip.own.b_inAir && !nip.copy.b_inAir; });
    EXPECT_GT(nip.own.v2_groundReference.x, 200);
    EXPECT_LT(Gap(nip), 8);
}

TEST_F(OnlineFighters, AHoldAndItsThrowAreSeenOnBothMachines) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({130, 50}, true);
    for (bool looksAhead : {false, true}) {
        // The hold has to bring the copy to its owner's place, since a holder who stood 10 behind
        // would hold his captive at the wrong spot.
        rook.copy.SetTransformPosition(rook.copy.v2_groundReference - Vector2{10, 0});  // it lags behind
        rook.own.GrabPlayer(&nip.own, false);
        street.Wait(0.2f);
        EXPECT_TRUE(rook.copy.IsIn(GRAB) && nip.copy.IsIn(CAPTURED));
        EXPECT_LT(Gap(rook), 1);
        // Each machine links the fighters it has itself, so the copy must hold nip's copy and not
        // nip's own.
        EXPECT_EQ(rook.copy.controller_playerCapturedByMe, &nip.copy);
        EXPECT_EQ(nip.copy.GetTransformPosition(), nip.own.GetTransformPosition());

        street.Hold(rook.own, RIGHT);
        street.Press(rook.own, PUNCH);
        street.LetGo(rook.own, RIGHT);
        // Whichever way the captive looks as he is thrown, he flies to the right, where the button
        // points, and his facing must not be turned by the flight.
        for (NormalPlayerController* each : {&nip.own, &nip.copy}) each->b_right = looksAhead;
        street.WaitUntil([&] { return nip.copy.IsIn(STUN); });
        const float x = nip.copy.v2_groundReference.x;
        street.WaitUntil([&] { return !nip.copy.b_inAir; });
        EXPECT_GT(nip.copy.v2_groundReference.x, x + 10);
        EXPECT_EQ(nip.copy.b_right, looksAhead);
        street.WaitUntil([&] { return nip.own.IsIn(IDLE) && nip.copy.IsIn(IDLE); });
        // Leaves time for late reports, so that life and place are compared when both machines
        // have settled.
        street.Wait(1.5f);
        EXPECT_FALSE(rook.copy.controller_playerCapturedByMe);
        EXPECT_EQ(nip.copy.f_currentLife, nip.own.f_currentLife);
        EXPECT_EQ(nip.copy.v2_groundReference, nip.own.v2_groundReference);
    }
}

// A copy never takes hold, since that is decided where the holder is at home. The guest may seize
// nip's copy on his own machine, but nip may seize a player only where that player is at home, so
// he gets rook and not the guest's copy.
TEST_F(OnlineFighters, EachTakesHoldOnHisOwnMachineAndOfAPlayerWhereHeIsAtHome) {
    auto rook = street.Add({100, 50}), guest = street.AddForSecondPlayer({100, 50});
    auto nip = street.Add({130, 50}, true);
    EXPECT_TRUE(rook.own.grabs.CanGrab(nip.own));
    EXPECT_FALSE(rook.copy.grabs.CanGrab(nip.copy));
    EXPECT_TRUE(guest.own.grabs.CanGrab(nip.copy));
    EXPECT_TRUE(nip.own.grabs.CanGrab(rook.own));
    EXPECT_FALSE(nip.own.grabs.CanGrab(guest.copy));
}

TEST_F(OnlineFighters, WhoIsHeldLooksTheSameWayOnBothMachinesUntilHeIsFree) {
    auto rook = street.Add({100, 50});
    auto nip = street.Add({130, 50}, true);
    for (bool fromBehind : {true, false, true}) {
        // Looking the same way as rook means turning his back on him. The hold then counts as one
        // from behind, and b_frontGrab must be false on both machines.
        nip.own.b_right = fromBehind == rook.own.b_right;
        rook.own.GrabPlayer(&nip.own, /*blockRpc=*/false);
        street.Step(2);
        EXPECT_TRUE(nip.copy.IsIn(CAPTURED));
        EXPECT_EQ(nip.copy.b_right, nip.own.b_right);
        EXPECT_EQ(rook.own.grabs.b_frontGrab, !fromBehind);
        EXPECT_EQ(rook.copy.grabs.b_frontGrab, !fromBehind);
        // A jump lets the captive go, and two frames later all four must be idle, so that the next
        // round can begin with a new hold.
        street.Press(rook.own, JUMP);
        street.Step(2);
        for (const NormalPlayerController* each : {&rook.own, &rook.copy, &nip.own, &nip.copy})
            EXPECT_TRUE(each->IsIn(IDLE));
        street.Wait(0.5f);
    }
    rook.own.GrabPlayer(&nip.own, /*blockRpc=*/false);
    street.Press(rook.own, DOWN);  // swings him round
    street.Wait(0.4f);
    EXPECT_FALSE(rook.own.b_right || rook.copy.b_right);
    EXPECT_NEAR(nip.copy.v2_groundReference.x, nip.own.v2_groundReference.x, 1);
}

TEST_F(OnlineFighters, WhoHoldsSomebodyAtAWallStepsBackOnBothMachines) {
    constexpr float WALL = 130;
    street.AddWall({WALL, 0, WALL + 100, 100});
    // Rook stands 4 and nip 2 in front of the wall, too close for a hold at its usual distance, so
    // the holder has to give way.
    auto rook = street.Add({WALL - 4, 50});
    auto nip = street.Add({WALL - 2, 50}, true);
    street.Wait(0.3f);
    rook.own.GrabPlayer(&nip.own, /*blockRpc=*/false);
    street.WaitUntil([&] { return rook.copy.IsIn(GRAB); });
    // Follows the copy for as long as it holds. Every frame must keep it where it was or lead it
    // further from the wall, because a copy pulled both by the wall and by the reports would go to
    // and fro.
    for (float x = WALL; rook.copy.IsIn(GRAB); x = rook.copy.v2_groundReference.x) {
        street.Step();
        EXPECT_LE(rook.copy.v2_groundReference.x, x) << "it shakes";
        EXPECT_LT(Gap(rook), 6);
    }
    EXPECT_LT(rook.copy.v2_groundReference.x, WALL - 19);
}

TEST_F(OnlineFighters, PlayersHurtEachOtherWhereTheRoomAllowsIt) {
    World::Create("Coordinator").Add<NetworkEventManager>();
    Rooms::ChangeRoom({{"FriendlyFire", true}});
    auto rook = street.Add({100, 50}), guest = street.AddForSecondPlayer({130, 50});
    // Both agree at home, and the wait gives their copies time to learn of it before the punch.
    rook.own.b_friendlyFire = guest.own.b_friendlyFire = true;
    street.Wait(0.2f);
    street.Press(rook.own, PUNCH);
    street.WaitUntil([&] { return guest.own.IsIn(RECEIVE_DAMAGE) && guest.copy.IsIn(RECEIVE_DAMAGE); });
    street.Wait(1);
    EXPECT_EQ(guest.own.f_currentLife, 90);
    EXPECT_EQ(guest.copy.f_currentLife, 90);
    EXPECT_EQ(guest.copy.v2_groundReference, guest.own.v2_groundReference);
}

// ---- What a copy makes of its owner's reports

struct Reports : testing::Test {
    Playground street;
    NormalPlayerController& copy = street.AddFighter({100, 50});

    // Marks the fighter as one that is driven from elsewhere, so that it follows reports and not
    // buttons.
    Reports() { copy.input_playerInput->EnableOnlineInputs(true); }

    // A fighter at rest: position and foot point are the same, so he is on the ground, and no flag
    // is set, so he looks left and holds no direction. The life of 70 shows whether a report was
    // taken in.
    static NormalPlayerVO Standing(Vector2 place) {
        NormalPlayerVO report;
        report.v2_position = report.v2_groundReference = place;
        report.f_currentLife = 70;
        return report;
    }
};

TEST_F(Reports, FarCopiesArePlacedAndNearOnesWalk) {
    // From 100 to 151 is 51, too far to walk, so the copy is placed there at once. From 151 to 200
    // is 49, and it walks: 30 in half a second, which makes 181.
    copy.online.FillFromPlayerVO(Standing({151, 50}));
    EXPECT_EQ(copy.v2_groundReference, Vector2(151, 50));
    copy.online.FillFromPlayerVO(Standing({200, 50}));
    EXPECT_EQ(copy.v2_groundReference, Vector2(151, 50));
    street.Wait(0.5f);
    EXPECT_NEAR(copy.v2_groundReference.x, 181, 1.1f);
    street.Wait(0.5f);
    EXPECT_EQ(copy.v2_groundReference, Vector2(200, 50));
    for (Vector2 place : {Vector2{170, 50}, {170, 75}, {170, 40}, {200, 20}, {180, 50}}) {
        copy.online.FillFromPlayerVO(Standing(place));
        for (int frame = 0; frame < 60; ++frame) {
            const Vector2 before = copy.v2_groundReference;
            street.Step();
            // Walking moves it by about 1 a frame. A limit of 3 leaves room for hurrying, but not
            // for being placed.
            EXPECT_LE(Distance(copy.v2_groundReference, before), 3) << "it jumps there";
        }
        EXPECT_EQ(copy.v2_groundReference, place);
    }
    copy.online.FillFromPlayerVO(Standing({700, 50}));
    EXPECT_EQ(copy.v2_groundReference, Vector2(390, 50)) << "the picture holds it, as it holds its owner";
}

TEST_F(Reports, WhoIsPlacedIsSeenToGlideThere) {
    const SceneObject& picture = copy.GetStrikingSprite()->Host();
    // The message puts the foot point in its place at once, on the ground or at a height, while
    // the picture needs some frames to get there.
    auto falls = [&](Vector2 ground, float height) {
        copy.calls->RPCPlayerStun(ground, ground + Vector2{0, height}, true, 50, -1, {}, false, false, {},
                                  false);
        EXPECT_EQ(copy.v2_groundReference, ground) << "he is there at once";
    };
    // A report that comes during the stun doesn't lead him there, so the new place counts when he
    // gets up. The first report names the place where he already is, which leaves no earlier
    // target open.
    auto hasGotUp = [&](Vector2 ground) {
        copy.online.FillFromPlayerVO(Standing(copy.v2_groundReference));
        copy.Enter(STUN);
        copy.online.FillFromPlayerVO(Standing(ground));
        copy.Enter(IDLE);
    };
    const std::function<void(Vector2)> ways[] = {[&](Vector2 to) { falls(to, 0); },
                                                 [&](Vector2 to) { falls(to, 50); }, hasGotUp};
    for (const auto& isPlaced : ways) {
        copy.FullReset();
        street.Step();
        Vector2 seen = picture.Position();
        isPlaced({copy.v2_groundReference.x + 40, 45});
        for (int frame = 0; frame < 60; ++frame) {
            street.Step();
            // The way is 40 long, so a picture that went there in a single frame would break the
            // limit of 12.
            EXPECT_LT(Distance(picture.Position(), seen), 12) << "in frame " << frame;
            seen = picture.Position();
        }
        EXPECT_EQ(seen, copy.GetTransformPosition());
    }
}

TEST_F(Reports, WhoIsPlacedInAWallIsSeenWhereItPushesHim) {
    street.AddWall({130, 0, 200, 100});
    copy.online.b_makeOnlineMove = true;
    // From 100 to 155 is more than a copy walks, so it is placed in the middle of the wall, which
    // then pushes it out. The picture must end where the fighter is and not at the place that was
    // told.
    copy.online.FillFromPlayerVO(Standing({155, 50}));
    street.Wait(1);
    EXPECT_LT(copy.v2_groundReference.x, 155);
    EXPECT_EQ(Vector2(copy.GetStrikingSprite()->Host().Position()), copy.GetTransformPosition());
}

TEST_F(Reports, WhoIsPlacedInASuperSetsOffWhenItEnds) {
    const SceneObject& picture = copy.GetStrikingSprite()->Host();
    street.Step();
    const Vector2 before = picture.Position(), told = copy.v2_groundReference + Vector2{40, 0};
    // The world stands still during the super, and so must the glide. When it ends the picture
    // starts from where it was, rather than making up for the lost frames with one leap.
    StageController::SpecialInAction = true;
    copy.calls->RPCPlayerStun(told, told, true, 50, -1, {}, false, false, {}, false);
    street.Step(10);
    EXPECT_EQ(Vector2(picture.Position()), before);
    StageController::SpecialInAction = false;
    street.Step();
    EXPECT_LT(Distance(picture.Position(), before), 12);
}

TEST_F(Reports, WhoGoesFromHandToHandIsntCalledBack) {
    copy.online.ChangeOwnerReset();
    // The change of owner leaves the fighter driven from here, so it has to be made a copy again
    // afterwards.
    copy.input_playerInput->EnableOnlineInputs(true);
    NormalPlayerVO behind = Standing({85, 50});
    behind.v2_currentSpeed = {80, 0};
    behind.Set(NormalPlayerVO::b_moveInput, true);
    // The new owner's reports start 15 behind the copy and gain 5 every four frames. The copy may
    // wait until they have caught up, but it must not turn back to meet them.
    for (; behind.v2_groundReference.x < 120; behind.v2_groundReference.x += 5) {
        behind.v2_position = behind.v2_groundReference;
        const float x = copy.v2_groundReference.x;
        copy.online.FillFromPlayerVO(behind);
        street.Step(4);
        EXPECT_GE(copy.v2_groundReference.x, x);
    }
    EXPECT_GT(copy.v2_groundReference.x, 110);
    street.Wait(0.5f);
    // The grace ends with the handover. Later on, a report from behind leads the copy back as
    // usual.
    copy.online.FillFromPlayerVO(Standing({85, 50}));
    street.Wait(1);
    EXPECT_EQ(copy.v2_groundReference, Vector2(85, 50)) << "for good";
}

TEST_F(Reports, AHairsBreadthBesideItsOwnerACopyPassesAWallToo) {
    // The wall begins at y 50.5, so the owner passes it at 50 while the copy at 51 would run
    // against it at x 115. It has to find its owner's line, or the reports would leave it behind.
    street.AddWall({115, 50.5f, 140, 100});
    copy.SetTransformPosition(copy.v2_groundReference = {100, 51});
    for (float x = 105; x <= 165; x += 5) {
        copy.online.FillFromPlayerVO(Standing({x, 50}));
        street.Step(5);
    }
    EXPECT_GT(copy.v2_groundReference.x, 145);
}

TEST_F(Reports, ACopyWalksOnForAsLongAsTheNewsTook) {
    copy.online.b_makeOnlineMove = true;
    copy.online.SetMoveTarget(130, 50, 120);
    street.Wait(1);
    // It passes the 130 it was told by 3.6, as the owner has gone on while the news was under way,
    // and then stops short by its margin.
    EXPECT_NEAR(copy.v2_groundReference.x, 133.6f - copy.online.f_onlineMoveStopMargin, 1.1f);

    copy.online.SetMoveTarget(170, 50, 120);
    street.Wait(0.2f);
    // The target is just 1 ahead, yet the copy has to cover more than 3, so reaching the reported
    // place must not make it halt and start again.
    copy.online.SetMoveTarget(copy.v2_groundReference.x + 1, 50, 120);
    const float x = copy.v2_groundReference.x;
    street.Wait(0.1f);
    EXPECT_GT(copy.v2_groundReference.x, x + 3) << "who has caught up walks on";
}

TEST_F(Reports, StatesDecideHowMuchCounts) {
    struct Case {
        PLAYER_STATE state;
        // An idle copy follows both reports. A stunned or dead one follows neither, and one that
        // is being hurt ignores the 20 but gives in to the 100, since such a gap is more than the
        // blow explains.
        float near, far;  // where the copy stands after reports of 120 and 200
    };
    for (const Case& c :
         {Case{IDLE, 120, 200}, {STUN, 100, 100}, {DEAD_TIME, 100, 100}, {RECEIVE_DAMAGE, 100, 200}}) {
        for (float x : {120.f, 200.f}) {
            copy.FullReset();
            copy.SetTransformPosition({100, 50});
            copy.v2_groundReference = {100, 50};
            copy.Enter(c.state);
            copy.online.FillFromPlayerVO(Standing({x, 50}));
            // Life is taken over in every one of these states, even where the place isn't.
            EXPECT_EQ(copy.f_currentLife, 70);
            copy.Enter(IDLE);
            copy.online.HearOwner({x, 50}, {x, 50}, false, true);  // no last step to the very place
            street.Wait(0.5f);
            EXPECT_NEAR(copy.v2_groundReference.x, x == 120 ? c.near : c.far, 2.1f) << c.state << " " << x;
        }
    }
}

TEST_F(Reports, WhoIsStruckHereLooksAtHisStrikerUntilHisOwnerKnows) {
    NormalPlayerVO report = Standing({100, 50});
    report.Set(NormalPlayerVO::b_right, true);
    copy.b_right = false;
    copy.Enter(RECEIVE_DAMAGE);
    // At first the owner still reports IDLE, so his facing dates from before the blow and is
    // ignored. Once he reports RECEIVE_DAMAGE too, his facing counts again.
    for (bool knows : {false, true}) {
        report.i_playerState = knows ? RECEIVE_DAMAGE : IDLE;
        copy.online.FillFromPlayerVO(report);
        EXPECT_EQ(copy.b_right, knows);
    }
}

TEST_F(Reports, WhoIsInTheAirOnOneMachineAloneFallsAndStandsWhereHeIs) {
    copy.ResetPlayer({100, 50}, 0, false, /*distance=*/60, /*blockRpc=*/true);
    copy.online.FillFromPlayerVO(Standing({100, 50}));
    street.Step();
    // He began at 50 + 60 = 110 and may have fallen a little. Being set down at his owner's place
    // would give 50.
    EXPECT_GT(copy.GetTransformPosition().y, 105) << "his owner has landed";
    street.WaitUntil([&] { return copy.IsIn(IDLE) && !copy.movement.IsCrouching(); });
    NormalPlayerVO jumps = Standing({100, 50});
    // Thirty above the foot point: the owner is in the air while the copy still stands. The foot
    // point must stay at 50 and not take over the height.
    jumps.v2_position.y = 80;
    jumps.Set(NormalPlayerVO::b_inAir, true);
    copy.online.FillFromPlayerVO(jumps);
    street.Step(2);
    EXPECT_EQ(copy.v2_groundReference, Vector2(100, 50)) << "his owner has just jumped";
}

TEST_F(Reports, ACopyBlocksWithItsOwner) {
    NormalPlayerVO report = Standing({110, 50});
    report.i_playerState = PLAYER_STATE::BLOCK;
    copy.online.FillFromPlayerVO(report);
    EXPECT_TRUE(copy.IsIn(PLAYER_STATE::BLOCK) && copy.attacks.b_block && !copy.b_right);
    // Ten is near enough to walk, but a blocking fighter stands still, so the copy is placed at
    // once.
    EXPECT_EQ(copy.v2_groundReference, Vector2(110, 50));
    report.i_playerState = WALK;
    copy.online.FillFromPlayerVO(report);
    EXPECT_TRUE(copy.IsIn(WALK) && !copy.attacks.b_block);
}

TEST_F(Reports, TellOfEachDirectionThatIsHeld) {
    // Now the fighter is driven from here and writes reports instead of following them.
    copy.input_playerInput->EnableOnlineInputs(false);
    for (INPUT_TYPE button : {UP, DOWN, LEFT, RIGHT, PUNCH}) {
        street.Hold(copy, button);
        street.Step();
        // A punch is a button too but no direction, so it must not make the other machine think
        // that he is walking.
        EXPECT_EQ(copy.online.GeneratePlayerVO().Is(NormalPlayerVO::b_moveInput), button != PUNCH);
        street.LetGo(copy, button);
        street.Step();
        EXPECT_FALSE(copy.online.GeneratePlayerVO().Is(NormalPlayerVO::b_moveInput));
    }
}

TEST_F(Reports, ACopyEarnsWhatItsOwnerHasMore) {
    RegisterTypes<GameSession>();
    GameSession::Create(GameSession::FreeSeats()).GetPlayer(1)->m_totalScore = 200;
    // Ties the fighter to the player whose score of 200 was set above, which is where his report
    // gets its points.
    copy.i_myPlayerIndex = 1;
    int earned = 0;
    copy.POINTS.Add(copy, [&](int more) { earned += more; });
    EXPECT_EQ(copy.online.GeneratePlayerVO().i_points, 200);
    NormalPlayerVO report = Standing({100, 50});
    report.i_points = 500;
    copy.online.FillFromPlayerVO(report);
    // The report names a total, and the copy earns the difference: 500 - 200 = 300.
    EXPECT_EQ(earned, 300);
}

TEST_F(Reports, WhoLivesAtHomeRisesHereToo) {
    copy.KillPlayer();
    street.WaitUntil([&] { return copy.IsIn(DEAD_TIME) && !copy.b_inAir; });
    NormalPlayerVO report = Standing({100, 50});
    // A report without life agrees with the death seen here and leaves him lying. Only life in a
    // report raises him.
    report.f_currentLife = 0;
    copy.online.FillFromPlayerVO(report);
    EXPECT_TRUE(copy.IsIn(DEAD_TIME));
    report.f_currentLife = 70;
    copy.online.FillFromPlayerVO(report);
    EXPECT_TRUE(copy.IsIn(IDLE));
    EXPECT_EQ(copy.f_currentLife, 70);
    // After rising he must follow reports again, and 30 is near enough to walk.
    copy.online.FillFromPlayerVO(Standing({130, 50}));
    street.Wait(0.2f);
    EXPECT_TRUE(copy.IsIn(WALK));
}

TEST_F(Reports, ABodyThatNobodyTakesAwayGoesByItself) {
    GameState::isOnline = true;
    int deaths = 0;
    copy.DEAD.Add(copy, [&](PlayerController&, Vector2) { ++deaths; });
    street.Step();
    copy.hits.DeadStart();
    // With the fighter's own update stopped, nothing he does himself can end his death. The body
    // still has to go after about 3 seconds, between the 2.9 and the 3.1 checked here.
    copy.b_stopUpdateProcessor = true;  // it hangs somewhere
    street.Wait(2.9f);
    EXPECT_EQ(deaths, 0);
    street.Wait(0.2f);
    EXPECT_EQ(deaths, 1);
}

TEST_F(Reports, ACopyHasArrivedWhereItsOwnerStandsAndStaysWhereAScriptPutsIt) {
    EXPECT_TRUE(copy.online.HasArrived()) << "nothing else is known";
    NormalPlayerVO report = Standing({130, 50});
    copy.online.FillFromPlayerVO(report);
    EXPECT_FALSE(copy.online.HasArrived());
    street.Wait(1);
    EXPECT_TRUE(copy.online.HasArrived());
    for (auto flag : {NormalPlayerVO::b_moveInput, NormalPlayerVO::b_inAir}) {
        // Clears the flag of the round before, so that each is tested alone. The place is already
        // reached, but an owner who moves or is in the air will not stay there.
        report.i_bitfieldFlags = 0;
        report.Set(flag, true);
        copy.online.FillFromPlayerVO(report);
        EXPECT_FALSE(copy.online.HasArrived()) << "he goes on";
    }
    copy.online.FillFromPlayerVO(Standing({130, 50}));
    copy.SetTransformPosition(copy.v2_groundReference = {300, 50});
    // Drops the place reported last. Without this the copy would go back to 130, from where the
    // script has just taken it.
    copy.online.ResetOwnerPositions();
    street.Wait(0.5f);
    EXPECT_EQ(copy.v2_groundReference, Vector2(300, 50));
    // While a script drives the fighter, or holds it in an event as below, even a report from 170
    // away must not move it.
    copy.input_playerInput->EnableAnimationInput(true);
    copy.online.FillFromPlayerVO(Standing({130, 50}));
    EXPECT_EQ(copy.v2_groundReference, Vector2(300, 50)) << "or where it leads it";
    copy.input_playerInput->EnableAnimationInput(false);
    copy.b_inEvent = true;
    copy.online.FillFromPlayerVO(Standing({130, 50}));
    EXPECT_EQ(copy.v2_groundReference, Vector2(300, 50)) << "or where it holds it";
}

TEST_F(Reports, WhoTakesOverAnEnemyKnowsAllBlowsButNotThoseThatHaveHealed) {
    const auto& striker = street.AddEnemy({300, 50});
    for (float reported : {50.f, 70.f, 90.f}) {
        copy.f_currentLife = 70;
        copy.hits.LoseLife(10, &striker);
        // The blow stays noted although the life is put back, as a copy waits for its owner to
        // take it off.
        copy.f_currentLife = 70;  // only its owner takes them off
        NormalPlayerVO report = Standing({100, 50});
        report.f_currentLife = reported;
        copy.online.FillFromPlayerVO(report);
        copy.online.ChangeOwnerReset();
        // A report of 70 shows that the owner had not counted the blow, so the new owner takes off
        // the 10 and gets 60. At 50 the loss is already in the report, and at 90 he has healed
        // since, so both stand as reported.
        EXPECT_EQ(copy.f_currentLife, reported == 70 ? 60 : reported);
        copy.f_currentLife = 95;
        // A second change of owner must find no blow left, or 95 would become 85.
        copy.online.ChangeOwnerReset();
        EXPECT_EQ(copy.f_currentLife, 95) << "they count once";
    }
}

TEST_F(Reports, WhoStrikesAsItChangesHandsNeitherStrikesOnNorAgain) {
    for (bool isHurt : {false, true}) {
        copy.FullReset();
        copy.input_playerInput->EnableOnlineInputs(false);
        street.Press(copy, PUNCH);
        // The test stops here if nothing was generated, as the next line takes the first action
        // from the list.
        ASSERT_TRUE(copy.b_attackInAction && copy.b_inAction && !copy.list_generatedPlayerActions.empty());
        copy.AddActionForExecution(copy.list_generatedPlayerActions[0]);
        copy.movement.SetForcedMovimentationWithGroundTouchTrigger(50, 50, 0, 0, false);
        if (isHurt) copy.Enter(RECEIVE_DAMAGE);
        // Turns the fighter into a copy in the middle of its punch, with actions still waiting,
        // which is how a change of owner may find it.
        copy.input_playerInput->b_onlineInputs = copy.b_executeActions = true;
        copy.online.ChangeOwnerReset();
        EXPECT_FALSE(copy.input_playerInput->b_onlineInputs || copy.b_executeActions) << "it is driven here";
        EXPECT_FALSE(copy.b_attackInAction || copy.b_inAction);
        EXPECT_TRUE(copy.list_generatedPlayerActions.empty() && copy.list_actionsForExecution.empty());
        // His own lunge ends with the attack that caused it, but a push he got from a blow is not
        // his to stop.
        EXPECT_EQ(copy.movement.b_inForcedMovimentation, isHurt) << "who was struck still flies";
    }
}

TEST_F(Reports, ANewDriverForgetsTheOldOnes) {
    copy.online.FillFromPlayerVO(Standing({140, 50}));
    copy.SetTransformPosition({300, 50});
    // Must forget the 140 reported earlier. Otherwise the fighter would be drawn from 300 back to
    // a place that its former owner named, as soon as it is a copy again.
    copy.online.ChangeOwnerReset();
    copy.input_playerInput->EnableOnlineInputs(true);
    street.Wait(0.5f);
    EXPECT_EQ(copy.v2_groundReference, Vector2(300, 50));
}
