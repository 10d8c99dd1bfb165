// What holds for every boss. Each has his row in his own folder.
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <numeric>
#include <sstream>

#include "audio/AudioBank.h"
#include "core/animation/PlayerAnimation.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/cutscene/ActionList.h"
#include "platform/PlatformEnvironment.h"
#include "save/SaveData.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"
#include "tests/bosses/Arena.h"

constexpr float LONGEST_DEATH = 20;

// No one fight has to show everything, and the last of them are only fought for what is still missing.
static std::vector<Arena::Setup> Fights() {
    std::vector<Arena::Setup> fights;
    for (uint64_t seed = 1; seed <= 6; ++seed)
        for (int seats : {1, 2}) fights.push_back({.seats = seats, .seed = seed});
    return fights;
}
constexpr size_t FIGHTS_AT_LEAST = 6;

// What has been seen and heard of them in this frame.
static void TickOff(std::vector<BossMoment>& moments, const StageBoss& boss) {
    const SheetClip* clip = boss.animation_playerAnimation->animator_sprAnimatorBase->CurrentClip();
    std::erase_if(moments, [&](BossMoment& each) {
        if (each.name != boss.StateName() && each.name != boss.ActionName()) return false;
        if (clip && clip->name == each.clip) each.clip.clear();
        if (const auto sound = SoundClip::Load(each.sound); sound && sound->heardIn == Clock::FrameCount())
            each.sound.clear();
        return each.clip.empty() && each.sound.empty();
    });
}

// Of whatever is in the air too.
static bool IsAShadowAstray() {
    constexpr float THICKNESS = 8;
    return std::ranges::any_of(World::FindAll<Shadow>(), [](const Shadow* each) {
        const Vector2 ground = each->dy_object ? each->dy_object->v2_groundReference : Vector2{};
        return ground != Vector2{} && std::abs(each->Position().y - ground.y) > THICKNESS;
    });
}

TEST_P(EveryBoss, IsBeatenByWhoKnowsHimAndShowsAllThatHeCan) {
    std::vector<BossMoment> awaited = GetParam().moments;
    awaited.insert(awaited.end(), GetParam().dying.begin(), GetParam().dying.end());
    bool isUnscathed = false;
    int humsAtEase = 0;        // frames
    std::vector<float> alone;  // seconds
    std::set<std::string> unseen = GetParam().effects;
    int framesAstray = 0, stutters = 0;
    std::vector<std::vector<std::string>> unheard;
    std::map<std::string, long> begunIn;
    size_t fought = 0;
    for (const Arena::Setup& fight : Fights()) {
        if (fought++ >= FIGHTS_AT_LEAST && awaited.empty()) break;
        Arena arena(GetParam().name, fight);
        arena.LetPlay(GetParam());
        const std::vector<std::vector<std::string>> sounds = SoundsOf(GetParam().name);
        if (fought == 1) unheard = sounds;
        auto isOver = [&] {
            TickOff(awaited, *arena.boss);
            std::erase_if(unheard, BeginsNow);
            for (const std::vector<std::string>& each : sounds) {
                if (!BeginsNow(each)) continue;
                long& last = begunIn[each.front()];
                stutters += last == Clock::FrameCount() - 1;
                last = Clock::FrameCount();
            }
            std::erase_if(unseen, IsShown);
            framesAstray += IsAShadowAstray();
            const bool isAtEase = arena.boss->StateName() == "IDLE" && arena.boss->ActionName() == "NONE";
            humsAtEase = isAtEase && arena.Hums() ? humsAtEase + 1 : 0;
            EXPECT_LT(humsAtEase, 3) << "a sound of his goes on and on";
            return arena.watch->deathsEnded > 0;
        };
        EXPECT_TRUE(arena.WaitUntil(isOver, GetParam().longestFight))
            << "he has " << arena.boss->f_currentLife << " life, in " << arena.boss->StateName();
        std::printf("%d seats: %.0f s, %d lives lost\n", fight.seats, arena.seconds, arena.livesLost);
        isUnscathed |= fight.seats == 1 && arena.livesLost == 0;
        if (fight.seats == 1) alone.push_back(arena.seconds);
    }
    const float average = std::accumulate(alone.begin(), alone.end(), 0.f) / float(alone.size());
    EXPECT_NEAR(average, GetParam().fight, 0.3f * GetParam().fight);
    EXPECT_TRUE(isUnscathed);
    EXPECT_THAT(unheard, testing::IsEmpty());
    EXPECT_THAT(unseen, testing::IsEmpty());
    EXPECT_LT(framesAstray, 10) << "a shadow stays behind";
    EXPECT_LT(stutters, 100) << "a sound begins in each frame";
    EXPECT_THAT(awaited, testing::IsEmpty());
}

