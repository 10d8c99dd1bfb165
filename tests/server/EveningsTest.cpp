// Random evenings in the lobby, in simulated time: people open rooms, join, leave and come back, on lines of
// every kind. What they know of the rooms, and whether they get a seat, is held against what there is.
//
// More of them: EVENINGS=100 EVENING_SEED=7 ./test Evenings
#include <gtest/gtest.h>

#include <cstdlib>
#include <deque>
#include <random>

#include "engine/log/LogSwitch.h"
#include "engine/loop/Clock.h"
#include "engine/service/hall/RoomHall.h"

namespace {
// In seconds, until everybody in the lobby knows of a change, and until a guest who says nothing gives way.
constexpr double TO_BE_TOLD = 15, TO_BE_TOLD_SLOWLY = 45, TO_SPEAK = 12;
constexpr double QUICK = 1e6, SLOW = 4e3;  // bytes a second
constexpr int TICKS_A_SECOND = 8;
const std::string KEY = "KEY";

double Now() { return Clock::RealTime(); }

// What a player says arrives at once, and what he is told as fast as his line is.
struct Line : RoomHall::Line {
    double bytesASecond = QUICK;
    double outUntil = 0;  // nothing arrives, here or there
    double lastArrival = 0;
    std::deque<std::pair<double, Bytes>> underWay;  // with the time of arrival
    size_t waiting = 0;
    RoomHall::User* user = nullptr;

    bool IsOut() const { return Now() < outUntil; }
    bool Send(const Bytes& message) override {
        lastArrival = std::max(lastArrival, Now()) + double(message.size()) / bytesASecond;
        underWay.emplace_back(lastArrival, message);
        waiting += message.size();
        return true;
    }
    size_t Waiting() const override { return waiting; }
    void Close() override { user = nullptr; }
};

class Link : public RoomLink {
public:
    Link(RoomHall& hall, const std::string& address, Line& line) : hall_(hall), line_(line) {
        line.underWay.clear();
        line.waiting = 0;
        line.lastArrival = 0;
        line.user = &hall.Come(line, address);
    }
    ~Link() override { Link::Close(); }

    bool IsOpen() const override { return line_.user; }
    int Ping() const override { return 0; }
    void Send(Bytes message) override {
        said_.push_back(std::move(message));
        Serve();
    }
    void Serve() override {
        for (; IsOpen() && !line_.IsOut() && !said_.empty(); said_.pop_front())
            hall_.Hear(*line_.user, said_.front());
    }
    std::optional<Bytes> Receive() override {
        if (line_.IsOut() || line_.underWay.empty() || line_.underWay.front().first > Now()) return {};
        Bytes message = std::move(line_.underWay.front().second);
        line_.underWay.pop_front();
        line_.waiting -= message.size();
        return message;
    }
    void Close() override {
        if (IsOpen()) hall_.Go(*line_.user);
    }

private:
    RoomHall& hall_;
    Line& line_;
    std::deque<Bytes> said_;
};

struct Player {
    enum Kind { Host, Visitor, Neighbour };  // the last share one address, and make long entries in the list
    struct Wish {                            // to be in a room
        std::string room;
        double since, answeredAt;
        std::optional<bool> isGranted;  // empty: others are on their way there, too
    };

    Kind kind;
    std::string name, address;
    Line line{};
    Rooms::SecondMachine machine{};
    double patience = 1;  // in a room
    double actsAt = 0, inLobbySince = 0;
    bool isLeaving = false;
    std::optional<Wish> wish{};

