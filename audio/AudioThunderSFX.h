// A storm: at a fixed interval a few flashes of lightning, one after the other, each with its thunder.
#pragma once

#include <deque>

#include "audio/AudioSFX.h"
#include "engine/sprite/SpriteAnimator.h"

class AudioThunderSFX : public Component {
public:
    std::vector<Ref<AudioSFX>> listThunders;  // each with its flash: clips "Raio1", "Raio2" and so on
    float timeToPlay = 10;

    void Enabled() override;
    void Disabled() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    int DrawNumberOfFlashes() const;
    static void ShowFlash(const Component& thunder, bool shown);
    void OnFlashCompleted(SpriteAnimator& flash, const SheetClip& clip);
    Routine Flash();

    float _timeNexPlay = 0;
    int _lastNumberSorted = -1;
    std::deque<size_t> soundToBePlayedQueue;
};
