/*
 * Checks how keyboards, pads and the menus' master input turn raw keys and axes into the buttons
 * of the game. A test presses or moves something on the static Input, calls Sample to make it
 * visible and then asks the device for its edges. Pads and the master also keep a state of their
 * own, which has to be updated after each Sample. Bindings travel through a JoystickProfile as
 * text, which lets a test compare all of a device's controls at once.
 */
#include <SDL_keyboard.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/devices/NetworkDummyInput.h"
#include "save/JoystickProfile.h"
#include "start/Game.h"

using enum INPUT_TYPE;
using Edges = std::string;  // "p" pressed, "h" held, "r" released

// Joins the edges in a fixed order, so "ph" means pressed and held in the same sample, and an
// empty text means idle.
static Edges EdgesOf(const IPlatformInput& device, INPUT_TYPE button) {
    Edges edges;
    if (device.Is(button, ButtonEdge::Pressed)) edges += "p";
    if (device.Is(button, ButtonEdge::Down)) edges += "h";
    if (device.Is(button, ButtonEdge::Release)) edges += "r";
    return edges;
}

// Gives eleven texts: the profile's name and then the bindings of the first ten input types. A pad
// with nothing bound equals Texts(11).
static std::vector<std::string> TextsOf(const IPlatformInput& device) {
    JoystickProfile profile;
    device.GenerateProfile(profile);
    std::vector<std::string> texts{profile.ProfileName()};
    for (int i = 0; i < 10; ++i) texts.push_back(profile.GetKeyBinding(INPUT_TYPE(i)));
    return texts;
}
using Texts = std::vector<std::string>;

static JoystickProfile ProfileOf(INPUT_TYPE button, const std::string& text) {
    JoystickProfile profile;
    profile.SetKeyBinding(button, text);
    return profile;
}

class DeviceTest : public testing::Test {
protected:
    // Input is shared by all tests, so pressed keys and plugged pads must not outlast one.
    ~DeviceTest() override { Input::Reset(); }
};

// ---- Keyboards

TEST_F(DeviceTest, HalvesOfTheKeyboardHaveTheirOwnKeys) {
    KeyboardInput left(0), right(1);
    // The key 'o' is listed twice, because one key serves both as jump and as the menus' action.
    for (auto [device, key, button] : {std::tuple{&left, int('o'), JUMP},
                                       {&left, int('o'), GUIACTION},
                                       {&left, int('u'), GUIBACK},
                                       {&left, int(Keys::Return), START},
                                       {&right, Keys::Keypad0 + 9, GUIACTION},
                                       {&right, int(Keys::Up), UP}}) {
        Input::Press(key);
        Input::Sample();
        // A keyboard reports a new key as pressed and held at once, unlike a pad, which is held
        // from the second sample on.
        EXPECT_EQ(EdgesOf(*device, button), "ph") << key;
        Input::Release(key);
        Input::Sample();
        EXPECT_EQ(EdgesOf(*device, button), "r") << key;
    }
    EXPECT_EQ(TextsOf(right),
              (Texts{"KEYBOARD #2", "273", "274", "276", "275", "263", "264", "265", "270", "262", "271"}));
}

// An American keyboard, or a French one.
static bool isFrench = false;
// Takes the place of SDL's own function, so that the test can change the layout. The scancodes of
// letters follow the alphabet, so W lies 22 after A and gives 'a' + 22, which is 'w'. It is right
// for letters and nothing else.
SDL_Keycode SDL_GetKeyFromScancode(SDL_Scancode place) {
    if (isFrench && place == SDL_SCANCODE_W) return SDLK_z;
    if (isFrench && place == SDL_SCANCODE_A) return SDLK_q;
    return 'a' + place - SDL_SCANCODE_A;
}

TEST_F(DeviceTest, TheUsualKeysLieInTheSamePlacesOnEveryKeyboard) {
    KeyboardInput usual(0), bound(0);
    Texts expected = TextsOf(usual);
    // In the texts, 119 for 'w' becomes 122 for 'z', and 97 for 'a' becomes 113 for 'q'.
    for (const auto& [here, there] : {std::pair{'w', 'z'}, {'a', 'q'}})
        std::ranges::replace(expected, std::to_string(here), std::to_string(there));
    JoystickProfile saved;
    bound.GenerateProfile(saved);
    // Restoring its own profile turns the usual keys into bound ones, which no longer follow the
    // layout.
    bound.RestoreFromProfile(saved);
    isFrench = true;
    EXPECT_EQ(usual.GetKeyBinding(UP), 'z');
    EXPECT_EQ(TextsOf(usual), expected);
    EXPECT_EQ(bound.GetKeyBinding(UP), 'w') << "what somebody has bound stays";
    isFrench = false;
    EXPECT_EQ(usual.GetKeyBinding(UP), 'w');
}

