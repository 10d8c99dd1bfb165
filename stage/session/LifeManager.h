// Lives. The seats of this machine share one count; a seat that is played elsewhere has a copy of its own.
#pragma once

#include <memory>

class LifeManager {
public:
    static constexpr int LIVES_OF_A_RUN = 5;

    static const std::shared_ptr<LifeManager>& PlayerLives();  // shared; outlives every session

    explicit LifeManager(bool is_player);

    int CommonLives = 0;

    void Reload();        // as at the start of a run, or what a saved run has beyond that
    bool SubtractLife();  // was it the last one?
    void AddFreeLife() { ++CommonLives; }
    void AddExtraLife() { ++CommonLives; }
};
