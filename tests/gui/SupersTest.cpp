/*
 * Checks full-screen supers and flashes: what they freeze, whom they hurt and what they release
 * when they end. A super is started by giving a fighter an attack whose configuration names a
 * clip. That clip plays on the screen's light animator, its middle frame may raise an event, and
 * the damage falls when the clip ends. Meanwhile the stage timer, the input block and
 * StageController::SpecialInAction are shared state, so the tests wait for SpecialInAction to
 * clear before they start another super. Lives begin at 100, which makes a blow of 30 leave 70.
 */
#include "core/animation/NormalPlayerAnimation.h"
#include "core/projectile/EnergyBall.h"
#include "engine/object/Content.h"
#include "engine/render/Camera.h"
#include "gui/FullScreenSpecials.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "tests/support/SharedStreet.h"

namespace {
class PlainScreen : public StageGUI {
    void ShowSeatOutOfGame(PlayerSlot&) override {}
    void PlayFrame() override {}
    void OnTimeOver() override {}
};

// Clips of half a second that do something to the street in their middle.
std::shared_ptr<SpriteCollection> Pictures() {
    static const auto pictures = [] {
        Sheet sheet;
        // The frame carries a P_BULLET point at (30, -20), from which the position of the shot in
        // ClipsShakeTheStreetAndLetGoOfShots follows.
        sheet.frames.push_back({"light", 0, 0, 0, 0, 0, 0, 0, {{"P_BULLET", 30, -20, 0, 0, 0}}});
        auto add = [&](const std::string& name, SheetClip::Wrap wrap, const std::string& event) {
            // Three frames at 6 per second last 0.5 s, and the event sits on the second, about
            // 0.17 s in. A wait of 0.4 s therefore lands after the event but before the end of the
            // clip.
            sheet.clips.push_back({name, 6, wrap, 0, {{0, "", 0, 0}, {0, event, 0, 0}, {0, "", 0, 0}}});
        };
        for (const char* name : {"FullFlash", "Flash", "blaze"}) add(name, SheetClip::Wrap::Once, "");
        // These clips are named after the event they raise, so a test picks an event by passing
        // its name as the clip.
        for (const char* event : {"Enemies_Shock_Idle", "Enemy_Burn_Idle", "CreateEnergyBall", "Shake",
                                  "Akuma_Eye", "Akuma_Effect"})
            add(event, SheetClip::Wrap::Once, event);
        add("Void", SheetClip::Wrap::Loop, "");
        return std::make_shared<SpriteCollection>("pictures", std::move(sheet));
    }();
    return pictures;
}

std::shared_ptr<AttackInfo> Super(const std::string& clip, float damage = 30) {
    auto attack = std::make_shared<AttackInfo>();
    attack->enum_attackType = ATTACK_TYPE::SPECIAL_SCREEN;
    attack->list_configurations = {std::make_shared<AttackConfigurations>()};
    attack->list_configurations[0]->str_animation = clip;
    attack->list_configurations[0]->f_damage = damage;
    return attack;
}

// The screen stays inactive until its panel, lamp, audio player and animator are set, and is
// activated last. The music object is wired the same way around its own source.
FullScreenSpecials& AddScreen() {
    SceneObject& screen = World::Create("Screen");
    screen.SetActive(false);
    SceneObject& light = World::Create("Light", &screen);
    light.Add<Sprite>().collection = Pictures();
    auto& gui = screen.Add<PlainScreen>();
    gui.mainPanel = &World::Create("Bars", &screen);
    // The lamp has no parent, so its active state changes only when something switches the lamp
    // itself, not along with the screen.
    gui.foregroundObjsList = {&World::Create("Lamp")};
    SceneObject& music = World::Create("Music");
    music.SetActive(false);
    auto& player = music.Add<AudioPlayer>();
    player.bgm = &music.Add<SoundSource>();
    music.SetActive(true);
    gui.audioPlayer = &player;
    auto& specials = screen.Add<FullScreenSpecials>();
    specials.fullScreenSpecialsAnimator = &light.Add<SpriteAnimator>();
    screen.SetActive(true);
    return specials;
}

// Members are initialised in the order they are declared: the street comes first because the
// fighters are added to it, and specials precedes screen and gui, which are looked up through it.
struct Supers : testing::Test {
    Playground street;
    GameSession& session = GameSession::Create(GameSession::FreeSeats());
    FullScreenSpecials& specials = AddScreen();
    SceneObject& screen = specials.Host();
    StageGUI& gui = *screen.Get<StageGUI>();
    NormalPlayerController& rook = street.AddFighter({100, 50});
    NormalPlayerController& nip = street.AddEnemy({200, 50});
    NormalPlayerController& boss = AddBoss();