TEST_F(DeviceTest, AKeyboardTakesOnlyWhatIsAKey) {
    KeyboardInput keyboard(0);
    const int usual = keyboard.GetKeyBinding(PUNCH);
    // The whole text must be a number that fits an int, or the usual key stays. Numbers that
    // belong to no key, such as -500, are still taken.
    for (auto [text, key] : {std::pair{"120", 120},
                             {"-90|25", usual},
                             {"", usual},
                             {"12x", usual},
                             {"99999999999", usual},
                             {"-500", -500},
                             {"2000000000", 2000000000}}) {
        // A refused text leaves the binding as it was, so without this the key of the case before
        // would remain.
        keyboard.ResetKeyBindings();
        keyboard.RestoreFromProfile(ProfileOf(PUNCH, text));
        EXPECT_EQ(keyboard.GetKeyBinding(PUNCH), key) << text;
        // Asking must also work for a number far outside the range of keys, and the answer is no.
        EXPECT_FALSE(keyboard.PunchDown());
    }
}

// ---- Pads

TEST_F(DeviceTest, APadIsSampledAndHoldsFromTheSecondSampleOn) {
    GenericJoystickInput pad(2);
    EXPECT_EQ(TextsOf(pad), Texts(11)) << "nothing is bound";
    pad.SetKeyBinding(JUMP, Keys::OfJoystick(3, 2));
    pad.SetAxisBinding(LEFT, Input::AxisName(3, 0), -1);
    // Button 2 of joystick 3, as bound above. Joysticks lie 20 numbers apart, which makes the same
    // button of joystick 1 number 352.
    Input::Press(392);
    Input::MoveAxis(3, 0, -0.3f);
    // The first sample after the press gives "p" and the second "h". The action of the menus
    // follows jump without a binding of its own.
    for (const char* edges : {"p", "h"}) {
        Input::Sample();
        pad.UpdateKeyStates();
        EXPECT_EQ(EdgesOf(pad, JUMP), edges);
        EXPECT_EQ(EdgesOf(pad, GUIACTION), edges);
        EXPECT_EQ(EdgesOf(pad, LEFT), "") << "not far enough";
    }
    Input::Release(392);
    Input::MoveAxis(3, 0, -0.8f);
    Input::Sample();
    pad.UpdateKeyStates();
    EXPECT_EQ(EdgesOf(pad, JUMP), "r");
    EXPECT_EQ(EdgesOf(pad, LEFT), "p");
}

TEST_F(DeviceTest, APadFightsWithTheButtonsThatItsPlayerExpects) {
    // The unknown pad has numbered buttons, twelve of them by the bits of 0xfff, and a hat that
    // begins at axis 2.
    const Pad::Model known, unknown{Pad::Signs::Numbers, 0xfff, 2};
    for (const bool isKnown : {true, false}) {
        Input::PlugJoystick(1, "Pad", isKnown ? known : unknown);
        GenericJoystickInput pad(0);
        pad.BindStandardLayout();
        // These two actions lie elsewhere on an unknown pad, at buttons 5 and 9, while the other
        // four keep their signs.
        const int super = isKnown ? int(Pad::RightShoulder) : 5, start = isKnown ? int(Pad::Start) : 9;
        for (auto [sign, button] : {std::pair{int(Pad::X), PUNCH},
                                    {Pad::Y, KICK},
                                    {Pad::A, JUMP},
                                    {Pad::B, SPECIAL},
                                    {super, SUPER},
                                    {start, START}}) {
            Input::Press(Keys::OfJoystick(1, sign));
            Input::Sample();
            pad.UpdateKeyStates();
            // Asks for all six actions, so that a button which triggers a second one is noticed
            // too.
            for (const INPUT_TYPE each : {PUNCH, KICK, JUMP, SPECIAL, SUPER, START})
                EXPECT_EQ(EdgesOf(pad, each), each == button ? "p" : "") << NameOf(button) << isKnown;
            Input::Release(Keys::OfJoystick(1, sign));
            // The first sample reports the release, and the second leaves the pad idle before the
            // next button.
            for (int frame = 0; frame < 2; ++frame) {
                Input::Sample();
                pad.UpdateKeyStates();
            }
        }
        Input::Reset();
    }
}

