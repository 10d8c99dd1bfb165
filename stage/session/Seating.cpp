/*
 * Decides which device plays for which seat, and moves devices between seats when one is lost,
 * replaced or plugged in again. A seat remembers its first device in m_ownInput once another
 * stands in. PlayOn makes the exchange for the other methods, and UseInput lets the kind of seat
 * react to it.
 */
#include "stage/session/Seating.h"

#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/NetworkDummyInput.h"

// The cast of a null pointer gives null, so an empty seat isn't remote.
bool PlayersDevice::IsRemote() const { return dynamic_cast<const NetworkDummyInput*>(m_playerInput.get()); }

bool PlayersDevice::IsInputConnected() const { return PlatformEnvironment::IsConnected(m_playerInput); }

bool PlayersDevice::IsInputMissed() const {
    return m_playerInput && !IsRemote() && !IsOut() && !IsInputConnected();
}

void PlayersDevice::ChangeInput(const Input& aInput) {
    // Stored at the first change only: after A, B and C in turn, the own one is still A.
    if (!m_ownInput) m_ownInput = m_playerInput;
    UseInput(aInput);
}

bool Seating::IsFree(const IPlatformInput& device) const {
    return std::ranges::none_of(DevicesOfSeats(), [&](const PlayersDevice* seat) {
        return seat && seat->m_playerInput.get() == &device && !seat->IsOut();
    });
}

bool Seating::IsReplaced(const IPlatformInput& device) const {
    return IsFree(device) && std::ranges::any_of(DevicesOfSeats(), [&](const PlayersDevice* seat) {
               return seat && seat->m_ownInput.get() == &device && seat->m_playerInput.get() != &device;
           });
}

bool Seating::IsNobodys(const IPlatformInput& device) const {
    // A replaced device has lost its number as well, so the number alone can't tell it from one
    // that belongs to nobody.
    return device.PlayerID() < 0 && !IsReplaced(device);
}

void Seating::PlayOn(PlayersDevice& seat, const PlatformInput& device) {
    // A copy, because ChangeInput below overwrites the seat's device. It must not be null.
    const PlatformInput last = seat.m_playerInput;
    // Before the loop, which may give this device the number of another seat.
    last->AssociateWithPlayer(-1);
    for (PlayersDevice* other : DevicesOfSeats())
        if (other && other->m_playerInput == device) other->ChangeInput(last);  // it is out, but may continue
    // Comes last, so the device ends up with this seat's number.
    seat.ChangeInput(device);
}

void Seating::LetPlayOn(PlayersDevice& seat) {
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (IsFree(*device) && MenuKeys::Confirms(*device)) return PlayOn(seat, device);
}

void Seating::GiveSeatsBack() {
    for (PlayersDevice* seat : DevicesOfSeats()) {
        const PlatformInput own = seat ? seat->m_ownInput : nullptr;
        // IsReplaced also requires that nobody plays with the device now, so it isn't taken from
        // another seat.
        if (own && IsReplaced(*own) && MenuKeys::Confirms(*own)) PlayOn(*seat, own);
    }
}

// A player's own goes on at once. It has lost its number meanwhile.
void Seating::OnDevicePlugged(const PlatformInput& device) {
    for (PlayersDevice* seat : DevicesOfSeats()) {
        if (!seat) continue;
        if (seat->m_ownInput == device && !seat->IsInputConnected() && IsFree(*device)) PlayOn(*seat, device);
        // UseInput gives the number again without touching m_ownInput.
        if (seat->m_playerInput == device) seat->UseInput(device);
    }
}
