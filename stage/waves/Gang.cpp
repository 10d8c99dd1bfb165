/*
 * Turns one description of a wave into the WaveConfig of a difficulty. At first applies the
 * difference of that difficulty, then adds the one for a further player up to three times, for
 * two, three and four players.
 */
#include "stage/waves/Gang.h"

#include <algorithm>

#include "engine/object/Read.h"

DESCRIBE_RECORD(Gang, who, rare, rareShare, seconds, atOnce, attackers, easy, hard, elite, second)
DESCRIBE_RECORD(Gang::Difference, also, seconds, atOnce, attackers)

static Gang With(Gang gang, const Gang::Difference& more) {
    gang.who.insert(gang.who.end(), more.also.begin(), more.also.end());
    // Wave calls enemies only while time is left, so a negative difference must not bring it to 0.
    // Likewise 3 at once with -4 becomes 1.
    gang.seconds = std::max(gang.seconds + more.seconds, 0.1f);
    gang.atOnce = std::max(gang.atOnce + more.atOnce, 1);
    gang.attackers = std::max(gang.attackers + more.attackers, 1);
    return gang;
}

WaveConfig Gang::At(Game_Difficulty difficulty) const {
    using enum Game_Difficulty;
    const Gang one = With(*this, difficulty == OKKO    ? easy
                                 : difficulty == HARD  ? hard
                                 : difficulty == ELITE ? elite
                                                       : Difference{});
    // 3 at once and 2 more per player make 3, 5, 7 and 9.
    const Gang two = With(one, second), three = With(two, second), four = With(three, second);
    return {one.seconds, rareShare,     one.who,      rare,
            one.atOnce,  one.attackers,                                 //
            two.who,     rare,          two.atOnce,   two.attackers,    //
            three.who,   rare,          three.atOnce, three.attackers,  //
            four.who,    rare,          four.atOnce,  four.attackers};
}
