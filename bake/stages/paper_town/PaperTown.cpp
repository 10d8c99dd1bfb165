/*
 * Bakes the whole stage into the sheet, from the paper at the back to the things lying on it. Both
 * pages are drawn on one clear canvas, separate from the paper, so whatever a Shape clears shows
 * paper. Roughen runs once, after both, since a second pass would fade the lines again; the
 * doodles are roughened on their own.
 */
#include "bake/stages/paper_town/PaperTown.h"

#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/paper_town/Pencil.h"

namespace paper_town {

// One picture high and as wide, so that a row of them is a page.
static void AddSquaredPaper(PictureSheet& sheet) {
    const double SIDE = 720, SQUARE = 36;
    Canvas c(int(SIDE) + 2, int(SIDE) + 2 * int(SQUARE), 0, SIDE + SQUARE);
    Dice dice(1);
    Flat(c, Box(0, -SIDE - SQUARE, SIDE + 2, SIDE + 2 * SQUARE), PAPER);
    Grain(c, 0, SIDE, -SIDE, 0, Color(1, 1, 1, 0.5), Color("#c8b890").Alpha(0.12), dice);
    const Color rule = Color("#6aa0d0").Alpha(0.3);
    // Starting half a square in lets the tiles join: 720 is exactly 20 squares, so the last line
    // at 702 is 36 from the next tile's first.
    for (double at = SQUARE / 2; at < SIDE + 2 * SQUARE; at += SQUARE) {
        Flat(c, Box(at, -SIDE - SQUARE, 1.5, SIDE + 2 * SQUARE), rule);
        Flat(c, Box(0, SQUARE - at, SIDE + 2, 1.5), rule);
    }
    sheet.AddWide("paper", c);
}

void AddStage(PictureSheet& sheet) {
    AddSquaredPaper(sheet);
    Canvas pages = LayerCanvas(EDGE / UNIT, 1, 440, int(FLOOR_DEPTH) + 10);
    DrawTown(pages);
    DrawHomework(pages);
    Roughen(pages);
    sheet.AddWide("drawings", pages);
    AddDoodles(sheet);
    AddStationery(sheet);
}

}  // namespace paper_town
