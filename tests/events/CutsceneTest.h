// A bare stage with one player, and cutscenes that a test writes.
#pragma once

#include <gmock/gmock.h>

#include <source_location>

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/service/Rooms.h"
#include "events/cutscene/ActionList.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/support/The.h"

// The step {"do": "Note", "text": "a"} shows how far a list has come.
class ActionNote : public CustomEvent {
public:
    static inline std::string notes;
    std::string text;

    void Act() override { notes += text; }
    DESCRIBED
};

void AddBareStage(const std::string& objects);  // the scene "Test"

class CutsceneTest : public testing::Test {
protected:
    static constexpr float FRAME = 1 / 60.f;

    CutsceneTest();
    ~CutsceneTest() override;

    static void StartRun(int players);  // for the stage that is loaded next
    static void SitDown(PlayerSlot& seat);
    static void Open(const std::string& objects);  // which stand on the stage
    static Cutscene& Write(const std::string& steps, const std::string& objects = "");  // named "Cutscene"
    static std::string Named(const std::string& name, const std::string& steps);

    // Both tell how long it took. Where it never comes to that, the test fails at the line that called them.
    static float Play(Cutscene& cutscene,
                      const std::source_location& caller = std::source_location::current());
    static float PassUntil(const std::function<bool()>& condition, float patience = 30,
                           const std::source_location& caller = std::source_location::current());

    static void Pass(float seconds);
    static void PauseFor(float seconds);  // half of it by a menu, half by a super
    static void Tap(int seat, const std::string& button);
    // Those of the sounds and tunes that haven't begun from that frame on.
    static std::vector<std::string> Unheard(long since, std::initializer_list<const char*> clips);

    static PlayerSlot& Seat(int seat) { return *GameSession::Instance->GetPlayer(seat); }
    static NormalPlayerController& Fighter(int seat = 0) { return *Seat(seat).m_playerController; }
    static StageController& Stage() { return *StageController::Instance; }

    std::string& notes = ActionNote::notes;
};
