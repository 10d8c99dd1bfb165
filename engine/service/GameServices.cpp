#include "engine/service/GameServices.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <system_error>

#include "engine/log/Log.h"
#include "engine/service/Answers.h"
#include "engine/service/KeptFile.h"

namespace {
struct Records {
    std::map<std::string, float> achievements;
    std::map<std::string, std::map<std::string, int>> scores;  // of each board, by user
};
GameServices::Local local;
Records records;
std::string user;
}  // namespace

static Records ReadRecords(const std::string& file) {
    if (!std::filesystem::exists(file)) return {};
    const KeptFile kept(file);
    try {
        const nlohmann::json json = nlohmann::json::parse(kept.Read());
        return {json.at("achievements"), json.at("scores")};
    } catch (const std::exception& error) {
        Log::Warning(file + " begins anew: " + error.what());
        kept.SetAside();
        return {};
    }
}

template<class Values>
static void KeepTheBest(Values& values, const Values& others) {
    for (const auto& [name, value] : others) {
        auto& best = values.try_emplace(name, value).first->second;
        best = std::max(best, value);
    }
}

// Another game on this machine may have written since.
static bool WriteRecords() {
    if (local.file.empty()) return true;
    const FileLock lock = FileLock::WaitFor(local.file);
    const Records written = ReadRecords(local.file);
    KeepTheBest(records.achievements, written.achievements);
    for (const auto& [board, scores] : written.scores) KeepTheBest(records.scores[board], scores);
    const std::string text =
        nlohmann::json{{"achievements", records.achievements}, {"scores", records.scores}}.dump(1);
    try {
        KeptFile(local.file).Write({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        return true;
    } catch (const std::system_error& error) {
        Log::Error(error.what());
        return false;
    }
}

void GameServices::Use(const Local& form) {
    local = form;
    user.clear();
    records = local.file.empty() ? Records{} : ReadRecords(local.file);
}

bool GameServices::IsSignedIn() { return !user.empty(); }
const std::string& GameServices::UserName() { return user; }

static void Answer(const Object& asker, GameServices::Done done, bool succeeded) {
    if (done) Answers::Give(asker, [done = std::move(done), succeeded] { done(succeeded); });
}

void GameServices::SignIn(const Object& asker, Done done) {
    bool succeeds = local.isReached && local.admits;
    Answers::Give(asker, [done = std::move(done), succeeds] {
        if (succeeds) user = local.userName;
        if (done) done(succeeds);
    });
}

void GameServices::ReportProgress(const std::string& achievement, float percent, const Object& asker,
                                  Done done) {
    bool succeeds = IsSignedIn() && local.isReached && std::isfinite(percent);
    if (succeeds) {
        float& progress = records.achievements[achievement];
        progress = std::clamp(percent, progress, 100.f);
        succeeds = WriteRecords();
    }
    Answer(asker, std::move(done), succeeds);
}

void GameServices::ReportScore(const std::string& board, int points, const Object& asker, Done done) {
    bool succeeds = IsSignedIn() && local.isReached;
    if (succeeds) {
        int& best = records.scores[board].try_emplace(user, points).first->second;
        best = std::max(best, points);
        succeeds = WriteRecords();
    }
    Answer(asker, std::move(done), succeeds);
}

void GameServices::LoadAchievements(const Object& asker,
                                    std::function<void(const std::vector<Achievement>&)> done) {
    std::vector<Achievement> list;
    if (IsSignedIn() && local.isReached)
        for (auto& [id, progress] : records.achievements) list.push_back({id, progress});
    Answers::Give(asker, [done = std::move(done), list = std::move(list)] { done(list); });
}

std::vector<GameServices::Score> GameServices::ScoresOf(const std::string& board) {
    std::vector<Score> list;
    if (auto found = records.scores.find(board); found != records.scores.end())
        for (auto& [name, points] : found->second) list.push_back({name, points});
    std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) { return a.points > b.points; });
    return list;
}

bool GameServices::ShowLeaderboard(const std::string&) { return false; }
bool GameServices::ShowAchievements() { return false; }
