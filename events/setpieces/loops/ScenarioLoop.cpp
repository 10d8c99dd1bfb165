/*
 * Moves two rows of pieces past a standing camera and sends pieces that have left to the end of
 * their row, until the ride is asked to end. Setup measures the pieces and lays the rows;
 * AfterFrame then moves them, replaces those that passed their marker and at last shows or hides
 * them. Ending goes through three flags: m_wantToEnd notes the request, m_isEnding lets the rows
 * run out, and m_ended stops the movement. Interact lays the rows and starts, or takes up an ended
 * ride where it stopped.
 */
#include "events/setpieces/loops/ScenarioLoop.h"

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "events/setpieces/MovingObstacles.h"
#include "events/setpieces/loops/PieceSize.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameState.h"

DESCRIBE(ScenarioLoop, Component,
         FIELDS(BackgroundPool, ForegroundPool, Left, Right, DisplaceDirection, ClampDisplace, Speed,
                UseDifficultySettings, Speed_easy, Speed_normal, Speed_hard, Speed_elite, FloorToIntPositions,
                StartOnAwake, PositionOnStart, MoveAllTogeder, StartFillingByRight, UseFixedLenghtForAll,
                FixedLenght, CanRandomizeLength, LengthRandomizationPercentage, CanPool, CheckY,
                GoBackOnSidetHit, ShowBeforeEdge, MoveBackToSide, RandomizeRespawnTime, MinTimeToRespawn,
                MaxTimeToRespawn, RandomizePooling, RandomizeXPosition, RandomizeYPosition,
                RandomizePoolingChance, DelayedEnd, DelayedEndCheckForeground, EndWhenLastSpawnedPieceLooped,
                EndAfterPieceCrossScreen, DisableOnEnd, _isPaused, m_stageReferences),
         METHODS(Interact, CutsceneEnded, EndMovingOut, SetRunningToMovingObstacles))

static Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
static float Magnitude(Vector3 v) { return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z); }

void ScenarioLoop::CheckContent(Reading& reading) const {
    // LineUp, HasPassed and ShowAndHide dereference both without a check.
    if (!Left || !Right) reading.Mistake("a loop needs Left and Right");
}

// Reads the pools, not the rows, so it also answers before Setup. A copy made by MakeRow is in its
// pool too.
std::vector<SceneObject*> ScenarioLoop::Pieces() const {
    std::vector<SceneObject*> all;
    for (const auto* pool : {&ForegroundPool, &BackgroundPool})
        for (const Ref<SceneObject>& piece : *pool)
            if (piece) all.push_back(piece.Get());
    return all;
}

// On the axes that move.
bool ScenarioLoop::Below(Vector3 a, Vector3 b) const {
    // One moving axis is enough; y and z count only with CheckY.
    const Vector3& moves = DisplaceDirection;
    return (moves.x != 0 && a.x < b.x) ||
           (CheckY && ((moves.y != 0 && a.y < b.y) || (moves.z != 0 && a.z < b.z)));
}

// ---- Laying the rows

void ScenarioLoop::Created() {
    if (UseDifficultySettings) Speed = AtThisDifficulty(Speed_easy, Speed_normal, Speed_hard, Speed_elite);
    if (!m_stageReferences) m_stageReferences = World::FindFirst<StageReferences>();
    // Swap exchanges places, which would leave gaps or overlaps between pieces of different
    // lengths.
    if (!UseFixedLenghtForAll || CanRandomizeLength) RandomizePooling = false;
    // Kept before Setup brings the direction to length 1. Without ClampDisplace, (2, 0, 0) at
    // Speed 10 moves pieces by 20 per unit of time, while the rows are laid along (1, 0, 0).
    nonClampedDisplaceDirection = DisplaceDirection;
    if (StartOnAwake) Setup();
}

void ScenarioLoop::Setup() {
    const float size = Magnitude(DisplaceDirection);
    // A direction close to zero becomes zero, and HasPassed is then false for every piece.
    DisplaceDirection = DisplaceDirection * (size > 1e-5f ? 1 / size : 0);
    if (ClampDisplace) nonClampedDisplaceDirection = DisplaceDirection;
    // Blanks out the moving axis whatever its sign: (1, 0, 0) and (-1, 0, 0) both give (0, 1, 1).
    // LineUp and Replace keep the other coordinates with it.
    InvertedDisplaceDirection = Vector3{1, 1, 1} + DisplaceDirection * (Sense() > 0 ? -1.f : 1.f);
    // Cleared before the rows are laid, because DrawWait draws nothing while the loop runs out.
    m_wantToEnd = m_isEnding = false;
    m_lastSpawnedObject = nullptr;

    foreground_ = MakeRow(ForegroundPool);
    background_ = MakeRow(BackgroundPool);
    for (Row* row : {&background_, &foreground_}) {
        DrawWait(*row);
        if (PositionOnStart && !MoveAllTogeder) LineUp(*row);
    }
    OnPoolObject();
    m_started = true;
}

