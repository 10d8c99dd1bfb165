/*
 * Lays a row of pieces between the controller's two limits and keeps it moving, bringing pieces
 * that have left at one end back at the other. Initialize collects the pieces, adds copies until
 * the way is covered and calls Reset; Move works on that row and reads the controller again at
 * each step, so the controller must stay alive. The balance of covered_, the length of the pieces
 * in play, against span_, the length needed, decides when a waiting piece returns. End chooses
 * which event sets m_ended, after which Move moves nothing.
 */
#include "events/setpieces/loops/MovingObjectsLayer.h"

#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "events/setpieces/loops/MovingObjectsController.h"
#include "events/setpieces/loops/PieceSize.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(MovingObject, Component, FIELDS(), METHODS())
DESCRIBE_RECORD(MovingObjectsLayer, ObjectsInLayer, LayerSpeed, UseFixedLength, FixedLength,
                FloorToIntPositions, MoveAllObjectsTogether)

// ---- Laying the row

void MovingObjectsLayer::Initialize(const MovingObjectsController& controller) {
    controller_ = &controller;
    for (const Ref<SceneObject>& object : ObjectsInLayer) {
        // Compares with the pieces taken so far, so the first mention of an object uses the object
        // itself and a later one a copy: A, B, A gives A, B and a copy of A.
        auto isIt = [&](const Ref<MovingObject>& piece) { return object == &piece->Host(); };
        Add(std::ranges::any_of(m_layerObjects, isIt) ? controller.GetCopy(*object) : object.Get());
    }
    if (Fill()) return Reset();
    Log::Error("[MovingObjectsLayer] A layer of " + controller.Host().Name() +
               " has no piece with a length.");
    Destroy();
}

void MovingObjectsLayer::Add(SceneObject* object) {
    if (!object) return;
    MovingObject& piece =
        object->Get<MovingObject>() ? *object->Get<MovingObject>() : object->Add<MovingObject>();
    piece.ObjectLength = UseFixedLength ? Vector2{FixedLength, FixedLength} : PieceSize(*object);
    // Taken before LineUp moves anything: MoveAsOne brings the row back as it was placed, not as
    // it was lined up.
    piece.StartingPosition = object->Position() - controller_->m_startLimit->Position();
    m_layerObjects.push_back(&piece);
    covered_ += piece.ObjectLength;
}

// With copies of the first piece. False when that can't be done.
bool MovingObjectsLayer::Fill() {
    if (m_layerObjects.empty()) return false;
    const MovingObject& first = *m_layerObjects.front();
    // A piece without length adds nothing to covered_, so the loop below might not end. Both axes
    // count, even where the row runs along one.
    if (first.ObjectLength.x <= 0 || first.ObjectLength.y <= 0) return false;
    const Vector2 way = controller_->m_endLimit->Position() - controller_->m_startLimit->Position();
    // One piece more than the way, so that the row still reaches across while a piece is leaving.
    // A way of 100 with pieces of 30 gives 130, which five pieces cover with 150.
    span_ = Vector2{std::abs(way.x), std::abs(way.y)} + first.ObjectLength;
    while (controller_->m_fillLength && (covered_.x < span_.x || covered_.y < span_.y)) {
        SceneObject* copy = controller_->GetCopy(first.Host());
        if (!copy) return false;
        Add(copy);
    }
    return true;
}

void MovingObjectsLayer::Reset() {
    // Forgets what End asked for, so End has to be called after Reset.
    ending_ = {};
    if (m_layerObjects.empty()) return;
    // Comes first because the Headway values below depend on where the pieces stand.
    if (controller_->m_repositionOnStart) LineUp();
    m_isObjectPooled.assign(m_layerObjects.size(), false);
    m_nextObjectToSpawn = -1;
    m_lastRespawnedObject = 0;
    // Counted anew, since Pool takes hidden pieces out of the sum.
    covered_ = {};
    for (size_t i = 0; i < m_layerObjects.size(); ++i) {
        m_layerObjects[i]->Host().SetActive(true);
        covered_ += m_layerObjects[i]->ObjectLength;
        // The piece least far along the movement is the end of the row. Moving left with pieces at
        // 0, 30 and 60, Headway gives 0, -30 and -60, so it is the third.
        if (Headway(i) <= Headway(m_lastRespawnedObject)) m_lastRespawnedObject = i;
    }
}

