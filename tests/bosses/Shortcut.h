// Lets a stage begin shortly before its boss, whenever it is loaded from now on.
#pragma once

#include <string>
#include <vector>

struct Shortcut {
    std::string stage;
    float playersAt, cameraAt;
    std::vector<std::string> switchedOff = {};  // what would start on the way there
    std::vector<std::string> leftOut = {};      // what does harm even before that
    std::string firstEvent = {};

    void Take() const;
};
