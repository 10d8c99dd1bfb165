// The first stage: a street of shops after the rain, violet and full of neon.
#include "bake/stages/neon_mile/NeonMile.h"

#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/neon_mile/Fronts.h"
#include "bake/stages/neon_mile/Ground.h"
#include "bake/stages/neon_mile/Props.h"

using namespace neon_mile;

static const double LENGTH = 3600;  // units
static const int HOUSES_HEIGHT = 470;

// From left to right, from MARGIN before the street on.
// clang-format off
static const std::pair<Front*, FrontStyle> FRONTS[] = {
    {Shop, {.width = 380, .height = 300, .sign = "ZUMBLE", .goods = "records", .wall = "#40407c", .trim = "#2a8f98", .tube = "#ff5db1", .texture = Wall::Plaster}},
    {Noodles, {.width = 460, .height = 400, .sign = "BOPPO", .wall = "#6b3a5e", .trim = "#c8404a", .tube = "#ffb84a", .texture = Wall::Boards}},
    {Alley, {.width = 230, .height = 400, .wall = "#3a2468", .tube = "#ffb84a"}},
    {Bar, {.width = 460, .height = 420, .sign = "KRILLO", .wall = "#5a3060", .trim = "#b0486a", .tube = "#2fe0d0"}},
    {Laundry, {.width = 420, .height = 300, .sign = "BLUBBLE", .wall = "#3d5688", .trim = "#3a9ab0", .tube = "#5ad8ff", .texture = Wall::Tiles}},
    {Park, {.width = 900, .sign = "MOON GARDEN", .tube = "#b6f04a", .texture = Wall::Plaster}},
    {Hotel, {.width = 410, .height = 462, .sign = "HOTEL", .wall = "#6b3a6e", .trim = "#a83a58", .tube = "#ff5db1"}},
    {Shop, {.width = 340, .height = 292, .sign = "PETALIA", .goods = "flowers", .wall = "#4a4a8c", .trim = "#4a9a78", .tube = "#ffb84a", .texture = Wall::Boards}},
    {Arcade, {.width = 580, .height = 330, .sign = "VELOO-9", .wall = "#43307c", .trim = "#d84a7a", .tube = "#2fe0d0", .texture = Wall::Tiles}},
    {Pharmacy, {.width = 330, .height = 392, .sign = "PHARMACY", .wall = "#5a4488", .trim = "#2f8a70", .tube = "#5af08a", .texture = Wall::Plaster}},
    {Petrol, {.width = 940, .sign = "FLASHOL", .wall = "#6a4488", .trim = "#e0503a", .tube = "#ffb84a", .texture = Wall::Tiles}},
    {Mural, {.width = 420, .height = 372, .wall = "#56407e", .tube = "#ffb84a"}},
    {Gym, {.width = 500, .height = 420, .sign = "IRON GLOVE", .wall = "#6b3a58", .trim = "#b0404a", .tube = "#ff5a4a"}},
    {Barber, {.width = 340, .height = 296, .sign = "SNIPPO", .wall = "#3d4a84", .trim = "#4a6ad0", .tube = "#ff5db1", .texture = Wall::Boards}},
    {Metro, {.width = 560, .height = 404, .sign = "PLAZA", .wall = "#4d3a80", .trim = "#e08a3a", .tube = "#ff5a4a", .texture = Wall::Blocks}},
    {Cinema, {.width = 800, .height = 440, .sign = "ORBITAL", .wall = "#5a2f68", .trim = "#c03a58", .tube = "#ff5db1", .texture = Wall::Blocks}},
    {Alley, {.width = 220, .height = 392, .wall = "#3a2468", .tube = "#ffb84a"}},
    {Shop, {.width = 370, .height = 300, .sign = "CRUMBO", .goods = "bread", .wall = "#7a4460", .trim = "#e08a3a", .tube = "#ffb84a"}},
    {Site, {.width = 860, .height = 450, .sign = "TOWER NINE", .goods = "SORRY ABOUT THE DUST", .tube = "#ffb84a"}},
    {Garage, {.width = 470, .height = 400, .sign = "TORQO", .goods = "VROOM", .wall = "#44447c", .trim = "#e0507a", .tube = "#2fe0d0", .texture = Wall::Blocks}},
    {Shop, {.width = 380, .height = 296, .sign = "TIKTAK", .goods = "toys", .wall = "#5a3a78", .trim = "#d94a6a", .tube = "#b6f04a", .texture = Wall::Plaster}},
    {Bar, {.width = 440, .height = 410, .sign = "BLUE OWL", .wall = "#36427c", .trim = "#3a6ab0", .tube = "#5ab4ff"}},
    {Shop, {.width = 360, .height = 400, .sign = "PAGINO", .goods = "books", .wall = "#5c3a6a", .trim = "#7a58b0", .tube = "#ffb84a"}},
};
// clang-format on

static void AddSky(StageSheet& sheet) {
    const int height = 490;
    Canvas sky = LayerCanvas(LENGTH, 0, height);
    Dice dice(5);
    Ramp(sky, Box(-MARGIN, -height, sky.Width(), height),
         {"#14103c", "#2a1a66", "#5a2c8a", "#a8448e", "#ee6f86", "#ffa080"});
    Stars(sky, 0, VIEW_WIDTH, height, 150, dice);
    Moon(sky, 920, -340, 54, "#ffb0b8");
    sheet.AddWide("sky", sky);
    for (int i = 0; i < 3; ++i)
        sheet.Add("cloud_" + std::to_string(i), {390, 125, 5},
                  [&](Canvas& c) { Cloud(c, 200 + i * 70, "#5a2f86", "#8a4a9c", dice); });
}

static void AddSkylines(StageSheet& sheet) {
    Dice dice(21);
    Canvas far = LayerCanvas(LENGTH, 0.15, HOUSES_HEIGHT), near = LayerCanvas(LENGTH, 0.35, HOUSES_HEIGHT);
    Skyline(far, -MARGIN, far.Width(), {"#693a8c", "#a04c8e", 220, 400}, dice);
    BigWheel(far, 1100, -300, 104, "#5f3585");
    Skyline(near, -MARGIN, near.Width(), {"#38246e", "#54307e", 150, 300, /*near=*/true}, dice);
    sheet.AddWide("far", far);
    sheet.AddWide("near", near);
}

static void AddStreet(StageSheet& sheet) {
    Canvas houses = LayerCanvas(LENGTH, 1, HOUSES_HEIGHT);
    double x = -MARGIN;
    unsigned seed = 1;
    for (const auto& [draw, style] : FRONTS) {
        Dice dice(seed++);
        Saved saved(houses);
        cairo_translate(houses, x, 0);
        draw(houses, style, dice);
        x += style.width;
    }
    Canvas ground = LayerCanvas(LENGTH, 1, 0, int(FLOOR_DEPTH) + 30);
    DrawGround(ground, houses);
    sheet.AddWide("ground", ground);

    // Where fighters pass, the houses step back; only then, since the road mirrors them undimmed.
    Haze(houses, Box(-MARGIN, -240, houses.Width(), 240),
         {NIGHT.Alpha(0), NIGHT.Alpha(0.18), NIGHT.Alpha(0.25)});
    sheet.AddWide("fronts", houses);
}

void BakeNeonMile(const std::filesystem::path& output) {
    StageSheet sheet;
    AddSky(sheet);
    AddSkylines(sheet);
    AddStreet(sheet);
    AddProps(sheet);
    sheet.Write(output);
}
