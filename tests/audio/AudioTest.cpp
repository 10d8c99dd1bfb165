/*
 * Tests the game's sound with the real content and a clock moved by hand: a test places objects in
 * the World, gives an order, lets frames go by with Pass and then looks at volumes, clips and
 * whether a source plays. The first half deals with music, its fades and pauses, followed by
 * effects, menus and storms; the rest checks that the sound banks find the right clips and limit
 * repeats. All tests share the types and content from one Game::Start, while the fixture clears
 * the World after each.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>
#include <sstream>

#include "audio/AudioPlayer.h"
#include "audio/AudioPlayerMenus.h"
#include "audio/AudioSFX.h"
#include "audio/AudioThunderSFX.h"
#include "audio/BossAudioBanks.h"
#include "audio/ItemAudioBank.h"
#include "audio/MasterAudioBank.h"
#include "audio/Variation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "start/Game.h"

// A new fixture is made for each test, but Start runs once for the whole suite. The pause flag is
// static and would reach into the next test, and kept objects such as the menus' music would
// survive a plain clearing, so the destructor deals with both.
class AudioTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Game::Start(); }
    ~AudioTest() override {
        StageController::IsGamePaused = false;
        World::Clear(true);
    }
    // A silent clip of 1000 samples a second on one channel: Clip(2) has 2000. Each call makes a
    // new clip, so tests can tell tunes apart by their pointers.
    static std::shared_ptr<SoundClip> Clip(int seconds) {
        return std::make_shared<SoundClip>(1000, 1, std::vector<short>(size_t(seconds) * 1000));
    }
    static SaveData::Preferences& Preferences() {
        return PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences();
    }
    static void Pass(float seconds) {
        // Rounds to whole frames: 0.02 seconds are 1.2 frames and become 1, and 0.5 are 30. Waits
        // below half a frame would do nothing.
        for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) Loop::Frame(1 / 60.f);
    }
    // Strictly between silence and full, so it fails both before a fade has begun and after it has
    // ended.
    static auto IsFading(float full) { return testing::AllOf(testing::Gt(0), testing::Lt(full)); }
    static AudioPlayer& MakePlayer(float volume = 1) {
        SceneObject& object = World::Create("music");
        // Volume and source are set before the player is added, so that it finds them when it
        // starts. One frame goes by before the music begins, and a clip of 60 seconds won't end by
        // itself during a test.
        object.Add<SoundSource>().volume = volume;
        auto player = std::make_unique<AudioPlayer>();
        player->bgm = object.Get<SoundSource>();
        AudioPlayer& added = static_cast<AudioPlayer&>(object.Add(std::move(player)));
        Pass(0.02f);
        added.PlayBGM(Clip(60));
        return added;
    }
};

TEST_F(AudioTest, MusicFadesOutAndStops) {
    AudioPlayer& player = MakePlayer();
    // Read, not taken as 1, because it also depends on the music slider in the preferences.
    float full = player.bgm->volume;
    player.StopBGM(1);
    // Half of the one-second fade; the second wait brings it to 1.1 seconds, safely past the end.
    Pass(0.5f);
    EXPECT_THAT(player.bgm->volume, IsFading(full));
    EXPECT_TRUE(player.IsPlayingBGM());
    Pass(0.6f);
    EXPECT_FALSE(player.IsPlayingBGM());
    EXPECT_EQ(player.bgm->volume, 0);
}

TEST_F(AudioTest, WhoHasSilencedTheMusicDoesNotHearItBegin) {
    Preferences().SetVolumeBGM(0);
    const SceneObject& music = World::Spawn("Stage/Music");
    // No frame has passed since the spawn, so the volume must be right from the start and not be
    // corrected a moment later.
    EXPECT_TRUE(music.Get<SoundSource>()->IsPlaying());
    EXPECT_EQ(music.Get<SoundSource>()->volume, 0);
}

TEST_F(AudioTest, MusicAndEffectsEachFollowTheirOwnSlider) {
    Preferences().SetVolumeBGM(0.7f);
    // The second round turns effects off while the music stays at 0.7, which would show if the two
    // sliders were mixed up.
    for (const float effects : {0.2f, 0.f}) {
        Preferences().SetVolumeSFX(effects);
        EXPECT_FLOAT_EQ(World::Spawn("Stage/Music").Get<SoundSource>()->volume, 0.7f);
        EXPECT_FLOAT_EQ(World::Spawn("Stage/Ambience").Get<SoundSource>()->volume, effects);
        // The source's own volume counts as a share of the slider: 0.5 * 0.7 = 0.35.
        EXPECT_FLOAT_EQ(MakePlayer(0.5f).bgm->volume, 0.35f) << "a soft tune";

        SceneObject& menus = World::Spawn("Menus/MenuAudio");
        AudioPlayerMenus::Instance->PlayBGM(Clip(30), true);
        MenuSound::Move();
        EXPECT_FLOAT_EQ(AudioPlayerMenus::Instance->BGMVolume(), 0.7f);
        EXPECT_FLOAT_EQ(AudioPlayerMenus::Instance->SFXVolume(), effects);
        // Frees the place of the single menu player for the next round.
        World::Destroy(menus);

        const AudioBank::Clip blow = Clip(1);
        World::Create("banks").Add<MasterAudioBank>().PlayAudio(blow);
        // A clip that was not heard has a negative heardIn; with the slider at 0 the blow must
        // leave it so.
        EXPECT_EQ(blow->heardIn >= 0, effects > 0);
        Pass(0.02f);
    }
}

TEST_F(AudioTest, TheNewestFadeCounts) {
    AudioPlayer& player = MakePlayer();
    float full = player.bgm->volume;
    player.PauseBGM(true, 1);
    Pass(0.5f);
    // The pause is half faded when it is taken back. If its fade lived on, the music would stop
    // during the next 1.2 seconds.
    player.PauseBGM(false, 1);  // taken back before the pause came
    Pass(1.2f);
    EXPECT_TRUE(player.IsPlayingBGM());
    EXPECT_EQ(player.bgm->volume, full);
    // Checked without a frame between: resuming music that already plays must not start a new fade
    // from silence.
    player.PauseBGM(false, 0.5f);
    EXPECT_EQ(player.bgm->volume, full) << "it plays already";
    player.StopBGM(1);
    Pass(1.2f);
    EXPECT_FALSE(player.IsPlayingBGM());
}

TEST_F(AudioTest, NothingIsLeftOfAnEarlierOrder) {
    const auto next = Clip(30);
    // Seven orders, each followed by each, give 49 pairs. The second comes after 0.2 seconds,
    // halfway through a fade of 0.4, so anything the first still had in hand would show up later.
    const std::pair<const char*, std::function<void(AudioPlayer&)>> orders[] = {
        {"cut", [&](AudioPlayer& player) { player.CutToBGM(next, true); }},
        {"change", [&](AudioPlayer& player) { player.ChangeBGM(next, 0.4f); }},
        {"silence", [&](AudioPlayer& player) { player.ChangeBGM(nullptr, 0.4f); }},
        {"stop", [&](AudioPlayer& player) { player.StopBGM(0.4f); }},
        {"stop at once", [&](AudioPlayer& player) { player.StopBGM(0); }},
        {"pause", [&](AudioPlayer& player) { player.PauseBGM(true, 0.4f); }},
        {"pause at once", [&](AudioPlayer& player) { player.PauseBGM(true, 0); }}};
    for (const auto& [first, order] : orders)
        for (const auto& [last, newer] : orders) {
            SCOPED_TRACE(std::string(first) + ", then " + last);
            AudioPlayer& player = MakePlayer();
            order(player);
            Pass(0.2f);
            newer(player);
            Pass(1.5f);
            // Goes by the first letter: only "cut" and "change" leave music playing. A renamed or
            // added order has to keep to this.
            const bool plays = last[0] == 'c';
            EXPECT_EQ(player.IsPlayingBGM(), plays);
            if (!plays) continue;
            EXPECT_EQ(player.bgm->clip, next);
            // The volume must be back at its full height, though the earlier order may have been
            // halfway through lowering it.
            EXPECT_EQ(player.bgm->volume, player.maxVolume);
        }
}

TEST_F(AudioTest, WhatIsPausedAtOnceGoesOnAndWhatIsStoppedBeginsAnewOnlyWhenAsked) {
    AudioPlayer& player = MakePlayer();
    Pass(1);
    player.PauseBGM(true, 0);
    EXPECT_FALSE(player.IsPlayingBGM());
    Pass(1);
    player.PauseBGM(false, 0);
    EXPECT_TRUE(player.IsPlayingBGM());
    // One second was played before the pause and the second spent paused doesn't count, so the
    // tune stands near 1 and not near 2 or 0.
    EXPECT_NEAR(player.bgm->Time(), 1, 0.1f);
    for (const float fade : {0.f, 0.5f}) {
        player.StopBGM(fade);
        // Pausing and resuming must not bring back music that was stopped, neither at once nor, in
        // the second round, while its fade still runs.
        for (const bool isPaused : {true, false}) player.PauseBGM(isPaused, 0);
        Pass(0.6f);
        EXPECT_FALSE(player.IsPlayingBGM());
        // A new order to play is what starts it again, and it sets up the next round.
        player.PlayBGM(Clip(60));
    }
}

TEST_F(AudioTest, AFadeReachesItsEndWhateverHappensToTheVolume) {
    AudioPlayer& player = MakePlayer();
    player.PauseBGM(true, 1);
    Pass(0.3f);
    // Raised in the middle of the fade. An end that waited for the volume to fall to a certain
    // value could be missed; after 1.3 seconds in all, the pause must have come.
    player.ChangeVolumeBGM(0.9f);
    Pass(1);
    EXPECT_FALSE(player.IsPlayingBGM());
}

TEST_F(AudioTest, APauseLosesNeitherTheNewTuneNorTheVolume) {
    // The short pause is lifted while its own fade of one second still runs, the long one after it
    // has come fully.
    for (float pauseLasts : {0.1f, 2.f}) {
        AudioPlayer& player = MakePlayer();
        auto next = Clip(30);
        player.ChangeBGM(next, 1);
        // The change is still under way here, so the new tune has not come in yet; the pause must
        // not make the player forget it.
        Pass(0.3f);
        player.PauseBGM(true, 1);
        Pass(pauseLasts);
        // Resumed without a fade, so the new tune has to be there at full volume a moment later.
        player.PauseBGM(false, 0);
        Pass(0.1f);
        EXPECT_EQ(player.bgm->clip, next);
        EXPECT_TRUE(player.bgm->IsPlaying());
        EXPECT_EQ(player.bgm->volume, player.maxVolume);
    }
}

TEST_F(AudioTest, AHolderLeavesTheMusicAsTheScriptsWantIt) {
    AudioPlayer& player = MakePlayer();
    {
        // Stands for whoever asks for the pause. The block ends its life without the pause being
        // taken back.
        Object super;
        player.PauseBGM(true, 0.2f, super);
        Pass(0.3f);
        EXPECT_FALSE(player.bgm->IsPlaying());
    }
    Pass(0.3f);
    EXPECT_TRUE(player.bgm->IsPlaying()) << "the hold has ended with its holder";
    EXPECT_EQ(player.bgm->volume, player.maxVolume);

    Object super;
    player.PauseBGM(true, 1, super);
    Pass(0.5f);
    EXPECT_THAT(player.bgm->volume, IsFading(player.maxVolume));
    // The same holder asks again while its fade runs, now without time, and the pause comes at
    // once.
    player.PauseBGM(true, 0, super);
    Pass(0.1f);
    // A second pause, without a holder. When the holder then lets go, this one still stands and
    // the music stays silent: the two are kept apart.
    player.PauseBGM(true, 0);
    player.PauseBGM(false, 0, super);
    Pass(0.1f);
    EXPECT_FALSE(player.bgm->IsPlaying());
}

TEST_F(AudioTest, ChangingWithoutTimeIsAtOnce) {
    AudioPlayer& player = MakePlayer();
    auto next = Clip(5);
    player.ChangeBGM(next, 0);
    // Checked before a frame has gone by: a change without time is complete when the call returns.
    EXPECT_EQ(player.bgm->clip, next);
    EXPECT_TRUE(player.IsPlayingBGM());
    EXPECT_EQ(player.bgm->volume, player.maxVolume);

    auto last = Clip(9);
    player.ChangeBGM(last, 0.5f);
    // The old tune fades out before the clip is swapped: 0.4 seconds into a fade of 0.5 it is
    // still the old one, and by 1.2 the new one has come to full volume.
    Pass(0.4f);
    EXPECT_EQ(player.bgm->clip, next);
    Pass(0.8f);
    EXPECT_EQ(player.bgm->clip, last);
    EXPECT_EQ(player.bgm->volume, player.maxVolume);

    player.ChangeBGM(next, 1);
    Pass(0.3f);
    // Stops in the middle of a change, which must also drop the tune that was waiting.
    player.StopBGM(0);
    Pass(0.1f);
    EXPECT_FALSE(player.IsPlayingBGM()) << "nor does the next one begin";

    player.PlayBGM(last);
    EXPECT_GT(player.bgm->volume, 0);
    player.StopBGM(1);
    // Leaves the music half faded, so that the cut below has a lowered volume to put right.
    Pass(0.5f);
    for (const bool loops : {true, false}) {
        player.CutToBGM(Clip(1), loops);
        EXPECT_EQ(player.bgm->volume, player.maxVolume);
        // Longer than the clip of one second, so it still plays only if it loops.
        Pass(1.5f);
        EXPECT_EQ(player.IsPlayingBGM(), loops);
    }
}

TEST_F(AudioTest, ATalkQuietensTheMusicUntilItsEnd) {
    AudioPlayer& player = MakePlayer();
    const float full = player.bgm->volume;
    Object talk;
    // Twice, because the second talk must again start from and return to the full volume; a loss
    // left by the first would show here.
    for (int times = 0; times < 2; ++times) {
        player.QuietenBGM(true, talk);
        Pass(0.1f);
        EXPECT_GT(player.bgm->volume, 0);
        EXPECT_LT(player.bgm->volume, full / 2);
        player.QuietenBGM(false, talk);
        Pass(0.1f);
        EXPECT_EQ(player.bgm->volume, full);
    }
}

TEST_F(AudioTest, EffectsAreSilentWhileTheGameIsPaused) {
    SceneObject& object = World::Create("engine");
    SoundSource& source = object.Add<SoundSource>();
    AudioSFX& sound = object.Add<AudioSFX>();
    // The component has found the source on its own object, without being given it.
    EXPECT_EQ(sound.sfx, &source);
    sound.PlaySFX(Clip(2));
    Pass(0.5f);
    StageController::IsGamePaused = true;
    // Longer than the whole clip. Only if the sound is really held, with 1.5 of its 2 seconds
    // left, can it still be playing after the pause.
    Pass(3);
    EXPECT_FALSE(source.IsPlaying());
    // The slider moves while the effect is held; the new volume must be in force soon after it
    // goes on.
    Preferences().SetVolumeSFX(0.2f);
    StageController::IsGamePaused = false;
    Pass(0.1f);
    EXPECT_TRUE(sound.IsPlayingSFX());
    EXPECT_FLOAT_EQ(source.volume, 0.2f);
    sound.ChangeVolumeSFX(0.5f);
    // The effect's own volume times the slider: 0.5 * 0.2 = 0.1.
    EXPECT_FLOAT_EQ(source.volume, 0.1f);
    Pass(2);
    EXPECT_FALSE(sound.IsPlayingSFX());
    // A pause that begins and ends after the effect is over must not start it again.
    StageController::IsGamePaused = true;
    Pass(0.1f);
    EXPECT_FALSE(sound.IsPlayingSFX()) << "it has come to its end";
    StageController::IsGamePaused = false;
    Pass(0.1f);
    sound.PlaySFX();
    sound.StopSFX(0.2f);
    Pass(0.3f);
    EXPECT_FALSE(sound.IsPlayingSFX());
    sound.PlaySFX();
    // The fade had taken the volume down to nothing; playing again has to restore it.
    EXPECT_FLOAT_EQ(source.volume, 0.1f) << "as loud as the first time";
    sound.StopSFX(0.2f);
    // Started again within the fade of 0.2 seconds. After 0.3 it must still play, or the old fade
    // has stopped the new sound.
    sound.PlaySFX();
    Pass(0.3f);
    EXPECT_TRUE(sound.IsPlayingSFX()) << "the fade was the last one's";
}

TEST_F(AudioTest, MenusKeepTheirMusicAndOutliveNobody) {
    SceneObject& object = World::Spawn("Menus/MenuAudio");
    auto tune = Clip(1);
    AudioPlayerMenus::Instance->PlayBGM(tune, true);
    // Longer than the tune, so it plays on only because it loops.
    Pass(1.5f);
    EXPECT_TRUE(AudioPlayerMenus::Instance->IsBGMPlaying());
    // A second menu player arrives while the first is there. The clearing spares kept objects, and
    // the first must remain the one in charge, with its tune uninterrupted.
    World::Spawn("Menus/MenuAudio");  // of the next screen
    World::Clear(/*alsoKept=*/false);
    Pass(0.1f);
    AudioPlayerMenus::Instance->PlayBGM(tune, true);
    EXPECT_TRUE(AudioPlayerMenus::Instance->IsBGMPlaying()) << "it has gone on";
    EXPECT_EQ(&AudioPlayerMenus::Instance->Host(), &object);
    AudioPlayerMenus::Instance->StopBGM();
    // Asking for the tune that was just stopped doesn't start it again.
    AudioPlayerMenus::Instance->PlayBGM(tune, true);
    EXPECT_FALSE(AudioPlayerMenus::Instance->IsBGMPlaying());
    World::Destroy(object);
    // The instance is empty once its object is gone, so the next one spawned can take its place.
    EXPECT_FALSE(AudioPlayerMenus::Instance);
    World::Spawn("Menus/MenuAudio");
    EXPECT_TRUE(AudioPlayerMenus::Instance);
}

