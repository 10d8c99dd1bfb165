// No script leaves its own stage stuck. The fights are cut short, and something falls into every script.
#include <numeric>

#include "audio/AudioPlayer.h"
#include "bosses/framework/StageBoss.h"
#include "engine/math/Random.h"
#include "events/setpieces/bomb/BombTimeEvent.h"
#include "events/setpieces/elevator/ElevatorEvent.h"
#include "gui/InGameGUI.h"
#include "gui/hud/BossHUD.h"
#include "stage/StageController_Trovalis.h"
#include "stage/waves/EndlessWave.h"
#include "tests/events/Mishaps.h"
#include "tests/events/ScriptCases.h"
#include "tests/events/Talks.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

// One machine's way through a stage. Call Play before each frame.
class Hurry : Object {
public:
    std::set<std::string> unseenLists;
    size_t talksToCome = 0;

    explicit Hurry(const StageCase& stage) : scene_(stage.scene), inOtherOrder_(stage.talks) {
        for (const Cutscene* list : World::FindAll<Cutscene>(/*alsoInactive=*/true))
            if (!stage.notOnTheWay.contains(list->Host().Name())) unseenLists.insert(list->Path());
        ActionList::OnBeginCutsceneEvent.Add(*this, [this](ActionList& list) {
            if (list.IsShared()) ExpectItsTurn(list);
            lastList_ = list.Path();
            unseenLists.erase(lastList_);
        });
    }

    bool IsOver() const {
        constexpr float LONGEST = 600;
        constexpr int LAST_ROUND = 4;
        EXPECT_LT(seconds_, LONGEST) << "it is stuck after " << lastList_;
        if (seconds_ >= LONGEST || Scenes::Current() != scene_) return true;
        return World::FindFirst<EndlessWave>() && StageController_Trovalis::GetWaveLevel() >= LAST_ROUND;
    }

    // How long the script has run; 0 without one.
    float Play() {
        constexpr float FRAME = 1 / 60.f;
        constexpr int PLENTY = 9;
        constexpr int SETTLED = 45;  // frames: a copy hears of its owner a little later
        seconds_ += FRAME;
        if (Scenes::Current() != scene_ || !StageGUI::IsStagePlayed()) return 0;
        const bool isInMenu = StageGUI::Current->m_curViewState != StageGUI::ViewState::Main;
        if (isInMenu) players_.clear();
        for (const auto& seat : GameSession::Instance->m_players) {
            if (!seat->IsInGame() || seat->IsRemote() || isInMenu) continue;
            seat->SetRemainingLives(PLENTY);
            players_.try_emplace(seat->m_slotIdx, seat->m_slotIdx, StreetPlayer::Manner::WalksAndPunches)
                .first->second.Play();
        }
        ExpectNextTalk();
        ExpectNoLossAfterTheBoss();
        freeFrames_ = GameState::IsInEvent || isInMenu ? 0 : freeFrames_ + 1;
        if (freeFrames_ == SETTLED) ExpectFreePlay();
        if (freeFrames_ > 0 && freeFrames_ % 60 == 0) CutFightShort();
        return inScript_ = GameState::IsInEvent ? inScript_ + FRAME : 0;
    }

private:
    // Nobody could be brought into a scene before which another one stands that comes later.
    void ExpectItsTurn(const ActionList& scene) const {
        for (const Cutscene* list : World::FindAll<Cutscene>(/*alsoInactive=*/true)) {
            if (list == &scene) return;
            const std::string path = list->Path();
            EXPECT_FALSE(list->IsShared() && unseenLists.contains(path))
                << path << " stands before " << scene.Path();
        }
    }

    static void ExpectNoLossAfterTheBoss() {
        const StageController& stage = *StageController::Instance;
        const auto fighter = GameSession::Instance->GetPlayer(0)->m_playerController;
        if (!stage.isWon || stage.bosses.empty() || !fighter) return;
        EXPECT_TRUE(fighter->hits.b_invincible) << "he may still lose the stage";
    }

    // As they stand in the stage's file, if nothing else is said.
    std::vector<long> TalksOf(const DialogBox& box) const {
        if (!inOtherOrder_.empty()) return inOtherOrder_;
        std::vector<long> talks(box.Dialogs().Scenes.size());
        std::iota(talks.begin(), talks.end(), 0);
        return talks;
    }

