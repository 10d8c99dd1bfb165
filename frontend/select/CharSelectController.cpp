#include "frontend/select/CharSelectController.h"

#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "stage/session/GameVersusSession.h"
#include "stage/session/SavedRun.h"
#include "stage/session/SceneNames.h"

DESCRIBE(CharSelectController, Component, FIELDS(), METHODS())

static const std::string MAP = SceneName::LevelSelectScreen, BRIDGE = SceneName::ModeTrovalis_Level06;

int CharSelectController::AvailableSlots() const {
    return std::min(int(PlatformEnvironment::MaxLocalPlayers()), GameState::kMaxPlayerSlots);
}

void CharSelectController::AssignSelectedCharacter(int aPlayerIdx, PlayableCharacter& aChar) {
    Log::Info("Player" + std::to_string(aPlayerIdx + 1) + " as " + aChar.characterName());
    choices_[size_t(aPlayerIdx)].character = &aChar;
}

void CharSelectController::AssignSelectedInput(int aPlayerIdx, const PlatformInput& aInput) {
    choices_[size_t(aPlayerIdx)].input = aInput;
    aInput->AssociateWithPlayer(aPlayerIdx);
}

void CharSelectController::AssignOnlineInfo(int aPlayerIdx, const std::string& aNickName,
                                            const std::string& aUid) {
    choices_[size_t(aPlayerIdx)].nickName = aNickName;
    choices_[size_t(aPlayerIdx)].uid = aUid;
}

// A seat that nobody took stays open where somebody could still join in.
GameSession::Seats CharSelectController::TakeSeats() const {
    GameSession::Seats seats = GameSession::FreeSeats();
    for (size_t i = 0; i < seats.size(); ++i) {
        const Choice& choice = choices_[i];
        if (choice.character && BeginsAtLastFighters()) lastFighters[i] = choice.character->characterID;
        if (choice.character)
            seats[i]->JoinGame(choice.character.Get(), choice.input, choice.nickName, choice.uid);
        else if (GameState::isOnline || int(i) >= AvailableSlots())
            seats[i]->DropFromGame();
    }
    return seats;
}

static void PrepareLocalRun() {
    if (!Rooms::InRoom()) NetworkSessionManager::PlayInOfflineMode();
    const Game_Mode mode = GameState::currentPlayMode;
    if (mode == Game_Mode::MODETROVALIS) SaveScreenController::NextLevel = BRIDGE;
    if (mode == Game_Mode::VERSUS || SaveScreenController::NextLevel.empty())
        SaveScreenController::NextLevel = MAP;

    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    if (!save) return;
    GameState::currentCutsceneDialogsEnabled = save->GetPreferences().CutsceneDialogsEnabled();
    save->PreviousAmountXP = save->AmountXP();
    if (mode == Game_Mode::CAMPAIGN && GameState::currentLocalGameMode == SceneName::Level01)
        BeginSavedRun(Level::Level1);
}

static void PrepareOnlineRun() {
    const Properties& room = Rooms::RoomProperties();
    GameState::currentCutsceneDialogsEnabled =
        room.Get<bool>(NetworkSessionManager::KEY_DIALOG).value_or(false);
    const auto difficulty = room.Get<Game_Difficulty>(NetworkSessionManager::KEY_DIFFICULT);
    if (difficulty >= Game_Difficulty::OKKO && difficulty <= Game_Difficulty::ELITE)
        GameState::currentDifficulty = *difficulty;

    const bool endless = GameState::currentPlayMode == Game_Mode::MODETROVALIS;
    SaveScreenController::NextLevel = endless ? BRIDGE : MAP;
    NetworkEventManager* network = NetworkEventManager::instance.Get();
    if (!network || !Rooms::InRoom()) return;
    if (!endless) network->CurrentOnlineGameState = NetworkEventManager::OnlineGameState::LevelSelectScreen;
    if (Rooms::IsMaster()) {
        network->SetCurrentLevel(endless ? Level::None : Level::LevelSelect);
        Rooms::SetOpen(false);
        Rooms::SetVisible(false);
    } else {
        network->ActivePlatforms = room.Get<int>(NetworkSessionManager::KEY_PLATFORM_FLAG)
                                       .value_or(PlatformEnvironment::CurrentPlatformFlag());
    }
}

void CharSelectController::InitGameplay() {
    if (GameSession::Instance) World::Destroy(GameSession::Instance->Host());
    GameSession& session = GameState::currentPlayMode == Game_Mode::VERSUS
                               ? GameVersusSession::CreateVersus(TakeSeats())
                               : GameSession::Create(TakeSeats());
    World::KeepAcrossScenes(session.Host());
    if (GameState::isOnline)
        PrepareOnlineRun();
    else
        PrepareLocalRun();
    GUIState::SetAllInputBlocked(true);
    LoadingLevel::Load(SceneName::SaveGameScene);
}
