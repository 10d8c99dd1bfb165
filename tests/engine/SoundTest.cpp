/*
 * Tests sound on two levels: what the engine believes is playing, and what the voices of OpenAL
 * really do, asked through its own functions. Pass moves the engine's clock by hand, while an open
 * card runs on real time. Tests that look at voices choose a driver that plays into nothing before
 * they open the sound, and close it at the end. Three library functions are replaced here, so that
 * flags can unplug a card, freeze its clock or hide it. Flags, clock and world outlive a test, so
 * what it changes must be put back.
 */
#include <al.h>
#include <alc.h>
#include <alext.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <numbers>
#include <thread>

#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Voices.h"

static bool isUnplugged = false;  // the card that is asked next
// Being defined in the program, this is called in place of the library's function, which RTLD_NEXT
// still finds. The flag is used up by the first question about the connection; other questions
// leave it alone, since the comparison comes first.
void alcGetIntegerv(ALCdevice* device, ALCenum what, ALCsizei size, ALCint* values) {
    static const auto ask = reinterpret_cast<LPALCGETINTEGERV>(dlsym(RTLD_NEXT, "alcGetIntegerv"));
    ask(device, what, size, values);
    if (what == ALC_CONNECTED && std::exchange(isUnplugged, false)) *values = ALC_FALSE;
}

static bool isServerGone = false;  // and the card says nothing
// While the flag is set, whoever looks up the card's clock gets one that shows the same time at
// each call. Other names go on to the library.
ALCvoid* alcGetProcAddress(ALCdevice* device, const ALCchar* name) {
    static const auto ask = reinterpret_cast<LPALCGETPROCADDRESS>(dlsym(RTLD_NEXT, "alcGetProcAddress"));
    constexpr auto stopped = [](ALCdevice*, ALCenum, ALCsizei, ALCint64SOFT* time) noexcept { *time = 5e9; };
    if (!isServerGone || std::string(name) != "alcGetInteger64vSOFT") return ask(device, name);
    return reinterpret_cast<ALCvoid*>(static_cast<LPALCGETINTEGER64VSOFT>(stopped));
}

static bool hasCard = true;
// Null is also what the library returns when there is no card to open.
ALCdevice* alcOpenDevice(const ALCchar* name) {
    static const auto open = reinterpret_cast<LPALCOPENDEVICE>(dlsym(RTLD_NEXT, "alcOpenDevice"));
    return hasCard ? open(name) : nullptr;
}

class SoundTest : public testing::Test {
protected:
    // The world owns the source and the fixture only refers to it, so it is gone after
    // World::Clear.
    SoundTest() : source(World::Create("source").Add<SoundSource>()) { source.clip = Silence(1); }
    ~SoundTest() override { World::Clear(true); }

    // At 1000 samples a second, 0.25 s is 250 samples. Each call makes a new clip, which matters
    // where the same clip may begin only once in a frame.
    static std::shared_ptr<SoundClip> Silence(float seconds) {
        return std::make_shared<SoundClip>(1000, 1, std::vector<short>(size_t(1000 * seconds)));
    }
    // Steps of an eighth of a second are exact in binary, so the tests can compare times for
    // equality. 0.875 s makes 7 steps. Only clock and sound move here; the rest of a frame does
    // not run.
    static void Pass(float seconds) {
        for (int frame = 0; frame < int(seconds * 8 + 0.5f); ++frame) {
            Clock::Advance(0.125f);
            Sound::Update();
        }
    }
    SoundSource& source;
};

