// What all stages have in common, so that none of them has a lost or a swapped figure.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <ranges>
#include <set>

#include "bosses/framework/StageBoss.h"
#include "core/animation/PlayerAnimation.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/Rooms.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "events/setpieces/MovingObstacleEvent.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/MovingObstacles.h"
#include "items/Item.h"
#include "items/ItemContainer.h"
#include "items/ItemNewStage.h"
#include "items/ItemResources.h"
#include "items/ItemWeapon.h"
#include "platform/PlatformEnvironment.h"
#include "stage/HitSparkContainer.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"
#include "stage/session/GameState.h"
#include "stage/waves/EndlessWave.h"
#include "stage/waves/TriggerOnWave.h"
#include "stage/waves/Veterans.h"
#include "start/Game.h"

// Starts the game with a fixed seed for each test and clears away the world, the rooms and the
// event flag afterwards, since these would otherwise reach into the next test.
class Stages : public testing::Test {
protected:
    Stages() {
        Game::Start();
        // With the same seed the random choices repeat from run to run, so a failure can be
        // brought about again.
        Random::Seed(1);
    }
    ~Stages() override {
        World::Clear(true);
        Rooms::Reset();
        GameState::IsInEvent = false;
    }
    // Runs one frame after the change, so that what the objects do in their first frame, such as
    // setting up the players, is done before a test looks at them.
    static void Enter(const std::string& scene) {
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        Loop::Frame(1 / 60.f);
    }
    static inline const std::vector<std::string> CAMPAIGN{"Level01", "Level02", "Level03",
                                                          "Level04", "Level05", "Level06"},
        BONUS{"Level07", "Level08"};
};

// A crowd that comes at once are mostly those who fall quickly. Others come by and by, and no two are alike.
static void ExpectAFairMixture(const WaveConfig& config) {
    const WaveConfig::Crowd gang = config.For(1);
    // The lower the speed level, the heavier the fighter; 1 and 2 count as heavy here.
    const auto isHeavy = [](const auto& kind) { return kind->spdLevel <= 2; };
    if (gang.maxInScene > 3) {
        // At most half may be heavy. Doubling the count avoids a division that rounds: of five
        // enemies two pass, as 4 is not above 5, and three fail with 6.
        EXPECT_LE(2 * std::ranges::count_if(gang.enemies, isHeavy), gang.enemies.size()) << "heavy ones";
        return;
    }
    EXPECT_LE(gang.maxAttack, gang.maxInScene);
    for (const auto& kind : gang.enemies)
        EXPECT_TRUE(config.f_waveTime < 1 || std::ranges::count(gang.enemies, kind) == 1)
            << kind->Host().Name() << " comes more than once";
}

// Goes through the four difficulties in order and compares each with the one before, and the gang
// for two with the gang for one. Boss waves are left out.
TEST_F(Stages, AGangIsNeverSmallerOnAHarderDifficultyNorForTwo) {
    for (const auto* stages : {&CAMPAIGN, &BONUS})
        for (const std::string& scene : *stages) {
            Enter(scene);
            for (const Wave* wave : World::FindAll<Wave>()) {
                if (wave->enum_type == WAVE_TYPE::BOSS) continue;
                SCOPED_TRACE(scene + " " + wave->Host().Name());
                // Starting from 1 makes the easiest setting need at least one enemy present and
                // one who attacks.
                int atOnce = 1, attackers = 1;
                float seconds = 0;
                for (const WaveConfig* config : {&wave->waveConfig_easy, &wave->waveConfig_normal,
                                                 &wave->waveConfig_hard, &wave->waveConfig_elite}) {
                    const WaveConfig::Crowd one = config->For(1), two = config->For(2);
                    EXPECT_GE(one.maxInScene, atOnce);
                    EXPECT_GE(one.maxAttack, attackers);
                    // The wave time may not shrink either as it gets harder, and the last value,
                    // that of elite, is checked against 30 below.
                    EXPECT_GE(config->f_waveTime, seconds);
                    EXPECT_GE(two.maxInScene, one.maxInScene);
                    EXPECT_GE(two.maxAttack, one.maxAttack);
                    EXPECT_LE(two.maxInScene, 7);
                    seconds = config->f_waveTime, atOnce = one.maxInScene, attackers = one.maxAttack;
                }
                EXPECT_LT(seconds, 30);
                const WaveConfig& usual = wave->waveConfig_normal;
                // A gang that is over quickly has to be larger: either the time is above 1, or at
                // least three are there at once.
                EXPECT_TRUE(usual.f_waveTime > 1 || usual.For(1).maxInScene > 2) << "nobody would be there";
                ExpectAFairMixture(usual);
                const float room = wave->GetRightLimit() - wave->GetLeftLimit();
                EXPECT_TRUE(room > 425 && room < 500) << room << ": about a picture";
            }
        }
}

