// Many fighters who press buttons at random, for minutes: whatever they do to each other, nobody hangs.
#include "engine/math/Random.h"
#include "tests/support/Playground.h"

using enum INPUT_TYPE;
using PLAYER_STATE::CAPTURED, PLAYER_STATE::GRAB;

constexpr int LONGEST = 8 * 60;  // frames in a state that the fighter doesn't choose

// A hold is kept as a pointer at each end, so after every step both ends must agree with each
// other and with the two states. ASSERT leaves only Check itself, which is why Brawl asks for
// HasFatalFailure.
static void Check(const NormalPlayerController& fighter, int framesInState) {
    const PlayerController *held = fighter.controller_playerCapturedByMe.Get(),
                           *captor = fighter.controller_playerWhoCapturedMe.Get();
    ASSERT_EQ(fighter.IsIn(GRAB), held != nullptr);
    ASSERT_EQ(fighter.IsIn(CAPTURED), captor != nullptr);
    ASSERT_TRUE(!held || held->controller_playerWhoCapturedMe == &fighter);
    ASSERT_TRUE(!captor || captor->controller_playerCapturedByMe == &fighter);
    ASSERT_TRUE(fighter.b_inAir || fighter.GetTransformPosition() == fighter.v2_groundReference);
    // States are compared by their order in the enum: one up to JUMP may last for ever, while a
    // later one fails the test at 480 frames. The place of a new state therefore decides which
    // rule it falls under.
    ASSERT_TRUE(fighter.GetPlayerState() <= PLAYER_STATE::JUMP || framesInState < LONGEST)
        << "for ever in " << fighter.GetPlayerState();
}

// Seeds nothing itself, so two runs can only agree if Random starts both at the same point.
static std::string Brawl(int frames) {
    constexpr int FIGHTERS = 12;
    Playground street;
    std::vector<NormalPlayerController*> fighters;
    std::vector<std::pair<PLAYER_STATE, int>> since(FIGHTERS);
    for (int i = 0; i < FIGHTERS; ++i) {
        const Vector2 place{Random::Range(100.f, 300.f), Random::Range(20.f, 80.f)};
        fighters.push_back(i % 2 ? &street.AddEnemy(place) : &street.AddFighter(place));
        fighters.back()->f_maxLife = fighters.back()->f_currentLife = 1e6f;
    }
    for (int frame = 0; frame < frames && !testing::Test::HasFatalFailure(); ++frame) {
        for (NormalPlayerController* fighter : fighters)
            for (INPUT_TYPE button : {LEFT, RIGHT, UP, DOWN, PUNCH, KICK, JUMP, SPECIAL}) {
                // At x 150 LEFT leads further from the middle at 200, so a draw can only let go of
                // it; this keeps the crowd together.
                const bool strays = button == (fighter->v2_groundReference.x < 200 ? LEFT : RIGHT);
                if (Random::Value() < 0.95f) continue;
                if (strays || Random::Value() < 0.5f)
                    street.LetGo(*fighter, button);
                else
                    street.Hold(*fighter, button);
            }
        street.Step();
        for (size_t i = 0; i < fighters.size(); ++i) {
            const NormalPlayerController& fighter = *fighters[i];
            auto& [state, time] = since[i];
            // The old state must be compared before it is overwritten; a new one begins at 0.
            time = fighter.IsIn(state) ? time + 1 : 0;
            state = fighter.GetPlayerState();
            Check(fighter, time);
        }
    }
    std::string end;
    for (const NormalPlayerController* fighter : fighters)
        end += std::to_string(fighter->GetTransformPosition().x) + " " +
               std::to_string(fighter->f_currentLife) + "\n";
    return end;
}

TEST(Brawl, NobodyHangsAndTheSameButtonsGiveTheSameEnd) {
    const std::string end = Brawl(60 * 60);
    EXPECT_EQ(Brawl(60 * 60), end);
}
