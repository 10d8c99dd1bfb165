#include "bake/sound/Space.h"

Room::Room(float seconds, float brightness) : dullness(std::exp(-TURN * brightness / SAMPLE_RATE)) {
    static const int diffusion[] = {142, 107, 379, 277},
                     lengths[] = {1031, 1327, 1523, 1801, 2053, 2339, 2593, 2903};
    for (size_t i = 0; i < diffusers.size(); ++i) diffusers[i].samples.resize(diffusion[i]);
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].samples.resize(lengths[i]);
        lines[i].fade = std::pow(0.001f, lengths[i] / (seconds * SAMPLE_RATE));
    }
}

void Room::Step(float& left, float& right) {
    float in[2] = {left, right};
    for (size_t i = 0; i < diffusers.size(); ++i) {
        Line& line = diffusers[i];
        float &sample = in[i % 2], &old = line.samples[line.at];
        float passed = old - 0.6f * sample;
        old = sample + 0.6f * passed;
        sample = passed;
        if (++line.at == line.samples.size()) line.at = 0;
    }
    float heard[8], sum = 0;
    for (int i = 0; i < 8; ++i) {
        Line& line = lines[i];
        line.kept = line.samples[line.at] * (1 - dullness) + line.kept * dullness;
        heard[i] = line.kept * line.fade;
        sum += heard[i];
    }
    for (int i = 0; i < 8; ++i) {
        Line& line = lines[i];
        line.samples[line.at] = in[i % 2] + heard[i] - sum / 4;
        if (++line.at == line.samples.size()) line.at = 0;
    }
    left = (heard[0] - heard[2] + heard[4] - heard[6]) * 0.5f;
    right = (heard[1] - heard[3] + heard[5] - heard[7]) * 0.5f;
}

Echo::Echo(float seconds, float again) : left(SamplesIn(seconds)), right(SamplesIn(seconds)), again(again) {}

void Echo::Step(float& inLeft, float& inRight) {
    float outLeft = left[at], outRight = right[at];
    keptLeft += 0.35f * (outLeft - keptLeft), keptRight += 0.35f * (outRight - keptRight);
    left[at] = (inLeft + inRight) * 0.5f + keptRight * again;
    right[at] = keptLeft;
    if (++at == left.size()) at = 0;
    inLeft = outLeft, inRight = outRight;
}
