// The shop where moves are sold: its keepers, the mat on which a move is shown, and the signs on the goods.
#include "bake/screens/shop/Shop.h"

#include "bake/draw/Paint.h"
#include "bake/screens/Figures.h"

// A stretch of the practice room; it stands beside itself without a seam. The anchor is where one stands.
static void DrawMat(Canvas& c) {
    constexpr double WIDE = 240;
    Ramp(c, Box(0, -300, WIDE, 262), {"#1c1442", "#3c2a70"});
    for (double x : {22.0, 142.0}) {
        Ramp(c, Box(x, -230, 76, 150), {"#3a3478", "#5a4890"});
        for (double bar = 0; bar < 3; ++bar) Flat(c, Box(x, -194 + bar * 38, 76, 3), "#281c54");
        Flat(c, Box(x + 36, -230, 4, 150), "#281c54");
    }
    Flat(c, Box(0, -62, WIDE, 24), "#4a2c58");
    Ramp(c, Box(0, -38, WIDE, 110), {"#2c5c78", "#3a8090"});
    for (double y : {-63.0, -39.0}) Flat(c, Box(0, y, WIDE, 3), INK);
    for (double x : {70.0, 190.0}) Strokes(c, {Polyline({{x, -36}, {x - 44, 72}})}, {{3, "#24486a"}});
}

// The gem that counts lives in the street, as the shop would like it to be seen.
static void DrawLife(Canvas& c) {
    Clipped(c, Star(0, 0, 300, 14, 0.1, 0.12), [&] { Glow(c, 0, 0, 258, 134, AMBER.Alpha(0.8)); });
    Glow(c, 0, 0, 190, 130, PINK.Alpha(0.6));
    const Path gem = Polygon({{-42, -66}, {42, -66}, {84, -20}, {0, 76}, {-84, -20}});
    Strokes(c, {gem}, {{12, INK}});
    Flat(c, gem, "#ff6a8a");
    Flat(c, Polygon({{-84, -20}, {84, -20}, {0, 76}}), "#c83a6e");
    Flat(c, Polygon({{-30, -20}, {30, -20}, {0, 76}}), "#f0588a");
    Flat(c, Polygon({{0, -66}, {30, -20}, {-30, -20}}), "#ffb0c4");
    for (Point at : {Point{-44, -58}, {104, 30}, {-116, 44}, {92, -74}})
        Flat(c, Star(at.x, at.y, 16, 4, 0, 0.28), CREAM);
}

static void AddProperties(PictureSheet& sheet) {
    auto add = [&](const std::string& name, const Color& color, const std::function<void(cairo_t*)>& sign) {
        for (bool improved : {false, true})
            sheet.AddCentred(name + (improved ? "_improved" : ""), 110, 110, [&](Canvas& c) {
                const Path tile = RoundBox(-24, -24, 48, 48, 11);
                if (improved) Glow(c, 0, 0, 54, 54, AMBER.Alpha(0.8));
                Strokes(c, {tile}, {{10, INK}, {5, improved ? Color("#ffe27a") : Color("#8a78c0")}});
                Ramp(c, tile,
                     {improved ? color : Mix(color, "#3a2a68", 0.5), Shade(color, improved ? 1 : 0.6)});
                sign(c);
                if (improved)
                    Flat(c,
                         Polygon(
                             {{23, -36}, {35, -22}, {28, -22}, {28, -12}, {18, -12}, {18, -22}, {11, -22}}),
                         LIME, 3);
            });
    };
    add("elemental", "#f0582e", [](cairo_t* c) {
        Flat(c,
             Blob({{1, -20, true},
                   {7, -5},
                   {12, -9, true},
                   {14, 8},
                   {0, 18},
                   {-14, 8},
                   {-9, -11, true},
                   {-5, -4}}),
             CREAM, 3);
        Flat(c, Blob({{0, 0, true}, {6, 10}, {0, 15}, {-6, 10}}), AMBER);
    });
    add("multi_hit", "#3f8ae0", [](cairo_t* c) {
        for (Point at : {Point{-10, 9}, {0, -1}, {10, -9}})
            Flat(c, Star(at.x, at.y, 12, 7, 0.2, 0.55), CREAM, 2.6);
    });
    add("damage", "#d03a6a", [](cairo_t* c) {
        Flat(c, RoundBox(-9, 6, 19, 12, 3), CREAM, 3);
        Flat(c, RoundBox(-15, -16, 30, 25, 8), CREAM, 3);
        for (double x : {-7.0, 0.0, 7.0}) Strokes(c, {Polyline({{x, -15}, {x, -5}})}, {{2.2, INK}});
    });
    add("projectile", "#2aa878", [](cairo_t* c) {
        Strokes(c,
                {Polyline({{-17, -7}, {0, -7}}), Polyline({{-19, 0}, {0, 0}}), Polyline({{-15, 7}, {0, 7}})},
                {{7, INK}, {3.2, CREAM}});
        Flat(c, Oval(7, 0, 11), CREAM, 3);
    });
}

static void BakeShop(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddCentred("room", VIEW_WIDTH, VIEW_HEIGHT, DrawShopRoom);
    sheet.AddCentred("counter", VIEW_WIDTH, VIEW_HEIGHT, DrawShopCounter);
    sheet.AddAt("mat", 240, 372, 0, 300, DrawMat);
    sheet.AddCentred("stand", 300, 80, [](Canvas& c) { Glow(c, 0, 0, 140, 34, CREAM.Alpha(0.45)); });
    sheet.AddCentred("window", 96, 96, [](Canvas& c) {  // sliced, around the mat
        Strokes(c, {RoundBox(-40, -40, 80, 80, 8)}, {{12, INK}, {5, AMBER}});
    });
    sheet.AddCentred("speech", 720, 200, [](Canvas& c) {
        const std::vector<Path> bubble = {RoundBox(-270, -78, 540, 156, 34),
                                          Polygon({{260, 6}, {340, 52}, {260, 46}})};
        Strokes(c, bubble, {{18, INK}, {9, AMBER}});
        for (const Path& part : bubble) Flat(c, part, "#2a1654");
    });
    sheet.AddCentred("life", 520, 270, DrawLife);
    AddProperties(sheet);
    sheet.Write(output);
}

static void BakeKeeper(int number, const std::string& file, const std::filesystem::path& output) {
    const std::string prefix = "NPC_" + std::to_string(number) + "_";
    FigureSheet sheet(1.9);
    sheet.AddFigure(file, "wait", prefix + "Loop");
    sheet.AddFigure(file, "fidget", prefix + "Fidget");
    sheet.Write(output, PictureSheet::Format::Indexed);
}

std::vector<Job> ShopJobs() {
    std::vector<Job> jobs = {{"screens/shop.sheet", {"bake/screens/shop"}, BakeShop}};
    int number = 0;
    for (const std::string name : {"barnaby", "juno"}) {
        const std::string file = "content/keepers/" + name + ".json";
        jobs.push_back({"screens/keeper_" + name + ".sheet",
                        {"bake/screens/shop/Shop.cpp", file, "content/poses"},
                        [file, number = ++number](const auto& output) { BakeKeeper(number, file, output); }});
    }
    return jobs;
}
