#include "core/walk/Wall.h"
#include "engine/service/GameServices.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/StageController_Trovalis.h"
#include "stage/waves/EndlessWave.h"
#include "tests/stage/StageWithSeats.h"
#include "tests/support/TwoMachines.h"

class EndlessWaveTest : public StageWithSeats {
protected:
    StageController_Trovalis& stage = MakeStage();
    NormalPlayerController& player = Join(0, {100, 40});
    EndlessWave& wave = World::Create("wave").Add<EndlessWave>();

    StageController_Trovalis& MakeStage() {
        StageController& usual = Stage();
        auto& endless = World::Create("endless").Add<StageController_Trovalis>();
        endless.stageRef_stageReferences = usual.stageRef_stageReferences;
        endless.map_collision = usual.map_collision;
        return endless;
    }

    EndlessWaveTest() {
        SceneObject& place = World::Create("spawn");
        place.SetPosition({300, 40});
        wave.list_spawnPoint = {&place};
        wave.m_waveTime = 1;
        wave.m_maxEnemiesInScenePerPlayer = 2;
        wave.m_maxEnemiesAttackPerPlayer = 1;
        street.Step();
    }

    EndlessEnemyConfig& AddKind(int character, int from = 0, int to = 0, int most = 0) {
        wave.m_enemies.push_back(std::make_shared<EndlessEnemyConfig>(
            EndlessEnemyConfig{PlayableCharacterList::GetCharacter(character), from, to, most, false, 0}));
        return *wave.m_enemies.back();
    }
    std::vector<int> Kinds() {
        std::vector<int> ids;
        for (auto& kind : wave.EnemiesToCreate()) ids.push_back(kind->Enemy->characterID);
        return ids;
    }
};

TEST_F(EndlessWaveTest, RisesWhenItsTimeIsOverAndNobodyIsLeft) {
    AddKind(50);
    wave.m_timeBetweenLevels = 1;
    wave.m_waveWidth = 470;
    player.f_currentSpecial = 0;
    wave.Host().SetPosition({80, 0});
    for (int times = 0; times < 2; ++times) wave.StartWave();
    EXPECT_EQ(std::pair(wave.GetLeftLimit(), wave.GetRightLimit()), std::pair(80.f, 550.f));
    EXPECT_EQ(stage.GetWaveLevel(), 1);
    street.Wait(2.5f);  // only every second frame counts
    EXPECT_EQ(stage.enemies.size(), 2u);
    EXPECT_EQ(wave.f_currentTime, 0);
    EXPECT_EQ(wave.CurrentWaveLevel(), 0);
    KillEnemies();
    street.Step(3);
    EXPECT_EQ(wave.CurrentWaveLevel(), 1);
    EXPECT_EQ(stage.GetWaveLevel(), 2);
    EXPECT_EQ(player.f_currentSpecial, 0.1f);
    street.Wait(1.5f);
    EXPECT_TRUE(stage.enemies.empty());
    street.WaitUntil([&] { return !stage.enemies.empty(); });
    World::Create("another try").Add<StageController_Trovalis>();
    street.Step();
    EXPECT_EQ(stage.GetWaveLevel(), 0);
}

TEST_F(EndlessWaveTest, WaitsForWhoIsOnTheWayWhenItsTimeIsOver) {
    AddKind(50);
    wave.m_waveTime = 100;
    wave.m_maximumWaveLevel = 1;
    wave.m_maxEnemiesInScenePerPlayer = 1;
    player.f_currentSpecial = 0;
    wave.StartWave();
    street.Wait(1);
    stage.KillEnemies();
    street.WaitUntil([&] { return stage.enemies.empty(); });
    wave.f_currentTime = 0.1f;
    street.WaitUntil([&] { return wave.f_currentTime == 0; });
    street.Step(3);
    EXPECT_TRUE(stage.enemies.empty());
    EXPECT_EQ(wave.CurrentWaveLevel(), 0);
    street.Wait(0.5f);
    EXPECT_EQ(stage.enemies.size(), 1u);
    stage.KillEnemies();
    street.WaitUntil([&] { return stage.enemies.empty(); });
    street.Step(3);
    EXPECT_EQ(wave.CurrentWaveLevel(), 1);
    EXPECT_TRUE(wave.b_waveEnded) << "it has no more";
    EXPECT_GT(player.f_currentSpecial, 0);
}

TEST_F(EndlessWaveTest, OnlineOnlyTheMasterSaysThatALevelIsOver) {
    AddKind(50);
    TwoMachines machines;
    GameState::isOnline = true;
    Rooms::SetMaster(Rooms::Others().front().id);
    Rooms::Deliver();
    wave.StartWave();
    street.Wait(4);
    EXPECT_EQ(wave.f_currentTime, 0);
    EXPECT_EQ(wave.CurrentWaveLevel(), 0);
    EXPECT_TRUE(stage.enemies.empty());
    Rooms::Reset();
}

