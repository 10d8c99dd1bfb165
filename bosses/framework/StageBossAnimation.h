// Shows what a boss does. Each boss says which clip a state has; this sees to it that he hears of a clip's
// end once, and only of the clip that his present state or attack began.
#pragma once

#include "core/animation/PlayerAnimation.h"

class StageBossAnimation : public PlayerAnimation {
public:
    void PlayAttack(const std::string& clip);
    void StateChanged();
    void Flash(float strength);  // he is hurt; at 1 and above with a blow's full force
    void CheckClips(Reading& reading, std::initializer_list<std::string> clips) const;

    void UpdateAnimation() override;
    DESCRIBED

protected:
    template<class Boss>
    const Boss& Shown() const {
        return static_cast<const Boss&>(*playerController_player);
    }

    virtual void ShowState() = 0;  // by Hold or Repeat; not asked while he attacks
    virtual void ShowAttack() {}   // in its place, for an attack of several clips

    void Hold(const std::string& clip);               // stays on its last frame
    void Repeat(const std::string& clip);             // begins again when it has ended
    void Walk(const std::string& clip, float speed);  // repeats, so fast that his feet don't slide
    void Restart(const std::string& clip);
    virtual void PlayFromStart(const std::string& clip) {
        PlayAnimationFromFrame(clip, 0, /*removePause=*/false);
    }

    void AnimationCompleted() override;

private:
    enum class BegunBy { NobodyNow, State, Attack };

    void ChooseClip();
    bool Shows(const std::string& clip) const;
    void Begin(const std::string& clip, BegunBy by);
    void FadeFlash();

    BegunBy begunBy_ = BegunBy::NobodyNow;
    bool isEndTold_ = false;
    float flash_ = 0;
};
