// What a fighter's buttons mean in the situation that it is in.
#include "core/attack/FighterAttacks.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/log/Log.h"
#include "items/ItemWeapon.h"
#include "platform/devices/IPlatformInput.h"

constexpr float AREA_SPECIAL_IN_CHAIN = 0.2f;  // seconds that are left

enum class Stance {
    HoldsFromFront,
    HoldsFromBehind,
    HurtOrHeld,
    InAir,
    Runs,
    RunsArmed,
    Stands,
    InChain,
    Helpless
};

static Stance StanceOf(const NormalPlayerController& fighter) {
    using enum PLAYER_STATE;
    if (fighter.IsIn(GRAB))
        return fighter.grabs.b_frontGrab ? Stance::HoldsFromFront : Stance::HoldsFromBehind;
    if (fighter.IsIn(RECEIVE_DAMAGE)) return fighter.b_inAir ? Stance::Helpless : Stance::HurtOrHeld;
    if (fighter.IsIn(CAPTURED)) return fighter.b_thrown ? Stance::Helpless : Stance::HurtOrHeld;
    if (fighter.b_inAir) return Stance::InAir;
    if (fighter.movement.b_inRun) return fighter.items.weapon_curretWeapon ? Stance::RunsArmed : Stance::Runs;
    return fighter.attacks.GetComboInAction() ? Stance::InChain : Stance::Stands;
}

struct FighterAttacks::Wish {
    Stance stance;
    bool area, punch, kick, forward, backward;
    bool replacesLast;  // what one of two buttons has begun
    bool Strikes() const { return punch || kick; }
};

struct FighterAttacks::Rule {
    Stance stance;
    bool (*applies)(FighterAttacks& own, const PlayerAttacksInfo& moves, const Wish& wish);
    PLAYER_ACTIONS action;
};

static const std::vector<ATTACK_SEQUENCE> BLITZ_WITH_PUNCH{ATTACK_SEQUENCE::FRONT, ATTACK_SEQUENCE::FRONT,
                                                           ATTACK_SEQUENCE::PUNCH},
    BLITZ_WITH_KICK{ATTACK_SEQUENCE::FRONT, ATTACK_SEQUENCE::FRONT, ATTACK_SEQUENCE::KICK};

// The first one that applies holds. `own` is the fighter's, `moves` what it can do, `wish` what its player
// wants.
// clang-format off
#define RULE(stance, condition, action)                                                        \
    {Stance::stance, [](FighterAttacks& own [[maybe_unused]],                                  \
                        const PlayerAttacksInfo& moves [[maybe_unused]],                       \
                        const Wish& wish [[maybe_unused]]) -> bool { return condition; },      \
     PLAYER_ACTIONS::action}
const FighterAttacks::Rule FighterAttacks::RULES[] = {
    RULE(HoldsFromFront, wish.area, SPECIAL_AREA_ATTACK),
    RULE(HoldsFromFront, wish.Strikes() && wish.forward && CanDo(moves.attackInfo_grabForwardThrow), GRAB_THROW_FRONT),
    RULE(HoldsFromFront, wish.Strikes() && wish.backward && CanDo(moves.attackInfo_grabBackThrow), GRAB_THROW_BACK),
    RULE(HoldsFromFront, wish.Strikes() && CanDo(own.ChooseGrabAttack()), GRAB_ATTACK),

    RULE(HoldsFromBehind, wish.area, SPECIAL_AREA_ATTACK),
    RULE(HoldsFromBehind, wish.Strikes() && CanDo(own.ChooseGrabAttack()), GRAB_ATTACK),

    RULE(HurtOrHeld, wish.area, SPECIAL_AREA_ATTACK),

    RULE(InAir, wish.punch && CanDo(moves.attackInfo_jumpPunch), PUNCH),
    RULE(InAir, wish.kick && CanDo(moves.attackInfo_jumpKick), KICK),

    RULE(RunsArmed, wish.area, SPECIAL_AREA_ATTACK),
    RULE(RunsArmed, wish.punch, BLITZ_PUNCH),
    RULE(RunsArmed, wish.kick, BLITZ_KICK),

    RULE(Runs, wish.area, SPECIAL_AREA_ATTACK),
    RULE(Runs, wish.punch && own.GetCurrentBlitzPunchAttackInfo(false), BLITZ_PUNCH),
    RULE(Runs, wish.kick && own.GetCurrentBlitzKickAttackInfo(false), BLITZ_KICK),
    RULE(Runs, wish.punch && own.GetCurrentBlitzKickAttackInfo(false), BLITZ_KICK),
    RULE(Runs, wish.kick && own.GetCurrentBlitzPunchAttackInfo(false), BLITZ_PUNCH),

    RULE(Stands, wish.area, SPECIAL_AREA_ATTACK),
    RULE(Stands, wish.punch && CanDo(moves.attackInfo_commonPunch), PUNCH),
    RULE(Stands, wish.kick && CanDo(moves.attackInfo_commonKick), KICK),

    RULE(InChain, wish.area && own.ChainIsNearlyOver(), SPECIAL_AREA_ATTACK),
    RULE(InChain, !own.MayGoOn(), NONE),
    RULE(InChain, own.EndsWith(BLITZ_WITH_PUNCH) && own.GetCurrentBlitzPunchAttackInfo(true), BLITZ_PUNCH_COMBO),
    RULE(InChain, own.EndsWith(BLITZ_WITH_PUNCH) && own.GetCurrentBlitzKickAttackInfo(true), BLITZ_KICK_COMBO),
    RULE(InChain, own.EndsWith(BLITZ_WITH_KICK) && own.GetCurrentBlitzKickAttackInfo(true), BLITZ_KICK_COMBO),
    RULE(InChain, own.EndsWith(BLITZ_WITH_KICK) && own.GetCurrentBlitzPunchAttackInfo(true), BLITZ_PUNCH_COMBO),
    RULE(InChain, wish.punch, PUNCH),
    RULE(InChain, wish.kick, KICK),
};
#undef RULE
// clang-format on

