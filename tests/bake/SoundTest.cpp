/*
 * Follows sound from its text to the finished files. Small texts and a made-up signal test the
 * effect reader, the pattern reader and the mastering on their own; the later tests read what was
 * baked into build/content and the sources below content. Those need the project's root as working
 * directory, and the baked files must exist before. No test hands anything on to another.
 */
#include <gmock/gmock.h>
#include <sndfile.h>
#include <unistd.h>

#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#include "bake/Jobs.h"
#include "bake/sound/Effect.h"
#include "bake/sound/Master.h"
#include "bake/sound/Pattern.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

// Bakes the text as buzz.json and returns the message of the exception, or an empty string when
// the bake succeeds. The process id in the folder's name keeps test processes that run side by
// side out of each other's files, and the folder goes away in both cases.
static std::string MistakeIn(const std::string& text) {
    const fs::path folder = fs::temp_directory_path() / ("sound" + std::to_string(getpid()));
    fs::create_directories(folder);
    std::ofstream(folder / "buzz.json") << text;
    std::string mistake;
    try {
        BakeEffect(folder / "buzz.json", "", folder / "buzz.wav");
    } catch (const std::exception& error) {
        mistake = error.what();
    }
    fs::remove_all(folder);
    return mistake;
}

TEST(SoundContent, TellsFileObjectAndFieldOfAMistake) {
    struct Case {
        const char *text, *mistake;
    };
    // Layers are counted from 1 in the messages, so the only layer is "layers 1". The last text
    // breaks off in the middle, which shows that the JSON parser's own error must carry the file's
    // name as well.
    for (const Case& wrong : {
             Case{R"({"layers": [{"wave": "sine", "level": "0:1 0.1:0", "pich": 3}]})",
                  "layers 1: pich: is an unknown field"},
             Case{R"({"layers": [{"wave": "sinus", "level": 0}]})", "layers 1: wave: is none of"},
             Case{R"({"layers": [{"wave": "sine", "level": "0:1 0.1:loud"}]})",
                  "layers 1: level: 'loud' is neither"},
             Case{R"({"layers": [{"wave": "sine", "level": "0.2:1 0.1:0"}]})", "level: the times"},
             Case{R"({"layers": [{"wave": "sine", "level": 1}]})", "layers 1: level: must end at 0"},
             Case{R"({"variants": 2, "layers": [{"only": "1 3", "wave": "sine", "level": 0}]})",
                  "layers 1: only: there is no variant '3'"},
             Case{R"({"loudness": "loud", "layers": []})", "loudness: is not a number"},
             Case{R"({"layers": )", "parse error"},
         }) {
        // An empty answer contains neither text, so a mistake that bakes without complaint fails
        // here too.
        EXPECT_THAT(MistakeIn(wrong.text), HasSubstr("buzz.json: ")) << wrong.text;
        EXPECT_THAT(MistakeIn(wrong.text), HasSubstr(wrong.mistake)) << wrong.text;
    }
}

TEST(TunePattern, SharesABarOutAmongItsWordsAndLaysStepsOverTheChord) {
    Harmony harmony = ReadHarmony("Em7 | C B7");
    // The first bar has four words of a quarter each: "-" prolongs the first note to 0.5, b7
    // starts at 0.5 and "." is silent. The second bar has two words, one over C and one over B7,
    // so the last step starts at 1.5. The expected notes fit roots laid from 16 upwards: E is 16
    // and b7 adds 10 for 26, C is 24 and its third 28, B is 23 and its third 27.
    std::vector<Step> steps = ReadPattern("1! - b7 . | 3 ~3?", harmony, 16, 2);
    ASSERT_EQ(steps.size(), 4u);
    EXPECT_THAT(steps[0].notes, ElementsAre(16));  // E
    EXPECT_DOUBLE_EQ(steps[0].length, 0.5);
    EXPECT_FLOAT_EQ(steps[0].loudness, 1);
    EXPECT_THAT(steps[1].notes, ElementsAre(26));  // D
    EXPECT_THAT(steps[2].notes, ElementsAre(28));  // E, the third of C
    EXPECT_DOUBLE_EQ(steps[3].start, 1.5);
    EXPECT_THAT(steps[3].notes, ElementsAre(27));  // D sharp, the third of B
    EXPECT_TRUE(steps[3].slides);
}

TEST(TunePattern, RepeatsBarsToTheEndOfTheSection) {
    Harmony harmony = ReadHarmony("C *4");
    std::vector<double> starts;
    // The pattern is two bars long, with hits at 0 and at 1.5, the third quarter of the second
    // bar. Repeated over four bars it adds 2 and 3.5. Five bars don't fit into four and must
    // throw.
    for (const Step& step : ReadPattern("x... *1 | ..x.", harmony, -1, 4)) starts.push_back(step.start);
    EXPECT_THAT(starts, ElementsAre(0, 1.5, 2, 3.5));
    EXPECT_THROW(ReadPattern("x *5", harmony, -1, 4), std::runtime_error);
}

