/*
 * Presses and releases keys by chance, frame by frame, in stretches of 60 to 900 frames. A stretch
 * begins with the held keys let go, and may bring in a sensible player, who acts just while the
 * seat is in the game. Otherwise the hammering goes on, which is also what joins and chooses.
 */
#include "tests/support/WildPlayer.h"

#include "engine/input/Input.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"

static SeatKeys KeysOfPad(int pad) {
    SeatKeys keys{{"UP", Pad::Up},       {"DOWN", Pad::Down},
                  {"LEFT", Pad::Left},   {"RIGHT", Pad::Right},
                  {"PUNCH", Pad::X},     {"KICK", Pad::Y},
                  {"JUMP", Pad::A},      {"SPECIAL", Pad::B},
                  {"START", Pad::Start}, {"SUPER", Pad::RightShoulder}};
    for (auto& [name, code] : keys) code = Keys::OfJoystick(pad, code);
    return keys;
}

// Seats 0 and 1 draw differently from the same seed: 3 gives them 6 and 7.
WildPlayer::WildPlayer(int seat, uint64_t seed, int pad)
    : seat(seat), pad(pad), luck(seed * 2 + uint64_t(seat)) {
    const SeatKeys names = pad == 0 ? Game::ForHeadlessRuns().seats[size_t(seat)] : KeysOfPad(pad);
    for (const auto& [name, code] : names) {
        const bool isWay = name == "UP" || name == "DOWN" || name == "LEFT" || name == "RIGHT";
        const bool isRare = name == "START" || name == "SUPER";
        const bool leadsOut = name == "START" && GameState::isOnline;  // there it asks whether to leave
        // The last number is the chance to let go in each frame: a way is held for about 25
        // frames, a button for about 3.
        keys.push_back({code, leadsOut ? 0.0002 : isRare ? 0.003 : isWay ? 0.03 : 0.05, isWay ? 0.04 : 0.3});
    }
}

// Pads count from 1, the names from 0; an empty name means nothing is plugged in there.
bool WildPlayer::HasDevice() const { return pad == 0 || !Input::JoystickNames().at(size_t(pad - 1)).empty(); }

void WildPlayer::Play() {
    if (!HasDevice()) return LetGo();
    // Starts at 0, so the first call already picks a mood.
    if (--framesLeft <= 0) ChangeMood();
    const PlayerSlot* mine = GameSession::Instance ? GameSession::Instance->GetPlayer(seat) : nullptr;
    if (sensible && mine && mine->IsInGame())
        sensible->Play();
    else
        Hammer();
}

void WildPlayer::ChangeMood() {
    LetGo();
    if (pad == 0 && Chance(0.6)) sensible.emplace(seat, StreetPlayer::Manner::Mixes);
    framesLeft = std::uniform_int_distribution(60, 900)(luck);
}

void WildPlayer::Hammer() {
    for (Key& key : keys) {
        if (!Chance(key.isHeld ? key.releases : key.presses)) continue;
        key.isHeld = !key.isHeld;
        (key.isHeld ? Input::Press : Input::Release)(key.code);
    }
}

void WildPlayer::LetGo() {
    sensible.reset();
    // Marks the key as free while asking, so a second call releases nothing.
    for (Key& key : keys)
        if (std::exchange(key.isHeld, false)) Input::Release(key.code);
}
