/*
 * Sets up a stage with one rule-made player per seat and runs the game loop one frame at a time,
 * keeping lives, score and clock as it goes. The constructor settles difficulty, seed, language
 * and seats before it loads the scene. Step lets the players choose their keys, then advances the
 * game. The destructor puts back the global state that the run has changed, such as upgrades and
 * difficulty.
 */
#include "tests/support/StageRun.h"

#include <algorithm>
#include <filesystem>

#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIState.h"
#include "items/ItemNewStage.h"
#include "localization/LocalizationTool.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "tests/support/Whereabouts.h"

// 108000 frames, which are 30 minutes of play at 60 a second.
static constexpr int PLENTY_OF_LIVES = 9, MOST_FRAMES = 30 * 60 * 60;

// The path is relative, so the program must run from the directory that holds content. Numbers
// without a scene file are skipped.
std::vector<std::string> StageRun::Stages() {
    std::vector<std::string> stages;
    for (char number = '1'; number <= '8'; ++number)
        if (const std::string name = std::string("Level0") + number;
            std::filesystem::exists("content/scenes/" + name + ".json"))
            stages.push_back(name);
    return stages;
}

StageRun::StageRun(const std::string& scene, const Setup& setup) : scene_(scene) {
    GameState::currentDifficulty = setup.difficulty;
    Random::Seed(setup.seed);
    LocalizationTool::InitWithLanguage(Language::English);
    NetworkSessionManager::PlayInOfflineMode();
    GameSession::Seats seats = GameSession::FreeSeats();
    for (int i = 0; i < setup.seats; ++i) {
        const int fighter = setup.fighters[size_t(i)];
        if (setup.isUpgraded) Upgrade(fighter);
        seats[size_t(i)]->JoinGame(PlayableCharacterList::GetCharacter(fighter),
                                   PlatformEnvironment::GetConnectedControllerList()[size_t(i)]);
        seats[size_t(i)]->actionDead.Add(listener_, [this](PlayerSlot&, Vector2, bool) { ++livesLost_; });
        players_.emplace_back(i, setup.manner);
    }
    // The seventh character is the stage's digit: "Level02" gives '2' - '1' = 1, one after Level1.
    // Names must therefore have this form.
    GameSession::Create(std::move(seats)).InitGameSession(Level(int(Level::Level1) + scene.at(6) - '1'));
    Scenes::Load(scene);
    Scenes::ChangeIfAsked();
    if (setup.hasTickets) return;
    for (ItemNewStage* ticket : World::FindAll<ItemNewStage>(/*alsoInactive=*/true))
        World::Destroy(ticket->Host());
}

void StageRun::Upgrade(int fighter) {
    auto* moves = PlatformEnvironment::GetAppOwnerSaveData()->GetCharacterUpgrades(fighter);
    // The newest copy goes to the front, and the destructor restores from front to back. If both
    // seats play the same fighter, the second copy already has the upgrades; the first, with the
    // original state, is restored last and wins.
    movesBefore_.emplace(movesBefore_.begin(), moves, *moves);
    while (!moves->IsFullyUpgraded()) {
        moves->UpgradeComboPunch();
        moves->UpgradeComboKick();
        moves->UpgradeBlitzPunch();
        moves->UpgradeBlitzKick();
    }
}

StageRun::~StageRun() {
    for (const auto& [moves, before] : movesBefore_) *moves = before;
    // The players go before the world is cleared; they release their keys as they go.
    players_.clear();
    World::Clear(true);
    Rooms::Reset();
    GUIState::ResetState();
    GameState::currentDifficulty = Game_Difficulty::NORMAL;
}

// A stage may go on in another scene, behind a loading screen.
bool StageRun::IsCleared() const {
    // Compares beginnings: from "Level02", a scene named "Level02b" is still the same stage, while
    // "Level03" means it is cleared.
    const std::string& now = Scenes::Current();
    return !now.starts_with(scene_) && !now.starts_with("Loading");
}

bool StageRun::Step() {
    // The first frame passes without the players, so the scene has run once before they look at
    // it.
    if (const StageController* stage = StageController::Instance.Get(); stage && frames_ > 0) {
        score_ = 0;
        for (const auto& seat : GameSession::Instance->m_players)
            if (seat->IsInGame()) {
                // Refilled in each frame, so losses never add up to the end of the game;
                // livesLost_ counts them through the listener instead.
                seat->SetRemainingLives(PLENTY_OF_LIVES);
                score_ += seat->m_totalScore;
            }
        for (StagePlayer& player : players_) player.Play();
        // Keeps the lowest value seen; a paused clock is left out.
        if (!stage->isTimerPaused) clockLeft_ = std::min(clockLeft_, stage->GetTimeLeft());
    }
    Loop::Frame(1 / 60.f);
    return ++frames_ < MOST_FRAMES && !IsCleared();
}

std::string StageRun::Whereabouts() const {
    // The colons reach the free function, which this method's name hides.
    return "after " + std::to_string(int(Seconds())) + " s in " + ::Whereabouts();
}
