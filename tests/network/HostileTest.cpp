// A game in the middle of a fight gets mutated messages. It may lose the fight or the line, but not its
// footing.
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/service/hall/RoomProtocol.h"
#include "engine/service/rooms/NetLink.h"
#include "gui/StageGUI.h"
#include "network/NetworkSessionManager.h"
#include "stage/session/GameSession.h"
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

void KeepPlaying(const Side& side, StreetPlayer& player) {
    if (!StageGUI::IsStagePlayed() || !GameSession::Instance) return;
    GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(30);
    player.Play();
}
}  // namespace

TEST(Hostile, AGuest) {
    OnlinePair pair;
    pair.loss = 0;
    pair.Play([&](Side& side) {
        const QuietErrors quiet;
        Mutator mutator(pair.seed);
        LearnNames(mutator);
        Tap* tap = nullptr;
        Tap::Install(tap, [&](Tap& made) {
            auto learnNote = [&](const Bytes& message) {
                const auto note = Wire::Read(message)->back().As<Bytes>();
                if (note && !side.isHost) mutator.Learn(*note);
            };
            made.sent = made.received = learnNote;
        });
        side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { KeepPlaying(side, player); };
        side.Wait(20);
        for (int i = 0; i < MESSAGES && !side.isHost; ++i) {
            tap->link->Send(*Wire::Write({Ask::Tell, ToOthers, 0, mutator.Next()}));
            if (i % 20 != 0) continue;
            side.Freeze(0.01f);  // its own game stands still, and can't give up
            tap->Serve();
            while (tap->Receive()) {}
            ASSERT_TRUE(tap->IsOpen()) << "after " << i;
        }
        if (!side.isHost) side.Crash();
        side.Meet();
        EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
        EXPECT_LT(World::Components().size(), 100'000u);
        Rooms::Reset();
    });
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
