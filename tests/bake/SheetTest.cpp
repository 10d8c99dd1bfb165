// What can be picked up, broken and hit with is marked on its drawings.
#include <gtest/gtest.h>

#include <algorithm>
#include <regex>

#include "engine/sprite/SheetFile.h"

using Wrap = SheetClip::Wrap;

static bool Has(const SheetFrame& frame, const std::string& box) {
    return std::ranges::count(frame.boxes, box, &SheetBox::name) > 0;
}

TEST(BakedSheets, ThingsAndShotsHaveTheBoxesThatTheGameActsOn) {
    struct Kind {
        const char *sheet, *clips, *box;  // none: nothing touches it
        Wrap wrap;
        size_t least;
    };
    for (const Kind& kind :
         {Kind{"items", "\\w+_floor", "C_BODY", Wrap::Loop, 22},
          {"items", "\\w+_fly", "C_HIT", Wrap::Loop, 8},
          {"items", "\\w+_spent", "", Wrap::Once, 8},
          {"items", "\\w+_[012]", "C_BODY", Wrap::Once, 12},
          {"items", "\\w+_break", "", Wrap::Once, 4},
          {"effects", "shot_(fire|water|lightning|earth|wind|all)", "C_HIT", Wrap::Loop, 6},
          {"effects", "shot_sand", "C_HIT", Wrap::Once, 1},
          {"effects", "shot_\\w+_hit", "", Wrap::Once, 7}}) {
        // These are baked sheets, so the build must have made them before the test runs.
        const Sheet sheet = ReadPackedSheet("build/content/sprites/" + std::string(kind.sheet) + ".sheet");
        size_t count = 0;
        for (const SheetClip& clip : sheet.clips) {
            // The pattern must cover the whole name. "shot_fire_hit" therefore doesn't fall under
            // "shot_(fire|...)", which wants C_HIT, but under "shot_\w+_hit", which wants no box.
            if (!std::regex_match(clip.name, std::regex(kind.clips))) continue;
            ++count;
            EXPECT_EQ(clip.wrap, kind.wrap) << clip.name;
            for (const SheetClip::Step& step : clip.steps) {
                const SheetFrame& frame = sheet.frames[size_t(step.frame)];
                // A row that names no box demands frames without any. For the others the named box
                // must be in the frame of each step, though further boxes may lie beside it.
                EXPECT_EQ(frame.boxes.empty(), !*kind.box) << clip.name;
                EXPECT_EQ(Has(frame, kind.box), !!*kind.box) << clip.name;
            }
        }
        // A pattern that matches no clip would skip all the checks above and pass, so the least
        // number catches clips that were renamed or dropped.
        EXPECT_GE(count, kind.least) << kind.clips;
    }
}
