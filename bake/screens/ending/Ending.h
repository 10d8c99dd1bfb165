// The pictures of the ending and of the credits.
#pragma once

#include "bake/Jobs.h"

std::vector<Job> EndingJobs();
