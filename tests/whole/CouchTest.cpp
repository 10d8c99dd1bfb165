// One or two friends on a couch, from the title on: through the choice of fighters, the maps, the shop and
// pieces of the stages, while pads die and come back. In between they do what the screen tells them, which
// always leads on. The save keeps what they have bought and reached. Online, whose pad dies stays in the
// room.
//
// More runs: COUCH_RUNS=300 COUCH_SEED=7 ./test Couch
//   COUCH_STORY=1    tells each press, and what it did
#include <cstdlib>

#include "engine/service/Rooms.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "tests/frontend/title/AtTheTitle.h"
#include "tests/support/Couch.h"
#include "tests/support/OnlinePair.h"

// Text that is no number counts as 0, so COUCH_RUNS=abc plays no run at all.
static unsigned Setting(const char* name, unsigned usual) {
    const char* text = std::getenv(name);
    return text ? unsigned(std::atoi(text)) : usual;
}

class CouchTest : public AtTheTitle {
protected:
    // The place of "Continue" in RUNS. The kinds below it need no earlier run, so a seed may pick
    // among them by a remainder.
    static constexpr unsigned CONTINUE = 4;

    // Plays seeds in a row, from COUCH_SEED on: 7 with 300 runs goes up to 306. The first failure
    // ends the row, and the seed printed last is then the one that failed.
    static void PlayRuns(unsigned usual, const std::function<double(unsigned seed)>& run) {
        double seconds = 0;
        unsigned seed = Setting("COUCH_SEED", 1);
        for (const unsigned end = seed + Setting("COUCH_RUNS", usual); seed < end && !HasFailure(); ++seed) {
            SCOPED_TRACE("seed " + std::to_string(seed));
            seconds += run(seed);
        }
        std::printf("%.0f s, seeds up to %u\n", seconds, seed - 1);
    }

    // With much to choose from.
    void StartAtTheTitle() {
        // What an earlier seed has saved must not leak into this one, so the file goes before the
        // launch.
        std::filesystem::remove(saveFile);
        Launch();
        WaitFor("Splashes");
        Save().SetStageProgressForDifficulty(Game_Difficulty::NORMAL, Level::Level2);
        Save().UnlockTrovalisMode();
        Save().SetAmountXP(20000);
        PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetMasterInput(), /*aQuick=*/false);
        Open("TitleScreen");
    }

    // Walks the menu from the title, one item after the other, until another scene is there. A
    // failed assertion leaves just this function, so callers have to look at HasFailure
    // themselves.
    static void ChooseRun(Couch& couch, unsigned kind) {
        static const std::vector<std::string> RUNS[] = {
            {"Main/Local", "Local/Campaign", "Campaign/New game", "Difficulty/Normal"},
            {"Main/Local", "Local/Versus"},
            {"Main/Local", "Local/Campaign", "Campaign/Stage select", "Difficulty/Normal"},
            {"Main/Local", "Local/Survival"},
            {"Main/Local", "Local/Campaign", "Campaign/Continue"}};
        couch.Tap(couch.FirstDevice(), INPUT_TYPE::START);
        WaitUntil([] { return Title().State() == View::MainMenuView; });
        for (const std::string& item : RUNS[kind]) {
            couch.Pass(0.4f);
            // Looks before it presses, so an item that is already selected takes no press. After
            // five presses in vain the item counts as missing.
            for (int presses = 0; !IsShown("Screen/Menu/" + item + "/Selected"); ++presses) {
                ASSERT_LT(presses, 5) << item << " is not on offer";
                couch.Tap(couch.FirstDevice(), INPUT_TYPE::DOWN);
            }
            couch.Tap(couch.FirstDevice(), INPUT_TYPE::GUIACTION);
        }
        WaitUntil([] { return Scenes::Current() != "TitleScreen"; });
    }

    static void Play(Couch& couch, unsigned kind, int screens) {
        // Back at the title the run is over, and so it is after a failure while choosing.
        const auto goesOn = [] { return Scenes::Current() != "TitleScreen" && !HasFailure(); };
        for (ChooseRun(couch, kind); screens > 0 && goesOn(); --screens) {
            // The press may itself lead back to the title, where there is nothing left to follow,
            // so the question is asked again before the next step.
            couch.PressAnything();
            if (goesOn()) couch.DoWhatTheScreenSays();
        }
    }

    // Moves and stages, as numbers.
    static std::vector<int> WhatIsKept() {
        // The progress comes first, then four levels for each of the fighters 1 to 11, so 45
        // numbers in a fixed order that two calls can compare.
        std::vector<int> all{int(Save().GetStageProgressForDifficulty(Game_Difficulty::NORMAL))};
        for (int id = 1; id <= 11; ++id) {
            const auto& moves = *Save().GetCharacterUpgrades(id);
            for (int level : {moves.ComboPunch(), moves.ComboKick(), moves.BlitzPunch(), moves.BlitzKick()})
                all.push_back(level);
        }
        return all;
    }
};

TEST_F(CouchTest, EverybodyGetsOnAndNobodyPlaysForAnother) {
    PlayRuns(6, [this](unsigned seed) {
        StartAtTheTitle();
        Couch couch(seed, &Step);
        // Every fourth seed sits alone, the others are two.
        couch.SitDown(seed % 4 == 0 ? 1 : 2);
        // The kind changes after every four seeds: 1 to 3 play the campaign, 4 to 7 versus, 8 to
        // 11 the stage select, 12 to 15 survival, and 16 begins again. The usual six seeds reach
        // just the first two.
        Play(couch, seed / 4 % CONTINUE, 10);

        couch.Pass(0.5f);
        const std::vector<int> kept = WhatIsKept();
        // Launches again, so that what is compared next has come through the save and not merely
        // stayed in memory.
        Launch();
        WaitFor("Splashes");
        EXPECT_EQ(WhatIsKept(), kept);
        Open("TitleScreen");
        couch.SitDown(1);
        // Whether there is something to continue depends on how far the run came, so its absence
        // is no failure.
        if (Save().HasContinueData()) Play(couch, CONTINUE, 4);
        return couch.seconds;
    });
}

TEST_F(CouchTest, WhoPlaysOnlineStaysInTheRoomWithoutAPad) {
    PlayRuns(1, [](unsigned seed) {
        OnlinePair pair;
        pair.seed = seed;
        pair.Play([&](Side& side) {
            side.EnterRoom({{"Difficult", 1}, {"LastLevelUnlock", 1}});
            NetworkCharSelectOnRoom::SlotReserved = side.seat;
            NetworkCharSelectOnRoom::RoomName = Rooms::Name();
            Scenes::Load("CharacterSelect");
            bool hasShopped = false;
            // Runs for each frame that the couch lets pass, so a room that is left for a moment is
            // noticed too, not just one that is gone at the end.
            Couch couch(seed * 2 + unsigned(side.seat), [&] {
                side.Step();
                EXPECT_TRUE(Rooms::InRoom()) << "in " << Scenes::Current();
                hasShopped |= Scenes::Current() == "ComboShopScene";
            });
            couch.staysHere = true;
            couch.SitDown(1);
            const auto goesOn = [&] {  // to the second stage
                // A stage counts only after the shop has been seen, as the first stage's name
                // starts the same way.
                return !(hasShopped && Scenes::Current().starts_with("Level0")) && !HasFailure();
            };
            while (goesOn()) {
                couch.PressAnything();
                if (goesOn()) couch.DoWhatTheScreenSays();
            }
        });
        return pair.seconds;
    });
}
