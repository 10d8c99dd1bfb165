// What the elements throw, and the ring that shows how far an area special reaches. Shots fly to the right.
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/effects/Effects.h"
#include "bake/rig/Animation.h"
#include "bake/sheet/PictureSheet.h"

static const double ROAD = rig::SHOT_HEIGHT;  // below a shot's anchor

namespace {
// All that AddBurst and AddArea need to know of an element. The number tells the pieces of one
// picture apart, and the name becomes part of the clip names.
struct Element {
    const char* name;
    Color dark, bright;
    // A small piece of it, one unit in radius, its tip upward.
    void (*piece)(cairo_t* c, const Bone& at, const Element& element, int number);
};
}  // namespace

// Takes the middle and the full size, while Around wants halves. A box 128 high around ROAD - 64
// therefore stands on the road.
static SheetBox HitBox(double x, double y, double width, double height) {
    return BoxOf("C_HIT", Around({x, y}, width / 2, height / 2));
}

// ---- Pieces

static void Flame(cairo_t* c, const Bone& at, const Element& e, int) {
    const std::vector<Point> tongue = {{0.2, -1.9, true}, {0.55, -0.8},       {0.9, 0.1},        {0, 0.9},
                                       {-0.9, 0.1},       {-0.7, -1.0, true}, {-0.3, -0.6, true}};
    Flat(c, Blob(tongue, at), e.dark, 3);
    // The same tongue at 0.55 of the size, moved down a little so that the bright core sits low in
    // the flame.
    Flat(c, Blob(tongue, Bone(at.At(0, 0.2), at.turn, at.unitX * 0.55)), e.bright);
}

static void Drop(cairo_t* c, const Bone& at, const Element& e, int) {
    Flat(c, Blob({{0, -1.6, true}, {0.8, 0}, {0, 0.85}, {-0.8, 0}}, at), e.dark, 3);
    Flat(c, Blob({{0.1, -0.8, true}, {0.45, 0}, {0.1, 0.35}, {-0.2, 0}}, at), e.bright);
}

// The outline grows with the piece, 2 wide at a size of 10, so that small bolts are not swallowed
// by it.
static void Bolt(cairo_t* c, const Bone& at, const Element& e, int) {
    Flat(c,
         Polygon({at.At(0.5, -2), at.At(0.15, -0.6), at.At(0.8, -0.6), at.At(-0.45, 1.2), at.At(-0.15, -0.1),
                  at.At(-0.8, -0.1)}),
         e.bright, at.unitX / 5);
}

static void Rock(cairo_t* c, const Bone& at, const Element& e, int) {
    Flat(c,
         Polygon({at.At(-0.95, 0.4), at.At(-0.75, -0.6), at.At(0.1, -1.1), at.At(0.9, -0.5), at.At(1, 0.35),
                  at.At(0.45, 0.95), at.At(-0.4, 0.95)}),
         e.dark, 3 + at.unitX / 16);
    // The lit top goes over the dark stone, and the cracks start from its lower corners and run
    // down the sides.
    Flat(
        c,
        Polygon({at.At(-0.6, -0.5), at.At(0.1, -0.95), at.At(0.75, -0.45), at.At(0.35, 0.1), at.At(-0.3, 0)}),
        e.bright);
    Strokes(c,
            {Polyline({at.At(0.35, 0.1), at.At(0.45, 0.8)}), Polyline({at.At(-0.3, 0), at.At(-0.8, 0.35)})},
            {{at.unitX / 14, INK.Alpha(0.7)}});
}

static void Swirl(cairo_t* c, const Bone& at, const Element& e, int) {
    std::vector<Point> line;
    // The radius is a / 7, so the line winds outwards for about one and a quarter turns and ends
    // slightly beyond one unit.
    for (double a = 0; a < 8; a += 0.4) line.push_back(at.At(a / 7 * std::cos(a), a / 7 * std::sin(a)));
    Strokes(c, {Polyline(line)}, {{at.unitX * 0.3 + 3.5, INK}, {at.unitX * 0.3, e.bright}});
}

