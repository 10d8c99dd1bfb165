/*
 * Feeds key presses, touches, text and SDL events to the input code and checks what it makes of
 * them. Reports gather until Input::Sample turns them into the state of a frame, so most steps are
 * a report, a Sample and an expectation. That state outlives a test, and the fixture's destructor
 * clears it. Some SDL functions are defined here as well and answer from static variables, which
 * tests change and which also last beyond them. The tests with virtual pads open the devices first
 * and let SDL's own event queue carry the changes.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

#include "engine/input/Input.h"
#include "engine/input/TextEntry.h"
#include "engine/loop/Clock.h"

class InputTest : public testing::Test {
protected:
    ~InputTest() override {
        Input::Reset();
        Input::SetTouchScreen(false);
    }
    // Puts the three answers into one string, so that a single comparison also shows what must not
    // be true. The first two words bring a space with them, hence "down held ".
    static std::string StateOf(int key) {
        return std::string(Input::WentDown(key) ? "down " : "") + (Input::IsHeld(key) ? "held " : "") +
               (Input::WentUp(key) ? "up" : "");
    }
};

TEST_F(InputTest, AKeyGoesDownIsHeldAndGoesUp) {
    Input::Press('w');
    EXPECT_EQ(StateOf('w'), "");
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "down held ");
    EXPECT_EQ(Input::KeyThatWentDown(), 'w');
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "held ");
    Input::Release('w');
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "up");
}

TEST_F(InputTest, APressShorterThanAFrameIsNotLost) {
    // Both reports come before one Sample. The press is shown in this frame and the release is
    // kept for the next.
    Input::Press('w'), Input::Release('w');
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "down held ");
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "up");

    Input::Press('w');
    Input::Sample();
    // The other way round it is the release that shows first, and the new press waits a frame.
    // Merged into one frame, the key would seem to have been held throughout.
    Input::Release('w'), Input::Press('w');
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "up");
    Input::Sample();
    EXPECT_EQ(StateOf('w'), "down held ");
}

TEST_F(InputTest, CodesOutsideTheKeysAreNeverDown) {
    // Below the keys, far below, just past the last and far beyond: none may reach into the table
    // of keys.
    for (int key : {0, -500, Keys::COUNT, 2000000000}) {
        Input::Press(key);
        Input::Sample();
        EXPECT_EQ(StateOf(key), "") << key;
    }
}

TEST_F(InputTest, PadsHaveButtonsAndNamedAxes) {
    Input::PlugJoystick(3, "Pad");
    Input::Press(Keys::OfJoystick(3, 2));
    Input::MoveAxis(3, 1, -0.75f);
    Input::Sample();
    // Joysticks count from 1, so the third has index 2 and the two that are absent have empty
    // names.
    EXPECT_EQ(Input::JoystickNames(), (std::vector<std::string>{"", "", "Pad"}));
    // The bare number pins down the code itself; comparing with Keys::OfJoystick again would not
    // notice if the codes moved.
    EXPECT_TRUE(Input::IsHeld(392));
    EXPECT_TRUE(Input::WentDown(Keys::ANY_JOYSTICK + 2));
    EXPECT_EQ(Input::Axis("joystick 3 analog 1"), -0.75f);
    // An empty name, a pad that is not there, an axis too many, a letter too many and a missing
    // axis all read as 0.
    for (const char* name :
         {"", "joystick 9 analog 1", "joystick 3 analog 20", "joystick 3 analog 1x", "joystick 3"})
        EXPECT_EQ(Input::Axis(name), 0) << name;

    // Pulling a pad also lets go of what was held on it; otherwise its button would stay down with
    // nobody to release it.
    Input::PullJoystick(3);
    Input::Sample();
    EXPECT_EQ(Input::JoystickNames()[2], "");
    EXPECT_TRUE(Input::WentUp(392));
    EXPECT_EQ(Input::Axis("joystick 3 analog 1"), 0);
}

TEST_F(InputTest, EachFingerHasItsOwnTouch) {
    // Writes each touch as x:phase. As the steps below show, 0 is a finger that lands, 1 one that
    // moves, 2 one that rests and 3 one that is lifted.
    auto story = [] {
        std::string all;
        for (const Input::Touch& touch : Input::Touches())
            all += std::to_string(int(touch.position.x)) + ":" + std::to_string(int(touch.phase)) + " ";
        return all;
    };
    Input::TouchAt(77, {10, 0}), Input::TouchAt(99, {20, 0});
    Input::Sample();
    EXPECT_EQ(story(), "10:0 20:0 ");
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_EQ(Input::Pointer().x, 10) << "the first one points";
    // The lifted finger stays in the list for one more frame, at its last place, so that its end
    // can be seen.
    Input::TouchAt(99, {25, 0}), Input::LiftTouch(77);
    Input::Sample();
    EXPECT_EQ(story(), "10:3 25:1 ");
    EXPECT_TRUE(Input::PointerIsHeld());
    Input::TouchAt(99, {30, 0}), Input::TouchAt(99, {25, 0});
    Input::Sample();
    EXPECT_EQ(Input::Pointer().x, 25) << "and then the other";
    // A pressed mouse is listed as a touch too, and ahead of the finger that is still there.
    Input::MoveMouse({50, 0}), Input::PressMouse(true);
    Input::Sample();
    EXPECT_EQ(story(), "50:0 25:2 ");
    Input::Sample();
    EXPECT_EQ(story(), "50:2 25:2 ");
}

TEST_F(InputTest, AFingerThatLandsBesideThePictureMovesFromItsEdge) {
    Input::SetTouchScreen(true);
    auto isAt = [](Vector2 place) {
        Input::Sample();
        return !Input::Touches().empty() && Distance(Input::Touches().front().position, place) < 1;
    };
    // The finger is taken to be on the left edge, and the 200 it was off by stay with it: at -150
    // it counts as -150 + 200 = 50.
    Input::TouchAt(1, {-200, 500});
    EXPECT_TRUE(isAt({0, 500}));
    EXPECT_TRUE(Input::Touches().front().isBeside);
    EXPECT_FALSE(Input::PointerIsHeld()) << "there is nothing to point at";
    Input::TouchAt(1, {-150, 480});
    EXPECT_TRUE(isAt({50, 480}));
    Input::LiftTouch(1);
    EXPECT_TRUE(isAt({50, 480}));
    Input::Sample();
    // Landing and leaving fall into the same frame, but it is the landing that decides: no shift
    // is added, and -50 stays -50.
    Input::TouchAt(1, {100, 500}), Input::TouchAt(1, {-50, 500});
    EXPECT_TRUE(isAt({-50, 500}) && !Input::Touches().front().isBeside) << "it came from the picture";
    Input::LiftTouch(1);
    // The first Sample shows the finger's end, the second clears it away, so that the mouse is at
    // the front of the list.
    Input::Sample(), Input::Sample();
    Input::MoveMouse({1500, 500}), Input::PressMouse(true);
    EXPECT_TRUE(isAt({1280, 500}));
}

TEST_F(InputTest, TextIsTypedByLetters) {
    TextEntry::Begin("Zé", 4);
    // The limit of 4 counts letters, not bytes, and holds for the result of a frame, not for each
    // key. "Zéção" may have 5 letters for a moment; cut to 4 before the three backspaces, it would
    // end as "Z".
    Input::Type("ção\b\b\b");
    Input::Sample();
    EXPECT_EQ(TextEntry::Text(), "Zé");
    Input::Type("\b\bJoão!");
    Input::Sample();
    EXPECT_EQ(TextEntry::Text(), "João");
    // A proposed text gives way to the first thing typed, while any other is added to.
    for (const bool isProposed : {false, true}) {
        TextEntry::Begin("Zé", 4, isProposed);
        Input::Type("ca");
        Input::Sample();
        EXPECT_EQ(TextEntry::Text(), isProposed ? "ca" : "Zéca");
    }
    Input::Press(Keys::Return);
    Input::Sample();
    EXPECT_TRUE(TextEntry::IsOpen());

    // A phone's back button arrives as Escape, so that key has to cancel here too.
    Input::SetTouchScreen(true);
    Input::Press(Keys::Escape);
    Input::Sample();
    EXPECT_TRUE(!TextEntry::IsOpen() && TextEntry::WasCancelled());
}

// Some systems compose letters out of punches while the game hears text.
static bool hearsText = true;
// These two stand in for SDL's and only note which was called last.
void SDL_StartTextInput() { hearsText = true; }
void SDL_StopTextInput() { hearsText = false; }

TEST_F(InputTest, TextIsHeardOnlyWhereItIsAskedFor) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    Input::OpenDevices();
    EXPECT_FALSE(hearsText);
    TextEntry::Begin("", 4);
    EXPECT_TRUE(hearsText);
    TextEntry::End();
    EXPECT_FALSE(hearsText);
    // Begin has turned hearing on by itself; Listen does so only where there is no touch screen.
    for (const bool isPhone : {false, true}) {
        Input::SetTouchScreen(isPhone);
        TextEntry::Listen(true);
        EXPECT_EQ(hearsText, !isPhone) << "its keyboard would cover the screen";
        TextEntry::Listen(false);
        EXPECT_FALSE(hearsText);
    }
    Input::CloseDevices();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(InputTest, KeysHaveTheirCodesOnEveryKeyboard) {
    struct Case {
        SDL_Scancode place;
        SDL_Keycode sdl;
        int code;
        const char* name;
    };
    // The letter of the layout comes first: the key at the place of Q is 'a' where the layout says
    // so. If that letter has no code, as with the Cyrillic one, the place decides. A key with
    // neither gets 0 and an empty name.
    for (const Case& key : {Case{SDL_SCANCODE_Q, SDLK_a, 'a', "A"},
                            {SDL_SCANCODE_KP_7, SDLK_KP_7, 263, "Keypad 7"},
                            {SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER, 271, "Keypad Enter"},
                            {SDL_SCANCODE_KP_PLUS, SDLK_KP_PLUS, 270, "Keypad +"},
                            {SDL_SCANCODE_UP, SDLK_UP, 273, "Up"},
                            {SDL_SCANCODE_DOWN, SDLK_DOWN, 274, "Down"},
                            {SDL_SCANCODE_RIGHT, SDLK_RIGHT, 275, "Right"},
                            {SDL_SCANCODE_LEFT, SDLK_LEFT, 276, "Left"},
                            {SDL_SCANCODE_F12, SDLK_F12, 293, "F12"},
                            {SDL_SCANCODE_W, 0x446 /* Cyrillic */, 'w', "W"},
                            {SDL_SCANCODE_AC_BACK, SDLK_AC_BACK, Keys::Escape, "Escape"},  // a phone's
                            {SDL_SCANCODE_MUTE, SDLK_MUTE, 0, ""}}) {
        EXPECT_EQ(Keys::FromKeyboard({key.place, key.sdl, 0, 0}), key.code);
        EXPECT_EQ(Keys::Name(key.code), key.name);
    }
}

