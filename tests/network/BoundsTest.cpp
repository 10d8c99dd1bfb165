// What a guest says of the street is believed while it can be true, word by word.
#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "items/ItemContainer.h"
#include "items/ItemWeapon.h"
#include "network/Authority.h"
#include "network/NetworkEnemy.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"

namespace {
// The two places differ only in x, so a refusal of FAR_AWAY is due to that distance.
constexpr Vector2 HERE{200, 40}, FAR_AWAY{1e5f, 40};

// The component must sit on an object with a NetView, since the pointer is dereferenced unchecked.
NetView& ViewOf(const Component& part) { return *part.Get<NetView>(); }

// Asks the host's guard while the host hears the guest.
struct Questioner : Authority {
    std::function<void()> ask;
    // Mutable because TakesCall is const. It also tells the test afterwards whether the questions
    // were asked at all.
    mutable int answers = 0;
    bool TakesCall(const NetView&, const std::string&, const Values&) const override {
        // Only the first call heard sets off the questions. They go to separate Authority objects,
        // so they do not come back here. Returning false keeps the call that triggered them from
        // being carried out.
        if (answers++ == 0) ask();
        return false;
    }
};

// The place is an index into the values of a call, and the value replaces what the truth has
// there.
struct Lie {
    size_t place;
    Value value;
};
// First the honest values must be accepted, then each lie is told alone in a fresh copy of them,
// so a refusal can be traced to that one value. Without lies it checks acceptance only.
void ExpectTruthOnly(const Component& about, const std::string& call, const Values& truth,
                     const std::vector<Lie>& lies) {
    EXPECT_TRUE(Authority().TakesCall(ViewOf(about), call, truth)) << call;
    for (const Lie& lie : lies) {
        Values told = truth;
        told.at(lie.place) = lie.value;
        EXPECT_FALSE(Authority().TakesCall(ViewOf(about), call, told)) << call << ", value " << lie.place;
    }
}

// Builds a believable blow and changes one member of it. That member is set last, so it also
// overrides the damage or the recovery time given here. T is deduced from both arguments, so a
// float member needs a float such as 5.f.
template<class T>
AttackConfigurations Blow(T AttackConfigurations::*what, T value) {
    AttackConfigurations blow;
    blow.f_damage = 5;
    blow.f_timeToRecoveryFromDamage = 1;
    blow.*what = value;
    return blow;
}

// Here own is the guest's fighter, friendly the host's, foe an enemy that the host runs and
// foeOfGuest one that was handed to the guest. Friendly fire is still off when these questions are
// asked.
void AskAboutBlows(const NormalPlayerController& own, const NormalPlayerController& friendly,
                   const NormalPlayerController& foe, const NormalPlayerController& foeOfGuest) {
    using Attack = AttackConfigurations;
    const int guest = ViewOf(own).Id(), host = ViewOf(friendly).Id();
    const Attack blow = Blow(&Attack::f_damage, 5.f);
    // Value 2 is the victim's life, value 4 the id of whoever strikes, value 7 whether the hit is
    // forced and value 8 the blow. The lies below refer to these places.
    const Values hit{HERE, HERE, foe.f_currentLife, 0.f, guest, HERE, true, /*forced=*/true, blow};
    ExpectTruthOnly(foe, "RPCPlayerReceiveHit", hit,
                    {{0, FAR_AWAY},
                     {1, FAR_AWAY},
                     {2, foe.f_currentLife - 1000},
                     {3, -1.f},
                     {3, 1e5f},
                     {4, host},
                     {8, Blow(&Attack::f_damage, -5.f)},
                     {8, Blow(&Attack::f_damage, 1000.f)},
                     {8, Blow(&Attack::f_timeToRecoveryFromDamage, 9.f)},
                     {8, Blow(&Attack::f_enemyHorizontalSpeed, 1e5f)},
                     {8, Blow(&Attack::f_enemyHorizontalMinSpeed, 1e5f)},
                     {8, Blow(&Attack::f_enemyHorizontalDrag, 1e5f)},
                     {8, Blow(&Attack::f_enemyVerticalSpeed, 1e5f)}});
    Values pushed = hit;
    // The sign of a speed is its direction, so a push of -300 has to be believed as well.
    pushed[8] = Blow(&Attack::f_enemyHorizontalSpeed, -300.f);
    ExpectTruthOnly(foe, "RPCPlayerReceiveHit", pushed, {});
    Values byNobody = hit;
    // The id -1 stands for no attacker. A forced hit by nobody is accepted on an enemy, but an
    // unforced one on the friend is not.
    byNobody[4] = -1;
    ExpectTruthOnly(foe, "RPCPlayerReceiveHit", byNobody, {});
    byNobody[7] = false;
    EXPECT_FALSE(Authority().TakesCall(ViewOf(friendly), "RPCPlayerReceiveHit", byNobody));
    EXPECT_FALSE(Authority().TakesCall(ViewOf(friendly), "RPCPlayerReceiveHit", hit)) << "a friend";
    // A loss of 1000 life is refused for the enemy struck by the guest, yet accepted for the
    // friend when the guest's own enemy strikes him. The same hit is refused once it claims to be
    // forced.
    const float eaten = friendly.f_currentLife - 1000;
    ExpectTruthOnly(friendly, "RPCPlayerReceiveHit",
                    {HERE, HERE, eaten, 0.f, ViewOf(foeOfGuest).Id(), HERE, true, /*forced=*/false, blow},
                    {{7, true}});
    ExpectTruthOnly(foe, "RPCPlayerStun", {HERE, HERE, true, 1.f, guest, blow, /*super=*/true}, {{4, host}});
    // The guest may report that his own fighter was stunned by nobody.
    ExpectTruthOnly(own, "RPCPlayerStun", {HERE, HERE, true, 1.f, -1, blow, true}, {});
}

// Asked once the room allows friendly fire. The guest's fighter may now be named as the one who
// hits or stuns the host's.
void AskWhereFriendsFight(const NormalPlayerController& own, const NormalPlayerController& friendly) {
    const AttackConfigurations blow = Blow(&AttackConfigurations::f_damage, 5.f);
    const int guest = ViewOf(own).Id();
    ExpectTruthOnly(friendly, "RPCPlayerReceiveHit",
                    {HERE, HERE, friendly.f_currentLife, 0.f, guest, HERE, true, false, blow}, {});
    ExpectTruthOnly(friendly, "RPCPlayerStun", {HERE, HERE, true, 1.f, guest, blow, /*super=*/true}, {});
}

void AskAboutOwnFighter(const NormalPlayerController& own, const NormalPlayerController& friendly,
                        const NormalPlayerController& foe) {
    // Value 1 is accepted at 3 and refused at -1 and 4; value 3 is accepted at 150 and refused at
    // -1 and 1000.
    ExpectTruthOnly(own, "RPCPlayerResetPlayer", {HERE, 3.f, false, 150.f},
                    {{1, -1.f}, {1, 4.f}, {2, true}, {3, -1.f}, {3, 1000.f}});
    // The position of a death is not judged, which is why FAR_AWAY belongs to the truth here. The
    // last four numbers are, in either direction.
    ExpectTruthOnly(own, "RPCPlayerDeath", {FAR_AWAY, FAR_AWAY, true, 300.f, -300.f, 300.f, -300.f},
                    {{3, 1e5f}, {4, 1e5f}, {5, -1e5f}, {6, 1e5f}});
    // An enemy can be grabbed, the friend cannot, and the same goes for breaking a grab below.
    ExpectTruthOnly(own, "RPCPlayerGrabPlayer", {HERE, HERE, true, ViewOf(foe).Id()},
                    {{3, ViewOf(friendly).Id()}});
    ExpectTruthOnly(foe, "RPCPlayerBreakGrab", {}, {});
    EXPECT_FALSE(Authority().TakesCall(ViewOf(friendly), "RPCPlayerBreakGrab", {}));

    const Component& link = *own.Get<NetworkPlayer>();
    // Starts from a record with life and special at their maximum, so that adding 10 to either
    // goes over the limit. The flag against receiving hits is set, since a guest may claim it for
    // his own fighter.
    const auto takes = [&](const std::function<void(NormalPlayerVO&)>& change) {
        NormalPlayerVO told;
        told.f_currentLife = own.f_maxLife;
        told.f_currentSpecial = own.f_maxSpecial;
        told.Set(NormalPlayerVO::b_disableReceiveHit, true);
        change(told);
        return Authority().TakesState(ViewOf(own), link, {told});
    };
    // The unchanged record must pass, or the refusals below would prove nothing about the values
    // they change.
    EXPECT_TRUE(takes([](auto&) {}));
    EXPECT_FALSE(takes([](auto& told) { told.i_points = -1; }));
    EXPECT_FALSE(takes([](auto& told) { told.f_currentLife += 10; }));
    EXPECT_FALSE(takes([](auto& told) { told.f_currentSpecial += 10; }));
    EXPECT_FALSE(takes([](auto& told) { told.f_currentStun = -1; }));
    EXPECT_FALSE(takes([](auto& told) { told.f_currentStun = 1e5f; }));
}

void AskAboutEnemyOfGuest(const NormalPlayerController& foe) {
    const Component& link = *foe.Get<NetworkEnemy>();
    const Enemy& mind = *foe.Get<Enemy>();
    // The honest speeds are the enemy's own limits: the highest walking speed and the lowest
    // running speed. Both limits themselves must be accepted.
    const auto takes = [&](const std::function<void(NormalPlayerVO&)>& change) {
        NormalPlayerVO told;
        told.f_currentLife = foe.f_maxLife;
        told.v2_walkingSpeed = mind.v2_maxWalkingSpeed;
        told.v2_runningSpeed = mind.v2_minRunningSpeed;
        change(told);
        return Authority().TakesState(ViewOf(foe), link, {told});
    };
    EXPECT_TRUE(takes([](auto&) {}));
    // Unlike his own fighter, an enemy run by the guest may not claim to be immune to hits.
    EXPECT_FALSE(takes([](auto& told) { told.Set(NormalPlayerVO::b_disableReceiveHit, true); }));
    EXPECT_FALSE(takes([](auto& told) { told.Set(NormalPlayerVO::b_friendlyFire, true); }));
    // The axes are doubled one at a time, because a check of x alone would miss a lie in y.
    EXPECT_FALSE(takes([](auto& told) { told.v2_walkingSpeed.x *= 2; }));
    EXPECT_FALSE(takes([](auto& told) { told.v2_walkingSpeed.y *= 2; }));
    // Running has a bound on both sides, so three times the speed and a tenth of it are both
    // refused.
    EXPECT_FALSE(takes([](auto& told) { told.v2_runningSpeed = told.v2_runningSpeed * 3.f; }));
    EXPECT_FALSE(takes([](auto& told) { told.v2_runningSpeed = told.v2_runningSpeed * 0.1f; }));
}

// The pipe called ownPipe was handed to the guest, while the other still belongs to the host.
void AskAboutThings(const NormalPlayerController& own, const NormalPlayerController& friendly,
                    const ItemWeapon& ownPipe, const ItemWeapon& pipe) {
    ExpectTruthOnly(own, "RPCPlayerCatchItem", {ViewOf(ownPipe).Id()}, {{0, ViewOf(pipe).Id()}});
    // The guest may say that he reached the host's pipe, but only in the name of his own fighter.
    ExpectTruthOnly(pipe, "RPCReachedBy", {ViewOf(own).Id()}, {{0, ViewOf(friendly).Id()}});
    const float life = ownPipe.f_weaponLife;
    // The throw of 300 to the left must pass; the lies exceed the bound on one axis each.
    ExpectTruthOnly(ownPipe, "RPCGenericItemDrop2", {HERE, HERE, true, Vector2{-300, 300}},
                    {{3, Vector2{-1e5f, 0}}, {3, Vector2{0, 1e5f}}});
    // Both calls carry the weapon's life as value 3. It may stay as it is, but a weapon cannot
    // gain 50 by being dropped or thrown.
    for (const char* call : {"RPCWeaponDrop", "RPCThrownWeapon"})
        ExpectTruthOnly(ownPipe, call, {HERE, HERE, true, life}, {{3, life + 50}});
    // The guest may end a pipe or the crate even though the host owns them, but never the stage
    // controller. The list type is spelled out because the two pointers have different types.
    for (const Component* thing :
         std::initializer_list<const Component*>{&pipe, World::FindFirst<ItemContainer>()})
        EXPECT_TRUE(Authority().TakesEnd(ViewOf(*thing)));
    EXPECT_FALSE(Authority().TakesEnd(ViewOf(*StageController::Instance)));
    ExpectTruthOnly(ownPipe, "RPCWeaponDrop2", {HERE, HERE, true, Vector2{-300, 300}, life},
                    {{3, Vector2{1e5f, 0}}, {4, life + 50}});
}
}  // namespace

