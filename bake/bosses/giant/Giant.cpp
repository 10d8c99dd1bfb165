// The giant's sheets: one for each part that moves by itself, all with the same clips. Few pictures serve
// many steps, for the game moves and turns the parts as the points of his chest's frames say.
#include "bake/bosses/giant/Giant.h"

#include <cmath>

#include "bake/bosses/giant/Body.h"
#include "bake/bosses/giant/Choreography.h"
#include "bake/bosses/giant/Colors.h"
#include "bake/bosses/giant/Head.h"
#include "bake/bosses/giant/HiredHand.h"
#include "bake/bosses/giant/Light.h"
#include "bake/draw/Paint.h"

namespace bosses::giant {

using Boxes = std::vector<SheetBox>;

// Without a size it is a mere point.
static SheetBox Mark(const char* name, double x, double y, double width = 0, double height = 0,
                     double turn = 0) {
    return {name, float(x), float(y), float(width), float(height), float(turn)};
}

// `show` gives a step's frame and commands; `before` is missing at a clip's start.
static void AddDances(BossSheet& sheet,
                      const std::function<SheetClip::Step(const Step& step, const Step* before,
                                                          const std::string& name)>& show) {
    // Each sheet that comes through here reads the same dances, so their clips agree in name,
    // length and loop, and the parts stay in step with each other.
    for (const Dance& dance : ReadChoreography()) {
        SheetClip& clip = sheet.AddClip(dance.name, STEPS_A_SECOND, dance.wrap, 0, {});
        clip.loopStart = dance.loopStart;
        for (size_t i = 0; i < dance.steps.size(); ++i)
            clip.steps.push_back(show(dance.steps[i], i > 0 ? &dance.steps[i - 1] : nullptr,
                                      dance.name + "/" + std::to_string(i)));
    }
}

template<class Key>
static int DrawOnce(BossSheet& sheet, std::map<Key, int>& drawn, const Key& key,
                    const std::function<Picture()>& draw) {
    // The right side is worked out before the key is entered, so the names count from drawing_0.
    // The numbers belong to the map: two maps on one sheet would give the same names twice.
    if (!drawn.contains(key)) drawn[key] = sheet.AddFrame("drawing_" + std::to_string(drawn.size()), draw());
    return drawn[key];
}

static Picture Scaled(const Picture& picture, double scale, Point anchor) {
    // Puts the anchor, once scaled, at the origin: 190 at 0.55 moves the parts up by 104.5. Boxes
    // and points are dropped.
    return {{Placed(picture.parts, {-anchor.x * scale, -anchor.y * scale}, {scale, scale})}, {}, {}};
}

// ---- The chest, which places the others

static Boxes PivotsOf(const Step& step) {
    // The hands are given from the roof but hang from the chest, so its rise is taken off: a hand
    // at 40 with a rise of 30 is marked at 10. The head's place is already counted from the chest.
    Boxes pivots{Mark("P_CHEST", 0, step.rise), Mark("P_HEAD", step.headX, step.headY, 0, 0, step.headTurn),
                 Mark("P_LEFT_ARM", step.left.x, step.left.y - step.rise, 0, 0, step.left.turn),
                 Mark("P_RIGHT_ARM", step.right.x, step.right.y - step.rise, 0, 0, step.right.turn)};
    if (step.event.find("CreateEnergyBall") != std::string::npos)
        pivots.push_back(Mark("P_BULLET", CRADLE.x / UNIT, -CRADLE.y / UNIT - step.rise));
    return pivots;
}

static void DrawChest(BossSheet& sheet) {
    // Drawn once; every step reuses it under its own name with its own pivots. This sheet alone
    // passes on the events of the dance, so each is sent once and not by every part.
    const int chest = sheet.AddFrame("chest", Chest());
    AddDances(sheet, [&](const Step& step, const Step*, const std::string& name) {
        return SheetClip::Step{sheet.AddSame(name, chest, PivotsOf(step)), step.event, 0, 0};
    });
    sheet.AddFrame("small_hat", {TopHat(Bone({0, -5}, 0, 0.24), "#d8384e"), {}, {}});

    const std::map<std::string, std::string> faces{
        {"calm", "smug"}, {"ouch", "ouch"}, {"grit", "strain"}, {"ko", "ko"}};
    sheet.AddPortraits("bigboss", COAT, {0, 10}, 140,
                       [&](const std::string& face) { return Head(faces.at(face)); });
    // Where the picture of a super shows who made it, his head stands for him.
    for (const char* clip : {"victory", "run", "area_special", "special_start"})
        sheet.AddClip(clip, 7, SheetClip::Wrap::Loop, 2, [](double time) {
            return Scaled(Head(time > 0 ? "laugh" : "roar"), 0.55, {0, 190});
        });
}

// ---- Head and hands

static std::string LayerCommand(const std::string& part, bool isBefore, std::optional<bool> wasBefore) {
    // Sends a command only when the layer changes. An empty optional never equals a bool, so the
    // first step of a clip always sets the layer, whatever the clip before it left.
    return isBefore == wasBefore ? "" : part + (isBefore ? "Player" : "Background");
}

static void DrawHead(BossSheet& sheet) {
    std::map<std::string, int> drawn;
    AddDances(sheet, [&](const Step& step, const Step* before, const std::string&) {
        return SheetClip::Step{
            DrawOnce(sheet, drawn, step.face, [&] { return Head(step.face); }),
            LayerCommand("Head", step.leansOver, before ? std::optional(before->leansOver) : std::nullopt), 0,
            0};
    });
}

// Upright, around the hand as it is turned.
static SheetBox BoxAround(const char* name, const HandStep& hand, double fromCuff) {
    // The turn changes sign because y points down in drawings and up in the game. A hand turned by
    // 90 gets its length as the box's width, and the 180 across it as the height.
    const Bone turned({0, 0}, -hand.turn);
    const double reach = hand.grip.Reach();
    const Extent area = ExtentOf(Polygon(
        {turned.At(-90, fromCuff), turned.At(90, fromCuff), turned.At(90, reach), turned.At(-90, reach)}));
    return BoxOf(name, area);
}

static Boxes BoxesOf(const HandStep& hand, bool beginsKey) {
    constexpr double WALL_DEPTH = 24, WALL_BEFORE = 6;
    Boxes boxes{Mark("P_WRIST", WRIST.x / UNIT, -WRIST.y / UNIT)};
    // Away from the roof it has only its wrist, and can neither hit nor be hit.
    if (!hand.floor) return boxes;
    const SheetBox whole = BoxAround("C_BODY", hand, -110);
    // The boxes count from the hand, so the roof's depth does too.
    const double floor = *hand.floor - hand.y;
    boxes.insert(boxes.end(), {whole, Mark("EX_GROUND_REF", whole.x, floor)});
    if (hand.does.contains("rests"))
        boxes.push_back(
            Mark("EX_WALL", whole.x, floor + WALL_DEPTH / 2 - WALL_BEFORE, whole.width, WALL_DEPTH));
    // Starts 70 further from the cuff than the body's box, so the wrist does not strike.
    if (hand.does.contains("strikes")) boxes.push_back(BoxAround("C_HIT", hand, -40));
    if (hand.does.contains("catches")) boxes.push_back(Mark("C_GRAB_HAND", whole.x, 28, 56, 110));
    if (hand.does.contains("holds")) boxes.push_back(Mark("P_GRAB", -6, 3));
    if (hand.does.contains("crushes")) boxes.push_back(Mark("C_GRAB_HIT", -6, 14, 70, 70));
    // "lands" holds for every step of its key, and for later keys until one says otherwise; the
    // test keeps the smoke to a key's first step.
    if (hand.does.contains("lands") && beginsKey)
        boxes.insert(boxes.end(),
                     {Mark("P_SMOKE_FRONT", whole.x, floor), Mark("P_SMOKE_BACK", whole.x, floor)});
    return boxes;
}

static void DrawHand(BossSheet& sheet, HandStep Step::*which, const std::string& part, double thumbSide) {
    std::map<Grip, int> drawn;
    // In front unless it hides, so a hand that says nothing is drawn before the player.
    auto isBefore = [&](const Step& step) { return !(step.*which).does.contains("hides"); };
    AddDances(sheet, [&](const Step& step, const Step* before, const std::string& name) {
        const HandStep& hand = step.*which;
        // One drawing for each grip; place, turn and boxes differ by step and are not part of it.
        const int drawing = DrawOnce(sheet, drawn, hand.grip, [&] {
            Picture picture{
                Hand(hand.grip, Bone({0, 0}, 0, thumbSide, 1), SKIN, /*wearsRings=*/true), {}, {}};
            const double reach = hand.grip.Reach();
            if (hand.grip.shine > 0)
                picture.AddBehind({Painted({-150, -40, 150, reach + 50}, [=](cairo_t* c) {
                    Glow(c, 0, reach - 50, 170, 110, PINK.Alpha(0.9));
                })});
            return picture;
        });
        return SheetClip::Step{
            sheet.AddSame(name, drawing, BoxesOf(hand, step.beginsKey)),
            LayerCommand(part, isBefore(step), before ? std::optional(isBefore(*before)) : std::nullopt), 0,
            0};
    });
}

// ---- Light

static void DrawLight(BossSheet& sheet) {
    AddLights(sheet);
    std::map<std::pair<std::string, int>, int> drawn;
    AddDances(sheet, [&](const Step& step, const Step*, const std::string&) {
        const int drawings = DrawingsOfMark(step.mark), rounds = RoundsOfMark(step.mark);
        // With 6 drawings, 2 rounds and a time of 0.75 this is 9 % 6, the fourth drawing, and
        // FloorMark gets 3 / 5. There must be at least one drawing, also for a step without a
        // mark, or the remainder divides by zero.
        const int number = int(step.markTime * drawings * rounds) % drawings;
        const int frame = DrawOnce(sheet, drawn, {step.mark, number}, [&] {
            return FloorMark(step.mark, double(number) / std::max(1, drawings - 1));
        });
        return SheetClip::Step{frame, {}, 0, 0};
    });
}

// What is large and never upright.
static void DrawTurning(BossSheet& sheet) {
    sheet.DoWithoutPalette();
    AddRays(sheet);
    sheet.AddFrame("upper_arm", Boom(/*withElbow=*/false));
    sheet.AddFrame("forearm", Boom(/*withElbow=*/true));
}

static void DrawCutIn(BossSheet& sheet) {
    SheetClip& clip = sheet.AddClip("cut_in", 24, SheetClip::Wrap::Once, 0, {});
    for (const char* face : {"charged", "roar"})
        clip.steps.insert(clip.steps.end(), 7,
                          {sheet.AddFrame(face, Scaled(Head(face), 1.15, {0, -79})), {}, 0, 0});
}

}  // namespace bosses::giant

std::vector<Job> bosses::GiantJobs() {
    using namespace giant;
    // Plain function pointers, so the lambdas here cannot capture anything; side and thumb are
    // written out in each.
    const std::pair<const char*, void (*)(BossSheet&)> sheets[] = {
        {"sprites/giant", DrawChest},
        {"sprites/giant_head", DrawHead},
        {"sprites/giant_left", [](BossSheet& sheet) { DrawHand(sheet, &Step::left, "LeftHand", -1); }},
        {"sprites/giant_right", [](BossSheet& sheet) { DrawHand(sheet, &Step::right, "RightHand", 1); }},
        {"sprites/giant_light", DrawLight},
        {"sprites/giant_turning", DrawTurning},
        {"sprites/hired_hand", DrawHiredHand},
        {"cutins/giant", DrawCutIn}};
    std::vector<Job> jobs;
    for (const auto& [name, draw] : sheets) {
        jobs.push_back(BossJob("giant", draw));
        // All the jobs are made under the one name "giant", so each gets its own output here.
        jobs.back().output = std::string(name) + ".sheet";
    }
    return jobs;
}
