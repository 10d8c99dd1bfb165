/*
 * Keeps a game session running for the dialog test scene and lets a tester start conversations and
 * switch the language. Created replaces any earlier session with a new one, which Frame relies on.
 * From then on Frame compares each seat with the Players list and seats or drops fighters when the
 * list has changed. StartTest and ChangeLanguage are offered as methods to be called from outside.
 */
#include "debug/DialogsTestSceneController.h"

#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/object/World.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(DialogsTestSceneController, Component,
         FIELDS(Players, Level, EventTargets, Dialog, LanguageLabel, camera),
         METHODS(StartTest, ChangeLanguage))

void DialogsTestSceneController::Created() {
    if (GameSession::Instance) World::Destroy(GameSession::Instance->Host());
    GameSession::Create(GameSession::FreeSeats()).InitGameSession(Level);
    LocalizationTool::InitWithLanguage(LocalizationTool::CurrentLanguage());
    ShowLanguage();
}

void DialogsTestSceneController::Started() {
    if (camera) camera->SetActive(true);
}

void DialogsTestSceneController::Frame() {
    for (const auto& seat : GameSession::Instance->m_players) FollowPlayer(*seat);
}

void DialogsTestSceneController::FollowPlayer(PlayerSlot& seat) {
    // A seat past the end of Players counts as empty, so shortening the list drops its fighter in
    // the next frame.
    const size_t place = size_t(seat.m_slotIdx);
    NormalPlayerController* wanted = place < Players.size() ? Players[place].Get() : nullptr;
    if (_currentPlayers[place] == wanted) return;
    if (_currentPlayers[place]) {
        _currentPlayers[place]->RemovePlayerInGlobalList();
        seat.DropFromGame();
    }
    // Remembered even when null, so that each change is handled once and not in every frame.
    _currentPlayers[place] = wanted;
    if (!wanted) return;
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    // Each seat gets the first connected controller; without one the seat still joins, with a null
    // device.
    const PlatformInput device = devices.empty() ? nullptr : devices.front();
    if (device) device->AssociateWithPlayer(seat.m_slotIdx);
    seat.JoinGame(PlayableCharacterList::GetCharacter(wanted->i_characterID), device);
    seat.CreateVisibleSprite(*wanted);
    wanted->input_playerInput->InputLocked(true);
}

// Counts stages from 0, while the files count from 1: level 2 opens "Dialogs/DialogsLevel03". The
// file is set before the target is told to begin.
void DialogsTestSceneController::StartTest(int level) {
    if (!Dialog || level < 0 || level >= int(EventTargets.size()) || !EventTargets[size_t(level)]) return;
    Dialog->SetDialogFile("Dialogs/DialogsLevel0" + std::to_string(level + 1));
    EventTargets[size_t(level)]->Send("Interact");
}

void DialogsTestSceneController::ChangeLanguage() {
    // Read once, before either switch; asking again in the second test would turn English to
    // Portuguese and straight back.
    const Language language = LocalizationTool::CurrentLanguage();
    if (language == Language::English) LocalizationTool::InitWithLanguage(Language::Portuguese);
    if (language == Language::Portuguese) LocalizationTool::InitWithLanguage(Language::English);
    ShowLanguage();
}

void DialogsTestSceneController::ShowLanguage() {
    if (LanguageLabel) LanguageLabel->text = LocalizationTool::IsPortuguese() ? "PORTUGUÊS" : "ENGLISH";
}
