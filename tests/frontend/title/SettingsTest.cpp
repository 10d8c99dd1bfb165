// The options and the controls.
#include "audio/AudioPlayerMenus.h"
#include "engine/object/Content.h"
#include "frontend/SavedSettings.h"
#include "frontend/controls/ControlsGUI.h"
#include "gui/widgets/KeyCap.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/touch/TouchControls.h"
#include "tests/frontend/title/AtTheTitle.h"

using namespace Keys;

class SettingsTest : public AtTheTitle {
protected:
    SettingsTest() {
        Content::AddData("online", R"({"regions": {"eu": "0", "us": "1", "asia": "2", "jp": "3", "au": "5",
                                                   "usw": "6", "sa": "7", "cae": "8"}})");
    }
    static void OpenOptions() {
        OpenMainMenu();
        Choose({"Menu/Main/Options"});
    }
    static void OpenControls() {
        OpenOptions();
        Type({Up, Up, Return});
        ASSERT_EQ(Title().State(), View::ControlsView);
    }
    static void ConfigurePad() {
        PlugPad();
        OpenControls();
        Type({Left, Down, Return});
    }
    static std::string ValueOf(const std::string& row) {
        return TextOf("Screen/Options/Panel/" + row + "/Value");
    }
    static IPlatformInput& Device(size_t number) {
        return *PlatformEnvironment::GetConnectedControllerList().at(number);
    }
    // As the pad's page calls it: "BUTTON 3", "AXIS 0 +".
    static std::string ButtonNo(int number) {
        return InWords("IDS_CONTROLS_JOYSTICK_BUTTON_TXT ") + std::to_string(number);
    }
    static std::string AxisNo(const std::string& axis) {
        return InWords("IDS_CONTROLS_JOYSTICK_AXIS_TXT ") + axis;
    }
    static std::string Taken(const std::string& name) {
        return InWords("IDS_CONTROLS_JOYSTICK_KEY_ALREADY_USED{" + name + "}");
    }
    static void Hold(int key) {  // as long as a finger does
        Input::Press(key);
        Wait(0.1f);
        Input::Release(key);
        Step();
    }
    static bool IsCapturing() { return !IsShown("Screen/Controls/Browsing"); }
    void Restart(Kind platform) {
        Wait(0.2f);
        Launch(platform);
        WaitFor("Splashes");
    }
};

TEST_F(SettingsTest, EachRowAnswersToTheKeysAndIsThereAgainAfterARestart) {
    Restart(Kind::Desktop);
    Save().GetPreferences().SetVolumeSFX(0.5f);
    OpenOptions();
    const struct {
        std::vector<int> keys;
        const char *row, *value;
    } changes[] = {{{Right, Right, Right, Right, Right, Right, Left}, "Music", "90%"},
                   {{Down, Left, Left}, "Effects", "30%"},
                   {{Down, Down, Left}, "Dialogs", "IDS_OPTIONS_DISABLED"},
                   {{Down, Right}, "Friendly fire", "IDS_OPTIONS_ENABLED"},
                   {{Down, Left, Left}, "Region", "CANADA, EAST"}};
    for (const auto& change : changes) {
        Type(change.keys);
        EXPECT_EQ(ValueOf(change.row), InWords(change.value)) << "at once";
        EXPECT_EQ(SoundsJustHeard(), "move") << change.row;
    }
    EXPECT_FLOAT_EQ(AudioPlayerMenus::Instance->BGMVolume(), 0.9f);
    EXPECT_FLOAT_EQ(AudioPlayerMenus::Instance->SFXVolume(), 0.3f);
    const int region = Save().GetPreferences().OnlineServerRegion();
    EXPECT_EQ(region, 8) << "before the first comes the last";
    Type({Down, Down, Return});
    EXPECT_EQ(SoundsJustHeard(), "back");
    ASSERT_EQ(Title().State(), View::MainMenuView);

    Restart(Kind::Desktop);
    OpenOptions();
    EXPECT_EQ(Read("Screen/Options/Panel"),
              InWords("IDS_OPTIONS_VOLUME_BGM 90% / IDS_OPTIONS_VOLUME_SFX 30% / LANGUAGE ENGLISH / "
                      "DIALOGUES IDS_OPTIONS_DISABLED / IDS_OPTIONS_FRIENDLY_FIRE IDS_OPTIONS_ENABLED / "
                      "ONLINE REGION CANADA, EAST / CONTROLS / IDS_BACK"));
    EXPECT_LT(The("Screen/Options/Panel/Music").Position().y, 90) << "all of it on the screen";
    EXPECT_EQ(Save().GetPreferences().OnlineServerRegion(), region);
}

