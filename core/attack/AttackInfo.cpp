#include "core/attack/AttackInfo.h"

#include <algorithm>

#include "core/fighter/PlayerController.h"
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

AttackInfo::AttackInfo(const AttackInfo& other)
    : b_attackEnabled(other.b_attackEnabled),
      b_attackDisplacementEnabled(other.b_attackDisplacementEnabled),
      enum_attackType(other.enum_attackType),
      i_level(other.i_level) {
    for (const auto& configuration : other.list_configurations) {
        if (!configuration) break;
        list_configurations.push_back(std::make_shared<AttackConfigurations>(*configuration));
    }
}

std::shared_ptr<AttackInfo> AttackInfo::Of(const AttackConfigurations& onlyLevel) {
    auto attack = std::make_shared<AttackInfo>();
    attack->list_configurations = {std::make_shared<AttackConfigurations>(onlyLevel)};
    return attack;
}

std::shared_ptr<AttackConfigurations> AttackInfo::GetAttackConfigurations() const {
    std::shared_ptr<AttackConfigurations> found;
    if (!list_configurations.empty())
        found = list_configurations[std::min(size_t(std::max(i_level, 0)), list_configurations.size() - 1)];
    return found ? found : std::make_shared<AttackConfigurations>();
}

void AttackInfo::ResetLevel() {
    i_level = 0;
    ResetList();
}

static bool HitsEachOnce(const AttackInfo& attack) {
    auto configuration = attack.GetAttackConfigurations();
    return attack.IsJumpAttack() || (configuration->b_blinkDamage && configuration->b_forceStun);
}

void AttackInfo::AddTargetToCancelHits(PlayerController* target) {
    if (target && HitsEachOnce(*this)) list_playerController.push_back(target);
}

bool AttackInfo::GetIgnoreDamageForMultiHit(PlayerController* target) const {
    if (!target) return true;
    return HitsEachOnce(*this) && std::find(list_playerController.begin(), list_playerController.end(),
                                            target) != list_playerController.end();
}

Lane AttackInfo::GetLane() const {
    auto configuration = GetAttackConfigurations();
    return configuration->b_enableCustomLane ? Lane{configuration->f_lowerLane, configuration->f_upperLane}
                                             : Lane{};
}

const std::vector<INPUT_TYPE>& AttackInfo::ConvertSequenceInInputList(const std::vector<ATTACK_SEQUENCE>& seq,
                                                                      bool orientationIsRight) {
    const INPUT_TYPE ahead = orientationIsRight ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT;
    const INPUT_TYPE behind = orientationIsRight ? INPUT_TYPE::LEFT : INPUT_TYPE::RIGHT;
    const INPUT_TYPE meaning[] = {INPUT_TYPE::PUNCH, INPUT_TYPE::KICK, ahead,           behind,
                                  INPUT_TYPE::UP,    INPUT_TYPE::DOWN, INPUT_TYPE::JUMP};
    static std::vector<INPUT_TYPE> buttons;
    buttons.clear();
    for (ATTACK_SEQUENCE element : seq)
        if (element != ATTACK_SEQUENCE::NONE) buttons.push_back(meaning[int(element) - 1]);
    return buttons;
}
