/*
 * Builds a giant's hand as a list of drawable parts from a grip, a bone and a skin colour. Named
 * grips come from a table, can be blended half way into one another, and can report how far their
 * fingers extend. Hand wraps its arguments in a Glover, whose small helpers carry points, radii,
 * line widths and depths from the hand's own pixels to the bone's; the thumb, fingers, back and
 * cuff are then stacked from back to front. Nothing is kept between calls.
 */
#include "bake/bosses/giant/Hand.h"

#include <algorithm>
#include <cmath>

#include "bake/bosses/giant/Colors.h"

namespace bosses::giant {

// The columns are curl, spread, thumb and, for "smash" alone, squash; the rest keep the defaults
// of Grip. The shining forms are not listed, because Named makes them from the suffix.
static const std::map<std::string, Grip> GRIPS = {
    {"fist", {{1, 1, 1, 1}, 0, 1}},
    {"smash", {{1, 1, 1, 1}, 5, 0.8, 0.88}},
    {"flat", {{0, 0, 0, 0}, 2, 0.3}},
    {"spread", {{0, 0, 0, 0}, 14, 0}},
    {"scissors", {{0, 0, 1, 1}, 26, 1}},
    {"snip", {{0, 0, 1, 1}, 2, 1}},
    {"claw", {{0.35, 0.3, 0.35, 0.4}, 11, 0.1}},
    {"drum_1", {{0.1, 0.3, 0.55, 0.6}, 11, 0.1}},
    {"drum_2", {{0.6, 0.5, 0.2, 0.1}, 11, 0.3}},
};

// The bool counts as 0 or 1 in the length, so "fist!" is cut to "fist" and gets shine 1, while
// "fist" stays whole and gets 0. A name that is not in the table, the empty one included, throws
// std::out_of_range.
Grip Grip::Named(const std::string& name) {
    const bool shines = name.ends_with('!');
    Grip grip = GRIPS.at(name.substr(0, name.size() - shines));
    grip.shine = shines;
    return grip;
}

// Averages curl, spread and thumb: "fist" to "flat" gives curls of 0.5, a spread of 1 and a thumb
// of 0.65. Squash goes back to 1 rather than being averaged, and the smaller shine wins, so the
// half-way hand shines only if both ends do.
Grip Grip::HalfWayTo(const Grip& other) const {
    Grip half{{}, (spread + other.spread) / 2, (thumb + other.thumb) / 2, 1, 0};
    for (size_t i = 0; i < curl.size(); ++i) half.curl[i] = (curl[i] + other.curl[i]) / 2;
    half.shine = std::min(shine, other.shine);
    return half;
}

static constexpr double KNUCKLES = 30, FINGER_RADIUS = 25;

static double FingerLength(size_t finger, double curl) {
    constexpr double STRAIGHT[] = {112, 122, 112, 88}, CURLED[] = {40, 44, 42, 36};
    return std::lerp(STRAIGHT[finger], CURLED[finger], curl);
}

// Knuckle line, longest finger and round fingertip added up: 30 + 44 + 25 = 99 for "fist", 30 +
// 122 + 25 = 177 for "flat". Spread, squash and the bone's scale are left out.
double Grip::Reach() const {
    double longest = 0;
    for (size_t i = 0; i < curl.size(); ++i) longest = std::max(longest, FingerLength(i, curl[i]));
    return KNUCKLES + longest + FINGER_RADIUS;
}

namespace {
// Lays shapes out in the hand's own pixels, however it is turned, mirrored and sized.
struct Glover {
    // Both references belong to the caller, so a Glover must not outlive the call to Hand.
    const Grip& grip;
    const Bone& bone;
    Color skin;
    bool wearsRings;
    // Mirroring makes a unit negative, but radii, line widths and depths need a positive scale.
    double size = std::abs(bone.unitY);

    // Squashed towards the knuckles, which stay on what they hit.
    Point At(Point p) const {
        // With a squash of 0.88 a knuckle at (69, 18) moves to about (78.4, 27.4), while y = 96
        // stays put. The corner flag has to be passed on, or sharp points would turn round.
        return bone.At(Point{p.x / grip.squash, 96 + (p.y - 96) * grip.squash, p.corner});
    }
    Path Shape(std::vector<Point> points) const {
        for (Point& point : points) point = At(point);
        return Blob(points);
    }
    // Squash moves the two ends but leaves the thickness alone; only the bone's scale changes the
    // radii.
    Path Stick(Point from, Point to, double fromRadius, double toRadius) const {
        return Capsule(At(from), At(to), fromRadius * size, toRadius * size);
    }
    Path Dot(Point at, double radius) const { return Oval(At(at).x, At(at).y, radius * size); }
    Part Solid(std::vector<Path> paths, const Color& color, double depth) const {
        Part part{std::move(paths), color};
        // On a small hand the scaled line would get too thin, so INNER is its lower limit.
        part.line = std::max(INNER, LINE * size);
        part.depth = depth * size;
        return part;
    }
    Color FingerColor() const { return Mix(skin, "#ffc4ee", grip.shine * 0.9); }

