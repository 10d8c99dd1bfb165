// The floor from end to end: platform, gravel walk, the bandstand's ring, the wood's earth, planks, and the
// bank.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Where each place begins, or where a building has its middle, in pixels.
static const double GRAVEL = 720 * UNIT, GATE = 860 * UNIT, TERRACE = 1130 * UNIT, PALM_HOUSE = 1875 * UNIT,
                    BANDSTAND = 2400 * UNIT, WOOD = 2610 * UNIT, PLANKS = 3160 * UNIT, BANK = 3570 * UNIT,
                    END = 4070 * UNIT + MARGIN;
// Sixteen more than the floor's own depth. It is also the height given to the canvas, so surfaces
// painted down to BOTTOM reach its lower edge.
static const double BOTTOM = FLOOR_DEPTH + 16;

// Laid first and under the whole strip, because every later surface covers some of it. Tufts and
// flowers start only near GRAVEL, since the platform hides the lawn before that.
static void Lawn(cairo_t* c, Dice& dice) {
    Ramp(c, Box(0, 0, END, BOTTOM), {"#2e6650", "#245444", "#173c3a"});
    for (double x = GRAVEL; x < WOOD; x += 240) Flat(c, Across(x, 120, 0, BOTTOM), MOONLIGHT.Alpha(0.045));
    for (int i = 0; i < 3400; ++i) {
        const double x = dice.Between(GRAVEL - 100, END), y = dice.Between(8, BOTTOM);
        // Blades grow with y, which stands for nearness: about 7 high at y 8, 14 at y 200.
        Tuft(c, x, y, 7 + y * 0.035, i % 2 ? OAK.lit.Alpha(0.3) : DARK.Alpha(0.2), dice);
    }
    for (int i = 0; i < 150; ++i) {
        const double x = dice.Between(GRAVEL, END), y = dice.Between(8, BOTTOM);
        // Three flowers to a group. The sine sets them at uneven heights: asides of 0, 11 and 19
        // shift y by 0, -4 and 0.6.
        for (double aside : {0.0, 11.0, 19.0})
            Flat(c, Oval(x + aside, y + std::sin(aside) * 4, 2.6, 1.8), CHALK.Alpha(0.5));
    }
}

// This edge stays between 28 and 60 and NearEdge between 229 and 271, so the two cannot cross. The
// tufts in Walk ask the same functions as the outline does, and so follow its bends.
static double FarEdge(double x) { return 44 + 12 * std::sin(x / 310) + 4 * std::sin(x / 73); }
static double NearEdge(double x) { return 250 + 16 * std::sin(x / 370 + 1) + 5 * std::sin(x / 91); }

static void Walk(cairo_t* c, Dice& dice) {
    std::vector<Point> outline;
    for (double x = GRAVEL - 120; x < PLANKS + 40; x += 20) outline.push_back({x, FarEdge(x)});
    // Back along the near edge in the opposite direction, so that the polygon closes without
    // crossing itself.
    for (double x = PLANKS + 40; x > GRAVEL - 120; x -= 20) outline.push_back({x, NearEdge(x)});
    const Path walk = Polygon(outline);
    Strokes(c, {walk}, {{7, OAK.shade}});
    // Spurs to the gate and the palm house. They run to y 66, past the 60 that FarEdge can reach,
    // so no lawn shows between them and the walk. Coming after the dark outline they break it
    // open, and their colour is the one the walk's ramp starts with.
    for (auto [middle, half] : {std::pair(GATE, 180.0), {PALM_HOUSE, 64.0}})
        Flat(
            c,
            Polygon(
                {{middle - half, 0}, {middle + half, 0}, {middle + half + 50, 66}, {middle - half - 70, 66}}),
            "#62786c");
    Ramp(c, walk, {"#62786c", "#4c6260", "#3a4c54"});
    Clipped(c, walk, [&] {
        // The dice roll on between passes, so the three layers fall differently and thicken the
        // gravel instead of repeating it.
        for (int pass = 0; pass < 3; ++pass)
            Grain(c, GRAVEL - 120, PLANKS, 20, BOTTOM, CHALK.Alpha(0.14), DARK.Alpha(0.2), dice);
    });
    for (double x = GRAVEL - 100; x < PLANKS; x += dice.Between(8, 30)) {
        // No grass on the far edge where the spurs join; the near edge has it all along.
        if (std::abs(x - GATE) > 230 && std::abs(x - PALM_HOUSE) > 110)
            Tuft(c, x, FarEdge(x) + 3, 13, "#2e6650", dice);
        Tuft(c, x, NearEdge(x) + 4, 20, "#1c4640", dice);
    }
}

