// What a player gets to know of the cast, the things and the moves: who is quicker, what lasts longer, what
// is worth more. A figure that is lost or swapped turns one of these round.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "core/attack/Combo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "core/projectile/EnergyBall.h"
#include "enemies/EnemyIA.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "items/ItemContainer_Versus.h"
#include "items/ItemNewStage.h"
#include "items/ItemResources.h"
#include "items/ItemWeapon.h"
#include "start/Game.h"
#include "tests/support/Playground.h"

// Loads the game, then holds the figures of its fighters, items and shots against each other. The
// fixture sorts the roster into players and enemies; the tests spawn from the resource paths found
// there, or from fixed paths, and either read the configured numbers or run frames and measure
// what comes of them. Spawned objects stay in the world until they are destroyed or the world is
// cleared, so references to them hold across a test body. The roster pointers are borrowed, so a
// test that replaces the roster has to copy the paths first.
class Figures : public testing::Test {
protected:
    Figures() {
        Game::Start();
        for (const auto& character : PlayableCharacterList::Get())
            (character->IsPlayable() ? players : enemies).push_back(character.Get());
    }
    ~Figures() override { World::Clear(true); }

    // The result of Get is dereferenced unchecked, so the path has to name something that carries
    // a T. The world keeps the object; the caller only borrows it.
    template<class T>
    static T& Make(const std::string& path, Vector2 place = {}) {
        return *World::Spawn(path, place).Get<T>();
    }
    static void Pass(float seconds) {
        for (int frame = 0; frame < int(seconds * 60); ++frame) Loop::Frame(1 / 60.f);
    }

    // Borrowed from the roster that the constructor walks through, and good only for as long as
    // that roster lives.
    std::vector<PlayableCharacter*> players, enemies;
};

