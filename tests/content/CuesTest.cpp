// What the clips of the real fighters let one hear and see around them.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "audio/MasterAudioBank.h"
#include "bosses/tatalmiro/Fish.h"
#include "core/animation/ClipCues.h"
#include "core/animation/FrameCommands.h"
#include "core/animation/PlayerAnimation.h"
#include "core/attack/MoveUpgrades.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "core/projectile/EnergyBall.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/sound/SoundSource.h"
#include "items/BottleBrokenGlass.h"
#include "items/ItemContainer.h"
#include "items/ItemWeapon.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "start/Game.h"

// Plays real fighters and items frame by frame and compares what they do with what is heard and
// seen. The fixture spawns one fighter and gives him a dummy input; a test then presses buttons or
// calls a method directly, runs frames, and reads cue counts, the frame in which a clip was last
// heard, or the state of a source or animator. Preferences, GameState and the pause flag are
// global and outlive a test, so the constructor sets those it relies on, and tests that pause the
// game lift the pause again. Spawned objects last until the World is cleared.
class Cues : public testing::Test {
protected:
    Cues() {
        Game::Start();
        PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().SetVolumeSFX(1);
        GameState::IsInEvent = false;  // whatever was played before
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
        rook = World::Spawn("Fighters/rook", {100, 40}).Get<NormalPlayerController>();
        // The fixture keeps its own share of the input, so what a test sets on the buttons later
        // reaches the fighter in the next frame.
        rook->input_playerInput->SetUserInput(buttons);
        Step(2);
    }
    // Runs before the members are destroyed, so the buttons still exist while the fighters go.
    ~Cues() override { World::Clear(true); }

    // Zero runs nothing; a negative count would not stop at zero, so callers must not pass one.
    static void Step(int frames) {
        while (frames--) Loop::Frame(1 / 60.f);
    }
    // The command must be among the fighter's cues, because the result of the search is
    // dereferenced unchecked. The reference leads to the live cue, so a test can take it early and
    // read its count later.
    static const ClipCues::Cue& CueOf(NormalPlayerController& fighter, std::string_view command) {
        return *std::ranges::find(fighter.Get<ClipCues>()->cues, command, &ClipCues::Cue::command);
    }

    // Not owned here, and of no use once the World is cleared.
    NormalPlayerController* rook;
    std::shared_ptr<DummyPlayerInput> buttons = std::make_shared<DummyPlayerInput>();
};

TEST_F(Cues, StepsAreHeardOnlyOfWhoWalks) {
    const ClipCues::Cue& step = CueOf(*rook, "Step");
    const auto isHeard = [&] {
        return std::ranges::any_of(step.sounds, [](auto& clip) { return clip->heardIn > 0; });
    };
    // Frame numbers are not negative, so -1 stands for not heard, whatever was played before.
    for (auto& clip : step.sounds) clip->heardIn = -1;
    Step(60);
    EXPECT_EQ(step.played, 0u);
    EXPECT_FALSE(isHeard());
    buttons->RightDown(true);
    Step(58);
    EXPECT_TRUE(step.played >= 3 && step.played <= 5) << step.played << " steps in a second";
    EXPECT_TRUE(isHeard());
    const SpriteAnimator& body = *rook->animation_playerAnimation->animator_sprAnimatorBase;
    EXPECT_TRUE(body.IsPlaying("walk"));
    // The first tap only walks. The second comes 13 frames after it, 4 held, 8 released and 1 for
    // the press itself, and that is close enough to count as a double tap. The release in between
    // is needed, or the second press would be no new one.
    for (bool isSecond : {false, true}) {  // twice makes a run
        buttons->ResetAll();
        Step(8);
        EXPECT_FALSE(body.IsPlaying("run"));
        buttons->RightPressed(true);
        Step(1);
        buttons->RightPressed(false);
        buttons->RightDown(true);
        Step(4);
        EXPECT_EQ(body.IsPlaying("run"), isSecond);
    }
}

TEST_F(Cues, EachBoughtFinisherHasOneCryAndOneSwing) {
    for (const std::string who : {"rook", "tansy", "dante"}) {  // the last two strike several times unbought
        const auto& fighter = *World::Spawn("Fighters/" + who).Get<NormalPlayerController>();
        const SpriteAnimator& body = *fighter.animation_playerAnimation->animator_sprAnimatorBase;
        for (const char* clip : {"punch_finish_x1", "punch_finish_x4", "kick_finish_x1", "kick_finish_x4"}) {
            // Indexing a missing command makes a zero, so a clip without the cry or the swing
            // fails just like one that has it twice.
            std::map<std::string, int> told;
            // Counts over the whole clip, as one step's event may hold several commands and they
            // may be spread over several steps.
            for (const SheetClip::Step& step : body.FindClip(clip)->steps)
                ForEachCommand(step.event, [&](std::string_view command) { ++told[std::string(command)]; });
            EXPECT_EQ(told["PlayVoice"], 1) << who << " " << clip;
            EXPECT_EQ(told["MissAttack"], 1) << who << " " << clip;
        }
    }
}

