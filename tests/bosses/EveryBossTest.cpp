// What holds for every boss. Each has his row in his own folder.
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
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

// The limit that KillHim gives a death, from DeadStart until the watch has counted its end. A boss
// who hangs in his last state fails there instead of holding up the run.
constexpr float LONGEST_DEATH = 20;

// At so many steps from him, whenever both stand there.
static void PutBeforeHim(Arena& arena, float distance, int seat = 0) {
    // Beyond this x the player goes to the boss's left, otherwise to his right. With a distance of
    // 55, a boss at 300 gets him at -55, and one at 220 or less gets him at +55.
    constexpr float MIDDLE = 220;
    const StageBoss& boss = *arena.boss;
    // During an attack nobody is moved, or the player would be carried out of a blow that is
    // already on its way. One who is hurt, held or lying isn't IDLE and stays where he is too.
    if (!boss.b_attackInAction && arena.Player(seat).IsIn(PLAYER_STATE::IDLE))
        arena.PlacePlayer({boss.v2_groundReference.x > MIDDLE ? -distance : distance, 0}, seat);
}

// He gets in the boss's way, now near, now far, and so meets all that who knows him avoids.
class Gawker : public BossPlayer {
public:
    Gawker(Arena& arena, int seat) : BossPlayer(seat), arena_(arena) {}

private:
    void Think() override {
        // The distance changes every four seconds: 25 until second 4, then 97, 180 and 97 again,
        // and from second 16 the row starts over.
        constexpr std::array DISTANCES{25.f, 97.f, 180.f, 97.f};
        PutBeforeHim(arena_, DISTANCES[size_t(time / 4) % DISTANCES.size()], seat);
    }
    Arena& arena_;
};

// Chance decides what a fight shows, so there are as many as it takes: of one player and of two by turns.
constexpr int FIGHTS_AT_LEAST = 6, FIGHTS_AT_MOST = 30;
// Two neighbouring numbers share a seed, so 0 and 1 are the fights of one and of two with seed 1,
// and 2 and 3 are those with seed 2. The same number gives the same set-up again, which
// DiesOnceWhateverHeIsAt relies on when it repeats a fight.
static std::unique_ptr<Arena> BeginFight(const BossCase& row, int number) {
    const int seats = 1 + number % 2;
    auto arena =
        std::make_unique<Arena>(row.name, Arena::Setup{.seats = seats, .seed = 1 + uint64_t(number / 2)});
    arena->LetPlay(row);
    // It has to follow LetPlay, which fills the seats: here the second one is replaced. The first
    // six fights are left to those who know him. From then on the fights of two, numbers 7, 9 and
    // so on, have a Gawker in them.
    if (number >= FIGHTS_AT_LEAST && seats == 2) arena->players[1] = std::make_unique<Gawker>(*arena, 1);
    return arena;
}

// All that his fights should show, less what they have shown.
struct Awaited {
    std::vector<BossMoment> moments;
    std::set<std::string> effects;
    std::vector<std::vector<std::string>> sounds;

    bool IsOver() const { return moments.empty() && effects.empty() && sounds.empty(); }
    // It has to run in every frame of a fight, because a sound counts just in the frame in which
    // it begins. What is found is taken out for good, so the same Awaited can go from one fight to
    // the next.
    void TickOff(const StageBoss& boss) {
        const SheetClip* clip = boss.animation_playerAnimation->animator_sprAnimatorBase->CurrentClip();
        // The clip and the sound of a moment may come in different frames. Each is cleared when it
        // is met while the boss is in that state or action, and the moment goes once both are
        // empty.
        std::erase_if(moments, [&](BossMoment& each) {
            if (each.name != boss.StateName() && each.name != boss.ActionName()) return false;
            if (clip && clip->name == each.clip) each.clip.clear();
            if (const auto sound = SoundClip::Load(each.sound);
                sound && sound->heardIn == Clock::FrameCount())
                each.sound.clear();
            return each.clip.empty() && each.sound.empty();
        });
        std::erase_if(effects, IsShown);
        std::erase_if(sounds, BeginsNow);
    }
};

