#include "core/object/AnimatedSpriteObject.h"
#include "core/object/Singleton.h"
#include "tests/support/Playground.h"

class Door : public DynamicLevelObject {
public:
    int steps = 0;
    void MovimentationProcessor() override { ++steps; }
    DESCRIBED
};
DESCRIBE(Door, DynamicLevelObject, FIELDS(), METHODS())

TEST(LevelObject, RestsWhileTheWorldStandsStillAndSaysSoOnce) {
    Playground street;
    Door& door = World::Create("door").Add<Door>();
    std::string heard;
    door.OnPause.Add(door, [&] { heard += "pause "; });
    door.OnResume.Add(door, [&] { heard += "resume "; });
    door.OnTrigger.Add(door, [&] { heard += "trigger "; });
    street.Step();
    StageController::IsGamePaused = true;
    street.Step(2);
    StageController::IsGamePaused = false, StageController::SpecialInAction = true;  // no free frame between
    street.Step();
    StageController::SpecialInAction = false;
    street.Step();
    door.Host().Send("Interact");
    EXPECT_EQ(heard, "pause resume trigger ");
    EXPECT_EQ(door.steps, 2);
    EXPECT_FALSE(door.TryPlayAnimation("open"));  // it has no sprite
}

class Jukebox : public Singleton<Jukebox> {
public:
    DESCRIBED
};
DESCRIBE(Jukebox, Component, FIELDS(), METHODS())

class Score : public AutoLoadPersistentSingleton<Score> {
public:
    DESCRIBED
};
DESCRIBE(Score, Component, FIELDS(), METHODS())

TEST(Singletons, TheFirstOneStays) {
    Playground street;
    Jukebox& first = World::Create("first").Add<Jukebox>();
    Ref<SceneObject> second = &World::Create("second");
    second->Add<Jukebox>();
    EXPECT_FALSE(second);
    EXPECT_EQ(Jukebox::instance(), &first);
    World::Destroy(first.Host());
    EXPECT_FALSE(Jukebox::instanceExists());
}

TEST(Singletons, SomeComeWhenTheyAreAskedFor) {
    Playground street;
    EXPECT_FALSE(Score::instanceExists());
    Score* score = Score::instance();
    EXPECT_EQ(score->Host().Name(), "Score");
    EXPECT_EQ(Score::instance(), score);
    EXPECT_EQ(World::FindAll<Score>().size(), 1u);
}
