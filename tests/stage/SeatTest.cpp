/*
 * Checks what a seat keeps for its player: lives, continues, score, device and fighter, and the
 * states it passes through from joining to being out. The tests act through Join, Kill and Seat,
 * then read the outcome from the seat, the current session, the save data or the properties told
 * to the room. Game mode, the online flag, the session and the room are global, so a test sets
 * them before the action that depends on them. Where a check follows street.Step() or Wait(), the
 * frames in between let the seats and the session catch up.
 */
#include "engine/service/Rooms.h"
#include "network/NetworkPoolBridge.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/session/GameVersusSession.h"
#include "stage/session/SavedRun.h"
#include "tests/events/setpieces/FeltPad.h"
#include "tests/stage/StageWithSeats.h"
#include "tests/support/TwoMachines.h"

using enum PlayerSlot::PlayableState;

class SeatTest : public StageWithSeats {
protected:
    // Kills one and the same fighter object repeatedly, so the seat has to revive it after each
    // death but the last. The count must not exceed the lives that are left, since a seat without
    // lives lets its fighter go.
    void DieTimes(int times, NormalPlayerController& fighter) {
        for (int i = 0; i < times; ++i) Kill(fighter);
    }
};

// Only the local campaign takes the saved points over: with 700 saved it starts at 700, while the
// same mode online starts at 0. The number of lives depends on the mode: LIVES in the campaign, 1
// in a match and 5 in MODETROVALIS.
TEST_F(SeatTest, StartsWithTheLivesAndPointsOfItsMode) {
    struct {
        Game_Mode mode;
        bool isOnline;
        int lives, points;
    } cases[] = {{Game_Mode::CAMPAIGN, false, LIVES, 700},
                 {Game_Mode::CAMPAIGN, true, LIVES, 0},
                 {Game_Mode::VERSUS, false, 1, 0},
                 {Game_Mode::MODETROVALIS, false, 5, 0}};
    // Saved before the first seat joins, because the first case expects these points right after
    // JoinGame.
    save.SetAmountXP(700);
    for (auto [mode, isOnline, lives, points] : cases) {
        GameState::currentPlayMode = mode;
        GameState::isOnline = isOnline;
        // Each case gets a fresh seat, made after mode and online flag are set, so no lives or
        // points carry over from the case before.
        PlayerSlot seat(0, /*aAvailable=*/true);
        seat.JoinGame(nullptr, PlatformEnvironment::GetConnectedControllerList()[0]);
        EXPECT_EQ(seat.RemainingLives(), lives);
        EXPECT_EQ(seat.TotalScore(), points);
    }
}

// Both seats read one common number of lives. It goes from LIVES to LIVES - 1 by a death, back to
// LIVES when the second player joins, and to LIVES + 1 when seat 1 gains a life, although seat 0
// is the one asked.
TEST_F(SeatTest, SharesItsLivesAndWhoJoinsBringsNewOnes) {
    NormalPlayerController& first = Join(0);
    Kill(first);
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES - 1);
    Join(1);
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES);
    Seat(1).IncreaseLife();
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES + 1);
    // Frees the seat and takes it again. The number must stay at LIVES + 1, or leaving and joining
    // in turn would yield lives without end.
    Seat(1).SetWaitForJoin(nullptr);
    Join(1);
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES + 1) << "who is back brings none";
}

TEST_F(SeatTest, ComesBackWhereItDiedAsLongAsThereAreLives) {
    NormalPlayerController& fighter = Join(0, {300, 50});
    Kill(fighter);
    // The revived fighter has full life, is out of its dead state and can't be hurt for more than
    // a second, so it isn't struck down while it lands.
    EXPECT_EQ(fighter.f_currentLife, fighter.f_maxLife);
    EXPECT_FALSE(fighter.IsIn(PLAYER_STATE::DEAD_TIME));
    EXPECT_GT(fighter.hits.f_currentInvincibilityTime, 1);
    // The place is checked with a tolerance of 150, since a respawn needs only to be near the
    // place of death, not on it.
    EXPECT_NEAR(fighter.v2_groundReference.x, 300, 150);
    EXPECT_GT(fighter.GetTransformPosition().y, fighter.v2_groundReference.y + 20);  // drops in
    // One life went with the first Kill, so LIVES - 1 more deaths use up the rest and the seat has
    // to give up its fighter.
    DieTimes(LIVES - 1, fighter);
    EXPECT_EQ(Seat(0).SlotState(), Watching);
    EXPECT_FALSE(Seat(0).m_playerController);
}

