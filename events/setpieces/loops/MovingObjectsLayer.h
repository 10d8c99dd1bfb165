// One row of a MovingObjectsController, at its own pace. Pieces have their pivot at the lower left.
#pragma once

#include "engine/object/Component.h"

class MovingObjectsController;

// On each piece; the layer adds it.
class MovingObject : public Component {
public:
    Vector2 ObjectLength;
    Vector3 StartingPosition;  // from the start limit
    DESCRIBED
};

class MovingObjectsLayer {
public:
    struct Ending {  // what a layer waits for before it stops
        bool whenPieceSpawn = false, whenPiecePool = false, whenPieceCrossScreen = false;
    };

    // Content.
    std::vector<Ref<SceneObject>> ObjectsInLayer;  // one that is named again is copied
    float LayerSpeed = 0;
    bool UseFixedLength = false;
    float FixedLength = 0;
    bool FloorToIntPositions = false;     // each step is rounded down
    bool MoveAllObjectsTogether = false;  // the row comes again as a whole when its last piece has left

    void Initialize(const MovingObjectsController& controller);
    void Reset();
    void Move(float deltaTime);
    void End(Ending ending) { ending_ = ending; }
    void Destroy();

    const std::vector<Ref<MovingObject>>& LayerObjects() const { return m_layerObjects; }
    bool Ended() const { return m_ended; }

private:
    void Add(SceneObject* object);
    bool Fill();
    void LineUp();

    bool HasCrossedScreen(const MovingObject& piece) const;
    bool HasLeft(const MovingObject& piece) const;
    float Headway(size_t piece) const;
    int FirstWhoLeft() const;
    bool IsTooShort() const;
    void Pool(size_t piece);
    bool Respawn();
    void MoveAsOne();

    const MovingObjectsController* controller_ = nullptr;
    std::vector<Ref<MovingObject>> m_layerObjects;
    std::vector<bool> m_isObjectPooled;
    Vector2 span_, covered_;
    int m_nextObjectToSpawn = -1;
    size_t m_lastRespawnedObject = 0;  // the end of the row
    Ending ending_;
    bool m_ended = false;
};
DESCRIBED_RECORD(MovingObjectsLayer)
