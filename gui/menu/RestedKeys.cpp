#include "gui/menu/RestedKeys.h"

#include "engine/loop/Clock.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"

void RestedKeys::Begin() {
    hearsSelect_ = hearsBack_ = false;
    stillness_.Begin();
}

// Stepping from one to the next is no drumming. Whoever taps back again and again means this screen.
void RestedKeys::Frame(const IPlatformInput& device) {
    constexpr float BETWEEN_TAPS = 0.35f;              // seconds
    constexpr float SELECT_WAITS = 1.3f, SEEN = 2.5f;  // of a screen's time, whose first 0.4 are dark
    if (hearsBack_) return;
    const bool isDrumming = !stillness_.HasCome(BETWEEN_TAPS);
    hearsSelect_ = !isDrumming || Clock::SceneTime() > SELECT_WAITS;
    hearsBack_ = stillness_.HasCome() || (!isDrumming && Clock::SceneTime() > SEEN);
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
