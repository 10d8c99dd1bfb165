#include "bake/screens/ending/Tableaux.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/screens/ending/Settings.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Street.h"

using Arm = std::array<double, 3>;
static const double Y = FOOTING, BIG = 1.6;
static const Color WOOD = "#b87848", WOOL = "#ff7ab0", STEEL = "#a8b4d0";

// ---- Props

static void Solid(cairo_t* c, const Path& shape, const Color& color, std::vector<Detail> details = {}) {
    DrawParts(c,
              {{.paths = {shape}, .color = color, .details = std::move(details), .line = 2.4, .depth = 1.6}});
}

static void Steam(cairo_t* c, Point from, double height, double turn) {
    for (double side : {-1.0, 0.0, 1.0}) {
        std::vector<Point> wisp;
        for (double up = 0; up <= 1; up += 0.1)
            wisp.push_back(
                {from.x + side * height * 0.26 + 6 * Swing(turn + (side * 0.3 - up)), from.y - up * height});
        Strokes(c, {Polyline(wisp)}, {{6, Color("#ffffff").Alpha(0.55)}});
    }
}

static void Bowl(cairo_t* c, Point foot, double turn, double half = 34) {
    const Bone bowl(foot, 0, half);
    Steam(c, bowl.At(0, -1.1), half * 1.4, turn);
    Solid(c, Oval(foot.x, foot.y - half * 0.85, half * 0.9, half * 0.26), "#ffd060");
    Solid(c,
          Blob({{-1, -0.8, true},
                {1, -0.8, true},
                {0.74, -0.24},
                {0.4, 0, true},
                {-0.4, 0, true},
                {-0.74, -0.24}},
               bowl),
          CREAM, {{Box(foot.x - half, foot.y - half * 0.62, half * 2, half * 0.16), RED, 0}});
}

static void Stool(cairo_t* c, double x, double top) {
    for (double side : {-1.0, 1.0}) Solid(c, Capsule({x + side * 22, top}, {x + side * 32, Y}, 6, 5), WOOD);
    Solid(c, RoundBox(x - 42, top, 84, 18, 8), "#d8404a");
}

static void Table(cairo_t* c, double x, double half, double top) {
    for (double side : {-1.0, 1.0})
        Solid(c, Box(x + side * (half - 26) - 8, top, 16, Y + 8 - top), WOOD.Dim(0.8));
    Solid(c, RoundBox(x - half, top, half * 2, 20, 6), WOOD);
}

static void Board(cairo_t* c, const std::string& text, Point middle, double height, const Color& color) {
    const double half = TextWidth(text, height) / 2 + height * 0.6;
    Solid(c, RoundBox(middle.x - half, middle.y - height, half * 2, height * 2, 8), color);
    Painted(c, text, middle.x, middle.y - height / 2, height, INK);
}

static void Paper(cairo_t* c, Point middle, double half, double halfHeight, double tilt) {
    const Bone sheet(middle, tilt, half, halfHeight);
    Solid(c, Polygon({sheet.At(-1, -1), sheet.At(1, -1), sheet.At(1, 1), sheet.At(-1, 1)}), "#fffaf0");
    for (double y = -0.7; y < 0.8; y += 12 / halfHeight)
        Strokes(c, {Polyline({sheet.At(-0.65, y), sheet.At(0.65, y)})}, {{2.4, "#8a84b0"}});
}

static void Book(cairo_t* c, double x, double foot, double half, const Color& cover) {
    Solid(c, RoundBox(x - half, foot - 32, half * 2, 32, 6), cover,
          {{Box(x - half + 14, foot - 25, half * 2, 18), CREAM}});
}

static void Ribbon(cairo_t* c, const std::vector<Path>& way, double width, const Color& color) {
    Strokes(c, way, {{width + 6, INK}, {width, color}});
    const double dashes[] = {3, 16};
    const Saved saved(c);
    cairo_set_dash(c, dashes, 2, 0);
    Strokes(c, way, {{width * 0.3, Shade(color)}});
}

