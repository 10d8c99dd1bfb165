// How the game's records travel between machines, byte by byte. Machines of every version read each other, so
// no record may change its form.
#pragma once

namespace NetworkRegisterCustomTypes {
void RegisterGameCustomTypes();
}
