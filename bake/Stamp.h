// Whether a baked file is still what its job would make. A stamp beside it says what it was made from.
#pragma once

#include <filesystem>
#include <string>

#include "bake/Jobs.h"

std::string ReadWhole(const std::filesystem::path& file);

std::string StampOf(const Job& job);  // changes with any of the job's inputs

void PutStamp(const std::filesystem::path& baked, const std::string& stamp);
bool IsAsBaked(const std::filesystem::path& baked, const std::string& stamp);  // and not touched since
