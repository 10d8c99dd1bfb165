// What one sees and hears of the bomb's countdown.
#pragma once

#include "audio/AudioSFX.h"
#include "events/setpieces/bomb/BombTimeEvent.h"

// On the screen: the minutes, and two digits for the seconds.
class BombCounterView : public Component {
public:
    Ref<BombTimeEvent> BombTime;
    std::vector<Ref<TextMesh>> Digits;

    void AfterFrame() override;
    DESCRIBED

private:
    int lastTime = -1;
};

// On the bomb itself, with the clips "unlit", "lit", "hurry" and "blast". It ticks through the last seconds.
class BombView : public Component {
public:
    Ref<BombTimeEvent> BombTime;
    Ref<AudioSFX> sfx;
    std::shared_ptr<SoundClip> tick, blast;
    int lastSeconds = 10;

    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    void Show(const char* clip) const;
    Routine Blast();

    int lastTime_ = -1;
};
