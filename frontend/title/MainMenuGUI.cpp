/*
 * Runs the title's lists of buttons: which menu is open, which item is chosen, and what a press of
 * it starts. A ViewState names the menu, MenuOf turns it into a pane with its items, and
 * SwitchState shows that pair and keeps it in shown_, on which the cursor and the pointer then
 * work. Config has to come first, since it cuts the lists down and opens the first menu. Each
 * frame UpdateState hands the input to one reader, and a confirmed item goes through the same
 * click as the pointer's. Handlers that start play end in Leave, often with a scene name that
 * NewRun answers.
 */
#include "frontend/title/MainMenuGUI.h"

#include "core/Utils.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "events/tutorial/TutorialController.h"
#include "frontend/controls/ControlsGUI.h"
#include "frontend/title/NewRun.h"
#include "frontend/title/OptionsGUI.h"
#include "frontend/title/TitleSceneGUI.h"
#include "gui/leaderboard/AchievementsPanel.h"
#include "gui/leaderboard/LeaderboardController.h"
#include "gui/menu/ContinueButton.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "stage/session/SceneNames.h"

DESCRIBE(MainMenuGUI, Component,
         FIELDS(mainGUI, mainMenuPane, localGameMenuPane, campaignMenuPane, difficultyMenuPane,
                extrasMenuPane, quitDialogPane, leaderboardController, achievementsPanel, miniLogoPTB,
                miniLogoENG, mainMenuItems, localPlayItems, campaignMenuItems, difficultyMenuItems,
                extrasMenuItems, quitDialogItems, lockedSurvival, lockedContinue, lockedElite, continueTxt,
                genericLayout, mobileLayout),
         METHODS(OnLocalPlayBtn, OnOnlinePlayBtn, OnOptionsBtn, OnExtrasBtn, OnExitBtn, OnBackBtn,
                 OnCampaignPlayBtn, OnVersusPlayBtn, OnSurvivorPlayBtn, OnNewGameBtn, OnContinueGameBtn,
                 OnStageSelectBtn, OnDifficultyEasyBtn, OnDifficultyNormalBtn, OnDifficultyHardBtn,
                 OnDifficultyEliteBtn, OnLockedBtn, OnTutorialBtn, OnArtGalleryBtn, OnCreditsBtn,
                 OnControlsBtn, OnLeaderboardsBtn, OnLeaderboardsCloseBtn, OnAchievementsBtn,
                 OnMobileServiceBtn, OnMobileServiceSignout, OnConfirmQuitBtn, OnCancelQuitBtn))

static constexpr size_t YES = 0, NO = 1;
// Places in the lists as the content fills them. Once Config has removed the versus item, lives
// mode has slid from 2 to 1, so LIVES_MODE_ITEM no longer holds after that.
static constexpr int VERSUS_ITEM = 1, LIVES_MODE_ITEM = 2, CONTINUE_ITEM = 1;
static constexpr int ACHIEVEMENTS_ITEM = 4;  // which have a button of their own on a phone

// ---- What there is to choose

static void RemoveItem(MainMenuGUI::Items& items, int index) {
    // Hidden before the erase, because afterwards this index names the next item, or none.
    items[size_t(index)]->Host().SetActive(false);
    items.erase(items.begin() + index);
}

static void LockItem(MainMenuGUI::Items& items, int index, const Ref<GUIButtonDispatcher>& locked) {
    items[size_t(index)]->Host().SetActive(false);
    items[size_t(index)] = locked;
    locked->Host().SetActive(true);
}

// Closes the gap that a removed item leaves above this one: a button at y = -42 goes to -21.
static void MoveUpOneItem(SceneObject& object) {
    constexpr float ITEM_HEIGHT = 21;
    object.SetLocalPosition(object.LocalPosition() + Vector3{0, ITEM_HEIGHT});
}

