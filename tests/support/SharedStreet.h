// A street that two players see, each on a machine of its own. Every fighter is there twice, and only bytes
// pass between the two.
//
//   SharedStreet street;
//   auto rook = street.Add({100, 40});
//   street.Hold(rook.own, INPUT_TYPE::RIGHT);
//   street.Wait(1);
//   EXPECT_NEAR(rook.copy.v2_groundReference.x, rook.own.v2_groundReference.x, 5);
#pragma once

#include "core/attack/PlayerColliderInfo.h"
#include "enemies/Enemy.h"
#include "engine/object/Content.h"
#include "gui/InGameGUI.h"
#include "stage/session/GameSession.h"
#include "tests/support/Playground.h"
#include "tests/support/TwoMachines.h"

// Add spawns a fighter on the machine that owns it, lets the room's bytes make the copy on the
// other, and returns both. The constructor registers types and templates first, since spawning
// goes by their names.
class SharedStreet : public Playground {
public:
    struct Shared {
        NormalPlayerController &own, &copy;
    };
    TwoMachines machines;

    SharedStreet() {
        RegisterTypes<Enemy, GameSession, InGameGUI>();
        Content::AddTemplate("Test/Player",
                             R"({"template": "Test/Fighter", "components": {"NetworkPlayer": {}}})");
        // Minimum and maximum are equal, so an enemy's speed doesn't vary from run to run. Walking
        // matches the test fighters' 60 and 40.
        Content::AddTemplate("Test/Enemy",
                             R"({"template": "Test/Fighter", "components": {"NetworkEnemy": {}, "Enemy": {
            "v2_minWalkingSpeed": [60, 40], "v2_maxWalkingSpeed": [60, 40],
            "v2_minRunningSpeed": [120, 60], "v2_maxRunningSpeed": [120, 60]}}})");
        GameState::isOnline = true;
        GameSession::Create(GameSession::FreeSeats());
        auto& screen = World::Create("Screen").Add<InGameGUI>();
        screen.SetEnabled(false);
        screen.m_curViewState = StageGUI::ViewState::Main;
        Step();
    }

    Shared Add(Vector2 place, bool isEnemy = false) { return Add(place, isEnemy, false); }
    Shared AddForSecondPlayer(Vector2 place) { return Add(place, false, true); }

private:
    // The order counts: the copy can be looked up only after Deliver has carried the spawn across.
    // Both share the network id, by which the second player's fighter is found on the first
    // machine.
    Shared Add(Vector2 place, bool isEnemy, bool isSecondPlayers) {
        SceneObject* object = nullptr;
        auto spawn = [&] { object = Rooms::Spawn(isEnemy ? "Test/Enemy" : "Test/Player", place); };
        // The lambda fills in object, which is read below, so this relies on Do having run it
        // before it returns.
        isSecondPlayers ? machines.second.Do(spawn) : spawn();
        Rooms::Deliver();
        const int id = object->Get<NetView>()->Id();
        NetView* copy = isSecondPlayers ? Rooms::FindView(id) : machines.CopyOf(*object->Get<NetView>());
        // Dressing and changing sides are done to own and copy alike, as each machine has its own
        // object.
        Shared fighter{Dress(*object), Dress(copy->Host())};
        for (NormalPlayerController* each : {&fighter.own, &fighter.copy})
            if (isEnemy) ChangeSides(*each);
        // What is on one machine doesn't touch what is on the other.
        NormalPlayerController& elsewhere = isSecondPlayers ? fighter.own : fighter.copy;
        // Elsewhere is whichever of the two lives on the second machine: the copy of a first
        // player's fighter or an enemy, but the original of a second player's. Its boxes get a
        // layer of their own because both machines run in one program.
        for (const Ref<PlayerColliderInfo>& box : elsewhere.list_colliders)
            if (box) box->Host().SetLayer("Elsewhere");
        return fighter;
    }
};
