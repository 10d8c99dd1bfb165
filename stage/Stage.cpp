#include "stage/Stage.h"

#include "stage/CameraController.h"
#include "stage/CameraShake.h"
#include "stage/CameraTargetController.h"
#include "stage/GameVersusSession.h"
#include "stage/Scenery.h"
#include "stage/StageReferences.h"

void RegisterStage() {
    RegisterTypes<GameSession, GameVersusSession, Scenery>();
    RegisterTypes<AdjustShakeableObject, CameraController, CameraShake, CameraTargetController,
                  StageReferences>();
    CameraShake::GameStarts();
}
