#include "gui/menu/GUIButtonDispatcher.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(GUIButtonDispatcher, Component,
         FIELDS(disableOnNonTouchPlatform, disableHideSelectorOnInit, selectorElement, upStateElement,
                downStateElement, generateRepeatEvents, firstRepeatTime, nextRepeatTime, target, onDownMethod,
                onUpMethod, onClickMethod, onReleaseMethod, onRepeatMethod),
         METHODS(SimulateClick))

void GUIButtonDispatcher::Created() {
    m_uiItem = Get<Button>();
    if (m_uiItem) {
        m_uiItem->DOWN.Add(*this, [this](Button&) { OnBtnDown(); });
        m_uiItem->UP.Add(*this, [this](Button&) { OnBtnUp(); });
        m_uiItem->CLICK.Add(*this, [this](Button&) { OnBtnClick(); });
        m_uiItem->RELEASE.Add(*this, [this](Button&) { OnBtnRelease(); });
        if (disableOnNonTouchPlatform && !PlatformEnvironment::SupportsTouchGUI())
            m_uiItem->touchable = false;
    }
    if (selectorElement && !disableHideSelectorOnInit && !wasSelectorSet_) selectorElement->SetActive(false);
    ShowPressed(false);
}

void GUIButtonDispatcher::ShowSelector(bool show) {
    wasSelectorSet_ = true;
    if (selectorElement) selectorElement->SetActive(show);
}

void GUIButtonDispatcher::ShowPressed(bool pressed) {
    if (!upStateElement || !downStateElement) return;
    downStateElement->SetActive(pressed);
    upStateElement->SetActive(!pressed);
}

static bool IsDeaf() { return GUIState::IsAllInputBlocked() || GUIState::IsTransitioning(); }

bool GUIButtonDispatcher::Send(const std::string& method) {
    if (IsDeaf() || !target || method.empty()) return false;
    target->Send(method);
    return true;
}

void GUIButtonDispatcher::OnBtnDown() {
    if (IsDeaf()) return;
    if (Send(onDownMethod)) m_timeToRepeat = firstRepeatTime;
    ShowPressed(true);
}

void GUIButtonDispatcher::OnBtnUp() {
    Send(onUpMethod);
    ShowPressed(false);  // also when the lock came while it was held
}

void GUIButtonDispatcher::SimulateClick() {
    if (!IsDeaf() && m_uiItem) m_uiItem->SimulateClick();
}

void GUIButtonDispatcher::Frame() {
    if (IsDeaf() || !generateRepeatEvents || !m_uiItem || !m_uiItem->IsPressed()) return;
    m_timeToRepeat -= Clock::Delta();
    if (m_timeToRepeat < 0 && Send(onRepeatMethod)) m_timeToRepeat = nextRepeatTime;
}
