// What is said in one scene by those who are playing: for each line, the way of saying it that fits them
// best.
#pragma once

#include "events/dialog/DialogData.h"

struct SpokenLine {
    int speaker;
    int textID;
    bool operator==(const SpokenLine&) const = default;
};

// `characters` are those of the seats in play. Lines in which nothing is said are left out.
std::vector<SpokenLine> ChooseLines(const DialogData::Scene& scene, const std::vector<int>& characters);

std::vector<int> GetPlayersOnMask(int mask);
