#include "stage/Stage.h"

#include "stage/BlinkSprites.h"
#include "stage/BugKiller.h"
#include "stage/CameraController.h"
#include "stage/CameraShake.h"
#include "stage/CameraTargetController.h"
#include "stage/EndlessWave.h"
#include "stage/GameVersusSession.h"
#include "stage/GenericShadow.h"
#include "stage/Gym.h"
#include "stage/HandheldScreen.h"
#include "stage/HitKillCollider.h"
#include "stage/HitSparkContainer.h"
#include "stage/LayerSorting.h"
#include "stage/ParallaxLayer.h"
#include "stage/ParticlesLayerOrder.h"
#include "stage/PauseAnimations.h"
#include "stage/PauseParticles.h"
#include "stage/Scenery.h"
#include "stage/SceneryAnimations.h"
#include "stage/SceneryMovers.h"
#include "stage/StageController_Trovalis.h"
#include "stage/StageReferences.h"
#include "stage/StaticSpriteBatcher.h"
#include "stage/TriggerOnWave.h"
#include "stage/WaitingBoxBlink.h"

void RegisterStage() {
    RegisterTypes<GameSession, GameVersusSession, Scenery>();
    RegisterTypes<AdjustShakeableObject, CameraController, CameraShake, CameraTargetController,
                  HandheldScreen, ParallaxLayer, StageReferences, StaticSpriteBatcher>();
    RegisterTypes<AnimateRendererSprites, AnimationChangeSpriteAnimator, AnimationRandomizator,
                  ChangeSpriteMaterials>();
    RegisterTypes<AnimatedLightCookie, ArteRotator, ColorAnimator, Environment_Scroll, PlayTextureSequence,
                  ReflectionCameraFollow, SimpleMoveObject>();
    RegisterTypes<BlinkSprites, GenericShadow, Gym, LayerSorting, ParticlesLayerOrder, PauseAnimations,
                  PauseParticles, WaitingBoxBlink>();
    RegisterTypes<BugKiller, EndlessWave, EventTrigger, HitKillCollider, HitSparkAnimatorReset,
                  HitSparkContainer, HitSparkItem, StageController, StageController_Trovalis, TriggerOnWave,
                  TriggerOnWaveDisable, Wave>();
    CameraShake::GameStarts();
}
