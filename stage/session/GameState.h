// The state of the game as a whole, which every folder reads.
#pragma once

#include <array>
#include <string>

#include "engine/log/Log.h"
#include "engine/object/Describe.h"
#include "stage/session/SceneNames.h"

enum class Game_Mode { CAMPAIGN, VERSUS, MODETROVALIS };  // the last one: waves without end
// DifficultyLine uses the value as an index into the name list, so NAMED_VALUES must keep this
// order and the values must start at 0.
enum class Game_Difficulty { OKKO, NORMAL, HARD, ELITE };
NAMED_VALUES(Game_Difficulty, OKKO, NORMAL, HARD, ELITE)
enum class Game_SelectedOption { NEW_GAME, CONTINUE, SELECT_STAGE, ONLINE, OTHER };
// The count starts at -4 so that Level1 is 0: Level6 is 5, LevelEX1 is 6 and LevelEX2 is 7. The
// screens that are no stages stay negative.
enum class Level {
    None = -4,
    CharSelect,
    LevelSelect,
    LevelTransition,
    Level1,
    Level2,
    Level3,
    Level4,
    Level5,
    Level6,
    LevelEX1,
    LevelEX2,
};
NAMED_VALUES(Level, None, CharSelect, LevelSelect, LevelTransition, Level1, Level2, Level3, Level4, Level5,
             Level6, LevelEX1, LevelEX2)

inline bool IsBonusStage(Level level) { return level == Level::LevelEX1 || level == Level::LevelEX2; }
// Whatever isn't LevelEX1 gets Level08, even an ordinary stage, so ask IsBonusStage first.
inline std::string SceneOfBonusStage(Level bonus) {
    return bonus == Level::LevelEX1 ? SceneName::Level07 : SceneName::Level08;
}

// A value whose every change leaves a line in the log.
template<class T, std::string (*line)(T)>
class LoggedValue {
public:
    LoggedValue(T value) : value_(value) {}
    // Doesn't compare with the old value: assigning the same one again writes another line.
    LoggedValue& operator=(T value) {
        value_ = value;
        Log::Info(line(value));
        return *this;
    }
    // Lets the value be read like a plain T, without a line in the log.
    operator T() const { return value_; }

private:
    T value_;
};

struct GameState {
    static constexpr int kMaxPlayerSlots = 2;
    static constexpr int kContinueTime = 10;

    static std::string DifficultyLine(Game_Difficulty difficulty);
    static std::string EventLine(bool inEvent);

    static inline bool showHeadPlayerIcon = false;
    static inline Game_Mode currentPlayMode = Game_Mode::CAMPAIGN;
    static inline Game_SelectedOption SelectedOption = Game_SelectedOption::NEW_GAME;
    static inline bool currentCutsceneDialogsEnabled = true;
    static inline std::string currentLocalGameMode = SceneName::LevelSelectScreen;  // where this run starts
    static inline bool isOnline = false;
    static LoggedValue<Game_Difficulty, DifficultyLine> currentDifficulty;
    static inline std::array<bool, 39> AchievementReported{};
    static inline Level EnteredBonusStage = Level::None;
    static inline bool forceVibrationDisabled = false;
    static LoggedValue<bool, EventLine> IsInEvent;  // a stage script runs
};

// Hands back a reference to one of its arguments. A result taken from temporaries must be copied
// before the full expression ends. OKKO is what remains after the three comparisons, and gets
// easy.
template<class T>
const T& AtThisDifficulty(const T& easy, const T& normal, const T& hard, const T& elite) {
    using enum Game_Difficulty;
    // Naming the type here converts the LoggedValue once, to a plain enum for the comparisons.
    const Game_Difficulty now = GameState::currentDifficulty;
    return now == ELITE ? elite : now == HARD ? hard : now == NORMAL ? normal : easy;
}
