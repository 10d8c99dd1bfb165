#include "bake/sound/Master.h"

#include <sndfile.h>

#include <deque>
#include <stdexcept>

constexpr size_t HOP = SAMPLE_RATE / 40;

// The power of each fortieth of a second, as the ear weighs it: little of the lows, more of the highs.
static std::vector<double> WeighedPower(const Stereo& sound) {
    std::vector<double> power(sound.Size() / HOP + 1);
    struct Ear {
        float rumble = 0, lows = 0;
        float Hear(float sample) {
            rumble += 0.0054f * (sample - rumble) + 1e-20f;  // below 38 Hz
            sample -= rumble;
            lows += 0.19f * (sample - lows) + 1e-18f;  // below 1500 Hz; never quite 0, which would be slow
            return sample + 0.58f * (sample - lows);
        }
    } leftEar, rightEar;
    for (size_t i = 0; i < sound.Size(); ++i) {
        float left = leftEar.Hear(sound.left[i]), right = rightEar.Hear(sound.right[i]);
        power[i / HOP] += (left * left + right * right) / (2 * HOP);
    }
    return power;
}

float Loudness(const Stereo& sound, bool isTune) {
    std::vector<double> power = WeighedPower(sound), blocks;
    power.resize(std::max<size_t>(power.size(), 4));
    for (size_t i = 0; i + 4 <= power.size(); ++i)
        blocks.push_back((power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / 4 + 1e-12);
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
        return std::min(1.0f,
                        CEILING / std::max({std::abs(sound.left[at]), std::abs(sound.right[at]), 1e-9f}));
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
    for (int round = 0; round < 3;
         ++round) {  // what the limiter took from sharp peaks is given back to the rest
        float missing = mastering.loudness - Loudness(sound, mastering.isTune), gain = FromDecibels(missing);
        if (round > 0 && missing < 0.3f) break;
        for (std::vector<float>* side : {&sound.left, &sound.right})
            for (float& sample : *side) sample *= gain;
        Limit(sound);
    }
}

void WriteSound(const std::filesystem::path& file, const Stereo& sound, bool isStereo) {
    std::vector<short> samples;
    samples.reserve(sound.Size() * 2);
    for (size_t i = 0; i < sound.Size(); ++i) {
        if (isStereo) samples.push_back(short(std::lrint(sound.left[i] * 32767)));
        samples.push_back(short(std::lrint((isStereo ? sound.right[i] : sound.left[i]) * 32767)));
    }
    SF_INFO info{};
    info.samplerate = SAMPLE_RATE, info.channels = isStereo ? 2 : 1,
    info.format = (file.extension() == ".flac" ? SF_FORMAT_FLAC : SF_FORMAT_WAV) | SF_FORMAT_PCM_16;
    SNDFILE* out = sf_open(file.c_str(), SFM_WRITE, &info);
    if (!out) throw std::runtime_error(file.string() + ": can't be written: " + sf_strerror(nullptr));
    sf_count_t written = sf_write_short(out, samples.data(), sf_count_t(samples.size()));
    if (sf_close(out) != 0 || written != sf_count_t(samples.size()))
        throw std::runtime_error(file.string() + ": couldn't be written in full");
}
