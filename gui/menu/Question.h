// A question that may take something away: a run, a friend, the game. Who drums on the fight buttons never
// answers it so: the harmless answer is chosen first, back gives it too, and only a direction leads to the
// other one. Where no more than points are at stake, whoever asks chooses the other one beforehand.
//
//   question.Ask(/*harmless=*/*no, *yes);
//   auto* answer = question.Read({.moves = ..., .confirms = ..., .goesBack = ...});
//   if (answer) answer->SimulateClick();
#pragma once

#include "gui/menu/GUIButtonDispatcher.h"
#include "gui/menu/Stillness.h"

class Question {
public:
    using Answer = GUIButtonDispatcher;
    struct Keys {
        bool moves = false, confirms = false, goesBack = false;
    };

    void Ask(Answer& harmless, Answer& other);
    void AskOnceStill(Answer& harmless, Answer& other);  // of one that comes by itself
    Answer* Read(const Keys& keys);                      // once a frame; null: nobody has answered
    Answer* ReadAnybody();                               // the same, with all keys and the pointer
    bool IsHeard() const { return isHeard_; }

    void Choose(Answer& answer);
    bool IsChosen(const Answer& answer) const { return chosen_ == &answer; }
    bool WasChosen(Answer& answer);  // for fingers: a first tap only chooses it
    void FollowPointer();

private:
    Ref<Answer> harmless_, other_, chosen_;  // none is chosen before it is heard
    Stillness stillness_;
    bool isHeard_ = true;
};
