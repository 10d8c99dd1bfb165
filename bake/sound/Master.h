// Brings a finished sound to its loudness and writes it: as .wav, or packed as .flac.
#pragma once

#include <filesystem>

#include "bake/sound/Signal.h"

constexpr float CEILING = 0.89f;  // -1 dB: what the loudest sample may reach

struct Mastering {
    float loudness =
        -16;              // dB, weighed as the ear does: the loudest tenth of a second, of a tune the average
    bool isTune = false;  // then stereo
    bool isLoop = false;
};

float Loudness(const Stereo& sound, bool isTune);
void Master(Stereo& sound, const Mastering& mastering);
void WriteSound(const std::filesystem::path& file, const Stereo& sound, bool isStereo);