void MovingObjectsLayer::LineUp() {
    const Vector2 start = controller_->m_startLimit->Position(), own = m_layerObjects.front()->Position();
    const Vector2 direction = controller_->m_moveDirection;
    Vector2 next{controller_->m_compareX ? start.x : own.x, controller_->m_compareY ? start.y : own.y};
    for (const Ref<MovingObject>& piece : m_layerObjects) {
        piece->SetPosition(next);
        // Lengths add up without the direction's sign. Pieces of 30 from a start at 0 stand at 0,
        // 30 and 60, for a direction of 1 as for -1.
        next +=
            {piece->ObjectLength.x * std::abs(direction.x), piece->ObjectLength.y * std::abs(direction.y)};
    }
}

void MovingObjectsLayer::Destroy() {
    m_layerObjects.clear();
    m_isObjectPooled.clear();
    m_ended = true;
}

// ---- Moving

// All move before any goes to the end of the row: one step may be longer than several pieces.
void MovingObjectsLayer::Move(float deltaTime) {
    // A piece destroyed elsewhere ends the whole layer before anything below dereferences it.
    if (std::ranges::any_of(m_layerObjects, [](const Ref<MovingObject>& piece) { return !piece; })) Destroy();
    if (m_ended || !controller_) return;
    Vector2 step = controller_->m_moveDirection * (LayerSpeed * deltaTime);
    if (FloorToIntPositions) step = {std::floor(step.x), std::floor(step.y)};
    for (size_t i = 0; i < m_layerObjects.size(); ++i) {
        if (m_isObjectPooled[i]) continue;
        MovingObject& piece = *m_layerObjects[i];
        piece.SetPosition(piece.Position() + Vector3(step));
        const bool counts = !MoveAllObjectsTogether || i + 1 == m_layerObjects.size();
        // In a row that moves as one, only the last piece can end it here. The flag doesn't break
        // the loop, so the other pieces still take this step.
        if (counts && ending_.whenPieceCrossScreen && HasCrossedScreen(piece)) m_ended = true;
    }
    if (MoveAllObjectsTogether) return MoveAsOne();
    // Each round brings back one waiting piece or takes out one that has left, until neither
    // applies. With three pieces of 50 and a span_ of 150, the first to leave lowers covered_ to
    // 100, and the next round puts it behind the third.
    while (!m_ended) {
        if (IsTooShort() && Respawn()) continue;
        const int left = FirstWhoLeft();
        if (left < 0) break;
        Pool(size_t(left));
    }
}

// Uses covered_ as a mark rather than a sum: zero says that the row has to come again, one more
// than span_ that it is under way.
void MovingObjectsLayer::MoveAsOne() {
    if (HasLeft(*m_layerObjects.back())) {
        covered_ = {};
        if (ending_.whenPiecePool) m_ended = true;
    }
    if (m_ended || !IsTooShort()) return;
    // The end limit stands in for the start limit: a piece placed 30 past the start comes back 30
    // past the end.
    for (const Ref<MovingObject>& piece : m_layerObjects)
        piece->SetPosition(controller_->m_endLimit->Position() + piece->StartingPosition);
    covered_ = span_ + Vector2{1, 1};
    m_ended = ending_.whenPieceSpawn;
}

// False for a direction of 0. With length 30, a piece moving left is past a lower bound of 0 at
// -31 but not at -30; one moving right is past an upper bound of 100 at 131.
static bool IsPast(float place, float length, float direction, float lower, float upper) {
    return (direction < 0 && place + length < lower) || (direction > 0 && place - length > upper);
}

