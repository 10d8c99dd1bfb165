// Tallow behind her counter, with her pan. A sheet of its own, so that a change of the rig doesn't draw the
// docks anew.
#pragma once

#include <filesystem>

void BakeCashier(const std::filesystem::path& output);
