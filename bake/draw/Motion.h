// Angles in radians, and what a drawing makes of a time that runs from 0 to 1.
#pragma once

#include <cmath>
#include <numbers>

constexpr double PI = std::numbers::pi, TURN = 2 * PI;
constexpr double UPRIGHT = -PI / 2;  // what points to the right, as a star or a leaf does, points up

constexpr double Degrees(double radians) { return radians * 180 / PI; }
constexpr double Radians(double degrees) { return degrees * PI / 180; }

inline double Swing(double time) { return std::sin(time * TURN); }  // from 0 to 1, to -1, and back to 0
constexpr double EaseOut(double time) { return 1 - (1 - time) * (1 - time); }
constexpr double EaseInOut(double time) { return time * time * (3 - 2 * time); }