TEST_F(DeviceTest, APedalThatRestsAtItsEndIsHeldWhenItLeaves) {
    Input::PlugJoystick(1, "Wheel");
    GenericJoystickInput pad(0);
    // The axis rests at 1 and works downwards, so its travel counts from there: 0.6 is 0.4 away
    // and too little, 0.4 is 0.6 away and enough.
    pad.SetAxisBinding(SUPER, Input::AxisName(1, 2), -1, /*aNeutral=*/1);
    for (auto [place, edges] : {std::pair{1.f, ""}, {0.6f, ""}, {0.4f, "p"}}) {
        Input::MoveAxis(1, 2, place);
        Input::Sample();
        pad.UpdateKeyStates();
        EXPECT_EQ(EdgesOf(pad, SUPER), edges) << place;
    }
}

TEST_F(DeviceTest, WhatAPadLacksIsDoneByWhatItHas) {
    // Stands for no button, since buttons aren't negative: such a pad starts with kick and special
    // held together.
    constexpr int KICK_AND_SPECIAL = -1;
    struct Case {
        Pad::Model model;
        int start;
    };
    // The bits of a mask tell which buttons a pad has. With fewer of them, start moves to another
    // button, and with four it becomes a chord.
    for (const Case& pad : {Case{{}, Pad::Start},
                            {{.buttons = 0b111111}, Pad::Back},
                            {{Pad::Signs::Numbers, 0xfff, 2}, 9},
                            {{Pad::Signs::Numbers, 0b11111111, 2}, 4},
                            {{Pad::Signs::Numbers, 0b1111, 2}, KICK_AND_SPECIAL}}) {
        Input::PlugJoystick(1, "Pad", pad.model);
        GenericJoystickInput device(0);
        device.BindStandardLayout();
        // Holds the buttons for some frames and gives the first edge of START heard meanwhile, or
        // nothing. The release is sampled after the listening, so it doesn't appear in the result
        // and the next call finds an idle pad.
        const auto hold = [&](std::initializer_list<int> buttons, int frames) {
            for (int button : buttons) Input::Press(Keys::OfJoystick(1, button));
            std::string heard;
            for (int frame = 0; frame < frames; ++frame) {
                Input::Sample();
                device.UpdateKeyStates();
                heard += EdgesOf(device, START);
            }
            for (int button : buttons) Input::Release(Keys::OfJoystick(1, button));
            Input::Sample();
            device.UpdateKeyStates();
            return heard.substr(0, 1);
        };
        if (pad.start == KICK_AND_SPECIAL) {
            EXPECT_EQ(hold({Pad::Y, Pad::B}, 20), "p");
            EXPECT_EQ(hold({Pad::Y, Pad::B}, 5), "") << "two blows at once";
            Input::Press(Keys::OfJoystick(1, Pad::Y));
            // Holds no button of its own but steps eight frames, seven and the one for its
            // release, while Y stays down. The chord must not count when B joins that late.
            hold({}, 7);
            EXPECT_EQ(hold({Pad::Y, Pad::B}, 20), "") << "one blow after the other, with a slow thumb";
        } else {
            EXPECT_EQ(hold({pad.start}, 1), "p") << pad.start;
            // A pad with a start button gets no chord, so a long kick with special means nothing
            // else there.
            EXPECT_EQ(hold({Pad::Y, Pad::B}, 20), "") << pad.start;
        }
        if (pad.model.hat < 0) continue;
        // The hat's two axes go to the left and down, and both directions must be heard at once.
        Input::MoveAxis(1, pad.model.hat, -1);
        Input::MoveAxis(1, pad.model.hat + 1, 1);
        Input::Sample();
        device.UpdateKeyStates();
        EXPECT_TRUE(device.LeftPressed() && device.DownPressed()) << "a hat is a cross";
        EXPECT_FALSE(device.RightPressed() || device.UpPressed());
        Input::Reset();
    }
}