TEST_F(Cues, SapoIsHeardHopping) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    auto& sapo = *World::Spawn("Fighters/sapo", {400, 40}).Get<NormalPlayerController>();
    const auto toTheLeft = std::make_shared<DummyPlayerInput>();
    toTheLeft->LeftDown(true);
    sapo.input_playerInput->SetUserInput(toTheLeft);
    const auto& hops = dynamic_cast<PlayerAudioBank&>(*banks.GetAudioBank(BANK_ID::SAPO)).list_jumps;
    // Each clip remembers only the last frame it was heard in, so the values are gathered after
    // every frame. Distinct values then tell hops apart: more than 2 means that he hops
    // repeatedly, fewer than 12 in two seconds that the sound isn't started anew all the time.
    std::set<long> heard;
    for (int frame = 0; frame < 120; ++frame) {
        Step(1);
        for (const auto& clip : hops) heard.insert(clip->heardIn);
    }
    EXPECT_TRUE(heard.size() > 2 && heard.size() < 12) << heard.size();
}

TEST_F(Cues, NobodyWalksOutOfTheStreet) {
    for (bool goesUp : {true, false}) {
        // Both directions are set in each pass, so that the one held before is let go.
        buttons->UpDown(goesUp);
        buttons->DownDown(!goesUp);
        // Three seconds of walking bring him to the edge, where he has to stop: between 85 and 95
        // going up, between 1 and 11 going down.
        Step(180);
        EXPECT_NEAR(rook->v2_groundReference.y, goesUp ? 90 : 6, 5);
    }
}

TEST_F(Cues, AnAreaSpecialShowsItsRingAndWhoFallsRaisesDustOnce) {
    auto& nip = *World::Spawn("Fighters/nip", {50, 52}).Get<NormalPlayerController>();
    const SpriteAnimator &ring = *CueOf(*rook, "Area").effect, &dust = *CueOf(nip, "Fall").effect;
    // A full gauge has to be given by hand, since the special costs some of it.
    rook->f_currentSpecial = 1;
    buttons->SpecialPressed(true);
    // Pressing only sets the input and no frame has run since, so this is the state before the
    // special.
    EXPECT_FALSE(ring.Host().IsActive() || dust.Host().IsActive());
    bool sawRing = false, sawDust = false;
    for (int frame = 0; frame < 240; ++frame) {
        Step(1);
        buttons->ResetAll();
        // Both effects vanish before the watch ends, so having seen them once is remembered; the
        // last check then demands that they are gone.
        sawRing |= ring.Host().IsActive() && ring.IsPlaying("area_fire");
        sawDust |= dust.Host().IsActive() && dust.IsPlaying("dust_fall");
    }
    EXPECT_TRUE(sawRing && sawDust);
    EXPECT_EQ(CueOf(nip, "Fall").played, 1u);
    EXPECT_FALSE(ring.Host().IsActive() || dust.Host().IsActive());
}

TEST_F(Cues, WhoDiesCriesOnceAndOnlyAfterTheBlow) {
    // The Ref turns false once the fighter is destroyed, which the end of the test asks. The plain
    // reference beside it may only be used before that.
    const Ref<NormalPlayerController> victim =
        World::Spawn("Fighters/nip", {140, 40}).Get<NormalPlayerController>();
    NormalPlayerController& nip = *victim;
    MasterAudioBank& cries = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    const SoundSource &voice = *nip.sounds.list_sources[0], &pain = *nip.sounds.list_sources[1];
    Step(2);
    // Life is set just before the blow, so the same punch is survived with 100 and kills with 1.
    const auto strike = [&](float life) {
        nip.f_currentLife = life;
        nip.ReceiveHit(nullptr, nullptr, rook, rook->attacks.info_attacks.attackInfo_commonPunch, {100, 40},
                       /*forceHitSuccess=*/true, /*blockRPC=*/false);
    };
    strike(100);
    EXPECT_FALSE(cries.ValidPlaySound());
    EXPECT_TRUE(pain.IsPlaying()) << "from where he stands";
    Step(30);
    strike(1);
    EXPECT_TRUE(nip.IsIn(PLAYER_STATE::DEAD_TIME) && cries.ValidPlaySound());
    // Counted from the deadly blow: silent after 6 frames, crying after 14, the body still there
    // after 41 and gone after 161. A change in the length of the death has to stay within these
    // marks.
    Step(6);
    EXPECT_FALSE(voice.IsPlaying());
    Step(8);
    EXPECT_TRUE(voice.IsPlaying());
    Step(27);
    EXPECT_TRUE(victim);
    Step(120);
    EXPECT_FALSE(victim) << "soon gone";
}

