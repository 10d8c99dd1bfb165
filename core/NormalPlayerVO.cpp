/*
 * Defines Set with an empty body: it leaves the flags unchanged.
 */
#include "core/NormalPlayerVO.h"

void NormalPlayerVO::Set(Flag, bool) {}