    Supers() {
        gui.FIGHTER_JOINED(*session.m_players[0], rook);
        street.Step(2);
    }
    // The input block is static and outlives the fixture, so a test that stops in the middle of a
    // super would otherwise leave it on for the next one.
    ~Supers() override { GUIState::SetAllInputBlocked(false); }

    // Makes a boss out of an ordinary enemy by taking it off the global list and entering it in
    // the stage's bosses. HIT_ALL_ENEMIES then passes it by and HIT_ALL_BOSSES reaches it.
    NormalPlayerController& AddBoss() {
        NormalPlayerController& fighter = street.AddEnemy({300, 50});
        fighter.RemovePlayerInGlobalList();
        street.Stage().bosses = {&fighter};
        return fighter;
    }

    void Start(const std::string& clip, float damage = 30) {
        rook.attackInfo_currentAttack = Super(clip, damage);
        rook.SpecialStart();
    }
    // Also expects the timer pause and the input block to agree. It can't be used where something
    // else has paused the timer, which is why OnlyASuperThatBeganReleasesTheStage reads
    // isTimerPaused directly.
    bool IsStageHeld() {
        const bool isHeld = GUIState::IsAllInputBlocked();
        EXPECT_EQ(street.Stage().isTimerPaused, isHeld);
        return isHeld;
    }
};
}  // namespace

TEST_F(Supers, TheStreetStandsStillUntilTheBlowFalls) {
    Start("blaze");
    const SoundSource& music = *gui.audioPlayer->bgm;
    // Taken before the first step, while the music is still at full volume, to be compared once it
    // has come back.
    const float loudness = music.volume;
    street.Step(3);
    EXPECT_TRUE(IsStageHeld() && StageController::SpecialInAction);
    EXPECT_FALSE(gui.mainPanel->IsActive() || gui.foregroundObjsList[0]->IsActive());
    street.Wait(0.2f);
    EXPECT_EQ(music.volume, 0);
    EXPECT_EQ(nip.f_currentLife, 100);
    street.WaitUntil([] { return !StageController::SpecialInAction; });
    EXPECT_FALSE(IsStageHeld());
    EXPECT_TRUE(gui.mainPanel->IsActive() && gui.foregroundObjsList[0]->IsActive());
    EXPECT_FALSE(specials.fullScreenSpecialsAnimator->Host().IsActive());
    for (NormalPlayerController* victim : {&nip, &boss}) EXPECT_EQ(victim->f_currentLife, 70);
    EXPECT_EQ(rook.f_currentLife, 100);
    // The music returns gradually after the super, so its volume is compared only after this wait.
    street.Wait(1.1f);
    EXPECT_TRUE(loudness > 0 && music.volume == loudness);
}

TEST_F(Supers, ABlowForAllStrikesOnlyWhomItIsFor) {
    // The order matches the array of events below: index 0 is the enemy, 1 the player, 2 the boss.
    // The attacker isn't spared, as the boss is hurt by his own HIT_ALL_BOSSES.
    NormalPlayerController* const everybody[] = {&nip, &rook, &boss};
    for (NormalPlayerController* attacker : {&rook, &boss})
        for (size_t victim = 0; victim < std::size(everybody); ++victim) {
            for (NormalPlayerController* each : everybody) each->f_currentLife = 100;
            const auto blow = std::array{&attacker->HIT_ALL_ENEMIES, &attacker->HIT_ALL_PLAYERS,
                                         &attacker->HIT_ALL_BOSSES}[victim];
            (*blow)(*attacker, Super("", 20), false);
            for (NormalPlayerController* each : everybody)
                EXPECT_EQ(each->f_currentLife < 100, each == everybody[victim]) << victim;
        }
    // The last round left him at 80. He stays in the stage's list of bosses while inactive, so the
    // blow itself has to skip him.
    boss.f_currentLife = 100;
    boss.Host().SetActive(false);
    rook.HIT_ALL_BOSSES(rook, Super("", 20), false);
    EXPECT_EQ(boss.f_currentLife, 100) << "he hasn't come yet";
}

TEST_F(Supers, WithoutAClipTheBlowFallsAtOnce) {
    // This super runs to its end first so that anything it left subscribed would show: the next
    // blow would then cost 10 + 25 and leave 65 instead of 75.
    Start("blaze", 10);
    street.WaitUntil([] { return !StageController::SpecialInAction; });
    for (NormalPlayerController* victim : {&nip, &boss}) victim->FullReset();
    Start("no such clip", 25);
    EXPECT_FALSE(IsStageHeld() || StageController::SpecialInAction);
    EXPECT_EQ(nip.f_currentLife, 75);
    EXPECT_EQ(boss.f_currentLife, 75) << "not by the super before";
}

