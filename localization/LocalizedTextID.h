// The place of a text in each language's table. Its values have their names in TextNames.h.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

enum LocalizedTextID : int32_t;
constexpr LocalizedTextID NO_TEXT{-1};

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
