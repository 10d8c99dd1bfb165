// Steps that play clips and turn sprites.
#include <strings.h>

#include <limits>

#include "engine/animation/StateAnimator.h"
#include "engine/loop/Clock.h"
#include "events/actions/Actions.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ActionListManager.h"
#include "events/props/SpriteAnimatorTimeControled.h"
#include "events/staging/Clips.h"
#include "events/staging/Motion.h"
#include "stage/scenery/SpriteAnimationClipExtensions.h"

// ---- Clips

class ActionPlaySpriteAnimation : public CustomEvent {
    Ref<SpriteAnimator> m_spriteAnimator;
    std::string m_clipName;  // none: the one that it has played last
    // m_stopAnimation wins over the rest: with it the step only stops the animator, and no clip is
    // chosen or awaited.
    bool m_waitAnimationEnd = false, m_stopAnimation = false, m_playReversed = false;
    bool m_removeOnFinish = false;  // its object is switched off
    // Pictures a second; at 0 or below the clip keeps its own pace.
    float m_overrideFPS = -1;
    int m_playFromFrame = 0;

    Routine Run() override {
        // An animator that is absent or switched off ends the step at once, so the list doesn't
        // wait for a clip that isn't shown.
        if (!m_spriteAnimator || !m_spriteAnimator->Host().IsActive()) co_return;
        if (m_stopAnimation) co_return m_spriteAnimator->Stop();
        m_spriteAnimator->Play(ChooseClip(), m_playFromFrame);
        if (!m_waitAnimationEnd && !m_removeOnFinish) co_return;
        // The wait runs on the manager and not within this step, because with m_removeOnFinish
        // alone the step ends now while the object still has to be switched off later. Only
        // m_waitAnimationEnd makes the step stay until that is done.
        const long end = StartOn(ActionListManager::Instance(), WaitAndRemove());
        if (m_waitAnimationEnd) co_await Routines::WaitFor(end);
    }
    // Picks the named clip or the animator's last one, then reverses it, then sets its pace. The
    // result may be null, which is why the pace is left alone in that case.
    SpriteAnimator::Clip ChooseClip() const {
        SpriteAnimator::Clip clip = m_spriteAnimator->SharedClip();
        if (!m_clipName.empty())
            clip = {m_spriteAnimator->collection, m_spriteAnimator->FindClip(m_clipName)};
        if (m_playReversed) clip = SpriteAnimationClipExtensions::Reverse(clip);
        if (!clip || m_overrideFPS <= 0) return clip;
        // The pace goes into a copy, as the clip itself is shared and a change to it would reach
        // whoever else plays it.
        auto paced = std::make_shared<SheetClip>(*clip);
        paced->framesPerSecond = m_overrideFPS;
        return paced;
    }
    Routine WaitAndRemove() {
        co_await WaitForClip(m_spriteAnimator);
        // The animator is tested again because it may have gone while the clip was playing.
        if (m_spriteAnimator && m_removeOnFinish) m_spriteAnimator->Host().SetActive(false);
    }
    void Check(StepCheck& check) const override {
        check.Need(m_spriteAnimator, "m_spriteAnimator");
        if (!m_spriteAnimator || m_stopAnimation) return;
        m_spriteAnimator->CheckClip(check.reading, m_clipName);
        // A repeating clip has no end to wait for, so the list would stay at this step. A step
        // that stops the animator has returned above, since its clip name isn't used.
        if (m_waitAnimationEnd && ClipRepeats(*m_spriteAnimator, m_clipName))
            check.Mistake("would never end: the clip \"" + m_clipName + "\" repeats");
    }
    DESCRIBED
};
DESCRIBE(ActionPlaySpriteAnimation, CustomEvent,
         FIELDS(m_spriteAnimator, m_clipName, m_waitAnimationEnd, m_stopAnimation, m_playReversed,
                m_removeOnFinish, m_overrideFPS, m_playFromFrame),
         METHODS())

class ActionSpriteAnimationSpeed : public CustomEvent {
    Ref<SpriteAnimatorTimeControled> m_spriteAnimator;
    std::string m_animationName;
    float m_iniTime = 0, m_endTime = 0;  // pictures a second
    float m_duration = 0;
    EaseType ease = EaseType::Linear;