TEST_F(SoundTest, AClipPlaysForItsLengthOnTheRealClock) {
    Clock::SetScale(0);  // a stage that stands still still has music
    source.Play();
    Pass(0.875f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Time(), 0.875f);
    Pass(0.125f);
    EXPECT_FALSE(source.IsPlaying());
    Clock::SetScale(1);

    // At half the pitch the clip of 1 s takes 2 s: it still plays after 15 steps and ends with the
    // 16th.
    source.pitch = 0.5f;
    source.Play();
    Pass(1.875f);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.125f);
    EXPECT_FALSE(source.IsPlaying());

    source.pitch = 1, source.loop = true;
    source.Play();
    // Three whole rounds and a quarter of the fourth.
    Pass(3.25f);
    EXPECT_EQ(source.Time(), 0.25f);
    // The round that has begun is played to its end, which the next second covers.
    source.loop = false;
    Pass(1);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, AFileIsAsLongAsItsSamplesTake) {
    constexpr uint32_t RATE = 8000, SECONDS = 2;
    // An array and not a literal, because mkstemp writes the final name into it. The descriptor is
    // closed at once, as the file is written through a stream.
    char name[] = "/tmp/soundXXXXXX";
    close(mkstemp(name));
    for (const uint16_t channels : {uint16_t(1), uint16_t(2)}) {
        const auto frame = uint16_t(2 * channels);  // bytes
        const uint32_t bytes = RATE * SECONDS * frame;
        std::ofstream out(name, std::ios::binary);
        // Writes each number as wide as its type, so the casts below decide the layout of the
        // header. A plain int would take four bytes where two belong.
        const auto write = [&](auto... numbers) {
            (out.write(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
        };
        out << "RIFF";
        // The size in a RIFF header leaves out its own first 8 bytes: 36 of the 44 header bytes
        // remain, plus the samples. One channel makes 32000 bytes and two make 64000, yet both
        // last 2 s.
        write(uint32_t(36 + bytes));
        out << "WAVEfmt ";
        write(uint32_t(16), uint16_t(1), channels, RATE, RATE * frame, frame, uint16_t(16));
        out << "data";
        write(bytes);
        // The stream is still open when the clip reads the file, so it has to be flushed.
        out << std::string(bytes, 0) << std::flush;
        EXPECT_EQ(SoundClip(name).Length(), SECONDS);
    }
    std::filesystem::remove(name);
}

TEST_F(SoundTest, ResumeWakesOnlyWhatWasPaused) {
    source.Resume();
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    Pass(0.5f);
    source.Pause();
    // Time spent paused does not count: the clip goes on at 0.5 s and needs only the other half.
    Pass(5);
    EXPECT_FALSE(source.IsPlaying());
    source.Resume();
    EXPECT_EQ(source.Time(), 0.5f);
    Pass(0.5f);
    source.Resume();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, OthersSoundOnceBesideTheClip) {
    // The clip ends after 1 s, but the source counts as playing until the longer sound beside it
    // ends after 2 s.
    source.Play();
    source.PlayOnce(Silence(2));
    Pass(1.5f);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.5f);
    EXPECT_FALSE(source.IsPlaying());
    source.PlayOnce(nullptr);
    EXPECT_FALSE(source.IsPlaying());
    source.loop = true;
    source.PlayOnce(Silence(1));
    Pass(1);
    EXPECT_FALSE(source.IsPlaying()) << "once, whatever the clip does";
    source.loop = false;
    source.PlayOnce(Silence(2));
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    source.Host().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    // Waking the object starts the clip only if playAtStart is set; what played before it slept
    // does not come back. Each turn puts it to sleep again, so that the next one really wakes it.
    for (const bool playsAtStart : {false, true}) {
        source.playAtStart = playsAtStart;
        source.Host().SetActive(true);
        EXPECT_EQ(source.IsPlaying(), playsAtStart);
        source.Host().SetActive(false);
    }
}

TEST_F(SoundTest, TheSameSoundBeginsOnceInAFrameButLoopsAllDo) {
    // No time passes in this test, so all calls fall into one frame. The second source shares the
    // clip and stays silent, unless it loops.
    auto& other = World::Create("other").Add<SoundSource>();
    other.clip = source.clip;
    source.Play();
    other.Play();
    EXPECT_FALSE(other.IsPlaying());
    source.Play();
    EXPECT_TRUE(source.IsPlaying()) << "it begins anew";
    other.loop = true;
    other.Play();
    EXPECT_TRUE(other.IsPlaying());
}

// Of a card that plays into nothing.
static int AudibleVoices() {
    int audible = 0;
    // Relies on the library numbering its sources from 1 without gaps; the first unknown number
    // ends the count. A voice that runs at volume 0 is not counted.
    for (ALuint source = 1; alIsSource(source); ++source) {
        ALint state = 0;
        ALfloat volume = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        alGetSourcef(source, AL_GAIN, &volume);
        audible += state == AL_PLAYING && volume > 0;
    }
    return audible;
}

TEST_F(SoundTest, WhatPlaysOnceRingsOutUntilTheSceneEnds) {
    // Must be set before the sound is opened, since the library reads it when it starts.
    setenv("ALSOFT_DRIVERS", "null", true);
    RegisterSound();
    Sound::Open();
    const auto minute = Silence(60);
    auto& other = World::Create("engine").Add<SoundSource>();
    other.loop = true;
    auto& paused = World::Create("horn").Add<SoundSource>();
    for (SoundSource* each : {&source, &other, &paused}) {
        each->clip = Silence(60);
        each->Play();
    }
    source.PlayOnce(minute);
    // With these there are six sounds: two of source, one of the engine and three of the horn.
    // Pausing the horn leaves three.
    for (int i = 0; i < 2; ++i) paused.PlayOnce(Silence(60));
    Pass(0.125f);
    paused.Pause();
    EXPECT_EQ(AudibleVoices(), 3);
    paused.Resume();
    EXPECT_EQ(AudibleVoices(), 6);
    paused.Pause();
    // The two sounds of source ring out, as neither loops. The looping engine falls silent, and so
    // does the paused horn.
    for (SoundSource* each : {&source, &other, &paused}) each->Host().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(AudibleVoices(), 2);
    auto& next = World::Create("next").Add<SoundSource>();
    next.clip = Silence(60);
    next.Play();
    EXPECT_EQ(AudibleVoices(), 3) << "it takes nobody's voice";
    // A new clip on the same source replaces its old one, which does not ring out beside it, so
    // the count stays at three.
    next.clip = Silence(60);
    next.Play();
    EXPECT_EQ(AudibleVoices(), 3) << "one tune in place of the other";
    next.Stop();
    // Ends also the two sounds that outlived their objects.
    Scenes::UNLOADED("its scene");
    EXPECT_EQ(AudibleVoices(), 0);
    Sound::Close();
}

TEST_F(SoundTest, ASoundIsAsLoudHighAndFarAsideAsItsSourceAndWhatPlaysBesideItGoesAlong) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    // Voices are numbered in the order in which they start: the clip first, then the sound beside
    // it.
    enum : ALuint { CLIP = 1, BESIDE };
    const auto tone = [](ALuint voice) {
        ALfloat volume = 0, pitch = 0, right = 0, up = 0, back = 0;
        alGetSourcef(voice, AL_GAIN, &volume);
        alGetSourcef(voice, AL_PITCH, &pitch);
        alGetSource3f(voice, AL_POSITION, &right, &up, &back);
        return std::array{volume, pitch, right};
    };
    World::Create("camera").Add<Camera>().SetPosition({300, 0});
    source.clip = Silence(60);
    source.volume = 0.5f, source.pitch = 2, source.pan = -1;
    source.Play();
    source.PlayOnce(Silence(60), /*scale=*/0.5f, /*ownPitch=*/0.25f);
    EXPECT_EQ(tone(CLIP), (std::array{0.5f, 2.f, -1.f}));
    // The volume is 0.5 * 0.5 = 0.25 and the pitch is 2 * 0.25 = 0.5. After the source goes to 1
    // and 1 below, the same sound has 0.5 and 0.25, so its own factors are kept apart from those
    // of the source.
    EXPECT_EQ(tone(BESIDE), (std::array{0.25f, 0.5f, -1.f}));
    source.volume = 1, source.pitch = 1, source.pan = 0;
    source.fromItsPlace = true;
    // The camera stands at 300, so the sound comes from 100 to the right of it.
    source.SetPosition({400, 0});
    Pass(0.125f);
    EXPECT_GT(tone(CLIP)[2], 0) << "it is to the right";
    EXPECT_LT(tone(CLIP)[2], 0.3f) << "and heard on both sides";
    EXPECT_EQ(tone(BESIDE)[0], 0.5f);
    EXPECT_EQ(tone(BESIDE)[1], 0.25f);
    source.volume = 0.25f;
    Loop::Frame(0.1f);
    EXPECT_EQ(tone(CLIP)[0], 0.25f) << "a change is heard in the same frame";
    Sound::Close();
}

