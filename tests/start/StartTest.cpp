/*
 * Checks how a run of the game gets under way: how its command line is read, what a headless run
 * presses and reports, and how a save carries over from one start to the next. The command line
 * tests need no world. The save tests share a fixture that runs once for each platform and keeps
 * its file in a temporary folder, and they start the game several times in one process to see what
 * survives. The world and the asked language belong to the whole process, so the tests that change
 * them have to put them back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "audio/Volumes.h"
#include "core/fighter/PlayerController.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "frontend/SavedSettings.h"
#include "gui/loading/TempLoadAsync.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/KeyboardInput.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/session/GameSession.h"
#include "start/CommandLine.h"
#include "start/Game.h"
#include "start/Report.h"

namespace fs = std::filesystem;
using PlatformEnvironment::Kind;

TEST(CommandLine, AWrongWordIsNamed) {
    // Each case holds only a part of the message, so the rest can be reworded. A number with
    // letters behind it is refused, not cut short, and 65536 is one more than the highest port.
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{"--frames", "abc"}, "--frames: \"abc\" is no whole number"},
        {{"--frames", "12x"}, "\"12x\""},
        {{"--every", "0"}, "from 1 on"},
        {{"--seed", "-1"}, "--seed"},
        {{"--language", "german"}, "German"},
        {{"--lines", "900"}, "neither 720 nor 1080"},
        {{"--shot", "no/such/folder.png"}, "can't be written"},
        {{"--report", "content"}, "can't be written"},
        {{"--input", "nothing.txt"}, "can't be read"},
        {{"--input", "content"}, "can't be read"},
        {{"--server", "host:65536"}, "no name or IPv4 address"},
        {{"--server", "host:27x"}, "no name or IPv4 address"},
        {{"--server", "my host"}, "no name or IPv4 address"},
        {{"--scene"}, "needs its NAME"},
        {{"--fast"}, "no switch --fast"},
    };
    // The words are read inside a function, because ThrowsMessage has to call it itself to catch
    // the mistake.
    for (const auto& [words, said] : cases)
        EXPECT_THAT([&] { CommandLine::Read(words); },
                    testing::ThrowsMessage<CommandLine::Mistake>(testing::HasSubstr(said)));
}

TEST(CommandLine, EachSwitchDoesItsOwnWork) {
    const CommandLine line =
        CommandLine::Read({"--window", "--language", "German", "--lines", "1080", "--console", "--scene",
                           "Level03", "--seed", "9", "--headless", "--server", "host:2700", "--every", "4"});
    EXPECT_TRUE(line.window && line.console && line.headless);
    // What wasn't asked for stays off. These two are read on their own further down.
    EXPECT_FALSE(line.phone || line.help);
    EXPECT_EQ(line.language, Language::German);
    EXPECT_EQ(line.lines, 1080);
    EXPECT_EQ(line.server, "host:2700");
    EXPECT_EQ(line.run.scene, "Level03");
    EXPECT_EQ(line.run.seed, 9u);
    EXPECT_EQ(line.run.every, 4);
    EXPECT_TRUE(CommandLine::Read({"--phone"}).phone);
    EXPECT_TRUE(CommandLine::Read({"--help"}).help);
    EXPECT_THAT(CommandLine::Help(), testing::HasSubstr("\n  --scene NAME           starts there\n"));
}

TEST(CommandLine, FilesAreThoseOfTheFolderItWasStartedIn) {
    const CommandLine line =
        CommandLine::Read({"--headless", "--input", "README.md", "--frames", "7", "--shot", "shot.png",
                           "--strip", "strip.png", "--report", "report.json", "--save", "save.dat"});
    EXPECT_EQ(line.run.frames, 7);
    for (const auto& [file, name] : {std::pair{line.run.inputFile, "README.md"},
                                     {line.run.shotFile, "shot.png"},
                                     {line.run.stripFile, "strip.png"},
                                     {line.run.reportFile, "report.json"},
                                     {line.saveFile, "save.dat"}})
        EXPECT_EQ(file, fs::current_path() / name);
}

TEST(HeadlessRuns, PressTheUsualKeysOfBothSeats) {
    const std::vector<SeatKeys> seats = Game::ForHeadlessRuns().seats;
    for (int seat : {0, 1})
        for (int button = 0; button < 10; ++button)
            EXPECT_EQ(seats[size_t(seat)].at(NameOf(INPUT_TYPE(button))),
                      KeyboardInput(seat).GetKeyBinding(INPUT_TYPE(button)))
                << seat << " " << NameOf(INPUT_TYPE(button));
}

TEST(HeadlessRuns, ReportWhoStandsWhere) {
    Game::Start();
    GameSession::CreateDefault();
    Scenes::Load("Level01");
    Scenes::ChangeIfAsked();
    for (int frame = 0; frame < 60; ++frame) Loop::Frame(1 / 60.f);
    StageController& stage = *StageController::Instance;
    // From here to the report no frame is run, so the game can't change the numbers that are set,
    // such as a life of 12 or a clock of 70, before they are read back.
    World::Spawn("Fighters/nip", {150, 40}).Get<PlayerController>()->f_currentLife = 12;
    stage.timeLeft = 70;
    stage.i_lastBeatenWave = 2;
    stage.players.at(0)->f_currentLife = 34;
    GameSession::Instance->GetPlayer(0)->m_totalScore = 340;
    stage.cameraController_camera->SetPosition({250, 0});
    nlohmann::ordered_json report;
    WriteReport(report);
    EXPECT_EQ(report["scene"], "Level01");
    EXPECT_EQ(report["clock"], 70);
    EXPECT_EQ(report["camera"], 250);
    EXPECT_EQ(report["lastWave"], 2);
    EXPECT_EQ(report["players"].at(0)["seat"], 0);
    EXPECT_EQ(report["players"].at(0)["life"], 34);
    EXPECT_EQ(report["enemies"].at(0)["x"], 150);
    EXPECT_EQ(report["enemies"].at(0)["life"], 12);
    EXPECT_EQ(report["seats"].at(0)["character"], "rook");
    EXPECT_EQ(report["seats"].at(0)["lives"], LifeManager::LIVES_OF_A_RUN);
    EXPECT_EQ(report["seats"].at(0)["score"], 340);
    // This test has no fixture to tidy up after it, so it clears the world and the rooms itself.
    World::Clear(true);
    Rooms::Reset();
}

namespace PlatformEnvironment {
// Has to stand in the namespace of Kind, where GoogleTest looks for it. The platforms then show by
// name in the test's output.
static void PrintTo(Kind kind, std::ostream* out) { *out << (kind == Kind::Phone ? "Phone" : "Desktop"); }
}  // namespace PlatformEnvironment

class StartTest : public testing::TestWithParam<Kind> {
protected:
    StartTest() {
        fs::create_directories(folder);
        Game::Start();
    }
    ~StartTest() override {
        // The asked language is static and goes before the saved one, so it would decide the
        // language in later tests as well.
        SavedSettings::askedLanguage.reset();
        World::Clear(true);
        fs::remove_all(folder);
    }
    // Stands for leaving the game and starting it again: the world goes, and the platform is
    // chosen anew with the same save file. What the last start wrote is therefore what this one
    // reads.
    void StartAgain() {
        World::Clear(true);
        PlatformEnvironment::Choose(GetParam(), "", folder / "save");
        Game::ReadSave();
    }

    const fs::path folder = fs::temp_directory_path() / ("start-" + std::to_string(getpid()));
};
INSTANTIATE_TEST_SUITE_P(Platforms, StartTest, testing::Values(Kind::Desktop, Kind::Phone));

TEST_P(StartTest, TheSaveIsInForceBeforeTheFirstScene) {
    StartAgain();
    SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    save.GetPreferences().SetVolumeBGM(0);
    save.GetPreferences().SetLanguageID(Language::Italian);
    save.IncreaseCommitVal();
    PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/false);
    // Frames of 0 s give the saving its turns without any time passing in the game.
    for (int frame = 0; frame < 10; ++frame) Loop::Frame(0);

    StartAgain();
    EXPECT_EQ(VolumeBGM(), 0);
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::Italian);

    // The save still says Italian, so French shows that the asked language wins over the saved
    // one.
    SavedSettings::askedLanguage = Language::French;
    StartAgain();
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::French);
}

TEST_P(StartTest, WhatIsBeingSavedIsOnTheDiskWhenTheGameIsLaidAside) {
    StartAgain();
    Loop::Frame(0);
    PlatformEnvironment::GetAppOwnerSaveData()->SetAmountXP(70);
    PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
    // No frame runs between the commit and the pause, so the pause itself has to see to it that
    // the save is written before the next start reads it.
    World::AppPaused(true);
    StartAgain();
    EXPECT_EQ(PlatformEnvironment::GetAppOwnerSaveData()->AmountXP(), 70);
}

TEST_P(StartTest, ALoaderTakesAFewFramesHoweverSlowTheDisk) {
    StartAgain();
    TempLoadAsync::SetLevelName("Level01");
    RunHeadless(
        CommandLine::Read({"--scene", "LoadingAsync", "--frames", "10", "--report", folder / "report"}).run,
        {});
    // Both names, in this order, show that the loader came first and had handed over to the level
    // within the ten frames.
    EXPECT_EQ(nlohmann::json::parse(std::ifstream(folder / "report"))["scenes"],
              nlohmann::json({"LoadingAsync", "Level01"}));
}
