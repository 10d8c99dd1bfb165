// The best of the lives mode, in the game's own panel: for platforms that show none themselves.
#pragma once

#include "engine/object/Event.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIMenuItem.h"

class LeaderboardController;

class LeaderboardSlot : public Component {
public:
    // Content.
    Ref<TextMesh> m_positionLabel, m_nameTextLabel, m_scoreLabel;
    Ref<SceneObject> newMark;  // on a game that was just played
    int m_maxUserNameCharacters = 28;
    Ref<GUIMenuItem> MenuItem;

    void Initialize(const LeaderboardEntry& entry, LeaderboardController& controller);
    void OnClick();
    DESCRIBED

private:
    LeaderboardEntry m_leaderboardEntry;
    Ref<LeaderboardController> m_controller;
};

class LeaderboardController : public Component {
public:
    enum class LeaderboardErrors { EMPTY, ERROR };

    // Content.
    std::string m_leaderboardSlotPrefab;
    Ref<SceneObject> m_leaderboardPanel, m_leaderboardHeader, m_leaderboardContentHolder;
    Ref<TextMesh> m_loadingLabel;  // the object below it shows that something goes on
    Ref<GUIMenuItem> m_backButton;
    int SlotSize = 13, LeaderboardSize = 10;

    Event<> OnGeneratedLeaderboard, OnClosedLeaderboard;
    bool IsShowingLeaderboard = false;

    void GenerateLeaderboard();
    void CloseLeaderboard();
    void ShowError(LeaderboardErrors error);
    void OnSlotSelected(const LeaderboardEntry& entry);

    void Created() override;
    DESCRIBED

private:
    void Receive(const std::vector<LeaderboardEntry>& entries, OnlineMultiplayerResult result);
    void Fill(const std::vector<LeaderboardEntry>& entries);
    void ShowRows(bool show);
    void Clear();
};
