// Who else decides what becomes of the log's lines.
#pragma once

#include "engine/log/Log.h"

namespace Log {
void SetEnabled(bool enabled);  // the whole log, for all threads

// While it lives, this thread's lines go to the last one's function, and are written only if that writes
// them.
class Detour {
public:
    explicit Detour(Listener way);
    ~Detour();
    Detour(const Detour&) = delete;

private:
    const Listener way_;
    const Detour* const before_;
    friend void Write(Type type, const std::string& text);
};
}  // namespace Log
