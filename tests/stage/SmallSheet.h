// A wall and a floor on a page each, and a clip that shows both.
#pragma once

#include "engine/sprite/SpriteCollection.h"

inline std::shared_ptr<SpriteCollection> SmallSheet(const std::string& name = "test/street") {
    Sheet sheet;
    sheet.pages = {{64, 64, false, std::vector<uint8_t>(64 * 64 * 4)},
                   {64, 64, false, std::vector<uint8_t>(64 * 64 * 4)}};
    sheet.frames = {{"wall", 0, 0, 0, 30, 60, 0, 60, {}}, {"floor", 1, 0, 0, 60, 30, 0, 30, {}}};
    sheet.clips = {{"both", 30, SheetClip::Wrap::Once, 0, {{0, "", 0, 0}, {1, "", 0, 0}}}};
    return std::make_shared<SpriteCollection>(name, std::move(sheet));
}
