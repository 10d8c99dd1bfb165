#include "core/object/SceneCalls.h"

#include "engine/object/Read.h"
#include "engine/object/Scenes.h"

DESCRIBE(CallScene, Component, FIELDS(sceneToCall, time), METHODS(CallTheScene))
DESCRIBE(EnableOnLanguage, Component, FIELDS(language), METHODS())

void CallScene::Started() {
    CallLater(time, [this] { CallTheScene(); });
}
void CallScene::CallTheScene() { Scenes::Load(sceneToCall); }

void EnableOnLanguage::Started() { Host().SetActive(language == LocalizationTool::CurrentLanguage()); }