bool FighterAttacks::ChainIsNearlyOver() const {
    return !fighter.b_attackInAction && f_currentTimeToDisableCombo <= AREA_SPECIAL_IN_CHAIN;
}

bool FighterAttacks::MayGoOn() const {
    const Attack& last = fighter.attackInfo_currentAttack;
    return b_hitConfirmationForCombo && f_currentTimeToEnableNextComboAttack <= 0 &&
           (!last || last->GetAttackConfigurations()->b_authorizeCombo);
}

void FighterAttacks::AttackProcessor() {
    const PlayerInput* input = fighter.input_playerInput.Get();
    if (fighter.b_executeActions || !input) return;
    CountDown();
    if (fighter.b_stopAttackProcessor)
        return Log::Info(fighter.Host().Name() + "::AttackProcessor::GetStopedAttackProcessor()");

    const bool right = input->Holds(INPUT_TYPE::RIGHT), left = input->Holds(INPUT_TYPE::LEFT);
    const bool area = WantsAreaSpecial();
    const bool replacesLast = area && !input->SpecialPressed() && HasBegunWithOneOfTwoButtons();
    if (replacesLast) TakeBackLastAction();
    const Wish wish{.stance = StanceOf(fighter),
                    .area = area,
                    .punch = input->PunchPressed(),
                    .kick = input->KickPressed(),
                    .forward = fighter.b_right ? right : left,
                    .backward = fighter.b_right ? left : right,
                    .replacesLast = replacesLast};
    if (!CanStrike(wish.area) || (fighter.b_attackInAction && wish.stance != Stance::InChain)) return;
    if (wish.stance == Stance::Stands && input->SuperSpecialPressed())
        return fighter.specials.SpecialScreen();
    for (const Rule& rule : RULES)
        if (rule.stance == wish.stance && rule.applies(*this, info_attacks, wish))
            return Decide(wish, rule.action);
}

bool FighterAttacks::WantsAreaSpecial() const {
    const PlayerInput& input = *fighter.input_playerInput;
    if (!CanDo(info_attacks.attackInfo_areaSpecialAttack)) return false;
    if (input.SpecialPressed()) return true;
    const IPlatformInput* device = input.Device();
    return !(device && device->NeedsNoSequences()) &&
           input.ArePressedTogether(INPUT_TYPE::PUNCH, INPUT_TYPE::JUMP);
}

// Fingers never land at the very same moment, so a punch or a jump may have begun already.
bool FighterAttacks::HasBegunWithOneOfTwoButtons() const {
    const auto& levels = info_attacks.attackInfo_areaSpecialAttack->list_configurations;
    return TimeSinceLastAction() <= PlayerInput::TimeForTwoFingers() && !fighter.b_inAir &&
           !fighter.IsIn(PLAYER_STATE::GRAB) && list_lastAttacks.size() <= 1 &&
           IsFreeToStrike(/*withAreaSpecial=*/true) && !levels.empty() &&
           CanPay(*levels.front());  // the last burst may have ended on a free one
}

bool FighterAttacks::EndsWith(const std::vector<ATTACK_SEQUENCE>& sequence) const {
    return fighter.input_playerInput->CheckValidSequence(
        AttackInfo::ConvertSequenceInInputList(sequence, fighter.b_right));
}

void FighterAttacks::Decide(const Wish& wish, PLAYER_ACTIONS action) {
    using enum PLAYER_ACTIONS;
    if (action == NONE || !fighter.GetPlayerIsOwner()) return;
    const bool timed = wish.stance == Stance::InChain && wish.Strikes() && action != SPECIAL_AREA_ATTACK;
    ActionStruct decided;
    decided.i_action = int(action);
    decided.list_attackTypes = list_lastAttacks;
    decided.f_timeToCallNextAction =
        timed || wish.replacesLast ? TimeSinceLastAction() : fighter.f_minTimeToExecuteAction;
    decided.b_lastHitBoss = b_lastHitBoss;
    decided.b_side = fighter.b_right;
    if (!IsOneOf(action, GRAB_THROW_FRONT, GRAB_THROW_BACK, GRAB_ATTACK)) {
        if (fighter.input_playerInput->Holds(INPUT_TYPE::LEFT)) decided.b_side = false;
        if (fighter.input_playerInput->Holds(INPUT_TYPE::RIGHT)) decided.b_side = true;
    }
    MakeAction(decided, /*addItemInGeneratedActionList=*/true, /*callingByActionProcessors=*/false);
}
