// Two players, three pads and a keyboard. Pads go off and come back at random, in fights, talks, supers and
// menus, and buttons are pressed on all of them. In the end each player has the fighter on their own device
// again, nobody was removed by a press made to go on, and no device took a fighter by itself.
//
// More runs: PADS_AT_RANDOM_RUNS=3000 ./test PadsAtRandom
#include <cstdlib>
#include <random>

#include "core/fighter/PlayableCharacter.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "stage/session/GameVersusSession.h"
#include "tests/gui/OnTheFirstStage.h"

class PadsAtRandomTest : public OnTheFirstStage {
protected:
    static constexpr int PADS = 3;
    static constexpr const char* STAGES[] = {"Level01", "ModeTrovalis_Level06", "Versus_Level01"};

    void Play(unsigned seed) {
        dice_.seed(seed);
        Enter(STAGES[seed % std::size(STAGES)]);
        for (int step = 0; step < 40 && !HasFailure(); ++step) Meddle();
        if (Screen().m_curViewState == View::InputLostPopup && Below(2)) DoWhatTheDialogSays();
        ComeBack();
    }

private:
    // One in three begins on the keyboard.
    void Enter(const std::string& scene) {
        for (int pad = 1; pad <= PADS; ++pad) Input::PlugJoystick(pad, "Thunder Pad");
        Pass(0.05f);
        World::Destroy(GameSession::Instance->Host());
        const bool isVersus = scene.starts_with("Versus"), hasKeyboard = Below(3) == 0;
        GameState::currentPlayMode = isVersus ? Game_Mode::VERSUS : Game_Mode::CAMPAIGN;
        const auto& devices = PlatformEnvironment::GetConnectedControllerList();
        GameSession::Seats seats = GameSession::FreeSeats();
        for (int seat : {0, 1}) {
            own_[seat] = devices[size_t(seat == 0 && hasKeyboard ? 0 : 2 + seat)];
            seats[size_t(seat)]->JoinGame(PlayableCharacterList::GetCharacter(seat + 1), own_[seat]);
        }
        if (isVersus)
            World::KeepAcrossScenes(GameVersusSession::CreateVersus(std::move(seats)).Host());
        else
            GameSession::Create(std::move(seats));
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        Screen().firstLevelEvent = nullptr;
        Pass(0.2f);
    }
    static StageGUI& Screen() { return *StageGUI::Current; }
    static const std::string& Title() { return Part("Dialogs/Lost/Title").Get<TextMesh>()->text; }
    static int KeyOn(const PlatformInput& device, INPUT_TYPE button) {
        return device->GetKeyBinding(IPlatformInput::ButtonBehind(button));
    }
    int Below(int count) { return int(dice_() % unsigned(count)); }
    static bool IsIn(View view) { return Screen().m_curViewState == view; }

