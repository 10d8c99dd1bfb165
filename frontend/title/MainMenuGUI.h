// The pane of the title where every kind of play begins: a few lists of buttons, one at a time.
#pragma once

#include "audio/AudioPlayerMenus.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/Question.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/SceneNames.h"

class AchievementsPanel;
class LeaderboardController;
class TitleSceneGUI;

class MainMenuGUI : public Component {
public:
    enum class ViewState {
        MainMenu,
        LocalPlayMenu,
        OnlinePlayMenu,
        CampaignMenu,
        DifficultyMenu,
        ExtrasMenu,
        QuitDialog,
        NewGameDialog,
        CheckingOnlineAuthorization,
        OnlineAuthorizationResult,
        Leaderboard,
    };
    using Items = std::vector<Ref<GUIButtonDispatcher>>;

    // Content.
    Ref<TitleSceneGUI> mainGUI;
    Ref<SceneObject> mainMenuPane, localGameMenuPane, campaignMenuPane, difficultyMenuPane, extrasMenuPane,
        quitDialogPane;
    Ref<LeaderboardController> leaderboardController;
    Ref<AchievementsPanel> achievementsPanel;
    Ref<SceneObject> miniLogoPTB, miniLogoENG;
    Items mainMenuItems;        // the last one quits
    Items localPlayItems;       // campaign, versus, lives mode
    Items campaignMenuItems;    // new game, continue, stage select
    Items difficultyMenuItems;  // from the easiest on
    Items extrasMenuItems, quitDialogItems;
    Ref<GUIButtonDispatcher> lockedSurvival, lockedContinue, lockedElite;  // stand in for their buttons
    Ref<TextMesh> continueTxt;
    Ref<SceneObject> genericLayout, mobileLayout;  // the hints of the keys; the way back for a finger

    void Config();  // takes away what the save and the platform don't allow
    void SetOpener(const PlatformInput& device) { m_lastUsedInput = device; }
    void ShowMiniLogo();
    void UpdateState(MasterInput& aMasterInput, PlatformInput& aInput);
    void SwitchState(ViewState state);
    ViewState State() const { return m_curViewState; }

    // Its buttons.
    void OnLocalPlayBtn();
    void OnOnlinePlayBtn();
    void OnOptionsBtn();
    void OnExtrasBtn() { Enter(ViewState::ExtrasMenu); }
    void OnExitBtn() { Enter(ViewState::QuitDialog); }
    void OnBackBtn();
    void OnCampaignPlayBtn();
    void OnVersusPlayBtn();
    void OnSurvivorPlayBtn();
    void OnNewGameBtn();
    void OnContinueGameBtn();
    void OnStageSelectBtn();
    void OnDifficultyEasyBtn() { InitNewGame(Game_Difficulty::OKKO); }
    void OnDifficultyNormalBtn() { InitNewGame(Game_Difficulty::NORMAL); }
    void OnDifficultyHardBtn() { InitNewGame(Game_Difficulty::HARD); }
    void OnDifficultyEliteBtn() { InitNewGame(Game_Difficulty::ELITE); }
    void OnLockedBtn() { MenuSound::Refuse(); }
    void OnTutorialBtn();
    void OnArtGalleryBtn() { Leave(SceneName::Gallery); }
    void OnCreditsBtn() { Leave(SceneName::Credits); }
    void OnControlsBtn();
    void OnLeaderboardsBtn();
    void OnLeaderboardsCloseBtn();
    void OnAchievementsBtn();
    void OnMobileServiceBtn();
    void OnMobileServiceSignout() {}
    void OnConfirmQuitBtn();
    void OnCancelQuitBtn() { OnBackBtn(); }
    DESCRIBED

private:
    struct Menu {
        SceneObject* pane = nullptr;
        const Items* items = nullptr;
    };
    Menu MenuOf(ViewState state) const;
    void Select(int index);  // in the menu that is shown
    void UpdateList(MasterInput& master, PlatformInput& input);
    void UpdateAchievements(MasterInput& master, PlatformInput& input);
    void UpdateQuitDialog(MasterInput& master, PlatformInput& input);
    void FollowPointer();
    void Enter(ViewState state);
    void Leave(const std::string& scene);
    void InitNewGame(Game_Difficulty difficulty);
    void CheckOnlineAuthorizationCallback(const std::vector<PlatformInput>& aPlayerList,
                                          const std::vector<OnlineMultiplayerResult>& aResults);

    bool m_alreadyConfigured = false;
    ViewState m_curViewState = ViewState::MainMenu;
    Menu shown_;
    int m_curSelectedItem = 0;
    int m_mainMenuSelectedItem = 0;  // stays while another menu is shown
    PlatformInput m_lastUsedInput;   // who confirms; a click is of whoever opened the title
    Question question_;
    long leaderboardClosedInFrame_ = -1;
};
NAMED_VALUES(MainMenuGUI::ViewState, MainMenu, LocalPlayMenu, OnlinePlayMenu, CampaignMenu, DifficultyMenu,
             ExtrasMenu, QuitDialog, NewGameDialog, CheckingOnlineAuthorization, OnlineAuthorizationResult,
             Leaderboard)