TEST_F(Cues, EachSortOfBlowHasSeveralSounds) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    // Has to come before the list is walked, so that these characters' banks are in it.
    for (int character = 1; character <= 11; ++character) banks.LoadBankOf(character);
    int fighters = 0;
    for (const Ref<AudioBank>& each : banks.list_audioBanks) {
        // The list also holds banks that are no fighter's; for those the cast gives null and they
        // are skipped.
        const auto* bank = dynamic_cast<PlayerAudioBank*>(each.Get());
        if (!bank) continue;
        ++fighters;
        for (const auto* blows : {&bank->list_genericHits, &bank->list_hardHits, &bank->list_finishHits,
                                  &bank->list_kickHits, &bank->list_hardKickHits, &bank->list_finishKickHits})
            EXPECT_GE(blows->size(), 3u) << bank->Host().Name();
    }
    // Without this the loop would pass even if it had found no bank at all.
    EXPECT_GE(fighters, 20);
}

// Each in a street where nobody else is, so that nobody borrows a voice.
TEST_F(Cues, EverybodyHasTheVoiceThatHisTemplateNames) {
    using enum PLAYERS_SFX;
    // Banks and fighter are made anew for each character and both destroyed before the next, so a
    // voice found here comes from his own loading.
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get()) {
        SceneObject& banks = World::Spawn("Stage/AudioBanks");
        auto& fighter = *World::Spawn(character->resourcePath).Get<NormalPlayerController>();
        for (PLAYERS_SFX sound : {JUMP, LAND, RECEIVE_DAMAGE, DEATH})
            EXPECT_TRUE(fighter.sounds.GetAudioClip(sound)) << character->resourcePath << " " << int(sound);
        World::Destroy(fighter.Host());
        World::Destroy(banks);
        Step(1);
    }
}

TEST_F(Cues, WhatHappensToAFighterIsHeardAsWhatItIs) {
    World::Spawn("Stage/AudioBanks");
    auto& tansy = *World::Spawn("Fighters/tansy", {200, 40}).Get<NormalPlayerController>();
    auto& nip = *World::Spawn("Fighters/nip", {400, 40}).Get<NormalPlayerController>();
    // The first fighter listens to the same buttons and acts along. That does no harm, because
    // only clips from this fighter's bank are asked below.
    tansy.input_playerInput->SetUserInput(buttons);
    nip.input_playerInput->SetUserInput(std::make_shared<DummyPlayerInput>());
    Step(2);
    const auto& bank = dynamic_cast<PlayerAudioBank&>(*tansy.sounds.GetAudioBank());
    // Runs one frame with the button down, releases it, runs the rest, and names each list of
    // which a clip was heard since the start. The names come in the order of the table, not of
    // time, and silence gives an empty string. The starting frame itself counts, so a sound made
    // by a direct call just before is included, even with a single frame.
    const auto heard = [&](int frames) {
        const long from = Clock::FrameCount();
        Step(1);
        buttons->ResetAll();
        Step(frames - 1);
        std::string all;
        for (const auto& [name, clips] : {std::pair{"jump ", &bank.list_jumps},
                                          {"land ", &bank.list_lands},
                                          {"pain ", &bank.list_receiveDamage},
                                          {"death ", &bank.list_death},
                                          {"points ", &bank.list_points},
                                          {"food ", &bank.list_food},
                                          {"miss ", &bank.list_genericMiss},
                                          {"hit ", &bank.list_genericHits},
                                          {"kick ", &bank.list_kickHits}})
            if (std::ranges::any_of(*clips, [&](auto& clip) { return clip && clip->heardIn >= from; }))
                all += name;
        return all;
    };
    buttons->JumpPressed(true);
    EXPECT_EQ(heard(20), "jump ");
    EXPECT_EQ(heard(60), "land ");
    buttons->PunchPressed(true);
    EXPECT_EQ(heard(60), "miss ");
    buttons->SpecialPressed(true);
    // The helper doesn't know the special voices, so its answer is dropped here and the cries are
    // compared with this frame.
    const long now = Clock::FrameCount();
    heard(15);
    EXPECT_TRUE(std::ranges::any_of(bank.list_specialVoices, [&](auto& cry) { return cry->heardIn > now; }));
    Step(60);
    // The ground reference moves along with the transform, so that both agree on where he stands:
    // 35 to the right of the one who kicks.
    nip.SetTransformPosition(nip.v2_groundReference = {235, 40});
    nip.sounds.list_sources.clear();  // his pain has the same thuds
    buttons->KickPressed(true);
    EXPECT_EQ(heard(50), "kick ");
    ITEM_TYPE got = ITEM_TYPE::NONE;
    tansy.GET_ITEM.Add(tansy, [&](NormalPlayerController&, ITEM_TYPE type) { got = type; });
    for (auto [item, type, sound] : {std::tuple{"Apple", ITEM_TYPE::FOOD, "food "},
                                     {"Soda", ITEM_TYPE::FOOD, "food "},
                                     {"Coin", ITEM_TYPE::GAME, "points "},
                                     {"NeonTicket", ITEM_TYPE::TRON, "points "},
                                     {"PaperTicket", ITEM_TYPE::PAPER, "points "}}) {
        // Emptied in each pass, so that a gauge above zero can only come from the item just
        // caught.
        tansy.f_currentSpecial = 0;
        tansy.items.b_authorizeCatchItem = false;
        tansy.items.CatchItem(World::Spawn(std::string("Items/") + item, {200, 40}).Get<Item>(),
                              /*blockRpc=*/false);
        EXPECT_EQ(heard(1), sound) << item;
        EXPECT_EQ(got, type) << item;
        // The item is a character pointer; making one side a string compares the text and not the
        // addresses.
        EXPECT_EQ(tansy.f_currentSpecial > 0, item == std::string("Soda")) << item;
    }
    tansy.ReceiveHit(nullptr, nullptr, &nip, nip.attacks.info_attacks.attackInfo_commonPunch, {235, 40},
                     /*forceHitSuccess=*/false, /*blockRPC=*/false);
    EXPECT_EQ(heard(60), "pain ");
    tansy.KillPlayer();
    EXPECT_EQ(heard(20), "death ");
    EXPECT_EQ(heard(60), "") << "who falls lands on no feet";
}

