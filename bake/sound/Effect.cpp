/*
 * Bakes one variant of a sound effect from its description file into a sound file. The patch plays
 * a note, the room adds its echo, a loop is closed, and both sides are mixed into one before
 * mastering. EffectVariants supplies the names that BakeEffect turns into pitches.
 */
#include "bake/sound/Effect.h"

#include "bake/sound/Master.h"
#include "bake/sound/Patch.h"
#include "bake/sound/Space.h"

static void AddRoom(Stereo& sound, float seconds, float share) {
    // The extra length gives the echo time to fade: a room of 2 seconds adds 1.4.
    sound.Resize(sound.Size() + SamplesIn(seconds * 0.7f));
    Room room(seconds, 4500);
    for (size_t i = 0; i < sound.Size(); ++i) {
        float left = sound.left[i], right = sound.right[i];
        room.Step(left, right);
        sound.left[i] += left * share, sound.right[i] += right * share;
    }
}

constexpr float SEAM = 1;  // seconds over which the end of a loop fades into its start

static void CloseLoop(Stereo& sound, size_t size) {
    sound.Resize(size + SamplesIn(SEAM));
    for (size_t i = 0; i < sound.Size() - size; ++i) {
        // Rises from 0 to a quarter turn. The first sample is thus wholly the one that followed
        // the loop's end, so the jump back is smooth; sine and cosine keep the power even on the
        // way.
        float way = float(i) / float(sound.Size() - size) * TURN / 4;
        for (std::vector<float>* side : {&sound.left, &sound.right})
            (*side)[i] = (*side)[i] * std::sin(way) + (*side)[size + i] * std::cos(way);
    }
    sound.Resize(size);
}

std::vector<std::string> EffectVariants(const std::filesystem::path& file) {
    int count = int(Fields(file).Number("variants", 1));
    // The empty name tells BakeEffect to leave the pitch alone.
    if (count <= 1) return {""};
    std::vector<std::string> names;
    for (int i = 1; i <= count; ++i) names.push_back(std::to_string(i));
    return names;
}

void BakeEffect(const std::filesystem::path& file, const std::string& variant,
                const std::filesystem::path& output) {
    Fields fields(file);
    Patch patch(fields, variant);
    float variants = fields.Number("variants", 1), spread = fields.Number("spread", 1.5f);
    float loop = fields.Number("loop", 0), room = fields.Number("room", 0),
          roomShare = fields.Number("roomShare", 0.15f);
    Mastering mastering{.loudness = fields.Number("loudness", -16), .isTune = false, .isLoop = loop > 0};
    fields.Finish();

    Note note;
    // A loop is held one seam longer, as CloseLoop fades that surplus into the start.
    note.held = loop > 0 ? loop + SEAM : 0;
    // Spreads the variants evenly: three of them with a spread of 1.5 lie at -1.5, 0 and 1.5
    // semitones.
    if (!variant.empty())
        note.pitch = SemitoneRatio(spread * (2 * (std::stof(variant) - 1) / (variants - 1) - 1));
    note.brightness = note.pitch;
    Random random(output.stem().string());
    Stereo sound = patch.Play(note, random);
    if (room > 0) AddRoom(sound, room, roomShare);
    // Comes after the room, so that the echo runs through the seam as well.
    if (loop > 0) CloseLoop(sound, SamplesIn(loop));
    for (size_t i = 0; i < sound.Size(); ++i)
        sound.left[i] = sound.right[i] = (sound.left[i] + sound.right[i]) / 2;
    Master(sound, mastering);
    WriteSound(output, sound, false);
}
