// What an attack is and does. Fighters, bosses, projectiles, items and set pieces all strike with these
// records.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "audio/AttackAudioSetup.h"
#include "core/input/InputType.h"
#include "engine/object/Ref.h"

class PlayerController;

enum class ATTACK_TYPE {
    NONE,
    PUNCH,
    KICK,
    GRAB_HIT,
    THROW,
    SPECIAL_MOVE,
    SPECIAL_AREA,
    SPECIAL_SCREEN,
    AIR_KICK,
    AIR_PUNCH,
    BLITZ_PUNCH,
    BLITZ_KICK,
};
NAMED_VALUES(ATTACK_TYPE, NONE, PUNCH, KICK, GRAB_HIT, THROW, SPECIAL_MOVE, SPECIAL_AREA, SPECIAL_SCREEN,
             AIR_KICK, AIR_PUNCH, BLITZ_PUNCH, BLITZ_KICK)

enum class ATTACK_SEQUENCE { NONE, PUNCH, KICK, FRONT, BACK, UP, DOWN, JUMP };

enum class ATTACK_EFFECT { NONE, ICE, THUNDER, BURN, MUMMY, STONE, WIND };
NAMED_VALUES(ATTACK_EFFECT, NONE, ICE, THUNDER, BURN, MUMMY, STONE, WIND)

enum class HIT_SPARK_COLOR {
    Spark_White,
    Spark_Black,
    Spark_Blue,
    Spark_Dark_Blue,
    Spark_Dark_Purple,
    Spark_Dark_Yellow,
    Spark_Gray,
    Spark_Green,
    Spark_Pink,
    Spark_Purple,
    Spark_Red,
    Spark_Yellow,
};
NAMED_VALUES(HIT_SPARK_COLOR, Spark_White, Spark_Black, Spark_Blue, Spark_Dark_Blue, Spark_Dark_Purple,
             Spark_Dark_Yellow, Spark_Gray, Spark_Green, Spark_Pink, Spark_Purple, Spark_Red, Spark_Yellow)

// One level of an attack. Speeds are in units a second, times in seconds.
struct AttackConfigurations {
    std::string str_animation;  // with a weapon in hand, the weapon's prefix goes before it
    ATTACK_EFFECT enum_effect = ATTACK_EFFECT::NONE;
    HIT_SPARK_COLOR enum_hitSpark = HIT_SPARK_COLOR::Spark_White;
    std::string EnergyBall_bullet;  // template of a projectile that is made for the occasion
    int i_energyBallIndex = -1;     // of a projectile in the attacker's pool

    // A fighter that strikes itself is only hit from behind, or by an `i_attack` of at least its `i_defense`.
    int i_defense = 0;
    int i_attack = 0;

    bool b_blinkDamage = false;  // hits anew in each frame ...
    bool b_forceStun = false;    // ... and, where it stuns, each fighter once; stuns whatever the meter says
    bool b_stunAirDamage = false;  // whoever it sends flying hits others on the way
    bool b_heightDamage = false;   // `f_height` counts:
    float f_height = 0;            // misses who is higher; below 0, who is lower than that
    bool b_enableCustomLane = false;
    float f_lowerLane = -10, f_upperLane = 10;  // victim's depth less attacker's, bounds excluded

    float f_damage = 0;
    float f_stun = 0;
    float f_timeToRecoveryFromDamage = 0.6f;

    bool b_consumeResourcesInAction = false;  // the attacker pays at the start
    bool b_consumeResourcesInHit = false;     // ... or with the first hit
    float f_life = 0, f_special = 0;

    float f_attackDisplacementInX = 0, f_attackMinDisplacementInX = 0, f_attackDisplacementDrag = 0;

    bool b_authorizeCombo = true;
    float f_timeToDisableCombo = 0;           // how long another attack may follow a hit
    float f_timeToEnableNextComboAttack = 0;  // and how long it must wait

    // Victims look at who strikes them, and fly backwards; with a speed below 0, the way that they look.
    float f_enemyHorizontalSpeed = 0, f_enemyHorizontalMinSpeed = 0, f_enemyHorizontalDrag = 0;
    float f_enemyVerticalSpeed = 0;

    bool b_forceVoice = false;
    bool b_shakeCam = false;  // when the victim comes down
    AttackAudioSetup audioS_hit, audioS_miss, audioS_voice;

    bool operator==(const AttackConfigurations&) const = default;
};
DESCRIBED_RECORD(AttackConfigurations)

// What an attack costs once it hits. Its shots share this, so that whichever hits first pays for all.
struct HitCost {
    float f_life = 0, f_special = 0;
};

// How much deeper (or nearer, below 0) something may stand than who touches it; the bounds are excluded.
struct Lane {
    float lower = -11, upper = 9;
};

class AttackInfo {
public:
    bool b_attackEnabled = true;
    bool b_attackDisplacementEnabled = true;  // also what keeps a fighter from walking while it strikes
    ATTACK_TYPE enum_attackType = ATTACK_TYPE::NONE;
    int i_level = 0;
    std::vector<std::shared_ptr<AttackConfigurations>> list_configurations;  // by level
    std::vector<Ref<PlayerController>>
        list_playerController;  // hit already by this use of a multi-hit attack
    int m_specialID = 0;

    AttackInfo() = default;
    AttackInfo(const AttackInfo& other);
    AttackInfo& operator=(const AttackInfo&) = delete;
    static std::shared_ptr<AttackInfo> Of(
        const AttackConfigurations& onlyLevel);  // as another machine tells it

    // The last one beyond the list; defaults where there is none.
    std::shared_ptr<AttackConfigurations> GetAttackConfigurations() const;
    void LevelUp() { ++i_level; }
    void ForceLevel(int level) { i_level = level; }
    void ResetLevel();
    void ResetList() { list_playerController.clear(); }

    void AddTargetToCancelHits(PlayerController* target);
    bool GetIgnoreDamageForMultiHit(PlayerController* target) const;

    Lane GetLane() const;
    bool IsJumpAttack() const {
        return enum_attackType == ATTACK_TYPE::AIR_KICK || enum_attackType == ATTACK_TYPE::AIR_PUNCH;
    }

    // A sequence as the fighter sees it, in buttons. The list is the same at each call.
    static const std::vector<INPUT_TYPE>& ConvertSequenceInInputList(const std::vector<ATTACK_SEQUENCE>& seq,
                                                                     bool orientationIsRight);
};
DESCRIBED_RECORD(AttackInfo)