TEST_F(AudioTest, MenusAnswerEachKeyWithItsOwnSound) {
    World::Spawn("Menus/MenuAudio");
    for (const auto& [answer, sound] : {std::pair{&MenuSound::Move, "menu_move"},
                                        {&MenuSound::Select, "menu_select"},
                                        {&MenuSound::Back, "menu_back"},
                                        {&MenuSound::Refuse, "menu_error"}}) {
        answer();
        // Loading by name gives the same clip the menu has played, so its heardIn can be read
        // here. The frame passed after each answer gives every sound a frame number of its own.
        EXPECT_EQ(SoundClip::Load(sound)->heardIn, Clock::FrameCount()) << sound;
        Pass(0.02f);
    }
}

TEST_F(AudioTest, AMenusTuneFadesAwayWhileTheNextScreenHasItsOwn) {
    Preferences().SetVolumeBGM(0.8f);
    Preferences().SetVolumeSFX(0.3f);
    World::Spawn("Menus/MenuAudio");
    AudioPlayerMenus::Instance->PlayBGM(Clip(30), true);
    // Keeps hold of the source itself, since the player can't be reached through Instance after
    // the fade has been asked for. The reference turns empty when the source is destroyed.
    const Ref<SoundSource> old = AudioPlayerMenus::Instance->sourceBGM;
    const float full = old->volume;
    AudioPlayerMenus::FadeAway(2);
    // By now there is no instance left; the second call must neither fail nor cut the fade short.
    AudioPlayerMenus::FadeAway(2);  // whoever comes next may ask again
    EXPECT_FALSE(AudioPlayerMenus::Instance);
    World::Spawn("Menus/MenuAudio");
    Pass(1);
    // Must stop the test here if it fails, as the next line uses the source.
    ASSERT_TRUE(old) << "it is cut off";
    EXPECT_THAT(old->volume, IsFading(full));
    AudioPlayerMenus::Instance->PlayBGM(Clip(30), true);
    // Brings the fade to 2.1 of its 2 seconds: the old source is gone, and the new tune plays
    // unharmed at full volume.
    Pass(1.1f);
    EXPECT_FALSE(old);
    EXPECT_TRUE(AudioPlayerMenus::Instance->IsBGMPlaying());
    EXPECT_EQ(AudioPlayerMenus::Instance->BGMVolume(), full);
}