// The x of a grain also serves as the turn of its star and picks its colour: right of the middle
// dark, the others bright.
static void Grains(cairo_t* c, const Bone& at, const Element& e, int) {
    for (Point grain : {Point{0, -1.2}, {0.7, -0.4}, {-0.6, -0.3}, {0.1, 0.4}})
        Flat(c, Star(at.At(grain).x, at.At(grain).y, at.unitX * 0.48, 2, grain.x, 0.9),
             grain.x > 0 ? e.dark : e.bright, 2);
}

static const Color RAINBOW[] = {"#ff5a4a", "#ffd23e", "#6ae08a", "#5ab4ff", "#d07aff"};

// The number picks the colour and must not be negative, as it ends up as an index. Star takes
// radians where a Bone holds degrees.
static void Twinkle(cairo_t* c, const Bone& at, const Element&, int number) {
    Flat(c, Star(at.x, at.y, at.unitX * 1.3, 4, Radians(at.turn), 0.38), RAINBOW[number % 5], 2.6);
}

static const Element FIRE{"fire", "#f0502e", "#ffc83a", Flame}, WATER{"water", "#2f8ae8", "#c8f0ff", Drop},
    LIGHTNING{"lightning", "#f0b01e", "#fff690", Bolt}, EARTH{"earth", "#96623e", "#dcae70", Rock},
    WIND{"wind", "#4ac0a0", "#e0fff4", Swirl}, SAND{"sand", "#d8a04a", "#ffe8a0", Grains},
    ALL{"all", "#b04ae0", "#ffc8f4", Twinkle};

// ---- In flight

static void AddComet(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        Glow(c, 0, 0, 90, 60, FIRE.bright.Alpha(0.45));
        // From large to small, so that the hotter layers lie on top. The shift by 10 * (1 - size)
        // pushes them towards the front: the nose is at 32 for the largest and at about 18 for the
        // smallest.
        for (auto [size, color] : {std::pair(1.0, FIRE.dark), {0.7, FIRE.bright}, {0.36, Color("#fffbe8")}}) {
            auto lick = [&](double late) { return 12 * Swing(t + late); };
            Flat(c,
                 Blob({{32, 0},
                       {12, 27},
                       {-24, 27},
                       {-70 + lick(0), 30, true},
                       {-44, 12, true},
                       {-122 + lick(0.3), lick(0.1) * 0.6, true},
                       {-48, -10, true},
                       {-86 + lick(0.6), -36, true},
                       {-26, -27},
                       {12, -27}},
                      Bone({10 * (1 - size), 0}, 0, size)),
                 color, size == 1 ? 4.5 : 0);
        }
        for (int i = 0; i < 3; ++i) {
            // The sparks are a third of a loop apart. One that reaches age 1 starts again at the
            // comet, so the loop closes, and 1.1 - age keeps its size above zero.
            const double age = std::fmod(t + i / 3.0, 1);
            Flame(c, Bone({-70 - 60 * age, (i - 1) * 22 - 14 * age}, -80, 8 * (1.1 - age)), FIRE, i);
        }
    };
    sheet.AddLoop("shot_fire", 20, 6, {150}, draw, {HitBox(0, 0, 64, 56)});
}

