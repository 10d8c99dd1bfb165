// Which sound of a bank an attack makes.
#pragma once

#include "engine/object/Describe.h"

enum class ATTACK_SFX {
    NONE,
    GENERIC_HIT,
    GENERIC_MISS,
    GENERIC_VOICE,
    SPECIAL_HIT,
    SPECIAL_MISS,
    SPECIAL_VOICE,
    FINISH_HIT,
    HARD_HIT,
    KICK_HIT,
    HARD_KICK_HIT,
    FINISH_KICK_HIT
};
NAMED_VALUES(ATTACK_SFX, NONE, GENERIC_HIT, GENERIC_MISS, GENERIC_VOICE, SPECIAL_HIT, SPECIAL_MISS,
             SPECIAL_VOICE, FINISH_HIT, HARD_HIT, KICK_HIT, HARD_KICK_HIT, FINISH_KICK_HIT)

struct AttackAudioSetup {
    ATTACK_SFX enum_type = ATTACK_SFX::NONE;
    int i_sfxIndex = -1;  // below 0: any of the list

    bool operator==(const AttackAudioSetup&) const = default;
};
DESCRIBED_RECORD(AttackAudioSetup)
