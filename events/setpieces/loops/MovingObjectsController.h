// Layers of scenery that pass between two limits, each at its own pace and filled up with copies of its first
// piece. "Interact" starts them, "CutsceneEnded" asks them to end; then they never move again.
#pragma once

#include "events/cutscene/SceneryRun.h"
#include "events/setpieces/loops/MovingObjectsLayer.h"

class MovingObjectsController : public Component, public SceneryRun {
public:
    static constexpr int ORDER = 940;  // when the pieces have their pictures

    // Content.
    bool m_startOnAwake = false;
    Vector2 m_moveDirection{1, 0};
    std::vector<MovingObjectsLayer> m_objectsToMove;
    Ref<SceneObject> m_startLimit, m_endLimit;  // the left or lower one, and the other; a piece out of sight
    bool m_repositionOnStart = false;           // the rows are laid from the start limit on
    bool m_fillLength = true;
    bool m_compareX = true, m_compareY = false;  // on which axes a piece can leave
    bool m_delayedEnd = false;                   // until one of these:
    bool m_endWhenPieceSpawn = false, m_endWhenPieceIsPooled = false,
         m_endWhenLastSpawnedPieceCrossScreen = false;

    void Initialize();
    void Interact();
    void CutsceneEnded();
    void Pause(bool p_paused) { m_paused = p_paused; }
    void SetSpeed(float p_speed, int p_layer);  // a layer below 0: all
    float GetLayerSpeed(int p_layer) const;
    void ForceMove();  // a whole second's way, also in a pause
    SceneObject* GetCopy(const SceneObject& source) const;

    void Created() override;
    void Frame() override;
    void Destroyed() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    bool m_paused = false, m_initialized = false, m_wantToEnd = false;
};