static void Yarn(cairo_t* c, double x, double y, double radius, const Color& color) {
    Solid(c, Oval(x, y, radius), color);
    for (double bend : {-0.5, 0.0, 0.5})
        Strokes(c,
                {Curve({x - radius * 0.7, y + radius * (bend - 0.3)}, {x, y + radius * (bend - 0.2)},
                       {x + radius * 0.6, y + radius * (bend + 0.35)})},
                {{2.2, Shade(color)}});
}

static void SpeedLines(cairo_t* c, double x, double y, double turn) {
    for (int i = 0; i < 6; ++i) {
        const double from = x - 30 * Swing(turn + i * 0.37);
        Strokes(c, {Polyline({{from, y - i * 42}, {from - 130 - i % 3 * 60, y - i * 42}})},
                {{7, CREAM.Alpha(0.8)}});
    }
}

static void Sparkle(cairo_t* c, double x, double y, double turn) {
    Flat(c, Star(x, y, 20 + 7 * Swing(turn), 4, 0, 0.3), "#fff6b0", 2.4);
}

static void Snore(cairo_t* c, Point head, double turn) {
    for (int i = 0; i < 3; ++i)
        Painted(c, "Z", head.x + 76 + i * 34, head.y - 40 - i * 34 - 8 * turn, 24 + i * 9, "#ffffff", 0.1);
}

static void Bubble(cairo_t* c, const std::string& text, Point middle, Point speaker) {
    const double half = TextWidth(text, 30) / 2 + 26;
    DrawParts(c,
              {{.paths = {RoundBox(middle.x - half, middle.y - 36, half * 2, 72, 30),
                          Polygon({{middle.x - 16, middle.y + 30}, {middle.x + 16, middle.y + 30}, speaker})},
                .color = "#ffffff",
                .line = 0,
                .depth = 0}});
    Painted(c, text, middle.x, middle.y - 15, 30, INK, 0.1);
}

// ---- Gestures

static Acting Waving(double turn) { return {.far = Arm{140, 170 + 24 * Swing(turn), 1.1}, .hands = "open"}; }
static Acting Cheering(double turn, double phase) {
    return {Swing(turn + phase) > 0.1 ? "cheer_up" : "cheer"};
}
static Acting Panting(double turn, double phase) {
    return {"crack", "sigh", Arm{20, 0, 1}, Arm{34, 10, 1}, 40 + 4 * Swing(turn + phase), -22, "open"};
}
static Acting Heroic(double turn) {
    return {.mood = "calm",
            .near = Arm{-52, 36, 1},
            .far = Arm{140, 142, 1.2},
            .lean = -7 + Swing(turn),
            .head = -10,
            .sway = {-34 - 8 * Swing(turn), -14 + 8 * Swing(turn + 0.25)}};
}
static Acting Orating(double turn) {
    return {"at_ease",
            Swing(turn) > 0 ? "shout" : "happy",
            Arm{-50, 40, 1},
            Arm{110, 150 + 14 * Swing(turn), 1.1},
            -6,
            -8,
            "open"};
}

// ---- After the fight

static void FirstCrew(cairo_t*, Troupe& cast, double turn) {
    cast.Draw("mungo", {850, Y - 24}, -1.5, Panting(turn, 0.2));
    cast.Draw("quill", {1050, Y}, -1.5, {"sit", "sigh", {}, {}, {}, 8 * Swing(turn)});
    cast.Draw("tansy", {290, Y}, 1.5, {"sit", "dizzy", {}, {}, {}, -8 * Swing(turn)});
    cast.Draw("rook", {520, Y + 4}, BIG, Panting(turn, 0));
}

static void SecondCrew(cairo_t*, Troupe& cast, double turn) {
    cast.Draw("dante", {1010, Y - 12}, -1.45, Cheering(turn, 0.25));
    cast.Draw("bruno", {540, Y - 16}, 1.5, Cheering(turn, 0));
    cast.Draw("ottilie", {790, Y}, -1.5, Waving(turn));
    cast.Draw("kiko", {290, Y}, 1.5, Cheering(turn, 0.5));
}

