/*
 * Turns a contact of the projectile's box into a hit. ContactBegan weeds out contacts that can't
 * count and sends the rest to a Strike method for a boss, a fighter or a container. These follow
 * one path: check that the attack applies, let the target receive the hit, then tell the owner and
 * last the ball, which may end its flight on it.
 */
#include "core/projectile/EnergyBallColliderInfo.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/projectile/EnergyBall.h"
#include "items/ItemContainer.h"

DESCRIBE(EnergyBallColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

void EnergyBallColliderInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    PlayerController* owner = playerController_player.Get();
    // The Strike methods use the owner, the ball and its attack without asking again, so they
    // depend on this test.
    if (enum_colliderType != COLLIDER_TYPE::HIT || !owner || !energyBall_ball ||
        !energyBall_ball->attackInfo_myAttackInfo)
        return;
    if (auto* its = other.Get<PlayerColliderInfo>()) {
        PlayerController* touched = its->playerController_player.Get();
        // Of fighters and bosses only the body is struck, so two projectiles that meet don't hit
        // each other here.
        if (!touched || touched == owner || its->enum_colliderType != COLLIDER_TYPE::BODY) return;
        if (touched->IsBoss())
            StrikeBoss(*owner, *touched, *its);
        else if (auto* victim = dynamic_cast<NormalPlayerController*>(touched))
            StrikeFighter(*owner, *victim, *its);
    } else if (auto* item = other.Get<ItemColliderInfo>()) {
        StrikeContainer(*owner, *item);
    }
}

// It comes from behind the projectile, so that the victim is thrown on with it.
Vector2 EnergyBallColliderInfo::DamageOrigin() const {
    constexpr float BEHIND = 30;
    const Vector2 ground = energyBall_ball->v2_groundReference;
    // A ball at x = 100 flying right strikes as if from 70, one flying left as if from 130; the
    // depth is the ball's own.
    return {ground.x + (energyBall_ball->b_right ? -BEHIND : BEHIND), ground.y};
}

void EnergyBallColliderInfo::StrikeFighter(PlayerController& owner, NormalPlayerController& victim,
                                           PlayerColliderInfo& its) {
    // A boss's shot counts where its victim is at home; a fighter's is followed by every machine.
    const bool isFollowed = dynamic_cast<NormalPlayerController*>(&owner);
    if (!isFollowed && !victim.GetPlayerIsOwner()) return;
    EnergyBall& ball = *energyBall_ball;
    const Attack attack = ball.attackInfo_myAttackInfo;
    const Lane lane = attack->GetLane();
    if (!owner.CheckObjectInLane(victim.v2_groundReference, lane.lower, lane.upper,
                                 /*otherReference=*/false) ||
        !victim.GenericHitConfirmation(*attack, owner.b_friendlyFire, owner.b_isEnemy,
                                       ball.v2_groundReference))
        return;
    TriggerBox *mine = collider_boxCollider.Get(), *struck = its.collider_boxCollider.Get();
    const bool taken = victim.ReceiveHit(mine, struck, &owner, attack, DamageOrigin(),
                                         /*forceHitSuccess=*/false, /*blockRPC=*/false);
    // Even when the victim doesn't take the hit, owner and ball are told of it, so a ball that
    // ends on hits ends here too.
    owner.ConfirmHit(mine, struck, &victim, /*playSound=*/false, taken);
    ball.ConfirmHit(/*callAction=*/true);
}

void EnergyBallColliderInfo::StrikeBoss(PlayerController& owner, PlayerController& boss,
                                        PlayerColliderInfo& its) {
    EnergyBall& ball = *energyBall_ball;
    const Attack attack = ball.attackInfo_myAttackInfo;
    // Here the owner must be at home, whereas StrikeFighter asks that of the victim, and only if
    // the shooter is no NormalPlayerController.
    if (!owner.GetPlayerIsOwner() ||
        !boss.GenericHitConfirmation(*attack, owner.b_friendlyFire, owner.b_isEnemy, ball.v2_groundReference))
        return;
    const std::optional<bool> taken = boss.ReceiveHitOnBox(collider_boxCollider.Get(), its, owner, attack,
                                                           DamageOrigin(), /*byProjectile=*/true);
    // Empty and false differ: on empty nobody is told and the ball flies on, while false still
    // reports a hit that wasn't taken.
    if (!taken) return;
    owner.ConfirmHit(collider_boxCollider.Get(), its.collider_boxCollider.Get(), &boss, /*playSound=*/true,
                     *taken);
    ball.ConfirmHit(/*callAction=*/true);
}

void EnergyBallColliderInfo::StrikeContainer(PlayerController& owner, ItemColliderInfo& its) {
    EnergyBall& ball = *energyBall_ball;
    const Attack attack = ball.attackInfo_myAttackInfo;
    const Vector2 ground = ball.v2_groundReference;
    ItemContainer* container = its.ContainerInReach(ground, attack.get());
    // Touching the box isn't enough: ContainerInReach must also give a container for the ball's
    // foot point.
    if (!container || its.enum_type != ItemColliderInfo::COLLIDER_TYPE::CONTAINER) return;
    TriggerBox* mine = collider_boxCollider.Get();
    container->ReceiveHit(ground, mine, owner.GetStrikingSprite(), attack.get(), /*forceBreak=*/false,
                          /*blockRpc=*/false);
    // No fighter was struck, hence the null victim.
    owner.ConfirmHit(mine, its.collider_boxCollider.Get(), nullptr, /*playSound=*/true, /*validHit=*/true,
                     /*stopMovimentation=*/false);
    ball.ConfirmHit(/*callAction=*/true);
}
