/*
 * Draws the giant's head from the front in one of the expressions listed in a table. Head looks up
 * the row and hands the same numbers to the functions for the flesh and the features, so that a
 * dropping jaw moves skull, mouth and chin crack together. Whiskers and skull come first, the
 * painted mouth, cracks, eyes and monocle go on top, and moustache, nose, hat and brows cover
 * those. The hat is built on a bone of its own, so it can lift and tilt, and can be drawn without
 * the head.
 */
#include "bake/bosses/giant/Head.h"

#include <cmath>

#include "bake/bosses/giant/Colors.h"
#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace bosses::giant {

namespace {
// The choice reaches beyond the eyes: Wide also raises the brows, and Blazing sets the mouth
// alight.
enum class Eyes { Glaring, Wide, Shut, Blazing, Spinning, Crossed };
// One expression as plain numbers, in pixels unless noted. Since y grows downwards, the drawing
// code subtracts smile and tips to raise things and adds jaw to lower them.
struct Face {
    Eyes eyes;
    double frown;     // degrees; below 0 he is worried
    double jaw;       // how far it drops
    double smile;     // how far the corners of the mouth rise
    double tips;      // and those of the moustache
    Point look = {};  // -1 to 1
    // Pixels between the hat and its usual seat. It also tilts the hat, and from 40 on the scalp
    // beneath is lit instead of shaded.
    double hatLift = 0;
};
// Stands for "no hat at all" and must stay above any real lift, the largest of which is 150.
constexpr double NO_HAT = 1000;
}  // namespace

// Values left off the end of a row are zero: he looks straight ahead and the hat sits tight. From
// "howl" to "howl_3" the hat rises by 8, 60 and 150, and in "bald" it is gone.
static const std::map<std::string, Face> FACES = {
    {"smug", {Eyes::Glaring, 15, 0, 16, 10, {0, 0.6}}},
    {"blink", {Eyes::Shut, 13, 0, 16, 10}},
    {"leer_right", {Eyes::Glaring, 20, 0, 20, 16, {-1, 0.8}}},
    {"leer_left", {Eyes::Glaring, 22, 8, 22, 18, {1, 0.8}}},
    {"chant", {Eyes::Wide, 12, 26, 10, 22, {-1, 0.8}}},
    {"laugh", {Eyes::Shut, 4, 36, 26, 34}},
    {"strain", {Eyes::Glaring, 28, 0, -18, -6, {0, 1}}},
    {"roar", {Eyes::Blazing, 27, 62, -4, 44}},
    {"charged", {Eyes::Blazing, 22, 6, -14, 56}},
    {"ouch", {Eyes::Shut, -20, 14, -22, -30}},
    {"dazed", {Eyes::Spinning, -14, 18, -12, -46}},
    {"howl", {Eyes::Wide, -24, 62, -22, 50, {0, -0.6}, 8}},
    {"howl_2", {Eyes::Wide, -26, 56, -24, 58, {0, -1}, 60}},
    {"howl_3", {Eyes::Wide, -26, 62, -24, 52, {0, -1}, 150}},
    {"bald", {Eyes::Wide, -26, 50, -24, 40, {0, -1}, NO_HAT}},
    {"ko", {Eyes::Crossed, -18, 24, -18, -64, {}, NO_HAT}},
};

// A side of -1 mirrors x, so that whiskers and moustache are written once, for the right.
// Mirroring reverses the direction of a path, which does no harm here because each of these shapes
// is a single path.
static Bone Side(double side) { return Bone({0, 0}, 0, side, 1); }

// ---- Flesh

static Part Skull(const Face& face) {
    // The chin follows the jaw in full and the cheeks by half: a jaw of 62 puts this at 198 and
    // lowers the cheeks from 84 to 115. PaintMouth keeps its floor 20 pixels above this value.
    const double chin = 136 + face.jaw;
    Part skull{{Blob({{0, -158},
                      {96, -132},
                      {136, -50},
                      {152, 36},
                      {146, 84 + face.jaw * 0.5},
                      {84, chin - 8},
                      {0, chin + 6},
                      {-84, chin - 8},
                      {-146, 84 + face.jaw * 0.5},
                      {-152, 36},
                      {-136, -50},
                      {-96, -132}})},
               SKIN};
    skull.line = LINE;
    skull.depth = 3.6;
    for (double side : {-1, 1}) {
        skull.details.push_back({Oval(side * 60, -22, 56, 42), Mix(SKIN, FELT, 0.55), 0});
        skull.details.push_back({Oval(side * 108, 22, 30, 20), Mix(SKIN, "#ff8ad8", 0.45), 0});
    }
    // The hat's shadow on the forehead, down to y = -62. Once the hat is 40 up, the highlight of a
    // bare scalp takes its place.
    if (face.hatLift < 40) skull.details.push_back({Box(-160, -170, 320, 108), Mix(SKIN, FELT, 0.6), 0});
    if (face.hatLift >= 40) skull.details.push_back({Oval(44, -118, 36, 15), Mix(SKIN, WHITE, 0.55), 0});
    return skull;
}

