/*
 * Bakes the pictures of the dialogs into one sheet: the two boxes, the arrow that bobs when the
 * text can go on, and the talking heads. For each speaker in the JSON list BakeTalk chooses a way
 * to draw, a bust from a rigged character or a loudspeaker, and AddSpeaker calls it once for each
 * entry of LOOKS. The frames so made are then arranged by their numbers into a talking and a still
 * clip. The sheet is written after the last speaker.
 */
#include "bake/talk/Talk.h"

#include <cmath>

#include "bake/bosses/Bosses.h"
#include "bake/draw/Paint.h"
#include "bake/rig/Figure.h"
#include "bake/rig/Portraits.h"
#include "bake/sheet/PictureSheet.h"

// The top edge moves right by the lean and the bottom edge left by as much, so the middle stays
// where x says. A height of 124 leans by 9.92 each way.
static Path Slanted(double x, double y, double width, double height) {
    const double lean = height * 0.08;
    return Polygon(
        {{x + lean, y}, {x + width + lean, y}, {x + width - lean, y + height}, {x - lean, y + height}});
}

// ---- The box

// The speaker's head is to the left of it, and the name on its upper edge.
static void DrawBox(cairo_t* c, const Color& edge) {
    const Path plate = Slanted(-470, -62, 870, 124), tab = Slanted(-388, -82, 224, 38);
    Flat(c, Moved(plate, 4, 9), INK.Alpha(0.45));
    // The wide faint strokes make a glow. They come before the fill, which hides the halves that
    // fall inside the plate.
    Strokes(c, {plate}, {{24, edge.Alpha(0.12)}, {18, edge.Alpha(0.18)}, {13, INK}});
    Ramp(c, plate, {Mix("#261650", edge, 0.1), "#150c34"});
    Clipped(c, plate, [&] {
        // A raster that thins out from right to left: the radius falls from 4.2 in the first
        // column to 0.2 in the last. A further column or two would make it negative.
        for (int column = 0; column < 26; ++column)
            for (int row = 0; row < 12; ++row)
                Flat(c, Oval(410 - column * 12 - row % 2 * 6, -62 + row * 11, 4.2 - column * 0.16),
                     edge.Alpha(0.1));
    });
    Strokes(c, {plate}, {{5, edge}, {1.5, Mix(edge, "#ffffff", 0.7)}});
    Strokes(c, {tab}, {{9, INK}});
    Ramp(c, tab, {edge, Shade(edge)});
    Strokes(c, {Polyline({{-378, -77}, {-168, -77}})}, {{2.5, Color(1, 1, 1, 0.45)}});
}

static void AddBoxes(PictureSheet& sheet) {
    for (bool isPlayer : {true, false}) {
        Canvas canvas(1000, 200, 500, 100);
        // The origin is in the middle of the canvas, so this mirrors the box in place and puts the
        // room for the head on the right. It must come before the drawing.
        if (!isPlayer) cairo_scale(canvas, -1, 1);
        DrawBox(canvas, isPlayer ? Color("#25c8d0") : Color("#ff4f7e"));
        sheet.Add(isPlayer ? "player_box" : "enemy_box", canvas);
    }
    std::vector<int> goOn;
    // Only the way down is drawn, since PingPong plays it back up. The steps are small at both
    // ends and widest in the middle, 0.5, 1.5, 2, 1.5 and 0.5, so the arrow slows down where it
    // turns.
    for (double drop : {0.0, 0.5, 2.0, 4.0, 5.5, 6.0}) {
        Canvas canvas(60, 60, 30, 30);
        const Path arrow = Moved(Polygon({{-14, -10}, {14, -10}, {0, 7}}), 0, drop);
        Strokes(canvas, {arrow}, {{11, INK}, {4, AMBER}});
        Ramp(canvas, arrow, {"#fff0b0", AMBER});
        goOn.push_back(sheet.Add("go_on_" + std::to_string(goOn.size()), canvas));
    }
    sheet.AddClip("go_on", 16, goOn, SheetClip::Wrap::PingPong);
}

// ---- Heads

namespace {
// One state of a head, whichever way it is drawn: DrawBust uses the first four fields,
// DrawLoudspeaker only the volume.
struct Look {
    const char *eyes, *mouth;
    double nod;     // degrees
    double raise;   // of the brows
    double volume;  // of a loudspeaker
};
// These are places in LOOKS and in the frames that AddSpeaker makes from it, so both lists must
// keep the same order.
enum { RESTS, BLINKS, SAYS_A, SAYS_O, SAYS_E };
constexpr Look LOOKS[] = {{"open", "smirk", 0, 0.03, 0},
                          {"blink", "smirk", 0, 0.01, 0},
                          {"open", "shout", -4, 0.09, 1},
                          {"open", "puff", 1.5, 0.04, 0.35},
                          {"open", "grin", -1.5, 0.06, 0.7}};
}  // namespace

static const Path TILE = Slanted(-72, -74, 144, 148);

static void DrawTile(cairo_t* c, const Color& color) {
    Strokes(c, {TILE}, {{14, INK}, {6, Mix(color, "#ffffff", 0.55)}});
    Ramp(c, TILE, {Mix(color, "#171238", 0.7), Mix(color, "#5a3aa8", 0.3)});
    // The rays are longer than the tile is wide, and the clip cuts them off at its slanted edge.
    Clipped(c, TILE, [&] { Flat(c, Star(0, 20, 220, 11, 0, 0.22), Color(1, 1, 1, 0.1)); });
}

