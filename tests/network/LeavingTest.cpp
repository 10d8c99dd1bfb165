// A machine or the server vanishes at an unlucky moment: whoever is left plays on, or is told and led out.
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Scenes.h"
#include "gui/StageGUI.h"
#include "network/NetworkEventManager.h"
#include "stage/StageController.h"
#include "stage/StageController_Trovalis.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

namespace {
enum class Gone { Host, Guest, Server };
enum class Moment { AtTheStart, WithItsFighterOnTheWay, InAWave, InAGrab, InASuper, AtABarrier };
NAMED_VALUES(Gone, Host, Guest, Server)
NAMED_VALUES(Moment, AtTheStart, WithItsFighterOnTheWay, InAWave, InAGrab, InASuper, AtABarrier)

void PrintTo(Gone gone, std::ostream* out) { *out << NameOf(gone); }
void PrintTo(Moment moment, std::ostream* out) { *out << NameOf(moment); }

bool IsPopupShown() { return NetworkEventManager::instance->m_messagePopup->IsActive(); }

// The lives mode: it has no cutscenes to wait for, and its rounds show that the game goes on.
class Leaving : public testing::TestWithParam<std::tuple<Gone, Moment>> {
protected:
    const Gone gone = std::get<0>(GetParam());
    const Moment moment = std::get<1>(GetParam());
    const int unlucky = gone == Gone::Host ? 0 : 1;  // whose moment it is

    void ComeToMoment(Side& side) const {
        const Ref<NormalPlayerController>& fighter =
            GameSession::Instance->GetPlayer(unlucky)->m_playerController;
        if (moment == Moment::AtTheStart) return;
        if (moment == Moment::WithItsFighterOnTheWay) {
            side.WaitUntil([] { return StageGUI::Current->m_curViewState != StageGUI::ViewState::InitSync; });
            return;
        }
        side.WaitUntil([] { return StageController::Instance->enemies.size() > 1; }, 30);
        if (side.seat != unlucky) {
            if (moment == Moment::AtABarrier)
                StageGUI::Current->StartRoutine(NetworkEventManager::instance->WaitForPlayersSync());
            return;
        }
        side.Wait(3);
        if (moment == Moment::InAGrab) side.WaitUntil([&] { return fighter->IsIn(PLAYER_STATE::GRAB); }, 90);
        for (int i = 0; moment == Moment::InASuper && !StageController::SpecialInAction; ++i) {
            ASSERT_LT(i, 100) << "no super begins";
            side.Press("SUPER");
        }
        side.Wait(0.15f);  // the other machine has heard of it
    }
};
}  // namespace

TEST_P(Leaving, WhoeverIsLeftPlaysOnOrIsTold) {
    OnlinePair().Play([&](Side& side) {
        side.Load("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(30);
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] {
            if (StageGUI::IsStagePlayed()) player.Play();
        };
        ComeToMoment(side);
        if (side.seat == unlucky && gone != Gone::Server) side.Crash();
        if (side.seat == unlucky) side.KillServer();
        side.Meet();

        if (gone == Gone::Server) {
            side.WaitUntil(IsPopupShown, 25);
            EXPECT_NEAR(side.WaitUntil([] { return Scenes::Current() == "Loading"; }), 6, 0.2);
            side.WaitUntil([] { return Scenes::Current() == "TitleScreen"; });
            return;
        }
        side.WaitUntil([] { return Rooms::Players().size() == 1 && StageGUI::IsStagePlayed(); }, 25);
        side.WaitUntil([] { return StageController::Instance->players.size() == 1; }, 1);
        EXPECT_EQ(GameSession::Instance->GetPlayer(unlucky)->SlotState(),
                  PlayerSlot::PlayableState::GameOver);
        const int round = std::max(StageController_Trovalis::GetWaveLevel(), 1);
        side.WaitUntil([&] { return StageController_Trovalis::GetWaveLevel() > round; }, 120);
        EXPECT_FALSE(IsPopupShown());
    });
}

INSTANTIATE_TEST_SUITE_P(Online, Leaving,
                         testing::Combine(testing::Values(Gone::Host, Gone::Guest, Gone::Server),
                                          testing::Values(Moment::AtTheStart, Moment::WithItsFighterOnTheWay,
                                                          Moment::InAWave, Moment::InAGrab, Moment::InASuper,
                                                          Moment::AtABarrier)));

TEST(LeavingByChoice, GoesToTheTitleWithoutAMessageAndTheOtherHearsAtOnce) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        side.Meet();
        if (!side.isHost) {
            side.WaitUntil([] { return StageController::Instance->players.size() == 1 && Rooms::IsMaster(); },
                           2);
            return;
        }
        StageGUI::Current->Leave();
        side.eachFrame = [] { EXPECT_FALSE(NetworkEventManager::instance && IsPopupShown()); };
        side.WaitUntil([] { return Scenes::Current() == "TitleScreen"; }, 3);
    });
}

TEST(LeavingByChoice, WhoIsIdleForTwoMinutesIsLedOut) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        StageController::Instance->ToggleTimerPause(true);
        while (side.isHost && Rooms::Players().size() == 2) side.Press("JUMP");
        if (!side.isHost) {
            EXPECT_NEAR(side.WaitUntil(IsPopupShown, 125), 120, 2);
        }
        EXPECT_EQ(IsPopupShown(), !side.isHost);
    });
}

TEST(ALineThatStalls, CostsNothingIfItComesBackInTime) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        if (side.isHost) side.Freeze(15);
        side.Meet();
        if (!side.isHost) side.CutLine();
        side.Wait(8);
        if (!side.isHost) side.CutLine(false);
        side.Wait(25);
        EXPECT_EQ(Rooms::Players().size(), 2u);
        EXPECT_EQ(side.complaints, "");
    });
}
