/*
 * Makes the core known to the engine in one call: first its component types, then its scene calls,
 * and last the two calls that Rooms is told to allow.
 */
#include "core/Core.h"

#include "core/animation/ChangeMaterialShader.h"
#include "core/animation/ClipCues.h"
#include "core/animation/MaterialPropertyApplyMultiPalettes.h"
#include "core/animation/MaterialPropertyApplyPalette.h"
#include "core/animation/NormalPlayerAnimation.h"
#include "core/attack/MoveUpgrades.h"
#include "core/attack/NormalPlayerColliderInfo.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "core/object/AnimatedSpriteObject.h"
#include "core/object/SceneCalls.h"
#include "core/projectile/EnergyBallColliderInfo.h"
#include "core/projectile/EnergyBallFixedDestroy.h"
#include "engine/service/Rooms.h"

void RegisterCore() {
    // A type that isn't in this list isn't registered by this call. EnergyBall is absent, for
    // example, while EnergyBallFixedDestroy, which is described as derived from it, is here.
    RegisterTypes<DynamicObject, SimpleDynamicObject, DynamicLevelObject, DynamicLevelObjectView,
                  AnimatedSpriteObject, AABBObjectBehaviour, GenericAABB, Wall, CollisionMap,
                  PlayableCharacter, PlayableCharacterList, ComboList, MoveUpgrades, NormalPlayerController,
                  NormalPlayerColliderInfo, NormalPlayerAnimation, PlayerInput, Shadow, ClipCues,
                  EnergyBallFixedDestroy, EnergyBallColliderInfo, SpecialContent,
                  MaterialPropertyApplyPalette, MaterialPropertyApplyMultiPalettes, ChangeMaterialShader>();
    RegisterSceneCalls();
    // The calls are given as text, so the compiler won't notice if a name here no longer fits the
    // one that is used elsewhere.
    for (const char* call : {"RequestSpecial", "ForceSpecial"}) Rooms::AllowCall(call);
}
