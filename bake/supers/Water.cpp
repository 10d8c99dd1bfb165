// A wave as high as the houses, something to ride it on, and a rubber duck that is far too big.
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/supers/Pictures.h"

// Draws the pictures of the water super: the wave, the board, the duck, and the small drop, foam
// and word. AddWater registers them, each drawn around its own anchor. Foam serves both the wave
// and the loose tuft; it takes its chance from a Dice that the caller owns, so the seed set there
// and the order of the draws decide the shapes. Within a picture, what is drawn later covers what
// came before.
static const Color DEEP = "#1a3f9a", SEA = "#2a7ae0", BRIGHT = "#5ac4f8", FOAM = "#f4fdff";

// Puts three puffs of random size and place round each crest point, all in one part. With a size
// of 30 their radius is 18 to 34.5 and they stray up to 18 from the point. Each crest point uses
// up nine numbers of the caller's dice, so an extra one changes all that is drawn from it
// afterwards.
static void Foam(cairo_t* c, const std::vector<Point>& crests, double size, Dice& dice) {
    Part foam{.paths = {}, .color = FOAM, .line = 3, .depth = 0.7};
    for (const Point& at : crests)
        for (int i = 0; i < 3; ++i) {
            double r = size * dice.Between(0.6, 1.15);
            foam.paths.push_back(Oval(at.x + dice.Between(-0.6, 0.6) * size,
                                      at.y + dice.Between(-0.5, 0.6) * size, r, r * 0.92));
        }
    DrawParts(c, {foam});
}

