/*
 * Lists the fields of an attack and of its configurations by name, and gives an attack's neutral
 * answers: no configuration, no ignored damage and an empty input list.
 */
#include "core/AttackInfo.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(AttackConfigurations, str_animation, enum_effect, enum_hitSpark, EnergyBall_bullet,
                i_energyBallIndex, i_defense, i_attack, b_blinkDamage, b_forceStun, b_stunAirDamage,
                b_heightDamage, f_height, b_enableCustomLane, f_lowerLane, f_upperLane, f_damage, f_stun,
                f_timeToRecoveryFromDamage, b_consumeResourcesInAction, b_consumeResourcesInHit, f_life,
                f_special, f_attackDisplacementInX, f_attackMinDisplacementInX, f_attackDisplacementDrag,
                b_authorizeCombo, f_timeToDisableCombo, f_timeToEnableNextComboAttack, f_enemyHorizontalSpeed,
                f_enemyHorizontalMinSpeed, f_enemyHorizontalDrag, f_enemyVerticalSpeed, b_forceVoice,
                b_shakeCam, audioS_hit, audioS_miss, audioS_voice)
DESCRIBE_RECORD(AttackInfo, b_attackEnabled, b_attackDisplacementEnabled, enum_attackType,
                list_configurations)

AttackInfo::AttackInfo(const AttackInfo&) {}
// A null pointer, so a caller has to test it before it reads a configuration.
std::shared_ptr<AttackConfigurations> AttackInfo::GetAttackConfigurations() const { return {}; }
void AttackInfo::ResetLevel() {}
void AttackInfo::AddTargetToCancelHits(PlayerController*) {}
bool AttackInfo::GetIgnoreDamageForMultiHit(PlayerController*) const { return false; }
// The size of the sequence doesn't matter: three entries give the same empty list as none.
const std::vector<INPUT_TYPE>& AttackInfo::ConvertSequenceInInputList(const std::vector<ATTACK_SEQUENCE>&,
                                                                      bool) {
    // Static because a reference is returned; a plain local would be gone before the caller could
    // read it. All calls share this one vector, which the const reference keeps callers from
    // filling.
    static std::vector<INPUT_TYPE> none;
    return none;
}
