// Where two choose, a screen may open while one of them still presses for the last one. So back, which takes
// the other one along, is heard once the buttons have rested. Select waits only for who drums on them, and
// not for long.
#pragma once

#include "gui/menu/Stillness.h"

class RestedKeys {
public:
    void Begin();                              // without it all is heard at once
    void Frame(const IPlatformInput& device);  // also while the screen fades in
    bool Confirms(const IPlatformInput& device) const;
    bool GoesBack(const IPlatformInput& device) const;  // Escape, with which nobody fights, always does

private:
    Stillness stillness_;
    bool hearsSelect_ = true, hearsBack_ = true;
};
