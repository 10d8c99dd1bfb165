/*
 * Works out where a character's joints are, with y growing downwards and the ground at 0, so
 * heights are negative. Stand, Walk and Blend each make a Stance: they place the hip, and PutAnkle
 * turns the wanted ankle of a planted foot into plain leg angles. MakeSkeleton follows angles from
 * the hip outwards and never looks at `planted`, so a raw pose with planted feet has to go through
 * Stand first. The ankles stored in a stance are what Blend moves between.
 */
#include "bake/rig/Skeleton.h"

#include <algorithm>
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/rig/Figure.h"

namespace rig {

// In boot sizes from the ankle. TOE and HEEL repeat the two sole corners, and the 0.95 in Stand
// and Walk is the same sole height; change them together.
const std::vector<Point> BOOT = {{-0.62, -1.05}, {0.55, -1.05},      {0.72, -0.22},       {1.50, 0.02},
                                 {2.12, 0.50},   {2.10, 0.95, true}, {-0.80, 0.95, true}, {-0.86, 0.25}};
static const Point TOE{2.10, 0.95}, HEEL{-0.80, 0.95};
static const double HIP[2] = {-0.30, 0.30}, SHOULDER[2] = {-0.66, 0.60};  // across pelvis and chest

// Limb angles: 0 hangs down, 90 points forward, 180 up, negative is behind.
static Point Reach(Point from, double angle, double length) {
    return {from.x + std::sin(Radians(angle)) * length, from.y + std::cos(Radians(angle)) * length};
}

struct Bend {
    double upper, lower;
};

// Thigh and shin angles that put the ankle at (dx, dy) from the hip joint, knee forward.
static Bend TwoBones(double a, double b, double dx, double dy) {
    // The distance is kept just inside what two bones can span, so the triangle exists and d is
    // never 0. A target out of reach gets a nearly straight leg: with bones of 10 and 10, an ankle
    // 25 below counts as 19.99.
    double d = std::clamp(std::hypot(dx, dy), std::abs(a - b) + 0.01, a + b - 0.01),
           base = std::atan2(dx, dy);
    // The cosine rule gives the angle between the thigh and the line to the ankle; adding it
    // pushes the knee forward. Bones of 10 with the ankle 10 below give 60 and -60.
    double upper = base + std::acos(std::clamp((a * a + d * d - b * b) / (2 * a * d), -1.0, 1.0));
    double lower =
        std::atan2(std::sin(base) * d - std::sin(upper) * a, std::cos(base) * d - std::cos(upper) * a);
    return {Degrees(upper), Degrees(lower)};
}

static Bone Pelvis(const Character& c, const Pose& p, Point hip) {
    return {hip, p.lean * 0.35 + p.spin, c.half};
}

// Measured on the unsquashed pelvis, and used by PutAnkle and MakeSkeleton alike, so that a solved
// leg ends at the wanted ankle.
static Point HipJoint(const Character& c, const Pose& p, Point hip, Side side) {
    return Pelvis(c, p, hip).At(HIP[side], 0.05);
}

// A kick of short legs still has to come out from under a big belly.
static double KickStretch(const Character& c, const Leg& leg) {
    // A half width of 30 on legs of 50 gives 0.2 extra. It fades in between stretch 1 and 1.15, so
    // that nothing jumps: 1.075 becomes 1.175.
    double belly = std::max(0.0, c.half / c.LegLength() - 0.4);
    return leg.stretch + belly * std::clamp((leg.stretch - 1) / 0.15, 0.0, 1.0);
}

static void PutAnkle(const Character& c, Stance& s, Side side, Point ankle, double footTurn) {
    Point top = HipJoint(c, s.pose, s.hip, side);
    double stretch = KickStretch(c, s.pose.leg[side]);
    Bend bend = TwoBones(c.leg[0] * stretch, c.leg[1] * stretch, ankle.x - top.x, ankle.y - top.y);
    // MakeSkeleton takes the spin off again, so it is added here. This overwrites the place and
    // heel that a planted foot had in `v`, so PlantedAnkle has to be read before, and the hip must
    // be final.
    s.pose.leg[side].v = {bend.upper + s.pose.spin, bend.lower + s.pose.spin, s.pose.spin - footTurn};
}

// A fist or boot that shoots out grows with its limb, as if it came toward the viewer.
static double Swollen(double stretch) { return 1 + std::max(0.0, stretch - 1) * 0.75; }

Skeleton MakeSkeleton(const Character& c, const Stance& stance) {
    const Pose& p = stance.pose;
    Skeleton s;
    // A squash of 0.81 lowers the torso to 0.81 and widens it to about 1.11; the head takes only
    // the root of that. Squash must be above 0.
    double wide = 1 / std::sqrt(p.squash);
    s.pelvis = {stance.hip, p.lean * 0.35 + p.spin, c.half * wide, c.half};
    s.torso = {stance.hip, p.lean + p.spin, c.half * wide, c.torso * p.squash};
    s.neck = s.torso.At(c.neck[0], -0.96);
    double headTurn = p.head + p.spin, headWide = c.head * std::sqrt(wide),
           headTall = c.head / std::sqrt(wide);
    s.head = {Bone(s.neck, headTurn, c.head).At(0.14, -c.neck[1]), headTurn, headWide, headTall};
    for (Side side : {NEAR, FAR}) {
        auto [upper, lower, stretch] = p.arm[side];
        Point shoulder = s.torso.At(SHOULDER[side] + (side == NEAR ? p.twist : -p.twist), -0.80);
        bool upright = std::abs(p.spin) < 45;
        for (int tries = 0; tries < 30; ++tries) {
            Point elbow = Reach(shoulder, upper - p.spin, c.arm[0] * stretch);
            Point wrist = Reach(elbow, lower - p.spin, c.arm[1] * stretch);
            s.arm[side] = {shoulder, elbow, wrist};
            s.hand[side] = {wrist, 90 - lower + p.spin, c.glove * Swollen(stretch)};
            // Long arms on short legs: swing them out until the hand is off the ground.
            if (!upright || s.hand[side].At(0.7, 0).y + c.glove * 0.9 <= 0) break;
            // Both angles turn the same way, 4 degrees a try, so the side chosen first never
            // changes. They are copies; the pose keeps its own.
            double out = upper + lower < 0 ? -4 : 4;
            upper += out;
            lower += out;
        }

        auto [thigh, shin, pitch] = p.leg[side].v;
        Point top = HipJoint(c, p, stance.hip, side);
        double longer = KickStretch(c, p.leg[side]);
        Point knee = Reach(top, thigh - p.spin, c.leg[0] * longer);
        Point ankle = Reach(knee, shin - p.spin, c.leg[1] * longer);
        s.leg[side] = {top, knee, ankle};
        s.foot[side] = {ankle, p.spin - pitch, c.boot * Swollen(p.leg[side].stretch)};
    }
    return s;
}

// The ankle above a planted foot; a raised heel turns it over the toe, a raised toe over the heel.
static Point PlantedAnkle(const Character& c, const Leg& leg, Side side, double lift) {
    // v[0] is the foot's place in leg lengths, v[1] its raise in degrees. The ankle makes up for
    // what the pivot moves as the foot turns, so toe or heel stays put. Unraised, with a boot of
    // 20, the ankle is 19 above the ground.
    double flat = leg.v[0] * c.LegLength() + HIP[side] * c.half, raised = leg.v[1];
    Point pivot = raised >= 0 ? TOE : HEEL, turned = Bone({0, 0}, raised, c.boot).At(pivot.x, pivot.y);
    return {flat + pivot.x * c.boot - turned.x, -turned.y - lift};
}

static double Sole(const Bone& foot) {
    double lowest = -1e9;
    for (const Point& point : BOOT) lowest = std::max(lowest, foot.At(point).y);
    return lowest;
}

static void RestOnLowestPoint(const Character& c, Stance& s) {
    s.hip.y = 0;
    double lowest = -1e9;
    for (const Part& part : Build(c, s))
        if (part.solid) lowest = std::max(lowest, ExtentOf(part.paths).bottom);
    s.hip.y = -lowest - s.pose.lift * c.Size();
}

Stance Stand(const Character& c, const Pose& pose) {
    Stance s{pose, {}, {}};
    double foot = c.boot * 0.95, length = c.LegLength();
    s.hip = {pose.x * c.Size(), 0};

    if (pose.hip == 0) {  // lies
        RestOnLowestPoint(c, s);
    } else {
        // In the air a figure turns about its middle, not about its hip.
        double middle = c.torso * 0.45;
        // Without spin the offset is (0, middle) and cancels out; at 180 degrees the hip ends up
        // twice `middle` higher.
        Point offset = Bone({0, 0}, pose.spin).At(0, middle);
        s.hip.x += offset.x;
        s.hip.y = offset.y - middle - (pose.hip * length + foot + pose.lift * c.Size());
        for (Side side : {NEAR, FAR})  // sink until both planted feet are within reach
            if (pose.leg[side].planted) {
                Point ankle = PlantedAnkle(c, pose.leg[side], side, 0), top = HipJoint(c, pose, s.hip, side);
                // Stops at 0.98 of the length, so that the root below stays positive. With legs of
                // 100 and 60 across, the hip joint may be 79.4 above the ankle. The hip only sinks
                // here, it never rises.
                double across = std::min(std::abs(ankle.x - top.x), length * 0.98);
                double most = std::sqrt(length * length * 0.99 - across * across);
                s.hip.y = std::max(s.hip.y, s.hip.y + (ankle.y - most) - top.y);
            }
    }
    // No seat, knee or toe reaches into the ground.
    Skeleton skeleton = MakeSkeleton(c, s);
    // The legs of planted feet are not solved yet, so only torso, head and the other legs are read
    // from this skeleton.
    double below = 0;
    if (pose.hip > 0 && std::abs(pose.spin) < 45)
        below = std::max({s.hip.y + c.half * 0.5, ExtentOf(Blob(c.body, skeleton.torso)).bottom,
                          skeleton.head.y + c.head * 0.9});
    for (Side side : {NEAR, FAR})
        if (pose.hip > 0 && !pose.leg[side].planted)
            below = std::max({below, Sole(skeleton.foot[side]), skeleton.leg[side].bend.y + c.leg[3]});
    // The last change to the hip: the ankles set below are solved from it.
    s.hip.y -= std::max(0.0, below);
    for (Side side : {NEAR, FAR})
        if (pose.leg[side].planted)
            PutAnkle(c, s, side, PlantedAnkle(c, pose.leg[side], side, 0), pose.leg[side].v[1]);
    skeleton = MakeSkeleton(c, s);
    for (Side side : {NEAR, FAR}) s.ankle[side] = skeleton.leg[side].tip;
    return s;
}

static double Mix(double a, double b, double t) { return a + (b - a) * t; }
static Point Mix(Point a, Point b, double t) { return {Mix(a.x, b.x, t), Mix(a.y, b.y, t)}; }

Stance Blend(const Character& c, const Stance& a, const Stance& b, double t) {
    // What is not mixed below, such as `planted`, comes from b. A new number in Pose has to join
    // the list, or it will jump.
    Stance s = b;
    Pose& p = s.pose;
    for (double Pose::*field : {&Pose::lean, &Pose::head, &Pose::spin, &Pose::twist, &Pose::x, &Pose::hip,
                                &Pose::lift, &Pose::squash, &Pose::over, &Pose::weapon})
        p.*field = Mix(a.pose.*field, b.pose.*field, t);
    if (t < 0.5) {
        p.face = a.pose.face;
        p.hands = a.pose.hands;
    }
    s.hip = Mix(a.hip, b.hip, t);
    for (Side side : {NEAR, FAR}) {
        for (size_t i = 0; i < 3; ++i) {
            p.arm[side][i] = Mix(a.pose.arm[side][i], b.pose.arm[side][i], t);
            p.leg[side].v[i] = Mix(a.pose.leg[side].v[i], b.pose.leg[side].v[i], t);
        }
        p.leg[side].stretch = Mix(a.pose.leg[side].stretch, b.pose.leg[side].stretch, t);
        if (a.pose.leg[side].planted && b.pose.leg[side].planted) {
            Point ankle = Mix(a.ankle[side], b.ankle[side], t);
            double way = std::abs(a.ankle[side].x - b.ankle[side].x);
            // A step of 20 rises 6 halfway; from 40 on it is 12. The clamp keeps a t beyond 0 or 1
            // from pushing the foot down.
            if (way > 3) ankle.y -= std::min(way * 0.3, 12.0) * std::sin(PI * std::clamp(t, 0.0, 1.0));
            double turnA = a.pose.spin - a.pose.leg[side].v[2], turnB = b.pose.spin - b.pose.leg[side].v[2];
            PutAnkle(c, s, side, ankle, Mix(turnA, turnB, t));
        }
    }
    if (p.hip == 0) RestOnLowestPoint(c, s);
    Skeleton skeleton = MakeSkeleton(c, s);
    for (Side side : {NEAR, FAR}) {
        s.ankle[side] = skeleton.leg[side].tip;
        // A foot that swings through the ground on its way is pulled up to it.
        double sole = Sole(skeleton.foot[side]);
        if (sole > 1 && p.hip > 0) {
            s.ankle[side].y -= sole;
            PutAnkle(c, s, side, s.ankle[side], skeleton.foot[side].turn);
        }
    }
    return s;
}

Stance Walk(const Character& c, const Pose& pose, const Gait& g, double phase) {
    Stance s{pose, {}, {}};
    double length = c.LegLength(), stride = g.stride * length;
    s.hip = {pose.x * c.Size(),
             -(length * g.height + c.boot * 0.95 + length * g.bob * std::cos(4 * PI * (phase - g.beat)))};
    for (Side side : {NEAR, FAR}) {
        double q = std::fmod(phase + (side == FAR ? 0.5 : 0), 1), x, y, pitch;
        if (q < g.duty) {  // on the ground, the heel rolling up over the toe
            double t = q / g.duty;
            x = stride * (0.5 - t);
            y = 0;
            pitch = -g.roll * std::max(0.0, t - 0.5) / 0.5;
        } else {  // swinging forward
            double t = (q - g.duty) / (1 - g.duty);
            x = stride * (EaseInOut(t) - 0.5);
            y = -g.step * length * std::sin(PI * t);
            pitch = -g.roll * (1 - t) - g.kick * std::sin(PI * std::min(1.0, t * 1.3)) + 14 * t;
        }
        // The toe, not the ankle, follows the path: the ankle is set back by where the turned toe
        // lies, so the foot can roll without sliding.
        Point toe = Bone({0, 0}, -pitch, c.boot).At(TOE.x, TOE.y);
        Point joint = HipJoint(c, pose, {0, 0}, side);
        Point ankle{s.hip.x + x + c.boot * 1.5 - toe.x + joint.x * 0.2, y - toe.y};
        PutAnkle(c, s, side, ankle, -pitch);
        // Set for the swinging foot too, so that Blend moves its ankle and not just its angles.
        s.pose.leg[side].planted = true;
        // The arm goes against the leg of its side: with a duty of 0.5 and the foot just down in
        // front, the sine is 1 and the arm is furthest back.
        double swing = g.swing[side] * std::sin(TURN * (q + 0.5 - g.duty / 2));
        s.pose.arm[side][0] -= swing;
        s.pose.arm[side][1] -= swing * 0.6;
    }
    Skeleton skeleton = MakeSkeleton(c, s);
    for (Side side : {NEAR, FAR}) s.ankle[side] = skeleton.leg[side].tip;
    return s;
}

double GaitSpeed(const Character& c, const Gait& g) {
    // The foot covers its stride while it is down: 60 pixels in 0.5 of 8 drawings make 15 a
    // drawing.
    return g.stride * c.LegLength() / (g.duty * g.Drawings());
}

}  // namespace rig
