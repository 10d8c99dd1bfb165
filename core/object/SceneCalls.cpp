/*
 * Registers the small scene behaviours through one call and holds the start code of two of them:
 * one waits and then loads its scene, the other settles whether its object is shown.
 */
#include "core/object/SceneCalls.h"

#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "localization/LocalizationTool.h"

DESCRIBE(CallScene, Component, FIELDS(sceneToCall, time), METHODS(CallTheScene))
DESCRIBE(EnableOnLanguage, Component, FIELDS(language), METHODS())
DESCRIBE(DontDestroyObject, Component, FIELDS(), METHODS())
DESCRIBE(GamePauser, Component, FIELDS(), METHODS())
DESCRIBE(GlobalTransform, Component, FIELDS(), METHODS())
DESCRIBE(PAXLevelTransition, Component, FIELDS(), METHODS(LevelChange))
DESCRIBE(AudioVolumeGlobalSettingUpdate, Component, FIELDS(_audiosource), METHODS())

void RegisterSceneCalls() {
    RegisterTypes<CallScene, EnableOnLanguage, DontDestroyObject, GamePauser, GlobalTransform,
                  PAXLevelTransition, AudioVolumeGlobalSettingUpdate>();
}

void CallScene::Started() {
    CallLater(time, [this] { CallTheScene(); });
}
void CallScene::CallTheScene() { Scenes::Load(sceneToCall); }

// The language is compared at the start alone, so a change made later doesn't switch the object
// from here.
void EnableOnLanguage::Started() { Host().SetActive(language == LocalizationTool::CurrentLanguage()); }