    void ExpectNextTalk() {
        const DialogBox* box = World::FindFirst<DialogBox>(/*alsoInactive=*/true);
        const bool wasTalking = isTalking_;
        isTalking_ = box && box->IsTalking();
        if (wasTalking || !isTalking_) return;
        const std::vector<long> all = TalksOf(*box);
        EXPECT_EQ(TalkIn(*box), all.at(talks_)) << "in " << lastList_;
        talksToCome = all.size() - ++talks_;
    }

    // The bomb holds the clock through its fight, and the lift the camera.
    void ExpectFreePlay() const {
        SCOPED_TRACE("after " + lastList_);
        const auto* bomb = World::FindFirst<BombTimeEvent>();
        const auto* lift = World::FindFirst<ElevatorEvent>();
        const Wave* wave = StageController::Instance->wave_currentWave.Get();
        const bool isHeldOnPurpose =
            (bomb && bomb->IsCounting()) || (lift && wave && wave->Host().Parent() == &lift->Host());
        isHeldOnPurpose ? ExpectPlayersGivenBack() : ExpectAllGivenBack();
        for (const Ref<PlayerController>& boss : StageController::Instance->bosses)
            if (const auto* his = dynamic_cast<StageBoss*>(boss.Get()); his && his->IsFighting())
                ExpectHisBarAndTune(*his);
    }

    static void ExpectHisBarAndTune(const StageBoss& boss) {
        using enum BossHUD::BossType;
        using Shown = std::tuple<std::string, BossHUD::BossType, std::string>;
        static const std::map<std::string_view, Shown> BOSSES{
            {"SrWilmaroController", {"MISTER TILT", SrWilmaro, "boss"}},
            {"HardOkkoController", {"CAPTAIN SUDS", Hardko, "boss"}},
            {"EspirroController", {"TIGRO", Espirro, "boss"}},
            {"TatalmiroController", {"GUMBO", Tatalmiro, "monster"}},
            {"CyberVelmoController", {"VOLTO-9", Cybr1, "monster"}},
            {"BossController", {"BARON GANTRY", Boss, "baron"}},
            {"BigBossController", {"GANTRY THE GIANT", BigBoss, "giant"}}};
        const auto found = BOSSES.find(boss.GetType().name);
        if (found == BOSSES.end()) return;  // one of Tigro's ghosts
        const SoundSource& music = *World::FindFirst<AudioPlayer>()->bgm;
        const auto& [name, type, tune] = found->second;
        EXPECT_TRUE(music.IsPlaying() && music.loop && music.clip == SoundClip::Load(tune));
        EXPECT_TRUE(InGameGUI::Instance->bossHUDReference->IsActive());
        const auto& bar = *InGameGUI::Instance->bossHUDReference->Get<BossHUD>();
        EXPECT_EQ(bar.playerController.Get(), &boss);
        EXPECT_EQ(bar.characterName->text, name);
        EXPECT_EQ(bar.bossType, type);
    }

    static void CutFightShort() {
        const StageController& stage = *StageController::Instance;
        if (Wave* wave = stage.wave_currentWave.Get(); wave && wave->EnemyCreated) wave->f_currentTime = 0;
        for (const Ref<PlayerController>& enemy : std::vector(stage.enemies))
            if (enemy && enemy->GetPlayerIsOwner() && enemy->f_currentLife > 0) enemy->KillPlayer();
        for (const Ref<PlayerController>& each : stage.bosses)
            if (auto* boss = dynamic_cast<StageBoss*>(each.Get());
                boss && boss->IsFighting() && boss->GetPlayerIsOwner())
                boss->DeadStart();
    }

    const std::string scene_;
    std::map<int, StreetPlayer> players_;
    std::string lastList_;
    float seconds_ = 0, inScript_ = 0;
    int freeFrames_ = 0;
    bool isTalking_ = false;
    const std::vector<long> inOtherOrder_;
    size_t talks_ = 0;
};

static Game_Mode ModeOf(const StageCase& stage) {
    return stage.scene.starts_with("Level") ? Game_Mode::CAMPAIGN : Game_Mode::MODETROVALIS;
}

// ---- On one machine

class StageScriptsTest : public MishapTest, public testing::WithParamInterface<StageCase> {
protected:
    ~StageScriptsTest() override { GameState::currentPlayMode = Game_Mode::CAMPAIGN; }