    std::vector<Part> Finger(size_t i) const {
        const double curl = grip.curl[i], length = FingerLength(i, curl);
        // Scissors are recognised by their curls, so that blends such as half way from "fist"
        // (0.5, 0.5, 1, 1) count too. The second test keeps out "drum_1", whose outer curls also
        // differ by 0.5.
        const bool isScissors = grip.curl[3] - grip.curl[0] > 0.45 && grip.curl[1] == grip.curl[0];
        // Scissors open evenly about the gap between the first two fingers, 13 degrees to either
        // side for a spread of 26. Otherwise the four fan out by 1.5, 0.5, -0.5 and -1.5 spreads.
        const double fan = isScissors ? (i < 2 ? 0.5 - double(i) : 0) : 1.5 - double(i);
        const Bone finger({69 - 46.0 * double(i), KNUCKLES}, -fan * grip.spread);
        const double radius = FINGER_RADIUS - (i == 3 ? 2 : 0);
        Part flesh = Solid({Stick(finger.At(0, 0), finger.At(0, length), radius, radius - 3 * (1 - curl))},
                           FingerColor(), 2.2);
        auto crease = [&](double y) {
            flesh.details.push_back(
                {Stick(finger.At(-9, y), finger.At(9, y), 1.6, 1.6), Shade(skin).Dim(0.7), 0});
        };
        // On a curled finger 56% of the length would lie too near the knuckles. The limit of 44
        // may pass the finger's end, but still falls on its round tip.
        crease(std::max(length * 0.56, 44.0));
        if (curl < 0.7)
            flesh.details.push_back(
                {Stick(finger.At(0, length - 10), finger.At(0, length + 5), 11, 12), HAIR});
        if (!wearsRings) return {flesh};
        static const Color STONES[] = {"#5ab4ff", "#ff6a4a", "#b6f04a", "#ff5db1"};
        return {flesh, Solid({Stick(finger.At(-17, 24), finger.At(17, 24), 7, 7)}, GOLD, 0.9),
                Solid({Dot(finger.At(0, 24), 10)}, Mix(STONES[i], WHITE, grip.shine * 0.3), 0.7)};
    }

    // The root stays where it is while joint and tip slide between sticking out and lying on the
    // fist; at 0.8 the tip is at (106, 48.4). The thumb takes half of the fingers' shine.
    Part Thumb() const {
        const Point root{56, -26}, joint{std::lerp(112, 98, grip.thumb), std::lerp(-6, 8, grip.thumb)};
        const Point tip{std::lerp(146, 96, grip.thumb), std::lerp(34, 52, grip.thumb)};
        return Solid({Stick(root, joint, 32, 26), Stick(joint, tip, 26, 22)}, Mix(skin, FingerColor(), 0.5),
                     2.4);
    }

    Part Back() const {
        std::vector<Path> paths{Shape(
            {{-56, -74, true}, {56, -74, true}, {84, -30}, {92, 24, true}, {-92, 24, true}, {-86, -30}})};
        Part back = Solid(paths, skin, 3.4);
        // The knuckles share their x with the roots of the fingers. They go behind the outline,
        // which must stay at index 0 because the mirrored case replaces it there.
        for (double x : {-69, -23, 23, 69}) back.paths.push_back(Dot({x, 18}, 25));
        // Mirrored, the shape would run against its knuckles and cut holes into them.
        if (bone.unitX < 0)
            back.paths[0] = Shape(
                {{-86, -30}, {-92, 24, true}, {92, 24, true}, {84, -30}, {56, -74, true}, {-56, -74, true}});
        for (double x : {-69, -23, 23, 69})
            back.details.push_back({Dot({x + 3, 14}, 10), Mix(skin, WHITE, 0.35), 0});
        if (wearsRings)
            for (double x : {-1, 0, 1})
                back.details.push_back(
                    {Stick({x * 28, -50}, {x * 44, -10}, 3, 5), Mix(SPARK, WHITE, 0.3), 1.4});
        return back;
    }

    Part Cuff() const {
        Part cuff = Solid({Shape({{-62, -116, true},
                                  {0, -120},
                                  {62, -116, true},
                                  {80, -62, true},
                                  {0, -56},
                                  {-80, -62, true}})},
                          GOLD, 2.6);
        cuff.details.push_back(
            {Shape({{-90, -102, true}, {90, -102, true}, {90, -76, true}, {-90, -76, true}}), FELT});
        for (double x = -54; x <= 54; x += 27)
            cuff.details.push_back({Stick({x, -92}, {x, -86}, 5, 5), GLARE, 0});
        return cuff;
    }
};
}  // namespace

std::vector<Part> Hand(const Grip& grip, const Bone& bone, const Color& skin, bool wearsRings) {
    const Glover glover{grip, bone, skin, wearsRings};
    std::vector<Part> parts;
    // Comes first so that the cuff, whose upper edge is near -120, hides the lower half of this
    // stone and leaves the rest showing.
    if (wearsRings) parts.push_back(glover.Solid({glover.Dot(WRIST, 28)}, SPARK, 2));
    parts.push_back(glover.Thumb());
    // From the little finger to the forefinger, so that the forefinger overlaps its neighbours;
    // the back then covers the roots of them all.
    for (size_t finger : {3, 2, 1, 0})
        for (Part& part : glover.Finger(finger)) parts.push_back(std::move(part));
    parts.push_back(glover.Back());
    parts.push_back(glover.Cuff());
    return parts;
}

}  // namespace bosses::giant
