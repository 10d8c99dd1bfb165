// What comes by itself meets people who press their buttons for other reasons. So it takes a press only after
// a second and a half without any.
#pragma once

class Stillness {
public:
    void Begin() { seconds_ = 0; }
    bool HasCome() const;
    void Frame();  // once a frame, after HasCome

private:
    float seconds_ = 0;
};
