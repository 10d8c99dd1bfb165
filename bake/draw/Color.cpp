/*
 * Reads hex text into channels from 0 to 1 and blends colours channel by channel; shading is a
 * dimming followed by such a blend.
 */
#include "bake/draw/Color.h"

#include <charconv>
#include <stdexcept>
#include <string>

Color::Color(std::string_view hex) {
    double* const channels[] = {&r, &g, &b, &a};
    bool good = (hex.size() == 7 || hex.size() == 9) && hex[0] == '#';
    // Seven characters give i = 0, 1, 2 and leave alpha at 1; nine also reach i = 3.
    for (size_t i = 0; good && i * 2 + 2 < hex.size(); ++i) {
        const char *begin = hex.data() + 1 + i * 2, *end = begin + 2;
        unsigned value = 0;
        // Both digits must be read: "1g" stops one short and fails.
        good = std::from_chars(begin, end, value, 16).ptr == end;
        *channels[i] = value / 255.0;
    }
    if (!good) throw std::invalid_argument("\"" + std::string(hex) + "\" is no colour like \"#ff8040\"");
}

double Lightness(const Color& color) { return 0.3 * color.r + 0.59 * color.g + 0.11 * color.b; }

Color Mix(const Color& from, const Color& to, double share) {
    auto between = [share](double a, double b) { return a + (b - a) * share; };
    return {between(from.r, to.r), between(from.g, to.g), between(from.b, to.b), between(from.a, to.a)};
}

Color Shade(const Color& color, double dim) {
    return Mix(color.Dim(0.70 * dim), Color(0.26, 0.10, 0.42, color.a), 0.16);
}
