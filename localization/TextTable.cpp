#include "localization/TextTable.h"

#include <algorithm>
#include <sstream>

#include "localization/TextNames.h"

static int ReadCount(std::string_view digits) {
    std::istringstream in{std::string(digits)};
    int count;
    return in >> count && (in >> std::ws).eof() ? count : 0;
}

TextTable ReadTextTable(std::string_view bytes) {
    size_t end = bytes.find('\0');
    if (end == bytes.npos) return {};
    int count = ReadCount(bytes.substr(0, end));
    // A damaged count must not fill the memory.
    if (count < 1 || size_t(count) > std::max(bytes.size(), size_t(TEXT_COUNT))) return {};

    TextTable table(static_cast<size_t>(count));
    for (auto& text : table) {
        size_t start = end + 1;
        end = bytes.find('\0', start);
        if (end == bytes.npos) break;
        text = bytes.substr(start, end - start);
    }
    return table;
}
