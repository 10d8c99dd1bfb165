// Every boss between two machines, on a line that delays and loses packets.
#include "core/animation/PlayerAnimation.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/sprite/SpriteAnimator.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"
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

// Chance draws one of several, and only the giant's owner reaches out before he sweeps.
std::string KindOf(const SheetClip& clip) {
    // Two machines may draw different hurt clips for the same hit. Under one name they count as
    // the same.
    if (clip.name.starts_with("hurt")) return "hurt";
    return clip.name == "grab_start" ? "grab_sweep" : clip.name;
}

// One machine's part in a fight. Who doesn't strike stands by and takes no harm.
class Fight {
public:
    // The order matters: the boss and his watch must stand before the callback is set, because
    // Frame uses the boss, and the callback must be set before the wait, so that the seat already
    // moves and has its lives. The limit for the waits is twice the row's longest fight, 360
    // seconds for the default of 180.
    Fight(Side& side, const BossCase& row, bool strikes)
        : side_(side), longest_(2 * row.longestFight), bystander_(side.seat), hisSounds_(SoundsOf(row.name)) {
        std::erase(hisSounds_, std::vector<std::string>{"roar_2"});  // heard by whom a tiger runs down
        side.EnterStage("arenas/" + row.name);
        boss = World::Find("Boss")->Get<StageBoss>();
        watch_.emplace(*boss);
        if (strikes) player_ = row.player(side.seat);
        side.eachFrame = [this] { Frame(); };
        side.WaitUntil([this] { return boss->b_startBattle; });
        side.report["life"] = boss->f_maxLife;
    }
    // The callback holds this, and the side lives on after the fight.
    ~Fight() { side_.eachFrame = nullptr; }

    // From the next frame on the bystander moves this seat, and Frame refills its fighter's life.
    void StandBy() { player_ = nullptr; }
    // A single blow may carry the life well below the share, so callers can count only on its
    // being no higher.
    void PlayUntilLifeIs(float share) {
        side_.WaitUntil([&] { return boss->f_currentLife <= share * boss->f_maxLife; }, longest_);
    }
    void PlayToHisDeath() {
        // Both machines start their records from here. ExpectAlike compares them by index, so
        // without a common start each frame would be held against another moment.
        side_.Meet();
        // The condition is also the recorder: each time it is asked it adds one entry, so it must
        // be asked exactly once a frame.
        auto isOver = [this] {
            CountSoundsAndClips();
            // Walking is entered as idling, so a stroll that only one machine shows doesn't count
            // as another state.
            const bool strolls = boss->StateName() == "WALK";
            const SheetClip* clip = boss->animation_playerAnimation->animator_sprAnimatorBase->CurrentClip();
            sights.push_back({{"height", boss->GetTransformPosition().y - boss->v2_groundReference.y},
                              {"life", boss->f_currentLife / boss->f_maxLife},
                              {"clip", clip ? clip->name : ""},
                              {"x", boss->v2_groundReference.x},
                              {"y", boss->v2_groundReference.y},
                              {"right", boss->b_right},
                              {"state", strolls ? "IDLE" : boss->StateName()},
                              {"strike", boss->b_attackInAction ? boss->ActionName() : ""},
                              {"staff", StageController::Instance->enemies.size()}});
            return watch_->deathsEnded > 0;
        };
        side_.WaitUntil(isOver, longest_);
        // Leaves time for a second death to arrive, which the counts below would then show.
        side_.Wait(1);
        side_.report["deaths"] = {watch_->deathsBegun, watch_->deathsEnded};
        side_.report["lifeLeft"] = boss->f_currentLife;
    }

    Ref<StageBoss> boss;
    nlohmann::json sights;                     // of him, in each frame to his death
    std::map<std::string, int> begun, frames;  // of each of his sounds and clips

private:
    void Frame() {
        PlayerSlot& seat = *GameSession::Instance->GetPlayer(side_.seat);
        seat.SetRemainingLives(9);
        if (boss) (player_ ? *player_ : bystander_).Play(*boss);
        // Who stands by is healed in each frame, so his fighter doesn't drop out of the fight.
        if (const auto& fighter = seat.m_playerController; fighter && !player_)
            fighter->f_currentLife = fighter->f_maxLife;
    }