TEST_F(SettingsTest, TheRegionSkipsNoneAndComesBackFromNonsense) {
    OpenOptions();
    Wait(0.1f);
    Input::MoveMouse(Camera::Main()->ToScreen(The("Screen/Options/Panel/Effects/More").Position()));
    Step();
    EXPECT_TRUE(IsShown("Screen/Options/Panel/Effects/Selected"));
    EXPECT_EQ(SoundsJustHeard(), "move");
    for (auto [from, arrow, to] : {std::tuple{3, "More", 5},
                                   {5, "Less", 3},
                                   {8, "More", 0},
                                   {INT32_MAX, "More", 2},
                                   {-7, "Less", 0}}) {
        Save().GetPreferences().SetOnlineServerRegion(from);
        Choose({std::string("Options/Panel/Region/") + arrow});
        EXPECT_TRUE(IsShown("Screen/Options/Panel/Region/Selected")) << "where the mouse is";
        EXPECT_EQ(Save().GetPreferences().OnlineServerRegion(), to) << from;
    }
}

TEST_F(SettingsTest, AChangeOfLanguageReachesWhatIsShownTheHiddenPanesAndTheHints) {
    SavedSettings::askedLanguage = Language::German;
    SavedSettings::Apply();
    SavedSettings::askedLanguage.reset();
    OpenOptions();
    EXPECT_EQ(ValueOf("Language"), "DEUTSCH");
    Wait(0.1f);
    for (const int key : {Down, Down, Right}) {
        PressKey(key);
        EXPECT_EQ(SoundsJustHeard(), "move");
        Wait(0.1f);
    }
    EXPECT_EQ(ValueOf("Language"), "ENGLISH");
    PressKey(Right);
    EXPECT_EQ(ValueOf("Region"), LocalizationTool::GetText(IDS_ONLINE_SERVER_REGION_US));
    EXPECT_EQ(TextOf("Screen/Menu/Main/Extras/Label"), LocalizationTool::GetText(IDS_MENU_EXTRAS));
    EXPECT_EQ(TextOf("Screen/Options/Panel/Music/Label"), "MÚSICA");
    EXPECT_EQ(TextOf("Screen/Menu/Main/Quit/Label"), "SAIR");
    EXPECT_NE(HintsOf("Screen/Options/Hints").find("MUDAR"), std::string::npos);
    PressKey(Right);
    EXPECT_EQ(ValueOf("Language"), "DEUTSCH") << "the one that the player came with";
    PressKey(Left);
    EXPECT_EQ(ValueOf("Language"), "PORTUGUÊS");
    for (const bool isPortuguese : {true, false}) {
        PressKey(Escape);
        EXPECT_EQ(IsShown("Screen/Menu/Logo/Portuguese"), isPortuguese);
        EXPECT_EQ(IsShown("Screen/Menu/Logo/English"), !isPortuguese);
        Choose({"Menu/Main/Options"});
        Type({Down, Down, Right});
    }
}

TEST_F(SettingsTest, ALanguageAskedForLeavesTheSavedOneUntilAnotherIsChosen) {
    Restart(Kind::Desktop);
    Save().GetPreferences().SetLanguageID(Language::Italian);
    PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
    SavedSettings::askedLanguage = Language::German;
    Restart(Kind::Desktop);
    OpenOptions();
    EXPECT_EQ(ValueOf("Language"), "DEUTSCH");
    Type({Right, Escape});  // a change of the volume is saved

    SavedSettings::askedLanguage.reset();
    Restart(Kind::Desktop);
    OpenOptions();
    EXPECT_EQ(ValueOf("Language"), "ITALIANO");

    SavedSettings::askedLanguage = Language::German;
    Restart(Kind::Desktop);
    OpenOptions();
    Type({Down, Down, Right, Right});
    const std::string chosen = ValueOf("Language");
    EXPECT_TRUE(chosen == "ENGLISH" || chosen == "PORTUGUÊS") << chosen;
    Type({Escape});
    Restart(Kind::Desktop);
    OpenOptions();
    EXPECT_EQ(ValueOf("Language"), chosen);
}

