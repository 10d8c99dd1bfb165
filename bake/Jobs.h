// What there is to bake. Each subject lists its own jobs; the baker runs those whose inputs changed.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

struct Job {
    std::string output;  // below the output folder, e.g. "sprites/rook.sheet"
    std::vector<std::string>
        inputs;  // files and folders, content and code alike, whose change bakes it again
    std::function<void(const std::filesystem::path& output)> run;  // throws what is wrong with the content
};

std::vector<Job> FighterJobs();
std::vector<Job> SceneryJobs();
std::vector<Job> LetteringJobs();
std::vector<Job> SoundJobs();
std::vector<Job> SuperJobs();
std::vector<Job> TextJobs();
