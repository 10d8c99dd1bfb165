/*
 * Drives fighters through a simulated street and checks which sounds they make, when, and how
 * loudly. The fixture gives one fighter a single sound source on channel 0, a bank with one
 * generic hit clip, and an attack whose hit sound picks from that bank. Tests trigger attacks,
 * hits or volume orders, let time pass with Step, Wait or WaitUntil, then look at the source's
 * volume and playing state, or at the frame in which a clip was last heard. Since the source is
 * shared by several sounds, tests stop it or wait for it to run out before checking the next one.
 */
#include <gmock/gmock.h>

#include "audio/ItemAudioBank.h"
#include "audio/MasterAudioBank.h"
#include "core/animation/ClipCues.h"
#include "core/animation/PlayerAnimation.h"
#include "core/projectile/EnergyBallColliderInfo.h"
#include "engine/sound/SoundSource.h"
#include "items/ItemWeapon.h"
#include "platform/PlatformEnvironment.h"
#include "start/Game.h"
#include "tests/support/Playground.h"

class FighterSoundsTest : public testing::Test {
protected:
    Playground street;
    NormalPlayerController& fighter = street.AddFighter({100, 50});
    SoundSource& source = fighter.Host().Add<SoundSource>();
    const std::shared_ptr<AttackInfo> blow = AttackInfo::Of({});

    FighterSoundsTest() {
        fighter.sounds.list_sources = {&source};
        // The arguments are channel, target volume, fade length and delay. With no length or delay
        // the channel goes to full at once.
        fighter.sounds.ChangeAudioVolume(0, 1, 0, 0);
        // 1000 samples at a rate of 1000 on one channel last one second. The waits in the tests
        // below are chosen around that length.
        fighter.Host().Add<AudioBank>().list_genericHits = {
            std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000))};
        blow->GetAttackConfigurations()->audioS_hit = {ATTACK_SFX::GENERIC_HIT};
    }
};

TEST_F(FighterSoundsTest, AVolumeStaysBetweenSilenceAndThePlayersSetting) {
    // Full volume is read from the source, not assumed to be 1, because the player's setting
    // scales it. Requests of -1 and 2 are then held to silence and to this value.
    float full = source.volume;
    EXPECT_GT(full, 0);
    fighter.sounds.ChangeAudioVolume(0, -1, 0, 0);
    EXPECT_EQ(source.volume, 0);
    fighter.sounds.ChangeAudioVolume(0, 2, 0, 0);
    EXPECT_EQ(source.volume, full);
    fighter.sounds.ChangeAudioVolume(7, 0, 0, 0);  // there is no such channel
}

TEST_F(FighterSoundsTest, EffectsHeedTheirSliderAndSoDoesWhatPlaysAlready) {
    Game::Start();
    SaveData::Preferences& preferences = PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences();
    // The preferences belong to the app owner's save, not to the fixture, so the old volume is put
    // back at the end.
    const float before = preferences.VolumeSFX();
    const auto clip = std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000));
    auto& steps = fighter.Host().Add<ClipCues>();
    steps.source = &source;
    steps.cues.emplace_back().command = "Step";
    steps.cues[0].sounds = {std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000))};
    for (float volume : {0.8f, 0.f}) {
        preferences.SetVolumeSFX(volume);
        // A new frame is needed each round. Without it, the silent second round would still find
        // heardIn equal to the frame of the first.
        street.Step();
        ClipCues::Play(fighter, "Step");
        EXPECT_EQ(steps.cues[0].sounds[0]->heardIn == Clock::FrameCount(), volume > 0);
        fighter.sounds.PlayAudio(clip, 0);
        EXPECT_FLOAT_EQ(source.volume, volume);
        preferences.SetVolumeSFX(volume / 2);
        // A changed slider reaches a sound that is already playing through this call, here from
        // 0.8 to 0.4. PlayLoop below reads the slider afresh and starts at 0.2.
        fighter.sounds.HeedOptions();
        EXPECT_FLOAT_EQ(source.volume, volume / 2);
        preferences.SetVolumeSFX(volume / 4);
        fighter.sounds.PlayLoop(clip, 0);
        EXPECT_FLOAT_EQ(source.volume, volume / 4);
    }
    preferences.SetVolumeSFX(before);
}

TEST_F(FighterSoundsTest, AFadeWaitsThenEndsInSilence) {
    float full = source.volume;
    // Waits one second, then fades over two. The checks fall at 0.9 seconds, still full, at 2.0,
    // halfway down, and at 3.1, just past the end.
    fighter.sounds.ChangeAudioVolume(0, 0, 2, 1);
    street.Wait(0.9f);
    EXPECT_EQ(source.volume, full);
    // The fade has to survive this call, or the volume would stay at full.
    fighter.StopRoutines();  // as a blow does
    street.Wait(1.1f);
    EXPECT_THAT(source.volume, testing::AllOf(testing::Gt(0), testing::Lt(full)));
    street.Wait(1.1f);
    EXPECT_EQ(source.volume, 0);
}

