// Waves that are said once, and enemies who have been about.
#include <gtest/gtest.h>

#include "core/attack/Combo.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/sprite/Sprite.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"

class GangTest : public testing::Test {
protected:
    GangTest() { Game::Start(); }
    ~GangTest() override { World::Clear(true); }

    static SceneObject& Make(const char* json) {
        Content::AddTemplate("Test", json);
        return World::Spawn("Test");
    }
};

TEST_F(GangTest, DifficultyAndSecondPlayerAddToWhatIsSaid) {
    Wave& wave = *Make(R"({"template": "Stage/Wave", "components": {"Wave": {"i_id": 1, "gang": {
        "who": ["nip"], "rare": ["sapo"], "rareShare": 0.3, "seconds": 5, "atOnce": 2, "attackers": 1, "hard": {"also": ["omen"], "atOnce": 3},
        "elite": {"atOnce": 4}, "second": {"attackers": 2}}}}})")
                      .Get<Wave>();
    auto figures = [](const WaveConfig& config, size_t players) {
        const WaveConfig::Crowd crowd = config.For(players);
        return std::vector{int(crowd.enemies.size()), crowd.maxInScene, crowd.maxAttack};
    };
    EXPECT_EQ(figures(wave.waveConfig_normal, 1), (std::vector{1, 2, 1}));
    EXPECT_EQ(figures(wave.waveConfig_easy, 1), (std::vector{1, 1, 1})) << "somebody always attacks";
    EXPECT_EQ(figures(wave.waveConfig_hard, 2), (std::vector{2, 7, 4}));
    EXPECT_EQ(figures(wave.waveConfig_elite, 1), (std::vector{1, 6, 3}));
    EXPECT_EQ(wave.waveConfig_easy.f_waveTime, 4);
    for (auto [difficulty, config] : {std::pair{Game_Difficulty::OKKO, &wave.waveConfig_easy},
                                      {Game_Difficulty::HARD, &wave.waveConfig_hard},
                                      {Game_Difficulty::ELITE, &wave.waveConfig_elite},
                                      {Game_Difficulty::NORMAL, &wave.waveConfig_normal}}) {
        GameState::currentDifficulty = difficulty;
        EXPECT_EQ(&wave.GetCurrentWaveConfig(), config) << NameOf(difficulty);
    }
    for (const size_t players : {1, 2})
        EXPECT_EQ(wave.waveConfig_hard.For(players).sporadicEnemies.at(0)->Host().Name(), "sapo");
    EXPECT_EQ(wave.waveConfig_hard.f_sporadicPerc, 0.3f);
    GameState::currentDifficulty = Game_Difficulty::OKKO;
    wave.StartWave();
    EXPECT_EQ(wave.f_currentTime, 4);
    GameState::currentDifficulty = Game_Difficulty::NORMAL;
}

TEST_F(GangTest, AWaveThatWouldCountAsBeatenOnlineIsAMistake) {
    const auto twoWaves = [](const char* first, const char* second) {
        Make((std::string(R"({"children": [{"template": )") + first +
              R"(}, {"position": [600, 0], "template": "Stage/Wave", "components": {"Wave": {)" + second +
              "}}}]}")
                 .c_str());
    };
    const char* gang = R"("Stage/Wave", "components": {"Wave": {"i_id": 1}})";
    EXPECT_NO_THROW(twoWaves(gang, R"("i_id": 2)"));
    World::Clear(true);
    EXPECT_THROW(twoWaves(gang, ""), ContentError) << "it has no number";
    World::Clear(true);
    EXPECT_THROW(twoWaves(gang, R"("i_id": 1)"), ContentError) << "it has the same";
    World::Clear(true);
    EXPECT_THROW(twoWaves(R"("Bosses/Escort")", R"("i_id": 2)"), ContentError) << "a boss comes last";
    World::Clear(true);
    EXPECT_THROW(Make(R"({"components": {"StageController": {}}, "children": [{"template": "Stage/Wave"}]})"),
                 ContentError)
        << "nor has a stage's first";
}

TEST_F(GangTest, VeteransLookDifferentAndAreTougher) {
    auto figures = [](const char* kind) {
        auto& enemy = *World::Spawn(std::string("Fighters/") + kind).Get<NormalPlayerController>();
        const PlayerAttacksInfo& blows = enemy.attacks.info_attacks;
        const auto& chain = blows.list_combos.at(0)->comboList.at(0).attackList;
        std::vector<float> damage;
        for (const auto& blow :
             {blows.attackInfo_commonPunch, blows.attackInfo_commonKick, blows.attackInfo_jumpPunch,
              blows.attackInfo_jumpKick, blows.attackInfo_grabCommonAttack,
              blows.attackInfo_grabFinisherAttack, blows.attackInfo_grabForwardThrow,
              blows.attackInfo_grabBackThrow, blows.attackInfo_grabSuplexThrow, blows.list_blitzPunch.at(0),
              blows.list_blitzKick.at(0), chain.back()})
            damage.push_back(blow->GetAttackConfigurations()->f_damage);
        return std::tuple{enemy.f_currentLife, enemy.i_deahtPoints, damage,
                          enemy.GetStrikingSprite()->palette};
    };
    auto [life, points, damage, palette] = figures("nip");
    for (float& each : damage) each *= 1.2f;
    const auto hush = figures("hush");
    Make(R"({"template": "Stage/Veterans", "components": {"Veterans": {
        "seasoned": ["sapo"], "hardened": ["nip"], "feared": ["dollop"]}}})");
    for (int each = 0; each < 2; ++each)
        EXPECT_EQ(figures("nip"), std::tuple(std::round(life * 1.4f), points * 6 / 5, damage, "alt2"));
    EXPECT_EQ(std::get<3>(figures("sapo")), "alt1");
    EXPECT_EQ(std::get<3>(figures("dollop")), "alt3");
    EXPECT_EQ(figures("hush"), hush);
}
