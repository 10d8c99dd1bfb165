// Who is awake at this hour.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Shared by the beaks and legs of the ducks, the owl and the goose, and by the goose on the sign.
static const Color BILL = "#ffa03c";

// Scaled around the feet, so a duck of any size stands on y = 0. Looks is 1 for right and -1 for
// left: it swings the beak from 20..35 to 4..-11, while the body stays as it is.
static void Duck(cairo_t* c, double x, double size, const Color& body, const Color& head, double looks) {
    Saved saved(c);
    cairo_translate(c, x, 0);
    cairo_scale(c, size, size);
    FootShadow(c, 26);
    Strokes(c, {Polyline({{-4, -14}, {-5, 0}, {2, 0}}), Polyline({{6, -14}, {7, 0}, {14, 0}})},
            {{3.4, BILL}});
    DrawParts(
        c,
        {{.paths = {Blob({{-32, -38, true}, {-6, -34}, {18, -36}, {22, -18}, {0, -10}, {-20, -16}})},
          .color = body},
         {.paths = {Capsule({12 + looks * 8, -50}, {12 + looks * 23, -48}, 4, 3)}, .color = BILL, .depth = 0},
         {.paths = {Oval(12, -52, 11), Capsule({12, -48}, {12, -36}, 6, 7)}, .color = head, .depth = 0.7}});
    Flat(c, Oval(12 + looks * 4, -55, 3.6), "#ffffff");
    Flat(c, Oval(12 + looks * 5, -55, 1.8), INK);
}

// She looks left and right, and so do the little ones, a moment later.
static void LostDucks(Canvas& c, double turn) {
    // Right for half a loop, then left. The added 1 keeps the value positive for the late ones: at
    // turn 0.1 and 0.25 late it is 0.85, so that duckling still looks left.
    auto looks = [turn](double late) { return std::fmod(turn + 1 - late, 1) < 0.5 ? 1.0 : -1.0; };
    Duck(c, 50, 1, "#b09c88", "#38a070", looks(0));
    // The little ones stand at -2, -34 and -66, and each follows an eighth of a loop after the one
    // before.
    for (int i = 1; i <= 3; ++i) Duck(c, 30 - i * 32, 0.48, "#f8dc68", "#f8dc68", looks(i / 8.0));
    // The question mark shows during the half in which the mother looks left.
    if (turn >= 0.5) Painted(c, "?", 62, -96, 20, CHALK);
}

static void Owl(Canvas& c, double turn) {
    // Adding a half rounds to the nearest twelfth, so a product that falls just short of a whole
    // number does not lose a step. Steps 4 to 6 look left, 7 to 9 right, the others ahead; step 11
    // blinks.
    const int step = int(turn * 12 + 0.5);
    const double look = step < 4 ? 0 : step < 7 ? -3 : step < 10 ? 3 : 0;
    DrawParts(c,
              {{.paths = {Oval(0, -26, 21, 27)},
                .color = "#94785c",
                .details = {{Oval(0, -18, 12, 17), "#d8c8a0", 0}}},
               {.paths = {Blob({{-21, -72, true}, {0, -65}, {21, -72, true}, {22, -48}, {0, -38}, {-22, -48}},
                               Bone({look, 0}))},
                .color = "#94785c"}});
    for (double x : {-9.0, 9.0}) {
        // The pupils shift further than the eyes, 6.6 against 4.5 at full look, which turns the
        // gaze more than the head. In the blink the eye is 1 high and has no pupil.
        Flat(c, Oval(x + look * 1.5, -53, 8, step == 11 ? 1 : 8), "#ffd84a", 1.6);
        if (step != 11) Flat(c, Oval(x + look * 2.2, -53, 3.6), INK);
        Flat(c, Oval(x, 0, 5, 3), BILL, 1.2);
    }
    Flat(c, Leaf({look * 1.5, -50}, PI / 2, 11, 6), BILL, 1.2);
}

static void Eyes(Canvas& c, double turn) {
    // Shut after 0.7 and for a blink between 0.30 and 0.36. The gaze changes sides at 0.33, so the
    // jump is hidden by the blink.
    if (turn > 0.7 || std::abs(turn - 0.33) < 0.03) return;
    for (double x : {-8.0, 8.0}) {
        Glow(c, x, 0, 14, 14, FIREFLY.Alpha(0.4));
        Flat(c, Oval(x, 0, 4.6, 3.4), FIREFLY);
        Flat(c, Oval(x + (turn < 0.33 ? -1 : 1), 0, 1.2, 3), DARK);
    }
}

static void Bat(Canvas& c, double turn) {
    // One beat drives both wings, mirrored by side. The tips move by 14 per unit and the joints
    // nearer the body by about half or less, so the wing bends as it flaps.
    const double beat = Swing(turn);
    for (double side : {-1.0, 1.0})
        Flat(c,
             Polygon({{0, -2},
                      {side * 11, -7 - beat * 7},
                      {side * 25, -beat * 14},
                      {side * 16, 1 - beat * 6},
                      {side * 9, 2 - beat * 2},
                      {0, 5}}),
             DARK);
    Flat(c, Polygon({{-4, -9}, {0, -5}, {4, -9}, {4, 4}, {0, 8}, {-4, 4}}), DARK);
}

