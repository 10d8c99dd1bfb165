// Two games find each other, by their keys alone.
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "gui/menu/GUIState.h"
#include "lobby/LobbyGUI.h"
#include "lobby/views/RoomListGUI.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"

using namespace OnlineScreen;

static void PressWhenFree(Side& side, const std::vector<std::string>& buttons) {
    for (const std::string& button : buttons) {
        side.WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
        side.Press(button);
    }
}

static void TypeIn(Side& side, const std::string& text) {
    PressWhenFree(side, {"JUMP"});
    side.Wait(0.2f);
    Input::Type(std::string(15, '\b') + text);
    side.Step();
    Input::Press(Keys::Return);
    side.Step();
    Input::Release(Keys::Return);
    side.Step();
}

static void ReachScene(Side& side, const std::string& scene) {
    side.WaitUntil([&] { return Scenes::Current() == scene; }, 40);
    side.Step(2);
}

static void MeetInLockedRoom(Side& side, const std::string& name) {
    Scenes::Load("TitleScreen");
    side.Wait(3);
    PressWhenFree(side, {"START"});
    side.Wait(1);
    PressWhenFree(side, {"DOWN", "JUMP"});
    ReachScene(side, "OnlineLobby");
    if (side.isHost) {
        PressWhenFree(side, {"JUMP"});
        TypeIn(side, name);
        PressWhenFree(side, {"DOWN"});
        TypeIn(side, "Soup");
        PressWhenFree(side, {"DOWN", "DOWN", "RIGHT", "DOWN", "DOWN", "JUMP"});
    } else {
        side.WaitUntil([] { return !LobbyGUI::Instance->m_roomListManager->m_scrollController->IsEmpty(); },
                       30);
        PressWhenFree(side, {"LEFT", "JUMP", "JUMP", "JUMP"});
        TypeIn(side, "stew");
        PressWhenFree(side, {"DOWN", "JUMP"});
        side.WaitUntil([] {
            return LobbyGUI::Instance->m_popupManager->CurrentError() ==
                   PopupGUI::ErrorType::PasswordIncorrect;
        });
        PressWhenFree(side, {"JUMP", "UP"});
        TypeIn(side, " soup ");
        PressWhenFree(side, {"DOWN", "JUMP"});
    }
    ReachScene(side, "CharacterSelect");
    side.Meet();
    PressWhenFree(side, {"START"});
    side.Wait(1);
    if (!side.isHost) side.Press("DOWN");
    for (int presses = 0; presses < 2; ++presses) {
        side.Press("JUMP");
        side.Wait(1);
    }
    side.WaitUntil([] { return bool(GameSession::Instance); }, 30);
}

TEST(Meeting, FromTheTitleWithAWrongAndThenTheRightPasswordIntoAGameAndAnother) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        for (const char* name : {"first", "second"}) {
            MeetInLockedRoom(side, name);
            side.report["rooms"].push_back(Rooms::Name());
            side.report["difficulty"] = int(Game_Difficulty(GameState::currentDifficulty));
            EXPECT_EQ(GameSession::Instance->NumPlayersInGame(), 2);
            EXPECT_FALSE(GameSession::Instance->GetPlayer(side.seat)->IsRemote());
            side.Wait(5);
            side.Meet();
        }
    });
    EXPECT_EQ(guest, host);
    EXPECT_EQ(guest["rooms"], nlohmann::json({"FIRST", "SECOND"}));
    EXPECT_EQ(guest["difficulty"], int(Game_Difficulty::HARD));
}
