// The buttons that fighters and menus know. Saved controls name them by number.
#pragma once

#include "engine/object/Describe.h"

enum class INPUT_TYPE { UP, DOWN, LEFT, RIGHT, PUNCH, KICK, JUMP, SUPER, SPECIAL, START, GUIACTION, GUIBACK };
NAMED_VALUES(INPUT_TYPE, UP, DOWN, LEFT, RIGHT, PUNCH, KICK, JUMP, SUPER, SPECIAL, START, GUIACTION, GUIBACK)