TEST_F(EndlessWaveTest, BringsOneAfterTheOtherFromWhereTheWayIsFree) {
    AddKind(50);
    wave.m_waveTime = 100;
    wave.m_maxEnemiesInScenePerPlayer = 3;
    SceneObject& behindWall = World::Create("spawn");
    behindWall.SetPosition({-200, 40});
    wave.list_spawnPoint.push_back(&behindWall);
    SceneObject& truck = World::Create("truck");
    truck.SetPosition({-200, 40});
    truck.Add<TriggerBox>().size = {200, 200};
    truck.Add<Wall>();
    street.Step();
    wave.StartWave();
    for (size_t count : {1, 2, 3}) {
        street.WaitUntil([&] { return stage.enemies.size() >= count; });
        EXPECT_EQ(stage.enemies.size(), count);
        EXPECT_GT(stage.enemies.back()->v2_groundReference.x, 0);
        street.Wait(0.4f);
        EXPECT_EQ(stage.enemies.size(), count);
    }
    street.Wait(1);
    EXPECT_EQ(stage.enemies.size(), 3u);
}

TEST_F(EndlessWaveTest, BringsMoreAndOthersFromLevelToLevel) {
    AddKind(50, 0, 3);
    AddKind(80, 0, 3);
    AddKind(70, 2);
    wave.m_increaseEnemiesInSceneEachLevels = 2;
    wave.m_increaseEnemiesInSceneBy = 0.5f;
    wave.m_increaseEnemiesInAttackEachLevels = 3;
    wave.m_increaseEnemiesInAttackBy = 1;
    wave.m_waveTime = 7;
    wave.StartWave();
    struct {
        int most, attackers;
        std::vector<int> kinds;
    } levels[] = {
        {2, 1, {50, 80}}, {2, 1, {50, 80}}, {2, 1, {50, 80, 70}}, {2, 2, {50, 80, 70}}, {3, 2, {70}}};
    for (auto& [most, attackers, kinds] : levels) {
        EXPECT_EQ(wave.CurrentEnemiesInScene(), most);
        EXPECT_EQ(wave.GetMaxEnemiesAttack(), attackers);
        EXPECT_EQ(Kinds(), kinds);
        EXPECT_EQ(wave.f_currentTime, 7);
        wave.IncrementWaveLevel();
    }
    wave.m_increaseEnemiesInSceneBy = 1000;
    wave.IncrementWaveLevel();
    EXPECT_EQ(wave.CurrentEnemiesInScene(), stage.MaximumNumberOfEnemies);
}

TEST_F(EndlessWaveTest, MultipliesItsLimitsByThePlayers) {
    for (auto [multiplier, two] : {std::pair{1.5f, 3}, {1.25f, 2}}) {  // halves go to the even neighbour
        wave.m_enemiesPerPlayerMultiplier = multiplier;
        EXPECT_EQ(wave.GetEnemiesPerPlayerMultiplier(), 1);
        NormalPlayerController& second = street.AddFighter({200, 40});
        EXPECT_EQ(wave.GetEnemiesPerPlayerMultiplier(), two);
        World::Destroy(second.Host());
        street.Step();
    }
}

TEST_F(EndlessWaveTest, SendsTwoPlayersTwiceAsManyAndRestsInASuper) {
    AddKind(50);
    wave.m_waveTime = 100;
    street.AddFighter({200, 40});
    wave.StartWave();
    street.Wait(4);
    EXPECT_EQ(stage.enemies.size(), 4u);
    EXPECT_EQ(wave.GetMaxEnemiesAttack(), 2);
    const float left = wave.f_currentTime;
    StageController::SpecialInAction = true;
    street.Wait(2);
    EXPECT_EQ(wave.f_currentTime, left);
    StageController::SpecialInAction = false;
    street.Wait(2);
    EXPECT_LT(wave.f_currentTime, left);
}

TEST_F(EndlessWaveTest, KeepsToTheLimitsOfEachKindHoweverTheyLeave) {
    EndlessEnemyConfig& kind = AddKind(50, 0, 0, 1);
    wave.m_waveTime = 100;
    wave.StartWave();
    EXPECT_EQ(wave.MaximumAvailableNumberOfEnemies(), 1);
    street.Wait(2);
    EXPECT_EQ(stage.enemies.size(), 1u);
    EXPECT_EQ(kind.CurrentNumberInScreen, 1);
    Kill(*stage.enemies.at(0));
    street.Wait(1);
    EXPECT_EQ(stage.enemies.size(), 1u);
    World::Destroy(stage.enemies.at(0)->Host());  // taken away by another machine
    street.Wait(1);
    EXPECT_EQ(stage.enemies.size(), 1u);
    EXPECT_EQ(kind.CurrentNumberInScreen, 1);
    street.AddFighter({200, 40});
    for (const bool isForEach : {false, true}) {
        kind.UseMaxNumberPerPlayer = isForEach;
        EXPECT_EQ(wave.MaximumAvailableNumberOfEnemies(), isForEach ? 2 : 1);
    }
}