TEST_F(InputTest, AKeyGoesUpAlsoWhenTheLayoutHasChangedMeanwhile) {
    // The same place is called w when it goes down and z when it comes up. Looked up by name, the
    // release would go to z and w would be held for good.
    for (auto [type, name] : {std::pair{SDL_KEYDOWN, SDLK_w}, {SDL_KEYUP, SDLK_z}}) {
        SDL_KeyboardEvent key{};
        key.type = type;
        key.keysym = {SDL_SCANCODE_W, name, 0, 0};
        SDL_Event event;
        event.key = key;
        Input::HandleEvent(event);
        Input::Sample();
    }
    EXPECT_EQ(StateOf('w'), "up");
}

TEST_F(InputTest, TheKeysThatSwitchFullScreenDoNothingElse) {
    const auto report = [](SDL_EventType type, SDL_Keycode key, SDL_Keymod modifiers = KMOD_NONE) {
        SDL_Event event{.type = type};
        event.key.keysym = {SDL_SCANCODE_UNKNOWN, key, modifiers, 0};
        Input::HandleEvent(event);
        Input::Sample();
    };
    report(SDL_KEYDOWN, SDLK_F11);
    EXPECT_EQ(Input::KeyThatWentDown(), Keys::None);
    report(SDL_KEYDOWN, SDLK_LALT, KMOD_LALT);
    EXPECT_TRUE(Input::IsHeld(Keys::LeftAlt));
    for (SDL_Keycode enter : {SDLK_RETURN, SDLK_KP_ENTER}) {
        report(SDL_KEYDOWN, enter, KMOD_LALT);
        EXPECT_EQ(Input::KeyThatWentDown(), Keys::None);
        // The release is reported as well, so that the next Enter starts from a key that is up.
        report(SDL_KEYUP, enter, KMOD_LALT);
    }
    report(SDL_KEYUP, SDLK_LALT);
    EXPECT_EQ(StateOf(Keys::LeftAlt), "") << "else it would be taken for a key to bind";
    // Without Alt the same key counts again.
    report(SDL_KEYDOWN, SDLK_RETURN);
    EXPECT_EQ(Input::KeyThatWentDown(), Keys::Return);
}

