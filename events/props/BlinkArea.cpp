/*
 * Switches go_area on or off whenever a countdown of f_blinkTime seconds has run out, then starts
 * the countdown again.
 */
#include "events/props/BlinkArea.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"

DESCRIBE(BlinkArea, Component, FIELDS(go_area, f_blinkTime, f_currentTime), METHODS())

void BlinkArea::Frame() {
    if (f_currentTime > 0) {
        f_currentTime -= Clock::Delta();
        return;
    }
    f_currentTime = f_blinkTime;
    if (go_area) go_area->SetActive(!go_area->IsActive());
}