TEST_F(SettingsTest, NewKeysAreRefusedWhereTakenAndWorkAfterARestart) {
    Restart(Kind::Desktop);
    OpenControls();
    PressKey(Down);
    for (int key : {int(Return), int('t'), int('g')}) Hold(key);
    PressKey('t');
    EXPECT_EQ(Read("Screen/Controls/Keyboard/Warning"), "T is taken by keyboard 1.");
    EXPECT_EQ(SoundsJustHeard(), "refuse");
    PressKey(Left);
    EXPECT_EQ(TextOf("Screen/Controls/Keyboard/Warning"), "← is taken by keyboard 2.");
    for (auto [action, key] : {std::pair{"Left", int('f')},
                               {"Right", 'h'},
                               {"Punch", 'z'},
                               {"Kick", 'x'},
                               {"Jump", Space},
                               {"Super", 'c'},
                               {"Special", LeftAlt},
                               {"Start", Return}}) {
        SCOPED_TRACE(action);
        const std::string row = std::string("Screen/Controls/Keyboard/") + action;
        EXPECT_EQ(TextOf("Screen/Controls/Keyboard/Prompt"),
                  "Press the key or button for " + TextOf(row + "/Action") + ".");
        EXPECT_TRUE(IsShown("Screen/Controls/Keyboard/Marker"));
        EXPECT_EQ(The("Screen/Controls/Keyboard/Marker").Position(), The(row).Position());
        const long before = Clock::FrameCount();
        Hold(key);
        EXPECT_EQ(The(row).GetBelow<KeyCap>()->label->text, KeyLabel::NameOfKey(key));
        EXPECT_FALSE(IsShown("Screen/Controls/Keyboard/Warning"));
        const AudioPlayerMenus& sounds = *AudioPlayerMenus::Instance;
        EXPECT_GT((IsCapturing() ? sounds.buttonSfx : sounds.selectedSfx)->heardIn, before);
    }
    ASSERT_FALSE(IsCapturing());
    EXPECT_FALSE(IsShown("Screen/Controls/Keyboard/Marker"));
    Device(1).SetKeyBinding(INPUT_TYPE::SUPER, 'o');
    Save().SetToJoystickProfile(Device(1));
    Type({'z', 'z'});
    ASSERT_EQ(Title().State(), View::OptionsView);
    PressKey('z');

    Restart(Kind::Desktop);
    EXPECT_EQ(Device(0).GetKeyBinding(INPUT_TYPE::SUPER), 'c');
    EXPECT_EQ(Device(1).GetKeyBinding(INPUT_TYPE::SUPER), 'o') << "the second player's, too";
    OpenMainMenu();
    Type({'g', 'g', Space});
    EXPECT_EQ(Title().State(), View::OptionsView);
}

TEST_F(SettingsTest, APadTakesButtonsAndAxesWhereverTheyRest) {
    Input::MoveAxis(PAD, Pad::RightTrigger, -1);
    ConfigurePad();
    PressKey(OnPad(Pad::A));  // it doesn't listen yet
    Wait(0.6f);
    Lean(2, 1);
    Lean(12, 1);
    Lean(2, 1);
    EXPECT_EQ(TextOf("Screen/Controls/Pad/Warning"), Taken(AxisNo("2 +")));
    Lean(Pad::RightTrigger, 1, /*rest=*/-1);
    for (int button : {0, 0, 0, 0, 1, 2, 3}) PressKey(OnPad(button));  // menus need the punch
    Input::Press(OnPad(4));                                            // of a trigger that is an axis as well
    Lean(4, 1);
    Input::Release(OnPad(4));
    for (int button : {5, 6}) PressKey(OnPad(button));
    ASSERT_FALSE(IsCapturing());
    for (const auto& [action, name] :
         {std::pair{"Down", AxisNo("12 +")}, {"Left", AxisNo("5 +")}, {"Start", ButtonNo(7)}})
        EXPECT_EQ(TextOf(std::string("Screen/Controls/Pad/") + action + "/Name"), name);
    EXPECT_EQ(Device(2).GetKeyBinding(INPUT_TYPE::JUMP), OnPad(Pad::Y));
}