TEST_F(Figures, TheQuickAreQuickerAndTheStrongTakeMoreAndThrowHarder) {
    struct Of {
        // Deeper is the walking speed along y, push the hit factor, and jump a measure of height
        // worked out below. The last two come from the fighter as spawned for a match.
        float walk, deeper, run, jump, life, push, thrown, suplex, thrownInMatch, suplexInMatch;
    };
    std::map<const PlayableCharacter*, Of> figures;
    for (const PlayableCharacter* player : players) {
        const auto& fighter = Make<NormalPlayerController>(player->resourcePath);
        // std::tie binds references, so the three names look straight into the spawned fighter and
        // copy nothing.
        const auto& [walking, running, jump] =
            std::tie(fighter.movement.info_movimentation.v2_walkingSpeed,
                     fighter.movement.info_movimentation.v2_runningSpeed, fighter.movement.info_jump);
        const auto damage = [](const auto& attack) { return attack->GetAttackConfigurations()->f_damage; };
        // Two separate fighters are spawned here, one from the ordinary path and one from the
        // versus path, since each carries its own attack figures. Both stay in the world while the
        // references are in use.
        const PlayerAttacksInfo &attacks = fighter.attacks.info_attacks,
                                &inMatch = Make<NormalPlayerController>(player->resourcePathVersus)
                                               .attacks.info_attacks;
        // Power squared over gravity is twice the height reached at that take-off speed. The
        // factor is the same for each fighter, so the order stays right: 10 and 20 give 5 where
        // the height is 2.5.
        figures[player] = {walking.x,
                           walking.y,
                           running.x,
                           jump.f_jumpPower * jump.f_jumpPower / jump.f_gravity,
                           fighter.f_maxLife,
                           fighter.hits.info_damage.f_hitFactor,
                           damage(attacks.attackInfo_grabForwardThrow),
                           damage(attacks.attackInfo_grabSuplexThrow),
                           damage(inMatch.attackInfo_grabForwardThrow),
                           damage(inMatch.attackInfo_grabSuplexThrow)};
        const Of& his = figures[player];
        // A ratio from 1.7 to 1.9 passes: who walks at 100 has to run at 170 to 190.
        EXPECT_NEAR(his.run / his.walk, 1.8f, 0.1f) << player->resourcePath;
        EXPECT_NEAR(his.deeper / his.walk, 0.6f, 0.05f) << player->resourcePath;
        // Since both throws do the same damage, the one figure kept as thrown can stand for either
        // when the fighters are compared below.
        EXPECT_EQ(his.thrown, damage(attacks.attackInfo_grabBackThrow)) << player->resourcePath;
        EXPECT_GT(his.suplex, his.thrown) << player->resourcePath;
        EXPECT_GT(damage(attacks.attackInfo_jumpKick),
                  std::max(damage(attacks.attackInfo_commonPunch), damage(attacks.attackInfo_commonKick)))
            << player->resourcePath;
        // Jump blows and blitzes are gathered into one list for a common ceiling. Throws and
        // common blows are not in it.
        std::vector blows{attacks.attackInfo_jumpPunch, attacks.attackInfo_jumpKick};
        for (const auto* blitz : {&attacks.list_blitzPunch, &attacks.list_blitzKick})
            blows.insert(blows.end(), blitz->begin(), blitz->end());
        for (const auto& blow : blows)
            EXPECT_LT(damage(blow), 60) << player->resourcePath << " needs no second blow";
        EXPECT_EQ(his.thrownInMatch, damage(inMatch.attackInfo_grabBackThrow)) << player->resourcePath;
        EXPECT_GT(his.suplexInMatch, his.thrownInMatch) << player->resourcePath;
        // Speed in the air is measured against speed on the ground, walking with walking and
        // running with running. At a walk of 100, a drift above 95 and below 140 passes; a leap
        // has the narrower margin.
        const float drift = fighter.movement.info_movimentation.v2_inAirHorizontalMobility.x / his.walk,
                    leap = fighter.movement.info_movimentation.v2_inAirRunningHorizontalMobility.x / his.run;
        EXPECT_TRUE(drift > 0.95f && drift < 1.4f && leap > 0.95f && leap < 1.15f)
            << player->resourcePath << " jumps as far as he is quick";
    }
    // Each ordered pair comes up, so testing one direction is enough: the reverse follows with the
    // roles changed. A fighter paired with himself, or with one of equal level, passes none of the
    // strict conditions below.
    for (const auto& [one, his] : figures)
        for (const auto& [other, others] : figures) {
            SCOPED_TRACE(one->resourcePath + " and " + other->resourcePath);
            if (one->spdLevel > other->spdLevel) {
                EXPECT_GT(his.walk, others.walk);
            }
            // Jumps have to differ only from two levels apart: 5 against 3 is tested, 5 against 4
            // is not.
            if (one->spdLevel > other->spdLevel + 1) {
                EXPECT_GT(his.jump, others.jump);
            }
            if (one->strLevel > other->strLevel) {
                EXPECT_GT(his.life, others.life);
                // The one figure where the stronger must have the lower number, or at most the
                // same.
                EXPECT_LE(his.push, others.push);
                EXPECT_GT(his.thrown, others.thrown);
                EXPECT_GT(his.suplex, others.suplex);
                // In a match two levels of strength may throw equally hard, so equality passes
                // here, unlike in the two lines above.
                EXPECT_GE(his.thrownInMatch, others.thrownInMatch);
                EXPECT_GE(his.suplexInMatch, others.suplexInMatch);
            }
        }
}

