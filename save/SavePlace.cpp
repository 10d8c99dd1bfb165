#include "save/SavePlace.h"

#include <sys/stat.h>
#include <unistd.h>

#include "engine/log/Log.h"

static bool IsAnothersFile(const std::string& path) {
    struct stat about;
    return stat(path.c_str(), &about) == 0 && about.st_uid != geteuid();
}

SavePlace::SavePlace(const std::string& wanted) : path_(wanted) {
    if (wanted.empty()) return;
    lock_.emplace(FileLock::Try(path_));
    for (int number = 2; !lock_->IsHeld() || IsAnothersFile(path_); ++number) {
        path_ = wanted + "." + std::to_string(number);
        lock_.emplace(FileLock::Try(path_));
    }
    if (path_ == wanted) return;
    const std::string whose =
        IsAnothersFile(wanted) ? "Another user's game is in " : "Another game is using ";
    Log::Warning(whose + wanted + ", so this one keeps its own save in " + path_);
}
