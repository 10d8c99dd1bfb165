// Who comes in a wave, at one difficulty.
#pragma once

#include "core/fighter/PlayableCharacter.h"

// Content names characters as the files of content/characters do.
template<>
struct Reader<Ref<PlayableCharacter>> {
    static void Read(Ref<PlayableCharacter>& character, const Node& node);
};

struct WaveConfig {
    using Enemies = std::vector<Ref<PlayableCharacter>>;

    float f_waveTime = 0;      // seconds in which enemies keep coming
    float f_sporadicPerc = 0;  // how often, of 1, a sporadic one comes in another's place

    Enemies list_enemiesFor1Player, list_sporadicEnemiesFor1Player;
    int i_maxEnemiesInSceneFor1Player = 0, i_maxEnemiesAttackFor1Player = 0;
    Enemies list_enemiesFor2Player, list_sporadicEnemiesFor2Player;
    int i_maxEnemiesInSceneFor2Player = 0, i_maxEnemiesAttackFor2Player = 0;
    Enemies list_enemiesFor3Player, list_sporadicEnemiesFor3Player;
    int i_maxEnemiesInSceneFor3Player = 0, i_maxEnemiesAttackFor3Player = 0;
    Enemies list_enemiesFor4Player, list_sporadicEnemiesFor4Player;
    int i_maxEnemiesInSceneFor4Player = 0, i_maxEnemiesAttackFor4Player = 0;

    struct Crowd {
        const Enemies& enemies;
        const Enemies& sporadicEnemies;
        int maxInScene, maxAttack;
    };
    Crowd For(size_t players) const;  // nobody for none, or for more than four
    void KeepPictures() const;        // of all who may come, until the scene ends
};
DESCRIBED_RECORD(WaveConfig)