TEST_F(Figures, HeavyEnemiesAreSlowStandMoreAndAreWorthMore) {
    for (const PlayableCharacter* heavy : enemies)
        for (const PlayableCharacter* light : enemies) {
            // Level 3 is neither heavy nor light, which leaves a gap of at least two levels in
            // each pair compared and keeps an enemy from meeting himself.
            if (heavy->spdLevel > 2 || light->spdLevel < 4) continue;
            SCOPED_TRACE(heavy->resourcePath + " and " + light->resourcePath);
            const auto& one = Make<NormalPlayerController>(heavy->resourcePath);
            const auto& other = Make<NormalPlayerController>(light->resourcePath);
            const Enemy &slow = *one.enemy_config, &quick = *other.enemy_config;
            // The slow one's upper limit stays under the quick one's lower limit. The ranges do
            // not touch, so the order holds wherever in them two enemies lie.
            EXPECT_LT(slow.v2_maxWalkingSpeed.x, quick.v2_minWalkingSpeed.x);
            EXPECT_LT(slow.v2_maxWalkingSpeed.y, quick.v2_minWalkingSpeed.y);
            EXPECT_LT(slow.v2_maxRunningSpeed.x, quick.v2_minRunningSpeed.x);
            EXPECT_GT(slow.f_stayTime, quick.f_stayTime);
            EXPECT_LT(slow.f_stayTime, 1) << "or it would stand about";
            EXPECT_GT(one.f_maxLife, other.f_maxLife);
            EXPECT_LT(one.hits.info_damage.f_hitFactor, other.hits.info_damage.f_hitFactor);
            EXPECT_GT(one.i_deahtPoints, other.i_deahtPoints);
            // With the line above, this puts the heavy one over the light one but at no more than
            // double: 100 points for the light allow 101 to 200.
            EXPECT_LE(one.i_deahtPoints, 2 * other.i_deahtPoints);
            EXPECT_LT(one.enemy_config->i_dodgePercentage, other.enemy_config->i_dodgePercentage);
            EXPECT_LE(other.enemy_config->i_dodgePercentage, 60) << "or nobody would ever hit it";
            EXPECT_GT(quick.f_checkDodgeMinDistance, 60) << "nearer it is too late";
            // Each pair spawns two more fighters, so they are removed before the next. The
            // references taken above end here, which is why this comes last.
            World::Destroy(one.Host()), World::Destroy(other.Host());
        }
}

TEST_F(Figures, NoEnemysFirstBlowTakesMoreThanATenthOfAPlayersLife) {
    // Copied as a number, since the tenth of it is the ceiling for each enemy below: a life of 100
    // would allow blows from 3 to 10.
    const float life = Make<NormalPlayerController>("Fighters/kiko").f_maxLife;  // who has the least
    for (const PlayableCharacter* kind : enemies) {
        const PlayerAttacksInfo& attacks =
            Make<NormalPlayerController>(kind->resourcePath).attacks.info_attacks;
        for (const auto& blow : {attacks.attackInfo_commonPunch, attacks.attackInfo_commonKick}) {
            // An enemy may have no common punch or no common kick; the empty entry is passed over
            // before it is dereferenced.
            if (!blow) continue;
            const float damage = blow->GetAttackConfigurations()->f_damage;
            EXPECT_TRUE(damage >= 3 && damage <= life / 10) << kind->resourcePath << " " << damage;
        }
    }
}

