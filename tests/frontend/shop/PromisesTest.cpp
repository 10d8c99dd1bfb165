// The shop doesn't lie: each move of each fighter, at each level, against somebody who stands in its way.
#include "core/attack/CharUpgradeInfo.h"
#include "core/attack/Combo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/projectile/EnergyBall.h"
#include "tests/frontend/BetweenStages.h"

class ShopPromises : public BetweenStages {
protected:
    struct Outcome {
        int hits = 0, shot = 0;
        float damage = 0;
        bool hasElement = false, fells = false;
    };

    static ActionStruct Prepare(NormalPlayerController& fighter, int move, int level) {
        using enum PLAYER_ACTIONS;
        const bool punches = move % 2 == 0;
        ActionStruct action;
        action.b_side = true;
        action.i_action = int(std::array{BLITZ_PUNCH, BLITZ_KICK, PUNCH, KICK}[size_t(move)]);
        fighter.attacks.BlitzPunchLevelUp(level);
        fighter.attacks.BlitzKickLevelUp(level);
        fighter.attacks.ComboLevelUp(punches, level);
        action.list_attackTypes.assign(
            fighter.attacks.info_attacks.list_combos[0]->comboList[0].attackList.size(),
            punches ? ATTACK_TYPE::PUNCH : ATTACK_TYPE::KICK);
        return action;
    }

    static NormalPlayerController& Spawn(const std::string& name, float x) {
        auto& fighter = *World::Spawn("Fighters/Shop/" + name, {x, 40, 0}).Get<NormalPlayerController>();
        fighter.movement.b_limitPlayerInScreenBounds = false;
        return fighter;
    }

    static Outcome Strike(const std::string& name, int move, int level) {
        NormalPlayerController &fighter = Spawn(name, 100), &victim = Spawn("rook", move < 2 ? 150 : 132);
        victim.b_isEnemy = true;
        victim.f_currentLife = 1000;
        Outcome outcome;
        float life = victim.f_currentLife;
        Step();
        fighter.attacks.MakeAction(Prepare(fighter, move, level), false, false);
        for (int frame = 0; frame < 70; ++frame, Step()) {
            for (int i = 1; i <= 3; ++i)
                if (fighter.GetEnergyBall(i)->b_enabled) outcome.shot = i;
            outcome.hits += victim.f_currentLife < life;
            life = victim.f_currentLife;
            outcome.hasElement |= fighter.Host().Find("Flare")->IsActive();
            outcome.fells |= victim.IsIn(PLAYER_STATE::STUN);
        }
        outcome.damage = 1000 - life;
        World::Destroy(fighter.Host());
        World::Destroy(victim.Host());
        return outcome;
    }
};

TEST_F(ShopPromises, EveryLevelOfEveryMoveHasWhatItsIconsSay) {
    using enum CharUpgradeInfo::Property;
    for (const auto& character : PlayableCharacterList::Get()) {
        if (!character->IsPlayable()) continue;
        const CharUpgradeInfo table = CharUpgradeInfo::Of(character->characterID);
        for (int move = 0; move < 4; ++move) {
            float damageBefore = 0;
            for (int level = move < 2 ? 1 : 0; level <= 3; ++level) {
                SCOPED_TRACE(character->charName_ENG + ", move " + std::to_string(move) + ", level " +
                             std::to_string(level));
                const Outcome outcome = Strike(character->Host().Name(), move, level);
                EXPECT_EQ(outcome.hits, table.Get(move, level, MultiHit) + 1);
                EXPECT_EQ(outcome.shot, table.Get(move, level, Projectile));
                EXPECT_EQ(outcome.hasElement, table.Get(move, level, Elemental) > 0);
                EXPECT_TRUE(outcome.fells);
                EXPECT_GT(outcome.damage, damageBefore);
                damageBefore = outcome.damage;
            }
        }
    }
}
