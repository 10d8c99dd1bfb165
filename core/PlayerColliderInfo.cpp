/*
 * Describes enum_colliderType; the box's owner and in-use flag are left out.
 */
#include "core/PlayerColliderInfo.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(PlayerColliderInfo, FrameBox, FIELDS(enum_colliderType), METHODS())