TEST_F(Figures, EachEnemyUsesAllThatItCanDoAndIsKnownByOneOfIt) {
    using enum EnemyIA::ATTACK_TYPE;
    // The keys have to match the host's name exactly. An enemy that is not listed still goes
    // through the general checks, just not the one for its favourite attack.
    const std::map<std::string, EnemyIA::ATTACK_TYPE> knownBy{
        {"nip", PUNCH},   {"sapo", PUNCH},   {"twine", PUNCH}, {"gristle", PUNCH},
        {"omen", PUNCH},  {"tallow", PUNCH}, {"hush", BLITZ},  {"dollop", BLITZ},
        {"clank", BLITZ}, {"moxie", BLITZ},  {"brisk", BLITZ}};
    for (const PlayableCharacter* kind : enemies) {
        SCOPED_TRACE(kind->resourcePath);
        // A cast to a reference throws when the config is of another type, so the test fails here
        // and does not go on with a wrong brain.
        const auto& brain =
            dynamic_cast<EnemyIA&>(*Make<NormalPlayerController>(kind->resourcePath).enemy_config);
        EXPECT_GT(brain.i_punchChance, 0);
        // The chance of an attack and the figure that triggers it go together, both above zero or
        // both not. One set without the other fails, and the same goes for the three pairs below.
        EXPECT_EQ(brain.i_kickChance > 0, brain.f_timeToKickAttack > 0);
        EXPECT_EQ(brain.i_grabChance > 0, brain.f_timeToGrabAttack > 0);
        EXPECT_EQ(brain.i_airKickChance > 0, brain.f_distanceToJump > 0);
        EXPECT_EQ(brain.i_blitzChance > 0, brain.f_startBlitzDistance > 0);
        if (brain.i_blitzChance > 0) {
            const PlayerAttacksInfo& attacks = brain.playerController_controller->attacks.info_attacks;
            // The stronger of the two opening blitz blows counts: 18 and 25 give 25, which lies
            // within the limits. Both lists need an entry, as at(0) throws on an empty one.
            const float charge = std::max(attacks.list_blitzPunch.at(0)->GetAttackConfigurations()->f_damage,
                                          attacks.list_blitzKick.at(0)->GetAttackConfigurations()->f_damage);
            EXPECT_TRUE(charge > 22 && charge < 40) << charge << ": what one should see coming";
            EXPECT_TRUE(brain.f_blitzAttackDistance > 60 && brain.f_blitzAttackDistance < 100);
        }
        // A missing key starts at zero, so the map ends up with only the attacks that came up, and
        // their counts add up to 1000.
        std::map<EnemyIA::ATTACK_TYPE, int> drawn;
        for (int i = 0; i < 1000; ++i) ++drawn[brain.SelectAttack()];
        const auto most = std::ranges::max_element(drawn, {}, [](const auto& each) { return each.second; });
        // At least 101 of the 1000 draws have to be something other than the favourite.
        EXPECT_LT(most->second, 900) << "one always knows what comes";
        // The favourite needs a clear lead: drawn 400 times, it allows each other attack at most
        // 359. Two attacks tied for first place fail too, because 400 is not below 360.
        for (const auto& [attack, times] : drawn)
            EXPECT_TRUE(attack == most->first || times < 0.9f * float(most->second))
                << "nothing is typical of it";
        if (const auto own = knownBy.find(kind->Host().Name()); own != knownBy.end()) {
            EXPECT_EQ(most->first, own->second);
        }
    }
}

TEST_F(Figures, TwoOfAKindAreAboutAsQuickAsEachOther) {
    for (const PlayableCharacter* kind : enemies) {
        SCOPED_TRACE(kind->resourcePath);
        const Enemy& brain = *Make<NormalPlayerController>(kind->resourcePath).enemy_config;
        // Walking and running limits go through the same check. The upper one has to be larger,
        // but by less than a fifth: from 100, a top of 110 passes, while 100 and 120 both fail.
        for (const auto& [least, most] : {std::pair{brain.v2_minWalkingSpeed, brain.v2_maxWalkingSpeed},
                                          {brain.v2_minRunningSpeed, brain.v2_maxRunningSpeed}}) {
            EXPECT_TRUE(most.x > least.x && most.x < 1.2f * least.x) << least.x << " to " << most.x;
            EXPECT_TRUE(most.y > least.y && most.y < 1.2f * least.y) << least.y << " to " << most.y;
        }
    }
}

