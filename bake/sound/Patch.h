// A sound as content describes it: layers, each a wave with its pitch, loudness and filters over time.
// An effect plays its patch once; a tune plays it for every note.
#pragma once

#include "bake/sound/Curve.h"
#include "bake/sound/Fields.h"
#include "bake/sound/Signal.h"

struct Note {
    float pitch = 1;  // multiplies the layers' pitch: a tune's layers are written as multiples of the note
    float slideFrom = 0;  // the pitch from which it slides up or down; 0 when it starts on its own
    float held = 0;       // seconds
    float loudness = 1;
    float brightness = 1;  // multiplies the cutoffs of the filters
};

class Patch {
public:
    explicit Patch(Fields& fields, const std::string& variant = "");  // reads the field "layers"
    Stereo Play(const Note& note, Random& random) const;

private:
    enum class Wave { Sine, Triangle, Saw, Square, Noise, Steps, Crackle, Partials };
    struct Partial {
        float ratio, level, seconds;
    };
    struct Layer {
        Wave wave;
        Curve pitch, level, low, high, band, fmDepth, vibrato, duty;
        std::vector<Partial> partials;
        float at, gain, pan, q, drive, release, fmRatio, vibratoRate, tremolo, tremoloRate, flicker,
            flickerRate;
        int voices;
        float detune, width;  // of the voices: semitones, and 0 to 1 across the stereo field
        int scatter;  // plays that often, at random within `over` seconds, up to `spread` semitones off
        float over, spread;
        bool hasLow, hasHigh, hasBand;
    };

    static bool IsHeardIn(const std::string& variant, int variants, Fields& layer);
    static Layer ReadLayer(Fields& fields);
    static float Sample(const Layer& layer, float phase, float step, float duty);
    static Stereo PlayLayer(const Layer& layer, const Note& note, Random& random);
    static void AddWave(const Layer& layer, const Note& note, Random& random, Stereo& out);
    static void AddPartials(const Layer& layer, const Note& note, Random& random, Stereo& out);
    static void Shape(const Layer& layer, const Note& note, Random& random, Stereo& out);

    std::vector<Layer> layers;
};
