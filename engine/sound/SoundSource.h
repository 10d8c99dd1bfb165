// Plays sounds for its object: one clip, and others once beside it. A change of the fields is heard at once.
// When the object goes, what plays once rings out, until its scene ends.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "engine/sound/Playback.h"

class SoundSource : public Component {
public:
    std::shared_ptr<SoundClip> clip;  // a new one is heard from the next Play on
    float volume = 1;
    float pitch = 1;
    float pan = 0;  // -1 is left, 1 right
    bool loop = false;
    bool playAtStart = false;
    bool fromItsPlace = false;  // comes from where the object stands on the screen, besides `pan`

    void Play();                           // from the beginning
    void StopClip() { playback_.Stop(); }  // what plays once beside it goes on
    void PlayOnce(const std::shared_ptr<SoundClip>& sound, float scale = 1, float ownPitch = 1);

    // All that plays here.
    void Pause();
    void Resume();  // wakes only what was paused
    void Stop();
    bool IsPlaying() const;

    float Time() const { return playback_.Time(); }  // seconds into the clip

    void Enabled() override;
    void Disabled() override;
    DESCRIBED

    static void UpdateAll();  // Sound's

private:
    void Update();
    Tone CurrentTone() const;

    struct Once {
        Playback playback;
        float scale = 1, pitch = 1;  // beside the source's own
    };
    Playback playback_;
    std::array<Once, 4> once_;
    size_t next_ = 0;
};