ScenarioLoop::Row ScenarioLoop::MakeRow(std::vector<Ref<SceneObject>>& pool) {
    // Empty entries have to go first, since the loop below dereferences each piece.
    std::erase(pool, Ref<SceneObject>());
    Row row;
    for (const Ref<SceneObject>& piece : pool)
        row.pieces.push_back({piece, piece->Get<MovingObstacles>(), Measure(*piece)});
    // A lone piece has nothing to follow it, so it gets a copy one length along. The copy joins
    // the pool, so another Setup finds two pieces and makes no third.
    if (SceneObject* copy = pool.size() == 1 ? World::Copy(*pool.front()) : nullptr) {
        copy->SetPosition(copy->Position() + Scale(row.pieces.front().length, DisplaceDirection));
        pool.push_back(copy);
        row.pieces.push_back({copy, nullptr, Measure(*copy)});
    }
    return row;
}

Vector3 ScenarioLoop::Measure(SceneObject& piece) const {
    const Vector3 one{1, 1, 1};
    const Vector3 length = UseFixedLenghtForAll ? one * FixedLenght : Vector3(PieceSize(piece));
    if (!CanRandomizeLength) return length;
    // With a percentage of 0.5 and a draw of 0.25, a fixed length of 100 becomes 75. A measured
    // length first loses 1 on each axis, so 101 becomes 75 too.
    return (UseFixedLenghtForAll ? length : length - one) * (LengthRandomizationPercentage + Random::Value());
}

void ScenarioLoop::LineUp(Row& row) {
    // The direction's sign enters twice, through Scale and Sense, and cancels: a marker at 300
    // gives 300 for (1, 0, 0) and for (-1, 0, 0). The lengths added below keep the sign, so the
    // row extends in its direction.
    Vector3 next = Scale((StartFillingByRight ? Right : Left)->Position(), DisplaceDirection) * Sense();
    for (const Piece& piece : row.pieces) {
        piece.object->SetPosition(Scale(piece.object->Position(), InvertedDisplaceDirection) + next);
        next += Scale(piece.length, DisplaceDirection);
    }
}

void ScenarioLoop::DrawWait(Row& row) {
    if (RandomizeRespawnTime && !IsRunningOut()) row.wait = Random::Range(MinTimeToRespawn, MaxTimeToRespawn);
}

// ---- Start and end

void ScenarioLoop::Interact() {
    if (m_ended) {
        // The rows stay as they are; only the state of the ending is cleared.
        m_ended = m_isEnding = m_wantToEnd = _isPaused = false;
        m_lastSpawnedObject = nullptr;
    } else {
        Setup();
    }
    SetRunningToMovingObstacles(true);
}

void ScenarioLoop::CutsceneEnded() {
    if (m_wantToEnd || m_ended) return;
    // Before Setup nothing moves that could run out, so the end comes at once there too.
    if (!DelayedEnd || !m_started) return EndMovingOut();
    m_wantToEnd = true;
    if (EndWhenLastSpawnedPieceLooped) ChooseLast();
}

// Picks the piece whose pivot is nearest to the middle in x. Without a view or pieces, the earlier
// choice stays.
void ScenarioLoop::ChooseLast() {
    const StageReferences* view = StageReferences::Main();
    const std::vector<Piece>& pieces = WatchedRow().pieces;
    if (!view || pieces.empty()) return;
    m_lastSpawnedObject =
        std::ranges::min_element(pieces, {}, [&](const Piece& piece) {
            return std::abs(piece.object->Position().x - view->anchor_middleCenter->Position().x);
        })->object;
}

void ScenarioLoop::EndMovingOut() {
    // From here AfterFrame returns early, so the pieces stay where they are.
    m_ended = true;
    SetRunningToMovingObstacles(false);
}

