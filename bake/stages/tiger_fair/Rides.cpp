// The carousel, the big wheel and the roller coaster. They all run, empty.
#include <algorithm>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// ---- The carousel

static void CarouselHouse(cairo_t* c) {
    // Things are placed from x, the middle of the ride, and painted from back to front, so the
    // canopy and its rim come last.
    const double x = CAROUSEL;
    Ramp(c, Box(x - 330, -250, 660, 230), {GOLD.Alpha(0.6), WINE.Alpha(0.75)});
    Flat(c, Box(x - 104, -250, 208, 230), WINE, 2.6);
    for (double at : {-66.0, 0.0, 66.0}) {
        const Path mirror = RoundBox(x + at - 24, -214, 48, 160, 24);
        Ramp(c, mirror, {BULB, "#b06058"});
        Strokes(c, {mirror}, {{7, INK}, {4, GOLD}});
    }
    for (double side : {-1.0, 1.0}) CandyPole(c, x + side * 336, -250, -20, 8);
    Flat(c, RoundBox(x - 356, -32, 712, 18, 5), GOLD, 2.6);
    Flat(c, Box(x - 372, -16, 744, 18), WINE, 2.6);
    BulbRow(c, {x - 356, -7}, {x + 356, -7}, 34);
    Canopy(c, x, -290, 364, 136, SCARLET, IVORY);
    Flat(c, RoundBox(x - 372, -292, 744, 48, 10), PETROL, 3);
    // Nine medallions sit on a round rim seen from the front. The step of 0.27 is an angle, so
    // they crowd and narrow towards the sides: for i = 4 the sine puts one 328 from the middle,
    // and the cosine cuts its half width from 34 to 16. A negative odd i gets a star too, as its
    // remainder is -1 and not 0.
    for (int i = -4; i <= 4; ++i) {
        const double at = x + 372 * std::sin(i * 0.27), narrow = std::cos(i * 0.27);
        Flat(c, Oval(at, -270, 34 * narrow, 32), GOLD, 2.4);
        Flat(c, Oval(at, -270, 26 * narrow, 24), WINE, 1.6);
        if (i % 2)
            Flat(c, Star(at, -270, 17 * narrow, 5, UPRIGHT), BULB);
        else
            TigerFace(c, at, -269, 20 * narrow);
    }
    BulbRow(c, {x - 360, -240}, {x + 360, -240}, 24);
}

// The horse is drawn round its own origin and looks to the right, so the caller can place, mirror
// and squeeze it with the cairo matrix alone.
static void WoodenHorse(cairo_t* c, double dim) {
    auto leg = [](Point hip, Point knee, Point hoof) {
        return std::vector{Capsule(hip, knee, 8, 5), Capsule(knee, hoof, 4.5, 4)};
    };
    const Color coat = IVORY.Dim(dim), trim = GOLD.Dim(dim);
    // Tail, legs and mane come before the body, which covers the places where they join it.
    for (const Part& part : std::vector<Part>{
             {.paths = {Blob({{-36, -10}, {-58, -14}, {-66, 18, true}, {-50, 4}})}, .color = trim},
             {.paths = leg({-28, 8}, {-38, 28}, {-56, 38}), .color = coat},
             {.paths = leg({24, 6}, {48, 12}, {42, 32}), .color = coat},
             {.paths = {Blob({{10, -14}, {16, -44}, {36, -60}, {34, -30}})}, .color = trim},
             {.paths = {Capsule({-24, 0}, {20, 0}, 18, 17), Capsule({22, -4}, {36, -40}, 14, 10),
                        Capsule({38, -42}, {56, -28}, 11, 7), Polygon({{32, -48}, {35, -64}, {43, -50}})},
             .color = coat,
             .details = {{RoundBox(-20, -24, 34, 32, 9), SCARLET.Dim(dim)},
                         {Oval(43, -43, 2.2), INK, 0},
                         {Box(20, -20, 30, 6), PETROL, 1}}}})
        DrawPart(c, part);
}

