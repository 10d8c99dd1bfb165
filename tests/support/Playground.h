// A street with fighters whose buttons the test presses, frame by frame.
//
//   Playground street;
//   auto& rook = street.AddFighter({100, 40});
//   street.Hold(rook, INPUT_TYPE::RIGHT);
//   street.Wait(1);
//   EXPECT_EQ(rook.v2_groundReference.x, 160);
//
// Fighters look right, walk 60 units a second along the street and 40 across it, and are 20 wide and 60 high.
// Enemies are the same, but on the other side, free of the screen, and take hold of nobody. The picture shows
// x 0 to 400; one can walk on y 10 to 90. The room is one of this machine, but every call in it goes through
// its bytes.
#pragma once

#include <gtest/gtest.h>

#include <source_location>

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "core/walk/Wall.h"
#include "engine/object/World.h"
#include "stage/HitSparkContainer.h"
#include "stage/StageController.h"

class Playground {
public:
    static constexpr float FRAME = 1 / 60.f;

    Playground();
    ~Playground();

    NormalPlayerController& AddFighter(Vector2 place);
    NormalPlayerController& AddEnemy(Vector2 place);
    Wall& AddWall(Rect area);
    HitSparkContainer& AddHitSparks(size_t count);  // for blows on whoever or whatever is there

    void Hold(NormalPlayerController& fighter, INPUT_TYPE button);
    void LetGo(NormalPlayerController& fighter, INPUT_TYPE button);
    void Press(NormalPlayerController& fighter, INPUT_TYPE button);  // for one frame, which passes

    void Step(int frames = 1);
    void Wait(float seconds) { Step(int(std::lround(seconds / FRAME))); }
    // How long it takes, in seconds; after ten the test fails where it called this.
    float WaitUntil(const std::function<bool()>& condition,
                    const std::source_location& caller = std::source_location::current());

    StageController& Stage() { return *StageController::Instance; }

    // For fighters that came by themselves.
    static NormalPlayerController& Dress(SceneObject& object);
    static void ChangeSides(NormalPlayerController& fighter);

private:
    DummyPlayerInput& Buttons(NormalPlayerController& fighter);
};
