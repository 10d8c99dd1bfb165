// What the elements make of a fighter. It keeps its shape and its face: they only tint and surround it.
#include <algorithm>
#include <cmath>
#include <list>

#include "bake/Jobs.h"
#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/effects/Marks.h"
#include "bake/rig/BonusLooks.h"
#include "bake/rig/Figure.h"
#include "bake/sheet/PictureSheet.h"

// Shared by the hit, stun and launched pictures, which all draw the same whole figure. The shards
// and the whirl have no body in them and pass smaller numbers.
static const int ROOM = 280;

// The two ends of a ramp: the darkest colours of a fighter land on dark, the brightest on light.
struct Tint {
    Color dark, light;
};

// Holds one fighter and its moves, so that a frame can ask for it in a pose and a tint. In() is
// const but still adds to painted_; BakeElements makes a Victim for each job, so jobs do not share
// that list.
class Victim {
public:
    explicit Victim(const rig::Character& character)
        : character_(character), moves_(rig::LoadMoves(character_)) {}

    // Each of its colours becomes the tint of the same brightness.
    std::vector<Part> In(const Tint& tint, const std::string& pose, const std::string& mood = "shock") const {
        // A fresh copy for each call, kept as long as the Victim lives. The list matters: growing
        // it leaves earlier copies where they are, while a vector could move them away from under
        // parts still waiting to be drawn.
        rig::Character& painted = painted_.emplace_back(character_);
        // The weights add up to 1.2, which lifts the whole figure towards light: a grey of 0.5
        // lands at 0.6 of the way, and greys above about 0.83 are held at 1.
        for (auto& [name, color] : painted.colors)
            color =
                Mix(tint.dark, tint.light, std::min(1.0, 0.35 * color.r + 0.7 * color.g + 0.15 * color.b));
        // Plain white under any tint, so that the look of the eyes stays readable.
        painted.eyes.white = "#ffffff";
        return rig::Build(painted, rig::Stand(painted, moves_.PoseNamed(pose)),
                          {&moves_.faces.at(mood), "", {}});
    }

    // In() changes nothing but colours, so joints taken from the untinted fighter fit the parts it
    // returns for the same pose.
    rig::Skeleton Bones(const std::string& pose) const {
        return rig::MakeSkeleton(character_, rig::Stand(character_, moves_.PoseNamed(pose)));
    }

private:
    // Must stay declared before moves_: members are initialised in this order, and the moves are
    // loaded from this copy.
    rig::Character character_;
    rig::Moves moves_;
    mutable std::list<rig::Character> painted_;  // a drawn face refers to whose it is
};

// Measures the solid parts alone, so that the others widen neither the hit box nor the ice and
// sparks fitted around the body. Without a solid part the result is a fresh Extent.
static Extent Reach(const std::vector<Part>& parts) {
    Extent all;
    for (const Part& part : parts)
        if (part.solid) all.Add(ExtentOf(part.paths));
    return all;
}

// Shapes alone count here, so an empty tint will do. The pose does not depend on time, and one box
// serves a whole loop.
static std::vector<SheetBox> BodyBox(const Victim& victim, const std::string& pose) {
    return {BoxOf("C_BODY", Reach(victim.In({}, pose)))};
}

using DrawStruck = std::function<void(Canvas& canvas, const std::string& pose, double time)>;

// It leaves the ground feet last.
static void AddTakeOff(PictureSheet& sheet, SheetClip& flight, const Victim& victim, const DrawStruck& draw) {
    const int frame = sheet.Add(
        flight.name + "_launched", {ROOM}, [&](Canvas& c) { draw(c, "launched", 0); },
        BodyBox(victim, "launched"));
    // Put in front, it moves what was step 0 to step 1. With loopStart at 1 the launched frame
    // shows once, and the flight then repeats without it.
    flight.steps.insert(flight.steps.begin(), {frame, {}, 0, 0});
    flight.wrap = SheetClip::Wrap::LoopSection;
    flight.loopStart = 1;
}

