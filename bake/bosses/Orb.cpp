/*
 * Draws an orb as a painted part, for use in other pictures, and bakes one small sheet with a
 * shining loop for each pair of colors.
 */
#include "bake/bosses/Orb.h"

#include "bake/draw/Motion.h"

Part bosses::StolenOrb(Point at, const OrbColors& colors, double glow) {
    const double halo = 40 + 8 * glow;
    return Painted(Around(at, halo), [=](cairo_t* c) {
        Glow(c, at.x, at.y, halo, halo, colors.light.Alpha(0.7));
        Flat(c, Oval(at.x, at.y, 15), colors.body, 2.6);
        Flat(c, Oval(at.x + 1, at.y - 1, 10), Mix(colors.light, "#ffffff", 0.67));
        Flat(c, Oval(at.x + 5, at.y - 6, 3.5), "#ffffff");
    });
}

static void BakeOrb(const std::filesystem::path& output, const bosses::OrbColors& colors) {
    PictureSheet sheet;
    sheet.AddLoop("shine", 7, 8, {90}, [&](Canvas& c, double turn) {
        cairo_scale(c, 1.7, 1.7);
        // The glow swings between 0 and 1.6, so the halo reaches at most 40 + 8 * 1.6 = 52.8;
        // scaled by 1.7 that is 89.8, just inside the reach of 90.
        DrawPart(c, bosses::StolenOrb({}, colors, 0.8 + 0.8 * Swing(turn)));
    });
    sheet.Write(output);
}

static Job OrbJob(const std::string& name, const bosses::OrbColors& colors) {
    // The colors are captured by copy, since the job runs after this call has returned.
    return {"sprites/orb_" + name + ".sheet",
            {"bake/bosses/Orb.cpp"},
            [=](const std::filesystem::path& output) { BakeOrb(output, colors); }};
}

std::vector<Job> bosses::OrbJobs() {
    return {OrbJob("water", {"#2f8af0", "#4ab0ff"}), OrbJob("fire", {"#ff6a3a", "#ffb04a"}),
            OrbJob("thunder", {"#ffb62e", "#ffe84a"}), OrbJob("earth", {"#6ac83a", "#c0f08a"}),
            OrbJob("wind", WIND_ORB)};
}
