/*
 * Gathers the bake jobs of the separate bosses into one list, and draws a boss's head outside its
 * own sheet. For the head, a dresser is looked up by the look's name and handed to a Sitter, which
 * calls it on the parts of the head.
 */
#include "bake/bosses/Bosses.h"

#include "bake/bosses/Orb.h"
#include "bake/bosses/baron/Baron.h"
#include "bake/bosses/cybervelmo/Volto.h"
#include "bake/bosses/espirro/Tigro.h"
#include "bake/bosses/giant/Giant.h"
#include "bake/bosses/hardokko/Suds.h"
#include "bake/bosses/srwilmaro/Monitor.h"
#include "bake/bosses/srwilmaro/Tilt.h"
#include "bake/bosses/tatalmiro/Gumbo.h"
#include "bake/rig/Portraits.h"

std::vector<Job> BossJobs() {
    std::vector<Job> jobs{
        bosses::BaronJob(), bosses::TiltJob(), bosses::VoltoJob(), bosses::VoltoHallJob(),
        bosses::GumboJob(), bosses::SudsJob(), bosses::TigroJob(),
    };
    std::ranges::move(bosses::GiantJobs(), std::back_inserter(jobs));
    std::ranges::move(bosses::OrbJobs(), std::back_inserter(jobs));
    return jobs;
}

bosses::Dresser bosses::HeadDresserOf(const std::string& look) {
    const std::map<std::string, Dresser> dressers{
        {"bosses/srwilmaro/large", PutOnMonitor},
        {"bosses/tatalmiro/gumbo", PutOnFishingHat},
    };
    // A look without an entry gives a null dresser, which has to be tested before it is called.
    return dressers.contains(look) ? dressers.at(look) : nullptr;
}

void bosses::DrawHeadOf(const std::string& look, cairo_t* c, const Path& tile, double radius,
                        const std::string& mood) {
    const Dresser dresser = HeadDresserOf(look);
    const auto dress = [&](const rig::Character& who, const rig::Pose& pose, const rig::Skeleton& bones,
                           std::vector<Part>& parts) {
        // A dresser works on a Picture, so the parts are moved into one and back; anything else it
        // adds there is dropped.
        Picture figure{std::move(parts), {}, {}};
        if (dresser) dresser({who, "head", 0, pose, bones, {}}, figure);
        parts = std::move(figure.parts);
    };
    Sitter("content/" + look + ".json").DrawHead(c, tile, radius, mood, dress);
}
