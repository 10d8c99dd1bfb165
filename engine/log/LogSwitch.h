// Silences the whole log, for all threads.
#pragma once

namespace Log {
void SetEnabled(bool enabled);
}
