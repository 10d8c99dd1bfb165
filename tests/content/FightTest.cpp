// The figures of the cast: whoever is played can hold its own.
#include <gtest/gtest.h>

#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "start/Game.h"

// Presses punch as soon as it does anything, until the enemy lies or a few seconds have passed.
static int HitsUntilKnockDown(NormalPlayerController& fighter, NormalPlayerController& enemy) {
    auto buttons = std::make_shared<DummyPlayerInput>();
    fighter.input_playerInput->SetUserInput(buttons);
    int hits = 0;
    for (int frame = 0; frame < 240 && !enemy.IsIn(PLAYER_STATE::STUN); ++frame) {
        float life = enemy.f_currentLife;
        buttons->ResetAll();
        if (frame % 4 == 0) buttons->PunchPressed(true);
        Loop::Frame(1 / 60.f);
        hits += enemy.f_currentLife < life;
    }
    return enemy.IsIn(PLAYER_STATE::STUN) ? hits : 0;
}

TEST(Cast, EveryPlayersPunchesEndInAKnockDown) {
    Game::Start();
    for (const auto& character : PlayableCharacterList::Get()) {
        if (character->characterID >= 50) continue;
        auto& fighter = *World::Spawn(character->resourcePath, {100, 40}).Get<NormalPlayerController>();
        auto& enemy = *World::Spawn("Fighters/nip", {144, 40}).Get<NormalPlayerController>();
        int hits = HitsUntilKnockDown(fighter, enemy);
        EXPECT_TRUE(hits == 4 || hits == 5) << character->resourcePath << " " << hits;
        EXPECT_GT(enemy.f_currentLife, 0) << character->resourcePath;
        World::Destroy(fighter.Host());
        World::Destroy(enemy.Host());
        Loop::Frame(1 / 60.f);
    }
    World::Clear(true);
}

TEST(Cast, EnemiesStandEightToFifteenLightBlows) {
    Game::Start();
    float blow = World::Spawn("Fighters/rook")
                     .Get<NormalPlayerController>()
                     ->attacks.info_attacks.attackInfo_commonPunch->GetAttackConfigurations()
                     ->f_damage;
    for (const auto& character : PlayableCharacterList::Get()) {
        if (character->characterID < 50) continue;
        float blows = World::Spawn(character->resourcePath).Get<NormalPlayerController>()->f_maxLife / blow;
        EXPECT_TRUE(blows >= 8 && blows <= 15) << character->resourcePath << " " << blows;
    }
    World::Clear(true);
}
