#include "platform/MobilePlatform.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/input/TextEntry.h"
#include "engine/log/Log.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/touch/TouchJoystickInput.h"

MobilePlatform::MobilePlatform(const std::string& savePath) : IPlatform(savePath) {
    shouldUseVirtualKeyboard = true;
    maxLocalPlayers = 1;
    Input::SetTouchScreen(true);
}

void MobilePlatform::Created() {
    if (ListTouchControls())
        TouchJoystickInput::instance()->HideItens(true);
    else
        Log::Error("There is no instance of TouchJoystickInput");
    for (size_t i = 0; i < Input::JoystickNames().size(); ++i)
        m_controllerList.push_back(std::make_shared<GenericJoystickInput>(int(i)));
}

void MobilePlatform::AfterFrame() {
    PlatformInput touch = TouchJoystickInput::instance();  // reads its own buttons
    for (const PlatformInput& device : m_controllerList)
        if (device != touch) device->UpdateKeyStates();
}

void MobilePlatform::AppPaused(bool paused) {
    IPlatform::AppPaused(paused);
    PlatformEnvironment::APP_CONSTRAINED(paused);
}

void MobilePlatform::AppQuits() {
    IPlatform::AppQuits();
    supportsTouchGUI = false;  // whoever still asks for the controls must not bring new ones to life
}

// ---- Devices

// They come first, once.
bool MobilePlatform::ListTouchControls() {
    PlatformInput touch = TouchJoystickInput::instance();
    if (touch && std::find(m_controllerList.begin(), m_controllerList.end(), touch) == m_controllerList.end())
        m_controllerList.insert(m_controllerList.begin(), touch);
    return touch != nullptr;
}

PlatformInput MobilePlatform::GetPlayerInput(int aPlayerID) {
    auto found = std::find_if(m_controllerList.rbegin(), m_controllerList.rend(),
                              [&](const PlatformInput& device) { return device->PlayerID() == aPlayerID; });
    if (found != m_controllerList.rend()) return *found;
    if (aPlayerID == 0 && ListTouchControls()) return m_controllerList.front();
    Log::Error("MobilePlatform::GetPlayerInput(" + std::to_string(aPlayerID) + ") is returning null!");
    return nullptr;
}

PlatformInput MobilePlatform::GetAppOwnerInput() { return TouchJoystickInput::instance(); }

// ---- The keyboard on the screen

IPlatformVirtualKeyboard* MobilePlatform::LaunchVirtualKeyboard(const std::string& aStartTxt, int aMaxLen) {
    if (!m_virtualKeyboard.Launch(aStartTxt, aMaxLen)) return nullptr;
    StartRoutine(m_virtualKeyboard.Watch());
    return &m_virtualKeyboard;
}

bool MobileVirtualKeyboard::Launch(const std::string& aStartTxt, int aMaxLen) {
    if (!Input::HasTouchScreen()) return false;
    m_maxLen = std::max(aMaxLen, 0);
    m_enteredText = m_oldText = aStartTxt;
    TextEntry::Begin(aStartTxt);
    m_isOpen = true;
    return true;
}

Routine MobileVirtualKeyboard::Watch() {
    co_await WaitUntil{[] { return !TextEntry::IsOpen(); }};
    m_enteredText =
        TextEntry::WasCancelled() ? m_oldText : TextEntry::FirstLetters(TextEntry::Text(), m_maxLen);
    m_isOpen = false;
}
