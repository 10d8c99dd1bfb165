/*
 * Checks two bakers by their results and their complaints. The alphabet must know the letters that
 * the texts use and give the tested digits one width, and a faulty street must be refused with a
 * message that names both the file and the culprit. The content paths are relative, so the tests
 * need the project's root as their working directory.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "bake/lettering/Alphabet.h"
#include "bake/stages/neon_mile/Street.h"

namespace fs = std::filesystem;

static std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

TEST(Alphabet, HasEveryLetterThatTheTextsUse) {
    Alphabet alphabet("content/lettering/alphabet.txt");
    std::vector<std::string> known = alphabet.Letters();
    for (const auto& entry : fs::recursive_directory_iterator("content/texts")) {
        if (!entry.is_regular_file()) continue;
        // A line break may come out of the split without being among the known letters.
        for (const std::string& letter : Alphabet::Split(ReadWhole(entry.path())))
            EXPECT_TRUE(letter == "\n" || std::find(known.begin(), known.end(), letter) != known.end())
                << entry.path() << " uses '" << letter << "'";
    }
}

TEST(Alphabet, CountingDigitsKeepTheirPlace) {
    Alphabet alphabet("content/lettering/alphabet.txt");
    // The digits are measured against "0", so a number keeps its width while it counts up.
    for (const char* digit : {"1", "4", "7", "9"})
        EXPECT_EQ(alphabet.Advance(digit, {}), alphabet.Advance("0", {})) << digit;
}

TEST(Street, TellsFileAndFieldOfAMistake) {
    struct Case {
        const char *fronts, *mistake;
    };
    // The last row is well typed. There the number itself must be refused, so more than the types
    // of the fields is checked.
    for (const Case& wrong : {Case{R"([{"kind": "castle"}])", "castle"},
                              {R"([{"kind": "bar", "width": "wide"}])", "width"},
                              {R"([{"kind": "shop", "texture": "fur"}])", "fur"},
                              {R"([{"kind": "bar", "width": 400}])", "pixels before the street"}}) {
        fs::path file = fs::path(testing::TempDir()) / "crooked_street.json";
        // The temporary stream closes at the end of this statement, so the whole text is on disk
        // before BakeStreet opens the file.
        std::ofstream(file) << R"({"length": 500, "road": [], "fronts": )" << wrong.fronts << "}";
        try {
            BakeStreet(file, fs::path(testing::TempDir()) / "crooked.sheet");
            ADD_FAILURE() << wrong.fronts << " was baked";
        } catch (const std::exception& error) {
            std::string said = error.what();
            EXPECT_NE(said.find("crooked_street.json"), std::string::npos) << said;
            EXPECT_NE(said.find(wrong.mistake), std::string::npos) << said;
        }
    }
}
