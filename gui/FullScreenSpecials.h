// Supers of players and of the last boss: what fills the screen, and whom it hits.
#pragma once

#include "core/NormalPlayerController.h"

class PlayerSlot;

class FullScreenSpecials : public Component {
public:
    void Created() override;
    DESCRIBED

private:
    using Attack = std::shared_ptr<AttackInfo>;

    void Register(PlayerSlot&, NormalPlayerController& fighter);
    void OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string& clip,
                                        const Attack& attack);
    void HitAllEnemies(PlayerController& attacker, const Attack& attack, bool special);
    void HitAllBosses(PlayerController& attacker, const Attack& attack, bool special);
};
