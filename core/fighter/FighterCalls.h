// What a fighter tells its copies on other machines at once: blows, death, holds, projectiles, weapons, its
// icon. A local game tells nobody. A component of its own, so that the room finds its methods by name; the
// fighter adds it.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/fighter/PlayerState.h"
#include "engine/object/Component.h"

class EnergyBall;
class Item;
class ItemWeapon;
class NormalPlayerController;

class FighterCalls : public Component {
public:
    void RPCSendPlayerReceiveHit(PlayerController* badPlayer, const AttackConfigurations& config,
                                 bool screenSpecialDamage, Vector2 damageOrigin, float originalLife,
                                 float originalStun, bool forceHitSuccess, Vector2 hitSparkPosi,
                                 bool ignoreReceiveDamageTest);
    void RPCSendPlayerStun(PlayerController* badPlayer, float life, const AttackConfigurations& config,
                           bool screenSpecialDamage, bool animated, Vector2 hitSparkPosi);
    void RPCSendPlayerDeath(Vector2 position, Vector2 groundReference, bool orientation,
                            float horizontalSpeed, float horizontalMinSpeed, float horizontalDrag,
                            float verticalSpeed, ATTACK_EFFECT effect);
    void RPCSendPlayerResetPlayer(float invincibility, bool stopUpdateProcessor, float distance);
    void RPCSendPlayerGrabPlayer();
    void RPCSendPlayerBreakGrab();
    void RPCSendPlayerCreateEnergyBall(Vector2 position, int energyBallIndex, bool sendToBack,
                                       bool rightSide);
    void RPCSendPlayerEnergyBallConfirmHit(int ballId);
    void RPCSendPlayerCatchItem(Item* item);
    void RPCSendPlayerThrownItem(Vector2 startPosi, Vector2 groundRef, bool orientation);
    void RPCSendHeadIconInfo(PLAYER_HEAD_ICON icon);

    // A fighter's blow counts on that fighter's machine, which tells of each. Its copy only goes through the
    // motions.
    bool IsToldOfBlowBy(const PlayerController* attacker) const;

    void RPCPlayerReceiveHit(Vector2 myGroundPosition, Vector2 myTransformPosition, float currentLife,
                             float currentStun, int badPlayerId, Vector2 damageOrigin, bool myOrientation,
                             bool forceHitSuccess, const AttackConfigurations& config,
                             bool screenSpecialDamage, Vector2 hitSparkPosi, bool showFakeSpark,
                             bool ignoreReceiveDamageTest);
    void RPCPlayerStun(Vector2 myGroundPosition, Vector2 myTransformPosition, bool orientation, float life,
                       int badPlayerId, const AttackConfigurations& config, bool screenSpecialDamage,
                       bool animated, Vector2 hitSparkPosi, bool showFakeSpark);
    void RPCPlayerDeath(Vector2 myGroundPosition, Vector2 myTransformPosition, bool orientation,
                        float horizontalSpeed, float horizontalMinSpeed, float horizontalDrag,
                        float verticalSpeed, int effect);
    void RPCPlayerResetPlayer(Vector2 position, float invincibility, bool stopUpdateProcessor,
                              float distance);
    void RPCPlayerGrabPlayer(Vector2 myGroundPosition, Vector2 myTransformPosition, bool myOrientationIsRight,
                             int capturedViewId, bool capturedOrientationIsRight);
    void RPCPlayerBreakGrab();
    void RPCPlayerCreateEnergyBall(Vector2 position, int energyBallIndex, bool sendToBack, bool rightSide);
    void RPCPlayerEnergyBallConfirmHit(int ballId);
    void RPCPlayerCatchItem(int itemId);
    void RPCPlayerThrownItem(Vector2 startPosi, Vector2 groundRef, bool orientation, int itemId);
    void RPCPlayerDropItem(Vector2 startPosi, Vector2 groundRef, bool orientation, int itemId);
    void RPCHeadIconInfo(int icon);

    // Of the super special, at the master and then everywhere.
    void RequestSpecial(bool level1, int id);
    void ForceSpecial(bool level1, int id);

    void Created() override;
    DESCRIBED

private:
    bool MayTell() const;
    bool MayHear() const;
    bool MayBeStruck() const;
    bool DecidesForIt() const;  // a player's own machine does, and any for an enemy
    bool ReportsBlowBy(const PlayerController* attacker) const;
    template<class... T>
    void Tell(const char* method, const T&... arguments) const;

    void Place(Vector2 groundPosition, Vector2 transformPosition);
    void ShowBlowBy(PlayerController& attacker, const AttackInfo& attack);
    ItemWeapon* HeldWeapon(int itemId) const;

    NormalPlayerController* fighter = nullptr;
};