TEST_P(EveryBoss, CanBeBeatenAtEveryDifficulty) {
    std::map<Game_Difficulty, float> seconds;
    for (auto difficulty : {Game_Difficulty::OKKO, Game_Difficulty::HARD, Game_Difficulty::ELITE}) {
        Arena arena(GetParam().name, {.difficulty = difficulty});
        arena.LetPlay(GetParam());
        EXPECT_TRUE(
            arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, 2 * GetParam().longestFight))
            << NameOf(difficulty);
        std::printf("%s: %.0f s, %d lives lost\n", NameOf(difficulty).c_str(), arena.seconds,
                    arena.livesLost);
        seconds[difficulty] = arena.seconds;
    }
    EXPECT_GT(seconds[Game_Difficulty::ELITE], 1.4f * seconds[Game_Difficulty::OKKO]);
}

// It walks up to him and never lets go of the button.
class Masher : public BossPlayer {
    using BossPlayer::BossPlayer;
    void Think() override { Strike(*boss, 55); }
};

TEST_P(EveryBoss, CostsLivesOfWhoOnlyPunches) {
    Arena arena(GetParam().name);
    arena.players.push_back(MakePlayer<Masher>(0));
    arena.WaitUntil([&] { return arena.boss->IsDying() || arena.livesLost > 0; }, GetParam().longestFight);
    EXPECT_GT(arena.livesLost, 0);
}

static void ExpectNothingLeftOfHim(Arena& arena) {
    EXPECT_FALSE(arena.boss->controller_playerCapturedByMe);
    for (const Ref<PlayerController>& each : StageController::Instance->players) {
        const auto& player = dynamic_cast<NormalPlayerController&>(*each);
        EXPECT_FALSE(player.IsIn(PLAYER_STATE::CAPTURED));
        EXPECT_FALSE(player.input_playerInput->b_invertControls);
    }
    for (const Ref<PlayerController>& enemy : StageController::Instance->enemies)
        EXPECT_LE(enemy->f_currentLife, 0);
    EXPECT_FALSE(StageController::Instance->wave_currentWave);
}

// A record and a blow come after it, as they may from another machine.
static void KillHim(Arena& arena, const BossCase& row) {
    SharedState& proxy = *arena.boss->Get<SharedState>();
    ValueStream lateRecord;
    proxy.WriteState(lateRecord);
    int blowsOfTheDead = 0;
    Object listener;
    const float clock = StageController::Instance->timeLeft;
    arena.boss->DeadStart();
    arena.boss->CONFIRM_HIT.Add(listener, [&](PlayerController&, PlayerController*) { ++blowsOfTheDead; });
    arena.Step(2);
    proxy.ReadState(lateRecord);
    arena.Hit(10);
    ASSERT_TRUE(arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, LONGEST_DEATH))
        << "he stays in " << arena.boss->StateName();
    ExpectNothingLeftOfHim(arena);
    if (row.expectAllGivenBack) row.expectAllGivenBack();

    arena.Wait(3);
    EXPECT_TRUE(World::Find("End")->Get<ActionList>()->IsRunning()) << "the stage doesn't go on";
    EXPECT_TRUE(PlatformEnvironment::GetAppOwnerSaveData()->IsAchievementUnlocked(row.prize));
    EXPECT_EQ(arena.watch->deathsBegun, 1);
    EXPECT_EQ(arena.watch->deathsEnded, 1);
    EXPECT_EQ(blowsOfTheDead, 0);
    EXPECT_EQ(StageController::Instance->timeLeft, clock);
    const SpriteAnimator& body = *arena.boss->animation_playerAnimation->animator_sprAnimatorBase;
    if (body.CurrentClip()->wrap == SheetClip::Wrap::Once) {
        EXPECT_TRUE(body.HasCompleted()) << "he falls once";
    }
}

