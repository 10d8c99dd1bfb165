#include "save/SavePlace.h"

#include "engine/log/Log.h"

SavePlace::SavePlace(const std::string& wanted) : path_(wanted) {
    if (wanted.empty()) return;
    lock_.emplace(FileLock::Try(path_));
    for (int number = 2; !lock_->IsHeld(); ++number) {
        path_ = wanted + "." + std::to_string(number);
        lock_.emplace(FileLock::Try(path_));
    }
    if (path_ != wanted)
        Log::Warning("Another game is using " + wanted + ", so this one keeps its own save in " + path_);
}
