/*
 * Defines the two logged values of the game state and the text of their log lines. The starting
 * values go through the constructor, so only later assignments are logged.
 */
#include "stage/session/GameState.h"

LoggedValue<Game_Difficulty, GameState::DifficultyLine> GameState::currentDifficulty =
    Game_Difficulty::NORMAL;
LoggedValue<bool, GameState::EventLine> GameState::IsInEvent = false;

std::string GameState::DifficultyLine(Game_Difficulty difficulty) {
    return "<color=green>currentDifficulty = " + std::string(NamesOf(difficulty)[size_t(difficulty)].name) +
           "</color>";
}
std::string GameState::EventLine(bool inEvent) {
    return std::string("GameState IsInEvent = ") + (inEvent ? "True" : "False");
}