TEST_F(DeviceTest, TheCrossAndTheStickServeBesideEachOtherUnlessTheyHaveOtherWork) {
    Input::PlugJoystick(1, "Pad");
    const int crossLeft = Keys::OfJoystick(1, Pad::Left);
    const std::string axis = Input::AxisName(1, Pad::LeftX);
    // Holds left by the cross or by the stick, with the other one at rest. Letting go before the
    // answer is harmless, since the pad keeps its state until the next update.
    const auto isLeftHeldBy = [&](GenericJoystickInput& pad, bool cross) {
        if (cross) Input::Press(crossLeft);
        Input::MoveAxis(1, Pad::LeftX, cross ? 0 : -1.f);
        Input::Sample();
        pad.UpdateKeyStates();
        Input::Release(crossLeft);
        // Held counts as well: when two calls follow each other, left may simply continue from the
        // first and isn't pressed anew.
        return pad.LeftPressed() || pad.LeftDown();
    };
    for (const bool isBoundToCross : {false, true}) {
        GenericJoystickInput pad(0);
        pad.BindStandardLayout();
        if (isBoundToCross) pad.SetKeyBinding(LEFT, crossLeft);
        EXPECT_TRUE(isLeftHeldBy(pad, true) && isLeftHeldBy(pad, false)) << isBoundToCross;
        // SUPER takes the source that LEFT isn't bound to. LEFT then loses that source and keeps
        // its own.
        if (isBoundToCross)
            pad.SetAxisBinding(SUPER, axis, -1);
        else
            pad.SetKeyBinding(SUPER, crossLeft);
        EXPECT_EQ(isLeftHeldBy(pad, true), isBoundToCross);
        EXPECT_EQ(isLeftHeldBy(pad, false), !isBoundToCross);
    }
}

TEST_F(DeviceTest, StoredControlsFitAnyPadOfTheKind) {
    Input::PlugJoystick(1, "Thunder Pad");
    Input::PlugJoystick(3, "Thunder Pad");
    GenericJoystickInput third(2), first(0);
    third.SetKeyBinding(PUNCH, 390);
    third.SetKeyBinding(KICK, 392);
    third.SetAxisBinding(LEFT, "joystick 3 analog 1", -1, 0.25f);
    // Stored texts leave out the joystick's number, so 390 becomes "0" and 392 becomes "2". An
    // axis is stored with its direction and its neutral place.
    EXPECT_EQ(TextsOf(third),
              (Texts{"Thunder Pad", "", "", "analog 1|-1|0.25", "", "0", "2", "", "", "", ""}));

    JoystickProfile profile;
    third.GenerateProfile(profile);
    first.RestoreFromProfile(profile);
    // The stored "2" becomes a button of the first joystick now, 352 instead of 392.
    EXPECT_EQ(first.GetKeyBinding(KICK), 352);
    float direction = 0, neutral = 0;
    EXPECT_EQ(first.GetAxisBinding(LEFT, direction, neutral), "joystick 1 analog 1");
    EXPECT_EQ(std::pair(direction, neutral), std::pair(-1.f, 0.25f));
    // A direction in words, a missing part, no text or a number out of range leaves the old axis
    // bound.
    for (const char* text : {"analog 2|left|0", "", "x", "analog 2|1", "2000000000"}) {
        first.RestoreFromProfile(ProfileOf(LEFT, text));
        EXPECT_EQ(first.GetAxisBinding(LEFT, direction), "joystick 1 analog 1") << text;
    }
}

// ---- The menus' input

class MasterTest : public DeviceTest {
    // Declared before the devices below, because members are built in order and the devices can be
    // asked for only after the game has started.
    struct Started {
        Started() { Game::Start(); }
    } started_;

protected:
    ~MasterTest() override { World::Clear(true); }

    void Press(int key) { Input::Press(key), Sample(); }
    void Release(int key) { Input::Release(key), Sample(); }
    // The master remembers who holds what, and this update brings its memory up to the new sample.
    void Sample() {
        Input::Sample();
        master->UpdatePressingInputs();
    }

    std::shared_ptr<MasterInput> master = PlatformEnvironment::GetMasterInput();
    PlatformInput left = PlatformEnvironment::GetConnectedControllerList()[0];
    PlatformInput right = PlatformEnvironment::GetConnectedControllerList()[1];
    PlatformInput who;
};

TEST_F(MasterTest, NamesWhoPressedFirstAndAsksNobodyElseMeanwhile) {
    Press('w');
    EXPECT_TRUE(master->UpPressed(who));
    EXPECT_EQ(who, left);
    Press(Keys::Up);
    // While the left keyboard holds up, the press on the right one goes unheard. After the release
    // the right one is found as held, but not as newly pressed.
    EXPECT_FALSE(master->UpPressed(who)) << "the left one still has it";
    EXPECT_TRUE(master->UpDown(who));
    Release('w');
    EXPECT_FALSE(master->UpPressed(who));
    EXPECT_EQ(who, left) << "no answer changes nothing";
    EXPECT_TRUE(master->UpDown(who));
    EXPECT_EQ(who, right);
}

TEST_F(MasterTest, TellsAReleaseOnlyBeforeItForgetsWhoHeld) {
    const int jump = left->GetKeyBinding(JUMP);
    Press(jump);
    EXPECT_TRUE(master->GUIActionPress(who));
    Input::Release(jump);
    // Sampled without the master's update, since that makes it forget who held the button, and
    // nobody could be named for the release.
    Input::Sample();
    EXPECT_TRUE(master->GUIActionRelease(who));
    EXPECT_EQ(who, left);
    master->UpdatePressingInputs();
    EXPECT_FALSE(master->GUIActionRelease(who));
    EXPECT_EQ(who, nullptr);
}

