// The roster: who can be played, and who comes along as an enemy.
#pragma once

#include <string>
#include <vector>

#include "core/object/Singleton.h"

class IPlatformInput;
class SpriteCollection;

enum class SuperPowerID { None, Water, Lightning, Fire, Earth, Wind, Sand, All };
NAMED_VALUES(SuperPowerID, None, Water, Lightning, Fire, Earth, Wind, Sand, All)

class PlayableCharacter : public Component {
public:
    static constexpr int FIRST_ENEMY = 50;

    int characterID = 0;  // players 1 to 11
    std::string charName_ENG, charName_PTB;
    int strLevel = 0, spdLevel = 0;
    SuperPowerID superPower = SuperPowerID::None;
    // Templates.
    std::string resourcePath, resourcePathVersus, resourcePathShop;

    const std::string& characterName() const;  // in the language of the moment
    bool IsPlayable() const { return characterID < FIRST_ENEMY; }
    bool IsUnlockedForPlayer(IPlatformInput* aPlayerInput) const;
    void KeepPictures();  // until the scene ends, so that nothing is loaded when it comes

    DESCRIBED

private:
    void DropPictures(const std::string& /*scene*/) { pictures_.clear(); }

    std::vector<std::shared_ptr<SpriteCollection>> pictures_;
};

// Made at its first use.
class PlayableCharacterList : public PersistentSingleton<PlayableCharacterList> {
public:
    std::vector<std::string> characters;  // files of content/characters
    std::vector<Ref<PlayableCharacter>> charList;

    static const std::vector<Ref<PlayableCharacter>>& Get();
    static PlayableCharacter* GetCharacter(int aID);  // null for none
    static int GetCharacterIndex(int aID);            // -1 for none
    static bool IsPlayable(int aID);
    static int StepOverPlayable(int index, int by);  // the next position that is no enemy's, round the ends

    void Created() override;
    DESCRIBED
};
