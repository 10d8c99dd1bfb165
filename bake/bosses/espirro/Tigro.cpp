// Tigro, a tired father in a tiger costume, and the colours of his ghosts.
#include "bake/bosses/espirro/Tigro.h"

#include <cmath>

#include "bake/bosses/espirro/Costume.h"
#include "bake/bosses/espirro/Pier.h"
#include "bake/bosses/espirro/Pip.h"
#include "bake/bosses/espirro/Props.h"

namespace bosses::tigro {

// Bottle, breath and the fire's bullet point all start from here.
static Point Mouth(const Bone& head) { return head.At(0.6, 0.6); }

static void ShowFire(const Moment& moment, Picture& picture) {
    const Bone& head = moment.bones.head;
    if (moment.Has("bottle")) picture.Add(Bottle(Bone(Mouth(head), head.turn - 8)));
    if (moment.Has("hot")) {
        const Point cheek = head.At(-0.02, 0.5);
        picture.Add({{{Oval(cheek.x, cheek.y, 13 + 6 * moment.props.at("hot"))}, "#f0503c"},
                     Steam(head, moment.props.at("hot"))});
    }
    if (!moment.Has("breath")) return;
    // The tongue shrinks from 66 to about 20. It is rooted that far in front of the mouth and
    // points back, so one end stays at the lips however short it gets.
    const double left = 1 - moment.props.at("breath") * 0.7;
    picture.Add(
        {Flames(Bone({Mouth(head).x + 66 * left, Mouth(head).y}, 180), 66 * left, 18 * left, moment.step)});
    // Follows the mouth sideways only; the height is fixed, whatever the head does.
    picture.AddPoint("P_BULLET", {Mouth(head).x + 30, -116});
}

static void ShowRoar(const Moment& moment, Picture& picture) {
    constexpr double REACH = 200;
    const Point chest{0, -140};
    // The share is turned round, so that the waves run in towards the chest.
    if (moment.Has("inhale"))
        picture.AddBehind({Waves(chest, 150, 1 - moment.props.at("inhale"), "#9fd8ff")});
    if (!moment.Has("roar")) return;
    const double time = moment.props.at("roar");
    picture.AddBehind({FloorRing(REACH, time), Waves(chest, REACH, time, "#ffd23e")});
    // Covers the full reach from the first step on, though the ring on the floor only grows from
    // 172 to 200.
    picture.AddBox("C_HIT", {-REACH, -240, REACH, 0});
}

static void ShowRemote(const Moment& moment, Picture& picture) {
    if (!moment.Has("remote")) return;
    // The hand gives the place, but the tilt is always 8 degrees, so the remote stays upright
    // while the hand turns.
    const Bone grip(moment.bones.hand[rig::FAR].At(1.3, 0), 8);
    picture.Add(Remote(grip, moment.Has("signal") || moment.Has("zap")));
    if (moment.Has("signal"))
        picture.Add({Waves(grip.At(-8, -66), 44, moment.props.at("signal"), "#8ff4ff")});
    if (!moment.Has("zap")) return;
    picture.Add({Sparks({0, -150}, moment.step)});
    picture.AddPoint("P_BULLET", {0, 0});
}

static void Dress(const Look& pip, const Moment& moment, Picture& picture) {
    const rig::Skeleton& bones = moment.bones;
    auto share = [&](const char* prop) { return moment.props.at(prop); };
    // Has to come first: CarryPip looks for the paw among the parts and cuts down the body's box.
    PutOnCostume(moment, picture);
    CarryPip(pip, moment, picture);
    ShowFire(moment, picture);
    ShowRoar(moment, picture);
    ShowRemote(moment, picture);
    // Rounded to quarters, so a glint needs five pictures at most, however many steps it lasts.
    if (moment.Has("glint"))
        picture.Add({Glint(bones.hand[rig::FAR].At(2.3, 0), std::round(share("glint") * 4) / 4)});
    if (moment.Has("slash")) {
        picture.Add({Slash(share("slash"))});
        // Takes away every hit box so far, so that the claws alone strike, and only while the
        // share is below 0.3. The rush adds its box further down and keeps it.
        picture.RemoveBoxes("C_HIT");
        if (share("slash") < 0.3) picture.AddBox("C_HIT", {-10, -250, 228, -30});
    }
    if (moment.Has("sweat")) picture.Add({Sweat(bones.head, share("sweat"))});
    if (moment.Has("hearts")) picture.Add({Hearts({bones.head.x + 84, bones.head.y - 40}, share("hearts"))});
    if (moment.Has("rush")) {
        picture.AddBehind({Dust(moment.step), SpeedLines({-80, -140}, 130, moment.step)});
        picture.AddBox("C_HIT", {-30, -170, 160, -20});
    }
    if (moment.Has("falls")) {  // a hop back over the edge, and down behind the deck
        // Rises from -14 to about -41 at a share of 0.21, then drops to 346 at the end. It stands
        // last because it moves all the parts gathered above; the boxes stay.
        const double time = share("falls");
        picture.parts = {Placed(picture.parts, {0, std::round(-14 - 260 * time + 620 * time * time)})};
    }
}

// Blue as the night, by how bright each colour was, and one sees through them.
static Palette Ghostly(Palette palette) {
    for (auto& entry : palette) {
        if (entry[3] == 0) continue;
        // The entries are multiplied by their alpha, so dividing by it gives the true brightness
        // from 0 to 1; clear entries are skipped above, as they would divide by zero. Both mixes
        // meet in the same blue at 0.55, so there is no jump between them.
        const double light = (0.3 * entry[0] + 0.55 * entry[1] + 0.15 * entry[2]) / entry[3];
        const Color color = light < 0.55 ? Mix("#2428a0", "#58b4ff", light / 0.55)
                                         : Mix("#58b4ff", "#f4ffff", (light - 0.55) / 0.45);
        const double alpha = entry[3] * 0.74;
        // Multiplied by the new alpha again: an opaque entry ends with 188.
        entry = {uint8_t(color.r * alpha), uint8_t(color.g * alpha), uint8_t(color.b * alpha),
                 uint8_t(alpha)};
    }
    return palette;
}

static void Draw(BossSheet& sheet) {
    // Declared before Tigro, whose dressing holds a reference to him and must not outlive him.
    const Look pip("content/bosses/espirro/pip.json", DressPip);
    const Look tigro("content/bosses/espirro/tigro.json",
                     [&](const Moment& moment, Picture& picture) { Dress(pip, moment, picture); });
    sheet.AddClips(tigro);
    sheet.AddClips(pip);
    sheet.AddPortraits("espirro", "#2fb8c8", tigro, "portrait");
    sheet.AddPalette("ghost", Ghostly);
    AddFireRing(sheet);
    AddCradle(sheet);
    AddFallingRemote(sheet);
    AddSplash(sheet, tigro);
}

}  // namespace bosses::tigro

Job bosses::TigroJob() { return BossJob("espirro", tigro::Draw); }