// In one loop each horse moves on to the place of the next.
static void AddHorses(PictureSheet& sheet) {
    sheet.AddLoop("horses", 12, 14, {340, 206, 0}, [](Canvas& c, double turn) {
        const int HORSES = 10;
        // The far half is painted first, so that the near horses pass in front of it. A horse
        // exactly at the side, with facing 0, counts as far.
        for (bool isNear : {false, true})
            for (int i = 0; i < HORSES; ++i) {
                // Angle 0 is the middle of the front, where facing is 1. From there a horse rides
                // to the right, and comes back to the left behind. At turn = 1, horse i has the
                // angle that horse i + 1 had at turn = 0, so the loop closes.
                const double angle = (i + turn) * TURN / HORSES, facing = std::cos(angle),
                             x = 292 * std::sin(angle);
                if ((facing > 0) != isNear) continue;
                Saved saved(c);
                if (!isNear) {  // behind the column
                    // The two boxes leave out the strip from -105 to 105, because CarouselHouse
                    // paints its column 104 wide to either side. The clip ends with the saved
                    // state, before the next horse.
                    Trace(c, {Box(-340, -206, 235, 206), Box(105, -206, 235, 206)});
                    cairo_clip(c);
                }
                const double dim = 0.68 + 0.2 * facing, size = 0.88 + 0.16 * facing;
                // The pole is drawn before the matrix moves, so it keeps its height while the
                // horse slides up and down on it.
                Line(c, {x, -206}, {x, 0}, 4, GOLD.Dim(dim));
                // This is the sine of (i + turn) half turns, so neighbours bob in opposite ways.
                // The number of horses must stay even, or the bob would reverse with a jerk where
                // the loop closes.
                cairo_translate(c, x, -84 + 16 * std::sin(angle * HORSES / 2));
                // The sign of facing mirrors the horses at the back. At the sides the width falls
                // to a quarter and not to nothing, since a scale of 0 puts a cairo context into an
                // error state.
                cairo_scale(c, std::copysign(0.25 + 0.75 * std::abs(facing), facing) * size, size);
                WoodenHorse(c, dim);
            }
    });
}

// ---- The big wheel. The scene turns its rim, and hangs the gondolas from it.

static const double WHEEL_RADIUS = 216, HUB = -285;

static void WheelStand(cairo_t* c) {
    for (double side : {-1.0, 1.0}) {
        Lattice(c, {WHEEL + side * 150, 0}, {WHEEL + side * 8, HUB}, 11, 12, IVORY);
        BulbRow(c, {WHEEL + side * 150, 0}, {WHEEL + side * 8, HUB}, 34);
    }
    Flat(c, Oval(WHEEL, HUB, 50), WINE, 3);
    TigerFace(c, WHEEL, HUB + 2, 37);
    Notice(c, {"YOU MUST BE", "THIS BRAVE"}, WHEEL + 400, -190, 13, IVORY, WINE);
    Line(c, {WHEEL + 400, -138}, {WHEEL + 400, 0}, 6, TIMBER);
}

static void AddWheel(PictureSheet& sheet) {
    const int reach = int(WHEEL_RADIUS) + 20;
    sheet.Add("wheel", {reach, reach, reach}, [](Canvas& c) {
        const int SPOKES = 16;
        // A spoke may be a fraction, and share is the part of the radius. As y grows downwards,
        // at(4, 1) is a quarter turn on, at the bottom of the wheel: (0, 216).
        auto at = [](double spoke, double share) {
            return Point{WHEEL_RADIUS * share * std::cos(spoke * TURN / SPOKES),
                         WHEEL_RADIUS * share * std::sin(spoke * TURN / SPOKES)};
        };
        std::vector<Path> bars;
        for (int i = 0; i < SPOKES; ++i) {
            bars.push_back(Polyline({{0, 0}, at(i, 1)}));
            // A V between two spokes, with its point on the ring at 0.82.
            bars.push_back(Polyline({at(i, 1), at(i + 0.5, 0.82), at(i + 1, 1)}));
        }
        Strokes(c, bars, {{6, INK}, {3, "#c8a090"}});
        Strokes(c,
                {Oval(0, 0, WHEEL_RADIUS), Oval(0, 0, WHEEL_RADIUS * 0.82), Oval(0, 0, WHEEL_RADIUS * 0.45)},
                {{10, INK}, {6, SCARLET}});
        for (int i = 0; i < SPOKES; ++i) {
            // The shares 0.45 and 0.82 put bulbs right on the two inner rings. The two colours
            // alternate all the way round because the number of spokes is even.
            for (double share : {0.32, 0.45, 0.58, 0.7, 0.82})
                Bulb(c, at(i, share).x, at(i, share).y, i % 2 ? PINK : BULB);
            for (double step : {0.0, 0.33, 0.67}) Bulb(c, at(i + step, 1).x, at(i + step, 1).y);
        }
    });
    // The origin is the point it hangs by, at the top of the roof, so the picture keeps most of
    // its room below. Roof and tub are drawn after the bars, to hide their ends.
    sheet.Add("gondola", {44, 12, 70}, [](Canvas& c) {
        for (double side : {-22.0, 22.0}) Line(c, {side, 14}, {side, 42}, 2, IVORY);
        DrawPart(c, {.paths = {Mirrored({{0, -2}, {20, 4}, {31, 17, true}, {0, 17, true}})}, .color = GOLD});
        DrawPart(c, {.paths = {Mirrored({{0, 38, true}, {31, 38, true}, {22, 60}, {0, 63}})},
                     .color = PETROL,
                     .details = {{Star(0, 50, 8, 5, UPRIGHT), CREAM, 0}}});
    });
}

