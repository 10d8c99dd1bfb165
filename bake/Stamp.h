// Whether a baked file is still what its job would make.
#pragma once

#include <filesystem>
#include <string>

#include "bake/Jobs.h"

std::string ReadWhole(const std::filesystem::path& file);

// Changes with any of those files.
std::string StampOf(const Job& job);