TEST_F(AudioTest, NoTwoStormsHaveTheSameNumberOfFlashes) {
    SceneObject& sky = World::Create("sky");
    auto storm = std::make_unique<AudioThunderSFX>();
    // Set before the storm is added to the sky, as are its thunders, so that it starts with them
    // in place.
    storm->timeToPlay = 10;
    std::vector<AudioSFX*> thunders;
    for (int i = 0; i < 3; ++i) {
        SceneObject& object = World::Create("thunder", &sky);
        object.Add<SoundSource>().clip = Clip(1);
        thunders.push_back(&object.Add<AudioSFX>());
        storm->listThunders.push_back(thunders.back());
    }
    sky.Add(std::move(storm));
    int last = 0;
    // Puts the windows below a little after the start of each storm. They last 600 frames, the 10
    // seconds between storms, so each should hold exactly one.
    Pass(10.1f);
    for (int i = 0; i < 8; ++i) {
        std::map<AudioSFX*, bool> heard;
        for (int frame = 0; frame < 600; ++frame) {
            Pass(1 / 60.f);
            // Looks in every frame, because a thunder of one second is over long before the window
            // is; once heard, it stays marked.
            for (AudioSFX* thunder : thunders) heard[thunder] |= thunder->IsPlayingSFX();
        }
        // Counts thunders that were heard at least once, so the number lies between 0 and 3. As
        // last begins at 0, the first round is held only to having one at all.
        int flashes = heard[thunders[0]] + heard[thunders[1]] + heard[thunders[2]];
        EXPECT_GE(flashes, 1);
        EXPECT_NE(flashes, last);
        last = flashes;
    }
}