TEST_F(SettingsTest, EscapeOrPatienceOrPullingThePadEndsItsCaptureAndLeavesItAsItWas) {
    ConfigurePad();
    const PlatformInput pad = PlatformEnvironment::GetConnectedControllerList().at(2);
    const std::pair<const char*, std::function<void()>> waysOut[] = {
        {"Escape", [] { PressKey(Escape); }},
        {"patience",
         [] {
             Wait(9.5f);
             EXPECT_TRUE(IsCapturing());
             EXPECT_EQ(TextOf("Screen/Controls/Pad/Cancel/Countdown"),
                       "Press nothing for 1 s, and all stays as it was.");
             Wait(0.6f);
         }},
        {"pulled", [] { Input::PullJoystick(PAD); }}};
    for (const auto& [name, leave] : waysOut) {
        if (!IsCapturing()) PressKey(Return);
        Wait(3);
        PressKey(OnPad(Pad::B));
        ASSERT_EQ(pad->GetKeyBinding(INPUT_TYPE::UP), OnPad(Pad::B));
        for (int press = 0; press < 3; ++press) PressKey(OnPad(Pad::B));
        EXPECT_EQ(TextOf("Screen/Controls/Pad/Warning"), Taken(ButtonNo(2))) << "menus need arrows";
        leave();
        Wait(0.1f);
        EXPECT_FALSE(IsCapturing()) << name;
        EXPECT_EQ(KeyLabel::Of(*pad, INPUT_TYPE::UP).text, "↑") << name;
    }
    EXPECT_EQ(TextOf("Screen/Controls/Device"), InWords("IDS_CONTROLS_KEYBOARD{1}"));
}

TEST_F(SettingsTest, APadThatOpensItsPageCanPassOverWhatItHasNoButtonFor) {
    Restart(Kind::Desktop);
    Input::PlugJoystick(PAD, "Small Pad", {Pad::Signs::Numbers, 0b1111, 2});
    const auto cross = [](std::vector<std::pair<int, float>> ways) {
        for (auto [axis, direction] : ways) Lean(2 + axis, direction);
    };
    Open("TitleScreen");
    PressKey(OnPad(3));  // any button goes on
    WaitUntil([] { return Title().State() == View::MainMenuView; });
    cross({{1, 1}, {1, 1}});
    PressKey(OnPad(0));
    cross({{1, -1}, {1, -1}});
    PressKey(OnPad(0));
    ASSERT_EQ(Title().State(), View::ControlsView);
    EXPECT_EQ(TextOf("Screen/Controls/Device"), "Small Pad");

    Device(2).SetKeyBinding(INPUT_TYPE::SUPER, OnPad(1));  // at an earlier time
    cross({{1, 1}});
    PressKey(OnPad(0));
    Wait(0.6f);
    cross({{1, -1}, {1, 1}, {0, -1}, {0, 1}});
    for (int button : {2, 3, 3, 3, 0}) PressKey(OnPad(button));  // menus need the jump
    PressKey(OnPad(0));
    EXPECT_EQ(
        TextOf("Screen/Controls/Pad/Warning"),
        InWords(ButtonNo(1) + " is already taken. Press it again to go on without IDS_CONTROLS_BTN_SUPER."));
    for (int button : {0, 1, 1, 1}) PressKey(OnPad(button));
    ASSERT_FALSE(IsCapturing());
    EXPECT_EQ(KeyLabel::Of(Device(2), INPUT_TYPE::LEFT).text, "2-");
    EXPECT_EQ(KeyLabel::Of(Device(2), INPUT_TYPE::START).text, "4+2");
    EXPECT_EQ(TextOf("Screen/Controls/Pad/Super/Name"), "-") << "nothing";
    PressKey(OnPad(2));
    PressKey(OnPad(2));
    PressKey(OnPad(2));

    Restart(Kind::Desktop);
    EXPECT_EQ(Device(2).GetKeyBinding(INPUT_TYPE::SPECIAL), OnPad(1));
    EXPECT_EQ(Device(2).GetKeyBinding(INPUT_TYPE::SUPER), None);
}

