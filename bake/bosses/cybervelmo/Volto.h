#pragma once

#include "bake/Jobs.h"

namespace bosses {
Job VoltoJob();
Job VoltoHallJob();  // his lamps and his shots, which need more colours than a figure's sheet has
}  // namespace bosses
