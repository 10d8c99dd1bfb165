/*
 * Draws one small badge for each entry of a list and writes them all into one picture sheet. The
 * helpers at the top paint the building blocks, such as a tile, a word, a head, a cup or a ticket,
 * around the origin of the context they are given. The entries of BADGES put these together,
 * mostly back to front, so the order of the calls settles what covers what. BakeAchievements walks
 * through the list and names each picture after its place in it, so whoever looks a badge up by
 * number depends on that order.
 */
#include "bake/hud/Achievements.h"

#include <cmath>

#include "bake/bosses/Bosses.h"
#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/rig/Portraits.h"
#include "bake/sheet/PictureSheet.h"

static const Path TILE = Polygon({{-36, -34}, {40, -40}, {36, 36}, {-40, 40}});

// The ramp goes on last and covers the inner half of both outlines. Outside the tile 2.5 of the
// light line stays, and 3.5 of ink beyond it.
static void Tile(cairo_t* c, const Color& color) {
    Strokes(c, {TILE}, {{12, INK}, {5, Mix(color, "#ffffff", 0.55)}});
    Ramp(c, TILE, {color, Mix(color, NIGHT, 0.55)});
}

// Half the height is added to y, so y means the middle of the word: height 22 at y 0 passes 11 on.
// The ink line is always 9 wider than the letter's own stroke, which leaves 4.5 on each side at
// any size.
static void Label(cairo_t* c, const std::string& text, double height, double y = 0) {
    const Hand hand{height, height * 0.2, 0.14, height * 0.1};
    const std::vector<Path> strokes = CentredLetters(text, 0, y + height / 2, hand);
    Strokes(c, strokes, {{height * 0.2 + 9, INK}, {height * 0.2, CREAM}});
}

// The frame is measured in radii and so grows with the head: at radius 27 its first corner lies at
// -35.1, -32.4. Saved takes the shift back, so that whatever is drawn next starts from the old
// origin.
static void Head(cairo_t* c, const char* who, double x, double y, double radius, const char* mood) {
    Saved saved(c);
    cairo_translate(c, x, y);
    Sitter(rig::CastFile(who))
        .DrawHead(c,
                  Polygon({{-radius * 1.3, -radius * 1.2},
                           {radius * 1.45, -radius * 1.35},
                           {radius * 1.3, radius * 1.3},
                           {-radius * 1.45, radius * 1.4}}),
                  radius, mood);
}

// The two chevrons go on after the head, at its lower right. Each rises 11 to its peak, so the one
// at 24 peaks at 13 and the one at 36 at 25.
static void Upgraded(cairo_t* c, const char* who) {
    Head(c, who, 0, 0, 27, "happy");
    for (double y : {24.0, 36.0})
        Strokes(c, {Polyline({{16, y}, {27, y - 11}, {38, y}})}, {{13, INK}, {6, LIME}});
}

// The handles come first, so that the bowl hides their inner halves: they reach from 10 to 30 on
// either side, and the bowl's rim ends at 22.
static void Cup(cairo_t* c, const Color& metal) {
    Strokes(c, {Oval(-20, -12, 10, 11), Oval(20, -12, 10, 11)}, {{11, INK}, {5, metal}});
    DrawParts(c, {{.paths = {Polygon({{-6, 6}, {6, 6}, {6, 22}, {-6, 22}}), RoundBox(-17, 20, 34, 10, 3)},
                   .color = Mix(metal, NIGHT, 0.25),
                   .line = 2.4},
                  {.paths = {Blob({{-22, -28, true}, {22, -28, true}, {20, -6}, {0, 12}, {-20, -6}})},
                   .color = metal,
                   .line = 2.4,
                   .depth = 1.6}});
    Flat(c, Star(0, -12, 10, 5, -0.3, 0.45), "#ffffff");
}

// Half of the tile's colour is a fixed violet, which keeps the cup apart from a ground that is
// mixed from the same metal. An empty text leaves the label out.
static void Won(cairo_t* c, const Color& metal, const std::string& how = "") {
    Tile(c, Mix(metal, "#3a2a78", 0.5));
    Cup(c, metal);
    if (!how.empty()) Label(c, how, 16, 26);
}

