// A fighter leaves many states only when a clip ends. A clip that is missing, or never ends, would hold it
// there for ever, so its template is refused.
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Node.h"

namespace {
struct ClipCheck {
    const SpriteCollection& clips;
    Reading& reading;

    const SheetClip* Find(const std::string& name) const {
        const SheetClip* clip = clips.FindClip(name);
        if (!clip && !name.empty()) Mistake("has no clip \"" + name + "\"");
        return clip;
    }
    void Once(std::initializer_list<std::string> names) const {
        for (const std::string& name : names)
            if (const SheetClip* clip = Find(name); clip && clip->wrap != SheetClip::Wrap::Once)
                Mistake("clip \"" + name + "\" never ends");
    }
    void Loop(std::initializer_list<std::string> names) const {
        for (const std::string& name : names)
            if (const SheetClip* clip = Find(name); clip && clip->wrap == SheetClip::Wrap::Once)
                Mistake("clip \"" + name + "\" should go on and on");
    }
    void Attack(const std::shared_ptr<AttackInfo>& attack, const std::string& prefix = "") const {
        if (attack && attack->b_attackEnabled)
            for (const auto& level : attack->list_configurations)
                if (level && !level->str_animation.empty()) Once({prefix + level->str_animation});
    }
    void Mistake(const std::string& what) const { reading.Mistake(clips.Name() + " " + what); }
};
}  // namespace

void NormalPlayerController::CheckContent(Reading& reading) const {
    const PlayerAnimation* animation = Get<PlayerAnimation>();
    const SpriteAnimator* body = animation ? animation->animator_sprAnimatorBase.Get() : nullptr;
    const Sprite* sprite = body ? body->Get<Sprite>() : nullptr;
    const SpriteCollection* clips = body && body->collection ? body->collection.get() : nullptr;
    if (!clips && sprite) clips = sprite->collection.get();
    if (!clips) return;

    const ClipCheck check{*clips, reading};
    const PlayerAnimationsInfo& info = info_animations;
    check.Loop({info.str_idle, info.str_walk, info.str_walkBack, info.str_run, info.str_jumpAirborne,
                info.str_block, info.str_stunAir, info.str_deadAir, info.str_grab, info.str_captured,
                info.str_capturedHorizontal, info.str_capturedVertical, info.str_capturedByHand});
    check.Once({info.str_fidget, info.str_prepareToJump, info.str_jump, info.str_groundTouch,
                info.str_stunAnim, info.str_stunRecovery, info.str_topple, info.str_dead, info.str_getItem,
                info.str_getItemReturn, info.str_bigSpecialStart, info.str_bigSpecialEnd});
    check.Find(info.str_stun);  // its time ends it, if it doesn't itself
    for (const std::string& hurt : info.list_receiveDamageAnimations) check.Once({hurt});
    for (const std::string& hurt : info.list_capturedHits) check.Once({hurt});

    const PlayerAttacksInfo& set = attacks.info_attacks;
    for (const auto& attack :
         {set.attackInfo_commonPunch, set.attackInfo_commonKick, set.attackInfo_jumpPunch,
          set.attackInfo_jumpKick, set.attackInfo_areaSpecialAttack, set.attackInfo_punchBreak,
          set.attackInfo_kickBreak, set.attackInfo_grabCommonAttack, set.attackInfo_grabFinisherAttack,
          set.attackInfo_grabForwardThrow, set.attackInfo_grabBackThrow, set.attackInfo_grabSuplexThrow})
        check.Attack(attack);
    for (const auto* list :
         {&set.list_blitzPunch, &set.list_blitzKick, &set.list_blitzPunchInCombo, &set.list_blitzKickInCombo})
        for (const auto& attack : *list) check.Attack(attack);
    for (const Ref<ComboList>& chains : set.list_combos)
        if (chains)
            for (const Combo& combo : chains->comboList)
                for (const auto& attack : combo.attackList) check.Attack(attack);

    for (const std::string& weapon :
         {info.str_knife, info.str_bat, info.str_pipe, info.str_bottle, info.str_brokenBottle}) {
        if (weapon.empty()) continue;
        check.Loop({weapon + info.str_itemIdle, weapon + info.str_itemWalk, weapon + info.str_itemRun});
        check.Once({weapon + info.str_itemGetItem, weapon + info.str_itemGetItemReturn});
        for (const auto& attack :
             {set.attackInfo_itemAirAttack, set.attackInfo_itemBlitzPunch, set.attackInfo_itemBlitzKick,
              set.attackInfo_itemThrown, set.attackInfo_itemPunch, set.attackInfo_heavyItemAirAttack,
              set.attackInfo_heavyItemBlitzPunch, set.attackInfo_heavyItemBlitzKick,
              set.attackInfo_heavyItemThrown, set.attackInfo_heavyItemPunch})
            check.Attack(attack, weapon);
    }
}
