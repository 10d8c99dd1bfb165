#include "gui/loading/SaveScreen.h"

#include "engine/service/Rooms.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "stage/session/GameSession.h"

DESCRIBE(SaveScreenController, Component, FIELDS(), METHODS())
DESCRIBE(SaveScreenGUI, Component, FIELDS(controller, mainPanel, warningDialogPanel),
         METHODS(OnDismissWarningDialog))

// ---- The sequence

void SaveScreenController::Created() {
    Rooms::SetPaused(true);
    PlatformEnvironment::SAVE_DATA_FINISHED_SAVING.Add<&SaveScreenController::OnSaveTaskResult>(*this);
}

static std::vector<PlatformInput> LocalPlayers() {
    std::vector<PlatformInput> devices;
    for (const PlayerSlot* seat : SeatsInGame())
        if (seat->m_playerInput && !seat->IsRemote()) devices.push_back(seat->m_playerInput);
    return devices;
}

Routine SaveScreenController::SaveAllData() {
    constexpr float TIME_TO_READ = 1;
    const std::vector<PlatformInput> players = LocalPlayers();
    Log::Info("Total to Save: " + std::to_string(players.size()));
    for (const PlatformInput& player : players) {
        m_currentUser = player;
        PlatformEnvironment::GetSaveDataForPlayerInput(player.get())->IncreaseCommitVal();
        PlatformEnvironment::CommitSaveData(player, /*aQuick=*/false);
        co_await WaitUntil{[this] { return !m_currentUser && !m_waitDialogDismiss; }};
        co_await NextFrame{};
    }
    PlatformEnvironment::SAVE_DATA_FINISHED_SAVING.Remove(*this);
    co_await WaitSeconds{TIME_TO_READ};
    TempLoadAsync::Load(NextLevel);
}

// It may also be the result of somebody else's quick save.
void SaveScreenController::OnSaveTaskResult(const PlatformInput& device, SaveData::Result result) {
    const std::string player = device ? "Player " + std::to_string(device->PlayerID() + 1) + " - " : "";
    Log::Info(player + "Save result: " + NameOf(result));
    if (!device || device == m_currentUser) m_currentUser = nullptr;
    if (result == SaveData::Result::Success || result == SaveData::Result::TaskIgnored || !m_resultCallback)
        return;
    m_resultCallback(device, result);
    m_waitDialogDismiss = true;
}

// ---- What is seen of it

void SaveScreenGUI::Created() {
    controller->SetResultCallback(std::bind_front(&SaveScreenGUI::OnResultCallback, this));
    GUIState::ResetState();
}

void SaveScreenGUI::OnResultCallback(const PlatformInput& device, SaveData::Result result) {
    const bool isSeated = device && device->PlayerID() >= 0;
    mainPanel->SetActive(false);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
    warningDialogPanel->Open(SaveWarningDialog::Mode::CreatingSave, result,
                             isSeated ? "P" + std::to_string(device->PlayerID() + 1) + " - " : "");
}

// Anybody may: the seat's own pad could be gone.
void SaveScreenGUI::Frame() { warningDialogPanel->UpdateState(PlatformEnvironment::GetMasterInput()); }

void SaveScreenGUI::OnDismissWarningDialog() {
    warningDialogPanel->Close();
    mainPanel->SetActive(true);
    controller->ContinueOperation();
}
