// What players do, told to whoever wants to know: named events with parameters. Here they are written to the
// log, and the latest are kept for tests to read.
#pragma once

#include <deque>

#include "engine/service/Properties.h"

namespace Analytics {
struct Event {
    std::string name;
    Properties parameters;
};
void Send(const std::string& name, const Properties& parameters);
const std::deque<Event>& Latest();  // the newest last, at most 100
void Forget();
}  // namespace Analytics
