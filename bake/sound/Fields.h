// Reads an object of a content file field by field; every mistake is reported with its place.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <vector>

#include "bake/sound/Curve.h"

class Fields {
public:
    explicit Fields(const std::filesystem::path& file);
    Fields(nlohmann::json object, std::string place);

    bool Has(const std::string& name) const { return object.contains(name); }
    float Number(const std::string& name, float fallback);
    bool Flag(const std::string& name, bool fallback);
    std::string Text(const std::string& name);
    std::string Text(const std::string& name, const std::string& fallback);
    Curve OverTime(const std::string& name, Curve fallback);
    Fields Object(const std::string& name);
    std::vector<Fields> List(const std::string& name);
    std::vector<std::string> Names() const;  // in the order of the alphabet

    void Finish() const;  // throws when the object has a field that nobody read
    [[noreturn]] void Fail(const std::string& name, const std::string& what) const;

private:
    const nlohmann::json& Find(const std::string& name);

    nlohmann::json object;
    std::string place;
    std::set<std::string> read;
};