// The values of all settings that are given for each difficulty, such as damage_easy to damage_elite.
static void FindSettings(const nlohmann::json& json, std::map<std::string, std::vector<float>>& found,
                         const std::string& where) {
    // The path of keys goes into the name, so that settings of the same name in different objects
    // stay apart.
    for (const auto& [key, value] : json.items()) {
        if (value.is_structured()) FindSettings(value, found, where + "/" + key);
        // npos is the largest size_t, so the minimum is the place of whichever spelling occurs,
        // and npos only if neither does.
        const size_t at = std::min(key.find("easy"), key.find("Easy"));
        if (at == std::string::npos || !value.is_number()) continue;
        for (const std::string difficulty : {"easy", "normal", "hard", "elite"}) {
            std::string name = difficulty;
            // Keeps the spelling of the key: "damage_easy" leads to "damage_normal", "damageEasy"
            // to "damageNormal".
            if (key[at] == 'E') name[0] = char(std::toupper(name[0]));
            // All four values are filed under the easy key, from easy to elite. What follows
            // "easy" in a key is dropped, so the difficulty must come last. If one of the four is
            // missing, at() throws and the test fails.
            found[where + "/" + key].push_back(json.at(key.substr(0, at) + name).get<float>());
        }
    }
}

TEST_F(Stages, WhatIsHarderIsHarderAtEachStepOfTheDifficulty) {
    std::map<std::string, std::vector<float>> settings;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/templates"))
        if (file.is_regular_file()) {
            std::ifstream text(file.path());
            FindSettings(nlohmann::json::parse(text, nullptr, true, /*ignore_comments=*/true), settings,
                         file.path());
        }
    EXPECT_GE(settings.size(), 8u);
    for (const auto& [name, values] : settings) {
        // Either direction is right: damage grows with the difficulty, while a pause may shrink. A
        // value that goes up and down again is not.
        EXPECT_TRUE(std::ranges::is_sorted(values) || std::ranges::is_sorted(values, std::greater{})) << name;
        // As the values are sorted, equal ends would mean that all four are the same and the
        // setting makes no difference.
        EXPECT_NE(values.front(), values.back()) << name;
        // The name holds the file's path and the keys above it, so "damage" counts anywhere in
        // there.
        if (name.find("damage") == std::string::npos) continue;
        const auto [least, most] = std::ranges::minmax(values);
        EXPECT_TRUE(least >= 4 && most <= 30) << name << ": what drives past hurts, and kills nobody healthy";
    }
}

TEST_F(Stages, EachSoundsLikeItsPlaceAndItsClockGivesSixToTwentyMinutes) {
    const struct {
        const char *music, *ambience, *ambienceOfMatch;
    } places[] = {{"street", "street", "street"}, {"docks", "docks", "baths"}, {"fair", "fair", "fair"},
                  {"park", "park", "park"},       {"plant", "plant", "plant"}, {"tower", "storm", "lobby"},
                  {"grid", "grid", "grid"},       {"paper", "desk", "desk"}};
    int number = 0;
    for (const auto& place : places) {
        // The rows of the table stand in the order of the stages: the first is Level01, the eighth
        // Level08.
        const std::string scene = "Level0" + std::to_string(++number);
        // Searched for anew at each call, because entering a scene replaces the object that was
        // found before.
        const auto ambience = [] { return World::Find("Ambience")->Get<SoundSource>(); };
        const auto soundOf = [](const char* what) {
            return SoundClip::Load(std::string("ambience_") + what);
        };
        Enter("Versus_" + scene);
        EXPECT_EQ(ambience()->clip, soundOf(place.ambienceOfMatch)) << scene;
        Enter(scene);
        // The clock starts at 99 and runs at the scale: with 0.1 it lasts 990 seconds, or 16.5
        // minutes. That fits a campaign stage, which needs 10.5 to 21; a bonus stage needs 6 to 8.
        const float minutes = 99 / StageController::Instance->gameTimeScale / 60;
        const bool isBonus = number > 6;
        EXPECT_TRUE(minutes > (isBonus ? 6 : 10.5f) && minutes < (isBonus ? 8 : 21))
            << scene << " " << minutes;
        const SoundSource& music = *World::Find("Music")->Get<SoundSource>();
        EXPECT_TRUE(music.loop && ambience()->loop) << scene;
        EXPECT_EQ(music.clip, SoundClip::Load(place.music)) << scene;
        EXPECT_EQ(ambience()->clip, soundOf(place.ambience)) << scene;
    }
}