TEST_F(Cues, ABlowIsHeardOfItsFighterNotOfTheWeaponInHisHand) {
    World::Spawn("Stage/AudioBanks");
    auto& pipe = *World::Spawn("Items/Pipe", {100, 40}).Get<ItemWeapon>();
    // The same blow twice, differing only in drop: the weapon's own source stays silent for the
    // first and plays for the second.
    pipe.ConfirmHit(/*damage=*/1, /*drop=*/false, {});
    EXPECT_FALSE(pipe.audioSource_source->IsPlaying());
    pipe.ConfirmHit(/*damage=*/1, /*drop=*/true, {});
    EXPECT_TRUE(pipe.audioSource_source->IsPlaying());
}

TEST_F(Cues, EachWeaponSoundsAsWhatItIs) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    const auto& items = dynamic_cast<ItemAudioBank&>(*banks.GetAudioBank(BANK_ID::ITEM));
    // The clip lists are held by reference, so the table shows the bank's live lists and must not
    // outlive the bank.
    const struct {
        const char* weapon;
        const AudioBank::Clips &hit, &brokenHit, &drop;
    } cases[] = {{"Knife", items.list_hitKnife, items.list_brokenKnife, items.list_dropKnife},
                 {"Bat", items.list_hitBat, items.list_brokenBat, items.list_dropBat},
                 {"Pipe", items.list_hitPipe, items.list_brokenPipe, items.list_dropPipe},
                 {"Bottle", items.list_hitBottle, items.list_brokenBottle, items.list_dropBottle}};
    const auto isOneOf = [](const AudioBank::Clip& clip, const AudioBank::Clips& clips) {
        return std::ranges::count(clips, clip) > 0;
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.weapon);
        auto& weapon = *World::Spawn(std::string("Items/") + each.weapon, {200, 40}).Get<ItemWeapon>();
        EXPECT_TRUE(isOneOf(weapon.GetHitClip(), each.hit));
        weapon.ConfirmHit(/*damage=*/1, /*drop=*/false, {});
        // Two calls in a row give different answers: after the blow that wears the weapon the clip
        // of breaking is given once, then the ordinary one again. An extra call in between would
        // use it up.
        EXPECT_TRUE(isOneOf(weapon.GetHitClip(), each.brokenHit)) << "worn by its first blow";
        EXPECT_TRUE(isOneOf(weapon.GetHitClip(), each.hit));
        weapon.ConfirmHit(/*damage=*/2, /*drop=*/false, {});
        weapon.DecrementDrop();
        EXPECT_FALSE(weapon.WeaponIsBroken()) << "so soon";
        weapon.ThrowWeapon({200, 60}, {200, 40}, /*orientationIsRight=*/true, /*blockRpc=*/false);
        // No frame has run since the throw, so the sound must carry the present frame number.
        EXPECT_TRUE(std::ranges::any_of(items.list_thrown,
                                        [](auto& clip) { return clip->heardIn == Clock::FrameCount(); }));
        weapon.DropItem({200, 60}, {200, 40}, /*orientationIsRight=*/true, /*blockRPC=*/false);
        // Stops in the very frame of landing, which the next check needs as it compares with the
        // present frame. The limit of 120 keeps a weapon that never lands from hanging the test.
        for (int frame = 0; frame < 120 && weapon.b_inAir; ++frame) Step(1);
        EXPECT_TRUE(
            std::ranges::any_of(each.drop, [](auto& clip) { return clip->heardIn == Clock::FrameCount(); }));
    }
}

