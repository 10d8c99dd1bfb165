// The online half of the character select. The seats of this machine go into its player's properties, the
// host copies them into the room's, and the other machine's column shows what the room says.
#pragma once

#include "engine/service/Rooms.h"
#include "frontend/select/CharSelectGUI.h"
#include "network/SeatText.h"

// What this machine knows of a seat that somebody has.
struct CharacterInfo {
    int Slot = 0;
    int PlayerId = -1;  // the character
    bool Local = true;
    int State = SeatText::WaitingInputAction;
    bool Remove = false;  // it was given up, and the host is yet to hear of it
};

class NetworkCharSelectOnRoom : public Component {
public:
    // From the lobby: the seat that the host has given this machine, until a player takes it.
    static inline int SlotReserved = -1;
    static inline std::string RoomName;
    static inline bool HasRoomEnded = false;  // for the lobby: nobody here has chosen to leave

    // Content.
    Ref<CharSelectGUI> charSelectGUI;

    std::map<int, CharacterInfo> charactersInfo;  // by seat

    void InitializeSlotsCharSelect();
    bool CanJoinOnThisRoom() const;
    void TryToJoinRoom(const PlatformInput& input);
    int AvailableSlots() const;
    bool HasAnyRemoteSlot() const;
    bool AllPlayersDone();    // once a frame: it counts down
    bool IsStarting() const;  // too late to leave
    void PlayerLeaveRoom();
    bool HasLeft() const { return playerLeftRoom; }

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    void Listen();
    void TakeSeat(int seat, const PlatformInput& input);
    void LocalJoiningRoomEvent(int seat, int actorId);
    void CancelJoining();
    void LocalRoomPropertiesChangedEvent(const CharSelectSlot::Change& change);
    void RemotePlayerPropertiesChangedEvent(const RoomPlayer& player, const Properties& changed);
    void RemoteRoomPropertiesChangedEvent(const Properties& changed);
    void OnOwnSeatText(int seat, const SeatText& text);
    void ShowRemoteSeat(int seat, const SeatText& text);
    void FreeSeat(int seat);
    void EndWithRoom();
    bool AreAllConfirmed() const;
    void DoLeaveRoom();
    void PlayerLeftRoomEvent();
    CharSelectSlot& Column(int seat) const { return *charSelectGUI->charSlotArr[size_t(seat)]; }

    PlatformInput lastInput;           // waits for the host to give it a seat
    std::optional<int> framesToStart;  // once everybody is ready
    float readyFor_ = 0;               // seconds
    bool playerLeftRoom = false;
};
