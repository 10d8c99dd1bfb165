#include "core/attack/ActionStruct.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(ActionStruct, list_attackTypes, i_action, f_timeToCallNextAction, b_clear, i_randomNumber,
                b_side, b_lastHitBoss)

void ActionStruct::Reset() {
    bool lastHitBoss = b_lastHitBoss;
    *this = {};
    b_lastHitBoss = lastHitBoss;
}
