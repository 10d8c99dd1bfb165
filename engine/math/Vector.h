// Points, colours, rectangles and the transforms between them. x runs along the street, y up, z into the
// picture.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>
#include <ostream>

struct Vector2 {
    float x = 0, y = 0;

    Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    Vector2 operator*(float k) const { return {x * k, y * k}; }
    Vector2 operator/(float k) const { return {x / k, y / k}; }
    Vector2 operator-() const { return {-x, -y}; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    bool operator==(const Vector2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
    float Degrees() const { return std::atan2(y, x) * 180 / std::numbers::pi_v<float>; }  // counter-clockwise
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    Vector3() = default;
    Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    operator Vector2() const { return {x, y}; }
    Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vector3 operator*(float k) const { return {x * k, y * k, z * k}; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    bool operator==(const Vector3&) const = default;
};

inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Lerp(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }
inline Vector2 Lerp(Vector2 a, Vector2 b, float t) { return {Lerp(a.x, b.x, t), Lerp(a.y, b.y, t)}; }
inline float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + (to > from ? step : -step);
}

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
inline Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

struct Rect {
    float left = 0, bottom = 0, right = 0, top = 0;

    float Width() const { return right - left; }
    float Height() const { return top - bottom; }
    Vector2 Centre() const { return {(left + right) / 2, (bottom + top) / 2}; }
    bool Contains(Vector2 p) const { return p.x >= left && p.x <= right && p.y >= bottom && p.y <= top; }
    bool Overlaps(const Rect& o) const {
        return left < o.right && o.left < right && bottom < o.top && o.bottom < top;
    }
    void Include(Vector2 p) {
        left = std::min(left, p.x);
        right = std::max(right, p.x);
        bottom = std::min(bottom, p.y);
        top = std::max(top, p.y);
    }
    bool operator==(const Rect&) const = default;
};

// So that a red test says what it has found.
inline std::ostream& operator<<(std::ostream& out, const Vector2& p) { return out << p.x << ", " << p.y; }
inline std::ostream& operator<<(std::ostream& out, const Vector3& p) {
    return out << p.x << ", " << p.y << ", " << p.z;
}
inline std::ostream& operator<<(std::ostream& out, const Color& c) {
    return out << "red " << c.r << ", green " << c.g << ", blue " << c.b << ", alpha " << c.a;
}
inline std::ostream& operator<<(std::ostream& out, const Rect& area) {
    return out << "x " << area.left << " to " << area.right << ", y " << area.bottom << " to " << area.top;
}

// Turn, scale and shift in one.
struct Affine {
    Vector2 alongX{1, 0}, alongY{0, 1}, origin;

    Vector2 operator*(Vector2 p) const { return Turned(p) + origin; }
    Vector2 Turned(Vector2 way) const { return alongX * way.x + alongY * way.y; }
    Affine operator*(const Affine& inner) const {
        return {Turned(inner.alongX), Turned(inner.alongY), *this * inner.origin};
    }
    Rect BoundsOf(const Rect& area) const {
        const Vector2 first = *this * Vector2{area.left, area.bottom};
        Rect bounds{first.x, first.y, first.x, first.y};
        bounds.Include(*this * Vector2{area.right, area.bottom});
        bounds.Include(*this * Vector2{area.right, area.top});
        bounds.Include(*this * Vector2{area.left, area.top});
        return bounds;
    }
    float Determinant() const { return alongX.x * alongY.y - alongX.y * alongY.x; }
    Vector2 Undo(Vector2 p) const {
        float determinant = Determinant();
        if (determinant == 0) return {};
        p -= origin;
        return {(p.x * alongY.y - p.y * alongY.x) / determinant,
                (p.y * alongX.x - p.x * alongX.y) / determinant};
    }
    Affine Inverse() const {
        const Affine turn{alongX, alongY, {}};
        return {turn.Undo({1, 0}), turn.Undo({0, 1}), turn.Undo(-origin)};
    }
};
