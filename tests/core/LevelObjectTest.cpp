/*
 * Checks how objects in the world behave when it stands still, when they are hidden, when the
 * language changes and when there may be one of a kind. A Playground sets up the world and the
 * tests advance it with Step, so a changed StageController flag shows its effect after the next
 * step. Those flags and the current language are static state that outlives a test, so the tests
 * put them back before they end.
 */
#include "core/object/AnimatedSpriteObject.h"
#include "core/object/SceneCalls.h"
#include "core/object/Singleton.h"
#include "localization/LocalizationTool.h"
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
    // One cause of stillness hands over to the other with no step between them, so the door must
    // not report a resume and a second pause.
    StageController::IsGamePaused = false, StageController::SpecialInAction = true;  // no free frame between
    street.Step();
    StageController::SpecialInAction = false;
    street.Step();
    door.Host().Send("Interact");
    EXPECT_EQ(heard, "pause resume trigger ");
    // Of the five steps, two fall in the pause and one in the special, which leaves the first and
    // the last.
    EXPECT_EQ(door.steps, 2);
    EXPECT_FALSE(door.TryPlayAnimation("open"));  // it has no sprite
}

TEST(LevelObject, ItsPictureHidesAndRestsWithIt) {
    Playground street;
    Door& door = World::Create("door").Add<Door>();
    SceneObject& picture = World::Create("picture", &door.Host());
    auto& sprite = picture.Add<Sprite>();
    auto& animator = picture.Add<SpriteAnimator>();
    // The picture sleeps while the component is added, so that Owner is set before it wakes.
    picture.SetActive(false);
    picture.Add<AnimatedSpriteObject>().Owner = &door;
    picture.SetActive(true);
    bool isSeen = false;
    door.OnVisibilityChange.Add(door, [&](bool isVisible) { isSeen = isVisible; });
    for (bool still : {true, false}) {
        StageController::IsGamePaused = still;
        street.Step();
        EXPECT_EQ(animator.paused, still);
        door.ChangeVisibility(still);
        EXPECT_EQ(sprite.visible, still);
        EXPECT_EQ(isSeen, still);
    }
}

TEST(SceneCalls, ASignStandsThereInItsLanguageOnly) {
    Playground street;
    const Language before = LocalizationTool::CurrentLanguage();
    for (Language spoken : {Language::English, Language::French, Language::Portuguese}) {
        LocalizationTool::InitWithLanguage(spoken);
        std::vector<Ref<SceneObject>> signs;
        for (Language its : {Language::English, Language::French, Language::Portuguese}) {
            signs.push_back(&World::Create("sign"));
            signs.back()->Add<EnableOnLanguage>().language = its;
        }
        street.Step();
        std::string shown;
        for (auto& sign : signs) shown += sign->IsActive() ? '1' : '0';
        // One digit for each sign in the order English, French, Portuguese: with French spoken,
        // the second alone is active.
        EXPECT_EQ(shown, spoken == Language::English ? "100" : spoken == Language::French ? "010" : "001");
    }
    LocalizationTool::InitWithLanguage(before);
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
    // The second Jukebox takes its whole object with it, so the object is held by a Ref, which
    // turns false once it is gone.
    Ref<SceneObject> second = &World::Create("second");
    second->Add<Jukebox>();
    EXPECT_FALSE(second);
    EXPECT_EQ(Jukebox::instance(), &first);
    World::Destroy(first.Host());
    EXPECT_FALSE(Jukebox::instanceExists());
}

TEST(Singletons, SomeComeWhenTheyAreAskedFor) {
    Playground street;
    // Asking whether one exists must not create it, while instance() does.
    EXPECT_FALSE(Score::instanceExists());
    Score* score = Score::instance();
    EXPECT_EQ(score->Host().Name(), "Score");
    EXPECT_EQ(Score::instance(), score);
    EXPECT_EQ(World::FindAll<Score>().size(), 1u);
}