static void AddWave(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        // The origin lies on the road, so the stretch of 6 percent moves the crest and leaves the
        // foot where it is.
        const Bone at({0, ROAD}, 0, 1, 1 + 0.06 * Swing(t));
        const Path wave = Blob({{-120, 2, true},
                                {-66, -26},
                                {-38, -92},
                                {2, -132},
                                {48, -124},
                                {66, -92},
                                {48, -74, true},
                                {34, -92},
                                {14, -72},
                                {22, -28},
                                {62, 2, true}},
                               at);
        Flat(c, wave, WATER.dark.Alpha(0.55), 3.5);
        Clipped(c, wave, [&] {
            for (double x : {0.0, 24.0})
                Strokes(c,
                        {Curve(at.At(x * 1.6 - 76, 0), at.At(x * 0.7 - 34, -40), at.At(x * 0.6 - 16, -104))},
                        {{7, "#6ac4ff"}});
        });
        std::vector<Path> foam;
        for (int i = 0; i < 7; ++i) {
            // Counting with i + t puts a bubble, at the end of the loop, where the next one began,
            // so the row seems to flow on. Bubbles are 7 in radius at both ends of the row and up
            // to 13 in the middle.
            const double a = -2.7 + (i + t) * 0.46, r = 7 + 6 * std::sin((i + t) / 7 * PI);
            const Point on = at.At(16 + 46 * std::cos(a), -94 + 36 * std::sin(a));
            foam.push_back(Oval(on.x, on.y, r));
        }
        for (int i = 0; i < 4; ++i) foam.push_back(Oval(66 - (i + t) * 17, ROAD - 3, 11 - (i + t) * 2));
        // Ink around all of them first, then the fills: the lines between bubbles vanish and the
        // foam has one common edge.
        Strokes(c, foam, {{6, INK}});
        for (const Path& bubble : foam) Flat(c, bubble, "#f0fcff");
        Drop(c, Bone({70 + 16 * t, -20 + 60 * t * t}, -20, 7), WATER, 0);
    };
    sheet.AddLoop("shot_water", 16, 6, {130}, draw, {HitBox(16, ROAD - 64, 80, 128)});
}

static void AddBolt(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        // Seeded from the time, so the bolt has a new shape in each frame but the same ones in
        // each bake.
        Dice dice(unsigned(t * 40) + 2);
        std::vector<Point> upper, lower;
        std::vector<Path> forks;
        for (int i = 0; i < 7; ++i) {
            // The bends alternate up and down, and int(t * 4) flips them all from one frame to the
            // next. The bolt widens towards its head, from 2 to 11 on either side of the bend.
            const double side = (i + int(t * 4)) % 2 ? 1 : -1, wide = 2 + i * 1.5;
            const Point bend{-150 + i * 28 + dice.Between(-7, 7), side * dice.Between(10, 24)};
            upper.push_back({bend.x, bend.y - wide});
            // Inserted at the front, so that the lower edge runs backwards. Joined after the tip
            // at 62, the two edges make one outline that goes round once; in forward order it
            // would cross itself.
            lower.insert(lower.begin(), {bend.x - 4, bend.y + wide});
            if (i % 3 == 2)
                forks.push_back(Polyline({bend,
                                          {bend.x - 14, bend.y + side * 16},
                                          {bend.x - 4, bend.y + side * 20},
                                          {bend.x - 22, bend.y + side * 36}}));
        }
        upper.push_back({62, 0});
        upper.insert(upper.end(), lower.begin(), lower.end());
        Glow(c, -30, 0, 130, 50, LIGHTNING.bright.Alpha(0.5));
        Strokes(c, forks, {{7, INK}, {3.4, LIGHTNING.bright}});
        Strokes(c, {Polygon(upper)}, {{10, INK}, {4.5, "#ffd23e"}});
        Flat(c, Polygon(upper), "#fffde8");
    };
    sheet.AddLoop("shot_lightning", 30, 4, {170}, draw, {HitBox(0, 0, 120, 50)});
}

static void AddBoulder(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        // A parabola from 0 up to 1 at t = 0.5 and back: the middle of the boulder rises from ROAD
        // - 38 to ROAD - 100. It turns once in a hop, so the loop closes.
        const double hop = 4 * t * (1 - t);
        // Chips knocked off at the landing. The factor t * (0.6 - t) brings them back to their
        // starting height at 0.6, which is where they stop being drawn.
        for (int i = 0; i < 4 && t < 0.6; ++i)
            Rock(c,
                 Bone({-20 - t * (90 + i * 40), ROAD - 6 - t * (0.6 - t) * (200 + i * 110)}, i * 80,
                      8 - 6 * t),
                 EARTH, i);
        Rock(c, Bone({0, ROAD - 38 - 62 * hop}, t * 360, 40), EARTH, 0);
    };
    sheet.AddLoop("shot_earth", 24, 10, {150}, draw, {HitBox(0, ROAD - 66, 76, 120)});
}

