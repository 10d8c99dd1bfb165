// How an enemy passes from machine to machine.
#include "core/input/PlayerInput.h"
#include "network/NetworkEnemy.h"
#include "tests/support/SharedStreet.h"

// Each fighter exists twice, as `own` on the machine that added it and as `copy` on the other. The
// checks compare the two after the enemy's target has changed.
TEST(NetworkEnemy, ItRunsWhereItsPreyIs) {
    SharedStreet street;
    auto host = street.Add({60, 40}), guest = street.AddForSecondPlayer({300, 40});
    auto nip = street.Add({180, 40}, true);
    Enemy &mind = *nip.own.Get<Enemy>(), &copiedMind = *nip.copy.Get<Enemy>();

    mind.playerController_target = &host.own;
    mind.enum_action = IA_ACTION::HUNT;
    street.Wait(0.2f);
    EXPECT_TRUE(nip.own.GetPlayerIsOwner() && !nip.copy.GetPlayerIsOwner());
    EXPECT_EQ(copiedMind.playerController_target, &host.copy);
    EXPECT_EQ(copiedMind.enum_action, IA_ACTION::HUNT);

    // The target must be a fighter on the same machine, hence `guest.copy` here, which the other
    // machine has to translate to `guest.own`.
    mind.playerController_target = &guest.copy;
    street.Wait(0.2f);
    EXPECT_TRUE(!nip.own.GetPlayerIsOwner() && nip.copy.GetPlayerIsOwner());
    EXPECT_TRUE(nip.own.input_playerInput->b_onlineInputs && nip.own.b_executeActions);
    EXPECT_FALSE(nip.copy.input_playerInput->b_onlineInputs || nip.copy.b_executeActions);
    EXPECT_EQ(copiedMind.playerController_target, &guest.own);
    // The key is held on the copy because that one drives now. The other must follow from 180 to
    // beyond 195.
    street.Hold(nip.copy, INPUT_TYPE::RIGHT);
    street.Wait(0.5f);
    EXPECT_NEAR(nip.own.v2_groundReference.x, nip.copy.v2_groundReference.x, 10);
    EXPECT_GT(nip.own.v2_groundReference.x, 195);

    copiedMind.playerController_target = &host.copy;
    street.Wait(0.2f);
    EXPECT_TRUE(nip.own.GetPlayerIsOwner() && !nip.copy.GetPlayerIsOwner()) << "back to the first one";
    auto& link = *nip.own.Get<NetworkEnemy>();
    // With this set, the same change of target as above must leave the owner alone.
    link.b_dontChangeOwner = true;
    mind.playerController_target = &guest.copy;
    street.Wait(0.2f);
    EXPECT_TRUE(nip.own.GetPlayerIsOwner());
    link.b_dontChangeOwner = false;
    // No time passes between clearing the flag and dying, so the guest is still the target and the
    // death alone must hold back the handover.
    nip.own.hits.DeadStart();
    street.Wait(0.2f);
    EXPECT_TRUE(nip.own.GetPlayerIsOwner()) << "it dies where it was";
}

TEST(NetworkEnemy, WhoseOwnerLeavesAsItDiesLeavesNoBodyBehind) {
    SharedStreet street;
    auto guest = street.AddForSecondPlayer({300, 40});
    auto nip = street.Add({180, 40}, true);
    // The reference turns false once the object is gone, which makes the removal visible.
    const Ref<SceneObject> body = &nip.own.Host();
    nip.own.Get<Enemy>()->playerController_target = &guest.copy;
    street.Wait(0.2f);
    ASSERT_TRUE(nip.copy.GetPlayerIsOwner());
    nip.own.hits.DeadStart();
    nip.own.hits.DeadFinish();  // here it is over a moment earlier
    street.Step();
    EXPECT_TRUE(body);
    // The owner goes without finishing the death on its side, so the first machine has to remove
    // the body itself.
    street.machines.second.Do([] { Rooms::Leave(); });
    street.Wait(0.2f);
    EXPECT_FALSE(body);
}