// What stays with the camera altogether drifts: clouds, mist, a bat.
TEST_F(Stages, WhatLiesFurtherAwayPassesMoreSlowly) {
    // The list runs from back to front, so a layer's index in it serves as its depth.
    const std::vector<std::string> sortingLayers = Content::Data("layers");
    for (const char* place : {"neon_mile", "steam_docks", "tiger_fair", "moss_park", "power_plant",
                              "gantry_bridge", "gantry_tower", "grid_zero", "paper_town"})
        for (const auto& [street, its] : Content::Data(std::string("scenery/") + place).items()) {
            // The key is the sorting layer first and the order within it second, so going through
            // the map goes from back to front.
            std::map<std::pair<long, int>, float> speeds;  // from the furthest to the nearest
            for (const auto& layer : its["layers"]) {
                const std::vector<nlohmann::json> pieces = layer["pieces"];
                // The fourth entry of a piece holds its options and may be missing.
                const auto drifts = [](const auto& piece) {
                    return piece.size() > 3 && piece[3].contains("drift");
                };
                // Only a layer whose pieces all drift is left out; a single fixed piece keeps it
                // in the comparison.
                if (std::ranges::all_of(pieces, drifts)) continue;
                const std::string sortingLayer = layer["sortingLayer"];
                const long depth = std::ranges::find(sortingLayers, sortingLayer) - sortingLayers.begin();
                // Without an entry the order is 0 and the parallax 1, which is the speed of the
                // street itself.
                speeds[{depth, layer.value("order", 0)}] = layer.value("parallax", 1.f);
            }
            EXPECT_TRUE(std::ranges::is_sorted(speeds | std::views::values)) << place << " " << street;
            const auto& [nearest, speed] = *speeds.rbegin();
            // Layers with an index above 5 lie in front of the fighters and must pass faster than
            // the street, though less than 1.5 times. If the nearest layer lies further back, it
            // may not pass faster than the street.
            const bool isBeforeTheFighters = nearest.first > 5;
            EXPECT_TRUE(isBeforeTheFighters ? speed > 1 && speed < 1.5f : speed <= 1)
                << place << " " << street;
        }
}

TEST_F(Stages, EveryCrateHidesSomethingAndEachTicketLiesInItsStage) {
    std::map<std::string, std::vector<ITEM_TYPE>> tickets;
    for (const auto* stages : {&CAMPAIGN, &BONUS})
        for (const std::string& scene : *stages) {
            Enter(scene);
            int crates = 0;
            for (const ItemContainer* crate : World::FindAll<ItemContainer>(/*alsoInactive=*/true)) {
                // Inactive crates are looked at as well, since some may appear only later in the
                // stage.
                EXPECT_TRUE(crate->item_dropItem) << scene << " " << crate->Host().Name();
                ++crates;
            }
            EXPECT_GT(crates, 3) << scene;
            for (const ItemNewStage* ticket : World::FindAll<ItemNewStage>(/*alsoInactive=*/true))
                tickets[scene].push_back(ticket->enum_type);
        }
    // The whole maps are compared, so a ticket in any other stage, or a second one in these two,
    // fails as well. Stages without a ticket have no entry.
    EXPECT_EQ(tickets, (decltype(tickets){{"Level02", {ITEM_TYPE::PAPER}}, {"Level04", {ITEM_TYPE::TRON}}}));
}