void ScenarioLoop::SetRunningToMovingObstacles(bool isRunning) {
    for (Row* row : {&background_, &foreground_})
        for (const Piece& piece : row->pieces) {
            if (!piece.obstacle) continue;
            piece.obstacle->IsRunning = isRunning;
            if (isRunning) piece.obstacle->BeginPass();
        }
}

// ---- Moving

void ScenarioLoop::AfterFrame() {
    if (StageController::IsWorldStill() || m_ended || !m_started || _isPaused) return;
    Step(foreground_);
    Step(background_);
    // Sight depends on place, so this waits until swaps and replacements are done.
    ShowAndHide(foreground_);
    ShowAndHide(background_);
}

// All move before any changes its place, so that none gains or loses a step on its neighbours.
void ScenarioLoop::Step(Row& row) {
    std::erase_if(row.pieces, [](const Piece& piece) { return !piece.object; });
    if (RandomizeRespawnTime) row.wait -= Clock::Delta();
    for (Piece& piece : row.pieces) Move(row, piece);

    // Asked anew for each piece, because Replace draws a new wait that can hold back the next one
    // in the same pass.
    auto isDue = [&](const Piece& piece) {
        return HasPassed(piece, piece.object->Position()) && !MustWait(row);
    };
    bool hasSwapped = false;
    for (Piece& piece : row.pieces) {
        if (!isDue(piece)) continue;
        // At most one swap for a row in each frame. The other piece may now stand past the marker
        // and be due itself; where only the other axis was exchanged, this piece is still due, so
        // both are tested again.
        if (Piece* other = hasSwapped ? nullptr : Swap(row, piece)) {
            hasSwapped = true;
            if (isDue(*other)) Replace(row, *other);
        }
        if (isDue(piece)) Replace(row, piece);
    }
}

void ScenarioLoop::Move(Row& row, Piece& piece) {
    Vector3 place = piece.object->Position() - nonClampedDisplaceDirection * (Speed * Clock::Delta());
    if (m_wantToEnd && EndAfterPieceCrossScreen) CheckCrossing(piece, place);
    // While the wait lasts, a piece stops short of its marker. Afterwards its next step takes it
    // past, and Step replaces it.
    if (HasPassed(piece, place) && MustWait(row)) return;
    if (FloorToIntPositions) place = {std::floor(place.x), std::floor(place.y), std::floor(place.z)};
    piece.object->SetPosition(place);
}

void ScenarioLoop::CheckCrossing(const Piece& piece, Vector3 place) {
    if (!m_stageReferences) {
        // Without a view to test against, the run-out begins at once. The flag is set right after,
        // so the warning isn't repeated for the next piece.
        if (!m_isEnding) Log::Warning("[ScenarioLoop] StageReferences null!");
        m_isEnding = true;
    } else if (StartFillingByRight
                   ? place.x + piece.length.x < m_stageReferences->anchor_lowerLeft->Position().x
                   : place.x > m_stageReferences->anchor_upperRight->Position().x) {
        m_isEnding = true;
        // The latest piece to cross becomes the last one, and the ride ends when Replace sends it
        // round.
        m_lastSpawnedObject = piece.object;
    }
}

bool ScenarioLoop::HasPassed(const Piece& piece, Vector3 place) const {
    if (!CanPool || m_ended || Sense() == 0) return false;
    const bool leavesLeft = Sense() > 0;
    Vector3 corner = (leavesLeft ? Left : Right)->Position();
    // The marker is moved back by a length where the piece's far edge counts instead of its pivot.
    // Leaving left past 0 with length 50, a piece has passed at -51, or with GoBackOnSidetHit at
    // -1.
    if (leavesLeft != GoBackOnSidetHit) corner = corner - piece.length;
    // Scaling turns both signs for a negative direction, so one comparison serves both ways: 301
    // against a Right at 300 becomes -301 below -300.
    return Below(Scale(place, DisplaceDirection), Scale(corner, DisplaceDirection));
}

// With one that is still hidden, if there is a choice.
ScenarioLoop::Piece* ScenarioLoop::Swap(Row& row, Piece& piece) {
    if (!RandomizePooling || IsRunningOut()) return nullptr;
    m_canScramble.clear();
    for (Piece& other : row.pieces)
        if (&other != &piece && !other.object->IsActiveSelf()) m_canScramble.push_back(&other);
    // A lone hidden piece is no choice, so two are needed.
    if (Random::Value() > RandomizePoolingChance || m_canScramble.size() < 2) return nullptr;

    Piece& other = *Random::OneOf(m_canScramble);
    Vector3 mine = piece.object->Position(), its = other.object->Position();
    // Equal settings exchange the whole place, z included; otherwise just one coordinate changes
    // hands.
    if (RandomizeXPosition == RandomizeYPosition)
        std::swap(mine, its);
    else if (RandomizeXPosition)
        std::swap(mine.x, its.x);
    else
        std::swap(mine.y, its.y);
    piece.object->SetPosition(mine);
    other.object->SetPosition(its);
    return &other;
}

