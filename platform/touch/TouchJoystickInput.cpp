/*
 * Keeps what the touch controls report and answers for it like any other device. Set and
 * GenerateInputEvents write the raw state to m_buttons, UpdateKeyStates copies it into states_,
 * and Is reads the edges from there. The device also holds the layout: profiles store it in the
 * slots meant for key bindings, and UpdateJoystick hands it to TouchControls to be drawn. Device()
 * works without controls on the screen, while instance() tries to make them first.
 */
#include "platform/touch/TouchJoystickInput.h"

#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/ProfileText.h"
#include "platform/touch/TouchControls.h"

static const char* const SETTINGS_ARE_STORED = "123";

const std::shared_ptr<TouchJoystickInput>& TouchJoystickInput::Device() {
    // One device is shared by the whole program, so its layout and buttons outlast any
    // TouchControls.
    static const auto device = std::make_shared<TouchJoystickInput>();
    return device;
}

std::shared_ptr<TouchJoystickInput> TouchJoystickInput::instance() {
    if (!PlatformEnvironment::SupportsTouchGUI()) return nullptr;
    if (!TouchControls::Current()) TouchControls::Make();
    // Asked again because Make leaves no controls when the template is missing; the caller then
    // gets null.
    return TouchControls::Current() ? Device() : nullptr;
}

void TouchJoystickInput::AssociateWithPlayer(int aPlayerID) {
    Log::Info("Input associated to " + std::to_string(aPlayerID));
    IPlatformInput::AssociateWithPlayer(aPlayerID);
}

// ---- Its picture

void TouchJoystickInput::UpdateJoystick() {
    if (TouchControls* controls = TouchControls::Current()) controls->Show(*this);
}
void TouchJoystickInput::RestoreSetup() {
    Layout() = {};
    UpdateJoystick();
}
void TouchJoystickInput::HideItens(bool hide) {
    // A hidden button may get no release event, so what was held is let go here. The next sampling
    // turns that into a Release edge.
    if (hide) m_buttons = {};
    if (TouchControls* controls = TouchControls::Current()) controls->Hide(hide);
}
void TouchJoystickInput::ShowControls(bool show) {
    // Going through instance() means that even hiding may create the controls first, where touch
    // is supported.
    if (const auto touch = instance()) touch->HideItens(!show);
}
void TouchJoystickInput::HideSuperButton(int index) {
    if (TouchControls* controls = TouchControls::Current()) controls->HideSuperButton(index);
}
float TouchJoystickInput::GetTimeTouchingOnScreen() const {
    TouchControls* controls = TouchControls::Current();
    return controls ? controls->Stick().TouchTime() : 0;
}

// ---- What is held

void TouchJoystickInput::Set(INPUT_TYPE button, bool pressed) {
    if (button == INPUT_TYPE::PUNCH && pressed)
        Log::Info("[TouchJoystickInput]::TouchJoystickInput::OnBtnPunchPressed");
    if (button == INPUT_TYPE::JUMP) Log::Info(pressed ? "TESTE JUMP PRESSED" : "TESTE JUMP RELEASE");
    m_buttons[size_t(button)] = pressed;
    if (button == INPUT_TYPE::JUMP && pressed) Log::Info("ESTADO JUMP == True");
}

void TouchJoystickInput::GenerateInputEvents(Vector2 stick) {
    // Any lean counts, with no dead zone here: (-0.3, 0.8) holds LEFT and UP. A stick at zero
    // releases all four directions.
    Set(INPUT_TYPE::LEFT, stick.x < 0);
    Set(INPUT_TYPE::RIGHT, stick.x > 0);
    Set(INPUT_TYPE::DOWN, stick.y < 0);
    Set(INPUT_TYPE::UP, stick.y > 0);
}

void TouchJoystickInput::UpdateKeyStates() {
    // A button that is up, down, down and up in four samplings gives Pressed at the second, Down
    // at the third and Release at the fourth.
    for (size_t i = 0; i < m_buttons.size(); ++i) states_.Sample(i, m_buttons[i]);
}

