// What breaks open to give an item away, and the pieces that are left of it.
#include <algorithm>
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/items/Items.h"

static const Color GLASS = "#3fae6a", WOOD = "#c98a4b", PALE_WOOD = "#e0a860", STEEL = "#9fb2c8";

// What a container falls into: each piece flies off, turns, and lies a moment before it is gone.
struct Piece {
    Parts parts;        // around its own middle
    // Measured from the middle of the container's foot: y is 0 on the ground and negative above
    // it.
    Point from;         // where it sat
    double x, y, spin;  // pixels and radians a frame
};

// Each drawing works out every piece from its start and the time t, not from the drawing before,
// so the drawings don't depend on one another. A piece flies on a curve until it meets the ground,
// then slides and lies flat.
static void AddBreak(ItemSheet& sheet, const std::string& name, const std::vector<Piece>& pieces,
                     double height) {
    const int count = 16;
    std::vector<int> steps;
    for (int i = 0; i < count; ++i) {
        // t begins at 1, so the first drawing already shows the pieces one frame on their way.
        const double t = i + 1, gravity = 2.3;
        Extent reach{-170, -height - 130, 170, 26};
        steps.push_back(sheet.AddDrawing(name + "_break_" + std::to_string(i), reach, [&](cairo_t* c) {
            // The puffs swell and fade: over five drawings the alpha falls from 0.95 to 0.27. Two
            // more would take it below zero, so the limit and the fading belong together. The
            // outer puffs are smaller and sit lower.
            if (i < 5)  // dust where it stood
                for (double k : {-0.8, -0.25, 0.3, 0.85}) {
                    double r = 13 + i * 4.5 - std::abs(k) * 6;
                    Flat(c, Oval(k * (34 + i * 12), -height * 0.3 - i * 5 + std::abs(k) * 18, r, r * 0.82),
                         Color("#e6d9ee").Alpha(0.95 - i * 0.17), i < 3 ? 2.4 : 0);
                }
            // With 16 drawings this leaves 11, 13 and 15 without pieces and shows them in 12 and
            // 14. The clip so ends on an empty picture, and the empty ones still count as steps,
            // which keeps the time.
            if (i >= count - 5 && i % 2) return;  // they blink before they go
            for (const Piece& piece : pieces) {
                double x = piece.from.x + piece.x * t, y = piece.from.y + piece.y * t + gravity * t * t / 2,
                       turn = piece.spin * t;
                if (y > -6) {  // down: it slides on flat
                    // Solves the flight for the frame in which y meets -6. From -50 with a speed
                    // of -10 the root is 17.39, and (10 + 17.39) / 2.3 gives about 11.9 frames.
                    // The max keeps the root from going negative for a piece that starts below -6.
                    double landed =
                        (-piece.y +
                         std::sqrt(std::max(0.0, piece.y * piece.y - 2 * gravity * (piece.from.y + 6)))) /
                        gravity;
                    // After landing it moves on at a quarter of its speed. Counting from the
                    // landing time keeps x from jumping at the change.
                    x = piece.from.x + piece.x * (landed + (t - landed) * 0.25);
                    y = -6;
                    // Rounded to the nearest half turn, so that long pieces end up lying along the
                    // ground, with a slight tilt of 0.12. A turn of 3.57 at landing becomes PI +
                    // 0.12.
                    turn = std::round(piece.spin * landed / PI) * PI + 0.12;
                }
                Saved saved(c);
                // Held 20 short of the edges of reach, which leaves space for the piece's own half
                // width.
                cairo_translate(c, std::clamp(x, -150.0, 150.0), y);
                cairo_rotate(c, turn);
                DrawParts(c, piece.parts);
            }
        }));
    }
    // The event sits on the fourth step, so count must not fall below four.
    sheet.AddClip(name + "_break", 18, steps, SheetClip::Wrap::Once).steps[3].event = "SendToBack";
}

