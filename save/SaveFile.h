// A player's save on the disk.
#pragma once

#include "engine/service/KeptFile.h"
#include "save/SaveData.h"

class SaveFile {
public:
    // Without a path, what is written lasts as long as the program.
    explicit SaveFile(std::string path) : isOnDisk_(!path.empty()), file_(std::move(path)) {}

    SaveData::Result TrySaveFile(const Bytes& aData);
    SaveData::Result TryLoadFile(Bytes& aData) const;  // NotMounted when there is none
    bool SetAside() const { return file_.SetAside(); }

private:
    bool isOnDisk_;
    KeptFile file_;
    Bytes kept_;
};
