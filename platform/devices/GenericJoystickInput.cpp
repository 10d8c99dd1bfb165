#include "platform/devices/GenericJoystickInput.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "platform/devices/ProfileText.h"
#include "save/JoystickProfile.h"

static constexpr float kGenericAxisActionRange = 0.5f;  // so far from rest, a direction counts as held

// The argument counts from 0 and m_controllerID from 1. kBaseBtn is worked out from
// m_controllerID, so the header must go on declaring that one first.
GenericJoystickInput::GenericJoystickInput(int aControllerID)
    : m_controllerID(aControllerID + 1),
      kBaseBtn(Keys::OfJoystick(m_controllerID <= Keys::JOYSTICKS ? m_controllerID : 1, 0)) {}

std::string GenericJoystickInput::DisplayName() const {
    const auto& names = Input::JoystickNames();
    return size_t(m_controllerID) <= names.size() ? names[size_t(m_controllerID - 1)] : "";
}

// ---- What is held

bool GenericJoystickInput::Binding::IsDown() const {
    // An empty axis name marks a button binding. Otherwise the lean is measured from the rest
    // position: an axis that rests at -1 and now reads -0.4 leans 0.6, which is held for direction
    // 1. A direction that isn't above 0 is taken as negative.
    if (axisName.empty()) return Input::IsHeld(button);
    float lean = Input::Axis(axisName) - neutralState;
    return axisDirection > 0 ? lean > kGenericAxisActionRange : lean < -kGenericAxisActionRange;
}

// The cross and the stick lead where they point, unless the player has given them other work.
bool GenericJoystickInput::IsUsuallyHeld(INPUT_TYPE direction) const {
    // The first test keeps the index inside usual_, which has the four directions only; they must
    // stay the first values of INPUT_TYPE. If the cross's up is bound to KICK, it equals an entry
    // of m_genericKeyBindings and no longer leads up, while the stick still may.
    return direction <= INPUT_TYPE::RIGHT &&
           std::ranges::any_of(usual_[size_t(direction)], [this](const Binding& each) {
               return each.IsDown() && !std::ranges::count(m_genericKeyBindings, each);
           });
}

// Blows that follow each other may overlap for long, but don't begin together.
bool GenericJoystickInput::IsStartReplaced() {
    // Example: KICK goes down in frame 1 and SPECIAL in frame 4. Three frames were apart, which is
    // within 5, so the tenth frame together, frame 13, gives START. Had SPECIAL come in frame 7,
    // six frames apart would rule it out until both are released.
    constexpr int MOST_APART = 5, LEAST_TOGETHER = 10;
    const auto held = std::ranges::count_if(IN_PLACE_OF_START, [this](INPUT_TYPE button) {
        return m_genericKeyBindings[size_t(button)].IsDown();
    });
    // Cleared only when both are up. Letting go of one and pressing it again therefore adds to the
    // old count and doesn't start a new try.
    if (held == 0) framesApart_ = 0;
    if (held == 1) ++framesApart_;
    const bool isMeant =
        m_genericKeyBindings[size_t(INPUT_TYPE::START)] == Binding{} && framesApart_ <= MOST_APART;
    // Any frame without both, or with START bound, begins the count anew. Past the limit it goes
    // on counting, so START stays held as long as the two are.
    framesTogether_ = held == 2 && isMeant ? framesTogether_ + 1 : 0;
    return framesTogether_ >= LEAST_TOGETHER;
}

void GenericJoystickInput::UpdateKeyStates() {
    // Asked once, ahead of the loop, because each call advances the frame counters.
    const bool isStartReplaced = IsStartReplaced();
    for (size_t i = 0; i < m_genericKeyBindings.size(); ++i)
        states_.Sample(i, m_genericKeyBindings[i].IsDown() || IsUsuallyHeld(INPUT_TYPE(i)) ||
                              (INPUT_TYPE(i) == INPUT_TYPE::START && isStartReplaced));
    // Without a list of names nothing is checked, and the pad goes on counting as connected.
    if (s_joystickNames) NoticePlug();
}