TEST_F(FighterSoundsTest, ANewOrderReplacesAFade) {
    float full = source.volume;
    fighter.sounds.ChangeAudioVolume(0, 0, 1, 0);
    street.Wait(0.5f);
    fighter.sounds.ChangeAudioVolume(0, 1, 0, 0);
    // The old fade would have ended at 1.0 seconds and this wait runs to 1.5, so a fade still at
    // work would show as silence.
    street.Wait(1);
    EXPECT_EQ(source.volume, full);
}

TEST_F(FighterSoundsTest, ALoopThatEndsCutsNoCryShort) {
    const auto loop = std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000));
    const auto cry = std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000));
    fighter.sounds.PlayLoop(loop, 0);
    street.Wait(1.5f);
    EXPECT_TRUE(source.IsPlaying()) << "longer than its clip";
    fighter.sounds.PlayAudio(cry, 0);
    // The cry has taken over the loop's channel, so stopping the loop must leave it alone. It
    // still ends by itself after its one second, which also shows that it does not inherit the
    // looping.
    fighter.sounds.StopAudio(0);
    EXPECT_TRUE(source.IsPlaying());
    street.Wait(1.2f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(FighterSoundsTest, ABlowSoundsOnceHoweverManyVictimsAreToldOf) {
    auto isHeard = [&] {
        // Stopping first makes the result depend on this call alone, not on a clip left over from
        // the last one.
        source.Stop();
        fighter.PlayConfirmHitSound(blow.get());
        return source.IsPlaying();
    };
    EXPECT_TRUE(isHeard());
    EXPECT_FALSE(isHeard());
    // A repeat of the same blow right away stays silent, but a tenth of a second later it counts
    // as a new one.
    street.Wait(0.1f);
    EXPECT_TRUE(isHeard());
}

TEST_F(FighterSoundsTest, WithAWeaponItIsTheWeaponThatIsHeard) {
    const auto thud = std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000));
    auto& banks = World::Create("banks").Add<MasterAudioBank>();
    auto& things = banks.Host().Add<ItemAudioBank>();
    things.enum_bankId = BANK_ID::ITEM;
    things.list_hitBat = {thud};
    // The weapon only names an effect, HIT_BAT. The clip is found through the master bank, which
    // lists the item bank that holds it.
    banks.list_audioBanks = {&things};
    auto& bat = World::Create("bat").Add<ItemWeapon>();
    bat.enum_hit = ItemAudioBank::SFX::HIT_BAT;
    bat.SetEnabled(false);
    // Unarmed comes first because the bat stays in hand once set. That round shows that a
    // bare-handed hit leaves the thud unheard.
    for (bool isArmed : {false, true}) {
        street.Step();
        if (isArmed) fighter.items.weapon_curretWeapon = &bat;
        fighter.PlayConfirmHitSound(blow.get());
        EXPECT_EQ(thud->heardIn == Clock::FrameCount(), isArmed);
    }
}

TEST_F(FighterSoundsTest, FistsAndKneesAreHeardWhenTheyHit) {
    PlayerAttacksInfo& moves = fighter.attacks.info_attacks;
    for (const auto& attack : {moves.attackInfo_commonPunch, moves.attackInfo_grabCommonAttack})
        attack->GetAttackConfigurations()->audioS_hit = {ATTACK_SFX::GENERIC_HIT};
    NormalPlayerController& enemy = street.AddEnemy({130, 50});
    for (bool holds : {false, true}) {
        // Life must be full again here, or the wait for it to drop below 100 would end at once in
        // the second round.
        enemy.ResetPlayer({130, 50}, 0, false, 0, true);
        if (holds) fighter.GrabPlayer(&enemy, /*blockRpc=*/false);
        street.Step();
        source.Stop();
        street.Press(fighter, INPUT_TYPE::PUNCH);
        // Pressing the button alone must make no sound. The hit sound belongs to the moment the
        // enemy loses life.
        EXPECT_FALSE(source.IsPlaying());
        street.WaitUntil([&] { return enemy.f_currentLife < 100; });
        EXPECT_TRUE(source.IsPlaying()) << holds;
        street.Wait(1);
    }
}

TEST_F(FighterSoundsTest, WhoIsFelledCriesAlsoWhereAnotherMachineTellsOfIt) {
    World::Create("banks").Add<MasterAudioBank>();
    NormalPlayerController& nip = street.AddEnemy({200, 50});
    auto& voice = nip.Host().Add<SoundSource>();
    // The cry goes to the second source, and the empty first slot must do no harm.
    nip.sounds.list_sources = {nullptr, &voice};
    nip.Host().Add<PlayerAudioBank>().list_receiveDamage = {
        std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000))};
    AttackConfigurations fells;
    fells.b_forceStun = true;
    // First the hit is worked out here by ReceiveHit, then only its outcome arrives through
    // RPCPlayerStun. Both paths must lead to the cry.
    for (bool isTold : {false, true}) {
        // Longer than the one-second cry, so the second round starts in silence.
        street.Wait(1.5f);
        EXPECT_FALSE(voice.IsPlaying());
        nip.ResetPlayer({200, 50}, 0, false, 0, /*blockRpc=*/true);
        if (isTold)
            nip.calls->RPCPlayerStun({200, 50}, {200, 50}, true, 0, -1, fells, false, false, {}, false);
        else
            nip.ReceiveHit(nullptr, nullptr, &fighter, AttackInfo::Of(fells), {}, /*forceHitSuccess=*/false,
                           /*blockRPC=*/false);
        EXPECT_TRUE(voice.IsPlaying()) << isTold;
    }
}