TEST_F(AudioTest, LightningAndThunderWaitForAPauseToEnd) {
    SceneObject& storm = World::Spawn("GantryBridge/Lightning");
    const std::vector<AudioSFX*> thunders = storm.GetAllBelow<AudioSFX>();
    // A flash shows as a visible sprite on the object that also carries the thunder.
    auto flashes = [&] {
        return std::ranges::count_if(thunders, [](AudioSFX* one) { return one->Get<Sprite>()->visible; });
    };
    // Steps frame by frame until a flash is there, or gone, and gives up after the given seconds.
    // The answer tells whether it came to that.
    auto wait = [&](bool forFlash, int seconds) {
        for (int i = 0; i < seconds * 60 && (flashes() > 0) != forFlash; ++i) Pass(1 / 60.f);
        return (flashes() > 0) == forFlash;
    };
    ASSERT_TRUE(wait(true, 12));
    EXPECT_TRUE(thunders[0]->sfx->IsPlaying());
    for (const size_t each : {0, 1}) {
        // The first thunder goes with "Raio1", the second with "Raio2". One that isn't visible at
        // this moment is let through.
        const std::string bolt = "Raio" + std::to_string(each + 1);
        EXPECT_TRUE(!thunders[each]->Get<Sprite>()->visible ||
                    thunders[each]->Get<SpriteAnimator>()->IsPlaying(bolt));
    }
    StageController::IsGamePaused = true;
    // Five seconds, far longer than a flash lasts: it must stand still with its thunder silent,
    // and no second one may join it.
    for (int i = 0; i < 300; ++i) {
        Pass(1 / 60.f);
        ASSERT_EQ(flashes(), 1);
        ASSERT_FALSE(thunders[0]->sfx->IsPlaying() || thunders[1]->sfx->IsPlaying());
    }
    StageController::IsGamePaused = false;
    // The flash then ends within a second and its thunder sounds on from where it was held.
    EXPECT_TRUE(wait(false, 1));
    EXPECT_TRUE(thunders[0]->sfx->IsPlaying());

    // Switching the storm off in the middle must not leave a flash standing when it comes back,
    // and it has to find its rhythm again.
    storm.SetActive(false);
    storm.SetActive(true);
    EXPECT_EQ(flashes(), 0);
    EXPECT_TRUE(wait(true, 23));
}

