#include "save/SaveFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>

#include "engine/log/Log.h"

using Result = SaveData::Result;

namespace {
// Throws a system_error whenever the system refuses.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags)
        : path_(path), file_(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {
        Check(file_);
    }
    ~OpenFile() {
        if (file_ >= 0) ::close(file_);
    }
    OpenFile(const OpenFile&) = delete;

    void Write(const Bytes& bytes) {
        for (size_t done = 0; done < bytes.size();)
            done += Check(::write(file_, bytes.data() + done, bytes.size() - done));
    }
    size_t Read(uint8_t* bytes, size_t most) { return Check(::read(file_, bytes, most)); }
    void Lock() { ::flock(file_, LOCK_EX); }  // until it is closed; a disk that has no locks goes without
    void Flush() { Check(::fsync(file_)); }
    void Close() { Check(::close(std::exchange(file_, -1))); }

private:
    size_t Check(ssize_t result) const {
        if (result < 0) throw std::system_error(errno, std::generic_category(), path_);
        return size_t(result);
    }
    std::string path_;
    int file_;
};
}  // namespace

static Result Report(const std::system_error& error) {
    Log::Error(std::string(error.what()) + " " + error.code().message() + " ");
    return Result::GenericError;
}

Result SaveFile::TrySaveFile(const Bytes& aData) {
    if (path_.empty()) {
        kept_ = aData;
        return Result::Success;
    }
    std::string fresh = path_ + ".new";
    try {
        const std::filesystem::path parent = std::filesystem::path(path_).parent_path();
        OpenFile folder(parent.empty() ? "." : parent.string(), O_RDONLY);
        folder.Lock();  // two games that play each other on one machine save in the same moment
        OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        file.Write(aData);
        file.Flush();
        file.Close();
        std::filesystem::rename(fresh, path_);
        folder.Flush();  // the new name, too, must last
        return Result::Success;
    } catch (const std::system_error& error) {
        std::error_code ignored;
        std::filesystem::remove(fresh, ignored);
        return Report(error);
    }
}

Result SaveFile::TryLoadFile(Bytes& aData) const {
    constexpr size_t CHUNK = 4096, LONGEST = 1 << 20;  // no save is nearly as long
    aData = kept_;
    if (path_.empty()) return kept_.empty() ? Result::NotMounted : Result::Success;
    try {
        OpenFile file(path_, O_RDONLY);
        for (size_t read = CHUNK; read > 0 && aData.size() < LONGEST;) {
            aData.resize(aData.size() + CHUNK);
            read = file.Read(aData.data() + aData.size() - CHUNK, CHUNK);
            aData.resize(aData.size() - CHUNK + read);
        }
        return Result::Success;
    } catch (const std::system_error& error) {
        aData.clear();
        return error.code() == std::errc::no_such_file_or_directory ? Result::NotMounted : Report(error);
    }
}

bool SaveFile::SetAside() {
    if (!std::filesystem::exists(path_)) return true;
    std::string name;
    for (int number = 1; name.empty() || std::filesystem::exists(name); ++number)
        name = path_ + ".unread" + std::to_string(number);
    std::error_code error;
    std::filesystem::rename(path_, name, error);
    Log::Warning(path_ + " was not read, " +
                 (error ? "and can't be moved: " + error.message() : "and is kept as " + name));
    return !error;
}