TEST_F(SeatTest, EndsWithTheLastCommonLifeWhoeverLostIt) {
    NormalPlayerController &first = Join(0, {100, 40}), &second = Join(1, {300, 40});
    EXPECT_EQ(PlayersInGame(), (std::vector{&first, &second}));
    // Set through seat 0 but common to both. The first death uses it up, yet the second fighter
    // plays on until it dies itself; no life is left to bring either of them back.
    Seat(0).SetRemainingLives(1);
    Kill(first);
    EXPECT_EQ(PlayersInGame(), std::vector{&second});
    EXPECT_EQ(Seat(0).SlotState(), Watching);
    EXPECT_EQ(Seat(1).SlotState(), InGame);
    EXPECT_TRUE(GameSession::Instance->HasLocalPlayersAlive());
    Kill(second);
    EXPECT_EQ(Seat(1).SlotState(), Watching);
    EXPECT_FALSE(GameSession::Instance->HasLocalPlayersAlive());
    // A seat that watches still counts as playing but no longer as alive, so the two questions
    // have different answers here.
    EXPECT_TRUE(GameSession::Instance->HasLocalPlayersPlaying());
}

TEST_F(SeatTest, GivesItsDeviceAndTheRunBackWhenItsPlayerIsRemoved) {
    Join(0), Join(1);
    // Kept in a variable because PlayOn exchanges the seat's input, and the old device is asked
    // about afterwards.
    const PlatformInput device = Seat(0).m_playerInput;
    EXPECT_EQ(GameSession::Instance->OwnersSeat(), &Seat(0));
    Seat(0).m_totalScore = 700;
    // While seat 0 plays on the keyboard, its former device counts as replaced and not as
    // nobody's, so it stays tied to the seat.
    GameSession::Instance->PlayOn(Seat(0), std::make_shared<KeyboardInput>(0));
    EXPECT_TRUE(GameSession::Instance->IsReplaced(*device));
    EXPECT_FALSE(GameSession::Instance->IsNobodys(*device));
    const PlatformInput others = Seat(1).m_playerInput;
    GameSession::Instance->PlayOn(Seat(1), device);
    EXPECT_FALSE(GameSession::Instance->IsReplaced(*device)) << "somebody else plays with it";
    // Seat 1 goes back to its own device, so it no longer holds the one whose release is checked
    // next.
    GameSession::Instance->PlayOn(Seat(1), others);
    Seat(0).SetWaitForJoin(nullptr);
    EXPECT_FALSE(GameSession::Instance->IsReplaced(*device)) << "it may join anew";
    // The session needs a frame to notice the empty seat. After it the device belongs to no player
    // (-1), and seat 1 owns the run together with its 700 points.
    street.Step();
    EXPECT_EQ(device->PlayerID(), -1);
    EXPECT_EQ(Seat(0).SlotState(), WaitForJoin);
    EXPECT_EQ(GameSession::Instance->OwnersSeat(), &Seat(1));
    EXPECT_EQ(Seat(1).m_totalScore, 700) << "what was saved up stays with the run";
}

TEST_F(SeatTest, GetsTheRunBackWithTheFighterWhoBeganIt) {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    // The seats are filled before the session gets them, so both players are there from its
    // beginning. Seat 0 begins with character 1 and seat 1 with character 2.
    GameSession::Seats seats = GameSession::FreeSeats();
    for (const size_t seat : {0, 1})
        seats[seat]->JoinGame(PlayableCharacterList::GetCharacter(int(seat) + 1), devices[seat]);
    GameSession::Create(std::move(seats));
    Seat(0).SetWaitForJoin(nullptr);
    street.Step();
    // Seat 0 has left, so the run belongs to seat 1. Coming back with character 3 leaves it there;
    // coming back with character 1, with which the run began, returns it to seat 0.
    for (const auto& [character, owner] : {std::pair{3, 1}, {1, 0}}) {
        Seat(0).JoinGame(PlayableCharacterList::GetCharacter(character), devices[0]);
        street.Step();
        EXPECT_EQ(GameSession::Instance->OwnersSeat(), &Seat(owner));
    }
}