    static void Enter(int players) {
        World::Clear(true);
        GUIState::ResetState();
        StageController_Trovalis::ResetWaveLevel();  // IsOver asks before the stage has started
        Random::Seed(1);
        GameState::currentPlayMode = ModeOf(GetParam());
        StartRun(players);
        Scenes::Load(GetParam().scene);
        Scenes::ChangeIfAsked();
    }

    static void Die() { Happen(Mishap::Dying); }

    // The second player loses his last life, and comes again as a newcomer would who chose at the last
    // moment.
    static void GoAndCome() {
        if (!Seat(1).IsInGame() || Fighter(1).hits.b_invincible) return;  // nobody falls after the boss
        Happen(Mishap::LastLife);
        PassUntil([] { return !Seat(1).IsInGame(); });
        if (GameState::currentPlayMode != Game_Mode::CAMPAIGN || !GameState::IsInEvent) return;
        SitDown(Seat(1));
        InGameGUI::Instance->AddNewPlayerInGame(1);
    }

    // Pauses of all kinds follow what happens at the beginning of each script.
    static void HurryThrough(Hurry& hurry, void (*atBeginning)()) {
        static constexpr Mishap PAUSES[] = {Mishap::Pause, Mishap::LaidAside, Mishap::LostPad};
        size_t pauses = 0;
        for (float next = 0; !hurry.IsOver(); Pass(FRAME)) {
            const float inScript = hurry.Play();
            if (StageGUI::Current->m_curViewState > StageGUI::ViewState::Main) Tap(0, "START");
            if (inScript == 0) next = 0;
            if (inScript <= next) continue;
            next == 0 ? atBeginning() : Happen(PAUSES[pauses++ % std::size(PAUSES)]);
            next = inScript + Random::Range(0.3f, 1.5f);
        }
    }
};

TEST_P(StageScriptsTest, AllComeToTheirEndsWhateverFallsIntoThem) {
    struct Run {
        int players;
        bool dialogs;
        void (*atBeginning)();
    };
    std::map<std::string, size_t> timesMissed;
    const Run runs[] = {{1, false, Die}, {2, true, GoAndCome}};
    for (const Run& run : runs) {
        SCOPED_TRACE(testing::Message() << run.players << " players");
        GameState::currentCutsceneDialogsEnabled = run.dialogs;
        Enter(run.players);
        Hurry hurry(GetParam());
        HurryThrough(hurry, run.atBeginning);
        EXPECT_EQ(hurry.talksToCome, 0);
        for (const std::string& list : hurry.unseenLists) ++timesMissed[list];
    }
    for (const auto& [list, times] : timesMissed) EXPECT_LT(times, std::size(runs)) << list << " never ran";
}

INSTANTIATE_TEST_SUITE_P(Each, StageScriptsTest, testing::ValuesIn(STAGES),
                         [](const auto& info) { return info.param.scene; });

// ---- Between two processes

class OnlineStageScriptsTest : public testing::TestWithParam<StageCase> {};

// Only the guest reads the dialogs. One of the two dies at the beginning of each script, unless that has him
// already.
TEST_P(OnlineStageScriptsTest, AllComeToTheirEndsOnBothMachines) {
    const auto [host, guest] = OnlinePair().Play([](Side& side) {
        GameState::currentCutsceneDialogsEnabled = !side.isHost;
        side.seesOpening = true;
        side.Load(GetParam().scene, ModeOf(GetParam()));
        Hurry hurry(GetParam());
        int scripts = 0;
        for (bool wasInScript = false; !hurry.IsOver(); side.Step()) {
            const bool isInScript = hurry.Play() > 0;
            const auto fighter = GameSession::Instance->GetPlayer(side.seat)->m_playerController;
            if (isInScript && !wasInScript && ++scripts % 2 == side.seat && fighter && !fighter->b_inEvent)
                fighter->KillPlayer();
            wasInScript = isInScript;
        }
        side.report["seconds"] = Clock::RealTime();
    });
    if (HasFailure()) return;
    EXPECT_NEAR(host["seconds"], guest["seconds"], 2);
}

INSTANTIATE_TEST_SUITE_P(Each, OnlineStageScriptsTest, testing::ValuesIn(STAGES),
                         [](const auto& info) { return info.param.scene; });
