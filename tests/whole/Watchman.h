// Looks at a stage after each frame, and fails the test when something has stood still for too long.
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <nlohmann/json.hpp>

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/World.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"

// Fails a test once the world, a fighter or the fight as a whole has kept the same look for too
// many seconds. Look is called once after each frame with that frame's length; it takes samples
// and hands each to a Stillness, which counts how long the sample has stayed equal to the one
// before. The checks are EXPECTs, so a failure is recorded and play goes on. Counts and total time
// live in the object, so a new run needs a new one.
class Watchman {
public:
    void Look(float elapsed) {
        time_ += double(elapsed);
        EXPECT_LT(World::Components().size(), 9000u);
        if (GameSession::Instance) LookAtDevices();
        if (!StageController::Instance) return;
        // time_ differs in each frame, so a moving world hands over a new value and its count
        // falls to 0. A still world hands over 0 again and again, and the count grows until 120
        // seconds fail the test.
        EXPECT_LT(world_.Of(StageController::IsWorldStill() ? 0 : time_, elapsed), 120)
            << "The world stands still" << Tell();
        // While the world is still, the counts of the fighters and the street stay as they are and
        // go on afterwards.
        if (StageController::IsWorldStill()) return;
        LookAtFighters(elapsed);
        EXPECT_LT(street_.Of(LookAtStreet(), elapsed), 120) << "Nothing happens any more" << Tell();
    }

private:
    // How long something has looked the same.
    template<class Look>
    class Stillness {
    public:
        float Of(const Look& look, float elapsed) {
            // NaN is unequal to itself, so a fighter whose place is NaN never counts as still;
            // LookAtFighters tests for that with isfinite.
            since_ = look == last_ ? since_ + elapsed : 0;
            last_ = look;
            return since_;
        }

    private:
        Look last_{};
        float since_ = 0;
    };
    using FighterLook = std::tuple<PLAYER_STATE, float, float, float>;
    using Fighters = std::map<const void*, Stillness<FighterLook>>;

    // A pad that was pulled and comes back has its seat again.
    static void LookAtDevices() {
        const auto& connected = PlatformEnvironment::GetConnectedControllerList();
        for (const auto& seat : GameSession::Instance->m_players)
            if (std::ranges::count(connected, seat->m_playerInput)) {
                EXPECT_EQ(seat->m_playerInput->PlayerID(), seat->m_slotIdx);
            }
    }

    // In a cutscene they may stand as long as it lasts.
    void LookAtFighters(float elapsed) {
        const StageController& stage = *StageController::Instance;
        Fighters present;
        for (const auto* list : {&stage.players, &stage.enemies})
            for (const Ref<PlayerController>& each : *list) {
                const auto* fighter = dynamic_cast<const NormalPlayerController*>(each.Get());
                if (!fighter || GameState::IsInEvent) continue;
                // The count is copied into present and goes on there. Whoever is gone, or skipped
                // in a cutscene, is missing from present and starts from zero when seen again.
                auto& mine = present[fighter] = fighters_[fighter];
                const Vector3 place = fighter->GetTransformPosition();
                const FighterLook look{fighter->GetPlayerState(), place.x, place.y, fighter->f_currentLife};
                EXPECT_LT(mine.Of(look, elapsed), 60) << fighter->Host().Name() << " is stuck" << Tell();
                EXPECT_TRUE(std::isfinite(place.x) && std::isfinite(place.y)) << fighter->Host().Name();
            }
        fighters_ = std::move(present);
    }

    // What a fight or a walk on changes.
    static std::vector<float> LookAtStreet() {
        const StageController& stage = *StageController::Instance;
        // A change in length is a change of look too, so somebody who comes or goes restarts the
        // count.
        std::vector<float> look{float(stage.i_lastBeatenWave)};
        for (const auto* list : {&stage.players, &stage.enemies, &stage.bosses})
            for (const Ref<PlayerController>& each : *list)
                if (each) look.push_back(each->f_currentLife);
        return look;
    }

    std::string Tell() const {
        nlohmann::ordered_json report;
        Game::ForHeadlessRuns().report(report);
        report.erase("items");
        if (StageGUI::Current) report["screen"] = int(StageGUI::Current->m_curViewState);
        report["menusBlocked"] = GUIState::IsAllInputBlocked();
        return " after " + std::to_string(int(time_)) + " s: " + report.dump();
    }

    double time_ = 0;
    Stillness<double> world_;
    Stillness<std::vector<float>> street_;
    Fighters fighters_;
};
