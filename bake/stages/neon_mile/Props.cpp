/*
 * Fills a picture sheet with the street's loose things: furniture, an open manhole, a lamp post,
 * small moving life and lights that blink over the painted signs. AddProps is the one way in and
 * runs the groups in turn; they share nothing but the sheet and two iron colours. A picture is
 * entered under a name, with its extents and a lambda that paints it around the origin. Moving
 * pieces are either loops, painted from a turn value, or clips that list already added pictures
 * step by step.
 */
#include "bake/stages/neon_mile/NeonMile.h"

#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"

static const Color IRON = "#3a2d63", PALE_IRON = "#54488a";

// These stand on the ground: the origin is the middle of the foot and heights are negative. The
// shadow is painted first so that the object covers its inner part. Judged by the drawings, the
// three extents are the reach to the sides, above and below, so enlarge them when a shape grows.
static void AddStreetFurniture(PictureSheet& sheet) {
    sheet.Add("hydrant", {40, 90, 14}, [](Canvas& c) {
        FootShadow(c, 30);
        const Color red = "#d8483e";
        // The cross piece is listed before the body, so only its ends show, 9 on either side.
        DrawParts(c, {{.paths = {RoundBox(-24, -50, 48, 15, 5)}, .color = Shade(red)},
                      {.paths = {RoundBox(-15, -62, 30, 62, 5)}, .color = red, .depth = 1.3},
                      {.paths = {Blob({{-18, -60, true}, {-13, -74}, {0, -80}, {13, -74}, {18, -60, true}})},
                       .color = red},
                      {.paths = {RoundBox(-20, -9, 40, 9, 3)}, .color = red},
                      {.paths = {Oval(0, -42, 9)}, .color = AMBER, .depth = 0.6}});
    });
    sheet.Add("mailbox", {50, 130, 14}, [](Canvas& c) {
        FootShadow(c, 38);
        const Color blue = "#3f6ac0";
        // The feet reach up to -22 and the box comes down to -18, so the box covers the joint.
        DrawParts(c, {{.paths = {Box(-24, -22, 8, 22), Box(16, -22, 8, 22)}, .color = IRON},
                      {.paths = {Blob({{-30, -18, true},
                                       {-30, -92, true},
                                       {-24, -114},
                                       {0, -120},
                                       {24, -114},
                                       {30, -92, true},
                                       {30, -18, true}})},
                       .color = blue,
                       .details = {{Box(-30, -82, 60, 6), CREAM, 0},
                                   {RoundBox(-18, -104, 36, 9, 3), INK, 0},
                                   {RoundBox(-13, -62, 26, 26, 3), CREAM, 1.6}},
                       .depth = 1.3}});
        Strokes(c, {Polyline({{-13, -60}, {0, -48}, {13, -60}})}, {{2.4, INK}});
    });
    sheet.Add("bin", {40, 110, 14}, [](Canvas& c) {
        FootShadow(c, 30);
        std::vector<Detail> slats;
        // Five slats, at -20, -10, 0, 10 and 20. They are upright while the bin narrows to its
        // foot.
        for (double x = -20; x < 24; x += 10) slats.push_back({Box(x, -64, 3, 58), "#2a5a68", 0});
        // The paper comes before the rim, and its lower edge at -70 lies behind the rim's band
        // from -76 to -65, so it seems to stick out of the opening.
        DrawParts(
            c,
            {{.paths = {Polygon({{-26, -68}, {26, -68}, {21, 0}, {-21, 0}})},
              .color = "#3f8a90",
              .details = slats,
              .depth = 1.2},
             {.paths = {Polygon({{8, -84}, {20, -92}, {22, -70}, {6, -70}})}, .color = CREAM, .depth = 0.5},
             {.paths = {RoundBox(-30, -76, 60, 11, 5)}, .color = "#58a8a8", .depth = 0.6}});
    });
    sheet.Add("planter", {80, 130, 14}, [](Canvas& c) {
        FootShadow(c, 62);
        // A Dice of its own with a constant seed keeps the plant independent of rolls made for
        // other pictures. Changing the order of the rolls below still gives another plant.
        Dice dice(4);
        std::vector<Path> leaves;
        // Six leaves, from -42 to 43 in steps of 17, each lifted by up to 22.
        for (double x = -42; x <= 44; x += 17) leaves.push_back(Oval(x, -60 - dice.Between(0, 22), 20, 22));
        DrawPart(c, {.paths = leaves, .color = "#3f8f72", .line = OUTER, .depth = 1.7});
        for (int i = 0; i < 11; ++i) {
            double x = dice.Between(-48, 48), y = -58 - dice.Between(0, 34);
            Flat(c, Star(x, y, 7, 5, dice.Between(0, 3), 0.55), dice.Pick<Color>({PINK, CREAM, AMBER}), 1.6);
        }
        // The pot follows the plants because it has to hide the leaves' lower ends: they reach
        // down to -38 and its rim starts at -52.
        DrawParts(c, {{.paths = {Polygon({{-56, -46}, {56, -46}, {48, 0}, {-48, 0}})},
                       .color = "#a8607a",
                       .details = {{Box(-60, -30, 120, 5), "#c88098", 0}},
                       .depth = 1.2},
                      {.paths = {RoundBox(-60, -52, 120, 12, 3)}, .color = "#c88098", .depth = 0.6}});
    });
    sheet.Add("bench", {90, 100, 14}, [](Canvas& c) {
        FootShadow(c, 78);
        const Color wood = "#c07a4a";
        // The order goes from back to front: dark uprights, the two back boards, the seat, then
        // the paler front legs.
        DrawParts(
            c,
            {{.paths = {Box(-62, -78, 7, 78), Box(55, -78, 7, 78)}, .color = IRON},
             {.paths = {RoundBox(-72, -82, 144, 10, 3)}, .color = wood, .depth = 0.5},
             {.paths = {RoundBox(-72, -67, 144, 10, 3)}, .color = wood, .depth = 0.5},
             {.paths = {RoundBox(-76, -42, 152, 12, 4)}, .color = Mix(wood, "#ffffff", 0.15), .depth = 0.6},
             {.paths = {Box(-66, -31, 8, 31), Box(58, -31, 8, 31)}, .color = PALE_IRON}});
    });
    sheet.Add("phone", {50, 210, 14}, [](Canvas& c) {
        FootShadow(c, 42);
        const Color red = "#c83f58";
        DrawParts(c, {{.paths = {RoundBox(-36, -190, 72, 190, 6)}, .color = red, .depth = 1.3},
                      {.paths = {RoundBox(-40, -202, 80, 24, 6)}, .color = red}});
        // The lit pane goes over the red body, then the telephone, and the glazing bars last, so
        // that the telephone appears to hang inside.
        Ramp(c, RoundBox(-27, -166, 54, 142, 3), {"#ffe8b0", "#ffb878", "#a85a88"});
        Flat(c, RoundBox(-10, -130, 24, 36, 4), IRON, 2);
        Flat(c, Capsule({-5, -124}, {-5, -104}, 4, 4), "#8a7ac0", 1.8);
        for (double x : {-10.0, 7.0}) Flat(c, Box(x, -166, 3.4, 142), red);
        // Four cross bars, from -138 to -54, split the pane into five rows of nearly equal height.
        for (double y = -138; y < -30; y += 28) Flat(c, Box(-27, y, 54, 3.4), red);
        // The bars run right up to the pane's edge and cover its outline, so the line is drawn
        // again.
        Strokes(c, {RoundBox(-27, -166, 54, 142, 3)}, {{2.6, INK}});
        Painted(c, "PHONE", 0, -196, 11, CREAM);
        Glow(c, 0, -110, 60, 110, AMBER.Alpha(0.16));
    });
    sheet.Add("papers", {40, 110, 14}, [](Canvas& c) {
        FootShadow(c, 32);
        DrawParts(c, {{.paths = {Box(-18, -26, 7, 26), Box(11, -26, 7, 26)}, .color = IRON},
                      {.paths = {RoundBox(-28, -96, 56, 74, 5)},
                       .color = "#e0963a",
                       .details = {{RoundBox(-20, -86, 40, 34, 2), "#fff0d2", 1.8},
                                   {Box(-14, -66, 28, 3), INK, 0},
                                   {Box(-14, -60, 20, 3), INK, 0}},
                       .depth = 1.1}});
        Painted(c, "NEWS", 0, -82, 9, "#b0405a");
    });
    sheet.Add("menu", {40, 100, 14}, [](Canvas& c) {
        FootShadow(c, 30);
        // A single outline makes both board and feet: the notch between the feet rises to -14. The
        // dark writing surface is laid on top.
        DrawParts(
            c, {{.paths = {Polygon(
                     {{-22, -84}, {22, -84}, {30, 0}, {22, 0}, {19, -14}, {-19, -14}, {-22, 0}, {-30, 0}})},
                 .color = "#b8704a"},
                {.paths = {Polygon({{-17, -78}, {17, -78}, {22, -20}, {-22, -20}})},
                 .color = "#2f2a58",
                 .depth = 0.4}});
        for (double y : {-58.0, -49.0, -40.0, -31.0})
            Flat(c, Box(-13, y, y < -50 ? 22 : 26, 2.6), CREAM.Alpha(0.8));
        Painted(c, "OPEN", 0, -73, 9, AMBER);
    });
    sheet.Add("cone", {34, 70, 12}, [](Canvas& c) {
        FootShadow(c, 26);
        DrawParts(c, {{.paths = {RoundBox(-23, -8, 46, 9, 3)}, .color = "#d85a2e"},
                      {.paths = {Polygon({{-15, -8}, {-4, -54}, {4, -54}, {15, -8}})},
                       .color = "#ff7a3a",
                       .details = {{Box(-20, -28, 40, 9), CREAM, 0}, {Box(-20, -46, 40, 7), CREAM, 0}},
                       .depth = 1.1}});
    });
    sheet.Add("scooter", {100, 130, 14}, [](Canvas& c) {
        FootShadow(c, 84);
        const Color mint = "#4fc0a8";
        // The wheels come first so that the body can cover their upper parts.
        for (double x : {-52.0, 54.0})
            DrawPart(c, {.paths = {Oval(x, -20, 20)},
                         .color = IRON,
                         .details = {{Oval(x, -20, 9), "#b0a8d0", 1.6}},
                         .line = OUTER});
        // The steering column is listed before the body, which hides its lower end, and the saddle
        // and headlamp go on last.
        DrawParts(c, {{.paths = {Capsule({54, -22}, {34, -100}, 5, 5), Capsule({34, -100}, {20, -104}, 4, 4)},
                       .color = PALE_IRON},
                      {.paths = {Blob({{-74, -40},
                                       {-60, -72, true},
                                       {-8, -68, true},
                                       {0, -32},
                                       {26, -30, true},
                                       {34, -84},
                                       {48, -84, true},
                                       {46, -22, true},
                                       {-30, -16, true},
                                       {-36, -36}})},
                       .color = mint,
                       .depth = 1.3},
                      {.paths = {RoundBox(-68, -82, 62, 15, 7)}, .color = "#5a3a58", .depth = 0.7},
                      {.paths = {Oval(45, -88, 8)}, .color = CREAM, .depth = 0.6}});
    });
    sheet.Add("street_tree", {130, 280, 14}, [](Canvas& c) {
        FootShadow(c, 44);
        // A constant seed again, so this tree does not depend on the planter's rolls.
        Dice dice(8);
        Tree(c, 0, 0, 245, "#3a7f78", dice);
        // The guard is painted after the tree so that it stands before the trunk: five bars, then
        // two hoops across them.
        for (double x = -24; x <= 24; x += 12) Flat(c, Box(x - 2, -58, 4, 58), IRON, 1.4);
        for (double y : {-54.0, -26.0}) Flat(c, RoundBox(-29, y, 58, 6, 2), IRON, 1.6);
        Bulbs(c, {-64, -152}, {66, -144}, 18, 7, {AMBER, PINK, TEAL});
    });
    sheet.Add("traffic_light", {60, 330, 14}, [](Canvas& c) {
        FootShadow(c, 24);
        DrawParts(c, {{.paths = {Box(-5, -300, 10, 300)}, .color = PALE_IRON},
                      {.paths = {RoundBox(-12, -22, 24, 22, 4)}, .color = IRON},
                      {.paths = {RoundBox(-18, -308, 36, 92, 8)}, .color = "#3a3458", .depth = 0.8}});
        // Only the top lamp is lit: it gets a glow under a bright disc, while the other two are
        // dull discs. The lamps are 28 apart, with 18 from the outer centres to the ends of the
        // housing.
        Glow(c, 0, -290, 50, 50, RED.Alpha(0.6));
        Flat(c, Oval(0, -290, 10), "#ff6a52", 2);
        Flat(c, Oval(0, -262, 10), "#5a4a28", 2);
        Flat(c, Oval(0, -234, 10), "#1f4a48", 2);
    });
    sheet.Add("bus_stop", {120, 230, 14}, [](Canvas& c) {
        FootShadow(c, 104);
        // The pane is see-through and goes first, so posts, roof and bench stay in full colour.
        // The slanted streak on it is the reflection.
        Flat(c, Box(-84, -190, 168, 158), Color("#a8c8f0").Alpha(0.2));
        Flat(c, Polygon({{-50, -190}, {-10, -190}, {-60, -32}, {-84, -32}, {-84, -90}}), Color(1, 1, 1, 0.1));
        DrawParts(c, {{.paths = {Box(-92, -200, 9, 200), Box(83, -200, 9, 200)}, .color = PALE_IRON},
                      {.paths = {Polygon({{-112, -198}, {112, -198}, {104, -216}, {-104, -216}})},
                       .color = "#5ab0a8"},
                      {.paths = {RoundBox(-74, -44, 100, 10, 4)}, .color = "#c07a4a", .depth = 0.5},
                      {.paths = {Box(-62, -34, 6, 34), Box(10, -34, 6, 34)}, .color = IRON}});
        // The poster case is built in layers of frame, picture, star and word; the glow comes
        // after them so that it tints the whole case.
        Flat(c, RoundBox(36, -170, 42, 128, 3), IRON, 2.4);
        Ramp(c, Box(40, -166, 34, 120), {"#ff9ac0", "#ffce8a"});
        Flat(c, Star(57, -118, 15, 7), CREAM, 2);
        Painted(c, "FIZZ", 57, -84, 11, "#8a2a5a");
        Glow(c, 57, -106, 66, 100, PINK.Alpha(0.22));
        Painted(c, "BUS 19", -30, -212, 10, "#20305a");
    });
    sheet.Add("barrier", {70, 80, 14}, [](Canvas& c) {
        FootShadow(c, 58);
        // The board's path is used three times: as the part, as the clip for the stripes and as
        // the closing outline.
        const Path board = RoundBox(-56, -62, 112, 24, 3);
        DrawParts(c, {{.paths = {Polygon({{-42, -66}, {-34, -66}, {-28, 0}, {-38, 0}}),
                                 Polygon({{34, -66}, {42, -66}, {38, 0}, {28, 0}})},
                       .color = PALE_IRON},
                      {.paths = {board}, .color = CREAM, .depth = 0.6}});
        Clipped(c, board, [&] {
            // Stripes are 16 wide with gaps of 16 and lean by 14. The first starts at -70, outside
            // the board, so that its left end is not left bare; the clip trims what sticks out.
            for (double x = -70; x < 60; x += 32)
                Flat(c, Polygon({{x, -38}, {x + 14, -62}, {x + 30, -62}, {x + 16, -38}}), "#e0503a");
        });
        // The stripes have covered the inner half of the board's outline, so it is drawn once
        // more.
        Strokes(c, {board}, {{2.4, INK}});
    });
}

