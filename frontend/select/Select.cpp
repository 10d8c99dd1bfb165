/*
 * Registers the component types of the character select, offline and online, in a single
 * RegisterTypes call.
 */
#include "frontend/select/Select.h"

#include "frontend/select/CharSelectGUI.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "frontend/select/RosterBoard.h"

void RegisterSelect() {
    RegisterTypes<CharSelectController, CharSelectGUI, CharSelectSlot, NetworkCharSelectOnRoom,
                  PlayerSelectionAudioList, RosterBoard>();
}
