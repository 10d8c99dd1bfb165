#include "bake/sound/Pattern.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

#include "bake/sound/Curve.h"

using Bar = std::vector<std::string>;

static std::vector<Bar> ReadBars(const std::string& text) {
    std::vector<Bar> bars;
    std::istringstream parts(text);
    for (std::string part; std::getline(parts, part, '|');) {
        Bar bar;
        int times = 1;
        std::istringstream words(part);
        for (std::string word; words >> word;) {
            if (word[0] == '*')
                times = std::atoi(word.c_str() + 1);
            else if (word.find_first_not_of("xXo.") != std::string::npos)
                bar.push_back(word);
            else
                for (char hit : word) bar.emplace_back(1, hit);
        }
        if (bar.empty()) throw std::runtime_error("bar " + std::to_string(bars.size() + 1) + " is empty");
        bars.insert(bars.end(), times, bar);
    }
    if (bars.empty()) throw std::runtime_error("has no bars");
    return bars;
}

static Chord ReadChord(const std::string& text) {
    static const std::map<std::string, std::vector<int>> kinds = {{"", {0, 4, 7}},
                                                                  {"m", {0, 3, 7}},
                                                                  {"5", {0, 7, 12}},
                                                                  {"7", {0, 4, 7, 10}},
                                                                  {"m7", {0, 3, 7, 10}},
                                                                  {"maj7", {0, 4, 7, 11}},
                                                                  {"6", {0, 4, 7, 9}},
                                                                  {"m6", {0, 3, 7, 9}},
                                                                  {"9", {0, 4, 7, 10, 14}},
                                                                  {"m9", {0, 3, 7, 10, 14}},
                                                                  {"sus4", {0, 5, 7, 12}},
                                                                  {"7sus4", {0, 5, 7, 10}},
                                                                  {"dim", {0, 3, 6, 9}},
                                                                  {"m7b5", {0, 3, 6, 10}},
                                                                  {"maj9", {0, 4, 7, 11, 14}},
                                                                  {"7#9", {0, 4, 7, 10, 15}},
                                                                  {"add9", {0, 4, 7, 14}},
                                                                  {"13", {0, 4, 10, 14, 21}}};
    size_t split = text.size() > 1 && (text[1] == '#' || text[1] == 'b') ? 2 : 1;
    int root = ReadNote(text.substr(0, split) + "0");
    auto kind = kinds.find(text.substr(split));
    if (root < 0 || kind == kinds.end()) throw std::runtime_error("'" + text + "' is no chord that is known");
    return {root, kind->second};
}

Harmony ReadHarmony(const std::string& text) {
    Harmony harmony;
    for (const Bar& bar : ReadBars(text)) {
        for (size_t i = 0; i < bar.size(); ++i)
            if (bar[i] != "-")
                harmony.changes.push_back({harmony.bars + double(i) / bar.size(), ReadChord(bar[i])});
        ++harmony.bars;
    }
    return harmony;
}

const Chord& Harmony::At(double bar) const {
    bar = std::fmod(bar + 1e-6, bars);
    const Change* now = &changes.front();
    for (const Change& change : changes)
        if (change.start <= bar) now = &change;
    return now->chord;
}

static int Upwards(int note, int lowest) { return lowest + ((note - lowest) % 12 + 12) % 12; }

// "5", "b7", "9": the third, fifth and seventh are the chord's own, the others lie as in a dorian scale.
static int StepAbove(const std::string& text, const Chord& chord) {
    static const int scale[] = {0, 2, 3, 5, 7, 9, 10};
    size_t at = text[0] == 'b' || text[0] == '#' ? 1 : 0, used = 0;
    int step = 0;
    try {
        step = std::stoi(text.substr(at), &used);
    } catch (const std::exception&) {}
    if (used == 0 || at + used != text.size() || step < 1)
        throw std::runtime_error("'" + text + "' is no note");
    int place = (step - 1) % 7, above = scale[place] + (step - 1) / 7 * 12;
    if (at == 1 && place == 2)
        above = 4 + (step - 1) / 7 * 12;
    else if (at == 1 && place == 6)
        above = 11 + (step - 1) / 7 * 12;
    if (at == 0 && place % 2 == 0 && place > 0)
        for (int tone : chord.tones)
            if (std::abs(tone - scale[place]) <= 1) above = tone + (step - 1) / 7 * 12;
    return above + (text[0] == '#') - (text[0] == 'b');
}

static std::vector<int> ReadNotes(const std::string& word, const Chord& chord, int lowest) {
    if (int note = ReadNote(word); note >= 0) return {note};
    if (lowest < 0) throw std::runtime_error("'" + word + "' needs a track that says 'from' which note on");
    if (word != "c") return {Upwards(chord.root, lowest) + StepAbove(word, chord)};
    std::vector<int> notes;
    for (size_t i = chord.tones.size() > 4 ? 1 : 0; i < chord.tones.size(); ++i)  // the bass has the root
        notes.push_back(Upwards(chord.root + chord.tones[i], lowest));
    std::sort(notes.begin(), notes.end());
    for (size_t i = 0; i + 1 < notes.size(); ++i)
        if (notes[i + 1] - notes[i] == 1) notes[i] += 12;  // neighbours that close would grate
    return notes;
}

std::vector<Step> ReadPattern(const std::string& text, const Harmony& harmony, int lowest, double bars) {
    std::vector<Bar> pattern = ReadBars(text);
    if (pattern.size() > bars) throw std::runtime_error("has more bars than its section");
    std::vector<Step> steps;
    for (int at = 0; at < bars; ++at) {
        const Bar& bar = pattern[at % pattern.size()];
        for (size_t i = 0; i < bar.size(); ++i) {
            std::string word = bar[i];
            Step step{at + double(i) / bar.size(), 1.0 / bar.size(), {}, 0.75f, false};
            if (word == ".") continue;
            if (word == "-") {
                if (!steps.empty()) steps.back().length = step.start + step.length - steps.back().start;
                continue;
            }
            if (word == "X" || word.back() == '!') step.loudness = 1;
            if (word == "o" || word.back() == '?') step.loudness = 0.4f;
            if (word.back() == '!' || word.back() == '?') word.pop_back();
            if (word[0] == '~') step.slides = true, word.erase(0, 1);
            if (word != "x" && word != "X" && word != "o")
                step.notes = ReadNotes(word, harmony.At(step.start), lowest);
            steps.push_back(step);
        }
    }
    return steps;
}
