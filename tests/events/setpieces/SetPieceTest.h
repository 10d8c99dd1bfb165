// A set piece in its scene of tests/scenes.
#pragma once

#include "events/staging/Players.h"
#include "stage/camera/StageReferences.h"
#include "tests/events/CutsceneTest.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

class SetPieceTest : public CutsceneTest {
protected:
    static std::string AddScene(const std::string& name) {
        const std::string file = "tests/scenes/" + name + ".json";
        Content::AddSceneFile(file);
        return file;
    }
    static void Load(const std::string& name, int players = 1) {
        World::Clear(true);
        StartRun(players);
        Scenes::Load(AddScene(name));
        Scenes::ChangeIfAsked();
        PassUntil([&] { return int(PlayersInGame().size()) == players; });
    }
    static float ViewX() { return StageReferences::Main()->minimumPosition.x; }
    static void KillEnemies() {
        for (const Ref<PlayerController>& enemy : Stage().enemies)
            if (enemy && enemy->GetPlayerIsOwner()) enemy->KillPlayer();
    }
};

// Without a game in the test's own process.
class OnlineSetPieceTest : public testing::Test {
protected:
    static void Enter(Side& side, const std::string& name) {
        const std::string file = "tests/scenes/" + name + ".json";
        Content::AddSceneFile(file);
        side.EnterStage(file);
    }
};
