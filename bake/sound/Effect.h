// Effects: a patch played once for each variant, within a small room if it names one.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

std::vector<std::string> EffectVariants(const std::filesystem::path& file);  // "1", "2"... or one empty name
void BakeEffect(const std::filesystem::path& file, const std::string& variant,
                const std::filesystem::path& output);
