/*
 * Rewrites a fighter's attacks at creation by the upgrade table of its character, then accompanies
 * them in play. Created dresses the shots, strengthens blitzes and chain finishers and splits them
 * into several hits. Two events use the result: OnFrameEvent shows the flare for attacks recorded
 * in elemental_, and StayBehind slows the fighter after an early hit. The attacks are changed in
 * place, so a second pass would multiply their damage and lengthen their animation names again.
 */
#include "core/attack/MoveUpgrades.h"

#include "core/animation/FrameCommands.h"
#include "core/animation/PlayerAnimation.h"
#include "core/attack/Combo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/projectile/EnergyBallFixedDestroy.h"
#include "engine/object/Read.h"

DESCRIBE(MoveUpgrades, Component, FIELDS(flare), METHODS())

// By the property's value.
constexpr float DAMAGE_BY_ELEMENT[] = {1, 1, 1.1f, 1.2f}, DAMAGE_BY_POWER[] = {1, 1.1f, 1.35f, 1.35f};
// Indexed by the strength in elemental_. Entry 0 isn't reached, because Strengthen records no
// attack without an element; as in the damage tables, the value must not exceed 3.
constexpr float FLARE_SIZE[] = {0, 0.45f, 0.75f, 1.1f};
constexpr int SHOTS = 4;
// Two hits do what the one did; every further one comes on top.
constexpr float SHARE_OF_EARLY_HIT = 0.25f;

EnergyBallFixedDestroy* MoveUpgrades::Shot(int index) const {
    const auto* fighter = Get<NormalPlayerController>();
    return fighter ? dynamic_cast<EnergyBallFixedDestroy*>(fighter->GetEnergyBall(index)) : nullptr;
}

// Asks for what Created and DressShots dereference untested: the flare, the four shots and an
// attack on each.
void MoveUpgrades::CheckContent(Reading& reading) const {
    for (int i = 0; i < SHOTS; ++i)
        if (!flare || !Shot(i) || !Shot(i)->attackInfo_myAttackInfo)
            return reading.Mistake("MoveUpgrades needs a flare and a fighter with four shots");
}

void MoveUpgrades::Created() {
    using enum CharUpgradeInfo::Upgrade;
    const auto& fighter = *Get<NormalPlayerController>();
    const PlayerAttacksInfo& attacks = fighter.attacks.info_attacks;
    const CharUpgradeInfo table = CharUpgradeInfo::Of(fighter.i_characterID);
    DressShots();
    DressBlitzes(attacks.list_blitzPunch, attacks.list_blitzPunchInCombo, table.m_info[BlitzPunch]);
    DressBlitzes(attacks.list_blitzKick, attacks.list_blitzKickInCombo, table.m_info[BlitzKick]);
    for (const Ref<ComboList>& chain : attacks.list_combos) {
        // Of each chain level the last attack is changed. Table level 0 belongs to the first entry
        // here, unlike with the blitzes.
        const auto& levels = table.m_info[chain->b_finisherPunch ? ComboPunch : ComboKick].levels;
        for (size_t level = 0; level < std::min(levels.size(), chain->comboList.size()); ++level)
            MakeFlurry(*chain->comboList[level].attackList.back(), levels[level]);
    }
    Get<PlayerAnimation>()->ActionAnimationEventTriggered.Add<&MoveUpgrades::OnFrameEvent>(*this);
    Get<NormalPlayerController>()->CONFIRM_HIT.Add<&MoveUpgrades::StayBehind>(*this);
    flare->CLIP_COMPLETED.Add(*this, [this](SpriteAnimator&, const SheetClip&) { HideFlare(); });
}

static void TakeElement(AttackConfigurations& attack, const EnergyBall& from) {
    const auto element = from.attackInfo_myAttackInfo->GetAttackConfigurations();
    attack.enum_effect = element->enum_effect;
    attack.enum_hitSpark = element->enum_hitSpark;
}

void MoveUpgrades::DressShots() {
    const EnergyBallFixedDestroy& own = *Shot(0);
    for (int i = 1; i < SHOTS; ++i) {
        EnergyBallFixedDestroy& shot = *Shot(i);
        shot.str_initialAnimation = own.str_initialAnimation;
        shot.str_hitAnimation = own.str_hitAnimation;
        shot.str_missAnimation = own.str_missAnimation;
        TakeElement(*shot.attackInfo_myAttackInfo->GetAttackConfigurations(), own);
    }
}

// Blitzes begin at level 1. Within a chain they have two blows of their own.
void MoveUpgrades::DressBlitzes(const std::vector<std::shared_ptr<AttackInfo>>& fromRun,
                                const std::vector<std::shared_ptr<AttackInfo>>& inCombo,
                                const CharUpgradeInfo::UpgradeInfo& upgrade) {
    // Level n belongs to entry n - 1, so a table of four levels fills entries 0 to 2. The blows
    // within a chain get power and element, but no extra hits, shot or new animation.
    for (size_t level = 1; level < upgrade.levels.size(); ++level) {
        if (level <= fromRun.size()) MakeFlurry(*fromRun[level - 1], upgrade.levels[level]);
        if (level <= inCombo.size()) Strengthen(*inCombo[level - 1], upgrade.levels[level]);
    }
}

