/*
 * Takes the game from its first scene to the splashes. LaunchGameGUI drives the order: it awaits
 * the platform and a first language, hooks itself up for save failures, then awaits the
 * controller's Init, which reads the save and applies it. A failure swaps the main panel for a
 * warning, and the sequence waits until that is dismissed.
 */
#include "frontend/boot/LaunchGame.h"

#include "engine/desktop/FullScreen.h"
#include "engine/object/Scenes.h"
#include "engine/render/Painter.h"
#include "frontend/SavedSettings.h"
#include "frontend/boot/SceneHelpers.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "platform/AnalyticsEventHelper.h"
#include "stage/session/SceneNames.h"

DESCRIBE(LaunchGameController, SaveCheck, FIELDS(), METHODS())
DESCRIBE(LaunchGameGUI, Component, FIELDS(controller, mainPanel, warningDialogPanel),
         METHODS(OnDismissWarningDialog))

// Also lets the desktop end the reading of the save that it begins by itself.
static constexpr WaitSeconds SETTLE{1};

// ---- The sequence

Routine LaunchGameController::LaunchPlatformEnvironment() {
    PlatformEnvironment::GetMasterInput();  // the first use starts the platform
    co_await SETTLE;
    const Language language = SavedSettings::FirstLanguage();
    Log::Info("Start Language: " + NameOf(language));
    const Vector2 size = Painter::WindowSize();
    Log::Info("Start resolution: " + std::to_string(int(size.x)) + "x" + std::to_string(int(size.y)) +
              (FullScreen::IsOn() ? " - Fullscreen" : " - Windowed"));
    // A provisional choice, so that the screen and any warning have words before the save is read.
    LocalizationTool::InitWithLanguage(language);
    Get<RefreshLocalizedStrings>()->ForceRefresh();
}

Routine LaunchGameController::Init() {
    co_await SETTLE;
    const bool hasManyUsers = PlatformEnvironment::UserManagementMode() == UserMode::MultiUser;
    // With many users and nobody signed in there is no owner whose save could be read.
    if (hasManyUsers && !PlatformEnvironment::GetAppOwnerInput()) {
        Log::Info("Directly splashes");
        Scenes::Load(SceneName::Splashes);  // the title reads the save of whoever signs in
        co_return;
    }
    co_await LoadData();
}

Routine LaunchGameController::LoadData() {
    co_await LoadOrCreateSave();
    // A first save has just been written. Loading the same scene again runs the whole sequence
    // anew, and this time the save is found and applied.
    if (!WasSaveFound()) {
        Scenes::Load(Scenes::Current());
        co_return;
    }
    SavedSettings::Apply();
    AchievementPopup::ShowUntold();
    // The save may have changed the language since the labels were first filled.
    Get<RefreshLocalizedStrings>()->ForceRefresh();
    co_await SETTLE;
    AnalyticsEventHelper::LogEvent("GameRun", "Start", 0);
    PlatformEnvironment::SetRichPresence(RichPresence::InMenus,
                                         PlatformEnvironment::GetAppOwnerInput().get());
    Scenes::Load(SceneName::Splashes);
}

// ---- What is seen of it

void LaunchGameGUI::Created() {
    warningDialogPanel->Host().SetActive(false);
    mainPanel->SetActive(LocalizationTool::Count() > 0);  // it has words from the second time on
    GUIState::SetAllInputBlocked(true);
}

Routine LaunchGameGUI::Init() {
    co_await controller->LaunchPlatformEnvironment();
    // Has to be set before Init: SaveCheck passes over a failure when it has no callback to tell.
    controller->SetResultCallback(std::bind_front(&LaunchGameGUI::OnResultCallback, this));
    mainPanel->SetActive(true);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
    co_await controller->Init();
}

// The owner is asked for anew each frame, so the dialog follows a change of owner.
void LaunchGameGUI::Frame() { warningDialogPanel->UpdateState(PlatformEnvironment::GetAppOwnerInput()); }

void LaunchGameGUI::OnResultCallback(SaveCheck::Mode mode, SaveData::Result result) {
    mainPanel->SetActive(false);
    warningDialogPanel->Open(mode, result);
}

void LaunchGameGUI::OnDismissWarningDialog() {
    warningDialogPanel->Close();
    mainPanel->SetActive(true);
    // Clears the flag on which LoadOrCreateSave is waiting; without this call the launch would
    // stand still.
    controller->ContinueOperation();
}
