#include "bake/Jobs.h"

std::vector<Job> FighterJobs() { return {}; }
