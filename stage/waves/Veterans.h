// The kinds of enemies that have been about for long in this stage: they wear other colours, take more, hit
// harder and are worth more. Every machine reads the same scene, so nothing of it is sent.
#pragma once

#include "stage/waves/WaveConfig.h"

class NormalPlayerController;

class Veterans : public Component {
public:
    struct Rank {
        std::string palette;
        float life = 1, damage = 1, points = 1;  // factors
    };

    // Content.
    std::array<Rank, 3> ranks;
    WaveConfig::Enemies seasoned, hardened, feared;  // who has the first, the second and the third

    static void Promote(NormalPlayerController& enemy);  // once, when it is made
    DESCRIBED

private:
    const Rank* RankOf(const NormalPlayerController& enemy) const;
};
DESCRIBED_RECORD(Veterans::Rank)
