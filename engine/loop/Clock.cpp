#include "engine/loop/Clock.h"

#include <algorithm>

namespace {
struct {
    double time = 0, realTime = 0, sceneStart = 0, physicsTime = 0;
    float delta = 0, realDelta = 0, scale = 1;
    long frame = 0;
    bool isSeen = true;
} now;
}  // namespace

double Clock::Time() { return now.time; }
float Clock::Delta() { return now.delta; }
double Clock::RealTime() { return now.realTime; }
float Clock::RealDelta() { return now.realDelta; }
float Clock::SceneTime() { return float(now.time - now.sceneStart); }
long Clock::FrameCount() { return now.frame; }
bool Clock::IsFrameSeen() { return now.isSeen; }
float Clock::Scale() { return now.scale; }
void Clock::SetScale(float scale) { now.scale = std::max(0.f, scale); }

void Clock::Advance(float realDelta, bool isSeen) {
    now.realDelta = realDelta;
    now.delta = realDelta * now.scale;
    now.realTime += now.realDelta;
    now.time += now.delta;
    ++now.frame;
    now.isSeen = isSeen;
}

bool Clock::TakePhysicsStep() {
    if (now.physicsTime + 1e-4 >= now.time) return false;
    now.physicsTime += double(PHYSICS_STEP);
    return true;
}

void Clock::SceneBegins() { now.sceneStart = now.time; }
void Clock::Reset() { now = {}; }
