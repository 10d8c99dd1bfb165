// What the game is asked to do when it is started.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/loop/Headless.h"
#include "localization/Language.h"

struct CommandLine {
    struct Mistake : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    bool help = false, headless = false, phone = false, window = false, console = false;
    int lines = 0;  // of the picture; 0: as suits the window
    std::optional<Language> language;
    std::string saveFile, server;
    HeadlessRun run;  // its scene and seed are also those of a run in a window

    // Files get their whole paths, since the game moves to its own folder.
    static CommandLine Read(const std::vector<std::string>& words);
    static std::string Help();
};
