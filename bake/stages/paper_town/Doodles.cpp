// Drawings that move, as in a flip book: each picture is drawn anew, so its lines tremble.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/paper_town/PaperTown.h"
#include "bake/stages/paper_town/Pencil.h"

namespace paper_town {

// One whole turn moves each ray by 360 / 11 degrees, about 32.7, into its neighbour's place, so
// the drawing at turn 1 is that at turn 0 and the loop has no jump. The number of rays and the
// divisor have to stay the same for this to hold.
static void Sun(Pencil& pencil, double turn) {
    for (int i = 0; i < 11; ++i) {
        const Bone ray({0, 0}, (i + turn) * 360 / 11);
        pencil.Line({ray.At(0, -52), ray.At(0, -80)});
    }
    pencil.Shape(Oval(0, 0, 42), CRAYON_YELLOW);
    pencil.Face(0, 0, 40);
}

static void Smoke(Pencil& pencil, double turn) {
    std::vector<Point> curls;
    // The middle of the curl travels up and to the right while its radius grows from 3 to nearly
    // 17, which makes a widening spiral. Taking turn off the angle rolls it, and a whole turn is
    // 360 degrees, so the loop closes.
    for (double t = 0; t < 1; t += 0.02) {
        const Point around = Bone({t * 70, -t * 50}, (t * 3.5 - turn) * 360).At(0, -3 - t * 14);
        curls.push_back(around);
    }
    pencil.Line(curls, 2.2);
}

static void Birds(Pencil& pencil, double turn) {
    for (auto [x, y] : {std::pair(-50.0, 8.0), {0.0, -14.0}, {48.0, 12.0}}) {
        // Only the wing tips move. The x / 140 sets the birds apart in time: -50, 0 and 48 are
        // about -0.36, 0 and 0.34 of a turn, so they don't flap together.
        const double tip = y + 9 * Swing(turn + x / 140);
        for (double side : {-1.0, 1.0})
            pencil.Line(Curve({x, y}, {x + side * 9, y - 10}, {x + side * 20, tip - 4}), 2.4);
    }
}

// With one leg to spare.
static void Dog(Pencil& pencil, double turn) {
    // Legs and tail come before the body because Shape clears its whole outline first. Their upper
    // ends begin inside the body's oval and are hidden by it.
    for (double x : {-32.0, -17.0, -2.0, 13.0, 28.0}) pencil.Line({{x, -28}, {x, 0}, {x + 7, 0}});
    pencil.Line(Curve({-42, -46}, {-58, -56}, {-58 + 12 * Swing(turn), -78}));
    pencil.Shape(Oval(0, -42, 46, 20), CRAYON_BROWN);
    pencil.Shape(Oval(50, -66, 25, 18), CRAYON_BROWN);
    pencil.Shape(Oval(32, -64, 8, 17), GRAPHITE);
    pencil.Face(56, -67, 17);
}

static void Dragon(Pencil& pencil, double turn) {
    const double beat = Swing(turn);
    // The wing's two lower corners stay put, and later the body covers them; only the tips follow
    // the beat.
    pencil.Shape(
        Polygon({{10, -110}, {40 + 14 * beat, -220}, {70, -170}, {112 + 10 * beat, -190}, {80, -100}}),
        CRAYON_VIOLET);
    for (double x : {-20.0, 44.0}) pencil.Shape(Box(x, -40, 26, 40), CRAYON_GREEN);
    pencil.Shape(Blob({{-54, -70},
                       {-66, -150},
                       {-30, -160},
                       {-4, -112},
                       {70, -108},
                       {130, -60},
                       {190, -96, true},
                       {150, -34},
                       {60, -26},
                       {-20, -28}}),
                 CRAYON_GREEN);
    // The horns are drawn before the head, which then hides their lower edge at about y -204.
    for (double x : {-62.0, -38.0})
        pencil.Shape(Polygon({{x - 9, -206}, {x + 6, -238}, {x + 9, -202}}), CRAYON_YELLOW);
    pencil.Shape(Blob({{-20, -180},
                       {-50, -212},
                       {-128, -198},
                       {-130, -178, true},
                       {-84, -172, true},
                       {-122, -152, true},
                       {-50, -144}}),
                 CRAYON_GREEN);
    pencil.Shape(Oval(-62, -190, 9));
    pencil.Line(Oval(-65, -190, 2));
    // The flame's tip. With beat at 1 it lies at -266, within the 274 that AddDoodles gives the
    // dragon sideways; a longer flame needs a wider reach.
    const double far = -250 - 16 * beat;
    pencil.Shape(Polygon({{-134, -168},
                          {far + 40, -206},
                          {far + 56, -182},
                          {far, -172},
                          {far + 52, -156},
                          {far + 30, -128}}),
                 CRAYON_ORANGE);
    // The number belongs to the sum "8 + 8 IS A DRAGON" on the second page.
    pencil.Write("8", 30, -88, 40);
}

// Cut out and stood up, and pressed on hard: it must not be taken for a part of the town.
static void Parcel(cairo_t* c, int damage) {
    // The seeds here don't depend on damage, and the ribbon has a pencil of its own. So a missing
    // bow shifts no other line, and the box keeps the same outline at each stage of damage.
    Pencil pencil(c, 5, INK);
    const Path front = Box(-44, -70, 74, 70), side = Polygon({{30, 0}, {30, -70}, {46, -84}, {46, -14}}),
               lid = Polygon({{-44, -70}, {-28, -84}, {46, -84}, {30, -70}});
    for (auto& [face, crayon] :
         {std::pair(front, CRAYON_YELLOW), {side, CRAYON_ORANGE}, {lid, CRAYON_YELLOW}}) {
        // Scribble alone lets the background through, so a flat coat of paper and crayon goes
        // under it.
        Flat(c, face, Mix(PAPER, crayon, 0.55));
        pencil.Scribble(face, crayon, 5);
        pencil.Line(face, 4);
    }
    Pencil ribbon(c, 2, TEACHER);
    ribbon.Line({{-7, -2}, {-7, -70}, {9, -84}}, 6);
    ribbon.Line({{-42, -36}, {30, -36}, {45, -50}}, 6);
    for (double side : {-1.0, 1.0})
        if (damage == 0) ribbon.Line(Oval(1 + side * 13, -87, 12, 8), 4);
    // The cracks add up: damage 1 shows the first, damage 2 shows both.
    if (damage > 0) pencil.Line({{-30, -70}, {-22, -54}, {-34, -42}, {-26, -26}}, 3.5);
    if (damage > 1) pencil.Line({{30, -44}, {16, -34}, {22, -20}, {6, -12}, {10, 0}}, 3.5);
}

void AddDoodles(PictureSheet& sheet) {
    auto add = [&](const char* name, PictureSheet::Reach reach,
                   const std::function<void(Pencil&, double)>& draw) {
        // The inner function holds draw by reference, and for a plain function such as Sun that is
        // a temporary made for this call. AddLoop therefore has to do its drawing before it
        // returns.
        sheet.AddLoop(name, 5, 4, reach, [&](Canvas& c, double turn) {
            // Turns of 0, 0.25, 0.5 and 0.75 give the seeds 1 to 4. Each picture trembles
            // differently, yet comes out the same whenever it is baked.
            Pencil pencil(c, unsigned(turn * 4) + 1);
            draw(pencil, turn);
            Roughen(c);
        });
    };
    add("sun", {90, 90, 90}, Sun);
    add("smoke", {96, 76, 12}, Smoke);
    add("birds", {80, 36, 30}, Birds);
    add("dog", {84, 92, 8}, Dog);
    add("dragon", {274, 246, 8}, Dragon);
    AddBreakable(sheet, "parcel", 50, 90, Parcel);
    for (auto [name, clothes] : {std::pair("mum", CRAYON_RED), {"postman", CRAYON_BLUE}})
        add(name, {56, 148, 8}, [&](Pencil& pencil, double turn) {
            // A Swing of 1 gives a wave of 1, the raised hand at its highest; a Swing of -1 gives
            // 0.5, so the arm doesn't drop to the side.
            pencil.StickFigure(0, 0, 126, clothes, 0.75 + 0.25 * Swing(turn));
        });
}

}  // namespace paper_town
