/*
 * Registers the components of the launch scene and the small scene helpers.
 */
#include "frontend/boot/Boot.h"

#include "frontend/boot/LaunchGame.h"
#include "frontend/boot/SceneHelpers.h"

void RegisterBoot() {
    RegisterTypes<LaunchGameController, LaunchGameGUI, RefreshLocalizedStrings, TiledSpriteColorAnimator,
                  _trovalis_SceneParticleScale>();
}
