// A device that somebody plays on: keys, a pad, the screen. Fighters read its buttons as those of any
// UserInput; menus ask for a few of them, and the controls pages change what they are bound to.
#pragma once

#include <memory>
#include <string>

#include "core/input/UserInput.h"

class JoystickProfile;
class SoundClip;

enum class ButtonStyle { Generic, DualShock, XInput, Touch };
enum class XInputButton {
    A,
    B,
    X,
    Y,
    RB,
    LB,
    RT,
    LT,
    DPadUp,
    DPadDown,
    DPadLeft,
    DPadRight,
    LS,
    RS,
    Start,
    Back,
    Guide
};

class IPlatformInput : public UserInput {
public:
    virtual int ControllerID() const { return -1; }      // among devices of its kind
    virtual int PlayerID() const { return m_playerID; }  // -1 for nobody's
    virtual void AssociateWithPlayer(int aPlayerID) { m_playerID = aPlayerID; }
    virtual ButtonStyle InputStyle() const { return ButtonStyle::Generic; }
    virtual std::string DisplayName() const = 0;
    virtual std::string ProfileName() const { return DisplayName(); }  // by which its controls are stored
    virtual bool NeedsNoSequences() const { return false; }            // a button on the screen for each move

    // Menus.
    bool GUIActionPress() const { return Is(INPUT_TYPE::GUIACTION, ButtonEdge::Pressed); }
    bool GUIActionHeld() const { return Is(INPUT_TYPE::GUIACTION, ButtonEdge::Down); }
    bool GUIActionRelease() const { return Is(INPUT_TYPE::GUIACTION, ButtonEdge::Release); }
    bool GUIBackPress() const { return Is(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed); }
    bool GUIBackHeld() const { return Is(INPUT_TYPE::GUIBACK, ButtonEdge::Down); }
    bool GUIBackRelease() const { return Is(INPUT_TYPE::GUIBACK, ButtonEdge::Release); }
    bool StartPress() const { return Is(INPUT_TYPE::START, ButtonEdge::Pressed); }

    // What the master input hears of. Only START's press counts, and no button of a fight.
    virtual bool IsForMenus(INPUT_TYPE button, ButtonEdge edge) const;
    bool GetButtonPressed(int aKeyCode) const {
        return IsForMenus(INPUT_TYPE(aKeyCode), ButtonEdge::Pressed);
    }
    bool GetButtonHeld(int aKeyCode) const { return IsForMenus(INPUT_TYPE(aKeyCode), ButtonEdge::Down); }
    bool GetButtonRelease(int aKeyCode) const {
        return IsForMenus(INPUT_TYPE(aKeyCode), ButtonEdge::Release);
    }

    // The buttons of a known pad as such. No device has them yet.
    virtual bool GetRawButtonPressed(XInputButton) const { return false; }
    virtual bool GetRawButtonHeld(XInputButton) const { return false; }
    virtual bool GetRawButtonRelease(XInputButton) const { return false; }

    // Controls. Codes are those of Keys.h, axes those of Input::AxisName with a direction of 1 or -1.
    virtual void ResetKeyBindings() {}
    virtual void SetKeyBinding(INPUT_TYPE, int /*aKeyCode*/) {}
    virtual int GetKeyBinding(INPUT_TYPE) const { return 0; }  // 0 for none
    virtual void SetAxisBinding(INPUT_TYPE, const std::string& /*aAxisName*/, float /*aAxisDirection*/) {}
    virtual std::string GetAxisBinding(INPUT_TYPE, float& aAxisDirection) const {
        aAxisDirection = 0;
        return "";
    }
    virtual void GenerateProfile(JoystickProfile&) const {}
    virtual void RestoreFromProfile(const JoystickProfile&) {}

    virtual void UpdateKeyStates() {}  // the platform's, once a frame

    // Nothing shakes or sounds yet.
    virtual void SetRumble(float /*aLeftMotor*/, float /*aRightMotor*/) {}
    virtual void PlayAudio(const std::shared_ptr<SoundClip>&) {}  // on a speaker of its own

    void ResetAll() override {}

    // Menus are steered with a fight's buttons: JUMP confirms, PUNCH goes back.
    static INPUT_TYPE ButtonBehind(INPUT_TYPE button);

protected:
    static bool IsKey(int code, ButtonEdge edge);

    int m_playerID = -1;
};