// Independent of the expression. The inner edge, at x = 112 to 118, lies behind the skull, so no
// seam shows.
static Part Whiskers(double side) {
    Part part{{Blob({{118, -84, true},
                     {176, -78, true},
                     {166, -54, true},
                     {208, -34, true},
                     {184, -12, true},
                     {216, 24, true},
                     {184, 34, true},
                     {200, 84, true},
                     {164, 78, true},
                     {158, 124, true},
                     {112, 84, true}},
                    Side(side))},
              Mix(HAIR, COAT, 0.22)};
    part.line = LINE;
    part.depth = 2.4;
    return part;
}

// The further out a point lies, the larger its share of the lift: 0.15 at x = 108, 0.5 at 168 and
// 1.2 at the tip. So the middle stays under the nose while the tip goes from -26 up to -78.8 in
// "roar" and down to 50.8 in "ko".
static Part Moustache(const Face& face, double side) {
    const double lift = face.tips;
    const Bone half = Side(side);
    Part part{{Blob({{0, 36, true},
                     {48, 22},
                     {108, 38 - lift * 0.15},
                     {168, 40 - lift * 0.5},
                     {210, 14 - lift},
                     {218, -26 - lift * 1.2, true},
                     {240, 22 - lift},
                     {196, 72 - lift * 0.6},
                     {122, 84 - lift * 0.25},
                     {48, 72},
                     {0, 62, true}},
                    half)},
              HAIR};
    // The second strand lies 14 lower and ends 14 sooner. Both take smaller shares of the lift
    // than the outline's tip does.
    for (double strand : {0, 14})
        part.details.push_back({Blob({{30, 44 + strand, true},
                                      {110, 54 + strand - lift * 0.2},
                                      {190 - strand, 44 + strand - lift * 0.65, true},
                                      {110, 58 + strand - lift * 0.2}},
                                     half),
                                Mix(HAIR, COAT, 0.7), 0});
    part.line = LINE;
    part.depth = 2.2;
    return part;
}

static Part Brow(const Face& face, double side) {
    // The angle changes sign with the side, so that the two brows slope as mirror images instead
    // of both leaning the same way.
    const Bone brow({side * 64, face.eyes == Eyes::Wide ? -66.0 : -54.0}, -side * face.frown, side, 1);
    Part part{{Blob({{-52, 10, true},
                     {-46, -12},
                     {10, -18},
                     {52, -32, true},
                     {46, -14, true},
                     {76, -18, true},
                     {54, 6},
                     {0, 10}},
                    brow)},
              HAIR};
    part.line = LINE;
    part.depth = 1.4;
    return part;
}

// ---- What the light shines out of

static void PaintMouth(cairo_t* c, const Face& face) {
    // The mouth gets a little narrower as it opens: a jaw of 62 gives a floor of 178 and a half
    // width of 79.6. A negative smile pulls the corners below 84.
    const double corner = 84 - face.smile, floor = 116 + face.jaw, half = 92 - face.jaw * 0.2;
    const Path mouth = Blob({{-half, corner, true},
                             {0, 62},
                             {half, corner, true},
                             {half * 0.72, floor - 8},
                             {0, floor},
                             {-half * 0.72, floor - 8}});
    // Small drops such as the 8 of "leer_left" still count as a closed mouth with the lower teeth
    // raised.
    const bool isOpen = face.jaw > 10;
    Flat(c, mouth, "#3a0e3c");
    // Tongue, fire and teeth are drawn larger than the mouth and rely on this clip to trim them.
    Clipped(c, mouth, [&] {
        const bool burns = face.eyes == Eyes::Blazing;
        if (burns) Flat(c, Oval(0, floor - 4, 78, 22 + face.jaw * 0.72), "#c4553c");
        Flat(c, Oval(0, floor - 4, 50, 12 + face.jaw * 0.42), burns ? GLARE : Color("#f0508c"));
        // Eight teeth of 24 pixels run from x = -96 to 96. The bend grows with the square of the
        // distance from the middle, so the rows follow the smile: with a smile of 16 the outermost
        // teeth rise by (84 / 90)² * 16, about 13.9, and the inner ones hardly at all.
        for (int tooth = -4; tooth < 4; ++tooth) {
            const double x = tooth * 24, bend = std::pow((x + 12) / 90, 2) * face.smile;
            const Color enamel = tooth == 1 ? GOLD : Color("#fffaf0");
            // The lower row comes first, so that the upper one overlaps it when they meet. With a
            // jaw of 0 it starts at 92, and the upper row reaches down to 96 before bending.
            Flat(c, RoundBox(x, floor - (isOpen ? 13 : 24) - bend, 24, 60, 6), enamel.Dim(0.88), 2.2);
            Flat(c, RoundBox(x, 36 - bend, 24, 60, 6), enamel, 2.2);
        }
    });
    // Outside the clip, which would otherwise cut off the outer half of the line.
    Strokes(c, {mouth}, {{5, INK}});
}

