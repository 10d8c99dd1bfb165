/*
 * Makes the cutscene components and the kinds of step known in one call.
 */
#include "events/cutscene/Cutscenes.h"

#include "events/actions/Actions.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ActionListManager.h"
#include "events/cutscene/ConstantID.h"
#include "events/cutscene/MissedScenes.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "events/cutscene/PlayerInputSwitch.h"
#include "events/dialog/DialogBox.h"

void RegisterCutscenes() {
    RegisterTypes<ActionList, ActionListManager, ConstantID, Cutscene, DialogBox, MissedScenes,
                  PlayerControllerContainer, PlayerInputSwitch, RuntimeActionList, UniqueId>();
    // Must come before a scene with steps is read: the reader finds a step by its registered title
    // and reports one it doesn't know as a mistake.
    RegisterFlowActions();
    RegisterGameActions();
    RegisterDialogActions();
    RegisterLeavingActions();
    RegisterSoundActions();
    RegisterCharacterActions();
    RegisterCameraActions();
    RegisterObjectActions();
    RegisterAnimationActions();
}
