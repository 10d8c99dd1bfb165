// A phone: the controls on its screen belong to its one player; pads that are there at the start come after
// them.
#pragma once

#include "platform/IPlatform.h"

class TouchJoystickInput;

// The system's own, which covers half the screen.
class MobileVirtualKeyboard : public IPlatformVirtualKeyboard {
public:
    bool IsOpen() const override { return m_isOpen; }
    const std::string& EnteredText() const override { return m_enteredText; }
    bool Launch(const std::string& aStartTxt, int aMaxLen) override;
    void Dismiss() override { m_isOpen = false; }

    Routine Watch();  // until the player is done

private:
    int m_maxLen = 0;
    bool m_isOpen = false;
    std::string m_enteredText, m_oldText;
};

class MobilePlatform : public IPlatform {
public:
    PlatformInput GetPlayerInput(int aPlayerID) override;  // of several devices of that player, the last
    PlatformInput GetAppOwnerInput() override;
    IPlatformVirtualKeyboard* LaunchVirtualKeyboard(const std::string& aStartTxt, int aMaxLen) override;

    void Created() override;
    void AfterFrame() override;
    void AppPaused(bool paused) override;
    void AppQuits() override;

protected:
    explicit MobilePlatform(const std::string& savePath);

private:
    bool ListTouchControls();

    MobileVirtualKeyboard m_virtualKeyboard;
};
