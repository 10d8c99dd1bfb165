// What one side of an online fight has seen of blows and deaths, in a form that the other side's can be
// compared with. Call Watch before each frame.
#pragma once

#include <set>

#include "core/fighter/NormalPlayerController.h"
#include "engine/service/NetView.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"

class Chronicle : public Object {
public:
    void Watch() {
        if (!StageController::Instance) return;
        for (const Ref<PlayerController>& enemy : StageController::Instance->enemies) {
            auto* fighter = dynamic_cast<NormalPlayerController*>(enemy.Get());
            if (!fighter || !seen_.insert(fighter->pv_netView->Id()).second) continue;
            fighter->MY_KILLER.Add(*this, [this](NormalPlayerController& dead, NormalPlayerController*) {
                dead_.insert(dead.pv_netView->Id());
            });
        }
    }

    nlohmann::json Summary() const {
        nlohmann::json summary{{"enemies", seen_}, {"dead", dead_}};
        for (const auto& seat : GameSession::Instance->m_players)
            summary["seats"].push_back({{"lives", seat->RemainingLives()},
                                        {"score", seat->m_totalScore},
                                        {"state", NameOf(seat->SlotState())}});
        return summary;
    }

private:
    std::set<int> seen_, dead_;
};