void MainMenuGUI::Config() {
    // A second pass would erase and lock items in lists that are already cut, and so hit the wrong
    // ones.
    if (m_alreadyConfigured) return;
    m_alreadyConfigured = true;
    const SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    // The difficulty's value doubles as its index in difficultyMenuItems. Elite stays locked until
    // the save shows at least Level1 reached on it.
    if (save.GetStageProgressForDifficulty(Game_Difficulty::ELITE) < Level::Level1)
        LockItem(difficultyMenuItems, int(Game_Difficulty::ELITE), lockedElite);
    if (!save.IsTrovalisModeUnlocked()) LockItem(localPlayItems, LIVES_MODE_ITEM, lockedSurvival);
    if (PlatformEnvironment::MaxLocalPlayers() == 1) {
        MoveUpOneItem(localPlayItems[LIVES_MODE_ITEM]->Host());
        RemoveItem(localPlayItems, VERSUS_ITEM);
    }
    if (!save.HasContinueData()) LockItem(campaignMenuItems, CONTINUE_ITEM, lockedContinue);
    if (PlatformEnvironment::SupportsTouchGUI()) RemoveItem(extrasMenuItems, ACHIEVEMENTS_ITEM);
    SwitchState(ViewState::MainMenu);
}

void MainMenuGUI::ShowMiniLogo() {
    const bool isPortuguese = LocalizationTool::IsPortuguese();
    miniLogoPTB->SetActive(isPortuguese);
    miniLogoENG->SetActive(!isPortuguese);
}

// ---- From menu to menu

MainMenuGUI::Menu MainMenuGUI::MenuOf(ViewState state) const {
    // The result points into this component's own lists, so it sees what Config changed. States
    // without a pane of their own get an empty pair, and callers test the pane for null.
    switch (state) {
        case ViewState::MainMenu:
            return {mainMenuPane.Get(), &mainMenuItems};
        case ViewState::LocalPlayMenu:
            return {localGameMenuPane.Get(), &localPlayItems};
        case ViewState::CampaignMenu:
            return {campaignMenuPane.Get(), &campaignMenuItems};
        case ViewState::DifficultyMenu:
            return {difficultyMenuPane.Get(), &difficultyMenuItems};
        case ViewState::ExtrasMenu:
            return {extrasMenuPane.Get(), &extrasMenuItems};
        case ViewState::QuitDialog:
            return {quitDialogPane.Get(), &quitDialogItems};
        default:
            return {};
    }
}

void MainMenuGUI::SwitchState(ViewState state) {
    m_curViewState = state;
    const Menu menu = MenuOf(state);
    // A state without a pane leaves the last menu in sight but stops its buttons from being
    // touched. shown_ must already hold a menu here; switching back to one makes its buttons
    // touchable again.
    if (!menu.pane) {
        for (const Ref<GUIButtonDispatcher>& item : *shown_.items) item->Get<Button>()->touchable = false;
        return;
    }
    if (shown_.pane && shown_.pane != menu.pane) shown_.pane->SetActive(false);
    shown_ = menu;
    menu.pane->SetActive(true);
    for (const Ref<GUIButtonDispatcher>& item : *menu.items) item->Get<Button>()->touchable = true;
    const bool isSubMenu = state != ViewState::MainMenu && state != ViewState::QuitDialog;
    genericLayout->SetActive(isSubMenu);
    mobileLayout->SetActive(isSubMenu);
    // The main menu opens on the item last chosen in it, the others on a fixed one. The quit
    // dialog leaves the choice to question_, so m_curSelectedItem means nothing while it is open.
    if (state == ViewState::MainMenu) return Select(m_mainMenuSelectedItem);
    if (state == ViewState::QuitDialog)
        return question_.Ask(/*harmless=*/*quitDialogItems[NO], *quitDialogItems[YES]);
    Select(state == ViewState::DifficultyMenu ? int(Game_Difficulty::NORMAL) : 0);
}

