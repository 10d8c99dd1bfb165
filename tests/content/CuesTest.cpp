// What the clips of the real fighters let one hear and see around them.
#include <gtest/gtest.h>

#include "audio/MasterAudioBank.h"
#include "core/animation/ClipCues.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/sound/SoundSource.h"
#include "items/ItemWeapon.h"
#include "stage/session/GameState.h"
#include "start/Game.h"

class Cues : public testing::Test {
protected:
    Cues() {
        Game::Start();
        rook = World::Spawn("Fighters/rook", {100, 40}).Get<NormalPlayerController>();
        rook->input_playerInput->SetUserInput(buttons);
        Step(2);
    }
    ~Cues() override { World::Clear(true); }

    static void Step(int frames) {
        while (frames--) Loop::Frame(1 / 60.f);
    }
    static const ClipCues::Cue& CueOf(NormalPlayerController& fighter, std::string_view command) {
        return *std::ranges::find(fighter.Get<ClipCues>()->cues, command, &ClipCues::Cue::command);
    }

    NormalPlayerController* rook;
    std::shared_ptr<DummyPlayerInput> buttons = std::make_shared<DummyPlayerInput>();
};

TEST_F(Cues, StepsAreHeardOnlyOfWhoWalks) {
    Step(60);
    EXPECT_EQ(CueOf(*rook, "Step").played, 0u);
    buttons->RightDown(true);
    Step(58);
    EXPECT_EQ(CueOf(*rook, "Step").played, 4u);
}

TEST_F(Cues, AnAreaSpecialShowsItsRingAndWhoFallsRaisesDustOnce) {
    auto& nip = *World::Spawn("Fighters/nip", {50, 52}).Get<NormalPlayerController>();
    const SpriteAnimator &ring = *CueOf(*rook, "Area").effect, &dust = *CueOf(nip, "Fall").effect;
    rook->f_currentSpecial = 1;
    buttons->SpecialPressed(true);
    bool sawRing = false, sawDust = false;
    for (int frame = 0; frame < 240; ++frame) {
        Step(1);
        buttons->ResetAll();
        sawRing |= ring.IsPlaying("area_fire");
        sawDust |= dust.IsPlaying("dust_fall");
    }
    EXPECT_TRUE(sawRing && sawDust);
    EXPECT_EQ(CueOf(nip, "Fall").played, 1u);
    EXPECT_FALSE(ring.Host().IsActive() || dust.Host().IsActive());
}

TEST_F(Cues, WhoDiesCriesOnceAndOnlyAfterTheBlow) {
    auto& nip = *World::Spawn("Fighters/nip", {140, 40}).Get<NormalPlayerController>();
    MasterAudioBank& cries = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    const SoundSource &voice = *nip.sounds.list_sources[0], &pain = *nip.sounds.list_sources[1];
    Step(2);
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
    Step(8);
    EXPECT_FALSE(voice.IsPlaying());
    Step(3);
    EXPECT_TRUE(voice.IsPlaying());
}

TEST_F(Cues, EachSortOfBlowHasSeveralSounds) {
    MasterAudioBank& banks = *World::Spawn("Stage/AudioBanks").Get<MasterAudioBank>();
    for (int character = 1; character <= 11; ++character) banks.LoadBankOf(character);
    int fighters = 0;
    for (const Ref<AudioBank>& each : banks.list_audioBanks) {
        const auto* bank = dynamic_cast<PlayerAudioBank*>(each.Get());
        if (!bank) continue;
        ++fighters;
        for (const auto* blows : {&bank->list_genericHits, &bank->list_hardHits, &bank->list_finishHits,
                                  &bank->list_kickHits, &bank->list_hardKickHits, &bank->list_finishKickHits})
            EXPECT_GE(blows->size(), 3u) << bank->Host().Name();
    }
    EXPECT_EQ(fighters, 20);
}

TEST_F(Cues, ABlowIsHeardOfItsFighterNotOfTheWeaponInHisHand) {
    World::Spawn("Stage/AudioBanks");
    auto& pipe = *World::Spawn("Items/Pipe", {100, 40}).Get<ItemWeapon>();
    pipe.ConfirmHit(/*damage=*/1, /*drop=*/false, {});
    EXPECT_FALSE(pipe.audioSource_source->IsPlaying());
    pipe.ConfirmHit(/*damage=*/1, /*drop=*/true, {});
    EXPECT_TRUE(pipe.audioSource_source->IsPlaying());
}

TEST_F(Cues, TheHandOverWhoCanPickSomethingUpIsGoneWhileASceneRuns) {
    World::Spawn("Items/Apple", {100, 40});
    for (bool isScene : {false, true, false}) {
        GameState::IsInEvent = isScene;
        Step(3);
        EXPECT_EQ(rook->sprAnim_anim->IsPlaying("ItemArea"), !isScene);
    }
}

TEST_F(Cues, ASuperLandsWithItsOwnBlow) {
    World::Spawn("Stage/AudioBanks");
    const auto super = std::make_shared<AttackInfo>();
    super->enum_attackType = ATTACK_TYPE::SPECIAL_SCREEN;
    rook->attackInfo_currentAttack = super;
    rook->SpecialEnd();
    EXPECT_TRUE(rook->sounds.list_sources[0]->IsPlaying());
}

TEST_F(Cues, WhoLandsRaisesDustBehindTheirFeet) {
    const SpriteAnimator& dust = *CueOf(*rook, "Land").effect;
    buttons->RightDown(true);
    Step(30);
    buttons->ResetAll();
    Step(10);
    buttons->JumpPressed(true);
    for (int frame = 0; frame < 120 && !dust.IsPlaying("dust_land"); ++frame) {
        Step(1);
        buttons->ResetAll();
    }
    Step(1);
    ASSERT_TRUE(dust.IsPlaying("dust_land"));
    EXPECT_NEAR(dust.Position().x, rook->Position().x, 1);
    EXPECT_LT(dust.GetSprite()->order, rook->Get<ClipCues>()->body->GetSprite()->order);
}
