// Weapons, food, tickets and what breaks open to give them away.
#include "bake/items/Items.h"

#include <algorithm>
#include <cmath>

#include "bake/draw/Kit.h"
#include "bake/draw/PictureShelf.h"
#include "bake/draw/Weapons.h"

using Parts = std::vector<Part>;

static const double UNIT = 3;  // pixels
static const Color GLASS = "#3fae6a", WOOD = "#c98a4b", PALE_WOOD = "#e0a860", STEEL = "#9fb2c8";

static Extent ExtentOfAll(const Parts& parts) {
    Extent all;
    for (const Part& part : parts) all.Add(ExtentOf(part.paths));
    return all;
}

class ItemShelf {
public:
    int Add(const std::string& name, const Parts& parts, const std::string& box,
            const std::function<void(cairo_t*)>& above = {}) {
        Extent reach = ExtentOfAll(parts);
        std::vector<SheetBox> boxes;
        if (!box.empty())
            boxes.push_back({box, float((reach.left + reach.right) / 2 / UNIT),
                             float(-(reach.top + reach.bottom) / 2 / UNIT), float(reach.Width() / UNIT),
                             float(reach.Height() / UNIT), 0});
        return AddDrawing(
            name, reach,
            [&](cairo_t* c) {
                DrawParts(c, parts);
                if (above) above(c);
            },
            boxes);
    }

    int AddDrawing(const std::string& name, const Extent& reach, const std::function<void(cairo_t*)>& draw,
                   std::vector<SheetBox> boxes = {}) {
        const int room = 16;
        return shelf_.Add(name, int(reach.Width()) + 2 * room, int(reach.Height()) + 2 * room,
                          std::round(room - reach.left), std::round(room - reach.top), draw, boxes);
    }

    SheetClip& AddClip(const std::string& name, float speed, SheetClip::Wrap wrap,
                       const std::vector<int>& frames) {
        SheetClip clip{name, speed, wrap, 0, {}};
        for (int frame : frames) clip.steps.push_back({frame, {}, 0, 0});
        return shelf_.AddClip(clip);
    }

    // Lies on the ground; now and then a glint runs over it.
    void AddLying(const std::string& name, const Parts& parts) {
        Extent reach = ExtentOfAll(parts);
        std::vector<int> steps(20, Add(name, parts, "C_BODY"));
        for (int i = 0; i < 4; ++i) {
            double size = std::array{6.0, 12.0, 15.0, 8.0}[size_t(i)];
            steps.push_back(Add(name + "_glint_" + std::to_string(i), parts, "C_BODY", [&](cairo_t* c) {
                double x = reach.left + reach.Width() * (0.3 + i * 0.08),
                       y = reach.top + reach.Height() * 0.28;
                Glow(c, x, y, size * 1.3, size * 1.3, CREAM.Alpha(0.6));
                Flat(c, Star(x, y, size, 4, i * 0.2, 0.2), "#ffffff");
            }));
        }
        AddClip(name + "_floor", 12, SheetClip::Wrap::Loop, steps);
    }

    void Write(const std::filesystem::path& file) { shelf_.Write(file); }

private:
    PictureShelf shelf_;
};

static Part Round(const std::vector<Path>& paths, const Color& color, double depth = 1,
                  std::vector<Detail> details = {}) {
    return {.paths = paths, .color = color, .details = std::move(details), .depth = depth};
}

static Parts Moved(Parts parts, double x, double y) {
    for (Part& part : parts) {
        for (Path& path : part.paths) path = Moved(path, x, y);
        for (Detail& detail : part.details) detail.path = Moved(detail.path, x, y);
    }
    return parts;
}

// ---- weapons

// Dents and splinters of a weapon that has hit before.
static void Wear(Parts& weapon, const std::string& name, const Bone& grip) {
    for (Part& part : weapon) {
        if (name == "knife")
            part.details.push_back({Blob({{26, -9, true}, {32, -9, true}, {29, -2, true}}, grip), INK, 0});
        if (name == "bat")
            for (double x : {30.0, 48.0, 62.0})
                part.details.push_back({Blob({{x, -12, true},
                                              {x + 5, -3, true},
                                              {x + 1, 0, true},
                                              {x + 6, 8, true},
                                              {x - 2, 1, true},
                                              {x + 1, -3, true}},
                                             grip),
                                        "#7a4030", 0});
        if (name == "pipe")
            for (double x : {4.0, 36.0, 48.0})
                part.details.push_back({Oval(grip.At(x, 4).x, grip.At(x, 4).y, 6, 5), "#5f7394", 1.2});
    }
}

