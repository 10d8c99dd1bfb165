// What houses and streets are put together from. Street level is y = 0, upward is negative, in pixels.
#pragma once

#include <cstdint>
#include <functional>
#include <random>
#include <string>
#include <vector>

#include "bake/draw/Canvas.h"
#include "bake/draw/Paint.h"
#include "bake/lettering/Alphabet.h"

// The same throws on every machine.
class Dice {
public:
    explicit Dice(unsigned seed) : engine_(seed) {}
    double Between(double low, double high) { return low + (high - low) * double(engine_()) / 4294967295.0; }
    int Below(int count) { return int(engine_() % unsigned(count)); }
    bool Chance(double share) { return Between(0, 1) < share; }
    template<class T>
    const T& Pick(const std::vector<T>& from) {
        return from[size_t(Below(int(from.size())))];
    }

private:
    std::mt19937 engine_;
};

const Color NIGHT{0.17, 0.07, 0.36};  // the violet that lies over everything unlit
const Color PINK = "#ff5db1", TEAL = "#2fe0d0", AMBER = "#ffb84a", LIME = "#b6f04a", SKYBLUE = "#5ab4ff",
            RED = "#ff5a4a", CREAM = "#fff0d2", WARM = "#ffb765";

using Drawing = std::function<void()>;
void Clipped(cairo_t* c, const Path& area, const Drawing& inside);

enum class Wall { Plaster, Bricks, Tiles, Boards, Blocks };
// A house's body from the ground up: shaded upward, with an ink line, a plinth and a cornice.
void House(cairo_t* c, double x, double width, double height, const Color& color, Wall wall, Dice& dice);
void Texture(cairo_t* c, double x, double y, double width, double height, const Color& color, Wall wall,
             Dice& dice);

void Pane(cairo_t* c, double x, double y, double width, double height, bool lit, const Color& frame,
          Dice& dice);
void PaneRow(cairo_t* c, double x, double y, double width, int count, double paneWidth, double paneHeight,
             const Color& frame, Dice& dice);
// A shop window: light, whatever stands inside, then frame, bars and a glare over it.
void ShopWindow(cairo_t* c, double x, double y, double width, double height, const Color& light,
                const Color& frame, int bars, const Drawing& inside);
void Door(cairo_t* c, double x, double width, double height, const Color& color, const Color& light);

enum class Hem { Scallops, Straight, Round };
void Awning(cairo_t* c, double x, double y, double width, double depth, const Color& one, const Color& other,
            Hem hem);

const Alphabet& SignLetters();
double TextWidth(const std::string& text, double height);
// Neon on a dark board, centred; returns the board's width.
double NeonSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                const Color& tube, bool lit = true);
// Letters one below the other on a board that sticks out from the wall.
void UprightSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                 const Color& tube, const Color& board);
void Painted(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color,
             double slant = 0);

void Lantern(cairo_t* c, double x, double y, double radius, const Color& color);
void Bulbs(cairo_t* c, Point from, Point to, double sag, int count, const std::vector<Color>& colors);
void WallLamp(cairo_t* c, double x, double y, const Color& light);
void Cooler(cairo_t* c, double x, double y);  // the outside part of an air conditioner
void Pipe(cairo_t* c, double x, double top, double bottom);
void Posters(cairo_t* c, double x, double y, int count, Dice& dice);
void FlowerBox(cairo_t* c, double x, double y, double width, Dice& dice);
void PotPlant(cairo_t* c, double x, double y, double size, const Color& leaf);
void Tree(cairo_t* c, double x, double y, double height, const Color& leaf, Dice& dice);
void Person(cairo_t* c, double x, double y, double height, const Color& color, int pose);  // behind glass
void Bricked(cairo_t* c, double x, double y, double width, double height, const Color& color,
             double rowHeight);
void Planks(cairo_t* c, double x, double y, double width, double height, const Color& color, double plank);
