// Plays the clips of a collection on the sprite of the same object.
#pragma once

#include "engine/object/Event.h"
#include "engine/sprite/Sprite.h"

class SpriteAnimator : public Component {
public:
    using Clip = std::shared_ptr<const SheetClip>;

    std::shared_ptr<SpriteCollection> collection;  // of the clips; none: the sprite's own
    std::string clip;                              // plays from the start
    float speed = 1;
    bool realTime = false;  // runs on while the game's time stands still
    bool paused = false;

    Event<SpriteAnimator&, const SheetClip&, int> FRAME_EVENT;  // the step whose command text is reached
    Event<SpriteAnimator&, const SheetClip&>
        CLIP_COMPLETED;  // a clip that plays once has shown its last step

    // Starts over when the clip plays already. False, and nothing changes, when there is no such clip.
    bool Play(std::string_view name, int step = 0);
    bool Play(Clip made, int step = 0);    // one that isn't in the collection, of its frames
    bool GoOnWith(std::string_view name);  // in the middle of a movement, and as far from its end
    void Stop() { playing_ = nullptr; }

    const SheetClip* FindClip(std::string_view name) const;
    const SheetClip* CurrentClip() const { return playing_.get(); }
    const Clip& SharedClip() const { return playing_; }  // lives on when the animator goes
    bool IsPlaying(std::string_view name) const { return playing_ && !completed_ && playing_->name == name; }
    int CurrentStep() const { return step_; }
    bool HasCompleted() const { return completed_; }
    void ForgetCompletion() { completed_ = false; }
    Sprite* GetSprite() const { return sprite_.Get(); }

    static void StepAll();  // the loop's

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void CheckContent(Reading& reading) const override { CheckClip(reading, clip); }
    void CheckClip(Reading& reading,
                   const std::string& name) const;  // a mistake when it has none of this name
    DESCRIBED

private:
    void Step(float time);
    void Show(int step);
    int StepAfter(int step) const;  // -1 at the end

    Ref<Sprite> sprite_;
    Clip playing_;
    int step_ = 0, direction_ = 1;
    float timeOfStep_ = 0;
    bool completed_ = false;
};