static Parts Centred(Parts parts, bool standing) {
    Extent reach = ExtentOfAll(parts);
    return Moved(std::move(parts), -(reach.left + reach.right) / 2,
                 standing ? -reach.bottom : -(reach.top + reach.bottom) / 2);
}

static void AddWeapon(ItemShelf& shelf, const std::string& name, bool worn) {
    auto turned = [&](double turn, bool standing) {
        Bone grip({0, 0}, turn);
        Parts parts = WeaponParts(name, grip);
        if (worn) Wear(parts, name, grip);
        return Centred(parts, standing);
    };
    const std::string full = worn ? name + "_worn" : name;
    shelf.AddLying(full, turned(-9, true));
    std::vector<int> flying;
    for (int i = 0; i < 8; ++i)
        flying.push_back(shelf.Add(full + "_fly_" + std::to_string(i), turned(i * 45, false), "C_HIT"));
    shelf.AddClip(full + "_fly", 22, SheetClip::Wrap::Loop, flying);

    // Spent: in two pieces, of no use to anybody.
    Parts whole = turned(-9, true);
    Extent reach = ExtentOfAll(whole);
    reach.left -= 12;
    reach.right += 12;
    reach.top -= 16;
    const double middle = (reach.left + reach.right) / 2;
    int spent = shelf.AddDrawing(full + "_spent", reach, [&](cairo_t* c) {
        for (double side : {-1.0, 1.0}) {
            Saved saved(c);
            cairo_translate(c, side * 7, side > 0 ? -2 : 0);
            cairo_rotate(c, side * 0.16);
            std::vector<Point> half = {
                {middle + side * 90, -90}, {middle, -90},   {middle - 5, -16}, {middle + 5, -10},
                {middle - 5, -4},          {middle + 3, 2}, {middle, 40},      {middle + side * 90, 40}};
            Trace(c, Polygon(half));
            cairo_clip(c);
            DrawParts(c, whole);
        }
    });
    shelf.AddClip(full + "_spent", 12, SheetClip::Wrap::Once, {spent});
}

// ---- food, each standing on the ground at (0, 0)

static Parts Noodles() {
    const Path bowl =
        Blob({{-27, -25, true}, {27, -25, true}, {21, -6}, {11, 0, true}, {-11, 0, true}, {-21, -6}});
    const Path soup =
        Blob({{-25, -24, true}, {-19, -34}, {-6, -31}, {2, -38}, {12, -33}, {21, -34}, {25, -24, true}});
    Part sticks = Round({Capsule({-4, -30}, {-31, -57}, 2.2, 2.2), Capsule({2, -32}, {-19, -61}, 2.2, 2.2)},
                        "#e8622a", 0.2);
    return {sticks, Round({soup}, "#ffd66b", 0.8, {{Curve({-18, -27}, {-8, -34}, {0, -27}), "#e0a040", 1.6}}),
            Round({Oval(11, -32, 9, 7)}, "#fff8ec", 0.4, {{Oval(11, -32, 4), "#ff9d2e", 0}}),
            Round({Oval(-9, -32, 6, 5)}, "#ff8aa0", 0.4),
            Round({bowl}, "#fff0d2", 1.2, {{Box(-30, -19, 60, 7), "#2fd0c8", 0}})};
}

