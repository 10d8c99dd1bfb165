/*
 * Declares the job that bakes the sheet of Tigro and Pip.
 */
#pragma once

#include "bake/Jobs.h"

namespace bosses {
Job TigroJob();
}
