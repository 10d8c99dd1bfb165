// Named values of a room or a player. Plain values only: no records and no lists.
#pragma once

#include <map>
#include <string>

#include "engine/object/Value.h"

class Properties : public std::map<std::string, Value> {
public:
    using map::map;

    // Empty when there is none, or one of another type: what others have set can be anything.
    template<class T>
    std::optional<T> Get(const std::string& name) const {
        auto found = find(name);
        return found == end() ? std::nullopt : found->second.As<T>();
    }

    // An empty value takes the property away.
    void Change(const Properties& changes);
    bool Holds(const Properties& expected) const;
    Properties Named(const Properties& names) const;  // with empty values where there are none

    Value AsValue() const;  // name, value, name, value, ...
    static Properties From(const Value& value);
    static bool CanHold(const Value& value);

    size_t Bytes() const;
    static size_t BytesOf(const std::string& name, const Value& value);  // 0 for one that is taken away
};
