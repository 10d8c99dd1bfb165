// The buttons and axes of a pad. Ten seconds without a press, Escape, or pulling the pad end a capture and
// leave all as it was. A taken button, pressed twice, passes over an action that no menu needs.
#pragma once

#include "engine/input/Keys.h"
#include "frontend/controls/ConfigPage.h"

class GenericJoystickConfigPage : public CapturePage {
public:
    // Content.
    std::vector<Ref<TextMesh>> keyNames;  // beside each picture: "BUTTON 3"
    Ref<TextMesh> countdown;

    void InitConfig() override;
    void UpdateState() override;
    bool KeyUsed(const std::string& name) const { return std::ranges::count(m_usedKeys, name) > 0; }
    DESCRIBED

private:
    static constexpr int AXES = 20;

    void ShowBinding(size_t action, bool show) override;
    int BaseButton() const { return Keys::OfJoystick(m_input->ControllerID(), 0); }
    float ReadAxis(int axis) const;
    void IdentifyNeutralState();
    void CountDown();
    bool ReadButtons();  // true while one is held
    void Offer(int button);
    void ReadAxes();

    float neutralTime_ = 0;                     // seconds for which the axes' rest is still measured
    std::array<float, AXES> m_neutralStates{};  // a trigger may rest at -1
    std::string lastAxis_;                      // by its name, with the direction
    std::string refusedButton_;                 // if it was the last press
    float timeLeft_ = 0;                        // seconds
    std::vector<std::string> m_usedKeys;
};