TEST_F(SeatTest, TakesTheDeviceOfWhoIsOutAndLeavesItsOwn) {
    Join(0), Join(1);
    const PlatformInput own = Seat(0).m_playerInput, others = Seat(1).m_playerInput;
    EXPECT_FALSE(GameSession::Instance->IsFree(*others));
    // Either state of being out frees the device. The loop ends with Watching, so seat 1 is still
    // out when seat 0 takes its device below.
    for (const PlayerSlot::PlayableState out : {GameOver, Watching}) {
        Seat(1).SetSlotState(out);
        EXPECT_TRUE(GameSession::Instance->IsFree(*others));
    }
    // The two devices change places: seat 0 gets that of seat 1, and seat 1 is left with the one
    // that seat 0 had, so it isn't without a device if it continues.
    GameSession::Instance->PlayOn(Seat(0), others);
    EXPECT_EQ(Seat(0).m_playerInput, others);
    EXPECT_EQ(Seat(1).m_playerInput, own) << "who may continue";
}

TEST_F(SeatTest, GetsUpForTheVictoryAlsoWithItsLastLife) {
    NormalPlayerController& fighter = Join(0);
    // Two lives and two deaths after the victory: the first death takes the number from 2 to 1,
    // the second leaves it at 1. With one life only, the test couldn't tell a spared last life
    // from deaths that cost nothing.
    Seat(0).SetRemainingLives(2);
    Stage().isWon = true;
    for (int times = 0; times < 2; ++times) {
        Kill(fighter);
        EXPECT_EQ(Seat(0).SlotState(), InGame);
        EXPECT_EQ(Seat(0).RemainingLives(), 1) << "only the last one is spared";
        EXPECT_EQ(fighter.f_currentLife, fighter.f_maxLife);
    }
}

TEST_F(SeatTest, LosesAllLivesToABlowThatEndsTheGame) {
    NormalPlayerController& fighter = Join(0);
    // Unlike an ordinary death, this takes all lives at once and revives nobody.
    Seat(0).KillPlayer(&fighter);
    EXPECT_EQ(Seat(0).RemainingLives(), 0);
    EXPECT_EQ(Seat(0).SlotState(), Watching);
}

TEST_F(SeatTest, OffersToContinueForElevenSeconds) {
    // The same wait is played through twice, once with ContinuePlayer and once without. Join
    // starts the second round afresh after the first has ended in game.
    for (bool continues : {true, false}) {
        NormalPlayerController& fighter = Join(0);
        // With continues left, losing all lives leads to Continue instead of Watching.
        Seat(0).SetRemainingContinues(2);
        Seat(0).KillPlayer(&fighter);
        EXPECT_EQ(Seat(0).SlotState(), Continue);
        EXPECT_EQ(Seat(0).m_countinueCounter, 10);
        // The count starts at 10, and a second for each number down to 0 makes eleven. At 10.5
        // seconds the offer must still stand; one second later, at 11.5, it has run out unless it
        // was taken.
        street.Wait(10.5f);
        EXPECT_EQ(Seat(0).SlotState(), Continue);
        if (continues) Seat(0).ContinuePlayer();
        street.Wait(1);
        EXPECT_EQ(Seat(0).SlotState(), continues ? InGame : GameOver);
    }
}

TEST_F(SeatTest, TakesItsGaugesIntoTheNextScene) {
    for (const int seat : {0, 1}) {
        NormalPlayerController& fighter = Join(seat);
        // The values differ by seat, 30 and 70 against 31 and 71, so a mix-up of the two seats
        // would show.
        fighter.f_currentLife = 30 + float(seat);
        fighter.f_currentSpecial = 70 + float(seat);
    }
    // Gives the seats a frame to take over the gauges that were set directly on the fighters.
    street.Step();
    // PersistPlayerStatus isn't set yet, so a new fighter begins with full life although the seat
    // has had a value of 30.
    NormalPlayerController& elsewhere = street.AddFighter({100, 40});
    Seat(0).CreateVisibleSprite(elsewhere);
    EXPECT_EQ(elsewhere.f_currentLife, elsewhere.f_maxLife) << "in another stage";
    GameSession::Instance->PersistPlayerStatus = true;
    for (const int seat : {0, 1}) {
        NormalPlayerController& next = street.AddFighter({100, 40});
        Seat(seat).CreateVisibleSprite(next);
        EXPECT_EQ(next.f_currentLife, 30 + float(seat));
        EXPECT_EQ(next.f_currentSpecial, 70 + float(seat));
        // The new fighter must listen to the device of its seat, or the player would lose control
        // with the change of scene.
        EXPECT_EQ(next.input_playerInput->userInput_originalUserInput, Seat(seat).m_playerInput);
    }
    // PersistPlayerStatus is still on, so this shows that joining clears the gauges of whoever had
    // the seat before.
    const NormalPlayerController& newcomer = Join(1);
    EXPECT_EQ(newcomer.f_currentLife, newcomer.f_maxLife) << "who joins now has none to take along";
}

