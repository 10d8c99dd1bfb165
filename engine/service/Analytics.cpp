/*
 * Writes each event to the log as one line and keeps the latest in a queue, where a new one pushes
 * out the oldest once it is full.
 */
#include "engine/service/Analytics.h"

#include "engine/log/Log.h"

static std::deque<Analytics::Event> latest;
static constexpr size_t MOST_KEPT = 100;

// The types are tried in turn; a value that is none of them shows as a question mark.
static std::string Text(const Value& value) {
    if (auto text = value.As<std::string>()) return *text;
    if (auto flag = value.As<bool>()) return *flag ? "true" : "false";
    if (auto whole = value.As<int>()) return std::to_string(*whole);
    if (auto number = value.As<float>()) return std::to_string(*number);
    return "?";
}

void Analytics::Send(const std::string& name, const Properties& parameters) {
    latest.push_back({name, parameters});
    if (latest.size() > MOST_KEPT) latest.pop_front();
    std::string line = "Analytics: " + name;
    // An event "Start" whose "place" is the text "Sewer" gives "Analytics: Start, place = Sewer".
    for (const auto& [parameter, value] : parameters) line += ", " + parameter + " = " + Text(value);
    Log::Info(line);
}

const std::deque<Analytics::Event>& Analytics::Latest() { return latest; }
void Analytics::Forget() { latest.clear(); }
