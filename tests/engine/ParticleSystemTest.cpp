/*
 * Checks particles by the quads they draw. The fixture makes one emitter that sends out a single
 * motionless particle for each Play, and each test changes just the fields it is about. After
 * passes the time in steps of the whole game loop and returns what is drawn then, so several calls
 * in one test add up their times.
 */
#include "engine/animation/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/loop/Loop.h"
#include "engine/object/World.h"

namespace {
class ParticleSystemTest : public testing::Test {
protected:
    ParticleSystemTest() {
        Sheet sheet;
        sheet.pages = {{2, 2, false, std::vector<uint8_t>(16, 255)}};
        sheet.frames = {{"dot", 0, 0, 0, 2, 2, 1, 1, {}}};
        dust.collection = std::make_shared<SpriteCollection>("dust", std::move(sheet));
        dust.frames = {"dot"};
        dust.playsFromStart = false;
        dust.Stop();
        dust.rate = 0;
        dust.burst = 1;
        dust.speed = dust.direction = {};
        dust.life = {10, 10};
        // Called by hand, because the fields are filled only after Add.
        dust.Created();
    }
    ~ParticleSystemTest() override { World::Clear(true); }

    std::vector<Quad> After(float seconds) {
        // The half rounds to the nearest step of 0.1 s, as a product like 1.2f * 10 may fall just
        // short of a whole number.
        for (int frame = 0; frame < int(seconds * 10 + 0.5f); ++frame) Loop::Frame(0.1f);
        QuadList quads;
        dust.Draw(quads);
        return quads.quads;
    }
    static Vector2 Centre(const Quad& quad) { return (quad.corners[0].place + quad.corners[2].place) * 0.5f; }

    ParticleSystem& dust = World::Create("dust").Add<ParticleSystem>();
};
}  // namespace

TEST_F(ParticleSystemTest, ManyAreBornForAWhileAndLiveForAWhile) {
    dust.burst = 5;
    dust.rate = 10;
    dust.duration = 1;
    dust.life = {2, 2};
    dust.most = 12;
    EXPECT_TRUE(After(1).empty());
    dust.Play();
    // The burst of 5 and 10 a second: 6 after 0.1 s, 10 after 0.5 s. At 1.5 s it would be 15, but
    // most stops it at 12.
    EXPECT_EQ(After(0.1f).size(), 6u);
    EXPECT_EQ(After(0.4f).size(), 10u);
    EXPECT_EQ(After(1).size(), 12u);
    EXPECT_TRUE(dust.IsAlive());
    // The twelfth was born at 0.7 s and lives for 2, so at 2.7 s all are gone.
    EXPECT_TRUE(After(1.2f).empty());
    EXPECT_FALSE(dust.IsAlive());
    dust.most = 100;
    dust.life = {50, 50};
    dust.Play();
    EXPECT_NEAR(double(After(5).size()), 15, 1) << "in one second";
}

TEST_F(ParticleSystemTest, EachFliesGrowsAndFadesItsWay) {
    dust.speed = {10, 10};
    dust.direction = {90, 90};
    dust.gravity = {5, -10};
    dust.size = {2, 2};
    dust.sizeAtEnd = 0;
    dust.colorAtEnd = {1, 0, 1, 0};
    dust.life = {4, 4};
    dust.Play();
    const Quad born = After(0.1f).at(0), later = After(0.9f).at(0);
    // After one second: half of 5 sideways is 2.5, and 10 up less half of 10 is 5. The tolerance
    // allows for the steps.
    EXPECT_NEAR(Centre(later).x, 2.5f, 0.5f);
    EXPECT_NEAR(Centre(later).y, 5, 0.7f);
    const auto width = [](const Quad& quad) { return quad.corners[1].place.x - quad.corners[0].place.x; };
    // The size falls to 0 in 4 s, leaving 0.75 after 1 s and 0.975 after 0.1 s. Green and alpha
    // fade alike: 0.75 * 255 is 0xbf.
    EXPECT_NEAR(width(later) / width(born), 0.75f / 0.975f, 0.01f);
    EXPECT_EQ(later.corners[0].color, 0xbfffbfffu);
    dust.paused = true;
    EXPECT_EQ(Centre(After(1).at(0)), Centre(later));
    dust.paused = false;

    dust.Clear();
    dust.direction = dust.gravity = {};
    dust.Host().SetTurned(true);
    dust.Play();
    EXPECT_LT(Centre(After(1).at(0)).x, -5) << "who looks back kicks it up behind him";
}

TEST_F(ParticleSystemTest, TheyAreBornAllOverItsAreaAndTurn) {
    dust.burst = 100;
    dust.area = {90, 9};
    dust.spin = {90, 90};
    dust.Play();
    Rect found;
    for (const Quad& quad : After(1)) {
        found.Include(Centre(quad));
        // A second at 90 degrees a second stands the upper or lower edge upright, so both its
        // corners have the same x.
        EXPECT_NEAR(quad.corners[0].place.x, quad.corners[1].place.x, 0.01f) << "it lay along the street";
    }
    EXPECT_GT(found.Width(), 60);
    EXPECT_GT(found.Height(), 6);
    EXPECT_LT(found.Height(), 10);
}

TEST_F(ParticleSystemTest, ItLeavesThemBehindUnlessTheyGoAlong) {
    for (const bool goAlong : {false, true}) {
        dust.SetPosition({20, 0});
        dust.movesWithObject = goAlong;
        dust.Clear();
        dust.Play();
        After(0.1f);
        dust.SetPosition({150, 0});
        EXPECT_EQ(Centre(After(0.1f).at(0)).x, goAlong ? 150 : 20);
        // The bounds follow the particles, not the object: around 20 they reach a little below it,
        // around 150 they don't.
        EXPECT_EQ(dust.Bounds().left < 20, !goAlong);
    }
}
