#include "localization/FillIn.h"

std::string FillIn(std::string text, const std::vector<std::string>& values) {
    for (size_t i = 0; i < values.size(); ++i) {
        std::string place = "{" + std::to_string(i) + "}";
        for (size_t at = 0; (at = text.find(place, at)) != text.npos; at += values[i].size())
            text.replace(at, place.size(), values[i]);
    }
    return text;
}
