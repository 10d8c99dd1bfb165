// A street from its description in content/scenery/NAME.json: wide layers in tiles, and what stands on it.
#include "bake/stages/neon_mile/Street.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "bake/draw/AtlasPacker.h"
#include "bake/stages/neon_mile/Backdrop.h"
#include "bake/stages/neon_mile/Fronts.h"
#include "bake/stages/neon_mile/Ground.h"
#include "bake/stages/neon_mile/Props.h"

using Json = nlohmann::json;

// Turns a JSON description into one packed sheet. Sky and clouds go in whole; the skyline, ground
// and house fronts are drawn as wide canvases and cut into overlapping tiles. The order matters
// for the houses: they are drawn first, mirrored by the ground, then darkened, and only then cut.
// The length of the street and the places of road marks are given in units of 3 pixels, while the
// sizes of fronts are already pixels.
static const double UNIT = 3;               // pixels
static const int MARGIN = 60;               // the street goes on beyond its ends, for a camera that shakes
static const int TILE = 2040, OVERLAP = 3;  // neighbouring tiles share columns, so that no seam shows

template<class T>
static void Read(const Json& object, const char* field, T& into) {
    // A missing field leaves the caller's value alone, so defaults live where the variable is
    // declared. A field that is present but null still counts as a wrong type.
    if (!object.contains(field)) return;
    try {
        into = object[field].get<T>();
    } catch (const Json::exception&) {
        throw std::runtime_error(object.dump() + ": '" + field + "' has a wrong type");
    }
}

// Chosen over the template for colours, which stand in the JSON as strings. Without the field the
// colour keeps its default.
static void Read(const Json& object, const char* field, Color& into) {
    std::string hex;
    Read(object, field, hex);
    if (!hex.empty()) into = Color(hex);
}

static FrontStyle StyleOf(const Json& front) {
    FrontStyle style;
    Read(front, "width", style.width);
    Read(front, "height", style.height);
    Read(front, "sign", style.sign);
    Read(front, "goods", style.goods);
    Read(front, "wall", style.wall);
    Read(front, "trim", style.trim);
    Read(front, "tube", style.tube);
    static const std::map<std::string, Wall> textures = {{"bricks", Wall::Bricks},
                                                         {"plaster", Wall::Plaster},
                                                         {"tiles", Wall::Tiles},
                                                         {"boards", Wall::Boards},
                                                         {"blocks", Wall::Blocks}};
    // The texture when none is named; an unknown name is an error, not a fallback.
    std::string texture = "bricks";
    Read(front, "texture", texture);
    auto found = textures.find(texture);
    if (found == textures.end()) throw std::runtime_error(front.dump() + ": no texture '" + texture + "'");
    style.texture = found->second;
    return style;
}

// Cuts a wide picture into frames NAME_0, NAME_1... whose anchors are their lower left corners.
static void AddTiles(AtlasPacker& packer, const std::string& name, const Canvas& picture) {
    int index = 0;
    // Tile n starts at n * 2040. A picture 4100 wide gives tiles of 2043, 2043 and 20 pixels.
    for (int left = 0; left < picture.Width(); left += TILE) {
        int width = std::min(TILE + OVERLAP, picture.Width() - left);
        Canvas tile(width, picture.Height(), 0, picture.Height());
        // The tile's origin is at its lower left, so the picture's top has to go at minus its
        // height.
        cairo_set_source_surface(tile, cairo_get_target(picture), -left, -picture.Height());
        cairo_paint(tile);
        packer.Add(name + "_" + std::to_string(index++), tile);
    }
}

static void DrawFronts(Canvas& canvas, const Json& fronts) {
    double x = 0;
    // Seeds follow the order of the fronts, so inserting one changes the details of all that come
    // after it.
    unsigned seed = 1;
    for (const Json& front : fronts) {
        std::string kind;
        Read(front, "kind", kind);
        auto draw = Fronts().find(kind);
        if (draw == Fronts().end())
            throw std::runtime_error(front.dump() + ": no front of kind '" + kind + "'");
        FrontStyle style = StyleOf(front);
        Dice dice(seed++);
        // Undoes the shift at the end of each pass, so x can stay an absolute position.
        Saved saved(canvas);
        cairo_translate(canvas, x, 0);
        draw->second(canvas, style, dice);
        x += style.width;
    }
    // Fronts must cover both margins too; whatever runs past the right end is simply cut off.
    if (x < canvas.Width())
        throw std::runtime_error("the fronts end " + std::to_string(canvas.Width() - x) +
                                 " pixels before the street");
}

// The handler around the whole body puts the path of the description before any error, including
// those from parsing.
void BakeStreet(const std::filesystem::path& description, const std::filesystem::path& output) try {
    Json street = Json::parse(std::ifstream(description));
    const int width = int(street.at("length").get<double>() * UNIT) + 2 * MARGIN;
    AtlasPacker packer;

    const int skyWidth = 1280 + 2 * MARGIN, skyHeight = 490;
    Canvas sky(skyWidth, skyHeight, 0, skyHeight);
    Dice skyDice(5);
    DrawSky(sky, skyWidth, skyHeight, skyDice);
    packer.Add("sky", sky);
    for (int i = 0; i < 3; ++i) {
        Dice dice(unsigned(40 + i));
        Canvas cloud(420, 130, 30, 125);
        DrawCloud(cloud, 200 + i * 70, dice);
        packer.Add("cloud_" + std::to_string(i), cloud);
    }
    for (auto [name, parallax] : {std::pair("far", 0.15), {"near", 0.35}}) {
        // A slower layer needs less width. A street of 1000 units is 3120 pixels wide, and its far
        // layer 276 + 1280 + 120 = 1676.
        int wide = int((width - 1280) * parallax) + 1280 + 2 * MARGIN;
        Canvas line(wide, int(HOUSES_HEIGHT), 0, int(HOUSES_HEIGHT));
        Dice dice(parallax < 0.2 ? 21 : 9);
        DrawSkyline(line, wide, parallax > 0.2, dice);
        AddTiles(packer, name, line);
    }

    Canvas houses(width, int(HOUSES_HEIGHT), 0, int(HOUSES_HEIGHT));
    DrawFronts(houses, street.at("fronts"));
    const int depth = int(GROUND_HEIGHT) + 30;
    Canvas ground(width, depth);
    std::vector<RoadMark> marks;
    // A mark's y counts upwards from GROUND_HEIGHT in units, but its size is not scaled.
    for (const Json& mark : street.at("road"))
        marks.push_back({mark.at("kind"), mark.at("x").get<double>() * UNIT + MARGIN,
                         GROUND_HEIGHT - mark.value("y", 0.0) * UNIT, mark.value("size", 40.0)});
    Dice roadDice(3);
    DrawGround(ground, width, depth, houses, marks, roadDice);
    AddTiles(packer, "ground", ground);

    // Where fighters pass, the houses step back; only then, since the road mirrors them undimmed.
    cairo_set_operator(houses, CAIRO_OPERATOR_ATOP);
    Ramp(houses, Box(0, -240, width, 240), {NIGHT.Alpha(0), NIGHT.Alpha(0.18), NIGHT.Alpha(0.25)});
    AddTiles(packer, "fronts", houses);

    std::vector<SheetClip> clips = AddProps(packer);
    Sheet sheet = packer.Pack(AtlasPacker::Format::Rgba);
    // Pack makes the sheet, so the clips gathered earlier can only be attached now.
    sheet.clips = clips;
    WriteSheet(output, sheet);
} catch (const std::exception& error) {
    throw std::runtime_error(description.string() + ": " + error.what());
}
