// Players are tied to their seat, in a run or while they choose a fighter, and not to a device. Whose device
// is gone goes on when it is back, or by a press on any that nobody plays with; a press on their own takes
// the seat back from one that has stood in. Nobody else acts for them.
#pragma once

#include <array>
#include <memory>

#include "platform/PlatformTypes.h"
#include "stage/session/GameState.h"

class PlayersDevice {
public:
    using Input = PlatformInput;

    Input m_playerInput;  // null for nobody's seat
    Input m_ownInput;     // once another one has stood in

    virtual ~PlayersDevice() = default;
    bool IsRemote() const;
    bool IsInputConnected() const;
    bool IsInputMissed() const;             // who plays here can't
    virtual bool IsOut() const = 0;         // who played here lends the device
    void ChangeInput(const Input& aInput);  // and goes on; the own one stays known

protected:
    friend class Seating;
    virtual void UseInput(const Input& aInput) = 0;
};

class Seating {
public:
    using PlayersDevices = std::array<PlayersDevice*, GameState::kMaxPlayerSlots>;  // by seat; null for none

    bool IsFree(const IPlatformInput& device) const;      // nobody plays with it
    bool IsReplaced(const IPlatformInput& device) const;  // and it is the own one of somebody who plays
    bool IsNobodys(const IPlatformInput& device) const;

    void PlayOn(PlayersDevice& seat, const PlatformInput& device);
    void LetPlayOn(PlayersDevice& seat);  // by a press on any that is free

protected:
    virtual ~Seating() = default;
    virtual PlayersDevices DevicesOfSeats() const = 0;

    void GiveSeatsBack();  // once a frame, when all others have seen the press: it isn't meant for them
    void OnDevicePlugged(const PlatformInput& device);
};
