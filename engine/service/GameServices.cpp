/*
 * Keeps achievements and scores in memory and merges them with a JSON file that several running
 * games may share. An accepted report changes the records first and then calls WriteRecords, which
 * locks the file, reads it, joins both sides and writes the result back. Use chooses the form,
 * loads its file and signs nobody in, so reports fail until the answer to SignIn has run. Results
 * reach the asker through Answers::Give, not within the call.
 */
#include "engine/service/GameServices.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <system_error>

#include "engine/log/Log.h"
#include "engine/service/Answers.h"
#include "engine/service/KeptFile.h"

using GameServices::Score;

namespace {
struct Records {
    std::map<std::string, float> achievements;
    std::map<std::string, std::vector<Score>> scores;  // of each board
};
GameServices::Local local;
Records records;
std::string user;
}  // namespace

static nlohmann::json Write(const std::vector<Score>& scores) {
    nlohmann::json list = nlohmann::json::array();
    // isNew isn't written, so a score that is read back counts as already shown.
    for (const Score& each : scores)
        list.push_back({{"player", each.player}, {"points", each.points}, {"when", each.when}});
    return list;
}

// Once there was a single score for each user.
static std::vector<Score> ReadScores(const nlohmann::json& board) {
    std::vector<Score> scores;
    // An object such as {"Ann": 50} becomes a score of 50 for Ann whose time stays 0.
    if (board.is_object())
        for (const auto& [user, points] : board.items()) scores.push_back({user, points});
    else
        for (const auto& each : board)
            scores.push_back({each.at("player"), each.at("points"), each.at("when")});
    return scores;
}

static Records ReadRecords(const std::string& file) {
    if (!std::filesystem::exists(file)) return {};
    const KeptFile kept(file);
    try {
        const nlohmann::json json = nlohmann::json::parse(kept.Read());
        // at() throws when a key is missing, so JSON of the wrong shape ends in the catch below
        // just like text that can't be parsed.
        Records read{json.at("achievements"), {}};
        for (const auto& [name, board] : json.at("scores").items()) read.scores[name] = ReadScores(board);
        return read;
    } catch (const std::exception& error) {
        Log::Warning(file + " begins anew: " + error.what());
        // Moved away first, because the next WriteRecords puts a new file under the same name.
        kept.SetAside();
        return {};
    }
}

static void KeepTheBest(std::vector<Score>& scores) {
    std::ranges::stable_sort(scores, std::greater{}, &Score::points);
    const auto rest = scores.begin() + std::ptrdiff_t(std::min(scores.size(), GameServices::BEST));
    // Behind the first BEST places only new scores stay. Of 12 scores where just the twelfth is
    // new, the eleventh goes and 11 remain.
    scores.erase(std::remove_if(rest, scores.end(), [](const Score& each) { return !each.isNew; }),
                 scores.end());
}

// Another game on this machine may have written since.
static bool WriteRecords() {
    if (local.file.empty()) return true;
    // Lasts until the function returns, so it spans reading, merging and replacing. With a shorter
    // one, what another game wrote between our read and our write would be lost.
    const FileLock lock = FileLock::WaitFor(local.file);
    const Records written = ReadRecords(local.file);
    for (const auto& [name, progress] : written.achievements) {
        float& best = records.achievements[name];
        // An achievement unknown here starts at 0 through operator[], so the file's progress is
        // taken. Otherwise the higher one counts: 40 here and 60 in the file give 60.
        best = std::max(best, progress);
    }
    nlohmann::json boards = nlohmann::json::object();
    // Scores are equal by time and player, so those that this game wrote earlier aren't added
    // again when they come back from the file.
    for (const auto& [board, scores] : written.scores)
        for (const Score& each : scores)
            if (!std::ranges::count(records.scores[board], each)) records.scores[board].push_back(each);
    for (auto& [board, scores] : records.scores) {
        KeepTheBest(scores);
        boards[board] = Write(scores);
    }
    const std::string text =
        nlohmann::json{{"achievements", records.achievements}, {"scores", boards}}.dump(1);
    try {
        KeptFile(local.file).Write({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        return true;
    } catch (const std::system_error& error) {
        Log::Error(error.what());
        // The merged records stay in memory, so the next write that succeeds carries this change
        // too.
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
    // Success is settled now, but the user is set only inside the answer, so IsSignedIn stays
    // false until then. That is also why an answer is given even when done is null.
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
        // The old progress is the lower bound: 30 after 50 leaves 50, and 120 becomes 100. NaN has
        // to be refused above, as clamp would pass it through.
        progress = std::clamp(percent, progress, 100.f);
        succeeds = WriteRecords();
    }
    Answer(asker, std::move(done), succeeds);
}

void GameServices::ReportScore(const std::string& board, const std::string& player, int points,
                               const Object& asker, Done done) {
    bool succeeds = IsSignedIn() && local.isReached;
    if (succeeds) {
        // The clock's ticks tell this game from others of the same player, since comparing scores
        // ignores the points.
        const int64_t now = std::chrono::system_clock::now().time_since_epoch().count();
        records.scores[board].push_back({player, points, now, /*isNew=*/true});
        succeeds = WriteRecords();
    }
    Answer(asker, std::move(done), succeeds);
}

void GameServices::LoadAchievements(const Object& asker,
                                    std::function<void(const std::vector<Achievement>&)> done) {
    // Filled now and answered later, so progress reported in between isn't in it.
    std::vector<Achievement> list;
    if (IsSignedIn() && local.isReached)
        for (auto& [id, progress] : records.achievements) list.push_back({id, progress});
    Answers::Give(asker, [done = std::move(done), list = std::move(list)] { done(list); });
}

std::vector<Score> GameServices::ShowScores(const std::string& board) {
    std::vector<Score>& scores = records.scores[board];
    KeepTheBest(scores);
    // Copied before the marks are cleared, so the caller can still see which scores are new. After
    // that, new ones beyond BEST have lost their claim to stay, and the next KeepTheBest drops
    // them.
    const std::vector<Score> shown = scores;
    for (Score& each : scores) each.isNew = false;
    return shown;
}

bool GameServices::ShowLeaderboard(const std::string&) { return false; }
bool GameServices::ShowAchievements() { return false; }
