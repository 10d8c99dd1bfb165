// Gumbo: a barrel of a man in oilskin waders. The rod on his back dangles the orb before his nose.
#include "bake/bosses/tatalmiro/Gumbo.h"

#include <cmath>

#include "bake/bosses/tatalmiro/Grove.h"
#include "bake/bosses/tatalmiro/Tackle.h"
#include "bake/draw/Motion.h"

namespace bosses {

using namespace tackle;

static const Point POND{-450, -245};  // where his line goes out of sight
static const double TROUT = 50, CATFISH = 132;

static Point Fist(const Moment& moment, rig::Side side) { return moment.bones.hand[side].At(0.7, 0); }
static double Flap(int step) { return std::array{0.0, 1.0, 0.0, -1.0}[size_t(step % 4)]; }

// ---- What he wears

void PutOnFishingHat(const Moment& moment, Picture& picture) {
    std::vector<Part>& parts = picture.parts;
    const auto skull =
        std::find_if(parts.rbegin(), parts.rend(), [](const Part& part) { return part.box == "body"; });
    const auto face =
        std::find_if(skull.base(), parts.end(), [](const Part& part) { return bool(part.paint); });
    const std::vector<Part> hat = Hat(moment.bones.head);
    parts.insert(face + 1, hat.begin(), hat.end());
}

static void PlaceHat(const Moment& moment, Picture& picture) {
    const Bone& head = moment.bones.head;
    const Bone lawn({128, 18}, 4, head.unitX);
    if (moment.Has("hat_off")) {
        const double share = 0.2 + 0.8 * moment.props.at("hat_off");
        const Point at = Between({20, -250}, {lawn.x, lawn.y}, share);
        picture.Add(Hat(Bone({at.x, at.y - 620 * share * (1 - share)}, share * 364, head.unitX)));
    } else if (moment.Has("hat_down")) {
        picture.Add(Hat(lawn));
    } else if (moment.Has("hat_held")) {
        picture.Add(
            Hat(Bone({Fist(moment, rig::FAR).x - 20, Fist(moment, rig::FAR).y + 20}, -10, head.unitX)));
    } else {
        PutOnFishingHat(moment, picture);
    }
}

// The checks of his shirt go on down the sleeves.
static void CheckSleeves(const Moment& moment, Picture& picture) {
    for (Part& part : picture.parts) {
        if (part.paths.size() != 2 || part.details.size() != 1 || !part.box.empty()) continue;
        const rig::Limb& arm = moment.bones.arm[part.dim < 1 ? rig::FAR : rig::NEAR];
        const double turn = Degrees(std::atan2(arm.bend.y - arm.root.y, arm.bend.x - arm.root.x));
        const double length = Distance(arm.root, arm.bend);
        const Bone sleeve(arm.root, turn);
        auto stripe = [&](double left, double top, double right, double bottom) {
            part.details.push_back(
                {Slab(sleeve, left, top, right, bottom), moment.character.Paint("check"), 0});
        };
        for (double along : {-14.0, 16.0, 46.0}) stripe(along, -33, along + 12, 33);
        for (double across : {-21.0, 9.0}) stripe(-40, across, length + 18, across + 12);
    }
}

// ---- His rod

static void Dangle(Point tip, double swing, double glow, Picture& picture) {
    const Point bait{tip.x + swing, std::min(tip.y + 40, -14.0)};
    picture.Add({Line(tip, bait, 0), Bait(bait, glow)});
}

static void CarryRod(const Moment& moment, Picture& picture) {
    const Bone& torso = moment.bones.torso;
    const double sway = std::round((moment.pose.squash - 1) * 60 + moment.pose.head * 0.3);
    const Rod rod{torso.At(-0.92, -0.3), torso.turn * 0.6 - 7, 410, 150 - sway - std::max(0.0, torso.turn)};
    picture.AddBehind(rod.Parts());
    Dangle(rod.Tip(), sway, 1, picture);
}

static void HoldRod(const Moment& moment, Picture& picture) {
    auto share = [&](const char* prop) { return moment.props.at(prop); };
    const bool isSnagged = moment.Has("snag");
    const double angle = moment.pose.weapon;
    const double bend = isSnagged                                   ? -128 + Flap(moment.step) * 7
                        : moment.Has("bite") || moment.Has("heave") ? -70
                        : moment.Has("cast")                        ? -24
                        : moment.Has("slam")                        ? 10
                                                                    : 34;
    const Rod rod{Bone(Fist(moment, rig::NEAR), angle).At(0, 44), angle, 270, bend};
    const std::vector<Part> parts = rod.Parts();
    picture.parts.insert(std::ranges::find(picture.parts, "fistF", &Part::box), parts.begin(), parts.end());

    const Point tip = rod.Tip();
    if (moment.Has("cast")) {
        const Point bait = Between(tip, POND, 0.4 + 0.6 * share("cast"));
        picture.AddBehind({Line(tip, bait, -14), Bait(bait, 0)});
    } else if (isSnagged) {
        picture.AddBehind({Line(tip, POND, 0), Drops(POND, 56, moment.step % 4 / 3.0)});
    } else if (moment.Has("bite")) {
        const Point mouth = Between(POND, tip, 0.1 + 0.6 * share("bite"));
        const Bone fish(mouth, -30, TROUT * (0.45 + 0.55 * share("bite")));
        picture.AddBehind(Trout(Bone(fish.At(-1, 0), fish.turn, fish.unitX), Flap(moment.step)));
        picture.AddBehind({Line(tip, mouth, 0), Drops(POND, 56, share("bite"))});
    } else if (moment.Has("heave")) {
        const double way = share("heave");
        const Bone fish({-400 + 470 * way * way, -260 - 170 * std::sin(way * 1.9)}, -50 + 70 * way,
                        CATFISH * (0.5 + 0.5 * way));
        picture.AddBehind(Catfish(fish, Flap(moment.step)));
        picture.AddBehind({Line(tip, fish.At(1, 0), 0)});
    } else if (moment.Has("slam")) {
        const double way = share("slam");
        const Bone fish({318, -50}, 0, CATFISH, CATFISH * (way == 0 ? 0.8 : 1));
        picture.Add(Catfish(fish, way == 0 ? 0 : 0.5 + Flap(moment.step) / 2));
        picture.Add({Drops({318, -40}, 170, way)});
        if (way < 0.3) picture.AddBox("C_HIT", {0, -210, 440, 0});
    } else {
        Dangle(tip, 0, 1, picture);
    }
    if (moment.Has("escape")) {
        const double way = 0.25 + 0.75 * share("escape");
        picture.AddBehind(Catfish(Bone({318 + 70 * way, -50 - 520 * way + 320 * way * way}, -70 + 130 * way,
                                       CATFISH * (1.05 - way * 0.9)),
                                  Flap(moment.step)));
    }
    if (moment.Has("release")) picture.AddPoint("P_BULLET", {170, -170});
}

// ---- What shows the state he is in

static Part Thump(Point at) {
    return {.paths = {Star(at.x, at.y, 44, 8, 0.2, 0.55)},
            .color = "#fff6e4",
            .details = {{Star(at.x, at.y, 24, 8, 0.2, 0.55), "#ff8a3a", 0}},
            .depth = 0};
}

// He is stuck in it up to the belly.
static void SinkIntoLawn(Picture& picture) {
    constexpr double DEPTH = 56;
    const Extent reach = ExtentOfAll(picture.parts);
    picture.parts = {Painted(reach, [parts = picture.parts](cairo_t* c) {
        const Saved saved(c);
        Trace(c, Box(-500, -600, 1000, 604));
        cairo_clip(c);
        cairo_translate(c, 0, DEPTH);
        DrawParts(c, parts);
    })};
    picture.Add(Clods(128));
}

static Part Whirl(double turn, bool isInFront) {
    return Painted({-215, -250, 215, 10}, [=](cairo_t* c) {
        for (int ring = 0; ring < 3; ++ring) {
            const double radius = 205 - ring * 42, height = -190 + ring * 76;
            for (int i = 0; i < 24; ++i) {
                auto at = [&](int piece) {
                    const double angle = (turn + ring * 0.37 - piece / 36.0) * TURN;
                    return Point{std::cos(angle) * radius, height + std::sin(angle) * radius * 0.2};
                };
                if ((at(i).y > height) == isInFront)
                    Strokes(c, {Polyline({at(i), at(i + 1)})},
                            {{15 - i * 0.56, i < 8 ? "#fffbe8" : "#bfefff"}});
            }
        }
    });
}

static void Twirl(const Moment& moment, Picture& picture) {
    const double turn = moment.step % 6 / 6.0,
                 width = std::array{1.0, 0.84, -0.84, -1.0, -0.84, 0.84}[size_t(moment.step % 6)];
    const Part figure = Placed(picture.parts, {}, {width, 1});
    picture.parts = {Whirl(turn, false), figure, Whirl(turn, true)};
    picture.AddBox("C_HIT", {-185, -230, 185, -10});
}

// Flat on his back he has let go of the orb, and a trout gets out of his waders.
static void LeaveBeaten(const Moment& moment, Picture& picture) {
    picture.AddBehind(Rod{{40, -12}, -84, 330, -10}.Parts());
    const double way = moment.props.at("beaten"), leap = std::min(1.0, way * 1.6);
    picture.Add(Trout(
        Bone({-20 + 190 * leap, -170 + 156 * leap - 620 * leap * (1 - leap)}, -80 + 440 * leap, TROUT * 0.8),
        way < 1 ? Flap(moment.step) : 0.3));
}

static void Dress(const Moment& moment, Picture& picture) {
    const Bone& head = moment.bones.head;
    CheckSleeves(moment, picture);
    PlaceHat(moment, picture);
    if (moment.clip.empty()) return;

    if (moment.Has("rod"))
        HoldRod(moment, picture);
    else if (moment.Has("beaten"))
        LeaveBeaten(moment, picture);
    else
        CarryRod(moment, picture);
    if (moment.Has("smack")) {
        picture.Add({Thump(head.At(0, -1))});
        picture.Add(Trout(Bone(head.At(0, -1.3), 16, TROUT), -1, /*isDazed=*/true));
    }
    if (moment.Has("drop")) picture.AddPoint("P_BULLET", head.At(0.4, -1.3));
    if (moment.Has("thump_near")) picture.Add({Thump(moment.bones.hand[rig::NEAR].At(2, 0))});
    if (moment.Has("thump_far")) picture.Add({Thump(moment.bones.hand[rig::FAR].At(2, 0))});
    if (moment.Has("sweat")) picture.Add({Drops(head.At(0, -0.3), 128, moment.step % 4 / 3.0)});
    if (moment.Has("open")) picture.Add({HitMeSign({head.x, head.y - 94}, moment.step)});
    if (moment.Has("crash")) picture.AddBox("C_HIT", {-150, -200, 150, 0});
    if (moment.Has("sunk")) SinkIntoLawn(picture);
    if (moment.Has("twirl")) Twirl(moment, picture);
}

// ---- The sheet

static void AddFish(BossSheet& sheet) {
    using enum SheetClip::Wrap;
    sheet.AddClip("fish_flies", 16, Loop, 4, [](double time) {
        Picture picture{Trout(Bone({0, -16}, 0, TROUT), Flap(int(time * 4))), {}, {}};
        picture.AddBehind({Drops({-46, -16}, 40, time)});
        picture.AddBox("C_HIT", {-36, -36, 48, 6});
        return picture;
    });
    sheet.AddClip("fish_tumbles", 16, Loop, 6, [](double time) {
        return Picture{Trout(Bone({0, -16}, time * 360, TROUT), -0.6, /*isDazed=*/true), {}, {}};
    });
    sheet.AddClip("fish_flops", 12, Loop, 6, [](double time) {
        const double hop = std::max(0.0, std::sin(time * 1.5 * PI));
        return Picture{
            Trout(Bone({0, -16 - 20 * hop}, -14 * hop, TROUT), 0.9 - 1.7 * hop, /*isDazed=*/true), {}, {}};
    });
}

static void DrawGumbo(BossSheet& sheet) {
    const Look gumbo("content/bosses/tatalmiro/gumbo.json", Dress);
    sheet.AddClips(gumbo);
    sheet.Join("throw", SheetClip::Wrap::Once, {"cast", "reel_in", "stow"});
    sheet.Join("throw_snag", SheetClip::Wrap::Once,
               {"cast", "snag", "tug", "tug", "tug", "tug", "tug", "tug", "heave", "stow"});
    sheet.Join("dead", SheetClip::Wrap::Once, {"keel_over", "felled"});
    sheet.Join("dead_with_hat", SheetClip::Wrap::Once, {"stagger", "felled"});
    sheet.AddPortraits("tatalmiro", "#4ac88a", gumbo, "portrait");
    AddFish(sheet);
    AddGrove(sheet);
}

Job GumboJob() { return BossJob("tatalmiro", DrawGumbo); }

}  // namespace bosses
