#include "engine/widget/CameraAnchor.h"

#include "engine/object/Read.h"

DESCRIBE(CameraAnchor, Component, FIELDS(point, offset, camera), METHODS())

void CameraAnchor::AfterFrame() {
    Camera* shown = CurrentCamera();
    if (!shown) return;
    Rect view = shown->ScreenRect();
    float x = view.left + view.Width() * float(int(point) % 3) / 2;
    float y = view.bottom + view.Height() * float(int(point) / 3) / 2;
    SetPosition({x + offset.x, y + offset.y, Position().z});
}
