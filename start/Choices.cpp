#include "start/Choices.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Content.h"
#include "engine/object/Node.h"
#include "frontend/ModeEntrance.h"
#include "localization/LocalizationTool.h"
#include "stage/session/GameSession.h"

std::string Choices::ChooseMode(const std::string& name) {
    const bool isVersus = name == "versus", isLives = name == "lives";
    if (!isVersus && !isLives && name != "campaign")
        throw ContentError("there is no mode \"" + name + "\": campaign, versus or lives");
    GameState::currentPlayMode = isVersus  ? Game_Mode::VERSUS
                                 : isLives ? Game_Mode::MODETROVALIS
                                           : Game_Mode::CAMPAIGN;
    return ModeEntrance::StageOf(GameState::currentPlayMode);
}

void Choices::ChooseCharacter(const std::string& name) {
    std::string all;
    for (const auto& character : PlayableCharacterList::Get()) {
        if (character->characterID >= SaveData::PlayerStatistics::FIRST_ENEMY) continue;
        if (character->Host().Name() == name)
            return void(GameSession::FirstCharacter = character->characterID);
        all += " " + character->Host().Name();
    }
    throw ContentError("there is no character \"" + name + "\":" + all);
}

void Choices::ChooseLanguage(const std::string& name) {
    for (const NamedValue& language : NamesOf(Language{}))
        if (language.name == name) return LocalizationTool::InitWithLanguage(Language(language.value));
    throw ContentError("there is no language \"" + name + "\"");
}
