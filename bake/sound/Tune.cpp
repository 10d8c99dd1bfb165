#include "bake/sound/Tune.h"

#include <map>
#include <sstream>

#include "bake/sound/Master.h"
#include "bake/sound/Patch.h"
#include "bake/sound/Pattern.h"
#include "bake/sound/Space.h"

namespace fs = std::filesystem;

struct Track {
    Patch patch;
    float loudness;               // dB beside the others, as the ear weighs it
    float pan, echo, room, duck;  // shares; `duck`: how far it makes way for the kick
    float gate;                   // how much of its last sixteenth a note is held
    int lowest;                   // the note from which on chords are laid; -1 for drums
};

struct Section {
    double bars;
    Harmony harmony;
    std::map<std::string, std::string> patterns;
};

struct Event {
    double time;
    Note note;
};

class Tune {
public:
    explicit Tune(const fs::path& file);
    Stereo Play() const;

    Mastering mastering;

private:
    void ReadTracks(Fields fields);
    void ReadSections(Fields fields);
    double TimeOf(double bar) const;
    std::vector<Event> EventsOf(const std::string& track, Random& random) const;
    void PlayTrack(const std::string& name, Random& random, Stereo& all) const;
    std::vector<float> MakeWay() const;

    std::map<std::string, Track> tracks;
    std::map<std::string, Section> sections;
    std::vector<std::string> order;
    fs::path file;
    float tempo, swing, tail, echoSteps, roomSeconds;
    double bars = 0;
    size_t size;
};

Tune::Tune(const fs::path& file) : file(file) {
    Fields fields(file);
    tempo = fields.Number("tempo", 120);
    swing = fields.Number("swing", 0.5f);
    tail = fields.Number("tail", 0);
    echoSteps = fields.Number("echoSteps", 3);
    roomSeconds = fields.Number("roomSeconds", 1.4f);
    mastering = {.loudness = fields.Number("loudness", -23.4f), .isTune = true, .isLoop = tail == 0};
    ReadTracks(fields.Object("tracks"));
    ReadSections(fields.Object("sections"));
    std::istringstream words(fields.Text("order"));
    for (std::string word; words >> word; order.push_back(word)) {
        if (!sections.count(word)) fields.Fail("order", "there is no section '" + word + "'");
        bars += sections.at(word).bars;
    }
    fields.Finish();
    size = SamplesIn(TimeOf(bars) + tail);
}

void Tune::ReadTracks(Fields fields) {
    for (const std::string& name : fields.Names()) {
        Fields track = fields.Object(name);
        fs::path instrument = file.parent_path() / "instruments" / (track.Text("instrument", name) + ".json");
        if (!fs::exists(instrument)) track.Fail("instrument", "there is no " + instrument.string());
        Fields sound(instrument);
        Patch patch(sound);
        sound.Finish();
        int lowest = track.Has("from") ? ReadNote(track.Text("from")) : -1;
        if (track.Has("from") && lowest < 0) track.Fail("from", "is not a note");
        tracks.emplace(name, Track{std::move(patch), track.Number("loudness", 0), track.Number("pan", 0),
                                   track.Number("echo", 0), track.Number("room", 0), track.Number("duck", 0),
                                   track.Number("gate", 0.9f), lowest});
        track.Finish();
    }
}

void Tune::ReadSections(Fields fields) {
    std::map<std::string, std::string> models;
    for (const std::string& name : fields.Names()) {
        Fields part = fields.Object(name);
        Section section;
        if (part.Has("like")) models[name] = part.Text("like");
        try {
            section.harmony = ReadHarmony(part.Text("chords"));
        } catch (const std::runtime_error& error) {
            part.Fail("chords", error.what());
        }
        section.bars = section.harmony.bars;
        for (const auto& [track, unused] : tracks)
            if (part.Has(track)) section.patterns[track] = part.Text(track);
        part.Finish();
        sections[name] = section;
    }
    for (const auto& [name, model] : models) {
        if (!sections.count(model)) fields.Fail(name, "is like '" + model + "', which isn't there");
        for (const auto& [track, pattern] : sections[model].patterns)
            sections[name].patterns.emplace(track, pattern);
    }
}

// Swing: of each two sixteenths the second comes late.
double Tune::TimeOf(double bar) const {
    double pairs = bar * 8, whole = std::floor(pairs + 1e-9), within = pairs - whole;
    double swung = within < 0.5 ? within * 2 * swing : swing + (within - 0.5) * 2 * (1 - swing);
    return (whole + swung) * 30 / tempo;
}

