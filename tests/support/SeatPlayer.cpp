/*
 * Turns the buttons chosen for a frame into key presses and releases: BeginFrame clears them, the
 * player's rules hold some, and UseKeys sends only what differs from the frame before.
 */
#include "tests/support/SeatPlayer.h"

#include <cmath>

#include "engine/input/Input.h"
#include "start/Game.h"

int KeyOfSeat(int seat, const std::string& button) {
    return Game::ForHeadlessRuns().seats[size_t(seat)].at(button);
}

SeatPlayer::SeatPlayer(int seat) : seat(seat) {
    for (size_t i = 0; i < BUTTONS; ++i) keys_[i] = KeyOfSeat(seat, NameOf(INPUT_TYPE(i)));
}

// Releases whatever is still down, so that no key stays pressed for the next player of the seat.
SeatPlayer::~SeatPlayer() {
    held_ = {};
    UseKeys();
}

void SeatPlayer::BeginFrame() {
    time += 1 / 60.f;
    held_ = {};
}

// One timer serves all buttons: after a tap with every = 0.5, a tap of another button is ignored
// for half a second too.
void SeatPlayer::Tap(INPUT_TYPE button, float every) {
    if (time < nextTap_) return;
    Hold(button);
    nextTap_ = time + every;
}

// Changes direction every tenth of a second.
void SeatPlayer::Struggle() { Hold(std::fmod(time, 0.2f) < 0.1f ? INPUT_TYPE::LEFT : INPUT_TYPE::RIGHT); }

void SeatPlayer::UseKeys() {
    for (size_t i = 0; i < BUTTONS; ++i) {
        if (held_[i] && !heldBefore_[i]) Input::Press(keys_[i]);
        if (!held_[i] && heldBefore_[i]) Input::Release(keys_[i]);
    }
    heldBefore_ = held_;
}
