// The stages as players find them.
#include <gtest/gtest.h>

#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/Sprite.h"
#include "events/dialog/DialogBox.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/scenery/Scenery.h"
#include "stage/session/GameSession.h"
#include "stage/waves/EndlessWave.h"
#include "start/Game.h"

class LevelTest : public testing::Test {
protected:
    ~LevelTest() override {
        World::Clear(true);
        Rooms::Reset();
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
    }
    static GameSession& SeatTwoPlayers() {
        Game::Start();
        GameSession::Seats seats = GameSession::FreeSeats();
        for (int i = 0; i < 2; ++i)
            seats[size_t(i)]->JoinGame(PlayableCharacterList::GetCharacter(i + 2),
                                       PlatformEnvironment::GetConnectedControllerList()[size_t(i)]);
        return GameSession::Create(std::move(seats));
    }
    void Enter(const std::string& scene) {
        Game::Start();
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        Pass(1);
    }
    static void Pass(int seconds) {
        for (int i = 0; i < seconds * 60; ++i) Loop::Frame(1 / 60.f);
    }
    // Otherwise the game would halt for a moment when the first one comes.
    static bool IsReadyToCome(const PlayableCharacter& enemy) {
        const long ofNobody = SpriteCollection::Load("sprites/gantry").use_count();
        return SpriteCollection::Load("sprites/" + enemy.Host().Name()).use_count() > ofNobody;
    }
};

TEST_F(LevelTest, TheFirstStageHasAPlayerAndAGangForEveryDifficulty) {
    Enter("Level01");
    EXPECT_EQ(StageController::Instance->players.size(), 1u);
    std::vector<Wave*> waves = World::FindAll<Wave>();
    EXPECT_FALSE(waves.empty());
    float last = 0;
    int id = 0;
    for (Wave* wave : waves) {
        EXPECT_EQ(wave->i_id, ++id);
        EXPECT_GT(wave->GetLeftLimit(), last) << "the wave before would be passed by";
        last = wave->GetLeftLimit();
        for (auto* config : {&wave->waveConfig_easy, &wave->waveConfig_normal, &wave->waveConfig_hard,
                             &wave->waveConfig_elite})
            for (size_t players : {1, 2}) {
                EXPECT_FALSE(config->For(players).enemies.empty());
                EXPECT_GT(config->For(players).maxInScene, 0);
                EXPECT_GT(config->For(players).maxAttack, 0);
            }
        const WaveConfig::Crowd two = wave->GetCurrentWaveConfig().For(2);
        for (const auto* kinds : {&two.enemies, &two.sporadicEnemies})
            for (const Ref<PlayableCharacter>& kind : *kinds)
                EXPECT_TRUE(IsReadyToCome(*kind)) << kind->Host().Name();
    }
}

TEST_F(LevelTest, EachHasItsOwnStreetMusicTalksAndBoss) {
    Game::Start();
    struct {
        const char *street, *music, *musicOfMatch, *boss;
    } stages[] = {{"neon_mile", "street", "street", "SrWilmaroController"},
                  {"steam_docks", "docks", "baths", "HardOkkoController"},
                  {"tiger_fair", "fair", "carousel", "EspirroController"},
                  {"moss_park", "park", "park", "TatalmiroController"},
                  {"power_plant", "plant", "plant", "CyberVelmoController"},
                  {"gantry_tower", "tower", "tower", "BossController"},
                  {"grid_zero", "grid", "grid", ""},
                  {"paper_town", "paper", "paper", ""}};
    int number = 0;
    for (const auto& [street, music, musicOfMatch, boss] : stages) {
        const std::string name = "Level0" + std::to_string(++number);
        for (const std::string& scene : {name, "Versus_" + name}) {
            SCOPED_TRACE(scene);
            Scenes::Load(scene);
            Scenes::ChangeIfAsked();
            const std::vector<Scenery*> places = World::Find("Street")->GetAllBelow<Scenery>();
            ASSERT_FALSE(places.empty());
            EXPECT_EQ(places.back()->collection->Name(), "scenery/" + std::string(street));
            EXPECT_EQ(World::Find("Music")->Get<SoundSource>()->clip,
                      SoundClip::Load(scene == name ? music : musicOfMatch));
            if (scene != name) continue;
            EXPECT_EQ(World::Find("Screen/Talk")->Get<DialogBox>()->DialogFile, "Dialogs/Dialogs" + name);
            const auto& bosses = StageController::Instance->bosses;
            EXPECT_EQ(bosses.empty() ? "" : std::string(bosses[0]->GetType().name), boss);
        }
    }
}

TEST_F(LevelTest, TheLivesModeStartsItsWaveAfterItsBanner) {
    Enter("ModeTrovalis_Level06");
    EXPECT_EQ(StageController::Instance->players.size(), 1u);
    EXPECT_FALSE(StageController::Instance->wave_currentWave);
    Pass(7);
    EXPECT_EQ(GameState::currentDifficulty, Game_Difficulty::ELITE);
    const auto* wave = dynamic_cast<EndlessWave*>(StageController::Instance->wave_currentWave.Get());
    ASSERT_TRUE(wave);
    for (const EndlessWave::Kind& kind : wave->m_enemies) EXPECT_TRUE(IsReadyToCome(*kind->Enemy));
    EXPECT_FALSE(StageController::Instance->enemies.empty());
}

TEST_F(LevelTest, ABonusStageDressesItsPlayersInItsOwnManner) {
    for (const auto& [scene, palette] : {std::pair{SceneOfBonusStage(Level::LevelEX1), "neon"},
                                         {SceneOfBonusStage(Level::LevelEX2), "paper"},
                                         {"Level01", "default"}}) {
        Enter(scene);
        auto& player = dynamic_cast<NormalPlayerController&>(*StageController::Instance->players.at(0));
        EXPECT_EQ(player.GetStrikingSprite()->palette, palette);
    }
}

TEST_F(LevelTest, WhoLeavesInAWaveTakesTheFighterAlong) {
    GameSession& session = SeatTwoPlayers();
    Enter("ModeTrovalis_Level06");
    Pass(7);
    StageController& stage = *StageController::Instance;
    EXPECT_EQ(stage.players.size(), 2u);
    int forTwo = stage.wave_currentWave->GetMaxEnemiesAttack();
    session.GetPlayer(1)->DropFromGame();
    Pass(1);
    EXPECT_EQ(stage.players.size(), 1u);
    EXPECT_FALSE(session.GetPlayer(1)->m_playerController);
    EXPECT_LT(stage.wave_currentWave->GetMaxEnemiesAttack(), forTwo);
}
