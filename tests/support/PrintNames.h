// Failures name the values of the game's enumerations, such as "IDLE", in place of their bytes.
#pragma once

#include <ostream>

#include "engine/object/Describe.h"

template<class T>
requires std::is_enum_v<T> && requires(T value) { NamesOf(value); }
void PrintTo(const T& value, std::ostream* out) { *out << NameOf(value); }

namespace OnlineScreen {
using ::PrintTo;
}