// Strews count pieces over the given width and height and sends them outwards. The kinds are taken
// in turn, so one that is listed twice comes twice as often: plank, chip, plank with 12 pieces
// makes 8 planks and 4 chips. The list must not be empty, as the remainder divides by its size.
static std::vector<Piece> Scatter(const std::vector<Parts>& kinds, int count, double width, double height,
                                  unsigned seed) {
    Dice dice(seed);
    std::vector<Piece> pieces;
    for (int i = 0; i < count; ++i) {
        // The dice are rolled in a fixed order, here and in the braces below. One more roll would
        // change every piece after it.
        double x = dice.Between(-0.5, 0.5) * width, y = -dice.Between(0.15, 0.95) * height;
        pieces.push_back({kinds[size_t(i) % kinds.size()],
                          {x, y},
                          x * 0.16 + dice.Between(-2.5, 2.5),
                          dice.Between(-13, -4),
                          dice.Between(-0.5, 0.5)});
    }
    return pieces;
}

// Makes "NAME_0" to "NAME_2", from whole to nearly broken. For a damaged state draw is called four
// times, so it has to give the same parts for the same damage, or the picture would flicker while
// it shakes.
static void AddStates(ItemSheet& sheet, const std::string& name,
                      const std::function<Parts(int damage)>& draw) {
    for (int damage = 0; damage < 3; ++damage) {
        const std::string full = name + "_" + std::to_string(damage);
        int still = sheet.AddItem(full, draw(damage), "C_BODY");
        // The whole container has taken no blow, so its clip is the one still picture.
        if (damage == 0) {
            sheet.AddClip(full, 12, {still}, SheetClip::Wrap::Once);
            continue;
        }
        std::vector<int> shaken;  // the blow still shakes it
        // Right, left, right, each push weaker than the last. The still picture is added after
        // them, so the clip comes to rest on it.
        for (double push : {7.0, -5.0, 3.0})
            shaken.push_back(sheet.AddItem(full + (push > 5   ? "_a"
                                                   : push < 0 ? "_b"
                                                              : "_c"),
                                           Moved(draw(damage), push, 0), "C_BODY"));
        shaken.push_back(still);
        sheet.AddClip(full, 20, shaken, SheetClip::Wrap::Once);
    }
}

// The outline runs from -1 to 1, so size is half the length: 22 makes a crack 44 long before it is
// turned.
static Detail Crack(double x, double y, double size, double turn = 0) {
    Bone at({x, y}, turn, size);
    return {Blob({{-0.1, -1, true},
                  {0.25, -0.35, true},
                  {0.02, -0.1, true},
                  {0.45, 0.4, true},
                  {0.1, 0.25, true},
                  {0.15, 1, true},
                  {-0.15, 0.3, true},
                  {-0.4, 0.45, true},
                  {-0.08, -0.05, true},
                  {-0.3, -0.4, true}},
                 at),
            "#3a1c30", 0};
}

// Stands on y 0 and reaches up to -82. The details are painted in the order of the list: boards,
// hole or brace, frame, nails, cracks. At damage 2 the hole takes the place of the brace.
static Parts Crate(int damage) {
    const double w = 42, h = 82;
    const Path brace =
        Polygon({{-28, -22}, {-28, -36}, {20, -69}, {28, -69}, {28, -56}, {-20, -14}, {-28, -14}});
    std::vector<Detail> boards = {{Box(-w, -60, 2 * w, 2.5), "#9a5f3a", 0},
                                  {Box(-w, -42, 2 * w, 2.5), "#9a5f3a", 0},
                                  {Box(-w, -24, 2 * w, 2.5), "#9a5f3a", 0}};
    if (damage > 1)
        boards.push_back({Blob({{-24, -62, true},
                                {2, -66, true},
                                {14, -54, true},
                                {4, -46, true},
                                {12, -34, true},
                                {-10, -38, true},
                                {-26, -30, true},
                                {-18, -48, true}}),
                          "#3a1c30", 2});
    if (damage < 2) boards.push_back({brace, PALE_WOOD});
    for (const Path& frame :
         {Box(-w, -h, 2 * w, 13), Box(-w, -13, 2 * w, 13), Box(-w, -h, 13, h), Box(w - 13, -h, 13, h)})
        boards.push_back({frame, PALE_WOOD});
    // The first corner spells out std::pair, which gives the list its type; the bare braces after
    // it follow. 6.5 is half the frame's width of 13, so each nail sits in the middle of its
    // corner.
    for (auto [x, y] :
         {std::pair(-w + 6.5, -h + 6.5), {w - 6.5, -h + 6.5}, {-w + 6.5, -6.5}, {w - 6.5, -6.5}})
        boards.push_back({Oval(x, y, 2.4), "#6a3a34", 0});
    if (damage > 0) {
        boards.push_back(Crack(18, -34, 22, 10));
        boards.push_back(Crack(-20, -62, 17, 70));
    }
    if (damage > 1) boards.push_back(Crack(26, -66, 18, -30));
    Path body = damage > 1 ? Polygon({{-w, -h},
                                      {8, -h},
                                      {14, -h + 9},
                                      {20, -h},
                                      {w, -h + 3},
                                      {w, 0},
                                      {-w + 10, 0},
                                      {-w + 4, -10},
                                      {-w, -6}})
                           : Box(-w, -h, 2 * w, h);
    return {Round({body}, WOOD, 0.9, boards)};
}