TEST_F(AudioTest, BanksFindTheirSounds) {
    PlayerAudioBank bank;
    // Three clips here, so that an index can be told from a lucky draw; the other lists have one,
    // so that a random choice has just one answer.
    bank.list_genericHits = {Clip(1), Clip(1), Clip(1)};
    bank.list_finishHits = {Clip(1)}, bank.list_hardHits = {Clip(1)}, bank.list_kickHits = {Clip(1)};
    bank.list_hardKickHits = {Clip(1)}, bank.list_finishKickHits = {Clip(1)};
    bank.list_genericMiss = {Clip(1)}, bank.list_specialMiss = {Clip(1)};
    bank.list_genericVoices = {Clip(1)}, bank.list_specialVoices = {Clip(1)};
    bank.clip_win = Clip(1);
    struct {
        AttackAudioSetup setup;
        AudioBank::Clip found;
    } cases[] = {{{ATTACK_SFX::GENERIC_HIT, 2}, bank.list_genericHits[2]},
                 {{ATTACK_SFX::GENERIC_HIT, 3}, nullptr},
                 {{ATTACK_SFX::NONE, 0}, nullptr},
                 {{ATTACK_SFX::SPECIAL_HIT, -1}, nullptr},
                 {{ATTACK_SFX::FINISH_HIT, -1}, bank.list_finishHits[0]},
                 {{ATTACK_SFX::HARD_HIT, -1}, bank.list_hardHits[0]},
                 {{ATTACK_SFX::GENERIC_MISS, -1}, bank.list_genericMiss[0]},
                 {{ATTACK_SFX::SPECIAL_MISS, -1}, bank.list_specialMiss[0]},
                 {{ATTACK_SFX::GENERIC_VOICE, -1}, bank.list_genericVoices[0]},
                 {{ATTACK_SFX::SPECIAL_VOICE, -1}, bank.list_specialVoices[0]},
                 {{ATTACK_SFX::KICK_HIT, -1}, bank.list_kickHits[0]},
                 {{ATTACK_SFX::HARD_KICK_HIT, -1}, bank.list_hardKickHits[0]},
                 {{ATTACK_SFX::FINISH_KICK_HIT, -1}, bank.list_finishKickHits[0]}};
    for (auto& [setup, found] : cases) EXPECT_EQ(bank.GetAudioClip(setup), found) << setup.enum_type;
    // Finds nothing here although clip_win is set.
    EXPECT_EQ(bank.GetAudioClip(PLAYERS_SFX::WIN), nullptr);

    BossAudioBank boss;
    boss.list_jump = {Clip(1)};
    EXPECT_EQ(boss.GetAudioClip(BossAudioBank::BOSS_SFX::JUMP), boss.list_jump[0]);
    EXPECT_EQ(boss.GetAudioClip(BossAudioBank::BOSS_SFX::NONE), nullptr);
    EXPECT_EQ(MasterAudioBank::FindIDForCharacter(12), BANK_ID::TALMIRO);
    EXPECT_EQ(MasterAudioBank::BankNameFor(BANK_ID::TIGRE), "");
}