// Alone with one of each kind, and without lifting a finger.
TEST_F(Figures, WhoJustStandsThereIsSoonStruckAndLosesMuchOfHisLifeInHalfAMinute) {
    // Strings of its own, so that nothing below reads the roster pointers once the first street
    // has been set up.
    std::vector<std::string> paths;  // the roster goes with each street
    for (const PlayableCharacter* kind : enemies) paths.push_back(kind->resourcePath);
    for (const std::string& path : paths) {
        SCOPED_TRACE(path);
        Playground street;
        // Seeded anew for each kind, after the street is set up, so the result does not hang on
        // which kinds were tried before.
        Random::Seed(1);
        auto& rook = Make<NormalPlayerController>("Fighters/rook", {150, 40});
        auto& brain = dynamic_cast<EnemyIA&>(*Make<NormalPlayerController>(path, {360, 40}).enemy_config);
        brain.i_changeSideChance = 0;  // luck might lead it past him some times first
        // An input on which nothing is ever pressed, so whatever happens comes from the enemy.
        rook.input_playerInput->SetUserInput(std::make_shared<DummyPlayerInput>());
        // Exchange hands back his real life while putting 1000 in its place. He can then lose his
        // own life several times over and still be there to be struck for the full half minute.
        const float life = std::exchange(rook.f_currentLife, 1000);
        rook.f_maxLife = 1000;
        int blows = 0;
        // Starts at the length of the whole trial, so an enemy that never strikes fails the limit
        // of 5.5 seconds.
        float firstBlow = 30;
        for (int frame = 0; frame < 30 * 60; ++frame) {
            const float before = rook.f_currentLife;
            street.Step();
            // The count goes up only when life has dropped during this frame, so two hits in one
            // frame count as one. A first drop in frame 90 is noted as 1.5 seconds.
            if (rook.f_currentLife < before && ++blows == 1) firstBlow = float(frame) / 60;
        }
        // Measured in his real life, not in the 1000: 240 lost from a life of 120 gives 2.
        const float lost = (1000 - rook.f_currentLife) / life;
        EXPECT_LT(firstBlow, 5.5f) << "seconds until it strikes";
        EXPECT_TRUE(blows >= 5 && blows <= 40) << "it strikes " << blows << " times";
        EXPECT_TRUE(lost > 0.3f && lost < 3.5f) << "it takes his life " << lost << " times";
    }
}

// How much of the other one's life, in a match.
static float ShareOfAChain(const PlayableCharacter& one, const PlayableCharacter& other, bool kicks) {
    // Both are spawned here for each call, 40 apart, so no damage or state carries over from the
    // pair before.
    auto& fighter = *World::Spawn(one.resourcePathVersus, {100, 40}).Get<NormalPlayerController>();
    auto& victim = *World::Spawn(other.resourcePathVersus, {140, 40}).Get<NormalPlayerController>();
    const auto buttons = std::make_shared<DummyPlayerInput>();
    fighter.input_playerInput->SetUserInput(buttons);
    victim.input_playerInput->SetUserInput(std::make_shared<DummyPlayerInput>());
    victim.b_isEnemy = true;
    const float life = victim.f_currentLife;
    // Ends when the victim is stunned, or after 180 frames, which is three seconds, if the chain
    // never gets that far.
    for (int frame = 0; frame < 180 && !victim.IsIn(PLAYER_STATE::STUN); ++frame) {
        Loop::Frame(1 / 60.f);
        // Pressed on even frames and let go on odd ones, so each press is a new one and not a
        // button held down. It is set after the frame has run, so the next frame is the first to
        // see it.
        buttons->ResetAll();
        if (frame % 2 == 0) kicks ? buttons->KickPressed(true) : buttons->PunchPressed(true);
    }
    // Has to be read before the victim is destroyed on the next line.
    const float taken = life - victim.f_currentLife;
    World::Destroy(fighter.Host()), World::Destroy(victim.Host());
    // Lets the world run once after the two are destroyed, before the next pair is put on the same
    // spots.
    Loop::Frame(1 / 60.f);
    return taken / life;
}

TEST_F(Figures, AMatchTakesSomeChainsWhoeverFights) {
    // Each player also meets his own double, so the limits hold for equals as well.
    for (const PlayableCharacter* one : players)
        for (const PlayableCharacter* other : players)
            for (bool kicks : {false, true}) {
                // Turns the share into the number of chains for a whole life: a quarter taken
                // means 4. If nothing lands, the share is 0, the result is infinite, and the upper
                // limit catches it.
                const float chains = 1 / ShareOfAChain(*one, *other, kicks);
                EXPECT_TRUE(chains > 2.3f && chains < 7)
                    << one->resourcePath << (kicks ? " kicks " : " punches ") << other->resourcePath << ": "
                    << chains;
            }
}

