/*
 * Shakes the camera of a stage and measures how far it strays from its resting place. Walk() lets
 * time pass, and the tests compare the distance on the way with the strength they asked for, then
 * look whether the shake is over in its time. The end is seen in two ways, by IsShaking() and by a
 * count of OnShakeEnd. The clock's scale, the stage's pause flags and the log's listeners are
 * shared with other tests, so whoever changes them sets them back.
 */
#include "stage/camera/CameraShake.h"

#include <gmock/gmock.h>

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Scenes.h"
#include "tests/stage/StreetWithWalkers.h"

using enum CameraShakeMode;
using enum CameraEaseMode;
using testing::HasSubstr;

class CameraShakeTest : public StreetWithWalkers {
protected:
    CameraShakeTest() {
        PlaceCamera(false);
        shake = CameraShake::Instance();
        shake->OnShakeEnd.Add(*shake, [this] { ++ends; });
    }
    // Zero at rest; the depth is left out.
    Vector2 Offset() const { return Camera::Main()->Position() - Vector3{VIEW / 2, 120}; }
    // A wave passes through its middle again and again, so one look could find the camera at rest
    // in a strong shake. Measuring uses up `seconds` of the shake.
    float Farthest(float seconds) {
        float farthest = 0;
        for (float t = 0; t < seconds; t += FRAME) {
            Walk(FRAME, 0);
            farthest = std::max(farthest, Offset().Length());
        }
        return farthest;
    }
    CameraShake* shake;
    int ends = 0;
};

TEST_F(CameraShakeTest, LeavesTheCameraWhereItWas) {
    for (CameraEaseMode ease : {CONSTANT, IN, IN_CUBIC, OUT, IN_OUT}) {
        shake->Shake(true, CHAOTIC, ease, 6, true, SINE, ease, 4, 0.3f, false);
        EXPECT_GT(Farthest(0.25f), 0.5f);
        // 0.25 and 0.2 seconds are more than the 0.3 it lasts, so it has ended by itself.
        Walk(0.2f, 0);
        EXPECT_LT(Offset().Length(), 0.001f);
    }
    EXPECT_EQ(ends, 5);
    shake->ShakeInX(COSINE, CONSTANT, 6, 1, false);
    Walk(0.1f, 0);
    // No frame follows before the check: StopShake() itself has to put the camera back.
    shake->StopShake();
    EXPECT_LT(Offset().Length(), 0.001f);
}

TEST_F(CameraShakeTest, GrowsOrFadesAsItIsEased) {
    for (CameraEaseMode ease : {IN, IN_QUAD, IN_CUBIC, OUT, OUT_QUAD, OUT_CUBIC})
        for (const auto shakeIt : {&CameraShake::ShakeInX, &CameraShake::ShakeInY}) {
            (shake->*shakeIt)(SINE, ease, 9, 2, false);
            // Of the 2 seconds, the first and then the next 0.9 are measured, which stays short of
            // the end. The 0.2 below lead past it, so the next shake isn't ignored.
            const float firstHalf = Farthest(1), secondHalf = Farthest(0.9f);
            EXPECT_EQ(secondHalf > firstHalf, ease == IN || ease == IN_QUAD || ease == IN_CUBIC) << ease;
            Walk(0.2f, 0);
        }
    shake->ShakeInX(COSINE, IN_OUT, 9, 2, false);
    // Half of the 2 seconds.
    Walk(1, 0);
    EXPECT_GT(Offset().Length(), 4) << "the strongest in its middle";
    Walk(0.9f, 0);
    EXPECT_LT(Offset().Length(), 1);
}

TEST_F(CameraShakeTest, LastsLongerInSlowMotionUnlessItIsToldNotTo) {
    // At half speed, 1.2 seconds are 0.6 for a shake that follows the clock: it still has 0.4 to
    // go, and is over after 2.2, which are 1.1. The unscaled one is over after 1.
    Clock::SetScale(0.5f);
    for (const bool useUnscaledTime : {true, false}) {
        shake->ShakeInX(SINE, CONSTANT, 5, 1, useUnscaledTime);
        Walk(1.2f, 0);
        EXPECT_EQ(shake->IsShaking(), !useUnscaledTime);
        Walk(1, 0);
        EXPECT_FALSE(shake->IsShaking());
    }
    Clock::SetScale(1);
}