bool GenericJoystickInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    // Menu buttons have no binding of their own: GUIACTION reads the sample of JUMP, GUIBACK that
    // of PUNCH.
    return states_.Is(ButtonBehind(button), edge);
}

void GenericJoystickInput::NoticePlug() {
    size_t place = size_t(m_controllerID - 1);
    // A place past the end of the list and an empty name both mean that the pad is gone.
    bool connected = place < s_joystickNames->size() && !(*s_joystickNames)[place].empty();
    if (connected == m_isConnected) return;
    // Stored before the event is raised, so that a listener which leads back here doesn't raise it
    // again. It starts as true, so a pad that is there from the beginning raises nothing.
    m_isConnected = connected;
    OnControllerEvent(*this, connected);
}

// ---- Controls

int GenericJoystickInput::CodeOf(std::initializer_list<int> buttons) const {
    // The order of the list is the order of preference.
    for (int button : buttons)
        if (Input::JoystickModel(m_controllerID).Has(button)) return kBaseBtn + button;
    return Keys::None;
}

// A stick, or a hat: the axis for right and left, and after it the one for down and up.
GenericJoystickInput::Binding GenericJoystickInput::OnAxes(int first, INPUT_TYPE direction) const {
    const bool isSideways = direction == INPUT_TYPE::LEFT || direction == INPUT_TYPE::RIGHT,
               isForward = direction == INPUT_TYPE::DOWN || direction == INPUT_TYPE::RIGHT;
    // Sideways uses the first axis, up and down the next one, and right and down are positive. UP
    // on axes from 0 gives axis 1 with -1, RIGHT gives axis 0 with 1.
    return {0, Input::AxisName(m_controllerID, first + !isSideways), isForward ? 1.f : -1.f, 0};
}

GenericJoystickInput::Binding GenericJoystickInput::OnCross(INPUT_TYPE direction) const {
    const Pad::Model& model = Input::JoystickModel(m_controllerID);
    if (model.IsKnown()) return {kBaseBtn + Pad::Up + int(direction), "", 0, 0};  // both in the same order
    // A negative hat means that the model has none, so the cross stays unbound.
    return model.hat < 0 ? Binding{} : OnAxes(model.hat, direction);
}

void GenericJoystickInput::BindStandardLayout() {
    SetKeyBinding(INPUT_TYPE::PUNCH, CodeOf({Pad::X}));
    SetKeyBinding(INPUT_TYPE::KICK, CodeOf({Pad::Y}));
    SetKeyBinding(INPUT_TYPE::JUMP, CodeOf({Pad::A}));
    SetKeyBinding(INPUT_TYPE::SPECIAL, CodeOf({Pad::B}));
    const bool isKnown = Input::JoystickModel(m_controllerID).IsKnown();
    if (isKnown) {
        SetKeyBinding(INPUT_TYPE::SUPER, CodeOf({Pad::RightShoulder}));
        SetKeyBinding(INPUT_TYPE::START, CodeOf({Pad::Start, Pad::Back, Pad::LeftShoulder}));
    } else {  // most makers have the shoulders after the first four, and start tenth
        SetKeyBinding(INPUT_TYPE::SUPER, CodeOf({5}));
        // Counted from 0, so 9 is the tenth button; a pad without it uses the fifth. With neither,
        // START stays unbound and IN_PLACE_OF_START takes over.
        SetKeyBinding(INPUT_TYPE::START, CodeOf({9, 4}));
    }
    for (size_t i = 0; i < usual_.size(); ++i) {
        const Binding stick = OnAxes(Pad::LeftX, INPUT_TYPE(i));
        m_genericKeyBindings[i] = stick;
        // What SDL doesn't know may be a pedal that always leans: whoever binds the cross gets rid of it.
        usual_[i] = {OnCross(INPUT_TYPE(i)), isKnown ? stick : Binding{}};
    }
}