// One of a family: "jump_1", "jump_2" and so on.
static bool Is(const AudioBank::Clip& clip, const std::string& name) {
    // Clips are compared by pointer, which works because loading a name again gives the same clip.
    // No clip at all matches nothing, and a variant beyond "_3" would not be recognised.
    for (const char* variant : {"", "_1", "_2", "_3"})
        if (clip && clip == SoundClip::Load(name + variant)) return true;
    return false;
}

TEST_F(AudioTest, EachPlayerFindsAVoiceAndEachDeedItsSound) {
    const auto& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get()) {
        // Enemies are in the same list but are not held to a player's set of sounds.
        if (!character->IsPlayable()) continue;
        const auto& fighter = *World::Spawn(character->resourcePath).Get<NormalPlayerController>();
        // Empty if there is no bank for this id or if it is of another kind, and the assertion
        // then names the character.
        const auto* bank = dynamic_cast<PlayerAudioBank*>(banks.GetAudioBank(fighter.sounds.enum_bankId));
        ASSERT_TRUE(bank) << character->resourcePath;
        for (const auto& [deed, sound] : {std::pair{PLAYERS_SFX::JUMP, "jump"},
                                          {PLAYERS_SFX::GET_POINTS, "pickup_points"},
                                          {PLAYERS_SFX::GET_FOOD, "pickup_food"}})
            EXPECT_TRUE(Is(bank->GetAudioClip(deed), sound)) << character->resourcePath << " " << sound;
        // These differ from one character to the next, so the test asks only that the clip comes
        // from the bank's own list.
        for (const auto& [deed, sounds] : {std::pair{PLAYERS_SFX::LAND, &bank->list_lands},
                                           {PLAYERS_SFX::DEATH, &bank->list_death},
                                           {PLAYERS_SFX::RECEIVE_DAMAGE, &bank->list_receiveDamage}})
            EXPECT_TRUE(std::ranges::count(*sounds, bank->GetAudioClip(deed))) << character->resourcePath;
        Pass(0.02f);
    }
}