TEST_F(InputTest, AltThatLeadsToAnotherWindowIsNeverLetGo) {
    Input::Press(Keys::LeftAlt);
    Input::Sample();
    Input::Release(Keys::LeftAlt);  // SDL lets go of all keys first
    SDL_Event away{.type = SDL_WINDOWEVENT};
    away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    // The loss of focus comes before the next Sample and so can still take back the release that
    // is waiting. After a Sample "up" would already have been seen.
    Input::HandleEvent(away);
    Input::Sample();
    EXPECT_EQ(StateOf(Keys::LeftAlt), "") << "else it would be taken for a key to bind";
}

// There is no window here.
static bool hasFocus = true;
static SDL_Point windowSize{1280, 720}, mouse{};
// Turns true into a pointer that is not null. It leads to no window and is good only for comparing
// with null.
SDL_Window* SDL_GetKeyboardFocus() { return reinterpret_cast<SDL_Window*>(hasFocus); }
void SDL_GetWindowSize(SDL_Window*, int* width, int* height) {
    *width = windowSize.x;
    *height = windowSize.y;
}
static bool isCursorShown = true;
static Uint32 mouseButtons = 0;
int SDL_ShowCursor(int shows) {
    isCursorShown = shows == SDL_ENABLE;
    return shows;
}
Uint32 SDL_GetMouseState(int* x, int* y) {
    if (x) *x = mouse.x;
    if (y) *y = mouse.y;
    return mouseButtons;
}

