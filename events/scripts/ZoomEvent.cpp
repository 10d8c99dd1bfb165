/*
 * Glides a second camera from the view of the stage camera to ZoomPos and back. Zoom copies the
 * look of the main camera, switches over, and runs Glide twice with a wait between. HUDZoomEvent
 * does this only if the session has a first player.
 */
#include "events/scripts/ZoomEvent.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "events/staging/AtEnd.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"

DESCRIBE(ZoomEvent, ComplexEvent,
         FIELDS(ZoomCam, ZoomPos, ZoomAmount, ZoomInDuration, TimeOnZoom, ZoomOutDuration), METHODS())
DESCRIBE(HUDZoomEvent, ZoomEvent, FIELDS(), METHODS())

static Camera* StageCamera() {
    const StageReferences* view = StageReferences::Main();
    return view ? view->camera_stageCamera.Get() : nullptr;
}

void ZoomEvent::CheckContent(Reading& reading) const {
    if (!ZoomCam || !ZoomPos) reading.Mistake("needs ZoomCam and ZoomPos");
}

void ZoomEvent::SwitchCameras(bool activateMain) {
    if (ZoomCam) ZoomCam->Host().SetActive(!activateMain);
    if (Camera* main = StageCamera()) main->SetEnabled(activateMain);
}

Routine ZoomEvent::Zoom(float (*frameTime)()) {
    const Camera* main = StageCamera();
    if (!main) co_return;
    // The look is taken over before the switch, so that the change of cameras doesn't show.
    ZoomCam->clears = main->clears;
    ZoomCam->background = main->background;
    ZoomCam->colorfulness = main->colorfulness;
    ZoomCam->grading = main->grading;
    co_await NextFrame{};

    SwitchCameras(/*activateMain=*/false);
    // Held until the routine is over, so the main camera comes back on after the last glide.
    const AtEnd switchBack(*this, [this] { SwitchCameras(/*activateMain=*/true); });
    co_await Glide(frameTime, ZoomInDuration, /*closesIn=*/true);
    co_await WaitSeconds{TimeOnZoom};
    co_await Glide(frameTime, ZoomOutDuration, /*closesIn=*/false);
    co_await NextFrame{};
}

// The main camera is read anew in each frame, so the path follows it if it moves, and the glide
// stops if it is gone. With 1.2 seconds, 0.3 gives a share of 0.25: near is 0.25 on the way in and
// 0.75 on the way out. A length of zero goes straight to share 1 without dividing.
Routine ZoomEvent::Glide(float (*frameTime)(), float seconds, bool closesIn) {
    for (float elapsed = 0; StageCamera(); elapsed += frameTime()) {
        const float share = elapsed < seconds ? elapsed / seconds : 1, near = closesIn ? share : 1 - share;
        ZoomCam->SetPosition(Lerp(Vector2(StageCamera()->Position()), Vector2(ZoomPos->Position()), near));
        ZoomCam->zoom = Lerp(StageCamera()->zoom, ZoomAmount, near);
        if (share == 1) co_return;
        co_await NextFrame{};
    }
}

Routine HUDZoomEvent::Run() {
    if (GameSession::Instance && GameSession::Instance->GetPlayer(0)) co_await Zoom(Clock::Delta);
}
