/*
 * Turns a character in a stance and dress into parts, a flat list in painting order from far to
 * near. Build makes a FigureBuilder for one use: its constructor places the skeleton, and Run
 * appends limbs, clothes, head and hands, where a later part covers an earlier one. Shapes are
 * given in units of a bone and turned into pixels by that bone. Clothes come in by slot, so the
 * place of each Wear call in Run decides what they cover.
 */
#include "bake/rig/Figure.h"

#include <algorithm>
#include <cmath>

#include "bake/draw/Weapons.h"
#include "bake/rig/FacePaint.h"

namespace rig {

static const std::vector<Point> FIST = {{-0.30, -0.70}, {0.35, -0.98}, {1.10, -0.88}, {1.58, -0.40},
                                        {1.62, 0.35},   {1.20, 0.88},  {0.35, 0.98},  {-0.30, 0.70}},
                                SHINE = {{0.02, 0.02}, {0.30, -0.22}, {0.58, -0.20}, {0.40, 0.06}},
                                PELVIS = {{-0.74, -0.30}, {0.72, -0.30}, {0.78, 0.16},
                                          {0.42, 0.46},   {-0.42, 0.46}, {-0.80, 0.16}};

// The lengths in size[0] and size[1] are not needed, as the limb already has its joints. Both
// capsules share the middle radius, so they meet without a step.
static std::vector<Path> LimbPaths(const Limb& limb, const std::array<double, 5>& size) {
    return {Capsule(limb.root, limb.bend, size[2], size[3]), Capsule(limb.bend, limb.tip, size[3], size[4])};
}

static std::string BoxName(const char* part, Side side) {
    return part + std::string(side == NEAR ? "F" : "B");
}

class FigureBuilder {
public:
    FigureBuilder(const Character& character, const Stance& stance, const Dress& dress)
        : c_(character),
          pose_(stance.pose),
          dress_(dress),
          s_(MakeSkeleton(character, stance)),
          onGround_(pose_.hip < 0.4 || pose_.leg[NEAR].planted || pose_.leg[FAR].planted) {}

    std::vector<Part> Run() {
        bool over = pose_.over > 0.5;  // brings the far hand in front of the face
        std::vector<Part> farArm = Arm(FAR);
        // Arm puts sleeve and forearm first, so 1 leaves just these behind the body, and cuff and
        // hand follow after the head. Otherwise the whole arm goes behind.
        size_t behind = over ? 1 : farArm.size();

        Wear("back");
        Take(farArm, 0, behind);
        parts_.push_back({LimbPaths(s_.leg[FAR], c_.leg), c_.Paint("legs")});
        parts_.back().dim = FAR_DIM;
        Boot(FAR);
        // The near leg and the seat are one shape, but a kicking leg passes in front of the belly.
        bool raised = !pose_.leg[NEAR].planted && pose_.leg[NEAR].v[0] > 76;
        std::vector<Path> seat = {Blob(PELVIS, s_.pelvis)}, leg = LimbPaths(s_.leg[NEAR], c_.leg);
        if (!raised) seat.insert(seat.end(), leg.begin(), leg.end());
        parts_.push_back({seat, c_.Paint("legs")});
        if (!raised) Boot(NEAR);
        Wear("hips");
        Part torso{{Blob(c_.body, s_.torso)}, c_.Paint("top"), Inlays(c_.panels, s_.torso)};
        torso.depth = 1.7;
        torso.box = "body";
        parts_.push_back(std::move(torso));
        if (raised) {
            parts_.push_back({leg, c_.Paint("legs")});
            Boot(NEAR);
        }
        Wear("nape");
        // Ends inside the skull, which is painted later and covers that end.
        Part neck{{Capsule(s_.neck, s_.head.At(-0.1, 0.3), c_.head * 0.40, c_.head * 0.40)},
                  Mix(c_.Paint("skin"), Shade(c_.Paint("skin")), 0.8)};
        neck.solid = false;
        parts_.push_back(std::move(neck));
        Wear("collar");
        Part skull{{Blob(c_.skull, s_.head)}, c_.Paint("skin")};
        skull.depth = 1.5;
        skull.box = "body";
        parts_.push_back(std::move(skull));
        Wear("jaw");  // beards and iron jaws go under the face
        if (dress_.face) {
            Part face{};
            face.solid = false;
            // This may run after the builder is gone, so mood and bone are copied. The character
            // is not: it has to outlive the parts.
            face.paint = [c = &c_, mood = *dress_.face, head = s_.head](cairo_t* cairo) {
                DrawFace(cairo, *c, mood, head);
            };
            parts_.push_back(std::move(face));
        }
        Wear("head");
        Take(farArm, behind, farArm.size());
        std::vector<Part> nearArm = Arm(NEAR);
        // The near arm is split as well, so that the top slot covers the sleeve but not cuff,
        // weapon and hand.
        Take(nearArm, 0, 1);
        Wear("top");
        Take(nearArm, 1, nearArm.size());
        return std::move(parts_);
    }

private:
    void Take(std::vector<Part>& from, size_t begin, size_t end) {
        for (size_t i = begin; i < end; ++i) parts_.push_back(std::move(from[i]));
    }

