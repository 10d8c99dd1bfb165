/*
 * Runs the title scene as a set of views: SwitchState changes the view and either shows its pane
 * or starts a routine, and Frame passes the input on to whatever serves the present view. A press
 * on the title leads to CheckSignIn, which blocks all input and then opens the main menu at once
 * or goes through SignIn and TakeAsOwner to the check of the save. The device in m_input is
 * carried along the whole way. While nobody presses, the title counts m_timeToReset down and at
 * last fades out to the splashes.
 */
#include "frontend/title/TitleSceneGUI.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "frontend/SavedSettings.h"
#include "frontend/controls/ControlsGUI.h"
#include "frontend/title/MainMenuGUI.h"
#include "frontend/title/OptionsGUI.h"
#include "frontend/title/TitleSceneController.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/session/BuildVersion.h"
#include "stage/session/SceneNames.h"

DESCRIBE(TitleSceneGUI, Component,
         FIELDS(screen, controller, mainMenuManager, saveDataManager, optionsManager, controlsGUI,
                versionInfoTxt, pressStartTxt, startKey, titleLogoAnimSprite, titlePane,
                requiresSignedInPopup, mainMenuPane, optionsPane, controlsPane,
                requiresSignedInPopup_dismissBtn, mobileServiceBtn),
         METHODS(OnTouchScreen, OnStartBtn, OnDismissRequiresSignInDialog, OnControlsBackBtn))

// Then the game shows itself again and again, and may well put the monitor to sleep.
static const Object leftAlone;

void TitleSceneGUI::Started() {
    const std::string version = BuildVersion::releaseVersion;
    versionInfoTxt->text = version.empty() ? "" : LocalizationTool::Format(IDS_TITLE_VER_INFO, {version});
    pressStartTxt->text = LocalizationTool::GetText(
        PlatformEnvironment::SupportsTouchGUI() ? IDS_TITLE_TOUCH_TO_START : IDS_HUD_PRESS_START);
    StartRoutine(BlinkPressStart());
    StartRoutine(AnimateTitleLogo());

    AchievementPopup::HasRoom.Set(true, *this);
    // These values outlive the scene, so what an earlier game left in them has to be put back on
    // each return to the title.
    GameState::isOnline = false;
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
    GameState::EnteredBonusStage = Level::None;
    // SwitchState would do nothing here, as m_curViewState begins as TitleView, so the pane is
    // shown directly.
    ShowPane(titlePane);
    RestartIdleTime();
    PlatformEnvironment::SetRichPresence(RichPresence::InMenus,
                                         PlatformEnvironment::GetAppOwnerInput().get());
}

// ---- Views

void TitleSceneGUI::ShowPane(const Ref<SceneObject>& pane) {
    // m_curPane is empty on the first call. Showing the present pane again doesn't switch it off
    // in between.
    if (m_curPane && m_curPane != pane) m_curPane->SetActive(false);
    m_curPane = pane;
    pane->SetActive(true);
    mobileServiceBtn->SetActive(pane == mainMenuPane && PlatformEnvironment::SupportsTouchGUI());
}

void TitleSceneGUI::SwitchState(ViewState state) {
    Log::Info("switch state: " + NameOf(m_curViewState) + " -> " + NameOf(state));
    // Asking for the present view again must not start its routine a second time.
    if (state == m_curViewState) return;
    m_curViewState = state;
    switch (state) {
        case ViewState::TitleView:
            RestartIdleTime();
            return ShowPane(titlePane);
        // This view and the check of the save bring no pane of their own; the one before stays up
        // while their routine runs.
        case ViewState::SignInModalView:
            StartRoutine(CheckSignIn());
            return;
        case ViewState::RequiresSignInDialogView:
            return ShowPane(requiresSignedInPopup);
        case ViewState::CheckingSaveDataView:
            StartRoutine(controller->LoadData(saveDataManager));
            return;
        case ViewState::MainMenuView:
            mainMenuManager->ShowMiniLogo();
            controller->DeactivateTitleScreenTouchEvent();
            return ShowPane(mainMenuPane);
        case ViewState::OptionsView:
            return ShowPane(optionsPane);
        case ViewState::ControlsView:
            return ShowPane(controlsPane);
        case ViewState::SaveDataCorruptedDialogView:
            return;
    }
}

