// A file that is on the disk whole or not at all: no crash, full disk or pulled plug leaves half of it. What
// root writes belongs to the owner of the file, or of its folder.
#pragma once

#include <string>

#include "engine/service/Bytes.h"

class KeptFile {
public:
    explicit KeptFile(std::string path) : path_(std::move(path)) {}

    // They throw a system_error when the system refuses.
    Bytes Read() const;
    void Write(std::span<const uint8_t> content) const;

    bool SetAside() const;  // keeps it under a name that nothing writes to

    // And all folders above it. False when it can't be made.
    static bool MakeFolder(const std::string& path);

private:
    std::string path_;
};

// One program at a time holds the lock of a file, until it lets go or ends, however that happens.
class FileLock {
public:
    static FileLock WaitFor(const std::string& file) { return {file, /*waits=*/true}; }
    static FileLock Try(const std::string& file) { return {file, /*waits=*/false}; }
    FileLock(FileLock&& other) noexcept;
    ~FileLock();

    bool IsHeld() const { return isHeld_; }  // also where nothing can be locked

private:
    FileLock(const std::string& file, bool waits);

    int lock_;
    bool isHeld_;
};
