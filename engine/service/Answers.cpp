/*
 * Collects answers along with the lifeline of whoever asked, and calls them at the next delivery
 * if that object still exists.
 */
#include "engine/service/Answers.h"

#include <vector>

namespace {
struct Waiting {
    LifelineHold asker;
    std::function<void()> answer;
};
std::vector<Waiting> waiting;
}  // namespace

void Answers::Give(const Object& asker, std::function<void()> answer) {
    waiting.push_back({LifelineHold(asker.GetLifeline()), std::move(answer)});
}

void Answers::Deliver() {
    if (waiting.empty()) return;
    // The list is emptied before the first call, so an answer can give further ones, which wait
    // for the next delivery.
    for (Waiting& entry : std::exchange(waiting, {}))
        if (entry.asker.Get()) entry.answer();
}