void TitleSceneGUI::Frame() {
    MasterInput& master = *PlatformEnvironment::GetMasterInput();
    master.UpdatePressingInputs();
    switch (m_curViewState) {
        case ViewState::TitleView:
            return UpdateTitle(master);
        case ViewState::RequiresSignInDialogView:
            if (master.GUIActionPress(m_input)) requiresSignedInPopup_dismissBtn->SimulateClick();
            return;
        case ViewState::CheckingSaveDataView:
            return saveDataManager->UpdateState(m_input);
        case ViewState::MainMenuView:
            return mainMenuManager->UpdateState(master, m_input);
        case ViewState::OptionsView:
            return optionsManager->UpdateState(master, m_input);
        case ViewState::ControlsView:
            return controlsGUI->UpdateState();
        default:
            return;
    }
}

void TitleSceneGUI::OnControlsBackBtn() {
    // The controls may refuse to be left; then the view stays and no sound is played.
    if (!controlsGUI->SelectedBack()) return;
    MenuSound::Back();
    SwitchState(ViewState::OptionsView);
}

// ---- The title

// Nobody can tell where start is on a pad that SDL doesn't know.
static bool IsAnyButtonPressed(PlatformInput& who) {
    // The first device in the list with a pressed button wins. If there is none, who keeps its old
    // value.
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList()) {
        if (!MenuKeys::IsAnyPadButtonPressed(*device)) continue;
        who = device;
        return true;
    }
    return false;
}

void TitleSceneGUI::UpdateTitle(MasterInput& master) {
    // Many a pad's key is called just what the text above it says.
    startKey->visible = KeyLabel::Of(*DeviceInUse(), INPUT_TYPE::START).text != "START";
    // Reset blocks the input too, so this also keeps a countdown that has run out from starting it
    // again during the fade.
    if (GUIState::IsAllInputBlocked()) return;
    if (master.StartPress(m_input) || master.GUIActionPress(m_input) || IsAnyButtonPressed(m_input)) {
        // With a single user only the owner's device gets in, unless the owner is the master input
        // itself. A press from another pad is passed over and the countdown goes on.
        const PlatformInput owner = PlatformEnvironment::GetAppOwnerInput();
        const bool hasManyUsers = PlatformEnvironment::UserManagementMode() == UserMode::MultiUser;
        if (hasManyUsers || owner == m_input || owner.get() == &master)
            return SwitchState(ViewState::SignInModalView);
    }
    m_timeToReset -= Clock::Delta();
    if (m_timeToReset < 0) StartRoutine(Reset());
}

void TitleSceneGUI::OnTouchScreen() {
    if (PlatformEnvironment::SupportsTouchGUI()) OnStartBtn();
}

void TitleSceneGUI::OnStartBtn() {
    // The button can be clicked in other views or during a fade, so both are checked before
    // anything changes.
    if (m_curViewState != ViewState::TitleView || GUIState::IsAllInputBlocked()) return;
    // A click names no device, so the app's owner is taken as the one who pressed.
    m_input = PlatformEnvironment::GetAppOwnerInput();
    SwitchState(ViewState::SignInModalView);
}

void TitleSceneGUI::RestartIdleTime() {
    constexpr float AFTER_THE_TUNE = 3;
    // A tune of 60 seconds gives 63 seconds until the reset.
    m_timeToReset = screen->bgm->Length() + AFTER_THE_TUNE;
}

// Never ends by itself, so it blinks on through the other views too. The text changes once a
// second and stays hidden while input is blocked.
Routine TitleSceneGUI::BlinkPressStart() {
    for (bool isOn = true;; isOn = !isOn) {
        co_await WaitSeconds{1};
        pressStartTxt->Host().SetActive(isOn && !GUIState::IsAllInputBlocked());
    }
}

Routine TitleSceneGUI::AnimateTitleLogo() {
    co_await NextFrame{};
    while (true) {
        // Chosen anew in each round, so a change of language shows the next time the logo plays.
        // The wait below holds its own copy of the name and asks for the clip that was started.
        const char* clip = LocalizationTool::IsPortuguese() ? "TitleLogo_BR" : "TitleLogo";
        titleLogoAnimSprite->Play(clip);
        co_await WaitUntil{[this, clip] { return !titleLogoAnimSprite->IsPlaying(clip); }};
        co_await WaitSeconds{2};
    }
}

