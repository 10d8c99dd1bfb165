#include "core/ActionStruct.h"

void ActionStruct::Reset() {}
