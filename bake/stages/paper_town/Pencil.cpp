/*
 * Draws everything with an unsteady hand. Each path is flattened to corners, bent by slow waves in
 * Shaken and then stroked, and Line, Scribble, Write and the figures are built on that. Shape
 * clears its area before it colours and outlines it, so callers have to draw from back to front.
 * One set of dice serves all of a pencil's calls: the same seed with the same calls gives the same
 * picture, and an extra call changes those after it.
 */
#include "bake/stages/paper_town/Pencil.h"

#include <cmath>
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"

namespace paper_town {

// Lets cairo turn curves into short straight pieces and reads off their ends. It drops any path
// the context was holding, and stops at the first close, so only the first outline counts. A
// closed path gets its first corner again at the end; an empty one gives no corners.
static std::vector<Point> CornersOf(cairo_t* c, const Path& path) {
    cairo_new_path(c);
    Trace(c, path);
    cairo_path_t* flat = cairo_copy_path_flat(c);
    cairo_new_path(c);
    std::vector<Point> corners;
    for (int i = 0; i < flat->num_data && flat->data[i].header.type != CAIRO_PATH_CLOSE_PATH;
         i += flat->data[i].header.length)
        corners.push_back({flat->data[i + 1].point.x, flat->data[i + 1].point.y});
    cairo_path_destroy(flat);
    if (path.closed && !corners.empty()) corners.push_back(corners.front());
    return corners;
}

// The hand drifts off slowly, and so doesn't meet the place where it began.
std::vector<Point> Pencil::Shaken(const Path& path, double by) {
    const double STEP = 9;
    const std::vector<Point> corners = CornersOf(c_, path);
    const double phase = dice.Between(0, 99);
    std::vector<Point> points;
    double way = 0;
    auto add = [&](double x, double y) {
        // The waves depend on the distance covered, not on the number of points, so the tremble
        // looks alike on long and short pieces. The offset on either axis stays within 1.5 * by.
        points.push_back({x + by * (std::sin(way / 37 + phase) + 0.5 * std::sin(way / 13 + 2 * phase)),
                          y + by * (std::sin(way / 43 + 3 * phase) + 0.5 * std::sin(way / 11 + phase))});
    };
    for (size_t i = 0; i + 1 < corners.size(); ++i) {
        const Point from = corners[i], to = corners[i + 1];
        // Pieces are at most 9 long: a length of 20 becomes 3 steps of about 6.7. A length of 0
        // gives no steps, so nothing is divided by zero.
        const double length = Distance(from, to), steps = std::ceil(length / STEP);
        for (double k = 0; k < steps; ++k, way += length / steps)
            add(std::lerp(from.x, to.x, k / steps), std::lerp(from.y, to.y, k / steps));
    }
    if (!corners.empty()) add(corners.back().x, corners.back().y);
    return points;
}

void Pencil::Line(const Path& path, double width) {
    // A thin, pale and shakier stroke lies under the main one, as if the line had been gone over
    // twice. Both scale the lead's own alpha, so a faint pencil stays faint.
    Strokes(c_, {Polyline(Shaken(path, width * 0.7))}, {{width * 0.5, lead_.Alpha(lead_.a * 0.4)}});
    Strokes(c_, {Polyline(Shaken(path, width * 0.4))}, {{width, lead_.Alpha(lead_.a * 0.92)}});
}

void Pencil::Scribble(const Path& area, const Color& crayon, double gap) {
    const Extent box = ExtentOf(area);
    const double slant = box.Height() * dice.Between(0.45, 0.8);
    std::vector<Point> zigzag;
    // Starts a full slant to the left, or the leaning strokes would miss the lower left corner or
    // the upper one. The gap has to be above 0 or x would never advance.
    for (double x = box.left - slant - gap; x < box.right + gap; x += gap * dice.Between(1.2, 2.4)) {
        zigzag.push_back({x, box.bottom + 8});
        zigzag.push_back({x + slant + dice.Between(-3, 3), box.top - 8});
    }
    // The clip is a shaken copy of the area, moved by 2 and 1, so the colour strays over the
    // outline. It also cuts off the zigzag's turns, which lie 8 above and below.
    Clipped(c_, Moved(Polygon(Shaken(area, 3)), 2, 1), [&] {
        SetColor(c_, crayon.Alpha(crayon.a * 0.2));
        cairo_paint(c_);
        Strokes(c_, {Polyline(zigzag)}, {{4, crayon.Alpha(crayon.a * 0.62)}});
    });
}

void Pencil::Shape(const Path& outline, const Color& crayon) {
    {
        // Clearing makes the pixels transparent whatever the colour given. The operator has to be
        // restored before the crayon, or that would clear as well.
        Saved saved(c_);
        cairo_set_operator(c_, CAIRO_OPERATOR_CLEAR);
        Flat(c_, outline, INK);
    }
    if (crayon.a > 0) Scribble(outline, crayon);
    Line(outline);
}

void Pencil::Write(const std::string& text, double centre, double top, double height) {
    const Hand hand{height, height * 0.1, 0.05, height * 0.22};
    double x = centre - SignLetters().Advance(text, hand) / 2;
    for (const std::string& letter : Alphabet::Split(text)) {
        const Hand now{height * dice.Between(0.88, 1.1), hand.weight, dice.Between(-0.1, 0.22), hand.spacing};
        for (const Path& stroke :
             SignLetters().Write(letter, x, top + height * dice.Between(0.93, 1.07), now))
            Strokes(c_, {Polyline(Shaken(stroke, height * 0.025))}, {{1.6 + height * 0.055, lead_}});
        // Each letter is drawn with its own height and slant, but the step uses the even hand with
        // which the width was measured, so the word stays centred.
        x += SignLetters().Advance(letter, hand);
    }
}

void Pencil::Arrow(Point from, Point through, Point to) {
    // The head points along the line from through to the end, so it follows the last bend of the
    // shaft.
    const Bone tip(to, Degrees(std::atan2(to.y - through.y, to.x - through.x)));
    Line(Curve(from, through, to), 2.4);
    Line({tip.At(-13, -8), to, tip.At(-13, 8)}, 2.4);
}

void Pencil::Face(double x, double y, double size, bool smiles) {
    for (double side : {-0.36, 0.36}) Flat(c_, Oval(x + side * size, y - size * 0.2, 1 + size * 0.07), lead_);
    Line(Curve({x - size * 0.45, y + size * (smiles ? 0.22 : 0.5)}, {x, y + size * (smiles ? 0.6 : 0.2)},
               {x + size * 0.45, y + size * (smiles ? 0.22 : 0.5)}),
         2.2);
}

void Pencil::StickFigure(double x, double foot, double height, const Color& clothes, double wave) {
    // Measures are in hundredths of the height, with the feet at 0: a height of 126 scales them by
    // 1.26. Limbs come before the clothes and the head, which hide where they join. A wave of 0
    // puts the hand at -44, 1 puts it at -86.
    const Bone at({x, foot}, 0, height / 100);
    Line({at.At(-20, 0), at.At(-11, 0), at.At(-6, -32)});
    Line({at.At(20, 0), at.At(11, 0), at.At(6, -32)});
    Line({at.At(-28, -42), at.At(0, -62), at.At(18, -58 - wave * 8), at.At(30 - wave * 4, -44 - wave * 42)});
    Shape(Polygon({at.At(0, -70), at.At(19, -30), at.At(-19, -30)}), clothes);
    const Point head = at.At(0, -84);
    Shape(Oval(head.x, head.y, height * 0.17));
    Face(head.x, head.y, height * 0.17);
    for (double hair : {-8.0, 0.0, 8.0}) Line({at.At(hair, -99), at.At(hair * 1.7, -109)}, 2.2);
}

void Roughen(Canvas& canvas) {
    Dice tooth(7);
    canvas.ChangePixels([&](uint8_t* pixel) {
        if (pixel[3] == 0) return;
        // Keeps 150, 185, 220 or 255 parts of 255. All four channels shrink alike because cairo's
        // colours are already multiplied by alpha; fading alpha alone would leave colours brighter
        // than it allows.
        const int kept = 150 + tooth.Below(4) * 35;
        for (int channel = 0; channel < 4; ++channel) pixel[channel] = uint8_t(pixel[channel] * kept / 255);
    });
}

}  // namespace paper_town