// ---- Signing in

Routine TitleSceneGUI::CheckSignIn() {
    // Takes back what Reset has lifted. Both use the static leftAlone as the key, since the scene
    // that lifted it is gone by the time somebody presses.
    Loop::StaysAwake.Lift(false, leftAlone);
    // Stays on until OpenMainMenu lifts it, or the callback in SignIn when nobody has signed in.
    GUIState::SetAllInputBlocked(true);
    MenuSound::Select();
    co_await WaitUntil{[] { return !AudioPlayerMenus::Instance->IsSFXPlaying(); }};
    co_await WaitSeconds{0.3f};
    const PlatformInput owner = PlatformEnvironment::GetAppOwnerInput();
    // Only the last of these three ways can lead to the check of the save; the other two open the
    // menu straight away.
    if (!PlatformEnvironment::RequiresSignedIn()) {
        Log::Info("MainMenu directly");
        OpenMainMenu();
    } else if (owner) {
        Log::Info("Onwer Input used: " + owner->DisplayName());
        owner->AssociateWithPlayer(0);
        OpenMainMenu();
    } else {
        SignIn();
    }
}

void TitleSceneGUI::SignIn() {
    // A device that already has a user becomes the owner without a prompt. Otherwise the answer
    // comes later, in the callback, and the device it brings is tested again, as it may still have
    // no user.
    if (PlatformEnvironment::InputHasAnyUserConnected(m_input.get())) {
        Log::Info("Input promoted as Onwer : " + m_input->DisplayName());
        return TakeAsOwner(m_input);
    }
    PlatformEnvironment::RequestUserSigninForInput(m_input, *this, [this](const PlatformInput& device, int) {
        Log::Info("event received");
        if (PlatformEnvironment::InputHasAnyUserConnected(device.get())) {
            Log::Info("SignedIn and Input promoted as Onwer : " + device->DisplayName());
            return TakeAsOwner(device);
        }
        SwitchState(ViewState::RequiresSignInDialogView);
        // OpenMainMenu isn't reached this way, so the block from CheckSignIn has to be lifted
        // here.
        GUIState::SetAllInputBlocked(false);
    });
}

void TitleSceneGUI::TakeAsOwner(const PlatformInput& device) {
    PlatformEnvironment::PromoteAsAppOwner(device);
    device->AssociateWithPlayer(0);
    // Started may have set this while there was no owner yet, so it is set again for the new one.
    PlatformEnvironment::SetRichPresence(RichPresence::InMenus, device.get());
    SwitchState(ViewState::CheckingSaveDataView);
}

void TitleSceneGUI::OnDismissRequiresSignInDialog() {
    // This also restarts the idle time, and the next press goes through the whole sign-in again.
    SwitchState(ViewState::TitleView);
    MenuSound::Move();
}

// Coming back from the options needs only SwitchState; the set-up below belongs to the first
// opening. Input is let in last, when both menus and the controls are ready.
void TitleSceneGUI::OpenMainMenu() {
    SwitchState(ViewState::MainMenuView);
    mainMenuManager->Config();
    mainMenuManager->SetOpener(m_input);
    optionsManager->Config();
    SavedSettings::RestoreControls();
    GUIState::SetAllInputBlocked(false);
}

// ---- Leaving

Routine TitleSceneGUI::ChangeScene(std::string scene) {
    // The name is passed by value because the routine goes on after its caller has returned; a
    // reference could be dead by the time of the load.
    co_await screen->FadeOut(/*endsTune=*/scene == SceneName::Credits);
    TempLoadAsync::Load(scene);
}

Routine TitleSceneGUI::Reset() {
    Loop::StaysAwake.Lift(true, leftAlone);
    constexpr float STEP = 0.01f;  // of each frame
    GUIState::SetAllInputBlocked(true);
    co_await GUIState::FadeOutWithMusic(*screen->screenFade, STEP);
    Scenes::Load(SceneName::Splashes);
}
