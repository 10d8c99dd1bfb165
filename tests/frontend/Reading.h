// What a player reads on a screen, as one text to compare.
#pragma once

#include <algorithm>
#include <cmath>
#include <regex>
#include <string>

#include "engine/sprite/TextMesh.h"
#include "localization/FillIn.h"
#include "localization/LocalizationTool.h"
#include "tests/support/The.h"

// All that is written below an object, line by line from the top.
inline std::string Read(const std::string& path) {
    std::vector<TextMesh*> texts = The(path).GetAllBelow<TextMesh>();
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

// The texts in place of their names, "O IDS_SELECT" for "O SELECT" and "IDS_HUD_ROUND{2}" for "ROUND 2". So
// only one test has the words that many screens share.
inline std::string InWords(std::string named) {
    static const std::regex TEXT(R"((IDS_[A-Z0-9_]+)(\{(.*?)\})?)");
    for (std::smatch found; std::regex_search(named, found, TEXT);)
        named.replace(size_t(found.position()), size_t(found.length()),
                      FillIn(LocalizationTool::GetText(found.str(1)), {found.str(3)}));
    return named;
}