TEST_F(SeatTest, GoesOnWhereTheSavedRunStood) {
    // LIVES + 1 differs from what a new run has, so the check below can only pass with the saved
    // number.
    save.ParseJsonData(R"({"amountXP": 700, "continueData": {
        "isAvailable": true, "selectedDifficulty": 2, "inStage": 1, "remainingContinues": 2, "chosenCharacter": 4,
        "remainingLives": )" +
                       std::to_string(LIVES + 1) + "}}");
    PlatformEnvironment::GetConnectedControllerList()[0]->AssociateWithPlayer(0);
    Seat(0).SyncFromContinueData(*save.GetContinueData());
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES + 1);
    EXPECT_EQ(Seat(0).RemainingContinues(), 2);
    EXPECT_EQ(Seat(0).m_totalScore, 700);
    EXPECT_EQ(Seat(0).m_selectedCharacter->characterID, 4);

    // Values that can't be used as they are: the unknown character 99 becomes character 1, and a
    // single life is raised to LIVES.
    save.ParseJsonData(R"({"continueData": {"chosenCharacter": 99, "remainingLives": 1}})");
    Seat(1).SyncFromContinueData(*save.GetContinueData());
    EXPECT_EQ(Seat(1).m_selectedCharacter->characterID, 1);
    EXPECT_EQ(Seat(1).RemainingLives(), LIVES) << "no fewer than a new run has";
}

TEST_F(SeatTest, ItsRunIsSavedAsItIsPlayed) {
    Join(0);
    GameState::currentDifficulty = Game_Difficulty::HARD;
    Seat(0).m_totalScore = 600;
    // A reference, not a copy: the checks below see what BeginSavedRun and SaveRun write into the
    // save data.
    const SaveData::ContinueData& run = *save.GetContinueData();
    // Beginning at Level1 clears the mark for a used super, and a later stage sets it. The order
    // from Level1 to Level3 also leaves Level3 as the saved stage for the checks further down.
    for (const Level stage : {Level::Level1, Level::Level3}) {
        BeginSavedRun(stage);
        EXPECT_TRUE(run.IsAvailable());
        EXPECT_EQ(run.InStage(), stage);
        EXPECT_EQ(run.SelectedDifficulty(), Game_Difficulty::HARD);
        EXPECT_EQ(run.ChosenCharacter(), 1);
        EXPECT_EQ(run.UsedSuper(), stage != Level::Level1) << "only a whole run counts as one without";
        EXPECT_EQ(save.AmountXP(), 600);
    }
    Seat(0).IncreaseLife();
    // A life bought for 250 with 600 points left. SavePoints writes 600 + 250 = 850 with the old
    // number of lives, SaveRun writes 600 with the new one. Saving 850 with the new life would
    // give it away free.
    Seat(0).paidForLives = 250;
    SavePoints();
    EXPECT_EQ(save.AmountXP(), 850) << "the life that they bought isn't saved";
    EXPECT_EQ(run.RemainingLives(), LIVES);
    SaveRun();
    EXPECT_EQ(save.AmountXP(), 600);
    EXPECT_EQ(save.PreviousAmountXP, 600);
    EXPECT_EQ(run.RemainingLives(), LIVES + 1);
    // These stages must not replace the saved one, or the run would go on from a side stage
    // instead of Level3.
    for (const Level bonus : {Level::LevelEX1, Level::LevelEX2}) {
        BeginSavedRun(bonus);
        EXPECT_EQ(run.InStage(), Level::Level3) << "a bonus stage is played beside it";
    }
    GameState::currentPlayMode = Game_Mode::MODETROVALIS;
    BeginSavedRun(Level::Level4);
    EXPECT_EQ(run.InStage(), Level::Level3) << "like the lives mode";
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
    GameState::isOnline = true;
    // Differs from the 600 in the save, so an online game that wrote its points would be noticed.
    Seat(0).m_totalScore = 50;
    BeginSavedRun(Level::Level5);
    EXPECT_EQ(run.InStage(), Level::Level3) << "and so is a game with a friend";
    EXPECT_EQ(save.AmountXP(), 600);
}

