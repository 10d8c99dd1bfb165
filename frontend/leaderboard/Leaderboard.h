#pragma once

void RegisterLeaderboard();
