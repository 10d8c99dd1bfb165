// The sounds of the bosses. Each bank lists what its boss does and the field that sounds for it: one clip, or
// a list of which any is drawn.
#pragma once

#include <variant>

#include "audio/AudioBank.h"

// Gives each bank the lookup by its own BOSS_SFX. The bank passes itself as Bank, so the code here
// can reach its table and fields without virtual calls. Bank must supply a nested BOSS_SFX and a
// static Sounds().
template<class Bank>
class BossBank : public AudioBank {
public:
    using Sound = std::variant<Clip Bank::*, Clips Bank::*>;

    using AudioBank::GetAudioClip;
    // A template because Bank is still incomplete when its base is instantiated, so its BOSS_SFX
    // can't be named in the signature. An AttackAudioSetup still reaches the inherited overload,
    // since a plain function wins over an equally good template.
    template<class BOSS_SFX>
    Clip GetAudioClip(BOSS_SFX type) const {
        // Stops the enum of another bank at compile time; its numbers would otherwise pick
        // unrelated sounds from this table.
        static_assert(std::is_same_v<BOSS_SFX, typename Bank::BOSS_SFX>);
        const std::vector<Sound>& sounds = Bank::Sounds();
        // Turns away NONE, which is 0, and values beyond the table: with nine entries, 9 passes
        // and 10 gives null.
        if (int(type) < 1 || size_t(type) > sounds.size()) return nullptr;
        // Holds only as long as each bank names itself as the template argument; with another
        // class there the cast would be undefined behaviour.
        const Bank& bank = static_cast<const Bank&>(*this);
        const Sound& sound = sounds[size_t(type) - 1];
        // A single clip is returned even if it was already heard in this frame; that test belongs
        // to the draw from a list.
        if (auto* one = std::get_if<Clip Bank::*>(&sound)) return bank.*(*one);
        // Only the list type is left here, so std::get can't throw. The draw may still give null,
        // for instance when a clip of the list was heard in this frame.
        return GetRandomClip(bank.*std::get<Clips Bank::*>(sound));
    }
};

class BigBossAudioBank : public BossBank<BigBossAudioBank> {  // the giant
public:
    // The values run on from 0 without gaps, as the table needs; giving one an explicit number
    // would break the match.
    enum class BOSS_SFX {
        NONE,
        GRAB,
        WAR_CRY,
        FALLING,
        CREATE_HAND,
        JOKENPO,
        RECEIVE_DAMAGE_FINGERS,
        RECEIVE_DAMAGE_HARD,
        DEATH,
        PUNCH,
        NUCLEAR,
        CHARGE
    };

