/*
 * Checks that a stamp vouches for a baked file only while its recipe and the file itself stay as
 * they were.
 */
#include "bake/Stamp.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

namespace fs = std::filesystem;

TEST(Stamp, HoldsUntilSomebodyTouchesWhatWasBaked) {
    const fs::path baked = fs::temp_directory_path() / ("baked" + std::to_string(getpid())),
                   stamp = baked.string() + ".stamp";
    std::ofstream(baked) << "a long picture";
    PutStamp(baked, "red");
    // Both files age by the same hour, so the stamp must also hold for work that wasn't done just
    // now.
    for (const fs::path& file : {baked, stamp})
        fs::last_write_time(file, fs::last_write_time(file) - std::chrono::hours(1));
    EXPECT_TRUE(IsAsBaked(baked, "red"));
    EXPECT_FALSE(IsAsBaked(baked, "blue")) << "made from something else";
    // This cuts 14 bytes to 6 and renews the write time as well.
    fs::resize_file(baked, 6);
    EXPECT_FALSE(IsAsBaked(baked, "red"));
    fs::remove(baked);
    fs::remove(stamp);
}
