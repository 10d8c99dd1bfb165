/*
 * Reads notes, numbers and curves from text and computes a curve's value at any time. Both halves
 * of a "time:value" word go through ReadValue, which tries a note first. A curve has at least one
 * point and its times rise strictly; At relies on both.
 */
#include "bake/sound/Curve.h"

#include <cmath>
#include <sstream>
#include <stdexcept>

int ReadNote(const std::string& text) {
    static const int steps[] = {9, 11, 0, 2, 4, 5, 7};  // from A to G
    if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') return -1;
    int note = steps[text[0] - 'A'];
    size_t at = 1;
    if (text[at] == '#')
        ++note, ++at;
    else if (text[at] == 'b')
        --note, ++at;
    // Exactly one octave digit must be left, so "C#" and "C10" are no notes. "F#3" gives 5 + 1 +
    // 36 = 42.
    if (at + 1 != text.size() || text[at] < '0' || text[at] > '9') return -1;
    return note + 12 * (text[at] - '0');
}

float NoteFrequency(float note) { return 440 * std::exp2((note - 57) / 12); }

float ReadValue(const std::string& text) {
    if (int note = ReadNote(text); note >= 0) return NoteFrequency(note);
    size_t used = 0;
    float value = 0;
    try {
        value = std::stof(text, &used);
    } catch (const std::exception&) {}
    // A failed conversion leaves used at 0; "12x" uses 2 of 3 characters. Both end here.
    if (used == 0 || used != text.size())
        throw std::runtime_error("'" + text + "' is neither number nor note");
    return value;
}

Curve::Curve(const std::string& text) {
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        size_t colon = word.find(':');
        Point point{colon == std::string::npos ? 0 : ReadValue(word.substr(0, colon)),
                    ReadValue(word.substr(colon == std::string::npos ? 0 : colon + 1))};
        // Equal times are refused too, or At could divide by zero.
        if (!points.empty() && point.time <= points.back().time)
            throw std::runtime_error("the times of '" + text + "' don't rise");
        points.push_back(point);
    }
    if (points.empty()) throw std::runtime_error("an empty curve");
}

float Curve::At(float time) const {
    if (time <= points.front().time) return points.front().value;
    for (size_t i = 1; i < points.size(); ++i)
        if (time < points[i].time) {
            const Point &from = points[i - 1], &to = points[i];
            float way = (time - from.time) / (to.time - from.time);
            // Blends cube roots: halfway from 1 to 8 the root is 1.5 and the value 3.375, not 4.5.
            float root = std::cbrt(from.value) * (1 - way) + std::cbrt(to.value) * way;
            return root * root * root;
        }
    return points.back().value;
}