static void Platform(cairo_t* c, Dice& dice) {
    // The clip gives the platform its right-hand edge at GRAVEL. The boxes inside run on past it
    // and rely on being cut.
    Clipped(c, Across(-MARGIN, GRAVEL + MARGIN, 0, BOTTOM), [&] {
        Ramp(c, Box(-MARGIN, 0, GRAVEL + MARGIN, BOTTOM), {"#5c747c", "#465c68", "#303f52"});
        Pave(c, -MARGIN, GRAVEL, 48, BOTTOM, {120, 34, 1.2, Color("#1c4438").Alpha(0.75)}, dice);
        Grain(c, -MARGIN, GRAVEL, 48, BOTTOM, CHALK.Alpha(0.1), DARK.Alpha(0.16), dice);
        Flat(c, Box(-MARGIN, 0, GRAVEL + MARGIN, 30), "#222c3a");
        Flat(c, Box(-MARGIN, 30, GRAVEL + MARGIN, 10), STONE);
        // Dashes 42 long every 64, which leaves gaps of 22.
        for (double x = -MARGIN; x < GRAVEL; x += 64)
            Flat(c, Across(x, 42, 52, 58), Color("#d8c868").Alpha(0.6));
        // Lettering is squashed to lie on the floor: y 134 lands at 67. Saved belongs inside the
        // loop, or the second sign would be halved twice.
        for (double x : {420.0, 1240.0}) {
            Saved saved(c);
            cairo_scale(c, 1, 0.5);
            Painted(c, "MIND THE GAP", x, 134, 30, CHALK.Alpha(0.26), LEAN / 2);
        }
        // The square root crowds the tufts towards the gravel: three in four land in the right
        // half. The four fixed depths keep them in rows.
        for (int i = 0; i < 70; ++i)
            Tuft(c, GRAVEL * std::sqrt(dice.Between(0, 1)), dice.Pick<double>({83, 124, 173, 232}), 12,
                 OAK.lit.Alpha(0.6), dice);
    });
    // The kerb comes last and outside the clip, so that it covers the seam between paving and
    // gravel.
    Flat(c, Across(GRAVEL - 12, 26, 0, BOTTOM), Mix(STONE, DARK, 0.25), 2);
}

// Chequered flags before the fountain.
static void Terrace(cairo_t* c, Dice& dice) {
    const double width = 470 * UNIT, top = 30, bottom = 268;
    const Path flags = Across(TERRACE, width, top, bottom);
    // Both strokes are centred on the edge and the ramp then hides their inner halves. What
    // remains is a stone border 5 wide with 2.5 of shade beyond it.
    Strokes(c, {flags}, {{15, OAK.shade}, {10, Mix(STONE, DARK, 0.3)}});
    Ramp(c, flags, {"#687884", "#4e5c70", "#3a445c"});
    Clipped(c, flags, [&] {
        Pave(c, TERRACE - width / 10, TERRACE + width, top, bottom,
             {width / 15, 26, 1.2, OAK.shade.Alpha(0.6), 0, 0.05, DARK.Alpha(0.17)}, dice);
        Glow(c, TERRACE + width / 2, 60, 420, 90, MOONLIGHT.Alpha(0.14));
    });
}

static void Puddle(cairo_t* c, double x, double y, double half, Dice& dice) {
    const Path water = PuddleShape(x, y, half);
    Strokes(c, {water}, {{7, DARK.Alpha(0.25)}});
    Ramp(c, water, {"#5ca090", "#24485c"});
    Clipped(c, water, [&] {
        // The gleam sits right of the middle and a little above it, on the moon's side. The clip
        // keeps it on the water.
        Shimmer(c, x + half * 0.2, y - half * 0.14, half * 0.3, half * 0.3, MOONLIGHT.Alpha(0.7), dice);
    });
}

