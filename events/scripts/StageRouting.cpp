#include "events/scripts/StageRouting.h"

#include "engine/log/Log.h"
#include "engine/service/Rooms.h"
#include "gui/loading/TempLoadAsync.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"
#include "stage/session/SceneNames.h"

static const std::string SHOP = SceneName::ComboShopScene, END = SceneName::Splashes,
                         STAGE_SELECT = SceneName::LevelSelectScreen;

static std::string EnterBonusStage(Level bonus) {
    TempLoadAsync::SetLevelName(SceneOfBonusStage(bonus));
    return SceneName::LoadingAsync;
}

static void CommitSaves() {
    for (const PlayerSlot* seat : SeatsInGame())
        PlatformEnvironment::CommitSaveData(seat->m_playerInput, /*aQuick=*/true);
}

// A whole stage lies before the next place where the run is saved.
static void SaveRun() {
    for (const PlayerSlot* seat : SeatsInGame()) UpdateSavedRun(*seat);
    CommitSaves();
}

static void UnlockBonusStage(Level bonus) {
    for (const PlayerSlot* seat : SeatsInGame())
        if (SaveData* save = seat->PlayerSaveData()) save->UnlockEXLevel(bonus);
}

static std::string LeadOnFromStage(SaveData& owners, SaveData::ContinueData& run, Level played) {
    const Level next = Level(int(played) + 1), bonus = GameState::EnteredBonusStage;
    owners.SetStageProgressForDifficulty(GameState::currentDifficulty, next);
    run.SetCurStage(IsBonusStage(bonus) ? bonus : next);
    if (!IsBonusStage(bonus)) return SHOP;
    SaveRun();
    return EnterBonusStage(bonus);
}

static std::string LeadOnFromBonusStage(SaveData::ContinueData& run) {
    const Level entered = GameState::EnteredBonusStage;
    GameState::EnteredBonusStage = Level::None;
    if (entered == Level::None || !run.IsAvailable()) {  // it was played by itself
        SaveRun();
        return STAGE_SELECT;
    }
    if (entered == Level::LevelEX1) run.SetCurStage(Level::Level5);
    if (entered == Level::LevelEX2) run.SetCurStage(Level::Level3);
    return SHOP;
}

// The room tells what is played and what comes next. Others have written that: it can be anything.
static std::string LeadOnOnline(SaveData* owners) {
    const Properties& room = Rooms::RoomProperties();
    const Level next = Level(room.Get<int>(NetworkSessionManager::KEY_NEXT_LEVEL).value_or(int(Level::None)));
    const Level played = Level(room.Get<int>(NetworkSessionManager::KEY_LEVEL).value_or(int(Level::None)));
    if (next == Level::None) return END;
    if (next > Level::LevelEX2 || played > Level::LevelEX2) {
        Log::Error("The room leads from stage " + std::to_string(int(played)) + " to " +
                   std::to_string(int(next)) + ".");
        return END;
    }
    const auto difficulty = room.Get<int>(NetworkSessionManager::KEY_DIFFICULT);
    const bool isKnown = difficulty && *difficulty >= 0 && *difficulty <= int(Game_Difficulty::ELITE);
    if (owners && isKnown && played >= Level::Level1 && played < Level::Level6)
        owners->SetStageProgressForDifficulty(Game_Difficulty(*difficulty), Level(int(played) + 1));
    if (!IsBonusStage(next)) return SHOP;
    CommitSaves();
    return EnterBonusStage(next);
}

std::string StageRouting::LeadOn() {
    if (IsBonusStage(GameState::EnteredBonusStage)) UnlockBonusStage(GameState::EnteredBonusStage);
    SaveData* owners = PlatformEnvironment::GetAppOwnerSaveData();
    if (GameState::isOnline) return LeadOnOnline(owners);
    SaveData::ContinueData* run = owners ? owners->GetContinueData() : nullptr;
    if (!run) return END;
    const Level played = run->InStage();
    if (played >= Level::Level1 && played < Level::Level6) return LeadOnFromStage(*owners, *run, played);
    return IsBonusStage(played) ? LeadOnFromBonusStage(*run) : END;
}
