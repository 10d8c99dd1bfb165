/*
 * Makes wave records readable from content and answers, for a given number of players, who may
 * come and how many at once. The record macro lists the fields by name, and the Reader turns each
 * character name in the lists into a reference to a loaded character. For picks one of four sets
 * of fields, and KeepPictures goes through it too.
 */
#include "stage/waves/WaveConfig.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(WaveConfig, f_waveTime, f_sporadicPerc, list_enemiesFor1Player,
                list_sporadicEnemiesFor1Player, i_maxEnemiesInSceneFor1Player, i_maxEnemiesAttackFor1Player,
                list_enemiesFor2Player, list_sporadicEnemiesFor2Player, i_maxEnemiesInSceneFor2Player,
                i_maxEnemiesAttackFor2Player, list_enemiesFor3Player, list_sporadicEnemiesFor3Player,
                i_maxEnemiesInSceneFor3Player, i_maxEnemiesAttackFor3Player, list_enemiesFor4Player,
                list_sporadicEnemiesFor4Player, i_maxEnemiesInSceneFor4Player, i_maxEnemiesAttackFor4Player)

void Reader<Ref<PlayableCharacter>>::Read(Ref<PlayableCharacter>& character, const Node& node) {
    // The name is compared with that of the object hosting each character, and the first match
    // wins. Without a match, character is not assigned and the mistake is reported at this node.
    std::string name = node.Text();
    const auto& all = PlayableCharacterList::Get();
    auto found =
        std::find_if(all.begin(), all.end(), [&](const auto& each) { return each->Host().Name() == name; });
    if (found != all.end())
        character = *found;
    else
        node.Mistake("there is no character \"" + name + "\"");
}

WaveConfig::Crowd WaveConfig::For(size_t players) const {
    // Crowd holds references, so the empty list must outlive the call; a plain local would dangle.
    // Likewise a Crowd is good only as long as its WaveConfig.
    static const Enemies nobody;
    switch (players) {
        case 1:
            return {list_enemiesFor1Player, list_sporadicEnemiesFor1Player, i_maxEnemiesInSceneFor1Player,
                    i_maxEnemiesAttackFor1Player};
        case 2:
            return {list_enemiesFor2Player, list_sporadicEnemiesFor2Player, i_maxEnemiesInSceneFor2Player,
                    i_maxEnemiesAttackFor2Player};
        case 3:
            return {list_enemiesFor3Player, list_sporadicEnemiesFor3Player, i_maxEnemiesInSceneFor3Player,
                    i_maxEnemiesAttackFor3Player};
        case 4:
            return {list_enemiesFor4Player, list_sporadicEnemiesFor4Player, i_maxEnemiesInSceneFor4Player,
                    i_maxEnemiesAttackFor4Player};
        default:
            return {nobody, nobody, 0, 0};
    }
}

void WaveConfig::KeepPictures() const {
    for (size_t players : {1, 2}) {
        const Crowd crowd = For(players);
        for (const Enemies* kinds : {&crowd.enemies, &crowd.sporadicEnemies})
            for (const Ref<PlayableCharacter>& kind : *kinds) kind->KeepPictures();
    }
}
