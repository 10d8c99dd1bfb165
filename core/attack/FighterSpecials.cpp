/*
 * Carries a super special from the wish to the blow. SpecialScreen, run for the owner, picks one
 * the gauge can pay for and asks the master; RequestSpecial there drops it while another is under
 * way, and otherwise has ForceSpecial start the attack on all machines. SpecialStart and
 * SpecialEnd then take the fighter through the action and strike enemies and bosses. What passes
 * between machines is a level and an id, which each looks up in its own SpecialContent.
 */
#include "core/attack/FighterSpecials.h"

#include "core/Utils.h"
#include "core/animation/PlayerAnimation.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "engine/service/NetView.h"
#include "stage/StageController.h"

using enum PLAYER_STATE;

// ---- Which one

SpecialContent* FighterSpecials::GetSpecialContent() {
    // A reference to the fighter's own field, so the shared instance stays there after the first
    // call. In VERSUS nothing is filled in, and the result is whatever the field already holds,
    // perhaps null.
    Ref<SpecialContent>& specials = fighter.attacks.info_attacks.specialContent_specials;
    if (!specials && GameState::currentPlayMode != Game_Mode::VERSUS) specials = SpecialContent::Instance;
    return specials.Get();
}

// Null for missing content, for an id without an attack, such as Draw's -1, and for an attack
// without configurations. Whoever gets a result may therefore use its first configuration unasked.
FighterSpecials::Attack FighterSpecials::SpecialOf(bool level1, int id) {
    const SpecialContent* specials = GetSpecialContent();
    const Attack attack = !specials ? nullptr
                          : level1  ? specials->GetSpecialLevel1FromID(id)
                                    : specials->GetSpecialLevel2FromID(id);
    return attack && !attack->list_configurations.empty() ? attack : nullptr;
}

bool FighterSpecials::ReadsFewAhead() {
    const SpecialContent* specials = GetSpecialContent();
    return specials && (specials->PlatformsToReduceNumberOfSpecials & Utils::CurrentPlatformToFlag());
}

// Where little is read ahead, fighters share what has been.
int FighterSpecials::Draw(const std::vector<int>& own) {
    if (own.empty()) return -1;
    // The loaded ids can lie outside `own`: with own {2, 5} and just 3 loaded, the draw gives 3. A
    // fighter with a single special keeps it.
    const bool shares =
        own.size() > 1 && ReadsFewAhead() && !GetSpecialContent()->m_loadedSpecialsIDs.empty();
    return Random::OneOf(shares ? GetSpecialContent()->m_loadedSpecialsIDs : own);
}
int FighterSpecials::GetSpecial1ID() { return Draw(fighter.attacks.info_attacks.list_specialLevel1); }
int FighterSpecials::GetSpecial2ID() { return Draw(fighter.attacks.info_attacks.list_specialLevel2); }

void FighterSpecials::CacheAnimations() {
    SpecialContent* specials = GetSpecialContent();
    // Online, the owner's machine chooses and passes the id on; if copies chose too, each could
    // draw a different one.
    if (!specials || (GameState::isOnline && !fighter.GetPlayerIsOwner())) return;
    const PlayerAttacksInfo& own = fighter.attacks.info_attacks;
    for (bool level1 : {true, false}) {
        const std::vector<int>& ids = level1 ? own.list_specialLevel1 : own.list_specialLevel2;
        if (ids.empty()) continue;
        for (int id : ReadsFewAhead() ? std::vector{Random::OneOf(ids)} : ids)
            if (SpecialOf(level1, id)) specials->CacheSpecialAnimatorFromID(id, /*sendRPC=*/true);
    }
}

// ---- Asking for it

// All of a level cost the same.
bool FighterSpecials::HasEnoughForOne() {
    const std::vector<int>& own = fighter.attacks.info_attacks.list_specialLevel1;
    const Attack cheapest = own.empty() ? nullptr : SpecialOf(/*level1=*/true, own.front());
    return cheapest && fighter.f_currentSpecial >= cheapest->list_configurations.front()->f_special;
}

void FighterSpecials::SpecialScreen() {
    if (!fighter.pv_netView || !fighter.GetPlayerIsOwner()) return;
    // Level 2 comes first, and level 1 is drawn when the gauge falls short of it: with 60 in the
    // gauge and costs of 100 and 50, the second draw is the one asked for.
    int id = GetSpecial2ID();
    Attack attack = SpecialOf(/*level1=*/false, id);
    if (!attack) return;
    // Captures `attack` by reference, so the second call judges the level 1 attack put there
    // since.
    auto isAffordable = [&] {
        attack->ResetLevel();
        return fighter.f_currentSpecial >= attack->GetAttackConfigurations()->f_special;
    };
    const bool level1 = !isAffordable();
    if (level1) {
        id = GetSpecial1ID();
        attack = SpecialOf(/*level1=*/true, id);
        if (!attack || !isAffordable()) return;
    }
    if (fighter.attacks.CanPay(*attack->GetAttackConfigurations()))
        fighter.pv_netView->Send(To::Master, "RequestSpecial", level1, id);
}

