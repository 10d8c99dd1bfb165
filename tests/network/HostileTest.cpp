// A game in the middle of a fight gets mutated messages. It may lose the fight or the line, but not its
// footing.
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/service/hall/RoomProtocol.h"
#include "engine/service/rooms/NetLink.h"
#include "gui/StageGUI.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/support/Mutator.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

namespace {
constexpr int MESSAGES = 100'000;

// The real link, with somebody listening in.
struct Tap : RoomLink {
    std::unique_ptr<RoomLink> link;
    std::function<void(const Bytes&)> sent = [](auto&) {}, received = [](auto&) {};
    std::vector<Bytes> slippedIn;

    static void Install(Tap*& tap, const std::function<void(Tap&)>& setUp) {
        Rooms::SetService([&tap, setUp](const Rooms::Settings& settings) {
            auto made = std::make_unique<Tap>();
            made->link = OpenNetLink(*ServerAddress::From(settings.server));
            tap = made.get();
            setUp(*tap);
            return made;
        });
    }

    bool IsOpen() const override { return link->IsOpen(); }
    int Ping() const override { return link->Ping(); }
    void Serve() override { link->Serve(); }
    void Close() override { link->Close(); }
    void Send(Bytes message) override {
        sent(message);
        link->Send(std::move(message));
    }
    std::optional<Bytes> Receive() override {
        auto message = link->Receive();
        if (message) received(*message);
        if (message || slippedIn.empty()) return message;
        message = slippedIn.back();
        slippedIn.pop_back();
        return message;
    }
};

void LearnNames(Mutator& mutator) {
    for (const std::string& name : Content::TemplateNames()) mutator.LearnText(name);
    for (const TypeInfo* type : AllTypes())
        for (const Method& method : type->methods)
            if (method.name.starts_with("RPC")) mutator.LearnText(std::string(method.name));
}

// A master may end the game at once, and then nothing else of it would be heard.
bool EndsGame(const Bytes& message) {
    return std::ranges::any_of(std::array{"SlotResponse", "SetSyncGameplay"}, [&](const std::string name) {
        return !std::ranges::search(message, name).empty();
    });
}

void KeepPlaying(const Side& side, StreetPlayer& player) {
    if (!StageGUI::IsStagePlayed() || !GameSession::Instance || !StageController::Instance) return;
    GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(30);
    player.Play();
}
}  // namespace

static void PlayAgainstMutations(int hostileSeat, int messages) {
    OnlinePair pair;
    pair.loss = 0;
    pair.Play([&](Side& side) {
        const bool isHostile = side.seat == hostileSeat;
        const QuietErrors quiet;
        Mutator mutator(pair.seed);
        LearnNames(mutator);
        Tap* tap = nullptr;
        Tap::Install(tap, [&](Tap& made) {
            auto learnNote = [&](const Bytes& message) {
                const auto note = Wire::Read(message)->back().As<Bytes>();
                if (note && isHostile) mutator.Learn(*note);
            };
            made.sent = made.received = learnNote;
        });
        side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { KeepPlaying(side, player); };
        side.Wait(20);
        for (int i = 0; i < messages && isHostile; ++i) {
            const Bytes message = mutator.Next();
            if (!EndsGame(message)) tap->link->Send(*Wire::Write({Ask::Tell, ToOthers, 0, message}));
            if (i % 20 != 0) continue;
            side.Freeze(0.01f);  // its own game stands still, and can't give up
            tap->Serve();
            while (tap->Receive()) {}
            ASSERT_TRUE(tap->IsOpen()) << "after " << i;
        }
        if (isHostile) side.Crash();
        side.Meet();
        // A master may end the game, but can't keep the other from its way back.
        if (side.isHost) {
            EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
        } else {
            side.WaitUntil([] { return Rooms::IsMaster(); }, 25);
            side.Wait(10);
            if (StageGUI::Current) StageGUI::Current->OnConfirmExitOnline();
            side.WaitUntil([] { return Scenes::Current() == "TitleScreen"; });
        }
        EXPECT_LT(World::Components().size(), 100'000u);
        Rooms::Reset();
    });
}

TEST(Hostile, AGuest) { PlayAgainstMutations(1, MESSAGES); }
TEST(Hostile, AMaster) { PlayAgainstMutations(0, MESSAGES / 10); }  // it may fill the street, which is slow

TEST(Hostile, QuestionsWithoutEndDoNotMakeTheHostExceedItsPace) {
    OnlinePair pair;
    pair.loss = 0;
    pair.Play([](Side& side) {
        const QuietErrors quiet;
        side.EnterEmptyStreet();
        side.Meet();
        auto ask = [&](int times) {
            for (int i = 0; i < times && !side.isHost && Rooms::InRoom(); ++i)
                NetworkEventManager::instance->RPCSendPlayerSlotRequest(Rooms::Me().id, nullptr);
            side.Step();
        };
        // The host has more to tell than the guest, as in any fight.
        side.eachFrame = [&] {
            for (int i = 0; i < 8 && side.isHost && Rooms::InRoom(); ++i)
                NetworkEventManager::instance->Get<NetView>()->Send(To::Others, "RPCSetNetViewID", i);
        };
        for (int frame = 0; frame < 40 * 60; ++frame) ask(frame < 20 * 60 ? 44 : 22);
        EXPECT_TRUE(Rooms::InRoom() || !side.isHost);
    });
}

// Enemies and things change hands as the fight goes; all else is the master's.
TEST(Hostile, FindsNoPartOfAStageToTakeOver) {
    Game::Start();
    std::function<void(const nlohmann::json&, const std::string&)> check = [&](const auto& data,
                                                                               const std::string& where) {
        if (!data.is_structured()) return;
        if (data.contains("NetView") && data["NetView"].is_object()) {
            bool changesHands = data.contains("NormalPlayerController") || where == "Items/Item";
            for (const auto& component : data.items()) changesHands |= component.key().starts_with("Item");
            EXPECT_TRUE(changesHands || data["NetView"].value("fixedOwner", false)) << where;
        }
        for (const auto& each : data) check(each, where);
    };
    for (const std::string& name : Content::TemplateNames()) check(Content::TemplateData(name), name);
    for (const std::string& name : Content::SceneNames()) check(Content::SceneData(name), name);
}

TEST(Hostile, AServer) {
    OnlinePair().Play([](Side& side) {
        const QuietErrors quiet;
        Mutator mutator(2);
        LearnNames(mutator);
        Tap* tap = nullptr;
        Tap::Install(
            tap, [&](Tap& made) { made.received = [&](const Bytes& message) { mutator.Learn(message); }; });
        side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { KeepPlaying(side, player); };
        side.Wait(10);
        for (const Values& rare :
             {Values{Told::Left}, Values{Told::PlayerLeft, 1}, Values{Told::Master, 2},
              Values{Told::PlayerCame, 3, "third", Values{}}, Values{Told::Challenge, Bytes(32)},
              Values{Told::Refused, true, 1}, Values{Told::PlayerName, 1, "name"}})
            mutator.Learn(*Wire::Write(rare));
        for (int i = 0; i < MESSAGES && !side.isHost; i += 50) {
            if (Rooms::GetState() == Rooms::State::Disconnected || Rooms::IsOffline())
                NetworkSessionManager::TryConnectOnServer();
            for (int each = 0; each < 50; ++each) tap->slippedIn.push_back(mutator.Next());
            side.Step();
        }
        side.Meet();
        Rooms::Reset();
    });
}