static Parts Burger() {
    std::vector<Detail> seeds;
    for (auto [x, y] : {std::pair(-13.0, -37.0), {-3.0, -42.0}, {8.0, -39.0}, {16.0, -34.0}, {1.0, -34.0}})
        seeds.push_back({Oval(x, y, 2.4, 1.6), CREAM, 0});
    return {
        Round({RoundBox(-25, -11, 50, 11, 5)}, "#e09a4a", 0.8),
        Round({RoundBox(-28, -19, 56, 10, 5)}, "#7a3a2a", 0.6),
        Round({Polygon({{-27, -21}, {27, -21}, {18, -13}, {8, -19}, {-4, -12}, {-16, -19}})}, "#ffc83a", 0.3),
        Round({Blob({{-30, -21},
                     {-20, -27},
                     {0, -26},
                     {20, -27},
                     {30, -21},
                     {18, -18},
                     {6, -21},
                     {-8, -18},
                     {-20, -21}})},
              "#6ac04a", 0.4),
        Round({Blob({{-27, -25, true}, {-24, -40}, {0, -48}, {24, -40}, {27, -25, true}})}, "#f0a850", 1.3,
              seeds)};
}

static Parts Apple() {
    return {Round({Capsule({1, -38}, {5, -49}, 2.2, 1.8)}, "#7a4a34", 0.2),
            Round({Blob({{5, -43}, {15, -52}, {24, -48, true}, {14, -40}})}, "#6ac04a", 0.5),
            Round({Blob({{0, -38},
                         {14, -42},
                         {24, -28},
                         {18, -6},
                         {7, -1},
                         {0, -3},
                         {-7, -1},
                         {-18, -6},
                         {-24, -28},
                         {-14, -42}})},
                  "#e8383e", 1.6, {{Blob({{-14, -33}, {-8, -36}, {-13, -24}, {-17, -22}}), "#ffb0a0", 0}})};
}

static Parts Banana() {
    const Path one = Blob({{-30, -26},
                           {-25, -31, true},
                           {-15, -18},
                           {6, -13},
                           {24, -24, true},
                           {31, -21, true},
                           {20, -3},
                           {-4, 1},
                           {-22, -9}});
    const Path two = Blob({{-27, -33},
                           {-22, -36, true},
                           {-10, -27},
                           {8, -23},
                           {22, -33, true},
                           {28, -31, true},
                           {17, -13},
                           {-6, -10},
                           {-21, -20}});
    return {
        Round({two}, "#f0b83a", 1),
        Round({one}, "#ffd84a", 1.1,
              {{Blob({{22, -26, true}, {33, -26, true}, {33, -16, true}, {25, -17, true}}), "#7a5a34", 0}}),
        Round({RoundBox(-32, -39, 9, 12, 3)}, "#8a6a3a", 0.4)};
}

static Parts Chicken() {
    return {Round({Oval(0, -5, 40, 7)}, "#e8ecfa", 0.4),
            Round({Capsule({18, -22}, {35, -35}, 4, 3.4), Oval(35, -39, 4.6), Oval(39, -34, 4.6)}, "#fff4e0",
                  0.5),
            Round({Blob({{-32, -14}, {-27, -33}, {-4, -42}, {16, -34}, {28, -19}, {18, -7}, {-20, -5}})},
                  "#d8843a", 1.7, {{Blob({{-20, -31}, {-6, -37}, {-9, -32}, {-22, -25}}), "#ffd08a", 0}}),
            Round({Blob({{2, -22}, {17, -27}, {28, -18}, {14, -8}, {4, -12}})}, "#e8964a", 1.1),
            Round({Blob({{-36, -8, true}, {-28, -14}, {-20, -8}, {-12, -12}, {-6, -6, true}}),
                   Blob({{12, -6, true}, {20, -12}, {28, -7}, {35, -10, true}, {34, -5, true}})},
                  "#6ac04a", 0.4)};
}

static Parts Pizza() {
    std::vector<Detail> tops = {{Oval(-8, -24, 6.5, 5), "#d8453a", 1.4},
                                {Oval(10, -28, 6.5, 5), "#d8453a", 1.4},
                                {Oval(2, -12, 5, 4), "#d8453a", 1.4},
                                {Box(-2, -31, 6, 3), "#5aa04a", 0},
                                {Box(-8, -14, 5, 3), "#5aa04a", 0}};
    return {Round({Polygon({{-29, -35}, {29, -35}, {3, 0}})}, "#ffcf5a", 0.7, tops),
            Round({Capsule({-28, -37}, {28, -37}, 6.5, 6.5)}, "#d8904a", 0.9)};
}

