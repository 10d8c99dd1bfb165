/*
 * Bakes each player and enemy into a sprite sheet. FighterBaker animates every clip, draws a look
 * once and lets later drawings with the same look share its frame; some looks are drawn again in
 * the other palettes, to show the sheet their colours. Clips and pictures have to be in before
 * Pack, and flurries and bonus looks are then added to the packed sheet.
 */
#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "bake/Jobs.h"
#include "bake/rig/Animation.h"
#include "bake/rig/BonusLooks.h"
#include "bake/rig/Flurries.h"
#include "bake/sheet/PictureSheet.h"

namespace fs = std::filesystem;

namespace rig {

// A canvas that fits the parts, its origin at the fighter's anchor.
static Canvas CanvasFor(const std::vector<Part>& parts) {
    const Extent all = ExtentOfAll(parts);
    const double MARGIN = 14;  // lines, and curves that swing out past their points
    // Rounded down to whole pixels, so that the anchor falls on a pixel corner. A left of -40.3
    // becomes -55, and a right of 30 then gives a width of 30 + 55 + 14 = 99.
    double left = std::floor(all.left - MARGIN), top = std::floor(all.top - MARGIN);
    Canvas canvas(int(all.right - left + MARGIN), int(all.bottom - top + MARGIN), -left, -top);
    cairo_set_antialias(canvas, CAIRO_ANTIALIAS_FAST);  // halves the time, and nobody sees it at this size
    cairo_set_tolerance(canvas, 0.25);                  // pixels that a curve may be off
    return canvas;
}

class FighterBaker {
public:
    explicit FighterBaker(const Character& character) : character_(character) {
        for (const auto& [name, colors] : character.palettes)
            others_.emplace_back(name, character.InPalette(name));
    }

    Sheet Run(const Moves& moves) {
        std::map<std::string, float> speeds;
        const bool isPlayer = character_.role == "player";
        for (const Clip& clip : moves.clips) {
            const std::vector<Drawing> drawings = Animate(character_, moves, clip);
            Add(clip, drawings);
            // This frame is put in no step of the clip; it goes by the clip's name plus
            // HALF_DRAWN.
            if (isPlayer && IsFlurried(clip.name))
                FrameOf(clip.name + HALF_DRAWN, HalfDrawn(character_, drawings));
            if (clip.walks) speeds[clip.name] = float(GaitSpeed(character_, clip.gait) * clip.fps);
        }
        Sheet sheet = pictures_.Pack(PictureSheet::Format::Indexed);
        if (isPlayer) AddFlurries(sheet);
        AddBonusLooks(sheet, isPlayer, /*keepsColor=*/isPlayer);
        sheet.advances = std::move(speeds);
        return sheet;
    }

private:
    void Add(const Clip& clip, const std::vector<Drawing>& drawings) {
        SheetClip& made = pictures_.AddClip({clip.name, clip.fps, WrapOf(clip), clip.loopStart, {}});
        for (size_t i = 0; i < drawings.size(); ++i) {
            const Drawing& drawing = drawings[i];
            int frame = FrameOf(clip.name + "/" + std::to_string(i), drawing);
            // Events belong to the step, not the frame, so drawings that share a picture keep
            // their own.
            made.steps.push_back({frame, drawing.event, drawing.eventInt, drawing.eventFloat});
        }
    }

    int FrameOf(const std::string& name, const Drawing& drawing) {
        auto [known, isNew] = frameByLook_.try_emplace(drawing.Look(), 0);
        // Equal looks can still differ in their boxes, so the name is added with its own.
        if (!isNew) return pictures_.AddSame(name, known->second, drawing.boxes);
        std::vector<Part> parts = drawing.Parts(character_);
        Canvas canvas = CanvasFor(parts);
        DrawFigure(canvas, parts);
        int frame = known->second = pictures_.Add(name, canvas, drawing.boxes);
        // The size already counts this look, so looks 1, 10, 19 and so on are recoloured, and even
        // a sheet with few looks shows each palette once.
        if (frameByLook_.size() % RECOLORED_SHARE == 1)
            for (const auto& [palette, other] : others_) {
                // The same canvas keeps its size and origin, so each pixel lies where it did in
                // the frame it recolours.
                canvas.Clear();
                DrawFigure(canvas, drawing.Parts(other));
                pictures_.AddRecolored(palette, frame, canvas);
            }
        return frame;
    }

    static constexpr size_t RECOLORED_SHARE = 9;  // one drawing in nine shows every colour often enough

    // Held by reference: the character has to outlive the baker, as it does in the job below.
    const Character& character_;
    std::vector<std::pair<std::string, Character>> others_;
    std::unordered_map<std::string, int> frameByLook_;
    PictureSheet pictures_;
};

}  // namespace rig

std::vector<Job> FighterJobs() {
    using namespace rig;
    std::vector<Job> jobs;
    for (const fs::path& file : CastFiles())
        jobs.push_back({"sprites/" + file.stem().string() + ".sheet",
                        {file.string(), "content/poses", "bake/rig/Fighters.cpp"},
                        [file](const fs::path& output) {
                            Character character = LoadCharacter(file);
                            WriteSheet(output, FighterBaker(character).Run(LoadMoves(character)));
                        }});
    return jobs;
}