TEST_F(SeatTest, WhoFinishesAStageAloneHasTheNextOneSaved) {
    Join(0), Join(1);
    // Set beforehand, so that the last check shows BeginSavedRun clearing it when the run passes
    // to another player.
    save.ParseJsonData(R"({"continueData": {"isNewGamePlus": true}})");
    // Seat 0 is out but keeps the run for now. Only when the next stage begins is the player of
    // seat 1, with character 2, saved in its place.
    Seat(0).SetSlotState(Watching);
    street.Step();
    EXPECT_EQ(GameSession::Instance->OwnersSeat(), &Seat(0)) << "who may continue in the shop";
    BeginSavedRun(Level::Level2);
    EXPECT_EQ(save.GetContinueData()->ChosenCharacter(), 2);
    EXPECT_FALSE(save.GetContinueData()->IsNewGamePlus());
}

TEST_F(SeatTest, AGuestEarnsWhatBothEarn) {
    // The dummy input stands for a player on another machine, so the local player is the guest in
    // seat 1. The achievement still has to reach the save data of this machine.
    Seat(0).JoinGame(PlayableCharacterList::GetCharacter(1), std::make_shared<NetworkDummyInput>());
    Join(1);
    UnlockForAllPlayers(GameAchievement::BeatEspirro);
    EXPECT_TRUE(save.IsAchievementUnlocked(GameAchievement::BeatEspirro));
}

TEST_F(SeatTest, CountsLostLivesUntilTheyAreAnAchievement) {
    LogLines log;
    NormalPlayerController& fighter = Join(0);
    // Starts just below the goal: the first death makes 98 and stays silent, the second makes 99
    // and unlocks.
    save.ParseJsonData(R"({"playerStats": {"totalLostLives": 97}})");
    DieTimes(1, fighter);
    EXPECT_EQ(log.Count("UnlockAchievement LostTrovalis"), 0);
    DieTimes(1, fighter);
    EXPECT_EQ(log.Count("UnlockAchievement LostTrovalis"), 1);
}

TEST_F(SeatTest, IsDroppedOnceAndWhenItsUserSignsOut) {
    LogLines log;
    Join(0);
    Join(1);
    GameState::isOnline = true;  // where the room knows who has left
    PlatformEnvironment::PAIRED_USER_SIGNED_OUT(Seat(1).m_playerInput.get(), 1, false);
    EXPECT_EQ(Seat(1).SlotState(), InGame);
    GameState::isOnline = false;
    // The event comes twice for the same device, but the seat is dropped and logged just once.
    for (int i = 0; i < 2; ++i)
        PlatformEnvironment::PAIRED_USER_SIGNED_OUT(Seat(1).m_playerInput.get(), 1, false);
    EXPECT_EQ(Seat(1).SlotState(), GameOver);
    EXPECT_EQ(log.Count("Dropping Slot 1 from game."), 1);
    PlatformEnvironment::PAIRED_USER_SIGNED_OUT(Seat(0).m_playerInput.get(), 0, false);
    EXPECT_EQ(Seat(0).SlotState(), InGame);  // the owner of the game can't be dropped
}

TEST_F(SeatTest, ItsPadRumblesForAsLongAsItPlays) {
    FeltPad* pads[2];
    for (const int seat : {0, 1}) {
        Join(seat);
        // This pointer goes out of scope with each turn of the loop. The plain pointers in pads
        // rely on the seat keeping the pad alive, even after seat 1 has dropped out.
        const auto pad = std::make_shared<FeltPad>();
        Seat(seat).ChangeInput(pad);
        pads[seat] = pad.get();
    }
    GameSession::Instance->SetPadsRumbling(0.5f, 0.2f);
    for (const FeltPad* pad : pads)
        EXPECT_EQ(std::pair(pad->leftMotor, pad->rightMotor), std::pair(0.5f, 0.2f));
    // Both motors are stopped first, so that a resting pad at the end means the last call has
    // passed over the dropped seat.
    GameSession::Instance->SetPadsRumbling(0, 0);
    Seat(1).DropFromGame();
    GameSession::Instance->SetPadsRumbling(0.5f, 0.2f);
    EXPECT_FALSE(pads[0]->Rests());
    EXPECT_TRUE(pads[1]->Rests());
}

