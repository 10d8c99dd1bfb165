// A boulder that would rather not roll, and the fist that the street has under its pavement.
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/supers/Pictures.h"

static const Color STONE = "#a88a72", PALE = "#d8bc9a", MOSS = "#8ac04a";

// The lines go over parts already painted, so this is called after DrawBig.
static void Cracks(cairo_t* c, const std::vector<std::vector<Point>>& lines) {
    for (const auto& line : lines) Strokes(c, {Polyline(line)}, {{5, Shade(STONE)}});
}

static void DrawBoulder(cairo_t* c) {
    std::vector<Point> rim;
    Dice dice(11);
    for (int i = 0; i < 15; ++i) {
        // Fifteen steps of 0.41888 make a full turn. The radius varies between 213 and 239, which
        // leaves room for the thick outline within the picture's half size of 260. Every third
        // point is marked true, which gives five corners between round stretches.
        const double a = i * 0.41888, r = 232 * dice.Between(0.92, 1.03);
        rim.push_back({r * std::cos(a), r * std::sin(a), i % 3 == 0});
    }
    DrawBig(
        c,
        {{.paths = {Blob(rim)},
          .color = STONE,
          .details = {{Blob({{-260, -90}, {-180, -230}, {-30, -262}, {-90, -170}, {-150, -150}, {-180, -60}}),
                       MOSS, 3},
                      {Oval(-110, 120, 40, 30), Shade(STONE), 0},
                      {Oval(140, 140, 30, 22), Shade(STONE), 0},
                      {Oval(-20, 186, 22, 16), Shade(STONE), 0}},
          .line = 4,
          .depth = 4}});
    Cracks(c, {{{170, -150}, {120, -120}, {132, -84}}, {{-200, 20}, {-150, 34}, {-140, 70}}});
    // The opposite tempers make one worried face: the left brow rises to the right and the right
    // one falls to the right, so both are highest between the eyes, at about -105 and -109.
    DrawEye(c, -30, -40, 42, -1);
    DrawEye(c, 84, -44, 42, 1);
    Flat(c, Blob({{-10, 66}, {30, 46}, {80, 62}, {84, 110}, {34, 130}, {-12, 108}}), "#5a1f38", 8);
    Flat(c, Oval(34, 114, 28, 14), "#ff6a7a");
}

static void DrawFist(cairo_t* c) {
    auto rock = [](std::vector<Point> points, const Color& color) {
        return Part{.paths = {Blob(points)}, .color = color, .line = 4, .depth = 2.4};
    };
    // The order builds the fist from back to front: forearm, palm, four fingers from left to
    // right, and last the thumb, which lies across the fingers.
    DrawBig(c,
            {rock({{-120, 20, true},
                   {-134, -250, true},
                   {-60, -290},
                   {80, -290},
                   {138, -250, true},
                   {126, 20, true}},
                  STONE),
             rock({{-204, -330},
                   {-196, -450},
                   {-110, -500},
                   {80, -506},
                   {188, -460},
                   {210, -350},
                   {170, -250},
                   {60, -210},
                   {-100, -214},
                   {-184, -256}},
                  STONE),
             rock({{-206, -440}, {-198, -540}, {-150, -574}, {-104, -540}, {-98, -420}, {-150, -390}}, PALE),
             rock({{-106, -450}, {-100, -566}, {-48, -602}, {0, -566}, {4, -430}, {-50, -398}}, PALE),
             rock({{0, -450}, {6, -566}, {56, -598}, {106, -560}, {108, -430}, {54, -396}}, PALE),
             rock({{108, -430}, {112, -536}, {156, -564}, {204, -524}, {206, -410}, {156, -380}}, PALE),
             rock({{-214, -330},
                   {-170, -390},
                   {-60, -384},
                   {50, -360},
                   {78, -310},
                   {40, -270},
                   {-70, -280},
                   {-180, -270}},
                  Mix(STONE, PALE, 0.6))});
    // Cracks and moss come after all the rocks, as they run over the joints between them.
    Cracks(c, {{{60, -60}, {20, -110}, {50, -150}, {26, -190}},
               {{-90, -20}, {-60, -70}, {-84, -100}},
               {{120, -300}, {90, -330}},
               {{-60, -500}, {-40, -470}, {-56, -440}}});
    Flat(c,
         Blob({{-130, -250}, {-60, -270}, {20, -262}, {-10, -236}, {-40, -200}, {-70, -232}, {-104, -196}}),
         MOSS, 4);
}

static void DrawRubble(cairo_t* c) {  // what a fist from below leaves of the street
    Dice dice(6);
    std::vector<Part> slabs;
    for (int i = 0; i < 9; ++i) {
        // The nine slabs form a heap. Side goes from -1 to 1, and the square lifts the middle one
        // to -56 while the two ends lie at -10. The tilt grows outwards in the same way, from
        // about 0 in the middle to 40 at the ends, give or take 16.
        const double x = -340 + i * 85, side = x / 340;
        // The bone carries place, tilt and size. The outline below is given in parts of its
        // length, so one list of points serves slabs of 64 to 88.
        const Bone b({x, -10 - 46 * (1 - side * side)}, side * 40 + dice.Between(-16, 16),
                     dice.Between(64, 88));
        slabs.push_back(
            {.paths = {Blob({{-0.9, -0.6, true},
                             {-0.2, -1.1, true},
                             {0.7, -0.8, true},
                             {1, 0.5, true},
                             {0, 0.9, true},
                             {-0.8, 0.7, true}},
                            b)},
             .color = i % 2 ? "#5a4a7e" : "#6a5a90",
             .details = {{Polygon({b.At(-0.6, -0.2), b.At(0.5, -0.4), b.At(0.54, -0.2), b.At(-0.56, 0)}),
                          Color("#e8d8f4"), 0}},
             .line = 4,
             .depth = 2});
    }
    DrawParts(c, slabs);
}

void AddEarth(PictureSheet& sheet) {
    sheet.AddCentred("boulder", 520, 520, DrawBoulder);
    // The anchor lies 40 above the lower edge of the picture. The forearm goes on to 20 below the
    // anchor, so that it does not end right at the ground.
    sheet.AddAt("fist", 480, 680, 240, 640, DrawFist);
    sheet.AddAt("rubble", 920, 280, 460, 180, DrawRubble);
    for (int i = 0; i < 2; ++i)
        sheet.AddCentred("rock_" + std::to_string(i), 110, 110, [i](Canvas& c) {
            // One outline serves both rocks: the second is turned by 70 and paler, so that they do
            // not look alike.
            const Bone b({0, 0}, i * 70.0, 38);
            DrawParts(c, {{.paths = {Blob({{-1, -0.2, true},
                                           {-0.4, -0.9},
                                           {0.5, -0.8, true},
                                           {1, 0.1},
                                           {0.5, 0.8, true},
                                           {-0.5, 0.8}},
                                          b)},
                           .color = i ? PALE : STONE,
                           .line = 3,
                           .depth = 1.6}});
        });
    sheet.AddCentred("word", 680, 300, [](Canvas& c) { DrawWord(c, "KRUNCH!", 86, "#8a5a3a", "#ffe0a8"); });
}
