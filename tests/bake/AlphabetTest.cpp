/*
 * Checks the lettering in content/lettering/alphabet.txt for coverage of the texts under
 * content/texts, for digits of equal advance and for distinct shapes. Each test loads its own
 * Alphabet, so none depends on another. The paths are relative, so the tests must run from the
 * directory that holds content.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>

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

// A letter as the ends of its strokes, in units of half a brush.
static std::vector<std::pair<int, int>> ShapeOf(const Alphabet& alphabet, const std::string& letter) {
    std::vector<std::pair<int, int>> shape;
    for (const Path& stroke : alphabet.Write(letter, 0, 0, {}))
        for (const Segment& part : stroke.segments) {
            const bool isCurve = part.kind == Segment::Kind::Curve;
            // Halving and rounding makes near misses equal: ends at 13 and 13.8 become 6.5 and
            // 6.9, and both count as 7.
            shape.emplace_back(std::lround(part.v[isCurve ? 4 : 0] / 2),
                               std::lround(part.v[isCurve ? 5 : 1] / 2));
        }
    return shape;
}

TEST(Alphabet, NoTwoLettersLookAlike) {
    Alphabet alphabet("content/lettering/alphabet.txt");
    std::map<std::vector<std::pair<int, int>>, std::string> letters;
    for (const std::string& letter : alphabet.Letters()) {
        if (letter.size() > 1 || !std::isalnum(letter[0])) continue;
        // try_emplace keeps the letter that had this shape first, so a later lookalike gets that
        // other letter back and the comparison below names both.
        const std::string& first = letters.try_emplace(ShapeOf(alphabet, letter), letter).first->second;
        EXPECT_EQ(first, letter);
    }
}