// For a blow that leaves it standing, and for one that sends it flying.
static void AddHitAndStun(PictureSheet& sheet, const Victim& victim, const std::string& name, float speed,
                          int frames, const DrawStruck& draw) {
    // The pose is captured under its own name because, before C++20, a lambda cannot capture a
    // structured binding directly.
    for (auto [ending, pose] : {std::pair("_Hit", "hurt_head"), {"_Stun", "blown"}})
        sheet.AddLoop(
            name + ending, speed, frames, {ROOM}, [&, pose = pose](Canvas& c, double t) { draw(c, pose, t); },
            BodyBox(victim, pose));
    // Only after the loop, since the _Stun clip has to exist before it can be looked up by name.
    AddTakeOff(sheet, sheet.Clip(name + "_Stun"), victim, draw);
}

// The ink line of 7 under the coloured one of 3.6 leaves a rim of 1.7 on both sides. The dice come
// by reference, so that successive bolts roll on and differ.
static void Zigzag(cairo_t* c, Point from, Point to, double wide, Dice& dice, const Color& color) {
    Strokes(c, {Jagged(from, to, wide, /*bends=*/3, dice)}, {{7, INK}, {3.6, color}});
}

// Everything hangs on the joints of the skeleton, in the units of torso, head and hands, and so
// leans and bends with the pose. Up is negative: the spine runs from 0 to -0.95.
static void Bonework(cairo_t* c, const rig::Skeleton& s) {
    std::vector<Path> bones;
    for (const rig::Limb* limb : {&s.arm[0], &s.arm[1], &s.leg[0], &s.leg[1]})
        bones.push_back(Polyline({limb->root, limb->bend, limb->tip}));
    bones.push_back(Polyline({s.torso.At(0, 0), s.torso.At(0, -0.95)}));
    for (double y : {-0.75, -0.55, -0.35})
        bones.push_back(Polyline({s.torso.At(-0.6, y), s.torso.At(0.6, y)}));
    Strokes(c, bones, {{6, "#fffbe0"}});
    Flat(c,
         Blob({{-0.7, 0.1},
               {-0.6, -0.6},
               {0.05, -0.85},
               {0.65, -0.6},
               {0.75, 0.1},
               {0.45, 0.4},
               {0.4, 0.75},
               {-0.15, 0.75},
               {-0.25, 0.4}},
              s.head),
         "#fffbe0", 2);
    // After the skull, which would cover them. They sit around x = 0.31 rather than 0, because the
    // face is turned to the right.
    for (double x : {0.1, 0.52}) Flat(c, Oval(s.head.At(x, -0.08).x, s.head.At(x, -0.08).y, 5.4, 6.4), INK);
    for (const Bone* end : {&s.hand[0], &s.hand[1]})
        Flat(c, Oval(end->At(0.7, 0).x, end->At(0.7, 0).y, 7), "#fffbe0");
}

static void AddShock(PictureSheet& sheet, const Victim& victim) {
    AddHitAndStun(sheet, victim, "Shock", 20, 4, [&](Canvas& c, const std::string& pose, double t) {
        // The seed comes from the time alone, 53 at t = 0.5 for instance: the sparks change from
        // frame to frame, yet a new bake gives the same pictures.
        Dice dice(unsigned(t * 100) + 3);
        const std::vector<Part> parts = victim.In({"#b0701a", "#fffa9a"}, pose);
        const Extent all = Reach(parts);
        for (int i = 0; i < 6; ++i) {
            // An ellipse around the middle of the body, 30 wider than its box on all sides. At()
            // with a cosine and a sine gives a point on its rim; half of that is a start inside,
            // which the body drawn later can cover.
            const Bone way({(all.left + all.right) / 2, (all.top + all.bottom) / 2}, 0, all.Width() / 2 + 30,
                           all.Height() / 2 + 30);
            // Six steps of 1.05 make about one full turn, and the dice shift a spark by up to one
            // radian.
            const double a = i * 1.05 + dice.Between(0, 1);
            Zigzag(c, way.At(0.5 * std::cos(a), 0.5 * std::sin(a)),
                   way.At(std::cos(a + 0.3), std::sin(a + 0.3)), 9, dice, "#fffbe0");
        }
        // Comparing exactly works because four frames split the loop into quarters. With an odd
        // number of frames none would land on 0.5 and the bones would not show.
        const bool seenThrough = t == 0.5;
        if (!seenThrough) return rig::DrawFigure(c, parts);
        // First all outlines, then all fills: the fills hide the lines where parts overlap, and a
        // single glowing rim remains around one dark shape. The bones come last, on top of it.
        std::vector<Path> outline;
        for (const Part& part : parts) outline.insert(outline.end(), part.paths.begin(), part.paths.end());
        Strokes(c, outline, {{16, INK}, {11, "#ffe84a"}});
        for (const Path& path : outline) Flat(c, path, "#1a1440");
        Bonework(c, victim.Bones(pose));
    });
}

