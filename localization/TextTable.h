// The texts of one language in the order of their ids, as the baker writes them: the number of texts in
// digits, then each text, every one ended by a zero byte.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

using TextTable = std::vector<std::optional<std::string>>;

// Empty when the bytes are no table. Texts that a shortened table lacks are none.
TextTable ReadTextTable(std::string_view bytes);
