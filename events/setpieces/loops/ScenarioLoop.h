// A ride: rows of pieces pass a camera that stands, and a piece that has left goes to the end of its row.
// "Interact" starts it, "CutsceneEnded" asks it to end.
//
// Pieces have their pivot at the lower left. Both markers lie a piece's length outside the picture; where the
// pieces move up or down, `Left` is the lower one.
#pragma once

#include "engine/object/Event.h"
#include "events/setpieces/MovingObstacleWarning.h"

class StageReferences;

class ScenarioLoop : public Component, public LoopOfPieces {
public:
    static constexpr int ORDER = 940;  // when the pieces have their pictures and the camera has moved

    Event<> OnPoolObject;  // the rows are laid, or a piece has gone to the end of one

    // Content: the rows and their pace.
    std::vector<Ref<SceneObject>> BackgroundPool, ForegroundPool;
    Ref<SceneObject> Left, Right;
    Vector3 DisplaceDirection;  // in which a row extends; its pieces move against it
    bool ClampDisplace = true;  // the direction's length doesn't count
    float Speed = 0;
    bool UseDifficultySettings = false;  // one of these takes its place
    float Speed_easy = 0, Speed_normal = 0, Speed_hard = 0, Speed_elite = 0;
    bool FloorToIntPositions = false;

    // How the rows are laid.
    bool StartOnAwake = true;
    bool PositionOnStart = true, MoveAllTogeder = false;  // the second leaves the pieces where they stand
    bool StartFillingByRight = false;
    bool UseFixedLenghtForAll = false;
    float FixedLenght = 0;
    bool CanRandomizeLength = false;
    float LengthRandomizationPercentage = 0.5f;  // the least share of its length; at most 1 more

    // When a piece has left.
    bool CanPool = true;
    bool CheckY = true;             // not only x counts
    bool GoBackOnSidetHit = false;  // it has left when it touches the marker
    bool ShowBeforeEdge = false;    // it is shown as soon as its pivot is past `Right`
    bool MoveBackToSide = false;    // it goes to the entry marker, not behind the row
    bool RandomizeRespawnTime = false;
    float MinTimeToRespawn = 0, MaxTimeToRespawn = 1;
    bool RandomizePooling = false;  // it may change places with a hidden one; only with fixed lengths
    bool RandomizeXPosition = true, RandomizeYPosition = false;
    float RandomizePoolingChance = 20;  // 1 is always

    // How it ends. Without a delay it stops at once; with nothing else set, when the next piece is shown.
    bool DelayedEnd = false;
    bool DelayedEndCheckForeground = false;
    bool EndWhenLastSpawnedPieceLooped = false;  // when the piece in the middle of the picture has left
    bool EndAfterPieceCrossScreen = false;
    bool DisableOnEnd = true;  // while it runs out, the pieces beyond the last one are hidden
    bool _isPaused = false;
    Ref<StageReferences> m_stageReferences;  // none: the stage's

    void Interact();
    void CutsceneEnded();
    void EndMovingOut();
    void SetRunningToMovingObstacles(bool isRunning);

    bool HasStarted() const override { return m_started; }
    Vector3 WherePiecesComeFrom() const override { return DisplaceDirection; }
    std::vector<SceneObject*> Pieces() const override;

    void Created() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct Piece {
        Ref<SceneObject> object;
        Ref<MovingObstacles> obstacle;
        Vector3 length;
    };
    struct Row {
        std::vector<Piece> pieces;
        float wait = 0;  // until the next one may go to its end
    };

    void Setup();
    Row MakeRow(std::vector<Ref<SceneObject>>& pool);
    Vector3 Measure(SceneObject& piece) const;
    void LineUp(Row& row);
    void DrawWait(Row& row);

    void Step(Row& row);
    void Move(Row& row, Piece& piece);
    void CheckCrossing(const Piece& piece, Vector3 place);
    bool HasPassed(const Piece& piece, Vector3 place) const;
    bool MustWait(const Row& row) const { return RandomizeRespawnTime && !IsRunningOut() && row.wait > 0; }
    Piece* Swap(Row& row, Piece& piece);
    void Replace(Row& row, Piece& piece);

    void ShowAndHide(Row& row);
    void RunOut(Piece& piece, Vector3 edge);
    void ChooseLast();

    bool Below(Vector3 a, Vector3 b) const;
    float Sense() const { return DisplaceDirection.x + DisplaceDirection.y + DisplaceDirection.z; }
    bool IsRunningOut() const { return m_isEnding || m_wantToEnd; }
    Row& WatchedRow() { return DelayedEndCheckForeground ? foreground_ : background_; }

    Row background_, foreground_;
    Vector3 nonClampedDisplaceDirection;
    Vector3 InvertedDisplaceDirection;     // 1 on the axes that don't move
    Ref<SceneObject> m_lastSpawnedObject;  // closes the loop
    std::vector<Piece*> m_canScramble;
    bool m_started = false, m_wantToEnd = false, m_isEnding = false;
};
