#include "enemies/Brains.h"

#include "engine/object/Read.h"

#define PUNCHES f_punchMinDistance, f_punchMaxDistance, i_punchChance
#define KICKS f_kickMinDistance, f_kickMaxDistance, f_timeToKickAttack, i_kickChance
#define HOLDS f_timeToGrabAttack, i_grabChance
#define JUMPS f_distanceToJump, f_distaceToKick, i_airKickChance
#define RUNS f_startBlitzDistance, f_blitzRunDistance, f_blitzAttackDistance, i_blitzChance

DESCRIBE(SujinhoIA, EnemyIA, FIELDS(PUNCHES, f_timeToAttack, i_changeSideChance), METHODS())
DESCRIBE(MirvelIA, EnemyIA, FIELDS(PUNCHES, f_timeToAttack, i_changeSideChance), METHODS())
DESCRIBE(SpiritualHandIA, EnemyIA, FIELDS(PUNCHES, f_timeToAttack, i_changeSideChance), METHODS())
DESCRIBE(KezIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, KICKS, RUNS, i_changeSideChance), METHODS())
DESCRIBE(TigreIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, RUNS, i_changeSideChance), METHODS())
DESCRIBE(DonaFizziaIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, HOLDS, i_changeSideChance), METHODS())
DESCRIBE(PunkIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, HOLDS, i_changeSideChance), METHODS())
DESCRIBE(BoxeadorIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, HOLDS, RUNS, i_changeSideChance),
         METHODS())
DESCRIBE(TetinhaIA, EnemyIA, FIELDS(PUNCHES, f_timeToPunchAttack, HOLDS, RUNS, i_changeSideChance), METHODS())
DESCRIBE(Lorvat66IA, EnemyIA,
         FIELDS(PUNCHES, f_timeToPunchAttack, KICKS, HOLDS, JUMPS, RUNS, i_changeSideChance), METHODS())