TEST_F(Supers, OnlyASuperThatBeganReleasesTheStage) {
    // Ending a super that never started must leave the timer alone.
    rook.SpecialEnd();
    EXPECT_FALSE(street.Stage().isTimerPaused);
    street.Stage().isTimerPaused = true;  // by a script
    Start("blaze");
    EXPECT_TRUE(street.Stage().isTimerPaused);
    street.WaitUntil([] { return !StageController::SpecialInAction; });
    // The timer was already paused when the super began, so its end leaves that pause in place.
    EXPECT_TRUE(street.Stage().isTimerPaused);
}

TEST_F(Supers, TheStageGoesOnWhenItsFighterHasLeft) {
    Start("blaze");
    street.Step(3);
    // The attacker goes while the clip is still playing. The super must still end and free the
    // stage, but its blow is dropped, so the enemy keeps all 100.
    World::Destroy(rook.Host());
    street.WaitUntil([] { return !StageController::SpecialInAction; });
    EXPECT_FALSE(IsStageHeld());
    EXPECT_EQ(nip.f_currentLife, 100);
}

TEST_F(Supers, LeavingTheStageReleasesTheNext) {
    Start("blaze");
    // Destroying the screen takes the running super with it. The flags are static, so they have to
    // be cleared on the way out or the next stage would start frozen.
    World::Destroy(screen);
    street.Step();
    EXPECT_FALSE(StageController::SpecialInAction || GUIState::IsAllInputBlocked());
}

// Gives the fighters' effect animators one shared sheet of looping single-frame clips. An effect
// doesn't run out by itself, so it can still be read some time after its event.
static void PrepareEffects(std::initializer_list<NormalPlayerController*> fighters) {
    Sheet effects;
    effects.frames.push_back({"effect", 0, 0, 0, 0, 0, 0, 0, {}});
    for (const char* clip :
         {"Shock_Hit", "Burn_Hit", "Akuma_Eye", "Akuma_Effect_1", "Akuma_Effect_2", "Akuma_Effect_3"})
        effects.clips.push_back({clip, 10, SheetClip::Wrap::Loop, 0, {{0, "", 0, 0}}});
    const auto sheet = std::make_shared<SpriteCollection>("effects", std::move(effects));
    for (NormalPlayerController* fighter : fighters)
        fighter->animation_playerAnimation->animator_sprAnimatorElement->collection = sheet;
}
static std::string EffectOn(const NormalPlayerController& fighter) {
    const SheetClip* clip = fighter.animation_playerAnimation->animator_sprAnimatorElement->CurrentClip();
    return clip ? clip->name : "";
}

TEST_F(Supers, ElementsAreSeenOnTheEnemiesMeanwhile) {
    NormalPlayerController& stone = street.AddEnemy({250, 50});
    // This enemy has the same effect clips as the other, so an empty result for it comes from the
    // flag and not from a missing clip.
    stone.hits.info_damage.b_ignoreElementalDamage = true;
    PrepareEffects({&nip, &stone});
    for (auto [event, effect] :
         {std::pair("Enemies_Shock_Idle", "Shock_Hit"), {"Enemy_Burn_Idle", "Burn_Hit"}}) {
        SCOPED_TRACE(event);
        Start(event, 0);
        street.Wait(0.4f);
        EXPECT_EQ(EffectOn(nip), effect);
        EXPECT_EQ(EffectOn(stone), "");
        StageController::IsGamePaused = true;  // whoever leaves the window needn't wait for the end
        // The super reaches its end although the game is paused, while the effects on the fighters
        // do stand still.
        street.WaitUntil([] { return !StageController::SpecialInAction; });
        street.Step();
        EXPECT_TRUE(nip.animation_playerAnimation->animator_sprAnimatorElement->paused);
        StageController::IsGamePaused = false;
    }
}

TEST_F(Supers, TheirFightersEyeGlowsAndBlowsFallOnAllOthersOutOfTheDark) {
    PrepareEffects({&rook, &nip, &boss});
    Start("Akuma_Effect", 0);
    street.Wait(0.4f);
    EXPECT_EQ(EffectOn(rook), "");
    // Any of the three numbered clips may be chosen, so only the beginning of the name is
    // compared. The attacker's own effect is checked before the second super, which puts one on
    // him.
    for (const NormalPlayerController* victim : {&nip, &boss})
        EXPECT_TRUE(EffectOn(*victim).starts_with("Akuma_Effect")) << EffectOn(*victim);
    street.WaitUntil([] { return !StageController::SpecialInAction; });
    Start("Akuma_Eye", 0);
    street.Wait(0.4f);
    EXPECT_EQ(EffectOn(rook), "Akuma_Eye");
}

