// Where an installed game lies. `cmake --install` calls the programs neon-knuckles and neon-knuckles-server,
// and puts what they read into share/neon-knuckles beside their folder. In a clone they have other names, and
// all files lie in the project's folder.
#pragma once

#include <filesystem>
#include <string>

namespace Installation {
inline std::filesystem::path folder;  // with what it reads; empty in a clone

// When the program starts: a newer one may take its place while it runs.
inline void Find() {
    const std::filesystem::path program = std::filesystem::canonical("/proc/self/exe");
    if (program.filename().string().starts_with("neon-knuckles"))
        folder = program.parent_path().parent_path() / "share/neon-knuckles";
}

// What players type.
inline std::string Play() { return folder.empty() ? "./play" : "neon-knuckles"; }
inline std::string Serve() { return folder.empty() ? "./serve" : "neon-knuckles-server"; }
}  // namespace Installation
