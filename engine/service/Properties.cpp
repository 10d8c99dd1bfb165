/*
 * Treats an empty Value as a name that isn't there: Change erases for it, Holds accepts it for an
 * absent name, and Named fills it in for names it can't find. AsValue flattens the entries into
 * one list of alternating names and values, which From turns back into properties.
 */
#include "engine/service/Properties.h"

#include <algorithm>

#include "engine/service/Wire.h"

void Properties::Change(const Properties& changes) {
    for (const auto& [name, value] : changes) {
        if (value.IsEmpty())
            erase(name);
        else
            (*this)[name] = value;
    }
}

bool Properties::Holds(const Properties& expected) const {
    return std::all_of(expected.begin(), expected.end(), [&](const auto& entry) {
        auto mine = find(entry.first);
        return mine == end() ? entry.second.IsEmpty() : mine->second == entry.second;
    });
}

Properties Properties::Named(const Properties& names) const {
    Properties named;
    for (const auto& [name, value] : names) {
        const auto mine = find(name);
        named.emplace_hint(named.end(), name, mine == end() ? Value() : mine->second);
    }
    return named;
}

Value Properties::AsValue() const {
    Values list;
    for (const auto& [name, value] : *this) list.insert(list.end(), {Value(name), value});
    return list;
}

Properties Properties::From(const Value& value) {
    Properties properties;
    const auto* list = std::get_if<Values>(&value.data);
    // A last name without a value is ignored, so five elements give at most two entries. Pairs
    // with an unusable name or a nested value are skipped, and of equal names the later value
    // wins.
    for (size_t i = 0; list && i + 1 < list->size(); i += 2)
        if (auto name = (*list)[i].As<std::string>(); name && CanHold((*list)[i + 1]))
            properties[*name] = (*list)[i + 1];
    return properties;
}

bool Properties::CanHold(const Value& value) {
    return !std::holds_alternative<Values>(value.data) && !std::holds_alternative<RecordValue>(value.data);
}

size_t Properties::Bytes() const {
    size_t bytes = 0;
    for (const auto& [name, value] : *this) bytes += BytesOf(name, value);
    return bytes;
}

size_t Properties::BytesOf(const std::string& name, const Value& value) {
    // Empty costs nothing, not even its name, since Change would erase such an entry.
    return value.IsEmpty() ? 0 : name.size() + Wire::SizeOf(value);
}