TEST_F(Stages, ThingsLieWhereOneCanGetThemAndAWholeMealBeforeEachBoss) {
    // Distances along the street: at most 700 from the last full meal to a boss, and more than 20
    // between two things.
    constexpr float HEALS_ALL = 100, WAY_TO_A_BOSS = 700, APART = 20;
    for (const auto* stages : {&CAMPAIGN, &BONUS})
        for (const std::string& scene : *stages) {
            Enter(scene);
            std::vector<Vector2> places, meals;
            for (const auto& thing : World::Find("Things")->Children()) {
                if (!thing->Get<Item>() && !thing->Get<ItemContainer>()) continue;
                const Vector2 place = thing->Position();
                SCOPED_TRACE(testing::Message() << scene << " " << thing->Name() << " at " << place.x);
                // The same limits of depth, 8 and 88, hold for the vehicles further below.
                EXPECT_TRUE(place.x > 0 && place.y > 8 && place.y < 88);
                // Each place is compared with those before it, so every pair is measured once.
                for (const Vector2 other : places) EXPECT_GT(Distance(place, other), APART);
                places.push_back(place);
                for (const ItemResources* food : thing->GetAllBelow<ItemResources>())
                    if (food->f_life >= HEALS_ALL) meals.push_back(place);
            }
            for (const auto& boss : StageController::Instance->bosses) {
                const float way = boss->Position().x;
                // The meal must lie before the boss, not behind him: for one at 2000 it has to be
                // between 1300 and 2000.
                EXPECT_TRUE(std::ranges::any_of(
                    meals, [&](Vector2 meal) { return meal.x < way && meal.x > way - WAY_TO_A_BOSS; }))
                    << scene << " " << boss->Host().Name();
            }
        }
}

TEST_F(Stages, WhatCrossesTheStreetIsFasterThanAWalkerButCanBeSeenComing) {
    int streets = 0;
    for (const auto* stages : {&CAMPAIGN, &BONUS})
        for (const std::string& scene : *stages) {
            Enter(scene);
            std::set<bool> drawnFacingLeft;
            for (const MovingObstacleEvent* lane :
                 World::FindAll<MovingObstacleEvent>(/*alsoInactive=*/true)) {
                EXPECT_TRUE(lane->Speed > 110 && lane->Speed < 400) << scene << " " << lane->Speed;
                EXPECT_LT(lane->m_maxTimeToRespawn, 10) << scene;
                // A lane without a warning of its own uses the first one in the scene, even if
                // that is inactive.
                const auto* warning = lane->m_obstacleWarning ? lane->m_obstacleWarning.Get()
                                                              : World::FindFirst<MovingObstacleWarning>(true);
                const float middle = Camera::Main()->ScreenRect().Centre().x;
                const bool isAtTheLeft = warning->Animator->Host().Position().x < middle;
                // Who moves to the right comes from the left, so the sign has to stand in the left
                // half of the picture.
                EXPECT_EQ(isAtTheLeft, lane->m_moveDirection.x > 0)
                    << scene << ": the sign is at the edge from which they come";
                std::set<float> depths;
                for (const Ref<SceneObject>& carrier : lane->Obstacles)
                    for (const MovingObstacles* vehicle : carrier->GetAllBelow<MovingObstacles>()) {
                        // The carrier is moved to the start limit, and the vehicle keeps its
                        // distance from it: limit 40, carrier 10 and vehicle 12 give a depth of
                        // 42.
                        const float depth =
                            lane->m_startLimit->Position().y + vehicle->Position().y - carrier->Position().y;
                        EXPECT_TRUE(depth > 8 && depth < 88)
                            << scene << " " << vehicle->Host().Name() << " " << depth;
                        depths.insert(depth);
                        // Turned and moving right gives true, and so does unturned and moving
                        // left. As long as all are drawn the same way round, the set keeps one
                        // value; a second one means that somebody faces against his way.
                        drawnFacingLeft.insert(vehicle->Host().IsTurned() == (lane->m_moveDirection.x > 0));
                    }
                EXPECT_TRUE(depths.size() == 1 || depths.size() == lane->Obstacles.size())
                    << scene << ": all in one lane, or each in its own";
                ++streets;
            }
            // Fewer than two also allows none, for the stages that nothing crosses.
            EXPECT_LT(drawnFacingLeft.size(), 2u) << scene << ": somebody runs backwards";
        }
    EXPECT_GT(streets, 5);
}

