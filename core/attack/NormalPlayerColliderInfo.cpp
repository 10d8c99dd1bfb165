/*
 * Sorts the contacts of a fighter's boxes by the kind of box on either side. ContactBegan leads to
 * TouchFighter for blows and grabs, and to TouchItem for things to remember, take or strike.
 * Strike and StrikeBoss share a path: choose the attack, ask the target whether it can be hit,
 * hand over the hit, then report the outcome through ConfirmHit. The foot box keeps the fighter's
 * items.item_inBase up to date through the contact calls and Disabled.
 */
#include "core/attack/NormalPlayerColliderInfo.h"

#include "core/animation/ClipCues.h"
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "items/Item.h"
#include "items/ItemContainer.h"

DESCRIBE(NormalPlayerColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

using enum COLLIDER_TYPE;
using enum PLAYER_STATE;

// ---- Where it is

bool NormalPlayerColliderInfo::IsForItems() const { return IsOneOf(enum_colliderType, ITEM_HAND, FOOT); }

void NormalPlayerColliderInfo::Created() {
    PlayerColliderInfo::Created();
    Host().SetActive(false);  // until a frame has it
}

// What reaches for items has the same size in every frame, so that nobody has to aim.
void NormalPlayerColliderInfo::Enabled() {
    if (!IsForItems()) return;
    collider_boxCollider->size = enum_colliderType == FOOT ? Vector2{28, 20} : Vector2{30, 22};
    Host().SetLocalPosition({0, 3});
}

void NormalPlayerColliderInfo::ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor,
                                                 bool orientation, bool firstOrientationIsRight) {
    // For items a frame just marks the box as in use; the rectangle it brings is ignored, because
    // Enabled has set size and place.
    if (IsForItems())
        SetColliderInUse();
    else
        PlayerColliderInfo::ConfigureCollider(definition, scaleFactor, orientation, firstOrientationIsRight);
}

void NormalPlayerColliderInfo::DisableCollider() {
    // Mirrors ConfigureCollider: for items the flag goes down and the base isn't called.
    if (IsForItems())
        b_colliderInUse = false;
    else
        PlayerColliderInfo::DisableCollider();
}

void NormalPlayerColliderInfo::Disabled() {
    // Without this the fighter would go on remembering an item that its foot, now switched off, no
    // longer watches.
    if (NormalPlayerController* fighter = Fighter(); fighter && enum_colliderType == FOOT)
        fighter->items.item_inBase = nullptr;
}

// ---- What it touches

NormalPlayerController* NormalPlayerColliderInfo::Fighter() const {
    return dynamic_cast<NormalPlayerController*>(playerController_player.Get());
}

void NormalPlayerColliderInfo::ContactEnded(TriggerBox&, TriggerBox& other) {
    auto* its = other.Get<ItemColliderInfo>();
    NormalPlayerController* fighter = Fighter();
    // The foot may touch several items, and leaving the second mustn't make the fighter forget the
    // first.
    if (fighter && its && enum_colliderType == FOOT && fighter->items.item_inBase == its->item_myItem)
        fighter->items.item_inBase = nullptr;
}

// Of several things at its feet, the next one's turn comes when the first is left or taken.
void NormalPlayerColliderInfo::ContactStays(TriggerBox& mine, TriggerBox& other) {
    // Feeds a lasting contact back into ContactBegan while nothing is remembered. During the
    // pick-up states it waits, so that no other item is chosen in the middle of one.
    const NormalPlayerController* fighter = enum_colliderType == FOOT ? Fighter() : nullptr;
    if (fighter && !fighter->items.item_inBase && !fighter->IsIn(GET_ITEM, GET_ITEM_RETURN))
        ContactBegan(mine, other);
}

void NormalPlayerColliderInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    NormalPlayerController* fighter = Fighter();
    // A fighter taking damage begins nothing. For its foot, ContactStays makes up for that later;
    // a blow or grab isn't tried again from there.
    if (!fighter || fighter->IsIn(RECEIVE_DAMAGE)) return;
    if (auto* its = other.Get<PlayerColliderInfo>())
        TouchFighter(*fighter, *its);
    else if (auto* item = other.Get<ItemColliderInfo>())
        TouchItem(*fighter, *item);
}

