/*
 * Walks through UTF-8 text and copies the letters that decode properly and are no controls.
 * FirstOf decodes the letter at the front, and Printable moves on by the length it returns. A
 * broken sequence counts as one byte, so the walk advances and tries again at the very next byte.
 */
#include "engine/service/Printable.h"

#include <algorithm>
#include <cstdint>

namespace {
struct Range {
    uint32_t first, last;
};
// The joiners and tags that make one emoji of several are none.
constexpr Range CONTROLS[] = {{0, 0x1f},        {0x7f, 0x9f},     {0x61c, 0x61c},   {0x200b, 0x200b},
                              {0x200e, 0x200f}, {0x2028, 0x202e}, {0x2060, 0x206f}, {0xd800, 0xdfff},
                              {0xfeff, 0xfeff}, {0xfff9, 0xfffb}};

struct Letter {
    size_t length = 1;
    bool isPrintable = false;
};

// Of a text in UTF-8.
Letter FirstOf(std::string_view text) {
    const auto first = uint8_t(text[0]);
    const size_t length = first < 0x80 ? 1 : first < 0xc0 ? 0 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    if (length == 0 || length > text.size() || first >= 0xf8) return {};
    // The mask keeps the payload of the first byte. For 0xc3 0xa9 it is 0x1f, which leaves 3, and
    // the loop makes 3 << 6 | 0x29 = 0xe9.
    uint32_t code = length == 1 ? first : first & (0x7f >> length);
    for (size_t i = 1; i < length; ++i) {
        if ((text[i] & 0xc0) != 0x80) return {};
        code = code << 6 | (text[i] & 0x3f);
    }
    constexpr uint32_t LEAST[] = {0, 0x80, 0x800, 0x10000};  // what is shorter has a shorter form
    // 0xc0 0xaf would decode to 0x2f, which fits in one byte, so it is refused and gives two
    // question marks.
    if (code < LEAST[length - 1] || code > 0x10ffff) return {};
    return {length, std::ranges::none_of(CONTROLS, [&](const Range& range) {
                return code >= range.first && code <= range.last;
            })};
}
}  // namespace

std::string Printable(std::string_view text) {
    std::string printable;
    while (!text.empty()) {
        const Letter letter = FirstOf(text);
        printable += letter.isPrintable ? text.substr(0, letter.length) : "?";
        text.remove_prefix(letter.length);
    }
    return printable;
}
