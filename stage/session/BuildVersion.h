#pragma once

enum class BuildRegion { NA, EUR };

struct BuildVersion {
    static constexpr const char* devVersion = "1.1.1.22";
    static constexpr const char* releaseVersion = "1.0.0";  // players see it, and online games compare it
    static constexpr BuildRegion region = BuildRegion::NA;
};
