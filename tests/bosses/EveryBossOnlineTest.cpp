// Every boss between two machines, on a line that delays and loses packets.
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "stage/session/GameSession.h"
#include "tests/bosses/Arena.h"
#include "tests/support/EveryCall.h"
#include "tests/support/OnlinePair.h"

namespace {
// He keeps moving, since an online game drops who touches no key.
class Bystander : public BossPlayer {
    using BossPlayer::BossPlayer;
    void Think() override { Tap(INPUT_TYPE::UP, 2); }
};

// One machine's part in a fight. Who doesn't strike stands by and takes no harm.
class Fight {
public:
    Fight(Side& side, const BossCase& row, bool strikes)
        : side_(side), longest_(2 * row.longestFight), bystander_(side.seat) {
        side.EnterStage("arenas/" + row.name);
        boss = World::Find("Boss")->Get<StageBoss>();
        watch_.emplace(*boss);
        if (strikes) player_ = row.player(side.seat);
        side.eachFrame = [this] { Frame(); };
        side.WaitUntil([this] { return boss->b_startBattle; });
        side.report["life"] = boss->f_maxLife;
    }
    ~Fight() { side_.eachFrame = nullptr; }

    void StandBy() { player_ = nullptr; }
    void PlayUntilLifeIs(float share) {
        side_.WaitUntil([&] { return boss->f_currentLife <= share * boss->f_maxLife; }, longest_);
    }
    void PlayToHisDeath() {
        side_.WaitUntil([this] { return watch_->deathsEnded > 0; }, longest_);
        side_.Wait(1);
        side_.report["deaths"] = {watch_->deathsBegun, watch_->deathsEnded};
        side_.report["lifeLeft"] = boss->f_currentLife;
    }

    Ref<StageBoss> boss;

private:
    void Frame() {
        PlayerSlot& seat = *GameSession::Instance->GetPlayer(side_.seat);
        seat.SetRemainingLives(9);
        if (boss) (player_ ? *player_ : bystander_).Play(*boss);
        if (const auto& fighter = seat.m_playerController; fighter && !player_)
            fighter->f_currentLife = fighter->f_maxLife;
    }

    Side& side_;
    const float longest_;
    Bystander bystander_;
    std::optional<BossWatch> watch_;
    std::unique_ptr<BossPlayer> player_;
};

const nlohmann::json ONCE = {1, 1};

void ExpectBeatenBy(int seat, const BossCase& row) {
    auto [host, guest] =
        OnlinePair().Play([&](Side& side) { Fight(side, row, side.seat == seat).PlayToHisDeath(); });
    EXPECT_EQ(host["deaths"], ONCE);
    EXPECT_EQ(host, guest);
}
}  // namespace

TEST_P(EveryBoss, OnlineIsBeatenByTheHostAlone) { ExpectBeatenBy(0, GetParam()); }
TEST_P(EveryBoss, OnlineIsBeatenByTheGuestAlone) { ExpectBeatenBy(1, GetParam()); }

TEST_P(EveryBoss, OnlineFightsOnWhenHisOwnerLeaves) {
    auto [host, guest] = OnlinePair().Play([&](Side& side) {
        Fight fight(side, GetParam(), /*strikes=*/true);
        fight.PlayUntilLifeIs(0.6f);
        if (side.isHost) side.Crash();
        fight.PlayToHisDeath();
        EXPECT_TRUE(fight.boss->GetPlayerIsOwner());
    });
    EXPECT_EQ(guest["deaths"], ONCE);
}

TEST_P(EveryBoss, OnlineHasOneLifeAndEachBlowCountsOnce) {
    auto [host, guest] = OnlinePair().Play([&](Side& side) {
        Fight fight(side, GetParam(), /*strikes=*/true);
        int blows = 0;
        Object listener;
        fight.boss->RECEIVE_HIT.Add(listener, [&](PlayerController&, PlayerController*) { ++blows; });
        fight.PlayUntilLifeIs(0.7f);
        side.Meet();
        fight.StandBy();
        side.Wait(2);
        side.report["blows"] = blows;
        side.report["lifeLeft"] = fight.boss->f_currentLife;
    });
    EXPECT_EQ(host, guest);
}

TEST_P(EveryBoss, OnlineMayBeToldAnythingInHisFightAndAfterwards) {
    OnlinePair().Play([&](Side& side) {
        Fight fight(side, GetParam(), /*strikes=*/false);
        for (const bool isDying : {false, true}) {
            if (isDying && fight.boss->GetPlayerIsOwner()) fight.boss->DeadStart();
            for (const int speaker : {0, 1}) {
                side.Meet();
                if (side.seat == speaker) MakeEveryCall(side);
            }
        }
        side.Meet();
        EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
    });
}
