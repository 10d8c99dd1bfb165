#include "gui/menu/GUIInputHelper.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"

DESCRIBE(GUIInputHelper, Component, FIELDS(firstRepeatTime, nextRepeatTime), METHODS())

void GUIInputHelper::SetExclusiveInput(const PlatformInput& aInput, bool takesFreeKeys) {
    m_inputToListen = aInput;
    isExclusive_ = aInput != nullptr;
    takesFreeKeys_ = takesFreeKeys;
}

bool GUIInputHelper::IsOnExclusiveInput(INPUT_TYPE key, ButtonEdge edge) const {
    const PlatformInput device = m_inputToListen.lock();
    if (device && device->Is(key, edge)) return true;
    // Return stays somebody's start.
    const bool mayBeFree = key == INPUT_TYPE::GUIBACK || key <= INPUT_TYPE::RIGHT;
    return takesFreeKeys_ && mayBeFree && MenuKeys::IsOnFreeKey(key, edge);
}

bool GUIInputHelper::Is(INPUT_TYPE key, ButtonEdge edge, MasterInput& master) {
    if (isExclusive_) return IsOnExclusiveInput(key, edge);
    bool pressed = edge == ButtonEdge::Pressed;
    switch (key) {
#define ASK(name) return pressed ? master.name##Pressed(m_someInput) : master.name##Down(m_someInput)
        case INPUT_TYPE::DOWN:
            ASK(Down);
        case INPUT_TYPE::UP:
            ASK(Up);
        case INPUT_TYPE::LEFT:
            ASK(Left);
        case INPUT_TYPE::RIGHT:
            ASK(Right);
#undef ASK
        case INPUT_TYPE::GUIACTION:
            return pressed ? master.GUIActionPress(m_someInput) : master.GUIActionHeld(m_someInput);
        case INPUT_TYPE::GUIBACK:
            return pressed ? master.GUIBackPress(m_someInput) : master.GUIBackHeld(m_someInput);
        default:
            return false;
    }
}

void GUIInputHelper::Frame() {
    if (GUIState::IsAllInputBlocked() || GUIState::IsTransitioning()) {
        m_pressingKey = INPUT_TYPE::SPECIAL;
        return;
    }
    auto master = PlatformEnvironment::GetMasterInput();
    if (!master) return;
    m_someInput = nullptr;
    master->UpdatePressingInputs();
    if (m_timeToRepeat < 0) m_timeToRepeat = nextRepeatTime;
    m_isNewPress = false;
    if (m_isPressing) {
        m_timeToRepeat -= Clock::Delta();
        m_isPressing = Is(m_pressingKey, ButtonEdge::Down, *master);
        return;
    }
#define FOLLOW(name, type) INPUT_TYPE::type,
    for (INPUT_TYPE key : {MENU_KEYS(FOLLOW)}) {
        if (!Is(key, ButtonEdge::Pressed, *master)) continue;
        m_pressingKey = key;
        m_timeToRepeat = firstRepeatTime;
        m_isNewPress = m_isPressing = true;
        return;
    }
#undef FOLLOW
}
