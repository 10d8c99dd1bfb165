// The game's own letters: strokes of a round brush, read from content/lettering/alphabet.txt.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "bake/draw/Path.h"

struct Hand {
    double height = 20;  // of a capital, with the brush's width, in pixels
    double weight = 4;   // the brush's width
    double slant = 0.1;  // how far a letter leans to the right for its height
    double spacing = 2;  // free pixels between two letters
};

class Alphabet {
public:
    explicit Alphabet(const std::filesystem::path& file);

    // The letters as open paths for a pen of the hand's weight, from x on, standing on the base line y.
    std::vector<Path> Write(const std::string& text, double x, double y, const Hand& hand) const;
    double Advance(const std::string& text, const Hand& hand) const;

    std::vector<std::string> Letters() const;
    static std::vector<std::string> Split(const std::string& text);

private:
    struct Turn {
        double x, y, radius;
    };
    using Stroke = std::vector<Turn>;
    struct Letter {
        double width = 0;
        std::vector<Stroke> strokes;
    };

    void ReadLine(const std::string& line);
    void Compose(const std::string& recipe);
    const Letter& Find(const std::string& letter) const;

    std::map<std::string, Letter> letters, accents;
};
