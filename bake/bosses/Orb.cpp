#include "bake/bosses/Orb.h"

#include "bake/draw/Motion.h"

Part bosses::StolenOrb(Point at, const OrbColors& colors, double glow) {
    const double halo = 24 + 7 * glow;
    return Painted(Around(at, halo), [=](cairo_t* c) {
        Flat(c, Oval(at.x, at.y, halo), colors.light.Alpha(0.16));
        Flat(c, Oval(at.x, at.y, halo * 0.74), colors.light.Alpha(0.3));
        Flat(c, Oval(at.x, at.y, 15), colors.body, 2.6);
        Flat(c, Oval(at.x + 1, at.y - 1, 10), Mix(colors.light, "#ffffff", 0.67));
        Flat(c, Oval(at.x + 5, at.y - 6, 3.5), "#ffffff");
    });
}

Part bosses::FloatingOrb(const OrbColors& colors, double time) {
    return Placed({StolenOrb({}, colors, 0.8 + 0.8 * Swing(time))}, {}, {1.7, 1.7});
}