TEST_F(SettingsTest, TheArrowsLeadFromDeviceToDeviceAndEachShowsItsKeys) {
    PlugPad();
    OpenControls();
    const std::pair<const char*, std::string> first{
        "KEYBOARD #1",
        "W I / UP KICK / S O / DOWN JUMP / A P / LEFT SUPER / D L / RIGHT SPECIAL / U ENTER / PUNCH START"};
    const std::pair<const char*, std::string> second{
        "KEYBOARD #2",
        "↑ NUM 8 / UP KICK / ↓ NUM 9 / DOWN JUMP / ← NUM + / LEFT SUPER / → NUM 6 / RIGHT SPECIAL / "
        "NUM 7 NUM ENTER / PUNCH START"};
    for (const auto& [arrow, keyboard] : {std::pair{"Next", second}, {"Previous", first}}) {
        Choose({std::string("Controls/Browsing/") + arrow});
        EXPECT_EQ(TextOf("Screen/Controls/Device"), keyboard.first);
        EXPECT_EQ(Read("Screen/Controls/Keyboard"), keyboard.second);
    }
    Choose({"Controls/Browsing/Previous"});
    EXPECT_EQ(TextOf("Screen/Controls/Device"), "Thunder Pad");
    EXPECT_FALSE(IsShown("Screen/Controls/Keyboard")) << "its page would lie below";
    EXPECT_EQ(
        Read("Screen/Controls/Pad"),
        "AXIS 1 - ↑ BUTTON 4 Y / UP KICK / AXIS 1 + ↓ BUTTON 1 A / DOWN JUMP / AXIS 0 - ← BUTTON 11 RB / "
        "LEFT SUPER / AXIS 0 + → BUTTON 2 B / RIGHT SPECIAL / BUTTON 3 X BUTTON 7 START / PUNCH START");
}

TEST_F(SettingsTest, TheControlsPageIsWalkedByKeysAndByTheMouse) {
    const std::string browsing = "Screen/Controls/Browsing/";
    const auto chosen = [&] {
        std::string all;
        for (const char* row : {"", "Configure/", "Back/"})
            if (IsShown(browsing + row + "Selected")) all += std::string(row) + "+";
        return all;
    };
    OpenControls();
    EXPECT_EQ(chosen(), "+") << "the device";
    for (const auto& [key, row] : {std::pair{Down, "Configure/+"},
                                   {Right, "Back/+"},
                                   {Left, "Configure/+"},
                                   {Up, "+"},
                                   {Up, "Configure/+"},
                                   {Left, "Back/+"}}) {
        PressKey(key);
        EXPECT_EQ(chosen(), row);
        EXPECT_EQ(SoundsJustHeard(), "move") << row;
    }
    for (const char* button : {"Configure", "Back"}) {
        Input::MoveMouse(Camera::Main()->ToScreen(The(browsing + button).Position()));
        Step();
        EXPECT_EQ(chosen(), std::string(button) + "/+");
    }
    Choose({"Controls/Browsing/Next"});
    EXPECT_EQ(chosen(), "+");
    PressKey(Left);
    Type({Down, Right});
    Wait(0.1f);
    PressKey(Return);
    EXPECT_EQ(SoundsJustHeard(), "back");
    EXPECT_EQ(Title().State(), View::OptionsView);
    PressKey(Return);
    EXPECT_EQ(SoundsJustHeard(), "select");
    EXPECT_EQ(chosen(), "+") << "the device again";
}