TEST_F(SoundTest, ATuneHasItsTwoChannelsAndBothGoAside) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    ALuint voice = 0;
    for (const float side : {-0.5f, 0.5f}) {
        auto& tune = World::Create("tune").Add<SoundSource>();
        // 60000 samples in two channels are 30000 for each, which is 30 s.
        tune.clip = std::make_shared<SoundClip>(1000, 2, std::vector<short>(60'000));
        EXPECT_EQ(tune.clip->Length(), 30);
        tune.pan = side;
        tune.Play();
        ALint buffer = 0, channels = 0;
        // The first tune goes on playing, so the second one gets voice 2.
        alGetSourcei(++voice, AL_BUFFER, &buffer);
        alGetBufferi(ALuint(buffer), AL_CHANNELS, &channels);
        EXPECT_EQ(channels, 2);
        ALfloat angles[2]{};  // above 0 is to the left
        alGetSourcefv(voice, AL_STEREO_ANGLES, angles);
        // Angles grow to the left while pan grows to the right, hence the minus. A pan of -0.5
        // must give a positive sum.
        EXPECT_GT((angles[0] + angles[1]) * -side, 0);
        EXPECT_NEAR(angles[0] - angles[1], std::numbers::pi / 3, 1e-3) << "as far apart as ever";
    }
    Sound::Close();
}

TEST_F(SoundTest, WhatPlaysGoesOnWithTheNextCardWhereItWas) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    const int first = Voices::Card();
    auto& paused = World::Create("horn").Add<SoundSource>();
    paused.clip = source.clip = Silence(60);
    source.loop = paused.loop = true;
    source.Play();
    paused.Play();
    Pass(2);
    paused.Pause();
    source.pitch = 0.01f;  // or it would be elsewhere when it is asked
    isUnplugged = true;
    // Cards are counted up, so the next number means that another one was opened. Until then the
    // source must go on as if nothing had happened.
    while (Voices::Card() != first + 1) {
        EXPECT_TRUE(source.IsPlaying());
        Pass(0.125f);
        std::this_thread::yield();
    }
    // Only source sounds on the new card; the paused horn gets its voice there when it resumes.
    EXPECT_EQ(AudibleVoices(), 1);
    ALfloat offset = 0;
    alGetSourcef(1, AL_SEC_OFFSET, &offset);
    EXPECT_NEAR(offset, source.Time(), 0.5f);
    paused.Resume();
    Pass(0.125f);
    EXPECT_EQ(AudibleVoices(), 2);
    Sound::Close();
}