static Parts Barrel(int damage) {
    // Pulls in the waist on both sides: at 7 the right side goes from 36 to 29, and the left from
    // -36 to -26.2.
    const double dent = damage > 1 ? 7 : 0;
    const Path body = Blob({{-27, -88},
                            {0, -92},
                            {27, -88},
                            {36 - dent, -46},
                            {27, -3},
                            {0, 2},
                            {-27, -3},
                            {-36 + dent * 1.4, -52}});
    std::vector<Detail> hoops;
    for (double y : {-74.0, -28.0})
        hoops.push_back({Blob({{-44, y, true},
                               {0, y + 6},
                               {44, y, true},
                               {44, y + 10, true},
                               {0, y + 16},
                               {-44, y + 10, true}}),
                         "#ffc02e", 1.6});
    for (double x : {-15.0, 1.0, 16.0}) hoops.push_back({Box(x, -92, 2.2, 94), "#8e2f3a", 0});
    // The 2 is the number of hoops pushed before the staves, so it must follow the list of heights
    // above. The cracks are added after the turn and so stay on top of both.
    std::rotate(hoops.begin(), hoops.begin() + 2, hoops.end());  // staves under the hoops
    if (damage > 0) hoops.push_back(Crack(10, -46, 24));
    if (damage > 1) {
        hoops.push_back(Crack(-16, -38, 22, 40));
        hoops.push_back(
            {Blob({{-6, -64, true}, {10, -60, true}, {16, -46, true}, {6, -38, true}, {-8, -46, true}}),
             "#3a1c30", 2});
    }
    return {Round({body}, "#d9472b", 1.9, hoops), Round({Oval(0, -87, 25, 6)}, "#8e2f3a", 0.4)};
}

static Parts TrashCan(int damage) {
    // Moves only the upper edge, so a battered can bends over while its foot stays in place.
    const double lean = damage > 1 ? 8 : 0;
    std::vector<Detail> ribs;
    // The tops stand 1.15 times as far out as the feet, which follows the can's taper: the rib at
    // 19 starts at 21.85.
    for (double x : {-20.0, -7.0, 6.0, 19.0})
        ribs.push_back({Polygon({{x * 1.15, -74}, {x * 1.15 + 4, -74}, {x + 4, 0}, {x, 0}}), "#6f84a4", 0});
    ribs.push_back({Box(-40, -60, 80, 5), "#c8d8ea", 1.4});
    if (damage > 0) ribs.push_back({Oval(12, -36, 14, 11), "#5f7394", 1.8});
    if (damage > 1) {
        ribs.push_back({Oval(-16, -24, 12, 15), "#5f7394", 1.8});
        ribs.push_back(Crack(-4, -48, 17, 60));
    }
    Parts can = {
        Round({Polygon({{-32 + lean, -74}, {32 + lean, -74}, {26, 0}, {-26, 0}})}, STEEL, 1.4, ribs)};
    // Put in front of the can in the list, so that it is painted behind it and only what rises
    // over the rim shows. The second insert goes before the first, which puts the round one
    // furthest back.
    if (damage > 0) {
        can.insert(can.begin(),
                   Round({Blob({{4, -70}, {10, -96}, {20, -84, true}, {26, -98, true}, {28, -70}})},
                         "#ffd84a", 0.6));
        can.insert(can.begin(), Round({Oval(-12 + lean, -80, 12)}, "#c04a6a", 0.7));
    }
    // The right end of the lid lifts by the whole tilt and the left by a fifth: at damage 2 that
    // is 14 against 2.8, so the lid gapes to one side.
    const double tilt = damage * 7;
    can.push_back(Round({Polygon({{-38 + lean, -74 - tilt * 0.2},
                                  {38 + lean, -74 - tilt},
                                  {34 + lean, -86 - tilt},
                                  {-30 + lean, -84 - tilt * 0.3}})},
                        "#b4c6dc", 0.7));
    can.push_back(Round({RoundBox(-9 + lean, -94 - tilt * 0.6, 20, 9, 4)}, "#7f93b0", 0.4));
    return can;
}

