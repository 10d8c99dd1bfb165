/*
 * Turns the rig's plain figure into a striped tiger. PutOnCostume walks the finished parts once
 * and builds a new list, tail first: it tells the parts apart by box name, then by colour and
 * depth, and so swaps fists for paws, drops the thumbs and stripes the arms and legs, using the
 * bones of the side a part belongs to. Seat and Sling stand apart from that pass, but both measure
 * from the torso, so the seat moves with the pouch.
 */
#include "bake/bosses/espirro/Costume.h"

#include <cmath>
#include "bake/draw/Motion.h"

namespace bosses::tigro {

// Wedges from the back of a bone, at these shares of its length.
static void Stripe(Part& part, Point from, Point to, double radius, std::initializer_list<double> shares,
                   const Color& color) {
    // The bone points from one end to the other, so x runs along the limb and y across it. With a
    // length of 100, a share of 0.25 puts the wedge between 17 and 31, its broad side beyond the
    // edge at 1.2 radii and its tip past the middle.
    const double length = Distance(from, to);
    const Bone bone(from, Degrees(std::atan2(to.y - from.y, to.x - from.x)));
    for (double share : shares) {
        const double x = share * length;
        part.details.push_back({Polygon({bone.At(x - 8, radius * 1.2), bone.At(x + 2, -radius * 0.5),
                                         bone.At(x + 6, radius * 1.2)}),
                                color, 0});
    }
}

static void StripeLimb(Part& part, const rig::Limb& limb, const std::array<double, 5>& size,
                       const Color& color) {
    Stripe(part, limb.root, limb.bend, size[2], {0.25, 0.8}, color);
    Stripe(part, limb.bend, limb.tip, size[3], {0.4}, color);
}

static std::vector<Part> Paw(const Part& hand, const Bone& bone, bool showsClaws) {
    std::vector<Part> parts;
    // The copy keeps the hand's box, dimming and depth; only outline and details are new. Their
    // sizes are multiples of unitX, so the paw grows with the hand.
    Part paw = hand;
    paw.paths = {Capsule(bone.At(0.35, 0), bone.At(0.6, 0), bone.unitX * 0.86, bone.unitX * 0.92)};
    paw.details.clear();
    for (double y : {-0.62, 0.0, 0.62}) {
        const double x = 1.22 - std::abs(y) * 0.25, spread = showsClaws ? 1.2 : 1;
        const Point toe = bone.At(x, y * spread);
        paw.paths.push_back(Oval(toe.x, toe.y, bone.unitX * 0.42));
        paw.details.push_back({Oval(toe.x, toe.y, bone.unitX * 0.17), "#ff8aa0", 0});
        if (!showsClaws) continue;
        const Path claw = Blob({{x + 0.2, y * 1.2 - 0.2, true},
                                {x + 0.8, y * 1.6 - 0.14},
                                {x + 1.22, y * 1.8 + 0.26, true},
                                {x + 0.2, y * 1.2 + 0.22, true}},
                               bone);
        parts.push_back({.paths = {claw}, .color = "#e8f4ff", .depth = 0.4});
    }
    paw.details.push_back(
        {Blob({{0.76, -0.2}, {0.76, 0.2}, {0.36, 0.44}, {0.14, 0}, {0.36, -0.44}}, bone), "#ff8aa0", 0});
    parts.push_back(paw);
    return parts;
}

static Part Tail(const Moment& moment) {
    const int LINKS = 14;
    const double wag = moment.Has("wag") ? std::sin(moment.props.at("wag") * 1.8 * PI) : 0;
    const bool bristles = moment.pose.hands == "open" || moment.pose.face == "shock";
    const bool droops = moment.pose.face == "dizzy";
    Part tail{{}, moment.character.Paint("top")};
    Point at = moment.bones.pelvis.At(-0.8, 0.02);
    double angle = 166 + moment.pose.spin + moment.pose.lean * 0.3;
    for (int link = 0; link < LINKS; ++link) {
        // Turns add up from link to link. Nine links at 12.5 make 112.5 degrees, and the last five
        // undo that with 120, or bend back by only 30 when it bristles; a drooping tail runs
        // straight for nine and then bends by 70. The wag adds up as well, so the tip swings
        // furthest.
        const double curl = droops ? (link < 9 ? 0 : 14) : link < 9 ? 12.5 : bristles ? -6 : -24;
        angle += curl + wag * 2.6;
        const Bone bone(at, angle);
        const Point next = bone.At(12, 0);
        tail.paths.push_back(Capsule(at, next, 12, 12));
        if (link % 3 == 1 || link == LINKS - 1)
            tail.details.push_back({Polygon({bone.At(0, -15), bone.At(link == LINKS - 1 ? 30 : 12, -15),
                                             bone.At(link == LINKS - 1 ? 30 : 12, 15), bone.At(0, 15)}),
                                    moment.character.Paint("stripe"), 0});
        // Holds the joints at least 11 above the floor, so that a low tail lies along it.
        at = {next.x, std::min(next.y, -11.0)};
    }
    return tail;
}

static bool IsPainted(const Part& part, const Color& color) {
    return part.color.r == color.r && part.color.g == color.g && part.color.b == color.b;
}

void PutOnCostume(const Moment& moment, Picture& picture) {
    const rig::Character& tigro = moment.character;
    const Color stripe = tigro.Paint("stripe");
    std::vector<Part> dressed{Tail(moment)};
    for (Part& part : picture.parts) {
        // Dimming is the only thing used here to tell far limbs from near ones.
        const rig::Side side = part.dim < 1 ? rig::FAR : rig::NEAR;
        // Box names are tested before colours, so a fist becomes a paw and cannot be dropped by
        // the thumb test further down, which goes by the glove colour and a depth of 0.5.
        if (part.box.starts_with("fist")) {
            for (const Part& piece : Paw(part, moment.bones.hand[side], moment.pose.hands == "open"))
                dressed.push_back(piece);
            continue;
        }
        if (part.box.starts_with("foot")) {
            const Bone& foot = moment.bones.foot[side];
            for (double x : {1.1, 1.6})
                part.details.push_back({Capsule(foot.At(x, 0.26), foot.At(x + 0.1, 0.9), 1.1, 1.1), INK, 0});
        } else if (IsPainted(part, tigro.Paint("glove")) && part.depth == 0.5) {
            continue;  // a paw has no thumb
        } else if (IsPainted(part, tigro.Paint("legs"))) {
            StripeLimb(part, moment.bones.leg[side], tigro.leg, stripe);
        } else if (IsPainted(part, tigro.Paint("skin")) && !part.details.empty()) {
            StripeLimb(part, moment.bones.arm[side], tigro.arm, stripe);
        }
        dressed.push_back(std::move(part));
    }
    picture.parts = std::move(dressed);
}

Point Seat(const rig::Skeleton& bones) { return bones.torso.At(-1.2, -1.12); }

std::vector<Part> Sling(const Moment& moment, bool isFull) {
    const Bone& back = moment.bones.torso;
    // The full pouch reaches back to -1.68, the empty one only to -1.28. The point from Seat lies
    // just under the upper edge of the full one.
    const std::vector<Point> full{{-1.68, -1.2, true}, {-1.16, -1.14}, {-0.56, -1.14, true},
                                  {-0.72, -0.86},      {-1.1, -0.74},  {-1.6, -0.9}},
        empty{{-1.2, -0.94}, {-0.56, -1.1, true}, {-0.72, -0.84}, {-1.0, -0.6}, {-1.28, -0.66}};
    Part pouch{{Blob(isFull ? full : empty, back)}, moment.character.Paint("sling")};
    for (Point dot : {Point{-1.42, -1.03}, {-1.1, -0.84}, {-0.86, -0.99}})
        pouch.details.push_back({Star(back.At(dot).x, back.At(dot).y, 6, 5), "#fff6c0", 0});
    return {pouch};
}

}  // namespace bosses::tigro