void MoveUpgrades::Strengthen(AttackInfo& attack, const Properties& has) {
    // Works on the last configuration. 20 damage with Elemental 2 and Damage 2 becomes 20 * 1.1 *
    // 1.35 = 29.7, rounded to 30. Elemental 1 changes effect and spark but not the damage, its
    // factor being 1.
    AttackConfigurations& last = *attack.list_configurations.back();
    last.f_damage =
        std::round(last.f_damage * DAMAGE_BY_ELEMENT[has[Elemental]] * DAMAGE_BY_POWER[has[Damage]]);
    if (has[Elemental] == 0) return;
    TakeElement(last, *Shot(0));
    // A raw pointer that owns nothing: the fighter's lists have to keep the attack alive for
    // OnFrameEvent to find it.
    elemental_.emplace_back(&attack, has[Elemental]);
}

// A hit that leaves its victim standing, and takes it along to the next one.
static AttackConfigurations EarlyHit(AttackConfigurations hit) {
    constexpr float KEEPS_UP = 0.6f;
    hit.f_damage = std::round(hit.f_damage * SHARE_OF_EARLY_HIT);
    hit.enum_effect = ATTACK_EFFECT::NONE;
    hit.b_forceStun = hit.b_stunAirDamage = hit.b_shakeCam = false;
    hit.f_stun = hit.f_enemyVerticalSpeed = hit.f_enemyHorizontalMinSpeed = 0;
    // The victim is pushed at 60% of the attacker's own advance, with the same drag: an advance of
    // 100 gives 60.
    hit.f_enemyHorizontalSpeed = hit.f_attackDisplacementInX * KEEPS_UP;
    hit.f_enemyHorizontalDrag = hit.f_attackDisplacementDrag;
    const bool isKick = hit.audioS_hit.enum_type == ATTACK_SFX::FINISH_KICK_HIT;
    hit.audioS_hit = {.enum_type = isKick ? ATTACK_SFX::KICK_HIT : ATTACK_SFX::GENERIC_HIT};
    return hit;
}

void MoveUpgrades::MakeFlurry(AttackInfo& attack, const Properties& has) {
    Strengthen(attack, has);
    AttackConfigurations& last = *attack.list_configurations.back();
    // MultiHit 0 gives _x1, 2 gives _x3. The name is set before EarlyHit copies the configuration,
    // so that all the hits carry the same one.
    last.str_animation += "_x" + std::to_string(has[MultiHit] + 1);
    if (has[Projectile] > 0) last.i_energyBallIndex = has[Projectile];
    if (has[MultiHit] == 0) return;
    const auto early = std::make_shared<AttackConfigurations>(EarlyHit(last));
    // 30 damage gives an early hit of 7.5, rounded to 8, and leaves 22 for the last: one early hit
    // makes 30 in all, two make 38. The copy has to be taken before this subtraction.
    last.f_damage -= early->f_damage;
    // One object is inserted for all the early hits, so a later change to one changes the others.
    attack.list_configurations.insert(attack.list_configurations.begin(), size_t(has[MultiHit]), early);
}

void MoveUpgrades::OnFrameEvent(SpriteAnimator& body, const SheetClip& clip, int step) {
    const auto& fighter = *Get<NormalPlayerController>();
    const auto attack = std::ranges::find_if(
        elemental_, [&](auto& each) { return each.first == fighter.attackInfo_currentAttack.get(); });
    // Attacks without an element aren't in the list, and their Flare commands pass unheeded.
    if (attack == elemental_.end()) return;
    ForEachCommand(clip.steps[size_t(step)].event, [&](std::string_view command) {
        Vector2 blow;
        if (command != "Flare" || !fighter.boxes.FindPoint("P_FLARE", blow)) return;
        flare->Host().SetActive(true);
        flare->SetPosition(blow);
        flare->Play(Shot(0)->str_hitAnimation);
        flare->GetSprite()->scale = {FLARE_SIZE[attack->second], FLARE_SIZE[attack->second]};
        flare->GetSprite()->order = body.GetSprite()->order + 1;
    });
}

// Whom an early blow took along has to be ahead when the next one comes.
void MoveUpgrades::StayBehind(PlayerController& me, PlayerController* struck) {
    constexpr float NEAR = 30;
    auto& fighter = static_cast<NormalPlayerController&>(me);
    const auto* victim = dynamic_cast<NormalPlayerController*>(struck);
    const auto& attack = fighter.attackInfo_currentAttack;
    // The last hit is left alone: of three configurations, levels 0 and 1 go on and level 2
    // returns, as does an attack with a single one.
    if (!victim || !attack || attack->i_level + 1 >= int(attack->list_configurations.size()) ||
        std::abs(victim->v2_groundReference.x - fighter.v2_groundReference.x) > NEAR)
        return;
    float& speed = fighter.movement.f_forcedHorizontalSpeed;
    // Capped at the speed the victim was given: a forced speed of 100, a push of 60 and a hit
    // factor of 1 make 60. A slower fighter isn't sped up.
    speed = std::min(speed, attack->GetAttackConfigurations()->f_enemyHorizontalSpeed *
                                victim->hits.info_damage.f_hitFactor);
}

void MoveUpgrades::HideFlare() {
    if (flare) flare->Host().SetActive(false);
}