// Of whatever is in the air too.
static bool IsAShadowAstray() {
    constexpr float THICKNESS = 8;
    return std::ranges::any_of(World::FindAll<Shadow>(), [](const Shadow* each) {
        // A shadow without an owner, or whose owner has no ground yet, gets the zero vector and is
        // passed over. The others may be up to 8 above or below the ground of their owner.
        const Vector2 ground = each->dy_object ? each->dy_object->v2_groundReference : Vector2{};
        return ground != Vector2{} && std::abs(each->Position().y - ground.y) > THICKNESS;
    });
}

// It plays from 6 to 30 fights and stops early once nothing is awaited any more, one fight alone
// went without a lost life and the average length is right. What is still missing after the last
// fight is named by the checks at the end.
TEST_P(EveryBoss, IsBeatenByWhoKnowsHimAndShowsAllThatHeCan) {
    const BossCase& row = GetParam();
    Awaited awaited{row.moments, row.effects, {}};
    awaited.moments.insert(awaited.moments.end(), row.dying.begin(), row.dying.end());
    bool isUnscathed = false;
    float average = 0;  // seconds that he takes one alone
    int fightsAlone = 0, humsAtEase = 0, framesAstray = 0, stutters = 0;
    // The frame in which each group of sounds last began, under the first name of the group. If it
    // begins again in the very next frame, that is a stutter.
    std::map<std::string, long> begunIn;
    // Within 30 percent of what his row says: for a fight of 60 seconds the average has to lie
    // between 42 and 78.
    auto isAsLong = [&] { return std::abs(average - row.fight) < 0.3f * row.fight; };
    int fought = 0;
    for (; fought < FIGHTS_AT_MOST; ++fought) {
        if (fought >= FIGHTS_AT_LEAST && awaited.IsOver() && isUnscathed && isAsLong()) break;
        const std::unique_ptr<Arena> fight = BeginFight(row, fought);
        Arena& arena = *fight;
        const std::vector<std::vector<std::string>> sounds = SoundsOf(row.name);
        // Just once, since filling it again would bring back what earlier fights have already
        // ticked off. The local list stays whole, because the stutters are counted over all his
        // sounds, heard before or not.
        if (fought == 0) awaited.sounds = sounds;
        // WaitUntil asks this again and again while the fight runs, so it serves to watch him as
        // well as to end the fight. All counting is done before the answer is given, so the last
        // look isn't lost.
        auto isOver = [&] {
            awaited.TickOff(*arena.boss);
            for (const std::vector<std::string>& each : sounds) {
                if (!BeginsNow(each)) continue;
                long& last = begunIn[each.front()];
                stutters += last == Clock::FrameCount() - 1;
                last = Clock::FrameCount();
            }
            framesAstray += IsAShadowAstray();
            const bool isAtEase = arena.boss->StateName() == "IDLE" && arena.boss->ActionName() == "NONE";
            // It counts looks in a row. A sound may run on for two of them after he has come to
            // rest, the third fails, and any look at which he is busy or silent sets the count
            // back to zero.
            humsAtEase = isAtEase && arena.Hums() ? humsAtEase + 1 : 0;
            EXPECT_LT(humsAtEase, 3) << "a sound of his goes on and on";
            return arena.watch->deathsEnded > 0;
        };
        EXPECT_TRUE(arena.WaitUntil(isOver, row.longestFight))
            << "he isn't beaten: he has " << arena.boss->f_currentLife << " life, in "
            << arena.boss->StateName();
        std::printf("%zu players: %.0f s, %d lives lost\n", arena.players.size(), arena.seconds,
                    arena.livesLost);
        // Fights of two count for what he shows, for the shadows and for the stutters, but neither
        // for the average nor for the lives, which his row gives for one who is alone.
        if (arena.players.size() > 1) continue;
        // A running mean, which needs no list of the fights: after 50 seconds it is 50, and a
        // second fight of 70 adds 20 / 2 and makes it 60.
        average += (arena.seconds - average) / float(++fightsAlone);
        // One fight without a lost life is enough, and later losses don't take it back.
        isUnscathed |= arena.livesLost == 0;
    }
    EXPECT_TRUE(isAsLong()) << "who knows him takes " << average << " s to beat him alone, not " << row.fight;
    EXPECT_TRUE(isUnscathed) << "who knows him always loses a life";
    EXPECT_THAT(awaited.sounds, testing::IsEmpty()) << "never heard";
    EXPECT_THAT(awaited.effects, testing::IsEmpty()) << "never seen";
    EXPECT_THAT(awaited.moments, testing::IsEmpty()) << "never came";
    // The bounds grow with the number of fights, so a long search isn't punished for its length.
    // After six fights 11 frames with a stray shadow pass and 12 don't, and for stutters the bound
    // is 102.
    EXPECT_LT(framesAstray, 2 * fought) << "a shadow stays behind";
    EXPECT_LT(stutters, 17 * fought) << "a sound begins in each frame";
}