void ScenarioLoop::Replace(Row& row, Piece& piece) {
    Vector3 place = piece.object->Position();
    if (MoveBackToSide) {
        // The -1 cancels the sign that Scale brings in for a negative direction: a Left at -50
        // stays -50.
        const Vector3 entry = Sense() > 0 ? Right->Position() : Left->Position() * -1;
        place = Scale(place, InvertedDisplaceDirection) + Scale(entry, DisplaceDirection);
    } else {
        // Moves on by the length of the whole row, which keeps any overshoot. Of three pieces of
        // 100 at -103, -3 and 97, the first goes to 197, just where the third ends.
        for (const Piece& each : row.pieces)
            place += DisplaceDirection * Magnitude(Scale(each.length, DisplaceDirection));
    }
    piece.object->SetPosition(place);
    if (piece.obstacle && piece.obstacle->IsRunning) piece.obstacle->BeginPass();

    DrawWait(row);
    // The chosen piece going round ends a ride that runs out. As long as none is chosen, the first
    // to go round is noted.
    if (m_isEnding && piece.object == m_lastSpawnedObject)
        EndMovingOut();
    else if (!m_lastSpawnedObject)
        m_lastSpawnedObject = piece.object;
    OnPoolObject();
}

// ---- Showing

void ScenarioLoop::ShowAndHide(Row& row) {
    const bool endsBySight = m_wantToEnd && !EndAfterPieceCrossScreen && &row == &WatchedRow();
    for (Piece& piece : row.pieces) {
        SceneObject& object = *piece.object;
        const bool wasShown = object.IsActiveSelf();
        // Taken from the first piece for the whole row. With Right at 300, a length of 50 and
        // direction (1, 0, 0), a piece is hidden until its pivot is down to 250, or to 300 with
        // ShowBeforeEdge.
        const Vector3 offset = ShowBeforeEdge ? Vector3{} : row.pieces.front().length;
        const Vector3 edge = Scale(object.Position() + offset, DisplaceDirection);

        if (!StartFillingByRight && Below(Right->Position(), edge)) {
            if (m_isEnding && m_lastSpawnedObject == &object) EndMovingOut();
            // During the run-out pieces beyond the edge are left as they are, so no new one comes
            // into view.
            if (m_isEnding) continue;
            object.SetActive(false);
            if (DisplaceDirection.x >= 0) continue;
        } else if (piece.obstacle && !piece.obstacle->IsRunning) {
            // An obstacle that doesn't run stays shown or hidden as it is.
            continue;
        } else if (m_isEnding) {
            RunOut(piece, edge);
            continue;
        } else if (!wasShown) {
            object.SetActive(true);
            if (piece.obstacle) piece.obstacle->BeginPass();
            if (!m_lastSpawnedObject) m_lastSpawnedObject = &object;
        }

        // Without EndWhenLastSpawnedPieceLooped, a piece that was hidden before this pass ends the
        // ride. With it, one that was already shown starts the run-out, which the pieces after it
        // meet in this same pass.
        if (!endsBySight || wasShown != EndWhenLastSpawnedPieceLooped) continue;
        if (EndWhenLastSpawnedPieceLooped)
            m_isEnding = true;
        else
            EndMovingOut();
    }
}

void ScenarioLoop::RunOut(Piece& piece, Vector3 edge) {
    if (piece.object == m_lastSpawnedObject) {
        // Filled from the left, the ride ends in ShowAndHide or Replace instead.
        if (StartFillingByRight && Below(edge, Left->Position())) EndMovingOut();
    } else if (DisableOnEnd && m_lastSpawnedObject) {
        const float ahead = piece.object->Position().x - m_lastSpawnedObject->Position().x;
        // Hides what would follow the last piece. Filled from the right with the last at 100, a
        // piece at 300 goes; filled from the left, one at -100 does.
        if (StartFillingByRight ? ahead > 0 : ahead < 0) piece.object->SetActive(false);
    }
}
