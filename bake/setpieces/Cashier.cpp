// Tallow behind the counter of the baths, with her pan.
#include "bake/setpieces/SetPieces.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/rig/Figure.h"
#include "bake/sheet/PictureSheet.h"

namespace {

const double COUNTER_TOP = -102;
const PictureSheet::Reach REACH{200, 380, 0};

class Cashier {
public:
    // raised: 0 has the pan on the counter, 1 over her head. sunk: pixels that she has ducked.
    void Draw(Canvas& c, double raised, const std::string& face, double sunk = 0) const {
        rig::Pose pose = moves_.PoseNamed("guard");
        pose.lean = 12 - raised * 22;
        pose.hands = "fist";
        pose.arm[rig::NEAR] = {52 + raised * 110, 76 + raised * 130, 1.1};
        pose.arm[rig::FAR] = {30, 70, 1};
        const rig::Stance stance = rig::Stand(tallow_, pose);
        const rig::Limb arm = rig::MakeSkeleton(tallow_, stance).arm[rig::NEAR];
        const Bone grip(arm.tip, -4 - raised * 130);
        const Point bowl = grip.At(74, 0);

        std::vector<Part> parts = rig::Build(tallow_, stance, {&moves_.faces.at(face), "", {}});
        parts.insert(parts.begin(), {.paths = {Capsule(arm.tip, grip.At(50, 0), 5, 5)}, .color = "#8a5a3a"});
        parts.push_back({.paths = {Oval(bowl.x, bowl.y, 34, 12 + raised * 20)},
                         .color = "#4a4a60",
                         .details = {{Oval(bowl.x, bowl.y - 2, 26, 7 + raised * 18), "#74748c"}}});
        Clipped(c, Box(-REACH.side, -REACH.up, 2 * REACH.side, REACH.up - 30), [&] {
            cairo_translate(c, 0, sunk - 16);  // she stands on a box
            DrawParts(c, parts);
        });
    }

private:
    const rig::Character tallow_ = rig::LoadCharacter("content/characters/tallow.json");
    const rig::Moves moves_ = rig::LoadMoves(tallow_);
};

}  // namespace

void BakeCashier(const std::filesystem::path& output) {
    const Cashier tallow;
    PictureSheet sheet;
    sheet.AddLoop("idle", 6, 6, REACH,
                  [&](Canvas& c, double turn) { tallow.Draw(c, 0.05 + 0.05 * Swing(turn), "calm"); });
    const double swing[] = {0.2, 0.55, 0.85, 1, 1, 0.5, 0, 0, 0.08, 0.03};
    const int HIT = 6;  // the scene knows it
    sheet.AddOnce("Balcony_Event", 16, int(std::size(swing)), REACH, [&](Canvas& c, double time) {
        const long step = std::lround(time * (std::size(swing) - 1));
        tallow.Draw(c, swing[step], step < HIT ? "grit" : "shout");
        if (step == HIT || step == HIT + 1)
            Flat(c, Star(146, COUNTER_TOP - 16, step == HIT ? 50 : 30, 8, 0.2, 0.4), CREAM, 2.6);
    });
    sheet.AddOnce("duck_down", 16, 7, REACH,
                  [&](Canvas& c, double time) { tallow.Draw(c, 0.1, "grit", time * time * 300); });
    sheet.Write(output);
}
