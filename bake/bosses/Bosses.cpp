#include "bake/Jobs.h"
#include "bake/bosses/srwilmaro/Tilt.h"

std::vector<Job> BossJobs() {
    return {
        bosses::TiltJob(),
    };
}
