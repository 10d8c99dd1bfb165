#include "engine/loop/Pace.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

int Pace::FramesDue(float passed) {
    constexpr double LENGTH = FRAME, MOST_CORRECTION = 0.0001;
    // A 60 Hz monitor takes its pictures a little early or late, and never quite 60 a second. Each of them is
    // one whole frame.
    const bool isAbout60Hz = std::abs(double(passed) - LENGTH) < LENGTH / 6;
    const double jitter = isAbout60Hz ? 0.002 : 0;

    int frames = 0;
    for (ahead_ -= double(passed); ahead_ < -jitter; ahead_ += LENGTH) ++frames;
    if (isAbout60Hz) ahead_ -= std::clamp(std::remainder(ahead_, LENGTH), -MOST_CORRECTION, MOST_CORRECTION);
    share_ = ahead_ < jitter ? 1 : float(1 - ahead_ / LENGTH);
    return frames;
}

void WaitForTurn(int turnsPerSecond) {
    using namespace std::chrono;
    static steady_clock::time_point due;
    due = std::max(due + nanoseconds(1s) / turnsPerSecond, steady_clock::now() - 100ms);
    std::this_thread::sleep_until(due);
}
