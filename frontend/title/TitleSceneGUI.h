// The scene "TitleScreen", to which all play returns: the title, and after a press the main menu, the options
// and the controls as its panes. Left alone, it goes back to the splashes.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "gui/widgets/ButtonHints.h"
#include "gui/widgets/MenuScreen.h"
#include "platform/PlatformEnvironment.h"

class ControlsGUI;
class MainMenuGUI;
class OptionsGUI;
class TitleSceneCheckSaveDataGUI;
class TitleSceneController;

class TitleSceneGUI : public Component {
public:
    enum class ViewState {
        TitleView,
        SignInModalView,
        RequiresSignInDialogView,
        CheckingSaveDataView,
        MainMenuView,
        OptionsView,
        ControlsView,
        SaveDataCorruptedDialogView,
    };

    // Content.
    Ref<MenuScreen> screen;  // has the fade and the tune
    Ref<TitleSceneController> controller;
    Ref<MainMenuGUI> mainMenuManager;
    Ref<TitleSceneCheckSaveDataGUI> saveDataManager;
    Ref<OptionsGUI> optionsManager;
    Ref<ControlsGUI> controlsGUI;
    Ref<TextMesh> versionInfoTxt, pressStartTxt;
    Ref<ButtonHints> startKey;
    Ref<SpriteAnimator> titleLogoAnimSprite;
    Ref<SceneObject> titlePane, requiresSignedInPopup, mainMenuPane, optionsPane, controlsPane;
    Ref<GUIButtonDispatcher> requiresSignedInPopup_dismissBtn;
    Ref<SceneObject> mobileServiceBtn;

    ViewState State() const { return m_curViewState; }
    const PlatformInput& WhoPressedLast() const { return m_input; }
    void SwitchState(ViewState state);
    void OpenMainMenu();  // for the first time, when the save is ready
    Routine ChangeScene(std::string scene);

    // Its buttons.
    void OnTouchScreen();
    void OnStartBtn();
    void OnDismissRequiresSignInDialog();
    void OnControlsBackBtn();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void ShowPane(const Ref<SceneObject>& pane);
    void UpdateTitle(MasterInput& master);
    void RestartIdleTime();
    Routine CheckSignIn();
    void SignIn();
    void TakeAsOwner(const PlatformInput& device);
    Routine Reset();
    Routine BlinkPressStart();
    Routine AnimateTitleLogo();

    ViewState m_curViewState = ViewState::TitleView;
    Ref<SceneObject> m_curPane;
    PlatformInput m_input;
    float m_timeToReset = 0;  // seconds
};
NAMED_VALUES(TitleSceneGUI::ViewState, TitleView, SignInModalView, RequiresSignInDialogView,
             CheckingSaveDataView, MainMenuView, OptionsView, ControlsView, SaveDataCorruptedDialogView)