static bool IsSpecialUnderWay(const StageController& stage) {
    return std::ranges::any_of(stage.players, [](const Ref<PlayerController>& player) {
        auto* fighter = dynamic_cast<const NormalPlayerController*>(player.Get());
        return fighter && fighter->IsIn(SPECIAL_START, SPECIAL_ACTION, SPECIAL_END);
    });
}

void FighterSpecials::RequestSpecial(bool level1, int id) {
    if (fighter.online.b_disableVOAndRPCs || !fighter.pv_netView || fighter.IsIn(DEAD_TIME)) return;
    const StageController* stage = fighter.GetStageController();
    // A refused request is dropped without an answer. SPECIAL_END counts as under way too, which
    // holds others back until the fighter has left that state.
    if (stage && (stage->isTimerPaused || IsSpecialUnderWay(*stage))) return;
    fighter.pv_netView->Send(To::All, "ForceSpecial", level1, id);
}

// ---- Doing it

void FighterSpecials::ForceSpecial(bool level1, int id) {
    if (fighter.online.b_disableVOAndRPCs || fighter.IsIn(DEAD_TIME)) return;
    fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    const Attack attack = SpecialOf(level1, id);
    if (!attack) return;
    attack->m_specialID = id;
    // The attack starts from the ground, so a jump is cancelled and the height set to the ground
    // reference first.
    fighter.movement.CancelJump();
    fighter.b_inAir = false;
    fighter.SetTransformPosition({fighter.GetTransformPosition().x, fighter.v2_groundReference.y});
    fighter.attacks.StartAttack(attack, /*continuesChain=*/false);
}

void FighterSpecials::SpecialStart() {
    // A copy of the pointer, so the attack outlives a change of the fighter's current one during
    // the calls below.
    const Attack attack = fighter.attackInfo_currentAttack;
    if (!attack || attack->enum_attackType != ATTACK_TYPE::SPECIAL_SCREEN) return fighter.SpecialEnd();
    const auto configuration = attack->GetAttackConfigurations();
    fighter.StartSpecialAction(fighter, configuration->str_animation, attack);
    if (const SpecialContent* specials = GetSpecialContent())
        fighter.sounds.PlayAudio(specials->GetAudioClip(attack.get()), 1);
    PlayClip(fighter.info_animations.str_bigSpecialEnd, /*locked=*/false);
    fighter.Enter(SPECIAL_END);
    if (configuration->b_consumeResourcesInAction)
        fighter.attacks.Pay(configuration->f_life, configuration->f_special);
}

void FighterSpecials::SpecialEnd() {
    const Attack attack = fighter.attackInfo_currentAttack;
    // The blow falls if the screen special is still the current attack. The action is closed
    // either way, so that a fighter whose attack was replaced doesn't stay in it.
    if (attack && attack->enum_attackType == ATTACK_TYPE::SPECIAL_SCREEN) {
        fighter.sounds.PlaySuperBlow();
        fighter.HIT_ALL_ENEMIES(fighter, attack, /*special=*/true);
        fighter.HIT_ALL_BOSSES(fighter, attack, /*special=*/true);
    }
    fighter.EndSpecialAction(fighter);
    fighter.Enter(SPECIAL_END);
}

// Shows the end of a special without its hits or its cost; its state isn't one that
// IsSpecialUnderWay looks for.
void FighterSpecials::FinishFakeSpecial() {
    fighter.Enter(FAKE_SPECIAL_END);
    fighter.sounds.PlaySuperBlow();
    PlayClip(fighter.info_animations.str_bigSpecialEnd, /*locked=*/true);
}

void FighterSpecials::PlayClip(const std::string& name, bool locked) {
    if (fighter.animation_playerAnimation)
        fighter.animation_playerAnimation->PlayAnimation(name, locked, /*removePause=*/false);
}

void FighterSpecials::AddSpecial(float amount) {
    // A negative amount drains. With a maximum of 100, 90 + 20 stops at 100 and 10 - 30 at 0.
    // Copies leave the gauge alone.
    if (fighter.GetPlayerIsOwner())
        fighter.f_currentSpecial = std::clamp(fighter.f_currentSpecial + amount, 0.f, fighter.f_maxSpecial);
}
