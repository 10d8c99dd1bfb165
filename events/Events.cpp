/*
 * Registers all event code by calling each family in turn, from cutscenes to the tutorial; a new
 * family adds its call here.
 */
#include "events/Events.h"

#include "events/cutscene/Cutscenes.h"
#include "events/props/Props.h"
#include "events/scripts/Scripts.h"
#include "events/setpieces/SetPieces.h"
#include "events/triggers/Triggers.h"
#include "events/tutorial/TutorialController.h"

void RegisterEvents() {
    RegisterCutscenes();
    RegisterProps();
    RegisterScripts();
    RegisterSetPieces();
    RegisterTriggers();
    RegisterTutorial();
}