// Whether anything crosses the street within some seconds.
static bool IsCrossed(float seconds) {
    // Keeps the place where each vehicle was first seen. try_emplace never overwrites it, so any
    // later difference in x counts as movement. The function runs the game itself: up to 60 frames
    // for each second, fewer if something moves sooner.
    std::map<const MovingObstacles*, float> places;
    for (int frame = 0; frame < int(seconds * 60); ++frame) {
        for (const MovingObstacles* vehicle : World::FindAll<MovingObstacles>(/*alsoInactive=*/true)) {
            const float x = vehicle->Position().x;
            if (places.try_emplace(vehicle, x).first->second != x) return true;
        }
        Loop::Frame(1 / 60.f);
    }
    return false;
}

// Sends the messages of a gang's start and end by hand instead of fighting it. Only gangs whose
// start sets off a lane are of interest.
TEST_F(Stages, WhatCrossesTheStreetWhileAGangFightsStopsWhenItIsBeaten) {
    constexpr float LONGEST_WAIT = 12, WAY_OUT = 8;
    for (const auto* stages : {&CAMPAIGN, &BONUS})
        for (const std::string& scene : *stages) {
            Enter(scene);
            for (const TriggerOnWave* gang : World::FindAll<TriggerOnWave>(/*alsoInactive=*/true)) {
                SceneObject* begins = gang->m_onWaveStartEventReceiver.Get();
                if (!begins || begins->GetAllBelow<MovingObstacleEvent>().empty()) continue;
                const std::string where = scene + " " + gang->Host().Name();
                begins->Send("Interact");
                EXPECT_TRUE(IsCrossed(LONGEST_WAIT)) << where;
                if (SceneObject* ends = gang->m_onWaveEndEventReceiver.Get()) ends->Send("Interact");
                // Those already under way when the gang is beaten get 480 frames to leave; only
                // after that must the street stay still for the whole longest wait.
                for (int frame = 0; frame < int(WAY_OUT * 60); ++frame) Loop::Frame(1 / 60.f);
                EXPECT_FALSE(IsCrossed(LONGEST_WAIT)) << where;
            }
        }
}

TEST_F(Stages, TwoPlayersBeginSideBySideAndTheCameraLooksAhead) {
    GameSession::Seats seats = GameSession::FreeSeats();
    for (size_t i = 0; i < 2; ++i)
        seats[i]->JoinGame(PlayableCharacterList::GetCharacter(int(i) + 1),
                           PlatformEnvironment::GetConnectedControllerList()[i]);
    GameSession::Create(std::move(seats));
    for (const std::string& scene : CAMPAIGN) {
        Enter(scene);
        const auto& players = StageController::Instance->players;
        // Both players are used by index below, so a wrong number has to end the test here.
        ASSERT_EQ(players.size(), 2u) << scene;
        const float apart = players[1]->v2_groundReference.x - players[0]->v2_groundReference.x;
        // Either of them may stand on the left, so only the size of the distance counts.
        EXPECT_TRUE(std::abs(apart) > 30 && std::abs(apart) < 150) << scene << " " << apart;
        const auto& camera = *World::Find("CameraTarget")->Get<CameraTargetController>();
        for (const auto& setup : {camera.m_onePlayerConfiguration, camera.m_twoPlayerConfiguration})
            EXPECT_TRUE(setup.LookAheadValue > 10 && setup.LookAheadValue < 60) << scene;
    }
}

TEST_F(Stages, InAMatchTheTwoStandFaceToFace) {
    for (int stage = 1; stage <= 8; ++stage) {
        SCOPED_TRACE("Versus_Level0" + std::to_string(stage));
        Enter("Versus_Level0" + std::to_string(stage));
        const SceneObject &first = *World::Find("First place"), &second = *World::Find("Second place");
        // Between 120 and 240 apart. As the difference is signed, this also demands that the first
        // stands on the left.
        EXPECT_NEAR(second.Position().x - first.Position().x, 180, 60) << "a few steps apart";
        EXPECT_TRUE(!first.IsTurned() && second.IsTurned());
    }
}

// What a fighter's body is painted with in this place.
static std::string ColoursOf(const PlayerController& fighter) {
    // A palette that the sheet prescribes for the current frame goes before the sprite's own,
    // which counts only if the former is empty.
    const Sprite& body = *fighter.animation_playerAnimation->spr_base;
    const std::string& ofThePlace = body.collection->MaterialOf(*body.CurrentFrame()).palette;
    return ofThePlace.empty() ? body.palette : ofThePlace;
}

