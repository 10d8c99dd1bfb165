// The pictures of the gallery, each in a sheet of its own, and one sheet of thumbnails.
#pragma once

#include "bake/Jobs.h"

std::vector<Job> GalleryJobs();