TEST_F(EndlessWaveTest, MixesItsKindsAndPlacesButKeepsToTheirLimits) {
    AddKind(50, 0, 0, 1);
    EndlessEnemyConfig& second = AddKind(80, 0, 0, 2);
    AddKind(70, 3);  // in a later level
    SceneObject& place = World::Create("spawn");
    place.SetPosition({100, 40});
    wave.list_spawnPoint.push_back(&place);
    wave.m_waveTime = 100;
    wave.m_maxEnemiesInScenePerPlayer = 15;
    wave.StartWave();
    EXPECT_EQ(wave.MaximumAvailableNumberOfEnemies(), 3);
    second.MaximumNumberInScreen = 0;
    street.Wait(20);
    std::map<int, int> kinds;  // how many there are of each
    std::set<float> places;
    for (const Ref<PlayerController>& enemy : stage.enemies) {
        ++kinds[dynamic_cast<NormalPlayerController&>(*enemy).i_characterID];
        places.insert(enemy->v2_groundReference.x);
    }
    EXPECT_EQ(kinds, (std::map<int, int>{{50, 1}, {80, 14}}));
    EXPECT_EQ(places, (std::set{100.f, 300.f}));
}

TEST_F(EndlessWaveTest, WaitsWhileAScriptHoldsItAndNeedsEnemies) {
    LogLines log;
    wave.StartWave();
    EXPECT_EQ(log.Count("No Enemy set for this EndlessWave [wave]"), 1);
    EXPECT_FALSE(wave.b_waveStarted);
    AddKind(50);
    wave.m_wavePaused = true;
    wave.StartWave();
    street.Wait(2);
    EXPECT_EQ(wave.f_currentTime, 1);
    EXPECT_TRUE(stage.enemies.empty());
}

TEST_F(EndlessWaveTest, SendsTheScoreOfWhoHasNoLivesLeft) {
    LogLines log;
    GameState::currentPlayMode = Game_Mode::MODETROVALIS;
    for (const int points : {500, 700}) Seat(0).IncreaseScore(points);
    Kill(player);
    EXPECT_EQ(player.f_currentLife, player.f_maxLife) << "on to the next life";
    EXPECT_EQ(log.Count("Sending Player"), 0);
    Seat(0).KillPlayer(&player);
    EXPECT_EQ(log.Count("Sending Player 0 score: 1200"), 1);
    street.Wait(1);
    EXPECT_EQ(stage.GetTimeLeft(), 0);
}

TEST_F(EndlessWaveTest, SendsTheScoreOfWhoLeavesOnce) {
    for (bool hasLivesLeft : {true, false}) {
        LogLines log;
        auto& next = World::Create("endless").Add<StageController_Trovalis>();
        Seat(0).actionDead.Clear();
        Seat(0).actionDead.Add<&StageController::OnLivesEmpty>(next);
        Seat(0).m_totalScore = 1200;
        if (!hasLivesLeft) Seat(0).KillPlayer(&player);
        World::Destroy(next.Host());
        street.Step();
        EXPECT_EQ(log.Count("Sending Player 0 score: 1200"), 1) << hasLivesLeft;
    }
}

TEST_F(EndlessWaveTest, SendsTheScoresOfBothButNoneOfWhoHasNone) {
    Join(1);
    for (const int points : {0, 900}) {
        LogLines log;
        Seat(0).m_totalScore = Seat(1).m_totalScore = points;
        auto& next = World::Create("endless").Add<StageController_Trovalis>();
        next.AppQuits();
        EXPECT_EQ(log.Count("Sending Player"), points == 0 ? 0 : 2);
        World::Destroy(next.Host());
        street.Step();
        EXPECT_EQ(log.Count("Sending Player"), points == 0 ? 0 : 2) << "once";
    }
}

TEST_F(EndlessWaveTest, SendsEachScoreOfThisMachineUnderItsFightersName) {
    auto& next = World::Create("endless").Add<StageController_Trovalis>();
    Seat(0).JoinGame(PlayableCharacterList::GetCharacter(1), std::make_shared<NetworkDummyInput>());
    Join(1);
    Seat(0).m_totalScore = 900;
    Seat(1).m_totalScore = 1200;
    World::Destroy(next.Host());
    street.Step();
    const auto scores = GameServices::ShowScores("BestOfTrovalisMode");
    ASSERT_EQ(scores.size(), 1u) << "a friend's are his own";
    EXPECT_EQ(scores[0].points, 1200);
    EXPECT_EQ(scores[0].player, Seat(1).m_selectedCharacter->characterName());
}