TEST_F(SettingsTest, EachPadsButtonsAreCalledWhatStandsOnThem) {
    PlugPad();
    for (auto [signs, names] : {std::pair{Pad::Signs::Letters, "A X START RB"},
                                {Pad::Signs::SwappedLetters, "B Y + R"},
                                {Pad::Signs::Shapes, "✕ □ OPTIONS R1"},
                                {Pad::Signs::OldShapes, "✕ □ START R1"},
                                {Pad::Signs::Numbers, "1 3 7 11"}}) {
        Input::PlugJoystick(PAD, "Pad", {.signs = signs});
        std::string all;
        for (INPUT_TYPE button : {INPUT_TYPE::JUMP, INPUT_TYPE::PUNCH, INPUT_TYPE::START, INPUT_TYPE::SUPER})
            all += (all.empty() ? "" : " ") + KeyLabel::Of(Device(2), button).text;
        EXPECT_EQ(all, names);
    }
    Input::PlugJoystick(PAD, "Pad");
    for (auto [axis, name] : {std::pair{Input::AxisName(PAD, Pad::RightTrigger), "RT"},
                              {Input::AxisName(PAD, 6), "6+"},
                              {std::string("of a damaged save"), "-1+"}}) {
        Device(2).SetAxisBinding(INPUT_TYPE::SUPER, axis, 1);
        EXPECT_EQ(KeyLabel::Of(Device(2), INPUT_TYPE::SUPER).text, name);
    }
}

TEST_F(SettingsTest, EscapeOrAPadLeavesTheKeyboardsCaptureAsItWas) {
    PlugPad();
    OpenControls();
    Type({Down});
    const std::string page = Read("Screen/Controls/Keyboard");
    for (auto [begins, wayOut, hint] :
         {std::tuple{int(Return), int(Escape), "ESC CANCEL"}, {OnPad(Pad::A), OnPad(Pad::X), "X CANCEL"}}) {
        SCOPED_TRACE(hint);
        Wait(0.1f);
        PressKey(begins);
        EXPECT_EQ(SoundsJustHeard(), "select");
        Type({'t', begins});
        EXPECT_EQ(HintsOf("Screen/Controls/Keyboard/Cancel"), hint);
        EXPECT_EQ(Device(0).GetKeyBinding(INPUT_TYPE::UP), 't') << "the second time, too";
        Type({'g', 't'});
        EXPECT_TRUE(IsShown("Screen/Controls/Keyboard/Warning")) << "taken";
        PressKey(wayOut);
        EXPECT_EQ(SoundsJustHeard(), "back");
        EXPECT_FALSE(IsCapturing());
        EXPECT_EQ(Read("Screen/Controls/Keyboard"), page);
        EXPECT_FALSE(IsShown("Screen/Controls/Keyboard/Marker"));
        EXPECT_EQ(Device(0).GetKeyBinding(INPUT_TYPE::UP), 'w');
        EXPECT_EQ(Title().State(), View::ControlsView);
    }
}

TEST_F(SettingsTest, TheTouchControlsLookAsChosenAndCanBePutBack) {
    TouchLayout& layout = TouchJoystickInput::Device()->Layout();
    layout = {.v2_jumpPosi = {-60, 90}, .i_opacity = 30, .i_style = 2, .joystickType = JoystickType::Fixed};
    StartOn(Kind::Phone);
    OpenOptions();
    Choose({"Options/Panel/Controls", "Options/Panel/Controls", "Controls/Browsing/Configure"});
    const std::string pane = "Screen/Controls/Touch/Pane/";
    for (auto [style, hasArrows, hasCircle] :
         {std::tuple{"2", true, false}, {"3", false, true}, {"4", false, false}, {"1", true, true}}) {
        EXPECT_EQ(TextOf(pane + "Bar/Style/Value"), style);
        EXPECT_EQ(The<Sprite>(pane + "Stick/Arrows").visible, hasArrows) << style;
        EXPECT_EQ(The<Sprite>(pane + "Stick/Background").visible, hasCircle) << style;
        Choose({"Controls/Touch/Pane/Bar/Style/More"});
    }
    EXPECT_EQ(TextOf(pane + "Bar/Opacity/Value"), "30%");
    for (const auto& [arrow, type] : {std::pair{"More", "MOVING"}, {"Less", "FIXED"}, {"Less", "MOVING"}}) {
        EXPECT_NE(TextOf(pane + "Bar/Type/Value"), type);
        Choose({std::string("Controls/Touch/Pane/Bar/Type/") + arrow});
        EXPECT_EQ(SoundsJustHeard(), "move");
        EXPECT_EQ(TextOf(pane + "Bar/Type/Value"), type);
    }
    for (const char* part : {"Right/Punch", "Right/Kick", "Right/Jump", "Stick/Handle"})
        EXPECT_FLOAT_EQ(The<Sprite>(pane + part).color.a, 0.3f) << part;
    Choose({"Controls/Touch/Pane/Bar/Opacity/More"});
    EXPECT_GT(The<Sprite>(pane + "Right/Punch").color.a, 0.3f) << "at once";
    Choose({"Controls/Touch/Pane/Bar/Reset", "Controls/Touch/Pane/Bar/Done"});
    EXPECT_EQ(layout.v2_jumpPosi, TouchLayout{}.v2_jumpPosi);
    EXPECT_EQ(layout.i_opacity, TouchLayout{}.i_opacity);
    EXPECT_EQ(layout.joystickType, TouchLayout{}.joystickType);
    layout = {};
}

