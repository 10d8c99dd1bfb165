#include "bake/Jobs.h"

std::vector<Job> SceneryJobs() { return {}; }
