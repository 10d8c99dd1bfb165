#include "frontend/Frontend.h"

#include "frontend/ModeEntrance.h"
#include "frontend/leaderboard/LeaderboardController.h"
#include "frontend/loading/Loading.h"

void RegisterFrontend() {
    RegisterTypes<LeaderboardController, LeaderboardSlot, ModeEntrance>();
    RegisterLoading();
}
