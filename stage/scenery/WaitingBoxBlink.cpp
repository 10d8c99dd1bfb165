#include "stage/scenery/WaitingBoxBlink.h"

#include "engine/loop/Clock.h"
#include "stage/StageController.h"

DESCRIBE(WaitingBoxBlink, Component, FIELDS(waitingDotsLbl), METHODS())

void WaitingBoxBlink::Frame() {
    if (StageController::IsWorldStill() || !waitingDotsLbl || Clock::SceneTime() < blinkTime) return;
    blinkTime = Clock::SceneTime() + 0.5f * Clock::Scale();
    std::string& dots = waitingDotsLbl->text;
    if (dots.size() < 3)
        dots += ".";
    else
        dots.clear();
}
