#include "platform/IPlatform.h"

#include "engine/log/Log.h"
#include "engine/service/GameServices.h"
#include "engine/service/Machine.h"
#include "platform/devices/NetworkDummyInput.h"

Language IPlatform::BestLocalizationLanguage() const {
    for (const std::string& language : Machine::Languages()) {
        if (language == "pt") return Language::Portuguese;
        if (language == "en") return Language::English;
    }
    return Language::English;
}

void IPlatform::CommitSaveData(const PlatformInput& aPlayer) {
    if (aPlayer) StartRoutine(m_saveDataTask.RunSaveTask(aPlayer));
}
void IPlatform::LoadSaveData(const PlatformInput& aPlayer) {
    if (aPlayer) StartRoutine(m_saveDataTask.RunLoadTask(aPlayer));
}
void IPlatform::QuickSave(const PlatformInput& aPlayer) {
    if (aPlayer && !dynamic_cast<const NetworkDummyInput*>(aPlayer.get())) StartRoutine(SaveQuickly(aPlayer));
}

Routine IPlatform::SaveQuickly(PlatformInput aPlayer) {
    auto& finished = PlatformEnvironment::SAVE_DATA_FINISHED_SAVING;
    bool logs = !m_saveDataTask.IsSavingInProgress();
    if (logs) finished.Add<&IPlatform::LogQuickSave>(*this);
    co_await m_saveDataTask.RunSaveTask(aPlayer);
    if (logs) finished.Remove<&IPlatform::LogQuickSave>(*this);
}

void IPlatform::LogQuickSave(const PlatformInput& aPlayer, SaveData::Result aResult) {
    Log::Info("QuickSave for " + aPlayer->DisplayName() + " : " + NameOf(aResult));
}

void IPlatform::AppPaused(bool paused) {
    if (paused) m_saveDataTask.FinishSaving();
}

void IPlatform::SendLeaderboardScoreInt(GameLeaderboard aLeaderboard, int aScore,
                                        const std::string& aPlayedWith) {
    if (!GameServices::IsSignedIn()) return;
    GameServices::ReportScore(NameOf(aLeaderboard), aPlayedWith, aScore, *this, [=](bool succeeded) {
        if (!succeeded) return Log::Error("Failed report score");
        Log::Info("New score for leaderboard: " + NameOf(aLeaderboard) + ": " + std::to_string(aScore));
    });
}

void IPlatform::DownloadLeaderboardEntries(GameLeaderboard aLeaderboard, int aStartRow, int aEndRow,
                                           const OnDownloadedLeaderboardEntries& aCallback) {
    Log::Info("Downloading leaderboard entries for leaderboard: " + NameOf(aLeaderboard));
    const std::vector<GameServices::Score> scores = GameServices::ShowScores(NameOf(aLeaderboard));
    std::vector<LeaderboardEntry> entries;
    for (int row = std::max(aStartRow, 0); row <= aEndRow && row < int(scores.size()); ++row) {
        const GameServices::Score& score = scores[size_t(row)];
        const int position = row < int(GameServices::BEST) ? row + 1 : 0;
        entries.push_back({position, 0, score.player, score.points, score.isNew});
    }
    aCallback(entries, OnlineMultiplayerResult::Authorized);
}