// The angle in radians also sets the radius, so the line makes a little over two turns and ends
// near 28 pixels out, inside the round eye's 36 by 33. The side makes the two eyes wind in
// opposite directions.
static Path Spiral(Point centre, double side) {
    std::vector<Point> points;
    for (double turn = 0; turn < 14; turn += 0.3)
        points.push_back(
            {centre.x + side * turn * 2 * std::cos(turn), centre.y + turn * 1.8 * std::sin(turn)});
    return Polyline(points);
}

// Shut and crossed eyes are mere strokes and return early. The others are layered as white, pupil
// and outline.
static void PaintEye(cairo_t* c, const Face& face, double side) {
    const Point centre{side * 60, -18};
    const Bone eye(centre, 0, side, 1);
    if (face.eyes == Eyes::Shut)
        return Strokes(c, {Curve(eye.At(-32, 6), eye.At(0, -8), eye.At(34, 2))}, {{12, INK}, {3, GLARE}});
    if (face.eyes == Eyes::Crossed)
        return Strokes(
            c, {Polyline({eye.At(-22, -18), eye.At(22, 20)}), Polyline({eye.At(22, -18), eye.At(-22, 20)})},
            {{12, INK}});
    const bool isRound = face.eyes == Eyes::Wide || face.eyes == Eyes::Spinning;
    const Path white = isRound ? Oval(centre.x, centre.y - 2, 36, 33)
                               : Blob({{-38, 4, true}, {0, -22}, {42, -24, true}, {32, 12}, {-4, 22}}, eye);
    if (face.eyes == Eyes::Blazing) Flat(c, Oval(centre.x, -22, 56, 42), Mix(SKIN, GLARE, 0.4));
    Ramp(c, white, {AMBER, GLARE, face.eyes == Eyes::Blazing ? WHITE : GLARE});
    Clipped(c, white, [&] {
        // The look is not multiplied by the side, so both pupils turn the same way: 1 moves them
        // 15 pixels right, or 9 down. The clip hides whatever leaves the white.
        const Point pupil{centre.x + face.look.x * 15, centre.y - 2 + face.look.y * 9};
        // These returns leave only the lambda, so spinning and blazing eyes still get their
        // outline below.
        if (face.eyes == Eyes::Spinning) return Strokes(c, {Spiral(centre, side)}, {{4, INK}});
        if (face.eyes == Eyes::Blazing) return Flat(c, Oval(centre.x, centre.y, 26, 16), WHITE);
        Flat(c, Oval(pupil.x, pupil.y, 13), "#ff6a2a");
        Flat(c, Oval(pupil.x, pupil.y, 6.5), INK);
        Flat(c, Oval(pupil.x + 6, pupil.y - 6, 3.6), WHITE);
    });
    Strokes(c, {white}, {{5, INK}});
}

// Centred on the right eye, (60, -18), and painted after it. It stays on in all expressions,
// whether the hat is there or not.
static void PaintMonocle(cairo_t* c) {
    Flat(c, Oval(60, -18, 48), SPARK.Alpha(0.12));
    Strokes(c, {Polyline({{78, -48}, {92, -30}})}, {{5, WHITE.Alpha(0.7)}});
    Strokes(c, {Oval(60, -18, 48)}, {{14, INK}, {8, GOLD}, {2, HAIR}});
}