TEST_F(SeatTest, TellsOtherMachinesHowItDoes) {
    Join(0);
    TwoMachines machines;
    GameState::isOnline = true;
    const Properties& told = Rooms::Me().properties;
    // Reads what this machine tells about seat 0, or -1 as long as nothing has been told.
    auto state = [&] { return PlayerSlot::PlayableState(told.Get<int>("PSlot_0_state").value_or(-1)); };
    NormalPlayerController& fighter = street.AddFighter({100, 40});
    // The seat was taken before the room existed, so its state has to be told when its fighter
    // appears.
    Seat(0).CreateVisibleSprite(fighter);
    EXPECT_EQ(state(), InGame) << "who had joined before there was a room";
    fighter.f_currentSpecial = 30;
    Kill(fighter);
    EXPECT_EQ(state(), InGame);
    EXPECT_EQ(told.Get<int>("PSlot_0_lives"), LIVES - 1);
    EXPECT_EQ(told.Get<float>("PSlot_0_currentSpecial"), 30);
    // Changed only on the fighter. The step lets the seat take it over, and the next change of
    // lives sends it along.
    fighter.f_currentLife = 40;
    street.Step();
    Seat(0).IncreaseLife();
    EXPECT_EQ(told.Get<int>("PSlot_0_lives"), LIVES);
    EXPECT_EQ(told.Get<float>("PSlot_0_currentLife"), 40);

    Seat(0).SetRemainingContinues(2);
    for (const auto& [continues, is] : {std::pair{true, InGame}, {false, GameOver}}) {
        // No fighter is given, so the seat alone has to go through its states. The offer is either
        // taken at once or left for 11.5 seconds, longer than it stands.
        Seat(0).KillPlayer(nullptr);
        EXPECT_EQ(state(), Continue);
        if (continues) Seat(0).ContinuePlayer();
        street.Wait(continues ? 0 : 11.5f);
        EXPECT_EQ(state(), is);
        Seat(0).SetRemainingContinues(2);
    }
    Seat(0).SetRemainingContinues(0);
    // The loop has left the seat at GameOver. It must be in game again to show that without
    // continues it ends up watching.
    Seat(0).SetSlotState(InGame);
    Seat(0).KillPlayer(nullptr);
    EXPECT_EQ(state(), Watching);
    Seat(0).DropFromGame();
    EXPECT_EQ(state(), GameOver);
    Rooms::Reset();
}

