/*
 * Makes the pictures and clips of a thing that takes damage and at last bursts, from one function
 * that draws it at a given damage. Each state gets a clip of its own, with a short shake if it is
 * damaged. For the end the worst state is painted once onto a separate canvas, and Shatter cuts
 * its shards out of that picture. GlassPane is a ready-made drawing that follows the same damage
 * numbers.
 */
#include "bake/stages/kit/Breakable.h"

#include <algorithm>
#include "bake/draw/Dice.h"

static void Shatter(cairo_t* c, const Canvas& whole, int half, int height, double time) {
    const double SHARD = 30;
    // Seeded anew for each picture, so a shard keeps its throw, height and spin from one moment to
    // the next.
    Dice dice(7);
    for (double y = -SHARD / 2; y > -height; y -= SHARD)
        for (double x = SHARD / 2 - half; x < half; x += SHARD) {
            const double aside = x * dice.Between(0.6, 1.8), up = dice.Between(120, 300),
                         spin = dice.Between(-5, 5);
            const double size = 1 - time * time * time;
            // At time 1 the size is 0, and cairo takes a scale of 0 for an error that stops all
            // further drawing on the context.
            if (size <= 0) continue;
            Saved saved(c);
            // Rises, falls and then lies 8 above the ground. By time 1 each shard is down, as 1.3
            // times the height outweighs where it started.
            cairo_translate(c, x + aside * time,
                            std::min(-8.0, y - up * time + (up + height) * 1.3 * time * time));
            cairo_rotate(c, spin * time);
            cairo_scale(c, size, size);
            Trace(c, Star(0, 0, SHARD * 0.7, 3, spin, 0.7));
            // Has to follow the transformations: the picture is pinned to the shard's own axes,
            // with the shard's old place at 0, and so turns and shrinks along with it.
            cairo_set_source_surface(c, cairo_get_target(whole), -x - whole.OriginX(), -y - whole.OriginY());
            cairo_fill(c);
        }
}

void AddBreakable(PictureSheet& sheet, const std::string& name, int half, int height,
                  const std::function<void(cairo_t*, int damage)>& draw) {
    const int STATES = 3, AROUND = 30;
    for (int damage = 0; damage < STATES; ++damage) {
        const std::string state = name + "_" + std::to_string(damage);
        // The last jolt is 0, so that the clip, which plays once, comes to rest upright.
        const std::vector<double> jolts = damage ? std::vector<double>{7, -5, 0} : std::vector<double>{0};
        std::vector<int> frames;
        for (double jolt : jolts)
            frames.push_back(sheet.Add(state + "_" + std::to_string(frames.size()),
                                       {half + AROUND, height + AROUND, AROUND}, [&](Canvas& c) {
                                           cairo_translate(c, jolt, 0);
                                           draw(c, damage);
                                       }));
        sheet.AddClip(state, 20, frames, SheetClip::Wrap::Once);
    }
    Canvas whole(2 * half, height + AROUND, half, height);
    draw(whole, STATES - 1);
    // A shard's middle gets no further out than 2.8 times `half`, and rises less than 58 above its
    // start.
    sheet.AddOnce(name + "_break", 20, 12, {3 * half + AROUND, height + 3 * AROUND, AROUND},
                  [&](Canvas& c, double time) { Shatter(c, whole, half, height, time); });
}

void GlassPane(cairo_t* c, const Path& pane, int damage) {
    const Extent reach = ExtentOf(pane);
    const double width = reach.Width(), height = reach.Height();
    auto at = [&](double x, double y) { return Point{reach.left + x * width, reach.top + y * height}; };
    auto streak = [&](double x, double thick) {
        return Polygon({at(x + 0.36, 0), at(x + 0.36 + thick, 0), at(x + thick, 1), at(x, 1)});
    };
    Clipped(c, pane, [&] {
        Flat(c, pane, Color("#5ab4e0").Alpha(0.3));
        Flat(c, streak(0.06, 0.2), Color(1, 1, 1, 0.24));
        Flat(c, streak(0.34, 0.07), Color(1, 1, 1, 0.24));
        // The same seed at any damage: the 12 cracks of damage 2 begin with the 6 of damage 1, so
        // old cracks stay where they were.
        Dice dice(3);
        auto somewhere = [&] {
            // A statement of its own, because C++ leaves open which argument of a call is worked
            // out first.
            const double x = dice.Between(0, 1);
            return at(x, dice.Between(0, 1));
        };
        for (int i = 0; i < damage * 6; ++i)
            Strokes(c, {Polyline({at(0.5, 0.5), somewhere(), somewhere()})}, {{2, Color(1, 1, 1, 0.8)}});
    });
    Strokes(c, {pane}, {{2.4, Color(1, 1, 1, 0.5)}});
}
