/*
 * Checks how text tables are parsed and how the localization tool serves them to callers and to
 * labels. The first two tests call ReadTextTable directly, on handmade bytes and on the built
 * tables. The others use a fixture that moves the process into a temporary folder, writes small
 * tables there and collects the log lines, so a test can also tell what was reported and what
 * passed in silence. The tool looks for its tables relative to the working directory, so a table
 * must be written before its language is first chosen.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/log/Log.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/sprite/TextMesh.h"
#include "localization/LocalizationTool.h"
#include "localization/LocalizedTextMesh.h"
#include "localization/TextNames.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::string_literals;

// A table is a decimal count, a zero byte, and then the texts, each ended by a zero byte. Blanks
// and a plus sign around the count are accepted, but a negative count, trailing letters or a count
// that the bytes cannot hold gives an empty table. A text without its closing zero keeps its place
// as nullopt: "2", "a", "cut off" gives two entries, of which the second is missing. An empty text
// is a real entry.
TEST(TextTableTest, TakesWhatIsThereAndNoMore) {
    struct {
        std::string bytes;
        TextTable table;
    } cases[] = {
        {"3\0x\0\0y\0"s, {"x", "", "y"}},
        {" +2 \0a\0b\0"s, {"a", "b"}},
        {"2\0a\0cut off"s, {"a", std::nullopt}},
        {"1\0a\0too many\0"s, {"a"}},
        {"0\0a\0"s, {}},
        {"-1\0a\0"s, {}},
        {"2x\0a\0b\0"s, {}},
        {"2000000000\0a\0"s, {}},
        {"99999999999\0a\0"s, {}},
        {"3", {}},
        {"", {}},
    };
    for (auto& [bytes, table] : cases) EXPECT_EQ(ReadTextTable(bytes), table) << bytes;
}

TEST(BakedTexts, SayYesInEachLanguage) {
    for (const auto& [language, yes] : {std::pair{Language::English, "YES"},
                                        {Language::French, "OUI"},
                                        {Language::Italian, "SÌ"},
                                        {Language::German, "JA"},
                                        {Language::Spanish, "SÍ"},
                                        {Language::Portuguese, "SIM"}}) {
        // The path is relative, so this test must start in the directory that holds the build
        // folder.
        std::ifstream in(
            std::string("build/content/LocalizedStrings/Strings_") + LANGUAGE_NAMES[size_t(language)].table,
            std::ios::binary);
        const TextTable table = ReadTextTable(std::string(std::istreambuf_iterator<char>(in), {}));
        // An entry that is present but cut off shows up as "nothing", while a table too short to
        // hold the id makes at() throw, which also fails the test.
        EXPECT_EQ(table.at(IDS_YES).value_or("nothing"), yes) << NameOf(language);
    }
}

// Works in a folder of its own, with tables of a few texts.
class LocalizationTest : public testing::Test {
protected:
    // The members are initialized before this body runs, so home already holds the old working
    // directory. The move into the folder must precede Write, whose paths are relative. A text's
    // position in the list is its id: "OK" is 0 and "CANCEL" is 1.
    LocalizationTest() {
        fs::create_directories(folder / "build/content/LocalizedStrings");
        fs::current_path(folder);
        Write("ENU", {"OK", "CANCEL", "{1} hits {0}, {0} falls", "up\\ndown"});
        Write("FRA", {"D'accord"});
        Write("DEU", {"Gut"});
    }
    // The process leaves the folder before it is deleted, and later tests find the directory they
    // were started in. The listener captures this object, so it must be gone before the object is.
    ~LocalizationTest() override {
        World::Clear(true);
        Log::RemoveListener(listener);
        fs::current_path(home);
        fs::remove_all(folder);
    }
    static fs::path TableOf(const std::string& language) {
        return "build/content/LocalizedStrings/Strings_" + language;
    }
    // Writes the format that ReadTextTable expects: {"OK"} becomes "1", a zero byte, "OK" and
    // another zero byte.
    static void Write(const std::string& language, const std::vector<std::string>& texts) {
        std::ofstream out(TableOf(language), std::ios::binary);
        out << texts.size() << '\0';
        for (const std::string& text : texts) out << text << '\0';
    }

    // The process id keeps test processes that run at the same time out of each other's folder.
    fs::path home = fs::current_path(),
             folder = fs::temp_directory_path() / ("texts" + std::to_string(getpid()));
    std::vector<std::string> lines;
    // Declared after lines, because the callback appends to that vector.
    int listener = Log::AddListener([this](Log::Type, const std::string& line) { lines.push_back(line); });
};

// An id can be given as a constant, as its name in either case, or as a number in a string. An
// empty name and an id beyond the table give an empty text without a report; only an unknown name
// is logged.
TEST_F(LocalizationTest, TextsAreFoundByIdAndByName) {
    LocalizationTool::InitWithLanguage(Language::English);
    EXPECT_EQ(LocalizationTool::GetText(IDS_CANCEL), "CANCEL");
    EXPECT_EQ(LocalizationTool::GetText("ids_cancel"), "CANCEL");
    EXPECT_EQ(LocalizationTool::GetText("1"), "CANCEL");
    EXPECT_EQ(LocalizationTool::GetText(""), "");
    EXPECT_EQ(LocalizationTool::GetText(IDS_BACK), "");
    EXPECT_EQ(LocalizationTool::FindText(IDS_BACK), nullptr);
    EXPECT_THAT(lines, ElementsAre());
    EXPECT_EQ(LocalizationTool::GetText("IDS_NONSENSE"), "");
    EXPECT_THAT(lines, ElementsAre(HasSubstr("IDS_NONSENSE")));
}

TEST_F(LocalizationTest, ANameIsPortugueseInPortugueseAndEnglishElsewhereUnlessItHasATextOfItsOwn) {
    Write("PTB", {"OK"});
    for (const auto& [language, name] :
         {std::pair{Language::Portuguese, "PIPO"}, {Language::French, "PIP"}}) {
        LocalizationTool::InitWithLanguage(language);
        EXPECT_EQ(LocalizationTool::GetName("PIP", "PIPO"), name);
    }
    // One more entry than the id, so that the last entry is the one with that id. It wins over
    // both names passed to GetName.
    std::vector<std::string> texts(IDS_NAME_BARON_GANTRY + 1);
    texts.back() = "EL BARÓN";
    Write("SPA", texts);
    LocalizationTool::InitWithLanguage(Language::Spanish);
    EXPECT_EQ(LocalizationTool::GetName("BARON GANTRY", "BARÃO GANTRY"), "EL BARÓN");
}

TEST_F(LocalizationTest, PlaceholdersAndLineBreaksAreFilledInOnRequest) {
    LocalizationTool::InitWithLanguage(Language::English);
    EXPECT_EQ(LocalizationTool::Format(2, {"Nip", "Rook"}), "Rook hits Nip, Nip falls");
    // A placeholder without a matching argument stays in the text as it is.
    EXPECT_EQ(LocalizationTool::Format(2, {"Nip"}), "{1} hits Nip, Nip falls");
    // The table holds a backslash and an n as two characters; they become a real line break only
    // when the second argument is true.
    EXPECT_EQ(LocalizationTool::GetText(3), "up\\ndown");
    EXPECT_EQ(LocalizationTool::GetText(3, true), "up\ndown");
}

TEST_F(LocalizationTest, ALanguageIsReadOnceUntilItIsDisposedOf) {
    LocalizationTool::InitWithLanguage(Language::French);
    // With its file gone, French can come only from the cache when it is chosen again.
    fs::remove(TableOf("FRA"));
    LocalizationTool::InitWithLanguage(Language::German);
    LocalizationTool::InitWithLanguage(Language::French);
    EXPECT_EQ(LocalizationTool::GetText(IDS_OK), "D'accord");
    LocalizationTool::InitWithLanguage(Language::German);
    // German is the current language and stays; French is dropped. Choosing French once more has
    // to read the missing file, which leaves no texts.
    LocalizationTool::DisposeUnusedCache();
    EXPECT_EQ(LocalizationTool::GetText(IDS_OK), "Gut");
    LocalizationTool::InitWithLanguage(Language::French);
    EXPECT_EQ(LocalizationTool::Count(), 0);
}

// A language value out of range falls back to English, while a known language without a table
// stays current with no texts. Each case logs one line, in this order.
TEST_F(LocalizationTest, AnUnknownLanguageIsEnglishAndAMissingTableIsReported) {
    LocalizationTool::InitWithLanguage(Language(77));
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::English);
    EXPECT_EQ(LocalizationTool::GetText(IDS_OK), "OK");
    LocalizationTool::InitWithLanguage(Language::Italian);
    EXPECT_EQ(LocalizationTool::CurrentLanguage(), Language::Italian);
    EXPECT_EQ(LocalizationTool::Count(), 0);
    EXPECT_THAT(lines, ElementsAre(HasSubstr("77"), HasSubstr("Italian")));
}

TEST_F(LocalizationTest, ALabelShowsItsTextInItsLanguagesSize) {
    RegisterTypes<TextMesh, LocalizedTextMesh>();
    Content::AddTemplate("Label", R"({"components": {"TextMesh": {"text": "as drawn"}, "LocalizedTextMesh":
        {"referenceID": "IDS_OK", "scaleAdjust": [1, 0.5, 1, 1, 1, 1]}}})");
    Content::AddTemplate("Plain",
                         R"({"components": {"TextMesh": {"text": "as drawn"}, "LocalizedTextMesh": {}}})");
    LocalizationTool::InitWithLanguage(Language::English);
    SceneObject& label = World::Spawn("Label");
    EXPECT_EQ(label.Get<TextMesh>()->text, "OK");
    EXPECT_EQ(World::Spawn("Plain").Get<TextMesh>()->text, "as drawn");

    // The second of the six scale factors belongs to French, so the label shrinks to half its size
    // when it is refreshed.
    LocalizationTool::InitWithLanguage(Language::French);
    label.Get<LocalizedTextMesh>()->RefreshString();
    EXPECT_EQ(label.Get<TextMesh>()->text, "D'accord");
    EXPECT_EQ(label.LocalScale(), Vector2(0.5f, 0.5f));

    // The French table has one text, so id 1 is missing and the label shows a marker with the id
    // instead of staying blank.
    label.Get<LocalizedTextMesh>()->referenceID = IDS_CANCEL;
    label.Get<LocalizedTextMesh>()->RefreshString();
    EXPECT_EQ(label.Get<TextMesh>()->text, "#MISSING_ID_1");
}
