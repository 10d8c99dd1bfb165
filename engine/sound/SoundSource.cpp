/*
 * Turns the component's fields into a Tone and plays it through five playbacks: the source's own
 * and a ring of four for PlayOnce. From Enabled to Disabled a source stands in `sources`, and
 * UpdateAll gives its playbacks the present tone. Disabled must take it out, since the list holds
 * bare pointers.
 */
#include "engine/sound/SoundSource.h"

#include "engine/render/Camera.h"

DESCRIBE(SoundSource, Component, FIELDS(clip, volume, pitch, pan, loop, playAtStart, fromItsPlace),
         METHODS(Play, Pause, Resume, Stop))

static constexpr float PAN_AT_SCREEN_EDGE = 0.25f;  // about 4 dB more in the nearer ear
static std::vector<SoundSource*> sources;

void SoundSource::Enabled() {
    sources.push_back(this);
    if (playAtStart) Play();
}

void SoundSource::Disabled() {
    std::erase(sources, this);
    playback_.LetEnd();
    for (Once& once : once_) once.playback.LetEnd();
}

void SoundSource::UpdateAll() {
    for (SoundSource* source : sources) source->Update();
}

Tone SoundSource::CurrentTone() const {
    float side = 0;
    if (Camera* camera = fromItsPlace ? Camera::Main() : nullptr) {
        Rect view = camera->ScreenRect();
        // In a view 16 wide, 4 to the right of its centre gives 4 / 8 * 0.25 = 0.125; beyond the
        // edge it grows on, up to the clamp.
        side = (Position().x - view.Centre().x) / (view.Width() / 2) * PAN_AT_SCREEN_EDGE;
    }
    return {volume, pitch, std::clamp(pan + side, -1.f, 1.f), loop};
}

void SoundSource::Play() { playback_.Start(clip, CurrentTone()); }

static Tone Beside(Tone tone, float scale, float pitch) {
    tone.volume *= scale;
    tone.pitch *= pitch;
    // Else a sound played once beside a looping clip would not end.
    tone.loop = false;
    return tone;
}

void SoundSource::PlayOnce(const std::shared_ptr<SoundClip>& sound, float scale, float ownPitch) {
    // A fifth sound takes the slot used longest ago, whether that one has ended or not.
    Once& once = once_[next_];
    next_ = (next_ + 1) % once_.size();
    once.scale = scale;
    once.pitch = ownPitch;
    // Before Start, whose own Stop would cut the old sound short.
    once.playback.LetEnd();
    once.playback.Start(sound, Beside(CurrentTone(), scale, ownPitch));
}

void SoundSource::Update() {
    Tone tone = CurrentTone();
    playback_.Update(tone);
    for (Once& once : once_) once.playback.Update(Beside(tone, once.scale, once.pitch));
}

void SoundSource::Pause() {
    playback_.Pause();
    for (Once& once : once_) once.playback.Pause();
}

void SoundSource::Resume() {
    playback_.Resume();
    for (Once& once : once_) once.playback.Resume();
}

void SoundSource::Stop() {
    playback_.Stop();
    for (Once& once : once_) once.playback.Stop();
}

bool SoundSource::IsPlaying() const {
    return playback_.IsPlaying() || std::any_of(once_.begin(), once_.end(),
                                                [](const Once& once) { return once.playback.IsPlaying(); });
}