// The outline is given in units and scaled by size around x, y. Size 22 at y -6 puts the lower tip
// at 13.8, because the tip lies 0.9 sizes down.
static void Heart(cairo_t* c, double x, double y, double size, const Color& color) {
    DrawParts(c, {{.paths = {Blob({{0, 0.9, true},
                                   {-0.95, 0},
                                   {-0.9, -0.7},
                                   {-0.4, -0.9},
                                   {0, -0.5, true},
                                   {0.4, -0.9},
                                   {0.9, -0.7},
                                   {0.95, 0}},
                                  Bone({x, y}, 0, size))},
                   .color = color,
                   .line = 2.4,
                   .depth = 1}});
}

// TILE is handed over as the frame for the head, so there is no call to Tile here. The label must
// come second or the head would cover it.
static void Beaten(cairo_t* c, const std::string& look) {
    bosses::DrawHeadOf(look, c, TILE, 24, "ko");
    Label(c, "KO", 18, 30);
}

static void Ticket(cairo_t* c, const std::string& number, const Color& color) {
    Tile(c, "#3a3a88");
    DrawParts(c, {{.paths = {Polygon({{-32, -12}, {30, -22}, {34, 12}, {-28, 22}})},
                   .color = color,
                   .line = 2.4,
                   .depth = 0.8}});
    Label(c, number, 22);
}

// Painted from back to front: the sticks, the soup, the bowl, then the egg. The bowl has to follow
// the soup's oval, since it hides the front half of it. The teal band runs from -40 to 40, past
// the rim at 31, so it reaches both sides of the bowl.
static void Noodles(cairo_t* c) {
    Tile(c, "#c8484a");
    Strokes(c, {Polyline({{-4, 0}, {22, -36}}), Polyline({{4, 2}, {32, -30}})}, {{8, INK}, {3.6, "#e8a86a"}});
    DrawParts(c, {{.paths = {Oval(0, 0, 30, 11)}, .color = "#ffd87a", .line = 2.4},
                  {.paths = {Blob({{-31, 0, true}, {31, 0, true}, {22, 24}, {-22, 24}})},
                   .color = CREAM,
                   .details = {{Box(-40, 6, 80, 5), TEAL, 0}},
                   .line = 2.4,
                   .depth = 1.4}});
    Flat(c, Oval(-8, -2, 9, 5), "#ffffff", 2);
    Flat(c, Oval(-8, -2, 4, 3), AMBER);
}