// What has fallen from a tree or a rose.
static void Litter(cairo_t* c, double middle, const Color& color, Dice& dice) {
    for (int i = 0; i < 90; ++i) {
        // Two rolls added together heap the litter round the middle and thin it out to 340 on
        // either side. The power draws it to the far side of the floor: half of it lies above y
        // 74.
        const double x = middle + dice.Between(-170, 170) + dice.Between(-170, 170),
                     y = 8 + std::pow(dice.Between(0, 1), 1.8) * 230;
        Flat(c, Leaf({x, y}, dice.Between(-0.5, 0.5), 9 + y * 0.02, 4.5), color.Alpha(0.6));
    }
}

// A round of paving to dance on, with a star in it.
static void DanceFloor(cairo_t* c, Dice& dice) {
    // Drawn as true circles and flattened by the scale, so the outer ring of 480 becomes about 130
    // deep, from y 16 to 276.
    Saved saved(c);
    cairo_translate(c, BANDSTAND - 40, 146);
    cairo_scale(c, 1, 0.27);
    Flat(c, Oval(0, 6, 494), OAK.shade);
    // Largest first, as each smaller disc is laid over the middle of the one before. Slabs grow in
    // number with the ring, 14 in ring 2 and 42 in ring 6, so all are about 72 long at the rim.
    // The star covers the hole inside the last joints.
    for (int ring = 6; ring > 1; --ring) {
        const double r = ring * 80;
        Flat(c, Oval(0, 0, r), Mix(ring % 2 ? "#586c74" : "#5c5c70", DARK, dice.Between(0.04, 0.12)));
        std::vector<Path> joints = {Oval(0, 0, r)};
        for (int i = 0; i < ring * 7; ++i) {
            const double a = i * TURN / (ring * 7);
            joints.push_back(Polyline(
                {{std::cos(a) * r, std::sin(a) * r}, {std::cos(a) * (r - 80), std::sin(a) * (r - 80)}}));
        }
        Strokes(c, joints, {{4, OAK.shade.Alpha(0.55)}});
    }
    Flat(c, Star(0, 0, 156, 8, 0, 0.45), "#788c88");
}

static void WoodFloor(cairo_t* c, Dice& dice) {
    // Each oval is 520 wide but the step is only 40, so up to thirteen overlap and together darken
    // the earth by about half. Towards the ends fewer overlap, and the shade fades out by itself.
    for (double x = WOOD + 60; x < PLANKS - 160; x += 40)
        Flat(c, Oval(x, 140, 260, 300), Color("#141c34").Alpha(0.055));
    for (int i = 0; i < 420; ++i) {
        const double x = dice.Between(WOOD - 200, PLANKS), y = dice.Between(6, BOTTOM);
        Flat(c, Leaf({x, y}, dice.Between(-0.4, 0.4), 11 + y * 0.03, 5),
             dice.Pick<Color>({"#84603c", "#6a4460", "#3f7a54"}).Alpha(0.45));
    }
    // Roots creep in from the far edge, thinning from 9 to 1.5 and lying no deeper than about y
    // 40.
    for (double x = WOOD + 100; x < PLANKS - 100; x += dice.Between(150, 260)) {
        const double aside = dice.Between(-150, 110);
        DrawPart(c, {.paths = Bough({x, 0}, {x + aside * 0.3, 22}, {x + aside, 40}, 9, 1.5),
                     .color = Mix(BARK, DARK, 0.2),
                     .line = 1.2,
                     .depth = 0.5});
    }
    for (double x : {WOOD + 250, WOOD + 760, WOOD + 1230}) Glow(c, x, 120, 190, 52, MOONLIGHT.Alpha(0.2));
}

