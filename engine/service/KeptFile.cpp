#include "engine/service/KeptFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>
#include <tuple>
#include <utility>

#include "engine/log/Log.h"

static std::string FolderOf(const std::string& path) {
    const std::string folder = std::filesystem::path(path).parent_path();
    return folder.empty() ? "." : folder;
}

// What takes the place of `path` keeps its owner and rights, and what is new belongs to the owner of the
// folder: root may play in that of somebody who wants to go on by himself.
static void KeepOwner(int file, const std::string& path) {
    constexpr mode_t RIGHTS = 0666;
    struct stat folder, before;
    if (::stat(FolderOf(path).c_str(), &folder) != 0) return;
    const bool isThere = ::lstat(path.c_str(), &before) == 0 && S_ISREG(before.st_mode);
    const struct stat& owner = isThere && before.st_uid != 0 ? before : folder;
    if (geteuid() == 0) std::ignore = ::fchown(file, owner.st_uid, owner.st_gid);  // not every disk has them
    if (isThere) ::fchmod(file, before.st_mode & RIGHTS);
}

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
    void KeepOwnerOf(const std::string& path) { KeepOwner(file_, path); }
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
    std::error_code ignored;
    try {
        OpenFile folder(FolderOf(path_), O_RDONLY);
        std::filesystem::remove(fresh, ignored);  // it may be a link to somebody else's file
        OpenFile file(fresh, O_WRONLY | O_CREAT | O_EXCL);
        file.KeepOwnerOf(path_);
        file.Write(content);
        file.Flush();
        file.Close();
        std::filesystem::rename(fresh, path_);
        folder.Flush();  // the new name, too, must last
    } catch (const std::system_error&) {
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
    Log::Warning(path_ + " holds more than was read, " +
                 (error ? "and can't be moved: " + error.message() : "and is kept as " + name));
    return !error;
}

bool KeptFile::MakeFolder(const std::string& path) {
    std::error_code ignored;
    if (std::filesystem::is_directory(path, ignored)) return true;
    if (!MakeFolder(FolderOf(path))) return false;
    if (::mkdir(path.c_str(), 0700) != 0)  // another game may have been quicker
        return std::filesystem::is_directory(path, ignored);
    OpenFile(path, O_DIRECTORY | O_NOFOLLOW).KeepOwnerOf(path);
    return true;
}

// One that can't be opened was left by root, or by an older game, which kept it to itself.
static bool RemoveFromOwnFolder(const std::string& path) {
    struct stat folder;
    if (::stat(FolderOf(path).c_str(), &folder) != 0) return false;
    return (geteuid() == 0 || folder.st_uid == geteuid()) && ::unlink(path.c_str()) == 0;
}

// The file itself is replaced whenever it is written, so another one beside it is locked. Everybody can lock
// it, also who may not write it.
static int OpenLock(const std::string& path) {
    constexpr int FLAGS = O_CLOEXEC | O_NOFOLLOW;
    constexpr mode_t RIGHTS = 0644;
    const int made = ::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | FLAGS, RIGHTS);
    if (made >= 0) {
        KeepOwner(made, path);
        ::fchmod(made, RIGHTS);  // whatever this user keeps from others
        return made;
    }
    int file = ::open(path.c_str(), O_RDWR | FLAGS);
    if (file < 0) file = ::open(path.c_str(), O_RDONLY | FLAGS);
    const bool isRefused = file < 0 && (errno == EACCES || errno == ELOOP);
    return isRefused && RemoveFromOwnFolder(path) ? OpenLock(path) : file;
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
