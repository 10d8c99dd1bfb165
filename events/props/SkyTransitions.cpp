/*
 * Fades stacked sprites one after another by a single progress value. The base class turns that
 * value into an alpha for each sprite; the derived classes supply it, one from the camera's place
 * between two limits, the other from elapsed time. The highest progress so far is kept, and lower
 * values are ignored.
 */
#include "events/props/SkyTransitions.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(MultSpriteLerp, Component,
         FIELDS(SkySprites, CloudsSprites, UseCloudGroup, CloudGroupSprites, LimitIni, LimitEnd),
         METHODS(Interpolate))
DESCRIBE_RECORD(MultSpriteLerp::CloudGroup, description, Sprites)
DESCRIBE(Level01SkyTransition, MultSpriteLerp, FIELDS(), METHODS())
DESCRIBE(Level03SkyTransition, MultSpriteLerp, FIELDS(TransitionTime), METHODS(Run))

void MultSpriteLerp::Interpolate(float t) {
    if (t < _lastT) return;
    _lastT = t;
    auto fade = [t](const Ref<Sprite>& sprite, size_t index, size_t count) {
        // With 4 sprites and t = 0.375 the product is 1.5: index 0 is clamped to 0, index 1 gets
        // 0.5, the others stay at 1.
        if (sprite) sprite->color.a = std::clamp(float(index + 1) - float(count) * t, 0.f, 1.f);
    };
    for (const auto* sprites : {&SkySprites, &CloudsSprites})
        for (size_t i = 0; i < sprites->size(); ++i) fade((*sprites)[i], i, sprites->size());
    if (!UseCloudGroup) return;
    for (size_t i = 0; i < CloudGroupSprites.size(); ++i)
        for (const Ref<Sprite>& sprite : CloudGroupSprites[i].Sprites)
            fade(sprite, i, CloudGroupSprites.size());
}

void Level01SkyTransition::AfterFrame() {
    const StageReferences* picture = StageReferences::Main();
    if (_hasFinished || !picture || !LimitIni || !LimitEnd) return;
    const float x = picture->anchor_middleCenter->Position().x, from = LimitIni->Position().x,
                to = LimitEnd->Position().x;
    // The end is settled first, so the division below only happens for from < x < to, with a
    // divisor above 0.
    _hasFinished = x >= to;
    if (_hasFinished)
        Interpolate(1);
    else if (x > from)
        Interpolate((x - from) / (to - from));
}

Routine Level03SkyTransition::Run() {
    for (float time = Clock::Delta(); time < TransitionTime; time += Clock::Delta()) {
        Interpolate(time / TransitionTime);
        co_await NextFrame{};
    }
    // The loop stops short of 1. A TransitionTime of 0 skips it and comes straight here.
    Interpolate(1);
}
