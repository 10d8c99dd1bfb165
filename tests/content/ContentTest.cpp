// Every template and scene can be made, so that mistakes in content are found before a player does.
#include <gtest/gtest.h>

#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Node.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "start/Game.h"

TEST(Content, TemplatesAndScenesHaveNoMistakes) {
    Game::Start();
    for (const std::string& name : Content::TemplateNames()) try {
            World::Spawn(name);
            World::Clear(true);
        } catch (const ContentError& error) {
            ADD_FAILURE() << error.what();
        }
    for (const std::string& name : Content::SceneNames()) try {
            Scenes::Load(name);
            for (int i = 0; i < 30; ++i) Loop::Frame(1 / 60.f);
            World::Clear(true);
        } catch (const ContentError& error) {
            ADD_FAILURE() << error.what();
        }
}