static void AddOpenManhole(PictureSheet& sheet) {
    // The whole scene is repainted for a given turn, but only the glow and the sparks depend on
    // it; the hole, the lid and the cables stay still.
    sheet.AddLoop("manhole", 12, 12, {150, 110, 40}, [](Canvas& c, double turn) {
        Flat(c, Oval(0, 0, 56, 18), "#67589c", 3);
        Ramp(c, Oval(0, 0, 47, 13), {"#0c0820", "#1f6a70"});
        Flat(c, Oval(-96, 12, 46, 14), "#3a3068", 3);  // the lid
        // The same oval 4 higher in a lighter colour leaves a dark edge below, which gives the lid
        // its thickness.
        Flat(c, Oval(-96, 8, 46, 14), "#67589c", 2.4);
        for (double k = -28; k < 28; k += 15) Flat(c, RoundBox(-96 + k, 2, 9, 12, 3), "#463a74");
        double aside = -14;
        for (const Color& rubber : {Color("#b04a70"), Color("#3a9aa4"), Color("#c08e46")}) {
            // The cables start at -14, -1 and 12. Their far ends drop a little from one to the
            // next, at about -30, -26 and -22, so they do not run together.
            Strokes(c, {Curve({aside, 8}, {aside + 16, -30}, {aside + 58, -26 + aside * 0.3})},
                    {{10, INK}, {6, rubber}});
            aside += 13;
        }
        // 12.566 is about four pi, so the glow swells twice per loop, between 0.2 and 0.4, and
        // ends where it began. Another factor needs to be a multiple of two pi as well, or the
        // loop will jump.
        Glow(c, 0, -14, 100, 70, TEAL.Alpha(0.3 + 0.1 * std::sin(turn * 12.566)));
        if (turn >= 0.3) return;  // now and then it sparks
        // The seed is the current twelfth of the loop, so the sparks take a new shape from one
        // twelfth to the next yet come out the same on each bake. Below the limit of 0.3 that
        // gives the seeds 0 to 3.
        Dice dice(unsigned(turn * 12));
        for (int i = 0; i < 2; ++i) {
            const double x = dice.Between(-24, 24), lean = dice.Between(-26, 26);
            Neon(c, {Polyline({{x, -4}, {x + lean - 8, -30}, {x + lean + 8, -36}, {x + lean * 2, -66}})},
                 TEAL, 2.6);
        }
    });
    // Unlike the things on the ground, this picture is centred on its origin, with equal reach
    // above and below, and has no shadow.
    sheet.Add("screen_glass", {124, 70, 70}, [](Canvas& c) {  // over the television's picture
        // One unit in three is darkened to make scan lines. The frame is stroked after them and
        // covers their ends.
        for (double y = -68; y < 68; y += 3) Flat(c, Box(-120, y, 240, 1), INK.Alpha(0.2));
        Flat(c, Polygon({{-70, -68}, {-20, -68}, {-90, 68}, {-120, 68}, {-120, 30}}), Color(1, 1, 1, 0.09));
        // The frame has to follow the lines and the streak, as both run out to the edge it covers.
        Strokes(c, {RoundBox(-120, -67, 240, 134, 12)}, {{7, "#140e30"}});
        Flat(c, Oval(-100, -50, 5), RED, 1.4);
        Painted(c, "LIVE", -72, -56, 12, CREAM);
    });
}

