// Small behaviours that scenes use to move on, to choose what they show, and to mark objects.
#pragma once

#include "core/object/Singleton.h"
#include "engine/object/SceneLink.h"
#include "engine/sound/SoundSource.h"
#include "localization/Language.h"

// Loads another scene after a while.
class CallScene : public Component {
public:
    SceneLink sceneToCall;
    float time = 0;

    void Started() override;
    void CallTheScene();
    DESCRIBED
};

// Its object is there in one language only.
class EnableOnLanguage : public Component {
public:
    Language language = Language::English;

    void Started() override;
    DESCRIBED
};

// Marks what is in a scene only while it is being made: it goes at once.
class DontDestroyObject : public Component {
public:
    void Created() override { World::Destroy(Host()); }
    DESCRIBED
};

// Marks that do nothing themselves.
class GamePauser : public PersistentSingleton<GamePauser> {
public:
    DESCRIBED
};

class GlobalTransform : public Component {
public:
    DESCRIBED
};

class PAXLevelTransition : public Component {
public:
    void LevelChange() {}  // for a clip's event to call
    DESCRIBED
};

class AudioVolumeGlobalSettingUpdate : public Component {
public:
    Ref<SoundSource> _audiosource;
    DESCRIBED
};

void RegisterSceneCalls();
