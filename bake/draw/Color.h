// Colours from 0 to 1 with straight alpha, written as "#rrggbb" or "#rrggbbaa" in content and code.
#pragma once

#include <string_view>

struct Color {
    double r = 0, g = 0, b = 0, a = 1;

    Color() = default;
    Color(double red, double green, double blue, double alpha = 1) : r(red), g(green), b(blue), a(alpha) {}
    Color(std::string_view hex);  // throws std::invalid_argument
    Color(const char* hex) : Color(std::string_view(hex)) {}

    Color Alpha(double alpha) const { return {r, g, b, alpha}; }
    Color Dim(double factor) const { return {r * factor, g * factor, b * factor, a}; }
};

const Color INK{0.10, 0.06, 0.15};    // outline: a very dark plum, never pure black
const Color RIM{0.604, 0.478, 1.0};   // neon light that catches the far edge of near parts
const Color NIGHT{0.17, 0.07, 0.36};  // the violet that lies over everything unlit
const Color PINK = "#ff5db1", TEAL = "#2fe0d0", AMBER = "#ffb84a", LIME = "#b6f04a", SKYBLUE = "#5ab4ff",
            RED = "#ff5a4a", CREAM = "#fff0d2", WARM = "#ffb765";

double Lightness(const Color& color);
Color Mix(const Color& from, const Color& to, double share);

// The dark cel tone: not grey, but pulled toward the violet of the night.
Color Shade(const Color& color, double dim = 1);
