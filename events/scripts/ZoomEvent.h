// Scripts in which a second camera closes in on a point, stays a while, and goes back.
#pragma once

#include "engine/render/Camera.h"
#include "events/cutscene/ComplexEvent.h"

class ZoomEvent : public ComplexEvent {
public:
    // Content.
    Ref<Camera> ZoomCam;  // switched off but for the zoom
    Ref<SceneObject> ZoomPos;
    float ZoomAmount = 8;
    float ZoomInDuration = 1.2f, TimeOnZoom = 0.8f, ZoomOutDuration = 0.8f;

    void SwitchCameras(bool activateMain);

    void CheckContent(Reading& reading) const override;
    DESCRIBED

protected:
    Routine Zoom(float (*frameTime)());  // by that clock; no pause stops it

private:
    Routine Glide(float (*frameTime)(), float seconds, bool closesIn);
};

class HUDZoomEvent : public ZoomEvent {
public:
    Routine Run() override;
    DESCRIBED
};