void MainMenuGUI::Select(int index) {
    const Items& items = *shown_.items;
    // A step past either end comes round to the other: with three items, 3 gives 0 and -1 gives 2.
    m_curSelectedItem = MathUtil::Repeat(index, int(items.size()));
    // shown_ points at the member list itself, so comparing addresses tells whether this is the
    // main menu.
    if (&items == &mainMenuItems) m_mainMenuSelectedItem = m_curSelectedItem;
    for (const Ref<GUIButtonDispatcher>& item : items) item->ShowSelector(false);
    GUIState::Select(items[size_t(m_curSelectedItem)].Get());
}

void MainMenuGUI::Enter(ViewState state) {
    MenuSound::Select();
    SwitchState(state);
}

// Goes one level up, which from the main menu means the quit dialog. That dialog's cancel button
// comes here too and lands in the main menu. States without a pane ignore it.
void MainMenuGUI::OnBackBtn() {
    MenuSound::Back();
    switch (m_curViewState) {
        case ViewState::MainMenu:
            return SwitchState(ViewState::QuitDialog);
        case ViewState::LocalPlayMenu:
        case ViewState::ExtrasMenu:
        case ViewState::QuitDialog:
            return SwitchState(ViewState::MainMenu);
        case ViewState::CampaignMenu:
            return SwitchState(ViewState::LocalPlayMenu);
        case ViewState::DifficultyMenu:
            return SwitchState(ViewState::CampaignMenu);
        default:
            return;
    }
}

void MainMenuGUI::Leave(const std::string& scene) {
    MenuSound::Select();
    StartRoutine(mainGUI->ChangeScene(scene));
}

// ---- Keys, pads and the pointer

void MainMenuGUI::UpdateState(MasterInput& aMasterInput, PlatformInput& aInput) {
    // Without a pane, either the online check is running or the leaderboard is open, and the list
    // must not react to keys meant for those.
    if (GUIState::IsAllInputBlocked() || !MenuOf(m_curViewState).pane) return;
    // Closing the leaderboard has already set the state back to ExtrasMenu. Without this test the
    // same back press would go on to leave that menu as well.
    if (leaderboardClosedInFrame_ == Clock::FrameCount()) return;  // that press was the panel's
    if (achievementsPanel->IsOpen()) return UpdateAchievements(aMasterInput, aInput);
    if (m_curViewState == ViewState::QuitDialog) return UpdateQuitDialog(aMasterInput, aInput);
    FollowPointer();
    UpdateList(aMasterInput, aInput);
}

// Moves the cursor to the first other item that is pressed or pointed at. Only pointing makes the
// move sound. The item already chosen is skipped, so a resting pointer doesn't select it again
// each frame.
void MainMenuGUI::FollowPointer() {
    for (int i = 0; i < int(shown_.items->size()); ++i) {
        const Button* button = (*shown_.items)[size_t(i)]->Get<Button>();
        if (i == m_curSelectedItem || !(button->IsPressed() || button == Button::PointedAt())) continue;
        if (!button->IsPressed()) MenuSound::Move();
        return Select(i);
    }
}

void MainMenuGUI::UpdateList(MasterInput& master, PlatformInput& input) {
    const int step = master.DownPressed(input) ? 1 : master.UpPressed(input) ? -1 : 0;
    if (step != 0) {
        MenuSound::Move();
        Select(m_curSelectedItem + step);
    } else if (master.GUIActionPress(input) || master.StartPress(input)) {
        // The device that confirms counts as the last used one just for the length of the click,
        // so that OnContinueGameBtn passes it on. Afterwards the opener is put back, for a click
        // of the pointer names no device.
        const PlatformInput opener = std::exchange(m_lastUsedInput, input);
        (*shown_.items)[size_t(m_curSelectedItem)]->SimulateClick();
        m_lastUsedInput = opener;
    } else if (master.GUIBackPress(input)) {
        if (m_curViewState != ViewState::MainMenu) return OnBackBtn();
        if (!PlatformEnvironment::SupportsExitFromMenu()) return;
        // Puts the cursor on the quit item first, which Select also remembers for the main menu.
        // Whoever cancels the dialog finds the cursor there.
        Select(int(mainMenuItems.size()) - 1);
        OnExitBtn();
    }
}

