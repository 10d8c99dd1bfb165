/*
 * Holds what devices report apart from what the game reads: reports fill one half of State, and
 * Sample carries them to the other once a frame. Keys, pad buttons, touches and the pointer are
 * Switches, which remember a press or release too short for a frame to see. The mouse and the
 * fingers share one array of contacts, and the first one down on the picture leads the pointer.
 * Forget, Reset and the joysticks' names and models don't wait for Sample.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <utility>

#include "engine/input/TextEntry.h"
#include "engine/render/QuadList.h"

namespace {
// Something that is down or not.
struct Switch {
    bool down = false, pressed = false, released = false;  // as reported, since the last sample
    bool held = false, heldBefore = false;                 // as sampled

    // Only a change sets pressed or released, and both stay set until Sample, so a tap between two
    // frames isn't lost.
    void Report(bool isDown) {
        if (isDown && !down) pressed = true;
        if (!isDown && down) released = true;
        down = isDown;
    }
    void Sample() {
        heldBefore = held;
        // A key that was held, let go and pressed again within one frame is up for this frame and
        // held in the next, so that WentUp and WentDown both come. One that was up and only tapped
        // has pressed without down: held for this frame, up in the next.
        held = held ? down && !released : down || pressed;
        pressed = released = false;
    }
    bool WentDown() const { return held && !heldBefore; }
    bool WentUp() const { return heldBefore && !held; }
    // heldBefore counts too: no other finger gets this contact until its end has been seen for a
    // frame.
    bool IsIdle() const { return !down && !pressed && !held && !heldBefore; }
};

struct Contact {
    int64_t finger;
    Switch touch;
    Vector2 reported, shift, sampled;

    Vector2 Position() const { return reported + shift; }
    bool IsBeside() const { return shift != Vector2{}; }
    void Land();
};

constexpr int AXES = 20, MOUSE = 0;

struct Axes {
    std::array<float, AXES> reported{}, sampled{};
};

struct State {
    std::array<Switch, Keys::COUNT> keys;
    std::array<Axes, Keys::JOYSTICKS> axes;
    std::vector<std::string> joystickNames;
    std::array<Pad::Model, Keys::JOYSTICKS> joystickModels;

    std::array<Contact, 11> contacts{};  // the mouse, then the fingers
    std::vector<Input::Touch> touches;
    Switch pointer;
    Vector2 pointerReported, pointerSampled;
    float wheelReported = 0, wheelSampled = 0;
    std::string typedReported, typedSampled;
};
State state;
// Not in State, so Reset leaves it as it is.
bool touchScreen = false;

// On a wide screen thumbs rest beside the picture. One that lands there counts as on the picture's edge, and
// moves from there.
void Contact::Land() {
    // With a touch screen, a finger that lands at x = -40 gets a shift of 40.5 and counts as at
    // 0.5; moved to -30, it is at 10.5. On the picture the shift is zero, by which IsBeside tells
    // the two apart.
    const Vector2 onPicture{std::clamp(reported.x, 0.5f, SCREEN_WIDTH - 0.5f),
                            std::clamp(reported.y, 0.5f, SCREEN_HEIGHT - 0.5f)};
    shift = touchScreen ? onPicture - reported : Vector2{};
}
}  // namespace

static bool IsOfAnyJoystick(int key) {
    return key >= Keys::ANY_JOYSTICK && key < Keys::ANY_JOYSTICK + Keys::BUTTONS;
}

// Null for None and codes out of range: reports of them are dropped, and questions about them get
// false.
static Switch* Find(int key) {
    return key > Keys::None && key < Keys::COUNT ? &state.keys[size_t(key)] : nullptr;
}

static bool IsHeldBy(int key, bool Switch::*when) {
    if (!IsOfAnyJoystick(key)) return Find(key) && Find(key)->*when;
    // Button 3 of any joystick is 333 and looks at 353, 373 and so on up to 493. Find can't give
    // null for these.
    for (int joystick = 1; joystick <= Keys::JOYSTICKS; ++joystick)
        if (Find(Keys::OfJoystick(joystick, key - Keys::ANY_JOYSTICK))->*when) return true;
    return false;
}

bool Input::IsHeld(int key) { return IsHeldBy(key, &Switch::held); }
// Asks the whole group at both times: while one pad holds a button, the same one on another pad is
// no new press for ANY_JOYSTICK.
bool Input::WentDown(int key) { return IsHeldBy(key, &Switch::held) && !IsHeldBy(key, &Switch::heldBefore); }
bool Input::WentUp(int key) { return IsHeldBy(key, &Switch::heldBefore) && !IsHeldBy(key, &Switch::held); }

int Input::KeyThatWentDown() {
    for (size_t key = 1; key < state.keys.size(); ++key)
        if (state.keys[key].WentDown()) return int(key);
    return Keys::None;
}

void Input::Press(int key) {
    if (Switch* found = Find(key)) found->Report(true);
}
void Input::Release(int key) {
    if (Switch* found = Find(key)) found->Report(false);
}
void Input::Forget(int key) {
    // Clears the samples as well, so WentUp doesn't tell of it, and a later Release finds nothing
    // down.
    if (Switch* found = Find(key)) *found = {};
}

const std::vector<std::string>& Input::JoystickNames() { return state.joystickNames; }
const Pad::Model& Input::JoystickModel(int joystick) { return state.joystickModels.at(size_t(joystick - 1)); }

std::string Input::AxisName(int joystick, int analog) {
    return "joystick " + std::to_string(joystick) + " analog " + std::to_string(analog);
}

// Takes the word and the number after it off the front of the text.
static int TakeNumber(std::string_view& text, std::string_view word) {
    int number = -1;
    if (!text.starts_with(word)) return -1;
    const char* end = text.data() + text.size();
    auto [rest, error] = std::from_chars(text.data() + word.size(), end, number);
    text = {rest, size_t(end - rest)};
    return error == std::errc{} ? number : -1;
}

int Input::AxisNumber(std::string_view name) {
    TakeNumber(name, "joystick ");
    return TakeNumber(name, " analog ");
}

float Input::Axis(std::string_view name) {
    int joystick = TakeNumber(name, "joystick "), analog = TakeNumber(name, " analog ");
    // The name must be used up: "joystick 1 analog 0x" is no axis.
    if (joystick < 1 || joystick > Keys::JOYSTICKS || analog < 0 || analog >= AXES || !name.empty()) return 0;
    return state.axes[size_t(joystick - 1)].sampled[size_t(analog)];
}

void Input::MoveAxis(int joystick, int analog, float value) {
    if (joystick >= 1 && joystick <= Keys::JOYSTICKS && analog >= 0 && analog < AXES)
        state.axes[size_t(joystick - 1)].reported[size_t(analog)] = std::clamp(value, -1.f, 1.f);
}

void Input::PlugJoystick(int joystick, const std::string& name, const Pad::Model& model) {
    if (joystick < 1 || joystick > Keys::JOYSTICKS) return;
    // Joystick 3 plugged in first makes a list of three, two of them empty. As empty means pulled,
    // a nameless pad is called "Joystick".
    if (state.joystickNames.size() < size_t(joystick)) state.joystickNames.resize(size_t(joystick));
    state.joystickNames[size_t(joystick - 1)] = name.empty() ? "Joystick" : name;
    state.joystickModels[size_t(joystick - 1)] = model;
}

void Input::PullJoystick(int joystick) {
    if (joystick < 1 || size_t(joystick) > state.joystickNames.size()) return;
    state.joystickNames[size_t(joystick - 1)].clear();
    state.axes[size_t(joystick - 1)].reported = {};
    // Released, not forgotten, so that WentUp still comes with the next Sample.
    for (int button = 0; button < Keys::BUTTONS; ++button) Release(Keys::OfJoystick(joystick, button));
}

std::span<const Input::Touch> Input::Touches() { return state.touches; }
bool Input::IsTapped() {
    return std::ranges::any_of(state.touches,
                               [](const Touch& touch) { return touch.phase == Touch::Phase::Began; });
}
void Input::SetTouchScreen(bool has) { touchScreen = has; }
bool Input::HasTouchScreen() { return touchScreen; }
Vector2 Input::Pointer() { return state.pointerSampled; }
bool Input::PointerWentDown() { return state.pointer.WentDown(); }
bool Input::PointerIsHeld() { return state.pointer.held; }
float Input::Wheel() { return state.wheelSampled; }

// The pointer follows the first that is down.
static void ContactReported(Contact& contact) {
    for (Contact& other : state.contacts) {
        if (!other.touch.down || other.IsBeside()) continue;
        // When the leading finger lifts while another is down, the pointer stays down where it was
        // until the other one reports.
        if (&other == &contact) state.pointerReported = contact.Position();
        return state.pointer.Report(true);
    }
    state.pointer.Report(false);
}

void Input::TouchAt(int64_t finger, Vector2 position) {
    Contact* contact = nullptr;
    for (size_t i = MOUSE + 1; i < state.contacts.size(); ++i) {
        Contact& candidate = state.contacts[i];
        // Also one just lifted whose end is still being sampled: a finger back so soon keeps its
        // contact.
        if (!candidate.touch.IsIdle() && candidate.finger == finger) contact = &candidate;
    }
    for (size_t i = MOUSE + 1; i < state.contacts.size() && !contact; ++i)
        if (state.contacts[i].touch.IsIdle()) contact = &state.contacts[i];
    if (!contact) return;
    contact->finger = finger;
    contact->reported = position;
    // Only on landing, so the shift stays for the whole touch. It needs the new place, and
    // ContactReported needs the shift.
    if (!contact->touch.down) contact->Land();
    contact->touch.Report(true);
    ContactReported(*contact);
}

void Input::LiftTouch(int64_t finger) {
    for (size_t i = MOUSE + 1; i < state.contacts.size(); ++i)
        if (state.contacts[i].touch.down && state.contacts[i].finger == finger) {
            state.contacts[i].touch.Report(false);
            ContactReported(state.contacts[i]);
        }
}

void Input::MoveMouse(Vector2 position) {
    state.contacts[MOUSE].reported = position;
    // With nothing down, the pointer hovers with the mouse; otherwise only the leading contact
    // moves it.
    if (!state.pointer.down) state.pointerReported = position;
    ContactReported(state.contacts[MOUSE]);
}

void Input::PressMouse(bool pressed) {
    if (pressed) state.contacts[MOUSE].Land();
    state.contacts[MOUSE].touch.Report(pressed);
    ContactReported(state.contacts[MOUSE]);
}

void Input::TurnWheel(float lines) { state.wheelReported += lines; }
const std::string& Input::TypedText() { return state.typedSampled; }
void Input::Type(const std::string& text) { state.typedReported += text; }

static void SampleTouches() {
    state.touches.clear();
    for (size_t i = 0; i < state.contacts.size(); ++i) {
        Contact& contact = state.contacts[i];
        contact.touch.Sample();
        bool moved = contact.Position() != contact.sampled;
        contact.sampled = contact.Position();
        using Phase = Input::Touch::Phase;
        const Phase phase = contact.touch.WentDown() ? Phase::Began
                            : contact.touch.WentUp() ? Phase::Ended
                            : moved                  ? Phase::Moves
                                                     : Phase::Rests;
        // A lifted contact is listed once more, as Ended. The mouse has id 0, fingers have 1 to
        // 10.
        if (contact.touch.held || contact.touch.WentUp())
            state.touches.push_back({int(i), phase, contact.Position(), contact.IsBeside()});
    }
}

void Input::Sample() {
    for (Switch& key : state.keys) key.Sample();
    for (Axes& axes : state.axes) axes.sampled = axes.reported;
    SampleTouches();
    state.pointer.Sample();
    state.pointerSampled = state.pointerReported;
    // Wheel and text are amounts since the last frame and start anew; axes and places stay until
    // reported otherwise.
    state.wheelSampled = std::exchange(state.wheelReported, 0);
    std::swap(state.typedSampled, state.typedReported);
    state.typedReported.clear();
    // Last, as it reads the text and keys sampled above.
    TextEntry::Sample();
}

void Input::Reset() {
    state = {};
    TextEntry::End();
}
