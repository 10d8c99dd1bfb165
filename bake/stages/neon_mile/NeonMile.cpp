// The first stage: a street of shops after the rain, violet and full of neon.
#include "bake/stages/neon_mile/NeonMile.h"

#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/neon_mile/Fronts.h"

namespace neon_mile {

static const double LENGTH = 4140;  // units
// Has to hold the tallest front in the table, the hotel with 462, which leaves 8 pixels above it.
static const int HOUSES_HEIGHT = 470;

// From left to right, from MARGIN before the street on.
// clang-format off
static const std::pair<Front*, FrontStyle> FRONTS[] = {
    {Noodles, {.width = 460, .height = 400, .sign = "BOPPO", .wall = "#6b3a5e", .trim = "#c8404a", .tube = "#ffb84a", .texture = Wall::Boards}},
    {Bar, {.width = 460, .height = 420, .sign = "KRILLO", .wall = "#5a3060", .trim = "#b0486a", .tube = "#2fe0d0"}},
    {Alley, {.width = 230, .height = 400, .wall = "#3a2468", .tube = "#ffb84a"}},
    {Shop, {.width = 380, .height = 300, .sign = "ZUMBLE", .goods = "records", .wall = "#40407c", .trim = "#2a8f98", .tube = "#ff5db1", .texture = Wall::Plaster}},
    {Laundry, {.width = 420, .height = 300, .sign = "BLUBBLE", .wall = "#3d5688", .trim = "#3a9ab0", .tube = "#5ad8ff", .texture = Wall::Tiles}},
    {Park, {.width = 900, .sign = "MOON GARDEN", .tube = "#b6f04a", .texture = Wall::Plaster}},
    {Hotel, {.width = 410, .height = 462, .sign = "HOTEL", .wall = "#6b3a6e", .trim = "#a83a58", .tube = "#ff5db1"}},
    {Shop, {.width = 340, .height = 292, .sign = "PETALIA", .goods = "flowers", .wall = "#4a4a8c", .trim = "#4a9a78", .tube = "#ffb84a", .texture = Wall::Boards}},
    {Televisions, {.width = 480, .height = 400, .sign = "VISTRON", .wall = "#3d4a84", .trim = "#2f8ab0", .tube = "#5ad8ff", .texture = Wall::Blocks}},
    {Pharmacy, {.width = 330, .height = 392, .sign = "PHARMACY", .wall = "#5a4488", .trim = "#2f8a70", .tube = "#5af08a", .texture = Wall::Plaster}},
    {Junction, {.width = 880}},
    {Petrol, {.width = 940, .sign = "FLASHOL", .wall = "#6a4488", .trim = "#e0503a", .tube = "#ffb84a", .texture = Wall::Tiles}},
    {Mural, {.width = 420, .height = 372, .wall = "#56407e", .tube = "#ffb84a"}},
    {Barber, {.width = 340, .height = 296, .sign = "SNIPPO", .wall = "#3d4a84", .trim = "#4a6ad0", .tube = "#ff5db1", .texture = Wall::Boards}},
    {Gym, {.width = 500, .height = 420, .sign = "IRON GLOVE", .wall = "#6b3a58", .trim = "#b0404a", .tube = "#ff5a4a"}},
    {Metro, {.width = 560, .height = 404, .sign = "PLAZA", .wall = "#4d3a80", .trim = "#e08a3a", .tube = "#ff5a4a", .texture = Wall::Blocks}},
    {Cinema, {.width = 800, .height = 440, .sign = "ORBITAL", .wall = "#5a2f68", .trim = "#c03a58", .tube = "#ff5db1", .texture = Wall::Blocks}},
    {Alley, {.width = 220, .height = 392, .wall = "#3a2468", .tube = "#ffb84a"}},
    {Shop, {.width = 370, .height = 300, .sign = "CRUMBO", .goods = "bread", .wall = "#7a4460", .trim = "#e08a3a", .tube = "#ffb84a"}},
    {Site, {.width = 860, .height = 450, .sign = "TOWER NINE", .goods = "SORRY ABOUT THE DUST", .tube = "#ffb84a"}},
    {Garage, {.width = 470, .height = 400, .sign = "TORQO", .goods = "VROOM", .wall = "#44447c", .trim = "#e0507a", .tube = "#2fe0d0", .texture = Wall::Blocks}},
    {Shop, {.width = 390, .height = 296, .sign = "TIKTAK", .goods = "toys", .wall = "#5a3a78", .trim = "#d94a6a", .tube = "#b6f04a", .texture = Wall::Plaster}},
    {Arcade, {.width = 1380, .height = 440, .sign = "VELOO", .wall = "#43307c", .trim = "#d84a7a", .tube = "#2fe0d0", .texture = Wall::Tiles}},
};
// clang-format on

// The night lies under the dusk, and that under the sunset; they fade away as the players walk.
static void AddSky(PictureSheet& sheet) {
    // Shared by the three skies and the evening light, so that they cover the same area when laid
    // over one another.
    const PictureSheet::Reach reach{VIEW_SIDE, 490, 0};
    const Path all = Box(-reach.side, -reach.up, 2 * reach.side, reach.up);
    // One run of dice serves the stars, the bands and the clouds, so a change to the night also
    // moves what comes after it. The pictures capture it by reference, as they do i in the cloud
    // loop, and so count on Add to call them before it returns.
    Dice dice(5);
    sheet.Add("night", reach, [&](Canvas& c) {
        Ramp(c, all, {"#0a0828", "#14103c", "#241860", "#3c2278", "#6a3088", "#9a4488"});
        Stars(c, -reach.side, reach.side, reach.up, 190, dice);
        Moon(c, 200, -350, 54, "#b0b0ff");
    });
    // Far fewer stars than at night, 40 against 190, as the sky is still bright.
    sheet.Add("dusk", reach, [&](Canvas& c) {
        Ramp(c, all, {"#2a1a66", "#5a2c8a", "#a8448e", "#ee6f86", "#ffa080", "#ffb880"});
        Stars(c, -reach.side, reach.side, reach.up, 40, dice);
    });
    sheet.Add("sunset", reach, [&](Canvas& c) {
        Ramp(c, all, {"#8a4a9c", "#e8688a", "#ff9a6a", "#ffc070", "#ffe0a0", "#fff0c0"});
        Glow(c, 330, -300, 420, 260, AMBER.Alpha(0.5));
        Flat(c, Oval(330, -300, 66), "#fff4c8");
        // The bands come after the sun and lie between -450 and -240, so some can cross its disc,
        // which reaches from -366 to -234.
        for (int i = 0; i < 14; ++i) {
            const double x = dice.Between(-700, 600), y = dice.Between(-450, -240);
            Flat(c, RoundBox(x, y, dice.Between(120, 380), 9, 4.5), Color("#c8508a").Alpha(0.45));
        }
    });
    sheet.Add("evening_light", reach, [&](Canvas& c) {  // on the houses
        // The warm tint weakens from 0.24 at the top to nothing at the foot of the houses.
        Ramp(c, all, {Color(1, 0.5, 0.25, 0.24), Color(1, 0.45, 0.2, 0.2), Color(1, 0.4, 0.3, 0)});
        MakeLight(c);
    });
    // The three clouds are 200, 270 and 340 wide but share one reach, which must fit the widest.
    for (int i = 0; i < 3; ++i)
        sheet.Add("cloud_" + std::to_string(i), {390, 125, 5},
                  [&](Canvas& c) { Cloud(c, 200 + i * 70, "#5a2f86", "#8a4a9c", dice); });
}

static void AddSkylines(PictureSheet& sheet) {
    // Both layers draw from the same dice, the far one first, so a change to the far city also
    // rearranges the near one.
    Dice dice(21);
    // The factors 0.15 and 0.35 set these layers apart from the street's own, which use 1 in
    // AddStreet.
    Canvas far = LayerCanvas(LENGTH, 0.15, HOUSES_HEIGHT), near = LayerCanvas(LENGTH, 0.35, HOUSES_HEIGHT);
    Skyline(far, -MARGIN, far.Width(), {"#693a8c", "#a04c8e", 220, 400}, dice);
    // The wheel and the tower come after the far houses and so stand in front of them.
    BigWheel(far, 1000, -300, 104, "#5f3585");
    GantryTower(far, 1330, 460, "#4a2a78");
    Skyline(near, -MARGIN, near.Width(), {"#38246e", "#54307e", 150, 300, /*near=*/true}, dice);
    sheet.AddWide("far", far);
    sheet.AddWide("near", near);
}

static void AddStreet(PictureSheet& sheet) {
    Canvas houses = LayerCanvas(LENGTH, 1, HOUSES_HEIGHT);
    double x = -MARGIN;
    unsigned seed = 1;
    for (const auto& [draw, style] : FRONTS) {
        // Every front has a seed of its own, counted from 1, so a change inside one house leaves
        // its neighbours alone. A front put into the middle of the table gives all those to its
        // right a new seed and with it new details.
        Dice dice(seed++);
        Saved saved(houses);
        // x counts from the canvas's origin, not from the last house, so the state kept by Saved
        // must return after each pass, or the shifts would add up.
        cairo_translate(houses, x, 0);
        draw(houses, style, dice);
        // The widths alone place the houses: the junction starts 4410 pixels into the row, after
        // ten fronts, and the whole row is 12540 long. Widening one front pushes along all that
        // follow, but not the side street, the crossings or the cables' end in DrawGround.
        x += style.width;
    }
    // Has no room above the street line; it only reaches down, 30 pixels past the floor's depth.
    Canvas ground = LayerCanvas(LENGTH, 1, 0, int(FLOOR_DEPTH) + 30);
    DrawGround(ground, houses);
    sheet.AddWide("ground", ground);

    // Where fighters pass, the houses step back; only then, since the road mirrors them undimmed.
    Haze(houses, Box(-MARGIN, -240, houses.Width(), 240),
         {NIGHT.Alpha(0), NIGHT.Alpha(0.26), NIGHT.Alpha(0.38)});
    sheet.AddWide("fronts", houses);
}

// The sky, the skylines and the street each start dice of their own, so work on one does not
// disturb the random details of the others.
void AddStage(PictureSheet& sheet) {
    AddSky(sheet);
    AddSkylines(sheet);
    AddStreet(sheet);
    AddProps(sheet);
    AddArcadeLights(sheet);
    AddTraffic(sheet);
}

}  // namespace neon_mile
