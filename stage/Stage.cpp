#include "stage/Stage.h"

#include "stage/BugKiller.h"
#include "stage/Gym.h"
#include "stage/HitKillCollider.h"
#include "stage/HitSparkContainer.h"
#include "stage/StageController_Trovalis.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraShake.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/HandheldScreen.h"
#include "stage/camera/StageReferences.h"
#include "stage/scenery/BlinkSprites.h"
#include "stage/scenery/GenericShadow.h"
#include "stage/scenery/LayerSorting.h"
#include "stage/scenery/ParallaxLayer.h"
#include "stage/scenery/ParticlesLayerOrder.h"
#include "stage/scenery/PauseAnimations.h"
#include "stage/scenery/PauseParticles.h"
#include "stage/scenery/Scenery.h"
#include "stage/scenery/SceneryAnimations.h"
#include "stage/scenery/SceneryMovers.h"
#include "stage/scenery/StaticSpriteBatcher.h"
#include "stage/scenery/WaitingBoxBlink.h"
#include "stage/session/GameVersusSession.h"
#include "stage/waves/EndlessWave.h"
#include "stage/waves/TriggerOnWave.h"
#include "stage/waves/Veterans.h"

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
                  TriggerOnWaveDisable, Veterans, Wave>();
    CameraShake::GameStarts();
}