TEST_F(Cues, AWeaponShowsHowWornItIs) {
    for (const std::string name : {"knife", "bat", "pipe", "bottle"})
        for (bool hasHit : {false, true}) {
            // A knife gives knife and then knife_worn; only the bottle has a name of another
            // pattern, broken_bottle. The state is appended, as in knife_worn_floor.
            const std::string look = !hasHit ? name : name == "bottle" ? "broken_bottle" : name + "_worn";
            SCOPED_TRACE(look);
            auto& weapon =
                *World::Spawn("Items/" + std::string(1, char(std::toupper(name[0]))) + name.substr(1))
                     .Get<ItemWeapon>();
            // One frame has to run first, so that the animator takes up the clip for the new
            // state.
            const auto shows = [&](const char* clip) {
                Step(1);
                return weapon.sprAnim_animator->IsPlaying(look + clip);
            };
            if (hasHit) weapon.ConfirmHit(/*damage=*/1, /*drop=*/false, {});
            EXPECT_TRUE(shows("_floor"));
            weapon.DropItem({200, 60}, {200, 40}, /*orientationIsRight=*/true, /*blockRPC=*/false);
            EXPECT_TRUE(shows("_fly"));
            while (!weapon.WeaponIsBroken()) weapon.DecrementDrop();
            // The weapon was broken while still in the air, so the spent look is asked only after
            // it has landed.
            for (int frame = 0; frame < 120 && weapon.b_inAir; ++frame) Step(1);
            EXPECT_TRUE(shows("_spent"));
            // Taken before the wait, because the plain reference can't tell whether the weapon
            // still exists.
            const Ref<ItemWeapon> spent = &weapon;
            Step(150);
            EXPECT_FALSE(spent);
        }
}

TEST_F(Cues, EachCrateBreaksIntoItsOwnPieces) {
    for (const char* kind : {"Crate", "Barrel", "TrashCan", "VendingMachine"}) {
        const auto& crate = *World::Spawn(std::string("Items/") + kind).Get<ItemContainer>();
        const std::string whole = crate.list_brokenStates[0];
        // Cuts at the last underscore, so a first state of trash_can_0 would give trash_can. The
        // other states and the breaking clip must then share that stem, which catches a name
        // copied from another container.
        const std::string its = whole.substr(0, whole.rfind('_'));
        EXPECT_EQ(crate.list_brokenStates, (std::vector{its + "_0", its + "_1", its + "_2"}));
        EXPECT_EQ(crate.str_brokenAnimation, its + "_break");
    }
}

TEST_F(Cues, WhoHasSilencedTheEffectsHearsNoThingFly) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    const auto& sounds = dynamic_cast<ItemAudioBank&>(*banks.GetAudioBank(BANK_ID::ITEM)).list_thrown;
    // The loud pass comes first and proves that the throw can be heard at all; otherwise the
    // silent one would show nothing.
    for (float volume : {1.f, 0.f}) {
        PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences().SetVolumeSFX(volume);
        // Also moves the frame number on, so the sound of the pass before can't be taken for this
        // one's.
        Step(1);
        World::Spawn("Items/Knife")
            .Get<ItemWeapon>()
            ->ThrowWeapon({200, 60}, {200, 40}, true, /*blockRpc=*/false);
        const bool isHeard = std::ranges::any_of(
            sounds, [](const auto& clip) { return clip->heardIn == Clock::FrameCount(); });
        EXPECT_EQ(isHeard, volume > 0);
    }
}

TEST_F(Cues, AThingGlintsButNotInAPause) {
    const SpriteAnimator& coin = *World::Spawn("Items/Coin", {200, 40}).Get<Item>()->sprAnim_animator;
    for (bool isPaused : {false, true}) {
        StageController::IsGamePaused = isPaused;
        Step(2);
        // Gathers the different steps shown in two seconds: a single one means that the coin stood
        // still, which is right in a pause and wrong outside it.
        std::set<int> seen;
        for (int frame = 0; frame < 120; ++frame) {
            seen.insert(coin.CurrentStep());
            Step(1);
        }
        EXPECT_EQ(seen.size() == 1, isPaused);
    }
    // The flag is global and would leave the following tests paused.
    StageController::IsGamePaused = false;
}

TEST_F(Cues, WhoStandsBehindAThingIsHiddenByItAndElseHidesIt) {
    const Sprite& body = *rook->GetStrikingSprite();
    for (const char* thing : {"Apple", "Knife", "NeonTicket", "Crate"})
        for (float depth : {-10.f, 10.f}) {
            // The fighter stands at 40, so the thing lies at 30 or 50. The smaller value is nearer
            // to the viewer, and there its order must be the higher one.
            SceneObject& its = World::Spawn(std::string("Items/") + thing, {100, 40 + depth});
            Step(2);
            EXPECT_EQ(its.Find("Body")->Get<Sprite>()->order > body.order, depth < 0) << thing;
            World::Destroy(its);
        }
}