static void AddForeground(PictureSheet& sheet) {
    sheet.Add("lamp_post", {330, 700, 30}, [](Canvas& c) {
        // The lamp hangs 96 to the left of the post, which stands at the origin. The beam spreads
        // 200 to either side of the head and so reaches -296, which is why the picture needs such
        // a wide extent.
        const double head = -96;
        const Path beam = Polygon({{head - 30, -566}, {head + 30, -566}, {head + 200, 20}, {head - 200, 20}});
        // The beam fades from an alpha of 0.2 at the lamp to 0 at its foot, so it has no hard
        // lower edge on the street.
        Ramp(c, beam, {Color(1, 0.85, 0.5, 0.2), Color(1, 0.7, 0.45, 0)});
        // Keep this call after the beam and before the solid parts; the post, the head and the
        // lamp's own glow are painted afterwards.
        MakeLight(c);
        DrawParts(
            c,
            {{.paths = {Capsule({0, -600}, {0, 30}, 7, 9), Capsule({0, -600}, {head + 6, -610}, 6, 5)},
              .color = IRON,
              .depth = 0.7},
             {.paths = {Box(-17, -70, 34, 110)}, .color = IRON, .depth = 0.7},
             {.paths = {Box(-13, -430, 26, 10), Box(-12, -96, 24, 8)}, .color = IRON, .depth = 0.7},
             {.paths = {Blob(
                  {{head - 34, -576, true}, {head - 18, -606}, {head + 18, -606}, {head + 34, -576, true}})},
              .color = IRON,
              .depth = 0.7}});
        Flat(c, Oval(head, -571, 26, 9), "#fff2c0", 2);
        Glow(c, head, -568, 120, 96, AMBER.Alpha(0.6));
    });
}

