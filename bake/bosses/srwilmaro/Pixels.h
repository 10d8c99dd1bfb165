// What is seen of Mister Tilt's sixteen bits: loose pixels, and a picture that breaks up.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
Part GatheringPixels(Point target, double reach, double share);  // fly into a fist that winds up
Part ScatteredPixels(Point centre, double reach, double share);
Part PixelTrail(Point from, double length, double height, int step);  // behind him
Part HitMeSignInPixels(Point tip, int step);

void Coarsen(Canvas& canvas, int block);                    // into blocks of so many pixels
void Tear(Canvas& canvas, double strength, unsigned seed);  // rows slip, colours come apart
void Tint(Canvas& canvas, const Color& color);              // as far as its alpha says
}  // namespace bosses
