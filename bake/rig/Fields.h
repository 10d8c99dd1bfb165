// Reads JSON content field by field and collects everything that is wrong with it, so that one run of the
// baker names every mistake.
#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "bake/JsonFile.h"
#include "bake/draw/Json.h"

namespace rig {

using Json = nlohmann::json;

class Mistakes {
public:
    void Add(const std::string& where, const std::string& text) { list_.insert(where + ": " + text); }
    void ThrowIfAny() const {
        std::string all;
        for (const std::string& mistake : list_) all += (all.empty() ? "" : "\n") + mistake;
        if (!all.empty()) throw std::runtime_error(all);
    }

private:
    std::set<std::string> list_;
};

class Fields {
public:
    Fields(const Json& json, std::string where, Mistakes& mistakes)
        : json_(json), where_(std::move(where)), mistakes_(mistakes) {
        if (!json.is_object()) mistakes_.Add(where_, "is no object");
    }
    ~Fields() {
        if (json_.is_object())
            for (auto& [name, value] : json_.items())
                if (!known_.contains(name)) mistakes_.Add(At(name), "unknown field");
    }
    Fields(const Fields&) = delete;

    // Leaves the value as it is when the field is absent; true when it was read.
    template<class T>
    bool Read(const std::string& name, T& value) {
        known_.insert(name);
        if (!json_.is_object() || !json_.contains(name)) return false;
        try {
            value = json_.at(name).get<T>();
            return true;
        } catch (const std::exception& error) {
            std::string text = error.what();  // the JSON library puts its own number first
            size_t number = text.find("] ");
            mistakes_.Add(At(name), number == std::string::npos ? text : text.substr(number + 2));
            return false;
        }
    }
    template<class T>
    void Need(const std::string& name, T& value) {
        if (!Read(name, value) && json_.is_object() && !json_.contains(name))
            mistakes_.Add(At(name), "missing");
    }
    const Json* Find(const std::string& name) {
        known_.insert(name);
        return json_.is_object() && json_.contains(name) ? &json_.at(name) : nullptr;
    }
    void Mistake(const std::string& name, const std::string& text) { mistakes_.Add(At(name), text); }
    // "file: object.field"
    std::string At(const std::string& name) const {
        return where_ + (where_.ends_with(".json") ? ": " : ".") + name;
    }

private:
    const Json& json_;
    std::string where_;
    Mistakes& mistakes_;
    std::set<std::string> known_;
};

}  // namespace rig
