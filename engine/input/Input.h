// What the players do, as of this frame: keys, pads, fingers, the pointer and typed text.
//
// Devices report through HandleEvent. Scripted runs and tests report in their place through Press, TouchAt
// and the like. Sample, once a frame, makes what was reported since the last one visible to all. A press
// shorter than a frame still counts for one.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Keys.h"
#include "engine/math/Vector.h"

union SDL_Event;

namespace Input {
// Keys and pad buttons, by their code in Keys.h.
bool WentDown(int key);
bool IsHeld(int key);
bool WentUp(int key);
int KeyThatWentDown();  // the lowest code; Keys::None when none did

// Pads. Joystick n has the name n - 1 of the list, empty while it is pulled. A pad that comes back gets its
// number back; another one takes the lowest that nobody had, if there is one.
const std::vector<std::string>& JoystickNames();
const Pad::Model& JoystickModel(int joystick);   // also of one that was pulled
std::string AxisName(int joystick, int analog);  // "joystick 1 analog 0"
int AxisNumber(std::string_view name);           // its `analog`; -1 for a name of no axis
float Axis(std::string_view name);               // -1 to 1; 0 for a name of no axis

// Fingers on the screen; the mouse is one while its button is held. Places are in screen pixels from the
// upper left, as cameras take them.
struct Touch {
    enum class Phase { Began, Moves, Rests, Ended };
    int id;  // its own while it lasts
    Phase phase;
    Vector2 position;
    bool isBeside;  // it landed beside the picture, where hands rest
};
std::span<const Touch> Touches();
bool IsTapped();  // a finger has landed in this frame, wherever others rest, or the mouse has clicked

// With a touch screen, Return closes a text entry.
void SetTouchScreen(bool touchScreen);
bool HasTouchScreen();

// The mouse, or the finger that touched the picture first.
Vector2 Pointer();
bool PointerWentDown();
bool PointerIsHeld();
float Wheel();  // lines turned, up is positive

const std::string& TypedText();  // with \b for each backspace

// Reports.
void Press(int key);
void Release(int key);
void Forget(int key);  // as if it had never been down
void MoveAxis(int joystick, int analog, float value);
void PlugJoystick(int joystick, const std::string& name, const Pad::Model& model = {});
void PullJoystick(int joystick);                 // lets go of all it held
void TouchAt(int64_t finger, Vector2 position);  // lands there, or moves there
void LiftTouch(int64_t finger);
void MoveMouse(Vector2 position);
void PressMouse(bool pressed);
void TurnWheel(float lines);
void Type(const std::string& text);

// The loop's.
void OpenDevices();  // from now on events tell of pads too
void CloseDevices();
void HandleEvent(const SDL_Event& event);
void HideRestingMouse();  // until it is used again
void Sample();
void Reset();  // nothing is plugged in, held or typed
}  // namespace Input
