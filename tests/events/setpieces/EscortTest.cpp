#include "audio/AudioSFX.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/setpieces/escort/Escort.h"
#include "tests/events/setpieces/FeltPad.h"
#include "tests/events/setpieces/SetPieceTest.h"

using EscortTest = SetPieceTest;

static float VanX() { return The("Arrival/Van").Position().x; }

TEST_F(EscortTest, TheVanStaysInThePictureRestsInAPauseAndLetsThePlayerOut) {
    const long start = Clock::FrameCount();
    Load("Arrival");
    Pass(1.5f);
    EXPECT_TRUE(The<Sprite>("Arrival/Van/Driver").visible);
    EXPECT_FALSE(The<Sprite>("Arrival/Van/Passenger").visible);  // nobody else plays
    EXPECT_TRUE(The<AudioSFX>("Arrival/Van/Engine").IsPlayingSFX());
    const float before = VanX();
    PauseFor(1);
    EXPECT_EQ(VanX(), before);
    PassUntil([&] { return Unheard(start, {"backfire_2"}).empty(); });
    const long bang = Clock::FrameCount() + 1;
    const auto pad = std::make_shared<FeltPad>();
    Seat(0).m_playerInput = pad;
    const auto& van = The<SpriteAnimator>("Arrival/Van");
    const auto& dust = The<ParticleSystem>("Arrival/Van/Dust");
    const float fast = van.speed, much = dust.rate;
    PassUntil([] {
        EXPECT_GT(VanX(), ViewX());
        EXPECT_LT(VanX(), ViewX() + 350);
        EXPECT_TRUE(The<AudioSFX>("Arrival/Van/Engine").IsPlayingSFX());
        return The("Arrival/Van/Smoke").IsActive();
    });
    EXPECT_THAT(Unheard(bang, {"backfire_2"}), testing::IsEmpty()) << "it bangs again";
    EXPECT_LT(van.speed, fast / 2) << "its wheels turn ever slower";
    EXPECT_LT(dust.rate, much);
    EXPECT_GT(pad->strongest, 0.3f);
    EXPECT_THAT(Unheard(start, {"engine_loop", "backfire_2", "engine_break"}), testing::IsEmpty());
    EXPECT_THAT(Unheard(Clock::FrameCount() - 1, {"explosion_1"}), testing::IsEmpty());
    EXPECT_NEAR(PassUntil([] { return The("Arrival/Van/Door").IsActive(); }),
                The<Escort>("Arrival").m_waitTime, 0.05f);
    EXPECT_THAT(Unheard(Clock::FrameCount() - 1, {"explosion_1"}), testing::IsEmpty()) << "once more";
    EXPECT_FALSE(The("Arrival/Van/Dust").IsActive());
    EXPECT_TRUE(van.IsPlaying("dead"));
    EXPECT_FALSE(The<SpriteAnimator>("Arrival/Van/Shadow").CurrentClip()) << "nor does its shadow roll";
    EXPECT_EQ(van.speed, 1);
    EXPECT_NEAR(ViewX(), 440, 8);
    PassUntil([] { return !GameState::IsInEvent; });
    EXPECT_GT(Fighter().v2_groundReference.x, VanX() + 100);
    PassUntil([] { return !The<AudioSFX>("Arrival/Van/Engine").IsPlayingSFX(); }, 5);
    EXPECT_TRUE(pad->Rests());
}

TEST_F(EscortTest, TwoRideInTheirSeatsAndBothGetOut) {
    Load("Arrival", /*players=*/2);
    const auto& driver = The<Sprite>("Arrival/Van/Driver");
    const auto& passenger = The<Sprite>("Arrival/Van/Passenger");
    EXPECT_TRUE(driver.visible && passenger.visible);
    EXPECT_EQ(driver.FrameIndex(), driver.collection->FrameIndex("rider_rook"));
    EXPECT_EQ(passenger.FrameIndex(), passenger.collection->FrameIndex("rider_tansy"));
    PassUntil([] { return !GameState::IsInEvent; });
    for (int seat : {0, 1}) EXPECT_GT(Fighter(seat).v2_groundReference.x, VanX() + 50);
}

TEST_F(EscortTest, WithoutDialogsTheDriveIsLeftOut) {
    GameState::currentCutsceneDialogsEnabled = false;
    const long start = Clock::FrameCount();
    Load("Arrival");
    PassUntil([&] { return Unheard(start, {"backfire_2"}).empty(); });
    const SoundSource& engine = The<SoundSource>("Arrival/Van/Engine");
    const float loud = engine.volume;
    Pass(0.8f);
    EXPECT_LT(engine.volume, 0.8f * loud) << "it dies down";
    const auto bang = SoundClip::Load("backfire_2");
    std::set<long> bangs{bang->heardIn};
    PassUntil(
        [&] {
            bangs.insert(bang->heardIn);
            return The("Arrival/Van/Door").IsActive();
        },
        3);
    EXPECT_EQ(bangs.size(), 3u) << "two more, as it dies";
    EXPECT_EQ(VanX(), 580);
    EXPECT_NEAR(ViewX(), 440, 1);
    PassUntil([] { return !The<AudioSFX>("Arrival/Van/Engine").IsPlayingSFX(); }, 5);
}
