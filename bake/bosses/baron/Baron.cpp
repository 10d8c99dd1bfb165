// Baron Gantry, and what he takes from his table.
#include "bake/bosses/baron/Baron.h"

#include <algorithm>
#include <cmath>

#include "bake/bosses/baron/Axes.h"

namespace bosses::baron {

static const char* FIGURE = "content/characters/gantry.json";
static const Color SILVER = "#c8d4e8", BRASS = "#ffc02e", IVORY = "#fff4dc";

// ---- What he holds

static Bone GripOf(const Moment& moment, rig::Side side, double angle) {
    const Bone& hand = moment.bones.hand[side];
    // Made without the hand's scale, so that things held are measured in pixels while their place
    // in the palm, 0.75, follows the size of the hand.
    return {hand.At(0.75, 0), hand.turn + angle};
}

static void PutInHand(Picture& picture, rig::Side side, const std::vector<Part>& thing) {
    // Going in just before the fist puts the thing behind the fingers. A second thing in the same
    // hand lands between the first and the fist. Without such a fist, the search gives the end and
    // the thing goes on top of everything.
    const auto fist = std::ranges::find(picture.parts, side == rig::NEAR ? "fistF" : "fistB", &Part::box);
    picture.parts.insert(fist, thing.begin(), thing.end());
}

static std::vector<Part> Ham(const Bone& grip, bool hasMeat) {
    const Point knob = grip.At(-26, 0), end = grip.At(70, 0);
    Part bone{{Capsule(knob, end, 6, 6), Oval(knob.x - 5, knob.y, 8), Oval(knob.x + 5, knob.y, 8),
               Oval(end.x - 5, end.y, 8), Oval(end.x + 5, end.y, 8)},
              IVORY};
    if (!hasMeat) return {bone};
    // The meat follows the bone, so as to cover it. It reaches 58 + 29 = 87 along the grip and
    // hides the knobs at the far end, which show once it is eaten.
    Part meat{{Capsule(grip.At(28, 0), grip.At(58, 0), 13, 29)}, "#c8642e"};
    meat.details = {{Capsule(grip.At(50, 12), grip.At(66, 13), 3, 5), "#f4b070", 0}};
    meat.depth = 1.5;
    return {bone, meat};
}

static std::vector<Part> Bell(const Bone& grip) {
    const Point clapper = grip.At(76, 6);
    Part bell{
        {Blob({{26, -8}, {44, -18}, {62, -22}, {72, -31, true}, {72, 31, true}, {62, 22}, {44, 18}, {26, 8}},
              grip)},
        BRASS};
    Part peal = Painted(ExtentOf(Oval(clapper.x, clapper.y, 50)), [grip](cairo_t* c) {
        for (double side : {-1, 1})
            for (double out : {40, 52})
                Strokes(c,
                        {Curve(grip.At(36, side * (out - 8)), grip.At(54, side * out),
                               grip.At(72, side * (out + 2)))},
                        {{3.5, IVORY}});
    });
    peal.outline = false;
    // The clapper comes before the bell, so the bell hides what is above its rim at 72 and the
    // rest, down to 76 + 8 = 84, hangs out.
    return {peal,
            {{Capsule(grip.At(-20, 0), grip.At(30, 0), 6, 5)}, "#7a3a2e"},
            {{Oval(clapper.x, clapper.y, 8)}, SILVER},
            bell};
}

// The cover of a dish, with its knob towards the players.
static std::vector<Part> Lid(Point hand) {
    // Takes the place of the hand but not its turn, so the lid faces the same way in every pose.
    const Bone lid({hand.x + 6, hand.y + 4});
    const Point knob = lid.At(70, 0);
    Part dome{{Blob({{0, -80, true}, {40, -62}, {62, 0}, {40, 62}, {0, 80, true}}, lid)}, SILVER};
    dome.depth = 1.8;
    dome.details = {{Capsule(lid.At(26, -52), lid.At(44, -22), 3, 6), "#ffffff", 0}};
    return {
        {{Oval(knob.x, knob.y, 11)}, BRASS}, dome, {{Capsule(lid.At(0, -86), lid.At(0, 86), 7, 7)}, BRASS}};
}

static void HandOutProps(const Moment& moment, Picture& picture) {
    // The near hand's weapon has an angle of its own in the pose; the far hand's things have fixed
    // ones below.
    const Bone near = GripOf(moment, rig::NEAR, moment.pose.weapon);
    for (const auto& [name, element] : ELEMENTS)
        if (moment.Has(name)) PutInHand(picture, rig::NEAR, ThrowingAxe(element, near, moment.step));
    if (moment.Has("second_axe"))
        PutInHand(picture, rig::FAR, ThrowingAxe(Element::Ice, GripOf(moment, rig::FAR, -20), moment.step));
    if (moment.Has("great")) PutInHand(picture, rig::NEAR, GreatAxe(near));
    if (moment.Has("ham") || moment.Has("bone"))
        PutInHand(picture, rig::FAR, Ham(GripOf(moment, rig::FAR, -105), moment.Has("ham")));
    if (moment.Has("bell")) PutInHand(picture, rig::FAR, Bell(GripOf(moment, rig::FAR, 0)));
    // Added on top instead of put in the hand: the lid is held out before him and covers the fist.
    if (moment.Has("lid")) picture.Add(Lid(moment.bones.hand[rig::NEAR].At(1, 0)));
}

// ---- How he feels

static Part Drop(Point at, double radius, const Color& color) {
    Part drop{{Oval(at.x, at.y, radius)}, color};
    drop.depth = 0.4;
    return drop;
}

static void AddMoods(const Moment& moment, Picture& picture) {
    const Bone& head = moment.bones.head;
    // Whole-number division: steps 0 and 1 give 0, steps 2 and 3 give 1, so the moods pulse every
    // second step.
    const double beat = moment.step / 2 % 2;
    // A glint needs more than its prop: the prop's value must have passed 0.25. Has comes first,
    // since `at` throws for a name that is not there.
    for (const auto& [prop, side] : {std::pair{"glint_far", rig::FAR}, {"glint_near", rig::NEAR}})
        if (moment.Has(prop) && moment.props.at(prop) > 0.25) {
            const Point at = moment.bones.hand[side].At(1.6, 0.6);
            picture.Add({{{Star(at.x, at.y, 22 + 10 * beat, 4, 0.3, 0.25)}, "#fff06a"}});
        }
    for (int i = 0; i < 3; ++i) {
        // Built on the head's place alone, so the drops stay upright and keep their pixels when
        // the head tilts. The crumbs and the steam below use the head itself and move with it.
        if (moment.Has("sweat"))
            picture.Add({Drop(Bone({head.x, head.y}, -50 + 32 * i).At(66 + 14 * beat, 0), 6, "#8ad8ff")});
        // Each crumb falls for five steps and starts again. Two steps lie between neighbours: at
        // step 0 they are 0, 2 and 4 steps down.
        if (moment.Has("crumbs"))
            picture.Add(
                {Drop(head.At(1.3 + 0.3 * i, 0.8 + 0.3 * ((moment.step + 2 * i) % 5)), 4, "#e8944a")});
        if (moment.Has("steam"))
            for (double side : {-1, 1})
                picture.AddBehind({Drop(head.At(side * (1.4 + 0.22 * i), -0.9 - 0.55 * i - 0.25 * beat),
                                        9 + 4 * i, IVORY)});
    }
    if (moment.Has("open")) picture.Add({HitMeSign({head.x, head.y - 96}, moment.step)});
    if (moment.Has("arc")) {
        Part arc = Painted({-200, -440, 260, -100}, [](cairo_t* c) {
            Flat(c,
                 Blob({{-190, -340, true},
                       {-20, -440},
                       {180, -400},
                       {250, -320, true},
                       {150, -300, true},
                       {20, -370}}),
                 "#f4f8ffd0");
        });
        arc.outline = false;
        picture.AddBehind({arc});
    }
}

// When he has swallowed the city's light.
static void Light(const rig::Character& baron, Picture& picture) {
    // Finds a color by its value: whatever matches one of his own paints exactly in red, green and
    // blue gets that paint's color from the "giant" palette. It returns at the first match, or the
    // new color could match another paint and be changed again. What a painter function draws
    // keeps the colors it was given.
    auto change = [&](Color& color) {
        for (const auto& [name, lit] : baron.palettes.at("giant"))
            if (const Color& own = baron.Paint(name);
                own.r == color.r && own.g == color.g && own.b == color.b) {
                color = lit;
                return;
            }
    };
    for (Part& part : picture.parts) {
        change(part.color);
        for (Detail& detail : part.details) change(detail.color);
    }
}

// ---- Boxes and points

static void AddBoxes(const Moment& moment, Picture& picture) {
    constexpr double COLLAR = 150;  // of a player, above the feet
    const Point fist = moment.bones.hand[rig::FAR].At(0.9, 0);
    if (moment.Has("reaches")) picture.AddBox("C_GRAB_HAND", {20, -140, 62, -40});
    // The point for the held player's feet, a collar's height below the fist but never under the
    // floor: a fist at -200 gives -50, and one at -100 would give 50 and is held at 0.
    if (moment.Has("holds")) picture.AddPoint("P_GRAB", {fist.x, std::min(0.0, fist.y + COLLAR)});
    if (moment.Has("hurts_held"))
        picture.AddBox("C_HIT", {fist.x - 70, fist.y - 60, fist.x + 70, fist.y + 110});
    if (moment.Has("crushes")) picture.AddBox("C_HIT", {-84, -130, 96, -10});
    // Ends 30 pixels inside the drawn ring on each side, and follows it if QUAKE_REACH changes.
    if (moment.Has("quake")) picture.AddBox("C_HIT", {-QUAKE_REACH + 30, -270, QUAKE_REACH - 30, 30});
    if (moment.Has("lets_go")) picture.AddPoint("P_BULLET", {230, -130});
    if (moment.Has("lets_roll")) picture.AddPoint("P_BULLET", {220, -56});
}

static void Dress(const Moment& moment, Picture& picture) {
    HandOutProps(moment, picture);
    AddMoods(moment, picture);
    AddBoxes(moment, picture);
    // Last, so that the things in his hands and the signs of his moods are recolored along with
    // his body.
    if (moment.Has("lit")) Light(moment.character, picture);
}

static void Draw(BossSheet& sheet) {
    rig::Character figure = rig::LoadCharacter(FIGURE);
    // The boss's own poses join those of the figure and win where both have a name. This has to
    // come before the Look is made from the figure.
    figure.temper["poses"].update(ReadJson("content/bosses/baron/poses.json"));
    const Look look(figure, "content/bosses/baron/clips.json", Dress);
    sheet.AddClips(look);
    sheet.AddPortraits("gantry", "#b04ae0", look, "chuckle_2");
    AddFlyingAxes(sheet);
    AddQuake(sheet);
}

}  // namespace bosses::baron

Job bosses::BaronJob() { return BossJob("baron", baron::Draw, {baron::FIGURE}); }
