#include "bake/bosses/srwilmaro/Window.h"

#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace bosses {

static const Extent PANE{-195, -225, 195, 0};
static const Point IMPACT{0, -128};
static const double PAVEMENT = 36;  // below the sill
static const Color GLASS = "#bfefff70", EDGE = "#f4fdff";
constexpr int RAYS = 15, RINGS = 5, DRAWINGS = 24, BURSTS = 12, HAS_FALLEN = 20;

// Where the cracks meet: rings around the impact, the last of them beyond the frame.
static Point Knot(int ray, int ring) {
    ray %= RAYS;
    if (ring == 0) return IMPACT;
    Dice dice(unsigned(ray * 31 + ring));
    const double angle = (ray + dice.Between(-0.2, 0.2)) * TURN / RAYS;
    const double reach[] = {0, 0.25, 0.55, ray % 2 ? 0.78 : 1.22, 2};
    const double far = reach[ring] * dice.Between(0.88, 1.12);
    return {IMPACT.x + std::cos(angle) * far * 200, IMPACT.y + std::sin(angle) * far * 128};
}

static std::vector<Point> Shard(int ray, int ring) {
    return {Knot(ray, ring), Knot(ray, ring + 1), Knot(ray + 1, ring + 1), Knot(ray + 1, ring)};
}

static void DrawShard(cairo_t* c, const std::vector<Point>& corners, const Color& fill) {
    const Path shard = Polygon(corners);
    Flat(c, shard, fill);
    Strokes(c, {shard}, {{4.5, INK.Alpha(0.5)}, {2, EDGE}});
}

static void InFrame(cairo_t* c, const Painting& draw) {
    Clipped(c, Box(PANE.left, PANE.top, PANE.Width(), PANE.Height()), draw);
}

static void DrawRings(cairo_t* c, int first, int beyond, const Color& fill) {
    InFrame(c, [&] {
        for (int ring = first; ring < beyond; ++ring)
            for (int ray = 0; ray < RAYS; ++ray) DrawShard(c, Shard(ray, ring), fill);
    });
}

static void DrawFalling(cairo_t* c, double time) {
    Dice dice(5);
    for (int ring = 0; ring < RINGS - 2; ++ring)
        for (int ray = 0; ray < RAYS; ++ray) {
            const std::vector<Point> corners = Shard(ray, ring);
            const Point middle{(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
            const double fallen = time * time * dice.Between(300, 520), turn = time * dice.Between(-200, 200);
            const Bone flying({middle.x * (1 + time * 0.25), middle.y + fallen}, turn, 0.85 - time * 0.3);
            if (flying.y > PAVEMENT) continue;
            std::vector<Point> moved;
            for (Point corner : corners) moved.push_back(flying.At(corner.x - middle.x, corner.y - middle.y));
            DrawShard(c, moved, GLASS);
        }
}

static void DrawHeap(cairo_t* c) {
    Dice dice(9);
    for (int i = 0; i < 30; ++i) {
        const double x = dice.Between(-200, 200), y = PAVEMENT + dice.Between(0, 22),
                     size = dice.Between(6, 15);
        DrawShard(c, {{x - size, y}, {x + dice.Between(-size, size), y - size * 0.7}, {x + size, y + 2}},
                  GLASS);
    }
}

void AddWindow(BossSheet& sheet) {
    const Extent reach{PANE.left - 80, PANE.top - 30, PANE.right + 80, PAVEMENT + 40};
    auto picture = [&](std::function<void(cairo_t*)> draw) { return PaintedPicture(reach, std::move(draw)); };
    sheet.AddFrame("window_whole", picture([](cairo_t* c) {
                       InFrame(c, [&] {
                           Flat(c, Polygon({{70, -225}, {120, -225}, {20, 0}, {-30, 0}}), GLASS.Alpha(0.14));
                       });
                   }));
    sheet.AddFrame("window_shards", picture(DrawHeap));
    SheetClip& breaking =
        sheet.AddClip("window_breaks", 10, SheetClip::Wrap::Once, DRAWINGS, [&](double time) {
            const int step = int(std::lround(time * (DRAWINGS - 1)));
            return picture([step](cairo_t* c) {
                if (step < BURSTS)
                    return DrawRings(c, 0, step == 0 ? 1 : step < 7 ? 2 : RINGS - 1, GLASS.Alpha(0.2));
                DrawRings(c, RINGS - 2, RINGS - 1, GLASS);
                if (step < HAS_FALLEN) DrawFalling(c, double(step - BURSTS + 1) / (HAS_FALLEN - BURSTS));
                if (step >= BURSTS + 4) DrawHeap(c);
            });
        });
    breaking.steps[BURSTS].event = "Smash";
}

}  // namespace bosses
