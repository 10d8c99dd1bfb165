// Draws and synthesises everything the game shows and plays, from content/ into build/content/.
#include <algorithm>
#include <atomic>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <mutex>
#include <thread>

#include "bake/Jobs.h"
#include "bake/rig/ContactSheet.h"
#include "bake/scenery/Preview.h"

namespace fs = std::filesystem;

static void HashBytes(uint64_t& hash, const std::string& bytes) {
    for (unsigned char byte : bytes) hash = (hash ^ byte) * 1099511628211ull;
}

static std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

static std::string StampOf(const Job& job) {
    uint64_t hash = 14695981039346656037ull;
    std::vector<std::string> inputs = job.inputs;
    if (job.output.ends_with(".sheet")) inputs.push_back("engine/sprite/SheetFile.cpp");
    for (const std::string& input : inputs) {
        std::vector<fs::path> files;
        if (fs::is_directory(input)) {
            for (const auto& entry : fs::recursive_directory_iterator(input))
                if (entry.is_regular_file()) files.push_back(entry.path());
            std::sort(files.begin(), files.end());
        } else {
            files.push_back(input);
        }
        for (const fs::path& file : files) {
            HashBytes(hash, file.string());
            HashBytes(hash, ReadWhole(file));
        }
    }
    return std::to_string(hash);
}

// Where this folder exists, clones share what any of them has baked.
static fs::path SharedFile(const Job& job, const std::string& stamp) {
    const char* home = std::getenv("HOME");
    fs::path folder = fs::path(home ? home : "") / ".cache/baked";
    return fs::is_directory(folder) ? folder / (fs::path(job.output).filename().string() + "." + stamp)
                                    : fs::path();
}

static bool Bake(const Job& job, const fs::path& folder) {
    fs::path output = folder / job.output, stampFile = output;
    stampFile += ".stamp";
    std::string stamp = StampOf(job);
    if (fs::exists(output) && ReadWhole(stampFile) == stamp) return false;
    fs::create_directories(output.parent_path());
    fs::remove(stampFile);
    fs::remove(output);
    std::error_code missing;
    fs::path shared = SharedFile(job, stamp);
    if (shared.empty() || (fs::create_hard_link(shared, output, missing), missing)) {
        job.run(output);
        if (!shared.empty()) fs::create_hard_link(output, shared, missing);
    }
    std::ofstream(stampFile) << stamp;
    return true;
}

// bake [PART-OF-OUTPUT-NAME]
// bake --sheet CHARACTER FILE.png [PART-OF-CLIP-NAME]
int main(int count, char** words) {
    try {
        std::string task = count > 1 ? words[1] : "";
        if (task == "--scene" && count == 5) {
            PreviewScene(words[2], words[3], std::stod(words[4]));
            return 0;
        }
        if (task == "--sheet" && count >= 4) {
            rig::DrawContactSheet(words[2], count > 4 ? words[4] : "", words[3]);
            return 0;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::string only = count > 1 ? words[1] : "";
    std::vector<Job> jobs;
    for (auto list : {FighterJobs, SceneryJobs, SuperJobs, LetteringJobs, SoundJobs, TextJobs})
        for (Job& job : list())
            if (job.output.find(only) != std::string::npos) jobs.push_back(std::move(job));

    std::atomic<size_t> next = 0;
    std::atomic<int> baked = 0, failed = 0;
    std::mutex printing;
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            for (size_t at; (at = next++) < jobs.size();) try {
                    baked += Bake(jobs[at], "build/content");
                } catch (const std::exception& error) {
                    ++failed;
                    std::lock_guard lock(printing);
                    std::fprintf(stderr, "%s: %s\n", jobs[at].output.c_str(), error.what());
                }
        });
    for (std::thread& worker : workers) worker.join();
    if (baked) std::printf("baked %d of %zu files\n", baked.load(), jobs.size());
    return failed ? 1 : 0;
}
