// A value over time. Content writes it as "0:180 0.08:55" (seconds:value), or as one value that stays.
// Values may be notes ("E4"). The way between two points bends as loudness and pitch do for the ear.
#pragma once

#include <string>
#include <vector>

class Curve {
public:
    Curve(float value = 0) : points{{0, value}} {}
    explicit Curve(const std::string& text);  // throws what is wrong with it

    float At(float time) const;
    float End() const { return points.back().time; }
    float Last() const { return points.back().value; }

private:
    struct Point {
        float time, value;
    };
    std::vector<Point> points;
};

// A number, or a note's frequency: "A4" is 440.
float ReadValue(const std::string& text);
// The number of semitones of a note above C0, such as "F#3"; -1 when it is none.
int ReadNote(const std::string& text);
float NoteFrequency(float note);
