#include "localization/LocalizedTextID.h"

#include <strings.h>

#include <charconv>

#include "engine/object/Node.h"
#include "localization/TextNames.h"

std::optional<LocalizedTextID> FindTextID(std::string_view name) {
    int32_t value;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), value);
    if (error == std::errc() && end == name.data() + name.size()) return LocalizedTextID(value);
    for (const NamedText& text : NAMED_TEXTS)
        if (text.name.size() == name.size() && strncasecmp(text.name.data(), name.data(), name.size()) == 0)
            return text.id;
    return {};
}

void Reader<LocalizedTextID>::Read(LocalizedTextID& id, const Node& node) {
    std::string name = node.Text();
    auto found = FindTextID(name);
    if (!found && !name.empty()) node.Mistake("there is no text " + name);
    id = found.value_or(NO_TEXT);
}
