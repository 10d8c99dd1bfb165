// What a player reads on a screen, as one text to compare.
#pragma once

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/object/World.h"
#include "engine/sprite/TextMesh.h"

// All that is written below an object, line by line from the top.
inline std::string Read(const std::string& path) {
    std::vector<TextMesh*> texts = World::Find(path)->GetAllBelow<TextMesh>();
    std::erase_if(texts, [](const TextMesh* each) { return !each->IsRunning() || each->text.empty(); });
    const auto place = [](const TextMesh* each) {
        return std::pair(-std::lround(each->Position().y), each->Position().x);
    };
    std::ranges::stable_sort(texts, {}, place);
    std::string read;
    for (size_t i = 0; i < texts.size(); ++i) {
        if (i > 0) read += place(texts[i]).first == place(texts[i - 1]).first ? " " : " / ";
        read += texts[i]->text;
    }
    return read;
}
