// A pad. What its buttons do is bound by the player, or by a stored profile; until then it does nothing.
#pragma once

#include "engine/object/Event.h"
#include "platform/devices/IPlatformInput.h"
#include "platform/devices/SampledButtons.h"

class GenericJoystickInput : public IPlatformInput {
public:
    // Where nothing does START, these two do, pressed together and held for a moment.
    static constexpr std::array IN_PLACE_OF_START{INPUT_TYPE::KICK, INPUT_TYPE::SPECIAL};

    explicit GenericJoystickInput(int aControllerID);  // its place in Input::JoystickNames

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    int ControllerID() const override { return m_controllerID; }
    std::string DisplayName() const override;  // the maker's

    void ResetKeyBindings() override {
        m_genericKeyBindings = {};
        states_ = {};
    }
    void BindStandardLayout();  // the stick and the buttons that one expects in a fight
    void SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) override;
    int GetKeyBinding(INPUT_TYPE aKey) const override;
    void SetAxisBinding(INPUT_TYPE aKey, const std::string& aAxisName, float aAxisDirection) override {
        SetAxisBinding(aKey, aAxisName, aAxisDirection, 0);
    }
    void SetAxisBinding(INPUT_TYPE aKey, const std::string& aAxisName, float aAxisDirection, float aNeutral);
    std::string GetAxisBinding(INPUT_TYPE aKey, float& aAxisDirection) const override;
    std::string GetAxisBinding(INPUT_TYPE aKey, float& aAxisDirection, float& aNeutral) const;
    void GenerateProfile(JoystickProfile& aProfile) const override;
    void RestoreFromProfile(const JoystickProfile& aProfile) override;

    void UpdateKeyStates() override;

    // The names by which the platform tells whether a pad is plugged in. None: it doesn't.
    static inline const std::vector<std::string>* s_joystickNames = nullptr;
    static inline Event<GenericJoystickInput&, bool> OnControllerEvent;  // plugged in, or pulled

private:
    struct Binding {
        int button = 0;
        std::string axisName;
        float axisDirection = 0, neutralState = 0;
        bool IsDown() const;
        bool operator==(const Binding&) const = default;
    };

    int CodeOf(std::initializer_list<int> buttons) const;  // of the first that it has; 0 for none
    Binding OnAxes(int first, INPUT_TYPE direction) const;
    Binding OnCross(INPUT_TYPE direction) const;
    bool IsUsuallyHeld(INPUT_TYPE direction) const;
    bool IsStartReplaced();
    void NoticePlug();

    const int m_controllerID;
    const int kBaseBtn;  // the code of its first button
    std::array<Binding, SampledButtons::COUNT> m_genericKeyBindings;
    std::array<std::array<Binding, 2>, 4> usual_;  // by direction: the cross and the stick
    int framesApart_ = 0, framesTogether_ = 0;     // for which one or both of IN_PLACE_OF_START are held
    SampledButtons states_;
    bool m_isConnected = true;
};