TEST_F(Cues, ACrateHidesSomethingUntilItBreaksWithACrash) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    const auto& items = dynamic_cast<ItemAudioBank&>(*banks.GetAudioBank(BANK_ID::ITEM));
    Item& apple = *World::Spawn("Items/Apple", {140, 40}).Get<Item>();
    // A Ref, as the crate is destroyed during the test and is asked for afterwards.
    const Ref<ItemContainer> crate = World::Spawn("Items/Crate", {140, 40}).Get<ItemContainer>();
    crate->item_dropItem = &apple;
    const long now = Clock::FrameCount();
    Step(2);
    const auto isHeard = [&] {
        return std::ranges::any_of(items.list_woodenBox, [&](auto& clip) { return clip->heardIn > now; });
    };
    // The checks at the top run before each punch, so they cover the untouched crate and the first
    // two blows. Only after the third may the apple be in the scene and the crash be heard.
    for (int blow = 1; blow <= 3; ++blow) {
        EXPECT_FALSE(apple.b_itemInScene || isHeard()) << blow;
        EXPECT_EQ(apple.shadow_shadow->spr_shadow->color.a, 0) << "nor is its shadow seen";
        EXPECT_FALSE(crate->list_hitSparks[0]->Host().IsActive()) << "the last one has gone out";
        buttons->PunchPressed(true);
        bool sparks = false;
        for (int frame = 0; frame < 60; ++frame) {
            Step(1);
            buttons->ResetAll();
            // The crate is asked first, since the third blow may have removed it and its sparks
            // with it.
            if (!crate || !crate->list_hitSparks[0]->Host().IsActive()) continue;
            sparks = true;
            EXPECT_GT(crate->list_hitSparks[0]->GetSprite()->order, crate->GetSprite()->order);
        }
        EXPECT_TRUE(sparks) << blow;
    }
    EXPECT_TRUE(apple.b_itemInScene && isHeard());
    EXPECT_EQ(apple.shadow_shadow->spr_shadow->color.a, 1);
    bool liesBehind = false;
    for (int frame = 0; frame < 60; ++frame) {
        // The wreck lasts only for a while, so its order is compared in each frame while it
        // exists; at the end it must be gone.
        liesBehind |= crate && crate->GetSprite()->order < apple.sprAnim_animator->GetSprite()->order;
        Step(1);
    }
    EXPECT_TRUE(liesBehind) << "what is left of it";
    EXPECT_FALSE(crate);
}

TEST_F(Cues, ABottlesShardsFlyFromWhereItHitAndAreGone) {
    auto& bottle = *World::Spawn("Items/Bottle", {200, 40}).Get<ItemWeapon>();
    const Ref<BottleBrokenGlass> shards = bottle.brokenGlass_glass;
    EXPECT_FALSE(shards->Host().IsActive());
    // The bottle needs a holder, because the shards are expected to take the order of the
    // fighter's sprite.
    rook->items.CatchItem(&bottle, /*blockRpc=*/false);
    bottle.ConfirmHit(/*damage=*/1, /*drop=*/false, {140, 95});
    EXPECT_TRUE(shards->Host().IsActive());
    // Compared in two dimensions, so the depth coordinate plays no part.
    EXPECT_EQ(Vector2(shards->Position()), Vector2(140, 95));
    EXPECT_EQ(shards->Get<Sprite>()->order, rook->GetStrikingSprite()->order) << "beside who has struck";
    Step(10);
    // Copied before the pause begins, so that the later comparison covers all 21 paused frames;
    // the clip's step is read one frame into the pause.
    const Vector3 place = shards->Position();
    EXPECT_GT(place.y, 95);
    StageController::IsGamePaused = true;
    Step(1);
    const int step = shards->Get<SpriteAnimator>()->CurrentStep();
    Step(20);
    EXPECT_EQ(shards->Position(), place);
    EXPECT_EQ(shards->Get<SpriteAnimator>()->CurrentStep(), step);
    StageController::IsGamePaused = false;
    for (int frame = 0; frame < 120 && shards; ++frame) {
        // The fighter's ground is at 40, so 35 leaves a little room for where the shards come
        // down.
        EXPECT_GT(shards->Position().y, 35) << "no deeper than the street";
        Step(1);
    }
    EXPECT_FALSE(shards);
}

TEST_F(Cues, AFishFlopsAndBlinksBeforeItIsGone) {
    const Ref<Fish> fish = World::Spawn("Bosses/Fish").Get<Fish>();
    // Thrown by a direct call, so no boss is needed; the count of frames starts only when the fish
    // has landed.
    fish->ThrownFish(rook, {140, 60}, {50, 0});
    for (int frame = 0; frame < 120 && fish->b_inAir; ++frame) Step(1);
    int frames = 0, hidden = 0;
    // The limit of 300 ends the loop for a fish that stays, and the check of fewer than 240 frames
    // then fails.
    for (; fish && frames < 300; ++frames) {
        if (frames == 60) {
            EXPECT_EQ(hidden, 0) << "not yet";
        }
        // A blink is a frame with an alpha of zero. If the fish lasts 120 frames, between 6 and 29
        // of them must be hidden, and none of the first 60.
        hidden += fish->sprAnim_animator->GetSprite()->color.a == 0;
        Step(1);
    }
    EXPECT_TRUE(frames > 75 && frames < 240) << "gone after " << frames << " frames";
    EXPECT_TRUE(hidden > 5 && hidden < frames / 4) << hidden;
}