// The three difficulties share a seed in each round and their seconds are summed over the rounds.
// One lucky fight on elite thus doesn't decide: up to five rounds are played until elite has taken
// more than a quarter longer than OKKO.
TEST_P(EveryBoss, CanBeBeatenAtEveryDifficulty) {
    std::map<Game_Difficulty, float> seconds;
    auto isHarderOnElite = [&] {
        // Asking the map for a difficulty that hasn't been played puts in 0. So before the first
        // round this is 0 > 0, which is false, and the loop begins.
        return seconds[Game_Difficulty::ELITE] > 1.25f * seconds[Game_Difficulty::OKKO];
    };
    for (uint64_t round = 1; round <= 5 && !isHarderOnElite(); ++round)
        for (auto difficulty : {Game_Difficulty::OKKO, Game_Difficulty::HARD, Game_Difficulty::ELITE}) {
            Arena arena(GetParam().name, {.difficulty = difficulty, .seed = round});
            arena.LetPlay(GetParam());
            // He may take twice as long as in the test above, since that limit also has to do for
            // elite.
            EXPECT_TRUE(
                arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, 2 * GetParam().longestFight))
                << NameOf(difficulty);
            std::printf("%s: %.0f s, %d lives lost\n", NameOf(difficulty).c_str(), arena.seconds,
                        arena.livesLost);
            seconds[difficulty] += arena.seconds;
        }
    EXPECT_TRUE(isHarderOnElite()) << seconds[Game_Difficulty::OKKO] << " s on easy, "
                                   << seconds[Game_Difficulty::ELITE] << " s on elite";
}

// It walks up to him and never lets go of the button.
class Masher : public BossPlayer {
    using BossPlayer::BossPlayer;
    void Think() override { Strike(*boss, 55); }
};

// Lives are summed over up to six fights, so a single lucky one doesn't fail the test. It ends as
// soon as two are lost.
TEST_P(EveryBoss, CostsLivesOfWhoOnlyPunches) {
    constexpr int LIVES = 2;
    int lost = 0;
    for (uint64_t fight = 1; fight <= 6 && lost < LIVES; ++fight) {
        Arena arena(GetParam().name, {.seed = fight});
        arena.players.push_back(MakePlayer<Masher>(0));
        // The answer is dropped on purpose of the count: it doesn't matter whether the fight ends
        // by his death, by the lives or by the limit, as just the lives are judged.
        arena.WaitUntil([&] { return arena.boss->IsDying() || lost + arena.livesLost >= LIVES; },
                        GetParam().longestFight);
        lost += arena.livesLost;
    }
    EXPECT_GE(lost, LIVES);
}

