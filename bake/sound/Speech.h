// Voices: a throat that hums or roars, shaped by a mouth that moves from sound to sound.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

std::vector<std::string> SpeechNames(const std::filesystem::path& file);  // the cries that a voice has
void BakeSpeech(const std::filesystem::path& file, const std::string& name,
                const std::filesystem::path& output);
