#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "audio/Volumes.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "frontend/SavedSettings.h"
#include "gui/loading/TempLoadAsync.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "start/CommandLine.h"
#include "start/Game.h"

namespace fs = std::filesystem;
using PlatformEnvironment::Kind;

TEST(CommandLine, AWrongWordIsNamed) {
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
        {{"--scene"}, "needs its NAME"},
        {{"--fast"}, "no switch --fast"},
    };
    for (const auto& [words, said] : cases)
        EXPECT_THAT([&] { CommandLine::Read(words); },
                    testing::ThrowsMessage<CommandLine::Mistake>(testing::HasSubstr(said)));
}

TEST(CommandLine, FilesAreThoseOfTheFolderItWasStartedIn) {
    const CommandLine line = CommandLine::Read({"--headless", "--input", "README.md", "--frames", "7"});
    EXPECT_EQ(line.run.inputFile, fs::current_path() / "README.md");
    EXPECT_EQ(line.run.frames, 7);
}

namespace PlatformEnvironment {
static void PrintTo(Kind kind, std::ostream* out) { *out << (kind == Kind::Phone ? "Phone" : "Desktop"); }
}  // namespace PlatformEnvironment

class StartTest : public testing::TestWithParam<Kind> {
protected:
    StartTest() {
        fs::create_directories(folder);
        Game::Start();
    }
    ~StartTest() override {
        SavedSettings::askedLanguage.reset();
        World::Clear(true);
        fs::remove_all(folder);
    }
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
    for (int frame = 0; frame < 10; ++frame) Loop::Frame(0);

    StartAgain();
    EXPECT_EQ(VolumeBGM(), 0);
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::Italian);

    SavedSettings::askedLanguage = Language::French;
    StartAgain();
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::French);
}

TEST_P(StartTest, ALoaderTakesAFewFramesHoweverSlowTheDisk) {
    StartAgain();
    TempLoadAsync::SetLevelName("Level01");
    RunHeadless(
        CommandLine::Read({"--scene", "LoadingAsync", "--frames", "10", "--report", folder / "report"}).run,
        {});
    EXPECT_EQ(nlohmann::json::parse(std::ifstream(folder / "report"))["scenes"],
              nlohmann::json({"LoadingAsync", "Level01"}));
}