// The beat runs from -1 to 1 and makes the flame taller as its tip sways right: at size 88 it is
// about 69 high at -1 and 107 at 1. Both layers stand on the same foot, the inner one at 0.62 of
// the size.
static void Tongue(cairo_t* c, Point foot, double size, double beat) {
    for (auto [share, color] : {std::pair(1.0, "#f0502e"), {0.62, "#ffd84a"}})
        Flat(c,
             Blob({{-0.34, -0.1},
                   {-0.24, -0.45},
                   {0.14 + beat * 0.14, -1, true},
                   {0.28, -0.42},
                   {0.34, -0.1},
                   {0, 0.12}},
                  Bone(foot, 0, size * share, size * share * (1 + 0.22 * beat))),
             color, share == 1 ? 3 : 0);
}

// It glows like an ember, and flames lick up behind it.
static void AddBurn(PictureSheet& sheet, const Victim& victim) {
    AddHitAndStun(sheet, victim, "Burn", 16, 4, [&](Canvas& c, const std::string& pose, double t) {
        const rig::Skeleton s = victim.Bones(pose);
        // Sets both the delay and the size of a flame: the first is 88 tall, and the sixth, with
        // late at 10.5, is 56.5. They are drawn before the figure and so stay behind it.
        double late = 0;
        for (Point foot : {s.head.At(-0.5, -0.4), s.torso.At(0.5, -0.7), s.torso.At(0.5, -0.1),
                           s.leg[rig::FAR].bend, s.arm[rig::FAR].tip, s.leg[rig::FAR].tip}) {
            Tongue(c, foot, 88 - late * 3, std::sin(t * TURN + late));
            late += 2.1;
        }
        rig::DrawFigure(c, victim.In({"#a0281c", "#ffc478"}, pose));
        // Two small flames in front, so that the body stands within the fire. Their x puts them
        // out of step with each other.
        for (Point foot : {s.leg[rig::NEAR].tip, s.pelvis.At(0, 0.2)})
            Tongue(c, foot, 28, std::sin(t * TURN + foot.x));
    });
}

// Bandages: bands around every part.
static void AddMummy(PictureSheet& sheet, const Victim& victim) {
    AddHitAndStun(sheet, victim, "Mumified", 12, 3, [&](Canvas& c, const std::string& pose, double t) {
        std::vector<Part> parts = victim.In({"#b89462", "#fff4d8"}, pose);
        for (Part& part : parts) {
            Extent all = ExtentOf(part.paths);
            // A band drops by 0.3 of the width from left to right, so the first starts that much
            // above the top: on a part 40 wide it begins 12 higher at the left and meets the top
            // edge at the right. Starting at the top would leave that corner bare.
            for (double y = all.top - all.Width() * 0.3; y < all.bottom + 10; y += 11)
                part.details.push_back({Polygon({{all.left - 4, y},
                                                 {all.right + 4, y + all.Width() * 0.3},
                                                 {all.right + 4, y + all.Width() * 0.3 + 1.6},
                                                 {all.left - 4, y + 1.6}}),
                                        "#a88660", 0});
        }
        const rig::Skeleton s = victim.Bones(pose);
        // Loose ends, drawn before the figure so that their roots are tucked under it. The middle
        // and the tip swing opposite ways, which makes the strip whip.
        for (Point end : {s.arm[rig::FAR].bend, s.leg[rig::FAR].bend}) {
            const double swing = std::sin(t * TURN + end.y) * 9;
            Strokes(c, {Curve(end, {end.x + 26, end.y - 34 + swing}, {end.x + 60, end.y - 22 - swing})},
                    {{13, INK}, {7.5, "#f0e2c0"}});
        }
        rig::DrawFigure(c, parts);
    });
}