    Routine Run() override {
        if (m_spriteAnimator) co_await RunOn(*m_spriteAnimator, ChangePace());
    }
    Routine ChangePace() {
        // The pace goes from m_iniTime to m_endTime by the share of time gone: from 10 to 20 over
        // 2 seconds, a linear ease gives 15 after 1 second. The condition keeps the share below 1
        // and also keeps a duration of 0 from being divided by; the body then never runs and no
        // clip is played.
        for (float elapsed = 0; elapsed < m_duration; elapsed += Clock::RealDelta()) {
            m_spriteAnimator->Play(m_animationName,
                                   Lerp(m_iniTime, m_endTime, Eased(ease, elapsed / m_duration)));
            co_await NextFrameInPlay();
        }
    }
    void Check(StepCheck& check) const override {
        check.Need(m_spriteAnimator && !m_animationName.empty(), "m_spriteAnimator and m_animationName");
        if (m_spriteAnimator) m_spriteAnimator->CheckClip(check.reading, m_animationName);
    }
    // ChangePace goes on by NextFrameInPlay, so the step counts as one that a pause holds up.
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionSpriteAnimationSpeed, CustomEvent,
         FIELDS(m_spriteAnimator, m_animationName, m_iniTime, m_endTime, m_duration, ease), METHODS())

