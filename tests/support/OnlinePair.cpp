/*
 * Runs the same play in two forked processes and keeps them in step from the test's own process.
 * Before a frame each child writes its wish, one byte, and blocks. Play reads both wishes, moves
 * packets through the relays, lets the server work and then answers both. Each process sets its
 * clock from its own count of frames, so the time is never sent. Reports use the same socket, and
 * Stop makes a child leave.
 */
#include "tests/support/OnlinePair.h"

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/service/hall/RoomServer.h"
#include "gui/StageGUI.h"
#include "localization/LocalizationTool.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "network/OnlineSettings.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/session/GameVersusSession.h"
#include "start/Game.h"
#include "tests/support/Relay.h"
#include "tests/support/SeatPlayer.h"
#include "tests/support/Whereabouts.h"

namespace {
constexpr double FRAME = 1 / 60.0;
constexpr double LONGEST_GAME = 2 * 3600;  // seconds

// Before each frame a side says one of these, and waits for the answer.
enum Wish : char { GoOn, Meeting, Ended, Cut, Mend, NoServer, Report };
enum Answer : char { Frame, Met, Stop };

// Thrown by WaitUntil once the failure is recorded, to get out of play. Run catches it apart from
// other errors, so the report still goes out.
struct GaveUp {};

// Without MSG_NOSIGNAL, writing to a process that has died would end this one with SIGPIPE.
void Write(int socket, const void* bytes, size_t size) {
    if (send(socket, bytes, size, MSG_NOSIGNAL) < 0) return;  // the other end finds out by reading
}
bool Read(int socket, void* bytes, size_t size) {
    return recv(socket, bytes, size, MSG_WAITALL) == ssize_t(size);
}

int FailuresSoFar() {
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    int failures = 0;
    for (int i = 0; test && i < test->result()->total_part_count(); ++i)
        failures += test->result()->GetTestPartResult(i).failed();
    return failures;
}
// Set before the fork, so the children inherit it. After two earlier failures in a test, a child
// reports failure only from the third on.
int failuresBefore = 0;

// _exit skips destructors and exit handlers, which belong to the test's process. It doesn't flush
// either, hence the fflush.
[[noreturn]] void Exit() {
    std::fflush(nullptr);
    _exit(FailuresSoFar() > failuresBefore ? 1 : 0);
}
}  // namespace

// ---- In a game's process

void Side::AwaitTurn() {
    Write(socket_, &wish_, 1);
    // Cut, Mend and NoServer are said once. Meeting and Ended are repeated each turn.
    if (wish_ != Ended && wish_ != Meeting) wish_ = GoOn;
    if (!Read(socket_, &answer_, 1) || answer_ == Stop) Exit();
    // The first answer gives 1/60, as does frame + 1 in Play when frame is 0.
    EnetClock::Set(double(++frames_) * FRAME);
}

void Side::Step(int frames) {
    for (int i = 0; i < frames; ++i) {
        AwaitTurn();
        if (eachFrame) eachFrame();
        Loop::Frame(float(FRAME));
    }
}

float Side::WaitUntil(const std::function<bool()>& condition, float seconds,
                      const std::source_location& caller) {
    // The condition is looked at before a frame is played, so one that holds already returns 0 and
    // costs no time.
    for (int frame = 0; frame * FRAME < seconds; ++frame) {
        if (condition()) return float(frame * FRAME);
        Step();
    }
    ADD_FAILURE_AT(caller.file_name(), int(caller.line()))
        << (isHost ? "the host" : "the guest") << " waited in vain for " << seconds << " s, in "
        << Whereabouts() << "\n"
        << complaints;
    throw GaveUp{};
}

void Side::Hold(const std::string& button) { Input::Press(KeyOfSeat(seat, button)); }
void Side::LetGo(const std::string& button) { Input::Release(KeyOfSeat(seat, button)); }

void Side::Press(const std::string& button) {
    Hold(button);
    Step(3);
    LetGo(button);
    Step(3);
}

void Side::Meet() {
    wish_ = Meeting;
    // Play gives both sides the same answer in a round, so two sides that meet leave this loop on
    // the same frame.
    do Step();
    while (answer_ != Met);
    wish_ = GoOn;
}

void Side::Picture(const std::string& file) {
    static std::string why;
    static const bool canDraw = Painter::Open("", true, why);
    ASSERT_TRUE(canDraw) << why;
    Camera::DrawAll();
    Painter::SavePicture(file);
}

void Side::Freeze(float seconds) {
    // Taking turns without Loop::Frame lets the clock and the other side go on while this game
    // stands still. eachFrame isn't called either.
    for (int frame = 0; frame * FRAME < seconds; ++frame) AwaitTurn();
}

