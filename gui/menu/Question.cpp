/*
 * Holds two answers and a choice between them, and turns the keys of a frame into an answer or
 * null. Ask or AskOnceStill must come before any reading, and both answers must stay alive, as
 * their selectors are switched without a check. Read only returns the answer; acting on it is left
 * to the caller.
 */
#include "gui/menu/Question.h"

#include "audio/AudioPlayerMenus.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"

void Question::Ask(Answer& harmless, Answer& other) {
    harmless_ = &harmless;
    other_ = &other;
    isHeard_ = true;
    Choose(harmless);
}

void Question::AskOnceStill(Answer& harmless, Answer& other) {
    // Ask marks the harmless answer and starts listening; the lines after it take back the
    // selector and the listening until stillness has come.
    Ask(harmless, other);
    harmless.ShowSelector(false);
    isHeard_ = false;
    stillness_.Begin();
}

void Question::Choose(Answer& answer) {
    chosen_ = &answer;
    for (const Ref<Answer>& each : {harmless_, other_}) each->ShowSelector(each == &answer);
}

bool Question::WasChosen(Answer& answer) {
    if (IsChosen(answer)) return true;
    Choose(answer);
    return false;
}

void Question::FollowPointer() {
    for (const Ref<Answer>& each : {harmless_, other_})
        if (isHeard_ && Button::PointedAt() == each->Get<Button>()) Choose(*each);
}

Question::Answer* Question::Read(const Keys& keys) {
    if (!isHeard_) {
        isHeard_ = stillness_.HasCome();
        stillness_.Frame();
        // The frame in which listening begins still returns null, so its keys can't answer a
        // question that has only just been marked.
        if (isHeard_) Choose(*harmless_);
        return nullptr;
    }
    // Back alone switches to the harmless answer. Together with confirm, the answer already chosen
    // stands.
    if (keys.goesBack && !keys.confirms) Choose(*harmless_);
    if (keys.goesBack || keys.confirms) return chosen_.Get();
    if (keys.moves) {
        MenuSound::Move();
        Choose(IsChosen(*harmless_) ? *other_ : *harmless_);
    }
    return nullptr;
}

Question::Answer* Question::ReadAnybody() {
    MasterInput& master = *PlatformEnvironment::GetMasterInput();
    master.UpdatePressingInputs();
    PlatformInput device;
    FollowPointer();
    return Read({.moves = master.LeftPressed(device) || master.RightPressed(device),
                 .confirms = master.GUIActionPress(device) || master.StartPress(device),
                 .goesBack = master.GUIBackPress(device) ||
                             MenuKeys::IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed)});
}
