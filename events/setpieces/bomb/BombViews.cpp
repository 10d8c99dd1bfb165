/*
 * Two components poll one BombTimeEvent after the frame: the first writes the time into digits,
 * the second picks a sprite clip and ticks. The blast doesn't come from polling but through
 * EXPLODED, which starts a routine that shows it and then sounds it.
 */
#include "events/setpieces/bomb/BombViews.h"

#include "engine/sprite/SpriteAnimator.h"

DESCRIBE(BombCounterView, Component, FIELDS(BombTime, Digits), METHODS())
DESCRIBE(BombView, Component, FIELDS(BombTime, sfx, tick, blast, lastSeconds), METHODS())

void BombCounterView::AfterFrame() {
    // The texts are touched just when the value changes; lastTime starts at -1, so a first value
    // of 0 is drawn too.
    if (!BombTime || BombTime->GetRemainingTime() == lastTime) return;
    lastTime = BombTime->GetRemainingTime();
    const int minutes = lastTime / 60, seconds = lastTime % 60;
    // 65 gives "105": the added zero keeps the seconds two digits wide.
    const std::string text = std::to_string(minutes) + (seconds < 10 ? "0" : "") + std::to_string(seconds);
    for (size_t i = 0; i < std::min(Digits.size(), text.size()); ++i) Digits[i]->text = text.substr(i, 1);
}

void BombView::Started() {
    if (BombTime) BombTime->EXPLODED.Add(*this, [this] { StartRoutine(Blast()); });
}

void BombView::Show(const char* clip) const {
    SpriteAnimator* animator = Get<SpriteAnimator>();
    if (animator && !animator->IsPlaying(clip)) animator->Play(clip);
}

Routine BombView::Blast() {
    Show("blast");
    co_await NextFrame{};  // the flash silences what plays when it begins
    if (sfx) sfx->PlaySFX(blast);
}

void BombView::AfterFrame() {
    if (!BombTime) return;
    if (!BombTime->IsCounting()) {
        const SpriteAnimator* animator = Get<SpriteAnimator>();
        // A blast that is playing would otherwise be cut off by "unlit", as the count is over by
        // then.
        if (animator && !animator->IsPlaying("blast")) Show("unlit");
        return;
    }
    const int time = BombTime->GetRemainingTime();
    Show(time < lastSeconds ? "hurry" : "lit");
    if (sfx && time < lastSeconds && time != lastTime_) sfx->PlaySFX(tick);
    lastTime_ = time;
}
