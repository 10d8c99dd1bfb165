// What there is to bake. Each subject lists its own jobs; the baker runs those whose inputs changed.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

struct Job {
    std::string output;  // below the output folder, e.g. "sprites/rook.sheet"
    // Files and folders, content and code alike, whose change bakes it again. Code brings along what it
    // includes: the headers, and the source file beside each.
    std::vector<std::string> inputs;
    std::function<void(const std::filesystem::path& output)> run;  // throws what is wrong with the content
};

// The inputs of a job that also draws fighters.
inline std::vector<std::string> WithCast(std::vector<std::string> inputs) {
    inputs.insert(inputs.end(), {"content/characters", "content/poses"});
    return inputs;
}

std::vector<Job> BossJobs();
std::vector<Job> ElementJobs();
std::vector<Job> FighterJobs();
std::vector<Job> LetteringJobs();
std::vector<Job> PictureJobs();
std::vector<Job> SetPieceJobs();
std::vector<Job> SoundJobs();
std::vector<Job> StageJobs();
std::vector<Job> SuperJobs();
std::vector<Job> TextJobs();
