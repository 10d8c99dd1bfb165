/*
 * Copies the positions of two corner anchors into plain vectors each frame; a missing anchor
 * leaves its vector as it was.
 */
#include "stage/camera/StageReferences.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE(StageReferences, Component,
         FIELDS(camera_stageCamera, go_gbEffect, anchor_lowerLeft, anchor_upperRight, anchor_middleCenter),
         METHODS())

StageReferences* StageReferences::Main() {
    // Kept between calls, so the search runs again only while this is empty.
    static Ref<StageReferences> main;
    if (!main) main = World::FindFirst<StageReferences>(/*alsoInactive=*/true);
    return main.Get();
}

void StageReferences::Frame() {
    if (anchor_lowerLeft) minimumPosition = anchor_lowerLeft->Position();
    if (anchor_upperRight) maximumPosition = anchor_upperRight->Position();
}
