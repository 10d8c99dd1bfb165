#include "engine/log/Log.h"

#include <execinfo.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <memory>
#include <mutex>
#include <utility>

#include "engine/log/LogSwitch.h"

using Listeners = std::map<int, Log::Listener>;

static std::mutex guard;
static std::shared_ptr<const Listeners> listeners = std::make_shared<Listeners>();
static int lastNumber = 0;
static std::atomic<bool> isEnabled = true;
static thread_local const Log::Detour* detour = nullptr;

void Log::SetEnabled(bool enabled) { isEnabled = enabled; }

void Log::Info(const std::string& text) { Write(Type::Log, text); }
void Log::Warning(const std::string& text) { Write(Type::Warning, text); }
void Log::Error(const std::string& text) { Write(Type::Error, text); }

Log::Detour::Detour(Listener way) : way_(std::move(way)), before_(std::exchange(detour, this)) {}
Log::Detour::~Detour() { detour = before_; }

void Log::Write(Type type, const std::string& text) {
    if (!isEnabled) return;
    if (const Detour* by = std::exchange(detour, nullptr)) {
        by->way_(type, text);
        detour = by;
        return;
    }
    if (type != Type::Log) std::fprintf(stderr, "%s\n", text.c_str());
    std::shared_ptr<const Listeners> current;
    {
        std::lock_guard lock(guard);
        current = listeners;
    }
    for (auto& [number, listener] : *current) listener(type, text);
}

std::string Log::StackTrace() {
    void* calls[64];
    const int count = backtrace(calls, int(std::size(calls)));
    const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(calls, count), &std::free);
    std::string trace;
    for (int i = 1; names && i < count; ++i) trace += std::string(names.get()[i]) + "\n";
    return trace;
}

std::string Log::Number(float value) {
    char text[32];
    std::snprintf(text, sizeof text, "%g", double(value));
    return text;
}

int Log::AddListener(Listener listener) {
    std::lock_guard lock(guard);
    auto changed = std::make_shared<Listeners>(*listeners);
    changed->emplace(++lastNumber, std::move(listener));
    listeners = changed;
    return lastNumber;
}

void Log::RemoveListener(int number) {
    std::lock_guard lock(guard);
    auto changed = std::make_shared<Listeners>(*listeners);
    changed->erase(number);
    listeners = changed;
}
