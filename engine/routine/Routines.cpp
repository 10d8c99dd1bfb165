/*
 * Holds the started routines and steps them in the order of their start. Ending one only marks it
 * and frees its coroutine; the entry stays listed until Step() has finished its walk, so routines
 * may start and stop others, or themselves, while the list is being walked. A routine also counts
 * as ended as soon as its host is gone.
 */
#include "engine/routine/Routines.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/object/Component.h"

namespace {
struct Running {
    long number;
    LifelineHold host;
    Routines::Kind kind;
    std::unique_ptr<Routine> routine;
    // Above zero while the coroutine's own code is running, when it mustn't be destroyed.
    int stepping = 0;
    bool ended = false;

    bool HasEnded() const { return ended || !host.Get(); }
    void End() {
        ended = true;
        if (stepping == 0) routine.reset();  // one that stops itself goes once it has come to rest
    }
    void Step(RoutinePhase phase) {
        ++stepping;
        bool done = routine->Step(phase);
        --stepping;
        // The step may have stopped this routine or destroyed its host, so both are looked at
        // again. `stepping` has been lowered by now, which lets End() free the coroutine.
        if (done || HasEnded()) End();
    }
};
std::vector<std::shared_ptr<Running>> running;
long lastNumber = 0;
}  // namespace

long Routines::Start(Component& host, Routine routine, Kind kind) {
    auto entry = std::make_shared<Running>(Running{++lastNumber, LifelineHold(host.GetLifeline()), kind,
                                                   std::make_unique<Routine>(std::move(routine))});
    // It is listed before its first part runs, so that StopAll() finds it even from in there.
    running.push_back(entry);
    entry->Step(RoutinePhase::Frame);
    return entry->HasEnded() ? 0 : entry->number;
}

void Routines::Stop(long number) {
    for (auto& entry : running)
        if (entry->number == number) return entry->End();
}

void Routines::StopAll(const Component& host, Kind kind) {
    for (auto& entry : running)
        if (entry->host.Line() == host.GetLifeline() && entry->kind == kind) entry->End();
}

// Frees the coroutines, including those whose host is gone, but leaves the entries for Step() to
// erase.
void Routines::DropEnded() {
    for (auto& entry : running)
        if (entry->HasEnded()) entry->End();
}

bool Routines::IsRunning(long number) {
    return std::any_of(running.begin(), running.end(),
                       [&](auto& entry) { return entry->number == number && !entry->HasEnded(); });
}

// Numbers begin at 1, so waiting for the 0 of a routine that ended at once is over immediately.
Routine Routines::WaitFor(long number) {
    while (IsRunning(number)) co_await NextFrame{};
}

void Routines::Step(RoutinePhase phase) {
    // The count is taken beforehand: what is started during the walk has already run its first
    // part in Start() and waits for the next step.
    for (size_t i = 0, count = running.size(); i < count; ++i) {
        // The pointer is copied, since a routine that starts another can make the vector move its
        // elements.
        std::shared_ptr<Running> entry = running[i];
        if (!entry->HasEnded() && entry->stepping == 0) entry->Step(phase);
    }
    std::erase_if(running, [](auto& entry) { return entry->HasEnded() && entry->stepping == 0; });
}