void MainMenuGUI::UpdateAchievements(MasterInput& master, PlatformInput& input) {
    if (master.GUIBackPress(input) || master.GUIActionPress(input)) return achievementsPanel->Close();
    // Opposite presses in one frame cancel out: 1 - 1 is no step.
    achievementsPanel->Step(master.RightPressed(input) - master.LeftPressed(input),
                            master.DownPressed(input) - master.UpPressed(input));
}

void MainMenuGUI::UpdateQuitDialog(MasterInput& master, PlatformInput& input) {
    // The pointer is followed before the keys are read, so a confirmation in the same frame
    // applies to the answer just pointed at. Left and right count alike, as there are only two
    // answers. No answer yet comes back as null.
    question_.FollowPointer();
    GUIButtonDispatcher* answer =
        question_.Read({.moves = master.LeftPressed(input) || master.RightPressed(input),
                        .confirms = master.GUIActionPress(input),
                        .goesBack = master.GUIBackPress(input)});
    if (answer) answer->SimulateClick();
}

// ---- Playing here

void MainMenuGUI::OnLocalPlayBtn() {
    GameState::isOnline = false;
    Enter(ViewState::LocalPlayMenu);
}

// Enter has to come first, because it puts the cursor on item 0. With a run to continue, the
// cursor then moves to that button, unless the run is a new game plus: there it stays on the new
// game and the text turns yellow instead.
void MainMenuGUI::OnCampaignPlayBtn() {
    Enter(ViewState::CampaignMenu);
    if (!PlatformEnvironment::GetAppOwnerSaveData()->HasContinueData()) return;
    const SaveData::ContinueData& run = *PlatformEnvironment::GetAppOwnerSaveData()->GetContinueData();
    continueTxt->text = ContinueButton::NameFor(run);
    // Nobody gets into a new game plus by pressing on after the ending.
    if (!ContinueButton::IsNewGamePlus(run)) return Select(CONTINUE_ITEM);
    continueTxt->color = {1, 0.92156863f, 0.015686275f, 1};
}

void MainMenuGUI::OnNewGameBtn() {
    // The start is stored now and used only after a difficulty is picked, when InitNewGame calls
    // NewRun::Campaign.
    NewRun::ChooseStart(SceneName::Level01);
    Enter(ViewState::DifficultyMenu);
}

void MainMenuGUI::OnStageSelectBtn() {
    NewRun::ChooseStart(SceneName::LevelSelectScreen);
    Enter(ViewState::DifficultyMenu);
}

void MainMenuGUI::InitNewGame(Game_Difficulty difficulty) { Leave(NewRun::Campaign(difficulty)); }
void MainMenuGUI::OnContinueGameBtn() { Leave(NewRun::Continue(m_lastUsedInput)); }
void MainMenuGUI::OnVersusPlayBtn() { Leave(NewRun::Versus()); }

void MainMenuGUI::OnSurvivorPlayBtn() {
    Log::Info("OnSurvivorPlayBtn");
    Leave(NewRun::LivesMode());
}

// ---- Playing online

void MainMenuGUI::OnOnlinePlayBtn() {
    // This state has no pane, so the main menu stays visible but dead until the callback arrives.
    SwitchState(ViewState::CheckingOnlineAuthorization);
    PlatformEnvironment::CheckOnlineAuthorization(
        {PlatformEnvironment::GetAppOwnerInput()}, *this,
        std::bind_front(&MainMenuGUI::CheckOnlineAuthorizationCallback, this));
}

