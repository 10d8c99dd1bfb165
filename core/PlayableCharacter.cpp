/*
 * Describes the playable characters and their list, and answers lookups with nothing found: no
 * names, no entries, nothing unlocked.
 */
#include "core/PlayableCharacter.h"

#include "engine/object/Read.h"

Ref<PlayableCharacterList> PlayableCharacterList::_instance;

DESCRIBE(PlayableCharacter, Component,
         FIELDS(characterID, charName_ENG, charName_PTB, strLevel, spdLevel, superPower, resourcePath,
                resourcePathVersus, resourcePathShop),
         METHODS())
DESCRIBE(PlayableCharacterList, Component, FIELDS(charList), METHODS())

const std::string& PlayableCharacter::characterName() const {
    // Static so that the returned reference outlives the call.
    static std::string none;
    return none;
}
bool PlayableCharacter::IsUnlockedForPlayer(IPlatformInput*) const { return false; }
const std::vector<Ref<PlayableCharacter>>& PlayableCharacterList::Get() {
    // Empty, so a loop over Get() runs no turns.
    static std::vector<Ref<PlayableCharacter>> none;
    return none;
}
// Null for every id, so callers such as the save summary must allow for it.
PlayableCharacter* PlayableCharacterList::GetCharacter(int) { return nullptr; }
int PlayableCharacterList::GetCharacterIndex(int) { return 0; }
void PlayableCharacterList::Created() {}
PlayableCharacterList& PlayableCharacterList::Create() {
    // Built on the first call, and the same object is returned after that.
    static PlayableCharacterList none;
    return none;
}
