// The texts of stored controls: numbers and names with bars between them. Numbers are written and read the
// same way in every language.
#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ProfileText {
std::vector<std::string_view> Split(std::string_view text);
std::string Write(float number);

// Only of a text that is a number and nothing else.
template<class T>
std::optional<T> Read(std::string_view text) {
    T number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc{} || end != text.data() + text.size()) return {};
    return number;
}
}  // namespace ProfileText
