#include "bake/bosses/srwilmaro/Monitor.h"

#include <array>

namespace bosses {

using Dots = std::array<const char*, 10>;  // 13 in a row; # is lit, + is white

struct Screen {
    Color back, lit;
    Dots dots;
};

// clang-format off
static const Dots SLY =     {".............", ".###.....###.", "...##...##...", "..+++...+++..", "..++#...++#..",
                             ".............", "#...##.##...#", ".####...####.", ".............", ".....+++....."};
static const Dots ANGRY =   {".#.........#.", "..##.....##..", "..+###.###+..", "..+++...+++..", ".............",
                             "#...##.##...#", ".####...####.", "...+.+.+.+...", "...+++++++...", "............."};
static const Dots SHOUT =   {".##.......##.", "..###...###..", "..+++...+++..", "#...........#", ".#####.#####.",
                             "...+++++++...", "...+.....+...", "...+.....+...", "...+++++++...", "............."};
static const Dots OUCH =    {".............", ".++.......++.", "...++...++...", ".++.......++.", ".............",
                             "...###.###...", ".##.......##.", ".....+++.....", ".....+.+.....", ".....+++....."};
static const Dots GLEE =    {".............", "...+.....+...", "..+.+...+.+..", ".............", "#...##.##...#",
                             ".####...####.", "..+++++++++..", "...+++++++...", ".....+++.....", "............."};
static const Dots BEATEN =  {".............", "..+.+...+.+..", "...+.....+...", "..+.+...+.+..", ".............",
                             "...###.###...", "..#.......#..", ".#..+++++..#.", "......+++....", "............."};
static const Dots ALARM =   {".............", "...++...++...", "...++...++...", "...++...++...", "...++...++...",
                             "...++...++...", ".............", "...++...++...", "...++...++...", "............."};
static const Dots BEWARE =  {".............", ".....+++.....", ".....+++.....", ".....+++.....", ".....+++.....",
                             "......+......", ".............", ".....+++.....", ".....+++.....", "............."};
static const Dots FAST =    {".............", ".+.....+.....", ".++....++....", ".+++...+++...", ".++++..++++..",
                             ".++++..++++..", ".+++...+++...", ".++....++....", ".+.....+.....", "............."};
static const Dots UPWARD =  {".............", "......+......", ".....+++.....", "....+++++....", "...+++++++...",
                             "..+++++++++..", ".....+++.....", ".....+++.....", ".....+++.....", "............."};
static const Dots LOW =     {".............", ".............", "......++.....", "......+++....", "..++++++++...",
                             "..+++++++++..", "..++++++++...", "......+++....", "......++.....", "............."};
static const Dots PAUSED =  {".............", "...+++.+++...", "...+++.+++...", "...+++.+++...", "...+++.+++...",
                             "...+++.+++...", "...+++.+++...", "...+++.+++...", "...+++.+++...", "............."};
static const Dots BATTERY = {".............", ".............", ".++++++++++..", ".+........+..", ".+.#......++.",
                             ".+.#......++.", ".+........+..", ".++++++++++..", ".............", "............."};
static const Dots OFF =     {".............", ".............", ".............", ".............", "....#+++#....",
                             ".............", ".............", ".............", ".............", "............."};
// clang-format on

static Screen ScreenOf(const Moment& moment) {
    const bool blinks = moment.step / 2 % 2;
    const Color warning = blinks ? "#ff8a1e" : "#e02434";
    const std::pair<const char*, Screen> signs[] = {
        {"beware", {warning, "#ffffff", BEWARE}},
        {"alarm", {warning, "#ffffff", ALARM}},
        {"fast", {warning, "#ffffff", FAST}},
        {"upward", {warning, "#ffffff", UPWARD}},
        {"low", {warning, "#ffffff", LOW}},
        {"frozen", {blinks ? "#3a7bff" : "#1238d8", "#ffffff", PAUSED}},
        {"battery", {"#1a1430", blinks ? "#1a1430" : "#ff3a3a", BATTERY}},
        {"off", {"#0e0a1c", "#5dff9a", OFF}}};
    for (const auto& [prop, screen] : signs)
        if (moment.Has(prop)) return screen;

    const std::string& face = moment.pose.face;
    if (face == "ouch" || face == "shock") return {"#7a2ab8", "#ffb0f0", OUCH};
    if (face == "ko" || face == "dizzy") return {"#1a1430", "#8a7ab8", BEATEN};
    const Dots& dots = face == "grit" ? ANGRY : face == "shout" ? SHOUT : face == "happy" ? GLEE : SLY;
    return {"#0c3a34", "#4dff8e", dots};
}

static Part Lit(const Bone& head, const Screen& screen) {
    const Path glass = Blob({{-0.36, -0.6},
                             {0.36, -0.7},
                             {1.08, -0.6},
                             {1.14, -0.04},
                             {1.08, 0.52},
                             {0.36, 0.62},
                             {-0.36, 0.52},
                             {-0.42, -0.04}},
                            head);
    const Path pane =
        Polygon({head.At(-0.38, -0.64), head.At(1.1, -0.64), head.At(1.1, 0.56), head.At(-0.38, 0.56)});
    return Painted(ExtentOf(glass), [=](cairo_t* c) {
        Strokes(c, {pane}, {{8, INK}, {4, screen.back}});
        Flat(c, pane, screen.back);
        const double left = -0.36, top = -0.62, dot = 1.44 / 13, tall = 1.16 / 10;
        for (char kind : {'#', '+'}) {
            std::vector<Path> dots;
            for (int row = 0; row < 10; ++row)
                for (int column = 0; column < 13; ++column) {
                    if (screen.dots[size_t(row)][column] != kind) continue;
                    const double x = left + column * dot, y = top + row * tall;
                    dots.push_back(Slab(head, x, y, x + dot, y + tall));
                }
            Trace(c, dots);
            SetColor(c, kind == '#' ? screen.lit : Color("#fffbe8"));
            cairo_fill(c);
        }
        Flat(c, Polygon({head.At(0.6, -0.64), head.At(1.1, -0.64), head.At(1.1, -0.2)}), "#ffffff30");
    });
}

static std::vector<Part> Monitor(const Moment& moment) {
    const Bone& head = moment.bones.head;
    const Color shell = "#e8dcc0";
    auto shape = [&](std::vector<Point> corners) {
        for (Point& corner : corners) corner = head.At(corner);
        return Polygon(corners);
    };
    // The stick lags behind his lean.
    const Point foot = head.At(0.1, -0.8), knob = head.At(0.1 - moment.pose.lean / 110, -1.42);
    const double unit = head.unitX;
    Part stick{{Capsule(foot, knob, unit * 0.08, unit * 0.07)}, "#c4d0de"};
    Part socket{{Capsule(head.At(-0.1, -0.86), head.At(0.3, -0.86), unit * 0.13, unit * 0.13)}, "#2a2040"};
    Part ball{{Oval(knob.x, knob.y, unit * 0.26)}, "#f0323c"};
    ball.details = {{Oval(knob.x + unit * 0.08, knob.y - unit * 0.1, unit * 0.07), "#ffd8d0", 0}};

    Part tube{{shape({{-0.5, -0.78}, {-1.16, -0.5}, {-1.22, 0.44}, {-0.5, 0.76}})}, shell.Dim(0.8)};
    for (double y : {-0.3, -0.08, 0.14})
        tube.details.push_back({Capsule(head.At(-1.02, y), head.At(-0.76, y), 1.6, 1.6), "#4a4058", 0});
    Part front{{shape({{-0.5, -0.86},
                       {1.2, -0.86},
                       {1.3, -0.76},
                       {1.3, 0.84},
                       {1.2, 0.94},
                       {-0.5, 0.94},
                       {-0.6, 0.84},
                       {-0.6, -0.76}})},
               shell};
    int place = 0;
    for (const char* color : {"#f0323c", "#ffc82e", "#2fb8ff"}) {
        const Point knobAt = head.At(1.04 - 0.22 * place++, 0.79);
        front.details.push_back({Oval(knobAt.x, knobAt.y, unit * 0.065), color, 1});
    }
    return {stick, socket, ball, tube, front, Lit(head, ScreenOf(moment))};
}

void PutOnMonitor(const Moment& moment, Picture& picture) {
    std::vector<Part>& parts = picture.parts;
    auto skull =
        std::find_if(parts.rbegin(), parts.rend(), [](const Part& part) { return part.box == "body"; })
            .base() -
        1;
    auto face = std::find_if(skull, parts.end(), [](const Part& part) { return bool(part.paint); });
    const std::vector<Part> monitor = Monitor(moment);
    parts.insert(parts.erase(skull, face + 1), monitor.begin(), monitor.end());
}

}  // namespace bosses
