// The men in tiger costumes who stampede through the fair, looking right, and the sign that warns of them.
#include <algorithm>
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/rig/Animation.h"
#include "bake/setpieces/SetPieces.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Works.h"

namespace {

std::vector<Part> Tail(const rig::Character& tiger, Point root, double turn) {
    const int LINKS = 6;
    // A joint of the tail: 13 further back per link, with a rise that grows by the square and a
    // sway that grows with the link's number. Joint 0 therefore stays on the body, while the tip,
    // joint 6, sways by 12 times the wave. The lag of a seventh per link lets the wag run down the
    // tail.
    auto at = [&](int link) {
        const double wave = Swing(turn * 2 - link / 7.0);
        return Point{root.x - 16 - link * 13, root.y - link * link * 0.9 + wave * link * 2};
    };
    std::vector<Part> parts;
    for (int link = 0; link < LINKS; ++link)
        parts.push_back({.paths = {Capsule(at(link), at(link + 1), 7, 7)},
                         .color = tiger.Paint(link % 2 ? "stripe" : "top"),
                         .line = 0,
                         .depth = 0.5});
    return parts;
}

// Dust and streaks behind him.
void Wake(cairo_t* c, double turn) {
    // Three puffs, a third of a life apart, live for half a loop each. Their alpha is 0 at the end
    // of a life, so the jump back to the start doesn't show.
    for (int i = 0; i < 3; ++i) {
        const double age = std::fmod(turn * 2 + i / 3.0, 1);
        Flat(c, Oval(-40 - age * 100, -8 - age * 16, 9 + age * 14), CREAM.Alpha(0.55 * (1 - age)));
        Flat(c, RoundBox(-120 - age * 50, -170 + i * 26, 60, 3.4, 1.7), Color(1, 1, 1, 0.4 * (1 - age)));
    }
}

void Paw(cairo_t* c) {
    Flat(c, Blob({{0, 8}, {15, 20}, {11, 31}, {0, 28}, {-11, 31}, {-15, 20}}), INK);
    for (const Point& toe : {Point{-18, 8}, {-7, -3}, {7, -3}, {18, 8}})
        Flat(c, Oval(toe.x, toe.y, 5, 7), INK);
}

}  // namespace

void BakeTigers(const std::filesystem::path& output) {
    const rig::Character tiger = rig::LoadCharacter("content/setpieces/tiger.json");
    const rig::Moves moves = rig::LoadMoves(tiger);
    const rig::Clip& run = moves.ClipNamed("run");
    const std::vector<rig::Drawing> drawings = rig::Animate(tiger, moves, run);

    PictureSheet sheet;
    std::vector<int> frames;
    for (const rig::Drawing& drawing : drawings) {
        // Counted before the frame is added: the first drawing has turn 0, and the last stops one
        // step short of 1, where the loop begins again.
        const double turn = double(frames.size()) / double(drawings.size());
        // The tail hangs on this drawing's own pelvis and so follows the body's bobbing; it is
        // painted first, to lie behind him.
        const Bone pelvis = rig::MakeSkeleton(tiger, drawing.stance).pelvis;
        frames.push_back(sheet.Add("run_" + std::to_string(frames.size()), {190, 260, 20},
                                   [&](Canvas& c) {
                                       Wake(c, turn);
                                       DrawParts(c, Tail(tiger, {pelvis.x, pelvis.y}, turn));
                                       DrawParts(c, drawing.Parts(tiger));
                                   },
                                   {{"C_HIT", /*x=*/8, /*y=*/22, /*width=*/30, /*height=*/36}}));
    }
    const float STRIDES = 2.6f;  // of both legs, in a second
    // The rate grows with the number of drawings, so a cycle takes 1 / 2.6 of a second however
    // many there are.
    sheet.AddClip("TigradaBlitzInfinity", STRIDES * float(frames.size()), frames);
    sheet.AddLoop("warning", 30, 8, {110, 100, 100}, [](Canvas& c, double turn) {
        WarningSign(c, turn < 0.5, -1);
        Paw(c);
    });
    sheet.Write(output);
}