TEST_F(Cues, AHoldAWeaponAndAFistThatSinksInAreHeard) {
    auto& nip = *World::Spawn("Fighters/nip", {140, 40}).Get<NormalPlayerController>();
    nip.input_playerInput->SetUserInput(std::make_shared<DummyPlayerInput>());
    Step(2);
    // Nobody plays an attack here: the guard is built by hand and marked as in action, so that the
    // punch meets a defence of 9 at any moment of its swing.
    AttackConfigurations guard;
    guard.i_defense = 9;
    nip.attackInfo_currentAttack = AttackInfo::Of(guard);
    nip.b_attackInAction = true;
    buttons->PunchPressed(true);
    for (int frame = 0; frame < 30; ++frame) {
        Step(1);
        buttons->ResetAll();
    }
    EXPECT_EQ(CueOf(nip, "Withstand").played, 1u);
    EXPECT_EQ(nip.f_currentLife, nip.f_maxLife);
    // Takes the made-up guard away again, so that the hold isn't met by it.
    nip.FullReset();
    rook->GrabPlayer(&nip, /*blockRpc=*/false);
    // Asked without running a frame, so the cue has to be played by the call itself.
    EXPECT_EQ(CueOf(*rook, "Grab").played, 1u);
    rook->items.CatchItem(World::Spawn("Items/Knife", {100, 40}).Get<ItemWeapon>(), /*blockRpc=*/false);
    EXPECT_EQ(CueOf(*rook, "Arm").played, 1u);
}

TEST_F(Cues, ABlowLandsWhereTheFistIsSeen) {
    for (bool looksRight : {true, false}) {
        rook->b_right = looksRight;
        buttons->PunchPressed(true);
        float furthest = 0;
        for (int frame = 0; frame < 60; ++frame) {
            Step(1);
            buttons->ResetAll();
            // The place exists only while the blow is out, so the last one seen is kept. It is
            // measured from the fighter: he stands at 100, yet a blow to the left must give less
            // than -20.
            if (rook->placeOfBlow) furthest = rook->placeOfBlow->x;
        }
        EXPECT_GT(looksRight ? furthest : -furthest, 20);
        EXPECT_FALSE(rook->placeOfBlow) << "the fist is back";
    }
}

TEST_F(Cues, ABoughtMoveShowsItsElementAtTheFistAndABetterOneMoreOfIt) {
    const auto* moves = rook->Get<MoveUpgrades>();
    float before = 0;
    // The size starts from zero, so the first level only has to show something and the third has
    // to show more than the first.
    for (int level : {1, 3}) {
        rook->attacks.BlitzPunchLevelUp(level);
        ActionStruct blitz;
        blitz.i_action = int(PLAYER_ACTIONS::BLITZ_PUNCH);
        blitz.b_side = true;
        // The action is given directly, which spares the test the buttons that would call for it.
        rook->attacks.MakeAction(blitz, /*addItemInGeneratedActionList=*/false,
                                 /*callingByActionProcessors=*/false);
        float size = 0;
        for (int frame = 0; frame < 60; ++frame) {
            Step(1);
            if (!moves->flare->Host().IsActive()) continue;
            // Read only while the effect is active; the last value seen is compared after it has
            // gone out.
            size = moves->flare->GetSprite()->scale.x;
            EXPECT_TRUE(moves->flare->IsPlaying("shot_fire_hit"));
            EXPECT_GT(moves->flare->Position().x, rook->Position().x + 10);
            EXPECT_GT(moves->flare->GetSprite()->order, rook->GetStrikingSprite()->order);
        }
        EXPECT_GT(size, before);
        EXPECT_FALSE(moves->flare->Host().IsActive());
        before = size;
    }
}

TEST_F(Cues, TheHandOverWhoCanPickSomethingUpIsGoneWhileASceneRuns) {
    World::Spawn("Items/Apple", {100, 40});
    // The third pass shows that the sign comes back after the scene and isn't merely switched off.
    for (bool isScene : {false, true, false}) {
        GameState::IsInEvent = isScene;
        Step(3);
        EXPECT_EQ(rook->sprAnim_anim->IsPlaying("ItemArea"), !isScene);
    }
}