static void RocketStore(cairo_t* c, double x, Dice& dice) {
    // Eight rockets fan out, as the factor 1.4 spreads the tips wider than the feet: the outermost
    // foot is 56 from the middle, its tip 78. Height is thrown before colour, and another order
    // would change the whole set.
    for (double at = -56; at <= 56; at += 16) {
        const double top = -dice.Between(108, 150), tip = x + at * 1.4;
        Line(c, {x + at, -60}, {tip, top}, 11, dice.Pick<Color>({SCARLET, PETROL, "#8a50b0"}));
        Flat(c, Polygon({{tip - 11, top}, {tip + at * 0.08, top - 24}, {tip + 11, top}}), GOLD, 1.8);
    }
    Crate(c, x - 74, 0, 148, 78, TIMBER);
    Notice(c, {"KEEP DRY"}, x, -56, 13, IVORY, WINE);
}

// ---- The roller coaster

static const double TRACK_LENGTH = GROUNDS_LENGTH * UNIT + MARGIN - COASTER;

// It comes down from above the picture, and ends behind the big top.
static Point Track(double along) {
    // A first drop fades out over waves that are 760 long. At 0 it adds 330, which gives a height
    // of about 631, well above the 440 of the grounds. At 820 only 7 of it are left, and a crest
    // stands at about 317.
    const double drop = 330 * std::exp(-along / 210);
    return {along, -236 - drop - 74 * std::cos((along - 60) * TURN / 760)};
}

static void Coaster(cairo_t* c) {
    Saved saved(c);
    cairo_translate(c, COASTER, 0);
    const double BAY = 56, STOREY = 62;
    std::vector<Path> posts, braces;
    for (double x = 0; x < TRACK_LENGTH; x += BAY) {
        posts.push_back(Polyline({{x, 0}, Track(x)}));
        // A storey is added only if its top stays below the track at both posts. As up is
        // negative, max picks the lower end: with -317 and -300 the tops -62, -124, -186 and -248
        // pass, and -310 does not.
        for (double y = 0; y - STOREY > std::max(Track(x).y, Track(x + BAY).y); y -= STOREY)
            braces.push_back(Polyline({{x, y}, {x + BAY, y - STOREY}, {x, y - STOREY}, {x + BAY, y}}));
    }
    Strokes(c, braces, {{5.6, INK}, {2.8, "#94606c"}});
    Strokes(c, posts, {{9.6, INK}, {6, "#c09490"}});
    std::vector<Point> rail;
    // The rail goes on past the end of the track, so that it leaves no gap at the edge.
    for (double x = 0; x < TRACK_LENGTH + 20; x += 10) rail.push_back(Track(x));
    Strokes(c, {Moved(Polyline(rail), 0, 10)}, {{20, INK}, {15, SCARLET}});
    Strokes(c, {Polyline(rail)}, {{7, INK}, {3.6, IVORY}});
    for (double x = 0; x < TRACK_LENGTH; x += 26) Bulb(c, x, Track(x).y + 11);
    Marquee(c, "THE MAULER", 820, -240, 30, NAVY);
}

