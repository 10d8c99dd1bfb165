#include "engine/service/KeptFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/log/Log.h"

namespace {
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

    void Write(std::span<const uint8_t> bytes) {
        while (!bytes.empty()) bytes = bytes.subspan(Check(::write(file_, bytes.data(), bytes.size())));
    }
    size_t Read(uint8_t* bytes, size_t most) { return Check(::read(file_, bytes, most)); }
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

Bytes KeptFile::Read() const {
    constexpr size_t CHUNK = 4096, LONGEST = 1 << 20;  // none is nearly as long
    Bytes content;
    OpenFile file(path_, O_RDONLY);
    for (size_t read = CHUNK; read > 0 && content.size() < LONGEST;) {
        content.resize(content.size() + CHUNK);
        read = file.Read(content.data() + content.size() - CHUNK, CHUNK);
        content.resize(content.size() - CHUNK + read);
    }
    return content;
}

void KeptFile::Write(std::span<const uint8_t> content) const {
    const std::string fresh = path_ + ".new";
    try {
        const std::filesystem::path parent = std::filesystem::path(path_).parent_path();
        OpenFile folder(parent.empty() ? "." : parent.string(), O_RDONLY);
        OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        file.Write(content);
        file.Flush();
        file.Close();
        std::filesystem::rename(fresh, path_);
        folder.Flush();  // the new name, too, must last
    } catch (const std::system_error&) {
        std::error_code ignored;
        std::filesystem::remove(fresh, ignored);
        throw;
    }
}

bool KeptFile::SetAside() const {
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

// The file itself is replaced whenever it is written, so another one beside it is locked. That of another
// user can be locked as well, but not written.
static int OpenLock(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    return file >= 0 ? file : ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
}

FileLock::FileLock(const std::string& file, bool waits) : lock_(OpenLock(file + ".lock")) {
    std::error_code ignored;
    if (lock_ < 0)
        isHeld_ = !std::filesystem::exists(file + ".lock", ignored);
    else
        isHeld_ = ::flock(lock_, LOCK_EX | (waits ? 0 : LOCK_NB)) == 0 || errno != EWOULDBLOCK;
}

FileLock::FileLock(FileLock&& other) noexcept
    : lock_(std::exchange(other.lock_, -1)), isHeld_(other.isHeld_) {}

FileLock::~FileLock() {
    if (lock_ >= 0) ::close(lock_);
}
