// Points and colours in JSON content: [1, 0.5], [1, 0.5, 1] for a corner, "#ff8040".
#pragma once

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

#include "bake/draw/Color.h"
#include "bake/draw/Path.h"

// nlohmann::json finds these functions by name and argument types when a Point or Color is asked
// for.
inline void from_json(const nlohmann::json& json, Point& point) {
    if (!json.is_array() || json.size() < 2 || json.size() > 3)
        throw std::invalid_argument("is no point like [1, 0.5] or, for a corner, [1, 0.5, 1]");
    // The third number counts only as zero or not: [1, 0.5, 0] is no corner.
    point = {json[0].get<double>(), json[1].get<double>(), json.size() > 2 && json[2].get<double>() != 0};
}

inline void from_json(const nlohmann::json& json, Color& color) { color = Color(json.get<std::string>()); }
