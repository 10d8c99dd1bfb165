// The scene "Loading": waits a moment, then the next scene begins. Whoever leaves a scene says which one.
#pragma once

#include <string>

#include "engine/object/Component.h"

class LoadingLevel : public Component {
public:
    static inline std::string nextLevel;        // none: the title
    static inline int waitToLoadNextLevel = 0;  // seconds

    static void Load(const std::string& scene);   // by way of this one
    static void EndIn(const std::string& scene);  // likewise, whoever asks for another scene meanwhile

    void Created() override;
    void Started() override { StartRoutine(LoadNextLevel()); }
    DESCRIBED

private:
    Routine LoadNextLevel();
};
