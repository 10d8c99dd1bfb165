// A boss's twelve setups: one for each difficulty and phase. Content writes each figure once, in layers that
// are laid over each other in this order:
//
//   "all"                                        every setup begins as this
//   "FirstRange", "SecondRange"                  from that phase on
//   "easy", "normal", "hard", "elite"            at that difficulty
//   "setup_easyBasic" ... "setup_eliteSecondRange"   in that one setup
#pragma once

#include <array>

#include "engine/object/Read.h"

enum class BossPhase { Basic, FirstRange, SecondRange };
NAMED_VALUES(BossPhase, Basic, FirstRange, SecondRange)

template<class Setup>
struct BossSetups {
    std::array<std::array<Setup, 3>, 4> byDifficulty;  // then by phase
};

// Gives the layers of each setup in their order.
void ReadSetupLayers(const Node& layers,
                     const std::function<void(size_t difficulty, size_t phase, const Node& layer)>& read);

template<class Setup>
struct Reader<BossSetups<Setup>> {
    static void Read(BossSetups<Setup>& setups, const Node& node) {
        ReadSetupLayers(node, [&](size_t difficulty, size_t phase, const Node& layer) {
            Reader<Setup>::Read(setups.byDifficulty[difficulty][phase], layer);
        });
    }
};