static void DrawWave(cairo_t* c) {
    // From the lower left corner up the back to the top at 290, -590, over to the lip at 520,
    // -262, then back through the hollow of the curl and out to the foot on the right.
    const Path wave = Blob({{-660, 20, true},
                            {-660, -330, true},
                            {-430, -372},
                            {-150, -470},
                            {90, -572},
                            {290, -590},
                            {452, -508},
                            {530, -372},
                            {520, -262, true},
                            {460, -338},
                            {372, -362},
                            {306, -300},
                            {300, -196},
                            {372, -92},
                            {520, -30},
                            {660, 20, true}});
    // Only the outer half of this stroke, 8 wide, survives the filling that follows. The thinner
    // one after the clip is lifted goes over the border again, where the streaks and the shadow
    // have run up to it.
    Strokes(c, {wave}, {{16, INK}});
    Trace(c, wave);
    // Takes the path that Trace has set as the clip and clears it, so the next shapes start from
    // an empty path.
    cairo_clip(c);
    Ramp(c, Box(-700, -640, 1400, 680), {BRIGHT, SEA, SEA, DEEP});
    // The water is drawn up into the crest: streaks that follow it.
    for (int i = 0; i < 11; ++i) {
        // k goes from 0 for the topmost streak to 1 for the lowest, and the streaks get thinner on
        // the way, from 30 to 16.
        const double k = i / 10.0, wide = 30 - 14 * k;
        // The first five points follow the upper side to the tip, the other four come back below
        // it. The gap between the sides is 1.5 times wide at the third point and 0.7 times at the
        // tail: 45 and 21 for the topmost streak.
        const Path streak = Blob({{-700 + 40 * k, -250 + 260 * k},
                                  {-260 + 60 * k, -330 + 290 * k},
                                  {80 + 70 * k, -470 + 360 * k},
                                  {300 - 60 * k, -540 + 300 * k},
                                  {440 - 150 * k, -470 + 250 * k, true},
                                  {300 - 60 * k, -540 + 300 * k + wide},
                                  {80 + 70 * k, -470 + 360 * k + wide * 1.5},
                                  {-260 + 60 * k, -330 + 290 * k + wide},
                                  {-700 + 40 * k, -250 + 260 * k + wide * 0.7}});
        // Streaks 1, 4, 7 and 10 are light and the others dark. All are faint, so they add up
        // where they overlap.
        Flat(c, streak, i % 3 == 1 ? Color("#8ae0ff").Alpha(0.16) : DEEP.Alpha(0.18));
    }
    // Inside the curl it is dark.
    Flat(c,
         Blob({{520, -262},
               {440, -366},
               {340, -396},
               {270, -320},
               {262, -190},
               {340, -60},
               {560, 20},
               {390, -100},
               {316, -200},
               {320, -296},
               {376, -350},
               {460, -326}}),
         DEEP.Alpha(0.7));
    // Foam, claws and drops reach beyond the wave and would be cut off without this. It drops
    // every clip on the context, not just the one set above, so a caller's own clip would be lost
    // as well.
    cairo_reset_clip(c);
    Strokes(c, {wave}, {{7, INK}});

    // One set of dice serves both rows of foam and the drops at the end. Changing a row moves
    // everything after it.
    Dice dice(4);
    Foam(c,
         {{-640, -336},
          {-560, -340},
          {-480, -356},
          {-400, -376},
          {-320, -402},
          {-240, -434},
          {-160, -468},
          {-80, -502},
          {0, -538}},
         30, dice);
    // Larger puffs, 42 instead of 30, where the wave breaks: over the top and down to the lip.
    Foam(c,
         {{80, -566},
          {160, -584},
          {240, -592},
          {320, -582},
          {400, -546},
          {460, -494},
          {506, -430},
          {528, -362}},
         42, dice);
    // Claws of foam reach out of the crest.
    std::vector<Part> claws;
    // Where each claw is rooted, its turn and its length. The first entry names the array type for
    // the whole list.
    for (auto [x, y, turn, length] : {std::array{524.0, -300.0, 100.0, 78.0},
                                      {470.0, -330.0, 128.0, 66.0},
                                      {552.0, -384.0, 62.0, 70.0},
                                      {520.0, -452.0, 38.0, 74.0},
                                      {414.0, -372.0, 150.0, 50.0}}) {
        const Bone b({x, y}, turn, length);
        // The outline is in the frame of the bone, so one shape serves all five claws. It begins
        // at -0.3, behind the root, so that the blunt end is hidden in the foam.
        claws.push_back({.paths = {Blob({{-0.3, -0.34},
                                         {0.35, -0.3},
                                         {0.9, 0.06},
                                         {1, 0.34, true},
                                         {0.6, 0.22},
                                         {0.2, 0.32},
                                         {-0.3, 0.34}},
                                        b)},
                         .color = FOAM,
                         .line = 3,
                         .depth = 0.7});
    }
    DrawParts(c, claws);
    for (int i = 0; i < 26; ++i) {
        // Spray flies off a point near the crest. Angles are in radians and y grows downwards, so
        // -1.4 is almost straight up and 0.5 slightly down, always to the right. The furthest drop
        // ends at 430 + 190 * 1.1 + 12 = 651, inside the 680 of the picture.
        double a = dice.Between(-1.4, 0.5), way = dice.Between(80, 190), r = dice.Between(4, 12);
        Flat(c, Oval(430 + way * std::cos(a) * 1.1, -470 + way * std::sin(a), r), i % 3 ? FOAM : BRIGHT, 4);
    }
}

static void DrawBoard(cairo_t* c) {
    const Path board = Blob(
        {{-150, -6}, {-110, 14}, {0, 24}, {110, 16}, {172, -26, true}, {110, -10}, {0, -4}, {-110, -14}});
    // The fin comes first so that the board covers its upper end. The stripe is longer than the
    // board at both ends, -170 to 180 against -150 to 172, and so runs its full length.
    DrawParts(
        c,
        {{.paths = {Blob({{-112, 10, true}, {-84, 14, true}, {-104, 52, true}})}, .color = "#e8403e"},
         {.paths = {board},
          .color = "#ffd84a",
          .details = {{Blob({{-170, 2}, {0, 12}, {180, -14}, {180, -4}, {0, 22}, {-170, 12}}), "#ff5d73", 0}},
          .line = 3}});
}

