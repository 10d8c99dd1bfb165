// A file that is on the disk whole or not at all: no crash, full disk or pulled plug leaves half of it.
#pragma once

#include <string>

#include "save/SaveData.h"

class SaveFile {
public:
    // Without a path, what is written lasts as long as the program.
    explicit SaveFile(std::string path) : path_(std::move(path)) {}

    SaveData::Result TrySaveFile(const Bytes& aData);
    SaveData::Result TryLoadFile(Bytes& aData) const;  // NotMounted when there is none
    bool SetAside();                                   // keeps it under a name that nothing writes to

private:
    std::string path_;
    Bytes kept_;
};
