// Volto-9: a head waiter who floats on a stack of insulators, with a mains plug for one hand, two coils on
// his back, and nothing under his helmet but a light bulb.
#include "bake/bosses/cybervelmo/Volto.h"

#include <cmath>

#include "bake/bosses/BossSheet.h"
#include "bake/bosses/cybervelmo/Current.h"
#include "bake/draw/Motion.h"

namespace bosses::volto {

using Parts = std::vector<Part>;

// Finds the first part whose box has this name, or end() when none has. The callers step from the
// result without testing it, so the rig's parts must contain the names they ask for.
static Parts::iterator Named(Parts& parts, const char* box) {
    return std::ranges::find(parts, box, &Part::box);
}

// erase() returns the place where the removed run stood, and the others go in there; with `first`
// equal to `last` it is a plain insertion. Both calls can invalidate iterators into `parts`, so
// look a part up again after a Replace.
static void Replace(Parts& parts, Parts::iterator first, Parts::iterator last, const Parts& others) {
    parts.insert(parts.erase(first, last), others.begin(), others.end());
}

// The dice are made inside the painter, so painting one effect twice gives the same drawing. An
// even seed starts them at 13 and an odd one at 990, so passing moment.step makes the sparks
// alternate.
static Part Effect(Point centre, double reach, int seed, std::function<void(cairo_t*, Dice&)> paint) {
    return Painted(Around(centre, reach), [=](cairo_t* c) {
        Dice dice(unsigned(seed % 2) * 977 + 13);  // two kinds of spark, so that held poses share drawings
        paint(c, dice);
    });
}

// The parts as one, moved and turned about a point, and stretched.
static Part Warped(const Parts& parts, Point pivot, Point to, double turn, Point stretch, double reach) {
    // Cairo applies the last call first: the pivot goes to the origin, then the parts are
    // stretched, turned and carried to `to`. The lambda holds its own copy of the parts, so
    // DressHead and Teleport can replace them in the picture afterwards.
    return Effect(to, reach, 0, [=](cairo_t* c, Dice&) {
        const Saved saved(c);
        cairo_translate(c, to.x, to.y);
        cairo_rotate(c, Radians(turn));
        cairo_scale(c, stretch.x, stretch.y);
        cairo_translate(c, -pivot.x, -pivot.y);
        DrawParts(c, parts);
    });
}

static Part Bar(const Bone& bone, Point from, Point to, double radius, const Color& color) {
    return {{Capsule(bone.At(from), bone.At(to), radius, radius)}, color};
}

// ---- His body

// The colour of what he is about to do; all that glows on him has it.
static Color Mood(const Moment& moment) {
    // The order of the tests is the priority. A dead cell outranks the rest, and yellow comes
    // before red, so a moment with both "short" and "charge" glows yellow.
    if (moment.Has("dead_cell")) return IRON;
    if (moment.Has("hoist") || moment.Has("earthed") || moment.Has("short")) return WAVE_YELLOW;
    if (moment.Has("charge") || moment.Has("focus") || moment.Has("blaze")) return LASER_RED;
    return moment.Has("spin") ? SWAP_VIOLET : SHOT_TEAL;
}

// It trails behind his lean, and folds up when he sinks.
static Parts Stack(const Moment& moment) {
    const Point hip{moment.bones.pelvis.x, moment.bones.pelvis.y};
    const bool floats = !moment.Has("dead_cell");
    // Up is negative and the floor is y = 0, so -hip.y is the height of his hip. The stack is at
    // most 76 long and otherwise stops 20 short of the floor, or 10 with a dead cell: a floating
    // hip at -70 gives 50.
    const double length = std::min(76.0, -hip.y - (floats ? 20 : 10));
    const Bone stack(hip, floats ? std::clamp(moment.pose.lean * 1.1, -20.0, 24.0) : 0);
    const Point tip = stack.At(0, length);
    Parts parts;
    if (floats)
        parts.push_back(Effect(tip, 50, moment.step, [tip, mood = Mood(moment)](cairo_t* c, Dice& dice) {
            Bolts(c,
                  {Zigzag(tip, {tip.x - dice.Between(8, 26), -1}, 5, dice),
                   Zigzag(tip, {tip.x + dice.Between(8, 26), -1}, 5, dice)},
                  mood, 4);
        }));
    parts.push_back({{Capsule(hip, tip, 20, 7)}, COPPER});
    parts.push_back({{Oval(tip.x, tip.y, 11)}, Mood(moment)});
    for (int disc = 2; disc >= 0; --disc) {
        const double y = length * (0.24 + 0.25 * disc), half = 40 - 9.5 * disc;
        parts.push_back({{Blob({{-half * 0.55, y - 9},
                                {half * 0.55, y - 9},
                                {half, y + 4},
                                {half * 0.6, y + 9},
                                {-half * 0.6, y + 9},
                                {-half, y + 4}},
                               stack)},
                         PORCELAIN});
    }
    return parts;
}

static Parts BackCoils(const Moment& moment) {
    const Bone& torso = moment.bones.torso;
    Parts parts;
    std::vector<Point> tips;
    for (auto [place, tilt] : {std::pair{-0.75, -20.0}, {-0.95, -52.0}}) {
        const Bone coil(torso.At(place, -0.8), torso.turn + tilt);
        parts.push_back(Bar(coil, {0, 0}, {0, -78}, 5, IRON));
        for (double y : {-32, -43, -54, -65}) parts.push_back(Bar(coil, {-9, y}, {9, y}, 5.5, COPPER));
        tips.push_back(coil.At(0, -85));
        parts.push_back({{Oval(tips.back().x, tips.back().y, 12)}, Mood(moment)});
    }
    // The arc has to wait until both tips are known, yet it goes to the front of the list, ahead
    // of the rods and balls. Its reach is measured from the first ball.
    if (!moment.Has("dead_cell"))
        parts.insert(parts.begin(),
                     Effect(tips[0], 70, moment.step, [tips, mood = Mood(moment)](cairo_t* c, Dice& dice) {
                         Bolts(c, {Zigzag(tips[0], tips[1], 9, dice)}, mood, 4);
                     }));
    return parts;
}

static Point Cell(const Moment& moment) { return moment.bones.torso.At(0.46, -0.5); }

// The window in his shirt front, which fills while he charges.
static Parts CellWindow(const Moment& moment) {
    const Point at = Cell(moment);
    // Without a charge the cell shows full. The filling box keeps its height and only slides: at 0
    // its top is at the lower rim, at 0.5 at the middle, at 1 at the upper rim.
    const double radius = 16, full = moment.Has("charge") ? moment.props.at("charge") : 1;
    const Bone sign(at, moment.bones.torso.turn, 12);
    Part glass{{Oval(at.x, at.y, radius)}, "#1c1840"};
    glass.depth = 0;
    glass.details = {
        {Box(at.x - radius, at.y + radius - 2 * radius * full, 2 * radius, 2 * radius), Mood(moment), 0},
        {Polygon({sign.At(0.3, -1), sign.At(0.12, -0.2), sign.At(0.6, -0.2), sign.At(-0.3, 1),
                  sign.At(-0.12, 0.2), sign.At(-0.6, 0.2)}),
         "#ffffff", 1.2}};
    return {{{Oval(at.x, at.y, radius + 5)}, BRASS}, glass};
}

// Keeps the hand's place and turn but not its scale, so that the plug can be laid out in plain
// drawing units.
static Bone Forearm(const Moment& moment) {
    const Bone& hand = moment.bones.hand[rig::NEAR];
    return {{hand.x, hand.y}, hand.turn};
}
// Midway between the two pins, whose rounded ends reach 52. AddAttacks hangs effects and bullet
// points on this spot, so a longer plug needs a new number here.
static Point Prongs(const Moment& moment) { return Forearm(moment).At(50, 0); }

static Parts Plug(const Moment& moment) {
    const Bone arm = Forearm(moment);
    Part shell{{Blob({{-34, -13, true},
                      {-14, -17},
                      {0, -26},
                      {20, -28, true},
                      {20, 28, true},
                      {0, 26},
                      {-14, 17},
                      {-34, 13, true}},
                     arm)},
               "#d4dff0"};
    shell.depth = 1.6;
    for (double x : {-28, -20})
        shell.details.push_back({Capsule(arm.At(x, -20), arm.At(x, 20), 1.2, 1.2), IRON, 0});
    shell.details.push_back({Capsule(arm.At(4, -13), arm.At(4, 13), 4.5, 4.5), Mood(moment), 1.6});
    return {Bar(arm, {20, -13}, {46, -13}, 6, BRASS), Bar(arm, {20, 13}, {46, 13}, 6, BRASS), shell,
            Bar(arm, {21, -26}, {21, 26}, 5.5, IRON)};
}

static Part Epaulette(const Moment& moment) {
    const Bone shoulder(moment.bones.arm[rig::NEAR].root, moment.bones.torso.turn - 14);
    Part pad{{Blob({{-27, 9, true}, {-21, -13}, {0, -22}, {21, -13}, {25, 9, true}}, shoulder)}, BRASS};
    for (double x : {-26, -8, 10})
        pad.details.push_back({Polygon({shoulder.At(x, 12), shoulder.At(x + 14, -24),
                                        shoulder.At(x + 22, -24), shoulder.At(x + 8, 12)}),
                               INK, 0});
    return pad;
}

static Part Napkin(const Moment& moment) {
    const rig::Limb& arm = moment.bones.arm[rig::FAR];
    const Bone cloth({(arm.bend.x + arm.tip.x) / 2 + 2, (arm.bend.y + arm.tip.y) / 2},
                     moment.pose.lean * 1.4);
    Part napkin{{Blob({{-11, -13, true}, {11, -14, true}, {13, 38, true}, {-12, 44, true}}, cloth)},
                PORCELAIN};
    napkin.details = {{Capsule(cloth.At(-14, 33), cloth.At(14, 28), 2, 2), "#d8344e", 0}};
    return napkin;
}

// ---- His head

static std::pair<Parts::iterator, Parts::iterator> Helmet(Parts& parts, const rig::Character& character) {
    // Finds the run of parts that make up the head. It relies on the rig's order: collar pieces
    // just before the skull, then the face and the jaw and head pieces, one part for each worn
    // item. The skull is the second part boxed "body", the chest being the first. With one collar,
    // one jaw piece and two head pieces the run goes from skull - 1 up to skull + 5, which is six
    // parts.
    auto worn = [&](const char* slot) { return std::ranges::count(character.wear, slot, &rig::Worn::slot); };
    const auto skull = std::ranges::find(Named(parts, "body") + 1, parts.end(), "body", &Part::box);
    constexpr int SKULL_AND_FACE = 2;
    return {skull - worn("collar"), skull + SKULL_AND_FACE + worn("jaw") + worn("head")};
}

// He had feelings after all.
static Parts Bulb(const Moment& moment) {
    const Bone head({moment.bones.head.x, moment.bones.head.y}, moment.bones.head.turn);
    // The bulb goes out only once "dead_cell" has passed 0.4, while Mood turns to IRON as soon as
    // the prop is there.
    const bool isOut = moment.Has("dead_cell") && moment.props.at("dead_cell") > 0.4,
               isTouched = moment.Has("feeling");
    Part glass{{Blob({{-11, 22, true},
                      {-16, 8},
                      {-28, -12},
                      {-20, -36},
                      {0, -43},
                      {20, -36},
                      {28, -12},
                      {16, 8},
                      {11, 22, true}},
                     head)},
               isOut ? "#a8b0d0" : "#fff08a"};
    glass.details = {{Capsule(head.At(-17, -22), head.At(-10, -33), 3, 2.4), "#ffffff", 0}};
    if (isTouched) glass.details.push_back({Capsule(head.At(-9, -4), head.At(-4, -4), 4, 4), "#ff8aa0", 0});
    const Part face = Effect({head.x, head.y}, 50, 0, [=, isStartled = moment.Has("pop")](cairo_t* c, Dice&) {
        // The eyes sit at 0 and 16, off centre, so the face looks to the right. The middle point
        // of the curve sets the expression: at -23 the eyes arch upwards, at -9 they sag. A "pop"
        // overrides both with round ones.
        for (double x : {0, 16}) {
            const Point eye = head.At(x, -16);
            if (isStartled)
                Flat(c, Oval(eye.x, eye.y, 3.4, 6), INK);
            else
                Strokes(c,
                        {Curve(head.At(x - 5, -15), head.At(x, isTouched ? -23 : -9), head.At(x + 5, -15))},
                        {{3, INK}});
        }
        const Point mouth = head.At(8, -1);
        if (isStartled)
            Flat(c, Oval(mouth.x, mouth.y, 4), INK);
        else
            Strokes(c, {Curve(head.At(2, -4), head.At(8, 3), head.At(14, -4))}, {{2.6, INK}});
    });
    return {Bar(head, {-9, 33}, {9, 33}, 5, BRASS), Bar(head, {-10, 25}, {10, 25}, 5, BRASS), glass, face};
}

static void DressHead(const Moment& moment, Parts& parts) {
    const auto [first, last] = Helmet(parts, moment.character);
    const Point head{moment.bones.head.x, moment.bones.head.y};
    if (moment.Has("bare")) {
        Replace(parts, first, last, Bulb(moment));
    } else if (moment.Has("spin")) {
        // Three full turns as "spin" goes from 0 to 1. The width follows the cosine but never
        // drops below 0.55, so the helmet does not vanish edge-on: a facing of 1 gives 1, 0.5
        // gives 0.775, and below zero the sign flips and mirrors it.
        const double facing = std::cos(moment.props.at("spin") * 6 * PI);
        Replace(parts, first, last,
                {Warped({first, last}, head, head, 0, {std::copysign(0.55, facing) + 0.45 * facing, 1}, 80)});
    }
}

// In his own place, so that it starts where he wore it.
static void AddHelmet(BossSheet& sheet, const Look& look, const rig::Character& character) {
    // Needs a look without Dress, which is what Draw passes, because the run that Helmet measures
    // must still be the rig's own head.
    Parts whole = look.InPose("jolt", "ko").parts;
    const auto [first, last] = Helmet(whole, character);
    const Parts helmet(first, last);
    const Point worn{look.BonesIn("jolt").head.x, look.BonesIn("jolt").head.y};
    sheet.AddClip("helmet", 20, SheetClip::Wrap::Once, 19, [&](double time) {
        constexpr double LANDS = 2 / 3.0, LIES = -34;
        // Two arcs. `flight` brings it down to y = -34 in the first two thirds and then stays at
        // 1; `hop` is 0 until then. The first arc rises 190 above the straight line at its middle,
        // the second 22.5: from a worn height of -200, time 1/3 gives -307 and time 5/6 gives
        // -56.5.
        const double flight = std::min(time / LANDS, 1.0), hop = std::max(0.0, (time - LANDS) / (1 - LANDS));
        const double y =
            worn.y + (LIES - worn.y) * flight - 760 * flight * (1 - flight) - 90 * hop * (1 - hop);
        return Picture{{Warped(helmet, worn, {worn.x - 170 * time, y}, -375 * time, {1, 1}, 80)}, {}, {}};
    });
}

// ---- What he does

static void AddAttacks(const Moment& moment, Picture& picture) {
    const Point prongs = Prongs(moment), cell = Cell(moment), head{moment.bones.head.x, moment.bones.head.y};
    const Color mood = Mood(moment);
    auto with = [&](const char* prop, Point at, double reach,
                    std::function<void(cairo_t*, Dice&, double)> paint) {
        if (!moment.Has(prop)) return;
        picture.Add(
            {Effect(at, reach, moment.step, [paint, share = moment.props.at(prop)](cairo_t* c, Dice& dice) {
                paint(c, dice, share);
            })});
    };
    for (auto [prop, at] : {std::pair{"aim", prongs}, {"hoist", prongs}, {"focus", cell}})
        with(prop, at, 90, [=](cairo_t* c, Dice& dice, double share) {
            Crackle(c, at, 44 - 22 * share, 80 - 30 * share, 5, mood, dice);
            Orb(c, at, 6 + 17 * share, mood, dice);
        });
    with("fire", prongs, 60, [=](cairo_t* c, Dice& dice, double) { Orb(c, prongs, 34, mood, dice); });
    with("earthed", prongs, 110, [=](cairo_t* c, Dice& dice, double share) {
        Crackle(c, prongs, 14 + 50 * share, 64 + 36 * share, 7, mood, dice);
    });
    with("charge", prongs, 50,
         [=](cairo_t* c, Dice& dice, double share) { Orb(c, prongs, 12 + 16 * share, mood, dice); });
    with("spin", head, 150, [=](cairo_t* c, Dice&, double share) {
        // Two rings half a cycle apart, so that one is still wide when the other starts again. At
        // a share of 0.5 the spreads are 0.25 and 0.75: one ring has a radius of 90, the other 130
        // with a thinner line and a lower centre.
        for (double late : {0.0, 0.5}) {
            const double spread = std::fmod(share * 2.5 + late, 1);
            Bolts(c, {Oval(head.x, head.y + 40 + 60 * spread, 70 + 80 * spread, 12 + 16 * spread)}, mood,
                  7 - 5 * spread);
        }
        SwappedArrows(c, {head.x, head.y - 104}, 40, 180 * std::clamp(share * 3 - 1, 0.0, 1.0));
    });
    with("short", cell, 150,
         [=](cairo_t* c, Dice& dice, double) { Crackle(c, cell, 56, 140, 6, mood, dice); });
    // Centred on the cell although it crackles at the prongs, so the reach of 170 has to cover the
    // way to the plug and the 52 beyond it.
    with("show", cell, 170,
         [=](cairo_t* c, Dice& dice, double) { Crackle(c, prongs, 10, 52, 5, mood, dice); });
    with("pop", head, 120, [=](cairo_t* c, Dice& dice, double share) {
        if (share < 1) Crackle(c, head, 50 + 50 * share, 90 + 30 * share, 8, WAVE_YELLOW, dice);
    });
    with("feeling", head, 130, [=](cairo_t* c, Dice&, double share) {
        const Bone heart({head.x + 44 + 8 * std::sin(share * 9), head.y - 40 - 56 * share}, 10,
                         5 + 13 * std::min(1.0, share * 3));
        Flat(c,
             Blob({{0, -0.45, true},
                   {0.55, -0.95},
                   {1.05, -0.35},
                   {0, 1, true},
                   {-1.05, -0.35},
                   {-0.55, -0.95}},
                  heart),
             PINK, 3);
    });

    if (moment.Has("fire")) picture.AddPoint("P_BULLET", prongs);
    if (moment.Has("earthed")) picture.AddPoint("P_BULLET", {prongs.x, 0});
    if (moment.Has("blaze")) picture.AddPoint("P_BULLET", cell);
    if (moment.Has("charge")) picture.AddPoint("P_PLUG", prongs);
    if (moment.Has("charge") || moment.Has("open"))
        picture.Add({HitMeSign({head.x + 14, head.y - 66}, moment.step)});
}

// He is drawn out into a bolt.
static void Teleport(Picture& picture, double gone, int step) {
    // He first squats and widens, then is drawn thin and tall: 0.2 gives 1.09 by 0.94, and 1 gives
    // 0.04 by 1.4. The lower limit matters, since from about 0.88 the width formula goes below
    // zero and would mirror him.
    const Point stretch{std::max(0.04, 1 + 0.9 * gone - 2.3 * gone * gone),
                        1 - 0.5 * gone + 0.9 * gone * gone};
    const Part figure = Warped(picture.parts, {}, {}, 0, stretch, 0);
    picture.parts = {Painted({-150, -440, 150, 20}, [=](cairo_t* c) {
        Dice dice(unsigned(step) + 5);
        if (gone < 0.9) {
            // The figure is painted into a group of its own, so that ATOP tints only his pixels
            // and not what is already on the surface. The tint starts at 0.2 and is opaque from
            // about 0.62 on.
            cairo_push_group(c);
            figure.paint(c);
            cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
            SetColor(c, Mix(SHOT_TEAL, "#ffffff", gone).Alpha(std::min(1.0, 0.2 + 1.3 * gone)));
            cairo_paint(c);
            cairo_pop_group_to_source(c);
            cairo_paint(c);
        }
        Bolts(c, {Oval(0, 0, 84 - 56 * gone, 17 - 10 * gone)}, SHOT_TEAL, 5);
        if (gone > 0.5) Bolts(c, {Zigzag({0, 0}, {0, -430}, 18, dice)}, SHOT_TEAL, gone < 0.9 ? 13 : 6);
    })};
}

static void Dress(const Moment& moment, Picture& picture) {
    Parts& parts = picture.parts;
    DressHead(moment, parts);
    Named(parts, "fistB")->dim = 1;  // a waiter's glove is white
    const auto hand = Named(parts, "fistF");
    Parts arm = Plug(moment);
    arm.insert(arm.begin(), Epaulette(moment));
    // An open hand loses two parts, cuff and fist; otherwise the thumb after them goes as well.
    // `hand` is still in use here, so add nothing to `parts` between finding it and this call.
    Replace(parts, hand - 1, hand + (moment.pose.hands == "open" ? 1 : 2),
            arm);  // from the cuff to the thumb
    const auto chest = Named(parts, "body") + 1;
    Replace(parts, chest, chest, CellWindow(moment));
    Parts lower = Stack(moment);
    if (moment.Has("napkin")) lower.push_back(Napkin(moment));
    // Runs from the part before "footB" to "footF" inclusive, so both feet and whatever lies
    // between them give way to the stack.
    Replace(parts, Named(parts, "footB") - 1, Named(parts, "footF") + 1, lower);
    picture.AddBehind(BackCoils(moment));
    AddAttacks(moment, picture);

    // Down to the floor, so that low blows find him too.
    if (std::ranges::count(picture.boxes, "C_BODY", &SheetBox::name)) {
        const Point middle = moment.bones.torso.At(0, -0.5);
        picture.RemoveBoxes("C_BODY");
        picture.AddBox("C_BODY", {middle.x - 54, moment.bones.head.y - 36, middle.x + 54, -10});
    }
    // Comes last because it folds the parts gathered so far, effects included, into a single one;
    // boxes and points stay as they are. "appear" runs the same drawing backwards.
    if (moment.Has("vanish")) Teleport(picture, moment.props.at("vanish"), moment.step);
    if (moment.Has("appear")) Teleport(picture, 1 - moment.props.at("appear"), moment.step);
}

static void Draw(BossSheet& sheet) {
    const char* file = "content/bosses/cybervelmo/volto.json";
    const Look look(file, Dress), plain(file);
    sheet.AddClips(look);
    AddHelmet(sheet, plain, rig::LoadCharacter(file));
    sheet.AddPortraits("cybervelmo", "#2fe0d0", plain, "guard");
}

}  // namespace bosses::volto

Job bosses::VoltoJob() { return BossJob("cybervelmo", volto::Draw); }
