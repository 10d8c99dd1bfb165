// The screen of the lives mode: nobody joins, no clock runs; a label tells the wave, and after the last life
// the leaderboard comes before the exit.
#pragma once

#include "gui/InGameGUI.h"
#include "gui/leaderboard/LeaderboardController.h"

class EndlessWave;
class StageController_Trovalis;

class InGameGUI_Trovalis : public InGameGUI {
public:
    // Content.
    Ref<TextMesh> m_currentWaveLevelLabel;
    float m_waveLevelYPos = 5, m_waveLevelYPosOffSceeen = -20;
    float m_waveAnimSpeed = 25;            // slides in a real second
    float m_waveAnimOffScreenTime = 0.5f;  // between two levels
    Ref<LeaderboardController> m_leaderboardController;

    void HideWaveLabel(bool hide) { StartRoutine(AnimateWaveLabel(hide)); }
    void OnWaveStarted(EndlessWave*) { HideWaveLabel(false); }
    void OnWaveLeveledUp(EndlessWave*) { StartRoutine(AnimateWaveLevelUp()); }
    void OnWaveEnded(EndlessWave*) { HideWaveLabel(true); }
    DESCRIBED

protected:
    void CreateSession() override;
    void Init() override;
    void ShowSeatOutOfGame(PlayerSlot& seat) override;
    void EndGame() override;
    std::string WhereItEnded() const override;
    void OverFrame() override;

private:
    Routine AnimateWaveLabel(bool hide);
    Routine AnimateWaveLevelUp();
    void UpdateLeaderboard();
    Routine HoldLeaderboard();
    void OnLeaderboardClosed();

    bool m_showingLeaderboard = false;
};
