// Food, money and tickets, each standing on the ground at (0, 0).
#include <algorithm>
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/items/Items.h"

// Up is negative y. The sticks end inside the soup, and the soup ends at -24, just below the
// bowl's rim at -25; the bowl is listed last to cover that edge. The stripe is 60 wide where the
// rim is 54, so it leaves no gap at the sides.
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

// The layers overlap so that no gap shows: the lower bun spans -11 to 0, the next layer -19 to -9,
// and so on upward. Raising one means raising those above it too.
static Parts Burger() {
    std::vector<Detail> seeds;
    // The braced entries take their type from the spelled-out pair, so one such pair has to stay
    // in the list.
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

// The body is mirrored about x 0, so change its points in pairs, such as 24, -28 with -24, -28.
// The points at 0, -38 and 0, -3 make the hollows above and below.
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

// The fruit in front is listed after the one behind it. The small box comes last, over the spot at
// the left where both begin, and reads as their common stalk.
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

// The bone starts at 18, -22, inside the meat that is listed after it, so just its outer end
// sticks out. Shaft and knobs are paths of one part and share its colour and depth.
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

// The slice stands on its tip at 3, 0. The crust runs along -37 and is listed second, to cover the
// slice's upper edge at -35.
static Parts Pizza() {
    std::vector<Detail> tops = {{Oval(-8, -24, 6.5, 5), "#d8453a", 1.4},
                                {Oval(10, -28, 6.5, 5), "#d8453a", 1.4},
                                {Oval(2, -12, 5, 4), "#d8453a", 1.4},
                                {Box(-2, -31, 6, 3), "#5aa04a", 0},
                                {Box(-8, -14, 5, 3), "#5aa04a", 0}};
    return {Round({Polygon({{-29, -35}, {29, -35}, {3, 0}})}, "#ffcf5a", 0.7, tops),
            Round({Capsule({-28, -37}, {28, -37}, 6.5, 6.5)}, "#d8904a", 0.9)};
}

// The icing's lower edge swings between about -20 and -27 to form drips. The cherry spans -51 to
// -37 and so sinks 3 into the icing, whose top is at -40.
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

// Both pieces of the straw must share the point 13, -70, or the bend comes apart. The straw's
// lower end at -48 lies behind the lid, which spans -55 to -46 and is listed last.
static Parts Soda() {
    return {Round({Capsule({4, -48}, {13, -70}, 2.4, 2.4), Capsule({13, -70}, {22, -72}, 2.4, 2.4)},
                  "#ff5a6a", 0.2),
            Round({Polygon({{-19, -48}, {19, -48}, {14, 0}, {-14, 0}})}, "#4a8ae0", 1.2,
                  {{Polygon({{-20, -34}, {20, -38}, {18, -20}, {-18, -16}}), CREAM, 0},
                   {Star(0, -27, 8, 5, UPRIGHT), RED, 0}}),
            Round({RoundBox(-22, -55, 44, 9, 4)}, "#f4f0ff", 0.6)};
}

// The two lower scoops have a radius of 13 and stand 19 apart, so they overlap by about 7. Their
// undersides at -23 and -24 end behind the rim, which spans -31 to -23 and is listed last for
// that.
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
        // Fourteen steps of 0.449 make 6.286, about a full turn, so count and step have to change
        // together. Step 0 lands on 17, -24 and step 7 opposite it on -17, -24. The dice choose
        // just the colour.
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
    // The lowest corner is 14 below y, so the note at -14 touches the ground; the others follow 5
    // higher each.
    auto note = [](double y) {
        return Round({Polygon({{-30, y}, {24, y - 6}, {31, y + 7}, {-23, y + 14}})}, "#6ac08a", 0.5);
    };
    Part top = note(-29);
    // This is a copy, so the notes below it stay without the oval.
    top.details = {{Oval(0, -26, 9, 6), "#e0ffe0", 1.4}};
    // The strap crosses the top note, then drops from -18 to -4 down the front of the pile.
    return {note(-14), note(-19), note(-24), top,
            Round({Polygon({{-14, -31}, {-7, -32}, {0, -18}, {0, -4}, {-7, -3}, {-7, -17}})}, AMBER, 0.3)};
}

static Parts Ticket(const Color& paper, const Color& print, bool fist) {
    // The outline is notched at -11, -39 above and -5, -8 below. The thin printed strip runs
    // between the two notches and parts the stub from the rest.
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
        // Each bar is 3 thick and rises 5 over its length, tilted the same way as the ticket's
        // edges. Steps of 8 leave 5 free between bars.
        for (double k : {-38.0, -30.0, -22.0, -14.0})
            printed.push_back({Polygon({{0, k + 1}, {30, k - 4}, {30.5, k - 1}, {0.5, k + 4}}), print, 0});
    }
    printed.push_back({Polygon({{-30, -33}, {-17, -35}, {-14, -11}, {-27, -9}}), print, 0});
    return {Round({outline}, paper, 0.7, printed)};
}

static void AddCoin(ItemSheet& sheet) {
    std::vector<int> turning;
    for (int i = 0; i < 8; ++i) {
        // The step is an eighth of a half turn and the width drops its sign, so a ninth picture
        // would equal the first. The half width runs 19, 17.6, 13.4, 7.3 and then 3.5, the lower
        // bound that keeps the coin visible edge-on.
        double wide = std::cos(i * 0.3927), half = std::max(3.5, std::abs(wide) * 19);
        std::vector<Detail> rim;
        // Pictures 3, 4 and 5 are too narrow for a rim, and for the star below.
        if (half > 8) rim.push_back({Oval(0, -20, half * 0.72, 13.5), "#ffd86a", 1.4});
        Parts coin = {Round({Oval(0, -20, half, 19)}, "#ffb82e", 0.9, rim)};
        turning.push_back(sheet.AddItem("coin_" + std::to_string(i), coin, "C_BODY", [&](cairo_t* c) {
            if (half > 8) Flat(c, Star(0, -20, half * 0.46, 5, UPRIGHT), "#e08a1e");
            if (i == 1) Flat(c, Star(-8, -30, 9, 4, 0, 0.2), "#ffffff");
        }));
    }
    sheet.AddClip("coin_floor", 12, turning);
}

void AddPickups(ItemSheet& sheet) {
    // The map sorts by name, so the apple is added first whatever the order here. Of two entries
    // with the same name the second would be dropped silently.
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
        sheet.AddLying(name, parts);
    AddCoin(sheet);
}