void NormalPlayerColliderInfo::TouchItem(NormalPlayerController& fighter, ItemColliderInfo& its) {
    Item* item = its.item_myItem.Get();
    // Also false when the box has no item, so FOOT and ITEM_HAND test it before they use `item`.
    // HIT doesn't ask, since a container is struck and not taken.
    const bool canTake = item && fighter.items.CanTake(*item);
    switch (enum_colliderType) {
        case FOOT:
            if (canTake && its.enum_type == ItemColliderInfo::COLLIDER_TYPE::BODY)
                fighter.items.item_inBase = item;
            break;
        case ITEM_HAND:
            // Who was felled a moment ago doesn't reach for anything any more. And copies stoop later than
            // their fighter.
            if (canTake && fighter.GetPlayerIsOwner() && fighter.IsIn(GET_ITEM, GET_ITEM_RETURN) &&
                fighter.items.ReachesFor(*item))
                item->GiveTo(fighter);
            break;
        case HIT:
            StrikeContainer(fighter, its);
            break;
        default:
            break;
    }
}

void NormalPlayerColliderInfo::StrikeContainer(NormalPlayerController& fighter, ItemColliderInfo& its) {
    const FighterAttacks::Attack attack = fighter.attackInfo_currentAttack;
    const Vector2 ground = fighter.v2_groundReference;
    // Asked before itemC_container is used, and with an attack that may be null. The strike is
    // made on the owner's machine.
    if (!its.ContainerInReach(ground, attack.get()) || !fighter.GetPlayerIsOwner()) return;
    TriggerBox *mine = collider_boxCollider.Get(), *struck = its.collider_boxCollider.Get();
    its.itemC_container->ReceiveHit(ground, mine, fighter.GetStrikingSprite(), attack.get(),
                                    /*forceBreak=*/false, /*blockRpc=*/false);
    fighter.ConfirmHit(mine, struck, nullptr, /*playSound=*/true, /*validHit=*/true);
}

void NormalPlayerColliderInfo::TouchFighter(NormalPlayerController& fighter, PlayerColliderInfo& its) {
    PlayerController* touched = its.playerController_player.Get();
    // A fighter's own boxes can meet each other, which is no blow.
    if (!touched || touched == &fighter) return;
    if (touched->IsBoss()) return StrikeBoss(fighter, *touched, its);
    auto* other = dynamic_cast<NormalPlayerController*>(touched);
    if (!other) return;
    // A box has one kind, so at most one of the three pairs applies: HIT on BODY, GRAB_HIT on BODY
    // or GRAB_HAND on GRAB_AREA. Other meetings come to nothing.
    if (its.enum_colliderType == BODY && enum_colliderType == HIT)
        Strike(fighter, *other, its.collider_boxCollider.Get());
    if (its.enum_colliderType == BODY && enum_colliderType == GRAB_HIT)
        StrikeHeld(fighter, *other, its.collider_boxCollider.Get());
    if (its.enum_colliderType == GRAB_AREA && enum_colliderType == GRAB_HAND && fighter.grabs.CanGrab(*other))
        fighter.GrabPlayer(other, /*blockRpc=*/false);
}

// Who flies through the air, knocked out, takes others down.
static bool IsThrownInto(const NormalPlayerController& fighter, const PlayerController& other) {
    // The one whose blow sent the fighter flying is spared. The attack has to exist as well, so
    // callers can take it when this holds.
    return fighter.IsIn(STUN) && fighter.b_inAir && fighter.hits.b_stunAirDamage &&
           fighter.hits.info_damage.attackInfo_stunAirDamage && fighter.hits.controller_hitMe &&
           fighter.hits.controller_hitMe.Get() != &other;
}

// An enemy whose own blow is the stronger one doesn't mind, and that is heard.
static void SinkInto(const NormalPlayerController& enemy, const NormalPlayerController& fighter,
                     const AttackInfo& attack) {
    const Lane lane = attack.GetLane();
    // The lane has to fit too, so that a blow passing beside the enemy stays silent.
    if (enemy.b_isEnemy && !fighter.b_isEnemy && enemy.Withstands(attack, fighter.v2_groundReference) &&
        enemy.CheckObjectInLane(fighter.v2_groundReference, lane.lower, lane.upper, /*otherReference=*/true))
        ClipCues::Play(enemy, "Withstand");
}