void Side::CutLine(bool isCut) {
    // The wish travels with the next turn, so it needs the Step. Play then sets this side's loss
    // to 1, or back to the pair's own.
    wish_ = isCut ? Cut : Mend;
    Step();
}

void Side::KillServer() {
    wish_ = NoServer;
    Step();
}

void Side::SendReport() {
    const char wish = Report;
    const std::string text = report.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    const size_t size = text.size();
    // Wish, size and text must follow each other directly. AwaitWish reads them in this order and
    // gives no answer, so this takes no turn. The raw size_t fits because both ends are forks of
    // one program.
    Write(socket_, &wish, 1);
    Write(socket_, &size, sizeof size);
    Write(socket_, text.data(), size);
}

void Side::Crash() {
    SendReport();
    Exit();
}

void Side::Run(const std::function<void(Side&)>& play) {
    const testing::ScopedTrace trace(__FILE__, __LINE__, isHost ? "on the host" : "on the guest");
    Log::AddListener([this](Log::Type type, const std::string& text) {
        constexpr size_t ENOUGH = 2000;  // to read; others often follow from them
        if (type != Log::Type::Log && complaints.size() < ENOUGH) complaints += text + "\n";
    });
    try {
        // The fork copied the test's world and rooms, so they are emptied before this game starts.
        World::Clear(true);
        Rooms::Reset();
        Game::Start();
        LocalizationTool::InitWithLanguage(Language::English);
        try {
            play(*this);
        } catch (const GaveUp&) {}
        // It may refer to local variables of play, which are gone by now, while frames go on
        // below.
        eachFrame = nullptr;
        SendReport();
        wish_ = Ended;
        // Left through Exit, when AwaitTurn reads Stop or the line breaks.
        for (;;) Step();
    } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
    }
    Exit();
}

// ---- The way into a stage

void Side::Connect() {
    if (Rooms::GetState() == Rooms::State::Connected && !Rooms::IsOffline()) return;
    GameState::isOnline = true;
    NetworkEventManager& coordinator = NetworkEventManager::Provide();
    coordinator.CurrentOnlineGameState = NetworkEventManager::OnlineGameState::Lobby;
    coordinator.StartRoutine(NetworkSessionManager::Connect());
    WaitUntil([] { return Rooms::GetState() == Rooms::State::Connected; });
}

void Side::EnterRoom(const Properties& room) {
    Connect();
    if (Rooms::InRoom()) return;
    // The guest can join only what is listed, so it waits for the host's room.
    if (!isHost) WaitUntil([] { return !Rooms::List().empty(); }, 30);
    NetworkSessionManager::CreateOrJoinToRoom("PAIR", /*create=*/isHost, 0, nullptr, room);
    // A slot holding -1 is still free. Both sides have to come here, or the one waits in vain.
    WaitUntil([] { return std::ranges::count(NetworkEventManager::instance->SlotReserved, -1) == 0; }, 30);
}

void Side::StartRun(Game_Mode mode) {
    if (GameSession::Instance) return;
    GameState::currentPlayMode = mode;
    EnterRoom({{NetworkSessionManager::KEY_MODE, mode}});
    NetworkEventManager::instance->CurrentOnlineGameState =
        NetworkEventManager::OnlineGameState::LevelTransition;
    NetworkEventManager::instance->SetCurrentLevel(Level::Level1);

    const PlatformInput keyboard = PlatformEnvironment::GetConnectedControllerList().at(size_t(seat));
    keyboard->AssociateWithPlayer(seat);
    GameSession::Seats seats = GameSession::FreeSeats();
    // Each process fills both seats, but only its own gets the keyboard. The other fighter has a
    // dummy for its device. By default slot 0 takes character 1 and slot 1 character 2.
    for (const auto& each : seats)
        each->JoinGame(PlayableCharacterList::GetCharacter(characters[size_t(each->m_slotIdx)]),
                       each->m_slotIdx == seat ? keyboard : std::make_shared<NetworkDummyInput>());
    if (mode == Game_Mode::VERSUS)
        World::KeepAcrossScenes(GameVersusSession::CreateVersus(std::move(seats)).Host());
    else
        GameSession::Create(std::move(seats));
}

void Side::Load(const std::string& scene, Game_Mode mode) {
    StartRun(mode);
    Scenes::Load(scene);
    // The new scene gets one frame before its StageGUI is looked for.
    Step();
    if (mode == Game_Mode::CAMPAIGN && !seesOpening && StageGUI::Current)
        StageGUI::Current->firstLevelEvent = nullptr;
}

void Side::EnterStage(const std::string& scene, Game_Mode mode) {
    Load(scene, mode);
    WaitUntil(&StageGUI::IsStagePlayed, 30);
}