static Parts Cake() {
    return {Round({Oval(0, -4, 36, 6)}, "#e8ecfa", 0.4),
            Round({Polygon({{-26, -28}, {27, -28}, {27, -5}, {-26, -5}})}, "#ffe0b0", 0.8,
                  {{Box(-30, -18, 60, 5), PINK, 0}}),
            Round({Blob({{-28, -28, true},
                         {-24, -37},
                         {0, -40},
                         {26, -37},
                         {29, -28, true},
                         {24, -21},
                         {16, -27},
                         {6, -20},
                         {-4, -27},
                         {-14, -21},
                         {-22, -27}})},
                  "#ff9ac0", 0.8),
            Round({Oval(3, -44, 7)}, RED, 0.9, {{Oval(1, -47, 2), CREAM, 0}})};
}

static Parts Soda() {
    return {Round({Capsule({4, -48}, {13, -70}, 2.4, 2.4), Capsule({13, -70}, {22, -72}, 2.4, 2.4)},
                  "#ff5a6a", 0.2),
            Round({Polygon({{-19, -48}, {19, -48}, {14, 0}, {-14, 0}})}, "#4a8ae0", 1.2,
                  {{Polygon({{-20, -34}, {20, -38}, {18, -20}, {-18, -16}}), CREAM, 0},
                   {Star(0, -27, 8, 5, -1.57), RED, 0}}),
            Round({RoundBox(-22, -55, 44, 9, 4)}, "#f4f0ff", 0.6)};
}

static Parts IceCream() {
    return {
        Round({Blob({{-16, -27, true}, {16, -27, true}, {5, -4}, {11, 0, true}, {-11, 0, true}, {-5, -4}})},
              "#b8e0f4", 0.7),
        Round({Capsule({10, -52}, {20, -66}, 3.4, 3.4)}, "#e0a050", 0.4),
        Round({Oval(-9, -36, 13)}, "#ff9ac0", 1.1),
        Round({Oval(10, -37, 13)}, "#a8ecc8", 1.1),
        Round({Oval(0, -51, 13)}, "#fff0c8", 1.1),
        Round({Oval(-2, -65, 5.5)}, RED, 0.7),
        Round({RoundBox(-19, -31, 38, 8, 4)}, "#d8f0fc", 0.4)};
}

static Parts Donut() {
    std::vector<Detail> sprinkles;
    Dice dice(6);
    for (int i = 0; i < 14; ++i) {
        double a = i * 0.449, x = 17 * std::cos(a), y = -24 + 11 * std::sin(a);
        sprinkles.push_back(
            {Capsule({x - 2, y - 1}, {x + 2, y + 1}, 1.4, 1.4), dice.Pick<Color>({AMBER, TEAL, CREAM}), 0});
    }
    return {
        Round({Oval(0, -18, 29, 18)}, "#d8904a", 1.2),
        Round(
            {Blob(
                {{-27, -24}, {-16, -40}, {16, -40}, {27, -24}, {18, -13}, {8, -18}, {-4, -11}, {-16, -16}})},
            PINK, 0.9, sprinkles),
        Round({Oval(0, -27, 7.5, 4.6)}, "#8a4a4a", 0.2)};
}

static Parts Banknotes() {
    auto note = [](double y) {
        return Round({Polygon({{-30, y}, {24, y - 6}, {31, y + 7}, {-23, y + 14}})}, "#6ac08a", 0.5);
    };
    Part top = note(-29);
    top.details = {{Oval(0, -26, 9, 6), "#e0ffe0", 1.4}};
    return {note(-14), note(-19), note(-24), top,
            Round({Polygon({{-14, -31}, {-7, -32}, {0, -18}, {0, -4}, {-7, -3}, {-7, -17}})}, AMBER, 0.3)};
}

