#include "engine/sound/Voices.h"

#include <alc.h>
#include <alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/sound/SoundClip.h"

namespace {
struct Voice {
    ALuint source = 0;
    long number = 0;  // 0: nobody holds it
    Tone tone;
};
std::array<Voice, 32> voices;
ALCdevice* device = nullptr;
long lastNumber = 0;
}  // namespace

static Voice* Find(long number) {
    if (!device || number == 0) return nullptr;
    for (Voice& voice : voices)
        if (voice.number == number) return &voice;
    return nullptr;
}

static void Apply(Voice& voice, const Tone& tone) {
    voice.tone = tone;
    alSourcef(voice.source, AL_GAIN, std::clamp(tone.volume, 0.f, 1.f));
    alSourcef(voice.source, AL_PITCH, std::max(tone.pitch, 0.01f));
    alSourcei(voice.source, AL_LOOPING, tone.loop);
    // One-channel clips stand on a half circle around the listener; of others both channels are turned.
    float pan = std::clamp(tone.pan, -1.f, 1.f);
    alSource3f(voice.source, AL_POSITION, pan, 0, -std::sqrt(1 - pan * pan));
    constexpr float SIDE = std::numbers::pi_v<float> / 6;
    float angles[] = {SIDE - 2 * SIDE * pan, -SIDE - 2 * SIDE * pan};
    alSourcefv(voice.source, AL_STEREO_ANGLES, angles);
}

// Without a sound card the drivers fill the terminal with errors; the game says it in one line.
static ALCdevice* OpenDeviceQuietly() {
    const int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    ALCdevice* opened = alcOpenDevice(nullptr);
    dup2(terminal, STDERR_FILENO);
    close(nowhere);
    close(terminal);
    return opened;
}

bool Voices::Open() {
    if (device) return true;
    device = OpenDeviceQuietly();
    if (!device) return false;
    // Many loud blows at once must not clip, and headphones get the mix as it is, not bent for a head.
    const ALCint WANTED[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, ALC_HRTF_SOFT, ALC_FALSE, 0};
    alcMakeContextCurrent(alcCreateContext(device, WANTED));
    alDistanceModel(AL_NONE);
    for (Voice& voice : voices) {
        voice = {};
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
    }
    return true;
}

void Voices::Close() {
    if (!device) return;
    for (Voice& voice : voices) alDeleteSources(1, &voice.source);
    ALCcontext* context = alcGetCurrentContext();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
    device = nullptr;
}

void Voices::Suspend(bool suspend) {
    if (!device) return;
    const char* name = suspend ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (auto call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, name))) call(device);
}

static ALint StateOf(const Voice& voice) {
    ALint state = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    return state;
}

static Voice& FreeVoice() {
    for (Voice& voice : voices)
        if (voice.number == 0 && StateOf(voice) != AL_PLAYING) return voice;
    Voice& leastMissed = *std::ranges::min_element(voices, {}, [](const Voice& voice) {
        return std::tuple(voice.tone.loop, voice.number, voice.tone.volume);
    });
    alSourceStop(leastMissed.source);
    return leastMissed;
}

long Voices::Start(SoundClip& clip, const Tone& tone) {
    if (!device) return 0;
    Voice& voice = FreeVoice();
    alSourcei(voice.source, AL_BUFFER, ALint(clip.Buffer()));
    Apply(voice, tone);
    alSourcePlay(voice.source);
    voice.number = ++lastNumber;
    return voice.number;
}

void Voices::Change(long number, const Tone& tone) {
    Voice* voice = Find(number);
    if (voice && voice->tone != tone) Apply(*voice, tone);
}

void Voices::Pause(long number) {
    if (Voice* voice = Find(number)) alSourcePause(voice->source);
}
void Voices::Resume(long number) {
    if (Voice* voice = Find(number)) alSourcePlay(voice->source);
}

// The card's own stop cuts the wave where it is, which clicks; to a new volume it glides.
static void FallSilent(Voice& voice) {
    if (StateOf(voice) == AL_PAUSED) alSourceStop(voice.source);
    Apply(voice, {.volume = 0});
    voice.number = 0;
}

void Voices::Stop(long number) {
    if (Voice* voice = Find(number)) FallSilent(*voice);
}

void Voices::LetEnd(long number) {
    if (Voice* voice = Find(number)) voice->number = 0;
}

void Voices::StopLetGo() {
    if (!device) return;
    for (Voice& voice : voices)
        if (voice.number == 0) FallSilent(voice);
}

unsigned Voices::MakeBuffer(int rate, int channels, std::span<const short> samples) {
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 ALsizei(samples.size_bytes()), rate);
    return buffer;
}

void Voices::DeleteBuffer(unsigned buffer) {
    if (!device) return;
    for (Voice& voice : voices) {
        ALint used = 0;
        alGetSourcei(voice.source, AL_BUFFER, &used);
        if (unsigned(used) != buffer) continue;
        alSourceStop(voice.source);
        alSourcei(voice.source, AL_BUFFER, 0);
    }
    alDeleteBuffers(1, &buffer);
}
