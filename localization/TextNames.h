// The name of every text that the game shows. For .cpp files alone: all that reads this is built again with
// each new text.
#pragma once

#include <iterator>

#include "localization/LocalizedTextID.h"

enum LocalizedTextID : int32_t {
#define TEXT(value, name) name = value,
#include "localization/LocalizedTextIDs.inc"
#undef TEXT
};

struct NamedText {
    LocalizedTextID id;
    std::string_view name;
};

constexpr NamedText NAMED_TEXTS[] = {
#define TEXT(value, name) {name, #name},
#include "localization/LocalizedTextIDs.inc"
#undef TEXT
};

constexpr int TEXT_COUNT = NAMED_TEXTS[std::size(NAMED_TEXTS) - 1].id + 1;
