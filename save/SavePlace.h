// Each running game has a save to itself: who finds the wanted one in use keeps another beside it.
#pragma once

#include <optional>

#include "engine/service/KeptFile.h"

class SavePlace {
public:
    explicit SavePlace(const std::string& wanted);  // empty: none on the disk
    const std::string& Path() const { return path_; }

private:
    std::string path_;
    std::optional<FileLock> lock_;
};
