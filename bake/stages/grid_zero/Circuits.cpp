// What stands on the board: its parts, as large as houses, the game's own creatures, and the way out.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/grid_zero/GridZero.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/kit/Light.h"

namespace grid_zero {

static void Chip(Canvas& c, const std::string& name, const std::string& remark, const Color& light) {
    // Seven legs, 50 apart. Their tops at -80 tuck under the body, which is drawn later and
    // reaches down to -78.
    for (double x = -150; x <= 150; x += 50)
        Wire(c,
             Polygon({{x - 12, -80},
                      {x + 12, -80},
                      {x + 12, -42},
                      {x + 5, -32},
                      {x + 5, 0},
                      {x - 5, 0},
                      {x - 5, -32},
                      {x - 12, -42}}),
             BLUE, 2);
    Wire(c, Polygon({{-184, -200}, {-160, -228}, {200, -228}, {184, -200}}), light, 2);
    Wire(c, Box(-184, -200, 368, 122), light);
    Neon(c, {Oval(-152, -106, 9)}, light, 2);
    Glowing(c, name, 0, -180, 40, light);
    Glowing(c, remark, 0, -118, 16, CREAM.Alpha(0.8));
}

static void Capacitor(Canvas& c, double turn) {
    for (double x : {-24.0, 24.0}) Wire(c, Polyline({{x, 0}, {x, -36}}), BLUE);
    Wire(c, RoundBox(-54, -256, 108, 222, 18), ORANGE);
    Neon(c, {Curve({-54, -232}, {0, -220}, {54, -232})}, ORANGE, 2);
    // The charge climbs by whole bars: turn 0 lights one, turn 0.5 lights four. Just below 1 there
    // are six, and the sixth is pure yellow. A turn of 1 would add a seventh bar and push the
    // colour mix past its end.
    for (int i = 0; i <= int(turn * 6); ++i)
        Flat(c, RoundBox(-36, -74 - i * 27, 72, 19, 4), Mix(ORANGE, YELLOW, i / 5.0).Alpha(0.75));
}

static void Resistor(Canvas& c) {
    Wire(c, Polyline({{-130, 0}, {-130, -84}, {-110, -104}, {110, -104}, {130, -84}, {130, 0}}), BLUE);
    Wire(c,
         Blob({{-92, -104}, {-72, -138}, {0, -130}, {72, -138}, {92, -104}, {72, -70}, {0, -78}, {-72, -70}}),
         YELLOW);
    double x = -56;
    for (const Color& ring : {MAGENTA, GREEN, ORANGE, CYAN}) {
        Neon(c, {Polyline({{x, -126}, {x, -82}})}, ring, 6);
        x += 37;
    }
}

static void Tube(Canvas& c, double turn) {
    for (double x : {-36.0, -12.0, 12.0, 36.0}) Wire(c, Polyline({{x, 0}, {x, -30}}), BLUE, 2.4);
    Wire(c,
         Blob({{-54, -66, true},
               {-66, -200},
               {-36, -266},
               {0, -292, true},
               {36, -266},
               {66, -200},
               {54, -66, true}}),
         CYAN, 2.4);
    // The socket follows the glass and overlaps it by 2, hiding the seam between them.
    Wire(c, RoundBox(-60, -68, 120, 40, 6), BLUE);
    Glow(c, 0, -160, 90, 120, ORANGE.Alpha(0.36 + 0.12 * Swing(turn)));
    std::vector<Point> coil{{-16, -70}};
    // The coil zigzags between -24 and 24 as it climbs by 13 a step, from -110 to -214, well
    // inside the glass.
    for (int i = 0; i < 9; ++i) coil.push_back({i % 2 ? 24.0 : -24.0, -110.0 - i * 13});
    Neon(c, {Polyline(coil)}, ORANGE, 3);
}

static void Fan(Canvas& c, double turn) {
    Wire(c, RoundBox(-120, -244, 240, 240, 22), GREEN);
    Neon(c, {Oval(0, -124, 106)}, GREEN, 2);
    // Five blades, 72 degrees apart. As turn goes from 0 to 1 each blade moves just to the place
    // of the next, so a fifth of a revolution already makes a loop without a jump.
    for (int i = 0; i < 5; ++i)
        Wire(c,
             Blob({{0, -20, true}, {-20, -60}, {-8, -96, true}, {44, -84, true}, {22, -50}},
                  Bone({0, -124}, (i + turn) * 72)),
             CYAN, 2);
    // The hub comes last, to cover the roots of the blades.
    Wire(c, Oval(0, -124, 24), GREEN);
}

static void Scores(Canvas& c) {
    for (double x : {-130.0, 130.0}) Wire(c, Box(x - 7, -70, 14, 70), BLUE, 2);
    Wire(c, RoundBox(-190, -284, 380, 216, 10), MAGENTA);
    Glowing(c, "BEST PLAYERS", 0, -266, 24, YELLOW);
    double y = -218;
    // The rows are padded with spaces to 15 characters each. Glowing centres a line by its number
    // of characters, so equal lengths keep the columns in line. The first row spells out std::pair
    // to fix the type for the bare rows after it.
    for (auto [line, light] : {std::pair{"1  TILT   99999", CYAN},
                               {"2  TILT   99998", CYAN},
                               {"3  TILT   99997", CYAN},
                               {"4  YOU    00003", GREEN}}) {
        Glowing(c, line, 0, y, 19, light);
        y += 36;
    }
}

static void SpareLives(Canvas& c) {
    const std::vector<std::string> heart{".##.##.", "#######", "#######", ".#####.", "..###..", "...#..."};
    Wire(c, Box(-150, -220, 300, 220), BLUE);
    for (double y : {-110.0, -20.0}) {
        Wire(c, Polyline({{-150, y}, {150, y}}), BLUE, 2);
        // Six hearts stand on two shelves, 10 above each line. The test picks out the one at the
        // lower right, which is drawn dark as if already spent.
        for (double x : {-96.0, 0.0, 96.0})
            Pixels(c, heart, x, y - 10, 9, x > 0 && y > -50 ? Color("#3a2050") : Color("#ff4a6a"));
    }
    Glowing(c, "SPARE LIVES", 0, -208, 18, YELLOW);
}

static void Memory(Canvas& c, double turn) {
    Wire(c, Box(-110, -270, 220, 270), GREEN);
    // The seed comes from turn, so a given frame shows the same bits each time the loop is baked.
    // Turns of 0, 0.25, 0.5 and 0.75 give the seeds 1 to 4, and so four different screens of 6 by
    // 6 digits.
    Dice dice(unsigned(turn * 4) + 1);
    for (double y = -250; y < -30; y += 38)
        for (double x = -80; x <= 80; x += 32) {
            const bool isSet = dice.Chance(0.5);
            Glowing(c, isSet ? "1" : "0", x, y, 22, isSet ? GREEN : Mix(VOID, GREEN, 0.3).Alpha(0.4));
        }
}

// The stick of the machine, from below: whoever plays wags it.
static void Stick(Canvas& c, double turn) {
    // The stick hangs from a pivot at -330. Upright, its rod starts at -450, above the 440 that
    // the picture keeps over its origin, so it runs out of the top; the ball hangs at -98, in
    // front of the buttons.
    const Bone stick({0, -330}, Swing(turn) * 15);
    for (double side : {-1.0, 1.0}) {
        // A button lights near the end of a swing. At a swing of 0.9 the left one gets -0.9 and
        // lights, while the right one gets 0.9 and stays blue.
        const bool isPressed = Swing(turn) * side < -0.8;
        Wire(c, Box(side * 116 - 40, -120, 80, 120), isPressed ? YELLOW : BLUE);
        Glowing(c, side < 0 ? "L" : "R", side * 116, -84, 36, isPressed ? YELLOW : BLUE);
    }
    Wire(c, Capsule(stick.At(0, -120), stick.At(0, 220), 11, 11), CYAN);
    Wire(c, Oval(stick.At(0, 232).x, stick.At(0, 232).y, 22), MAGENTA);
}

static void AddCreatures(PictureSheet& sheet) {
    using Rows = std::vector<std::string>;
    // Bakes one creature out of two poses. The first pose belongs to turn 0 exactly, and any other
    // turn shows the second, lifted by 14 times the turn, so 7 at turn 0.5. Both poses need the
    // same number of columns and rows, or the creature would shift sideways or change height
    // between them.
    auto add = [&](const std::string& name, const Color& light, const Rows& one, const Rows& other) {
        sheet.AddLoop(name, 3, 2, {80, 110, 26}, [&](Canvas& c, double turn) {
            Pixels(c, turn == 0 ? one : other, 0, turn * -14, 8, light);
        });
    };
    add("duck", YELLOW,
        {"....###..", "....#.###", "#...###..", "########.", ".#######.", "..#####..", "...#.##.."},
        {"....###.#", "....#.##.", ".#..###.#", "########.", ".#######.", "..#####..", "..##..#.."});
    add("snail", GREEN, {".####..#.#", "##..##.#.#", "#.##.#.###", "#.#..#.##.", ".####.###.", "#########."},
        {".####.#.#.", "##..##.#.#", "#.##.#.###", "#.#..#.##.", ".####.###.", ".#########"});
    add("moth", MAGENTA, {"##.#.#.##", "###.#.###", "#.#####.#", ".#######.", ".##.#.##.", "....#...."},
        {"...#.#...", "..#.#.#..", "..#####..", "..#####..", "..#.#.#..", "....#...."});
}

static void Portal(Canvas& c, double turn) {
    Ramp(c, Box(-150, -300, 300, 300), {CYAN.Alpha(0), CYAN.Alpha(0.26)});
    // Each ring rises a quarter of the way per loop and ends where the next one began, which
    // closes the loop. It thins out as it climbs: ring 3 at turn 0.5 has t = 0.875, stands at
    // -227.5 and keeps 0.125 of its cream line.
    for (int i = 0; i < 4; ++i) {
        const double t = (i + turn) / 4;
        Strokes(c, {Oval(0, -t * 260, 150, 30)}, {{9, CYAN.Alpha(0.2 * (1 - t))}, {3, CREAM.Alpha(1 - t)}});
    }
    MakeLight(c);
    Neon(c, {Oval(0, 0, 168, 36), Oval(0, 0, 104, 22)}, CYAN, 4);
}

static void Exit(Canvas& c, bool isOpen) {
    Wire(c, Polygon({{-250, 0}, {-250, -260}, {-200, -310}, {200, -310}, {250, -260}, {250, 0}}), YELLOW, 4);
    Glowing(c, isOpen ? "THANK YOU" : "INSERT COIN", 0, -288, 34, isOpen ? GREEN : Color("#ff4a5a"));
    Wire(c, RoundBox(110, -216, 104, 170, 12), ORANGE);
    Flat(c, RoundBox(154, -196, 16, 84, 7), CREAM);
    Neon(c, {RoundBox(154, -196, 16, 84, 7)}, ORANGE, 3);
    Glowing(c, "1", 162, -92, 28, YELLOW);
    // Both states use the same doorway, so the opened picture can take the place of the closed one
    // without a shift.
    const Path door = Box(-200, -226, 270, 226);
    if (isOpen) {
        Ramp(c, door, {"#ffffff", "#c8f8ff", "#58d8ff"});
        Glow(c, -65, -90, 270, 220, CYAN.Alpha(0.45));
    } else {
        // The slats come before the sign, whose dark filling then covers those behind the word.
        Wire(c, door, CYAN);
        for (double y = -200; y < 0; y += 28) Neon(c, {Polyline({{-200, y}, {70, y}})}, BLUE, 2);
        Wire(c, Box(-140, -150, 150, 62), GREEN);
        Glowing(c, "EXIT", -65, -136, 34, GREEN);
    }
}

// Damage adds up: 0 is whole with a green emblem, 1 brings the first crack and an emblem in the
// colour of the box, 2 or more adds the second crack and turns the box orange. The side and the
// top are drawn before the front, which covers their shared edges.
static void Cache(cairo_t* c, int damage) {
    const Color light = damage > 1 ? ORANGE : YELLOW;
    Wire(c, Polygon({{28, -4}, {28, -70}, {42, -82}, {42, -16}}), light, 2.5);
    Wire(c, Polygon({{-42, -70}, {-28, -82}, {42, -82}, {28, -70}}), light, 2.5);
    Wire(c, Box(-42, -70, 70, 66), light);
    Pixels(c, {"..#..", ".###.", "#####", ".###.", "..#.."}, -7, -17, 8, damage ? light : GREEN);
    if (damage > 0) Wire(c, Polyline({{-28, -70}, {-22, -56}, {-34, -46}, {-28, -30}}), MAGENTA, 2);
    if (damage > 1) Wire(c, Polyline({{28, -46}, {16, -36}, {22, -22}, {8, -14}, {12, -4}}), MAGENTA, 2);
}

void AddCircuits(PictureSheet& sheet) {
    sheet.Add("chip_brain", {220, 246, 12}, [](Canvas& c) { Chip(c, "VELOO", "DO NOT LICK", CYAN); });
    sheet.Add("chip_luck", {220, 246, 12}, [](Canvas& c) { Chip(c, "LUCK", "NOT CONNECTED", MAGENTA); });
    sheet.Add("chip_sound", {220, 246, 12}, [](Canvas& c) { Chip(c, "BLEEP", "ALSO BLOOP", YELLOW); });
    AddBreakable(sheet, "cache", 50, 90, Cache);
    sheet.Add("resistor", {146, 154, 14}, Resistor);
    sheet.Add("scores", {206, 300, 12}, Scores);
    sheet.Add("spare_lives", {166, 236, 14}, SpareLives);
    sheet.AddLoop("capacitor", 4, 6, {70, 272, 14}, Capacitor);
    sheet.AddLoop("tube", 8, 4, {92, 304, 12}, Tube);
    sheet.AddLoop("fan", 16, 4, {136, 260, 12}, Fan);
    sheet.AddLoop("memory", 3, 4, {126, 286, 14}, Memory);
    sheet.AddLoop("stick", 8, 8, {172, 440, 14}, Stick);
    sheet.AddLoop("portal", 12, 6, {190, 300, 56}, Portal);
    sheet.Add("exit", {340, 330, 20}, [](Canvas& c) { Exit(c, /*isOpen=*/false); });
    // Same width and height as the closed exit, but 130 below the ground instead of 20: the door's
    // glow is centred at -90 and reaches 220 down, to 130.
    sheet.Add("exit_open", {340, 330, 130}, [](Canvas& c) { Exit(c, /*isOpen=*/true); });
    sheet.AddLoop("token", 14, 6, {50, 50, 50}, [](Canvas& c, double turn) {
        // The coin narrows to a half width of 4, not to nothing, so its edge still shows side on.
        // Both faces look alike, so abs lets half a revolution serve as the whole loop.
        const double half = 4 + 26 * std::abs(std::cos(turn * TURN / 2));
        Flat(c, Oval(0, 0, half, 30), ORANGE);
        Neon(c, {Oval(0, 0, half, 30), Polyline({{0, -14}, {0, 14}})}, YELLOW, 4);
    });
    AddCreatures(sheet);
}

}  // namespace grid_zero
