#include "bake/Jobs.h"

std::vector<Job> SoundJobs() { return {}; }