void Side::EnterEmptyStreet() {
    Content::AddScene("Empty", R"({"like": "data/stages/campaign", "objects": []})");
    EnterStage("Empty");
}

NormalPlayerController& Fighter(int seat) {
    // Needs a session with a player in that seat, so call it after StartRun.
    return *GameSession::Instance->GetPlayer(seat)->m_playerController;
}

// ---- In the test's process

namespace {
struct Child {
    std::unique_ptr<Relay> relay;
    pid_t process = 0;
    int socket = -1;
    bool isGone = false;
    char wish = GoOn;
    nlohmann::json report = nlohmann::json::object();

    // A process that is gone counts as ended, so the other isn't kept waiting in Meet and the game
    // can finish.
    bool HasEnded() const { return isGone || wish == Ended; }

    void AwaitWish() {
        while (!isGone) {
            isGone = !Read(socket, &wish, 1);
            if (isGone || wish != Report) return;
            size_t size = 0;
            Read(socket, &size, sizeof size);
            std::string text(size, ' ');
            if (Read(socket, text.data(), size)) report = nlohmann::json::parse(text);
        }
    }

    void End(const char* name) {
        const char stop = Stop;
        Write(socket, &stop, 1);
        int status = 0;
        waitpid(process, &status, 0);
        close(socket);
        if (WIFSIGNALED(status)) ADD_FAILURE() << name << " died: " << strsignal(WTERMSIG(status));
        if (WIFEXITED(status) && WEXITSTATUS(status) != 0) ADD_FAILURE() << name << " failed, see above";
    }
};
}  // namespace

OnlinePair::Reports OnlinePair::Play(const std::function<void(Side&)>& play) {
    EnetClock::Set(0);
    const auto server = RoomServer::Open({.port = 0, .reach = RoomServer::Reach::ThisMachine, .maxUsers = 8});
    failuresBefore = FailuresSoFar();
    std::array<Child, 2> children;
    for (int seat = 0; seat < 2; ++seat) {
        Child& child = children[size_t(seat)];
        // Seed 1 gives 2 and 3, seed 2 gives 4 and 5: no two sides or seeds share their chance.
        child.relay = std::make_unique<Relay>(server->Port(), seed * 2 + uint64_t(seat));
        // Half the ping for each way, in seconds: 100 ms become 0.05.
        child.relay->delay = ping / 2000.0;
        child.relay->loss = loss;
        child.relay->record = traffic;
        int ends[2];
        if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0) throw std::runtime_error("no sockets");
        // Text still in a buffer would be copied by the fork and printed twice.
        std::fflush(nullptr);
        child.process = fork();
        if (child.process < 0) throw std::runtime_error("no process");
        if (child.process == 0) {
            // The child also holds a copy of the test's end of the socket, so it wouldn't see the
            // line close if the test died.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            OnlineSettings::askedServer = "127.0.0.1:" + std::to_string(child.relay->Port());
            Random::Seed(seed * 2 + uint64_t(seat));
            Side(seat, ends[1]).Run(play);
        }
        // While this copy stayed open, Read wouldn't notice that the child is gone.
        close(ends[1]);
        child.socket = ends[0];
    }

    bool isServing = true;
    for (long frame = 0;; ++frame) {
        for (Child& child : children) {
            // Blocks until this child has finished its frame. After both, neither game runs until
            // it is answered.
            child.AwaitWish();
            child.relay->Collect(double(frame) * FRAME);
            if (child.wish == Cut || child.wish == Mend) child.relay->loss = child.wish == Cut ? 1 : loss;
            if (child.wish == NoServer) isServing = false;
        }
        seconds = double(frame + 1) * FRAME;
        if (std::ranges::all_of(children, &Child::HasEnded) || seconds > LONGEST_GAME) break;

        EnetClock::Set(seconds);
        for (Child& child : children) child.relay->Deliver(seconds);
        if (isServing) server->Serve();
        const bool haveMet = std::ranges::all_of(
            children, [](Child& child) { return child.wish == Meeting || child.HasEnded(); });
        for (Child& child : children) {
            // The games are still waiting, so what is new here comes from the server's turn.
            child.relay->Collect(seconds);
            const char answer = haveMet ? Met : Frame;
            Write(child.socket, &answer, 1);
        }
    }
    EXPECT_LE(seconds, LONGEST_GAME) << "the game never ends";
    for (size_t seat = 0; seat < 2; ++seat) {
        children[seat].End(seat == 0 ? "the host" : "the guest");
        bytesSent[seat] = children[seat].relay->bytesUp;
        bytesReceived[seat] = children[seat].relay->bytesDown;
    }
    EnetClock::Release();
    return {children[0].report, children[1].report};
}