static bool IsSameText(const std::string& a, const std::string& b) {
    return strcasecmp(a.c_str(), b.c_str()) == 0;
}
static bool IsAbout(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

// From now on, a marked picture of a clip starts another cutscene.
class ActionSpriteAnimationTriggerCutscene : public CustomEvent {
    Ref<SpriteAnimator> m_spriteAnimator;
    std::string m_clipNameToListenTo;  // none: any
    int m_frameToListenTo = -1;        // any
    // These three are alternatives, not conditions that must all hold; Matches explains how they
    // combine.
    bool m_listenEventInfo = true, m_listenEventInt = false, m_listenEventFloat = false;
    std::string m_eventInfoToListen;  // none: any
    int m_eventInt = 0;
    float m_eventFloat = 0;
    bool m_removeAfterTrigger = true;
    Ref<Cutscene> m_cutscene;
    bool m_waitCompletion = false;  // of no effect: this step has ended long before

    void Act() override {
        // The step only begins to listen and then ends; OnFrame does the rest. An animator that is
        // switched off at this moment is not listened to, even if it is switched on later.
        if (m_spriteAnimator && m_spriteAnimator->Host().IsActive() && m_cutscene)
            m_spriteAnimator->FRAME_EVENT.Add<&ActionSpriteAnimationTriggerCutscene::OnFrame>(*this);
    }
    // One fitting value is enough. With m_listenEventInfo on and no text given, each mark fits,
    // whatever its numbers are. With all three switches off, each mark fits too. To go by the
    // number alone, m_listenEventInfo has to be switched off, as it is on by default.
    bool Matches(const SheetClip::Step& mark) const {
        if (m_listenEventInfo && (m_eventInfoToListen.empty() || IsSameText(m_eventInfoToListen, mark.event)))
            return true;
        if (m_listenEventInt && mark.eventInt == m_eventInt) return true;
        if (m_listenEventFloat && IsAbout(mark.eventFloat, m_eventFloat)) return true;
        return !m_listenEventInfo && !m_listenEventInt && !m_listenEventFloat;
    }
    void OnFrame(SpriteAnimator& animator, const SheetClip& clip, int frame) {
        if (!m_clipNameToListenTo.empty() && !IsSameText(m_clipNameToListenTo, clip.name)) return;
        // The number of the picture is compared before the mark is looked at; a negative
        // m_frameToListenTo leaves that comparison out.
        if ((m_frameToListenTo >= 0 && frame != m_frameToListenTo) || !Matches(clip.steps[size_t(frame)]))
            return;
        // Listening ends before the cutscene starts, so a further mark can't start it again
        // through this step. Without m_removeAfterTrigger each fitting mark calls Interact anew.
        if (m_removeAfterTrigger)
            animator.FRAME_EVENT.Remove<&ActionSpriteAnimationTriggerCutscene::OnFrame>(*this);
        if (m_cutscene) m_cutscene->Interact();
    }
    void Check(StepCheck& check) const override {
        check.Need(m_spriteAnimator && m_cutscene, "m_spriteAnimator and m_cutscene");
    }
    DESCRIBED
};
DESCRIBE(ActionSpriteAnimationTriggerCutscene, CustomEvent,
         FIELDS(m_spriteAnimator, m_clipNameToListenTo, m_frameToListenTo, m_listenEventInfo,
                m_eventInfoToListen, m_listenEventInt, m_eventInt, m_listenEventFloat, m_eventFloat,
                m_removeAfterTrigger, m_cutscene, m_waitCompletion),
         METHODS())

class ActionPlayAnimatorState : public CustomEvent {
    Ref<StateAnimator> m_animator;
    std::string m_clipName;  // the state
    bool m_waitAnimationEnd = false, m_stopAnimation = false;

    Routine Run() override {
        if (!m_animator) co_return;
        // This also lifts an earlier pause: a step without m_stopAnimation sets paused to false
        // before it plays its state.
        m_animator->paused = m_stopAnimation;
        // If Play returns false there is nothing to wait for, and the step ends.
        if (m_stopAnimation || !m_animator->Play(m_clipName)) co_return;
        if (m_waitAnimationEnd) co_await WaitSeconds{m_animator->Length()};
    }
    void Check(StepCheck& check) const override {
        check.Need(m_animator, "m_animator");
        if (!m_animator || m_stopAnimation) return;
        for (const StateAnimator::State& state : m_animator->states) {
            // The first state of the right name settles the matter by the return below, so the
            // loop runs to its end only if there is none of that name.
            if (state.name != m_clipName) continue;
            // A state without seconds of its own passes as long as it names a clip. One with
            // neither is a mistake only if the step is to wait for it.
            if (m_waitAnimationEnd && state.seconds <= 0 && state.clip.empty())
                check.Mistake("would never end: the state \"" + m_clipName + "\" has no length");
            return;
        }
        check.Mistake("there is no state \"" + m_clipName + "\"");
    }
    DESCRIBED
};
DESCRIBE(ActionPlayAnimatorState, CustomEvent,
         FIELDS(m_animator, m_clipName, m_waitAnimationEnd, m_stopAnimation), METHODS())

// ---- Looking

// For art that is drawn looking right.
class ActionSpriteInvertLook : public CustomEvent {
    Ref<Sprite> m_sprite;
    bool m_lookingRight = false;

    void Act() override {
        // The art looks right as it is drawn, so it is turned to look left.
        if (m_sprite) m_sprite->Host().SetTurned(!m_lookingRight);
    }
    void Check(StepCheck& check) const override { check.Need(m_sprite, "m_sprite"); }
    DESCRIBED
};
DESCRIBE(ActionSpriteInvertLook, CustomEvent, FIELDS(m_sprite, m_lookingRight), METHODS())

// For art that is drawn looking left.
class ActionSpriteLookAt : public CustomEvent {
    Ref<Sprite> m_sprite;
    Ref<SceneObject> m_target;

    void Act() override {
        if (m_sprite && m_target)
            m_sprite->Host().SetTurned(m_sprite->Position().x <= m_target->Position().x);
    }
    void Check(StepCheck& check) const override { check.Need(m_sprite && m_target, "m_sprite and m_target"); }
    DESCRIBED
};
DESCRIBE(ActionSpriteLookAt, CustomEvent, FIELDS(m_sprite, m_target), METHODS())

void RegisterAnimationActions() {
    // A step class that is added to this file has to be added to this list too.
    RegisterActions<ActionPlaySpriteAnimation, ActionSpriteAnimationSpeed,
                    ActionSpriteAnimationTriggerCutscene, ActionPlayAnimatorState, ActionSpriteInvertLook,
                    ActionSpriteLookAt>();
}