TEST_F(SeatTest, FollowsTheMachineThatPlaysIt) {
    TwoMachines machines;
    GameState::isOnline = true;
    // A seat with this input is played elsewhere: it counts as a player in game but not as a local
    // one.
    Seat(1).JoinGame(PlayableCharacterList::GetCharacter(2), std::make_shared<NetworkDummyInput>(), "Ada");
    EXPECT_EQ(Seat(1).m_onlineNickName, "Ada");
    NormalPlayerController& copy = street.AddFighter({100, 40});
    Seat(1).CreateVisibleSprite(copy);
    EXPECT_EQ(GameSession::Instance->NumPlayersInGame(), 1);
    EXPECT_FALSE(GameSession::Instance->HasLocalPlayersAlive());
    Join(0);
    // Speaks as the second machine: Do makes the change over there and Deliver brings it here. It
    // also claims GameOver and no lives for seat 0, which must have no effect on a seat that is
    // played here.
    auto tell = [&](int state, int lives) {
        machines.second.Do([&] {
            Rooms::ChangeMe({{"PSlot_0_state", int(GameOver)},  // isn't his to say
                             {"PSlot_0_lives", 0},
                             {"PSlot_1_state", state},
                             {"PSlot_1_lives", lives},
                             {"PSlot_1_currentLife", 55.f},
                             {"PSlot_1_currentSpecial", 5.f}});
        });
        Rooms::Deliver();
    };
    tell(2, 1);
    EXPECT_EQ(Seat(1).RemainingLives(), 1);
    EXPECT_EQ(Seat(0).RemainingLives(), LIVES) << "each machine has its own";
    EXPECT_EQ(Seat(0).SlotState(), InGame);
    // What was heard about seat 1 isn't told again from here, so just one machine speaks for each
    // seat.
    EXPECT_FALSE(Rooms::Me().properties.Get<int>("PSlot_1_state"));
    street.Step();
    EXPECT_EQ(Seat(1).CurrentLife, 55);
    EXPECT_EQ(Seat(1).CurrentSpecial, 5);
    // Values that differ from what was told, so a local change that got through would show: the
    // seat stays in game with 1 life and 0 continues.
    Seat(1).SetSlotState(GameOver);
    Seat(1).SetRemainingLives(9);
    Seat(1).SetRemainingContinues(9);
    EXPECT_EQ(std::tuple(Seat(1).SlotState(), Seat(1).RemainingLives(), Seat(1).RemainingContinues()),
              std::tuple(InGame, 1, 0))
        << "what is said here of it doesn't count";
    copy.DEAD(copy, {});  // the copy's death costs nothing: its owner counts
    EXPECT_EQ(Seat(1).RemainingLives(), 1);
    EXPECT_TRUE(Seat(1).m_playerController);
    tell(1, 0);  // choosing a character is no news
    EXPECT_EQ(Seat(1).SlotState(), InGame);
    tell(3, 0);
    EXPECT_EQ(Seat(1).SlotState(), Continue);
    tell(5, 0);
    // Being out also takes the fighter from the seat, just as for a local player.
    EXPECT_EQ(Seat(1).SlotState(), Watching);
    EXPECT_FALSE(Seat(1).m_playerController);
    Rooms::Reset();
}

TEST_F(SeatTest, HasItsFighterReadyBeforeItComesIn) {
    const std::string rook = "Fighters/rook";
    Content::AddTemplate(rook, R"({"template": "Test/Fighter", "components": {"NetView": {}}})");
    auto& bridge = World::Create("pools").Add<NetworkPoolBridge>();
    Seat(0).JoinGame(PlayableCharacterList::GetCharacter(1), nullptr);
    // Asked twice on purpose: the pool must still hold one fighter only, which the second Spawn
    // below proves by returning null.
    for (int i = 0; i < 2; ++i)
        GameSession::Instance->StartRoutine(GameSession::Instance->AddPlayerToPool(0));
    EXPECT_TRUE(bridge.HasPool(rook));

    NetworkPoolBridge::EnablePool(true);
    SceneObject* fighter = Rooms::Spawn(rook, {100, 40});
    EXPECT_EQ(Stage().players.size(), 1u);
    EXPECT_EQ(Rooms::Spawn(rook, {}), nullptr);
    // Destroying a pooled fighter takes it off the stage but keeps the object, so the next Spawn
    // returns the same address.
    Rooms::Destroy(*fighter);
    EXPECT_TRUE(Stage().players.empty());
    EXPECT_EQ(Rooms::Spawn(rook, {200, 40}), fighter);
    // A template without a pool is still created in the ordinary way while pooling is on.
    EXPECT_NE(Rooms::Spawn("Fighters/nip", {}), nullptr);

    // The pool goes with the session that filled it; the step lets the destruction take effect.
    World::Destroy(GameSession::Instance->Host());
    street.Step();
    EXPECT_FALSE(bridge.HasPool(rook));
    Rooms::Reset();
}

TEST_F(SeatTest, OfAMatchIsReadyWhenTheStageIsStartedByItself) {
    // The session of the fixture has to be gone first, so that the default one becomes the current
    // session.
    World::Destroy(GameSession::Instance->Host());
    street.Step();
    GameState::currentPlayMode = Game_Mode::VERSUS;
    GameVersusSession& session = GameVersusSession::CreateDefaultVersus();
    EXPECT_EQ(GameSession::Instance.Get(), &session);
    EXPECT_EQ(session.NumPlayersInGame(), 2);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(Seat(i).m_selectedCharacter->characterID, i + 1);
        EXPECT_EQ(Seat(i).m_playerInput->PlayerID(), i);
    }
    Rooms::Reset();
}
