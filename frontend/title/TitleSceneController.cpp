/*
 * Clears away what an earlier game has left, loads the save and then opens the main menu. Created
 * does the clearing. LoadData reads the save, applies its settings and reports to the
 * TitleSceneCheckSaveDataGUI, which passes control to the title's GUI.
 */
#include "frontend/title/TitleSceneController.h"

#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "frontend/SavedSettings.h"
#include "frontend/title/TitleSceneGUI.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPoolBridge.h"
#include "network/NetworkSessionManager.h"
#include "stage/session/GameSession.h"

DESCRIBE(TitleSceneController, SaveCheck, FIELDS(m_screenTouchEvent), METHODS())
DESCRIBE(TitleSceneCheckSaveDataGUI, Component, FIELDS(mainGUI, controller, warningDialogPanel),
         METHODS(OnDismissWarningDialog))

void TitleSceneController::Created() {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    // Takes every device off its seat, so that the next run can assign them afresh.
    for (const PlatformInput& device : devices) device->AssociateWithPlayer(-1);
    if (GameSession::Instance) {
        // The save is about to be read anew, and a lost line has brought nobody past a place that writes it.
        PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
        World::Destroy(GameSession::Instance->Host());
    }
    // Comes before the test of the room's state, so that only a connection still left after it is
    // cut.
    NetworkSessionManager::PlayInOnlineMode();  // leaves the room of a local game
    if (Rooms::GetState() != Rooms::State::Disconnected) Rooms::Disconnect();
    for (const PlatformInput& device : devices) PlatformEnvironment::LeaveMultiplayerOnlineSession(device);
    if (NetworkEventManager::instance) World::Destroy(NetworkEventManager::instance->Host());
    if (NetworkPoolBridge::Instance) World::Destroy(NetworkPoolBridge::Instance->Host());
    if (!PlatformEnvironment::SupportsTouchGUI()) return;
    Log::Info("Activating touch event");
    m_screenTouchEvent->SetActive(true);
}

void TitleSceneController::DeactivateTitleScreenTouchEvent() {
    Log::Info("Deactivating touch event");
    m_screenTouchEvent->SetActive(false);
}

Routine TitleSceneController::LoadData(Ref<TitleSceneCheckSaveDataGUI> manager) {
    // Tries again until a save was found or made; nothing after the loop runs without one.
    do co_await LoadOrCreateSave();
    while (!WasSaveFound());
    // Settings are applied before OperationDone, so the menu opens with them in force.
    SavedSettings::Apply();
    co_await WaitSeconds{1};
    manager->OperationDone();
}

void TitleSceneCheckSaveDataGUI::Started() {
    controller->SetResultCallback(std::bind_front(&TitleSceneCheckSaveDataGUI::OnResultCallback, this));
}

void TitleSceneCheckSaveDataGUI::OnDismissWarningDialog() {
    warningDialogPanel->Close();
    // The load goes on only once the player has dismissed the warning.
    controller->ContinueOperation();
}

void TitleSceneCheckSaveDataGUI::OperationDone() {
    Log::Info("Operation Done");
    mainGUI->OpenMainMenu();
}
