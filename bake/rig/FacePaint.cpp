/*
 * Paints a face onto the head bone. DrawFace moves, turns and scales cairo to the head, so that
 * the other functions count in head radii, with x toward the nose and y downward. Ear, eyes with
 * brows, mouth and nose follow in this order, a later one covering an earlier one. Face picks the
 * shapes by name, and Character says which features exist and in what colours.
 */
#include "bake/rig/FacePaint.h"

#include "bake/draw/Canvas.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace rig {

static const Color TEETH = "#fff8ec", THROAT = "#5a1230", TONGUE = "#ff6f6f";

static void Line(cairo_t* cairo, const Path& path, double width, const Color& color = INK) {
    Strokes(cairo, {path}, {{width, color}});
}

// inner: 1 when the nose is to the right of this eye, -1 when to the left.
static void Eye(cairo_t* cairo, const Character& c, const Face& face, double x, double y, double rx,
                double ry, int inner) {
    const Eyes& look = c.eyes;
    ry *= look.tall;
    Color tint = look.pupil ? INK : look.white;  // glowing eyes close to glowing lines
    // Mirrors the tilt for the second eye, so that a positive one lowers the lid's end at the nose
    // on both sides, as in a frown.
    double tilt = face.tilt * inner;
    if (face.eyes == "shut") {  // squeezed: > <
        for (double up : {-0.18, 0.18})
            Line(cairo, Polyline({{x - rx * inner, y + up}, {x + rx * inner * 0.8, y}}), 0.10, tint);
    } else if (face.eyes == "cross") {
        for (double up : {-0.16, 0.16})
            Line(cairo, Polyline({{x - rx * 0.8, y + up}, {x + rx * 0.8, y - up}}), 0.10, tint);
    } else if (face.eyes == "arc") {
        Line(cairo, Curve({x - rx, y + 0.08}, {x, y - 0.42}, {x + rx, y + 0.08}), 0.11, tint);
    } else if (face.eyes == "blink") {
        Line(cairo, Curve({x - rx, y + 0.04}, {x, y + 0.2}, {x + rx, y + 0.04}), 0.10, tint);
    } else {
        Path ball = Oval(x, y, rx, ry);
        Flat(cairo, ball, look.white, 0.08);
        Saved saved(cairo);
        // Pupil, glint and lid are cut to the eyeball, which lets the lid reach far past it. The
        // clip ends with this block, before the brow.
        Trace(cairo, ball);
        cairo_clip(cairo);
        if (look.pupil) {
            double size = face.eyes == "wide" ? 0.6 : 1;
            Flat(cairo, Oval(x + rx * 0.28, y + 0.05, rx * 0.52 * size, ry * 0.56 * size), INK);
            Flat(cairo, Oval(x + rx * 0.28 + 0.04, y - 0.05, 0.045, 0.055), "#ffffff");
        }
        // The lid's edge runs from the top of the ball at 0 to its bottom at 1: with y -0.08 and
        // ry 0.34, a lid of 0.25 gives -0.42 + 0.17 = -0.25.
        double top = y - ry + 2 * ry * face.lid, wide = rx * 1.3;
        Flat(cairo,
             Polygon({{x - wide, y - 1},
                      {x + wide, y - 1},
                      {x + wide, top + tilt * 0.5},
                      {x - wide, top - tilt * 0.5}}),
             Shade(c.Paint("skin")), 0.08);
    }
    if (c.brow <= 0) return;
    // A wedge, thicker toward the nose.
    double half = rx * 1.2 * inner, brow = y - ry - 0.10 - face.raise, thick = c.brow;
    // The sign of half already mirrors the wedge, so face.tilt goes in without inner. A tilt of
    // 0.1 raises the outer end by 0.09 and lowers the near end by as much.
    double outer = brow - face.tilt * 0.9, near = brow + face.tilt * 0.9;
    Flat(cairo,
         Blob({{x - half, outer - thick * 0.25},
               {x + half, near - thick * 0.7},
               {x + half, near + thick * 0.7},
               {x - half, outer + thick * 0.35}}),
         c.colors.contains("brow") ? c.Paint("brow") : INK, 0.05);
}

