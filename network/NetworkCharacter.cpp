/*
 * Carries a fighter from its owner's machine to the copies: WriteState sends the record and the
 * actions gathered since the last state, and ReadState fills the copy and queues those actions.
 * Outside play neither does anything.
 */
#include "network/NetworkCharacter.h"

#include "core/fighter/NormalPlayerController.h"
#include "gui/StageGUI.h"

DESCRIBE(NetworkCharacter, Component, FIELDS(), METHODS())

void NetworkCharacter::Created() { controller = Get<NormalPlayerController>(); }

void NetworkCharacter::CheckInputs() {
    if (controller) controller->online.CheckInputs();
}

bool NetworkCharacter::IsInPlay() const { return controller && !PauseNetworkVO && StageGUI::IsStagePlayed(); }

void NetworkCharacter::WriteState(ValueStream& out) {
    if (!IsInPlay()) return;
    out.Write(controller->online.GeneratePlayerVO(), controller->list_generatedPlayerActions);
    // Emptied once written, or the next state would make the copies repeat these actions.
    controller->ClearGeneratedPlayerActions();
}

void NetworkCharacter::ReadState(ValueStream& in) {
    NormalPlayerVO vo;
    std::vector<ActionStruct> actions;
    if (!IsInPlay() || !in.Read(vo, actions)) return;
    controller->online.FillFromPlayerVO(vo);
    for (const ActionStruct& action : actions) controller->AddActionForExecution(action);
}
