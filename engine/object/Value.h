// A value whose type is known only when it is used: arguments of methods called by name, what rooms carry.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/math/Vector.h"

struct Value;
using Values = std::vector<Value>;

// A record of the game. Rooms carry those that are registered with them.
struct RecordValue {
    // Tells which type the untyped pointer below leads to; void while there is no record.
    std::type_index type = typeid(void);
    // Copies of a value share one constant record. Equality compares the address, so two records
    // made separately differ even with the same contents.
    std::shared_ptr<const void> record;
    bool operator==(const RecordValue&) const = default;
};

// Has a Type only for vectors, which is what the requires tests in DataOf and As look for.
template<class T>
struct ListItem {};
template<class T>
struct ListItem<std::vector<T>> {
    using Type = T;
};

template<class T, class Variant>
constexpr bool IS_ONE_OF = false;
// True when T is exactly one of the alternatives; a type that merely converts to one doesn't
// count.
template<class T, class... Alternatives>
constexpr bool IS_ONE_OF<T, std::variant<Alternatives...>> = (std::is_same_v<T, Alternatives> || ...);

struct Value {
    using Data = std::variant<std::monostate, bool, int, float, std::string, Vector2, Vector3,
                              std::vector<uint8_t>, Values, RecordValue>;
    // The first alternative, monostate, is what a default Value holds and what IsEmpty tests for.
    Data data;

    // Compiled once, which also spares callers false warnings about the variant's insides.
    Value();
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

    // Value itself is excluded, or this constructor would be preferred to the copy constructor for
    // a Value that isn't const.
    template<class T>
    requires(!std::is_same_v<std::decay_t<T>, Value>) Value(T&& value)
        : data(DataOf(std::forward<T>(value))) {}

    bool operator==(const Value&) const = default;
    bool IsEmpty() const { return data.index() == 0; }

    // Empty when the value is of another kind.
    template<class T>
    std::optional<T> As() const;

private:
    template<class T>
    static Data DataOf(T&& value) {
        using D = std::decay_t<T>;
        // The order of the cases matters. Enums and whole numbers all become int, with bool kept
        // apart, and text is tested before the variant's own conversions, so a literal becomes a
        // string. A vector that the variant holds directly stays as it is; any other, such as
        // vector<int>, becomes a list of Values. What is left is wrapped as a record.
        if constexpr (std::is_enum_v<D> || (std::is_integral_v<D> && !std::is_same_v<D, bool>))
            return int(value);
        else if constexpr (std::is_same_v<D, double>)
            return float(value);
        else if constexpr (std::is_convertible_v<T, std::string>)
            return std::string(std::forward<T>(value));
        else if constexpr (std::is_constructible_v<Data, T>)
            return std::forward<T>(value);
        else if constexpr (requires { typename ListItem<D>::Type; })
            return Values(value.begin(), value.end());
        else
            return RecordValue{typeid(D), std::make_shared<const D>(std::forward<T>(value))};
    }
};

// Undoes what DataOf did, with the cases in a matching order. The result is a copy, so changing it
// leaves the value alone.
template<class T>
std::optional<T> Value::As() const {
    if constexpr (std::is_same_v<T, Value>) {
        return *this;
    } else if constexpr (std::is_enum_v<T> || (std::is_integral_v<T> && !std::is_same_v<T, bool>)) {
        // Only a stored int fits; 2.5 isn't rounded but gives nothing. The number isn't checked
        // against the enum's names.
        if (auto* number = std::get_if<int>(&data)) return T(*number);
    } else if constexpr (std::is_floating_point_v<T>) {
        if (auto* number = std::get_if<float>(&data)) return *number;
        // Whole numbers pass as fractions, so an argument written as 3 fits a method that takes a
        // float.
        if (auto* whole = std::get_if<int>(&data)) return T(*whole);
    } else if constexpr (IS_ONE_OF<T, Data>) {
        if (auto* same = std::get_if<T>(&data)) return *same;
        // The two kinds of vector stand in for each other, since a caller may give either.
        if constexpr (std::is_same_v<T, Vector2>)
            if (auto* deeper = std::get_if<Vector3>(&data)) return *deeper;
        if constexpr (std::is_same_v<T, Vector3>)
            if (auto* flat = std::get_if<Vector2>(&data)) return *flat;
    } else if constexpr (requires { typename ListItem<T>::Type; }) {
        auto* list = std::get_if<Values>(&data);
        if (!list) return {};
        T items;
        for (const Value& entry : *list) {
            auto item = entry.As<typename ListItem<T>::Type>();
            // One entry that doesn't fit spoils the whole list: 1 and "a" read as vector<int> give
            // nothing, not a shorter list.
            if (!item) return {};
            items.push_back(*item);
        }
        return items;
    } else {
        auto* record = std::get_if<RecordValue>(&data);
        // The type must match exactly, which is what makes the cast valid; a record isn't found by
        // its base class.
        if (record && record->type == typeid(T)) return *static_cast<const T*>(record->record.get());
    }
    return {};
}
