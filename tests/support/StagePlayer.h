// Somebody who plays a seat through whole stages: a StreetPlayer, who if he mixes has also learnt each boss's
// pattern. Call Play before each frame.
#pragma once

#include <memory>
#include <optional>

#include "tests/support/BossPlayer.h"
#include "tests/support/StreetPlayer.h"

class StagePlayer {
public:
    explicit StagePlayer(int seat, StreetPlayer::Manner manner = StreetPlayer::Manner::Mixes)
        : seat_(seat), manner_(manner) {}
    void Play();

    bool fetchesTickets = false;

private:
    const int seat_;
    const StreetPlayer::Manner manner_;
    std::optional<StreetPlayer> inTheStreet_;
    std::unique_ptr<BossPlayer> againstBoss_;
    Ref<StageBoss> boss_;
};
