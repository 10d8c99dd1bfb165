/*
 * Matches a boss's named content layers to his setups by difficulty and phase, handing each match
 * to the caller's `read` and reporting the names that fit no setup.
 */
#include "bosses/framework/BossSetups.h"

#include <set>

static std::vector<std::string> LayersOf(const std::string& difficulty, size_t phase) {
    std::vector<std::string> layers{"all"};
    // Phases add up, and Basic has no layer of its own: hard in phase 2 gives all, FirstRange,
    // SecondRange, hard, setup_hardSecondRange.
    for (size_t later = 1; later <= phase; ++later) layers.push_back(NameOf(BossPhase(later)));
    layers.push_back(difficulty);
    layers.push_back("setup_" + difficulty + NameOf(BossPhase(phase)));
    return layers;
}

void ReadSetupLayers(const Node& layers, const std::function<void(size_t, size_t, const Node&)>& read) {
    const std::string difficulties[] = {"easy", "normal", "hard", "elite"};
    std::set<std::string> known;
    for (size_t difficulty = 0; difficulty < std::size(difficulties); ++difficulty)
        for (size_t phase = 0; phase < NamesOf(BossPhase{}).size(); ++phase)
            for (const std::string& wanted : LayersOf(difficulties[difficulty], phase)) {
                known.insert(wanted);
                // Searching anew for each wanted name keeps the laying order independent of the
                // order in the content.
                layers.EachEntry([&](const std::string& name, const Node& layer) {
                    if (name == wanted) read(difficulty, phase, layer);
                });
            }
    layers.EachEntry([&](const std::string& name, const Node& layer) {
        if (!known.contains(name)) layer.Mistake("is no difficulty, phase or setup");
    });
}
