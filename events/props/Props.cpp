#include "events/props/Props.h"

#include "events/props/BecameVisibleDispatcher.h"
#include "events/props/BlinkArea.h"
#include "events/props/BossObjects.h"
#include "events/props/DynamicObjectTrigger.h"
#include "events/props/LevelProps.h"
#include "events/props/OnScreen.h"
#include "events/props/PlayerProximityTrigger.h"
#include "events/props/SkyTransitions.h"
#include "events/props/SmallBosses.h"
#include "events/props/SpriteAnimatorTimeControled.h"
#include "events/props/StageClearDisabler.h"
#include "events/props/Television.h"
#include "events/props/VisibleInFrustum.h"

void RegisterProps() {
    RegisterTypes<BecameVisibleDispatcher, BlinkArea, ConfigurableFrustumEvent, DynamicObjectTrigger,
                  OnScreen, SpriteAnimatorTimeControled, StageClearDisabler, VisibleInFrustum,
                  VisibleInFrustumTurnOnOff>();
    RegisterTypes<BigBossEvent, BigBossIntroSound, CyberVelmoObject, DonaFizziaObject, EspirroObject,
                  HardOkkoObject, LorvatObject, SrWilmaroObject, TatalmiroObject>();
    RegisterTypes<BombOrderInLayerCalculator, CameraPicture, ControlTVRenderTextureVisibility, EnableCollider,
                  IslandObject, Level01SkyTransition, Level03SkyTransition, MultSpriteLerp, OndasObject,
                  PlayerProximityTrigger>();
}
