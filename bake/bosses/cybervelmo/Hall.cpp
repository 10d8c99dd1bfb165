// Volto-9's lamps, the darkness that they leave, and what he fires.
#include <cmath>

#include "bake/bosses/cybervelmo/Current.h"
#include "bake/bosses/cybervelmo/Volto.h"
#include "bake/draw/Motion.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"

namespace bosses::volto {

// ---- The lamps, each around the middle of its light

static const Color LAMPLIGHT = "#ffd96a";
static constexpr double BULB_HEIGHT = 204;  // above the floor

// The origin is the middle of the bulb and y grows downwards, so the foot, 32 high, ends at 204,
// on the floor.
static void DrawLampStand(cairo_t* c) {
    std::vector<Part> parts{{{RoundBox(-14, 80, 28, 110, 4)}, COPPER}};
    for (double y : {158, 138, 118})
        parts.push_back(
            {{Blob({{-22, y - 9}, {22, y - 9}, {42, y + 4}, {26, y + 10}, {-26, y + 10}, {-42, y + 4}})},
             PORCELAIN.Dim(0.9)});
    // From the lowest up: the rings are 14 high but 12 apart, so each laps 2 pixels over the one
    // below it.
    for (double y : {92, 80, 68}) parts.push_back({{RoundBox(-30, y, 60, 14, 7)}, BRASS.Dim(0.9)});
    const Path foot = RoundBox(-58, BULB_HEIGHT - 32, 116, 32, 5);
    parts.push_back({{foot}, IRON});
    DrawParts(c, parts);
    Stripes(c, Box(-52, BULB_HEIGHT - 24, 104, 16), 14, BRASS, IRON);
}

static void DrawBulb(cairo_t* c, bool isLit) {
    const Path glass = Blob({{-27, 68, true},
                             {-36, 44},
                             {-62, 4},
                             {-48, -48},
                             {0, -68},
                             {48, -48},
                             {62, 4},
                             {36, 44},
                             {27, 68, true}});
    // Stroked before the fill, which covers the inner half of the line and leaves 3.5 pixels
    // around the glass.
    Strokes(c, {glass}, {{7, INK}});
    Ramp(c, glass,
         isLit ? std::vector<Color>{"#fff6b8", "#ffd23a", "#ffa53a"}
               : std::vector<Color>{"#4a5080", "#262448"});
    if (isLit) Clipped(c, glass, [&] { Glow(c, 0, -4, 56, 56, "#ffffffe0"); });
    std::vector<Point> wire{{-9, 66}, {-24, 0}};
    for (int i = 0; i < 6; ++i) wire.push_back({-20.0 + 8 * i, i % 2 ? 4.0 : -14.0});
    wire.insert(wire.end(), {{24, 0}, {9, 66}});
    Strokes(c, {Polyline(wire)}, {{4, isLit ? "#f0782a" : "#8a7a98"}});
    Strokes(c, {Curve({-46, -8}, {-44, -42}, {-14, -53})}, {{7, Color(1, 1, 1, isLit ? 0.9 : 0.3)}});
}

// Around the dynamo's window, and on it: low, for his life bar crosses the upper half.
static void DrawNeon(cairo_t* c, bool isLit) {
    const std::vector<Path> tubes{Oval(0, 0, 118), Oval(0, 10, 30), Curve({30, 10}, {34, 90}, {-22, 80})};
    Flat(c, Oval(0, 0, 116), isLit ? "#14123870" : "#141238f0");
    Strokes(c, tubes, {{18, INK}, {11, "#4a4a78"}, {3, "#7a7aa8"}});
    // The light goes over the same dead tubes that the dark state shows, so the two drawings match
    // when one replaces the other.
    if (isLit) Neon(c, tubes, SKYBLUE, 11);
}

static void RampAcross(cairo_t* c, double left, double right, double half, const std::vector<Color>& colors) {
    Saved saved(c);
    // Ramp runs its colors down a box. Turned back by a quarter, the box's y becomes the picture's
    // x, so the first color lies at `left` and the last at `right`.
    cairo_rotate(c, -PI / 2);
    Ramp(c, Box(-half, left, 2 * half, right - left), colors);
}

// A third of the hall. Where two of them overlap, they are as dark as one.
static void DrawDarkness(cairo_t* c, double left, double right, bool fadesLeft, bool fadesRight) {
    // The widths in use, 660 and 720, are multiples of STEP, so the last shade is that of the
    // right end. Another width should be one too.
    constexpr double DEEPEST = 0.76, FADE = 240, STEP = 15;
    std::vector<Color> shades;
    for (double x = left; x <= right; x += STEP) {
        const double inside =
            std::min({fadesLeft ? (x - left) / FADE : 1, fadesRight ? (right - x) / FADE : 1, 1.0});
        // Overlapping layers multiply what they let through. The power makes that add up: halfway
        // through a fade each piece lets through 0.24 to the power of 0.5, about 0.49, and two of
        // them 0.49 * 0.49 = 0.24, the same as one piece at its deepest. For this the pieces must
        // overlap by exactly FADE.
        shades.push_back(Color("#0a0626").Alpha(1 - std::pow(1 - DEEPEST, EaseInOut(inside))));
    }
    RampAcross(c, left, right, 20, shades);
}

static void AddLamps(PictureSheet& sheet) {
    // Nothing of the stand is above the bulb's middle, so its reach upwards is 0; downwards 220
    // takes in the floor at 204 and the outline.
    sheet.Add("stand", {70, 0, 220}, DrawLampStand);
    for (bool isLit : {true, false}) {
        const std::string state = isLit ? "_lit" : "_dark";
        sheet.Add("bulb" + state, {80, 80, 80}, [&](Canvas& c) { DrawBulb(c, isLit); });
        sheet.Add("neon" + state, {170, 170, 170}, [&](Canvas& c) { DrawNeon(c, isLit); });
    }
    sheet.Add("halo", {100, 100, 100}, [](Canvas& c) {
        Glow(c, 0, 0, 100, 100, LAMPLIGHT.Alpha(0.5));
        MakeLight(c);
    });
    // Dark right from its left end; the fade takes up the last 240 pixels, from 120 to 360.
    sheet.Add("darkness_side", {360, 20, 20}, [](Canvas& c) { DrawDarkness(c, -300, 360, false, true); });
    sheet.Add("darkness_middle", {360, 20, 20}, [](Canvas& c) { DrawDarkness(c, -360, 360, true, true); });
}

// ---- His shots

using DrawStep = std::function<void(Canvas& c, double time, Dice& dice)>;

// The first `hitting` drawings have the box.
static void AddEffect(PictureSheet& sheet, const std::string& name, SheetClip::Wrap wrap, int count,
                      PictureSheet::Reach reach, const DrawStep& draw, const SheetBox& box = {},
                      int hitting = 0) {
    std::vector<int> frames;
    for (int i = 0; i < count; ++i) {
        // The seeds repeat every four drawings. An effect that ignores time, or does not roll, can
        // thus come out equal again; one that uses time still differs.
        Dice dice(unsigned(i % 4) * 31 + 7);  // equal drawings are stored once
        frames.push_back(sheet.Add(
            name + "_" + std::to_string(i), reach, [&](Canvas& c) { draw(c, double(i) / count, dice); },
            i < hitting ? std::vector{box} : std::vector<SheetBox>{}));
    }
    sheet.AddClip(name, 16, frames, wrap);
}

static void DrawShot(Canvas& c, double, Dice& dice) {
    Glow(c, -10, 0, 80, 54, SHOT_TEAL.Alpha(0.5));
    // The tails trail to the left, so the shot is drawn flying right. They start at the middle,
    // and the orb has to come after them to hide their ends.
    Bolts(c,
          {Zigzag({0, -12}, {-84, -14}, 7, dice), Zigzag({0, 0}, {-120, 0}, 8, dice),
           Zigzag({0, 12}, {-76, 16}, 7, dice)},
          SHOT_TEAL, 5);
    Orb(c, {}, 25, SHOT_TEAL, dice);
}

static void DrawBurst(Canvas& c, double time, Dice& dice) {
    // The ring widens from 14 to 64 at first to 66.5 to 94 in the last of four drawings. Even the
    // shortest bolt, at 0.8 * 94 = 75, still points outwards.
    Crackle(c, {}, 14 + 70 * time, 64 + 40 * time, 8, SHOT_TEAL, dice);
    // Radii of 38 and then 25.5; from the third drawing on just the sparks are left, and the
    // radius never gets down to zero.
    if (time < 0.5) Orb(c, {}, 38 - 50 * time, SHOT_TEAL, dice);
}

// A low fence of sparks across the whole floor: there is no way round it, only over.
static void DrawWave(Canvas& c, double spread, Dice& dice) {
    const double half = 140 * spread;
    Glow(c, -14, 0, 60, half + 30, WAVE_YELLOW.Alpha(0.5));
    // From the far end to the near one, so that nearer crests cover those behind. A full spread
    // has 280 / 28 + 1 = 11 of them.
    for (double y = -half; y <= half; y += 28) {
        const double x = dice.Between(-3, 3), tall = dice.Between(30, 44);
        Bolts(c, {Zigzag({x, y}, {x - dice.Between(44, 78), y}, 5, dice)}, AMBER, 3.4);
        const Path crest = Polygon({{x - 26, y + 5},
                                    {x - 18, y - tall * 0.55},
                                    {x - 9, y - 9},
                                    {x + 3, y - tall},
                                    {x + 8, y - 10},
                                    {x + 21, y - tall * 0.5},
                                    {x + 19, y + 5}});
        Flat(c, crest, WAVE_YELLOW, 3.4);
        Flat(c, Polygon({{x - 12, y + 3}, {x + 2, y - tall * 0.55}, {x + 10, y + 3}}), "#ffffff");
    }
}

static constexpr int LASER_DRAWINGS = 16, LASER_HITTING = 13, BEAM_TILE = 660;

static double LaserHalf(double time) {
    // Turns the share of the clip back into the number of the drawing, which holds as long as both
    // effects that use it have LASER_DRAWINGS drawings.
    const int step = int(std::lround(time * LASER_DRAWINGS));
    // While it hits, the beam flickers between 47 and 42; then it dies away in the last three
    // drawings with 24, 16 and 8.
    return step < LASER_HITTING ? (step % 2 ? 42 : 47) : 8.0 * (LASER_DRAWINGS - step);
}

static void DrawBeam(Canvas& c, double time, Dice& dice) {
    const double half = LaserHalf(time);
    auto band = [&](double thick) { return Box(0, -thick, BEAM_TILE, 2 * thick); };
    // The strength of the light follows the beam, from 0.94 at a half of 47 to 0.16 at 8. A half
    // above 50 would ask for more than full alpha.
    Ramp(c, band(66), {LASER_RED.Alpha(0.02), LASER_RED.Alpha(half / 50), LASER_RED.Alpha(0.02)});
    Flat(c, band(half + 3), Mix(INK, LASER_RED, 0.2));
    Flat(c, band(half), LASER_RED);
    Flat(c, band(half * 0.7), "#ffa0c0");
    Flat(c, band(half * 0.44), "#ffffff");
    // Both sparks start and end at the same height, so lengths of the beam laid end to end join
    // without a step.
    for (double y : {-0.8 * half, 0.8 * half})
        Strokes(c, {Zigzag({0, y}, {BEAM_TILE, y}, 15, dice)},
                {{half / 6, LASER_RED}, {half / 14, "#ffffff"}});
}

// As deep as the laser's lane. Its marks are bright for the dark floor, and have a dark line for the lit one.
static void DrawLane(Canvas& c, double time, Dice&) {
    // HALF equals the beam's band of light and the reach given to both effects, so these go
    // together if the lane is to change.
    constexpr double LENGTH = 1200, HALF = 66, APART = 120;
    const Color bright = Mix(LASER_RED, "#ffffff", 0.8);
    Flat(c, Box(0, -HALF, LENGTH, 2 * HALF), LASER_RED.Alpha(0.2));
    for (double y : {-HALF, HALF - 10}) {
        Flat(c, Box(0, y, LENGTH, 10), INK);
        Flat(c, Box(0, y + 3, LENGTH, 4), bright);
    }
    // With three drawings the marks start at 0, 40 and 80; the next step would be 120, which is
    // APART and looks like the first, so the loop has no jump.
    for (double x = time * APART; x < LENGTH; x += APART)
        Strokes(c, {Polyline({{x + 6, -34}, {x + 40, 0}, {x + 6, 34}})}, {{17, INK}, {9, bright}});
    Saved saved(c);  // it begins softly, under him
    // DEST_OUT wipes away what is already there, by the alpha of what is painted: all of it at 0,
    // nothing from 90 on. The color does not matter, but it has to come last. `saved` puts the
    // operator back.
    cairo_set_operator(c, CAIRO_OPERATOR_DEST_OUT);
    RampAcross(c, 0, 90, HALF, {INK.Alpha(1), INK.Alpha(0)});
}

static void AddShots(PictureSheet& sheet) {
    constexpr auto LOOP = SheetClip::Wrap::Loop, ONCE = SheetClip::Wrap::Once;
    AddEffect(sheet, "shot", LOOP, 4, {130, 60, 60}, DrawShot, {"C_HIT", 0, 0, 16, 16}, 4);
    AddEffect(sheet, "burst", ONCE, 4, {110, 110, 110}, DrawBurst);
    // Its two drawings have a spread of 0.3 and 0.7, so the fence grows to 42 and 98 pixels each
    // way before the loop below goes on at 140.
    AddEffect(
        sheet, "wave_rises", ONCE, 2, {90, 200, 180},
        [](Canvas& c, double time, Dice& dice) { DrawWave(c, 0.3 + 0.8 * time, dice); },
        {"C_HIT", 0, 15, 12, 130}, 2);
    AddEffect(
        sheet, "wave", LOOP, 4, {90, 200, 180}, [](Canvas& c, double, Dice& dice) { DrawWave(c, 1, dice); },
        {"C_HIT", 0, 15, 12, 130}, 4);
    // The muzzle carries a box and the beam's own clip has none. Both have the same number of
    // drawings and the same rate, so they keep step when started together, and the box is gone in
    // the three drawings where the laser dies away.
    AddEffect(
        sheet, "muzzle", ONCE, LASER_DRAWINGS, {90, 90, 90},
        [](Canvas& c, double time, Dice& dice) {
            Orb(c, {16, 0}, LaserHalf(time) * 1.1, LASER_RED, dice);
        },
        {"C_HIT", 0, 0, 1, 32}, LASER_HITTING);
    // Both bolts share their ends but not their bends: the thin one swings wider and shows around
    // the thick one.
    AddEffect(sheet, "arc", LOOP, 4, {250, 40, 40}, [](Canvas& c, double, Dice& dice) {
        Bolts(c, {Zigzag({0, 0}, {240, 0}, 22, dice)}, LAMPLIGHT, 4);
        Bolts(c, {Zigzag({0, 0}, {240, 0}, 13, dice)}, WAVE_YELLOW, 9);
    });
    AddEffect(sheet, "beam", ONCE, LASER_DRAWINGS, {BEAM_TILE, 66, 66}, DrawBeam);
    AddEffect(sheet, "lane", LOOP, 3, {1200, 66, 66}, DrawLane);
    // The turn stays 0, so the arrows just bob by 3 pixels up and down.
    AddEffect(sheet, "swapped", LOOP, 16, {40, 40, 40}, [](Canvas& c, double time, Dice&) {
        SwappedArrows(c, {0, 3 * Swing(time)}, 26, 0);
    });
}

static void BakeHall(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddLamps(sheet);
    AddShots(sheet);
    sheet.Write(output);
}

}  // namespace bosses::volto

Job bosses::VoltoHallJob() {
    return {"sprites/cybervelmo_hall.sheet", {"bake/bosses/cybervelmo/Hall.cpp"}, volto::BakeHall};
}