TEST(HonestGuest, IsBelievedAndWhatCannotBeTrueIsNot) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        // The guest stands where the pipes will lie, so HERE is a truthful place for him.
        Fighter(side.seat).ResetPlayer(side.isHost ? Vector2{60, 40} : HERE, 0, false, 0, false);
        if (side.isHost) {
            Rooms::Spawn("Items/Crate", {100, 60});
            for (float x : {260.f, 300.f}) Rooms::Spawn("Fighters/nip", {x, 40});
            for (int pipe = 0; pipe < 2; ++pipe)
                Rooms::Spawn("Items/Pipe", HERE)->Get<Item>()->SetItemInScene(true);
        }
        // Enemies with their minds switched off neither move nor strike, so the values read from
        // them still hold when the questions are asked. Ownership is pinned so that the handover
        // below is not undone. Doing this each frame also catches an enemy that joins the list
        // later.
        side.eachFrame = [] {
            for (const auto& enemy : StageController::Instance->enemies) {
                enemy->Get<Enemy>()->SetEnabled(false);
                enemy->Get<Enemy>()->StopRoutines();
                enemy->Get<NetworkEnemy>()->b_dontChangeOwner = true;
            }
        };
        side.Wait(2);
        side.Meet();
        Questioner guard;
        if (side.isHost) {
            // Goes by the order of the enemies list; at() and the cast to a reference throw if the
            // enemy is missing or of another kind.
            const auto enemy = [](size_t i) -> const NormalPlayerController& {
                return dynamic_cast<NormalPlayerController&>(*StageController::Instance->enemies.at(i));
            };
            const auto pipes = World::FindAll<ItemWeapon>();
            const int guest = Rooms::Others()[0].id;
            ViewOf(enemy(1)).HandTo(guest);
            ViewOf(*pipes.at(1)).HandTo(guest);
            // Gives the handover time to take effect before the questions depend on it.
            side.Wait(0.5f);
            guard.ask = [=] {
                AskAboutBlows(Fighter(1), Fighter(0), enemy(0), enemy(1));
                AskAboutOwnFighter(Fighter(1), Fighter(0), enemy(0));
                AskAboutEnemyOfGuest(enemy(1));
                AskAboutThings(Fighter(1), Fighter(0), *pipes[1], *pipes[0]);
            };
            // Only a pointer is handed over, so this guard must not be consulted after the lambda
            // returns.
            RoomGuard::Set(&guard);
        }
        // The first round asks with friendly fire off, the second with it on.
        for (const bool doFriendsFight : {false, true}) {
            if (doFriendsFight && side.isHost) {
                Rooms::ChangeRoom({{"FriendlyFire", true}});
                // Back to zero, or the guard would take the next call for a later one and never
                // ask the second set of questions.
                guard.answers = 0;
                guard.ask = [] { AskWhereFriendsFight(Fighter(1), Fighter(0)); };
            }
            side.Wait(0.5f);
            side.Meet();
            // What the call is named does not matter: its arrival is what makes the host's guard
            // ask.
            if (!side.isHost) ViewOf(Fighter(1)).Send(To::Others, "RPCAnything");
            side.Wait(0.5f);
            // Without this the test would pass even if no call had reached the guard. The guest
            // never installs his, so his count stays at zero.
            EXPECT_EQ(guard.answers > 0, side.isHost);
        }
        if (side.isHost) side.Crash();  // its guard ends here
    });
}