TEST_F(Supers, ClipsShakeTheStreetAndLetGoOfShots) {
    int shakes = 0;
    StageController::SHAKE_CAM.Add(screen, [&](float) { ++shakes; });
    Start("Shake");
    street.Wait(0.4f);
    EXPECT_EQ(shakes, 1);
    street.WaitUntil([] { return !StageController::SpecialInAction; });

    Content::AddTemplate("Test/Shot", R"({"components": {"EnergyBallFixedDestroy": {}}})");
    World::Create("Camera").Add<Camera>().Host().SetPosition({200, 120});
    // The attack is set by hand rather than through Start because its configuration also needs the
    // template of the shot.
    rook.attackInfo_currentAttack = Super("CreateEnergyBall");
    rook.attackInfo_currentAttack->list_configurations[0]->EnergyBall_bullet = "Test/Shot";
    rook.SpecialStart();
    street.Wait(0.4f);
    ASSERT_EQ(World::FindAll<EnergyBall>().size(), 1u);
    // The shot starts from the camera and the frame's point, 200 + 30 = 230. Counted from the
    // fighter at 100 it would be 130.
    EXPECT_EQ(World::FindFirst<EnergyBall>()->Position().x, 230);
}

TEST_F(Supers, AFlashFreezesEverybodyAndTellsItsEndOnce) {
    for (bool hasClip : {true, false}) {
        SCOPED_TRACE(hasClip ? "with a clip" : "without a clip");
        // The collection isn't put back, so the round without a clip has to come last.
        if (!hasClip) specials.fullScreenSpecialsAnimator->collection = nullptr;
        int ends = 0;
        gui.FLASH_FINISH.Add(screen, [&] {
            ++ends;
            // Listeners are told only after everything is released, so they may start something
            // new at once.
            EXPECT_FALSE(IsStageHeld() || StageController::SpecialInAction || nip.b_stopUpdateProcessor);
        });
        const bool isFull = hasClip;
        gui.MakeFlash(isFull);
        EXPECT_EQ(IsStageHeld() && nip.b_stopUpdateProcessor, hasClip);
        const SceneObject& lamp = *gui.foregroundObjsList[0];
        EXPECT_EQ(lamp.IsActive(), !hasClip) << "it would stand before the light";
        EXPECT_EQ(specials.fullScreenSpecialsAnimator->IsPlaying("FullFlash"), hasClip);
        street.Wait(1);
        EXPECT_EQ(ends, 1);
        EXPECT_TRUE(lamp.IsActive());
        // The handler holds a reference to this round's counter, which is gone in the next round,
        // so it must not stay subscribed.
        gui.FLASH_FINISH.Clear();
    }
}

TEST_F(Supers, InVersusTheyStrikeTheOtherPlayers) {
    NormalPlayerController& tansy = street.AddFighter({150, 50});
    GameState::currentPlayMode = Game_Mode::VERSUS;
    // In versus the other players count as enemies, and unlike HIT_ALL_PLAYERS this blow spares
    // the attacker: 100 - 30 = 70 for one, 100 for the other.
    rook.HIT_ALL_ENEMIES(rook, Super(""), true);
    EXPECT_EQ(tansy.f_currentLife, 70);
    EXPECT_EQ(rook.f_currentLife, 100);
}

// Each fighter exists twice here, as its owner's object and as a copy. The blow lowers the life of
// the owner's object only, and the copy still shows 100 right afterwards.
TEST(SharedSupers, WhoOwnsAFighterTakesItsLife) {
    SharedStreet street;
    FullScreenSpecials& specials = AddScreen();
    auto rook = street.Add({100, 50}), nip = street.Add({200, 50}, true);
    specials.Get<StageGUI>()->FIGHTER_JOINED(*GameSession::Instance->m_players[0], rook.own);
    const auto attack = Super("");
    rook.own.HIT_ALL_ENEMIES(rook.own, attack, false);
    EXPECT_EQ(nip.own.f_currentLife, 70);
    EXPECT_EQ(nip.copy.f_currentLife, 100);
    EXPECT_EQ(attack->GetAttackConfigurations()->f_damage, 30) << "it hurts the next time too";
}
