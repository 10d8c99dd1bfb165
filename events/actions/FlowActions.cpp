// Steps that wait for something, or set something else going.
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/sound/SoundSource.h"
#include "events/actions/Actions.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ComplexEvent.h"
#include "events/cutscene/ConstantID.h"
#include "events/cutscene/SceneryRun.h"
#include "events/staging/Motion.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "stage/waves/Wave.h"

// ---- Waiting

// The least that a kind can be.
class ActionTemplate : public Action {
    Routine Run() override { co_await WaitSeconds{defaultPauseTime}; }
    DESCRIBED
};
DESCRIBE(ActionTemplate, Action, FIELDS(), METHODS())

class ActionWaitForSeconds : public CustomEvent {
    float m_amountTime = 0;
    bool m_randomTime = false;
    float m_maxTime = 0;
    bool m_holdOnPause = true;

    Routine Run() override {
        float left = m_randomTime ? Random::Range(m_amountTime, m_maxTime) : m_amountTime;
        while (left >= 0) {
            co_await NextFrame{};
            if (!m_holdOnPause || !StageController::IsWorldStill()) left -= Clock::RealDelta();
        }
    }
    PauseEffect EffectOfPause() const override {
        return m_holdOnPause ? PauseEffect::Stalls : PauseEffect::None;
    }
    DESCRIBED
};
DESCRIBE(ActionWaitForSeconds, CustomEvent, FIELDS(m_amountTime, m_randomTime, m_maxTime, m_holdOnPause),
         METHODS())

static bool Runs(const Ref<Cutscene>& cutscene) { return cutscene && cutscene->IsRunning(); }

static void CheckWaitFor(const Ref<Cutscene>& cutscene, StepCheck& check) {
    if (cutscene.Get() == &check.list) check.Mistake("would never end: the list waits for itself");
}

class ActionWaitCutsceneFinish : public CustomEvent {
    std::vector<Ref<Cutscene>> m_cutscenesList;

    Routine Run() override {
        while (std::any_of(m_cutscenesList.begin(), m_cutscenesList.end(), Runs)) co_await NextFrame{};
        co_await NextFrame{};
    }
    void Check(StepCheck& check) const override {
        for (const Ref<Cutscene>& cutscene : m_cutscenesList) CheckWaitFor(cutscene, check);
    }
    DESCRIBED
};
DESCRIBE(ActionWaitCutsceneFinish, CustomEvent, FIELDS(m_cutscenesList), METHODS())

class ActionWaitForAudioPlaying : public CustomEvent {
    Ref<SoundSource> m_audioSource;

    Routine Run() override {
        while (m_audioSource && (StageController::IsWorldStill() || m_audioSource->IsPlaying()))
            co_await NextFrame{};
    }
    void Check(StepCheck& check) const override { check.Need(m_audioSource, "m_audioSource"); }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionWaitForAudioPlaying, CustomEvent, FIELDS(m_audioSource), METHODS())

class ActionWaitScenarioLoopEnded : public CustomEvent {
    Ref<SceneObject> m_scenarioLoopToCheck, m_movingObjectsToCheck, m_movingObstaclesToCheck;

    std::array<SceneObject*, 3> Watched() const {
        return {m_scenarioLoopToCheck.Get(), m_movingObjectsToCheck.Get(), m_movingObstaclesToCheck.Get()};
    }
    bool IsOver() const {
        bool isAnyThere = false;
        for (const SceneObject* object : Watched()) {
            const SceneryRun* run = object ? object->Get<SceneryRun>() : nullptr;
            if (run && run->Ended()) return true;
            isAnyThere |= run != nullptr;
        }
        return !isAnyThere;
    }
    Routine Run() override {
        while (!IsOver()) co_await NextFrameInPlay();
    }
    void Check(StepCheck& check) const override {
        for (const SceneObject* object : Watched())
            if (object && !object->Get<SceneryRun>())
                check.Mistake("\"" + object->Name() + "\" is no scenery that runs and ends");
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionWaitScenarioLoopEnded, CustomEvent,
         FIELDS(m_scenarioLoopToCheck, m_movingObjectsToCheck, m_movingObstaclesToCheck), METHODS())

// Waits once in a scene.
class ActionWaitWaveFinish : public Action {
    Ref<Wave> m_wave;
    bool _interact = false, hasEnded_ = false;

    Routine Run() override {
        if (_interact || !m_wave) co_return;
        _interact = true;
        m_wave->WaveEnded.Add(*this, [this](Wave&) { hasEnded_ = true; });
        while (m_wave && !m_wave->b_waveEnded && !hasEnded_) co_await NextFrame{};
    }
    bool LetsPlayersPlay() const override { return true; }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionWaitWaveFinish, Action, FIELDS(m_wave), METHODS())

// ---- Setting others going

class ActionRunCutscene : public CustomEvent {
    Ref<Cutscene> m_cutscene;
    bool m_waitCompletion = false;
    bool m_runOnlyIfSkipIsActive = false;  // it stands in for dialogs that are switched off