// This is asked when his death has ended. By then he must hold nobody, no player may be left
// captured or with inverted controls, and the wave must be gone. Enemies may still be in the list,
// but without life.
static void ExpectNothingLeftOfHim(Arena& arena) {
    EXPECT_FALSE(arena.boss->controller_playerCapturedByMe);
    for (const Ref<PlayerController>& each : StageController::Instance->players) {
        // A cast to a reference throws if a player is of another type, so the test can't pass by
        // looking at nobody.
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
    // The record is taken while he still lives and read back two steps after his death began. If
    // he took it over whole, he would return to life or to his old state.
    proxy.WriteState(lateRecord);
    int blowsOfTheDead = 0;
    Object listener;
    const float clock = StageController::Instance->timeLeft;
    arena.boss->DeadStart();
    // The listener is added after DeadStart, so a blow that landed while he lived isn't counted,
    // and any that he still lands while he falls is.
    arena.boss->CONFIRM_HIT.Add(listener, [&](PlayerController&, PlayerController*) { ++blowsOfTheDead; });
    arena.Step(2);
    proxy.ReadState(lateRecord);
    arena.Hit(10);
    // A failed ASSERT leaves just this function. The caller's loop goes on with his next moment.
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
    // The stage's clock has to stand from the beginning of his death on, so the two values are
    // compared exactly, although the fall and three seconds more lie between them.
    EXPECT_EQ(StageController::Instance->timeLeft, clock);
    const SpriteAnimator& body = *arena.boss->animation_playerAnimation->animator_sprAnimatorBase;
    // A clip that loops is never completed, so the question makes sense only for one that plays
    // once.
    if (body.CurrentClip()->wrap == SheetClip::Wrap::Once) {
        EXPECT_TRUE(body.HasCompleted()) << "he falls once";
    }
}

// He is killed at each named state or action in turn, one killing for each fight. The names are
// kept in a set, so one that his row has twice is tried once.
TEST_P(EveryBoss, DiesOnceWhateverHeIsAt) {
    std::set<std::string> left;
    for (const BossMoment& each : GetParam().moments) left.insert(each.name);
    // The same fight is begun again as long as it shows something new. Since names already met are
    // gone from the set, the repeat runs past them to the next one. When it has nothing new to
    // offer, the break leads to the next number.
    for (int fight = 0; fight < FIGHTS_AT_MOST; ++fight)
        while (!left.empty()) {
            const std::unique_ptr<Arena> begun = BeginFight(GetParam(), fight);
            Arena& arena = *begun;
            auto isNew = [&] {
                return left.contains(arena.boss->StateName()) || left.contains(arena.boss->ActionName());
            };
            arena.WaitUntil([&] { return isNew() || arena.boss->IsDying(); }, GetParam().longestFight);
            if (!isNew()) break;
            SCOPED_TRACE(arena.boss->StateName() + ", " + arena.boss->ActionName());
            // Just one name goes for each death. If his state and his action are both awaited, the
            // action stays in the set and gets a killing of its own.
            if (!left.erase(arena.boss->StateName())) left.erase(arena.boss->ActionName());
            KillHim(arena, GetParam());
        }
    EXPECT_THAT(left, testing::IsEmpty()) << "he never came to it";
}

// A text of all that can be seen of him: state, picture, and the clip, step and place of each of
// his animators. Two equal texts mean that nothing has moved, and a failure prints both, so it
// shows what did.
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
    // Both ways to halt are tried on the same boss: the pause through its toggle, the super by its
    // flag alone, without a player who performs one.
    for (const std::function<void(bool)>& halt : {std::function<void(bool)>(pause), {runSuper}}) {
        // In an attack he moves and sounds, so there is something to bring to a stop.
        arena.WaitUntil([&] { return arena.boss->b_attackInAction; }, 30);
        halt(true);
        // The halt gets two steps to take hold before he is looked at. Otherwise the last movement
        // of the running game would count as one in the pause.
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

// The pause comes at the moment when one of his effects first appears, so that each is caught in
// the air. Effects that never appear don't fail here, because the first test of this file asks for
// them.
TEST_P(EveryBoss, EverythingOfHisStandsStillInAPauseAndThenGoesOn) {
    Arena arena(GetParam().name);
    arena.LetPlay(GetParam());
    std::set<std::string> left = GetParam().effects;
    arena.WaitUntil(
        [&] {
            // The condition itself pauses the game and steps it on while the outer wait is still
            // running. As names are erased when they are seen, this happens once for each new
            // effect and not in every frame that shows it.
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
                // After the pause every animator in the world is asked, not just those of the
                // boss, since a thing that has been let go may no longer be among his pictures.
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
        // The first three distances of KeepBefore take 15 seconds each, so from second 45 on the
        // jumps fall into the last quarter.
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
    // Life equal to a range still belongs to the phase above it, so one point less is needed: with
    // a first range of 200 he gets 199.
    const float life = phase == BossPhase::Basic        ? boss.f_maxLife
                       : phase == BossPhase::FirstRange ? boss.f_firstRangeValue - 1
                                                        : boss.f_secondRangeValue - 1;
    // The callback stands in the loop's last part and so runs after each step, when the results of
    // that step can be seen. Four times 15 seconds make up the minute that the habits are measured
    // in.
    for (const float distance : {55.f, 97.f, 180.f, 97.f})
        for (const float end = arena.seconds + 15; arena.seconds < end; look()) {
            // His life is set back before each step, so he stays in the phase asked for. The
            // player is filled up too, so what he lacks when the callback looks was lost in that
            // one step.
            boss.f_currentLife = life;
            player.f_currentLife = player.f_maxLife;
            PutBeforeHim(arena, distance);
            arena.Step();
            // The return comes before the callback, which would otherwise reach for a boss who is
            // gone.
            if (!arena.boss || arena.boss->IsDying()) {
                ADD_FAILURE() << "he dies of nothing";
                return;
            }
        }
}

static std::string Doing(const StageBoss& boss) {
    return boss.ActionName() == "NONE" ? boss.StateName() : boss.ActionName();
}

// Chance makes each minute another one. So there are as many as it takes, and what counts is their average.
constexpr uint64_t MOST_MINUTES = 40;

// Each minute has its own seed, and the average over all minutes so far is compared with his row.
// It stops at the first minute after which no habit is off, so one that is always off is judged
// after 40.
TEST_P(EveryBoss, SpendsHisTimeAsHeShouldInEachPhaseAndDifficulty) {
    const std::tuple<std::string, Game_Difficulty, BossPhase> fights[] = {
        {"first phase", Game_Difficulty::NORMAL, BossPhase::Basic},
        {"middle phase", Game_Difficulty::NORMAL, BossPhase::FirstRange},
        {"last phase", Game_Difficulty::NORMAL, BossPhase::SecondRange},
        {"easy", Game_Difficulty::OKKO, BossPhase::SecondRange},
        {"elite", Game_Difficulty::ELITE, BossPhase::SecondRange}};
    for (size_t column = 0; const auto& [which, difficulty, phase] : fights) {
        std::map<std::string, float> spent;
        std::map<std::string, std::pair<float, float>> wrong;  // seconds that he spends, and should spend
        for (uint64_t minute = 1; minute == 1 || (minute <= MOST_MINUTES && !wrong.empty()); ++minute) {
            Arena arena(GetParam().name, {.difficulty = difficulty, .seed = minute});
            KeepBefore(arena, phase, /*canBeHurt=*/false, [&] { spent[Doing(*arena.boss)] += 1 / 60.f; });
            wrong.clear();
            for (const BossHabit& habit : GetParam().habits) {
                float seconds = 0;
                // A habit is named by the beginning of a name, so it may gather several actions.
                // The sum is divided by the minutes played, and so 24 seconds in three minutes are
                // 8.
                for (const auto& [name, time] : spent)
                    seconds += name.starts_with(habit.name) ? time / float(minute) : 0;
                const float expected = habit.seconds[column];
                // The allowance grows with the time expected: 0.7 seconds where none is expected,
                // and 1.9 where it is 10. Thus rare habits aren't judged more strictly than chance
                // allows.
                if (expected != BossHabit::ANY && std::abs(seconds - expected) > 0.7f + 0.12f * expected)
                    wrong[habit.name] = {seconds, expected};
            }
        }
        EXPECT_THAT(wrong, testing::IsEmpty()) << "seconds of a minute that he spends and should, " << which;
        ++column;
    }
}

static bool IsABlowHeard(StageBoss& boss) {
    const AudioBank& bank = *boss.sounds.GetAudioBank();
    auto beginsNow = [](const auto& clip) { return clip->heardIn == Clock::FrameCount(); };
    return std::ranges::any_of(bank.list_genericHits, beginsNow) ||
           std::ranges::any_of(bank.list_specialHits, beginsNow);
}

// A habit leaves the list when each of its costs has been met exactly. Those that name no cost are
// dropped before the first minute.
TEST_P(EveryBoss, CostsWhoIsHitWhatEachBlowIsWorth) {
    std::vector<BossHabit> awaited = GetParam().habits;
    auto eraseTheSeen = [&] {
        std::erase_if(awaited, [](const BossHabit& habit) { return habit.costs.empty(); });
    };
    eraseTheSeen();
    for (uint64_t minute = 1; minute <= MOST_MINUTES && !awaited.empty(); ++minute) {
        Arena arena(GetParam().name, {.seed = minute});
        std::string last;
        KeepBefore(arena, BossPhase::SecondRange, /*canBeHurt=*/true, [&] {
            // The last action is kept after he has finished it, because a shot or a burning floor
            // may strike when he already stands idle. Its cost then still goes to the action that
            // began it.
            if (last.empty() || arena.boss->ActionName() != "NONE") last = Doing(*arena.boss);
            const int cost = int(arena.Player().f_maxLife - arena.Player().f_currentLife);
            for (BossHabit& habit : awaited)
                if (last.starts_with(habit.name) && (habit.soundsOtherwise || IsABlowHeard(*arena.boss)))
                    habit.costs.erase(cost);
        });
        eraseTheSeen();
    }
    EXPECT_THAT(awaited, testing::IsEmpty()) << "no blow of these has cost so much life";
}

// The four fights are in the order of his row's staff. The greatest number counts, looked at once
// a second for 12 seconds, so helpers who come late are still found.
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
        const Wave& escort = *arena.boss->wave_myWave;
        size_t most = 0;
        for (int second = 0; second < 12; ++second, arena.Wait(1))
            if (!escort.GetCurrentWaveConfig()
                     .For(size_t(seats))
                     .enemies.empty())  // or they are the giant's hands
                most = std::max(most, StageController::Instance->enemies.size());
        seen.push_back(most);
    }
    EXPECT_THAT(seen, testing::ElementsAreArray(GetParam().staff))
        << "against two, in his first and his last phase; then on elite, against one and two";
}

TEST_P(EveryBoss, HidesWhoIsBehindHimAndNobodyBeforeHim) {
    Arena arena(GetParam().name);
    NormalPlayerController& player = arena.Player();
    player.hits.b_invincible = true;
    arena.WaitUntil([&] { return !player.b_inAir; });
    const Sprite &his = *arena.boss->animation_playerAnimation->spr_base,
                 &theirs = *player.animation_playerAnimation->spr_base;
    // The order decides between two sprites of one layer only, so with different layers there is
    // nothing to compare.
    if (his.sortingLayer != theirs.sortingLayer) return;  // he stands behind the floor
    // A smaller y is nearer to the viewer. At -12 the player must be drawn over the boss, and at
    // +12 he must not.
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
            // The step wraps round, so the last picture is compared with the first as well. With
            // four steps, step 4 is step 0 again, which is where a loop most easily leaps.
            return drawings.Area(drawings.Frames()[size_t(clip.steps[step % clip.steps.size()].frame)]);
        };
        // For a clip that doesn't loop the condition is false from the start, so its blows may
        // leap.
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
    // Against two he may have the same life as against one, but not less. Between easy and elite
    // it has to be more, both against one and against two.
    for (const BossLife* life :
         {&boss.bossLife_easy, &boss.bossLife_normal, &boss.bossLife_hard, &boss.bossLife_elite})
        EXPECT_GE(life->For(2).life, life->For(1).life);
    for (const size_t players : {1, 2})
        EXPECT_GT(boss.bossLife_elite.For(players).life, boss.bossLife_easy.For(players).life);
}
