// The game's time. Nothing in the game asks the operating system what time it is.
#pragma once

namespace Clock {
constexpr float PHYSICS_STEP = 0.02f;

double Time();      // scaled game time in seconds
float Delta();      // scaled time of this frame
double RealTime();  // runs on while the game's time is slowed or stopped
float RealDelta();
float SceneTime();  // scaled time since the scene was loaded
long FrameCount();
bool IsFrameSeen();  // a slow monitor leaves some out, and whoever flickers from frame to frame skips those

float Scale();
void SetScale(float scale);

void Advance(float realDelta, bool isSeen = true);  // the loop's
bool TakePhysicsStep();                             // false when they have caught up with the time
void SceneBegins();
void Reset();
}  // namespace Clock