bool TouchJoystickInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    if (button == INPUT_TYPE::GUIBACK) return IsKey(Keys::Escape, edge);  // the phone's own back button
    // states_ has ten slots, UP to START, so the comparison must come before the lookup.
    return button <= INPUT_TYPE::START && states_.Is(button, edge);
}

bool TouchJoystickInput::IsForMenus(INPUT_TYPE button, ButtonEdge edge) const {
    // Buttons past START are refused, so MasterInput passes over this device for GUIACTION and
    // GUIBACK, though Is does answer for GUIBACK.
    return button <= INPUT_TYPE::START && IPlatformInput::IsForMenus(button, edge);
}

// ---- The stored layout

void TouchJoystickInput::GenerateProfile(JoystickProfile& aProfile) const {
    auto place = [](Vector2 point) {
        return ProfileText::Write(point.x) + "|" + ProfileText::Write(point.y);
    };
    // The slots hold layout values here: a punch button at (300, 200) is stored as "300|200", and
    // UP has the stick's mode as a third part. The mark under RIGHT tells the reader that START
    // and DOWN hold the opacity and the style.
    aProfile.SetProfileName(ProfileName());
    aProfile.SetKeyBinding(INPUT_TYPE::PUNCH, place(v2_punchPosi));
    aProfile.SetKeyBinding(INPUT_TYPE::KICK, place(v2_kickPosi));
    aProfile.SetKeyBinding(INPUT_TYPE::JUMP, place(v2_jumpPosi));
    aProfile.SetKeyBinding(INPUT_TYPE::UP, place(v2_stickPosi) + "|" + std::to_string(int(joystickType)));
    aProfile.SetKeyBinding(INPUT_TYPE::START, std::to_string(i_opacity));
    aProfile.SetKeyBinding(INPUT_TYPE::DOWN, std::to_string(i_style));
    aProfile.SetKeyBinding(INPUT_TYPE::RIGHT, SETTINGS_ARE_STORED);
}

void TouchJoystickInput::RestoreFromProfile(const JoystickProfile& aProfile) {
    auto text = [&](INPUT_TYPE type) { return ProfileText::Split(aProfile.GetKeyBinding(type)); };
    auto readPlace = [&](INPUT_TYPE type, size_t wantedParts, Vector2& place) {
        auto parts = text(type);
        // A wrong count of parts or an unreadable number keeps the present place, and x and y are
        // taken only together.
        if (parts.size() != wantedParts) return;
        auto x = ProfileText::Read<float>(parts[0]), y = ProfileText::Read<float>(parts[1]);
        if (x && y) place = {*x, *y};
    };
    readPlace(INPUT_TYPE::PUNCH, 2, v2_punchPosi);
    readPlace(INPUT_TYPE::KICK, 2, v2_kickPosi);
    readPlace(INPUT_TYPE::JUMP, 2, v2_jumpPosi);
    readPlace(INPUT_TYPE::UP, 3, v2_stickPosi);
    if (auto parts = text(INPUT_TYPE::UP); parts.size() == 3)
        if (auto mode = ProfileText::Read<int>(parts[2]))
            joystickType = *mode == 0 ? JoystickType::Fixed : JoystickType::Dynamic;

    bool hasSettings = aProfile.GetKeyBinding(INPUT_TYPE::RIGHT) == SETTINGS_ARE_STORED;
    auto readNumber = [&](INPUT_TYPE type, int fresh, int& number) {
        // Without the mark, whatever START and DOWN hold is ignored in favour of the defaults.
        // With it, an unreadable number keeps the present value.
        if (!hasSettings)
            number = fresh;
        else if (auto stored = ProfileText::Read<int>(aProfile.GetKeyBinding(type)))
            number = *stored;
    };
    readNumber(INPUT_TYPE::START, TouchLayout{}.i_opacity, i_opacity);
    readNumber(INPUT_TYPE::DOWN, TouchLayout{}.i_style, i_style);
    // Drawn last, so the controls show the places, mode, opacity and style together.
    UpdateJoystick();
}
