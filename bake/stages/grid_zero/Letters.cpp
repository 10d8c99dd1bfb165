/*
 * Turns text into open lines, ready to be stroked as neon. GLYPHS keeps each character as strokes
 * of digit pairs, Letters scales and places them, and LettersWidth tells a caller beforehand how
 * wide the result will be. Every character moves the pen equally far, so the width depends on the
 * number of characters alone. A character outside the table throws in Letters but still counts in
 * LettersWidth.
 */
#include "bake/stages/grid_zero/Letters.h"

#include <cctype>
#include <map>
#include <stdexcept>
#include <string>

namespace grid_zero {

// Polylines on a grid of 4 x 6, "xy" per point.
static const std::map<char, std::string_view> GLYPHS = {
    {'A', "06 02 20 42 46|04 44"},
    {'B', "00 30 41 42 33 03|33 44 45 36 06 00"},
    {'C', "41 30 10 01 05 16 36 45"},
    {'D', "00 30 41 45 36 06 00"},
    {'E', "40 00 06 46|03 33"},
    {'F', "40 00 06|03 33"},
    {'G', "41 30 10 01 05 16 36 45 43 23"},
    {'H', "00 06|40 46|03 43"},
    {'I', "10 30|20 26|16 36"},
    {'J', "40 45 36 16 05"},
    {'K', "00 06|40 03 46"},
    {'L', "00 06 46"},
    {'M', "06 00 23 40 46"},
    {'N', "06 00 46 40"},
    {'O', "10 30 41 45 36 16 05 01 10"},
    {'P', "06 00 30 41 42 33 03"},
    {'Q', "10 30 41 45 36 16 05 01 10|24 46"},
    {'R', "06 00 30 41 42 33 03|23 46"},
    {'S', "41 30 10 01 02 13 33 44 45 36 16 05"},
    {'T', "00 40|20 26"},
    {'U', "00 05 16 36 45 40"},
    {'V', "00 26 40"},
    {'W', "00 16 23 36 40"},
    {'X', "00 46|40 06"},
    {'Y', "00 23 40|23 26"},
    {'Z', "00 40 06 46"},
    {'0', "10 30 41 45 36 16 05 01 10"},
    {'1', "11 20 26|16 36"},
    {'2', "01 10 30 41 42 06 46"},
    {'3', "00 40 23 33 44 45 36 16 05"},
    {'4', "36 30 04 44"},
    {'5', "40 00 02 32 43 45 36 06"},
    {'6', "40 20 02 05 16 36 45 44 33 03"},
    {'7', "00 40 16"},
    {'8', "13 02 01 10 30 41 42 33 13 04 05 16 36 45 44 33"},
    {'9', "06 26 44 41 30 10 01 02 13 43"},
    {'-', "13 33"},
    {'!', "20 24|26 26"},
    {':', "22 22|25 25"},
    {' ', ""},
    {'?', "01 10 30 41 42 23 24|26 26"},
    {'.', "26 26"},
    {',', "25 16"},
    {'\'', "20 21"},
    {'&', "46 02 11 20 31 32 04 05 16 26 44"},
    {'+', "13 33|22 24"},
    {'/', "40 06"},
    {'_', "06 46"},
};
// A glyph's four columns, narrowed by 0.9, take 3.6; with the gap of 1.7 that makes the advance of
// 5.3. Change one of these and the others must follow.
static const double ADVANCE = 5.3, GAP = 1.7;  // in sixths of the height

std::vector<Path> Letters(std::string_view text, double x, double y, double height) {
    double unit = height / 6;
    std::vector<Path> paths;
    for (char letter : text) {
        auto glyph = GLYPHS.find(letter);
        if (glyph == GLYPHS.end())
            throw std::invalid_argument("the stroke alphabet has no '" + std::string(1, letter) + "'");
        std::vector<Point> run;
        // Runs one step past the end and reads a stroke mark there, so the last stroke is closed
        // by the same branch as the others.
        for (size_t i = 0; i <= glyph->second.size(); ++i) {
            char mark = i < glyph->second.size() ? glyph->second[i] : '|';
            if (std::isdigit(mark)) {
                // Takes the second digit of the pair too, so digits in the table must come in
                // twos. At a height of 60, "26" lands 18 right of x and 60 below y.
                double column = mark - '0', row = glyph->second[++i] - '0';
                run.push_back({x + column * unit * 0.9, y + row * unit});
            } else if (mark == '|' && !run.empty()) {
                paths.push_back(Polyline(run));
                run.clear();
            }
        }
        // A space has no strokes and still moves the pen on.
        x += unit * ADVANCE;
    }
    return paths;
}

double LettersWidth(std::string_view text, double height) {
    // No gap follows the last letter: two letters at a height of 60 are 89 wide.
    return (double(text.size()) * ADVANCE - GAP) * height / 6;
}

}  // namespace grid_zero
