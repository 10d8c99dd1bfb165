/*
 * Describes the calls that travel between machines about a fighter, and defines both halves of
 * each exchange with empty bodies. The sending half takes live objects and enums, such as an Item
 * pointer or a PLAYER_HEAD_ICON, where the receiving half takes plain ints. Only the receiving
 * half and the two special requests are listed in the description. Calling either half returns at
 * once and changes nothing.
 */
#include "core/FighterCalls.h"

#include "core/NormalPlayerController.h"

// A receiving method has to be listed here by its exact name, so renaming one means changing this
// list too. The RPCSend methods are ordinary local calls and stay out of it.
DESCRIBE(FighterCalls, Component, FIELDS(),
         METHODS(RPCPlayerReceiveHit, RPCPlayerStun, RPCPlayerDeath, RPCPlayerResetPlayer,
                 RPCPlayerGrabPlayer, RPCPlayerBreakGrab, RPCPlayerCreateEnergyBall,
                 RPCPlayerEnergyBallConfirmHit, RPCPlayerCatchItem, RPCPlayerThrownItem, RPCPlayerDropItem,
                 RPCHeadIconInfo, RequestSpecial, ForceSpecial))

void FighterCalls::RPCSendPlayerReceiveHit(PlayerController*, const AttackConfigurations&, bool, Vector2,
                                           float, float, bool, Vector2, bool) {}
void FighterCalls::RPCSendPlayerStun(PlayerController*, float, const AttackConfigurations&, bool, bool,
                                     Vector2) {}
void FighterCalls::RPCSendPlayerDeath(Vector2, Vector2, bool, float, float, float, float, ATTACK_EFFECT) {}
void FighterCalls::RPCSendPlayerResetPlayer(float, bool, float) {}
void FighterCalls::RPCSendPlayerGrabPlayer() {}
void FighterCalls::RPCSendPlayerBreakGrab() {}
void FighterCalls::RPCSendPlayerCreateEnergyBall(Vector2, int, bool, bool) {}
void FighterCalls::RPCSendPlayerEnergyBallConfirmHit(int) {}
// Takes the item itself, while RPCPlayerCatchItem takes an int in its place.
void FighterCalls::RPCSendPlayerCatchItem(Item*) {}
void FighterCalls::RPCSendPlayerThrownItem(Vector2, Vector2, bool) {}
void FighterCalls::RPCSendHeadIconInfo(PLAYER_HEAD_ICON) {}
void FighterCalls::RPCPlayerReceiveHit(Vector2, Vector2, float, float, int, Vector2, bool, bool,
                                       const AttackConfigurations&, bool, Vector2, bool, bool) {}
void FighterCalls::RPCPlayerStun(Vector2, Vector2, bool, float, int, const AttackConfigurations&, bool, bool,
                                 Vector2, bool) {}
void FighterCalls::RPCPlayerDeath(Vector2, Vector2, bool, float, float, float, float, int) {}
void FighterCalls::RPCPlayerResetPlayer(Vector2, float, bool, float) {}
void FighterCalls::RPCPlayerGrabPlayer(Vector2, Vector2, bool, int, bool) {}
void FighterCalls::RPCPlayerBreakGrab() {}
void FighterCalls::RPCPlayerCreateEnergyBall(Vector2, int, bool, bool) {}
void FighterCalls::RPCPlayerEnergyBallConfirmHit(int) {}
void FighterCalls::RPCPlayerCatchItem(int) {}
void FighterCalls::RPCPlayerThrownItem(Vector2, Vector2, bool, int) {}
// Has the same parameters as RPCPlayerThrownItem, so swapping the two would still compile.
void FighterCalls::RPCPlayerDropItem(Vector2, Vector2, bool, int) {}
void FighterCalls::RPCHeadIconInfo(int) {}
void FighterCalls::RequestSpecial(bool, int) {}
void FighterCalls::ForceSpecial(bool, int) {}
void FighterCalls::Created() {}
