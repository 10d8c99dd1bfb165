/*
 * On creation, sets the target's frame once by platform flag: PS4, PS3 and PSVita share one look,
 * XBoxOne has its own, and all others get the generic one.
 */
#include "gui/menu/JoystickButtonSprite.h"

#include "core/Utils.h"
#include "engine/object/Read.h"

DESCRIBE(JoystickButtonSprite, Component,
         FIELDS(targetSprite, buttonXBox360, buttonXBoxOne, buttonDualShock, buttonGeneric), METHODS())

void JoystickButtonSprite::Created() {
    if (!targetSprite) return;
    const int platform = Utils::CurrentPlatformToFlag();
    targetSprite->SetFrame(platform & (PS4 | PS3 | PSVita) ? buttonDualShock
                           : platform & XBoxOne            ? buttonXBoxOne
                                                           : buttonGeneric);
}
