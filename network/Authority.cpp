#include "network/Authority.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Content.h"
#include "engine/service/Rooms.h"
#include "items/Item.h"
#include "items/ItemContainer.h"
#include "network/Bounds.h"
#include "network/NetworkEnemy.h"

using namespace Bounds;

namespace {
enum Who {
    Anyone,
    Owner,         // of the thing that it is about. Parts of the stage belong to the master
    OwnerOrFoe,    // of a player's fighter its owner, of an enemy anyone
    Master,        // of the room
    MasterForNow,  // not who has just handed that on
    WhoSeesIt,     // anyone, while the thing is about where the camera is
};

struct Rule {
    std::string_view what;
    Who who;
    std::vector<Bound> values{};  // those that come after these may be anything
};
}  // namespace

// A message may come late: whoever has handed a thing on still counts as its owner, and as the master for a
// while. What isn't listed is ignored.
static const Rule RULES[] = {
    // ---- Calls of a fighter
    {"RPCPlayerReceiveHit", Anyone, {Place, Place, Life, Stun, Blow, Any, Any, Forced}},
    {"RPCPlayerStun", Anyone, {Place, Place, Any, Any, Blow, Any, Super}},
    {"RPCPlayerDeath", Owner, {Place, Place, Any, Speed, Speed, Speed, Speed}},
    {"RPCPlayerResetPlayer", Owner, {Place, Seconds, Never, Height}},
    {"RPCPlayerGrabPlayer", Owner, {Place, Place, Any, Prey}},
    {"RPCPlayerBreakGrab", OwnerOrFoe},
    {"RPCPlayerCreateEnergyBall", Owner, {Place}},
    {"RPCPlayerEnergyBallConfirmHit", Owner},
    {"RPCPlayerCatchItem", Anyone, {OwnThing}},
    {"RPCPlayerThrownItem", Owner, {Place, Place}},
    {"RPCPlayerDropItem", Owner, {Place, Place}},
    {"RPCHeadIconInfo", Owner},
    {"RequestSpecial", Owner},
    {"ForceSpecial", Master},

    // ---- of things in the street
    {"RPCGenericItemDrop", Owner, {Place, Place}},
    {"RPCGenericItemDrop2", Owner, {Place, Place, Any, Push}},
    {"RPCWeaponDrop", Owner, {Place, Place, Any, Wear, Wear}},
    {"RPCWeaponDrop2", Owner, {Place, Place, Any, Push, Wear, Wear}},
    {"RPCThrownWeapon", Owner, {Place, Place, Any, Wear, Wear}},
    {"RPCHideWeapon", Owner},
    {"RPCReachedBy", Anyone, {Taker}},
    {"RPCDestroyItem", WhoSeesIt},
    {"RPCHit", WhoSeesIt},
    {"RPCBrokenBox", Owner},

    // ---- of the stage
    {"RPCOnTimeUp", Owner},
    {"RPCWaveStarted", Anyone},
    {"RPCTurnOnContent", Owner},
    {"RPCSpawnObstacle", Owner},
    {"RPCStartTigrada", Owner},
    {"RPCChangeTruckState", Owner},
    {"RPCStartBetweenWaveEvent", Owner},
    {"RPCDoCacheAnimator", Anyone},
    {"RPCAskedForCachedAnimators", Anyone, {Sender}},

    // ---- of a boss. Whom he holds is decided where that player is at home, and blows where the striker is
    {"RPCReset", Owner},
    {"RPCBossTurnOn", Owner},
    {"RPCBossMakeAction", Owner},
    {"RPCBossReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCBossGrabPlayer", Anyone, {Place, Place, Any, OwnThing}},
    {"RPCBossBreakGrab", Anyone},
    {"RPCBossDeath", Owner},
    {"RPCBigBossTurnOn", Owner},
    {"RPCBigBossMakeAction", Owner},
    {"RPCBigBossReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCBigBossGrabPlayer", Anyone, {Place, Place, OwnThing}},
    {"RPCBigBossBreakGrab", Anyone},
    {"RPCBigBossDeath", Owner},
    {"RPCCyberVelmoTurnOn", Owner},
    {"RPCCyberVelmoMakeAttack", Owner, {Any, Any, Any, Any, Count, Count}},
    {"RPCCyberVelmoTeleporting", Owner, {Any, Any, Any, Any, Any, Count}},
    {"RPCCyberVelmorReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCCyberVelmoOutOfStun", Owner},
    {"RPCCyberVelmoDeath", Owner},
    {"RPCEspirroReset", Owner},
    {"RPCEspirroTurnOn", Owner},
    {"RPCEspirroAction", Owner},
    {"RPCEspirroStartSearch", Owner},
    {"RPCEspirroTigerRun", Owner},
    {"RPCEspirroReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCEspirroDeath", Owner},
    {"RPCHardOkkoTurnOn", Owner},
    {"RPCHardOkkoStartWalk", Owner},
    {"RPCHardOkkoMakeAction", Owner, {Any, Count}},
    {"RPCHardOkkoBathingPreparing", Owner},
    {"RPCHardOkkoStunStart", Anyone, {Place}},
    {"RPCHardOkkoReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCHardOkkoDeath", Owner},
    {"RPCSrWilmaroTurnOn", Owner},
    {"RPCSrWilmaroMakeAction", Owner, {Count}},
    {"RPCSrWilmaroGlitchOver", Owner, {Count}},
    {"RPCSrWilmaroReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCSrWilmaroDeath", Owner},
    {"RPCTatalmiroTurnOn", Owner},
    {"RPCTatalmiroMakeAction", Owner, {Any, Any, Any, Any, Any, Count}},
    {"RPCTatalmiroGoToTree", Owner},
    {"RPCTatalmiroClimb", Owner},
    {"RPCTatalmiroReceiveHit", Anyone, {Place, Place, Life, Any, Blow}},
    {"RPCTatalmiroDeath", Owner},

    // ---- of the room
    {"RPCPlayerSlotRequest", Anyone, {Sender}},
    {"RPCPlayerSlotResponse", Master, {Seat}},
    {"RPCCharacterAvailableRequest", Anyone, {Seat, Any, Sender}},
    {"RPCCharacterAvailableResponse", Master, {Seat}},
    {"RPCSetSyncRequest", Anyone, {Sender}},
    {"RPCWaitsInScene", Anyone},
    {"RPCSetSyncGameplay", MasterForNow},
    {"RPCSetNetViewID", Anyone},
    {"RPCStartContinueCounter", Anyone, {Seat}},

    // ---- States: of these components, some 15 times a second
    {"NetworkPlayer", Owner, {Stance}},
    {"NetworkEnemy", Owner, {Stance}},
    {"NetworkBoss", Owner},
    {"NetworkBigBoss", Owner},
    {"NetworkCyberVelmo", Owner},
    {"NetworkEspirro", Owner},
    {"NetworkHardOkko", Owner},
    {"NetworkSrWilmaro", Owner},
    {"NetworkTatalmiro", Owner},
    {"StageController", Owner},
    {"StageController_Trovalis", Owner},
    {"NetworkEventManager", Owner},
    {"LevelSelectGUI", Owner},

    // ---- Another owner
    {"an enemy's owner", Master},
    {"a thing's owner", Anyone},  // who takes it up

    // ---- The end. Rooms take it only from the owner, the last one, or the master
    {"a fighter's end", Anyone},
    {"a thing's end", Anyone},

    // ---- New things
    {"a new player's fighter", Anyone, {Entrance}},
    {"anything else new", Master},

    // ---- The room's properties
    {"the room's NextLevel", Anyone, {NextLevel}},
    {"the room's others", Master},
    {"the room's slot0", Anyone},  // this and the following: choices in test scenes
    {"the room's slot1", Anyone},
    {"the room's s0", Anyone},
    {"the room's s1", Anyone},
    {"the room's s2", Anyone},
    {"the room's s3", Anyone},
};

