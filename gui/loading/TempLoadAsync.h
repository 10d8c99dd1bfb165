// The scene "LoadingAsync": reads the next scene's files and enters it. Whoever leaves a scene says which
// one; a name that is no scene's leads to the title.
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "stage/session/SceneNames.h"

class TempLoadAsync : public Component {
public:
    static const std::string& LevelName() { return levelName_; }
    static void SetLevelName(const std::string& name);
    static void Load(const std::string& scene);  // by way of this one

    // Content.
    Ref<SceneObject> bonusEX1Icon, bonusEX2Icon;

    void Created() override;
    void Started() override;
    DESCRIBED

private:
    Routine LoadAsync();

    static inline std::string levelName_ = SceneName::TitleScreen;
};
