// Every frame of the game lasts a sixtieth of a second, on each monitor: chances are drawn and steps counted
// frame by frame, so with other frames it would be another fight. A faster monitor shows things on their way
// from one frame to the next.
#pragma once

class Pace {
public:
    static constexpr float FRAME = 1 / 60.f;

    int FramesDue(float passed);            // with a picture that comes so many seconds after the last one
    float Share() const { return share_; }  // of the last frame's way that it shows; 1: all of it

private:
    double ahead_ = 0;  // by how many seconds the last frame ends after the picture
    float share_ = 1;
};

// Waits until the next of so many turns a second. Who comes later anyway doesn't wait.
void WaitForTurn(int turnsPerSecond);