    double SecondsToBeTold() const { return line.bytesASecond == SLOW ? TO_BE_TOLD_SLOWLY : TO_BE_TOLD; }
    bool IsIn(const std::string& room) const {
        bool isIn = false;
        machine.Do([&] { isIn = Rooms::InRoom() && Rooms::Name() == room; });
        return isIn;
    }
};

struct Room {
    RoomInfo info;  // as the list should show it
    bool isLocked = false;
    double changedAt = 0, wantedAt = -TO_SPEAK;  // by a guest
};

struct Plan {
    const char* name;
    int hosts, visitors;
    double secondsInRoom, seconds;
};
void PrintTo(const Plan& plan, std::ostream* out) { *out << plan.name; }

class Evening {
public:
    Evening(const Plan& plan, uint64_t seed);
    ~Evening();
    void Pass();

private:
    void Act(Player& player);
    void Connect(Player& player);
    void Open(Player& player);
    void Join(Player& player);
    void ActInRoom(Player& player);
    void CountPlayers();
    void Check(Player& player);
    void CheckSeat(Player& player);
    void CheckList(const Player& player);

    bool Happens(double chance) { return std::bernoulli_distribution(chance)(luck_); }
    double Around(double seconds) { return std::exponential_distribution(1 / seconds)(luck_); }
    std::string Text(size_t length) {
        std::string text;
        while (text.size() < length) text += char('A' + luck_() % 26);
        return text;
    }