TEST_F(MasterTest, ItsOwnKeysAreTheLastResortAndTakeNoSeat) {
    Press(Keys::Return);
    EXPECT_TRUE(master->StartPress(who));
    EXPECT_EQ(who, left) << "whose start it is";
    EXPECT_TRUE(master->GUIActionPress(who));
    // No keyboard uses Return as action, so the master answers for itself. It can't be given a
    // player, and its number stays -1.
    EXPECT_EQ(who, master);
    who->AssociateWithPlayer(1);
    EXPECT_EQ(who->PlayerID(), -1);
    Release(Keys::Return);
    // Switches off the master's own keys. Start still works afterwards, because it comes from the
    // left keyboard's binding.
    master->GenerateCommonKeyInputEvents(false);
    Press(Keys::Return);
    EXPECT_FALSE(master->GUIActionPress(who));
    EXPECT_TRUE(master->StartPress(who)) << "anew, although nobody reports it as held";
}

TEST_F(MasterTest, WhateverFightsWithItsOwnKeysTheyDoTheSameInMenus) {
    const std::map<int, std::set<INPUT_TYPE>> ownKeys = {
        {Keys::Up, {UP}},       {Keys::Down, {DOWN}},      {Keys::Left, {LEFT}},
        {Keys::Right, {RIGHT}}, {Keys::Escape, {GUIBACK}}, {Keys::Return, {GUIACTION, START}},
    };
    // Binds each of the six keys to each of the ten inputs on both keyboards, 120 cases in all.
    // The menus must hear the key's own meaning and nothing more, even when it is bound to a blow.
    for (const PlatformInput& keyboard : {left, right})
        for (int bound = 0; bound < 10; ++bound)
            for (const auto& [key, meaning] : ownKeys) {
                keyboard->SetKeyBinding(INPUT_TYPE(bound), key);
                Press(key);
                std::set<INPUT_TYPE> heard;
                if (master->UpPressed(who)) heard.insert(UP);
                if (master->DownPressed(who)) heard.insert(DOWN);
                if (master->LeftPressed(who)) heard.insert(LEFT);
                if (master->RightPressed(who)) heard.insert(RIGHT);
                if (master->GUIActionPress(who)) heard.insert(GUIACTION);
                if (master->GUIBackPress(who)) heard.insert(GUIBACK);
                if (master->StartPress(who)) heard.insert(START);
                EXPECT_EQ(heard, meaning) << Keys::Name(key) << " for " << NameOf(INPUT_TYPE(bound));
                Release(key);
                keyboard->ResetKeyBindings();
            }
}

TEST_F(MasterTest, HearsThatStartIsPressedAndNotHowLong) {
    const int start = int(START), up = int(UP);
    for (const int key : {int(Keys::Return), int('w')}) Input::Press(key);
    Sample();
    EXPECT_TRUE(left->GetButtonPressed(start) && left->GetButtonPressed(up));
    EXPECT_TRUE(left->GetButtonHeld(up));
    // Start is told once, when it goes down. Up is told as held and released too.
    EXPECT_FALSE(left->GetButtonHeld(start));
    for (const int key : {int(Keys::Return), int('w')}) Input::Release(key);
    Sample();
    EXPECT_TRUE(left->GetButtonRelease(up));
    EXPECT_FALSE(left->GetButtonRelease(start));
}

TEST_F(MasterTest, HearsNothingOfFights) {
    Press(left->GetKeyBinding(PUNCH));
    // Set to the other keyboard on purpose, to show that a refused question leaves the name alone.
    // The same key does count as back in menus.
    who = right;
    EXPECT_FALSE(master->PunchPressed(who));
    EXPECT_FALSE(master->PunchDown(who));
    EXPECT_EQ(who, right);
    EXPECT_TRUE(master->GUIBackPress(who));
}

TEST_F(MasterTest, OnConsolesOnlyPadsCount) {
    auto consoles = std::make_shared<ConsolesMasterInput>();
    consoles->GenerateCommonKeyInputEvents(true);
    Press(Keys::Space);
    // The key is noticed as such, but the question that has to name a device gets no answer from
    // it.
    EXPECT_TRUE(std::as_const(*consoles).Is(GUIACTION, ButtonEdge::Pressed));
    EXPECT_FALSE(consoles->GUIActionPress(who));
}