void GenericJoystickInput::SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) {
    // Replaces the whole binding, so an earlier axis is gone. A key outside the table is ignored.
    if (size_t(aKey) < m_genericKeyBindings.size()) m_genericKeyBindings[size_t(aKey)] = {aKeyCode, "", 0, 0};
}
int GenericJoystickInput::GetKeyBinding(INPUT_TYPE aKey) const {
    return size_t(aKey) < m_genericKeyBindings.size() ? m_genericKeyBindings[size_t(aKey)].button : 0;
}
void GenericJoystickInput::SetAxisBinding(INPUT_TYPE aKey, const std::string& aAxisName, float aAxisDirection,
                                          float aNeutral) {
    if (size_t(aKey) < m_genericKeyBindings.size())
        m_genericKeyBindings[size_t(aKey)] = {0, aAxisName, aAxisDirection, aNeutral};
}
std::string GenericJoystickInput::GetAxisBinding(INPUT_TYPE aKey, float& aAxisDirection,
                                                 float& aNeutral) const {
    // A button binding and a key outside the table both give an empty name; the outputs are
    // written in either case.
    const Binding binding =
        size_t(aKey) < m_genericKeyBindings.size() ? m_genericKeyBindings[size_t(aKey)] : Binding{};
    aAxisDirection = binding.axisDirection;
    aNeutral = binding.neutralState;
    return binding.axisName;
}
std::string GenericJoystickInput::GetAxisBinding(INPUT_TYPE aKey, float& aAxisDirection) const {
    float neutral = 0;
    return GetAxisBinding(aKey, aAxisDirection, neutral);
}

// Stored without the number of the pad, so that they fit another one of its kind.
void GenericJoystickInput::GenerateProfile(JoystickProfile& aProfile) const {
    aProfile.SetProfileName(ProfileName());
    for (size_t i = 0; i < m_genericKeyBindings.size(); ++i) {
        const Binding& binding = m_genericKeyBindings[i];
        size_t analog = binding.axisName.find("analog");
        // A button is stored as its distance from kBaseBtn: with a first code of 100, code 103
        // becomes "3". Of an axis, the part from "analog" on is kept, with direction and rest
        // position. What is unbound isn't written.
        if (binding.button != 0)
            aProfile.SetKeyBinding(INPUT_TYPE(i), std::to_string(binding.button - kBaseBtn));
        else if (analog != std::string::npos)
            aProfile.SetKeyBinding(INPUT_TYPE(i), binding.axisName.substr(analog) + "|" +
                                                      ProfileText::Write(binding.axisDirection) + "|" +
                                                      ProfileText::Write(binding.neutralState));
    }
}

void GenericJoystickInput::RestoreFromProfile(const JoystickProfile& aProfile) {
    for (size_t i = 0; i < m_genericKeyBindings.size(); ++i) {
        // Three parts make an axis, anything else is read as a button number. An action whose text
        // can't be read keeps the binding it had, so reset first if old ones mustn't remain. Split
        // has to return at least one part, since parts[0] is read unchecked.
        auto parts = ProfileText::Split(aProfile.GetKeyBinding(INPUT_TYPE(i)));
        if (parts.size() == 3) {
            auto direction = ProfileText::Read<float>(parts[1]), neutral = ProfileText::Read<float>(parts[2]);
            // Puts this pad's own number in front: "analog 1" becomes "joystick 3 analog 1" on the
            // third pad.
            std::string axis = "joystick " + std::to_string(m_controllerID) + " " + std::string(parts[0]);
            if (direction && neutral) SetAxisBinding(INPUT_TYPE(i), axis, *direction, *neutral);
        } else if (auto button = ProfileText::Read<int16_t>(parts[0])) {
            SetKeyBinding(INPUT_TYPE(i), kBaseBtn + *button);
        }
    }
}
