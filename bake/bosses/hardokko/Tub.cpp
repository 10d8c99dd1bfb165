/*
 * Draws the tub in two halves, so that the captain's parts can go between them: BehindHim gives
 * the far feet, shower, funnel and back foam, BeforeHim the near foam, hull, porthole and wheel.
 * Points are given in the tub's own frame and passed through its bone, so the whole moves and
 * turns as one. The fields of Tub are only read here and must be set before either half is asked
 * for. Within a half, later parts lie over earlier ones.
 */
#include "bake/bosses/hardokko/Tub.h"

#include <cmath>

#include "bake/bosses/hardokko/Water.h"

namespace bosses::suds {

static const Color NAVY = "#2c4a9a", ENAMEL = "#fff6e4", PADDLE_RED = "#e8404a", COPPER = "#e0844a",
                   SOOT = "#3a3450";

static Path Disc(Point at, double radius) { return Oval(at.x, at.y, radius); }

// Far wider than the hull, which is 142 to its wider side, so it counts on a detail being cut to
// the shape it lies on.
static Path Band(const Bone& bone, double top, double bottom) { return Slab(bone, -200, top, 200, bottom); }

// One capsule for each stretch, so 5 points give 4; their round ends close the bends. Fewer than
// two points give no pipe.
static std::vector<Path> Piping(const Bone& bone, const std::vector<Point>& way, double radius) {
    std::vector<Path> pipe;
    for (size_t i = 1; i < way.size(); ++i)
        pipe.push_back(Capsule(bone.At(way[i - 1]), bone.At(way[i]), radius, radius));
    return pipe;
}

static std::vector<Part> Shower(const Bone& tub, double share) {
    // The pole rises evenly but the arm goes out with the square of the share: at 0.5 the top is
    // halfway, at -266, while the arm reaches 22 of its 88. At 1 the rose sits around SHOWER_HEAD,
    // where the rain starts.
    const Bone top(tub.At(-96, std::lerp(-150, SHOWER_HEAD.y - 26, share)), tub.turn);
    const double reach = (SHOWER_HEAD.x + 96) * share * share;
    std::vector<Path> pipe = Piping(top, {{0, 18}, {reach * 0.2, 0}, {reach * 0.85, 0}, {reach, 10}}, 5);
    pipe.push_back(Capsule(tub.At(-96, -110), top.At(0, 18), 6, 5));
    const Bone rose(top.At(reach, 8), tub.turn, 0.4 + 0.6 * share);
    return {
        {pipe, COPPER},
        {{Blob({{-8, 0, true}, {8, 0, true}, {26, 10}, {36, 22, true}, {-36, 22, true}, {-26, 10}}, rose)},
         BRASS}};
}

static Part Funnel(const Bone& tub, bool isBent) {
    // The lean of 9.3 degrees brings the mouth to about -139, -219, next to FUNNEL_MOUTH, where
    // the steam comes out. Change the two together.
    const Bone funnel(tub.At(-122, -112), tub.turn - (isBent ? 38 : 9.3));
    return {{Blob({{-16, 0, true},
                   {-17, -92, true},
                   {-23, -108, true},
                   {23, -108, true},
                   {17, -92, true},
                   {16, 0, true}},
                  funnel)},
            PADDLE_RED,
            {{Band(funnel, -120, -88), SOOT}, {Band(funnel, -74, -60), ENAMEL}}};
}

static std::vector<Part> ClawFoot(const Bone& tub, double x, double dim) {
    // The ball's middle is one radius above the floor, so it just touches it. The claw comes
    // second and grips over it.
    std::vector<Part> foot{{{Disc(tub.At(x + 8, -11), 11)}, SOOT, {{Disc(tub.At(x + 8, -11), 4), ENAMEL, 0}}},
                           {{Blob({{x - 20, -52},
                                   {x + 14, -54},
                                   {x + 14, -34},
                                   {x + 22, -16, true},
                                   {x + 12, -21, true},
                                   {x + 8, -13, true},
                                   {x + 2, -21, true},
                                   {x - 6, -15, true},
                                   {x - 6, -32}},
                                  tub)},
                            BRASS}};
    for (Part& part : foot) part.dim = dim;
    return foot;
}

static std::vector<Part> PaddleWheel(const Bone& hub, double turned) {
    constexpr int PADDLES = 8;
    Part paddles{{}, ENAMEL}, wheel{{Disc(hub.At(0, 0), 35)}, PADDLE_RED};
    for (int i = 0; i < PADDLES; ++i) {
        // `turned` counts paddles, so a whole number looks the same as 0 and one step of 1/3 is 15
        // degrees. The paddles go under the disc, whose radius of 35 leaves their outer 10 pixels
        // in sight.
        const Bone spoke(hub.At(0, 0), hub.turn + (i + turned) * 360 / PADDLES);
        paddles.paths.push_back(
            Polygon({spoke.At(20, -6), spoke.At(45, -6), spoke.At(45, 6), spoke.At(20, 6)}));
        wheel.details.push_back(
            {Polygon({spoke.At(13, 3), spoke.At(27, 4), spoke.At(22, 16), spoke.At(11, 7)}), SOOT, 0});
    }
    return {paddles, wheel, {{Disc(hub.At(0, 0), 9)}, BRASS}};
}

static std::vector<Part> Porthole(Point at, bool isLit) {
    Part glass{{Disc(at, 16)}, isLit ? Color("#ff8a2a") : SOOT};
    glass.depth = 0;
    if (isLit) glass.details = {{Disc(at, 12), "#ffd84a", 0}, {Disc({at.x + 2, at.y - 2}, 7), "#fffbe0", 0}};
    // The ring goes first; the glass covers all but 7 pixels of it.
    return {{{Disc(at, 23)}, BRASS}, glass};
}

std::vector<Part> Tub::BehindHim() const {
    Picture tub;
    if (!isWrecked) {
        tub.Add(ClawFoot(bone, 96, FAR_DIM));
        tub.Add(ClawFoot(bone, -84, FAR_DIM));
    }
    // Even at 0 Shower would draw a short pipe with a small rose, so it is left out here.
    if (shower > 0) tub.Add(Shower(bone, shower));
    // The foam goes last to hide the lower ends of the pipes. Its time is 0.3 ahead of the front
    // foam, so the two rims do not swell together.
    tub.Add({Funnel(bone, isWrecked),
             {Piping(bone, {{126, -112}, {128, -150}, {120, -160}, {106, -158}, {102, -148}}, 6), BRASS},
             {Piping(bone, {{126, -158}, {132, -172}, {121, -177}, {143, -167}}, 4), PADDLE_RED},
             Foam(bone.At(-104, -128), bone.At(108, -116), 21, foam + 0.3, Mix(FOAM, LAVENDER, 0.35))});
    return tub.parts;
}

std::vector<Part> Tub::BeforeHim() const {
    Part hull{{Blob({{-142, -130, true},
                     {-90, -106},
                     {0, -98},
                     {90, -101},
                     {142, -114, true},
                     {124, -62},
                     {84, -28},
                     {0, -22},
                     {-86, -28},
                     {-124, -68}},
                    bone)},
              NAVY,
              {{Band(bone, -48, 0), PADDLE_RED}, {Band(bone, -53, -46), ENAMEL}}};
    hull.depth = 2;
    // The rivets climb slightly towards the bow, from about -83.8 to -88.7. The gap between 30 and
    // 102 leaves room for the porthole, which spans 41 to 87.
    for (double x : {-6.0, 12.0, 30.0, 102.0, 118.0})
        hull.details.push_back({Disc(bone.At(x, -84 - x * 0.04), 2.6), BRASS, 0});
    Picture tub;
    // The hull covers the lower half of the foam, and the piping covers the seam. Its points trace
    // the hull's upper edge, so a new hull needs new piping.
    tub.Add(
        {Foam(bone.At(-110, -114), bone.At(112, -106), 15, foam),
         hull,
         {Piping(bone,
                 {{-144, -131}, {-118, -116}, {-88, -105}, {-44, -99}, {30, -97}, {92, -101}, {144, -114}},
                 8),
          ENAMEL}});
    if (!isWrecked) tub.Add(ClawFoot(bone, 72, 1));
    tub.Add(Porthole(bone.At(64, -68), hasOrb));
    // Last, so that it lies over the hull. On a wreck it hangs further back and higher up.
    tub.Add(PaddleWheel({isWrecked ? bone.At(-116, -60) : bone.At(-62, -45), bone.turn}, wheel));
    return tub.parts;
}

}  // namespace bosses::suds
