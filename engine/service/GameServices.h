// The platform's services for players: signing in, achievements, leaderboards. Every answer comes in a later
// frame, and not at all when the object that asked is gone by then.
//
// Without such a platform, a local form keeps the records in a file. Tests decide how it answers.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Object.h"

namespace GameServices {
using Done = std::function<void(bool succeeded)>;

struct Achievement {
    std::string id;
    float progress = 0;  // percent
    bool IsComplete() const { return progress >= 100; }
};
struct Score {  // of one game
    std::string player;
    int points = 0;
    int64_t when = 0;    // tells it from others like it
    bool isNew = false;  // nobody has been shown it yet
    bool operator==(const Score& other) const { return when == other.when && player == other.player; }
};

bool IsSignedIn();
const std::string& UserName();  // empty when nobody is signed in
void SignIn(const Object& asker, Done done);

// Only for who is signed in; otherwise they fail. Progress never goes down.
void ReportProgress(const std::string& achievement, float percent, const Object& asker, Done done);
void ReportScore(const std::string& board, const std::string& player, int points, const Object& asker,
                 Done done);
// Empty when they can't be had.
void LoadAchievements(const Object& asker, std::function<void(const std::vector<Achievement>&)> done);
// The platform's own screens. False where it has none, as the local form hasn't.
bool ShowLeaderboard(const std::string& board);
bool ShowAchievements();

// The local form.
struct Local {
    std::string file = {};  // none: the records last as long as the program
    std::string userName = "Player";
    bool admits = true;     // signing in succeeds
    bool isReached = true;  // otherwise every request fails
};
void Use(const Local& local);  // nobody is signed in then; reads the file
// The highest first: the best games on this machine, then new ones that aren't among them.
constexpr size_t BEST = 10;
std::vector<Score> ShowScores(const std::string& board);
}  // namespace GameServices
