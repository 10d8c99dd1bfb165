// Captain Suds on the rig, put into his tub. It goes wherever a pose's "x", "lift" and "spin" take him; by
// "hip" he rises and sinks within it.
#include "bake/bosses/hardokko/Suds.h"

#include <cmath>

#include "bake/bosses/hardokko/Barrels.h"
#include "bake/bosses/hardokko/Tub.h"
#include "bake/bosses/hardokko/Water.h"
#include "bake/draw/Motion.h"

namespace bosses::suds {

// A missing prop and one that stands at 0 both give 0, so callers that must tell them apart ask
// Has as well.
static double Share(const Moment& moment, const char* prop) {
    return moment.Has(prop) ? moment.props.at(prop) : 0;
}
// Goes round with the step and never reaches 1: with 3 drawings it gives 0, 1/3, 2/3 and 0 again.
// The effects take it as their time, and the value 1 would only repeat the drawing at 0.
static double Beat(const Moment& moment, int drawings) { return double(moment.step % drawings) / drawings; }

// Moves the pivot by the pose, then steps back down to the floor in the pivot's own frame, so that
// a spin swings the tub about the same point as him. Without spin or lift the tub's bone lands at
// y 0, 13 to the right of the pose's x.
static Tub TubOf(const Moment& moment) {
    constexpr double ABOVE_FLOOR = 131, BEHIND_MIDDLE = 13;  // the point that the rig turns him about
    const rig::Pose& pose = moment.pose;
    const double size = moment.character.Size();
    const Bone pivot({pose.x * size, -ABOVE_FLOOR - pose.lift * size}, pose.spin);
    Tub tub{{pivot.At(BEHIND_MIDDLE, ABOVE_FLOOR), pose.spin}};
    // A third of a paddle for each step, 15 degrees; after three steps the next paddle has taken
    // the place of the last and the wheel looks as before.
    if (moment.Has("paddles")) tub.wheel = Beat(moment, 3);
    tub.foam = pose.hip * 8;
    // The first prop that is set wins. On the way up the share runs from 0.1 to 0.9 and on the way
    // down back again, so the full 1 fits between them. At 0 no shower is drawn at all.
    tub.shower = moment.Has("shower")        ? 1
                 : moment.Has("shower_down") ? 0.9 - 0.8 * Share(moment, "shower_down")
                 : moment.Has("shower_up")   ? 0.1 + 0.8 * Share(moment, "shower_up")
                                             : 0;
    tub.hasOrb = !moment.Has("unlit");
    tub.isWrecked = moment.Has("wrecked");
    return tub;
}

// ---- What he wears and holds

static Part Goggles(const Bone& head) {
    // Inside, everything is in the head's units, line widths too, so 0.26 is about a quarter of a
    // unit. The extent is in pixels and does not turn with the head, so it must leave room for
    // both.
    return Painted({head.x - 60, head.y - 50, head.x + 60, head.y + 40}, [=](cairo_t* c) {
        const Saved saved(c);
        cairo_translate(c, head.x, head.y);
        cairo_rotate(c, head.turn * TURN / 360);
        cairo_scale(c, head.unitX, head.unitY);
        Strokes(c, {Polyline({{-0.88, -0.24}, {-0.16, -0.14}})}, {{0.26, INK}, {0.17, ALARM}});
        for (const Path& lens : {Oval(0.8, -0.1, 0.27, 0.37), Oval(0.2, -0.1, 0.35, 0.4)}) {
            Flat(c, lens, "#3ae0ff48");
            Strokes(c, {lens}, {{0.19, INK}, {0.1, ALARM}});
        }
    });
}

// Flying goes before held, and held before bare; with none of these set they sit on his head.
// Lather is asked for separately and can go with each of them.
static std::vector<Part> OnHisHead(const Moment& moment) {
    const Bone& head = moment.bones.head;
    Picture worn;
    if (moment.Has("goggles_fly")) {
        const double flight = Share(moment, "goggles_fly");
        // A throw that ends lower than it began: 20 above the head's middle at first, 80 above it
        // at half time, 60 below it at the end.
        const Point at{head.x + 20 + 70 * flight, head.y - 20 - 400 * flight * (1 - flight) + 80 * flight};
        worn.Add({Goggles({at, 400 * flight, head.unitX})});
    } else if (moment.Has("goggles_held")) {
        // Sized by the head, not the hand, so that they keep their size when he takes them off.
        worn.Add({Goggles({moment.bones.hand[rig::FAR].At(1.6, 0), 0, head.unitX})});
    } else if (!moment.Has("bare")) {
        worn.Add({Goggles(head)});
    }
    if (moment.Has("lather"))
        worn.Add({Foam(head.At(-0.9, -0.7), head.At(0.9, -0.85), 17, Beat(moment, 3)),
                  Foam(head.At(-0.6, 1.1), head.At(0.9, 1.35), 16, Beat(moment, 3))});
    return worn.parts;
}

// Swaps only the shapes, so the part keeps its colour and its box name. The old details go because
// they were laid out for the boot. Each toe is added both as a path, to widen the foot, and as a
// detail, to tint it.
static void TakeBootOff(Part& boot, const Bone& foot) {
    boot.paths = {Blob({{-0.7, -0.6}, {0.6, -0.6}, {1.7, -0.5}, {1.9, 0.7}, {0.6, 0.8}, {-0.7, 0.9}}, foot)};
    boot.details.clear();
    for (auto [toe, radius] : {std::pair{Point{2.15, -0.4}, 9.0}, {{2.25, 0.25}, 6.0}, {{2.05, 0.72}, 5.0}}) {
        boot.paths.push_back(Oval(foot.At(toe).x, foot.At(toe).y, radius));
        boot.details.push_back({boot.paths.back(), Mix(boot.color, ALARM, 0.2)});
    }
}

static std::vector<Part> Brush(const Bone& hand) {
    // The stick's x runs along the handle, 70 degrees on from the hand. The wooden back comes last
    // to cover the roots of the bristles.
    const Bone stick(hand.At(0.7, 0), hand.turn + 70);
    return {{{Capsule(stick.At(-22, 0), stick.At(64, 0), 5, 4)}, "#e0a45a"},
            {{Polygon({stick.At(56, 0), stick.At(96, 0), stick.At(100, 24), stick.At(52, 24)})}, "#fff0b0"},
            {{Capsule(stick.At(58, 0), stick.At(94, 0), 8, 8)}, "#e0a45a"}};
}

static void HandOutBarrels(const Moment& moment, Picture& picture) {
    for (auto [side, name] : {std::pair{rig::NEAR, "near"}, {rig::FAR, "far"}}) {
        const Point palm = moment.bones.hand[side].At(0.8, 0);
        // The barrel stands on his palm, hence the half height. Halving the beat gives sparks of 0
        // and 0.25, a flame of 16 and of 10; unhalved, 0 and 0.5 would give the same size twice
        // and no flicker.
        if (moment.Has(std::string("barrel_") + name))
            picture.AddBehind(Barrel({palm.x, palm.y - BARREL_HALF_HEIGHT}, 0, Beat(moment, 2) / 2));
        if (moment.Has(std::string("lets_go_") + name)) picture.AddPoint("P_BULLET", palm);
    }
}

// ---- What the water does

static Part Rain(Point rose, double time) {
    constexpr double FALL = 240;
    return Painted({rose.x - 90, rose.y, rose.x + 90, rose.y + FALL}, [=](cairo_t* c) {
        std::vector<Path> jets;
        for (int jet = -3; jet <= 3; ++jet)
            for (int drop = 0; drop < 3; ++drop) {
                // Three drops share each jet, a third of the way apart, so at time 1 each has
                // reached the place of the next and the loop joins. The 0.21 staggers the jets.
                // With 0.86 as the furthest start and 0.12 of length, a drop ends by 0.98 of the
                // fall.
                const double from = std::fmod((drop + time) / 3 + (jet + 3) * 0.21, 1) * 0.86;
                auto at = [&](double t) { return Point{rose.x + jet * (9 + 20 * t), rose.y + 8 + FALL * t}; };
                jets.push_back(Polyline({at(from), at(from + 0.12)}));
            }
        Strokes(c, jets, {{6, "#3a9ae0b0"}, {3, "#e4faff"}});
    });
}

static void Flood(double time, double height, Picture& picture) {
    // The foot of each wave moves out and its length shrinks by as much, so the tip stays at the
    // reach: halfway through, 55 + 161 = 216. The height sinks to 15 percent. The hit box ends at
    // 0.55 and is 100 high whatever the wave's height.
    const double out = std::min(1.0, 0.84 + time * 0.6), high = height * (1 - time * time * 0.85);
    for (double side : {-1.0, 1.0})
        picture.Add(
            Breaker({side * (20 + 70 * time), 6}, side * (FLOOD_REACH * out - 20 - 70 * time), high, time));
    picture.Add(Drops({0, -120}, FLOOD_REACH, 170, 10, time));
    if (time < 0.55) picture.AddBox("C_HIT", {-FLOOD_REACH + 28, -100, FLOOD_REACH - 28, 0});
}

// The props are asked for one by one, so several effects can show together. Funnel steam and rain
// follow the tub's bone; the bubbles, waves and rainbow stand at fixed places around the origin.
static void AddWater(const Moment& moment, const Tub& tub, Picture& picture) {
    const Bone& head = moment.bones.head;
    const Point funnel = tub.bone.At(FUNNEL_MOUTH), middle{0, -150};
    if (moment.Has("simmers")) {
        picture.AddBehind(Steam(funnel, {-14, -66}, 14, Beat(moment, 8)));
        picture.Add(RisingBubbles({70, -250, 130, -130}, 2, Beat(moment, 8)));
    }
    if (moment.Has("toots")) picture.AddBehind(Steam(funnel, {-40, -84}, 25, Beat(moment, 3)));
    if (moment.Has("boils"))
        for (double side : {-1.0, 1.0})
            picture.AddBehind(Steam(head.At(side, -0.2), {side * 70, -50}, 21, Beat(moment, 2)));
    if (moment.Has("bow_wave")) {
        picture.AddBehind({Foam({-190, -10}, {-100, -12}, 15, Beat(moment, 3))});
        picture.Add(Breaker({40, 6}, 132, 92 + 8 * std::sin(Beat(moment, 3) * TURN), Beat(moment, 3)));
        picture.AddBox("C_HIT", {30, -90, 150, 0});
    }
    if (moment.Has("slops")) picture.Add(Drops({0, -120}, 170, 110, 8, Share(moment, "slops")));
    if (moment.Has("flood")) Flood(Share(moment, "flood"), 140, picture);
    if (moment.Has("geyser")) Flood(Share(moment, "geyser"), 220, picture);
    if (moment.Has("rain")) picture.Add({Rain(tub.bone.At(SHOWER_HEAD), Beat(moment, 3))});
    if (moment.Has("rainbow")) picture.AddBehind({Rainbow({0, -130}, 180, 1)});
    if (moment.Has("rainbow_grows"))
        picture.AddBehind({Rainbow({0, -130}, 180, 0.25 + 0.5 * Share(moment, "rainbow_grows"))});
    if (moment.Has("bubble")) picture.Add({GreatBubble(middle, 184, Beat(moment, 6))});
    if (moment.Has("bubble_grows"))
        picture.Add({GreatBubble(middle, 90 + 75 * Share(moment, "bubble_grows"), 0)});
}

// ---- All of him

static void Dress(const Moment& moment, Picture& picture) {
    // The near arm is taken to be the last run of parts, beginning two before the fist. A rig that
    // orders its parts otherwise needs another number here.
    constexpr int ARM_AND_CUFF = 2;
    // Comes before anything is added, so only his own body reddens, not the goggles or the tub.
    // The bare toes are mixed from this colour afterwards.
    if (moment.Has("red"))
        for (Part& part : picture.parts)
            if (part.solid) part.color = Mix(part.color, ALARM, 0.6);
    // The result of the search is used as it is, so the rig must supply parts boxed "footF" and
    // "footB".
    for (auto [side, box] : {std::pair{rig::NEAR, "footF"}, {rig::FAR, "footB"}})
        TakeBootOff(*std::ranges::find(picture.parts, box, &Part::box), moment.bones.foot[side]);
    const auto firstOfArm = std::ranges::find(picture.parts, "fistF", &Part::box) - ARM_AND_CUFF;
    // Copied out before the erase, which would leave the iterator pointing at nothing. Held back
    // like this, the arm can go on top of what he wears, and before or after the tub's front.
    Picture nearArm{{firstOfArm, picture.parts.end()}, {}, {}};
    picture.parts.erase(firstOfArm, picture.parts.end());
    picture.Add(OnHisHead(moment));
    if (moment.clip.empty()) return;  // a portrait

    const Tub tub = TubOf(moment);
    // Each call goes behind all that is there, so brush and barrels must come before the tub's
    // back to lie in front of it.
    if (moment.Has("brush")) picture.AddBehind(Brush(moment.bones.hand[rig::NEAR]));
    HandOutBarrels(moment, picture);
    picture.AddBehind(tub.BehindHim());
    // With "dips" the arm goes in first and the hull hides it; otherwise it lies over the rim.
    if (moment.Has("dips")) picture.Add(nearArm.parts);
    picture.Add(tub.BeforeHim());
    if (!moment.Has("dips")) picture.Add(nearArm.parts);
    AddWater(moment, tub, picture);
    if (const double flight = Share(moment, "tin"); moment.Has("tin") && flight < 1)
        picture.Add({Tin({{150 + 150 * flight, -170 + 330 * flight * flight}, 300 * flight})});
    if (moment.Has("open")) picture.Add({HitMeSign({moment.bones.head.x + 80, -290}, moment.step)});

    // A drawing that the rig gives no body box keeps none. Elsewhere one box as wide as the tub
    // replaces the rig's; its top follows his head, so it shrinks as he sinks.
    if (std::ranges::count(picture.boxes, "C_BODY", &SheetBox::name) == 0) return;
    picture.RemoveBoxes("C_BODY");
    picture.AddBox("C_BODY", {-116, moment.bones.head.y - 44, 116, tub.bone.y - 20});
}

static void Draw(BossSheet& sheet) {
    using enum SheetClip::Wrap;
    const Look captain("content/bosses/hardokko/captain.json", Dress);
    // Must come first: the joins below take these clips by name. A name that is repeated plays
    // again, which is how a short clip is held longer.
    sheet.AddClips(captain);
    SheetClip& walk = sheet.Join("walk", LoopSection, {"cast_off", "full_steam"});
    // Steps count from 0, so the length of "cast_off" is the index of the first step of
    // "full_steam": he casts off once and only steams on in the loop.
    walk.loopStart = int(sheet.Clip("cast_off").steps.size());
    sheet.Join("throw_first", Once, {"throw_two", "laugh", "laugh", "laugh"});
    sheet.Join("boil_over", Once, {"wake", "seethe", "seethe", "seethe", "seethe", "seethe", "erupt"});
    sheet.Join("death", Once, {"last_blow", "rattle", "rattle", "rattle", "sink"});
    sheet.Join("bath_preparation", Once, {"soap_up", "scrub", "scrub", "scrub", "scrub"});
    sheet.Join("bath_rainbow", Once, {"shower_on", "shower", "shower", "shower_off"});
    sheet.Join("bath_full", Once, {"bubble_up", "float", "float", "float", "bubble_off"});
    sheet.Join("HardOkkoIntro02_BanhoAction", Once, {"sing", "sing", "notice"});
    sheet.Join("HardOkkoIntro03_IdleFinal", Loop, {"idle"});
    sheet.AddPortraits("hardokko", LAVENDER, captain, "guard");
    AddBarrelClips(sheet);
    AddEffects(sheet);
}

}  // namespace bosses::suds

Job bosses::SudsJob() { return BossJob("hardokko", suds::Draw); }