    const Plan plan_;
    std::mt19937_64 luck_;
    RoomHall hall_;
    std::deque<Player> players_;
    std::map<std::string, Room> rooms_;  // also those that are gone
    int users_ = 0;
    double usersChangedAt_ = 0;
    int passwords_ = 2;  // one takes long to make
    int opened_ = 0, closed_ = 0, letIn_ = 0, refused_ = 0, lists_ = 0;
};

Evening::Evening(const Plan& plan, uint64_t seed) : plan_(plan), luck_(seed) {
    constexpr int NEIGHBOURS = 30, IN_A_STREET = 10;
    Clock::Reset();
    hall_.addressSize = 8;  // nobody changes a room as often as these do
    for (int i = 0; i < plan.hosts + plan.visitors + NEIGHBOURS; ++i) {
        Player& player = players_.emplace_back(i < plan.hosts                   ? Player::Host
                                               : i < plan.hosts + plan.visitors ? Player::Visitor
                                                                                : Player::Neighbour);
        player.name = "player " + std::to_string(i);
        player.address = player.kind == Player::Neighbour ? "one house"
                         : Happens(0.5)                   ? player.name
                                                          : "street " + std::to_string(i / IN_A_STREET);
        if (Happens(0.3)) player.line.bytesASecond = SLOW;
        if (Happens(0.7)) player.patience = 100;
        player.actsAt = Around(player.kind == Player::Host ? 1 : 10);
    }
}

Evening::~Evening() {
    std::printf("%s: %d rooms opened, %d closed, %d players let in, %d refused, %d lists compared\n",
                plan_.name, opened_, closed_, letIn_, refused_, lists_);
    players_.clear();
    Rooms::Reset();
}

// In the end nobody does anything, so that everything must be known.
void Evening::Pass() {
    const double end = plan_.seconds + 2 * TO_BE_TOLD_SLOWLY;
    for (int tick = 1; Now() < end && !testing::Test::HasFailure(); ++tick) {
        Clock::Advance(1.f / TICKS_A_SECOND, /*isSeen=*/false);
        for (Player& player : players_)
            if (Now() > player.actsAt && Now() < plan_.seconds && !player.line.IsOut())
                player.machine.Do([&] { Act(player); });
        hall_.Tick(Now());
        Rooms::Deliver();
        if (tick % TICKS_A_SECOND != 0) continue;
        CountPlayers();
        const bool isTimeForLists = tick % (10 * TICKS_A_SECOND) == 0;
        for (Player& player : players_)
            player.machine.Do([&] {
                Check(player);
                if (isTimeForLists && Now() - player.inLobbySince > player.SecondsToBeTold())
                    CheckList(player);
            });
    }
}

void Evening::Act(Player& player) {
    player.actsAt = Now() + Around(player.kind == Player::Visitor ? 8 : 0.5);
    if (Rooms::GetState() == Rooms::State::Disconnected) return Connect(player);
    if (Rooms::GetState() == Rooms::State::Connecting || player.wish || player.isLeaving) return;
    if (Rooms::InRoom()) rooms_.at(Rooms::Name()).changedAt = Now();
    if (Happens(0.05)) {
        player.line.outUntil = Now() + Around(4);
    } else if (Happens(0.02)) {
        usersChangedAt_ = Now();
        Rooms::Disconnect();
    } else if (Rooms::InRoom()) {
        ActInRoom(player);
    } else if (player.kind != Player::Visitor || Happens(0.1)) {
        Open(player);
    } else if (Happens(0.5) && !Rooms::List().empty()) {
        Join(player);
    }
}

void Evening::Connect(Player& player) {
    player.inLobbySince = usersChangedAt_ = Now();
    Rooms::SetService(
        [&](const Rooms::Settings&) { return std::make_unique<Link>(hall_, player.address, player.line); });
    Rooms::Connect({});
}

void Evening::Open(Player& player) {
    ++opened_;
    // Some take the name of their last room again, unless somebody is still there.
    std::string name = "room of " + player.name;
    if (Happens(0.8) || std::ranges::any_of(players_, [&](const Player& each) {
            return each.IsIn(name) || (each.wish && each.wish->room == name);
        }))
        name += ", " + std::to_string(opened_);
    Room& room = rooms_[name] = Room{};
    room.changedAt = Now();
    room.isLocked = player.kind == Player::Host && passwords_ > 0 && Happens(0.2);
    passwords_ -= room.isLocked;
    room.info.name = name;
    room.info.maxPlayers = 2;
    room.info.isVisible = Happens(0.9);
    const bool isNeighbour = player.kind == Player::Neighbour;
    room.info.properties = {{"Mode", 1}, {"Text", isNeighbour ? Text(240) : std::string(luck_() % 240, '-')}};
    RoomInfo info = room.info;
    info.properties["unlisted"] = 1;
    Rooms::Create(name, info, {"Mode", "Text", "Later"}, room.isLocked ? KEY : "");
    // All behind one address may have to wait.
    player.wish = {name, Now(), isNeighbour ? HUGE_VAL : player.line.lastArrival, true};
}

void Evening::Join(Player& player) {
    const std::string name = std::next(Rooms::List().begin(), long(luck_() % Rooms::List().size()))->first;
    Room& room = rooms_.at(name);
    const bool hasKey = room.isLocked && player.line.bytesASecond == QUICK && Happens(0.3);
    const auto inside = std::ranges::count_if(
        players_, [&](const Player& each) { return !each.isLeaving && each.IsIn(name); });
    std::optional<bool> isGranted;
    if (room.isLocked && !hasKey)
        isGranted = false;
    else if (Now() - std::max(room.changedAt, room.wantedAt) > TO_SPEAK)
        isGranted = room.info.isOpen && inside == 1;
    Rooms::Join(name, hasKey ? KEY : "");
    player.wish = {name, Now(), player.line.lastArrival + (hasKey ? 5 : 0), isGranted};
    if (isGranted == false) return;
    room.wantedAt = Now();
    if (Happens(0.2)) {  // his line falls silent as he joins
        player.wish->isGranted.reset();
        player.line.outUntil = Now() + TO_SPEAK + Around(60);
    }
}

void Evening::ActInRoom(Player& player) {
    if (Happens(0.33)) {
        player.isLeaving = true;
        return Rooms::Leave();
    }
    player.actsAt = Now() + Around(plan_.secondsInRoom * player.patience / 3);
    if (!Rooms::IsMaster()) return Rooms::SetMyName(Text(8));
    Room& room = rooms_.at(Rooms::Name());
    if (Happens(0.25)) {
        room.info.isOpen = !room.info.isOpen;
        Rooms::SetOpen(room.info.isOpen);
    } else if (Happens(0.3)) {
        room.info.isVisible = !room.info.isVisible;
        Rooms::SetVisible(room.info.isVisible);
    } else {
        const Properties changes{{Happens(0.5) ? "Mode" : "Later", int(luck_() % 100)}};
        room.info.properties.Change(changes);
        Rooms::ChangeRoom(changes);
    }
}

void Evening::CountPlayers() {
    std::map<std::string, int> inside;
    int users = 0;
    for (const Player& player : players_)
        player.machine.Do([&] {
            users += Rooms::GetState() == Rooms::State::Connected;
            if (Rooms::InRoom()) ++inside[Rooms::Name()];
        });
    if (std::exchange(users_, users) != users) usersChangedAt_ = Now();
    for (auto& [name, room] : rooms_) {
        const auto found = inside.find(name);
        const int players = found == inside.end() ? 0 : found->second;
        if (std::exchange(room.info.players, players) == players) continue;
        room.changedAt = Now();
        closed_ += players == 0;
    }
}

void Evening::Check(Player& player) {
    const bool isConnected = Rooms::GetState() == Rooms::State::Connected;
    if (!isConnected) player.wish.reset();
    if (!isConnected || Rooms::InRoom() || player.isLeaving || player.line.IsOut())
        player.inLobbySince = Now();
    player.isLeaving = player.isLeaving && Rooms::Me().id != 0;
    const bool isAnswered = Rooms::InRoom() || (player.wish && Now() > player.wish->answeredAt + 1);
    if (player.wish && isAnswered && !player.line.IsOut()) CheckSeat(player);
}

void Evening::CheckSeat(Player& player) {
    const Player::Wish wish = *std::exchange(player.wish, {});
    const bool isIn = Rooms::InRoom();
    ++(isIn ? letIn_ : refused_);
    const bool hasRoomChanged = !isIn && rooms_.at(wish.room).changedAt > wish.since;
    if (hasRoomChanged || wish.isGranted.value_or(isIn) == isIn) return;
    ADD_FAILURE() << player.name << (isIn ? " got" : " didn't get") << " into \"" << wish.room
                  << "\", asked at " << wish.since << " s and answered at " << wish.answeredAt << " s";
}

void Evening::CheckList(const Player& player) {
    ++lists_;
    const double before = Now() - player.SecondsToBeTold();
    const auto& list = Rooms::List();
    std::vector<std::string> wrong;
    for (const auto& [name, room] : rooms_) {
        if (room.changedAt > before) continue;
        const auto found = list.find(name);
        const bool isThere = room.info.players > 0 && room.info.isVisible, isListed = found != list.end();
        auto isRight = [&](const RoomInfo& listed) {
            return listed.players == room.info.players && listed.isOpen == room.info.isOpen &&
                   listed.properties == room.info.properties;
        };
        if (isThere != isListed || (isListed && !isRight(found->second))) wrong.push_back(name);
    }
    if (!wrong.empty())
        ADD_FAILURE() << player.name << " knows " << list.size() << " rooms at " << Now() << " s, after "
                      << Now() - player.inLobbySince << " s in the lobby, and is wrong about " << wrong.size()
                      << ", such as \"" << wrong.front() << '"';
    if (usersChangedAt_ < before) {
        EXPECT_EQ(Rooms::UserCount(), users_) << player.name;
    }
}

int Setting(const char* name, int usual) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}
}  // namespace

class Evenings : public testing::TestWithParam<Plan> {};

TEST_P(Evenings, AllKnowWhatThereIsAndGetAFreeSeat) {
    const Log::Detour lines([](Log::Type type, const std::string& text) {
        if (type != Log::Type::Log) ADD_FAILURE() << text;
    });
    const int first = Setting("EVENING_SEED", 1), last = first + Setting("EVENINGS", 1) - 1;
    for (int seed = first; seed <= last && !HasFailure(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Evening(GetParam(), uint64_t(seed)).Pass();
    }
}

INSTANTIATE_TEST_SUITE_P(, Evenings,
                         testing::Values(Plan{"AFewRooms", 8, 40, 20, 1500},
                                         Plan{"ManyClosings", 300, 20, 6, 250},
                                         Plan{"AThousandRooms", 1000, 30, 100, 60}),
                         [](const auto& test) { return std::string(test.param.name); });