TEST_F(CameraShakeTest, HoldsWhileTheGameIsPaused) {
    // Half a second, of which 0.25 pass before the first pause. The three pauses of a second each
    // don't count, so after 0.2 more it is at 0.45 and still on, and after another 0.1 it is over.
    shake->ShakeInY(SINE, CONSTANT, 5, 0.5f, true);
    Walk(0.2f, 0);
    EXPECT_EQ(Offset().x, 0);
    EXPECT_GT(Offset().y, 1);
    Walk(0.05f, 0);
    StageController::IsGamePaused = true;
    Walk(1, 0);
    EXPECT_TRUE(shake->IsShaking());
    StageController::IsGamePaused = false;
    StageController::SpecialInAction = true;
    Walk(1, 0);
    EXPECT_TRUE(shake->IsShaking());
    StageController::SpecialInAction = false;
    shake->PauseShake(true);
    Walk(1, 0);
    EXPECT_TRUE(shake->IsShaking());
    shake->PauseShake(false);
    Walk(0.2f, 0);
    EXPECT_TRUE(shake->IsShaking());
    Walk(0.1f, 0);
    EXPECT_FALSE(shake->IsShaking());
}

TEST_F(CameraShakeTest, OneEndsBeforeTheNextBegins) {
    shake->ShakeInX(SINE, CONSTANT, 5, 0.1f, false);
    shake->ShakeInX(SINE, CONSTANT, 50, 9, false);  // ignored
    // The strength of 50 would show at once if the second call had replaced the first.
    EXPECT_LT(Farthest(0.05f), 6);
    shake->OnShakeEnd.Add(*this->camera, [this] {
        // The fixture's listener was added earlier and has counted already, so this holds at the
        // first end alone. Without the condition, each end would begin another shake.
        if (ends == 1) shake->ShakeInX(SINE, CONSTANT, 5, 0.1f, false);
    });
    Walk(0.1f, 0);
    EXPECT_TRUE(shake->IsShaking());
    Walk(0.2f, 0);
    EXPECT_FALSE(shake->IsShaking());
    EXPECT_EQ(Offset().x, 0);
}

TEST_F(CameraShakeTest, RefusesWhatCannotBeDone) {
    std::string said;
    int listener = Log::AddListener([&](Log::Type, const std::string& text) { said = text; });
    shake->ShakeInX(SINE, CONSTANT, 0, 1, false);
    EXPECT_THAT(said, HasSubstr("Tried to set Shake Strenght In X to an invalid value (0)"));
    shake->Shake(true, SINE, CONSTANT, 1, true, SINE, CONSTANT, 1, -0.5f, false);
    EXPECT_THAT(said, HasSubstr("Tried to set Shake Time to an invalid value (-0.5)"));
    // Shake() without arguments takes the stored values, and a time of 0 must not begin anything.
    shake->_shakeTime = 0;
    shake->Shake();
    shake->Shake(false, SINE, CONSTANT, 1, false, SINE, CONSTANT, 1, 1, false);
    EXPECT_THAT(said, HasSubstr("Shake direction not set!"));
    EXPECT_FALSE(shake->IsShaking());
    // The listener writes to `said`, so it has to go before that does.
    Log::RemoveListener(listener);
}

TEST_F(CameraShakeTest, EndsWithItsScene) {
    Content::AddScene("Next", R"({"objects": [{"template": "Stage/Camera"}]})");
    shake->Shake(true, SINE, CONSTANT, 5, true, SINE, CONSTANT, 5, 9, false);
    Walk(0.1f, 0);
    Scenes::Load("Next");
    Loop::Frame(FRAME);
    Loop::Frame(FRAME);
    EXPECT_FALSE(shake->IsShaking());
    EXPECT_EQ(Offset().Length(), 0);
    // Leaving the scene breaks the shake off without telling the listeners of an end.
    EXPECT_EQ(ends, 0);
    shake->AppQuits();
    EXPECT_FALSE(CameraShake::Instance());
}

TEST_F(CameraShakeTest, AnObjectMayKeepStill) {
    SceneObject& sign = World::Create("sign");
    sign.SetPosition({50, 60});
    auto& still = sign.Add<AdjustShakeableObject>();
    Scenes::LOADED("Same");
    shake->ShakeInX(COSINE, CONSTANT, 5, 9, false);
    Walk(0.1f, 0);
    // Without a factor of its own, the sign moves along with the camera.
    EXPECT_NEAR(sign.Position().x - 50, Offset().x, 0.001f);
    still.ShakeFactor = 1;
    Walk(0.1f, 0);
    // The shake of 9 seconds is still on, yet the sign is back at exactly its old place.
    EXPECT_EQ(sign.Position().x, 50);
}