static void Visitors(cairo_t* c, Troupe& cast, double turn) {
    cast.Draw("zeph", {470, Y}, BIG, {.far = Arm{100, 104, 1.2}, .head = -6 + 2 * Swing(turn)});
    const Point hand = cast.Draw("marola", {840, Y}, -BIG, {.far = Arm{80, 130, 1}}).farHand;
    Solid(c, RoundBox(hand.x - 62, hand.y - 46, 80, 54, 9), "#4a4470");
    Solid(c, Oval(hand.x - 30, hand.y - 19, 18), SKYBLUE);
    if (turn < 0.25) Flat(c, Star(hand.x - 60, hand.y - 58, 52, 8, 0, 0.4), "#ffffff", 3);
}

static void Cape(cairo_t* c, Troupe& cast, double turn) {
    cast.Draw("vesper", {640, Y}, 1.9, Heroic(turn));
    Sparkle(c, 850, 190, turn);
    Sparkle(c, 470, 270, turn + 0.5);
}

// ---- That evening

static void FreeSeat(cairo_t* c, Troupe& cast, double turn) {
    const Acting sitting{"seated", "happy", Arm{10, 70, 1}, Arm{70, 76 + 14 * Swing(turn), 1.1},
                         {},       {},      "open"};
    Stool(c, 630, Y - 70);
    Stool(c, 880, Y - 70);
    cast.Draw("bruno", {850, Y}, -BIG, sitting);
    Bowl(c, {630, Y - 70}, turn);
    const Point head =
        cast.Draw("rook", {380, Y}, -BIG, {.mood = "sigh", .near = Arm{20, 100, 1}, .head = -14}).head;
    const Point note{head.x - 110, head.y - 30 - 8 * Swing(turn)};
    Strokes(c, {Polyline({{note.x + 11, note.y}, {note.x + 11, note.y - 46}, {note.x + 32, note.y - 34}})},
            {{10, INK}, {5, CREAM}});
    Flat(c, Oval(note.x, note.y, 13, 10), CREAM, 3);
}

static void Race(cairo_t* c, Troupe& cast, double turn) {
    SpeedLines(c, 440, Y - 50, turn);
    cast.Play("kiko", {850, Y - 30}, 1.5, "run", turn + 0.5, "shout");
    cast.Play("tansy", {560, Y + 6}, BIG, "run", turn, "happy");
}

static void Soup(cairo_t* c, Troupe& cast, double turn) {
    const Point hand =
        cast.Draw("dante", {400, Y - 10}, BIG, {.far = Arm{80, 84 + 12 * Swing(turn), 1.1}}).farHand;
    Solid(c, Capsule(hand, {610, Y - 130}, 5, 6), WOOD);
    cast.Draw("quill", {960, Y}, -BIG, Orating(turn));
    Table(c, 660, 180, Y - 80);
    Steam(c, {610, Y - 176}, 90, turn);
    Solid(c, RoundBox(535, Y - 160, 150, 80, 14), STEEL);
    Solid(c, RoundBox(525, Y - 168, 170, 16, 8), STEEL);
    Bowl(c, {764, Y - 80}, turn);
}

static void Measuring(cairo_t* c, Troupe& cast, double turn) {
    const Point neck = cast.Draw("mungo", {790, Y}, -1.8, {.mood = "shock", .lean = -3}).head;
    const Point hand =
        cast.Draw("ottilie", {400, Y}, BIG,
                  {"shove_wind", "grit", Arm{70, 90, 1}, Arm{90, 100, 1.1}, -14 + 3 * Swing(turn)})
            .farHand;
    const double y = neck.y + 76;
    Ribbon(c,
           {Polyline({hand, {neck.x - 50, y}}),
            Curve({neck.x - 50, y}, {neck.x + 20, y + 18}, {neck.x + 96, y - 20})},
           13, "#ffe05a");
    Yarn(c, 250, Y - 26, 30, WOOL);
}