// It leaps in the first third of the loop; then the rings spread.
static void Trout(Canvas& c, double turn) {
    // The leap runs from 0 to 1 in the first quarter of the loop. The ring starts at 0.22, just
    // before the fish is down, and has faded by about 0.55.
    const double leap = turn * 4, ring = (turn - 0.22) * 3;
    if (ring > 0 && ring < 1)
        Strokes(c, {Oval(34, 0, 6 + ring * 30, 2 + ring * 5)}, {{2, MOONLIGHT.Alpha(1 - ring)}});
    if (leap >= 1) return;
    // The clip is set before the context moves, so its lower edge stays on the water at y = 0. The
    // fish starts 6 below it, peaks at -44 halfway and goes under again at x = 34, where the ring
    // spreads.
    Clipped(c, Box(-80, -80, 160, 80), [&] {
        cairo_translate(c, -34 + 68 * leap, 6 - 200 * leap * (1 - leap));
        // Tilts from -1.2 to 1.2 radians: nose up when it leaves the water, level at the top, nose
        // down when it falls.
        cairo_rotate(c, (leap - 0.5) * 2.4);
        Flat(c, Polygon({{-12, 0}, {-26, -8}, {-26, 8}}), "#8cb8c8", 1.6);
        Flat(c, Leaf({-17, 0}, 0, 36, 14), "#c0e0e0", 1.6);
        Flat(c, Oval(11, -1, 1.5), INK);
    });
}

// Runs to the left with its neck out, low enough to jump over.
static void Goose(Canvas& c, double turn) {
    const double stride = Swing(turn), gape = 4 + 3 * stride;
    const Color white = "#f8f8f0";
    FootShadow(c, 44);
    // The legs swing in opposite ways. Only the one with a positive swing, behind the goose as it
    // runs left, has its foot raised.
    for (double leg : {-stride, stride})
        Strokes(c,
                {Polyline({{6, -26},
                           {6 + leg * 20, -3 - std::max(0.0, leg) * 9},
                           {-6 + leg * 20, -2 - std::max(0.0, leg) * 6}})},
                {{8, INK}, {4.4, BILL}});
    // Comes after the shadow and the legs, so the feet keep to the ground while all that follows
    // bobs up by 4 at the widest stride.
    cairo_translate(c, 0, -std::abs(stride) * 4);
    std::vector<Path> body = Bough({-14, -42}, {-42, -46 + stride * 2}, {-64, -58}, 13, 7);
    body.push_back(Oval(-68, -60, 13, 11));
    body.push_back(Oval(6, -40, 33, 21));
    body.push_back(Leaf({20, -40}, -0.5, 42, 24));
    const Bone wing({-2, -48}, stride * 34 - 6);
    DrawParts(
        c, {{.paths = {Polygon({{-76, -66}, {-99, -62 - gape}, {-82, -59}, {-97, -56 + gape}, {-76, -54}})},
             .color = BILL,
             .depth = 0},
            {.paths = body, .color = white, .depth = 1.4},
            {.paths = {Blob({{-8, 2},
                             {6, -30},
                             {46, -50, true},
                             {38, -32, true},
                             {48, -28, true},
                             {34, -16, true},
                             {40, -8, true},
                             {18, 6}},
                            wing)},
             .color = white}});
    Flat(c, Oval(-69, -62, 3), RED, 1.4);
    Strokes(c, {Polyline({{-76, -64}, {-63, -69}})}, {{3, INK}});
}

void AddAnimals(PictureSheet& sheet) {
    AddFireflies(sheet, "fireflies", FIREFLY);
    AddCat(sheet, "cat", "#4c4868");
    sheet.AddLoop("lost_ducks", 3, 8, {100, 104, 8}, LostDucks);
    sheet.AddLoop("owl", 3, 12, {36, 80, 8}, Owl);
    sheet.AddLoop("eyes", 4, 18, {24, 16, 16}, Eyes);
    sheet.AddLoop("bat", 14, 5, {28, 20, 18}, Bat);
    sheet.AddLoop("trout", 14, 48, {76, 66, 10}, Trout);
    sheet.AddLoop("goose", 20, 8, {108, 126, 10}, Goose);
    // Lit in the first half of the loop. The arrows point left, the way the goose runs, and the
    // bird is painted after the sign so that it lies on the panel.
    sheet.AddLoop("goose_warning", 30, 8, {110, 100, 100}, [](Canvas& c, double turn) {
        WarningSign(c, turn < 0.5, -1);
        DrawParts(
            c, {{.paths = {Polygon({{-9, -18}, {-24, -9}, {-9, -7}})}, .color = BILL, .depth = 0},
                {.paths = {Blob({{-17, 18}, {-2, 11}, {14, 13}, {34, 6, true}, {25, 25}, {6, 31}, {-12, 28}}),
                           Capsule({-9, 20}, {-5, -10}, 6.5, 5), Oval(-5, -13, 7.5, 6.5)},
                 .color = "#f8f8f0",
                 .depth = 0},
                {.paths = {Blob({{-3, 17}, {10, 15}, {26, 12, true}, {16, 25}, {2, 25}})},
                 .color = "#a8b8c8",
                 .depth = 0}});
        Flat(c, Oval(-7, -14, 2), INK);
    });
}

}  // namespace moss_park
