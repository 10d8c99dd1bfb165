#include "engine/sound/Voices.h"

#include <alc.h>
#include <alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <numbers>

#include "engine/loop/Clock.h"
#include "engine/sound/SoundClip.h"

namespace {
struct Voice {
    ALuint source = 0;
    long number = 0;  // 0: nobody holds it
    Tone tone;
    std::weak_ptr<SoundClip> clip;
};
struct Search {
    ALCcontext* found = nullptr;
    std::vector<std::shared_ptr<SoundClip>> clips;
};
std::array<Voice, 32> voices;
ALCcontext* context = nullptr;         // none without a card
long lastNumber = 0, firstNumber = 0;  // the first on the present card

bool isOpen = false;
int cards = 0;
std::future<Search> search;  // for another card
double nextLook = 0;
ALCint64SOFT clockThen = 0;  // the card's, at the last look
int looksWithoutTime = 0;
}  // namespace

static Voice* Find(long number) {
    if (!context || number == 0) return nullptr;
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

// ---- The card

// Without a sound card the drivers fill the terminal with errors; the game says it in one line.
static ALCcontext* OpenQuietly() {
    const int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    ALCdevice* device = alcOpenDevice(nullptr);
    // Many loud blows at once must not clip, and headphones get the mix as it is, not bent for a head.
    const ALCint WANTED[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, ALC_HRTF_SOFT, ALC_FALSE, 0};
    ALCcontext* opened = device ? alcCreateContext(device, WANTED) : nullptr;
    if (device && !opened) alcCloseDevice(device);
    dup2(terminal, STDERR_FILENO);
    close(nowhere);
    close(terminal);
    return opened;
}

static void CloseCard(ALCcontext* opened) {
    if (!opened) return;
    ALCdevice* device = alcGetContextsDevice(opened);
    alcDestroyContext(opened);
    alcCloseDevice(device);
}

// Read by the library when it first opens a card. The player's own files come before ours.
static void AddSettings() {
    const char* folders = std::getenv("XDG_CONFIG_DIRS");
    const std::string before = folders && *folders ? folders : "/etc/xdg";
    const std::string ours = std::filesystem::absolute("engine/sound");
    setenv("XDG_CONFIG_DIRS", (before + ":" + ours).c_str(), /*overwrite=*/true);
    setenv("ALSOFT_LOGLEVEL", "0", /*overwrite=*/false);
    // Newer ones would stay on the output that was the desktop's when they began.
    setenv("PIPEWIRE_PROPS", "{ target.object = -1 }", /*overwrite=*/false);
}

static void Take(ALCcontext* opened) {
    context = opened;
    if (!context) return;
    ++cards;
    clockThen = 0;
    firstNumber = lastNumber + 1;
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);
    for (Voice& voice : voices) {
        voice = {};
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
    }
}

static ALCcontext* Leave() {
    alcMakeContextCurrent(nullptr);
    return std::exchange(context, nullptr);
}

// A sound server may end without a word. But a card that has yet to begin may be waiting for somebody.
static bool HasStopped(ALCdevice* device) {
    constexpr ALCint64SOFT BEGINNING = 1'000'000'000;  // nanoseconds
    ALCint64SOFT now = 0;
    if (auto call =
            reinterpret_cast<LPALCGETINTEGER64VSOFT>(alcGetProcAddress(device, "alcGetInteger64vSOFT")))
        call(device, ALC_DEVICE_CLOCK_SOFT, 1, &now);
    looksWithoutTime = now > BEGINNING && now == clockThen ? looksWithoutTime + 1 : 0;
    clockThen = now;
    return looksWithoutTime > 1;
}

static bool IsConnected() {
    ALCdevice* device = alcGetContextsDevice(context);
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
    return connected && !HasStopped(device);
}

// Beside the game, for it takes its time. The next card needs all that is playing once more.
static void SearchAnother() {
    Search begun;
    for (Voice& voice : voices) {
        if (auto clip = voice.clip.lock(); clip && voice.number != 0) begun.clips.push_back(clip);
        voice = {};
    }
    search = std::async(std::launch::async, [lost = Leave(), begun = std::move(begun)]() mutable {
        CloseCard(lost);
        begun.found = OpenQuietly();
        for (const auto& clip : begun.clips) clip->ReadForNewCard();
        return std::move(begun);
    });
}

bool Voices::Open() {
    if (context) return true;
    AddSettings();
    Take(OpenQuietly());
    isOpen = true;
    return context;
}

void Voices::Close() {
    if (search.valid()) context = search.get().found;
    CloseCard(Leave());
    isOpen = false;
}

void Voices::Update() {
    constexpr double BETWEEN_LOOKS = 0.5, BETWEEN_SEARCHES = 2;  // seconds
    const double now = Clock::RealTime();
    if (search.valid()) {
        if (search.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        Take(search.get().found);
        nextLook = now + (context ? BETWEEN_LOOKS : BETWEEN_SEARCHES);
    } else if (isOpen && now >= nextLook) {
        nextLook = now + BETWEEN_LOOKS;
        if (!context || !IsConnected()) SearchAnother();
    }
}

int Voices::Card() { return context ? cards : 0; }

void Voices::Suspend(bool suspend) {
    if (!context) return;
    ALCdevice* device = alcGetContextsDevice(context);
    const char* name = suspend ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (auto call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, name))) call(device);
}

// ---- Voices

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

long Voices::Start(const std::shared_ptr<SoundClip>& clip, const Tone& tone, float from) {
    if (!context) return 0;
    Voice& voice = FreeVoice();
    voice.clip = clip;
    alSourcei(voice.source, AL_BUFFER, ALint(clip->Buffer()));
    alSourcef(voice.source, AL_SEC_OFFSET, from);
    Apply(voice, tone);
    alSourcePlay(voice.source);
    voice.number = ++lastNumber;
    return voice.number;
}

bool Voices::IsOfLostCard(long number) { return context && number < firstNumber; }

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
    if (!context) return;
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
    if (!context) return;
    for (Voice& voice : voices) {
        ALint used = 0;
        alGetSourcei(voice.source, AL_BUFFER, &used);
        if (unsigned(used) != buffer) continue;
        alSourceStop(voice.source);
        alSourcei(voice.source, AL_BUFFER, 0);
    }
    alDeleteBuffers(1, &buffer);
}