TEST_F(FighterSoundsTest, WhoIsThrownIntoSomebodyIsHeard) {
    fighter.hits.info_damage.attackInfo_stunAirDamage->GetAttackConfigurations()->audioS_hit = {
        ATTACK_SFX::GENERIC_HIT};
    // The thrower stands at 70, the fighter at 100 and the friend at 130, so the launch carries
    // the fighter into the friend.
    NormalPlayerController &thrower = street.AddEnemy({70, 50}), &friendly = street.AddFighter({130, 50});
    AttackConfigurations launch;
    launch.b_forceStun = launch.b_stunAirDamage = true;
    launch.f_enemyHorizontalSpeed = launch.f_enemyHorizontalMinSpeed = 150;
    launch.f_enemyVerticalSpeed = 100;
    fighter.ReceiveHit(nullptr, nullptr, &thrower, AttackInfo::Of(launch), {70, 50},
                       /*forceHitSuccess=*/false, /*blockRPC=*/false);
    // The launching attack has no hit sound of its own, so what is heard later comes from the
    // collision.
    EXPECT_FALSE(source.IsPlaying());
    street.WaitUntil([&] { return friendly.f_currentLife < 100; });
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(FighterSoundsTest, AnAttackIsCriedOnce) {
    blow->GetAttackConfigurations()->str_animation = "punch_1";
    blow->GetAttackConfigurations()->audioS_voice = {ATTACK_SFX::GENERIC_HIT};
    fighter.sounds.list_sources = {nullptr, &source};
    for (int attack = 0; attack < 2; ++attack) {
        fighter.attacks.StartAttack(blow, /*continuesChain=*/false);
        // The voice sounds at the first call and is then used up until StartAttack makes it ready
        // again, which the second attack proves.
        for (bool isHeard : {true, false}) {
            source.Stop();
            fighter.attacks.PlayVoice(/*onSpeaker=*/false);
            EXPECT_EQ(source.IsPlaying(), isHeard);
        }
    }
    fighter.attacks.StartAttack(blow, /*continuesChain=*/false);
    source.Stop();
    // Channel 0 is empty in this test, so the hit sound has no source to play on. What is heard is
    // the voice, which had not yet been played for this attack.
    fighter.PlayConfirmHitSound(blow.get());
    EXPECT_TRUE(source.IsPlaying()) << "when it hits at the latest";
    source.Stop();
    blow->GetAttackConfigurations()->b_forceVoice = true;
    fighter.attacks.StartAttack(blow, /*continuesChain=*/false);
    EXPECT_TRUE(source.IsPlaying()) << "some begin with it";
}

TEST_F(FighterSoundsTest, AMissIsHeardWhenTheFistPassesAndOnlyThen) {
    const SheetClip swing{"punch", 10, SheetClip::Wrap::Once, 0, {{0, "MissAttack", 0, 0}}};
    SpriteAnimator& body = *fighter.animation_playerAnimation->animator_sprAnimatorBase;
    blow->GetAttackConfigurations()->str_animation = "punch_1";
    blow->GetAttackConfigurations()->audioS_miss = {ATTACK_SFX::GENERIC_HIT};
    for (bool hits : {false, true}) {
        fighter.attacks.StartAttack(blow, /*continuesChain=*/false);
        if (hits) fighter.attacks.NoteHit(/*isValid=*/true);
        // The event is handed over directly instead of playing the animation, so the test decides
        // when the fist passes.
        fighter.AnimationEventTriggered(body, swing, 0);
        EXPECT_EQ(source.IsPlaying(), !hits);
        source.Stop();
        // Ending the attack must not bring the miss sound late, whether or not the blow landed.
        fighter.attacks.FinishAttack();
        EXPECT_FALSE(source.IsPlaying());
    }
}

TEST_F(FighterSoundsTest, AShotSoundsAsItsShooterAndATaxiAsWhomItStrikes) {
    TriggerBox& shot = World::Create("shot").Add<TriggerBox>();
    shot.Host().Add<EnergyBallColliderInfo>();
    NormalPlayerController& enemy = street.AddEnemy({130, 50});
    // The enemy has no source of its own here, so the sound has to come from the fighter passed as
    // the attacker.
    enemy.ReceiveHit(&shot, nullptr, &fighter, blow, {}, /*forceHitSuccess=*/false, /*blockRPC=*/false);
    EXPECT_TRUE(source.IsPlaying());

    source.Stop();
    // The same blow is used again, and without this pause it would be taken for a repeat and stay
    // silent.
    street.Wait(0.1f);
    // With no attacker to sound for it, the hit is heard from the victim.
    fighter.ReceiveHit(nullptr, nullptr, nullptr, blow, {}, /*forceHitSuccess=*/false, /*blockRPC=*/false);
    EXPECT_TRUE(source.IsPlaying());
}
