// Mister Tilt: the thin man who runs the arcade, and the sixteen bits of muscle that he turns into.
#include "bake/bosses/srwilmaro/Tilt.h"

#include "bake/bosses/srwilmaro/Monitor.h"
#include "bake/bosses/srwilmaro/Pixels.h"
#include "bake/bosses/srwilmaro/Window.h"
#include "bake/effects/Effects.h"

namespace bosses {

static const char* NIP = "content/characters/nip.json";

// ---- What both of his shapes do

static Point Chest(const Moment& moment) { return moment.bones.torso.At(0, -0.55); }

static void BreakUp(const Moment& moment, Picture& picture) {
    auto share = [&](const char* prop) { return moment.props.at(prop); };
    if (moment.Has("burst")) picture.Add({ScatteredPixels({Chest(moment).x, -130}, 210, share("burst"))});

    const unsigned seed = unsigned(moment.step);
    const int block = moment.Has("dissolve") ? 3 + int(share("dissolve") * 13)
                      : moment.Has("appear") ? 14 - int(share("appear") * 11)
                                             : 0;
    const double tear = moment.Has("frozen") ? 16 : moment.Has("torn") ? 11 : 0;
    const bool isFrozen = moment.Has("frozen");
    picture.finish = [=](Canvas& canvas) {
        if (isFrozen) Tint(canvas, seed / 2 % 2 ? "#7ad8ff50" : "#3a7bff40");
        Coarsen(canvas, block);
        if (tear > 0) Tear(canvas, tear, seed);
    };
}

// ---- The large one

static void DressLarge(const Moment& moment, Picture& picture) {
    const rig::Skeleton& bones = moment.bones;
    PutOnMonitor(moment, picture);
    const std::pair<const char*, Point> charged[] = {{"charge_near", bones.hand[rig::NEAR].At(0.6, 0)},
                                                     {"charge_far", bones.hand[rig::FAR].At(0.6, 0)},
                                                     {"charge_foot", bones.foot[rig::NEAR].At(0.8, 0.3)}};
    for (const auto& [prop, place] : charged)
        if (moment.Has(prop)) picture.Add({GatheringPixels(place, 86, moment.props.at(prop))});
    if (moment.Has("trail")) picture.AddBehind({PixelTrail(Chest(moment), 230, 150, moment.step)});
    if (moment.Has("open")) picture.Add({HitMeSignInPixels({bones.head.x, bones.head.y - 84}, moment.step)});
    BreakUp(moment, picture);
}

// ---- The thin one

static Part Coin(Point at) {
    return {{Oval(at.x, at.y, 12)}, "#ffc82e", {{Star(at.x, at.y, 7, 5), "#fff6c0", 0}}};
}

static double Share(const Moment& moment, const char* prop) {
    return moment.Has(prop) ? moment.props.at(prop) : 0;
}

static std::vector<Part> WithShadow(const std::vector<Part>& figure, Point place) {
    const double x = place.x;
    return {Painted({x - 70, -13, x + 70, 13}, [x](cairo_t* c) { DrawShadow(c, x); }), Placed(figure, place)};
}

// By the collar, as limp as he lay there.
static std::vector<Part> Hauled(const Look& nip, const Moment& moment) {
    static const Point WHERE_HE_LIES{154, -7};
    if (moment.Has("lies")) return WithShadow(nip.InPose("lying").parts, WHERE_HE_LIES);

    static const char* DOWN[] = {"limp", "limp", "hauled_2", "hauled_1"};
    const double down = moment.Has("rises") ? 1 - Share(moment, "rises") : Share(moment, "sinks");
    const char* shaken = moment.step % 2 ? "limp_1" : "limp_2";
    const char* pose = moment.Has("shaken") ? shaken : DOWN[std::lround(down * 3)];
    const Point hand = moment.bones.hand[rig::FAR].At(0.9, 0),
                collar = nip.BonesIn(pose).torso.At(-0.6, -0.95);
    return WithShadow(nip.InPose(pose).parts, {hand.x - collar.x, std::min(0.0, hand.y - collar.y)});
}

static void Draw(BossSheet& sheet) {
    const Look nip(NIP), large("content/bosses/srwilmaro/large.json", DressLarge);
    const Look thin("content/bosses/srwilmaro/thin.json", [&](const Moment& moment, Picture& picture) {
        if (moment.Has("nip")) picture.AddBehind(Hauled(nip, moment));
        if (moment.Has("coin")) picture.Add({Coin(moment.bones.hand[rig::FAR].At(2.2, 0))});
        BreakUp(moment, picture);
    });
    sheet.AddClips(large);
    sheet.AddClips(thin);
    sheet.Join("transform", SheetClip::Wrap::Once, {"thin_insert_coin", "grow"});
    sheet.Join("dead", SheetClip::Wrap::Once, {"crash", "thin_drop"});
    sheet.AddPortraits("srwilmaro", "#ff8a3a", large, "portrait");
    AddWindow(sheet);
}

Job TiltJob() { return BossJob("srwilmaro", Draw, {NIP}); }

}  // namespace bosses
