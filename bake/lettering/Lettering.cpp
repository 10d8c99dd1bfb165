#include "bake/Jobs.h"

std::vector<Job> LetteringJobs() { return {}; }
