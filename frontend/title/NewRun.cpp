/*
 * Fills the global state that a run reads when it begins, and answers which scene to load first.
 * All kinds of play go through PlayLocally, which sets mode, difficulty and cutscenes and takes
 * the network offline. A campaign needs ChooseStart before it, while Continue rebuilds the session
 * from the save.
 */
#include "frontend/title/NewRun.h"

#include "events/tutorial/TutorialController.h"
#include "frontend/shop/ShopItem.h"
#include "gui/loading/SaveScreen.h"
#include "network/NetworkSessionManager.h"
#include "platform/AnalyticsEventHelper.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

static void PlayLocally(Game_Mode mode, Game_Difficulty difficulty) {
    GameState::currentPlayMode = mode;
    GameState::currentDifficulty = difficulty;
    GameState::currentCutsceneDialogsEnabled =
        PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().CutsceneDialogsEnabled();
    GameState::isOnline = false;
    NetworkSessionManager::PlayInOfflineMode();
}

void NewRun::ChooseStart(const std::string& scene) {
    // Campaign reads this back to tell a start at the first stage from one on the map. LivesMode
    // overwrites it, so each new campaign has to choose again.
    GameState::currentLocalGameMode = scene;
    SaveScreenController::NextLevel = scene;
}

std::string NewRun::Campaign(Game_Difficulty difficulty) {
    AnalyticsEventHelper::LogEvent("Dificulty", NameOf(difficulty), 0);
    AnalyticsEventHelper::LogEvent("CAMPAIGN", "Local", 0);
    PlayLocally(Game_Mode::CAMPAIGN, difficulty);
    TutorialController::NextScene = SceneName::CharacterSelect;
    GameState::SelectedOption = Game_SelectedOption::NEW_GAME;
    // From Level01 the way leads through the tutorial, which then goes on to NextScene, the
    // character selection. From the map the tutorial is skipped.
    const bool isFromTheStart = GameState::currentLocalGameMode == SceneName::Level01;
    return isFromTheStart ? SceneName::Tutorial : SceneName::CharacterSelect;
}

// The menus' own keys and the mouse stand for the first device.
static PlatformInput DeviceOfFirstSeat(const PlatformInput& lastUsedInput) {
    const PlatformInput owner = PlatformEnvironment::GetAppOwnerInput();
    // An owner with a device of its own takes the seat. Otherwise it goes to the last used device
    // if that is connected, else to the first in the list, which must not be empty.
    if (owner != PlatformEnvironment::GetMasterInput()) return owner;
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    return std::ranges::count(devices, lastUsedInput) ? lastUsedInput : devices.front();
}

std::string NewRun::Continue(const PlatformInput& lastUsedInput) {
    const SaveData::ContinueData& run = *PlatformEnvironment::GetAppOwnerSaveData()->GetContinueData();
    const Level stage = run.InStage();
    PlayLocally(Game_Mode::CAMPAIGN, run.SelectedDifficulty());
    GameState::SelectedOption = Game_SelectedOption::CONTINUE;

    DeviceOfFirstSeat(lastUsedInput)->AssociateWithPlayer(0);
    GameSession::Seats seats;
    // Every seat gets a slot; the flag is true for those below the local limit. With a limit of 2,
    // these are seats 0 and 1.
    for (size_t i = 0; i < seats.size(); ++i)
        seats[i] = std::make_unique<PlayerSlot>(int(i), i < PlatformEnvironment::MaxLocalPlayers());
    // Must precede the score test below, which reads the saved points from this slot.
    seats[0]->SyncFromContinueData(run);
    GameSession::Create(std::move(seats));

    // A bonus stage goes straight to the save scene, without a visit to the shop.
    if (IsBonusStage(stage)) {
        SaveScreenController::NextLevel = SceneOfBonusStage(stage);
        GameState::EnteredBonusStage = stage;
        return SceneName::SaveGameScene;
    }
    SaveScreenController::NextLevel = SceneName::LevelTransitionScreen;
    const int points = GameSession::Instance->GetPlayer(0)->m_totalScore;
    // The shop opens only if the points cover an extra life; a score equal to the price is enough.
    const bool hasUseForShop = points >= ShopItem::PriceOf(ComboItem::ExtraLife, 0);
    return hasUseForShop ? SceneName::ComboShopScene : SceneName::SaveGameScene;
}

std::string NewRun::Versus() {
    PlayLocally(Game_Mode::VERSUS, Game_Difficulty::NORMAL);
    return SceneName::CharacterSelect;
}

std::string NewRun::LivesMode() {
    PlayLocally(Game_Mode::MODETROVALIS, Game_Difficulty::NORMAL);
    GameState::currentLocalGameMode = "Survival";
    return SceneName::CharacterSelect;
}
