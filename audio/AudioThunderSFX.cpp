/*
 * Frame decides when a round of lightning is due and queues the indices of the thunders taking
 * part; the Flash routine takes them out one by one, with a random wait after each. The queue is
 * what the two share. Enabling starts the routine afresh, and the end of a flash's animation hides
 * its picture again.
 */
#include "audio/AudioThunderSFX.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

DESCRIBE(AudioThunderSFX, Component, FIELDS(listThunders, timeToPlay), METHODS())

void AudioThunderSFX::Enabled() {
    // Indices left from before the component was disabled would otherwise flash as soon as the
    // routine starts.
    soundToBePlayedQueue.clear();
    for (const Ref<AudioSFX>& thunder : listThunders) {
        ShowFlash(*thunder, false);
        if (auto* animator = thunder->Get<SpriteAnimator>())
            animator->CLIP_COMPLETED.Add<&AudioThunderSFX::OnFlashCompleted>(*this);
    }
    StartRoutine(Flash());
}

void AudioThunderSFX::Disabled() { StopRoutines(); }

void AudioThunderSFX::Started() { _timeNexPlay = Clock::SceneTime() + timeToPlay; }

void AudioThunderSFX::ShowFlash(const Component& thunder, bool shown) {
    if (auto* picture = thunder.Get<Renderer>()) picture->visible = shown;
}

void AudioThunderSFX::OnFlashCompleted(SpriteAnimator& flash, const SheetClip&) { ShowFlash(flash, false); }

// Never as many as the last time.
int AudioThunderSFX::DrawNumberOfFlashes() const {
    // With three thunders and 2 drawn last time, the loop repeats until it gets 1 or 3. A single
    // thunder must skip it, since 1 would repeat forever. The upper bound has to be exclusive, as
    // Frame uses the number to index the list.
    int most = int(listThunders.size()), number = 1;
    if (most > 1) do
            number = Random::Range(1, most + 1);
        while (number == _lastNumberSorted);
    return number;
}

void AudioThunderSFX::Frame() {
    // Pushes the due time along with the clock, so that the interval counts only time in which the
    // world moves.
    if (StageController::IsWorldStill()) _timeNexPlay += Clock::Delta();
    if (StageController::IsWorldStill() || Clock::SceneTime() <= _timeNexPlay) return;
    // Set before the test for sounding thunders, so a round that finds one still playing is
    // dropped until the next interval.
    _timeNexPlay = Clock::SceneTime() + timeToPlay;
    auto sounds = [](const Ref<AudioSFX>& thunder) { return thunder->IsPlayingSFX(); };
    if (listThunders.empty() || std::any_of(listThunders.begin(), listThunders.end(), sounds)) return;
    _lastNumberSorted = DrawNumberOfFlashes();
    // An index still waiting isn't queued twice: with 2 in the queue and three flashes drawn, it
    // becomes 2, 0, 1.
    for (size_t i = 0; i < size_t(_lastNumberSorted); ++i)
        if (std::find(soundToBePlayedQueue.begin(), soundToBePlayedQueue.end(), i) ==
            soundToBePlayedQueue.end())
            soundToBePlayedQueue.push_back(i);
}

Routine AudioThunderSFX::Flash() {
    for (;;) {
        co_await WaitUntil{
            [this] { return !soundToBePlayedQueue.empty() && !StageController::IsWorldStill(); }};
        const size_t next = soundToBePlayedQueue.front();
        // Taken out before it sounds, so Frame may queue the same index again for a later round.
        soundToBePlayedQueue.pop_front();
        ShowFlash(*listThunders[next], true);
        listThunders[next]->PlaySFX();
        // Clip names count from 1 and indices from 0, so index 0 plays "Raio1".
        if (auto* animator = listThunders[next]->Get<SpriteAnimator>())
            animator->Play("Raio" + std::to_string(next + 1));
        co_await StageController::WaitInPlay(Random::Range(0.1f, 2.f));
    }
}
