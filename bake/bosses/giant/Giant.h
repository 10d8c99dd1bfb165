/*
 * Declares the function that returns the giant's list of bake jobs.
 */
#pragma once

#include "bake/Jobs.h"

namespace bosses {
std::vector<Job> GiantJobs();
}
