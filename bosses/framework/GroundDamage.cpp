/*
 * Both kinds of floor hurt repeatedly by switching their boxes' object off and on, so that contact
 * begins anew for whoever still stands there. The one under a boss does so from AfterFrame until
 * the time given to Shake has run out. The one of the stage does so every frame, and its boxes
 * deal the blow themselves in ContactBegan, with the attack of their floor.
 */
#include "bosses/framework/GroundDamage.h"

#include "bosses/framework/StageBoss.h"
#include "core/fighter/NormalPlayerController.h"
#include "items/ItemContainer.h"
#include "stage/StageController.h"

DESCRIBE(GroundDamage, EnergyBall, FIELDS(collider_energyBall, playerController_controller), METHODS())
DESCRIBE(GroundDamageWithoutPlayerBase, Component,
         FIELDS(list_colliders, go_colliderContents, trans_groundRef, attackInfo_damage), METHODS())
DESCRIBE(GroundDamageWithoutPlayerBaseColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

static void SwitchOffAndOn(SceneObject& object) {
    object.SetActive(false);
    object.SetActive(true);
}

// ---- Under a boss

void GroundDamage::Created() {
    EnergyBall::Created();
    DisableArea();
    if (collider_energyBall && !collider_energyBall->playerController_player)
        collider_energyBall->playerController_player = playerController_controller;
    if (playerController_controller)
        playerController_controller->DEAD_START.Add(*this,
                                                    [this](PlayerController&, Vector2) { DisableArea(); });
}

void GroundDamage::Shake(float seconds) {
    // Once he is dying, the DEAD_START handler has already run, so a shake begun now would go on
    // until its time is up.
    if (playerController_controller && playerController_controller->b_deadActionStartCalled) return;
    shakeTime_ = seconds;
    if (attackInfo_myAttackInfo) attackInfo_myAttackInfo->ResetLevel();
    if (playerController_controller) playerController_controller->SHAKE_CAM();
}

void GroundDamage::AfterFrame() {
    if (!IsShaking() || StageBoss::StandsStill()) return;
    shakeTime_ -= GetFrameTime();
    // With 0.1 seconds and frames of 0.04, the time left goes 0.06, 0.02, -0.02: two blinks, then
    // off.
    if (IsShaking())
        Blink();
    else
        DisableArea();
}

void GroundDamage::Blink() {
    v2_groundReference = GetTransformPosition();
    if (collider_energyBall) SwitchOffAndOn(collider_energyBall->Host());
}

void GroundDamage::DisableArea() {
    // Without this the next AfterFrame would blink, and so switch the area on again.
    shakeTime_ = 0;
    if (collider_energyBall) collider_energyBall->Host().SetActive(false);
}

// ---- Of the stage

void GroundDamageWithoutPlayerBase::Created() {
    // ContactBegan ignores a box that has no floor, so each listed one gets it here.
    for (const auto& box : list_colliders)
        if (box) box->groundDamage_base = this;
}

void GroundDamageWithoutPlayerBase::Blink() {
    if (go_colliderContents) SwitchOffAndOn(*go_colliderContents);
}

void GroundDamageWithoutPlayerBaseColliderInfo::ContactBegan(TriggerBox& mine, TriggerBox& other) {
    if (enum_colliderType != COLLIDER_TYPE::HIT || !groundDamage_base || StageController::IsWorldStill())
        return;
    const std::shared_ptr<AttackInfo> attack = groundDamage_base->attackInfo_damage;
    if (!attack) return;
    const Vector2 ground = groundDamage_base->GroundPoint();
    // No fighter is behind this blow, so null is passed in the attacker's place.
    if (auto* its = other.Get<PlayerColliderInfo>()) {
        if (NormalPlayerController* fighter = its->FighterInReach(ground, *attack))
            fighter->ReceiveHit(&mine, &other, nullptr, attack, {}, /*forceHitSuccess=*/false,
                                /*blockRPC=*/false);
    } else if (auto* item = other.Get<ItemColliderInfo>()) {
        if (ItemContainer* container = item->ContainerInReach(ground, attack.get()))
            container->ReceiveHit(ground, &mine, nullptr, attack.get(), /*forceBreak=*/false,
                                  /*blockRpc=*/false);
    }
}