static Parts Ticket(const Color& paper, const Color& print, bool fist) {
    const Path outline = Polygon({{-36, -40},
                                  {-14, -43},
                                  {-11, -39},
                                  {-7, -44},
                                  {32, -49},
                                  {38, -9},
                                  {-1, -3},
                                  {-5, -8},
                                  {-8, -2},
                                  {-30, 1}});
    std::vector<Detail> printed = {{Polygon({{-10, -40}, {-8, -40}, {-3, -6}, {-5, -6}}), print, 0}};
    if (fist) {
        printed.push_back({Star(15, -26, 15, 7, 0.1), print, 1.4});
        printed.push_back({Oval(15, -26, 5), CREAM, 0});
    } else {
        for (double k : {-38.0, -30.0, -22.0, -14.0})
            printed.push_back({Polygon({{0, k + 1}, {30, k - 4}, {30.5, k - 1}, {0.5, k + 4}}), print, 0});
    }
    printed.push_back({Polygon({{-30, -33}, {-17, -35}, {-14, -11}, {-27, -9}}), print, 0});
    return {Round({outline}, paper, 0.7, printed)};
}

static void AddCoin(ItemShelf& shelf) {
    std::vector<int> turning;
    for (int i = 0; i < 8; ++i) {
        double wide = std::cos(i * 0.3927), half = std::max(3.5, std::abs(wide) * 19);
        Parts coin = {Round({Oval(0, -20, half, 19)}, "#ffb82e", 0.9,
                            half > 8 ? std::vector<Detail>{{Oval(0, -20, half * 0.72, 13.5), "#ffd86a", 1.4}}
                                     : std::vector<Detail>{})};
        turning.push_back(shelf.Add("coin_" + std::to_string(i), coin, "C_BODY", [&](cairo_t* c) {
            if (half > 8) Flat(c, Star(0, -20, half * 0.46, 5, -1.57), "#e08a1e");
            if (i == 1) Flat(c, Star(-8, -30, 9, 4, 0, 0.2), "#ffffff");
        }));
    }
    shelf.AddClip("coin_floor", 12, SheetClip::Wrap::Loop, turning);
}

// ---- containers

// What a container falls into: each piece flies off, turns, and lies a moment before it is gone.
struct Piece {
    Parts parts;        // around its own middle
    Point from;         // where it sat
    double x, y, spin;  // pixels and radians a frame
};

static void AddBreak(ItemShelf& shelf, const std::string& name, const std::vector<Piece>& pieces,
                     double height) {
    const int count = 16;
    std::vector<int> steps;
    for (int i = 0; i < count; ++i) {
        const double t = i + 1, gravity = 2.3;
        Extent reach{-170, -height - 130, 170, 26};
        steps.push_back(shelf.AddDrawing(name + "_break_" + std::to_string(i), reach, [&](cairo_t* c) {
            if (i < 5)  // dust where it stood
                for (double k : {-0.8, -0.25, 0.3, 0.85}) {
                    double r = 13 + i * 4.5 - std::abs(k) * 6;
                    Flat(c, Oval(k * (34 + i * 12), -height * 0.3 - i * 5 + std::abs(k) * 18, r, r * 0.82),
                         Color("#e6d9ee").Alpha(0.95 - i * 0.17), i < 3 ? 2.4 : 0);
                }
            if (i >= count - 5 && i % 2) return;  // they blink before they go
            for (const Piece& piece : pieces) {
                double x = piece.from.x + piece.x * t, y = piece.from.y + piece.y * t + gravity * t * t / 2,
                       turn = piece.spin * t;
                if (y > -6) {  // down: it slides on flat
                    double landed =
                        (-piece.y +
                         std::sqrt(std::max(0.0, piece.y * piece.y - 2 * gravity * (piece.from.y + 6)))) /
                        gravity;
                    x = piece.from.x + piece.x * (landed + (t - landed) * 0.25);
                    y = -6;
                    turn = std::round(piece.spin * landed / 3.1416) * 3.1416 + 0.12;
                }
                Saved saved(c);
                cairo_translate(c, std::clamp(x, -150.0, 150.0), y);
                cairo_rotate(c, turn);
                DrawParts(c, piece.parts);
            }
        }));
    }
    shelf.AddClip(name + "_break", 18, SheetClip::Wrap::Once, steps).steps[3].event = "SendToBack";
}

static std::vector<Piece> Scatter(const std::vector<Parts>& kinds, int count, double width, double height,
                                  unsigned seed) {
    Dice dice(seed);
    std::vector<Piece> pieces;
    for (int i = 0; i < count; ++i) {
        double x = dice.Between(-0.5, 0.5) * width, y = -dice.Between(0.15, 0.95) * height;
        pieces.push_back({kinds[size_t(i) % kinds.size()],
                          {x, y},
                          x * 0.16 + dice.Between(-2.5, 2.5),
                          dice.Between(-13, -4),
                          dice.Between(-0.5, 0.5)});
    }
    return pieces;
}

