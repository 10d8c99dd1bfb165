/*
 * Measures the box around a piece's pivot and the bounds of its renderers, switching the piece on
 * for the reading and back afterwards.
 */
#include "events/setpieces/loops/PieceSize.h"

#include "engine/render/Renderer.h"

Vector2 PieceSize(SceneObject& piece) {
    const bool wasShown = piece.IsActiveSelf();
    piece.SetActive(true);  // a sprite has no picture before it was on once
    const Vector2 pivot = piece.Position();
    Rect box{pivot.x, pivot.y, pivot.x, pivot.y};
    for (const Renderer* part : piece.GetAllBelow<Renderer>()) {
        const Rect area = part->Bounds();
        // An empty area would stretch the box to the world's origin.
        if (area == Rect{}) continue;
        box.Include({area.left, area.bottom});
        box.Include({area.right, area.top});
    }
    piece.SetActive(wasShown);
    return {box.Width(), box.Height()};
}
