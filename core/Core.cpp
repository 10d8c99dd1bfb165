#include "core/Core.h"

#include "core/AnimatedSpriteObject.h"
#include "core/ChangeMaterialShader.h"
#include "core/EnergyBallColliderInfo.h"
#include "core/EnergyBallFixedDestroy.h"
#include "core/MaterialPropertyApplyMultiPalettes.h"
#include "core/MaterialPropertyApplyPalette.h"
#include "core/NormalPlayerAnimation.h"
#include "core/NormalPlayerColliderInfo.h"
#include "core/NormalPlayerController.h"
#include "core/PlayableCharacter.h"
#include "core/PlayerInput.h"
#include "core/SpecialContent.h"
#include "engine/service/Rooms.h"

void RegisterCore() {
    RegisterTypes<DynamicObject, SimpleDynamicObject, DynamicLevelObject, DynamicLevelObjectView,
                  AnimatedSpriteObject, AABBObjectBehaviour, GenericAABB, Wall, CollisionMap,
                  PlayableCharacter, PlayableCharacterList, ComboList, NormalPlayerController,
                  NormalPlayerColliderInfo, NormalPlayerAnimation, PlayerInput, Shadow,
                  EnergyBallFixedDestroy, EnergyBallColliderInfo, SpecialContent,
                  MaterialPropertyApplyPalette, MaterialPropertyApplyMultiPalettes, ChangeMaterialShader>();
    for (const char* call : {"RequestSpecial", "ForceSpecial"}) Rooms::AllowCall(call);
}