static void AddStates(ItemShelf& shelf, const std::string& name,
                      const std::function<Parts(int damage)>& draw) {
    for (int damage = 0; damage < 3; ++damage) {
        const std::string full = name + "_" + std::to_string(damage);
        int still = shelf.Add(full, draw(damage), "C_BODY");
        if (damage == 0) {
            shelf.AddClip(full, 12, SheetClip::Wrap::Once, {still});
            continue;
        }
        std::vector<int> shaken;  // the blow still shakes it
        for (double push : {7.0, -5.0, 3.0})
            shaken.push_back(shelf.Add(full + (push > 5   ? "_a"
                                               : push < 0 ? "_b"
                                                          : "_c"),
                                       Moved(draw(damage), push, 0), "C_BODY"));
        shaken.push_back(still);
        shelf.AddClip(full, 20, SheetClip::Wrap::Once, shaken);
    }
}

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
    const double lean = damage > 1 ? 8 : 0;
    std::vector<Detail> ribs;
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
    if (damage > 0) {
        can.insert(can.begin(),
                   Round({Blob({{4, -70}, {10, -96}, {20, -84, true}, {26, -98, true}, {28, -70}})},
                         "#ffd84a", 0.6));
        can.insert(can.begin(), Round({Oval(-12 + lean, -80, 12)}, "#c04a6a", 0.7));
    }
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
    Dice dice(12);
    for (int row = 0; row < 3; ++row) {
        for (int i = 0; i < 4; ++i)
            if (damage < 2 || dice.Chance(0.5))
                face.push_back({RoundBox(-w + 14 + i * 15.5, -h + 50 + row * 28, 11, 19, 3),
                                dice.Pick<Color>({RED, AMBER, "#58b060", "#6a6ad0", PINK}), 1.3});
        face.push_back({Box(-w + 9, -h + 70 + row * 28, 66, 4), "#5a7aa8", 0});
    }
    face.push_back({RoundBox(28, -h + 44, 16, 34, 3), "#2a1a50", 1.8});
    for (int i = 0; i < 3; ++i)
        face.push_back({Oval(36, -h + 52 + i * 9, 2.6), i == damage ? Color(RED) : Color(LIME), 0});
    face.push_back({Box(31, -h + 88, 10, 3), INK, 0});
    face.push_back({RoundBox(-w + 12, -42, 60, 24, 4), "#2a1a50", 2.2});
    face.push_back({Star(0, -h + 22, 9, 5, -1.57), RED, 0});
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

