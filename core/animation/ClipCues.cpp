#include "core/animation/ClipCues.h"

#include "audio/AudioBank.h"
#include "audio/Variation.h"
#include "audio/Volumes.h"
#include "core/animation/FrameCommands.h"
#include "engine/object/Read.h"
#include "engine/sound/SoundClip.h"
#include "stage/StageController.h"

DESCRIBE_RECORD(ClipCues::Cue, command, sounds, effect, clip, overBody, endsWithMove)
DESCRIBE(ClipCues, Component, FIELDS(body, source, cues), METHODS())

void ClipCues::CheckContent(Reading& reading) const {
    for (const Cue& cue : cues)
        if (cue.effect) cue.effect->CheckClip(reading, cue.clip);
}

void ClipCues::Created() {
    if (body) body->FRAME_EVENT.Add<&ClipCues::OnCommands>(*this);
}

void ClipCues::OnCommands(SpriteAnimator&, const SheetClip& clip, int step) {
    ForEachCommand(clip.steps[size_t(step)].event, [&](std::string_view command) { Play(command); });
}

void ClipCues::Play(const Component& body, std::string_view command) {
    if (auto* cues = body.Get<ClipCues>()) cues->Play(command);
}

void ClipCues::Play(std::string_view command) {
    for (Cue& cue : cues)
        if (cue.command == command) Play(cue);
}

void ClipCues::Play(Cue& cue) {
    ++cue.played;
    if (source) source->PlayOnce(AudioBank::GetRandomClip(cue.sounds), VolumeSFX(), Variation::Pitch());
    if (!cue.effect) return;
    for (Cue& sharing : cues)
        if (sharing.effect == cue.effect) sharing.spot = Position();
    if (body) cue.move = body->SharedClip();
    cue.effect->Host().SetActive(true);
    cue.effect->Play(cue.clip);
}

void ClipCues::AfterFrame() {
    for (const Cue& cue : cues) {
        SpriteAnimator* effect = cue.effect.Get();
        if (!effect || !effect->Host().IsActiveSelf()) continue;
        effect->paused = StageController::IsWorldStill();
        effect->SetPosition(cue.spot);
        if (cue.overBody != 0 && effect->IsPlaying(cue.clip))
            effect->GetSprite()->order = body->GetSprite()->order + cue.overBody;
        const bool isBrokenOff = cue.endsWithMove && body->SharedClip() != cue.move;
        if (effect->HasCompleted() || isBrokenOff) effect->Host().SetActive(false);
    }
}