TEST_F(Stages, InABonusStageEnemiesAreDrawnAsThePlayersAre) {
    for (const std::string& scene : BONUS) {
        Enter(scene);
        const std::string ofPlayers = ColoursOf(*StageController::Instance->players.at(0));
        for (const Wave* wave : World::FindAll<Wave>())
            for (const auto& kind : wave->waveConfig_normal.For(1).enemies) {
                const std::string& name = kind->Host().Name();
                // Spawned within the stage that was entered, so that the enemy is painted as this
                // place demands, and not as in the scene before.
                const auto& enemy = *World::Spawn("Fighters/" + name).Get<PlayerController>();
                EXPECT_EQ(ColoursOf(enemy), ofPlayers) << name << " in " << scene;
            }
    }
}

// Goes through the campaign in order and remembers the last rank of each kind of enemy. A newcomer
// may have any rank; who returns needs at least the first, and no less than last time.
TEST_F(Stages, WhoComesAgainInALaterStageIsAVeteranAndNeverALesserOne) {
    std::map<std::string, int> ranks;  // of all who have been met
    std::map<std::string, std::set<std::string>> newcomers;
    for (const std::string& scene : CAMPAIGN) {
        Enter(scene);
        const auto* veterans = World::FindFirst<Veterans>();
        // Gathered for the whole stage first, so that a kind in two gangs of the same stage does
        // not count as one who has returned.
        std::set<std::string> gangs;
        for (const Wave* wave : World::FindAll<Wave>())
            for (const auto& enemy : wave->waveConfig_normal.For(1).enemies)
                gangs.insert(enemy->Host().Name());
        for (const std::string& kind : gangs) {
            const auto isOne = [&](const WaveConfig::Enemies& list) {
                return std::ranges::any_of(list, [&](auto& each) { return each->Host().Name() == kind; });
            };
            // Asked from the highest rank down, so a kind that stands in several lists has the
            // highest of them.
            const int rank = isOne(veterans->feared)     ? 3
                             : isOne(veterans->hardened) ? 2
                             : isOne(veterans->seasoned) ? 1
                                                         : 0;
            if (ranks.contains(kind)) {
                // Whoever had rank 0 before needs 1 now, and whoever had 2 needs 2 or 3.
                EXPECT_GE(rank, std::max(ranks[kind], 1)) << kind << " in " << scene;
            } else {
                newcomers[scene].insert(kind);
            }
            ranks[kind] = rank;
        }
    }
    // Only these must be new in their stage; others may come along with them, hence a superset and
    // not equality.
    for (const auto& [scene, expected] : decltype(newcomers){{"Level01", {"nip", "hush", "dollop", "sapo"}},
                                                             {"Level02", {"gristle", "clank"}},
                                                             {"Level03", {"twine", "moxie"}},
                                                             {"Level04", {"omen"}},
                                                             {"Level05", {"brisk"}},
                                                             {"Level06", {"tallow"}}})
        EXPECT_THAT(newcomers[scene], testing::IsSupersetOf(expected)) << scene;
}

TEST_F(Stages, AFriendsBlowOnACrateSparksHereToo) {
    Enter("Level01");
    const Vector2 place{500, 60};
    // The hit is handed to the crate directly, without anybody striking. One frame then passes
    // before the sparks are counted.
    World::FindFirst<ItemContainer>()->RPCHit(0, place, 0);
    Loop::Frame(1 / 60.f);
    const auto sparks = World::FindAll<HitSparkItem>();
    // Exactly one at that very place: none would mean that the blow is not shown, two that it is
    // shown twice.
    EXPECT_EQ(std::ranges::count_if(sparks, [&](auto* spark) { return Vector2(spark->Position()) == place; }),
              1);
}

TEST_F(Stages, EachRankOfVeteransTakesMoreHitsHarderAndIsWorthMore) {
    const Veterans& veterans = *World::Spawn("Stage/Veterans").Get<Veterans>();
    // The first rank is measured against a default one, so it too has to be above the default
    // values and differ in its palette.
    Veterans::Rank before;
    for (const Veterans::Rank& rank : veterans.ranks) {
        EXPECT_GT(rank.life, before.life);
        EXPECT_GT(rank.damage, before.damage);
        EXPECT_GT(rank.points, before.points);
        EXPECT_NE(rank.palette, before.palette);
        EXPECT_LT(rank.life, 2);
        before = rank;
    }
}