    // Any other name, "head" among them, means the head. It has to return the member itself and no
    // copy, as Shape compares addresses to tell torso and pelvis.
    const Bone& BoneNamed(const std::string& name) const {
        if (name == "pelvis") return s_.pelvis;
        if (name == "torso") return s_.torso;
        if (name == "footF") return s_.foot[NEAR];
        if (name == "footB") return s_.foot[FAR];
        return s_.head;
    }

    std::vector<Detail> Inlays(const std::vector<Inlay>& inlays, const Bone& bone, bool loose = false) const {
        std::vector<Detail> details;
        for (const Inlay& inlay : inlays)
            details.push_back({Shape(inlay.points, bone, loose), c_.Paint(inlay.color), inlay.line});
        return details;
    }

    // Cloth and hair that reach far from their bone trail behind a movement.
    Path Shape(const std::vector<Point>& points, const Bone& bone, bool loose) const {
        if (!loose) return Blob(points, bone);
        // Coat tails and capes bend toward the ground when a fighter lies or hangs upside down.
        bool hangs = &bone == &s_.torso || &bone == &s_.pelvis;
        // Folds full turns away, so a somersault's 360 counts as upright: a spin of 350 is -10 and
        // bends by 3.5 degrees, one of 90 by -31.5.
        double upright = hangs ? -std::remainder(pose_.spin, 360) * 0.35 : 0;
        std::vector<Point> trailing;
        for (const Point& p : points) {
            // How far a point follows, from its distance to the bone in the bone's units: 0 up to
            // 1.15, 1 at 2.75 and 1.2 from 3.07 on. What sits close to the body thus stays put.
            double share = std::clamp((std::hypot(p.x, p.y) - 1.15) / 1.6, 0.0, 1.2);
            Point q = Bone({bone.x, bone.y}, bone.turn + upright * share, bone.unitX, bone.unitY).At(p);
            // Sway is added in pixels, after the bone's units are gone. On the ground a y of 13 is
            // then pressed to 3 + 10 * 0.2 = 5.
            double x = q.x + dress_.sway.x * share, y = q.y + dress_.sway.y * share;
            // What reaches the road lies on it.
            trailing.push_back({x, onGround_ && y > 3 ? 3 + (y - 3) * 0.2 : y, p.corner});
        }
        return Blob(trailing);
    }

    void Wear(const char* slot) {
        for (const Worn& worn : c_.wear) {
            if (worn.slot != slot) continue;
            const Bone& bone = BoneNamed(worn.on);
            bool loose =
                worn.slot == "back" || worn.slot == "hips" || worn.slot == "nape" || worn.on == "head";
            Part part{
                {Shape(worn.points, bone, loose)}, c_.Paint(worn.color), Inlays(worn.details, bone, loose)};
            part.depth = worn.depth;
            part.line = worn.line;
            part.solid = false;
            parts_.push_back(std::move(part));
        }
    }

    void Boot(Side side) {
        const Bone& f = s_.foot[side];
        Part boot{{Blob(BOOT, f)}, c_.Paint("boot")};
        // Both shapes reach far out; what counts is the edge at 0.62, where the sole starts, and
        // the one at -0.62, where the cuff ends.
        boot.details = {
            {Blob({{-2, 0.62, true}, {3, 0.62, true}, {3, 2, true}, {-2, 2, true}}, f), c_.Paint("sole")},
            {Blob({{-2, -2, true}, {2, -2, true}, {2, -0.62, true}, {-2, -0.62, true}}, f),
             c_.Paint("cuff")}};
        boot.box = BoxName("foot", side);
        boot.dim = side == NEAR ? 1 : FAR_DIM;
        parts_.push_back(std::move(boot));
    }