// Like the wave it passes through whom it hits, and so is clear.
static void AddTwister(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        for (int i = 0; i < 8; ++i) {
            // From a half width of 10 near the road to 62.5 at the top. The delay of 0.8 from ring
            // to ring bends the column like a snake, and the streaks make two whole turns, so both
            // fit the loop.
            const double x = 11 * std::sin(t * TURN + i * 0.8), y = ROAD - 8 - i * 21,
                         half = 10 + i * 4 + i * i * 0.5, gust = (t * 2 + i * 0.37) * TURN;
            Flat(c, Oval(x, y, half, 10 + i), WIND.dark.Alpha(0.25));
            std::vector<Point> streak;
            for (double a = gust; a < gust + 3.4; a += 0.2)
                streak.push_back({x + (half + 5) * std::cos(a), y + (7 + i) * std::sin(a)});
            Strokes(c, {Polyline(streak)}, {{6.5, Shade(WIND.dark)}, {3.5, WIND.bright}});
        }
    };
    sheet.AddLoop("shot_wind", 20, 8, {110}, draw, {HitBox(0, ROAD - 84, 70, 168)});
}

static void AddSandstorm(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        const double grown = 0.35 + 0.65 * std::sqrt(t);
        // The same seed for all frames: a grain keeps its direction and its start, and t alone
        // carries it outwards.
        Dice dice(4);
        for (int i = 0; i < 110; ++i) {  // a fan of grains, each on its own way out
            // A grain that gets to the end starts again at the origin. The root spreads them
            // evenly over the fan; without it they would crowd at the narrow end.
            const double way = std::sqrt(std::fmod(dice.Between(0, 1) + t * 1.5, 1)),
                         a = dice.Between(-0.5, 0.5);
            // One unit of the ray is the distance the grain has come, so At(1, 0) is the grain
            // itself and At(0.72, 0) the start of its streak.
            const Bone ray({-100 * grown, 0}, Degrees(a), 165 * grown * way);
            const Point at = ray.At(1, 0);
            // Clouds first, so that the streaks and then the grains lie over them. No branch may
            // roll the dice, or the grains after it would change course.
            if (i < 26)
                Flat(c, Oval(at.x, at.y, 28 * grown * way), (i % 2 ? SAND.dark : SAND.bright).Alpha(0.55));
            else if (i < 40)
                Strokes(c, {Polyline({ray.At(0.72, 0), at})}, {{2.6, SAND.bright}});
            else
                Flat(c, Star(at.x, at.y, 3 + 3.5 * way, 2, i, 0.9), i % 3 ? SAND.bright : SAND.dark, 1.6);
        }
    };
    sheet.AddOnce("shot_sand", 20, 12, {130}, draw, {HitBox(10, 0, 100, 120)});
}

static void AddShootingStar(PictureSheet& sheet) {
    auto draw = [](Canvas& c, double t) {
        // The trail shows how high the star was earlier: 75 behind it is half a loop ago. That
        // makes the waves run backwards while the star bobs in place.
        auto height = [t](double behind) { return 34 * Swing(t - behind / 150); };
        for (int band = 0; band < 5; ++band)
            for (double x = 0; x < 130; x += 5) {
                // In short pieces, because the line thins along the way, from 7 at the star to
                // about 1.2 at the end. The bands draw together by the same share.
                auto on = [&](double at) {
                    return Point{-at, height(at) + (band - 2) * 6.5 * (1 - at / 150)};
                };
                Strokes(c, {Polyline({on(x), on(x + 5)})}, {{7 * (1 - x / 150), RAINBOW[band]}});
            }
        Glow(c, 0, height(0), 56, 56, ALL.bright.Alpha(0.5));
        // 0.4 of a turn moves a star of five points on by exactly two of them, so the end of the
        // loop looks like its start.
        Flat(c, Star(0, height(0), 36, 5, t * TURN * 0.4, 0.5), ALL.bright, 4.5);
        Flat(c, Star(0, height(0), 21, 5, t * TURN * 0.4, 0.5), "#ffffff");
    };
    sheet.AddLoop("shot_all", 24, 12, {145}, draw, {HitBox(0, 0, 60, 100)});
}

