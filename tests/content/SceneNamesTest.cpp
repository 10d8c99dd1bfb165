/*
 * Compares the file names in content/scenes, without their extensions, with SceneName::ALL both
 * ways and in whatever order they come.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "stage/session/SceneNames.h"

TEST(Content, EverySceneThatIsNamedExistsAndEverySceneHasAName) {
    std::vector<std::string> scenes;
    for (const auto& file : std::filesystem::directory_iterator("content/scenes"))
        if (file.is_regular_file()) scenes.push_back(file.path().stem());
    EXPECT_THAT(scenes, testing::UnorderedElementsAreArray(SceneName::ALL));
}
