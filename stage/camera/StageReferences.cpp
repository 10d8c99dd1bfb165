#include "stage/camera/StageReferences.h"

#include "engine/object/Read.h"

DESCRIBE(StageReferences, Component,
         FIELDS(camera_stageCamera, go_gbEffect, anchor_lowerLeft, anchor_upperRight, anchor_middleCenter),
         METHODS())

void StageReferences::Frame() {
    if (anchor_lowerLeft) minimumPosition = anchor_lowerLeft->Position();
    if (anchor_upperRight) maximumPosition = anchor_upperRight->Position();
}
