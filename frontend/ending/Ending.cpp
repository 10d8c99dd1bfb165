/*
 * Makes the component types of the credits, the ending and the curtain scene known to the engine
 * in one call.
 */
#include "frontend/ending/Ending.h"

#include "frontend/ending/CreditsGUI.h"
#include "frontend/ending/CreditsParts.h"
#include "frontend/ending/FinalSceneController.h"
#include "frontend/ending/GameOverAnimation.h"

void RegisterEnding() {
    RegisterTypes<CreditsController, CreditsGUI, CreditsMask, CreditsName, CreditsTextGenerator,
                  FinalSceneController, GameOverAnimation>();
}