    Routine Run() override {
        if (!m_cutscene || (m_runOnlyIfSkipIsActive && GameState::currentCutsceneDialogsEnabled)) co_return;
        m_cutscene->Interact();
        while (m_waitCompletion && Runs(m_cutscene)) co_await NextFrame{};
    }
    void Check(StepCheck& check) const override {
        check.Need(m_cutscene, "m_cutscene");
        if (m_waitCompletion) CheckWaitFor(m_cutscene, check);
    }
    DESCRIBED
};
DESCRIBE(ActionRunCutscene, CustomEvent, FIELDS(m_cutscene, m_waitCompletion, m_runOnlyIfSkipIsActive),
         METHODS())

enum class MessageToSend { TurnOn, TurnOff, Interact, Kill, Custom };
NAMED_VALUES(MessageToSend, TurnOn, TurnOff, Interact, Kill, Custom)

class ActionSendMessage : public CustomEvent {
    int constantID = 0;  // in place of linkedObject
    Ref<SceneObject> linkedObject;
    MessageToSend messageToSend = MessageToSend::Custom;
    std::string customMessage;
    bool useBroadcast = false;
    bool sendValue = false;
    bool sendIntValue = false, sendFloatValue = false, sendBoolValue = false, sendStringValue = false;
    int customValue = 0;
    float customFloatValue = 0;
    bool customBoolValue = false;
    std::string customStringValue;

    std::string Message() const {
        return messageToSend == MessageToSend::Custom ? customMessage : NameOf(messageToSend);
    }
    bool Switches() const {
        return messageToSend == MessageToSend::TurnOn || messageToSend == MessageToSend::TurnOff;
    }
    std::optional<Values> Arguments() const {
        if (!sendValue) return Values{};
        if (sendIntValue) return Values{customValue};
        if (sendFloatValue) return Values{customFloatValue};
        if (sendBoolValue) return Values{customBoolValue};
        if (sendStringValue) return Values{customStringValue};
        return {};
    }
    // Another cutscene carries on in place of this one.
    bool HandsOver() const {
        const Cutscene* other = linkedObject ? linkedObject->Get<Cutscene>() : nullptr;
        return messageToSend == MessageToSend::Interact && other && other->triggerTime == 0 && Arguments();
    }

    void Act() override {
        if (constantID != 0) {
            const auto* found = Serializer::returnComponent<ConstantID>(constantID);
            linkedObject = found ? &found->Host() : nullptr;
        }
        if (!linkedObject) return;
        if (Switches()) return linkedObject->SetActive(messageToSend == MessageToSend::TurnOn);
        const std::optional<Values> arguments = Arguments();
        if (!arguments) return;
        if (HandsOver()) list->LeaveActiveLists();
        if (useBroadcast)
            linkedObject->Broadcast(Message(), *arguments);
        else
            linkedObject->Send(Message(), *arguments);
    }
    int End(const Actions& actions) override { return HandsOver() ? HAND_OVER : Action::End(actions); }

    void Check(StepCheck& check) const override {
        if (constantID != 0) return;
        check.Need(linkedObject, "linkedObject");
        if (!linkedObject || Switches() || useBroadcast) return;
        for (const auto& component : linkedObject->Components())
            if (component->GetType().FindMethod(Message())) return;
        check.Mistake("\"" + linkedObject->Name() + "\" doesn't understand \"" + Message() + "\"");
    }
    DESCRIBED
};
DESCRIBE(ActionSendMessage, CustomEvent,
         FIELDS(constantID, linkedObject, messageToSend, customMessage, useBroadcast, sendValue, sendIntValue,
                sendFloatValue, sendBoolValue, sendStringValue, customValue, customFloatValue,
                customBoolValue, customStringValue),
         METHODS())

class ActionComplexEvent : public CustomEvent {
    Ref<ComplexEvent> m_complexEventScript;

    Routine Run() override {
        if (m_complexEventScript) co_await RunOn(*m_complexEventScript, m_complexEventScript->Run());
    }
    void Check(StepCheck& check) const override { check.Need(m_complexEventScript, "m_complexEventScript"); }
    DESCRIBED
};
DESCRIBE(ActionComplexEvent, CustomEvent, FIELDS(m_complexEventScript), METHODS())

// There are no variables to ask: it goes on as its endAction says.
class ActionVarCheck : public Action {
    ResultAction resultActionTrue{}, resultActionFail{};
    int skipActionTrue = 0, skipActionFail = 0;
    std::string skipActionTrueActual, skipActionFailActual;
    Ref<Cutscene> linkedCutsceneTrue, linkedCutsceneFail;
    DESCRIBED
};
DESCRIBE(ActionVarCheck, Action,
         FIELDS(resultActionTrue, resultActionFail, skipActionTrue, skipActionFail, skipActionTrueActual,
                skipActionFailActual, linkedCutsceneTrue, linkedCutsceneFail),
         METHODS())

void RegisterFlowActions() {
    RegisterActions<ActionTemplate, ActionWaitForSeconds, ActionWaitCutsceneFinish, ActionWaitForAudioPlaying,
                    ActionWaitScenarioLoopEnded, ActionWaitWaveFinish, ActionRunCutscene, ActionSendMessage,
                    ActionComplexEvent, ActionVarCheck>();
}