    // Sleeve and forearm, then cuff, weapon and hand.
    std::vector<Part> Arm(Side side) const {
        // Run splits the result after its first part, so the limb with its sleeve has to stay
        // first and in one part.
        const Limb& arm = s_.arm[side];
        const Bone& h = s_.hand[side];
        // Capsule takes radii in pixels while At takes hand units, so the radii need this factor.
        double glove = h.unitX;
        std::vector<Part> parts;

        Part upper{LimbPaths(arm, c_.arm), c_.Paint("skin")};
        if (c_.colors.contains("sleeve") && c_.sleeve > 0) {  // 2: to the wrist, 1: to the elbow
            // A sleeve of 0.5 ends halfway down the upper arm. Above 1 the reach stays at the
            // elbow and a second piece covers the whole forearm, for 1.2 as for 2.
            double reach = std::min(c_.sleeve, 1.0);
            Point end{arm.root.x + (arm.bend.x - arm.root.x) * reach,
                      arm.root.y + (arm.bend.y - arm.root.y) * reach};
            upper.details.push_back(
                {Capsule(arm.root, end, c_.arm[2] * 1.4, c_.arm[3] * 1.3), c_.Paint("sleeve")});
            if (c_.sleeve > 1)
                upper.details.push_back(
                    {Capsule(arm.bend, arm.tip, c_.arm[3] * 1.3, c_.arm[4] * 1.4), c_.Paint("sleeve")});
        }
        parts.push_back(std::move(upper));
        parts.push_back(
            {{Capsule(h.At(-0.35, -0.42), h.At(-0.35, 0.42), glove * 0.34, glove * 0.34)}, c_.Paint("cuff")});
        // Added before the hand, so that the fist closes over the grip. The pose's angle is added
        // to the turn of the hand.
        if (side == NEAR && !dress_.weapon.empty())
            for (Part& part : WeaponParts(dress_.weapon, Bone(h.At(0.75, 0.05), h.turn + pose_.weapon))) {
                part.box = "weapon";
                part.solid = false;
                parts.push_back(std::move(part));
            }

        Part hand{{}, c_.Paint("glove")};
        hand.box = BoxName("fist", side);
        if (pose_.hands == "open" && (side == FAR || dress_.weapon.empty())) {
            hand.paths = {Capsule(h.At(0.25, 0), h.At(0.7, 0), glove * 0.8, glove * 0.85)};
            // The fingers fan out and the outer ones are shorter: for y 0.5 the tip is at x 1.75 -
            // 0.15 = 1.6 and y 0.75.
            for (double y : {-0.5, 0.0, 0.5})
                hand.paths.push_back(Capsule(h.At(0.5, y), h.At(1.75 - std::abs(y) * 0.3, y * 1.5),
                                             glove * 0.34, glove * 0.27));
            hand.paths.push_back(Capsule(h.At(0.2, -0.5), h.At(0.75, -1.35), glove * 0.32, glove * 0.26));
            parts.push_back(std::move(hand));
        } else {
            hand.paths = {Blob(FIST, h)};
            for (double y : {-0.12, 0.38})
                hand.details.push_back(
                    {Capsule(h.At(1.12, y), h.At(1.8, y * 1.1), 0.7, 0.7), Shade(hand.color)});
            hand.details.push_back({Blob(SHINE, h), Mix(hand.color, "#ffffff", 0.55), 0});
            parts.push_back(std::move(hand));
            // A part of its own, unlike the thumb of the open hand, so it lies over the fingers.
            Part thumb{{Capsule(h.At(0.28, -0.74), h.At(1.00, -0.80), glove * 0.36, glove * 0.31)},
                       c_.Paint("glove")};
            thumb.depth = 0.5;
            parts.push_back(std::move(thumb));
        }
        if (side == FAR)
            for (Part& part : parts) part.dim = FAR_DIM;
        return parts;
    }

    const Character& c_;
    const Pose& pose_;
    const Dress& dress_;
    Skeleton s_;
    // Set from pose_, which has to be declared before it. Shape reads it to decide whether there
    // is a road for cloth to lie on.
    bool onGround_;
    std::vector<Part> parts_;
};

std::vector<Part> Build(const Character& character, const Stance& stance, const Dress& dress) {
    return FigureBuilder(character, stance, dress).Run();
}

}  // namespace rig