TEST_F(InputTest, MouseAndFingersPointIntoThePictureHoweverWideTheWindowIs) {
    windowSize.x = 1600;  // with bars of 160 on both sides
    const auto report = [](const SDL_Event& event) {
        Input::HandleEvent(event);
        Input::Sample();
    };
    SDL_Event motion{.type = SDL_MOUSEMOTION};
    // A motion at 0 first gives the mouse a place, so that the next one is a movement away from
    // it.
    report(motion);
    // The bars are (1600 - 1280) / 2 = 160 wide, so 260 in the window is 100 in the picture.
    motion.motion.x = 260, motion.motion.y = 90;
    report(motion);
    EXPECT_EQ(Input::Pointer(), Vector2(100, 90));

    // The click event carries no place of its own, so 300 can only come from here: 460 - 160.
    mouse = {460, 200};
    SDL_Event click{.type = SDL_MOUSEBUTTONDOWN};
    click.button.state = SDL_PRESSED;
    for (const int button : {SDL_BUTTON_RIGHT, SDL_BUTTON_LEFT}) {
        click.button.button = Uint8(button);
        report(click);
        EXPECT_EQ(Input::PointerWentDown(), button == SDL_BUTTON_LEFT);
    }
    EXPECT_EQ(Input::Pointer(), Vector2(300, 200));
    click.type = SDL_MOUSEBUTTONUP;
    click.button.state = SDL_RELEASED;
    report(click);
    EXPECT_FALSE(Input::PointerIsHeld());

    SDL_Event wheel{.type = SDL_MOUSEWHEEL};
    // Only the vertical turn counts, and it is read from the precise value: the whole-number one
    // is left at 0.
    wheel.wheel.preciseX = 5, wheel.wheel.preciseY = 1;
    mouse.x = 560;
    report(wheel);
    EXPECT_EQ(Input::Wheel(), 1);
    EXPECT_EQ(Input::Pointer(), Vector2(400, 200)) << "that is what it turns";
    Input::Sample();
    EXPECT_EQ(Input::Wheel(), 0);

    SDL_Event finger{.type = SDL_FINGERDOWN};
    // Fingers are told in fractions of the window: 0.25 * 1600 - 160 = 240 and 0.5 * 720 = 360.
    finger.tfinger.x = 0.25f, finger.tfinger.y = 0.5f;
    report(finger);
    // Taken for a real mouse, this pair would add a second touch.
    motion.motion.which = click.button.which = SDL_TOUCH_MOUSEID;  // SDL tells it twice
    click.type = SDL_MOUSEBUTTONDOWN;
    click.button.state = SDL_PRESSED;
    for (const SDL_Event& event : {motion, click}) Input::HandleEvent(event);
    Input::Sample();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, Vector2(240, 360));
    finger.type = SDL_FINGERUP;
    report(finger);
    EXPECT_FALSE(Input::IsTapped());
    Input::Sample();
    EXPECT_TRUE(Input::Touches().empty());
    // Set back because later tests share this variable and expect a window without bars.
    windowSize.x = 1280;
}

