// Makes bytes that are much alike shorter, such as the entries in the list of rooms.
#pragma once

#include <optional>

#include "engine/service/Bytes.h"

Bytes Pack(const Bytes& bytes);
std::optional<Bytes> Unpack(const Bytes& packed, size_t most);  // none when it is broken, or longer than that
