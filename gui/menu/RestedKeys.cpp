#include "gui/menu/RestedKeys.h"

#include "engine/loop/Clock.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"

void RestedKeys::Begin() {
    hearsSelect_ = hearsBack_ = false;
    stillness_.Begin();
}

// Stepping from one to the next is no drumming.
void RestedKeys::Frame(const IPlatformInput& device) {
    constexpr float BETWEEN_TAPS = 0.35f, LONGEST = 1.3f;  // seconds; the first 0.4 of a screen are dark
    if (hearsBack_) return;
    hearsSelect_ = stillness_.HasCome(BETWEEN_TAPS) || Clock::SceneTime() > LONGEST;
    hearsBack_ = stillness_.HasCome();
    const bool steps =
        device.UpPressed() || device.DownPressed() || device.LeftPressed() || device.RightPressed();
    if (!steps) stillness_.Frame(device);
}

bool RestedKeys::Confirms(const IPlatformInput& device) const {
    return hearsSelect_ && MenuKeys::Confirms(device);
}

bool RestedKeys::GoesBack(const IPlatformInput& device) const {
    return (hearsBack_ || !device.GUIBackPress()) && MenuKeys::GoesBack(device);
}
