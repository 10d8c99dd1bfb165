/*
 * Turns a mode or character name from the command line into the global state that holds the
 * choice, and throws a ContentError naming the valid ones if it is unknown. The characters come
 * from the loaded content, so that must be open first.
 */
#include "start/Choices.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Content.h"
#include "engine/object/Node.h"
#include "frontend/ModeEntrance.h"
#include "stage/session/GameSession.h"

std::string Choices::ChooseMode(const std::string& name) {
    const bool isVersus = name == "versus", isLives = name == "lives";
    // Checked before the assignment, so an unknown name leaves the current mode as it was.
    if (!isVersus && !isLives && name != "campaign")
        throw ContentError("there is no mode \"" + name + "\": campaign, versus or lives");
    GameState::currentPlayMode = isVersus  ? Game_Mode::VERSUS
                                 : isLives ? Game_Mode::MODETROVALIS
                                           : Game_Mode::CAMPAIGN;
    return ModeEntrance::StageOf(GameState::currentPlayMode);
}

// Players and enemies share one numbering; ids from FIRST_ENEMY on are enemies.
static bool IsPlayable(const PlayableCharacter& character) {
    return character.characterID < SaveData::PlayerStatistics::FIRST_ENEMY;
}

std::string Choices::Characters() {
    std::string all;
    for (const auto& character : PlayableCharacterList::Get())
        if (IsPlayable(*character)) all += " " + character->Host().Name();
    return all;
}

void Choices::ChooseCharacter(const std::string& name) {
    for (const auto& character : PlayableCharacterList::Get()) {
        // An enemy's name is passed over and ends in the same error as an unknown one.
        if (!IsPlayable(*character) || character->Host().Name() != name) continue;
        GameSession::FirstCharacter = character->characterID;
        return;
    }
    throw ContentError("there is no character \"" + name + "\":" + Characters());
}