// Sits on its anchor and looks to the right, quite pleased.
static void DrawDuck(cairo_t* c) {
    const Color yellow = "#ffd02e";
    // Body, beak, head and wing, in this order: the head covers the root of the beak, which starts
    // at 150 while the head reaches 184, and it also covers the seam to the body.
    DrawBig(c, {{.paths = {Blob({{-200, -150},
                                 {-236, -190, true},
                                 {-150, -176},
                                 {-60, -186},
                                 {40, -150},
                                 {150, -150},
                                 {176, -80},
                                 {120, -16},
                                 {0, 0},
                                 {-120, -14},
                                 {-186, -70}})},
                 .color = yellow,
                 .line = 4,
                 .depth = 3},
                {.paths = {Blob({{150, -292}, {206, -300}, {258, -276}, {214, -252}, {150, -250}})},
                 .color = "#ff7a2e",
                 .line = 4,
                 .depth = 1.4},
                {.paths = {Blob({{0, -250},
                                 {18, -332},
                                 {86, -372},
                                 {158, -346},
                                 {184, -276},
                                 {164, -190},
                                 {96, -132},
                                 {24, -166}})},
                 .color = yellow,
                 .line = 4,
                 .depth = 3},
                {.paths = {Blob({{-120, -140},
                                 {-30, -148},
                                 {40, -110},
                                 {10, -62},
                                 {-70, -50},
                                 {-130, -84},
                                 {-170, -120, true}})},
                 .color = "#ffb81e",
                 .line = 4,
                 .depth = 2}});
    Flat(c, Oval(112, -290, 22, 28), "#ffffff", 6);
    // The pupil sits 8 to the right of the white's middle, which makes the duck look that way. Its
    // edge at 132 just stays within the white, which ends at 134.
    Flat(c, Oval(120, -286, 12, 16), INK);
    Flat(c, Oval(124, -293, 5), "#ffffff");
    Strokes(c, {Polyline({{80, -338}, {134, -322}})}, {{11, INK}});
    // The line of the bill starts on the head and runs on across the beak, so it has to come after
    // both.
    Strokes(c, {Curve({164, -268}, {200, -262}, {244, -276})}, {{5, INK}});
    Flat(c, Blob({{30, -320}, {60, -350}, {74, -346}, {46, -312}}), Color(1, 1, 1, 0.7));
    Flat(c, Blob({{-130, -168}, {-60, -176}, {-60, -168}, {-126, -158}}), Color(1, 1, 1, 0.7));
}

void AddWater(PictureSheet& sheet) {
    // Given as reaches from the anchor, not as a size: the wave needs 660 to either side, and its
    // spray rises to about 670.
    sheet.Add("wave", {680, 690, 0}, DrawWave);
    sheet.AddCentred("board", 380, 130, DrawBoard);
    // The duck's lowest point is at 0, so the 20 below the anchor are there for its outline.
    sheet.AddAt("duck", 540, 420, 260, 400, DrawDuck);
    sheet.AddCentred("drop", 60, 60, [](Canvas& c) {
        DrawParts(c, {{.paths = {Oval(0, 0, 17, 16)}, .color = "#8ae0ff", .line = 2.4, .depth = 1}});
        Flat(c, Oval(5, -6, 4), "#ffffff");
    });
    sheet.AddCentred("foam", 120, 110, [](Canvas& c) {
        // The dice are made inside the callback, so the tuft looks the same however often it is
        // drawn.
        Dice dice(8);
        Foam(c, {{-14, 6}, {16, 4}, {0, -10}}, 22, dice);
    });
    sheet.AddCentred("word", 620, 300, [](Canvas& c) { DrawWord(c, "SPLOSH!", 84, "#2a7ae0", "#f4fdff"); });
}
