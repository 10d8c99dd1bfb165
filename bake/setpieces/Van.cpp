// Krillo's old delivery van, looking right. It is tall enough to hide who gets out on its far side.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/rig/Figure.h"
#include "bake/rig/Portraits.h"
#include "bake/setpieces/SetPieces.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"

namespace {

const Color PAINT = "#2fb8b0", TRIM = "#f8ecd0", CHROME = "#d8d4ec", RUST = "#b0603a", CABIN = "#2a1c48";
const Path BODY = Blob({{-222, -26, true},
                        {-228, -130},
                        {-214, -222},
                        {-170, -244, true},
                        {130, -244, true},
                        {184, -220},
                        {222, -136},
                        {230, -70},
                        {224, -26, true}});
const double DOOR_LEFT = -62, DOOR_WIDTH = 124, DOOR_HEAD = -226, DOOR_FOOT = -36;
const Path DOOR_GLASS = RoundBox(DOOR_LEFT + 14, -212, DOOR_WIDTH - 28, 64, 10);

// The defaults describe a van that drives: the "drive" loop sets just turn, and "dead" the other
// three.
struct Condition {
    double turn = 0;     // of the wheels
    double sag = 0;      // 1: down on its flat front tyre
    bool runs = true;    // with lights and door
    bool isFull = true;  // with who came in it
};

const double NIGHT = 0.62;
enum class Pane { Dark, Lit, Open, Dim };  // the game shows through the last two who sits behind them

void Wheel(cairo_t* c, double x, double turn, double flat) {
    // The centre sinks by as much as the tyre loses in height, so the tyre stays on the road: with
    // flat 1, y is -26 and the upright radius 26.
    const double y = -38 + flat * 12;
    Flat(c, Oval(x, y, 38 + flat * 8, 38 - flat * 12), "#2c2444", OUTER);
    Flat(c, Oval(x, y, 25, 25 - flat * 5), TRIM);
    Flat(c, Oval(x, y, 17, 17 - flat * 2), flat > 0 ? RUST : CHROME, 2.2);
    for (int i = 0; i < 3; ++i) {
        // Three nuts, so a third of a turn is enough for a loop: nut 0 ends where nut 1 began.
        const double angle = (turn + i) * TURN / 3;
        Flat(c, Oval(x + 10 * std::cos(angle), y + 10 * std::sin(angle), 3.4), "#5a5488");
    }
}

const std::vector<Color> WARM_GLASS = {"#ffe6a8", "#f0a860"};

void CutOut(cairo_t* c, const Path& area, double dark = 0) {
    const Saved saved(c);
    // SOURCE replaces what is there, alpha included; blended in the usual way, a clear colour
    // would change nothing. With dark 0 this leaves a hole. Saved restores the operator
    // afterwards.
    cairo_set_operator(c, CAIRO_OPERATOR_SOURCE);
    Flat(c, area, CABIN.Alpha(dark));
}

void Window(cairo_t* c, const Path& glass, Pane pane) {
    Ramp(c, glass, pane == Pane::Dark ? std::vector<Color>{"#4a4a88", CABIN} : WARM_GLASS);
    const Extent area = ExtentOf(glass);
    Clipped(c, glass, [&] {
        // The cut comes between the ramp and the gleam: any earlier and the ramp would fill it,
        // any later and the gleam would be lost.
        if (pane == Pane::Open || pane == Pane::Dim) CutOut(c, glass, pane == Pane::Dim ? NIGHT : 0);
        Flat(c,
             Polygon({{area.left + 34, area.top},
                      {area.left + 54, area.top},
                      {area.left + 20, area.bottom},
                      {area.left, area.bottom}}),
             Color(1, 1, 1, 0.2));
    });
    Strokes(c, {glass}, {{6, INK}, {2, CHROME}});
}

void SideDoor(cairo_t* c, Pane pane) {
    const Path door = RoundBox(DOOR_LEFT, DOOR_HEAD, DOOR_WIDTH, DOOR_FOOT - DOOR_HEAD, 8);
    Flat(c, door, "#f08a3c", 2.8);  // from another van
    Flat(c, Box(DOOR_LEFT + 2, DOOR_FOOT - 24, DOOR_WIDTH - 4, 22), Shade("#f08a3c").Alpha(0.7));
    Window(c, DOOR_GLASS, pane);
    Flat(c, RoundBox(DOOR_LEFT + 88, -132, 26, 8, 4), CHROME, 2);
    for (double lean : {-14.0, 14.0})  // tape
        Strokes(c, {Polyline({{-36 - lean, -100}, {-36 + lean, -72}})}, {{12, INK}, {8.5, "#c8c4d8"}});
}

void Luggage(cairo_t* c, double hop) {
    Strokes(c, {Polyline({{-176, -242}, {-176, -258}, {124, -258}, {124, -242}})}, {{8, INK}, {4, CHROME}});
    // The luggage adds to the hop that the whole body makes: with the van 4 up, the crate is 8 up
    // and the case 12, so they seem to jump loose.
    Crate(c, -118, -260 - hop, 84, 46, "#c8925a");
    DrawParts(
        c, {{.paths = {RoundBox(-66, -294 - hop * 2, 96, 34, 8)},
             .color = "#d84a6a",
             .details = {{Box(-48, -300 - hop * 2, 8, 46), TRIM}, {Box(4, -300 - hop * 2, 8, 46), TRIM}}}});
    DrawParts(c, {{.paths = {Oval(76, -274 - hop, 40, 14)},
                   .color = "#3a3054",
                   .details = {{Oval(76, -278 - hop, 20, 5), INK, 0}}}});
}

void DrawVan(Canvas& c, const Condition& van) {
    if (van.runs) {
        Headlight(c, {226, -104}, 28, {420, -128}, 132, 0.3);
        Glow(c, 250, -90, 100, 60, CREAM.Alpha(0.7));
        MakeLight(c);
    }
    // Half a sine wave over the loop: 0 at both ends and 4 in the middle, so the body bounces once
    // and the loop closes.
    const double hop = van.runs ? std::abs(std::sin(van.turn * TURN / 2)) * 4 : 0;
    Flat(c, Box(-200, -40, 400, 34), INK);  // nobody's feet show below it
    {
        // Sinking, hop and tilt hold for this block only; the wheels come after it and stay on the
        // road. At sag 1 the body drops by 8 and, at the front wheel, by about 146 * 0.035 = 5
        // more, close to the 12 by which that wheel's centre sinks.
        Saved saved(c);
        cairo_translate(c, 0, van.sag * 8 - hop);
        cairo_rotate(c, van.sag * 0.035);
        Luggage(c, hop);
        DrawParts(
            c,
            {{.paths = {BODY},
              .color = PAINT,
              .details = {{Polygon({{-240, -260}, {240, -260}, {240, -70}, {196, -134}, {-240, -134}}), TRIM},
                          {Blob({{-226, -58}, {-196, -66}, {-184, -46}, {-178, -20}, {-230, -20}}), RUST, 0},
                          {Blob({{70, -46}, {84, -58}, {96, -40}, {92, -20}, {66, -20}}), RUST, 0}},
              .depth = 2.2}});
        Window(c, RoundBox(-196, -212, 116, 64, 12), van.runs ? Pane::Lit : Pane::Dark);
        Window(c, Blob({{80, -148, true}, {80, -212, true}, {150, -212}, {178, -196}, {200, -148, true}}),
               van.runs     ? Pane::Open
               : van.isFull ? Pane::Dim
                            : Pane::Dark);
        Painted(c, "KRILLO'S", -144, -122, 19, TRIM, 0.15);
        if (van.runs) {
            SideDoor(c, Pane::Open);
        } else {
            // The wreck's door is a picture of its own, so here the seat shows in a bare doorway.
            // The cut through DOOR_GLASS comes last and goes through the seat too, while the van
            // still has people in it.
            Flat(c, RoundBox(DOOR_LEFT, DOOR_HEAD, DOOR_WIDTH, DOOR_FOOT - DOOR_HEAD, 8), CABIN, 2.8);
            Flat(c, RoundBox(-50, -170, 28, 110, 10), "#7a3454", 2);
            Flat(c, RoundBox(-50, -92, 92, 28, 10), "#94405e", 2);
            Strokes(c, {Polyline({{6, -92}, {-2, -100}, {14, -106}, {0, -114}, {16, -122}})},
                    {{2.6, CHROME}});
            if (van.isFull) CutOut(c, DOOR_GLASS, NIGHT);
        }
        // The arches are drawn in the body's tilted frame and clipped to it, so they don't show
        // below its lower edge.
        for (double x : {-140.0, 146.0}) Clipped(c, BODY, [&] { Flat(c, Oval(x, -34, 50), INK); });
        for (double x : {-240.0, 198.0}) Flat(c, RoundBox(x, -48, 44, 17, 8), CHROME, 2.8);
        Flat(c, Oval(220, -92, 12, 16), van.runs ? "#fffbe0" : "#8a84a8", 2.6);
        Flat(c, RoundBox(-230, -104, 13, 26, 4), van.runs ? RED : Shade(RED), 2.4);
    }
    Wheel(c, -140, van.turn, 0);
    Wheel(c, 146, van.turn, van.sag);
}

// It leans out, and slaps down on the road towards the viewer.
void FallingDoor(Canvas& c, double time) {
    // The cube starts slowly and reaches 1 at time 0.8; from then on the door lies still.
    const double fallen = std::min(1.0, std::pow(time * 1.25, 3));
    // A scale for the door's height: 1 is upright, 0 is edge on, and -0.24 lies flipped below its
    // foot, towards the viewer.
    const double height = 1 - 1.24 * fallen;
    cairo_translate(c, 0, DOOR_FOOT + 44 * fallen);
    // Cairo takes a scale of 0 as an error and stops drawing, so heights close to 0 become 0.05.
    cairo_scale(c, 1, std::abs(height) < 0.05 ? 0.05 : height);
    // Cairo applies this move to the door before the other two: its foot comes to 0, where the
    // scale doesn't shift it.
    cairo_translate(c, 0, -DOOR_FOOT);
    SideDoor(c, time < 0.5 ? Pane::Open : Pane::Dark);
}

// The head's middle is the anchor. The van covers all that doesn't belong into its window.
void AddRider(PictureSheet& sheet, const std::filesystem::path& file) {
    const rig::Character character = rig::LoadCharacter(file);
    if (character.role != "player") return;
    const rig::Moves moves = rig::LoadMoves(character);
    const rig::Stance stance = rig::Stand(character, BustPose(moves, 0));
    const Bone head = rig::MakeSkeleton(character, stance).head;
    // Brings each head to the same size, 26: one of 52 is halved. The move by the head's place is
    // in the character's own units, so it follows the scale.
    const double scale = 26 / character.head;
    sheet.Add("rider_" + file.stem().string(), {54, 50, 36}, [&](Canvas& c) {
        cairo_scale(c, scale, scale);
        cairo_translate(c, -head.x, -head.y);
        DrawParts(c, rig::Build(character, stance, {&moves.faces.at("calm"), "", {}}));
    });
}

}  // namespace

