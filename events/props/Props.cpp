/*
 * Hands the prop types to the type system in a single call. Nothing here finds a type by itself: a
 * new one needs its header above and its name in one of the lists.
 */
#include "events/props/Props.h"

#include "events/props/AnimateRoundStartTrovalis.h"
#include "events/props/BlinkArea.h"
#include "events/props/BossObjects.h"
#include "events/props/LevelProps.h"
#include "events/props/OnScreen.h"
#include "events/props/SkyTransitions.h"
#include "events/props/SmallBosses.h"
#include "events/props/SpriteAnimatorTimeControled.h"
#include "events/props/StageClearDisabler.h"
#include "events/props/Television.h"

void RegisterProps() {
    RegisterTypes<AnimateRoundStartTrovalis, BlinkArea, OnScreen, SpriteAnimatorTimeControled,
                  StageClearDisabler>();
    // AirborneLevelObject is not in the list; it serves as the base of BigBossEvent, LorvatObject
    // and TatalmiroObject.
    RegisterTypes<BigBossEvent, BigBossIntroSound, CyberVelmoObject, DonaFizziaObject, EspirroObject,
                  HardOkkoObject, LorvatObject, SrWilmaroObject, TatalmiroObject>();
    RegisterTypes<BombOrderInLayerCalculator, CameraPicture, ControlTVRenderTextureVisibility, EnableCollider,
                  IslandObject, Level01SkyTransition, Level03SkyTransition, MultSpriteLerp, OndasObject>();
}