// ---- Where it ends, and around whoever calls it up

// Its outline shrinks along, or small ones would end as black specks.
static void DrawShrunk(cairo_t* c, const Element& element, const Bone& piece, double left, int number) {
    Saved saved(c);
    // Moved first and scaled after, so that the piece shrinks around its own place; it is then
    // drawn at the origin. The scale must stay above zero, as cairo refuses a matrix that cannot
    // be inverted. The callers end at 0.15 and 0.24.
    cairo_translate(c, piece.x, piece.y);
    cairo_scale(c, left, left);
    element.piece(c, Bone({0, 0}, piece.turn, piece.unitX), element, number);
}

static void AddBurst(PictureSheet& sheet, const Element& element) {
    sheet.AddOnce(std::string("shot_") + element.name + "_hit", 30, 7, {110}, [&](Canvas& c, double t) {
        for (int i = 0; i < 8; ++i) {
            // Eight pieces all round. The root makes them shoot out and then slow down, and 20 * t
            // * t lets them sink at the end.
            const double a = i * TURN / 8 + 0.3, way = 26 + (40 + i % 3 * 12) * std::sqrt(t);
            const Point at{way * std::cos(a), way * std::sin(a) + 20 * t * t};
            // A piece has its tip upward, so the extra 90 degrees point it outwards.
            DrawShrunk(c, element, Bone(at, Degrees(a) + 90, i % 2 ? 10 : 14), 1.15 - t, i);
        }
    });
}

static void AddArea(PictureSheet& sheet, const Element& element) {
    static const double DEPTH = 63;  // half of the lanes that the blow covers
    sheet.AddOnce(std::string("area_") + element.name, 24, 11, {230}, [&](Canvas& c, double t) {
        // The ring starts at 0.6 of its size and is full at t = 0.1. Its strength holds at 1 until
        // about 0.75 and then drops to 0.24. At its widest it matches rig::AREA_REACH.
        const double out = std::min(1.0, 0.6 + t * 4), left = std::min(1.0, (1.08 - t) * 3);
        const double wide = rig::AREA_REACH * out, deep = DEPTH * out;
        Flat(c, Oval(0, 0, wide, deep), element.dark.Alpha(0.3 * left));
        Strokes(c, {Oval(0, 0, wide, deep)},
                {{13 * left, INK.Alpha(0.7)}, {9 * left, element.dark}, {3.5 * left, element.bright}});
        // An inner ring that runs out twice in the clip, from 0.3 to 0.95 of the radius.
        const double wash = 0.3 + 0.65 * std::fmod(t * 2, 1);
        Strokes(c, {Oval(0, 0, wide * wash, deep * wash)}, {{4 * left, element.bright.Alpha(0.6)}});
        for (int i = 0; i < 14; ++i) {
            const double a = i * TURN / 14 + t * 0.5, size = 15 + 4 * std::sin(t * 14 + i * 2.4);
            // Lifted by 0.7 of the size, so that a piece stands on the rim instead of being
            // centred on it. Those with an odd number also float up by as much as 26.
            const Point at{wide * std::cos(a), deep * std::sin(a) - size * left * 0.7 - (i % 2 ? 26 * t : 0)};
            // They lean outwards, 18 degrees at the far left and right and not at all at the front
            // and back.
            DrawShrunk(c, element, Bone(at, 18 * std::cos(a), size), left, i);
        }
    });
}

void AddShots(PictureSheet& sheet) {
    for (auto add : {AddComet, AddWave, AddBolt, AddBoulder, AddTwister, AddSandstorm, AddShootingStar})
        add(sheet);
    // The flights above are drawn one by one, but the endings follow from the element: fire gets
    // shot_fire_hit and area_fire beside its shot_fire. A new element needs an entry in both
    // lists.
    for (const Element& element : {FIRE, WATER, LIGHTNING, EARTH, WIND, SAND, ALL}) {
        AddBurst(sheet, element);
        AddArea(sheet, element);
    }
}