TEST(Mastering, KeepsUnderTheCeilingAndMeetsTheLoudness) {
    Stereo sound(SAMPLE_RATE);
    // A faint tone rides on a constant 0.2, and its swing grows from 0.01 to 0.06 for 200 of every
    // 9000 samples. So the mastering meets an offset and short bursts at once.
    for (size_t i = 0; i < sound.Size(); ++i)
        sound.left[i] = sound.right[i] =
            0.2f + 0.01f * std::sin(TURN * 500 * i / SAMPLE_RATE) * (i % 9000 < 200 ? 6 : 1);
    Master(sound, {.loudness = -14});
    EXPECT_LE(*std::max_element(sound.left.begin(), sound.left.end()), CEILING + 0.001f);
    EXPECT_NEAR(Loudness(sound, false), -14, 1.5);
}

// Clicks are heard where a sound starts or ends off zero, or where a loop jumps.
TEST(BakedSounds, AreCleanAtTheirEndsAndSeamsAndAllTunesEquallyLoud) {
    // The map sorts by loudness, so its first entry is the quietest tune and its last the loudest.
    // Two tunes of exactly the same loudness share one entry, which leaves the spread as it is.
    std::map<double, std::string> tunes;  // by loudness, in decibels
    for (const Job& job : SoundJobs()) {
        fs::path file = fs::path("build/content") / job.output;
        SF_INFO info{};
        SNDFILE* in = sf_open(file.c_str(), SFM_READ, &info);
        // This must end the test at once, since the lines below read through the handle.
        ASSERT_NE(in, nullptr) << file;
        std::vector<float> samples(size_t(info.frames * info.channels));
        sf_readf_float(in, samples.data(), info.frames);
        sf_close(in);
        ASSERT_GT(samples.size(), 1000u) << file;

        double sum = 0, power = 0;
        float peak = 0, steepest = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            sum += samples[i], power += samples[i] * samples[i], peak = std::max(peak, std::abs(samples[i]));
            // The samples of the channels alternate, so the neighbour in time of a sample lies
            // info.channels back. The first frame has none.
            if (i >= size_t(info.channels))
                steepest = std::max(steepest, std::abs(samples[i] - samples[i - info.channels]));
        }
        EXPECT_LE(peak, CEILING + 0.001f) << file;
        EXPECT_GT(peak, 0.02f) << file;
        // A mean away from zero is a constant offset, which would jump at the start and at the
        // end.
        EXPECT_LT(std::abs(sum / samples.size()), 0.002) << file;
        // Both are samples of the first channel, from the first and the last frame. The step from
        // the end back to the start must be less than half the steepest step within the sound, so
        // a seam is measured against the sound's own roughness.
        float first = samples.front(), last = samples[samples.size() - info.channels];
        EXPECT_LT(std::abs(first - last), steepest / 2) << file;
        if (file.extension() == ".flac" && file.stem() != "standoff")  // which is hardly more than a breath
            tunes[10 * std::log10(power / samples.size())] = file.stem();
    }
    EXPECT_LT(tunes.rbegin()->first - tunes.begin()->first, 2.5) << testing::PrintToString(tunes);
}

// Content files may hold comments, which plain JSON forbids. A malformed file throws and so fails
// the test that reads it.
static nlohmann::json ReadContent(const fs::path& file) {
    std::ifstream text(file);
    return nlohmann::json::parse(text, nullptr, true, /*ignore_comments=*/true);
}

TEST(Tunes, AreNeitherAFuneralNorARushAndEveryInstrumentIsHeard) {
    constexpr double LOST_IN_THE_OTHERS = -22;  // decibels
    for (const auto& file : fs::directory_iterator("content/music")) {
        if (!file.is_regular_file()) continue;
        const nlohmann::json tune = ReadContent(file.path());
        const int tempo = tune["tempo"];
        EXPECT_TRUE(tempo > 70 && tempo < 170) << file << " " << tempo;
        // A track that states no loudness counts as 0 decibels and passes.
        for (const auto& [name, track] : tune.at("tracks").items())
            EXPECT_GT(track.value("loudness", 0.), LOST_IN_THE_OTHERS) << file << " " << name;
    }
}

TEST(SoundContent, WhatAScreenSaysIsSofterThanABlow) {
    const double blow = ReadContent("content/sounds/fight/hit_light.json").at("loudness");
    // Both lookups throw when the field is missing, so each file in this folder must state its
    // loudness.
    for (const auto& file : fs::directory_iterator("content/sounds/screens"))
        EXPECT_LT(ReadContent(file.path()).at("loudness"), blow) << file;
}
