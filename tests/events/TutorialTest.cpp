#include "events/tutorial/TutorialController.h"
#include "gui/SpecialActor.h"
#include "gui/widgets/ButtonHints.h"
#include "localization/TextNames.h"
#include "stage/StageController.h"
#include "tests/frontend/BetweenStages.h"
#include "tests/support/The.h"

class TutorialTest : public BetweenStages {
protected:
    static TutorialController& Tutorial() { return *World::FindFirst<TutorialController>(); }

    static std::string ShownCommand() {
        for (const auto& command : The("Screen/Commands").Children())
            if (command->IsActive()) return command->Name();
        return "";
    }
};

TEST_F(TutorialTest, EveryMoveThatIsExplainedLandsOnThePartner) {
    using enum ATTACK_TYPE;
    TutorialController::NextScene = "CharacterSelect";
    Load("Tutorial");
    EXPECT_TRUE(Tutorial().controller_player->sounds.GetAudioClip(PLAYERS_SFX::JUMP)) << "she is silent";
    std::map<std::string, std::vector<ATTACK_TYPE>> landed;
    const NormalPlayerController& partner = *Tutorial().controller_enemy;
    float life = partner.f_currentLife, halfHurts = 0, fullHurts = 0;
    const Ref<SceneObject> gang[] = {World::Find("Nip"), World::Find("Moxie")};
    const SceneObject& gauge = The("Screen/Commands/Fill/Gauge/First");
    auto stands = [](const Ref<SceneObject>& one) {
        return one && !one->Get<NormalPlayerController>()->IsIn(PLAYER_STATE::DEAD_TIME);
    };
    int taken = 0, turned = 0;
    bool musicIsBack = false, isSuperHeard = false, isHeardAlone = false;
    float darkness = 1;
    std::map<std::string, std::string> lightning;
    const Object listener;
    Tutorial().controller_player->GET_ITEM.Add(listener, [&](auto&, ITEM_TYPE) { ++taken; });
    for (int frame = 0; frame < 180 * 60 && Scenes::Current() == "Tutorial"; ++frame) {
        const auto& attack = Tutorial().controller_player->attackInfo_currentAttack;
        if (partner.f_currentLife < life) {
            landed[ShownCommand()].push_back(attack ? attack->enum_attackType : NONE);
            if (ShownCommand() == "Half, spent") halfHurts = life - partner.f_currentLife;
            if (ShownCommand() == "Full, spent") fullHurts = life - partner.f_currentLife;
            if (ShownCommand().ends_with(", spent")) {
                EXPECT_GE(SoundClip::Load("super_blow")->heardIn, Clock::FrameCount() - 1)
                    << "it lands silently";
            }
        }
        life = partner.f_currentLife;
        ASSERT_LT(partner.Position().x, 420) << ShownCommand();
        if (ShownCommand() == "Fill" && std::ranges::any_of(gang, stands)) {
            EXPECT_EQ(gauge.LocalScale().x, 0) << "before the gang is beaten";
        }
        if (ShownCommand() == "Full, spent") {
            musicIsBack |= Tutorial().source_bgm->bgm->IsPlaying();
            EXPECT_TRUE(StageController::SpecialInAction || !World::FindFirst<SpecialActor>())
                << "it stays on the screen";
        }
        if (ShownCommand() == "Punch") darkness = Tutorial().spr_fadeObj->color.a;
        if (Tutorial().controller_player->IsIn(PLAYER_STATE::IDLE))
            turned += !Tutorial().controller_player->b_right;
        if (StageController::SpecialInAction) {
            isSuperHeard |= Tutorial().source_sfx->IsPlaying();
            isHeardAlone = !Tutorial().source_bgm->bgm->IsPlaying();  // once that has faded
            lightning[ShownCommand()] = Tutorial().sprAnim_special->CurrentClip()->name;
        }
        Step();
    }
    EXPECT_EQ(Scenes::Current(), "CharacterSelect");
    EXPECT_EQ(darkness, 0);
    EXPECT_EQ(turned, 0) << "she never turns her back to him";
    EXPECT_TRUE(musicIsBack && isSuperHeard && isHeardAlone);
    EXPECT_TRUE(std::ranges::none_of(gang, stands));
    EXPECT_EQ(taken, 1);
    const std::pair<const char*, ATTACK_TYPE> lastBlows[] = {{"Punch", GRAB_HIT},
                                                             {"Kick", KICK},
                                                             {"Combo", KICK},
                                                             {"Blitz punch", BLITZ_PUNCH},
                                                             {"Blitz kick", BLITZ_KICK},
                                                             {"Blitz combo", BLITZ_PUNCH},
                                                             {"Jump punch", AIR_PUNCH},
                                                             {"Jump kick", AIR_KICK},
                                                             {"Throw", THROW},
                                                             {"Area", SPECIAL_AREA}};
    for (auto [command, type] : lastBlows)
        EXPECT_TRUE(!landed[command].empty() && landed[command].back() == type) << command;
    EXPECT_GE(landed["Combo"].size(), 4u);
    EXPECT_EQ(landed["Half, spent"].size(), 1u);
    EXPECT_EQ(landed["Full, spent"].size(), 1u);
    EXPECT_GT(fullHurts, halfHurts);
    EXPECT_NE(lightning["Full, spent"], lightning["Half, spent"]);
}

