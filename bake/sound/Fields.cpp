#include "bake/sound/Fields.h"

#include <stdexcept>
#include "bake/JsonFile.h"

using nlohmann::json;

Fields::Fields(const std::filesystem::path& file) : Fields(ReadJson(file), file.string()) {}

Fields::Fields(json object, std::string place) : object(std::move(object)), place(std::move(place)) {
    if (!this->object.is_object()) throw std::runtime_error(this->place + ": is not an object");
}

void Fields::Fail(const std::string& name, const std::string& what) const {
    throw std::runtime_error(place + ": " + name + ": " + what);
}

const json& Fields::Find(const std::string& name) {
    if (!Has(name)) Fail(name, "is missing");
    read.insert(name);
    return object[name];
}

float Fields::Number(const std::string& name, float fallback) {
    if (!Has(name)) return fallback;
    const json& value = Find(name);
    if (!value.is_number()) Fail(name, "is not a number");
    return value;
}

bool Fields::Flag(const std::string& name, bool fallback) {
    if (!Has(name)) return fallback;
    const json& value = Find(name);
    if (!value.is_boolean()) Fail(name, "is neither true nor false");
    return value;
}

std::string Fields::Text(const std::string& name) {
    const json& value = Find(name);
    if (!value.is_string()) Fail(name, "is not a text");
    return value;
}

std::string Fields::Text(const std::string& name, const std::string& fallback) {
    return Has(name) ? Text(name) : fallback;
}

Curve Fields::OverTime(const std::string& name, Curve fallback) {
    if (!Has(name)) return fallback;
    if (Find(name).is_number()) return Curve(float(object[name]));
    try {
        return Curve(Text(name));
    } catch (const std::runtime_error& error) {
        Fail(name, error.what());
    }
}

Fields Fields::Object(const std::string& name) { return Fields(Find(name), place + ": " + name); }

std::vector<Fields> Fields::List(const std::string& name) {
    const json& list = Find(name);
    if (!list.is_array()) Fail(name, "is not a list");
    std::vector<Fields> all;
    for (size_t i = 0; i < list.size(); ++i)
        all.emplace_back(list[i], place + ": " + name + " " + std::to_string(i + 1));
    return all;
}

std::vector<std::string> Fields::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, value] : object.items()) names.push_back(name);
    return names;
}

void Fields::Finish() const {
    for (const std::string& name : Names())
        if (!read.count(name) && name != "about") Fail(name, "is an unknown field");
}
