// The jobs: every effect, voice and tune is baked from its own file.
#include <algorithm>

#include "bake/Jobs.h"
#include "bake/sound/Effect.h"
#include "bake/sound/Fields.h"
#include "bake/sound/Speech.h"
#include "bake/sound/Tune.h"

namespace fs = std::filesystem;

template<class Walk>
static std::vector<fs::path> ContentIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : Walk(folder))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

// One job for each name that `list` finds in the file. A file that can't be read is one job, which says so.
template<class Lister, class Baker>
static void AddJobs(std::vector<Job>& jobs, const fs::path& file, const Lister& list, const Baker& bake) {
    std::vector<std::string> names;
    try {
        names = list(file);
    } catch (const std::exception&) {
        names = {""};
    }
    for (const std::string& name : names) {
        std::string sound = file.stem().string() + (name.empty() ? "" : "_" + name);
        jobs.push_back({"sounds/" + sound + ".wav",
                        {file.string(), "bake/sound"},
                        [=](const fs::path& output) { bake(file, name, output); }});
    }
}

std::vector<Job> SoundJobs() {
    std::vector<Job> jobs;
    for (const fs::path& file : ContentIn<fs::directory_iterator>("content/music"))
        jobs.push_back({"music/" + file.stem().string() + ".flac",
                        {file.string(), "content/music/instruments", "bake/sound"},
                        [=](const fs::path& output) { BakeTune(file, output); }});
    for (const fs::path& file : ContentIn<fs::recursive_directory_iterator>("content/sounds")) {
        if (file.parent_path().filename() == "voices")
            AddJobs(jobs, file, SpeechNames, BakeSpeech);
        else
            AddJobs(jobs, file, EffectVariants, BakeEffect);
    }
    return jobs;
}