    // A sound is noticed only where it begins, so each start is put down as 16 frames. Four starts
    // make 64 and pass the limit of 60 in ExpectAsOften, three make 48 and don't.
    void CountSoundsAndClips() {
        constexpr int A_SOUND = 16;  // frames
        for (const auto& each : hisSounds_)
            if (BeginsNow(each)) {
                ++begun[each.front()];
                frames[each.front()] += A_SOUND;
            }
        // A set, so a clip that several pictures show at once counts once in this frame.
        std::set<std::string> now;
        for (const SpriteAnimator* each : PicturesOf(*boss))
            if (each->GetSprite()->visible) now.insert(KindOf(*each->CurrentClip()));
        for (const std::string& clip : now) {
            // Counts a beginning only if the clip wasn't there in the frame before. A clip seen in
            // frames 1 to 3 and again in 7 and 8 has begun twice and lasted 5 frames.
            begun[clip] += !shown_.contains(clip);
            ++frames[clip];
        }
        shown_ = std::move(now);
    }

    Side& side_;
    std::set<std::string> shown_;
    const float longest_;
    Bystander bystander_;
    std::vector<std::vector<std::string>> hisSounds_;
    std::optional<BossWatch> watch_;
    std::unique_ptr<BossPlayer> player_;
};

const nlohmann::json ONCE = {1, 1};

// Shares of the frames in which the two machines differ in something. One is always ahead by a moment.
struct Differences {
    int frames = 0;
    std::map<std::string, int> seen;

    // Two places 50 apart differ in "place" but not in "neighbourhood", and 80 apart in both. Life
    // is compared as a share of the whole, so up to 4 percent between the machines is let pass.
    void Look(const nlohmann::json& here, const nlohmann::json& there) {
        constexpr float CLOSE = 30, ELSEWHERE = 75, ONE_BLOW = 0.04f;
        const float way = Distance({here["x"], here["y"]}, {there["x"], there["y"]});
        auto apart = [&](const char* what) {
            return std::abs(here[what].get<float>() - there[what].get<float>());
        };
        ++frames;
        seen["neighbourhood"] += way > ELSEWHERE;
        seen["place"] += way > CLOSE;
        seen["height"] += apart("height") > CLOSE;
        seen["life"] += apart("life") > ONE_BLOW;
        for (const char* what : {"right", "state", "staff", "clip"}) seen[what] += here[what] != there[what];
    }
    // Without a single Look this is 0 / 0, which isn't a number, and EXPECT_LT fails on it. So a
    // fight in which the machines never share a strike can't pass unnoticed.
    float Share(const char* what) { return float(seen[what]) / float(frames); }
};

// What the other machine shows in that frame; that it turns him or goes on to his next clip a moment earlier
// or later makes no difference.
nlohmann::json ShownAbout(size_t frame, const nlohmann::json& there, const nlohmann::json& here) {
    constexpr size_t A_MOMENT = 12;  // frames
    nlohmann::json shown = there[frame];
    const size_t end = std::min(frame + A_MOMENT + 1, there.size());
    // Looks from 12 frames before to 12 after: for frame 100 from 88 to 112, for frame 5 from 0 to
    // 17. The inner min keeps the unsigned start from wrapping below zero. Direction and clip are
    // matched separately, so they may come from different frames.
    for (size_t i = frame - std::min(frame, A_MOMENT); i < end; ++i)
        for (const char* what : {"right", "clip"})
            if (there[i][what] == here[what]) shown[what] = here[what];
    return shown;
}

// But the same blow looks alike, and goes the same way.
void ExpectAlike(const nlohmann::json& host, const nlohmann::json& guest, float shareAstray) {
    Differences all, allStrikes;
    std::map<std::string, Differences> strikes;
    // The records may differ in length, and only the part that both have is compared.
    for (size_t i = 0; i < std::min(host.size(), guest.size()); ++i) {
        all.Look(host[i], guest[i]);
        // Only frames in which both machines show the same strike go on to the stricter
        // comparison. A strike that one machine begins later is left out until the other has it,
        // too.
        if (host[i]["strike"] == "" || host[i]["strike"] != guest[i]["strike"]) continue;
        const nlohmann::json there = ShownAbout(i, guest, host[i]);
        allStrikes.Look(host[i], there);
        strikes[host[i]["strike"]].Look(host[i], there);
    }
    EXPECT_LT(all.Share("neighbourhood"), 0.015f) << "he is in two places";
    EXPECT_LT(all.Share("place"), shareAstray) << "he isn't quite in one place";
    EXPECT_LT(all.Share("height"), 0.05f) << "he doesn't jump in both";
    EXPECT_LT(all.Share("life"), 0.03f) << "he doesn't have one life";
    EXPECT_LT(all.Share("right"), 0.16f) << "he doesn't look one way";
    EXPECT_LT(all.Share("state"), 0.2f) << "he doesn't do one thing";
    EXPECT_LT(all.Share("staff"), 0.05f) << "his staff isn't in both";
    EXPECT_LT(allStrikes.Share("right"), 0.03f) << "he doesn't strike one way";
    // A single strike gives few frames, so one odd moment weighs more and the limits are wider
    // than over all strikes together.
    for (auto& [name, strike] : strikes) {
        EXPECT_LT(strike.Share("right"), 0.2f) << "he doesn't strike one way: " << name;
        EXPECT_LT(strike.Share("clip"), 0.4f) << "he strikes otherwise: " << name;
    }
}