// ---- Things

TEST_F(Figures, AWeaponLastsForSomeBlowsAndAFewThrowsAndAKnifeFliesBest) {
    struct Of {
        int blows = 0, throws = 0;
        float damage = 0, speed = 0;
    };
    std::map<std::string, Of> weapons;
    for (const std::string name : {"Bottle", "Bat", "Pipe", "Knife"}) {
        // Makes a zeroed entry on first use. Later insertions into a map leave this reference
        // valid.
        Of& its = weapons[name];
        auto& worn = Make<ItemWeapon>("Items/" + name);
        // Asked before each blow, so the count is the number of hits until it breaks. Without
        // dropping it, only the wear of the blows themselves is counted.
        for (; !worn.WeaponIsBroken(); ++its.blows) worn.ConfirmHit(worn.f_hitDamage, /*drop=*/false, {});
        // The first one is broken by now, so the throws are counted on a fresh one.
        auto& thrown = Make<ItemWeapon>("Items/" + name);
        for (; !thrown.WeaponIsBroken(); ++its.throws) thrown.DecrementDrop();
        const auto flight = thrown.attackInfo_throwItem->GetAttackConfigurations();
        its.damage = flight->f_damage;
        its.speed = flight->f_attackDisplacementInX;
        EXPECT_TRUE(its.blows >= 5 && its.blows <= 8) << name << " " << its.blows;
        EXPECT_TRUE(its.throws >= 2 && its.throws <= 4) << name << " " << its.throws;
        EXPECT_EQ(thrown.f_hitBlitzDamage, 2 * thrown.f_hitDamage) << name;
        EXPECT_EQ(thrown.b_heavyWeapon, name == "Bat" || name == "Pipe") << name;
    }
    // Between 5 and 8 blows there is just room for three rising counts, such as 5, 6 and 8.
    EXPECT_LT(weapons["Bottle"].blows, weapons["Bat"].blows);
    EXPECT_LT(weapons["Bat"].blows, weapons["Pipe"].blows);
    for (const char* other : {"Bottle", "Bat", "Pipe"}) {
        EXPECT_GT(weapons["Knife"].throws, weapons[other].throws);
        EXPECT_GT(weapons["Knife"].damage, weapons[other].damage);
        EXPECT_GT(weapons["Knife"].speed, weapons[other].speed);
    }
    EXPECT_LT(weapons["Bottle"].damage, weapons["Bat"].damage);
    EXPECT_EQ(weapons["Bat"].damage, weapons["Pipe"].damage);
}

TEST_F(Figures, ADrinkFillsHalfTheGaugeAndHardlyHealsAndMoneyIsForPoints) {
    const auto& rook = Make<NormalPlayerController>("Fighters/rook");
    const auto &soda = Make<ItemResources>("Items/Soda"), &apple = Make<ItemResources>("Items/Apple"),
               &coin = Make<ItemResources>("Items/Coin"), &cash = Make<ItemResources>("Items/Cash");
    // Two drinks have to fill the gauge exactly: with a maximum of 100, one gives 50.
    EXPECT_EQ(2 * soda.f_special, rook.f_maxSpecial);
    EXPECT_TRUE(soda.f_life > 0 && soda.f_life < apple.f_life);
    EXPECT_EQ(coin.f_life + cash.f_life, 0);
    EXPECT_GT(coin.i_points, apple.i_points);
    // If a coin is worth 100 points, cash has to lie between 200 and 1000.
    EXPECT_TRUE(cash.i_points >= 2 * coin.i_points && cash.i_points <= 10 * coin.i_points) << "some coins";
}

