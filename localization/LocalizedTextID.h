// The name of every text that the game shows; its value is its place in each language's table.
#pragma once

#include <cstdint>
#include <iterator>
#include <optional>
#include <string_view>

enum LocalizedTextID : int32_t {
    NO_TEXT = -1,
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

// By its name in any letter case, or by its value in digits.
std::optional<LocalizedTextID> FindTextID(std::string_view name);

// Content names a text: "referenceID": "IDS_OK".
class Node;
template<class T>
struct Reader;
template<>
struct Reader<LocalizedTextID> {
    static void Read(LocalizedTextID& id, const Node& node);
};