TEST_F(Stages, OnTheBridgeEachLevelBringsOneNewKindAtMostUntilAllHaveCome) {
    Enter("ModeTrovalis_Level06");
    // How many kinds appear for the first time at each level. Levels that bring nobody new have no
    // entry and so are not checked below.
    std::map<int, int> news;
    const EndlessWave& wave = *World::FindFirst<EndlessWave>();
    for (const auto& kind : wave.m_enemies) ++news[kind->StartAppearingAtLevel];
    EXPECT_TRUE(wave.m_maxEnemiesInScenePerPlayer == 2 && wave.m_maxEnemiesAttackPerPlayer == 1)
        << "at first";
    EXPECT_TRUE(wave.m_waveTime > 5 && wave.m_waveTime < 12) << "of two seconds each";
    // A float, since 10 divided by a whole number of levels would otherwise be cut off.
    const float tenLevels = 10;
    // The growth over ten levels: one more every third level makes about 3.3, which lies within 3
    // plus or minus 1.
    EXPECT_NEAR(tenLevels / wave.m_increaseEnemiesInSceneEachLevels * wave.m_increaseEnemiesInSceneBy, 3, 1)
        << "more at once";
    EXPECT_NEAR(tenLevels / wave.m_increaseEnemiesInAttackEachLevels * wave.m_increaseEnemiesInAttackBy, 2, 1)
        << "more who attack";
    for (auto [level, kinds] : news) {
        // The fight opens with two kinds at level 0, so that the first gang is mixed; each later
        // entry brings a single one.
        EXPECT_EQ(kinds, level == 0 ? 2 : 1) << "new kinds at level " << level;
        EXPECT_LE(level, 12);
    }
}

TEST_F(Stages, BossesStandNoLessAgainstTwoAndMoreOnTheHardestDifficulty) {
    for (const char* name :
         {"SrWilmaro", "HardOkko", "Espirro", "Tatalmiro", "CyberVelmo", "Baron", "BigBoss"}) {
        const auto& boss = *World::Spawn(std::string("Bosses/") + name).Get<StageBoss>();
        for (const auto* life :
             {&boss.bossLife_easy, &boss.bossLife_normal, &boss.bossLife_hard, &boss.bossLife_elite})
            EXPECT_GE(life->f_lifeForTwoPlayer, life->f_lifeForOnePlayer) << name;
        // Only the two ends are compared strictly; the steps between them may be equal.
        EXPECT_GT(boss.bossLife_elite.f_lifeForOnePlayer, boss.bossLife_easy.f_lifeForOnePlayer) << name;
        EXPECT_GT(boss.bossLife_elite.f_lifeForTwoPlayer, boss.bossLife_easy.f_lifeForTwoPlayer) << name;
    }
}

// Throws a knife at each boss twice, once from his own lane and once 30 beside it. Only the first
// may cost him life.
TEST_F(Stages, AThrownWeaponHurtsABossInItsLaneAndFallsBack) {
    for (const char* name : {"SrWilmaro", "HardOkko", "Espirro", "Tatalmiro", "CyberVelmo", "Baron"})
        for (float depth : {0.f, 30.f}) {
            Enter(std::string("arenas/") + name);
            StageBoss& boss = *World::Find("Boss")->Get<StageBoss>();
            // Waits up to ten seconds for the battle to begin.
            for (int frame = 0; frame < 600 && !boss.b_startBattle; ++frame) Loop::Frame(1 / 60.f);
            // The boss has to stay where he is, or the distance and the lane set below would no
            // longer hold when the knife arrives.
            boss.b_stopMovimentationProcessor = true;
            auto& player = dynamic_cast<NormalPlayerController&>(*StageController::Instance->players.at(0));
            // Shared with the player's input, so the test can go on pressing and releasing the
            // buttons after handing it over.
            const auto buttons = std::make_shared<DummyPlayerInput>();
            player.input_playerInput->SetUserInput(buttons);
            // The ground reference and the position are set to the same value in one go. For a
            // boss at 400, 50 and a depth of 30 the player stands at 300, 20.
            player.SetTransformPosition(player.v2_groundReference =
                                            boss.v2_groundReference - Vector2{100, depth});
            // Turned towards the boss, who stands to his right, and not to be hit, so that nothing
            // interrupts the throw.
            player.b_right = player.hits.b_disableReceiveHit = true;
            auto& knife = *World::Spawn("Items/Knife", {100, 40}).Get<ItemWeapon>();
            player.items.CatchItem(&knife, /*blockRpc=*/false);
            const float life = boss.f_currentLife;
            buttons->KickPressed(true);
            bool hasFlown = false;
            // Ends as soon as the knife has flown and come to rest, or after a second at the
            // latest.
            for (int frame = 0; frame < 60 && (!hasFlown || knife.b_thrown); ++frame) {
                Loop::Frame(1 / 60.f);
                // The button is released after the first frame, so that a single throw comes of
                // it.
                buttons->ResetAll();
                hasFlown |= knife.b_thrown;
            }
            EXPECT_TRUE(hasFlown) << name;
            EXPECT_EQ(boss.f_currentLife < life, depth == 0) << name;
            // A knife that missed may still be on its way after a second, so only the hit one must
            // have fallen.
            EXPECT_TRUE(depth != 0 || !knife.b_thrown) << name;
        }
}