// The margin is 10 at the sides and the top but 4 below, near the ground. The corners are set in
// from the sides by fixed amounts, so the body must be wider than 66, or the top edge would fold
// back over itself.
static Path IceBlock(const Extent& all) {
    const double l = all.left - 10, r = all.right + 10, t = all.top - 10, b = all.bottom + 4;
    return Polygon({{l + 14, t + 4},
                    {l + 50, t - 8},
                    {r - 36, t},
                    {r, t + 36},
                    {r + 6, b - 34},
                    {r - 8, b},
                    {l + 24, b},
                    {l - 7, b - 44},
                    {l, t + 32}});
}

static void AddIce(PictureSheet& sheet, const Victim& victim) {
    AddHitAndStun(sheet, victim, "Ice", 8, 2, [&](Canvas& c, const std::string& pose, double t) {
        const std::vector<Part> parts = victim.In({"#2a62b8", "#e0f8ff"}, pose);
        const Extent all = Reach(parts);
        const Path block = IceBlock(all);
        // The back of the block goes behind the fighter and the shine further down goes over it,
        // which puts the body inside the ice.
        Flat(c, block, Color("#9ae4ff").Alpha(0.4));
        Strokes(c, {block}, {{6, INK}, {3, "#e8fbff"}});
        rig::DrawFigure(c, parts);
        // The stripe is longer than the block is high; the clip cuts it off at the edges.
        Clipped(c, block, [&] {
            const double x = all.right + t * 8;
            Strokes(c, {Polyline({{x + 10, all.top}, {x - 50, all.bottom + 10}})},
                    {{16, Color(1, 1, 1, 0.4)}});
        });
        // With two frames the glint jumps from the right edge to the left and back.
        Flat(c, Star(t == 0 ? all.right : all.left, all.top + 28, 18, 4, 0, 0.25), "#ffffff", 2);
    });
}

static void AddStone(PictureSheet& sheet, const Victim& victim) {
    auto draw = [&](Canvas& c, const std::string& pose, double) {
        std::vector<Part> parts = victim.In({"#6a6480", "#dcd8e6"}, pose);
        // The same seed for both poses, so that a crack keeps its place on a part between take-off
        // and flight, as long as the parts come in the same order.
        Dice dice(5);
        for (Part& part : parts) {
            // Parts that bring their own paint get no crack, and they use up no rolls either.
            if (part.paint) continue;
            const Extent all = ExtentOf(part.paths);
            const Bone at({dice.Between(all.left, all.right), dice.Between(all.top, all.bottom)}, 0);
            part.details.push_back(
                {Polygon({at.At(0, 0), at.At(9, 6), at.At(6, 12), at.At(15, 19), at.At(4, 13), at.At(6, 7)}),
                 "#4a4460", 0});
        }
        rig::DrawFigure(c, parts);
    };
    // Stone has no _Hit clip, so this does not go through AddHitAndStun. One frame is enough,
    // since the drawing ignores the time.
    SheetClip& flight = sheet.AddLoop(
        "Stone_Stun", 8, 1, {ROOM}, [&](Canvas& c, double t) { draw(c, "blown", t); },
        BodyBox(victim, "blown"));
    AddTakeOff(sheet, flight, victim, draw);
}

