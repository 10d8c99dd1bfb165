// The pattern language of tunes. Bars are parted by "|" and shared out evenly among their words:
//   x X o     a hit: plain, loud, soft; may stand together ("x..xX..o")
//   E4 Bb3    a note          5 b7 9   a step above the root of the chord that sounds
//   c         the chord       .        a rest      -   holds on to what sounds
//   !  ?      after a note: loud, soft             ~   before a note: slides there
//   *4        ends a bar that is played four times
#pragma once

#include <string>
#include <vector>

struct Chord {
    int root;                // semitones above C
    std::vector<int> tones;  // semitones above the root, which comes first
};

struct Step {
    double start, length;    // in bars
    std::vector<int> notes;  // semitones above C0; none for a hit
    float loudness;
    bool slides;
};

struct Harmony {
    struct Change {
        double start;
        Chord chord;
    };
    double bars = 0;
    std::vector<Change> changes;

    const Chord& At(double bar) const;
};

// Both throw what is wrong with the text. `lowest` is the note from which on chords and steps are laid.
Harmony ReadHarmony(const std::string& text);
std::vector<Step> ReadPattern(const std::string& text, const Harmony& harmony, int lowest, double bars);