void BakeVan(const std::filesystem::path& output) {
    const PictureSheet::Reach reach{424, 330, 24};
    PictureSheet sheet;
    sheet.AddLoop("drive", 24, 6, reach, [](Canvas& c, double turn) { DrawVan(c, {.turn = turn}); });
    sheet.AddOnce("dead", 14, 6, reach, [](Canvas& c, double time) {
        // Starts at 0.2, overshoots to about 1.17 after two thirds of the time and settles at 1.
        const double sag = 0.2 + 0.8 * time + 0.5 * std::sin(time * TURN / 2);
        DrawVan(c, {.sag = sag, .runs = false, .isFull = time < 1});
    });
    sheet.Add("cabin", {210, 226, 0}, [](Canvas& c) {
        // Spans both cut-outs, the door's glass from x -48 and the windscreen up to 200, so that
        // laid behind the van it fills them.
        Ramp(c, Polygon({{-58, -220}, {176, -220}, {206, -140}, {206, -126}, {-58, -126}}), WARM_GLASS);
    });
    for (const std::filesystem::path& file : rig::CastFiles()) AddRider(sheet, file);
    sheet.AddOnce("door", 16, 11, {80, 240, 70}, FallingDoor);
    sheet.AddLoop("shadow", 12, 2, {260, 24, 24},
                  [](Canvas& c, double turn) { Flat(c, Oval(0, -2, 244 - turn * 10, 18), INK.Alpha(0.5)); });
    sheet.Add("puff", {40, 40, 40}, [](Canvas& c) {
        for (const Point& at : {Point{-12, 6}, {12, 8}, {0, -10}}) Flat(c, Oval(at.x, at.y, 21), "#c8c0dc");
        // The white lumps are smaller and sit a little higher, which leaves a rim of the darker
        // colour below.
        for (const Point& at : {Point{-9, 2}, {13, 3}, {2, -13}}) Flat(c, Oval(at.x, at.y, 16), "#ffffff");
    });
    sheet.Write(output);
}
