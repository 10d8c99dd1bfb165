// Looks after a game that several machines play.
#pragma once

#include "engine/object/Component.h"
#include "stage/session/GameState.h"

class IPlatformInput;

class NetworkEventManager : public Component {
public:
    static Ref<NetworkEventManager> instance;

    bool IsFriendlyFireOn() const;  // whoever made the room decides
    void OnInputTimeout(IPlatformInput& aUser);

    // Nobody goes on until all players of the room have come as far; after three minutes one goes on anyhow.
    void StartSyncState();
    bool IsSyncDone() const;
    void ResetSyncGameplay() { waitsSince_ = -1; }

    void SetCurrentLevel(Level level);  // the room's master tells all what is played, and what comes next

    void Created() override { instance = this; }
    DESCRIBED

private:
    int barrier_ = 0;  // how many there were
    double waitsSince_ = -1;
};
