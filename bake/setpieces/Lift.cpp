// The power plant's goods lift: an open deck as wide as the picture, which climbs two toothed racks. Its
// doors are ramps that fold down. What passes has its anchor at the lower left.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/setpieces/SetPieces.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"

namespace {

const Color STEEL = "#8fa4c0", DECK = "#54648a", DEEP = "#26345a", YELLOW = "#ffd23a", BLACK = "#2a2440";
const double WIDTH = 1282, STOREY = 360;
// Cabin and FoldingRamp both slant by SPREAD over FLOOR_DEPTH: with different values the ramps'
// hinges would leave the deck's edge.
const double EDGE = 51, SPREAD = 60;  // the deck's back corners lie so far inside; its front ones less so

void Shaft(Canvas& c) {
    // 2 taller than a storey, so that copies set STOREY apart overlap and leave no gap.
    Clipped(c, Box(0, -STOREY - 2, WIDTH, STOREY + 2), [&] {
        Flat(c, Box(0, -STOREY - 2, WIDTH, STOREY + 2), DEEP);
        Dice dice(9);
        for (double x = 0; x < WIDTH; x += WIDTH / 9)
            for (double y : {-STOREY, -STOREY / 2})
                Flat(c, RoundBox(x + 3, y + 3, WIDTH / 9 - 6, STOREY / 2 - 6, 6),
                     Mix(DEEP, "#44608e", dice.Between(0.35, 0.7)));
        for (const auto& [x, color] :
             {std::pair{330.0, Color("#b0584a")}, {372.0, Color("#6a80a8")}, {930.0, Color("#3f9a9a")}}) {
            // Pipes and cables begin and end outside the clip, so no outline closes across them
            // where one storey meets the next.
            Flat(c, Box(x - 13, -STOREY - 6, 26, STOREY + 12), color.Dim(0.8), 2);
            Flat(c, Box(x - 6, -STOREY - 6, 5, STOREY + 12), Mix(color, CREAM, 0.3));
            Flat(c, RoundBox(x - 18, -120, 36, 16, 3), color, 2);
        }
        Valve(c, 930, -190, 24, "#d8584a");
        for (double x : {620.0, 632.0, 650.0, 662.0}) Flat(c, Box(x, -STOREY - 6, 4, STOREY + 12), BLACK);
        Lattice(c, {-10, -296}, {WIDTH + 10, -296}, 24, 22, "#6a80a8");
        for (double x : {480.0, 800.0}) {
            Glow(c, x, -190, 170, 130, Color("#bfe8ff").Alpha(0.3));
            Flat(c, RoundBox(x - 46, -226, 92, 16, 8), "#eefaff", 2.4);
        }
    });
}

void Rack(Canvas& c) {
    // Half a STOREY with six teeth of 30: pieces set 180 apart keep the pitch from one to the
    // next.
    const double LENGTH = 180, TOOTH = 30;
    Clipped(c, Box(-40, -LENGTH - 1, 80, LENGTH + 1), [&] {
        for (double y = -LENGTH; y < 0; y += TOOTH)
            Flat(c, Polygon({{10, y + 4}, {32, y + 10}, {32, y + 20}, {10, y + 26}}), STEEL, 2);
        // The rail covers the teeth's roots, which begin at x 10, while it reaches to 16. It also
        // overshoots the clip, so its ends have no outline.
        Flat(c, Box(-22, -LENGTH - 8, 38, LENGTH + 16), YELLOW.Dim(0.85), 2.4);
        Flat(c, Box(-20, -LENGTH - 8, 9, LENGTH + 16), Shade(YELLOW));
        Flat(c, Polygon({{-21, -60}, {15, -84}, {15, -54}, {-21, -30}}), BLACK);
        Rivets(c, {0, -160}, {0, -110}, 25, STEEL);
    });
}

void Cog(Canvas& c, double turn) {
    const int TEETH = 12;
    Part wheel{.paths = {Oval(0, 0, 50)}, .color = STEEL, .depth = 1.4};
    for (int i = 0; i < TEETH; ++i) {
        // A whole loop moves the wheel on by two teeth, or 60 degrees. One tooth wouldn't do,
        // because only the even ones have a hole: at turn 1, tooth 2 stands where tooth 0 stood,
        // and the loop closes.
        const Bone tooth({0, 0}, (i - turn * 2) * 360 / TEETH);
        wheel.paths.push_back(
            Polygon({tooth.At(-11, -44), tooth.At(-6, -64), tooth.At(6, -64), tooth.At(11, -44)}));
        if (const Point hole = tooth.At(0, -32); i % 2 == 0)
            wheel.details.push_back({Oval(hole.x, hole.y, 9), DEEP});
    }
    DrawParts(c, {wheel, {.paths = {Oval(0, 0, 14)}, .color = YELLOW}});
}

void Railing(cairo_t* c) {
    const double left = EDGE, right = WIDTH - EDGE, TOP = -128;
    Clipped(c, Box(left, TOP, right - left, -TOP), [&] {
        Flat(c, Box(left, TOP, right - left, -TOP), DEEP.Alpha(0.35));
        // A rising wire leans right by the mesh's height, 128. The first one starts that far
        // outside, at -77, and ends in the upper left corner, so no bare triangle remains there.
        for (double x = left + TOP; x < right; x += 26)
            Strokes(c, {Polyline({{x, 0}, {x - TOP, TOP}}), Polyline({{x, TOP}, {x - TOP, 0}})},
                    {{1.6, STEEL.Alpha(0.6)}});
    });
    // The post's own width comes off before the division, so the seventh ends flush with the right
    // edge: 51 + 1166 + 14 = 1231.
    for (int post = 0; post <= 6; ++post)
        Flat(c, Box(left + (right - left - 14) * post / 6, TOP, 14, -TOP), YELLOW.Dim(0.9), 2.2);
    Flat(c, RoundBox(left - 4, TOP - 10, right - left + 8, 15, 7), YELLOW, 2.4);
    Flat(c, Box(left, -26, right - left, 26), STEEL.Dim(0.8), 2.4);
    Rivets(c, {left + 20, -13}, {right - 20, -13}, 45, STEEL);

    Flat(c, RoundBox(540, -112, 200, 62, 6), CREAM, 2.6);
    Painted(c, "GOODS ONLY", 640, -102, 19, "#c03038");
    Painted(c, "NO FIGHTING", 640, -74, 15, BLACK);
    Flat(c, RoundBox(868, -168, 84, 124, 8), STEEL, 2.8);
    Gauge(c, 910, -132, 23, 0.8, YELLOW);
    for (const auto& [x, color] : {std::pair{892.0, LIME}, {928.0, RED}})
        Flat(c, Oval(x, -78, 11), color, 2.2);
    Flat(c, Box(461, -210, 10, 76), STEEL.Dim(0.8), 2);  // the loudspeaker that talks to them
    DrawParts(
        c,
        {{.paths = {Polygon({{450, -226}, {476, -226}, {520, -246}, {520, -182}, {476, -202}, {450, -202}})},
          .color = "#dce4f0"},
         {.paths = {Oval(520, -214, 10, 32)}, .color = BLACK}});
}

// From the picture's left edge, at the foot of the back wall.
void Cabin(Canvas& c) {
    // The deck goes on 14 past the floor at the same slant, which puts its front corners outside
    // the picture, beyond -9.
    const double DEPTH = FLOOR_DEPTH + 14, front = EDGE - SPREAD * DEPTH / FLOOR_DEPTH;
    // The inset counts in full at the sides, by 0.6 at the back and not at all at the front. With
    // 30, the plate leaves a striped border 30 wide and 18 deep.
    auto deck = [&](double inset) {
        return Polygon({{EDGE + inset, inset * 0.6},
                        {WIDTH - EDGE - inset, inset * 0.6},
                        {WIDTH - front - inset, DEPTH},
                        {front + inset, DEPTH}});
    };
    Railing(c);
    Stripes(c, deck(0), 26, YELLOW.Dim(0.9), BLACK);
    Ramp(c, deck(30), {DECK.Dim(0.82), DECK, DECK.Dim(0.9)});
    Clipped(c, deck(30), [&] {
        int row = 0;
        // Odd rows move by half a step and tilt their dashes the other way: one falls from (0, 0)
        // to (13, 5), the next rises from (0, 5) to (13, 0).
        for (double y = 28; y < DEPTH; y += 15, ++row)
            for (double x = 40 + row % 2 * 22; x < WIDTH; x += 44)
                Strokes(c, {Polyline({{x, y + row % 2 * 5}, {x + 13, y + 5 - row % 2 * 5}})},
                        {{2.6, STEEL.Alpha(0.22)}});
        // A joint runs from a share of the back's half width to the same share of the front's, so
        // the joints fan out like the deck's own sides.
        for (double share : {-0.5, 0.0, 0.5})
            Strokes(c,
                    {Polyline({{WIDTH / 2 + share * (WIDTH / 2 - EDGE), 0},
                               {WIDTH / 2 + share * (WIDTH / 2 - front), DEPTH}})},
                    {{2.4, DEEP.Alpha(0.7)}});
        Flat(c, Box(0, 142, WIDTH, 2.4), DEEP.Alpha(0.7));
        Strokes(c, {Oval(WIDTH / 2, 150, 210, 74)}, {{11, YELLOW.Alpha(0.28)}});
        Flat(c, Polygon({{660, 96}, {560, 158}, {632, 158}, {612, 206}, {724, 138}, {650, 138}}),
             YELLOW.Alpha(0.28));
    });
    // The outline comes last, or the stripes and the plate would lie over its inner half.
    Strokes(c, {deck(0)}, {{OUTER, INK}});
}

// The left one, hinged along the deck's edge from its back corner on.
void FoldingRamp(Canvas& c, double raised) {
    // Raised goes from 0, level, to 1, which is 81 degrees and not quite upright: the ramp still
    // reaches 22 out from its hinge and keeps some width in the picture.
    const double LENGTH = 140, angle = EaseInOut(raised) * TURN * 0.225;
    // Out runs from the hinge, 0, to the free end, 1, and depth from the back corner, 0, to the
    // floor's front, 1. The hinge follows the deck's slanted side, so the angle acts on out alone.
    auto at = [&](double out, double depth) {
        return Point{-SPREAD * depth - LENGTH * out * std::cos(angle),
                     FLOOR_DEPTH * depth - LENGTH * out * std::sin(angle)};
    };
    auto band = [&](double from, double to) {
        return Polygon({at(from, 0), at(from, 1.05), at(to, 1.05), at(to, 0)});
    };
    Flat(c, band(0, 1), Mix(DECK, STEEL, 0.35 + 0.4 * raised), OUTER);
    for (double out = 0.14; out < 0.75; out += 0.15) Flat(c, band(out, out + 0.04), DEEP.Alpha(0.5));
    // Ten fields of 0.105 make up the 1.05 that the ramp measures in depth. They start at 0.78,
    // where the last tread ends.
    for (int i = 0; i < 10; ++i)
        Flat(c,
             Polygon(
                 {at(0.78, i * 0.105), at(0.78, (i + 1) * 0.105), at(1, (i + 1) * 0.105), at(1, i * 0.105)}),
             i % 2 ? BLACK : YELLOW, 1.4);
    Strokes(c, {Polyline({at(0.95, 0), {6, -150}})}, {{6, INK}, {3, STEEL}});
}

void Lamp(cairo_t* c, const Color& light, double strength) {
    Glow(c, 0, -176, 80, 80, light.Alpha(0.8 * strength));
    Flat(c, Box(-8, -160, 16, 160), YELLOW.Dim(0.9), 2.4);
    Flat(c, RoundBox(-15, -196, 30, 40, 13), Mix(Shade(light), Mix(light, CREAM, 0.4), strength), 2.6);
    Flat(c, RoundBox(-19, -164, 38, 12, 3), BLACK, 2);
}

void Turbine(Canvas& c, double turn) {
    Flat(c, Oval(0, 0, 128), STEEL.Dim(0.75), OUTER);
    Flat(c, Oval(0, 0, 108), "#2ab8c8", 2.4);
    Glow(c, 0, 0, 108, 108, CREAM.Alpha(0.8));
    for (int i = 0; i < 6; ++i) {
        // A loop turns the blades by one sixth, so each ends where the next one began. The bolts
        // leave out turn and stay still on the rim.
        const Bone blade({0, 0}, (i + turn) * 60);
        Flat(c, Blob({{-8, -14}, {-30, -84}, {0, -104}, {28, -90}, {8, -14}}, blade), DEEP, 2);
        const Point bolt = Bone({0, 0}, i * 60).At(0, -118);
        Flat(c, Oval(bolt.x, bolt.y, 4.4), STEEL, 1.4);
    }
    Flat(c, Oval(0, 0, 24), YELLOW, 2.6);
}

void Counterweight(Canvas& c) {
    for (double y = -230; y < 0; y += 46) Flat(c, RoundBox(-76, y, 152, 46, 5), "#6c7894", 2.4);
    Stripes(c, Box(-84, -256, 168, 28), 16, YELLOW, BLACK);
    Strokes(c, {Box(-84, -256, 168, 28)}, {{2.6, INK}});
    Inked(c, "9 T", 0, -140, 52, CREAM);
}

}  // namespace