void NormalPlayerColliderInfo::Strike(NormalPlayerController& fighter, NormalPlayerController& other,
                                      TriggerBox* its) {
    const bool flies = IsThrownInto(fighter, other);
    // A thrown fighter strikes with the attack kept for its flight, not with its own current one,
    // and counts as friendly fire, so that its own side can be hit as well.
    const FighterAttacks::Attack attack =
        flies ? fighter.hits.info_damage.attackInfo_stunAirDamage : fighter.attackInfo_currentAttack;
    if (!attack) return;
    if (!other.GenericHitConfirmation(*attack, flies || fighter.b_friendlyFire, fighter.b_isEnemy,
                                      fighter.v2_groundReference))
        return SinkInto(other, fighter, *attack);
    TriggerBox* mine = collider_boxCollider.Get();
    // Comes before ConfirmHit, which needs the answer, and before the look at BLOCK, which is to
    // show the state after the hit.
    const bool taken = other.ReceiveHit(mine, its, &fighter, attack, fighter.GetTransformPosition(),
                                        /*forceHitSuccess=*/false, /*blockRPC=*/false);
    const bool isBlocked = !taken && other.IsIn(BLOCK);  // nobody tells of that
    // The sound is asked for here when the blow was blocked or the other fighter isn't told of it.
    fighter.ConfirmHit(mine, its, &other,
                       /*playSound=*/isBlocked || !other.calls->IsToldOfBlowBy(&fighter), taken);
}

void NormalPlayerColliderInfo::StrikeHeld(NormalPlayerController& fighter, NormalPlayerController& other,
                                          TriggerBox* its) {
    const FighterAttacks::Attack attack = fighter.attackInfo_currentAttack;
    // The victim must be the one this fighter holds, and of the other side unless friendly fire is
    // on. GenericHitConfirmation isn't asked.
    if (!attack || fighter.controller_playerCapturedByMe != &other ||
        (fighter.b_isEnemy == other.b_isEnemy && !fighter.b_friendlyFire))
        return;
    TriggerBox* mine = collider_boxCollider.Get();
    // Unlike in Strike, the hit is confirmed as valid beforehand, and the answer of ReceiveHit
    // isn't used.
    fighter.ConfirmHit(mine, its, &other, /*playSound=*/!other.calls->IsToldOfBlowBy(&fighter),
                       /*validHit=*/true);
    other.ReceiveHit(mine, its, &fighter, attack, fighter.GetTransformPosition(), /*forceHitSuccess=*/false,
                     /*blockRPC=*/false);
}

void NormalPlayerColliderInfo::StrikeBoss(NormalPlayerController& fighter, PlayerController& boss,
                                          PlayerColliderInfo& its) {
    // Blows on a boss are decided on the machine of the fighter's owner; Strike has no such test.
    if (enum_colliderType != HIT || its.enum_colliderType != BODY || !fighter.GetPlayerIsOwner()) return;
    const bool flies = IsThrownInto(fighter, boss);
    const FighterAttacks::Attack attack =
        flies ? fighter.hits.info_damage.attackInfo_stunAirDamage : fighter.attackInfo_currentAttack;
    if (!attack || !boss.GenericHitConfirmation(*attack, flies || fighter.b_friendlyFire, fighter.b_isEnemy,
                                                fighter.v2_groundReference))
        return;
    const std::optional<bool> taken =
        boss.ReceiveHitOnBox(collider_boxCollider.Get(), its, fighter, attack, fighter.GetTransformPosition(),
                             /*byProjectile=*/false);
    // Three outcomes: no value means the contact isn't confirmed at all, false is confirmed as an
    // invalid hit, true as a valid one.
    if (!taken) return;
    // Even a boss that stops attackers lets area specials and blitzes go on, and a thrown fighter
    // too.
    const bool stops = boss.StopsAttackers() && !IsOneOf(attack->enum_attackType, ATTACK_TYPE::SPECIAL_AREA,
                                                         ATTACK_TYPE::BLITZ_PUNCH, ATTACK_TYPE::BLITZ_KICK);
    fighter.ConfirmHit(collider_boxCollider.Get(), its.collider_boxCollider.Get(), &boss, /*playSound=*/true,
                       *taken, stops && !flies);
}
