/*
 * Drives buttons, scroll areas, text fields, touch sticks and camera anchors with simulated
 * fingers, mouse and keys, and checks the state and the events that come out. Input is only queued
 * by the helpers; it takes effect when a frame is passed, so a touch, a move or a lift costs one
 * frame of 0.02 seconds each. The buttons made by the fixture write their events into one shared
 * string, and reading it empties it, so each expectation covers what has happened since the last
 * reading.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/object/World.h"
#include "engine/sprite/ColorBox.h"
#include "engine/widget/Button.h"
#include "engine/widget/CameraAnchor.h"
#include "engine/widget/ScrollArea.h"
#include "engine/widget/TextInput.h"
#include "engine/widget/TouchStick.h"

class WidgetTest : public testing::Test {
protected:
    // Fifty frames have gone by before the first line of a test, so no test begins in the first
    // frame of its world.
    WidgetTest() : camera(World::Create("camera").Add<Camera>()) { PassSecond(); }
    ~WidgetTest() override {
        // The world has to go while this body runs: the listeners write into heard, which is
        // destroyed only after the body, and a pressed button that is switched off still sends
        // events.
        World::Clear(true);
        Input::Reset();
    }

    // The order matters: Sample makes the queued input that of the current frame, the buttons then
    // share out the touches, and only after that do the components run, so fields and sticks see
    // presses already settled. What was destroyed on the way is buried last.
    void PassFrame() {
        Clock::Advance(0.02f);
        Input::Sample();
        Button::HandleTouches();
        World::Frame();
        World::AfterFrame();
        World::BuryDestroyed();
    }
    void PassSecond() {
        for (int frame = 0; frame < 50; ++frame) PassFrame();
    }
    // Places are given in the world and turned into screen coordinates by the camera. The finger
    // stays down afterwards, so a second call with the same finger is a move and not a new press.
    void Touch(Vector2 world, int finger = 1) {
        Input::TouchAt(finger, camera.ToScreen(world));
        PassFrame();
    }
    void Lift(int finger = 1) {
        Input::LiftTouch(finger);
        PassFrame();
    }
    // The area is left, lower, right and upper edge, measured from the button's own position:
    // {-10, -10, 10, 10} at x 50 reaches from 40 to 60.
    Button& MakeButton(const std::string& name, Rect area) {
        Button& button = World::Create(name).Add<Button>();
        button.area = area;
        auto hear = [&](Event<Button&>& event, const std::string& what) {
            // Name and what are copied into the listener, since it outlives this call and the
            // strings passed in.
            event.Add(button, [this, what, name](Button&) { heard += name + " " + what + ", "; });
        };
        hear(button.DOWN, "down"), hear(button.UP, "up");
        hear(button.CLICK, "click"), hear(button.RELEASE, "release");
        return button;
    }
    std::string Heard() { return std::exchange(heard, ""); }

    Camera& camera;
    std::string heard;
};

TEST_F(WidgetTest, AButtonIsClickedWhereTheFingerLiftsOnIt) {
    Button& punch = MakeButton("punch", {-10, -10, 10, 10});
    punch.SetPosition({50, 0});
    Touch({55, 5});
    EXPECT_TRUE(punch.IsPressed());
    EXPECT_EQ(Heard(), "punch down, ");
    Lift();
    EXPECT_EQ(Heard(), "punch up, punch click, ");
    Touch({55, 5});
    // 80 lies beyond the button's right edge at 60. The press is kept all the same, but lifting
    // there ends it with a release instead of a click.
    Touch({80, 5});
    EXPECT_TRUE(punch.IsPressed());
    Lift();
    EXPECT_EQ(Heard(), "punch down, punch up, punch release, ");
    punch.SimulateClick();
    EXPECT_EQ(Heard(), "punch down, punch up, punch click, ");
}

TEST_F(WidgetTest, EachFingerPressesItsOwnButton) {
    MakeButton("punch", {0, 0, 10, 10});
    MakeButton("jump", {20, 0, 30, 10});
    // Finger 3 comes down on a button that finger 1 already holds, so it presses nothing, and its
    // lifting below is not heard either. Finger 2 keeps holding jump to the end.
    Touch({5, 5}, 1), Touch({25, 5}, 2), Touch({6, 6}, 3);
    EXPECT_EQ(Heard(), "punch down, jump down, ");
    Lift(3), Lift(1);
    EXPECT_EQ(Heard(), "punch up, punch click, ");

    MakeButton("edge", {-250, -20, -150, 20});
    Input::SetTouchScreen(true);
    // This one is given in screen coordinates without the camera: x -50 is left of where the
    // screen begins.
    Input::TouchAt(4, {-50, 360});
    PassFrame();
    EXPECT_EQ(Heard(), "") << "a thumb rests beside the picture";
    Input::SetTouchScreen(false);
}

TEST_F(WidgetTest, OfButtonsThatCoverEachOtherTheNearerIsPressed) {
    Camera& second = World::Create("second").Add<Camera>();
    second.layers = {"Screen"};
    second.SetEnabled(false);
    second.depth = 1;
    second.SetEnabled(true);
    // Three things that put one button before another: a smaller z, a higher drawing order, and a
    // layer shown by a camera of greater depth. Each is tried with the nearer button made first
    // and made second, so that the order of making can't decide the result.
    const std::function<void(Button & near, Button & far)> WAYS[] = {
        [](Button&, Button& far) {
            far.SetPosition({0, 0, 5});
        },
        [](Button& near, Button& far) {
            near.Host().Add<ColorBox>().order = 2;
            far.Host().Add<ColorBox>().order = 1;
        },
        [](Button& near, Button&) { near.Host().SetLayer("Screen"); }};
    for (const auto& place : WAYS)
        for (const bool isNearFirst : {true, false}) {
            Button &one = MakeButton(isNearFirst ? "near" : "far", {0, 0, 10, 10}),
                   &other = MakeButton(isNearFirst ? "far" : "near", {0, 0, 10, 10});
            place(isNearFirst ? one : other, isNearFirst ? other : one);
            Touch({5, 5}), Lift();
            EXPECT_EQ(Heard(), "near down, near up, near click, ");
            for (Button* button : {&one, &other}) World::Destroy(button->Host());
            // The destroyed buttons are gone after one frame, but the next pair appears at a place
            // just clicked, where a newcomer takes no press for a short while. A second outlasts
            // that.
            PassSecond();
        }
}

TEST_F(WidgetTest, TheMousePointsAtWhatItMovesOnAndNotAtWhatItRestsOn) {
    Button &punch = MakeButton("punch", {0, 0, 10, 10}), &jump = MakeButton("jump", {20, 0, 30, 10});
    // Checks on the way that being under the mouse depends on the place alone, while the returned
    // button depends also on whether the mouse has moved or is pressed. The y is 5 in all calls,
    // so x is enough to tell which button is meant.
    const auto pointsAt = [&](Vector2 world) -> const Button* {
        Input::MoveMouse(camera.ToScreen(world));
        PassFrame();
        EXPECT_EQ(punch.IsUnderMouse(), world.x < 10);
        EXPECT_EQ(jump.IsUnderMouse(), world.x > 20);
        return Button::PointedAt();
    };
    EXPECT_EQ(pointsAt({5, 5}), &punch);
    EXPECT_EQ(pointsAt({5, 5}), nullptr);
    EXPECT_EQ(pointsAt({6, 5}), &punch);
    // The mouse rests at {6, 5}, but a pressed mouse points even without moving.
    Input::PressMouse(true);
    EXPECT_EQ(pointsAt({6, 5}), &punch);
    Input::PressMouse(false);
    EXPECT_EQ(pointsAt({15, 5}), nullptr);
    EXPECT_EQ(pointsAt({25, 5}), &jump);
    Input::SetTouchScreen(true);
    PassFrame();
    EXPECT_FALSE(jump.IsUnderMouse()) << "there is none";
    Input::SetTouchScreen(false);
}

TEST_F(WidgetTest, AButtonSwitchedOffUnderTheFingerLetsGo) {
    Button& punch = MakeButton("punch", {0, 0, 10, 10});
    Touch({5, 5});
    Heard();
    punch.Host().SetActive(false);
    // No frame has passed since the switching off, so the events are sent from within SetActive.
    // The press is over with that: lifting the finger later ends nothing.
    EXPECT_EQ(Heard(), "punch up, punch release, ");
    punch.Host().SetActive(true);
    Lift();
    EXPECT_EQ(Heard(), "");
    punch.touchable = false;
    Touch({5, 5});
    EXPECT_EQ(Heard(), "");
}

TEST_F(WidgetTest, TheSecondPressOfADoubleClickTakesNothingThatHasComeInTheFirstOnesPlace) {
    Button &menu = MakeButton("menu", {0, 0, 20, 10}), &next = MakeButton("next", {0, 0, 20, 10});
    MakeButton("beside", {20, 0, 40, 10});
    next.Host().SetActive(false);
    // The click swaps the two buttons at the same place, as a menu does that opens the next page.
    menu.CLICK.Add(next, [&](Button&) {
        menu.Host().SetActive(false);
        next.Host().SetActive(true);
    });
    const auto click = [this](Vector2 place) {
        Touch(place), Lift();
        return Heard();
    };
    EXPECT_EQ(click({19, 5}), "menu down, menu up, menu click, ");
    EXPECT_EQ(click({19, 5}), "");
    // The touch that is ignored comes 0.02 seconds after the first click. With its lift, these 13
    // frames and the next touch it is 16 frames, or 0.32 seconds, and by then next must answer.
    // Its own quick repeats are never held back.
    for (int frame = 0; frame < 13; ++frame) PassFrame();  // as fast as somebody who knows the menus
    for (int i = 0; i < 3; ++i) EXPECT_EQ(click({19, 5}), "next down, next up, next click, ");
    EXPECT_EQ(click({21, 5}), "beside down, beside up, beside click, ") << "it was there before";
}

TEST_F(WidgetTest, ContentFollowsTheFingerButNotATap) {
    Button& background = MakeButton("list", {0, 0, 100, 40});
    // Switched off while it is put together, so that the scroll area first becomes active with its
    // content attached and already at y 7, the place it scrolls from.
    background.Host().SetActive(false);
    ScrollArea& list = background.Host().Add<ScrollArea>();
    list.content = &World::Create("content", &background.Host());
    list.content->SetLocalPosition({0, 7});
    background.Host().SetActive(true);
    list.contentLength = 140;
    int scrolled = 0;
    list.SCROLLED.Add(list, [&](ScrollArea&) { ++scrolled; });

    Touch({50, 10}), Touch({50, 13}), Lift();
    EXPECT_EQ(scrolled, 0);
    // 140 of content in an area 40 high hides 100. The finger goes from 10 to 60, which is 50 of
    // those 100, so the value is 0.5 and the content stands at 7 + 50 = 57. Each of the two moves
    // is one SCROLLED, the lift is none.
    Touch({50, 10}), Touch({50, 20}), Touch({50, 60}), Lift();
    EXPECT_NEAR(list.Value(), 0.5f, 0.001f);
    EXPECT_NEAR(list.content->LocalPosition().y, 57, 0.1f) << "from where it was";
    EXPECT_EQ(scrolled, 2);
    Touch({50, 10}), Touch({50, 13}), Lift();
    EXPECT_EQ(scrolled, 2) << "a tap is one also after that";
    // Out of range values are cut to 1, and a value set by code doesn't count as scrolling.
    list.SetValue(3);
    EXPECT_EQ(list.Value(), 1);
    EXPECT_EQ(scrolled, 2);

    Input::MoveMouse(camera.ToScreen({50, 20})), Input::TurnWheel(1);
    PassFrame();
    EXPECT_LT(list.Value(), 0.95f);
    PassFrame();
    EXPECT_GT(list.Value(), 0.7f) << "it turned only once";
    const float value = list.Value();
    // y 60 is above the area, which ends at 40.
    Input::MoveMouse(camera.ToScreen({50, 60})), Input::TurnWheel(1);
    PassFrame();
    EXPECT_EQ(list.Value(), value) << "it turns something else";
    list.contentLength = 20;  // nothing is hidden
    Touch({50, 10}), Touch({50, 40}), Lift();
    list.SetValue(1);
    EXPECT_EQ(list.Value(), 0);
}

TEST_F(WidgetTest, OneFieldAtATimeIsTypedInto) {
    auto makeField = [&](const std::string& name, Rect area) -> TextInput& {
        // The button under the field is what gives it the focus when touched, so its events land
        // in heard as well and have to be thrown away before typing is checked.
        TextInput& field = MakeButton(name, area).Host().Add<TextInput>();
        field.mostLetters = 5;
        field.CHANGED.Add(field, [&](TextInput& changed) { heard += changed.Text() + ", "; });
        return field;
    };
    TextInput &room = makeField("room", {0, 0, 50, 10}), &password = makeField("password", {0, 20, 50, 30});
    room.prompt = &room.Host().Add<TextMesh>();
    PassFrame();
    Touch({5, 5}), Lift();
    EXPECT_TRUE(room.HasFocus());
    EXPECT_FALSE(room.prompt->visible);
    Heard();
    Input::Type("Ação 2");
    PassFrame();
    // Five letters fit, counted as letters and not as bytes: the accented ones take two bytes each
    // in UTF-8. All that was typed in the frame makes one CHANGED.
    EXPECT_EQ(Heard(), "Ação , ");
    Touch({5, 25}), Lift();
    EXPECT_TRUE(password.HasFocus() && !room.HasFocus());
    EXPECT_FALSE(room.prompt->visible) << "something stands there";
    Input::Type("x");
    PassFrame();
    EXPECT_EQ(room.Text() + "|" + password.Text(), "Ação |x");
    Touch({100, 100});
    EXPECT_FALSE(password.HasFocus());
}

TEST_F(WidgetTest, AFieldHidesAPasswordAndItsCaretBlinksBehindIt) {
    Sheet letters;
    // 30 in the sheet make 10 units in the world, so the caret behind three stars stands at x 30
    // further down.
    for (const char* letter : {"*", "_"}) letters.advances[letter] = 30;  // 10 units
    TextInput& field = World::Create("field").Add<TextInput>();
    field.label = &World::Create("label").Add<TextMesh>();
    field.label->font = std::make_shared<SpriteCollection>("letters", std::move(letters));
    field.caret = &World::Create("caret");
    field.masks = true;
    field.Type("abc");
    EXPECT_EQ(field.label->text, "***");
    // Text that is still being spelled replaces what the label showed. Its last letter stays
    // readable, and a space there appears as an underscore.
    field.Spell("ab");
    EXPECT_EQ(field.label->text, "*b") << "which is still being chosen";
    field.Spell("ab ");
    EXPECT_EQ(field.label->text, "**_");
    field.Type("abc");
    EXPECT_EQ(field.label->text, "***");
    EXPECT_FALSE(field.caret->IsActive());

    field.SetFocus(true);
    int framesWithCaret = 0;
    for (int frame = 0; frame < 100; ++frame) {
        PassFrame();
        framesWithCaret += field.caret->IsActive();
    }
    // Visible for half of the 100 frames. The waiting loops that follow make sure it is visible at
    // the moment the focus goes, so that its vanishing without another frame proves something.
    EXPECT_NEAR(framesWithCaret, 50, 5);
    EXPECT_EQ(field.label->text, "***");
    EXPECT_EQ(field.caret->Position().x, 30);
    while (!field.caret->IsActive()) PassFrame();
    TextInput& other = World::Create("other").Add<TextInput>();
    for (const bool hasOther : {false, true}) {
        field.SetFocus(true);
        while (!field.caret->IsActive()) PassFrame();
        if (hasOther)
            other.SetFocus(true);
        else
            field.SetFocus(false);
        EXPECT_FALSE(field.caret->IsActive()) << hasOther;
    }
}

TEST_F(WidgetTest, WhoTypesWithoutTheFocusGetsItAndLosesNoLetter) {
    TextInput& field = World::Create("field").Add<TextInput>();
    field.TakeTyped();
    EXPECT_FALSE(field.HasFocus());
    Input::Type("ab");
    // Sampled without passing a frame, so only TakeTyped can fetch "ab". The "c" then arrives
    // through the focus which that call has won.
    Input::Sample();
    field.TakeTyped();
    Input::Type("c");
    PassFrame();
    EXPECT_EQ(field.Text(), "abc");
}

TEST_F(WidgetTest, WhatAFieldProposesGivesWayToTheFirstLetterAndComesBackWhenCancelled) {
    TextInput& field = World::Create("field").Add<TextInput>();
    field.mostLetters = 3;
    field.SetText("older");
    EXPECT_EQ(field.Text(), "old");
    field.SetFocus(true);
    Input::Type("ne");
    PassFrame();
    // Had the letters been added to "old", the limit of three would have left "old". Escape brings
    // back the text from before the focus.
    EXPECT_EQ(field.Text(), "ne");
    Input::SetTouchScreen(true);
    Input::Press(Keys::Escape);
    PassFrame();
    EXPECT_EQ(field.Text(), "old");
    EXPECT_FALSE(field.HasFocus());
    Input::SetTouchScreen(false);
}

TEST_F(WidgetTest, AStickLeansAfterTheFinger) {
    TouchStick& stick = World::Create("stick").Add<TouchStick>();
    stick.area = {0, 0, 200, 100};
    stick.base = &World::Create("base", &stick.Host());
    stick.handle = &World::Create("handle", stick.base.Get());
    stick.rest = {40, 40};
    Touch({100, 50});
    EXPECT_EQ(stick.Deflection(), Vector2());
    EXPECT_NEAR(stick.base->LocalPosition().x, 100, 0.1f);
    Touch({110, 52});
    // Full deflection is at 20 units, so 10 to the right give 0.5. The 2 units upward are too
    // little and count as 0.
    EXPECT_NEAR(stick.Deflection().x, 0.5f, 0.001f);
    EXPECT_EQ(stick.Deflection().y, 0);  // hardly meant
    Touch({150, 50});
    EXPECT_EQ(stick.Magnitude(), 1);
    // The finger is 50 from the base, which is pulled along until it is 30 behind: 150 - 30 = 120.
    // Three touches of one frame each make the 0.06 seconds below.
    EXPECT_NEAR(stick.base->LocalPosition().x, 120, 0.1f);  // dragged along
    EXPECT_NEAR(stick.TouchTime(), 0.06f, 0.001f);
    for (const bool hidden : {true, false}) {
        stick.Hide(hidden);
        EXPECT_EQ(stick.Deflection() == Vector2(), hidden);
        EXPECT_EQ(stick.Magnitude(), hidden ? 0 : 1);
        EXPECT_EQ(stick.base->IsActive(), !hidden);
    }
    Lift();
    EXPECT_EQ(stick.Magnitude(), 0);
    EXPECT_EQ(stick.base->LocalPosition(), Vector3(40, 40));

    stick.mode = TouchStick::Mode::Fixed;
    Touch({40, 30});
    EXPECT_NEAR(stick.Deflection().y, -0.5f, 0.001f);
    EXPECT_EQ(stick.base->LocalPosition(), Vector3(40, 40));
    Lift(), Touch({150, 90});  // too far off to mean the stick
    EXPECT_EQ(stick.Magnitude(), 0);
    // The same finger, never lifted, slides from too far off to 35 beside the base and is accepted
    // now.
    Touch({75, 40});
    EXPECT_EQ(stick.Deflection(), Vector2(1, 0)) << "now it is on its rim";
}

TEST_F(WidgetTest, AStickGoesWithTheNewestFingerThatHasLeanedIt) {
    TouchStick& stick = World::Create("stick").Add<TouchStick>();
    stick.area = {0, 0, 200, 100};
    MakeButton("button", {180, 0, 200, 100});
    enum { THUMB, OTHER };
    auto leansAfter = [&](Vector2 place, int finger) {
        Touch(place, finger);
        return stick.Deflection().x;
    };
    leansAfter({50, 50}, THUMB);
    EXPECT_EQ(leansAfter({60, 50}, THUMB), 0.5f);
    EXPECT_EQ(leansAfter({100, 50}, OTHER), 0.5f) << "it only rests there";
    // The newer finger takes over only by moving: 20 to the left of where it landed is -1. When it
    // lifts, the thumb's own lean counts again, 15 of 20.
    EXPECT_EQ(leansAfter({80, 50}, OTHER), -1);
    EXPECT_EQ(leansAfter({65, 50}, THUMB), -1);
    Lift(OTHER);
    EXPECT_EQ(stick.Deflection().x, 0.75f);
    leansAfter({190, 50}, OTHER);
    // Had the stick taken this finger, 20 to the left would have given -1.
    EXPECT_EQ(leansAfter({170, 50}, OTHER), 0.75f) << "it belongs to the button";
}

TEST_F(WidgetTest, AnAnchoredObjectStaysAtItsPlaceOnTheScreen) {
    using enum CameraAnchor::Point;
    CameraAnchor& anchor = World::Create("corner").Add<CameraAnchor>();
    // The offset is added as it is and not mirrored, so at the left and lower edges it leads out
    // of the view.
    anchor.offset = {-10, -20};
    camera.SetPosition({300, 0});
    const Rect view = camera.ScreenRect();
    for (const auto& [point, place] : {std::pair{UpperRight, Vector2{view.right, view.top}},
                                       {UpperLeft, {view.left, view.top}},
                                       {LowerCentre, {view.Centre().x, view.bottom}}}) {
        anchor.point = point;
        PassFrame();
        EXPECT_EQ(anchor.Position(), Vector3(place + anchor.offset)) << NameOf(point);
    }
}