TEST_F(Stages, AGreatSuperClearsTheStreetOfCommonEnemiesAndASmallOneLeavesThemStanding) {
    const SpecialContent& specials = *World::Spawn("Stage/Specials").Get<SpecialContent>();
    const SpecialContent& ofMatches = *World::Spawn("Stage/MatchSpecials").Get<SpecialContent>();
    const auto damage = [](const auto& attack) { return attack->GetAttackConfigurations()->f_damage; };
    for (const auto& character : PlayableCharacterList::Get()) {
        SCOPED_TRACE(character->resourcePath);
        const float life = World::Spawn(character->resourcePath).Get<PlayerController>()->f_maxLife;
        // One index serves all four lists, so the specials must stand in the same order in each of
        // them, in both templates.
        for (size_t i = 0; i < specials.list_specialLevel1.size(); ++i) {
            if (!character->IsPlayable()) {
                // An enemy with 100 life loses more than 50 but less than 100 to a small super,
                // and more than 100 to a great one.
                EXPECT_TRUE(damage(specials.list_specialLevel1[i]) < life &&
                            damage(specials.list_specialLevel1[i]) > life / 2);
                EXPECT_GT(damage(specials.list_specialLevel2[i]), life);
            } else {
                const float his =
                    World::Spawn(character->resourcePathVersus).Get<PlayerController>()->f_maxLife;
                EXPECT_LT(damage(ofMatches.list_specialLevel1[i]), damage(ofMatches.list_specialLevel2[i]));
                // Between players even a great super takes less than two fifths: below 80 of a
                // life of 200. The life is that of the match version of the fighter.
                EXPECT_LT(damage(ofMatches.list_specialLevel2[i]), 0.4f * his);
            }
        }
    }
}

TEST_F(Stages, EachLevelOfAMoveCostsMoreThanTheOneBeforeAndALifeTheSameEachTime) {
    std::vector<std::vector<int>> prices = Content::Data("data/upgrades")["prices"];
    ASSERT_EQ(prices.size(), 5u) << "four moves and a life";
    // The last row holds the price of a life. It is copied before pop_back removes it, so that the
    // loop below sees nothing but moves.
    const std::vector<int> life = prices.back();
    prices.pop_back();
    EXPECT_EQ(life, std::vector(3, life.front()));
    for (const std::vector<int>& move : prices) {
        SCOPED_TRACE(testing::PrintToString(move));
        ASSERT_EQ(move.size(), 3u);
        // A life must be worth considering beside a move: at 500, a move's first level has to cost
        // less than 2000 and its last more than 500.
        EXPECT_TRUE(4 * life.front() > move.front() && life.front() < move.back())
            << "a life costs " << life.front();
        for (size_t level = 1; level < move.size(); ++level) {
            // Each level is dearer than the one before, but less than eight times as dear: after
            // 300 the next may cost from 301 to 2399.
            EXPECT_GT(move[level], move[level - 1]);
            EXPECT_LT(move[level], 8 * move[level - 1]) << "nobody would ever have that much";
        }
    }
}
