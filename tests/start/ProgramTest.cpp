// The program that ./play runs, as somebody starts it.
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using testing::HasSubstr;

// Takes the path of the running test program and puts another file name in its place, so the game
// is found beside it whatever folder the tests are started from.
static const std::string GAME = fs::canonical("/proc/self/exe").replace_filename("game");

class GameProgram : public testing::Test {
protected:
    GameProgram() { fs::create_directory(folder); }
    // The folder's name holds the process id, so test programs running side by side don't delete
    // each other's files.
    ~GameProgram() override { fs::remove_all(folder); }

    // Returns what it says.
    std::string Run(const std::string& switches) const {
        // What a graphics driver keeps for itself counts as lost once the driver is unloaded.
        const std::string command = "export ASAN_OPTIONS=detect_leaks=0; cd '" + folder.string() +
                                    "' && timeout 120 '" + GAME + "' --headless ";
        // The error output is joined to the usual one, so messages of both kinds are found. After
        // 120 s a hanging game is ended, and what it has said until then is returned.
        std::FILE* output = popen((command + switches + " 2>&1").c_str(), "r");
        std::string said;
        for (char line[256]; std::fgets(line, sizeof line, output);) said += line;
        pclose(output);
        return said;
    }
    std::string Read(const std::string& name) const {
        // A file that is missing reads as an empty string.
        std::ifstream file(folder / name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    const fs::path folder = fs::temp_directory_path() / ("game-" + std::to_string(getpid()));
};

TEST_F(GameProgram, DoesWhatItsCommandLineSays) {
    for (const auto& [switches, said] :
         {std::pair{"--console --scene PlainLobby --frames 1", "PlatformEnvironment_DevEditor\n"},
          {"--console --scene PlainLobby --frames 1 --phone", "PlatformEnvironment_Android\n"},
          {"--console --scene OnlineLobby --server 127.0.0.1:2", "http://127.0.0.1:2/status"},
          {"--scene Nowhere", "there is no scene \"Nowhere\""},
          {"--help", "--scene NAME"}})
        EXPECT_THAT(Run(switches), HasSubstr(said)) << switches;
}

TEST_F(GameProgram, DrawsTheSameEachTimeUnlessItIsToSpeakOrLookOtherwise) {
    // Each call writes over the same title.png, so the picture is read before the next one is
    // drawn. A run that says anything fails.
    const auto picture = [&](const std::string& switches) {
        EXPECT_EQ(Run("--scene TitleScreen --frames 30 --shot title.png " + switches), "");
        return Read("title.png");
    };
    const std::string english = picture("");
    EXPECT_THAT(english, testing::StartsWith("\x89PNG"));
    // Compared inside EXPECT_TRUE, since EXPECT_EQ would print both pictures byte by byte on a
    // failure.
    EXPECT_TRUE(picture("--save save") == english);
    EXPECT_TRUE(fs::exists(folder / "save.lock")) << "it holds its save";
    EXPECT_FALSE(picture("--language German") == english);
    EXPECT_GT(picture("--lines 1080").size(), english.size());
}

TEST_F(GameProgram, PressesWhatAScriptSaysForEachSeat) {
    const auto placesAfter = [&](const std::string& script) {
        // The stream is closed at the end of this statement, so the script is completely written
        // before the game reads it.
        std::ofstream(folder / "script") << "# where they go\n\n" << script;
        EXPECT_EQ(Run("--scene Versus_Level01 --frames 220 --input script --report report"), "");
        const auto report = nlohmann::json::parse(Read("report"));
        std::vector<float> places;
        for (const auto& player : report.at("players")) places.push_back(player.at("x"));
        return places;
    };
    // The empty script shows where the two go without keys. In the other, seat 0 holds RIGHT from
    // frame 160 to 190 and seat 1 holds LEFT and UP from 160 to the end at 220. The later frame is
    // written first, so the order in the script must not matter.
    const std::vector<float> before = placesAfter(""),
                             after = placesAfter("190 0 -\n160 0 RIGHT\n160 1 LEFT UP\n");
    const float first = after.at(0) - before.at(0), second = after.at(1) - before.at(1);
    EXPECT_GT(first, 10) << "to the right, for half a second";
    // If seat 0 got 20 to the right, seat 1 has to be more than 30 to the left, as it held its key
    // for twice as long.
    EXPECT_LT(second, -1.5f * first) << "to the left, for a whole one";
    std::ofstream(folder / "script") << "200 0 FLY";
    EXPECT_THAT(Run("--scene Level01 --input script"), HasSubstr("input line 1: there is no button FLY"));
}
