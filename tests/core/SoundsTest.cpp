#include "audio/AudioBank.h"
#include "engine/sound/SoundSource.h"
#include "tests/support/Playground.h"

class FighterSoundsTest : public testing::Test {
protected:
    Playground street;
    NormalPlayerController& fighter = street.AddFighter({100, 50});
    SoundSource& source = fighter.Host().Add<SoundSource>();

    FighterSoundsTest() {
        fighter.sounds.list_sources = {&source};
        fighter.sounds.ChangeAudioVolume(0, 1, 0, 0);
    }
};

TEST_F(FighterSoundsTest, AVolumeStaysBetweenSilenceAndThePlayersSetting) {
    float full = source.volume;
    EXPECT_GT(full, 0);
    fighter.sounds.ChangeAudioVolume(0, -1, 0, 0);
    EXPECT_EQ(source.volume, 0);
    fighter.sounds.ChangeAudioVolume(0, 2, 0, 0);
    EXPECT_EQ(source.volume, full);
    fighter.sounds.ChangeAudioVolume(7, 0, 0, 0);  // there is no such channel
}

TEST_F(FighterSoundsTest, AFadeWaitsThenEndsInSilence) {
    float full = source.volume;
    fighter.sounds.ChangeAudioVolume(0, 0, 1, 1);
    street.Wait(0.9f);
    EXPECT_EQ(source.volume, full);
    fighter.StopRoutines();  // as a blow does
    street.Wait(0.6f);
    EXPECT_NEAR(source.volume, full / 2, 0.05f);
    street.Wait(0.6f);
    EXPECT_EQ(source.volume, 0);
}

TEST_F(FighterSoundsTest, ANewOrderReplacesAFade) {
    float full = source.volume;
    fighter.sounds.ChangeAudioVolume(0, 0, 1, 0);
    street.Wait(0.5f);
    fighter.sounds.ChangeAudioVolume(0, 1, 0, 0);
    street.Wait(1);
    EXPECT_EQ(source.volume, full);
}

TEST_F(FighterSoundsTest, ABlowSoundsOnceHoweverManyVictimsAreToldOf) {
    AudioBank& bank = fighter.Host().Add<AudioBank>();
    bank.list_genericHits = {std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000))};
    AttackConfigurations blow;
    blow.audioS_hit = {ATTACK_SFX::GENERIC_HIT};
    auto isHeard = [&] {
        source.Stop();
        fighter.PlayConfirmHitSound(AttackInfo::Of(blow).get());
        return source.IsPlaying();
    };
    EXPECT_TRUE(isHeard());
    EXPECT_FALSE(isHeard());
    street.Wait(0.1f);
    EXPECT_TRUE(isHeard());
}
