// The lobby's link to the service: connects, lists the rooms that one may join, creates and joins, and hands
// a seat that was won to the character select. Whatever fails becomes a popup.
#pragma once

#include <set>

#include "engine/object/Component.h"
#include "lobby/Data.h"
#include "network/NetworkSessionManager.h"

namespace OnlineScreen {

class LobbyController : public Component {
public:
    static inline std::string s_devServerURL;  // asked for its status in place of the usual one
    static inline Event<> OnServerConnected;
    // How the last room was, and the next one begins.
    static inline Game_Mode s_lastMode = Game_Mode::CAMPAIGN;
    static inline Settings s_lastSettings;

    static bool Connected() { return Rooms::GetState() == Rooms::State::Connected && !Rooms::IsOffline(); }
    static int PlayerCount() { return Connected() ? Rooms::UserCount() : 0; }
    static bool ValidRoom(const RoomInfo& room, Game_Mode aMode = GameState::currentPlayMode);
    static std::vector<Data> GetFreeRooms();
    static std::optional<RoomInfo> GetRoomInfoByName(const std::string& aRoomName);
    static std::optional<Data> SearchEarlierRoom();
    static void ClearPlayerProperties();
    std::string OfferedName() const;  // for a new room: the last one's, with a number while that is taken

    void CreateRoom(const Data& aRoomData);
    void JoinRoom(const Data& aRoomData);
    void Reconnect();
    void LookForFriends();  // whose rooms this game hasn't found when it came
    void ShowErrorMessage(const std::string& portugueseMessage, const std::string& englishMessage);

    void Created() override;
    void Started() override { Connect(); }
    void Frame() override;
    DESCRIBED

private:
    using ErrorType = NetworkSessionManager::ErrorType;

    void Connect();
    Routine CheckingServer();
    Routine AskingServer();
    Routine LookingForFriends();
    void ConnectionCallback(bool success);
    void OnRoomErrorCallback(const std::string&, ErrorType aErrorType);
    void CreatedOrJoinedRoomFailedEvent(const std::string&, ErrorType aErrorType,
                                        const NetworkSessionManager::Device&);
    void AuthenticationFailedEvent(const std::string& message);
    void Disconnected() { wantsToReconnect_ = true; }
    void PlayerTryingJoinOnRoomEvent(int slotIdx, int actor);
    void CompleteRoom();
    static void WatchWhoStays();

    static inline std::string s_friendsRoom;  // the last one, if somebody stayed there
    Data m_currentRoom;
    std::set<std::string> namesInPlay_;  // of rooms that aren't listed, since a game has begun there
    float m_reconnectCooldown = -1;
    bool wantsToReconnect_ = false;
    std::optional<bool> mayPlay_;        // none: nobody has said
    long connecting_ = 0, looking_ = 0;  // routines
};

}  // namespace OnlineScreen