static void Boardwalk(cairo_t* c, Dice& dice) {
    for (double x = PLANKS; x < BANK; x += 41) {
        // A slightly different far end for each plank keeps the edge of the boardwalk ragged.
        const double far = dice.Between(-3, 1);
        const Color wood = Mix("#6c6462", "#4c5458", dice.Between(0, 1));
        const Path plank = Across(x, 41, far, BOTTOM);
        Ramp(c, plank, {wood, Mix(wood, DARK, 0.45)});
        Strokes(c, {plank}, {{2.4, DARK.Alpha(0.75)}});
        for (int i = 0; i < 5; ++i) {
            const double y = dice.Between(0, BOTTOM);
            Flat(c, Across(x + dice.Between(6, 34), 1.6, y, y + 60), DARK.Alpha(0.2));
        }
        // Two nails to a plank at three depths. Subtracting y * LEAN moves them along with the
        // slant of the plank.
        for (double y : {18.0, 140.0, 272.0})
            for (double nail : {12.0, 29.0}) Flat(c, Oval(x + nail - y * LEAN, y, 2, 1.4), DARK.Alpha(0.55));
    }
}

static void Bank(cairo_t* c, Dice& dice) {
    for (double x = BANK + 10; x < END; x += 9)
        Tuft(c, x, 3, 15, Mix("#2e6650", OAK.lit, dice.Between(0, 0.7)), dice);
    // Grass over the last plank's edge, which is why Bank comes after Boardwalk. It goes from far
    // to near, so that nearer tufts overlap those behind.
    for (double y = 10; y < BOTTOM; y += 9)
        Tuft(c, BANK + 4 - y * LEAN, y, 16, Mix("#2e6650", "#173c3a", y / BOTTOM), dice);
    Glow(c, END - 560, 90, 620, 170, MOONLIGHT.Alpha(0.15));
    for (int i = 0; i < 9; ++i) {  // stepping stones, sunk in the grass
        // The stones curve away and shrink: the first lies near y 170 and is 33 in half-width, the
        // ninth near y 61 and 25.
        const double x = BANK + 30 + i * 96, y = 170 - i * i * 1.7 + dice.Between(-9, 9);
        Flat(c, Oval(x, y + 2, 35 - i, 11), OAK.shade.Alpha(0.7));
        Flat(c, Oval(x, y, 33 - i, 9), "#4c6c68");
    }
}

// Surfaces go down in order of overlap: the platform after the walk, whose start it hides, and
// puddles and litter after the paving. One Dice serves them all, so an added or dropped roll
// changes everything drawn after it.
void AddGround(PictureSheet& sheet) {
    Canvas c = LayerCanvas(4070, 1, 14, int(BOTTOM));
    Dice dice(21);
    Lawn(c, dice);
    Walk(c, dice);
    Platform(c, dice);
    Terrace(c, dice);
    DanceFloor(c, dice);
    for (auto [x, y, half] : {std::array{2420.0, 190.0, 96.0},
                              {2960.0, 110.0, 70.0},
                              {5300.0, 170.0, 104.0},
                              {5960.0, 120.0, 74.0}})
        Puddle(c, x, y, half, dice);
    for (auto [x, color] : {std::pair(3240.0, BEECH.lit), {4740.0, Color("#f08cb4")}, {6520.0, BEECH.lit}})
        Litter(c, x, color, dice);
    for (auto [aside, light] : {std::pair(-440.0, PINK), {0.0, FOXFIRE}, {440.0, PINK}})
        Glow(c, PALM_HOUSE + aside, 40, 330, 150, light.Alpha(0.17));
    WoodFloor(c, dice);
    Boardwalk(c, dice);
    Bank(c, dice);
    for (double tree : {2050.0, 3150.0, 4700.0, 6450.0})  // what the crowns keep off
        for (int i = 0; i < 60; ++i) {
            // Faint ovals pile up into shadow. They reach 260 to the left of the tree but only 160
            // to the right, as the moon stands on the right.
            const double x = tree + dice.Between(-260, 160), y = dice.Between(50, 170);
            Flat(c, Oval(x, y, dice.Between(16, 44), 8), DARK.Alpha(0.07));
        }
    // Last, so that it darkens the far edge of every surface up to the bank.
    Haze(c, Box(-MARGIN, 0, BANK, 26), {DARK.Alpha(0.5), DARK.Alpha(0)});
    sheet.AddWide("ground", c);
}

}  // namespace moss_park