TEST_P(EveryBoss, DiesOnceWhateverHeIsAt) {
    std::set<std::string> left;
    for (const BossMoment& each : GetParam().moments) left.insert(each.name);
    for (const Arena::Setup& fight : Fights())
        while (!left.empty()) {
            Arena arena(GetParam().name, fight);
            arena.LetPlay(GetParam());
            auto isNew = [&] {
                return left.contains(arena.boss->StateName()) || left.contains(arena.boss->ActionName());
            };
            arena.WaitUntil([&] { return isNew() || arena.boss->IsDying(); }, GetParam().longestFight);
            if (!isNew()) break;
            SCOPED_TRACE(arena.boss->StateName() + ", " + arena.boss->ActionName());
            if (!left.erase(arena.boss->StateName())) left.erase(arena.boss->ActionName());
            KillHim(arena, GetParam());
        }
    EXPECT_THAT(left, testing::IsEmpty());
}

static std::string Look(const StageBoss& boss) {
    std::ostringstream all;
    all << boss.StateName() << ", picture " << boss.GetStrikingSprite()->FrameIndex();
    for (const SpriteAnimator* each : PicturesOf(boss))
        all << ", " << each->CurrentClip()->name << " " << each->CurrentStep() << " at " << each->Position().x
            << ", " << each->Position().y;
    return all.str();
}

TEST_P(EveryBoss, StandsStillAndSilentInAPauseAndInASuperAndThenGoesOn) {
    Arena arena(GetParam().name);
    arena.LetPlay(GetParam());
    auto pause = [](bool on) { StageController::Instance->TogglePause(on); };
    auto runSuper = [](bool on) { StageController::SpecialInAction = on; };
    for (const std::function<void(bool)>& halt : {std::function<void(bool)>(pause), {runSuper}}) {
        arena.WaitUntil([&] { return arena.boss->b_attackInAction; }, 30);
        halt(true);
        arena.Step(2);
        const auto before = Look(*arena.boss);
        arena.Wait(3);
        EXPECT_EQ(Look(*arena.boss), before);
        EXPECT_EQ(arena.boss->sounds.list_sources[0]->volume, 0);
        halt(false);
        EXPECT_TRUE(arena.WaitUntil([&] { return Look(*arena.boss) != before; }, 2));
        EXPECT_GT(arena.boss->sounds.list_sources[0]->volume, 0);
    }
}

TEST_P(EveryBoss, EverythingOfHisStandsStillInAPauseAndThenGoesOn) {
    Arena arena(GetParam().name);
    arena.LetPlay(GetParam());
    std::set<std::string> left = GetParam().effects;
    arena.WaitUntil(
        [&] {
            if (std::erase_if(left, IsShown) > 0) {
                StageController::Instance->TogglePause(true);
                arena.Step(2);
                for (const SpriteAnimator* each : PicturesOf(*arena.boss))
                    EXPECT_TRUE(each->paused) << each->CurrentClip()->name << " " << each->Host().Name();
                const auto before = Look(*arena.boss);
                arena.Wait(0.3f);
                EXPECT_EQ(Look(*arena.boss), before);
                StageController::Instance->TogglePause(false);
                arena.Step();
                for (const SpriteAnimator* each : World::FindAll<SpriteAnimator>())
                    EXPECT_FALSE(each->paused) << each->Host().Name() << " hangs there";
            }
            return left.empty() || arena.watch->deathsEnded > 0;
        },
        GetParam().longestFight);
}

