#include <gtest/gtest.h>

#include "core/Core.h"
#include "core/NormalPlayerController.h"
#include "engine/object/World.h"

TEST(Fighter, Stands) {
    RegisterCore();
    World::Create("fighter").Add<NormalPlayerController>();
    World::Clear(true);
}