static void AddCoasterTrain(PictureSheet& sheet) {
    const int FRAMES = 56, REST = 110, CARS = 3;
    const int half = int(TRACK_LENGTH / 2);
    std::vector<int> frames;
    // The last drawing has no cars, as i < FRAMES fails for it. It is repeated below, so the clip
    // has 56 drawings of the ride and then 111 empty ones.
    for (int i = 0; i <= FRAMES; ++i)
        frames.push_back(sheet.Add("train_" + std::to_string(i), {half, 440, 0}, [&](Canvas& c) {
            // The rearmost car comes first, so that those ahead overlap it. At i = 0 the cars
            // stand at 60, 8 and -44. Track serves places below 0 too, where it just rises
            // further.
            for (int car = CARS - 1; car >= 0 && i < FRAMES; --car) {
                const double along = 60 + (TRACK_LENGTH + 60) * i / FRAMES - car * 52;
                Saved saved(c);
                cairo_translate(c, along - half, Track(along).y);
                // The slope is taken over a run of 1, so the rise alone is the tangent of the
                // angle. The car tilts about the point where it meets the rail, as the move came
                // first.
                cairo_rotate(c, std::atan(Track(along + 1).y - Track(along).y));
                DrawPart(c, {.paths = {Blob({{-26, -42, true},
                                             {-16, -42, true},
                                             {-12, -28, true},
                                             {18, -28},
                                             {28, -8, true},
                                             {-26, -8, true}})},
                             .color = FUR,
                             .details = {{Polygon({{-10, -30}, {-2, -30}, {-8, -10}}), INK, 0},
                                         {Polygon({{6, -30}, {14, -30}, {8, -10}}), INK, 0}}});
                for (double axle : {-15.0, 15.0}) Flat(c, Oval(axle, -7, 6), GOLD, 2);
            }
        }));
    frames.insert(frames.end(), REST, frames.back());
    sheet.AddClip("train", 24, frames);
}

// Its bars are bent apart, from within.
static void CageWagon(cairo_t* c, double x, const std::string& word) {
    Ramp(c, Box(x - 130, -170, 260, 126), {PLUM, "#6a3838"});
    Flat(c, Oval(x, -50, 120, 14), "#c89848");
    for (double at = -110; at <= 110; at += 20) {
        // The bars next to the middle, at -10 and 10, are pushed out by 38, those at 50 by 14, and
        // from 90 on they stay straight. No bar stands at 0, so copysign has a clear side for
        // each.
        const double bent = std::copysign(std::max(0.0, 44 - std::abs(at) * 0.6), at);
        Strokes(c, {Curve({x + at, -170}, {x + at + bent, -108}, {x + at, -46})},
                {{7, INK}, {3.6, "#c8b8c0"}});
    }
    for (double side : {-1.0, 1.0}) Flat(c, Box(x + side * 132 - 9, -172, 18, 130), GOLD, 2.4);
    DrawPart(c, {.paths = {Moved(Mirrored({{0, -216},
                                           {70, -206},
                                           {104, -190},
                                           {148, -190, true},
                                           {148, -166, true},
                                           {0, -166, true}}),
                                 x, 0),
                           Box(x - 146, -50, 292, 22)},
                 .color = SCARLET});
    Painted(c, word, x, -194, 18, BULB);
    for (double side : {-92.0, 92.0}) {
        Rayed(c, Oval(x + side, -28, 28), {x + side, -28}, SCARLET, GOLD);
        Strokes(c, {Oval(x + side, -28, 28)}, {{9, INK}, {5, IVORY}});
        Flat(c, Oval(x + side, -28, 6), GOLD, 2);
    }
}

// The dice come from AddGrounds, which hands the same ones to the entrance and the midway before,
// so a change in the throws there also changes the rockets. The wagons come last, to stand in
// front of the coaster and its railing.
void DrawRides(cairo_t* c, Dice& dice) {
    CarouselHouse(c);
    WheelStand(c);
    RocketStore(c, WHEEL - 370, dice);
    Coaster(c);
    Railing(c, COASTER, COASTER + TRACK_LENGTH, 76, WINE);
    CageWagon(c, COASTER + 1090, "DO NOT FEED");
    CageWagon(c, COASTER + 1470, "QUITE TAME");
}

// What moves gets pictures of its own here, while DrawRides paints what stands still into the one
// wide picture of the grounds.
void AddRides(PictureSheet& sheet) {
    AddHorses(sheet);
    AddWheel(sheet);
    AddCoasterTrain(sheet);
}

}  // namespace tiger_fair