TEST_F(InputTest, AMouseThatRestsIsHiddenUntilItIsUsedAgain) {
    const auto isSeenAfter = [](float seconds) {
        Clock::Advance(seconds);
        Input::HideRestingMouse();
        Input::Sample();
        // The pointer is negative exactly while the cursor is hidden, so nothing in the picture is
        // pointed at by a mouse that can't be seen.
        EXPECT_EQ(Input::Pointer().x >= 0, isCursorShown);
        return isCursorShown;
    };
    const auto move = [](int place) {
        SDL_Event motion{.type = SDL_MOUSEMOTION};
        motion.motion.x = place;
        Input::HandleEvent(motion);
    };
    move(0);
    // The second round begins with a hidden cursor and shows that a movement brings it back.
    for (int place : {50, 100}) {
        move(place);
        EXPECT_TRUE(isSeenAfter(0));
        EXPECT_TRUE(isSeenAfter(1));
        mouseButtons = SDL_BUTTON_LMASK;
        EXPECT_TRUE(isSeenAfter(4)) << "it holds something";
        mouseButtons = 0;
        EXPECT_FALSE(isSeenAfter(4));
    }
}

TEST_F(InputTest, WhatIsTypedComesInItsOrderAlsoWhatIsTakenBack) {
    SDL_Event letter{.type = SDL_TEXTINPUT}, backspace{.type = SDL_KEYDOWN};
    std::strcpy(letter.text.text, "é");
    backspace.key.keysym.sym = SDLK_BACKSPACE;
    // A backspace that repeats while it is held has to delete as well.
    backspace.key.repeat = 1;
    // All three come before one Sample. Collected apart, letters and backspaces would lose their
    // order, and the wrong letter would go.
    for (const SDL_Event& event : {letter, backspace, letter}) Input::HandleEvent(event);
    Input::Sample();
    EXPECT_EQ(Input::TypedText(), "é\bé");
    Input::Sample();
    EXPECT_EQ(Input::TypedText(), "");
}

TEST_F(InputTest, OnlyAMouseThatHasMovedPointsAtWhatLiesBelowIt) {
    const auto pointerAfter = [](int x) {
        SDL_Event event{.type = SDL_MOUSEMOTION};
        event.motion.x = x;
        Input::HandleEvent(event);
        Input::HideRestingMouse();
        Input::Sample();
        return Input::Pointer().x;
    };
    pointerAfter(100);
    EXPECT_EQ(pointerAfter(200), 200);
    SDL_Event back{.type = SDL_WINDOWEVENT};
    back.window.event = SDL_WINDOWEVENT_ENTER;
    Input::HandleEvent(back);
    // After the window is entered, the first motion only tells where the mouse is, and the second,
    // at the same place, is no movement. A single pixel more is one.
    for (int x : {300, 300}) EXPECT_EQ(pointerAfter(x), 200) << "the window has come to it";
    EXPECT_EQ(pointerAfter(301), 301);
    hasFocus = false;
    EXPECT_EQ(pointerAfter(400), -1);
    // A held button outweighs the missing focus: 500 is reported where 400 gave -1.
    mouseButtons = SDL_BUTTON_LMASK;
    EXPECT_EQ(pointerAfter(500), 500) << "what it holds here follows it";
    mouseButtons = 0;
    hasFocus = true;
}

// SDL's virtual pads have none.
static const char* serialOfNextPad = nullptr;
const char* SDL_JoystickGetSerial(SDL_Joystick*) { return serialOfNextPad; }

class RealPadTest : public InputTest {
protected:
    RealPadTest() {
        // SDL otherwise drops joystick events while no window of the program has the focus, and
        // here there is none.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        Input::OpenDevices();
    }
    ~RealPadTest() override {
        Input::CloseDevices();
        serialOfNextPad = nullptr;
    }
    // Makes one frame: the update turns what was set on virtual pads into events, the loop hands
    // them on, and Sample makes them visible. Before that, nothing set on a pad can be seen.
    static void Pass() {
        SDL_JoystickUpdate();
        for (SDL_Event event; SDL_PollEvent(&event);) Input::HandleEvent(event);
        Input::Sample();
    }
};

