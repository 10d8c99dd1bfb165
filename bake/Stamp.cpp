#include "bake/Stamp.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdint>
#include <fstream>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

std::string ReadWhole(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
}

static void Add(std::set<std::string>& files, const fs::path& input);

static void AddIncluded(std::set<std::string>& files, const fs::path& code) {
    const std::string_view include = "#include \"";
    std::ifstream in(code);
    for (std::string line; std::getline(in, line);) {
        if (!line.starts_with(include)) continue;
        fs::path header = line.substr(include.size(), line.rfind('"') - include.size());
        if (header == "bake/Jobs.h") continue;  // a new job changes no other
        Add(files, header);
        if (fs::exists(header.replace_extension(".cpp"))) Add(files, header);
    }
}

static void Add(std::set<std::string>& files, const fs::path& input) {
    if (fs::is_directory(input)) {
        for (const auto& entry : fs::directory_iterator(input)) Add(files, entry.path());
        return;
    }
    if (input.extension() == ".md" || !files.insert(input.string()).second) return;
    if (input.extension() == ".h" || input.extension() == ".cpp") AddIncluded(files, input);
    if (input == "bake/lettering/Alphabet.h") Add(files, "content/lettering");
}

static std::set<std::string> FilesReadBy(const Job& job) {
    std::set<std::string> files;
    for (const std::string& input : job.inputs) Add(files, input);
    return files;
}

std::string StampOf(const Job& job) {
    uint64_t hash = 14695981039346656037ull;
    for (const std::string& file : FilesReadBy(job))
        for (unsigned char byte : file + ReadWhole(file)) hash = (hash ^ byte) * 1099511628211ull;
    return std::to_string(hash);
}

static fs::path StampFileOf(fs::path baked) { return baked += ".stamp"; }

void PutStamp(const fs::path& baked, const std::string& stamp) {
    // When the power fails, no stamp may stand for what never reached the disk.
    const int file = ::open(baked.c_str(), O_RDONLY);
    ::fsync(file);
    ::close(file);
    std::ofstream(StampFileOf(baked)) << stamp;
}

bool IsAsBaked(const fs::path& baked, const std::string& stamp) {
    const fs::path stampFile = StampFileOf(baked);
    return fs::exists(baked) && ReadWhole(stampFile) == stamp &&
           fs::last_write_time(baked) <= fs::last_write_time(stampFile);
}
