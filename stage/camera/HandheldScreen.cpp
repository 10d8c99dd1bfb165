/*
 * Swaps the camera's colorfulness and grading for 0 and the tint when enabled, and puts the saved
 * values back when disabled.
 */
#include "stage/camera/HandheldScreen.h"

#include "engine/object/Read.h"

DESCRIBE(HandheldScreen, Component, FIELDS(camera, tint), METHODS())

void HandheldScreen::Enabled() {
    if (!camera) return;
    colorfulness_ = std::exchange(camera->colorfulness, 0.f);
    grading_ = std::exchange(camera->grading, tint);
}

void HandheldScreen::Disabled() {
    if (!camera) return;
    camera->colorfulness = colorfulness_;
    camera->grading = grading_;
}
