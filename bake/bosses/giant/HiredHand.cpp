// What the giant's scissors cut out: a ghost of his hand, with one eye, that floats about and boxes.
#include "bake/bosses/giant/HiredHand.h"

#include <cmath>

#include "bake/bosses/giant/Colors.h"
#include "bake/bosses/giant/Hand.h"
#include "bake/draw/Motion.h"

namespace bosses::giant {

namespace {
// The pose of one drawing, which Ghost turns into a picture with its boxes and points. Left at
// their defaults, the last three fields give a ghost that is awake, has only its body's box and is
// held at floor level.
struct Hover {
    const char* grip;
    Point at;         // pixels from its place on the floor
    double pointing;  // degrees from straight ahead, upward
    bool isAwake = true;
    const char* box = "";   // besides its body's
    bool isHeldUp = false;  // by its middle; otherwise it keeps its height above the floor
};
}  // namespace

// The scale of the giant's hand, and the usual height of the anchor: 112 pixels above the floor,
// as y grows downwards.
static constexpr double GHOST_SIZE = 0.46, HOVERS = -112;

static void PaintGhostEye(cairo_t* c, Point at, bool isAwake) {
    // Asleep or hurt, the eye is a plain cross, without white or brow.
    if (!isAwake)
        return Strokes(c,
                       {Polyline({{at.x - 9, at.y - 9}, {at.x + 9, at.y + 9}}),
                        Polyline({{at.x + 9, at.y - 9}, {at.x - 9, at.y + 9}})},
                       {{5, INK}});
    Flat(c, Oval(at.x, at.y, 14, 15), GLARE, 3);
    Flat(c, Oval(at.x + 5, at.y + 1, 5.5), INK);
    Strokes(c, {Polyline({{at.x - 14, at.y - 17}, {at.x + 15, at.y - 7}})}, {{7, INK}});
}

static Picture Ghost(const Hover& hover, double flicker) {
    // A hand hangs with its fingers down, so a quarter turn makes 0 point straight ahead and 90
    // point up.
    const Bone bone(hover.at, -90 - hover.pointing, GHOST_SIZE);
    // Swings only the loose points of the tail; its two root corners stay fixed under the cuff.
    const double wag = 26 * Swing(flicker);
    Part tail{{Blob({{-50, -110, true},
                     {-34 + wag * 0.5, -160},
                     {wag, -226, true},
                     {14 - wag * 0.3, -166, true},
                     {40 - wag, -196, true},
                     {50, -110, true}},
                    bone)},
              SPARK};
    Picture ghost{{tail}, {}, {}};
    ghost.Add(Hand(Grip::Named(hover.grip), bone, "#b8f8ec", /*wearsRings=*/false));
    // Only the eye's place follows the bone. It is painted in the picture's own pixels, so it
    // stays upright and full size however the hand turns. It sits well inside the back of the
    // hand, so a single point does for its extent.
    const Point eye = bone.At(0, -16), at = hover.at;
    ghost.Add(
        {Painted({eye.x, eye.y, eye.x, eye.y}, [=](cairo_t* c) { PaintGhostEye(c, eye, hover.isAwake); })});
    // The lower edge stops at the floor: at y = -112 it is -22, but at -40 it would be 50 and is
    // held at 0.
    const Extent body{at.x - 46, at.y - 52, at.x + 46, std::min(0.0, at.y + 90)};
    ghost.AddBox("C_BODY", body);
    ghost.AddPoint("P_CAPTURED", {at.x + 30, hover.isHeldUp ? at.y - 16 : 0});
    // A std::string, so that the comparisons below look at the text and not at the pointers.
    const std::string box = hover.box;
    if (box == "C_GRAB_AREA") ghost.AddBox(box, body);
    // From its place on: whoever is nearer than it strikes is struck on the way.
    if (box == "C_HIT") ghost.AddBox(box, {0, at.y - 40, at.x + 52, at.y + 44});
    return ghost;
}

void DrawHiredHand(BossSheet& sheet) {
    using enum SheetClip::Wrap;
    // The callback takes the next pose in the list instead of working it out from the time. It
    // relies on being called once per drawing, in order, and before AddClip returns, since it
    // refers to local variables.
    auto add = [&](const char* name, float speed, SheetClip::Wrap wrap, const std::vector<Hover>& hovers) {
        size_t next = 0;
        sheet.AddClip(name, speed, wrap, int(hovers.size()),
                      [&](double time) { return Ghost(hovers[next++], time); });
    };
    // Height, tilt and tail all swing on the same time, so they come round together: 7 pixels and
    // 5 degrees either way.
    auto floats = [&](const char* name, const char* grip, double pointing) {
        sheet.AddClip(name, 12, Loop, 8, [=](double time) {
            const double wave = Swing(time);
            return Ghost({grip, {0, HOVERS + 7 * wave}, pointing + 5 * wave, true, "C_GRAB_AREA"}, time);
        });
    };
    floats("idle", "claw", 50);
    floats("walk", "claw", 14);

    const Hover drawn{"fist", {-34, HOVERS - 6}, 14}, back{"claw", {16, HOVERS}, 30};
    const Hover jab{"fist", {128, HOVERS - 4}, 0, true, "C_HIT"};
    // The two punches differ only in how long the drawn-back fist is held. With 6 repeats the clip
    // has 11 drawings and the jab starts on the eighth; with 3 it has 8 and starts on the fifth.
    for (auto [name, warning] : {std::pair{"punch_1", 6}, {"punch_2", 3}}) {
        std::vector<Hover> punch{{"fist", {-12, HOVERS}, 22}};
        punch.insert(punch.end(), size_t(warning), drawn);
        punch.insert(punch.end(), {jab, jab, {"fist", {70, HOVERS}, 8}, back});
        add(name, 18, Once, punch);
    }
    const Hover raised{"flat", {-20, HOVERS - 50}, 104}, slap{"spread", {122, HOVERS}, -16, true, "C_HIT"};
    add("punch_finish", 18, Once,
        {{"flat", {-8, HOVERS - 24}, 70},
         raised,
         raised,
         raised,
         {"spread", {64, HOVERS - 44}, 44},
         slap,
         slap,
         {"flat", {80, HOVERS + 10}, -20},
         back});

    const Hover stung{"spread", {-18, HOVERS - 6}, 112, false}, shaken{"claw", {-8, HOVERS}, 84, false};
    for (const char* name : {"hurt_1", "hurt_2"}) add(name, 12, Once, {stung, stung, shaken});
    add("captured", 6, Loop, {shaken, shaken});
    // Looks just like "captured", but its P_CAPTURED moves from the floor to y = -128, near the
    // middle of the hand.
    Hover heldUp = shaken;
    heldUp.isHeldUp = true;
    add("captured_up", 6, Loop, {heldUp, heldUp});
    add("stun_air", 12, LoopSection,
        {stung, {"spread", {0, -84}, 140, false}, {"spread", {0, -60}, 168, false}});
    // Set afterwards, because the clip has to exist before it can be looked up.
    sheet.Clip("stun_air").loopStart = 2;
    const Hover lying{"claw", {0, -40}, 180, false};
    add("stun", 12, Once, {{"spread", {0, -46}, 186, false}, lying});
    // Starts from the pose that "stun" ends in and climbs back to the hovering height.
    add("stun_recovery", 12, Once,
        {lying, {"fist", {0, -66}, 130}, {"fist", {0, -96}, 84}, {"claw", {0, HOVERS}, 56}});

    // Only "ouch" and "ko" open the hand and cross out the eye; all other faces share the raised
    // fist.
    sheet.AddPortraits("hired_hand", SPARK, {0, -6}, 50, [](const std::string& face) {
        const bool isHurt = face == "ouch" || face == "ko";
        return Ghost({isHurt ? "spread" : "fist", {}, 80, !isHurt}, 0);
    });
}

}  // namespace bosses::giant
