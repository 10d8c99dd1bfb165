#include "bake/sound/Master.h"

#include <sndfile.h>

#include <deque>
#include <stdexcept>

static std::vector<float> WeighedPower(const Stereo& sound) {
    std::vector<float> power(sound.Size());
    for (const std::vector<float>* side : {&sound.left, &sound.right}) {
        Filter rumble, shelf;
        rumble.Tune(38, 0.5f), shelf.Tune(1500, 0.7f);
        for (size_t i = 0; i < power.size(); ++i) {
            float sample = rumble.High((*side)[i]);
            sample += 0.58f * shelf.High(sample);
            power[i] += sample * sample / 2;
        }
    }
    return power;
}

float Loudness(const Stereo& sound, bool isTune) {
    std::vector<float> power = WeighedPower(sound);
    constexpr size_t window = SAMPLE_RATE / 10, hop = window / 4;
    std::vector<double> blocks;
    for (size_t start = 0; start == 0 || start + window <= power.size(); start += hop) {
        double sum = 0;
        for (size_t i = start; i < std::min(start + window, power.size()); ++i) sum += power[i];
        blocks.push_back(sum / window + 1e-12);
    }
    double loudest = *std::max_element(blocks.begin(), blocks.end());
    if (!isTune) return float(10 * std::log10(loudest));
    double sum = 0;
    int counted = 0;
    for (double block : blocks)
        if (block > loudest / 100) sum += block, ++counted;  // rests don't count
    return float(10 * std::log10(sum / counted));
}

// Takes out what is too slow to be heard, and in what is no loop the clicks at both ends.
static void Clean(std::vector<float>& side, bool isLoop) {
    Filter rumble;
    rumble.Tune(25, 0.7f);
    if (isLoop)
        for (float sample : side) rumble.High(sample);
    for (float& sample : side) sample = rumble.High(sample);
    if (isLoop) return;
    size_t in = std::min<size_t>(40, side.size()), out = std::min<size_t>(400, side.size());
    for (size_t i = 0; i < in; ++i) side[i] *= float(i) / in;
    for (size_t i = 0; i < out; ++i) side[side.size() - 1 - i] *= float(i) / out;
}

// Turns down ahead of each peak and up again after it, so slowly that it isn't heard as distortion.
static void Limit(Stereo& sound) {
    constexpr long reach = SAMPLE_RATE / 250;
    long size = long(sound.Size());
    auto gain = [&](long at) {
        at = (at % size + size) % size;
        return std::min(1.0f, CEILING / std::max({std::abs(sound.left[at]), std::abs(sound.right[at]), 1e-9f}));
    };
    std::vector<float> least(size + 2 * reach);
    std::deque<std::pair<long, float>> waiting;
    for (long i = -2 * reach; i < size + 2 * reach; ++i) {
        float now = gain(i);
        while (!waiting.empty() && waiting.back().second >= now) waiting.pop_back();
        waiting.push_back({i, now});
        if (waiting.front().first < i - 2 * reach) waiting.pop_front();
        if (i >= 0) least[i] = waiting.front().second;  // of the samples i - 2 * reach to i
    }
    double sum = 0;
    for (long i = 0; i < 2 * reach; ++i) sum += least[i];
    for (long i = 0; i < size; ++i) {
        float soft = float(sum / (2 * reach));
        sum += least[i + 2 * reach] - least[i];
        sound.left[i] *= soft, sound.right[i] *= soft;
    }
}

void Master(Stereo& sound, const Mastering& mastering) {
    Clean(sound.left, mastering.isLoop), Clean(sound.right, mastering.isLoop);
    for (int round = 0; round < 3; ++round) {  // what the limiter took from sharp peaks is given back to the rest
        float gain = FromDecibels(mastering.loudness - Loudness(sound, mastering.isTune));
        for (std::vector<float>* side : {&sound.left, &sound.right})
            for (float& sample : *side) sample *= gain;
        Limit(sound);
    }
}

void WriteWave(const std::filesystem::path& file, const Stereo& sound, bool isStereo) {
    std::vector<short> samples;
    samples.reserve(sound.Size() * 2);
    for (size_t i = 0; i < sound.Size(); ++i) {
        if (isStereo) samples.push_back(short(std::lrint(sound.left[i] * 32767)));
        samples.push_back(short(std::lrint((isStereo ? sound.right[i] : sound.left[i]) * 32767)));
    }
    SF_INFO info{};
    info.samplerate = SAMPLE_RATE, info.channels = isStereo ? 2 : 1, info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SNDFILE* out = sf_open(file.c_str(), SFM_WRITE, &info);
    if (!out) throw std::runtime_error(file.string() + ": can't be written: " + sf_strerror(nullptr));
    sf_count_t written = sf_write_short(out, samples.data(), sf_count_t(samples.size()));
    if (sf_close(out) != 0 || written != sf_count_t(samples.size()))
        throw std::runtime_error(file.string() + ": couldn't be written in full");
}
