/*
 * Hands a seat's fighter another input and later gives the kept one back; only the fighter's
 * controller is rewired, and a seat without one is passed over.
 */
#include "events/cutscene/PlayerInputSwitch.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "platform/devices/IPlatformInput.h"
#include "stage/session/PlayerSlot.h"

DESCRIBE(PlayerInputSwitch, Component, FIELDS(), METHODS())

static void Drive(const PlayerSlot& seat, const std::shared_ptr<UserInput>& input) {
    if (seat.m_playerController) seat.m_playerController->input_playerInput->SetOriginalUserInput(input);
}

// RestoreOriginalInput does nothing until this has kept an input.
void PlayerInputSwitch::StoreOriginalInput(const PlayerSlot& seat) {
    if (!originalInput) originalInput = seat.m_playerInput;
}

void PlayerInputSwitch::RestoreOriginalInput(const PlayerSlot& seat) {
    if (originalInput) Drive(seat, originalInput);
}

void PlayerInputSwitch::SwitchInput(const PlayerSlot& seat, std::shared_ptr<UserInput> input) {
    currentInput = std::move(input);
    Drive(seat, currentInput);
}
