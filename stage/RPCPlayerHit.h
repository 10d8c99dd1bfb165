// Blows on fighters as other machines are told of them, and many of them at once.
#pragma once

#include "core/attack/AttackInfo.h"
#include "engine/math/Vector.h"

struct RPCPlayerHit {
    int myControllerId = -1;                   // who is hit; -1 for nobody
    int badPlayerId = 0;                       // by whom
    float originalLife = 0, originalStun = 0;  // as the sender knew them
    bool forceHitSuccess = false, screenSpecialDamage = false, ignoreReceiveDamageTest = false;
    bool myOrientation = false, showFakeSpark = false;
    Vector2 damageOrigin, hitSparkPosi, myGroundPosition, myTransformPosition;
    AttackConfigurations config;
};

struct RPCPlayerHitList {
    std::vector<RPCPlayerHit> listHits;
};
