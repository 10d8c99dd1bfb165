/*
 * Works out which scene follows a cleared stage and writes the progress into the save and the run.
 * RecordClear does the work through Record, which splits into online play, bonus stages, ordinary
 * stages and the end of the campaign, and keeps the answer in wayOn and the stage in cleared.
 * LeadOn hands out that answer offline while the same stage is still there; otherwise it records
 * first.
 */
#include "events/scripts/StageRouting.h"

#include "engine/log/Log.h"
#include "engine/service/Rooms.h"
#include "events/scripts/Winners.h"
#include "gui/loading/TempLoadAsync.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "stage/session/SavedRun.h"
#include "stage/session/SceneNames.h"

static const std::string SHOP = SceneName::ComboShopScene, END = SceneName::Splashes,
                         STAGE_SELECT = SceneName::LevelSelectScreen;

// The scene to load is the loading screen, so the name of the bonus stage has to be left with
// TempLoadAsync first.
static std::string EnterBonusStage(Level bonus) {
    TempLoadAsync::SetLevelName(SceneOfBonusStage(bonus));
    return SceneName::LoadingAsync;
}

// Progress moves past the played stage even if a bonus stage comes first; only the run is set to
// the bonus stage, so that Record knows it as such when it is cleared.
static std::string LeadOnFromStage(SaveData& owners, SaveData::ContinueData& run, Level played) {
    const Level next = Level(int(played) + 1), bonus = GameState::EnteredBonusStage;
    owners.SetStageProgressForDifficulty(GameState::currentDifficulty, next);
    run.SetCurStage(IsBonusStage(bonus) ? bonus : next);
    return IsBonusStage(bonus) ? EnterBonusStage(bonus) : SHOP;
}

// The run stands at the bonus stage while that is played, so it must be put back on the campaign
// here: to Level5 after LevelEX1, to Level3 after LevelEX2. EnteredBonusStage is emptied, or the
// next ordinary stage would lead into the same bonus stage again.
static std::string LeadOnFromBonusStage(SaveData::ContinueData& run) {
    const Level entered = GameState::EnteredBonusStage;
    GameState::EnteredBonusStage = Level::None;
    if (entered == Level::None) return STAGE_SELECT;  // it was played by itself
    if (entered == Level::LevelEX1) run.SetCurStage(Level::Level5);
    if (entered == Level::LevelEX2) run.SetCurStage(Level::Level3);
    return SHOP;
}

// The room tells what is played and what comes next. Others have written that: it can be anything.
static std::string LeadOnOnline(SaveData& owners) {
    const Properties& room = Rooms::RoomProperties();
    const Level next = Level(room.Get<int>(NetworkSessionManager::KEY_NEXT_LEVEL).value_or(int(Level::None)));
    const Level played = Level(room.Get<int>(NetworkSessionManager::KEY_LEVEL).value_or(int(Level::None)));
    if (played == Level::Level6) RewardWinners();
    if (next == Level::None) return END;
    if (next > Level::LevelEX2 || played > Level::LevelEX2) {
        Log::Error("The room leads from stage " + std::to_string(int(played)) + " to " +
                   std::to_string(int(next)) + ".");
        return END;
    }
    const auto difficulty = room.Get<int>(NetworkSessionManager::KEY_DIFFICULT);
    // Checked before the cast, as the number comes from the room. With an unknown difficulty no
    // progress is written, but the players still go on.
    const bool isKnown = difficulty && *difficulty >= 0 && *difficulty <= int(Game_Difficulty::ELITE);
    if (isKnown && played >= Level::Level1 && played < Level::Level6)
        owners.SetStageProgressForDifficulty(Game_Difficulty(*difficulty), Level(int(played) + 1));
    return IsBonusStage(next) ? EnterBonusStage(next) : SHOP;
}

// The bonus stage is unlocked first, since LeadOnFromBonusStage empties EnteredBonusStage.
// Offline, whatever is neither a bonus stage nor below Level6 counts as the end of the campaign.
static std::string Record(SaveData& owners) {
    owners.UnlockEXLevel(GameState::EnteredBonusStage);
    if (GameState::isOnline) return LeadOnOnline(owners);
    SaveData::ContinueData* run = RunInPlay();
    if (!run) return STAGE_SELECT;
    const Level played = run->InStage();
    if (IsBonusStage(played)) return LeadOnFromBonusStage(*run);
    if (played < Level::Level6) return LeadOnFromStage(owners, *run, played);
    RewardWinners();
    return END;
}

// The stage that is on record, and where it leads. The run is in the next one then, so it can't be asked
// again.
static Ref<StageController> cleared;
static std::string wayOn;

void StageRouting::RecordClear() {
    wayOn = Record(*PlatformEnvironment::GetAppOwnerSaveData());
    cleared = StageController::Instance;
    if (cleared) cleared->isWon = true;
    SaveRun();
}

std::string StageRouting::LeadOn() {
    // Online the room is read anew on each call. A second reward does no harm there, because
    // RewardWinners acts once for each session.
    const bool isOnRecord = cleared && cleared == StageController::Instance;
    if (isOnRecord && !GameState::isOnline)
        SaveRun();  // with the points that came since
    else
        RecordClear();
    return wayOn;
}
