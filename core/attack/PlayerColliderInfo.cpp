#include "core/attack/PlayerColliderInfo.h"

#include "core/fighter/PlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(PlayerColliderInfo, FrameBox, FIELDS(enum_colliderType), METHODS())