void MainMenuGUI::CheckOnlineAuthorizationCallback(const std::vector<PlatformInput>& aPlayerList,
                                                   const std::vector<OnlineMultiplayerResult>& aResults) {
    // Brings the buttons back to life first, whatever the results say. An empty list then ends
    // quietly, and a single player who isn't authorized is enough to refuse. The players must
    // stand in the same order as the results, since one index serves both.
    SwitchState(ViewState::MainMenu);
    if (aResults.empty()) return Log::Info("Empty check online results");
    for (size_t i = 0; i < aResults.size(); ++i) {
        Log::Info(aPlayerList[i]->DisplayName() + " online authorization result - " + NameOf(aResults[i]));
        if (aResults[i] != OnlineMultiplayerResult::Authorized) return MenuSound::Refuse();
    }
    GameState::SelectedOption = Game_SelectedOption::ONLINE;
    Leave(SceneName::OnlineLobby);
}

// ---- The rest

void MainMenuGUI::OnOptionsBtn() {
    MenuSound::Select();
    mainGUI->SwitchState(TitleSceneGUI::ViewState::OptionsView);
}

void MainMenuGUI::OnControlsBtn() {
    // False means that this tap has only selected the row, so the view stays.
    if (!mainGUI->optionsManager->HandleButtonControl()) return;
    mainGUI->SwitchState(TitleSceneGUI::ViewState::ControlsView);
    mainGUI->controlsGUI->Init(mainGUI->WhoPressedLast());
}

void MainMenuGUI::OnTutorialBtn() {
    // Where the tutorial goes when it ends: back here, while a campaign sets the character
    // selection instead.
    TutorialController::NextScene = SceneName::TitleScreen;
    Leave(SceneName::Tutorial);
}

void MainMenuGUI::OnLeaderboardsBtn() {
    MenuSound::Select();
    // Where the platform shows a leaderboard of its own, the menu stays as it is.
    if (PlatformEnvironment::LaunchLeaderboardUI(GameLeaderboard::BestOfTrovalisMode)) return;
    // Set directly and not by SwitchState, so the extras pane and shown_ are kept for the return.
    m_curViewState = ViewState::Leaderboard;
    mobileLayout->SetActive(false);
    genericLayout->SetActive(false);
    leaderboardController->OnClosedLeaderboard.Add<&MainMenuGUI::OnLeaderboardsCloseBtn>(*this);
    leaderboardController->GenerateLeaderboard();
}

// Both the event and a button may lead here for one closing. The handler is taken off first and
// the state is tested, so the second call changes nothing.
void MainMenuGUI::OnLeaderboardsCloseBtn() {
    leaderboardController->OnClosedLeaderboard.Remove(*this);
    if (m_curViewState == ViewState::ExtrasMenu) return;
    m_curViewState = ViewState::ExtrasMenu;
    leaderboardClosedInFrame_ = Clock::FrameCount();
    leaderboardController->CloseLeaderboard();
    mobileLayout->SetActive(true);
    genericLayout->SetActive(true);
}

void MainMenuGUI::OnAchievementsBtn() {
    MenuSound::Select();
    achievementsPanel->Open();
}

void MainMenuGUI::OnMobileServiceBtn() {
    // Checks the state for itself, as a touch on this button doesn't pass through UpdateState.
    if (!PlatformEnvironment::SupportsTouchGUI() || !MenuOf(m_curViewState).pane) return;
    MenuSound::Select();
    // A press while signed out only signs in; achievements take another press. Signed in, the
    // service's own list is tried before the game's panel.
    if (!GameServices::IsSignedIn())
        GameServices::SignIn(*this, [](bool succeeded) {
            Log::Info(std::string("Mobile service sign-in: ") + (succeeded ? "True" : "False"));
        });
    else if (!GameServices::ShowAchievements())
        achievementsPanel->Open();
}

void MainMenuGUI::OnConfirmQuitBtn() {
    MenuSound::Select();
    Loop::Quit();
}
