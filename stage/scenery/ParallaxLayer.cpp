/*
 * Moves a layer by a share of the camera's way since the previous call. Started notes the camera's
 * position and measures the layer; AfterFrame then waits, rests until an edge of the picture falls
 * within the measured bounds, or moves. The camera's position is noted in all three cases, so what
 * it travels meanwhile is not made up for in one jump.
 */
#include "stage/scenery/ParallaxLayer.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Renderer.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(ParallaxLayer, Component,
         FIELDS(speedX, speedY, moveInOppositeDirection, AlwaysActive, m_floorToIntPositions,
                m_applySmoothing, m_smoothFactor, m_waitBeforeStart),
         METHODS())

void ParallaxLayer::Started() {
    if (StageController::Instance) m_stageRefs = StageController::Instance->stageRef_stageReferences;
    if (!m_stageRefs) m_stageRefs = World::FindFirst<StageReferences>();
    camera_ = Camera::Main();
    previousCameraPosition = CameraPosition();
    bounds = MeasureBounds();
    isActive = AlwaysActive;
}

Vector2 ParallaxLayer::CameraPosition() const {
    // Without a camera the last position is returned, which makes the way zero.
    return camera_ ? Vector2(camera_->Position()) : previousCameraPosition;
}

Rect ParallaxLayer::MeasureBounds() const {
    const auto& children = Host().Children();
    // The box grows from this point, so an object that draws nothing itself starts at its first
    // child; its own position could stretch the box.
    Vector3 start = Get<Renderer>() || children.empty() ? Position() : children.front()->Position();
    Rect all{start.x, start.y, start.x, start.y};
    for (const Renderer* part : Host().GetAllBelow<Renderer>()) {
        Rect area = part->Bounds();
        if (area == Rect{}) continue;  // shows nothing yet
        all.Include({area.left, area.bottom});
        all.Include({area.right, area.top});
    }
    return all;
}

bool ParallaxLayer::HasComeIntoView() const {
    auto covers = [this](float x) { return x > bounds.left && x < bounds.right; };
    return m_stageRefs && (covers(m_stageRefs->minimumPosition.x) || covers(m_stageRefs->maximumPosition.x));
}

void ParallaxLayer::AfterFrame() {
    Vector2 camera = CameraPosition();
    if (m_waitBeforeStart > 0) {
        m_waitBeforeStart -= Clock::Delta();
    } else if (!isActive) {
        isActive = HasComeIntoView();
    } else {
        Vector2 way = camera - previousCameraPosition;
        Move(Vector2{way.x * speedX, way.y * speedY} * (moveInOppositeDirection ? -1.f : 1.f));
    }
    previousCameraPosition = camera;
}

void ParallaxLayer::Move(Vector2 way) {
    if (m_applySmoothing) way = way * std::clamp(m_smoothFactor * Clock::Delta(), 0.f, 1.f);
    // From 10, three ways of 0.4 show 10, 10 and 11, with 0.4, 0.8 and 0.2 hidden. Without the
    // remainder, slow movement would be lost to the rounding.
    Vector2 exact = Vector2(Position()) + hidden_ + way, shown = exact;
    if (m_floorToIntPositions) shown = {std::floor(exact.x), std::floor(exact.y)};
    hidden_ = exact - shown;
    SetPosition({shown.x, shown.y, Position().z});
}