// Shells that burst off the body that lies on the ground.
static void AddShards(PictureSheet& sheet) {
    for (auto [name, pale, deep] :
         {std::tuple("Ice_Break", "#c8f2ff", "#6ac0f0"), {"Stone_Break", "#b8b2c8", "#7a7490"}})
        sheet.AddOnce(name, 18, 8, {220}, [&, pale = pale, deep = deep](Canvas& c, double t) {
            // Seeded anew in each frame, with the same rolls for each shard, so that a shard keeps
            // its course and only t moves it. A roll that depended on t would scatter them afresh.
            Dice dice(9);
            for (int i = 0; i < 16; ++i) {
                // Up is negative, so these angles fan out over the upper half. The size factor
                // falls from 1.1 to 0.1 and stays above zero.
                double a = -PI * dice.Between(0.04, 0.96), speed = dice.Between(60, 150),
                       size = dice.Between(8, 16) * (1.1 - t * t),
                       turn = dice.Between(0, 6) + t * dice.Between(-5, 5);
                // A throw with gravity, stopped 5 above the anchor. Straight up at speed 100, a
                // shard is at -49.5 halfway; at the end it would be at 18 and is held at -5.
                double x = dice.Between(-50, 50) + std::cos(a) * speed * t,
                       y = std::min(-5.0, -22 + std::sin(a) * speed * 1.5 * t + 190 * t * t);
                const Bone shard({x, y}, Degrees(turn), size);
                DrawPart(c, {.paths = {Blob({{-0.9, 0.5, true},
                                             {-0.3, -0.8, true},
                                             {0.7, -0.6, true},
                                             {1, 0.3, true},
                                             {0.1, 0.8, true}},
                                            shard)},
                             .color = i % 3 ? pale : deep,
                             .line = 2.4,
                             .depth = 0.7});
            }
        });
}

// It carries the body from below.
static void AddWhirl(PictureSheet& sheet) {
    sheet.AddLoop("Wind_Stun", 20, 6, {110}, [](Canvas& c, double t) {
        for (int i = 0; i < 5; ++i) {
            // The rings widen upwards, from a half width of 12 at y = 36 to 76 at y = -20. An arc
            // of 4.4 radians leaves a gap, which goes round once in a loop and shows the spin.
            const double half = 12 + i * 8 + i * i * 2, open = (t + i * 0.23) * TURN;
            const Bone ring({std::sin(t * TURN + i * 0.9) * 6, 36 - i * 14.0}, 0, half, half * 0.2);
            std::vector<Point> gust;
            for (double a = open; a < open + 4.4; a += 0.2) gust.push_back(ring.At(std::cos(a), std::sin(a)));
            Strokes(c, {Polyline(gust)}, {{6.5, "#1e6a5e"}, {3.5, "#d8fff2"}});
        }
    });
}

static void BakeElements(const std::filesystem::path& file, const std::filesystem::path& output) {
    const rig::Character character = rig::LoadCharacter(file);
    const Victim victim(character);
    PictureSheet sheet;
    // Clips for the fighter first, then those that need no fighter. All must be in before Pack,
    // and the bonus looks work on the packed sheet, before it is written.
    for (auto add : {AddShock, AddBurn, AddMummy, AddIce, AddStone}) add(sheet, victim);
    for (auto add : {AddShards, AddWhirl, AddBlowsOutOfTheDark}) add(sheet);
    Sheet packed = sheet.Pack(PictureSheet::Format::Indexed);
    rig::AddBonusLooks(packed, character.role == "player", /*keepsColor=*/true);
    WriteSheet(output, packed);
}

std::vector<Job> ElementJobs() {
    std::vector<Job> jobs;
    for (const std::filesystem::path& file : rig::CastFiles()) {
        // One job for each cast file, named by its stem, so two files with the same stem would
        // share an output. The middle list names what the sheet is made from. The path is captured
        // by copy, because the loop variable is gone when the job runs.
        jobs.push_back({"elements/" + file.stem().string() + ".sheet",
                        {file.string(), "content/poses", "bake/effects/Elements.cpp"},
                        [file](const std::filesystem::path& output) { BakeElements(file, output); }});
    }
    return jobs;
}