// It stands where the test puts it, and jumps on the spot in the end.
class Target : public BossPlayer {
    using BossPlayer::BossPlayer;
    void Think() override {
        if (time > 45) Tap(INPUT_TYPE::JUMP);
    }
};

// At arm's length, two steps away, far away, and jumping two steps away: a quarter of a minute each.
static void KeepBefore(Arena& arena, BossPhase phase, bool canBeHurt, const std::function<void()>& look) {
    StageBoss& boss = *arena.boss;
    NormalPlayerController& player = arena.Player();
    arena.players.push_back(MakePlayer<Target>(0));
    boss.b_disableWaves = true;
    player.hits.b_invincible = !canBeHurt;
    const float life = phase == BossPhase::Basic        ? boss.f_maxLife
                       : phase == BossPhase::FirstRange ? boss.f_firstRangeValue - 1
                                                        : boss.f_secondRangeValue - 1;
    for (const float distance : {55.f, 97.f, 180.f, 97.f})
        for (const float end = arena.seconds + 15; arena.seconds < end; look()) {
            boss.f_currentLife = life;
            player.f_currentLife = player.f_maxLife;
            if (!boss.b_attackInAction && player.IsIn(PLAYER_STATE::IDLE))
                arena.PlacePlayer({boss.v2_groundReference.x > 220 ? -distance : distance, 0});
            arena.Step();
            if (!arena.boss || arena.boss->IsDying()) {
                ADD_FAILURE() << "he dies of nothing";
                return;
            }
        }
}

static std::string Doing(const StageBoss& boss) {
    return boss.ActionName() == "NONE" ? boss.StateName() : boss.ActionName();
}

TEST_P(EveryBoss, SpendsHisTimeAsHeShouldInEachPhaseAndDifficulty) {
    const std::tuple<std::string, Game_Difficulty, BossPhase> fights[] = {
        {"first phase", Game_Difficulty::NORMAL, BossPhase::Basic},
        {"middle phase", Game_Difficulty::NORMAL, BossPhase::FirstRange},
        {"last phase", Game_Difficulty::NORMAL, BossPhase::SecondRange},
        {"easy", Game_Difficulty::OKKO, BossPhase::SecondRange},
        {"elite", Game_Difficulty::ELITE, BossPhase::SecondRange}};
    for (size_t column = 0; const auto& [which, difficulty, phase] : fights) {
        Arena arena(GetParam().name, {.difficulty = difficulty});
        std::map<std::string, float> spent;
        KeepBefore(arena, phase, /*canBeHurt=*/false, [&] { spent[Doing(*arena.boss)] += 1 / 60.f; });
        for (const BossHabit& habit : GetParam().habits) {
            float seconds = 0;
            for (const auto& [name, time] : spent) seconds += name.starts_with(habit.name) ? time : 0;
            const float expected = habit.seconds[column];
            if (expected != BossHabit::ANY) {
                EXPECT_NEAR(seconds, expected, 0.7f + 0.12f * expected) << habit.name << ", " << which;
            }
        }
        ++column;
    }
}

static bool IsABlowHeard(StageBoss& boss) {
    const AudioBank& bank = *boss.sounds.GetAudioBank();
    auto beginsNow = [](const auto& clip) { return clip->heardIn == Clock::FrameCount(); };
    return std::ranges::any_of(bank.list_genericHits, beginsNow) ||
           std::ranges::any_of(bank.list_specialHits, beginsNow);
}

TEST_P(EveryBoss, CostsWhoIsHitWhatEachBlowIsWorth) {
    std::vector<BossHabit> awaited = GetParam().habits;
    Arena arena(GetParam().name);
    std::string last;
    KeepBefore(arena, BossPhase::SecondRange, /*canBeHurt=*/true, [&] {
        if (last.empty() || arena.boss->ActionName() != "NONE") last = Doing(*arena.boss);
        const int cost = int(arena.Player().f_maxLife - arena.Player().f_currentLife);
        for (BossHabit& habit : awaited)
            if (last.starts_with(habit.name) && (habit.soundsOtherwise || IsABlowHeard(*arena.boss)))
                habit.costs.erase(cost);
    });
    std::erase_if(awaited, [](const BossHabit& habit) { return habit.costs.empty(); });
    EXPECT_THAT(awaited, testing::IsEmpty());
}

