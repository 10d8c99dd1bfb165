// The fighter's face across the screen, for the moment before its super: first grim, then with a shout.
#include "bake/supers/CutIn.h"

#include "bake/rig/Figure.h"
#include "bake/sheet/PictureSheet.h"

static constexpr int CUT_IN_WIDTH = 1240, CUT_IN_HEIGHT = 600;
// It stands on the lower border of the band behind it, where its anchor is: so it can grow and stay there.
static constexpr double SLANT = -0.105, HEAD_HEIGHT = 129;

// Only the upper body is posed anew, as the frame cuts off the rest. Any mood other than "shout"
// gets the grim pose.
static rig::Pose Bust(const rig::Moves& moves, const std::string& mood) {
    rig::Pose pose = moves.PoseNamed("guard");
    const bool shouts = mood == "shout";
    pose.lean = shouts ? 20 : 10;
    pose.head = shouts ? -6 : 8;
    pose.twist = 0;
    pose.arm[rig::NEAR] = {shouts ? -60.0 : -34.0, shouts ? -40.0 : 30.0, 1};
    pose.arm[rig::FAR] = {shouts ? 100.0 : 70.0, shouts ? 112.0 : 142.0, shouts ? 1.15 : 1};
    return pose;
}

static void DrawBust(Canvas& canvas, const rig::Character& character, const rig::Moves& moves,
                     const std::string& mood) {
    const rig::Stance stance = rig::Stand(character, Bust(moves, mood));
    const Bone head = rig::MakeSkeleton(character, stance).head;
    // Divides by the fighter's own head size, so that all fighters fill the frame alike.
    const double scale = 112 / character.head;
    Saved saved(canvas);
    // The lower edge slants through the origin, from 65 below it on the left to 65 above it on the
    // right. That fits into the 70 that the canvas keeps below its anchor.
    Trace(canvas, Polygon({{-CUT_IN_WIDTH / 2.0, -CUT_IN_HEIGHT},
                           {CUT_IN_WIDTH / 2.0, -CUT_IN_HEIGHT},
                           {CUT_IN_WIDTH / 2.0, SLANT * CUT_IN_WIDTH / 2},
                           {-CUT_IN_WIDTH / 2.0, -SLANT * CUT_IN_WIDTH / 2}}));
    cairo_clip(canvas);
    // The last of these calls acts first: the head goes to the origin, is scaled there, and is
    // then raised above the border.
    cairo_translate(canvas, 0, -HEAD_HEIGHT);
    cairo_scale(canvas, scale, scale);
    cairo_translate(canvas, -head.x, -head.y);
    DrawParts(canvas, rig::Build(character, stance, {&moves.faces.at(mood), "", {}}));
}

void BakeCutIn(const std::filesystem::path& characterFile, const std::filesystem::path& output) {
    const rig::Character character = rig::LoadCharacter(characterFile);
    const rig::Moves moves = rig::LoadMoves(character);
    PictureSheet sheet;
    std::vector<int> frames;
    for (const char* mood : {"grit", "shout"}) {
        Canvas canvas(CUT_IN_WIDTH, CUT_IN_HEIGHT, CUT_IN_WIDTH / 2.0, CUT_IN_HEIGHT - 70);
        DrawBust(canvas, character, moves, mood);
        // The picture must be added before the canvas is cleared for the palettes, whose drawings
        // are tied to this frame by its number. Each mood then holds for 7 frames of the clip.
        const int frame = sheet.Add(mood, canvas);
        frames.insert(frames.end(), 7, frame);
        for (const auto& [name, colors] : character.palettes) {
            canvas.Clear();
            DrawBust(canvas, character.InPalette(name), moves, mood);
            sheet.AddRecolored(name, frame, canvas);
        }
    }
    sheet.AddClip("cut_in", 24, frames, SheetClip::Wrap::Once);
    sheet.Write(output, PictureSheet::Format::Indexed);
}