void BakeLift(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.Add("shaft", {1284, 364, 2}, Shaft);
    sheet.Add("rack", {42, 184, 2}, Rack);
    sheet.Add("cabin", {1284, 260, 314}, Cabin);
    sheet.AddLoop("cog", 24, 8, {70, 70, 70}, Cog);

    std::vector<int> ramp;
    // Dividing by 11.0 makes the first drawing exactly level and the twelfth fully raised. Both
    // clips share the drawings: opening plays them backwards.
    for (int i = 0; i < 12; ++i)
        ramp.push_back(sheet.Add("ramp_" + std::to_string(i), {220, 160, 320},
                                 [i](Canvas& c) { FoldingRamp(c, i / 11.0); }));
    sheet.AddClip("ramp_close", 14, ramp, SheetClip::Wrap::Once);
    sheet.AddClip("ramp_open", 14, {ramp.rbegin(), ramp.rend()}, SheetClip::Wrap::Once);
    sheet.AddLoop("lamp_open", 1, 1, {84, 260, 4}, [](Canvas& c, double) { Lamp(c, LIME, 1); });
    // The cosine has full strength at both ends of the loop and none halfway, so the blinking
    // doesn't jump.
    sheet.AddLoop("lamp_close", 8, 6, {84, 260, 4},
                  [](Canvas& c, double turn) { Lamp(c, RED, 0.5 + 0.5 * std::cos(turn * TURN)); });
    sheet.Add("landing_light", {300, 330, 300}, [](Canvas& c) {
        Glow(c, 0, -10, 290, 300, CREAM.Alpha(0.4));
        MakeLight(c);
    });

    sheet.AddLoop("turbine", 18, 4, {134, 134, 134}, Turbine);
    sheet.Add("counterweight", {90, 262, 4}, Counterweight);
    for (const char* level : {"2", "3"})
        sheet.Add(std::string("level_") + level, {100, 100, 100}, [level](Canvas& c) {
            Flat(c, RoundBox(-80, -90, 160, 180, 14), YELLOW.Dim(0.9), OUTER);
            Painted(c, "LEVEL", 0, -74, 26, BLACK);
            Painted(c, level, 0, -30, 100, BLACK);
        });
    sheet.Write(output);
}