    // As OnTheFirstStage's, with a look at who plays with what.
    void Watch(float seconds) {
        for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) {
            const std::array before{Seat(0).m_playerInput, Seat(1).m_playerInput};
            const bool wasThere[] = {Seat(0).IsInputConnected(), Seat(1).IsInputConnected()};
            const bool isAsked = IsIn(View::InputLostPopup);
            const bool isPaused =
                IsIn(View::PausePopup) || IsIn(View::OptionsPopup) || IsIn(View::ExitConfirmPopup);
            for (int seat : {0, 1}) {
                Seat(seat).SetRemainingLives(9);
                NormalPlayerController& fighter = *Seat(seat).m_playerController;
                fighter.f_currentLife = fighter.f_maxLife;
                fighter.f_currentSpecial = fighter.f_maxSpecial;
            }
            Loop::Frame(1 / 60.f);
            for (int seat : {0, 1}) {
                const PlatformInput& now = Seat(seat).m_playerInput;
                ASSERT_TRUE(Seat(seat).IsInGame()) << "player " << seat + 1 << " was removed";
                if (now == before[size_t(seat)]) continue;
                const bool isMissing = !wasThere[seat] && isAsked;
                EXPECT_TRUE(now == own_[seat] || isMissing || (isPaused && now->StartPress()))
                    << now->DisplayName() << " took a fighter";
                EXPECT_TRUE(MenuKeys::Confirms(*now) || (now == own_[seat] && !wasThere[seat]))
                    << now->DisplayName() << " took a fighter without a press";
            }
        }
    }
    void TapOn(const PlatformInput& device, INPUT_TYPE button) {
        const int key = KeyOn(device, button);
        Input::Press(key);
        Watch(0.05f);
        Input::Release(key);
        Watch(0.05f);
    }

    void Meddle() {
        const int pad = 1 + Below(PADS);
        switch (Below(8)) {
            case 0:
                Input::PullJoystick(pad);
                break;
            case 1:
                Input::PlugJoystick(pad, "Thunder Pad");
                break;
            case 2:
                if (!IsIn(View::Main)) break;  // no talk begins or ends while the stage stands still
                if (GameState::IsInEvent)
                    Screen().LetPlay();
                else
                    Screen().StopPlay();
                break;
            default:
                static constexpr INPUT_TYPE BUTTONS[] = {INPUT_TYPE::START,     INPUT_TYPE::START,
                                                         INPUT_TYPE::GUIACTION, INPUT_TYPE::GUIACTION,
                                                         INPUT_TYPE::GUIBACK,   INPUT_TYPE::SUPER};
                const auto& devices = PlatformEnvironment::GetConnectedControllerList();
                const PlatformInput device = devices[size_t(Below(int(devices.size())))];
                TapOn(device, BUTTONS[Below(int(std::size(BUTTONS)))]);
        }
        Watch(Below(5) == 0 ? 2 : 0.1f);
    }

    void DoWhatTheDialogSays() {
        Watch(0.1f);
        const std::string advice = Part("Dialogs/Lost/Advice").Get<TextMesh>()->text;
        const std::string title = Title();
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList()) {
            const std::string start = " " + KeyLabel::Of(*device, INPUT_TYPE::START).text + " ";
            if (advice.find(start) == std::string::npos || !GameSession::Instance->IsFree(*device)) continue;
            TapOn(device, Below(2) ? INPUT_TYPE::START : INPUT_TYPE::GUIACTION);
            EXPECT_TRUE(!IsIn(View::InputLostPopup) || Title() != title) << advice;
            return;
        }
        ADD_FAILURE() << "nothing answers to " << advice;
    }

    void ComeBack() {
        for (int pad = 1; pad <= PADS; ++pad) Input::PlugJoystick(pad, "Thunder Pad");
        Watch(2);
        EXPECT_FALSE(IsIn(View::InputLostPopup));
        for (int turn = 0; turn < 2; ++turn)  // the other one may have had it
            for (int seat : {0, 1})
                if (Seat(seat).m_playerInput != own_[seat]) TapOn(own_[seat], INPUT_TYPE::GUIACTION);
        for (int seat : {0, 1}) EXPECT_EQ(Seat(seat).m_playerInput, own_[seat]);
        for (int press = 0; press < 3; ++press)
            for (int seat : {0, 1})
                if (!IsIn(View::Main)) TapOn(own_[seat], INPUT_TYPE::GUIBACK);
        EXPECT_TRUE(IsIn(View::Main));
    }

    std::mt19937 dice_;
    PlatformInput own_[2];
};

TEST_F(PadsAtRandomTest, EverybodyGetsBackToTheirFighter) {
    const char* asked = std::getenv("PADS_AT_RANDOM_RUNS");
    const char* first = std::getenv("PADS_AT_RANDOM_SEED");
    const unsigned seed = first ? unsigned(std::atoi(first)) : 1;
    for (unsigned run = seed; run < seed + unsigned(asked ? std::atoi(asked) : 30) && !HasFailure(); ++run) {
        SCOPED_TRACE("run " + std::to_string(run));
        Play(run);
        End();
        Begin();
    }
}