TEST_F(Figures, TheHarderTheGameTheSoonerATicketIsGone) {
    for (const char* ticket : {"Items/NeonTicket", "Items/PaperTicket"}) {
        SCOPED_TRACE(ticket);
        const auto& its = Make<ItemNewStage>(ticket);
        EXPECT_GT(its.f_timeToDestroyEasy, its.f_timeToDestroyNormal);
        EXPECT_GT(its.f_timeToDestroyNormal, its.f_timeToDestroyHard);
        EXPECT_GT(its.f_timeToDestroyHard, its.f_timeToDestroyElite);
        // The times above fall strictly from easy to elite, so a floor under the shortest holds
        // for the other three as well.
        EXPECT_GE(its.f_timeToDestroyElite, 5) << "time to walk there";
        EXPECT_GE(its.f_timeToDestroyAfterBlink, 3);
    }
}

TEST_F(Figures, InAMatchSomethingFallsFromTheSkyEveryTenSecondsOrSo) {
    Playground street;
    auto& rain = Make<ItemContainer_Versus>("Items/Rain");
    // Counts only the items flagged as being in the scene, not each Item object the world holds.
    const auto countThings = [] {
        const auto all = World::FindAll<Item>();
        return std::ranges::count_if(all, &Item::b_itemInScene);
    };
    // A second goes by before creation is enabled, to show that the container drops nothing of its
    // own accord.
    street.Wait(1);
    EXPECT_EQ(countThings(), 0) << "not yet";
    rain.EnableCreation();
    street.Wait(120);
    // 7 to 17 things in 120 seconds is one about every 17 to 7 seconds. What counts is what is in
    // the scene at the end.
    EXPECT_TRUE(countThings() >= 7 && countThings() <= 17) << countThings();
}

// ---- Moves

TEST_F(Figures, InAMatchABoughtChainEndsNoSofter) {
    for (const PlayableCharacter* player : players)
        for (const Ref<ComboList>& chains :
             Make<NormalPlayerController>(player->resourcePathVersus).attacks.info_attacks.list_combos) {
            // Starts again for each list, so only chains of the same list are compared, in the
            // order in which they stand there.
            float before = 0;
            for (const Combo& chain : chains->comboList) {
                // Only the closing blow is looked at. Closing blows of 10, 12 and 12 pass; 10
                // followed by 9 does not.
                const float last = chain.attackList.back()->GetAttackConfigurations()->f_damage;
                EXPECT_GE(last, before) << player->resourcePath << " " << chains->str_comboName;
                before = last;
            }
        }
}

TEST_F(Figures, AFistIsAFistAndABootABootWhereverTheBlowComesFrom) {
    using enum ATTACK_TYPE;
    for (const PlayableCharacter* player : players) {
        SCOPED_TRACE(player->resourcePath);
        const auto& fighter = Make<NormalPlayerController>(player->resourcePath);
        const PlayerAttacksInfo& all = fighter.attacks.info_attacks;
        // Takes any range of attacks, which is why single blows are wrapped in a vector. The types
        // are compared as numbers so that a failure prints them readably.
        const auto expectAll = [](const auto& blows, ATTACK_TYPE type) {
            for (const auto& blow : blows) EXPECT_EQ(int(blow->enum_attackType), int(type));
        };
        expectAll(std::vector{all.attackInfo_commonPunch}, PUNCH);
        expectAll(std::vector{all.attackInfo_commonKick}, KICK);
        expectAll(std::vector{all.attackInfo_jumpPunch}, AIR_PUNCH);
        expectAll(std::vector{all.attackInfo_jumpKick}, AIR_KICK);
        for (const auto* blitz : {&all.list_blitzPunch, &all.list_blitzPunchInCombo})
            expectAll(*blitz, BLITZ_PUNCH);
        for (const auto* blitz : {&all.list_blitzKick, &all.list_blitzKickInCombo})
            expectAll(*blitz, BLITZ_KICK);
        for (const Ref<ComboList>& chains : all.list_combos)
            for (const Combo& chain : chains->comboList) {
                // A copy, because the closing blow is taken off it below and the fighter's own
                // chain must stay whole.
                std::vector blows = chain.attackList;
                // The closing blow follows the flag, the others the name of the list. In "Kicks"
                // with a punch to finish, the last has to be a PUNCH and those before it KICK, so
                // it is checked and removed before the rest.
                expectAll(std::vector{blows.back()}, chains->b_finisherPunch ? PUNCH : KICK);
                blows.pop_back();
                expectAll(blows, chains->str_comboName == "Kicks" ? KICK : PUNCH);
            }
    }
}