// In the order in which the banner numbers them.
static const std::vector<std::function<void(cairo_t*)>> BADGES = {
    // FinishedWithBackers
    [](cairo_t* c) { Head(c, "zeph", 14, 10, 17, "happy"), Head(c, "marola", -14, -12, 17, "happy"); },
    // DidntUsedSuper
    [](cairo_t* c) {  // without a super
        Tile(c, "#5a4ab0");
        // A disc with a red bar through it from the lower left to the upper right, drawn after it
        // to strike it out.
        DrawParts(c, {{.paths = {Oval(0, 0, 24)}, .color = SKYBLUE, .line = 2.4, .depth = 1.4}});
        Strokes(c, {Polyline({{-30, 28}, {30, -28}})}, {{16, INK}, {9, RED}});
    },
    // FinishedOnHard
    [](cairo_t* c) { Won(c, "#c8d0e8"); },
    // Platinum
    [](cairo_t* c) { Won(c, "#e8fbff"), Flat(c, Star(26, -26, 13, 4, 0, 0.2), "#ffffff"); },
    // EnteredBonusStage1
    [](cairo_t* c) { Ticket(c, "1", TEAL); },
    // BeatHardko
    [](cairo_t* c) { Beaten(c, "bosses/hardokko/captain"); },
    // Beat100SameEnemy
    [](cairo_t* c) { Head(c, "nip", 0, -4, 24, "ko"), Label(c, "99", 20, 26); },
    // FinishedOnElite
    [](cairo_t* c) { Won(c, "#ffc83a"); },
    // WonVSMatch
    [](cairo_t* c) { Tile(c, RED), Label(c, "VS", 34); },
    // Lorvat66FullyUpgraded
    [](cairo_t* c) { Upgraded(c, "vesper"); },
    // TalmsFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "rook"); },
    // OkkoFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "tansy"); },
    // EnteredBonusStage2
    [](cairo_t* c) { Ticket(c, "2", PINK); },
    // VyxFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "dante"); },
    // FinishedWith4Core
    [](cairo_t* c) { Head(c, "tansy", 14, 10, 17, "happy"), Head(c, "rook", -14, -12, 17, "happy"); },
    // LysmarFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "ottilie"); },
    // FinishedWithCouple
    [](cairo_t* c) { Tile(c, "#8a3a88"), Heart(c, -9, -6, 22, RED), Heart(c, 14, 12, 17, PINK); },
    // BeatTatalmiro
    [](cairo_t* c) { Beaten(c, "bosses/tatalmiro/gumbo"); },
    // KeskarFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "marola"); },
    // OrvinoFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "zeph"); },
    // FinishedOkkoOnEasy
    [](cairo_t* c) { Won(c, "#8ad06a"); },
    // VelmoFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "mungo"); },
    // YrselFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "bruno"); },
    // BeatBigFinalBoss
    [](cairo_t* c) { Beaten(c, "Dialogs/heads/giant"); },
    // BeatSrWilmaro
    [](cairo_t* c) { Beaten(c, "bosses/srwilmaro/thin"); },
    // FinishedWithCoOp
    [](cairo_t* c) { Won(c, "#5ab4ff", "1+2"); },
    // GaspyFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "quill"); },
    // BeatEspirro
    [](cairo_t* c) { Beaten(c, "bosses/espirro/tigro"); },
    // TulkaFullyUpgraded
    [](cairo_t* c) { Upgraded(c, "kiko"); },
    // BeatDonaFizzia
    [](cairo_t* c) { Beaten(c, "characters/tallow"); },
    // LostTrovalis
    [](cairo_t* c) {
        // The commas keep the order from left to right: tile, heart, the jagged ink line that
        // splits it, and the number on top.
        Tile(c, "#4a3a68"), Heart(c, 0, -4, 30, "#8a80a8"),
            Strokes(c, {Polyline({{2, -26}, {-8, -8}, {8, 2}, {-2, 22}})}, {{6, INK}}),
            Label(c, "99", 16, 28);
    },
    // BeatCyberVelmo
    [](cairo_t* c) { Beaten(c, "bosses/cybervelmo/volto"); },
    // FinishedOnNormal
    [](cairo_t* c) { Won(c, "#d8935a"); },
    // AllFullyUpgraded
    [](cairo_t* c) {  // everybody
        Tile(c, "#2a8a78");
        // From the top down, so that the ink of a lower chevron lies over the one above. The peaks
        // are 18 above the feet, at -30, -12 and 6.
        for (double y : {-12.0, 6.0, 24.0})
            Strokes(c, {Polyline({{-24, y}, {0, y - 18}, {24, y}})}, {{17, INK}, {9, LIME}});
    },
    // FinishedWith4Girls
    [](cairo_t* c) { Head(c, "dante", 14, 10, 17, "happy"), Head(c, "ottilie", -14, -12, 17, "happy"); },
    // FinishedWithLorvat66
    [](cairo_t* c) {
        Head(c, "vesper", 0, 0, 27, "shout"), Flat(c, Star(28, 26, 15, 5, -0.3, 0.45), AMBER, 5);
    },
    // BeatFinalBoss
    [](cairo_t* c) { Beaten(c, "characters/gantry"); },
    // GotFood
    Noodles,
    // First
    [](cairo_t* c) { Tile(c, AMBER), Label(c, "1", 44); },
};

void BakeAchievements(const std::filesystem::path& output) {
    PictureSheet sheet;
    // The index becomes the picture's name. An entry put in the middle would rename each one after
    // it, so new badges belong at the end.
    for (size_t i = 0; i < BADGES.size(); ++i) sheet.Add(std::to_string(i), {76}, BADGES[i]);
    sheet.Write(output);
}
