// The sounds of one fighter, or of one family of things, by what they are for.
#pragma once

#include <vector>

#include "audio/AttackAudioSetup.h"
#include "engine/object/Component.h"

class SoundClip;

enum class BANK_ID {
    NONE,
    TALMIRO,
    OKKO,
    GASPOR,
    VELMO,
    YRSEL,
    TULKA,
    VYX,
    LYSMAR,
    ORVINO,
    KESKAR,
    LORVAT66,
    MIRVEL,
    BOXEADOR,
    DONA_FIZZIA,
    KEZ,
    PUNK,
    SAPO,
    SUJINHO,
    TETINHA,
    TIGRE,
    SR_WILMARO,
    HARDOKKO,
    ESPIRRO,
    TATALMIRO,
    CYBER_VELMO,
    BOSS,
    BIG_BOSS,
    ITEM,
    SPECIAL
};
// Repeats the enumerators by name, so a new bank has to be entered in both places.
NAMED_VALUES(BANK_ID, NONE, TALMIRO, OKKO, GASPOR, VELMO, YRSEL, TULKA, VYX, LYSMAR, ORVINO, KESKAR, LORVAT66,
             MIRVEL, BOXEADOR, DONA_FIZZIA, KEZ, PUNK, SAPO, SUJINHO, TETINHA, TIGRE, SR_WILMARO, HARDOKKO,
             ESPIRRO, TATALMIRO, CYBER_VELMO, BOSS, BIG_BOSS, ITEM, SPECIAL)

class AudioBank : public Component {
public:
    using Clip = std::shared_ptr<SoundClip>;
    using Clips = std::vector<Clip>;

    BANK_ID enum_bankId = BANK_ID::NONE;
    // A list may be empty or hold null entries; GetRandomClip copes with both, and a null entry
    // gives the list a chance of silence.
    Clips list_genericHits, list_specialHits, list_genericMiss, list_specialMiss;
    Clips list_genericVoices, list_specialVoices;
    Clips list_hardHits, list_finishHits;  // of a chain's last blow but one, and of those that knock down
    Clips list_kickHits, list_hardKickHits, list_finishKickHits;

    Clip GetAudioClip(const AttackAudioSetup& setup) const;
    // Works on whatever list it is handed, which is how the derived banks draw from lists that
    // this class doesn't know.
    static Clip GetRandomClip(const Clips& clips);

    DESCRIBED
};

// Looked up by a switch, not by position, so the order of these carries no meaning for the lookup.
enum class PLAYERS_SFX {
    NONE,
    JUMP,
    LAND,
    RECEIVE_DAMAGE,
    DEATH,
    GET_POINTS,
    GET_FOOD,
    ENEMY_DOWN,
    TAUNT,
    WIN
};

class PlayerAudioBank : public AudioBank {
public:
    Clips list_jumps, list_lands, list_receiveDamage, list_death, list_points, list_food;
    Clip clip_enemyDown, clip_taunt, clip_win;

    using AudioBank::GetAudioClip;
    // The using line above is needed because a function of the same name here would otherwise hide
    // the one for attacks.
    Clip GetAudioClip(PLAYERS_SFX type) const;

    DESCRIBED
};
