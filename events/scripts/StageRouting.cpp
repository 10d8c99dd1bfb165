#include "events/scripts/StageRouting.h"

#include "engine/log/Log.h"
#include "engine/service/Rooms.h"
#include "frontend/loading/TempLoadAsync.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"

static const std::string SHOP = "ComboShopScene", END = "Splashes", STAGE_SELECT = "LevelSelectScreen";

static bool IsBonus(Level level) { return level == Level::LevelEX1 || level == Level::LevelEX2; }

static std::string EnterBonusStage(Level bonus) {
    TempLoadAsync::SetLevelName(bonus == Level::LevelEX1 ? "Level07" : "Level08");
    return "LoadingAsync";
}

template<class Action>
static void ForSeatsInGame(Action action) {
    if (!GameSession::Instance) return;
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat->IsInGame()) action(*seat);
}

static void CommitSaves() {
    ForSeatsInGame([](PlayerSlot& seat) { PlatformEnvironment::CommitSaveData(seat.m_playerInput, true); });
}

// A whole stage lies before the next place where the run is saved.
static void SaveRun() {
    ForSeatsInGame(UpdateSavedRun);
    CommitSaves();
}

static void UnlockBonusStage(Level bonus) {
    ForSeatsInGame([&](PlayerSlot& seat) {
        if (SaveData* save = seat.PlayerSaveData()) save->UnlockEXLevel(bonus);
    });
}

static std::string LeadOnFromStage(SaveData& owners, SaveData::ContinueData& run, Level played) {
    const Level next = Level(int(played) + 1), bonus = GameState::EnteredBonusStage;
    owners.SetStageProgressForDifficulty(GameState::currentDifficulty, next);
    run.SetCurStage(IsBonus(bonus) ? bonus : next);
    if (!IsBonus(bonus)) return SHOP;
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
    const Level next = Level(room.Get<int>("NextLevel").value_or(int(Level::None)));
    const Level played = Level(room.Get<int>("Level").value_or(int(Level::None)));
    if (next == Level::None) return END;
    if (next > Level::LevelEX2 || played > Level::LevelEX2) {
        Log::Error("The room leads from stage " + std::to_string(int(played)) + " to " +
                   std::to_string(int(next)) + ".");
        return END;
    }
    const auto difficulty = room.Get<int>("Difficult");
    const bool isKnown = difficulty && *difficulty >= 0 && *difficulty <= int(Game_Difficulty::ELITE);
    if (owners && isKnown && played >= Level::Level1 && played < Level::Level6)
        owners->SetStageProgressForDifficulty(Game_Difficulty(*difficulty), Level(int(played) + 1));
    if (!IsBonus(next)) return SHOP;
    CommitSaves();
    return EnterBonusStage(next);
}

std::string StageRouting::LeadOn() {
    if (IsBonus(GameState::EnteredBonusStage)) UnlockBonusStage(GameState::EnteredBonusStage);
    SaveData* owners = PlatformEnvironment::GetAppOwnerSaveData();
    if (GameState::isOnline) return LeadOnOnline(owners);
    SaveData::ContinueData* run = owners ? owners->GetContinueData() : nullptr;
    if (!run) return END;
    const Level played = run->InStage();
    if (played >= Level::Level1 && played < Level::Level6) return LeadOnFromStage(*owners, *run, played);
    return IsBonus(played) ? LeadOnFromBonusStage(*run) : END;
}