// What it does to two who stand in a row, and how far it gets where nobody stands.
struct Flight {
    // Counted in the run with two people in the way, while the distances come from the run without
    // them.
    int struck = 0;
    float soon = 0, furthest = 0;  // after a tenth of a second, and at last
};
static Flight Fly(const std::string& shot) {
    Flight flight;
    // A body in the way may stop the shot, so reach is measured in a second run with nobody there.
    // The world is cleared after each run, hence the spawning inside the loop.
    for (bool isAnybodyThere : {true, false}) {
        auto& rook = *World::Spawn("Fighters/rook", {100, 40}).Get<NormalPlayerController>();
        std::vector<const NormalPlayerController*> row;
        for (float distance : {35.f, 60.f})
            if (isAnybodyThere)
                row.push_back(
                    World::Spawn("Fighters/clank", {100 + distance, 40}).Get<NormalPlayerController>());
        Loop::Frame(1 / 60.f);
        auto& ball = *World::Spawn("Projectiles/" + shot).Get<EnergyBall>();
        rook.LaunchEnergyBall(ball, {100, 80}, /*sendToBack=*/false, /*recycle=*/true);
        // Two seconds at most. The ball is read after each frame, so it has to outlive its own
        // flight; that it is spent shows in its host no longer being active.
        for (int frame = 0; frame < 120 && ball.Host().IsActive(); ++frame) {
            // Distance from the x of 100 where it is launched. As the maximum starts at 0, a shot
            // that went backwards would leave it there.
            if (!isAnybodyThere) flight.furthest = std::max(flight.furthest, ball.Position().x - 100);
            // Six frames have run by now, a tenth of a second.
            if (frame == 6) flight.soon = flight.furthest;
            Loop::Frame(1 / 60.f);
        }
        // Adds one for each who has lost any life, however often he was hit. It has to come before
        // the clearing, which takes the fighters away.
        for (const NormalPlayerController* each : row) flight.struck += each->f_currentLife < each->f_maxLife;
        World::Clear(false);
    }
    return flight;
}

TEST_F(Figures, WavesTwistersAndSandGoThroughAllAndLightningIsThereAtOnce) {
    const Flight lightning = Fly("Lightning");
    // A count of 1 means the shot ends at the first in the row, 2 that it goes on to the one
    // behind.
    for (auto [element, struck] : {std::pair{"Lightning", 1},
                                   {"Fire", 1},
                                   {"Earth", 1},
                                   {"Water", 2},
                                   {"Wind", 2},
                                   {"Sand", 2},
                                   {"All", 1}}) {
        const Flight flight = Fly(element);
        EXPECT_EQ(flight.struck, struck) << element;
        // Lightning is in the list too and is measured against itself, so equality has to pass.
        EXPECT_LE(flight.soon, lightning.soon) << element;
        // More than 60 is the distance of the second in the row, so a shot that struck only one
        // did not simply fall short of the other.
        EXPECT_TRUE(flight.furthest > 60 && flight.furthest < 280) << element << " " << flight.furthest;
    }
}

TEST_F(Figures, TheShotOfABoughtMoveGetsFurtherWithEachLevel) {
    // Only the reach is compared, and that comes from the run with nobody in the way.
    const Flight one = Fly("Short"), two = Fly("Middle"), three = Fly("Long");
    EXPECT_LT(one.furthest, two.furthest);
    EXPECT_LT(two.furthest, three.furthest);
}
