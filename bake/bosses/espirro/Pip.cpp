/*
 * Draws Pip for his own clips and places him in Tigro's drawings. On his own he gets tears, a tail
 * and, in flight, speed lines, and is then mirrored. With Tigro, CarryPip takes him from his Look
 * in the pose that the props and Tigro's face call for, and sets him by his hip on the seat or in
 * the hands. The rider goes between parts of Tigro that are already in the picture, so the costume
 * has to be on before.
 */
#include "bake/bosses/espirro/Pip.h"

#include <cmath>

#include "bake/bosses/espirro/Costume.h"
#include "bake/bosses/espirro/Props.h"

namespace bosses::tigro {

// ---- On his own

static Part Tears(const Bone& head, int step) {
    Part tears{.paths = {}, .color = "#8fe0ff", .line = 1.2, .depth = 0.3};
    for (double side : {-1.0, 1.0})
        for (int i = 0; i < 3; ++i) {
            // Odd steps put the three tears half a place further: ages 0, 1/3, 2/3, then 1/6, 1/2,
            // 5/6. A tear first rises about 11 and is back at the eye's height near age 0.74.
            const double age = (i + step % 2 / 2.0) / 3;
            const Point eye = head.At(0.45 + side * 0.55, -0.1);
            tears.paths.push_back(
                Oval(eye.x + side * (8 + age * 46), eye.y - 62 * age + 84 * age * age, 3.4 + age * 2));
        }
    return tears;
}

void DressPip(const Moment& moment, Picture& picture) {
    // Ahead of the return below, so that he also weeps when Tigro has him.
    if (moment.pose.face == "bawl") picture.Add({Tears(moment.bones.head, moment.step)});
    if (moment.clip.empty()) return;  // Tigro has him

    const Point hip{moment.bones.pelvis.x, moment.bones.pelvis.y};
    const Part tail{
        .paths = {Capsule(hip, moment.bones.pelvis.At(-1.7, 0), 4.5, 4.5),
                  Capsule(moment.bones.pelvis.At(-1.7, 0), moment.bones.pelvis.At(-2.1, -0.7), 4.5, 4.5)},
        .color = moment.character.Paint("top")};
    picture.AddBehind({tail});

    const bool flies = moment.Has("flying");
    if (flies) {
        picture.AddBehind({SpeedLines({-20, -30}, 50, moment.step)});
        picture.AddBox("C_HIT", {-44, -62, 44, 6});
    }
    // Comes last, so that tail and speed lines are mirrored with him. The hit box is no part and
    // stays where it is: from -44 to 44 it is the same either way round.
    picture.parts = {
        Placed(picture.parts, {flies ? 24.0 : 0, 0}, {-1, 1})};  // the game wants him facing left
}

// ---- With Tigro

static Part PipAt(const Look& pip, Point hip, double turn, const std::string& pose, const std::string& face) {
    const Bone own = pip.BonesIn(pose).pelvis;
    // The inner move brings his hip to the origin, so the outer one turns him about the hip and
    // then sets it on the point asked for.
    return Placed({Placed(pip.InPose(pose, face).parts, {-own.x, -own.y})}, hip, {1, 1}, turn);
}

// He joins in whatever his father does.
static Part Riding(const Look& pip, const Moment& moment) {
    const std::string& mood = moment.pose.face;
    // All four moods throw him into the cheering pose; only the face tells fright from joy.
    const bool isShaken = mood == "ouch" || mood == "shock", cheers = mood == "shout" || mood == "blow";
    return PipAt(pip, Seat(moment.bones), moment.pose.lean * 0.4, isShaken || cheers ? "cheer" : "ride",
                 isShaken         ? "shock"
                 : cheers         ? "shout"
                 : mood == "grit" ? "grit"
                 : mood == "calm" ? "calm"
                                  : "happy");
}

// Jump kicks reach him, also those of who jumps lowest, and none touches both him and Tigro's body.
static void MakeTarget(const Moment& moment, Picture& picture) {
    constexpr double BELLY_TOP = -132, LOWEST_KICK = -186;
    const Point seat = Seat(moment.bones);
    picture.AddBox("C_BODY_GASPORINHO", {seat.x - 34, seat.y - 84, std::max(seat.x + 70, 24.0), LOWEST_KICK});
    for (SheetBox& box : picture.boxes) {
        if (box.name != "C_BODY") continue;
        // Boxes hold centre and height at a third of the drawing's size, with y upwards: -132
        // becomes 44. The bottom stays and the top moves there, which leaves 54 of the drawing
        // free up to Pip's box at -186.
        const float bottom = box.y - box.height / 2, top = float(-BELLY_TOP / 3);
        box.y = (top + bottom) / 2;
        box.height = top - bottom;
    }
}

static std::vector<Part> InHands(const Look& pip, const Moment& moment) {
    const Point floor{120, -12}, arms = moment.bones.torso.At(1.5, -0.52), seat = Seat(moment.bones);
    auto share = [&](const char* prop) { return moment.props.at(prop); };
    // The first prop found decides, so a moment with several of them still shows him once.
    if (moment.Has("pip_aimed"))
        return {PipAt(pip, moment.bones.hand[rig::NEAR].At(1.3, 0), -24, "fly", "happy")};
    if (moment.Has("pip_lifted"))
        return {PipAt(pip, Between(floor, arms, share("pip_lifted")), 0, "sob", "")};
    if (moment.Has("pip_held")) return {PipAt(pip, arms, 14, "cheer", "happy")};
    if (moment.Has("pip_bawls")) return {PipAt(pip, arms, 16, moment.step % 2 ? "bawl" : "sob", "")};
    if (moment.Has("pip_asleep"))
        return {PipAt(pip, moment.bones.torso.At(1.1, -0.5), 52, "seated", "sigh"),
                Snores({arms.x + 30, arms.y - 74}, share("pip_asleep"))};
    if (moment.Has("pip_climbs"))
        return {PipAt(pip, Tossed(arms, seat, 0.25 + share("pip_climbs") * 0.7, 110), 0, "cheer", "happy")};
    return {};
}

void CarryPip(const Look& pip, const Moment& moment, Picture& picture) {
    const bool rides = moment.Has("pip") || moment.Has("pip_safe");
    std::vector<Part> carried = Sling(moment, rides);
    // Goes to the front of the list, and so under the sling.
    if (rides) carried.insert(carried.begin(), Riding(pip, moment));

    // Below the near arm, which is drawn last: sleeve, cuff, claws, paw.
    const int armParts = moment.pose.hands == "open" ? 6 : 3;
    // The paw must be in the list, with the rest of its arm right before it. With the paw at index
    // 20 and a closed hand, 20 + 1 - 3 inserts at 18, just under the arm's three parts.
    const auto paw = std::ranges::find(picture.parts, "fistF", &Part::box);
    picture.parts.insert(paw + 1 - armParts, carried.begin(), carried.end());
    picture.Add(InHands(pip, moment));
    // With "pip_safe" he rides too, but has no box, and Tigro's body keeps its full height.
    if (moment.Has("pip")) MakeTarget(moment, picture);
    if (moment.Has("release")) picture.AddPoint("P_BULLET", {130, -80});
    if (moment.Has("bucks")) picture.AddPoint("P_BULLET", {-58, Seat(moment.bones).y + 10});
}

}  // namespace bosses::tigro