TEST_P(EveryBoss, BringsAsManyOfHisStaffAsHeShould) {
    const std::tuple<int, Game_Difficulty, BossPhase> fights[] = {
        {2, Game_Difficulty::NORMAL, BossPhase::Basic},
        {2, Game_Difficulty::NORMAL, BossPhase::SecondRange},
        {1, Game_Difficulty::ELITE, BossPhase::SecondRange},
        {2, Game_Difficulty::ELITE, BossPhase::SecondRange}};
    std::vector<size_t> seen;
    for (const auto& [seats, difficulty, phase] : fights) {
        Arena arena(GetParam().name, {.seats = seats, .difficulty = difficulty});
        for (int seat = 0; seat < seats; ++seat) arena.Player(seat).hits.b_invincible = true;
        if (phase == BossPhase::SecondRange) arena.boss->f_currentLife = arena.boss->f_secondRangeValue - 1;
        size_t most = 0;
        for (int second = 0; second < 12; ++second, arena.Wait(1))
            most = std::max(most, StageController::Instance->enemies.size());
        seen.push_back(most);
    }
    EXPECT_THAT(seen, testing::ElementsAreArray(GetParam().staff));
}

TEST_P(EveryBoss, HidesWhoIsBehindHimAndNobodyBeforeHim) {
    Arena arena(GetParam().name);
    NormalPlayerController& player = arena.Player();
    player.hits.b_invincible = true;
    arena.WaitUntil([&] { return !player.b_inAir; });
    const Sprite &his = *arena.boss->animation_playerAnimation->spr_base,
                 &theirs = *player.animation_playerAnimation->spr_base;
    if (his.sortingLayer != theirs.sortingLayer) return;  // he stands behind the floor
    for (const float depth : {-12.f, 12.f}) {
        arena.PlacePlayer({60, depth});
        arena.Step();
        EXPECT_EQ(theirs.order > his.order, depth < 0);
    }
}

// Their outlines hardly differ. Only a blow may leap.
TEST_P(EveryBoss, IsDrawnWithoutAJumpInWhatHeDoesOnAndOn) {
    constexpr float FURTHEST = 24;
    const Arena arena(GetParam().name);
    const SpriteCollection& drawings = *arena.boss->animation_playerAnimation->spr_base->collection;
    for (const SheetClip& clip : drawings.Clips()) {
        auto outline = [&](size_t step) {
            return drawings.Area(drawings.Frames()[size_t(clip.steps[step % clip.steps.size()].frame)]);
        };
        for (size_t step = 0; clip.wrap == SheetClip::Wrap::Loop && step < clip.steps.size(); ++step) {
            const Rect one = outline(step), next = outline(step + 1);
            EXPECT_NEAR(one.left, next.left, FURTHEST) << clip.name << " " << step;
            EXPECT_NEAR(one.right, next.right, FURTHEST) << clip.name << " " << step;
            EXPECT_NEAR(one.top, next.top, FURTHEST) << clip.name << " " << step;
        }
    }
}

TEST_P(EveryBoss, BearsMoreAgainstTwoAndOnElite) {
    Arena arena(GetParam().name, {.seats = 2});
    const StageBoss& boss = *arena.boss;
    EXPECT_EQ(boss.f_maxLife, boss.bossLife_normal.For(2).life);
    for (const BossLife* life :
         {&boss.bossLife_easy, &boss.bossLife_normal, &boss.bossLife_hard, &boss.bossLife_elite})
        EXPECT_GE(life->For(2).life, life->For(1).life);
    for (const size_t players : {1, 2})
        EXPECT_GT(boss.bossLife_elite.For(players).life, boss.bossLife_easy.For(players).life);
}
