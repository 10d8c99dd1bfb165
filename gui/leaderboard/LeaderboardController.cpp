#include "gui/leaderboard/LeaderboardController.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

DESCRIBE(LeaderboardSlot, Component,
         FIELDS(m_positionLabel, m_nameTextLabel, m_scoreLabel, newMark, m_maxUserNameCharacters, MenuItem),
         METHODS(OnClick))
DESCRIBE(LeaderboardController, Component,
         FIELDS(m_leaderboardSlotPrefab, m_leaderboardPanel, m_leaderboardHeader, m_leaderboardContentHolder,
                m_loadingLabel, m_backButton, SlotSize, LeaderboardSize),
         METHODS(GenerateLeaderboard, CloseLeaderboard))

// ---- A row

void LeaderboardSlot::Initialize(const LeaderboardEntry& entry, LeaderboardController& controller) {
    m_leaderboardEntry = entry;
    m_controller = &controller;
    m_positionLabel->text = entry.Position > 0 ? std::to_string(entry.Position) : "-";
    m_nameTextLabel->text = Utils::LimitUserNameLength(entry.UserName, m_maxUserNameCharacters);
    m_scoreLabel->text = std::to_string(entry.Score);
    newMark->SetActive(entry.IsNew);
}

void LeaderboardSlot::OnClick() {
    if (m_controller) m_controller->OnSlotSelected(m_leaderboardEntry);
}

// ---- The panel

void LeaderboardController::Created() {
    m_leaderboardPanel->SetActive(false);
    ShowRows(false);
}

void LeaderboardController::ShowRows(bool show) {
    m_leaderboardHeader->SetActive(show);
    m_leaderboardContentHolder->SetActive(show);
}

void LeaderboardController::Clear() {
    for (const auto& row : m_leaderboardContentHolder->Children()) World::Destroy(*row);
}

static void ShowProgress(const TextMesh& label, bool show) {
    if (!label.Host().Children().empty()) label.Host().Children().front()->SetActive(show);
}

void LeaderboardController::GenerateLeaderboard() {
    IsShowingLeaderboard = true;
    m_loadingLabel->text = LocalizationTool::GetText(IDS_SAVE_DATA_LOADING_INFO);
    m_leaderboardPanel->SetActive(true);
    Clear();
    m_backButton->upMenuItem = m_backButton->downMenuItem = nullptr;
    m_backButton->Select();
    PlatformEnvironment::DownloadLeaderboardEntries(
        GameLeaderboard::BestOfTrovalisMode, 0, LeaderboardSize, /*aAroundUser=*/false, *this,
        [this](const std::vector<LeaderboardEntry>& entries, OnlineMultiplayerResult result) {
            Receive(entries, result);
        });
}

void LeaderboardController::Receive(const std::vector<LeaderboardEntry>& entries,
                                    OnlineMultiplayerResult result) {
    if (!IsShowingLeaderboard) return;
    if (result == OnlineMultiplayerResult::ParentalRestriction) return CloseLeaderboard();
    if (result == OnlineMultiplayerResult::ConnectionError) return ShowError(LeaderboardErrors::ERROR);
    if (entries.empty()) return ShowError(LeaderboardErrors::EMPTY);
    Fill(entries);
    m_backButton->Select();
    m_loadingLabel->Host().SetActive(false);
    ShowRows(true);
    OnGeneratedLeaderboard();
}

// Up and down lead from row to row and, past the ends, to the way back.
void LeaderboardController::Fill(const std::vector<LeaderboardEntry>& entries) {
    Clear();
    Ref<GUIMenuItem> last = m_backButton;
    for (size_t i = 0; i < entries.size(); ++i) {
        SceneObject& row = World::Spawn(m_leaderboardSlotPrefab, {}, m_leaderboardContentHolder.Get());
        row.SetLocalPosition({0, -float(SlotSize) * float(i), 0});
        row.SetLayer(Host().Layer(), /*alsoBelow=*/true);
        LeaderboardSlot& slot = *row.Get<LeaderboardSlot>();
        slot.Initialize(entries[i], *this);
        slot.MenuItem->Deselect();
        slot.MenuItem->messageReceiver = &Host();
        slot.MenuItem->upMenuItem = last;
        last->downMenuItem = slot.MenuItem;
        last = slot.MenuItem;
    }
    last->downMenuItem = m_backButton;
    m_backButton->upMenuItem = last;
}

void LeaderboardController::ShowError(LeaderboardErrors error) {
    ShowProgress(*m_loadingLabel, false);
    ShowRows(false);
    m_loadingLabel->text = LocalizationTool::GetText(
        error == LeaderboardErrors::ERROR ? IDS_LEADERBOARD_ERROR : IDS_LEADERBOARD_EMPTY);
    m_backButton->Select();
}

void LeaderboardController::CloseLeaderboard() {
    if (!IsShowingLeaderboard) return;
    IsShowingLeaderboard = false;
    m_backButton->Deselect();
    MenuSound::Back();
    m_leaderboardPanel->SetActive(false);
    ShowRows(false);
    m_loadingLabel->Host().SetActive(true);
    ShowProgress(*m_loadingLabel, true);
    OnClosedLeaderboard();
}

void LeaderboardController::OnSlotSelected(const LeaderboardEntry& entry) {
    Log::Info("Show more info for entry: " + entry.ToString());
}