// A kind without a branch of its own gets the round mouth at the end, as low as for "ko" but
// without the tongue.
static void Mouth(cairo_t* cairo, const std::string& kind, double x, double y) {
    if (kind == "smirk") {
        Line(cairo, Curve({x - 0.22, y + 0.05}, {x + 0.10, y + 0.16}, {x + 0.30, y - 0.04}), 0.085);
    } else if (kind == "grit") {
        Flat(cairo,
             Blob({{x - 0.26, y - 0.06}, {x + 0.30, y - 0.10}, {x + 0.32, y + 0.12}, {x - 0.22, y + 0.18}}),
             TEETH, 0.08);
        Line(cairo, Polyline({{x - 0.24, y + 0.06}, {x + 0.32, y + 0.01}}), 0.045);
        for (double k : {-0.08, 0.06, 0.19})
            Line(cairo, Polyline({{x + k, y - 0.08}, {x + k, y + 0.14}}), 0.045);
    } else if (kind == "shout" || kind == "grin") {
        double h = kind == "shout" ? 0.34 : 0.24;
        Path lips = Blob({{x - 0.30, y - 0.10},
                          {x + 0.02, y - 0.08},
                          {x + 0.34, y - 0.14},
                          {x + 0.28, y + h * 0.7},
                          {x + 0.02, y + h},
                          {x - 0.22, y + h * 0.6}});
        Flat(cairo, lips, THROAT, 0.09);
        Saved saved(cairo);
        Trace(cairo, lips);
        cairo_clip(cairo);
        // The tongue's centre lies below the lower lip and the teeth end at y, so the clip leaves
        // the top of a tongue and an upper row of teeth.
        Flat(cairo, Oval(x + 0.02, y + h + 0.02, 0.22, 0.16), TONGUE);
        Flat(cairo, Box(x - 0.4, y - 0.3, 0.8, 0.3), TEETH);
    } else if (kind == "puff") {  // cheeks full, lips pressed
        Flat(cairo, Oval(x + 0.02, y + 0.06, 0.13, 0.07), THROAT, 0.08);
    } else {  // "ouch" and "ko"
        Flat(cairo, Oval(x + 0.03, y + 0.06, 0.19, kind == "ouch" ? 0.17 : 0.12), THROAT, 0.08);
        if (kind == "ko") Flat(cairo, Oval(x + 0.14, y + 0.19, 0.10, 0.14), TONGUE, 0.06);
    }
}

void DrawFace(cairo_t* cairo, const Character& c, const Face& face, const Bone& head) {
    const Color& skin = c.Paint("skin");
    Saved saved(cairo);
    // Scaling has to come last: called earlier it would also multiply the head's position, and
    // skew the turned face where unitX and unitY differ.
    cairo_translate(cairo, head.x, head.y);
    cairo_rotate(cairo, Radians(head.turn));
    cairo_scale(cairo, head.unitX, head.unitY);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    if (c.ear) {
        Flat(cairo, Oval(-0.42, 0.12, 0.17, 0.23), skin, 0.07);
        Line(cairo, Curve({-0.48, 0.04}, {-0.38, 0.10}, {-0.45, 0.20}), 0.05);
    }
    Eye(cairo, c, face, 0.22, -0.08, 0.265, 0.34, 1);
    Eye(cairo, c, face, 0.74, -0.08, 0.20, 0.31, -1);
    if (c.mouth) Mouth(cairo, face.mouth, 0.46, 0.56);
    // The bridge stays put while tip and underside grow with n: the tip is at x 0.90 for 1 and at
    // 1.14 for 2. At 0 there is no nose.
    if (double n = c.nose; n > 0)
        Flat(cairo,
             Blob({{0.50, 0.06},
                   {0.66, 0.04},
                   {0.66 + 0.24 * n, 0.20},
                   {0.62 + 0.18 * n, 0.20 + 0.17 * n},
                   {0.50, 0.18 + 0.17 * n},
                   {0.42, 0.24}}),
             Mix(skin, "#ff6a5a", 0.28), 0.07);
}

}  // namespace rig
