/*
 * Sets an action back to its defaults, except for b_lastHitBoss.
 */
#include "core/ActionStruct.h"

void ActionStruct::Reset() {
    // Kept aside first, because the assignment below overwrites the whole struct.
    bool lastHitBoss = b_lastHitBoss;
    *this = {};
    b_lastHitBoss = lastHitBoss;
}
