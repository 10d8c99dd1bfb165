/*
 * Reads letters as strokes of points and turns text into paths. The constructor sends each line to
 * ReadLine, which stores a plain letter or accent, or passes recipes on to Compose; a recipe's
 * base and accent therefore have to come before it in the file. Write and Advance split text into
 * UTF-8 characters and scale each letter from its own units to the hand's pixels.
 */
#include "bake/lettering/Alphabet.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>

static const double BASE_LINE = 6, SPACE_WIDTH = 1.9;
static const double ACCENT_RISE = 2.1;  // from over a small letter to over a capital
static const double ACCENT_OVERHANG = 0.2;
static const double ROUNDNESS = 0.42;  // of corners: 0 square, 0.45 a circle

Alphabet::Alphabet(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file.string() + ": can't be read");
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        if (line.empty() || line.starts_with("//")) continue;
        try {
            ReadLine(line);
        } catch (const std::exception& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    // Words are split at blanks, so the file can't define a space; it gets a width and no strokes
    // here.
    letters[" "].width = letters["\u00a0"].width = SPACE_WIDTH;
}

void Alphabet::ReadLine(const std::string& line) {
    std::istringstream words(line);
    std::string name, word;
    words >> name;
    // Split counts characters, not bytes, so a line that starts with ä is a letter, while ä=a¨ is
    // a recipe.
    if (Split(name).size() > 1 && name != "accent") {
        for (std::istringstream recipes(line); recipes >> word;) Compose(word);
        return;
    }
    bool accent = name == "accent";
    if (accent) words >> name;
    // One empty stroke is open from the start; each bar opens another.
    Letter letter{0, {{}}};
    bool fixed = false;
    while (words >> word) {
        if (word == "|") {
            letter.strokes.emplace_back();
            continue;
        }
        Turn point{0, 0, 0};
        char comma = 0;
        std::istringstream figures(word);
        if (!(figures >> point.x)) throw std::runtime_error(name + " has no point '" + word + "'");
        // A bare number such as 3 uses up the word and fixes the width, while 3,1 stops at the
        // comma and is a point. Without a fixed width the largest x counts.
        if (figures.eof()) {
            letter.width = point.x;
            fixed = true;
            continue;
        }
        if (!(figures >> comma >> point.y) || comma != ',')
            throw std::runtime_error(name + " has no point '" + word + "'");
        // The radius is optional: if it is missing, the read fails and leaves 0, a sharp corner.
        figures >> comma >> point.radius;
        letter.strokes.back().push_back(point);
        if (!fixed) letter.width = std::max(letter.width, point.x);
    }
    (accent ? accents : letters)[name] = letter;
}

void Alphabet::Compose(const std::string& recipe) {
    std::vector<std::string> parts = Split(recipe);
    if (parts.size() != 4 || parts[1] != "=" || !letters.contains(parts[2]) || !accents.contains(parts[3]))
        throw std::runtime_error("'" + recipe + "' isn't LETTER=BASE ACCENT");
    Letter letter = letters[parts[2]];
    bool below = parts[3] == "¸", capital = parts[2][0] < 'a' && parts[2].size() == 1;
    const Letter& accent = accents[parts[3]];
    // An accent's x is counted from the letter's middle. An accent width of 1.5 on a letter 2 wide
    // gives 1.5 - 1 - 0.2 = 0.3 of room, so the letter becomes 2.6 wide with the accent's middle
    // at 1.3.
    double room = std::max(0.0, accent.width - letter.width / 2 - ACCENT_OVERHANG);
    letter.width += 2 * room;
    for (Stroke& stroke : letter.strokes)
        for (Turn& point : stroke) point.x += room;
    for (Stroke stroke : accent.strokes) {
        for (Turn& point : stroke) {
            point.x += letter.width / 2;
            if (capital && !below) point.y -= ACCENT_RISE;
        }
        letter.strokes.push_back(stroke);
    }
    letters[parts[0]] = letter;
}

const Alphabet::Letter& Alphabet::Find(const std::string& letter) const {
    auto found = letters.find(letter);
    if (found == letters.end()) throw std::runtime_error("the alphabet has no letter '" + letter + "'");
    return found->second;
}

std::vector<Path> Alphabet::Write(const std::string& text, double x, double y, const Hand& hand) const {
    const double unit = (hand.height - hand.weight) / BASE_LINE, half = hand.weight / 2;
    std::vector<Path> paths;
    for (const std::string& name : Split(text)) {
        auto place = [&](double px, double py) {
            // Flips y and lifts by half the brush, so that its lower edge rests on the base line.
            // With height 20 and weight 4, row 0 lies 18 up and the brush reaches 20.
            double up = (BASE_LINE - py) * unit + half;
            return Point{x + px * unit + half + up * hand.slant, y - up};
        };
        for (const Stroke& stroke : Find(name).strokes) {
            Path path{{}, false};
            auto add = [&](Segment::Kind kind, Point a, Point b = {}, Point c = {}) {
                path.segments.push_back({kind, {a.x, a.y, b.x, b.y, c.x, c.y}});
            };
            add(Segment::Kind::Move, place(stroke[0].x, stroke[0].y));
            // A stroke of one point gets a line onto itself, so that a round pen leaves a dot.
            for (size_t i = stroke.size() > 1 ? 1 : 0; i < stroke.size(); ++i) {
                const Turn& turn = stroke[i];
                if (i + 1 == stroke.size() || turn.radius == 0) {
                    add(Segment::Kind::Line, place(turn.x, turn.y));
                    continue;
                }
                double radius = turn.radius;  // neighbouring curves share the line between them
                // Two rounded corners 3 apart may use 1.5 each, so their curves can't overlap;
                // beside a sharp point the full length is free.
                for (const Turn& other : {stroke[i - 1], stroke[i + 1]}) {
                    double length = std::hypot(other.x - turn.x, other.y - turn.y);
                    radius = std::min(radius, other.radius > 0 ? length / 2 : length);
                }
                auto toward = [&](const Turn& other, double way) {
                    double share = way / std::hypot(other.x - turn.x, other.y - turn.y);
                    return place(turn.x + (other.x - turn.x) * share, turn.y + (other.y - turn.y) * share);
                };
                const Turn &from = stroke[i - 1], &to = stroke[i + 1];
                add(Segment::Kind::Line, toward(from, radius));
                add(Segment::Kind::Curve, toward(from, radius * ROUNDNESS), toward(to, radius * ROUNDNESS),
                    toward(to, radius));
            }
            paths.push_back(path);
        }
        x += Advance(name, hand);
    }
    return paths;
}

double Alphabet::Advance(const std::string& text, const Hand& hand) const {
    const double unit = (hand.height - hand.weight) / BASE_LINE;
    double sum = 0;
    // Each letter brings its spacing, the last one too. Write steps by the same sum, letter by
    // letter.
    for (const std::string& name : Split(text)) sum += Find(name).width * unit + hand.weight + hand.spacing;
    return sum;
}

std::vector<std::string> Alphabet::Letters() const {
    std::vector<std::string> names;
    for (const auto& [name, letter] : letters) names.push_back(name);
    return names;
}

std::vector<std::string> Alphabet::Split(const std::string& text) {
    std::vector<std::string> parts;
    for (char byte : text) {
        // UTF-8 continuation bytes have the form 10xxxxxx and join the character before them. The
        // check for empty covers text that begins with one.
        bool continues = (byte & 0xC0) == 0x80;
        if (!continues || parts.empty()) parts.emplace_back();
        parts.back() += byte;
    }
    return parts;
}