// Few pads number their buttons and axes as SDL does.
TEST_F(RealPadTest, EachButtonAndAxisIsTheOneThatIsMoved) {
    SDL_VirtualJoystickDesc about{};
    about.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
    about.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
    about.naxes = 6, about.nbuttons = 15, about.nhats = 1;
    about.vendor_id = about.product_id = 99;
    const int device = SDL_JoystickAttachVirtualEx(&about);
    if (device < 0) GTEST_SKIP() << "SDL has no virtual joysticks here";
    // 32 hexadecimal digits and the closing zero.
    char model[33];
    SDL_JoystickGetGUIDString(SDL_JoystickGetDeviceGUID(device), model, sizeof model);
    // Deliberately crooked: A is button 3, Start is button 0, left is bit 8 of the hat, and the
    // two axes of the stick are swapped.
    const std::string layout = std::string(model) +
                               ",Pad,a:b3,start:b0,dpleft:h0.8,leftx:a1,lefty:a0,"
                               "hint:!SDL_GAMECONTROLLER_USE_BUTTON_LABELS:=1,";
    SDL_GameControllerAddMapping(layout.c_str());
    // Lets Input open the pad, with the layout already known. Only an opened joystick can be found
    // by its instance in the next line.
    Pass();
    SDL_Joystick* pad = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(device));
    for (const auto& [number, button] : {std::pair{3, Pad::A}, {0, Pad::Start}}) {
        SDL_JoystickSetVirtualButton(pad, number, 1);
        Pass();
        EXPECT_EQ(Input::KeyThatWentDown(), Keys::OfJoystick(1, button));
        SDL_JoystickSetVirtualButton(pad, number, 0);
        Pass();
        EXPECT_TRUE(Input::WentUp(Keys::OfJoystick(1, button)));
    }
    SDL_JoystickSetVirtualHat(pad, 0, SDL_HAT_LEFT);
    // Raw axis 1 is the layout's leftx and raw axis 0 its lefty, so they arrive as axes 0 and 1,
    // with 1 and -1.
    SDL_JoystickSetVirtualAxis(pad, 1, SDL_JOYSTICK_AXIS_MAX);
    SDL_JoystickSetVirtualAxis(pad, 0, SDL_JOYSTICK_AXIS_MIN);
    Pass();
    EXPECT_TRUE(Input::IsHeld(Keys::OfJoystick(1, Pad::Left)));
    std::vector<float> axes;
    for (int axis = 0; axis < 8; ++axis) axes.push_back(Input::Axis(Input::AxisName(1, axis)));
    EXPECT_EQ(axes, (std::vector<float>{1, -1, 0, 0, 0, 0, 0, 0}));
}

TEST_F(RealPadTest, APadKeepsItsNumberWhenItIsPulledAndPlugged) {
    int first = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
    if (first < 0) GTEST_SKIP() << "SDL has no virtual joysticks here";
    int second = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_FLIGHT_STICK, 2, 4, 1);
    SDL_Joystick* stick = SDL_JoystickOpen(second);
    SDL_JoystickSetVirtualAxis(stick, 1, SDL_JOYSTICK_AXIS_MIN);
    SDL_JoystickUpdate();
    // With the event gone, Input can learn of the axis only by reading where it stands when it
    // opens the pad.
    SDL_FlushEvent(SDL_JOYAXISMOTION);  // it was there before the game
    Pass();
    ASSERT_EQ(Input::JoystickNames().size(), 2u);
    EXPECT_EQ(Input::Axis("joystick 2 analog 1"), -1) << "a pedal rests there";

    SDL_JoystickSetVirtualButton(stick, 3, 1);
    // The stick has 2 axes of its own, 0 and 1, so the hat follows as 2 and 3. Right is 1 and up
    // is -1.
    SDL_JoystickSetVirtualHat(stick, 0, SDL_HAT_RIGHTUP);
    Pass();
    EXPECT_TRUE(Input::IsHeld(Keys::OfJoystick(2, 3)));
    EXPECT_EQ(Input::Axis("joystick 2 analog 2"), 1);
    EXPECT_EQ(Input::Axis("joystick 2 analog 3"), -1);
    SDL_JoystickSetVirtualAxis(stick, 1, SDL_JOYSTICK_AXIS_MAX);
    Pass();
    EXPECT_EQ(Input::Axis("joystick 2 analog 1"), 1);

    // The second pad must not move up: its number stays 2 and its button stays held, while the
    // place of the first is left empty.
    SDL_JoystickDetachVirtual(first);
    Pass();
    EXPECT_EQ(Input::JoystickNames()[0], "");
    EXPECT_NE(Input::JoystickNames()[1], "");
    EXPECT_TRUE(Input::IsHeld(Keys::OfJoystick(2, 3)));
    // A pad of the same model gets the empty place back.
    SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
    Pass();
    EXPECT_NE(Input::JoystickNames()[0], "");
}