TEST_F(TutorialTest, EachLineStandsLongEnoughToBeRead) {
    for (Kind platform : {Kind::Desktop, Kind::Phone}) {
        StartOn(platform);
        Load("Tutorial");
        const size_t lines = World::FindAll<TutorialDialog>(/*alsoInactive=*/true).size();
        const TextMesh& line = *Tutorial().txt_text;
        const SpriteAnimator& trainer = *Tutorial().sprAnim_char;
        std::map<std::string, int> stood;  // frames
        int amiss = 0;
        for (; Scenes::Current() == "Tutorial"; Step()) {
            if (line.text.empty()) continue;
            const bool isWhole = line.shownLetters >= CountLetters(line.text);
            amiss += !trainer.IsPlaying(isWhole ? "1_Still" : "1_Talk");
            if (isWhole) ++stood[line.text];
        }
        EXPECT_GE(lines, 21u);
        EXPECT_EQ(stood.size(), lines);
        EXPECT_LE(amiss, 5 * int(lines)) << "his lips move while he talks";
        for (const auto& [text, frames] : stood) EXPECT_GE(float(frames) / 60, 1.6) << text;
        for (LocalizedTextID forFingers :
             {IDS_TUTORIAL_MOBILE_RUN, IDS_TUTORIAL_MOBILE_AREA_ATTACK, IDS_TUTORIAL_MOBILE_SPECIAL_1})
            EXPECT_EQ(stood.contains(LocalizationTool::GetText(forFingers)), platform == Kind::Phone);
    }
}

TEST_F(TutorialTest, ItShowsTheKeysAsTheyAreBound) {
    PlatformEnvironment::GetConnectedControllerList()[0]->SetKeyBinding(INPUT_TYPE::PUNCH, 'j');
    Load("Tutorial");
    WaitUntil([] { return ShownCommand() == "Punch"; });
    Step();
    EXPECT_EQ(The<ButtonHints>("Screen/Commands/Punch/Keys").Text(), "J");
}

TEST_F(TutorialTest, TheMouseCanSkipItWhileItStillFadesIn) {
    GUIState::SetAllInputBlocked(true);  // as the loading screen leaves it
    TutorialController::NextScene = "TitleScreen";
    Load("Tutorial");
    Wait(0.1f);
    const Vector3 hint = The("Screen/Skip").GetBelow<Button>()->Host().Position();
    Input::MoveMouse(The<Camera>("Screen").ToScreen(hint + Vector3{5, 0}));
    for (bool isDown : {true, false}) {
        Input::PressMouse(isDown);
        Step();
    }
    EXPECT_LT(WaitFor("TitleScreen"), 6);
}

TEST_F(TutorialTest, ItsMusicTakesOverFromTheMenusAndFadesWithThePicture) {
    Open("TitleScreen");
    Load("Tutorial");
    WaitUntil([] { return ShownCommand() == "Punch"; });
    EXPECT_FALSE(World::FindFirst<AudioPlayerMenus>());
    EXPECT_TRUE(Loop::StaysAwake) << "nobody presses anything";
    const SoundSource& music = *Tutorial().source_bgm->bgm;
    const float full = music.volume;
    EXPECT_TRUE(music.IsPlaying() && music.clip == SoundClip::Load("gym"));
    Press(0, {"START"});
    Wait(0.4f);
    EXPECT_GT(Tutorial().spr_fadeObj->color.a, 0);
    EXPECT_TRUE(!music.IsPlaying() || music.volume < 0.9f * full);
}

TEST_F(TutorialTest, StartOrATapLeavesItAlsoInTheMiddleOfASuper) {
    for (const auto& [platform, key] : {std::pair{Kind::Desktop, KeyOfSeat(0, "START")},
                                        {Kind::Desktop, int(Keys::Escape)},
                                        {Kind::Phone, 0}}) {
        StartOn(platform);
        TutorialController::NextScene = "TitleScreen";
        Save().GetPreferences().SetVolumeSFX(0);
        const long start = Clock::FrameCount();
        Load("Tutorial");
        TutorialController& tutorial = Tutorial();
        tutorial.controller_player->b_executeActions = true;
        tutorial.controller_player->AddActionForExecution({{}, int(PLAYER_ACTIONS::SPECIAL_FAKE_2)});
        tutorial.sprAnim_special->speed = 0.1f;
        WaitUntil([] { return bool(StageController::SpecialInAction); });
        EXPECT_LT(SoundClip::Load("voice_bright_special")->heardIn, start) << "effects are silenced";
        if (platform == Kind::Phone) {
            Input::TouchAt(2, {200, 500});  // a thumb that rests
            Step();
            EXPECT_EQ(Scenes::Current(), "Tutorial");
            Tap("Fighter");
        } else {
            PressKey(key);
        }
        EXPECT_LT(WaitFor("TitleScreen"), 6);
        EXPECT_FALSE(StageController::SpecialInAction);
    }
}
