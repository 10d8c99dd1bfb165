// The commands that a frame of a clip gives: "AttackLevelUp || Shake".
#pragma once

#include <string>
#include <string_view>

template<class Run>
void ForEachCommand(std::string text, Run run) {
    std::erase(text, ' ');
    for (size_t from = 0; from < text.size();) {
        const size_t end = std::min(text.find("||", from), text.size());
        run(std::string_view(text).substr(from, end - from));
        from = end + 2;
    }
}
