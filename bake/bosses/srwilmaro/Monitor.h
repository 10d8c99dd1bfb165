// The head of the transformed Mister Tilt: a monitor with a joystick on top. Its screen shows his face, or
// what he is about to do. All its signs read the same when he turns.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
void PutOnMonitor(const Moment& moment, Picture& picture);
}
