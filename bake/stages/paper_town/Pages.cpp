// What stands on the two pages: a town, and then sums that turned into a castle. The ground's line is y 0.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/paper_town/PaperTown.h"
#include "bake/stages/paper_town/Pencil.h"

namespace paper_town {

// Shape clears the wall's crayon within the frame, so the yellow isn't mixed with it. The cross is
// drawn afterwards or it would be cleared too.
static void Window(Pencil& pencil, Point at, double half) {
    pencil.Shape(Box(at.x - half, at.y - half, 2 * half, 2 * half), CRAYON_YELLOW);
    pencil.Line({{at.x, at.y - half}, {at.x, at.y + half}}, 2);
    pencil.Line({{at.x - half, at.y}, {at.x + half, at.y}}, 2);
}

// A house stands with the middle of its foot at x. Half is half its width, and lean is how far it
// shifts sideways for each unit of height. An empty sign leaves more room for windows.
struct CrookedHouse {
    double x, half, height, lean;
    Color wall, roof;
    std::string sign = {};
};

// Draws from back to front: the chimney comes first so that the roof hides its foot, and door,
// windows and sign come after the wall that they lie on.
static void Draw(Pencil& pencil, const CrookedHouse& house) {
    const double half = house.half, top = -house.height;
    // Heights are negative, so -y * lean pushes higher points further. With a lean of -0.07 the
    // top of a house 250 high moves 17.5 to the left, while its foot stays where it is.
    auto at = [&](double x, double y) { return Point{house.x + x - y * house.lean, y}; };
    pencil.Shape(Polygon({at(half * 0.35, top - 30), at(half * 0.62, top - 92), at(half * 0.86, top - 80),
                          at(half * 0.7, top - 10)}),
                 CRAYON_BROWN);
    pencil.Shape(Polygon({at(-half, 0), at(-half, top), at(half, top), at(half, 0)}), house.wall);
    pencil.Shape(Polygon({at(-half - 20, top), at(0, top - half * 0.85), at(half + 20, top)}), house.roof);
    pencil.Shape(Polygon({at(-half * 0.6, 0), at(-half * 0.6, -88), at(-half * 0.6 + 48, -92),
                          at(-half * 0.6 + 48, 0)}),
                 CRAYON_BROWN);
    pencil.Line(Oval(at(-half * 0.6 + 38, -44).x, -44, 3));
    Window(pencil, at(half * 0.45, -66), 22);
    // Upper rows are added while they fit under the roof. Without a sign a height of 250 sets the
    // limit at -222, so rows at -144 and -214 are drawn. With a sign it is 80 below the top: the
    // board ends at 56 and a window reaches 20 above its middle, which leaves at least 4 between
    // them.
    for (double y = -144; y > top + (house.sign.empty() ? 28 : 80); y -= 70)
        for (double side : {-0.45, 0.45}) Window(pencil, at(half * side, y), 20);
    if (house.sign.empty()) return;
    // Only the board's middle follows the lean; the board itself is upright. Letters 22 high begin
    // 11 down in its 44, which centres them.
    const Point board = at(0, top + 12);
    pencil.Shape(Box(board.x - half + 10, board.y, 2 * half - 20, 44));
    pencil.Write(house.sign, board.x, board.y + 11, 22);
}

// An outline of bumps around an oval. Points at the full radius alternate with notches at 0.8 of
// it, and the notches carry Point's third value. Nine bumps make 18 points, 20 degrees apart.
static Path Woolly(double x, double y, double wide, double high, int bumps) {
    std::vector<Point> edge;
    for (int i = 0; i < 2 * bumps; ++i) {
        const Point at = Bone({0, 0}, i * 180.0 / bumps).At(0, i % 2 ? -1 : -0.8);
        edge.push_back({x + at.x * wide, y + at.y * high, i % 2 == 0});
    }
    return Blob(edge);
}

static void AppleTree(Pencil& pencil, double x, double height) {
    // The trunk goes up to 0.55 of the height, but the crown begins at about 0.4, so the crown has
    // to be drawn second to hide the trunk's top.
    pencil.Shape(Polygon({{x - 24, 0}, {x - 12, -height * 0.55}, {x + 12, -height * 0.55}, {x + 26, 0}}),
                 CRAYON_BROWN);
    pencil.Shape(Woolly(x, -height * 0.7, height * 0.36, height * 0.3, 9), CRAYON_GREEN);
    for (int i = 0; i < 5; ++i) {
        // Five apples stand evenly in a ring well inside the crown. Adding x to the angle turns
        // the ring by the tree's place: 910 is 46 degrees past a multiple of 72 and 3300 is 60, so
        // those trees differ without dice.
        const Point apple = Bone({x, -height * 0.7}, i * 72 + x).At(0, -height * 0.16);
        pencil.Shape(Oval(apple.x, apple.y, 9), TEACHER);
    }
}

static void Flower(Pencil& pencil, double x, double height) {
    pencil.Line({{x, 0}, {x + 3, -height}}, 2.4);
    pencil.Shape(Oval(x + 12, -height * 0.35, 10, 5), CRAYON_GREEN);
    // The colour comes from the same dice that shake the pencil's lines. A stroke added earlier
    // with this pencil therefore changes the colours of the flowers after it.
    pencil.Shape(Woolly(x + 3, -height, 22, 22, 6),
                 pencil.dice.Pick<Color>({CRAYON_RED, CRAYON_VIOLET, CRAYON_ORANGE}));
    pencil.Shape(Oval(x + 3, -height, 7), CRAYON_YELLOW);
}

static void Fence(Pencil& pencil, double left, int pickets) {
    // The rails go first, and each picket clears what lies behind it. Pickets are 18 wide and
    // stand 30 apart, so the rails show in gaps of 12.
    for (double y : {-22.0, -52.0}) pencil.Line({{left - 10, y}, {left + pickets * 30, y + 3}});
    for (int i = 0; i < pickets; ++i) {
        const double x = left + i * 30, top = -pencil.dice.Between(64, 80);
        pencil.Shape(Polygon({{x, 0}, {x, top}, {x + 9, top - 13}, {x + 18, top}, {x + 18, 0}}));
    }
}

static void Car(Pencil& pencil, double x) {
    pencil.Shape(Blob({{x - 120, -24, true},
                       {x - 116, -76},
                       {x - 70, -84, true},
                       {x - 40, -138},
                       {x + 40, -138},
                       {x + 70, -84, true},
                       {x + 118, -72},
                       {x + 122, -24, true}}),
                 CRAYON_RED);
    // Without a crayon Shape only clears and outlines, which cuts the window out of the red body.
    // The head has to come after it.
    pencil.Shape(Polygon({{x - 48, -86}, {x - 30, -124}, {x + 30, -124}, {x + 48, -86}}));
    pencil.Line(Oval(x + 8, -102, 15));
    pencil.Face(x + 8, -102, 15);
    pencil.Shape(Oval(x - 68, -26, 26), GRAPHITE);
    pencil.Shape(Box(x + 44, -50, 50, 50), GRAPHITE);  // wheels are difficult
}

static void Hills(Pencil& pencil, double left, double right) {
    // Each hill is 620 wide but the next begins 380 to 520 further on, so neighbours overlap by
    // 100 to 240 and the later one hides the earlier there. A hill may begin just short of right -
    // 500 and so end up to 120 beyond right.
    for (double x = left; x < right - 500; x += pencil.dice.Between(380, 520)) {
        const Path hill = Blob({{x, 0, true}, {x + 300, -pencil.dice.Between(150, 230)}, {x + 620, 0, true}});
        pencil.Shape(hill, CRAYON_GREEN.Alpha(0.4));
    }
}

// The grass behind, and a few stones and tufts where the fighters walk.
static void Ground(cairo_t* c, double left, double right) {
    // Seeding with right gives the two pages different ground lines. The stones and tufts start
    // from seed 3 on both, so each page begins with the same row of them.
    Pencil pencil(c, unsigned(right)), faint(c, 3, GRAPHITE.Alpha(0.4));
    pencil.Scribble(Box(left, 0, right - left, 22), CRAYON_GREEN);
    pencil.Line({{left, 0}, {right, 0}}, 3.6);
    // The stripe starts at -440, the top of the canvas that AddStage makes.
    pencil.Scribble(Box(left, -440, right - left, 96), CRAYON_BLUE);  // the sky is a stripe at the top
    for (double x = left + 70; x < right - 60; x += faint.dice.Between(90, 190)) {
        const double y = faint.dice.Between(56, 280);
        if (faint.dice.Chance(0.5))
            faint.Line(Oval(x, y, faint.dice.Between(8, 16), 5), 2.2);
        else
            faint.Line({{x - 12, y - 12}, {x - 4, y}, {x, y - 18}, {x + 4, y}, {x + 13, y - 13}}, 2.2);
    }
}

// The order is from back to front, as each Shape wipes out what is under it: ground and hills,
// then flowers, houses and the rest. Each pencil has its own dice, so a new mark by the teacher
// leaves the child's lines as they were.
void DrawTown(cairo_t* c) {
    Pencil pencil(c, 1), faint(c, 2, GRAPHITE.Alpha(0.5)), teacher(c, 3, TEACHER);
    // The margin runs the full height of the canvas, 440 up and FLOOR_DEPTH + 10 down, and so has
    // to change along with the size given in AddStage. The ground begins just to the right of it.
    Flat(c, Box(106, -440, 3, 440 + FLOOR_DEPTH + 10), TEACHER.Alpha(0.5));
    Ground(c, 110, BINDING - 70);
    Hills(faint, 480, BINDING - 100);
    pencil.Write("MY TOWN", 330, -286, 46);
    pencil.Line({{180, -226}, {480, -230}});
    pencil.Write("BY PIP, CLASS 2B", 330, -208, 19);
    for (double x : {170.0, 250.0, 430.0, 1330.0, 2330.0, 2380.0, 3400.0})
        Flower(pencil, x, pencil.dice.Between(56, 96));
    for (const CrookedHouse& house : {CrookedHouse{680, 100, 180, 0.05, CRAYON_ORANGE, CRAYON_RED},
                                      {1130, 86, 250, -0.07, CRAYON_BLUE, CRAYON_VIOLET},
                                      {1560, 130, 170, 0.03, CRAYON_YELLOW, CRAYON_BLUE, "POST"},
                                      {2130, 124, 176, -0.04, CRAYON_VIOLET, CRAYON_RED, "NOODELS"},
                                      {2960, 140, 240, 0.09, GRAPHITE.Alpha(0.6), GRAPHITE, "SCHOOL"}})
        Draw(pencil, house);
    // These marks are placed by hand around the NOODELS board, which spans y -164 to -120. If that
    // house moves they have to move as well, and they must follow Draw, whose board would
    // otherwise clear the underline.
    teacher.Line({{2100, -126}, {2190, -128}});
    teacher.Write("SPELLING!", 2390, -196, 20);
    teacher.Arrow({2320, -166}, {2280, -140}, {2216, -134});
    pencil.Write("BOO", 3200, -250, 22);
    pencil.Arrow({3196, -216}, {3180, -180}, {3140, -170});
    AppleTree(pencil, 910, 250);
    AppleTree(pencil, 3300, 190);
    Fence(pencil, 1730, 8);
    Car(pencil, 2600);
    pencil.Write("DAD", 2640, -216, 18);
    pencil.Arrow({2636, -190}, {2632, -168}, {2618, -146});
    pencil.Shape(Woolly(1860, -280, 90, 38, 8));
    pencil.Shape(Woolly(2640, -296, 76, 32, 7));
    // Dashes 130 long with gaps of 170, below the ground's line where the fighters walk.
    for (double x = 520; x < BINDING - 200; x += 300) faint.Line({{x, 160}, {x + 130, 158}}, 3.4);
}

// ---- The second page

static void Sums(Pencil& pencil, Pencil& teacher, double x) {
    pencil.Write("HOMEWORK", x + 130, -310, 28);
    pencil.Line({{x, -272}, {x + 262, -274}});
    double y = -246;
    for (auto [sum, isRight] : {std::pair("2 + 2 IS 4", true),
                                {"7 + 5 IS 12", true},
                                {"9 - 3 IS A LOT", false},
                                {"8 + 8 IS A DRAGON", false}}) {
        // Write centres its text, so half the measured width is added to keep the sums flush on
        // the left. The hand here has to equal the one that Write builds for a height of 22: 2.2
        // is 0.1 of it and 4.84 is 0.22. The teacher's mark goes 34 beyond the end of the text.
        const double half = SignLetters().Advance(sum, {22, 2.2, 0.05, 4.84}) / 2, mark = x + 2 * half + 34;
        pencil.Write(sum, x + half, y, 22);
        if (isRight)
            teacher.Line({{mark - 12, y + 8}, {mark - 2, y + 22}, {mark + 20, y - 6}}, 4);
        else
            teacher.Write("?!", mark, y - 2, 28);
        y += 54;
    }
}

static void NoughtsAndCrosses(Pencil& pencil, double x, double y) {
    for (double k : {-22.0, 22.0}) {
        pencil.Line({{x + k, y - 66}, {x + k, y + 66}});
        pencil.Line({{x - 66, y + k}, {x + 66, y + k}});
    }
    // Nine cells read row by row, with spaces for the empty ones. X stands at 0, 4 and 8, which is
    // the diagonal struck through at the end; another game needs another line.
    const std::string game = "XO OX  OX";
    // Cells are 44 apart with the middle one at x, y. Index 5 is column 2 of row 1 and so lands at
    // x + 44, y. The 12 is half a letter's height.
    for (size_t i = 0; i < game.size(); ++i)
        pencil.Write(game.substr(i, 1), x + (double(i % 3) - 1) * 44, y + (double(i / 3) - 1) * 44 - 12, 24);
    pencil.Line({{x - 70, y - 70}, {x + 70, y + 70}}, 2);
}

static void Castle(Pencil& pencil, double x) {
    // Walks along the top in strips 24 wide, even ones at full height and odd ones 22 lower, then
    // comes down to the ground. Starting and ending on a high strip takes 2 * merlons - 1 of them:
    // 7 merlons are 13 strips, 312 wide.
    auto battlements = [&](double left, int merlons, double height) {
        std::vector<Point> edge = {{left, 0}};
        for (int i = 0; i < 2 * merlons - 1; ++i)
            for (double along : {0.0, 24.0}) edge.push_back({left + i * 24 + along, -height + i % 2 * 22});
        edge.push_back({edge.back().x, 0});
        pencil.Shape(Polygon(edge), CRAYON_BLUE.Alpha(0.6));
    };
    // The wall is 312 wide and so reaches from x - 156 to x + 156. The towers start 130 from the
    // middle and are drawn later, so they hide 26 of it at either end.
    battlements(x - 156, 7, 180);
    for (double tower : {-250.0, 130.0}) {
        battlements(x + tower, 3, 280);
        pencil.Shape(RoundBox(x + tower + 42, -220, 36, 60, 17), CRAYON_YELLOW);
    }
    pencil.Shape(Blob({{x - 52, 0, true}, {x - 48, -84}, {x, -124}, {x + 48, -84}, {x + 52, 0, true}}),
                 CRAYON_BROWN);
    // The pole stands on the middle of the left tower: 250 less half its width of 120 is 190.
    pencil.Line({{x - 190, -280}, {x - 190, -340}});
    pencil.Shape(Polygon({{x - 190, -340}, {x - 136, -326}, {x - 190, -308}}), CRAYON_RED);
}

// Broad streaks in which hardly anything is left, and the crumbs.
static void RubOut(cairo_t* c, double x, Dice& dice) {
    std::vector<Point> strokes;
    // Even points lie low and odd ones high and 70 further right, which gives one slanting zigzag
    // like a hand rubbing up and down.
    for (int i = 0; i < 5; ++i) strokes.push_back({x + i * 52 + i % 2 * 70, i % 2 ? -290.0 : -40.0});
    {
        Saved saved(c);
        // This operator takes away what is there in proportion to the stroke's alpha; its colour
        // doesn't matter. The wide stroke leaves 0.55 and the narrower one 0.2 of that, so about
        // 0.11 stays in the core and more at the rims. Saved ends with the block, so the smear and
        // crumbs are painted normally.
        cairo_set_operator(c, CAIRO_OPERATOR_DEST_OUT);
        Strokes(c, {Polyline(strokes)}, {{96, INK.Alpha(0.45)}, {70, INK.Alpha(0.8)}});
    }
    Strokes(c, {Polyline(strokes)}, {{84, GRAPHITE.Alpha(0.08)}});
    // The dice are those of the page's own pencil, so another number of crumbs also changes how
    // the castle, drawn later, trembles.
    for (int i = 0; i < 40; ++i) {
        const Point at{x + dice.Between(-60, 340), dice.Between(-120, 20)};
        Flat(c, Capsule(at, {at.x + dice.Between(4, 12), at.y + dice.Between(-5, 5)}, 2.2, 1.4), "#d88890");
    }
}

// Here the drawing has only been planned.
static void Plans(cairo_t* c, double x) {
    Pencil faint(c, 8, GRAPHITE.Alpha(0.45)), pencil(c, 9);
    for (auto [at, wide, high, name] : {std::tuple(0.0, 220.0, 200.0, "HOUSE"),
                                        {260.0, 130.0, 280.0, "TREE"},
                                        {430.0, 260.0, 150.0, "SOMETHING"}}) {
        // A box with both diagonals marks each reserved place, with its left edge at x + at. The
        // places are 40 apart: 0 to 220, 260 to 390, 430 to 690.
        faint.Line(Box(x + at, -high, wide, high), 2);
        faint.Line({{x + at, 0}, {x + at + wide, -high}}, 1.6);
        faint.Line({{x + at, -high}, {x + at + wide, 0}}, 1.6);
        pencil.Write(name, x + at + wide / 2, -high * 0.5 - 26, 19);
        pencil.Write("HERE", x + at + wide / 2, -high * 0.5 + 6, 19);
    }
}

static void CocoaRing(cairo_t* c, double x, double y) {
    const Color cocoa = "#a06c3c";
    // These layers are see-through and clear nothing, unlike Shape, so whatever was drawn under
    // the stain still shows.
    Flat(c, Oval(x, y, 100), cocoa.Alpha(0.06));
    Strokes(c, {Oval(x, y, 104), Oval(x + 5, y - 3, 102)}, {{7, cocoa.Alpha(0.26)}});
    Flat(c, Oval(x + 128, y + 50, 9, 7), cocoa.Alpha(0.26));
}

void DrawHomework(cairo_t* c) {
    // Everything on this page is measured from the binding, so the page moves as a whole if
    // BINDING changes.
    const double x = BINDING;
    Pencil pencil(c, 4), teacher(c, 5, TEACHER);
    Ground(c, x + 70, EDGE - 60);
    Sums(pencil, teacher, x + 130);
    NoughtsAndCrosses(pencil, x + 650, -240);
    Draw(pencil, {x + 900, 100, 190, -0.05, CRAYON_RED, CRAYON_GREEN});
    AppleTree(pencil, x + 1130, 230);
    pencil.StickFigure(x + 1300, 0, 130, CRAYON_VIOLET, 1);
    pencil.Write("HELP", x + 1380, -190, 20);
    // This has to come after the house and the apple tree, since it rubs out parts of both;
    // anything drawn there later would stay whole.
    RubOut(c, x + 890, pencil.dice);
    CocoaRing(c, x + 1640, 150);
    Castle(pencil, x + 2000);
    teacher.Write("THIS IS NOT", x + 1560, -300, 20);
    teacher.Write("ARITHMETIC", x + 1560, -268, 20);
    Plans(c, x + 2750);
    teacher.Line(Oval(x + 3330, -250, 62, 50), 4);
    teacher.Write("B-", x + 3330, -274, 48);
}

}  // namespace paper_town
