// Stored records as JSON, and back.
#pragma once

#include <nlohmann/json.hpp>
#include <utility>

using StoredJson = nlohmann::ordered_json;

template<class T>
constexpr bool IS_STORED_VALUE = std::is_arithmetic_v<T> || std::is_same_v<T, std::string>;

template<class T>
StoredJson ToStoredJson(const T& stored) {
    if constexpr (IS_STORED_VALUE<T>) {
        return stored;
    } else if constexpr (requires { stored.begin(); }) {
        StoredJson list = StoredJson::array();
        for (const auto& item : stored) list.push_back(ToStoredJson(item));
        return list;
    } else {
        StoredJson record;
        T::EachField(stored,
                     [&](const char* name, const auto& field) { record[name] = ToStoredJson(field); });
        return record;
    }
}

// False when the JSON doesn't fit. Null counts as absent: the stored value stays as it was.
template<class T>
bool FromStoredJson(const StoredJson& json, T& stored) {
    if (json.is_null()) return true;
    if constexpr (std::is_same_v<T, bool>) {
        if (json.is_boolean()) stored = json.template get<bool>();
        return json.is_boolean();
    } else if constexpr (std::is_integral_v<T>) {
        bool fits = json.is_number_unsigned()  ? std::in_range<T>(json.template get<uint64_t>())
                    : json.is_number_integer() ? std::in_range<T>(json.template get<int64_t>())
                                               : false;
        if (fits) stored = json.template get<T>();
        return fits;
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (json.is_string()) stored = json.template get<std::string>();
        return json.is_string();
    } else if constexpr (requires { stored.begin(); }) {
        if (!json.is_array()) return false;
        stored.assign(json.size(), typename T::value_type());
        size_t i = 0;
        for (const StoredJson& item : json)
            if (!FromStoredJson(item, stored[i++])) return false;
        return true;
    } else {
        bool fits = json.is_object();
        T::EachField(stored, [&](const char* name, auto& field) {
            auto found = json.find(name);
            fits = fits && (found == json.end() || FromStoredJson(*found, field));
        });
        if constexpr (requires { stored.CompleteLists(); }) stored.CompleteLists();
        return fits;
    }
}