// What is hardly heard or seen may fall to one machine alone. How long it lasts may differ, too: his shots
// fly on where a player is at home whom they haven't hit.
void ExpectAsOften(const nlohmann::json& host, const nlohmann::json& guest) {
    constexpr int A_SECOND = 60;
    constexpr float LEAST_SHARE = 0.1f;
    // Only the names matter here. Merging both lists also brings in what one machine alone has
    // noticed, for which the other then counts 0.
    nlohmann::json all = host["frames"];
    all.update(guest["frames"]);
    for (const auto& each : all.items()) {
        auto counts = [&](const char* what) {
            // The overload for a list returns its pair by value, so nothing refers to the
            // temporaries afterwards.
            return std::minmax({host[what].value(each.key(), 0), guest[what].value(each.key(), 0)});
        };
        const auto [less, more] = counts("begun");
        if (counts("frames").second > A_SECOND) {
            // Seen 4 times on one machine, once is enough on the other, since 1 is more than 0.4.
            // Of 10 times it takes two, as the share must be exceeded.
            EXPECT_GT(float(less), LEAST_SHARE * float(more))
                << "one machine hears or sees " << each.key() << " more often";
        }
    }
}

void ExpectBeatenBy(int seat, const BossCase& row) {
    auto [host, guest] = OnlinePair().Play([&](Side& side) {
        // The same function runs for both sides, and the seat decides which of them strikes.
        Fight fight(side, row, side.seat == seat);
        fight.PlayToHisDeath();
        side.report["sights"] = fight.sights;
        side.report["begun"] = fight.begun;
        side.report["frames"] = fight.frames;
    });
    ExpectAlike(host["sights"], guest["sights"], row.shareAstray);
    ExpectAsOften(host, guest);
    // These records were judged with tolerance above and would hardly ever match exactly. What
    // remains, among it the full life, the deaths and the life left, must be equal, so checking
    // the host's deaths covers the guest's.
    for (nlohmann::json* side : {&host, &guest})
        for (const char* what : {"sights", "begun", "frames"}) side->erase(what);
    EXPECT_EQ(host["deaths"], ONCE);
    EXPECT_EQ(host, guest);
}
}  // namespace

TEST_P(EveryBoss, OnlineTheHostBeatsHimAndTheGuestSeesTheSameFight) { ExpectBeatenBy(0, GetParam()); }
TEST_P(EveryBoss, OnlineTheGuestBeatsHimAndTheHostSeesTheSameFight) { ExpectBeatenBy(1, GetParam()); }

TEST_P(EveryBoss, OnlineFightsOnWhenHisOwnerLeaves) {
    auto [host, guest] = OnlinePair().Play([&](Side& side) {
        // Both strike, so the guest already has a player of its own to finish the fight when the
        // host is gone.
        Fight fight(side, GetParam(), /*strikes=*/true);
        fight.PlayUntilLifeIs(0.6f);
        if (side.isHost) side.Crash();
        fight.PlayToHisDeath();
        // Whoever stays must have taken over the boss.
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
        // Each machine counts the blows it is told of while both strike. Then they meet and stop,
        // and two seconds pass for what is still under way, since the counts and the life left
        // must match exactly.
        fight.PlayUntilLifeIs(0.7f);
        side.Meet();
        fight.StandBy();
        Fighter(side.seat).hits.b_invincible = true;  // who gets up strikes, perhaps just before the count
        side.Wait(2);
        side.report["blows"] = blows;
        side.report["lifeLeft"] = fight.boss->f_currentLife;
    });
    EXPECT_EQ(host, guest);
}

TEST_P(EveryBoss, OnlineMayBeToldAnythingInHisFightAndAfterwards) {
    OnlinePair().Play([&](Side& side) {
        Fight fight(side, GetParam(), /*strikes=*/false);
        // The first round finds him fighting, the second dying. Only his owner starts the death,
        // and in each round the two machines speak in turn, with a meeting before each turn to
        // keep them in step.
        for (const bool isDying : {false, true}) {
            if (isDying && fight.boss->GetPlayerIsOwner()) fight.boss->DeadStart();
            for (const int speaker : {0, 1}) {
                side.Meet();
                if (side.seat == speaker) MakeEveryCall(side);
            }
        }
        // The last speaker's calls need both sides once more before each checks that it is still
        // in the room and on the stage.
        side.Meet();
        EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
    });
}
