/*
 * Registers the lobby's components, from its controller and windows down to single lines and
 * inputs, in one call; a new lobby component has to join this list.
 */
#include "lobby/Lobby.h"

#include "lobby/LobbyGUI.h"
#include "lobby/NetworkCreateJoinRoom.h"
#include "lobby/views/Forms.h"
#include "lobby/views/RoomInfoGUI.h"
#include "lobby/views/RoomListGUI.h"

void RegisterLobby() {
    using namespace OnlineScreen;
    RegisterTypes<CreateRoomGUI, InsertPasswordGUI, LobbyController, LobbyGUI, NetworkCreateJoinRoom,
                  PopupGUI, RoomInfoGUI, RoomListGUI, RoomScrollLine, SearchGUI, SettingSwitchContainer,
                  SettingTextContainer, TextInputController>();
}
