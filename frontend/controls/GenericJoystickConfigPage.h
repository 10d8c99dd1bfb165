// The buttons and axes of a pad. Escape, or pulling the pad, ends a capture and leaves all as it was.
#pragma once

#include "engine/input/Keys.h"
#include "frontend/controls/ConfigPage.h"

class GenericJoystickConfigPage : public CapturePage {
public:
    // Content.
    std::vector<Ref<TextMesh>> keyNames;  // beside each picture: "BUTTON 3"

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
    bool ReadButtons();  // true while one is held
    void ReadAxes();
    bool Claim(const std::string& name);

    float neutralTime_ = 0;                     // seconds for which the axes' rest is still measured
    std::array<float, AXES> m_neutralStates{};  // a trigger may rest at -1
    std::string lastAxis_;                      // by its name, with the direction
    std::vector<std::string> m_usedKeys;
};
