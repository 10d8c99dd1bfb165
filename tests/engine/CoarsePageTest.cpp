// Sheets are finer than the coarse frame: of three of their pixels along a side it shows two.
#include "engine/sprite/CoarsePage.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
constexpr uint8_t CLEAR = 0, WHITE = 1, GREY = 2, RED = 3;
// Two blocks: white with its right third clear, and all red.
const std::vector<uint8_t> FINE = {WHITE, WHITE, CLEAR, RED, RED, RED,  //
                                   WHITE, WHITE, CLEAR, RED, RED, RED,  //
                                   WHITE, WHITE, CLEAR, RED, RED, RED};

Palette MakePalette() {
    Palette palette{};
    palette[WHITE] = {255, 255, 255, 255};
    palette[GREY] = {90, 90, 90, 90};
    palette[RED] = {200, 0, 0, 255};
    return palette;
}
}  // namespace

TEST(CoarsePageTest, PixelsAreMixedByWhatTheyCover) {
    const Palette palette = MakePalette();
    std::vector<uint8_t> fine;
    // Each index becomes its four bytes, so 18 indexes give 72 bytes.
    for (uint8_t index : FINE) fine.insert(fine.end(), palette[index].begin(), palette[index].end());
    const std::vector<uint8_t> coarse = CoarsePixels({6, 3, false, {}}, fine);
    ASSERT_EQ(coarse.size(), 4u * 2 * 4);
    // A row has 4 pixels of 4 bytes, hence 16. Added to that, 3 and 7 are the alpha of the first
    // two pixels, 8 and 12 the red of the last two. The second pixel spans fine columns 1.5 to 3:
    // half a white one and a whole clear one, so 0.5 of 1.5 is covered.
    for (size_t row : {0, 1}) {
        EXPECT_EQ(coarse[row * 16 + 3], 255);
        EXPECT_NEAR(coarse[row * 16 + 7], 255 / 3, 6) << "a third of it is covered";
        EXPECT_EQ(coarse[row * 16 + 8], 200);
        EXPECT_EQ(coarse[row * 16 + 12], 200);
    }
}

TEST(CoarsePageTest, IndexesBetweenTwoColoursTakeTheNearestOfThePalette) {
    // A third of white comes to about 85 in each channel, and the 90 of GREY is the nearest to
    // that.
    EXPECT_EQ(IndexMixer({{"default", MakePalette()}}).Coarse({6, 3, true, {}}, FINE),
              (std::vector<uint8_t>{WHITE, GREY, RED, RED, WHITE, GREY, RED, RED}));
}

TEST(CoarsePageTest, WhatOnlyAnotherPaletteTellsApartStaysApart) {
    constexpr uint8_t LINE = 4, PALE_LINE = 5;
    Palette standard = MakePalette(), neon = standard;
    // By the standard palette alone LINE equals WHITE and PALE_LINE equals GREY. Only neon, where
    // the first two differ in red, can decide for the right index of each pair.
    standard[LINE] = standard[WHITE];
    standard[PALE_LINE] = standard[GREY];
    neon[LINE] = {0, 255, 255, 255};
    neon[PALE_LINE] = {0, 90, 90, 90};
    std::vector<uint8_t> fine = FINE;
    std::ranges::replace(fine, WHITE, LINE);
    EXPECT_EQ(IndexMixer({{"default", standard}, {"neon", neon}}).Coarse({6, 3, true, {}}, fine),
              (std::vector<uint8_t>{LINE, PALE_LINE, RED, RED, LINE, PALE_LINE, RED, RED}));
}
