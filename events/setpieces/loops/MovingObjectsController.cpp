/*
 * Moves a set of scenery layers once a frame and notices when all of them have ended. The layers
 * do the laying out, moving and ending; this class passes on calls, time and end conditions.
 * Initialize must come before Reset, which Interact sees to. Once m_ended is set, Frame does
 * nothing more.
 */
#include "events/setpieces/loops/MovingObjectsController.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "stage/StageController.h"

DESCRIBE(MovingObjectsController, Component,
         FIELDS(m_startOnAwake, m_moveDirection, m_objectsToMove, m_startLimit, m_endLimit,
                m_repositionOnStart, m_fillLength, m_compareX, m_compareY, m_delayedEnd, m_endWhenPieceSpawn,
                m_endWhenPieceIsPooled, m_endWhenLastSpawnedPieceCrossScreen),
         METHODS(Initialize, Interact, CutsceneEnded, Pause, SetSpeed, ForceMove))

void MovingObjectsController::CheckContent(Reading& reading) const {
    if (!m_startLimit || !m_endLimit) reading.Mistake("moving layers need both limits");
}

void MovingObjectsController::Created() {
    if (m_startOnAwake) Initialize();
}

void MovingObjectsController::Initialize() {
    // Created, Interact and content can all ask for this, but the layers are to be laid out just
    // once.
    if (m_initialized) return;
    m_initialized = true;
    for (MovingObjectsLayer& layer : m_objectsToMove) layer.Initialize(*this);
}

SceneObject* MovingObjectsController::GetCopy(const SceneObject& source) const { return World::Copy(source); }

void MovingObjectsController::Interact() {
    m_paused = m_wantToEnd = false;
    // The first call lays the layers out; later ones put them back instead.
    if (!m_initialized) return Initialize();
    for (MovingObjectsLayer& layer : m_objectsToMove) layer.Reset();
}

void MovingObjectsController::CutsceneEnded() {
    if (m_wantToEnd || m_ended) return;
    m_wantToEnd = true;
    // Without a delay the end is immediate, and so it is for layers that were not laid out.
    // Otherwise m_ended stays false and Frame sets it once the layers have met their conditions.
    m_ended = !m_delayedEnd || !m_initialized;
    for (MovingObjectsLayer& layer : m_objectsToMove)
        layer.End({m_endWhenPieceSpawn, m_endWhenPieceIsPooled, m_endWhenLastSpawnedPieceCrossScreen});
}

void MovingObjectsController::SetSpeed(float p_speed, int p_layer) {
    for (size_t i = 0; i < m_objectsToMove.size(); ++i)
        if (p_layer < 0 || size_t(p_layer) == i) m_objectsToMove[i].LayerSpeed = p_speed;
}

float MovingObjectsController::GetLayerSpeed(int p_layer) const {
    // A negative layer turns into a huge size_t, fails the test and gives 0, unlike in SetSpeed,
    // where it means all.
    return size_t(p_layer) < m_objectsToMove.size() ? m_objectsToMove[size_t(p_layer)].LayerSpeed : 0;
}

void MovingObjectsController::ForceMove() {
    for (MovingObjectsLayer& layer : m_objectsToMove) layer.Move(1);
}

void MovingObjectsController::Frame() {
    if (m_ended || m_paused || StageController::IsWorldStill()) return;
    for (MovingObjectsLayer& layer : m_objectsToMove) layer.Move(Clock::Delta());
    // With no layers at all this is true, so an empty controller ends on its first moving frame.
    m_ended = std::ranges::all_of(m_objectsToMove, &MovingObjectsLayer::Ended);
}

void MovingObjectsController::Destroyed() { m_objectsToMove.clear(); }
