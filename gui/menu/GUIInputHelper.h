// Reads menu navigation from one device, or from whichever is used: new presses, and repeats of a held key.
// One key is followed at a time.
#pragma once

#include "engine/object/Component.h"
#include "platform/PlatformEnvironment.h"

class GUIInputHelper : public Component {
public:
    float firstRepeatTime = 1, nextRepeatTime = 0.2f;

#define MENU_KEYS(M) \
    M(Down, DOWN) M(Up, UP) M(Left, LEFT) M(Right, RIGHT) M(GUIAction, GUIACTION) M(GUIBack, GUIBACK)
#define MENU_QUERIES(name, type)                                                        \
    bool name##Pressed() const { return IsPressed(INPUT_TYPE::type); }                  \
    bool name##Repeat() const {                                                         \
        return m_isPressing && m_pressingKey == INPUT_TYPE::type && m_timeToRepeat < 0; \
    }
    MENU_KEYS(MENU_QUERIES)
#undef MENU_QUERIES
    bool IsPressed(INPUT_TYPE key) const { return m_isNewPress && m_pressingKey == key; }

    // Null: all devices again. Escape and the arrows may count as the device's, while nobody fights with
    // them.
    void SetExclusiveInput(const PlatformInput& aInput, bool takesFreeKeys = false);
    bool IsOnExclusiveInput(INPUT_TYPE key, ButtonEdge edge) const;  // also while input is blocked
    const PlatformInput& WhoPressed() const { return m_someInput; }

    void Frame() override;
    DESCRIBED

private:
    bool Is(INPUT_TYPE key, ButtonEdge edge, MasterInput& master);

    INPUT_TYPE m_pressingKey = INPUT_TYPE::UP;  // SPECIAL: none
    bool m_isNewPress = false, m_isPressing = false;
    float m_timeToRepeat = 1;
    std::weak_ptr<IPlatformInput> m_inputToListen;
    bool isExclusive_ = false;
    bool takesFreeKeys_ = false;
    PlatformInput m_someInput;
};