TEST_F(SoundTest, WhileTheGameIsMinimisedAllSoundStandsStill) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    source.clip = Silence(60);
    source.Play();
    // The card plays in real time, so this polls for up to 200 ms and returns as soon as the
    // position has grown.
    const auto moves = [] {
        ALfloat before = 0, now = 0;
        alGetSourcef(1, AL_SEC_OFFSET, &before);
        for (int i = 0; i < 100 && now <= before; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            alGetSourcef(1, AL_SEC_OFFSET, &now);
        }
        return now > before;
    };
    EXPECT_TRUE(moves());
    for (const bool suspend : {true, false}) {
        Voices::Suspend(suspend);
        EXPECT_EQ(moves(), !suspend);
    }
    Sound::Close();
}

TEST_F(SoundTest, ACardWhoseClockStandsStillIsLost) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    const int first = Voices::Card();
    isServerGone = true;
    // One second of a standing clock is forgiven, one and a half are not. Card 0 means that there
    // is none.
    Pass(1);
    EXPECT_EQ(Voices::Card(), first);
    Pass(0.5f);
    EXPECT_EQ(Voices::Card(), 0);
    isServerGone = false;
    Sound::Close();
}

TEST_F(SoundTest, ACardThatIsPluggedInLaterIsFoundAndPlaysWhatPlays) {
    setenv("ALSOFT_DRIVERS", "null", true);
    hasCard = false;
    Sound::Open();
    source.clip = Silence(60);
    source.loop = true;
    source.Play();
    // Without a card the source still counts as playing, which is why it can be given a voice once
    // one is found.
    Pass(5);
    EXPECT_EQ(Voices::Card(), 0);
    hasCard = true;
    while (Voices::Card() == 0) {
        Pass(0.125f);
        std::this_thread::yield();
    }
    EXPECT_EQ(AudibleVoices(), 1);
    Sound::Close();
}

TEST_F(SoundTest, AMissingSoundIsAMistakeOfItsScene) {
    RegisterSound();
    Content::AddTemplate("Horn", R"({"components": {"SoundSource": {"clip": "no_such_horn"}}})");
    // Adding the template raises nothing; the missing clip is noticed when it is spawned.
    EXPECT_THROW(World::Spawn("Horn"), ContentError);
}

TEST_F(SoundTest, MoreSoundsThanVoicesDoNoHarm) {
    setenv("ALSOFT_DRIVERS", "null", true);
    Sound::Open();
    SoundSource& music = World::Create("music").Add<SoundSource>();
    music.clip = Silence(60);
    music.loop = true;
    music.Play();
    // Twenty clips with five sounds beside each make 120, on top of the music that began first and
    // so has voice 1.
    for (int i = 0; i < 20; ++i) {
        SoundSource& other = World::Create("other").Add<SoundSource>();
        other.clip = Silence(1);
        other.loop = i % 2;
        other.Play();
        for (int k = 0; k < 5; ++k) other.PlayOnce(Silence(0.25f));
    }
    Pass(0.5f);
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
    // The change must arrive at voice 1, which proves that it still belongs to the music.
    music.pitch = 0.5f;
    Pass(0.125f);
    ALfloat pitch = 0;
    alGetSourcef(/*the first voice*/ 1, AL_PITCH, &pitch);
    EXPECT_EQ(pitch, 0.5f) << "the music has kept its voice";
    ALint loops = 0;
    alGetSourcei(1, AL_LOOPING, &loops);
    EXPECT_TRUE(loops);
    // Here the sources go while the sound is still open. The fixture clears again afterwards and
    // finds an empty world.
    World::Clear(true);
    Sound::Close();
}
