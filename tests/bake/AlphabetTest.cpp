#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "bake/lettering/Alphabet.h"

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
        for (const std::string& letter : Alphabet::Split(ReadWhole(entry.path())))
            EXPECT_TRUE(letter == "\n" || std::find(known.begin(), known.end(), letter) != known.end())
                << entry.path() << " uses '" << letter << "'";
    }
}

TEST(Alphabet, CountingDigitsKeepTheirPlace) {
    Alphabet alphabet("content/lettering/alphabet.txt");
    for (const char* digit : {"1", "4", "7", "9"})
        EXPECT_EQ(alphabet.Advance(digit, {}), alphabet.Advance("0", {})) << digit;
}
