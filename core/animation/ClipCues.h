// What is heard and seen around a body when its clips give a command: steps, the dust of a fall.
// It changes nothing in the fight, and draws no random numbers.
#pragma once

#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"

class ClipCues : public Component {
public:
    struct Cue {
        std::string command;
        std::vector<std::shared_ptr<SoundClip>> sounds;  // one of them each time
        Ref<SpriteAnimator> effect;                      // plays `clip` on the spot, and stays there
        std::string clip;
        int overBody = 0;           // 1 before it, -1 behind it; 0: the effect keeps its own drawing order
        bool endsWithMove = false;  // warns of what may be broken off

        SpriteAnimator::Clip move;
        size_t played = 0;
        Vector3 spot;
    };
    Ref<SpriteAnimator> body;
    Ref<SoundSource> source;
    std::vector<Cue> cues;

    void Created() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;

    // For what no clip tells. Nothing where the body has no cues.
    static void Play(const Component& body, std::string_view command);
    DESCRIBED

private:
    void OnCommands(SpriteAnimator&, const SheetClip& clip, int step);
    void Play(std::string_view command);
    void Play(Cue& cue);
};
DESCRIBED_RECORD(ClipCues::Cue)