static void Bill(cairo_t* c, Troupe& cast, double turn) {
    const Point hand = cast.Draw("marola", {560, Y}, BIG, {.mood = "calm", .far = Arm{90, 110, 1.1}}).farHand;
    Solid(c, Oval(hand.x + 16, hand.y - 36, 20), "#ffc02e");
    Sparkle(c, hand.x + 44, hand.y - 66, turn);
    cast.Draw("zeph", {310, Y}, BIG,
              {.mood = "shock", .near = Arm{-30, -70, 1}, .far = Arm{40, 100, 1}, .hands = "open"});
    const double wag = 16 * Swing(turn);
    cast.Draw("dante", {940, Y}, -BIG,
              {"at_ease", "happy", Arm{60, 150 + wag, 1}, Arm{80, 160 - wag, 1}, -8, {}, "open"});
}

// ---- What became of them

static void LateMorning(cairo_t* c, Troupe& cast, double turn) {
    Strokes(c, {Polyline({{880, 0}, {880, 250}})}, {{8, INK}, {3, STEEL}});
    Solid(c, RoundBox(826, 240, 108, 250, 36), "#d8404a", {{Box(820, 300, 120, 26), CREAM}});
    const Acting yawning{"at_ease", "sigh", Arm{-6, 0, 1}, Arm{50, 110, 1}, 10 + 2 * Swing(turn), 14};
    const Posed rook = cast.Draw("rook", {590, Y}, 1.7, yawning);
    Steam(c, {rook.farHand.x + 26, rook.farHand.y - 40}, 40, turn);
    Solid(c, RoundBox(rook.farHand.x + 6, rook.farHand.y - 32, 40, 46, 8), CREAM);
    Snore(c, rook.head, turn);
}

static void Delivery(cairo_t* c, Troupe& cast, double turn) {
    SpeedLines(c, 540, Y - 40, turn);
    const Posed tansy = cast.Draw("tansy", {660, Y - 30 - 8 * Swing(turn)}, 1.7,
                                  {"leap", "happy", Arm{-70, -40, 1}, Arm{110, 160, 1.2}, 22, -16, "open"});
    for (int i = 0; i < 3; ++i)
        Bowl(c, {tansy.farHand.x + 20 - i * i * 5 + i * 3 * Swing(turn), tansy.farHand.y - 26 - i * 38.0},
             turn, 42);
}

static void Tram(cairo_t* c, Troupe& cast, double turn) {
    const Posed mungo = cast.Draw("mungo", {640, Y}, 1.35,
                                  {"heave", "happy", Arm{200, 180, 1.3}, Arm{150, 176, 1.3}, {}, {}, "open"});
    const Saved saved(c);
    cairo_translate(c, 640, std::min(mungo.nearHand.y, mungo.farHand.y) - 22);
    cairo_rotate(c, 0.018 * Swing(turn));
    for (double x : {-240.0, -170.0, 170.0, 240.0}) Solid(c, Oval(x, 4, 28), "#4a4470");
    Solid(c, RoundBox(-310, -192, 620, 26, 12), STEEL);
    Solid(c, RoundBox(-340, -172, 680, 172, 30), "#ffc02e", {{Box(-350, -62, 700, 70), "#d8404a"}});
    for (double x = -312; x < 300; x += 106) {
        const Path window = RoundBox(x, -150, 90, 72, 10);
        Flat(c, window, "#bfe4f4", 3);
        Clipped(c, window, [&] { Person(c, x + 45, -20, 118, "#5a4a8c", int(x + 400) % 3); });
    }
    Board(c, "7", {0, -30}, 20, CREAM);
}

static void Memoirs(cairo_t* c, Troupe& cast, double turn) {
    const Color covers[] = {RED, TEAL, AMBER, "#8a6ae0"};
    for (int i = 0; i < 8; ++i) Book(c, 960 + (i * 7 % 5 - 2) * 7, Y - i * 33, 82, covers[i % 4]);
    Stool(c, 440, Y - 76);
    const Acting writing{"seated", "calm", Arm{40, 84, 1}, Arm{70, 96 + 8 * Swing(turn), 1.1}, 14, 6};
    const Point hand = cast.Draw("quill", {470, Y}, BIG, writing).farHand;
    Table(c, 700, 150, Y - 124);
    Book(c, 690, Y - 124, 84, PINK);
    Solid(c, Blob({{-2, 22, true}, {2, -30}, {50, -96, true}, {36, -26}}, Bone({hand.x + 18, hand.y})),
          "#ffffff");
    Paper(c, {290, Y - 6}, 40, 16, -8);
}

