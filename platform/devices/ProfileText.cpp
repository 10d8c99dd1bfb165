/*
 * Cuts a stored text at its bars into views of the caller's characters, and writes floats without
 * regard to the locale.
 */
#include "platform/devices/ProfileText.h"

std::vector<std::string_view> ProfileText::Split(std::string_view text) {
    std::vector<std::string_view> parts;
    for (size_t bar = text.find('|'); bar != text.npos; bar = text.find('|')) {
        parts.push_back(text.substr(0, bar));
        text.remove_prefix(bar + 1);
    }
    // What follows the last bar is a part too, even when empty.
    parts.push_back(text);
    return parts;
}

std::string ProfileText::Write(float number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}