// The kit's helpers do the drawing; only names and colours are chosen here. The pigeon's second
// colour is derived from its first, so change both literals together.
static void AddMotion(PictureSheet& sheet) {
    AddSteam(sheet, "steam", "#cdb8f0");
    AddFireflies(sheet, "fireflies", LIME);
    AddDrip(sheet, "drip", "#d8c8ff");
    AddCat(sheet, "cat", "#3c2f5c");
    AddBird(sheet, "pigeon", "#8a86b8", Shade("#8a86b8"));
}

// Lamps that come and go over the painted ones of the houses. Each name tells what it belongs to.
static void AddLightShows(PictureSheet& sheet) {
    for (auto [name, width] : {std::pair("cinema_bulbs", 800.0)})
        sheet.AddLoop(name, 5, 3, {420, 290, 0}, [&](Canvas& c, double turn) {
            // A width of 800 gives 30 bulbs to a row. Adding a half rounds the phase: a turn of
            // one third must give 1 even if the product falls just short of it.
            int count = int(width / 26), phase = int(turn * 3 + 0.5);
            for (double y : {-262.0, -198.0})
                for (int i = 0; i < count; ++i)
                    if (i % 3 == phase)
                        Glow(c, -width / 2 + 34 + (width - 68) * (i + 0.5) / count, y, 21, 21,
                             Color("#fff0c0").Alpha(0.95));
            MakeLight(c);
        });
    // An unlit sign laid over the lit one for a moment.
    for (auto [name, text, height, tube] : {std::tuple("flicker_krillo", "KRILLO", 36.0, TEAL),
                                            {"flicker_torqo", "TORQO", 32.0, TEAL},
                                            {"flicker_snippo", "SNIPPO", 28.0, PINK}}) {
        // The sign with its tube switched off, centred on the origin by starting half its height
        // above it. The lambda refers to the loop's variables, so it has to be run before this
        // pass ends.
        int off = sheet.Add(std::string(name) + "_off", {170, 60, 60},
                            [&](Canvas& c) { NeonSign(c, text, 0, -height / 2, height, tube, false); });
        // The picture for the lit state is empty, because the lit sign is already painted on the
        // house and only has to show through.
        int on = sheet.Add(std::string(name) + "_on", {2, 2, 2}, [](Canvas&) {});
        // The clip rests on the empty picture for 40 of its 46 steps. The sign goes out for two
        // steps, then one, then three, with short returns between, which reads as a faulty tube.
        // The listed steps must stay below 46.
        std::vector<int> steps(46, on);
        for (int at : {20, 21, 23, 26, 27, 28}) steps[size_t(at)] = off;
        sheet.AddClip(name, 14, steps);
    }
}

// The picture names are what the sheet's entries are known by, so a new prop needs one that no
// group uses yet. AddLightShows also builds names by adding _off and _on to its own.
void neon_mile::AddProps(PictureSheet& sheet) {
    AddStreetFurniture(sheet);
    AddOpenManhole(sheet);
    AddForeground(sheet);
    AddMotion(sheet);
    AddLightShows(sheet);
}
