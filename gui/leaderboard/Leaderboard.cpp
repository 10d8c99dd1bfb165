/*
 * Registers the types of the leaderboard and achievement screens in one call.
 */
#include "gui/leaderboard/Leaderboard.h"

#include "gui/leaderboard/AchievementsPanel.h"
#include "gui/leaderboard/LeaderboardController.h"

void RegisterLeaderboard() { RegisterTypes<AchievementsPanel, LeaderboardController, LeaderboardSlot>(); }