static Parts VendingMachine(int damage) {
    const double w = 52, h = 190;
    std::vector<Detail> face = {
        {RoundBox(-w + 8, -h + 10, 2 * w - 16, 24, 4), "#ffd84a", 2},
        {RoundBox(-w + 9, -h + 42, 66, 92, 4), damage > 1 ? Color("#2a3a68") : Color("#bfeaf8"), 2.2}};
    // Seeded anew on each call, because AddStates asks for the same machine several times.
    Dice dice(12);
    for (int row = 0; row < 3; ++row) {
        // The chance is rolled only at damage 2, where about half of the tins are missing. States
        // 0 and 1 skip it and so go through the same rolls for their colours.
        for (int i = 0; i < 4; ++i)
            if (damage < 2 || dice.Chance(0.5))
                face.push_back({RoundBox(-w + 14 + i * 15.5, -h + 50 + row * 28, 11, 19, 3),
                                dice.Pick<Color>({RED, AMBER, "#58b060", "#6a6ad0", PINK}), 1.3});
        face.push_back({Box(-w + 9, -h + 70 + row * 28, 66, 4), "#5a7aa8", 0});
    }
    face.push_back({RoundBox(28, -h + 44, 16, 34, 3), "#2a1a50", 1.8});
    // The lamp whose number equals the damage turns red, so the red light moves down as the
    // machine breaks.
    for (int i = 0; i < 3; ++i)
        face.push_back({Oval(36, -h + 52 + i * 9, 2.6), i == damage ? Color(RED) : Color(LIME), 0});
    face.push_back({Box(31, -h + 88, 10, 3), INK, 0});
    face.push_back({RoundBox(-w + 12, -42, 60, 24, 4), "#2a1a50", 2.2});
    face.push_back({Star(0, -h + 22, 9, 5, UPRIGHT), RED, 0});
    if (damage > 0) {
        face.push_back({Polygon({{-30, -h + 62},
                                 {-18, -h + 74},
                                 {0, -h + 60},
                                 {-12, -h + 78},
                                 {6, -h + 92},
                                 {-14, -h + 86},
                                 {-20, -h + 104},
                                 {-21, -h + 84},
                                 {-38, -h + 86},
                                 {-24, -h + 77}}),
                        Color("#ffffff"), 1.2});
        face.push_back({Oval(34, -70, 12, 16), "#8a2438", 1.8});
    }
    if (damage > 1) {
        face.push_back(Crack(-10, -60, 26, 30));
        face.push_back(Crack(34, -h + 30, 22));
    }
    const double lean = damage > 1 ? 7 : 0;
    return {Round({Box(-w + 6, -8, 16, 8), Box(w - 22, -8, 16, 8)}, "#3a2d63", 0.3),
            Round({Blob({{-w + lean, -h + 4, true},
                         {-w + 6 + lean, -h, true},
                         {w - 6 + lean, -h, true},
                         {w + lean, -h + 4, true},
                         {w, -6, true},
                         {-w, -6, true}})},
                  "#e04a58", 0.9, face)};
}