// The crack in the chin moves with the jaw and so keeps 7 pixels below the floor of the mouth.
static void PaintCracks(cairo_t* c, const Face& face) {
    Neon(c,
         {Polyline({{-138, -26}, {-120, -10}, {-126, 4}, {-104, 22}}),
          Polyline({{-8, 138 + face.jaw}, {2, 130 + face.jaw}, {-4, 123 + face.jaw}})},
         SPARK, 3);
}

// ---- His hat is a tower too

std::vector<Part> TopHat(const Bone& brim, const Color& band) {
    Part crown{{Blob({{-116, 0, true},
                      {-120, -80},
                      {-138, -158, true},
                      {0, -170},
                      {138, -158, true},
                      {120, -80},
                      {116, 0, true}},
                     brim)},
               FELT};
    // The fixed seed lights the same windows in every picture; otherwise they would flicker
    // between expressions.
    Dice dice(5);
    // Turns a corner and a size into the two corners that Slab takes, on the brim's bone, so that
    // windows and bands tilt with the hat.
    auto patch = [&](double x, double y, double width, double height) {
        return Slab(brim, x, y, x + width, y + height);
    };
    // Three floors of nine windows, counted upwards. The spacing widens from 25 to 27 pixels
    // because the crown does too.
    for (int floor = 0; floor < 3; ++floor)
        for (int column = -4; column <= 4; ++column)
            crown.details.push_back({patch(column * (25 + floor) - 6, -90 - floor * 29, 12, 19),
                                     dice.Chance(0.66) ? GLARE : Mix(FELT, SKIN, 0.3), 0});
    crown.details.push_back({patch(-150, -58, 300, 60), band, 2.2});
    crown.details.push_back({patch(-150, -62, 300, 8), GOLD, 1.6});
    Part rim{{Blob({{-196, -28, true},
                    {-130, -16},
                    {0, -8},
                    {130, -16},
                    {196, -28, true},
                    {160, 8},
                    {0, 22},
                    {-160, 8}},
                   brim)},
             FELT,
             {{Blob({{-200, -20, true},
                     {-156, 2},
                     {0, 15},
                     {156, 2},
                     {200, -20, true},
                     {200, 40, true},
                     {-200, 40, true}},
                    brim),
               GOLD, 0}}};
    // Depth shrinks with a smaller hat, and the absolute value keeps it positive when the bone is
    // flipped. The outline keeps its full width at any size.
    crown.depth = 3.6 * std::abs(brim.unitY);
    crown.line = rim.line = LINE;
    return {crown, rim};
}

// An unknown name throws std::out_of_range. The order of the Add calls is the order of the layers.
Picture Head(const std::string& name) {
    const Face& face = FACES.at(name);
    // Bounds of the painted layer. The bottom fits the widest jaw: at 62 the crack in the chin
    // starts at exactly 138 + 62 = 200, so a larger jaw needs more room here.
    const Extent reach{-150, -100, 150, 200};
    Picture head{{Whiskers(-1), Whiskers(1), Skull(face)}, {}, {}};
    // The face is captured by copy, so the painter does not depend on when it is run.
    head.Add({Painted(reach, [face](cairo_t* c) {
        PaintMouth(c, face);
        PaintCracks(c, face);
        for (double side : {-1, 1}) PaintEye(c, face, side);
        PaintMonocle(c);
    })});
    Part nose{{Blob({{0, -30}, {18, -8}, {42, 22}, {30, 46}, {0, 54}, {-30, 46}, {-42, 22}, {-18, -8}})},
              Mix(SKIN, "#ff7ad0", 0.35),
              {{Oval(13, 14, 11, 8), Mix(SKIN, WHITE, 0.75), 0}}};
    nose.line = LINE;
    nose.depth = 2.2;
    // After the mouth, whose upper edge the moustache covers; the nose then hides the seam between
    // the two halves.
    head.Add({Moustache(face, -1), Moustache(face, 1), nose});
    if (face.hatLift < NO_HAT) {
        // A lift of 150 puts the brim at y = -248 with a tilt of 18 degrees. The gem's point is
        // taken from the same bone and follows the hat, so "bald" and "ko" have no such point.
        const Bone brim({0, -98 - face.hatLift}, face.hatLift * 0.12);
        head.Add(TopHat(brim, SPARK.Dim(0.8)));
        head.AddPoint("P_SPECIAL_GEM", brim.At(0, -22));
    }
    // After the hat, because the brows reach up over the edge of its rim.
    head.Add({Brow(face, -1), Brow(face, 1)});
    // The same box for all expressions; it does not follow the jaw or the hat.
    head.AddBox("C_BODY", {-140, -90, 140, 130});
    return head;
}

}  // namespace bosses::giant
