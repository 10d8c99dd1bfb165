// The scene "LoadingAsync": reads the next scene's files and enters it. Whoever leaves a scene says which
// one.
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/sprite/TextMesh.h"

class TempLoadAsync : public Component {
public:
    static const std::string& LevelName() { return levelName_; }
    static void SetLevelName(const std::string& name);

    // Content.
    Ref<TextMesh> animatedLoadingTxt;
    Ref<SceneObject> bonusEX1Icon, bonusEX2Icon;

    void Created() override;
    void Started() override;
    DESCRIBED

private:
    Routine LoadAsync();

    static inline std::string levelName_ = "TitleScreen";
};
