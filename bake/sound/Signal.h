// What everything heard is made of: samples, chance, oscillators and filters.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <string>
#include <vector>

constexpr int SAMPLE_RATE = 44100;
constexpr float TURN = 2 * std::numbers::pi_v<float>;

inline size_t SamplesIn(double seconds) { return size_t(std::max(0.0, seconds) * SAMPLE_RATE + 0.5); }
inline float FromDecibels(float decibels) { return std::pow(10.0f, decibels / 20); }
inline float SemitoneRatio(float semitones) { return std::exp2(semitones / 12); }

struct Stereo {
    std::vector<float> left, right;

    explicit Stereo(size_t size = 0) : left(size), right(size) {}
    size_t Size() const { return left.size(); }
    void Resize(size_t size) { left.resize(size), right.resize(size); }
};

// The same name gives the same noise, so that a sound is baked alike every time.
class Random {
public:
    explicit Random(const std::string& name) {
        for (unsigned char letter : name) state = (state ^ letter) * 16777619u;
        for (int i = 0; i < 4; ++i) Signed();
    }
    float Signed() {  // -1 to 1
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return float(int32_t(state)) / 2147483648.0f;
    }
    float Unit() { return Signed() * 0.5f + 0.5f; }

private:
    uint32_t state = 2166136261u;
};

// Rounds off a jump of a wave within a sample of it, which keeps high notes free of false tones.
inline float RoundJump(float phase, float step) {
    if (phase < step) {
        float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

// A state variable filter: stays stable however fast its cutoff moves.
class Filter {
public:
    void Tune(float cutoff, float q) {
        float g = std::tan(TURN / 2 * std::clamp(cutoff, 16.0f, 0.45f * SAMPLE_RATE) / SAMPLE_RATE);
        damping = 1 / q;
        a1 = 1 / (1 + g * (g + damping)), a2 = g * a1, a3 = g * a2;
    }
    float Low(float in) { return Step(in), low; }
    float High(float in) { return Step(in), in - damping * band - low; }
    float Band(float in) { return Step(in), damping * band; }

private:
    void Step(float in) {
        float v3 = in - state2 + 1e-18f;  // keeps silence from falling into the slow smallest numbers
        band = a1 * state1 + a2 * v3;
        low = state2 + a2 * state1 + a3 * v3;
        state1 = 2 * band - state1, state2 = 2 * low - state2;
    }
    float damping = 1, a1 = 0, a2 = 0, a3 = 0, state1 = 0, state2 = 0, band = 0, low = 0;
};
