// What comes by itself meets people who press their buttons for other reasons. So it takes a press only after
// a second and a half without any.
#pragma once

class IPlatformInput;

class Stillness {
public:
    void Begin() { seconds_ = 0; }
    bool HasCome(float seconds = 1.5f) const;
    void Frame();                              // once a frame, after HasCome; only those who play count
    void Frame(const IPlatformInput& device);  // the same, where others may go on

private:
    void Count(bool isPressed);

    float seconds_ = 0;
};
