/*
 * Sends the other side the remote calls that this machine's own networked objects offer. FindCalls
 * gathers them, and MakeEveryCall shuffles them, fills in made-up arguments and sends them one at
 * a time, with a frame after each. It needs a current room, a stage and both fighters.
 */
#include "tests/support/EveryCall.h"

#include <algorithm>
#include <random>

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/service/rooms/RoomMachine.h"
#include "network/Authority.h"
#include "stage/camera/StageReferences.h"
#include "tests/support/OnlinePair.h"

namespace {
struct OpenCall {
    int view;
    const Method* method;
};

// With these a master may end the game.
bool EndsGame(std::string_view method) {
    return method == "RPCPlayerSlotResponse" || method == "RPCSetSyncGameplay";
}

// A name is counted only once the other two checks have passed, as && stops early. The walk up the
// base types finds inherited methods too.
std::vector<OpenCall> FindCalls() {
    constexpr int ENOUGH = 3;
    std::vector<OpenCall> calls;
    std::map<std::string_view, int> times;
    for (const NetView* view : World::FindAll<NetView>(/*alsoInactive=*/true))
        for (const auto& component : view->Host().Components())
            for (const TypeInfo* type = &component->GetType(); type; type = type->base)
                for (const Method& method : type->methods)
                    if (Authority::Lists(std::string(method.name)) && !EndsGame(method.name) &&
                        times[method.name]++ < ENOUGH)
                        calls.push_back({view->Id(), &method});
    return calls;
}
}  // namespace

void MakeEveryCall(Side& side) {
    std::mt19937_64 luck(uint64_t(side.seat));
    auto below = [&](int count) { return int(luck() % uint64_t(count)); };
    // Values of other types stay as the method's example has them. A number is half the time 0 to
    // 9, otherwise the view id of a fighter, so that many ids name something real.
    auto fill = [&](Value& value) {
        constexpr int MOST = 10, WIDTH = 400, DEPTH = 90;
        const Vector2 corner = StageReferences::Main()->minimumPosition;
        if (value.As<Vector2>())
            value = corner + Vector2{float(below(WIDTH)), float(below(DEPTH))};
        else if (value.As<int>())
            value = below(2) ? below(MOST) : Fighter(below(2)).Get<NetView>()->Id();
        else if (value.As<bool>())
            value = below(2) == 1;
    };
    std::vector<OpenCall> calls = FindCalls();
    std::ranges::shuffle(calls, luck);
    for (const auto& [view, method] : calls) {
        Values arguments = method->example();
        std::ranges::for_each(arguments, fill);
        RoomMachine::Current()->Tell(ToOthers, 0, Note::Call, {view, std::string(method->name), arguments});
        side.Step();
    }
}