TEST_F(Cues, WhoCannotBeHurtShowsHisSeatAboveHisHeadAndEverybodyAtHisFeet) {
    auto& tansy = *World::Spawn("Fighters/tansy", {200, 40}).Get<NormalPlayerController>();
    // Seats count from zero, so index 1 is shown as P2.
    tansy.i_myPlayerIndex = 1;
    const auto ringOf = [](const NormalPlayerController& fighter) {
        return fighter.animation_playerAnimation->shadow_Shadow->spr_shadow->CurrentFrame()->name;
    };
    // Either reason alone brings up the sign, and a pass with neither follows each, so that it
    // must also vanish again. The ring at the feet has to stay the same in all four.
    for (auto [isSpared, stageBegins] :
         {std::pair{true, false}, {false, false}, {false, true}, {false, false}}) {
        // Set anew in each pass; a value of 1 outlasts the two frames that run before the checks.
        for (NormalPlayerController* each : {rook, &tansy})
            each->hits.f_currentInvincibilityTime = isSpared ? 1 : 0;
        GameState::showHeadPlayerIcon = stageBegins;
        Step(2);
        EXPECT_TRUE(rook->sprAnim_anim->IsPlaying(isSpared || stageBegins ? "P1" : "Void"));
        EXPECT_TRUE(tansy.sprAnim_anim->IsPlaying(isSpared || stageBegins ? "P2" : "Void"));
        EXPECT_EQ(ringOf(*rook) + " " + ringOf(tansy), "shadow_p1 shadow_p2");
        EXPECT_GT(rook->sprAnim_anim->Position().y, 100) << "over the head";
        EXPECT_FALSE(rook->go_waiting->IsActive()) << "for nobody";
        EXPECT_LT(tansy.animation_playerAnimation->shadow_Shadow->spr_shadow->order,
                  rook->GetStrikingSprite()->order)
            << "whoever stands behind";
    }
}

TEST_F(Cues, ASuperBeginsWithItsCryAndLandsWithItsOwnBlow) {
    World::Spawn("Stage/AudioBanks");
    const auto& specials = *World::Spawn("Stage/Specials").Get<SpecialContent>();
    Step(1);
    SoundSource &blow = *rook->sounds.list_sources[0], &cry = *rook->sounds.list_sources[1];
    // Filled to 2, so that the cost of the super can be read as the difference.
    rook->f_currentSpecial = 2;
    rook->specials.ForceSpecial(/*level1=*/true, 2);
    EXPECT_FALSE(cry.IsPlaying());
    // Waits for the state and not for a number of frames, so the length of the super may change up
    // to 120 frames.
    for (int frame = 0; frame < 120 && !rook->IsIn(PLAYER_STATE::SPECIAL_END); ++frame) Step(1);
    EXPECT_TRUE(cry.IsPlaying());
    EXPECT_EQ(2 - rook->f_currentSpecial,
              specials.GetSpecialLevel1FromID(2)->GetAttackConfigurations()->f_special);
    // Stopped first, so that playing afterwards can only mean that the call has started it. The
    // same is done before the tutorial's way of ending.
    blow.Stop();
    rook->SpecialEnd();
    EXPECT_TRUE(blow.IsPlaying());
    blow.Stop();
    rook->specials.FinishFakeSpecial();
    EXPECT_TRUE(blow.IsPlaying()) << "in the tutorial as well";
}

TEST_F(Cues, AShotsShadowFliesAlongOnTheGround) {
    EnergyBall& shot = *rook->GetEnergyBall(0);
    // The ball starts at a height of 90 while its fighter stands on 40, so a shadow that merely
    // copied its position would fail.
    rook->LaunchEnergyBall(shot, {130, 90}, /*sendToBack=*/false, /*recycle=*/true);
    Step(20);
    const Vector2 shadow = shot.shadow_shadow->Position();
    EXPECT_GT(shot.Position().x, 140);
    EXPECT_NEAR(shadow.x, shot.Position().x, 2);
    EXPECT_NEAR(shadow.y, rook->v2_groundReference.y, 6);
}

TEST_F(Cues, WhoLandsRaisesDustBehindTheirFeet) {
    const SpriteAnimator& dust = *CueOf(*rook, "Land").effect;
    // Walks a while and comes to rest before the jump, so that the dust must appear where he is
    // now and not where he was spawned.
    buttons->RightDown(true);
    Step(30);
    buttons->ResetAll();
    Step(10);
    buttons->JumpPressed(true);
    // Ends with the frame in which the dust starts, while the clip can still be seen, or after 120
    // frames without any.
    for (int frame = 0; frame < 120 && !dust.IsPlaying("dust_land"); ++frame) {
        Step(1);
        buttons->ResetAll();
    }
    Step(1);
    ASSERT_TRUE(dust.IsPlaying("dust_land"));
    EXPECT_NEAR(dust.Position().x, rook->Position().x, 1);
    EXPECT_LT(dust.GetSprite()->order, rook->Get<ClipCues>()->body->GetSprite()->order);
    // A copy, because the fighter is then moved by 50 and the dust must not follow.
    const float x = dust.Position().x;
    rook->SetTransformPosition({x + 50, 40});
    Step(1);
    EXPECT_EQ(dust.Position().x, x) << "it stays where it was raised";
    // 60 paused frames must not end the dust, while the same number after the pause must; so its
    // time stands still with the game.
    StageController::IsGamePaused = true;
    Step(60);
    EXPECT_TRUE(dust.Host().IsActive()) << "in a pause as well";
    StageController::IsGamePaused = false;
    Step(60);
    EXPECT_FALSE(dust.Host().IsActive());
}