TEST_F(AudioTest, EachWeaponFallsHitsAndBreaksWithItsOwnSound) {
    using enum ItemAudioBank::SFX;
    World::Spawn("Stage/AudioBanks");
    const auto& bank = *World::FindFirst<ItemAudioBank>();
    int weapon = 0;
    // The order matters: it has to be that of the weapons within each group of the enum.
    for (const std::string name : {"knife", "bat", "pipe", "bottle"}) {
        auto sound = [&](ItemAudioBank::SFX ofKnife) {
            // Counts on from the knife's value: for the pipe, weapon is 2, so HIT_KNIFE + 2 must
            // give "pipe_hit".
            return bank.GetAudioClip(ItemAudioBank::SFX(int(ofKnife) + weapon));
        };
        EXPECT_TRUE(Is(sound(DROP_KNIFE), "drop_" + name)) << name;
        EXPECT_TRUE(Is(sound(HIT_KNIFE), name + "_hit")) << name;
        EXPECT_TRUE(Is(sound(BROKEN_KNIFE), "break_" + name)) << name;
        ++weapon;
    }
    EXPECT_TRUE(Is(bank.GetAudioClip(THROWN), "weapon_throw"));
}

// What its boss does, in the order of BOSS_SFX: the names of the sounds, and "-" for cries of pain.
template<class Bank>
static void ExpectSounds(const std::string& boss, const std::string& names) {
    // The bank comes from the boss as it is spawned from content, so this also fails if its lists
    // there are filled wrongly.
    const Bank& bank = *World::Spawn("Bosses/" + boss).Get<Bank>();
    std::istringstream words(names);
    std::string name;
    // Counts from 1, and "-" takes up a number without being checked: in "voice_tilt_pant -
    // tilt_frozen" the last is deed 3. Leaving out a "-" would shift all the names after it.
    for (int deed = 1; words >> name; ++deed)
        if (name != "-") {
            EXPECT_TRUE(Is(bank.GetAudioClip(typename Bank::BOSS_SFX(deed)), name)) << boss << " " << name;
        }
}

