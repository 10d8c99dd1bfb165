// Comes to rooms and leaves them.
#pragma once

namespace NetworkSessionManager {
void PlayInOfflineMode();  // alone, in a room of this machine
}