TEST_F(SettingsTest, AFingerAloneLaysOutTheTouchControls) {
    Restart(Kind::Phone);
    OpenOptions();
    Choose({"Options/Panel/Controls"});
    EXPECT_EQ(Title().State(), View::OptionsView) << "the first tap only selects";
    Choose({"Options/Panel/Controls", "Controls/Browsing/Configure", "Controls/Touch/Pane/Bar/Opacity/More",
            "Controls/Touch/Pane/Bar/Style/Less", "Controls/Touch/Pane/Bar/Type/More"});
    auto placeOf = [](const std::string& button) {
        return Camera::Main()->ToScreen(The("Screen/Controls/Touch/Pane/" + button).Position());
    };
    enum { RESTING, OF_JUMP, OF_PUNCH, OF_STICK };
    Input::TouchAt(RESTING, {640, 300});
    const Vector2 special = placeOf("Right/Special"), super = placeOf("Right/Super");
    Vector2 finger = placeOf("Right/Jump"), other = placeOf("Right/Punch");
    for (; finger.y > 0; finger += {-30, -90}, other.x -= 10) {  // quicker than it is wide
        Input::TouchAt(OF_JUMP, finger), Input::TouchAt(OF_PUNCH, other);
        Step();
    }
    Input::TouchAt(OF_STICK, placeOf("Stick"));
    Step();
    Input::TouchAt(OF_STICK, {1500, -100});
    Step();
    for (int each : {RESTING, OF_JUMP, OF_PUNCH, OF_STICK}) Input::LiftTouch(each);
    Choose({"Controls/Touch/Pane/Bar/Done"});
    EXPECT_EQ(SoundsJustHeard(), "select");
    EXPECT_TRUE(IsCapturing());
    EXPECT_NEAR(placeOf("Right/Special").x, 1280 - special.x, 0.1) << "it lies across from the stick";
    EXPECT_NEAR(placeOf("Right/Super").x, 1280 - super.x, 0.1);
    Choose(
        {"Controls/Touch/Pane/Bar/Done", "Controls/Browsing/Back", "Controls/Browsing/Back", "Options/Back"});
    ASSERT_EQ(Title().State(), View::MainMenuView);

    TouchLayout& layout = TouchJoystickInput::Device()->Layout();
    EXPECT_EQ(Vector2(TouchControls::Current()->go_jump->LocalPosition()), layout.v2_jumpPosi)
        << "the next game has it there";
    layout = {};
    Restart(Kind::Phone);
    EXPECT_NEAR(layout.v2_jumpPosi.y, 207.64, 0.01) << "its upper edge just below the limit";
    EXPECT_LT(layout.v2_jumpPosi.x, -50);
    EXPECT_LT(layout.v2_punchPosi.x, -110);
    EXPECT_EQ(layout.v2_kickPosi, TouchLayout{}.v2_kickPosi) << "nobody has moved it";
    EXPECT_EQ(layout.v2_stickPosi, (Vector2{1755, 575})) << "on the picture, below the settings";
    EXPECT_EQ(layout.i_opacity, 80);
    EXPECT_EQ(layout.i_style, 4);
    EXPECT_EQ(layout.joystickType, JoystickType::Fixed);
    layout = {};
}
