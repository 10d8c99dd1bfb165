#include "tests/events/CutsceneTest.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/sound/SoundClip.h"
#include "localization/LocalizationTool.h"
#include "tests/support/SeatPlayer.h"
#include "tests/support/Whereabouts.h"

DESCRIBE(ActionNote, CustomEvent, FIELDS(text), METHODS())

CutsceneTest::CutsceneTest() {
    Game::Start();
    PlatformEnvironment::Choose(PlatformEnvironment::Kind::Desktop, "");
    LocalizationTool::InitWithLanguage(Language::English);
    RegisterActions<ActionNote>();
    notes.clear();
}

CutsceneTest::~CutsceneTest() {
    World::Clear(true);
    GameState::currentCutsceneDialogsEnabled = true;
    GameState::currentDifficulty = Game_Difficulty::NORMAL;
    GUIState::ResetState();
    Input::Reset();
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        device->AssociateWithPlayer(-1);
    Rooms::Reset();
}

void CutsceneTest::StartRun(int players) {
    GameSession::Seats seats = GameSession::FreeSeats();
    for (int seat = 0; seat < players; ++seat) SitDown(*seats[size_t(seat)]);
    GameSession::Create(std::move(seats));
}

void CutsceneTest::SitDown(PlayerSlot& seat) {
    seat.JoinGame(PlayableCharacterList::GetCharacter(seat.m_slotIdx + 1),
                  PlatformEnvironment::GetConnectedControllerList()[size_t(seat.m_slotIdx)]);
}

void AddBareStage(const std::string& objects) {
    Content::AddScene("Test", R"({"like": "data/stages/campaign", "objects": [
        {"name": "Camera", "components": {"CameraController": {"f_limitRight": 2000}}},
        {"name": "One", "components": {"PlayerControllerContainer": {"isPlayer": true}}},
        {"name": "Two", "components": {"PlayerControllerContainer": {"isPlayer": true, "playerIdx": 1}}},
        )" + objects + "]}");
}

void CutsceneTest::Open(const std::string& objects) {
    AddBareStage(objects);
    Scenes::Load("Test");
    Scenes::ChangeIfAsked();
    Pass(1.5f);
}

std::string CutsceneTest::Named(const std::string& name, const std::string& steps) {
    return R"({"name": ")" + name + R"(", "components": {"Cutscene": {"actions": [)" + steps + "]}}}";
}

Cutscene& CutsceneTest::Write(const std::string& steps, const std::string& objects) {
    Open(Named("Cutscene", steps) + (objects.empty() ? "" : "," + objects));
    ActionNote::notes.clear();
    return The<Cutscene>("Cutscene");
}

float CutsceneTest::Play(Cutscene& cutscene, const std::source_location& caller) {
    cutscene.Interact();
    return PassUntil([&] { return !cutscene.IsRunning(); }, 30, caller);
}

void CutsceneTest::Pass(float seconds) {
    for (long frames = std::lround(seconds / FRAME); frames > 0; --frames) Loop::Frame(FRAME);
}

float CutsceneTest::PassUntil(const std::function<bool()>& condition, float patience,
                              const std::source_location& caller) {
    float seconds = 0;
    for (; !condition() && seconds < patience; seconds += FRAME) Loop::Frame(FRAME);
    if (seconds >= patience)
        ADD_FAILURE_AT(caller.file_name(), int(caller.line()))
            << "waited in vain for " << patience << " s in " << Whereabouts();
    return seconds;
}

void CutsceneTest::PauseFor(float seconds) {
    Stage().TogglePause(true);
    Pass(seconds / 2);
    if (StageController::Instance) Stage().TogglePause(false);  // a stage's last fade ends also in a pause
    StageController::SpecialInAction = true;
    Pass(seconds / 2);
    StageController::SpecialInAction = false;
}

void CutsceneTest::Tap(int seat, const std::string& button) {
    const int key = KeyOfSeat(seat, button);
    Input::Press(key);
    Pass(2 * FRAME);
    Input::Release(key);
    Pass(2 * FRAME);
}

std::vector<std::string> CutsceneTest::Unheard(long since, std::initializer_list<const char*> clips) {
    std::vector<std::string> unheard(clips.begin(), clips.end());
    std::erase_if(unheard, [&](const std::string& clip) { return SoundClip::Load(clip)->heardIn >= since; });
    return unheard;
}
