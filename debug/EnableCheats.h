// Starts a stage in its middle, for developers: the camera and the players where they are wanted, the first
// waves skipped, another event in place of the first one.
#pragma once

#include "engine/object/Component.h"

class EnableCheats : public Component {
public:
    static bool OverrideFirstEvent;  // the stage was started this way

    bool m_overrideFirstEvent = false;
    Ref<SceneObject> EventObject;   // in place of the stage's first event
    int StartCutsceneAtAction = 0;  // its step to begin with
    Vector3 CameraPosition;
    int OverrideCameraLeftLimits = 0, OverrideCameraRightLimits = 0;  // 0: as they are
    Ref<SceneObject> PlayerOneSpawnPosition, PlayerTwoSpawnPosition;
    bool StartWithDisabledPlayers = false;
    std::vector<Ref<SceneObject>> DeactivateOnStart, ActivateOnStart;
    int _IgnoreWavesUntilThisID = -1;

    void Created() override;
    void Started() override;
    void Frame() override;
    void Destroyed() override;
    DESCRIBED

private:
    void PlaceCamera();
    void PlacePlayers();
    Routine FollowPlayersAgain();

    bool gameStarted = false;
};