static void Sparring(cairo_t* c, Troupe& cast, double turn) {
    const bool isRooksTurn = turn < 0.5, lands = std::fmod(turn, 0.5) >= 0.25;
    const auto fighting = [&](bool strikes) {
        return strikes ? Acting{lands ? "cross" : "cross_wind", lands ? "shout" : "grit"}
                       : Acting{lands ? "block_tight" : "block", "grit"};
    };
    cast.Draw("bruno", {810, Y}, -BIG, fighting(!isRooksTurn));
    cast.Draw("rook", {480, Y}, BIG, fighting(isRooksTurn));
    if (lands) Flat(c, Star(isRooksTurn ? 716 : 574, Y - 230, 40, 8, 0.2, 0.5), "#ffe05a", 3);
}

static void Speeding(cairo_t* c, Troupe& cast, double turn) {
    Solid(c, Box(634, 250, 12, Y - 270), STEEL);
    Solid(c, Oval(640, 220, 76), RED, {{Oval(640, 220, 56), "#ffffff", 0}});
    Painted(c, "30", 640, 194, 52, INK);
    for (auto [who, side] : {std::pair{"tansy", 1.0}, {"kiko", -1.0}}) {
        const Acting reading{"at_ease", side > 0 ? "shock" : "sigh", Arm{-40, 40, 1}, Arm{60, 116, 1},
                             {},        8 + 2 * Swing(turn)};
        const Point hand = cast.Draw(who, {640 - side * 270, Y}, side * BIG, reading).farHand;
        Paper(c, {hand.x + side * 44, hand.y + 30}, 32, 92, side * (2 * Swing(turn) - 6));
    }
}

static void Jumper(cairo_t* c, Troupe& cast, double turn) {
    const Posed mungo = cast.Draw("mungo", {860, Y}, -1.8,
                                  {.near = Arm{-50, -40, 1}, .far = Arm{60, 70, 1}, .hands = "open"});
    Stool(c, 350, Y - 58);
    const double click = 10 * Swing(turn);
    const Posed ottilie = cast.Draw("ottilie", {376, Y}, BIG,
                                    {"seated", "calm", Arm{30, 100 + click, 1}, Arm{46, 108 - click, 1}});
    const Point hand = ottilie.farHand, hip = mungo.hip;
    for (double side : {-1.0, 1.0})
        Strokes(c,
                {Polyline({{hand.x - side * 24, hand.y + 24}, {hand.x + side * (40 + click), hand.y - 60}})},
                {{9, INK}, {4, STEEL}});
    Ribbon(c, {Curve(hand, {600, Y - 50}, {hip.x - 90, hip.y - 20})}, 30, WOOL);
    for (int row = 0; row < 3; ++row)
        Ribbon(c,
               {Curve({hip.x - 92, hip.y - 16 - row * 30}, {hip.x, hip.y - row * 30},
                      {hip.x + 78, hip.y - 20 - row * 30})},
               28, row % 2 ? CREAM : WOOL);
    for (auto [x, radius] : {std::pair{170.0, 44.0}, {240.0, 28.0}, {560.0, 26.0}, {1090.0, 36.0}})
        Yarn(c, x, Y + 6 - radius, radius, radius > 30 ? WOOL : TEAL);
}

static void FoodStall(cairo_t* c, Troupe& cast, double turn) {
    for (double x : {330.0, 790.0}) Solid(c, Box(x - 7, 170, 14, 300), WOOD);
    cast.Draw("dante", {540, Y - 40}, BIG, Waving(turn));
    Awning(c, 300, 110, 520, 76, "#2aa89a", CREAM, Hem::Scallops);
    Solid(c, RoundBox(316, Y - 150, 488, 130, 10), "#d8404a");
    Solid(c, RoundBox(300, Y - 164, 520, 22, 8), WOOD);
    Board(c, "Q + D", {560, Y - 84}, 32, CREAM);
    for (double x : {390.0, 730.0}) {
        Solid(c, Oval(x, Y - 30, 40), "#4a4470", {{Oval(x, Y - 30, 15), STEEL}});
        Bowl(c, {x, Y - 164}, turn + x);
    }
    const Point head = cast.Draw("quill", {1000, Y}, -BIG, Orating(turn)).head;
    Bubble(c, "BLA BLA BLA", {1060, 130}, {head.x + 10, head.y - 90});
}

