// The scene "Tutorial".
#pragma once

#include <string>

class TutorialController {
public:
    static inline std::string NextScene = "TitleScreen";  // where it leads when it ends
};