static void DrawBust(cairo_t* c, const rig::Character& who, const rig::Moves& moves,
                     const bosses::Dresser& dress, const Look& look) {
    constexpr double RADIUS = 47;
    rig::Pose pose = BustPose(moves, look.nod);
    // A copy, so that the look's eyes, mouth and brows don't change the character's own calm face.
    rig::Face face = moves.faces.at("calm");
    face.eyes = look.eyes;
    face.mouth = look.mouth;
    face.raise = look.raise;
    const rig::Stance stance = rig::Stand(who, pose);
    const rig::Skeleton bones = rig::MakeSkeleton(who, stance);
    const Point neck = bones.neck;
    bosses::Picture figure{rig::Build(who, stance, {&face, "", {}}), {}, {}};
    // Set after the stance and the figure are made, so this name reaches only the dresser. The
    // mouth decides it: "shout" and "grin" have a face of their own, and the rest count as calm.
    pose.face = face.mouth == "shout" ? "shout" : face.mouth == "grin" ? "happy" : "calm";
    if (dress) dress({who, "talk", 0, pose, bones, {}}, figure);
    // Brings heads of different sizes to the same radius: a head of 23.5 is doubled. The origin
    // then puts the neck at (-12, 42) in the tile, however the character stands.
    const double scale = RADIUS / who.head;
    const Point origin{-12 - neck.x * scale, 42 - neck.y * scale};

    DrawTile(c, who.Paint("top"));
    DrawInTile(c, figure.parts, {TILE, Box(-130, -170, 260, 180), -112}, origin, scale);
}

static void DrawLoudspeaker(cairo_t* c, const Look& look) {
    const Color steel = "#a8b8d0";
    const double swell = 1 + look.volume * 0.08;
    DrawTile(c, "#3a86b8");
    Clipped(c, TILE, [&] {
        DrawParts(c, {{{RoundBox(-90, 34, 46, 22, 4), Capsule({-48, 44}, {-36, 10}, 7, 7)}, Shade(steel)},
                      {{RoundBox(-60, -22, 40, 40, 12)}, AMBER},
                      {{Blob({{-26, -17, true},
                              {0, -26},
                              {24, -48 * swell, true},
                              {24, 44 * swell, true},
                              {0, 22},
                              {-26, 13, true}})},
                       steel},
                      {{Oval(24, -2, 19, 47 * swell)},
                       "#e8f0fa",
                       {{Oval(26, -2, 12, 38 * swell), "#2a2050"}, {Oval(22, -2, 7, 12), RED}}}});
    });
    // The volumes in LOOKS give 0, 1, 2 or 3 waves: 0.35 * 3 is 1.05 and rounds to 1, 0.7 * 3 is
    // 2.1 and rounds to 2. They are drawn outside the clip because they go beyond the tile.
    for (int wave = 0; wave < std::lround(look.volume * 3); ++wave) {
        const double x = 52 + wave * 12, half = 14 + wave * 12;
        Strokes(c, {Curve({x, -2 - half}, {x + half * 0.5, -2}, {x, -2 + half})}, {{9, INK}, {4, CREAM}});
    }
}

static void AddSpeaker(PictureSheet& sheet, const std::string& id,
                       const std::function<void(cairo_t*, const Look&)>& draw) {
    std::vector<int> frames;
    for (const Look& look : LOOKS) {
        Canvas canvas(260, 260, 130, 170);
        draw(canvas, look);
        frames.push_back(sheet.Add(id + "_" + std::to_string(frames.size()), canvas));
    }
    // 24 resting frames, of which one becomes a blink below. The frames must exist by now, as
    // their numbers are copied.
    std::vector<int> talk, still(24, frames[RESTS]);
    // The mouth shapes are mixed by hand, with one rest among them, so that the mouth also closes
    // while talking.
    for (size_t look : {SAYS_E, SAYS_A, SAYS_O, SAYS_E, RESTS, SAYS_A, SAYS_A, SAYS_E, SAYS_O})
        talk.push_back(frames[look]);
    still[7] = frames[BLINKS];
    sheet.AddClip(id + "_Talk", 13, talk);
    sheet.AddClip(id + "_Still", 9, still);
}

void BakeTalk(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddBoxes(sheet);
    for (const rig::Json& speaker : ReadJson("content/Dialogs/Speakers.json")) {
        // The id begins the names of pictures and clips: speaker 3 gets 3_0 to 3_4, 3_Talk and
        // 3_Still. Two speakers with one id would claim the same names.
        const std::string id = std::to_string(speaker.at("id").get<int>());
        // A speaker without a head is a voice from a loudspeaker. The check also has to precede
        // the reading of "head" below.
        if (!speaker.contains("head")) {
            AddSpeaker(sheet, id, DrawLoudspeaker);
            continue;
        }
        const std::string head = speaker["head"];
        rig::Character who = rig::LoadCharacter("content/" + head + ".json");
        if (speaker.contains("palette")) who = who.InPalette(speaker["palette"]);
        const rig::Moves moves = rig::LoadMoves(who);
        // The references to this round's who, moves and head hold, because AddSpeaker draws
        // everything before it returns.
        AddSpeaker(sheet, id, [&](cairo_t* c, const Look& look) {
            DrawBust(c, who, moves, bosses::HeadDresserOf(head), look);
        });
    }
    sheet.Write(output);
}
