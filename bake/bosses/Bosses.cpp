#include "bake/bosses/Bosses.h"

#include "bake/bosses/cybervelmo/Volto.h"
#include "bake/bosses/srwilmaro/Monitor.h"
#include "bake/bosses/srwilmaro/Tilt.h"

std::vector<Job> BossJobs() {
    return {
        bosses::TiltJob(),
        bosses::VoltoJob(),
        bosses::VoltoHallJob(),
    };
}

bosses::Dresser bosses::HeadDresserOf(const std::string& look) {
    const std::map<std::string, Dresser> dressers{
        {"bosses/srwilmaro/large", PutOnMonitor},
    };
    return dressers.contains(look) ? dressers.at(look) : nullptr;
}
