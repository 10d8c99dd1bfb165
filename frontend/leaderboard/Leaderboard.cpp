#include "frontend/leaderboard/Leaderboard.h"

#include "frontend/leaderboard/AchievementsPanel.h"
#include "frontend/leaderboard/LeaderboardController.h"

void RegisterLeaderboard() { RegisterTypes<AchievementsPanel, LeaderboardController, LeaderboardSlot>(); }