static void Departure(cairo_t* c, Troupe& cast, double turn) {
    const Saved saved(c);
    cairo_translate(c, 660, 492 + 3 * Swing(turn));
    cairo_rotate(c, 0.012 * Swing(turn + 0.25));
    Solid(c, Box(54, -440, 12, 420), WOOD);
    Solid(c, Blob({{72, -430, true}, {220 + 6 * Swing(turn), -270}, {270, -100, true}, {72, -110, true}}),
          CREAM, {{Box(60, -230, 260, 36), PINK, 0}});
    Solid(c, Polygon({{66, -470}, {126, -452 + 6 * Swing(turn)}, {66, -436}}), RED);
    cast.Draw("zeph", {-30, -24}, -1.2, Waving(turn + 0.5));
    cast.Draw("marola", {-180, -24}, -1.2, Waving(turn));
    Solid(c, Blob({{-290, -72, true}, {330, -84, true}, {270, -16}, {200, 22, true}, {-250, 22, true}}),
          "#2a8f98", {{Box(-300, -62, 640, 14), CREAM, 0}});
}

static void Autographs(cairo_t* c, Troupe& cast, double turn) {
    for (auto [who, x] : {std::pair{"dollop", 1090.0}, {"sapo", 930.0}, {"nip", 780.0}}) {
        const Acting hoping{.far = Arm{90, 120 + 10 * Swing(turn + x / 400), 1.1}};
        const Point hand = cast.Draw(who, {x, Y - (x - 780) / 14}, -1.4, hoping).farHand;
        Paper(c, {hand.x - 14, hand.y - 36}, 24, 30, -12);
    }
    cast.Draw("vesper", {430, Y}, 1.7, Heroic(turn));
    Sparkle(c, 300, 250, turn);
}

static void CrewAtHome(cairo_t*, Troupe& cast, double turn) {
    cast.Draw("mungo", {790, Y - 16}, -1.5, Cheering(turn, 0.25));
    cast.Draw("quill", {1030, Y}, -1.5, Waving(turn));
    cast.Draw("tansy", {270, Y}, 1.5, Cheering(turn, 0.5));
    cast.Draw("rook", {520, Y + 4}, BIG, Cheering(turn, 0));
}

static void EverybodyAtHome(cairo_t*, Troupe& cast, double turn) {
    const char* const rows[][6] = {{"zeph", "bruno", "vesper", "mungo", "dante", nullptr},
                                   {"marola", "kiko", "rook", "tansy", "ottilie", "quill"}};
    for (int row = 0; row < 2; ++row)
        for (int i = 0; i < 6 && rows[row][i]; ++i) {
            const Point feet{215.0 + i * 212 - row * 106, Y - 70 + row * 80};
            cast.Draw(rows[row][i], feet, feet.x <= 640 ? 1.15 : -1.15,
                      (i + row) % 3 == 1 ? Waving(turn) : Cheering(turn, (i + row) * 0.25));
        }
}

const std::vector<Tableau>& Tableaux() {
    static const std::vector<Tableau> all = {{"first_crew", FirstCrew},
                                             {"second_crew", SecondCrew},
                                             {"visitors", Visitors},
                                             {"cape", Cape},
                                             {"free_seat", FreeSeat},
                                             {"race", Race},
                                             {"soup", Soup},
                                             {"measuring", Measuring},
                                             {"bill", Bill},
                                             {"late", LateMorning},
                                             {"delivery", Delivery},
                                             {"tram", Tram},
                                             {"memoirs", Memoirs},
                                             {"sparring", Sparring},
                                             {"speeding", Speeding},
                                             {"jumper", Jumper},
                                             {"stall", FoodStall},
                                             {"departure", Departure},
                                             {"autographs", Autographs},
                                             {"crew", CrewAtHome},
                                             {"everybody", EverybodyAtHome}};
    return all;
}
