/*
 * Bends a two-part arm between its own object's position and the wrist point of a hand sprite.
 * Reach() finds the elbow as the tip of a triangle with two equal sides, then lays a boom along
 * each side.
 */
#include "bosses/giant/CraneArm.h"

#include "engine/object/Read.h"

DESCRIBE(CraneArm, Component, FIELDS(upperArm, forearm, hand, handOverRoof, layerOverRoof, bendsClockwise),
         METHODS())

static Vector2 PointOf(const Sprite& sprite, std::string_view name) {
    if (const SheetFrame* frame = sprite.CurrentFrame())
        for (const SheetBox& box : frame->boxes)
            if (box.name == name) return {box.x, box.y};
    return {};
}

static void LayBoom(Sprite& boom, Vector2 from, Vector2 to, float length) {
    const Vector2 way = to - from;
    boom.SetPosition(from);
    boom.Host().SetRotation(way.Degrees());
    // A boom is stretched, not moved, to meet its end: a way of 6 with a length of 5 gives a scale
    // of 1.2.
    boom.scale.x = way.Length() / length;
}

void CraneArm::Reach() {
    const Vector2 shoulder = Position(), wrist = hand->Host().Place() * PointOf(*hand, "P_WRIST");
    const Vector2 way = wrist - shoulder;
    const float length = PointOf(*forearm, "P_END").x, span = way.Length();
    // The span is divided by below, and a forearm without a "P_END" box reads as length 0. In both
    // cases the booms keep their last pose.
    if (span <= 0 || length <= 0) return;

    // Half the span and the bend form a right angle under a boom: length 5 and span 6 give a bend
    // of 4. Beyond twice the length the difference turns negative; clamped to 0 it gives a
    // straight arm.
    const float bend = std::sqrt(std::max(length * length - span * span / 4, 0.f));
    const Vector2 elbow =
        shoulder + way / 2 + Vector2{-way.y, way.x} * ((bendsClockwise ? -bend : bend) / span);
    LayBoom(*upperArm, shoulder, elbow, length);
    LayBoom(*forearm, elbow, wrist, length);
    forearm->sortingLayer = handOverRoof->IsActiveSelf() ? layerOverRoof : upperArm->sortingLayer;
}