// Nor does every SDL tell their make.
static SDL_GameControllerType typeOfNextPad = SDL_CONTROLLER_TYPE_UNKNOWN;
SDL_GameControllerType SDL_GameControllerGetType(SDL_GameController*) { return typeOfNextPad; }

TEST_F(RealPadTest, EachModelTellsWhatStandsOnItAndWhatItHas) {
    using enum Pad::Signs;
    struct Case {
        SDL_GameControllerType type;
        Uint16 buttons, hats;
        Pad::Signs signs;
        int hat;
    };
    // Counts the pads, and since none is unplugged in the loop, it is also the number of the
    // newest one.
    int number = 0;
    // The last case is no game controller, so its buttons have bare numbers. Its hat comes after
    // its 2 axes and therefore begins at axis 2; -1 means there is none.
    for (const Case& pad : {Case{SDL_CONTROLLER_TYPE_XBOX360, 15, 0, Letters, -1},
                            {SDL_CONTROLLER_TYPE_PS5, 15, 0, Shapes, -1},
                            {SDL_CONTROLLER_TYPE_PS3, 15, 0, OldShapes, -1},
                            {SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO, 15, 0, SwappedLetters, -1},
                            {SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR, 15, 0, SwappedLetters, -1},
                            {SDL_CONTROLLER_TYPE_UNKNOWN, 6, 0, Letters, -1},
                            {SDL_CONTROLLER_TYPE_UNKNOWN, 4, 1, Numbers, 2}}) {
        typeOfNextPad = pad.type;
        SDL_VirtualJoystickDesc about{};
        about.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        about.type = pad.signs == Numbers ? SDL_JOYSTICK_TYPE_UNKNOWN : SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        about.naxes = 2;
        about.nbuttons = pad.buttons;
        about.nhats = pad.hats;
        about.vendor_id = about.product_id = Uint16(++number);  // else SDL takes them for one model
        if (SDL_JoystickAttachVirtualEx(&about) < 0) GTEST_SKIP() << "SDL has no virtual joysticks here";
        Pass();
        const Pad::Model& model = Input::JoystickModel(number);
        EXPECT_EQ(model.signs, pad.signs) << number;
        EXPECT_EQ(model.hat, pad.hat) << number;
        EXPECT_EQ(model.Has(Pad::Start), pad.buttons > Pad::Start) << number;
        EXPECT_TRUE(model.Has(Pad::Y)) << number;
    }
}

TEST_F(RealPadTest, TwoOfOneModelKeepTheirNumbersInWhateverOrderTheyComeBack) {
    const auto plug = [](const char* serial) {
        // Must be set before Pass, in which the pad is opened and its serial read.
        serialOfNextPad = serial;
        const int device = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
        Pass();
        return device;
    };
    if (plug("first") < 0) GTEST_SKIP() << "SDL has no virtual joysticks here";
    plug("second");
    // The higher index goes first, since removing 0 would make the other one 0.
    for (int device : {1, 0}) SDL_JoystickDetachVirtual(device);
    Pass();
    // The stranger comes first and finds both places empty, yet kept for the pads that had them,
    // so it becomes number 3. Then "second" returns to 2, and 1 still waits for "first".
    for (const char* serial : {"third", "second"}) plug(serial);
    ASSERT_EQ(Input::JoystickNames().size(), 3u);
    EXPECT_EQ(Input::JoystickNames()[0], "");
    EXPECT_NE(Input::JoystickNames()[1], "") << "another one doesn't take its number";
}
