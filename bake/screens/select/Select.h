#pragma once

#include "bake/Jobs.h"

std::vector<Job> SelectJobs();