bool MovingObjectsLayer::HasCrossedScreen(const MovingObject& piece) const {
    const StageReferences* view = StageReferences::Main();
    // Without a view there is nothing to wait for, so such an ending comes at once.
    if (!view) return true;
    const Vector2 lower = view->anchor_lowerLeft->Position(), upper = view->anchor_upperRight->Position();
    const Vector2 place = piece.Position(), direction = controller_->m_moveDirection;
    return IsPast(place.x, piece.ObjectLength.x, direction.x, lower.x, upper.x) ||
           IsPast(place.y, piece.ObjectLength.y, direction.y, lower.y, upper.y);
}

bool MovingObjectsLayer::HasLeft(const MovingObject& piece) const {
    // The start limit has to be the lower one on each compared axis, whichever way the pieces
    // move.
    const Vector2 lower = controller_->m_startLimit->Position(), upper = controller_->m_endLimit->Position();
    const Vector2 place = piece.Position(), direction = controller_->m_moveDirection;
    return (controller_->m_compareX &&
            IsPast(place.x, piece.ObjectLength.x, direction.x, lower.x, upper.x)) ||
           (controller_->m_compareY && IsPast(place.y, piece.ObjectLength.y, direction.y, lower.y, upper.y));
}

float MovingObjectsLayer::Headway(size_t piece) const {
    const Vector2 place = m_layerObjects[piece]->Position();
    return place.x * controller_->m_moveDirection.x + place.y * controller_->m_moveDirection.y;
}

// The one furthest ahead, or -1 when none has left.
int MovingObjectsLayer::FirstWhoLeft() const {
    int first = -1;
    for (size_t i = 0; i < m_layerObjects.size(); ++i)
        if (!m_isObjectPooled[i] && HasLeft(*m_layerObjects[i]) &&
            (first < 0 || Headway(i) > Headway(size_t(first))))
            first = int(i);
    return first;
}

bool MovingObjectsLayer::IsTooShort() const { return covered_.x <= span_.x || covered_.y <= span_.y; }

void MovingObjectsLayer::Pool(size_t piece) {
    m_isObjectPooled[piece] = true;
    m_layerObjects[piece]->Host().SetActive(false);
    covered_ -= m_layerObjects[piece]->ObjectLength;
    // A piece that already waits keeps its turn.
    if (m_nextObjectToSpawn < 0) m_nextObjectToSpawn = int(piece);
    // This can't undo an ending, as Move gets here only while m_ended is false.
    m_ended = ending_.whenPiecePool;
}

// False when no piece waits.
bool MovingObjectsLayer::Respawn() {
    if (m_nextObjectToSpawn < 0) return false;
    const size_t index = size_t(m_nextObjectToSpawn);
    MovingObject &piece = *m_layerObjects[index], &last = *m_layerObjects[m_lastRespawnedObject];
    // Pivots are at the lower left, so the length that counts depends on the direction. With the
    // last piece at 90 and 30 long, a piece of 20 goes to 120 when moving left and to 70 when
    // moving right.
    auto behind = [](float direction, float ofLast, float own) {
        return direction < 0 ? ofLast : direction > 0 ? -own : 0;
    };
    const Vector2 direction = controller_->m_moveDirection;
    piece.SetPosition(last.Position() +
                      Vector3{behind(direction.x, last.ObjectLength.x, piece.ObjectLength.x),
                              behind(direction.y, last.ObjectLength.y, piece.ObjectLength.y)});
    piece.Host().SetActive(true);
    m_isObjectPooled[index] = false;
    covered_ += piece.ObjectLength;
    m_lastRespawnedObject = index;

    // Searched after the mark of this piece is cleared, or it would be found again.
    const auto waiting = std::find(m_isObjectPooled.begin(), m_isObjectPooled.end(), true);
    m_nextObjectToSpawn = waiting == m_isObjectPooled.end() ? -1 : int(waiting - m_isObjectPooled.begin());
    m_ended = ending_.whenPieceSpawn;
    return true;
}