std::vector<Event> Tune::EventsOf(const std::string& name, Random& random) const {
    const Track& track = tracks.at(name);
    std::vector<Event> events;
    double at = 0;
    float last = 0;
    for (const std::string& part : order) {
        const Section& section = sections.at(part);
        auto pattern = section.patterns.find(name);
        std::vector<Step> steps;
        if (pattern != section.patterns.end() && !pattern->second.empty()) try {
                steps = ReadPattern(pattern->second, section.harmony, track.lowest, section.bars);
            } catch (const std::runtime_error& error) {
                throw std::runtime_error(file.string() + ": sections: " + part + ": " + name + ": " +
                                         error.what());
            }
        for (const Step& step : steps) {
            double start = TimeOf(at + step.start), end = TimeOf(at + step.start + step.length);
            start += 0.002 * random.Unit();  // nobody plays like a clock
            Note note;
            note.held = float(end - start) - (1 - track.gate) * std::min(float(end - start), 15 / tempo);
            note.loudness = step.loudness * step.loudness * (1 + 0.08f * random.Signed());
            note.brightness = 0.55f + 0.6f * step.loudness;
            if (step.notes.empty()) events.push_back({start, note});
            for (int pitch : step.notes) {
                note.pitch = NoteFrequency(pitch);
                note.slideFrom = step.slides ? last : 0;
                events.push_back({start, note});
                last = note.pitch;
            }
        }
        at += section.bars;
    }
    return events;
}

// In a loop, what rings past the end is heard at the start.
void Tune::PlayTrack(const std::string& name, Random& random, Stereo& all) const {
    const Track& track = tracks.at(name);
    std::fill(all.left.begin(), all.left.end(), 0.0f), std::fill(all.right.begin(), all.right.end(), 0.0f);
    for (const Event& event : EventsOf(name, random)) {
        Stereo sound = track.patch.Play(event.note, random);
        size_t start = SamplesIn(event.time);
        for (size_t i = 0; i < sound.Size(); ++i) {
            size_t at = start + i;
            if (at >= size && !mastering.isLoop) break;
            at %= size;
            all.left[at] += sound.left[i], all.right[at] += sound.right[i];
        }
    }
    float gain = FromDecibels(track.loudness - 20 - Loudness(all, true));
    float left = gain * std::sqrt(1 - track.pan), right = gain * std::sqrt(1 + track.pan);
    for (size_t i = 0; i < size; ++i) all.left[i] *= left, all.right[i] *= right;
}

// 1 right at a kick, falling to 0 until the next eighth.
std::vector<float> Tune::MakeWay() const {
    std::vector<float> way(size);
    if (!tracks.count("kick")) return way;
    Random random("kick");
    size_t length = SamplesIn(30 / tempo);
    for (const Event& event : EventsOf("kick", random))
        for (size_t i = 0; i < length; ++i) {
            float left = 1 - float(i) / length;
            float& now = way[(SamplesIn(event.time) + i) % size];
            now = std::max(now, left * left * std::min(1.0f, i / 80.0f));
        }
    return way;
}

Stereo Tune::Play() const {
    Stereo mix(size), toEcho(size), toRoom(size), sound(size);
    std::vector<float> way = MakeWay();
    for (const auto& [name, track] : tracks) {
        Random random(file.stem().string() + name);
        PlayTrack(name, random, sound);
        for (size_t i = 0; i < size; ++i) {
            float open = 1 - track.duck * way[i], left = sound.left[i] * open, right = sound.right[i] * open;
            mix.left[i] += left, mix.right[i] += right;
            toEcho.left[i] += left * track.echo, toEcho.right[i] += right * track.echo;
            toRoom.left[i] += left * track.room, toRoom.right[i] += right * track.room;
        }
    }
    Echo echo(echoSteps * 15 / tempo, 0.45f);
    Room room(roomSeconds, 5000);
    for (int round = mastering.isLoop ? 0 : 1; round < 2;
         ++round)  // the first fills the room that a loop starts in
        for (size_t i = 0; i < size; ++i) {
            float left = toEcho.left[i], right = toEcho.right[i];
            echo.Step(left, right);
            float farLeft = toRoom.left[i] + left * 0.3f, farRight = toRoom.right[i] + right * 0.3f;
            room.Step(farLeft, farRight);
            if (round == 1) mix.left[i] += left + farLeft, mix.right[i] += right + farRight;
        }
    return mix;
}

void BakeTune(const fs::path& file, const fs::path& output) {
    Tune tune(file);
    Stereo sound = tune.Play();
    Master(sound, tune.mastering);
    WriteSound(output, sound, true);
}
