/*
 * Paints banks of cloud and bolts of lightning from random shapes. CloudBank takes its throws from
 * the caller's dice, so banks drawn one after another differ, and their order matters. Fork
 * collects one bolt as a list of lines, which AddThunderbolts then lights and fades.
 */
#include "bake/stages/gantry_tower/Storm.h"

#include <cmath>

#include "bake/stages/kit/Light.h"

void CloudBank(cairo_t* c, double left, double right, double y, double billow, const Color& body,
               const Color& edge, Dice& dice, bool hangs) {
    const double DEEP = 600, inward = hangs ? -1 : 1;
    std::vector<Path> billows;
    for (double x = left; x < right + billow; x += billow * dice.Between(0.8, 1.5)) {
        const double radius = billow * dice.Between(0.6, 1.25);
        billows.push_back(Oval(x, y + inward * billow * dice.Between(0, 0.5), radius * 1.35, radius * 0.72));
    }
    // All rims go down before any body, so a rim shows just along the outer edge of the joined
    // billows and not where they overlap. The bodies move inward, up when the bank hangs.
    for (const Path& each : billows) Flat(c, each, edge);
    for (const Path& each : billows) Flat(c, Moved(each, -billow * 0.12, inward * billow * 0.16), body);
    Flat(c, Box(left, hangs ? y - billow * 0.3 - DEEP : y + billow * 0.3, right - left, DEEP), body);
}

static void Fork(std::vector<Path>& paths, Point from, double bottom, double drift, Dice& dice) {
    std::vector<Point> line{from};
    while (from.y < bottom) {
        from = {from.x + drift + dice.Between(-20, 20), std::min(bottom, from.y + dice.Between(12, 30))};
        line.push_back(from);
        // A branch has a drift and so cannot branch again; the recursion stays one deep.
        if (drift == 0 && dice.Chance(0.3))
            Fork(paths, from, std::min(0.0, from.y + 70), dice.Chance(0.5) ? 16 : -16, dice);
    }
    // The trunk is added after its branches, and AddThunderbolts counts on finding it at the back.
    paths.push_back(Polyline(line));
}

// Each lights up once and fades: a flicker tires the eyes.
void AddThunderbolts(PictureSheet& sheet) {
    for (unsigned i = 0; i < 3; ++i)
        sheet.AddOnce("Raio" + std::to_string(i + 1), 12, 5, {190, 330, 30}, [&](Canvas& c, double time) {
            // Seeded anew for each frame, so the bolt keeps its shape while it fades.
            Dice dice(30 + i * 7);
            std::vector<Path> paths;
            Fork(paths, {0, -320}, 0, 0, dice);
            // Grouped, so that overlapping strokes fade as one picture; at time 0.5 the strength
            // is 0.6 squared, or 0.36.
            cairo_push_group(c);
            Glow(c, 0, -170, 190, 160, Color("#b8e8ff").Alpha(0.4));
            Neon(c, paths, "#b8e8ff", 2.4);
            Neon(c, {paths.back()}, "#e0f4ff", 5.5);
            cairo_pop_group_to_source(c);
            cairo_paint_with_alpha(c, std::pow(1 - time * 0.8, 2));
            MakeLight(c);
        });
}