// ---- How it is used

static const Rule* Find(const std::string& what) {
    static const auto& rules = *[] {
        auto* byName = new std::unordered_map<std::string_view, const Rule*>;
        for (const Rule& rule : RULES) byName->emplace(rule.what, &rule);
        return byName;
    }();
    const auto found = rules.find(what);
    return found == rules.end() ? nullptr : found->second;
}

static bool IsSaidBy(Who who, const NetView* view) {
    const int sender = Rooms::Sender();
    switch (who) {
        case Anyone:
            return true;
        case Owner:
            return RoomGuard::HasDecided(*view, sender);
        case OwnerOrFoe: {
            const auto* fighter = view->Get<PlayerController>();
            return RoomGuard::HasDecided(*view, sender) || (fighter && fighter->b_isEnemy);
        }
        case Master:
            return RoomGuard::HasBeenMaster(sender);
        case MasterForNow:
            return sender == Rooms::Master();
        case WhoSeesIt:
            return IsAboutPicture(view->Position(), 1);
    }
    return false;
}

static bool Allows(const Rule* rule, const NetView* view, const Values& values) {
    if (!rule || !IsSaidBy(rule->who, view)) return false;
    const size_t bounded = std::min(rule->values.size(), values.size());
    for (size_t i = 0; i < bounded; ++i)
        if (!rule->values[i](values[i], {view, values})) return false;
    return true;
}

bool Authority::Lists(const std::string& what) { return Find(what); }

bool Authority::TakesCall(const NetView& view, const std::string& method, const Values& arguments) const {
    return Allows(Find(method), &view, arguments);
}

bool Authority::TakesState(const NetView& view, const Component& component, const Values& state) const {
    return Allows(Find(std::string(component.GetType().name)), &view, state);
}

bool Authority::TakesOwner(const NetView& view) const {
    return Allows(Find(view.Get<NetworkEnemy>() ? "an enemy's owner" : "a thing's owner"), &view, {});
}

bool Authority::TakesEnd(const NetView& view) const {
    const bool isThing = view.Get<Item>() || view.Get<ItemContainer>();
    return Allows(Find(view.Get<NormalPlayerController>() ? "a fighter's end"
                       : isThing                          ? "a thing's end"
                                                          : "any other end"),
                  &view, {});
}

bool Authority::TakesObject(const std::string& templateName, Vector3 position) const {
    const nlohmann::json& data = Content::TemplateData(templateName);
    const bool isPlayers = data.value("/components/NetworkPlayer"_json_pointer, nlohmann::json()).is_object();
    return Allows(Find("anything else new"), nullptr, {}) ||
           (isPlayers && Allows(Find("a new player's fighter"), nullptr, {position}));
}

bool Authority::TakesRoomProperty(const std::string& name, const Value& value) const {
    return Allows(Find("the room's others"), nullptr, {}) ||
           Allows(Find("the room's " + name), nullptr, {value});
}
