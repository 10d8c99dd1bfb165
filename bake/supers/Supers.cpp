// What fills the screen while a super runs.
#include "bake/Jobs.h"
#include "bake/rig/Character.h"
#include "bake/supers/CutIn.h"
#include "bake/supers/Pictures.h"

namespace fs = std::filesystem;

// Reads each cast file while the list is being built, since the role decides whether there is a
// job at all. The file is captured by value because the job outlives the loop.
static void AddCutIns(std::vector<Job>& jobs) {
    for (const fs::path& file : rig::CastFiles())
        if (rig::LoadCharacter(file).role != "enemy")
            jobs.push_back({"cutins/" + file.stem().string() + ".sheet",
                            {file.string(), "content/poses", "bake/supers/CutIn.cpp"},
                            [file](const fs::path& output) { BakeCutIn(file, output); }});
}

// Wraps an Add function into a job. Each run starts with an empty sheet, and source has to be the
// name of the file that holds the function, as it becomes the job's input.
static Job Pictures(const std::string& name, const std::string& source, void (*add)(PictureSheet& sheet)) {
    return {"supers/" + name + ".sheet", {"bake/supers/" + source + ".cpp"}, [=](const fs::path& output) {
                PictureSheet sheet;
                add(sheet);
                sheet.Write(output);
            }};
}

std::vector<Job> SuperJobs() {
    std::vector<Job> jobs = {
        Pictures("water", "Water", AddWater), Pictures("lightning", "Lightning", AddLightning),
        Pictures("fire", "Fire", AddFire),    Pictures("earth", "Earth", AddEarth),
        Pictures("wind", "Wind", AddWind),    Pictures("sand", "Sand", AddSand),
        Pictures("all", "All", AddAll),       Pictures("opening", "Screen", AddOpening)};
    // BakeScreen writes its sheet itself, so it is the job's function as it stands. It reads the
    // clips from content/supers, which is why that is an input too.
    jobs.push_back({"supers/screen.sheet", {"bake/supers/Screen.cpp", "content/supers"}, BakeScreen});
    AddCutIns(jobs);
    return jobs;
}
