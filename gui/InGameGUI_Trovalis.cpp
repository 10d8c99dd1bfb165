/*
 * Runs the stage screen for endless waves and puts a leaderboard between the curtain and the exit.
 * The stage's wave events slide a label in and out. Once the curtain's transition is over, the
 * platform's own leaderboard is tried first and the game's own is built if that fails.
 * m_showingLeaderboard goes up once and stays up, so this happens a single time; the usual game
 * over screen gets its frames only while the game's board isn't showing.
 */
#include "gui/InGameGUI_Trovalis.h"

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/StageDialogs.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "stage/StageController_Trovalis.h"
#include "stage/waves/Wave.h"

DESCRIBE(InGameGUI_Trovalis, InGameGUI,
         FIELDS(m_currentWaveLevelLabel, m_waveLevelYPos, m_waveLevelYPosOffSceeen, m_waveAnimSpeed,
                m_waveAnimOffScreenTime, m_leaderboardController),
         METHODS(HideWaveLabel))

// ---- The stage comes up

void InGameGUI_Trovalis::CreateSession() {
    GameState::currentPlayMode = Game_Mode::MODETROVALIS;  // the seats' lives follow it
    InGameGUI::CreateSession();
}

void InGameGUI_Trovalis::Init() {
    InGameGUI::Init();
    // Comes before the stage is checked, so the label slides away even where no wave event will
    // move it.
    HideWaveLabel(true);
    auto* stage = dynamic_cast<StageController_Trovalis*>(Stage());
    if (!stage) return Log::Error("This stage has no endless waves; their label stays hidden.");
    stage->OnWaveStarted.Add<&InGameGUI_Trovalis::OnWaveStarted>(*this);
    stage->OnWaveLeveledUp.Add<&InGameGUI_Trovalis::OnWaveLeveledUp>(*this);
    stage->OnWaveEnded.Add<&InGameGUI_Trovalis::OnWaveEnded>(*this);
}

void InGameGUI_Trovalis::ShowSeatOutOfGame(PlayerSlot& seat) {
    // Set before the base class reads the state: a seat at GameOver isn't choosing, so its chooser
    // is hidden too.
    seat.SetSlotState(PlayerSlot::PlayableState::GameOver);  // nobody joins later
    InGameGUI::ShowSeatOutOfGame(seat);
}

// ---- The wave's label

Routine InGameGUI_Trovalis::AnimateWaveLabel(bool hide) {
    float from = m_waveLevelYPosOffSceeen, to = m_waveLevelYPos;
    if (hide) std::swap(from, to);
    // Written only on the way in, so a label sliding out keeps its old number until it is gone.
    if (!hide)
        m_currentWaveLevelLabel->text = LocalizationTool::Format(
            IDS_HUD_WAVE, {std::to_string(StageController_Trovalis::GetWaveLevel())});
    SceneObject& label = m_currentWaveLevelLabel->Host();
    // With the default values and 60 frames a second, progress runs 0, 0.42, 0.83, 1.25, and the
    // label's height -20, -9.6, 0.8, 5. The last step is cut to 1, so it ends exactly on its
    // target.
    for (float progress = 0;; progress += Clock::RealDelta() * m_waveAnimSpeed) {
        const Vector3 place = label.LocalPosition();
        label.SetLocalPosition({place.x, from + (to - from) * std::min(progress, 1.f), place.z});
        if (progress >= 1) co_return;
        co_await NextFrame{};
    }
}

Routine InGameGUI_Trovalis::AnimateWaveLevelUp() {
    // The steps follow one another; the wave's level is read only in the last, when the label is
    // out of sight.
    co_await AnimateWaveLabel(/*hide=*/true);
    co_await WaitSeconds{m_waveAnimOffScreenTime};
    co_await AnimateWaveLabel(/*hide=*/false);
}

// ---- The end

void InGameGUI_Trovalis::EndGame() {
    GameState::IsInEvent = true;
    InGameGUI::EndGame();
}

std::string InGameGUI_Trovalis::WhereItEnded() const {
    // Wave number 12 at level 3 gives TROVALIS_WAVE_12_3.
    return "TROVALIS_WAVE_" + std::to_string(Stage()->wave_currentWave->i_id) + "_" +
           std::to_string(StageController_Trovalis::GetWaveLevel());
}

void InGameGUI_Trovalis::OverFrame() {
    UpdateLeaderboard();
    if (!m_showingLeaderboard) return;
    if (!m_leaderboardController->IsShowingLeaderboard) return InGameGUI::OverFrame();
    PlatformInput anybody;  // start leads on from here as it does after any game
    if (!GUIState::IsAllInputBlocked() && PlatformEnvironment::GetMasterInput()->StartPress(anybody))
        m_leaderboardController->CloseLeaderboard();
}

// Once the curtain has fallen.
void InGameGUI_Trovalis::UpdateLeaderboard() {
    if (m_showingLeaderboard || GUIState::IsTransitioning()) return;
    m_showingLeaderboard = true;
    // If the platform shows its own, nothing is built here and the usual exit takes over.
    if (PlatformEnvironment::LaunchLeaderboardUI(GameLeaderboard::BestOfTrovalisMode)) return;
    m_leaderboardController->OnClosedLeaderboard.Add<&InGameGUI_Trovalis::OnLeaderboardClosed>(*this);
    // Nobody fights any more: Return and Escape are the menus' again.
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
    m_leaderboardController->GenerateLeaderboard();
    StartRoutine(HoldLeaderboard());
}

// Whoever taps to get past the curtain would close it unseen.
Routine InGameGUI_Trovalis::HoldLeaderboard() {
    constexpr float TIME_TO_READ = 1.5f;
    GUIState::SetAllInputBlocked(true, *this);
    co_await WaitSeconds{TIME_TO_READ};
    GUIState::SetAllInputBlocked(false, *this);
}

// Closing the board leads out at once, with no second press at the game over screen.
void InGameGUI_Trovalis::OnLeaderboardClosed() { dialogs->OnConfirmExitBtn(); }