TEST_F(AudioTest, EachDeedOfABossHasItsSound) {
    ExpectSounds<SrWilmaroAudioBank>(
        "SrWilmaro", "voice_tilt_pant - tilt_frozen tilt_spring - jump land_heavy tilt_step tilt_game_over");
    // A name with its number, such as "hit_wood_1", asks for that very clip, while plain
    // "hit_wood", as for the Baron, accepts any of the family.
    ExpectSounds<HardOkkoAudioBank>("HardOkko",
                                    "suds_flood suds_bath suds_throw suds_burst hit_wood_1 hit_wood_2 - "
                                    "voice_suds_laugh suds_toot suds_sinks suds_dazed");
    ExpectSounds<EspirroAudioBank>("Espirro",
                                   "roar tigro_ghost voice_pip_fly claw element_burn - voice_tigro_death "
                                   "voice_pip_cry voice_tigro_coo voice_pip_giggle splash");
    ExpectSounds<TatalmiroAudioBank>(
        "Tatalmiro",
        "voice_gumbo_cry gumbo_thump fish_slap voice_gumbo_pant - voice_gumbo_death swing_heavy "
        "gumbo_plummet "
        "voice_gumbo_strain voice_gumbo_laugh voice_gumbo_heave gumbo_reel gumbo_climb stars");
    ExpectSounds<CyberVelmoAudioBank>(
        "CyberVelmo",
        "volto_hum volto_brim volto_power_down drop_pipe volto_laser volto_wave "
        "scanner volto_short teleport_out teleport_in volto_shot");
    // The Baron has no bank type of his own and uses the general one.
    ExpectSounds<BossAudioBank>("Baron",
                                "grab throw baron_quake baron_bell baron_axe_whirl baron_axe_drawn jump "
                                "land_heavy hit_wood swing_weapon baron_eats hit_metal voice_baron_laugh");
    ExpectSounds<BigBossAudioBank>("BigBoss",
                                   "voice_giant_mine voice_giant_roar giant_falling giant_scissors "
                                   "voice_giant_count giant_rings voice_giant_pain voice_giant_no giant_fist "
                                   "giant_surge giant_charge");
}

TEST_F(AudioTest, WhatIsHeardTakesNothingFromTheGamesChance) {
    // The game's own random numbers must stay the same whether or not sounds are drawn, or a run
    // with a given seed would depend on what was heard. So the seed is compared before and after.
    const uint64_t before = Random::CurrentSeed();
    const AudioBank::Clips clips{Clip(1), Clip(1), Clip(1)};
    std::set<AudioBank::Clip> heard;
    // With even chances, 30 draws miss one of three clips about once in 64,000 runs.
    for (int i = 0; i < 30; ++i) {
        heard.insert(AudioBank::GetRandomClip(clips));
        EXPECT_NEAR(Variation::Pitch(), 1, 0.05f);
    }
    EXPECT_EQ(heard.size(), clips.size());
    EXPECT_EQ(Random::CurrentSeed(), before);
}

TEST_F(AudioTest, NoSoundOfAListComesTwiceRunningNorTwiceInAFrame) {
    SoundSource& source = World::Create("blows").Add<SoundSource>();
    // Empty entries are part of the draw and stand for silence, here two of four.
    const AudioBank::Clips clips{Clip(1), Clip(1), nullptr, nullptr};
    AudioBank::Clip last;
    int silent = 0;
    for (int i = 0; i < 400; ++i) {
        const AudioBank::Clip drawn = AudioBank::GetRandomClip(clips);
        Pass(1 / 60.f);
        // Counts a silent draw and goes on; the increment is never 0, so it doesn't change the
        // condition. last stays, so the ban on repeats reaches across silences.
        if (!drawn && ++silent) continue;
        EXPECT_NE(drawn, last);
        source.PlayOnce(last = drawn);
        // A clip of the list has just been heard in this frame, so nothing more comes from it
        // until the next.
        EXPECT_FALSE(AudioBank::GetRandomClip(clips));
        Pass(1 / 60.f);
    }
    // Half of 400 draws; with a spread of about 10, the margin of 50 is wide enough not to fail by
    // chance.
    EXPECT_NEAR(silent, 200, 50) << "as often as it stands in the list";
    // With a single clip in the list there is no other to turn to, so it may repeat.
    EXPECT_TRUE(AudioBank::GetRandomClip({last}));
}

TEST_F(AudioTest, OneBlowIsHeardInAFrame) {
    SceneObject& object = World::Create("banks");
    object.Add<SoundSource>();
    MasterAudioBank& master = object.Add<MasterAudioBank>();
    // Playing nothing must not use up the frame's one sound; a real clip does, until the next
    // frame begins.
    master.PlayAudio(nullptr);
    EXPECT_TRUE(master.ValidPlaySound());
    master.PlayAudio(Clip(1));
    EXPECT_FALSE(master.ValidPlaySound());
    Pass(1 / 60.f);
    EXPECT_TRUE(master.ValidPlaySound());
}
