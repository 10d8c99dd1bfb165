/*
 * Raises an enemy to the rank its kind has in this scene. Promote finds the Veterans component,
 * lets RankOf look up the character, scales life, points and the damage of what BlowsOf collects,
 * and changes the palette. The factors are multiplied into the present values, so a second call
 * would raise them again.
 */
#include "stage/waves/Veterans.h"

#include <algorithm>
#include <cmath>

#include "core/attack/Combo.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sprite/Sprite.h"

DESCRIBE(Veterans, Component, FIELDS(ranks, seasoned, hardened, feared), METHODS())
DESCRIBE_RECORD(Veterans::Rank, palette, life, damage, points)

const Veterans::Rank* Veterans::RankOf(const NormalPlayerController& enemy) const {
    auto isIn = [&](const WaveConfig::Enemies& kinds) {
        return std::ranges::any_of(
            kinds, [&](const auto& kind) { return kind && kind->characterID == enemy.i_characterID; });
    };
    // Asked from the top, so a kind in several lists gets its highest rank.
    return isIn(feared) ? &ranks[2] : isIn(hardened) ? &ranks[1] : isIn(seasoned) ? &ranks[0] : nullptr;
}

static std::vector<std::shared_ptr<AttackInfo>> BlowsOf(const PlayerAttacksInfo& all) {
    // Pointers are copied, not the attacks, so what Promote changes is the data that info_attacks
    // refers to. Unset ones drop out at the end.
    std::vector blows{
        all.attackInfo_commonPunch,      all.attackInfo_commonKick,        all.attackInfo_jumpPunch,
        all.attackInfo_jumpKick,         all.attackInfo_areaSpecialAttack, all.attackInfo_punchBreak,
        all.attackInfo_kickBreak,        all.attackInfo_grabCommonAttack,  all.attackInfo_grabFinisherAttack,
        all.attackInfo_grabForwardThrow, all.attackInfo_grabBackThrow,     all.attackInfo_grabSuplexThrow};
    auto add = [&](const auto& more) { blows.insert(blows.end(), more.begin(), more.end()); };
    add(all.list_blitzPunch);
    add(all.list_blitzKick);
    for (const Ref<ComboList>& chains : all.list_combos)
        for (const Combo& chain : chains->comboList) add(chain.attackList);
    std::erase(blows, nullptr);
    return blows;
}

void Veterans::Promote(NormalPlayerController& enemy) {
    const Veterans* veterans = World::FindFirst<Veterans>();
    const Rank* rank = veterans ? veterans->RankOf(enemy) : nullptr;
    if (!rank) return;
    enemy.f_currentLife = enemy.f_maxLife = std::round(enemy.f_maxLife * rank->life);
    // Rounded to tens: 250 with a factor of 1.25 is 312.5, which becomes 310.
    enemy.i_deahtPoints = int(std::lround(float(enemy.i_deahtPoints) * rank->points / 10)) * 10;
    for (const auto& blow : BlowsOf(enemy.attacks.info_attacks))
        for (const auto& level : blow->list_configurations) level->f_damage *= rank->damage;
    // Sprites whose collection lacks the palette keep the one they have.
    for (Sprite* sprite : enemy.Host().GetAllBelow<Sprite>())
        if (sprite->collection && sprite->collection->FindPalette(rank->palette))
            sprite->palette = rank->palette;
}