    Clip clip_grab, clip_warCry, clip_falling, clip_createHand, clip_receiveDamageFingers,
        clip_receiveDamageHard, clip_death, clip_punch, clip_nuclear, clip_charge;
    // Kept apart from the clips only because its type differs; its place in the lookup comes from
    // the table.
    Clips list_jokenpo;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class BossAudioBank : public BossBank<BossAudioBank> {  // the boss with axe and table
public:
    // JUMP, LANDS and RECEIVE_DAMAGE draw from lists, so repeated calls can vary; the others
    // return one fixed clip each.
    enum class BOSS_SFX {
        NONE,
        GRAB,
        THROWN,
        AREA_ATTACK,
        WHISTLE,
        THROWN_AXE,
        CREATE_AXE,
        JUMP,
        LANDS,
        AXE_HIT,
        AXE_HIDE,
        RECOVERY,
        BLOCK,
        SMILE,
        RECEIVE_DAMAGE
    };

    Clip clip_grab, clip_thrown, clip_areaAttack, clip_whistle, clip_thrownAxe, clip_createAxe, clip_axeHit,
        clip_axeHide, clip_recovery, clip_block, clip_smile;
    Clips list_jump, list_lands, list_receiveDamage;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class CyberVelmoAudioBank : public BossBank<CyberVelmoAudioBank> {  // the cyborg
public:
    // Ends with RECEIVE_DAMAGE at 12, the only value here that leads to a list. Anything added
    // after it needs a thirteenth entry in Sounds().
    enum class BOSS_SFX {
        NONE,
        CHARGE_ONE,
        CHARGE_TWO,
        DEATH,
        HELMET_DROP,
        LASER,
        WAVE,
        SCANNER,
        STUN,
        TELEPORTING_START,
        TELEPORTING_FINISH,
        SHOT,
        RECEIVE_DAMAGE
    };

    Clip clip_chargeOne, clip_chargeTwo, clip_death, clip_helmetDrop, clip_laser, clip_wave, clip_scanner,
        clip_stun, clip_teleportingStart, clip_teleportingFinish, clip_shot;
    Clips list_receiveDamage;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class EspirroAudioBank : public BossBank<EspirroAudioBank> {  // the tiger and its child
public:
    // RECEIVE_DAMAGE stands in the middle, at 6, so moving it for tidiness would mean moving its
    // table entry as well.
    enum class BOSS_SFX {
        NONE,
        AREA_ATTACK,
        CLONE,
        THROWN,
        CLAW,
        FIRE,
        RECEIVE_DAMAGE,
        DEATH,
        CRY,
        AFFECTION,
        CLIMB,
        WATER
    };

    Clip clip_areaAttack, clip_clone, clip_thrown, clip_claw, clip_fire, clip_death, clip_cry, clip_affection,
        clip_climb, clip_water;
    Clips list_receiveDamage;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class HardOkkoAudioBank : public BossBank<HardOkkoAudioBank> {  // the boss with the barrels
public:
    // RECEIVE_HIT, at 7, is the one value here that draws from a list; the barrel sounds from 3 to
    // 6 are single clips.
    enum class BOSS_SFX {
        NONE,
        AREA_ATTACK,
        BATH_COMPLETE,
        BARREL_THROWN,
        BARREL_EXPLOSION,
        BARREL_HIT,
        BARREL_HIT_GROUND,
        RECEIVE_HIT,
        WAR_CRY,
        SPIN,
        DEATH,
        STUN
    };

    Clip clip_areaAttack, clip_bathComplete, clip_barrelThrown, clip_barrelExplosion, clip_barrelHit,
        clip_barrelHitGround, clip_warCry, clip_spin, clip_death, clip_stun;
    Clips list_receiveHit;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class TatalmiroAudioBank : public BossBank<TatalmiroAudioBank> {  // the boss of trees and fish
public:
    // Two values draw from lists, RECEIVE_DAMAGE at 5 and CLIMB at 13; the rest name single clips.
    enum class BOSS_SFX {
        NONE,
        CHEST_BEATING_VOICE,
        CHEST_BEATING_NO_VOICE,
        FISH_DAMAGE,
        EXHAUSTED,
        RECEIVE_DAMAGE,
        DEATH,
        THROWN_FISH,
        NUCLEAR_JUMP,
        EXHAUSTED_JUMP,
        RECOVERY,
        PUNCH,
        GET_FISH,
        CLIMB,
        STUN
    };

    Clip clip_beatingVoice, clip_beatingNoVoice, clip_fishDamage, clip_exhausted, clip_death, clip_thrownFish,
        clip_nuclearJump, clip_exhaustedJump, clip_recovery, clip_punch, clip_getFish, clip_stun;
    Clips list_receiveDamage, list_climb;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};

class SrWilmaroAudioBank : public BossBank<SrWilmaroAudioBank> {  // the first boss
public:
    // DEATH is 9 here and 8 for BigBossAudioBank, so a number means something only together with
    // its bank.
    enum class BOSS_SFX {
        NONE,
        CANSADO_1,
        CANSADO_2,
        GLITCH,
        RECOVERY,
        RECEIVE_DAMAGE,
        JUMP,
        LAND,
        WALK,
        DEATH
    };

    Clip clip_cansado1, clip_cansado2, clip_glitch, clip_recovery, clip_walk, clip_death;
    Clips list_receiveDamage, list_jumps, list_lands;

    static const std::vector<Sound>& Sounds();  // by BOSS_SFX, from 1
    DESCRIBED
};
