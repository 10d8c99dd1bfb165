/*
 * Draws marks that do not depend on which fighter wears them: flags that hop over a head, slashes
 * with their flashes, and a glint in an eye. Callers pass in a sheet and get named clips added to
 * it. AddMarks adds all of them, while AddBlowsOutOfTheDark can be called alone to put the slashes
 * and the glint into another sheet. A picture depends only on its time t and on fixed values, so
 * the order in which frames are drawn does not matter.
 */
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/effects/Marks.h"
#include "bake/sheet/PictureSheet.h"

// What hops above a fighter's head; its tip is the anchor.
static void AddHeadIcons(PictureSheet& sheet) {
    sheet.AddLoop("Void", 12, 1, {1}, [](Canvas&, double) {});
    // Between 4 and 13 above the anchor. It is back at -4 when t reaches 1, so the loop has no
    // jump.
    auto hop = [](double t) { return -4 - 9 * std::abs(std::sin(t * PI)); };
    auto flag = [](Canvas& c, double y, const Color& color) {
        DrawParts(c, {{.paths = {Blob({{-25, y - 42},
                                       {0, y - 45},
                                       {25, y - 42},
                                       {28, y - 27},
                                       {22, y - 14},
                                       {9, y - 12, true},
                                       {0, y, true},
                                       {-9, y - 12, true},
                                       {-22, y - 14},
                                       {-28, y - 27}})},
                       .color = color}});
    };
    struct Player {
        const char *name, *color;
    };
    for (const Player& player :
         {Player{"P1", "#1fa3a0"}, {"P2", "#ff5d73"}, {"P3", "#4f83dc"}, {"P4", "#78b04a"}})
        sheet.AddLoop(player.name, 12, 8, {70}, [&](Canvas& c, double t) {
            flag(c, hop(t), player.color);
            Inked(c, player.name, 0, hop(t) - 38, 20, "#ffffff");
        });
    sheet.AddLoop("ItemArea", 12, 8, {70}, [&](Canvas& c, double t) {
        double y = hop(t);
        flag(c, y, "#ffc02e");
        // An open hand that reaches down.
        Part hand{{Capsule({0, y - 33}, {0, y - 31}, 7.5, 7)}, "#fff0d2"};
        // The fingers spread downwards: the outer ones start 4.2 from the middle and end 7.2 from
        // it.
        for (double x : {-6.0, 0.0, 6.0})
            hand.paths.push_back(Capsule({x * 0.7, y - 30}, {x * 1.2, y - 19}, 3, 2.4));
        hand.paths.push_back(Capsule({6, y - 34}, {13, y - 29}, 3, 2.4));
        hand.line = 1.4;
        DrawPart(c, hand);
    });
}

// A cut after another through the middle of the body, each with its flash.
void AddBlowsOutOfTheDark(PictureSheet& sheet) {
    for (int kind = 0; kind < 3; ++kind)
        sheet.AddOnce("Akuma_Effect_" + std::to_string(kind + 1), 18, 14, {190}, [kind](Canvas& c, double t) {
            for (int i = 0; i < 6; ++i) {
                // Cut i starts at t = i / 7.5, while the one before it is still fading. The last
                // starts at 0.67 and is gone by 0.93, within the clip.
                double age = t * 7.5 - i;  // each cut lives for two sixths of the clip
                if (age < 0 || age > 2) continue;
                double a = i * 2.4 + kind * 0.9, x = 16 * std::cos(i * 1.9 + kind),
                       y = -92 + 24 * std::sin(i * 2.7 + kind);
                // It reaches its full length by age 0.6 and thins from 18 to 1 as it ages.
                double reach = 74 * std::min(1.0, 0.4 + age), wide = 17 * (1 - age / 2) + 1;
                Bone b({x, y}, Degrees(a));
                Path cut = Blob({b.At(-reach, 0), b.At(0, -wide), b.At(reach, 0), b.At(0, wide)});
                Flat(c, cut, i % 2 ? "#ff4a6a" : "#b04ae0", 4);
                Flat(c,
                     Blob({b.At(-reach * 0.8, 0), b.At(0, -wide * 0.4), b.At(reach * 0.8, 0),
                           b.At(0, wide * 0.4)}),
                     "#ffffff");
                if (age < 0.8) Flat(c, Star(x, y, 34 - 12 * age, 8, a), "#fff6c0", 4);
            }
        });
    // A glint in the eye before the blows.
    sheet.AddOnce("Akuma_Eye", 18, 12, {190}, [](Canvas& c, double t) {
        // Full at t = 0.42 and back to nothing at 0.83, where the min holds it. The return is
        // needed because the glow below has a fixed 6 in its radius and would stay visible.
        double grow = std::sin(std::min(1.0, t * 1.2) * PI), x = 16, y = -152;
        if (grow <= 0.02) return;
        Glow(c, x, y, 34 * grow + 6, 34 * grow + 6, Color("#ff2a4a").Alpha(0.9));
        // Two crossed diamonds, the long one first, turning together by 60 degrees.
        for (double turn : {0.0, 90.0}) {
            Bone b({x, y}, turn + 20 + t * 60);
            double reach = (turn == 0 ? 36 : 22) * grow, wide = 4.5 * grow;
            Flat(c, Polygon({b.At(-reach, 0), b.At(0, -wide), b.At(reach, 0), b.At(0, wide)}), "#ff5a6a");
        }
        Flat(c, Oval(x, y, 6 * grow), "#ffffff");
    });
}

void AddMarks(PictureSheet& sheet) {
    AddHeadIcons(sheet);
    AddBlowsOutOfTheDark(sheet);
}