static void AddContainers(ItemShelf& shelf) {
    const Parts plank = {Round({Polygon({{-26, -5}, {22, -6}, {27, 0}, {21, 6}, {-24, 5}})}, PALE_WOOD, 0.5)},
                chip = {Round({Polygon({{-10, -4}, {11, -6}, {5, 6}})}, WOOD, 0.4)};
    AddStates(shelf, "crate", Crate);
    AddBreak(shelf, "crate", Scatter({plank, chip, plank}, 12, 80, 82, 3), 82);

    const Parts stave = {
        Round({Blob({{-30, -5}, {0, -8}, {30, -5}, {30, 4}, {0, 2}, {-30, 4}})}, "#d9472b", 0.6)};
    const Parts hoop = {
        Round({Blob({{-28, -4, true}, {0, 5}, {28, -4, true}, {28, 2, true}, {0, 11}, {-28, 2, true}})},
              "#ffc02e", 0.4)};
    AddStates(shelf, "barrel", Barrel);
    AddBreak(shelf, "barrel", Scatter({stave, stave, hoop, chip}, 12, 62, 90, 5), 90);

    const Parts sheet = {Round({Polygon({{-18, -14}, {14, -17}, {19, 10}, {-10, 14}})}, STEEL, 0.8)},
                lid = {Round({Oval(0, 0, 30, 7)}, "#b4c6dc", 0.7),
                       Round({RoundBox(-8, -12, 16, 7, 3)}, "#7f93b0", 0.3)};
    const Parts peel = {Round({Blob({{-12, 3}, {-6, -7, true}, {0, 0}, {8, -8, true}, {12, 4}})}, "#ffd84a",
                              0.5)},
                tin = {Round({RoundBox(-9, -6, 18, 12, 3)}, "#c04a6a", 0.6)};
    std::vector<Piece> rubbish = Scatter({sheet, peel, tin, sheet}, 11, 56, 74, 8);
    rubbish.push_back({lid, {0, -84}, 1.2, -15, 0.34});
    AddStates(shelf, "trash_can", TrashCan);
    AddBreak(shelf, "trash_can", rubbish, 80);

    const Parts panel = {Round({Polygon({{-26, -18}, {22, -22}, {27, 14}, {-20, 19}})}, "#e04a58", 0.8)};
    const Parts red = {Round({RoundBox(-6, -10, 12, 20, 3)}, RED, 0.6)},
                green = {Round({RoundBox(-6, -10, 12, 20, 3)}, "#58b060", 0.6)},
                blue = {Round({RoundBox(-6, -10, 12, 20, 3)}, "#6a6ad0", 0.6)};
    const Parts shard = {Round({Polygon({{-9, 7}, {0, -12}, {10, 6}})}, "#bfeaf8", 0.3)};
    AddStates(shelf, "vending_machine", VendingMachine);
    AddBreak(shelf, "vending_machine",
             Scatter({panel, red, shard, green, panel, blue, shard}, 21, 96, 185, 10), 185);
}

static void AddShards(ItemShelf& shelf) {
    const std::vector<Parts> glass = {{Round({Polygon({{-8, 5}, {-2, -9}, {9, 3}})}, GLASS, 0.3)},
                                      {Round({Polygon({{-6, -4}, {7, -6}, {3, 6}})}, "#8ae0a8", 0.3)},
                                      {Round({Polygon({{-4, 4}, {0, -6}, {5, 3}})}, GLASS, 0.3)}};
    const int count = 12;
    std::vector<int> steps;
    std::vector<Piece> pieces = Scatter(glass, 11, 26, 20, 21);
    for (int i = 0; i < count; ++i)  // around its own middle: the game lets the whole cloud fall
        steps.push_back(
            shelf.AddDrawing("glass_shards_" + std::to_string(i), {-90, -70, 90, 60}, [&](cairo_t* c) {
                if (i < 2)
                    Flat(c, Star(0, 0, 26 + i * 8, 8, 0.2, 0.4), Color("#eafff0").Alpha(0.9 - i * 0.35));
                for (const Piece& piece : pieces) {
                    Saved saved(c);
                    double t = i + 1;
                    cairo_translate(c, piece.from.x + piece.x * t * 1.4,
                                    std::min(46.0, piece.from.y + piece.y * t * 0.5 + 0.42 * t * t));
                    cairo_rotate(c, piece.spin * 2 * t);
                    DrawParts(c, piece.parts);
                }
            }));
    shelf.AddClip("glass_shards", 20, SheetClip::Wrap::Once, steps);
}

void BakeItems(const std::filesystem::path& output) {
    ItemShelf shelf;
    for (const char* weapon : {"knife", "bat", "pipe", "bottle", "broken_bottle"})
        AddWeapon(shelf, weapon, false);
    for (const char* weapon : {"knife", "bat", "pipe"}) AddWeapon(shelf, weapon, true);
    for (const auto& [name, parts] :
         std::map<std::string, Parts>{{"noodles", Noodles()},
                                      {"burger", Burger()},
                                      {"apple", Apple()},
                                      {"banana", Banana()},
                                      {"chicken", Chicken()},
                                      {"pizza", Pizza()},
                                      {"cake", Cake()},
                                      {"soda", Soda()},
                                      {"ice_cream", IceCream()},
                                      {"donut", Donut()},
                                      {"cash", Banknotes()},
                                      {"ticket_paper", Ticket("#fff0d2", "#d8483e", false)},
                                      {"ticket_neon", Ticket("#3a2a78", TEAL, true)}})
        shelf.AddLying(name, parts);
    AddCoin(shelf);
    AddContainers(shelf);
    AddShards(shelf);
    shelf.Write(output);
}
