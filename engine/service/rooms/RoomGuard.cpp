// What other players want, and whether the game takes it.
#include "engine/service/RoomGuard.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/service/Printable.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/rooms/RoomMachine.h"

static const RoomGuard* guard = nullptr;

void RoomGuard::Set(const RoomGuard* newGuard) { guard = newGuard; }

// ---- Who decides

bool RoomGuard::HasBeenMaster(int player) { return RoomMachine::Current()->HasBeenMaster(player); }
bool RoomGuard::HasDecided(const NetView& view, int player) {
    return RoomMachine::Current()->HasDecided(view, player);
}

void RoomMachine::SetMaster(int player) {
    if (player == master) return;
    formerMaster = std::exchange(master, player);
    masterSince = Clock::RealTime();
}

bool RoomMachine::HasBeenMaster(int player) const {
    const bool isRecent = Clock::RealTime() - masterSince < RoomLimits::SECONDS_OF_SILENCE;
    return player == master || (player == formerMaster && isRecent);
}

bool RoomMachine::HasDecided(const NetView& view, int player) const {
    if (player == view.Owner() || (view.owner_ == 0 && HasBeenMaster(player))) return true;
    const auto former = formerOwners.find(view.id_);
    return former != formerOwners.end() && former->second == player;
}

// ---- How much at a time

// All that a player did while his line was silent arrives at its end, within a moment or two.
void RoomMachine::NoteHearing(int player) {
    const double now = Clock::RealTime();
    Hearing& its = heard.try_emplace(player, now, now).first->second;
    const double silence = std::min(now - its.lastAt, RoomLimits::SECONDS_OF_SILENCE);
    its = {.lastAt = now, .lateUntil = std::max(its.lateUntil, now + silence)};
}

double RoomMachine::LatenessOf(int player) const {
    const auto its = heard.find(player);
    return its == heard.end() ? 0 : std::max(its->second.lateUntil - Clock::RealTime(), 0.0);
}

bool RoomGuard::KeepsPace(const NetView& view, double amount, double aSecond, double most) {
    RoomMachine& here = *RoomMachine::Current();
    const double now = Clock::RealTime(), limit = most + aSecond * here.LatenessOf(here.sender);
    RoomMachine::Savings& its = here.savings.try_emplace(view.Id(), limit, now).first->second;
    const double left = std::min(its.left + aSecond * (now - its.at), limit) - amount;
    if (left < 0) return false;
    its = {.left = left, .at = now};
    return true;
}

// ---- What is taken

bool RoomMachine::MayCall(const NetView& view, const std::string& method, const Values& arguments) {
    return sender == myId || !guard || guard->TakesCall(view, method, arguments) || Ignore(method);
}

bool RoomMachine::MayTell(const NetView& view, const Component& component, const Values& state) {
    return !guard || guard->TakesState(view, component, state) ||
           Ignore("a state of " + std::string(component.GetType().name));
}

bool RoomMachine::MayMake(const std::string& templateName, Vector3 position) {
    return !guard || guard->TakesObject(templateName, position) || Ignore("a new " + templateName);
}

bool RoomMachine::MayGive(const NetView& view) {
    return sender == myId || !guard || guard->TakesOwner(view) || Ignore("another owner");
}

bool RoomMachine::MayEnd(const NetView& view) {
    return sender == myId || !guard || guard->TakesEnd(view) || Ignore("the end of " + view.Host().Name());
}

// The service knows no more than who has written last, so the master puts it right for those who come later.
void RoomMachine::DropForbidden(int by, int whose, Properties& changes) {
    if (by == myId || whose != 0 || !guard) return;
    const Sending sending(*this, by);
    Properties truth;
    std::erase_if(changes, [&](const auto& change) {
        const auto& [name, value] = change;
        if (guard->TakesRoomProperty(name, value)) return false;
        truth[name] = room.properties.contains(name) ? room.properties[name] : Value();
        return !Ignore("a change of " + name);
    });
    if (master == myId && !truth.empty() && !AsksTooMuch(by)) Change(0, truth, {});
}

// ---- What the log says about others, or because of them. Who goes on and on gets no more lines.

bool RoomMachine::Ignore(const std::string& what) {
    Log::Warning("Rooms: ignored " + what);
    return false;
}

void RoomMachine::LogFor(int player, Log::Type type, const std::string& text) {
    constexpr double LINES_A_SECOND = 0.2, LINES_AT_ONCE = 20;
    constexpr double COST_OF_INFO = 0.02;  // an honest game causes some with each enemy that comes
    constexpr size_t LONGEST = 200;
    Allowance& lines = logLines.try_emplace(player, LINES_A_SECOND, LINES_AT_ONCE).first->second;
    const double now = Clock::RealTime();
    const bool isSilent = lines.IsExceeded(now);
    lines.Use(type == Log::Type::Log ? COST_OF_INFO : 1, now);
    if (isSilent) return;
    const std::string end = lines.IsExceeded(now) ? ", who gets no more lines for a while" : "";
    const std::string who = player == SERVICE ? "the service" : "player " + std::to_string(player);
    Log::Write(type, Printable(text.substr(0, LONGEST)) + " (" + who + end + ")");
}
