/*
 * Picks the table row for a number of players and fills its gaps.
 */
#include "bosses/framework/BossLife.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(BossLife, f_lifeForOnePlayer, f_firstRangeForOnePlayer, f_secondRangeForOnePlayer,
                f_lifeForTwoPlayer, f_firstRangeForTwoPlayer, f_secondRangeForTwoPlayer, f_lifeForThreePlayer,
                f_firstRangeForThreePlayer, f_secondRangeForThreePlayer, f_lifeForFourPlayer,
                f_firstRangeForFourPlayer, f_secondRangeForFourPlayer)

BossLife::Row BossLife::For(size_t players) const {
    constexpr float ENDLESS = 99999;
    const Row rows[] = {{f_lifeForOnePlayer, f_firstRangeForOnePlayer, f_secondRangeForOnePlayer},
                        {f_lifeForTwoPlayer, f_firstRangeForTwoPlayer, f_secondRangeForTwoPlayer},
                        {f_lifeForThreePlayer, f_firstRangeForThreePlayer, f_secondRangeForThreePlayer},
                        {f_lifeForFourPlayer, f_firstRangeForFourPlayer, f_secondRangeForFourPlayer}};
    // This also ends the descent below: if even the row for one player is empty, For(0) gives the
    // endless life.
    if (players < 1 || players > std::size(rows)) return {ENDLESS, ENDLESS, ENDLESS};
    Row row = rows[players - 1];
    // The whole row is passed over, its ranges too.
    if (row.life <= 0) return For(players - 1);
    // A life of 900 without ranges gets 600 and 300.
    if (row.firstRange <= 0) row.firstRange = row.life * 2 / 3;
    if (row.secondRange <= 0) row.secondRange = row.life / 3;
    return row;
}
