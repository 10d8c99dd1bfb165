// The one place that connects to the room service, creates and joins rooms, and on the host hands out the two
// seats. It listens for the whole run of the program, and tells the screens what happened by its events.
#pragma once

#include <functional>
#include <memory>

#include "engine/routine/Routine.h"
#include "engine/service/Rooms.h"

class IPlatformInput;
namespace Rooms {
class Knock;
}

class NetworkSessionManager : public Object {
public:
    enum class ErrorType {
        None,
        Generic,
        RoomFull,
        RoomNameEmpty,
        RoomNameAlreadyUsed,
        RoomNameInvalid,
        PasswordIncorrect,
        MaxUser,
        Internet,
        EnteringRoom,
        ServerMaintenance,
        JoinFailedInvalidRoom,
    };
    using JoinedOrFailedToConnect = std::function<void(bool success, const std::string& msg)>;
    using Device = std::shared_ptr<IPlatformInput>;

    // The properties of rooms and players. A seat's number follows those that end in '_'.
    static constexpr const char *KEY_NUM_PLAYERS = "NumPlayers", *KEY_PLAYER_SLOT = "Slot_",
                                *KEY_PLAYER = "Player", *KEY_SLOT_NEW = "Slot_New_",
                                *KEY_CLIENT_SLOTS = "MySlots";
    static constexpr const char *KEY_SHOP_PLAYER_SLOT = "ShopPlayerSlot_",
                                *KEY_SHOP_PLAYER_SLOT_CHANGE = "ShopPlayerSlotChange";
    static constexpr const char *KEY_MODE = "Mode", *KEY_DIFFICULT = "Difficult",
                                *KEY_FRIENDLY_FIRE = "FriendlyFire", *KEY_DIALOG = "Dialog";
    static constexpr const char* KEY_PASSWORD = "Password";  // reserved: no property ever holds one
    static constexpr const char *KEY_LEVEL = "Level", *KEY_NEXT_LEVEL = "NextLevel",
                                *KEY_LAST_LEVEL_UNLOCK = "LastLevelUnlock",
                                *KEY_LEVEL_EX1_UNLOCKED = "LevelEX1Unlocked",
                                *KEY_LEVEL_EX2_UNLOCKED = "LevelEX2Unlocked";
    static constexpr const char *KEY_ONLINE_SERVICE = "OnlineService", *KEY_PLATFORM_FLAG = "PlatformFlag";

    // The host's answers in place of a seat.
    static constexpr int ERROR_JOINING_ROOM_FULL = -1, ERROR_JOINING_ROOM_FAILED = -2,
                         ERROR_JOINING_ROOM_TIMEOUT = -3;

    // ---- Connecting. The callback hears of the next outcome, once.

    static Routine Connect(JoinedOrFailedToConnect callback = {});
    static void TryConnectOnServer(JoinedOrFailedToConnect callback = {}, Rooms::Knock* friends = nullptr);
    // A quick match takes the first room with a place, or opens one; nobody hands out seats in it.
    static void ConnectToAnyRoom(JoinedOrFailedToConnect callback = {});
    static void ConnectToFriendRoom(const std::string& friendId, JoinedOrFailedToConnect callback = {});
    static inline bool IsQuickMatch = true;  // until the first Connect

    static void PlayInOfflineMode(JoinedOrFailedToConnect callback = {});  // alone, in a room of this machine
    static void PlayInOnlineMode();                                        // leaves that room

    // ---- Rooms. A seat follows by NetworkEventManager::OnPlayerSlotRequestEvent.

    // The password locks a room that is created, and opens one that is joined. Within the room of that name
    // it asks for a further seat. `input` only comes back with a failure.
    static void CreateOrJoinToRoom(const std::string& roomName, bool create, int playerId = 0,
                                   const Device& input = nullptr,
                                   const std::optional<Properties>& customProperties = {},
                                   const std::string& password = "");

    // The host's. `playerId` is the character that the seat begins with; -1: none yet.
    static void TryAllocateNewSlot(const RoomPlayer& player, int playerId);
    static int AllocateNewSlot(int& numPlayers, int playerId);  // the seat, or ERROR_JOINING_ROOM_FULL

    // For test scenes.
    static bool ChooseCharater(int slot, int characaterIdx);
    static Properties CreateOrGetRoomCustomProperties();

    static Event<const std::string&, ErrorType> OnRoomErrorMsg;  // too many users
    static Event<const std::string&, ErrorType, const Device&> OnRoomCreatedJoinedFailedEvent;
    static Event<> OnRoomCreatedSuccessfulEvent, OnLeftRoomSucessfulEvent, OnPlayerJoinedLobby;
    // These two bring only what has changed; Rooms::Sender() is who changed it.
    static Event<const Properties&> OnRoomPropertiesChangedEvent;
    static Event<const RoomPlayer&, const Properties&> OnPlayerPropertiesChangedEvent;
    static Event<const RoomPlayer&, const Properties&> OnPlayerDisconnectEvent;  // with all of that player's
    static Event<const RoomPlayer&> OnMasterClientSwitchedEvent;
    static Event<const std::string&> OnPlayerConnectionFailEvent, OnAuthenticationFailedEvent;
    static Event<> OnDisconnect;  // after a failed connection too

    static NetworkSessionManager& GetInstance();  // it listens from the first call on

private:
    NetworkSessionManager();
    void ListenToService();
    void ListenToLobby();
    void ListenToRoom();
    void Report(bool success, const std::string& msg = "");
    void OnConnected();
    void OnRoomListArrived();
    void OnJoinFailed(RoomError error);

    JoinedOrFailedToConnect storedCallback;
    std::string customRoomName, playerName;
    bool seeksAnyRoom = false;
};