// Each container gets its three states and then its break under the same name, which is what ties
// them together. The size given to Scatter stays close to the drawn one, so that the pieces start
// from within its outline.
void AddContainers(ItemSheet& sheet) {
    const Parts plank = {Round({Polygon({{-26, -5}, {22, -6}, {27, 0}, {21, 6}, {-24, 5}})}, PALE_WOOD, 0.5)},
                chip = {Round({Polygon({{-10, -4}, {11, -6}, {5, 6}})}, WOOD, 0.4)};
    AddStates(sheet, "crate", Crate);
    AddBreak(sheet, "crate", Scatter({plank, chip, plank}, 12, 80, 82, 3), 82);

    const Parts stave = {
        Round({Blob({{-30, -5}, {0, -8}, {30, -5}, {30, 4}, {0, 2}, {-30, 4}})}, "#d9472b", 0.6)};
    const Parts hoop = {
        Round({Blob({{-28, -4, true}, {0, 5}, {28, -4, true}, {28, 2, true}, {0, 11}, {-28, 2, true}})},
              "#ffc02e", 0.4)};
    AddStates(sheet, "barrel", Barrel);
    AddBreak(sheet, "barrel", Scatter({stave, stave, hoop, chip}, 12, 62, 90, 5), 90);

    const Parts scrap = {Round({Polygon({{-18, -14}, {14, -17}, {19, 10}, {-10, 14}})}, STEEL, 0.8)},
                lid = {Round({Oval(0, 0, 30, 7)}, "#b4c6dc", 0.7),
                       Round({RoundBox(-8, -12, 16, 7, 3)}, "#7f93b0", 0.3)};
    const Parts peel = {Round({Blob({{-12, 3}, {-6, -7, true}, {0, 0}, {8, -8, true}, {12, 4}})}, "#ffd84a",
                              0.5)},
                tin = {Round({RoundBox(-9, -6, 18, 12, 3)}, "#c04a6a", 0.6)};
    std::vector<Piece> rubbish = Scatter({scrap, peel, tin, scrap}, 11, 56, 74, 8);
    // The lid is no part of the scatter: it starts on top and flies almost straight up. At -15 it
    // climbs for about 6.5 frames to -133, and it would land only after 17, so it is still in the
    // air when the 16 drawings end.
    rubbish.push_back({lid, {0, -84}, 1.2, -15, 0.34});
    AddStates(sheet, "trash_can", TrashCan);
    AddBreak(sheet, "trash_can", rubbish, 80);

    const Parts panel = {Round({Polygon({{-26, -18}, {22, -22}, {27, 14}, {-20, 19}})}, "#e04a58", 0.8)};
    const Parts red = {Round({RoundBox(-6, -10, 12, 20, 3)}, RED, 0.6)},
                green = {Round({RoundBox(-6, -10, 12, 20, 3)}, "#58b060", 0.6)},
                blue = {Round({RoundBox(-6, -10, 12, 20, 3)}, "#6a6ad0", 0.6)};
    const Parts shard = {Round({Polygon({{-9, 7}, {0, -12}, {10, 6}})}, "#bfeaf8", 0.3)};
    AddStates(sheet, "vending_machine", VendingMachine);
    // Seven kinds for 21 pieces, so each comes three times. Panel and shard are listed twice and
    // make six each.
    AddBreak(sheet, "vending_machine",
             Scatter({panel, red, shard, green, panel, blue, shard}, 21, 96, 185, 10), 185);
}

// A smaller relative of AddBreak that uses the same Scatter but has no ground, so the shards
// neither land nor blink.
void AddShards(ItemSheet& sheet) {
    const std::vector<Parts> glass = {{Round({Polygon({{-8, 5}, {-2, -9}, {9, 3}})}, GLASS, 0.3)},
                                      {Round({Polygon({{-6, -4}, {7, -6}, {3, 6}})}, "#8ae0a8", 0.3)},
                                      {Round({Polygon({{-4, 4}, {0, -6}, {5, 3}})}, GLASS, 0.3)}};
    const int count = 12;
    std::vector<int> steps;
    std::vector<Piece> pieces = Scatter(glass, 11, 26, 20, 21);
    for (int i = 0; i < count; ++i)  // around its own middle: the game lets the whole cloud fall
        steps.push_back(
            sheet.AddDrawing("glass_shards_" + std::to_string(i), {-90, -70, 90, 60}, [&](cairo_t* c) {
                // A flash in the first two drawings only, growing from 26 to 34 while its alpha
                // drops from 0.9 to 0.55.
                if (i < 2)
                    Flat(c, Star(0, 0, 26 + i * 8, 8, 0.2, 0.4), Color("#eafff0").Alpha(0.9 - i * 0.35));
                for (const Piece& piece : pieces) {
                    Saved saved(c);
                    double t = i + 1;
                    // Compared with AddBreak, the shards drift 1.4 times as fast sideways and rise
                    // at half speed. The 0.42 stands for a pull of 0.84 against 2.3 there, so the
                    // cloud opens up more than it falls.
                    cairo_translate(c, piece.from.x + piece.x * t * 1.4,
                                    std::min(46.0, piece.from.y + piece.y * t * 0.5 + 0.42 * t * t));
                    cairo_rotate(c, piece.spin * 2 * t);
                    DrawParts(c, piece.parts);
                }
            }));
    sheet.AddClip("glass_shards", 20, steps, SheetClip::Wrap::Once);
}
