// The hall as a server uses it, with users who say whatever they like.
#include <gtest/gtest.h>

#include <deque>

#include "engine/log/Log.h"
#include "engine/service/hall/Packing.h"
#include "engine/service/hall/RoomHall.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/hall/RoomPassword.h"
#include "tests/support/Mutator.h"

namespace {
// Dereferences what Wire::Write gives, so the values must be ones that can be written.
Bytes Message(const Values& values) { return *Wire::Write(values); }
// The defaults are the application and version that the fixture gives its hall, so a plain Enter()
// is admitted. The tests of refusal pass others.
Values Enter(const std::string& application = "game", const std::string& version = "1") {
    return {Ask::Enter, ROOM_PROTOCOL, application, version, Values{}};
}
// Makes a room with one property, Mode, which is also named as shown in the list. An empty lock
// leaves the room open to a plain Join. The number at index 4 is the count of seats asked for,
// which one test overwrites.
Values Create(const std::string& name, const Bytes& lock = {}) {
    return {Ask::Create, name, true, true, 2, Values{"Mode", 1}, Values{"Mode"}, lock, "maker", Values{}};
}
// Asks for an entry in the list that is as long as a room can get: as many listed names as there
// may be, each with 240 random bytes.
Values CreateWithLongestEntry(const std::string& name) {
    // Static, so that the sequence goes on from call to call and two rooms don't get the same
    // bytes. With the default seed, the same calls give the same bytes in another run.
    static std::mt19937 luck;
    Values properties, listed;
    for (size_t i = 0; i < RoomLimits::LISTED_NAMES; ++i) {
        Bytes text(240);
        for (uint8_t& each : text) each = uint8_t(luck());  // which no packing makes shorter
        // The names are single letters from 'a' on, so a test that sets the property "a" of such a
        // room changes something listed.
        listed.push_back(std::string(1, char('a' + i)));
        properties.insert(properties.end(), {listed.back(), text});
    }
    return {Ask::Create, name, true, true, 2, properties, listed, Bytes{}, "maker", Values{}};
}
// A room with short properties of several types, all of them listed. Its name is also in Slot_0,
// so the entries of two rooms differ in their properties too.
Values CreateAsAGame(const std::string& name) {
    const Values properties{"Mode",         0,          "Difficult",     1,
                            "FriendlyFire", false,      "Dialog",        true,
                            "NumPlayers",   1,          "OnlineService", 6,
                            "Level",        -3,         "Slot_0",        "3;2;somebody;" + name + ";100;0;",
                            "Slot_1",       "-1;0;;;;;"};
    Values listed;
    // Names and values alternate in one flat list, so the even places hold the names.
    for (size_t i = 0; i < properties.size(); i += 2) listed.push_back(properties[i]);
    return {Ask::Create, name, true, true, 2, properties, listed, Bytes{}, "maker", Values{}};
}
Values Join(const std::string& name) { return {Ask::Join, name, "joiner", Values{}}; }
// What a user says after joining to show that its line works. Until a guest has spoken, the host
// is not told that it came.
const Values HERE{Ask::Here};

// Gives a new address at each call. The hall shares out much of what it allows by address, so
// visitors who should not count as neighbours need different ones.
std::string NewAddress() {
    static int machine = 0;
    return "machine " + std::to_string(++machine);
}

// Plays both ends of a connection: it speaks to the hall as a user and is the line on which the
// hall answers. Answers arrive by Send in the middle of a call to the hall and pile up in heard,
// where tests look for them. The hall is given a reference to it, so a visitor must stay where it
// is in memory; that is why tests keep them in a deque, a list or an optional and not in a vector.
class Visitor : RoomHall::Line {
public:
    std::vector<Values> heard;
    // When false, Send still records the message but reports failure, as a broken line would.
    bool takes = true;
    std::optional<size_t> waiting;  // set it, and its line carries only what the test takes off

    // Come is called while user_ is being initialised, and user_ is the last member, so everything
    // that Send touches exists by then. The messages are said in order; once the hall has closed
    // the line, the rest go nowhere.
    Visitor(RoomHall& hall, const std::vector<Values>& messages, const std::string& address = NewAddress())
        : hall_(hall), user_(&hall.Come(*this, address)) {
        for (const Values& message : messages) Say(message);
    }
    // Takes leave only if the hall hasn't closed the line itself, for then user_ is null and its
    // user must not be touched again.
    ~Visitor() override {
        if (user_) hall_.Go(*user_);
    }

    bool IsThere() const { return user_; }
    void Say(const Values& values) { SayBytes(Message(values)); }
    // The hall may close the line while it hears this, which makes user_ null. Tests may therefore
    // go on talking without asking first whether the visitor is still there.
    void SayBytes(const Bytes& bytes) {
        if (user_) hall_.Hear(*user_, bytes);
    }
    // Plays the network carrying bytes away. The minimum keeps the unsigned number from wrapping
    // below zero. The test must have set waiting before.
    void Take(size_t bytes) { *waiting -= std::min(*waiting, bytes); }
    // What the last message about the list says of each place, by its number; no values: there is no room.
    std::map<int, Values> LastNews() const {
        const auto last = std::find_if(heard.rbegin(), heard.rend(), [](const Values& message) {
            return message[0] == Value(Told::Lobby);
        });
        return last == heard.rend() ? std::map<int, Values>{} : NewsIn(*last);
    }
    // Replays the news in the order it came, so that for each place the latest word counts. If
    // place 3 is told as "room" and later as empty, "room" is not in the result. After a test
    // clears heard, this knows just what was told since.
    std::set<std::string> KnownRooms() const {
        std::map<int, Values> rooms;
        for (const Values& message : heard)
            if (message[0] == Value(Told::Lobby))
                for (auto& [place, room] : NewsIn(message)) rooms[place] = std::move(room);
        std::set<std::string> names;
        for (const auto& [place, room] : rooms)
            if (!room.empty()) names.insert(*room[0].As<std::string>());
        return names;
    }
    // Counts the messages as written, without the extra bytes for each message that Send adds to
    // waiting.
    size_t HeardBytes() const {
        size_t bytes = 0;
        for (const Values& message : heard) bytes += Wire::SizeOf(message);
        return bytes;
    }
    // None if there was no refusal. The error is at index 2 here, while TurnedAway has it at index
    // 1 and a text at index 2.
    RoomError Refusal() const {  // the last one
        const auto last = std::find_if(heard.rbegin(), heard.rend(), [](const Values& message) {
            return message[0] == Value(Told::Refused);
        });
        return last == heard.rend() ? RoomError::None : last->at(2).As<RoomError>().value();
    }
    int Count(Told told) const {
        return int(std::ranges::count(heard, Value(told), [](const Values& each) { return each[0]; }));
    }

private:
    // Takes apart one message about the list. Field 3 is packed, and holds two lists of equal
    // length: the places that changed and, at the same index, their entries. An entry is itself a
    // written message, and an empty one means that the place has no room now.
    static std::map<int, Values> NewsIn(const Values& message) {
        const Values changes =
            Wire::Read(Unpack(*message[3].As<Bytes>(), RoomLimits::MESSAGE_BYTES).value()).value();
        const auto places = *changes[0].As<std::vector<int>>();
        const auto entries = *changes[1].As<std::vector<Bytes>>();
        std::map<int, Values> news;
        for (size_t i = 0; i < places.size(); ++i)
            news[places[i]] = entries[i].empty() ? Values{} : Wire::Read(entries[i]).value();
        return news;
    }

    // Records the message first, even if the answer is that the line fails. While waiting is set,
    // the message also joins the queue, and the line fails as soon as the queue is longer than
    // QUEUE_BYTES.
    bool Send(const Bytes& message) override {
        EXPECT_LE(message.size(), RoomLimits::MESSAGE_BYTES);
        heard.push_back(Wire::Read(message).value());
        if (waiting) *waiting += message.size() + RoomLimits::BYTES_BESIDE_A_MESSAGE;
        return takes && Waiting() <= RoomLimits::QUEUE_BYTES;
    }
    size_t Waiting() const override { return waiting.value_or(0); }
    // Forgetting the user makes later talk a no-op and keeps the destructor from calling Go for
    // someone the hall has already let go.
    void Close() override { user_ = nullptr; }

    RoomHall& hall_;
    // Belongs to the hall, which gave a reference to it in Come. Null once the hall has closed the
    // line.
    RoomHall::User* user_;
};

// Each test gets a hall of its own, whose time moves only when the test calls Tick with a number
// of seconds. A test that doesn't tick does everything in one instant, so nothing that needs time
// is regained meanwhile. The hall outlives the visitors, which are locals of the test.
struct Hall : testing::Test {
    RoomHall hall;

    Hall() {
        hall.application = "game";
        hall.gameVersion = "1";
    }
};
}  // namespace

TEST_F(Hall, WhoIsNotAdmittedIsServedNothing) {
    hall.maxUsers = 2;
    Visitor host(hall, {Enter(), Create("room")});
    // Another application, another version, another protocol, and two who ask for something before
    // they enter.
    for (const Values& first :
         {Enter("other"), Enter("game", "2"), Values{Ask::Enter, 0}, Join("room"), Create("x")}) {
        // The second request must bring no answer, as the first one has already ended the visit.
        Visitor stranger(hall, {first, Join("room")});
        EXPECT_FALSE(stranger.IsThere());
        // Whatever was heard must be TurnedAway; to have heard nothing is fine as well.
        EXPECT_EQ(stranger.Count(Told::TurnedAway), int(stranger.heard.size()));
    }
    EXPECT_EQ(Visitor(hall, {Enter("game", "2")}).heard.at(0).at(2), Value("the server is for version 1"));
    // The host and the second fill the hall of two, so the third is one too many. The silent one
    // has a line but hasn't asked to enter.
    Visitor second(hall, {Enter()}), third(hall, {Enter()}), silent(hall, {});
    EXPECT_EQ(third.heard.at(0).at(1), Value(RoomError::TooManyUsers));
    hall.Tick(RoomLimits::SECONDS_TO_ENTER + 1);
    EXPECT_TRUE(second.IsThere() && !silent.IsThere() && silent.heard.empty());
    hall.Tick(1000);
    // Comes at 1000 seconds and must still be there a second before its time is up, so the time
    // runs from its own coming and not from the hall's start.
    const Visitor slow(hall, {});
    hall.Tick(1000 + RoomLimits::SECONDS_TO_ENTER - 1);
    EXPECT_TRUE(slow.IsThere()) << "each has that time";
}

TEST_F(Hall, ARoomHasTwoSeatsHoweverManyItsMakerWants) {
    for (const int wanted : {0, 2, 8}) {
        Values create = Create("room");
        // All three visitors go at the end of each round, which ends the room and frees its name
        // for the next one.
        create[4] = wanted;
        // Declared from left to right, and so they come in that order: the room exists before the
        // guest joins, and is full before the third tries.
        const Visitor host(hall, {Enter(), create}), guest(hall, {Enter(), Join("room"), HERE}),
            third(hall, {Enter(), Join("room")});
        EXPECT_EQ(guest.Count(Told::Joined), 1) << wanted;
        EXPECT_EQ(third.Count(Told::Joined), 0) << wanted;
        EXPECT_EQ(third.Refusal(), RoomError::Full) << wanted;
    }
}

TEST_F(Hall, NamesHoldPrintableTextOnly) {
    // On the left what a user sends, on the right what others may see. One '?' stands for one bad
    // character, not for each of its bytes: "\xc2\x9b" is two bytes and becomes a single '?'.
    const std::pair<const char*, const char*> TEXTS[] = {
        {"Zoë 龍 👊", "Zoë 龍 👊"},
        {"👩‍🚒", "👩‍🚒"},  // two and a joiner
        {"two\nlines\x7f", "two?lines?"},
        {"\x1b[2J", "?[2J"},
        {"\xc2\x9b\x32J", "?2J"},                   // the same in one letter
        {"\u202egnp\u2028", "?gnp?"},               // turned round, and a line's end
        {"\xff\xc0\x8a\xe2\x82", "?????"},          // no letters
        {"\xed\xa0\x80\xf4\x90\x80\x80", "?????"},  // nor these
    };
    for (const auto& [text, printable] : TEXTS) {
        Visitor host(hall, {Enter(), Create("room")}),
            guest(hall, {Enter(), Join("room"), {Ask::Name, text}});
        // The new name is the last field of the last message that the host heard.
        EXPECT_EQ(host.heard.back().back(), Value(printable));
        // A user's name is mended, but a room's name is not: a room whose name would need a change
        // is not made at all, so Joined is counted 1 or 0 times.
        const bool isPrintable = std::string(text) == printable;
        EXPECT_EQ(Visitor(hall, {Enter(), Create(text)}).Count(Told::Joined), isPrintable) << printable;
    }
}

TEST_F(Hall, OnlyTheMasterRules) {
    Visitor host(hall, {Enter(), Create("room")}), guest(hall, {Enter(), Join("room"), HERE});
    // Forgets the guest's coming, so that whatever is heard from here on would be an effect of
    // what the guest tries.
    host.heard.clear();
    guest.Say({Ask::Master, 2});
    guest.Say({Ask::Visible, false});
    // Player 1 is the host, so this would change the properties of somebody else.
    guest.Say({Ask::Properties, 1, Values{"lives", 0}, Values{}});
    EXPECT_TRUE(host.heard.empty());
    // Moves time on by a second, so that the list can take up the last change, and then asks a
    // newcomer, who is told the list as it enters.
    auto isListed = [&, seconds = 0]() mutable {
        hall.Tick(++seconds);
        return !Visitor(hall, {Enter()}).KnownRooms().empty();
    };
    EXPECT_TRUE(isListed());

    // Open and visible are separate: a closed room refuses whoever joins but stays in the list.
    host.Say({Ask::Open, false});
    EXPECT_EQ(Visitor(hall, {Enter(), Join("room")}).Refusal(), RoomError::Closed);
    EXPECT_TRUE(isListed());
    host.Say({Ask::Visible, false});
    EXPECT_FALSE(isListed());

    // Player 2 is the guest. The room is hidden at this point, so if the host's next request still
    // worked, the room would be back in the list.
    host.Say({Ask::Master, 2});
    host.Say({Ask::Visible, true});
    EXPECT_FALSE(isListed()) << "he rules no more";
    guest.Say({Ask::Visible, true});
    EXPECT_TRUE(isListed());
}

TEST_F(Hall, WhoExceedsALimitGoesAlone) {
    const Bytes kilobyte(1000);
    // Each makes the message for the given turn. Where the hall should count what is kept, the
    // name or number depends on the turn, since the same one again would replace the last and add
    // nothing.
    const std::pair<const char*, std::function<Values(int)>> EXCESSES[] = {
        {"a long name",
         [](int) {
             return Values{Ask::Name, std::string(999, 'x')};
         }},
        {"a long message",
         [](int) {
             return Values{Ask::Tell, 0, 0, Bytes(70000)};
         }},
        {"a flood",
         [](int) {
             return Values{Ask::Tell, 99, 0, Bytes{}};
         }},
        {"requests out of turn",
         [](int) {
             return Values{Ask::Open, false};
         }},
        {"kept messages",
         [&](int i) {
             return Values{Ask::Tell, 0, i + 1, kilobyte};
         }},
        {"own properties",
         [](int i) {
             return Values{Ask::Properties, 2, Values{std::to_string(i), 1}, Values{}};
         }},
        {"the room's",
         [&](int i) {
             return Values{Ask::Properties, 0, Values{std::to_string(i), kilobyte}, Values{}};
         }},
        {"lists",
         [](int) {
             return Values{Ask::Properties, 0, Values{"Mode", Values{1, 2}}, Values{}};
         }},
    };
    for (const auto& [what, message] : EXCESSES) {
        Visitor host(hall, {Enter(), Create("room")}), guest(hall, {Enter(), Join("room"), HERE});
        // No tick comes between, so the guest gets no allowance back. The bound of 40000 only ends
        // the loop should the hall put up with it.
        for (int i = 0; i < 40000 && guest.IsThere(); ++i) guest.Say(message(i));
        EXPECT_FALSE(guest.IsThere()) << what;
        // The room must still have space for this: what the guest had stored in it may not be
        // charged to those who stay.
        host.Say({Ask::Properties, 0, Values{"more", Bytes(4000)}, Values{}});
        EXPECT_TRUE(host.IsThere() && host.Count(Told::PlayerLeft) == 1) << what;
    }
    Visitor host(hall, {Enter(), Create("room")}), deaf(hall, {Enter(), Join("room")});
    // The next message to this one fails. That must cost it its own place, and not the place of
    // the host who is speaking.
    deaf.takes = false;
    host.Say({Ask::Tell, 0, 0, kilobyte});
    EXPECT_TRUE(host.IsThere() && !deaf.IsThere());
    // Two of three turns set a long value and the third takes it away, since an empty Value
    // removes a property. About 267 KB are written in all, but no more than 4098 bytes are there
    // at once.
    for (int i = 0; i < 100; ++i)
        host.Say({Ask::Properties, 0, Values{"long", i % 3 ? Value(Bytes(4000 + i)) : Value()}, Values{}});
    // 1.8 MB pass through in 6000 messages, yet at most two of 300 bytes are kept at a time, one
    // under 7 and one under 8.
    for (int i = 0; i < 3000; ++i)
        for (const Values& message : {Values{Ask::Tell, ToOthers, 7, Bytes(300)},
                                      {Ask::Forget, 7},
                                      {Ask::Tell, ToOthers, -8, Bytes(300)}})  // in place of the last one
            host.Say(message);
    EXPECT_TRUE(host.IsThere()) << "what is replaced or taken away doesn't count";
}

TEST_F(Hall, WhoVisitsManyRoomsBringsTheSameThingsEachTime) {
    const Visitor host(hall, {Enter(), Create("room")});
    Visitor guest(hall, {Enter()});
    // The 200 bytes come again on each visit, 10,000 in all. They must be taken off the account
    // when the guest leaves, or one who merely comes and goes would exceed a limit.
    for (int visit = 0; visit < 50; ++visit) {
        if (visit > 0) guest.Say({Ask::Leave});
        guest.Say({Ask::Join, "room", "guest", Values{"face", Bytes(200)}});
    }
    // The guest's number in the room is read from the answer to its last join.
    guest.Say({Ask::Properties, guest.heard.back()[2], Values{"hat", 1}, Values{}});
    EXPECT_TRUE(guest.IsThere());
    EXPECT_EQ(host.heard.back()[0], Value(Told::Properties));
}

// The host's line carries 50,000 bytes a second, while a guest sends 1400 or 20,000 messages of
// 230 bytes in that time, at least 322,000 bytes. The queue that grows is the host's, but the
// guest must go for it.
TEST_F(Hall, WhoFloodsASlowerLineGoesAndNotItsVictim) {
    for (const int aSecond : {1400, 20000}) {  // within its pace, and with all that it has saved up
        // The clock starts at 1400 and then at 20,000. Six visits of a minute at most keep the
        // first round far below the second, so time doesn't run backwards.
        double seconds = aSecond;
        hall.Tick(seconds);
        Visitor host(hall, {Enter(), Create("room")});
        // From here on the host's queue is counted; what it heard before is left out.
        host.waiting = 0;
        for (int visit = 0; visit < 6; ++visit) {
            Visitor guest(hall, {Enter(), Join("room")});
            for (int i = 1; guest.IsThere() && guest.Count(Told::Joined) && i < 60 * aSecond; ++i) {
                guest.Say({Ask::Tell, ToOthers, 0, Bytes(230)});
                // The clock moves by a second after each aSecond messages, for i starts at 1.
                if (i % aSecond != 0) continue;
                hall.Tick(++seconds);
                host.Take(50'000);
            }
            ASSERT_TRUE(host.IsThere()) << aSecond;
        }
        EXPECT_GE(host.Count(Told::PlayerLeft), 1);
    }
}

// The opposite case: 32 messages of 110 bytes, 15 times a second, make 52,800 bytes a second,
// which a fight may need. The guest's queue is never emptied, so here the fault is with the
// listener and the speaker must stay.
TEST_F(Hall, WhoTakesNothingGoesAndNotTheFullestFight) {
    Visitor host(hall, {Enter(), Create("room")}), guest(hall, {Enter(), Join("room")});
    guest.Say({Ask::Tell, ToOthers, 0, Bytes(1)});
    guest.waiting = 0;
    for (int tick = 0; tick < 15 * 60; ++tick) {
        hall.Tick(tick / 15.0);
        for (int fighter = 0; fighter < 32; ++fighter) host.Say({Ask::Tell, ToOthers, 0, Bytes(110)});
    }
    EXPECT_TRUE(host.IsThere() && !guest.IsThere());
}

TEST_F(Hall, ASlowOnlookerOutlastsRestlessRoomsAndGetsTheTrueList) {
    constexpr size_t ROOMS = 4000, RESTLESS = 32;  // the whole list is longer than a queue
    std::deque<Visitor> hosts;
    for (size_t i = 0; i < ROOMS; ++i)
        hosts.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry(std::to_string(i))});
    int tick = 100;
    hall.Tick(tick / 10.0);
    // Comes without entering, so that its queue can be counted from zero before it is sent the
    // list.
    Visitor slow(hall, {}), fast(hall, {Enter()});
    slow.waiting = 0;
    slow.Say(Enter());
    fast.heard.clear();
    // A tenth of a second, in which the slow line carries 20,000 bytes, or 200,000 a second.
    auto pass = [&] {
        hall.Tick(++tick / 10.0);
        slow.Take(20'000);
    };
    // For ten seconds 32 rooms change with every tick. The fast onlooker shows what that costs a
    // line which takes everything.
    for (; tick < 200; pass())
        for (size_t i = 0; i < RESTLESS; ++i) hosts[i].Say({Ask::Open, tick % 2 == 0});
    EXPECT_LT(fast.HeardBytes() / 10, 250'000u) << "a second";

    // The room "0" ends while the slow one may still have old news queued. In the 80 quiet seconds
    // that follow it must catch up and learn of this too.
    hosts.pop_front();
    while (tick < 1000) pass();
    ASSERT_TRUE(slow.IsThere());
    EXPECT_EQ(slow.KnownRooms().size(), ROOMS - 1);
    EXPECT_FALSE(slow.KnownRooms().contains("0"));
}

// 4800 visitors from one address come, make a room each and go within a minute. Neither the
// onlooker's line nor the log may grow in proportion.
TEST_F(Hall, ComingAgainGivesAnAddressNoMore) {
    constexpr int SECONDS = 60;
    int lines = 0;
    // The listener refers to the local count, so it has to be removed before the test ends.
    const int listener = Log::AddListener([&](Log::Type, const std::string&) { ++lines; });
    Visitor onlooker(hall, {Enter()}), neighbour(hall, {Enter()}, "restless");
    onlooker.heard.clear();
    for (int tick = 1; tick <= SECONDS * 10; ++tick) {
        // Ends with each turn, after the tick, so the rooms are there when the hall looks at its
        // list and gone before the next eight come.
        std::list<Visitor> restless;
        for (int i = 0; i < 8; ++i)
            restless.emplace_back(
                hall, std::vector{Enter(), CreateWithLongestEntry(std::to_string(8 * tick + i))}, "restless");
        hall.Tick(tick / 10.0);
    }
    Log::RemoveListener(listener);
    EXPECT_LT(onlooker.HeardBytes() / SECONDS, 1'000u);
    EXPECT_LT(lines, 300);

    const Visitor other(hall, {Enter(), Create("other")});
    // This one sat quietly through it all, but its address has used up its share. Its room is put
    // off and not refused: it comes with a later tick, without being asked for again.
    neighbour.Say(Create("neighbour"));
    EXPECT_EQ(other.Count(Told::Joined), 1);
    EXPECT_EQ(neighbour.Count(Told::Joined), 0);
    hall.Tick(SECONDS + 1);
    EXPECT_EQ(neighbour.Count(Told::Joined), 1) << "it only waits";
}

TEST_F(Hall, TheRoomsOfOneAddressMakeNoLongList) {
    std::deque<Visitor> hosts;
    for (int i = 0; i < RoomLimits::PEERS_OF_AN_ADDRESS; ++i)
        hosts.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry(std::to_string(i))}, "stranger");
    // Gives the hall 29 seconds to list them, should it not do so at once.
    for (double seconds = 1; seconds < 30; ++seconds) hall.Tick(seconds);
    const Visitor newcomer(hall, {Enter()});
    // All the rooms must be known, but in less than 12,000 bytes, although each asked for the
    // longest entry.
    EXPECT_EQ(newcomer.KnownRooms().size(), hosts.size());
    EXPECT_LT(newcomer.HeardBytes(), 12'000u);
}

TEST_F(Hall, TheListShowsWhatIsShortAndFollowsIt) {
    const Visitor onlooker(hall, {Enter()});
    // The listed names hold three oddities: "a" has a value too long to show, it is named twice,
    // and "c" doesn't exist yet.
    Visitor host(hall, {Enter(), Values{Ask::Create, "room", true, true, 2, Values{"a", Bytes(2000), "b", 1},
                                        Values{"a", "a", "b", "c"}, Bytes{}, "maker", Values{}}});
    double seconds = 0;
    // The listed properties are the last field of an entry, and the only room is at place 0.
    auto shown = [&] {
        hall.Tick(++seconds);
        return onlooker.LastNews().at(0).back();
    };
    EXPECT_EQ(shown(), Value(Values{"b", 1}));
    host.Say({Ask::Properties, 0, Values{"a", 2, "c", 3}, Values{}});
    // "a" is short enough now and appears once, although it was named twice. The order is that of
    // the listed names.
    EXPECT_EQ(shown(), Value(Values{"a", 2, "b", 1, "c", 3}));
    host.Say({Ask::Properties, 0, Values{"a", Value()}, Values{}});
    EXPECT_EQ(shown(), Value(Values{"b", 1, "c", 3}));
}

TEST_F(Hall, WhatTakesLongCountsForMore) {
    struct Kept {
        int messages;
        size_t bytes;
    };
    // Many tiny messages and a few big ones: both the number and the size must have their price.
    for (const Kept kept : {Kept{2000, 1}, Kept{5, 50'000}}) {
        Visitor host(hall, {Enter(), Create("room")}), guest(hall, {Enter()});
        for (int i = 1; i <= kept.messages; ++i) host.Say({Ask::Tell, ToOthers, i, Bytes(kept.bytes)});
        // Each join makes the hall tell all kept messages again. As no time passes, the guest's
        // allowance runs out after fewer than ten of the 50 joins.
        for (int i = 0; i < 50; ++i)
            for (const Values& message : {Join("room"), Values{Ask::Leave}}) guest.Say(message);
        EXPECT_LT(guest.Count(Told::Joined), 10) << "each time it is told all that";
    }

    Visitor host(hall, {Enter(), Create("room")});
    Values many;
    // A thousand properties in one message are a lot of work for one request, so fewer than 50
    // such messages must be enough to lose the host its line.
    for (int i = 0; i < 1000; ++i) many.insert(many.end(), {Value(std::to_string(i)), Value(i)});
    int changes = 0;
    while (host.IsThere() && ++changes < 100) host.Say({Ask::Properties, 0, many, Values{}});
    EXPECT_LT(changes, 50);
}

// Sixteen rooms of one address change at every tick and compete with a neighbour for the same
// share of the list. The neighbour makes its room after 10 seconds, and has 20 more for it to
// appear.
TEST_F(Hall, RestlessRoomsKeepNoNeighboursChangeOutOfTheList) {
    const Visitor onlooker(hall, {Enter()});
    std::deque<Visitor> restless;
    for (char name = 'a'; name < 'q'; ++name)
        restless.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry({name})}, "shared");
    Visitor quiet(hall, {Enter()}, "shared");
    for (int tick = 0; tick < 300 && !onlooker.KnownRooms().contains("quiet"); ++tick) {
        if (tick == 100) quiet.Say(Create("quiet"));
        for (Visitor& each : restless) each.Say({Ask::Open, tick % 2 == 0});
        hall.Tick(tick / 10.0);
    }
    EXPECT_TRUE(onlooker.KnownRooms().contains("quiet"));
}

TEST_F(Hall, NeighboursAreServedInTheOrderOfTheirWaiting) {
    const RoomPassword password("RIGHT", "locked");
    const Visitor host(hall, {Enter(), Create("locked", password.Lock())});
    struct Case {
        const char* what;
        Told answer;
        // The messages of one try. A try is finished when one more answer of the given kind has
        // come.
        std::function<std::vector<Values>(const std::string& name)> tries;
    };
    const Case CASES[] = {
        {"rooms", Told::Joined,
         [](const std::string& name) {
             return std::vector{Values{Ask::Leave}, Create(name)};
         }},
        {"passwords", Told::Refused,
         [](const std::string&) {
             return std::vector{Join("locked"), Values{Ask::Prove, Bytes(64)}};
         }},
    };
    double seconds = 0;
    for (const auto& [what, answer, tries] : CASES) {
        std::deque<Visitor> users;
        // The name of the case serves as the address, so the five are neighbours, and the second
        // case doesn't inherit what the first one used up.
        for (int i = 0; i < 5; ++i) users.emplace_back(hall, std::vector<Values>{Enter()}, what);
        std::array<int, 5> count{};
        for (const double end = seconds + 100; seconds < end; seconds += 0.1) {
            for (size_t i = 0; i < users.size(); ++i) {
                // One try at a time: the next one waits for the answer to the last.
                if (users[i].Count(answer) < count[i]) continue;
                for (const Values& message : tries(std::to_string(i))) users[i].Say(message);
                ++count[i];
            }
            hall.Tick(seconds);
        }
        // If the luckiest made 21 tries, the others need at least 11. Serving whoever asks first
        // after each tick would leave some far behind.
        EXPECT_GT(std::ranges::min(count), std::ranges::max(count) / 2) << what;
    }
}

TEST_F(Hall, WhoFallsSilentAsHeComesKeepsNobodyOut) {
    const RoomPassword password("RIGHT", "room");
    for (const bool isLocked : {false, true}) {
        // Clears what was heard, so that the checks that follow speak of this try alone. For a
        // locked room the answer carries a challenge to be signed; if it is a refusal instead,
        // there is nothing to sign.
        auto join = [&](Visitor& visitor, const RoomPassword& key) {
            visitor.heard.clear();
            visitor.Say(Join("room"));
            if (!isLocked) return;
            const auto challenge = visitor.heard.back().at(1).As<Bytes>();
            if (challenge) visitor.Say({Ask::Prove, key.Sign(*challenge)});
        };
        double seconds = isLocked ? 1000 : 0;
        hall.Tick(seconds);
        Visitor host(hall, {Enter(), Create("room", isLocked ? password.Lock() : Bytes{})});
        Visitor silent(hall, {Enter()}, "theirs"), neighbour(hall, {Enter()}, "theirs");
        join(silent, password);
        EXPECT_EQ(silent.Count(Told::Joined), 1);
        // The silent one has a seat but hasn't spoken in it. For the first moments the seat is
        // kept for it, even against its neighbour.
        hall.Tick(seconds += 1);
        join(neighbour, password);
        EXPECT_EQ(neighbour.Refusal(), RoomError::Full) << "a bad line needs a moment";
        hall.Tick(seconds += RoomLimits::SECONDS_TO_SPEAK);
        // The silent one's time is over, so its seat can be taken, but a wrong password must not
        // drive it out.
        if (isLocked) join(neighbour, RoomPassword("WRONG", "room"));
        EXPECT_EQ(silent.Count(Told::Left), 0);
        EXPECT_EQ(host.Count(Told::PlayerCame), 0) << "so his seat is free in the list";

        // Now somebody who may come in does, and so the silent one is put out and told that the
        // room is full.
        hall.Tick(seconds += 2);
        join(neighbour, password);
        EXPECT_EQ(neighbour.Count(Told::Joined), 1);
        EXPECT_EQ(silent.Count(Told::Left), 1);
        EXPECT_EQ(silent.Refusal(), RoomError::Full);
        silent.Say(HERE);  // too late
        neighbour.Say(HERE);
        EXPECT_EQ(host.Count(Told::PlayerCame), 1);
        // The neighbour has spoken, so its seat can't be taken from it in the same way.
        join(silent, password);
        EXPECT_EQ(silent.Refusal(), RoomError::Full);
        neighbour.Say({Ask::Leave});
        join(silent, password);
        silent.Say(HERE);
        EXPECT_EQ(host.Count(Told::PlayerCame), 2) << "his line came back";
    }
}

TEST_F(Hall, ARoomEndsWithTheLastOneWhoHasSpokenInIt) {
    // Optional, so that the host can be made to go in the middle of the test.
    std::optional<Visitor> host;
    host.emplace(hall, std::vector{Enter(), Create("room")});
    Visitor silent(hall, {Enter(), Join("room")});
    // Player 2 hasn't spoken yet, so it can't be made the master, and nobody is told of one.
    host->Say({Ask::Master, 2});
    EXPECT_EQ(host->Count(Told::Master), 0);
    host.reset();
    EXPECT_EQ(hall.RoomCount(), 0u);
    EXPECT_EQ(silent.Refusal(), RoomError::NotFound);
    // The name is free again at once. The first Joined was for the old room, the second is for
    // this one.
    silent.Say(Create("room"));
    EXPECT_EQ(silent.Count(Told::Joined), 2);
}

TEST_F(Hall, NeighboursWhoTakeTurnsInSilenceKeepNobodyOut) {
    const Visitor host(hall, {Enter(), Create("room")});
    // Enough turns of a second each to outlast the time that one silent guest is allowed.
    constexpr int LONG = int(RoomLimits::SECONDS_TO_SPEAK) + 2;
    std::deque<Visitor> strangers;
    for (int i = 0; i < LONG; ++i) strangers.emplace_back(hall, std::vector<Values>{Enter()}, "strange");
    for (int second = 0; second < LONG; ++second) {
        hall.Tick(second);
        strangers[size_t(second)].Say(Join("room"));
    }
    EXPECT_GT(strangers.back().Count(Told::Joined), 0);
    // The last stranger sat down in this very second, yet someone from elsewhere gets in at once.
    // Strangers who relieve each other therefore don't start the time of silence anew.
    const Visitor friendly(hall, {Enter(), Join("room"), HERE});
    EXPECT_EQ(host.Count(Told::PlayerCame), 1);
}

TEST_F(Hall, ARoomDoesNotStayFullInTheListOfWhoHasUsedUpItsShare) {
    const Visitor onlooker(hall, {Enter()}), host(hall, {Enter(), Create("room")});
    Visitor guest(hall, {Enter(), Join("room"), HERE}, "restless");
    // Gives the name and the number of players from the latest news of place 0.
    auto lastInList = [&](double seconds) {
        hall.Tick(seconds);
        const Values room = onlooker.LastNews().at(0);
        return std::pair(room[0].As<std::string>().value(), room[3].As<int>().value());
    };
    EXPECT_EQ(lastInList(1), std::pair(std::string("room"), 2));
    std::deque<Visitor> neighbours;
    // Three long entries from the guest's address use up what that address may change in the list.
    for (const char* name : {"a", "b", "c"})
        neighbours.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry(name)}, "restless");
    hall.Tick(1.1);
    // The guest's going must show a tenth of a second later all the same: the room is the host's,
    // and would look full to everybody until then.
    guest.Say({Ask::Leave});
    EXPECT_EQ(lastInList(1.2), std::pair(std::string("room"), 1));
}

TEST_F(Hall, NobodyErasesWhatAnotherHasKept) {
    Visitor host(hall, {Enter(), Create("room"), {Ask::Tell, 0, 7, Bytes(1)}, {Ask::Tell, 0, -8, Bytes(1)}});
    Visitor(hall, {Enter(), Join("room"), {Ask::Forget, 7}, {Ask::Tell, 0, -8, Bytes(1)}});
    EXPECT_EQ(Visitor(hall, {Enter(), Join("room")}).Count(Told::Message), 2);
    host.Say({Ask::Forget, 8});
    EXPECT_EQ(Visitor(hall, {Enter(), Join("room")}).Count(Told::Message), 1);
}

TEST_F(Hall, TheLobbyGetsALongListInPiecesAndThenOnlyWhatChanges) {
    std::list<Visitor> hosts;
    // Each name has 100 bytes or more, so the names alone make over 100 KB.
    for (int i = 0; i < 1000; ++i)
        hosts.emplace_back(hall, std::vector{Enter(), Create(std::string(99, 'r') + std::to_string(i))});
    hall.Tick(1);
    Visitor looker(hall, {Enter()});
    EXPECT_EQ(looker.KnownRooms().size(), 1000u);

    looker.heard.clear();
    hosts.front().Say({Ask::Properties, 0, Values{"Mode", 2}, Values{}});
    // The name is not among the listed ones, so this change doesn't concern the lobby, and the
    // only news is of the first room.
    hosts.back().Say({Ask::Properties, 0, Values{"unlisted", 2}, Values{}});
    hall.Tick(2);
    ASSERT_EQ(looker.heard.size(), 1u);
    EXPECT_EQ(looker.LastNews().size(), 1u);
}

TEST_F(Hall, AllOnlookersTogetherGetAShareOfTheLineAndKnowTheTruthSoonAfter) {
    constexpr int ADDRESSES = 50, EACH = 20, SECONDS = 20;
    std::deque<Visitor> restless, onlookers;
    for (int i = 0; i < ADDRESSES * EACH; ++i)
        onlookers.emplace_back(hall, std::vector<Values>{Enter()},
                               "onlooker " + std::to_string(i % ADDRESSES));
    for (int i = 0; i < 16; ++i)
        restless.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry("r" + std::to_string(i))});
    // Adds up and clears what was heard, and checks that nobody was left without any news, since
    // saving on the total must not starve some.
    auto heardBytes = [&] {
        size_t bytes = 0;
        for (Visitor& each : onlookers) {
            bytes += each.HeardBytes();
            EXPECT_FALSE(each.heard.empty());
            each.heard.clear();
        }
        return bytes;
    };
    int tick = 0;
    for (; tick < 10 * SECONDS; ++tick) {
        for (Visitor& each : restless) each.Say({Ask::Open, tick % 2 == 0});
        hall.Tick(tick / 10.0);
    }
    // The 1000 onlookers together, not each of them, must stay within the hall's rate, with a
    // fifth more allowed.
    EXPECT_LT(double(heardBytes()) / SECONDS, 1.2 * RoomLimits::NEWS_BYTES_A_SECOND);
    restless.clear();
    Visitor late(hall, {Enter(), Create("late")});
    // Ten more seconds, with the clock going on from where the noise stopped, for all onlookers to
    // learn that the noisy rooms are gone and one is new.
    for (const int end = tick + 100; tick < end; ++tick) hall.Tick(tick / 10.0);
    for (const Visitor& each : onlookers) ASSERT_EQ(each.KnownRooms(), std::set<std::string>{"late"});
}

TEST_F(Hall, WhoSitsInTheLobbyHearsOfNewRoomsWhateverNoiseThereIs) {
    constexpr int SITTERS = 300, COMERS_A_SECOND = 5, NOISY_ADDRESSES = 10, SECONDS = 40;
    std::deque<Visitor> sitters, noisy, comers, hosts;
    for (int i = 0; i < SITTERS; ++i) sitters.emplace_back(hall, std::vector<Values>{Enter()});
    for (int i = 0; i < NOISY_ADDRESSES * RoomLimits::PEERS_OF_AN_ADDRESS; ++i)
        noisy.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry("noise " + std::to_string(i))},
                           "noisy " + std::to_string(i % NOISY_ADDRESSES));
    // Seeded alike in each run, so the noise is the same each time.
    std::mt19937 luck;
    for (int tick = 0; tick < 10 * SECONDS; ++tick) {
        for (int i = 0; i < 2 * NOISY_ADDRESSES; ++i) {  // 6 KB a second from each
            Bytes text(240);
            for (uint8_t& each : text) each = uint8_t(luck());
            noisy[luck() % noisy.size()].Say({Ask::Properties, 0, Values{"a", text}, Values{}});
        }
        // Once a second, last second's comers go, a new room opens and five others come, who need
        // the whole list while the sitters need just the news.
        if (tick % 10 == 0) {
            comers.clear();
            hosts.emplace_back(hall, std::vector{Enter(), CreateAsAGame("new " + std::to_string(tick / 10))});
            for (int i = 0; i < COMERS_A_SECOND; ++i) comers.emplace_back(hall, std::vector<Values>{Enter()});
        }
        hall.Tick(tick / 10.0);
    }
    for (const Visitor& each : sitters) {
        const std::set<std::string> known = each.KnownRooms();
        // Rooms "new 0" to "new 34" must be known to each sitter. The last five are too young to
        // demand it.
        for (int i = 0; i < SECONDS - 5; ++i) ASSERT_TRUE(known.contains("new " + std::to_string(i))) << i;
    }
}

TEST_F(Hall, WhoComesBackFromARoomIsToldWhatHasChanged) {
    const Visitor other(hall, {Enter(), CreateWithLongestEntry("other")});
    double seconds = 0;
    Visitor visitor(hall, {Enter()});
    // One change while the visitor is away, and then so many that they take far more to tell.
    for (const size_t rooms : {size_t(1), size_t(2000)}) {
        hall.Tick(++seconds);
        ASSERT_TRUE(visitor.KnownRooms().contains("other"));
        std::deque<Visitor> gone;
        for (size_t i = 0; i < rooms; ++i)
            gone.emplace_back(hall, std::vector{Enter(), Create("gone " + std::to_string(i))});
        hall.Tick(++seconds);
        ASSERT_EQ(visitor.KnownRooms().size(), rooms + 1);
        // In a room of its own the visitor is out of the lobby, and the other rooms end in the
        // meantime.
        visitor.Say(Create("own"));
        gone.clear();
        hall.Tick(++seconds);
        const size_t before = visitor.HeardBytes();
        visitor.Say({Ask::Leave});
        hall.Tick(++seconds);
        // Looks at everything heard since the start, so the rooms that ended must have been told
        // as gone, however many there were.
        EXPECT_EQ(visitor.KnownRooms(), std::set<std::string>{"other"}) << rooms;
        if (rooms == 1) {
            EXPECT_LT(visitor.HeardBytes() - before, 500u) << "nothing that it knew";
        }
    }
}

TEST_F(Hall, NewcomersAreToldWhatThereIsHoweverMuchThereWas) {
    constexpr int ROOMS = 100, CLOSED = 2500;
    std::deque<Visitor> hosts;
    for (int i = 0; i < ROOMS; ++i)
        hosts.emplace_back(hall, std::vector{Enter(), CreateWithLongestEntry(std::to_string(i))});
    for (int i = 0; i < CLOSED; ++i) {
        // Lives through one tick, so the hall can list it, and ends before the next one opens.
        const Visitor host(hall, {Enter(), Create("closed " + std::to_string(i))});
        hall.Tick(i / 10.0);
    }
    hall.Tick(CLOSED / 10.0);
    const Visitor newcomer(hall, {Enter()});
    hall.Tick(CLOSED / 10.0 + 1);
    EXPECT_EQ(newcomer.KnownRooms().size(), size_t(ROOMS));
    // At most 1300 bytes for each of the 100 rooms that exist, which leaves no space for the 2500
    // that don't.
    EXPECT_LT(newcomer.HeardBytes(), size_t(ROOMS) * 1300);
}

TEST_F(Hall, WhoComesWithManyOthersSoonKnowsAllRooms) {
    constexpr int ROOMS = 500, TICKS = 50, COMERS_IN_A_TICK = 4;
    std::deque<Visitor> hosts, comers;
    for (int i = 0; i < ROOMS; ++i)
        hosts.emplace_back(hall, std::vector{Enter(), CreateAsAGame("room " + std::to_string(i))});
    for (int tick = 0; tick < TICKS; ++tick) {
        // Opened just before the comers enter, so even the newest room must reach them with the
        // same tick.
        hosts.emplace_back(hall, std::vector{Enter(), CreateAsAGame("late " + std::to_string(tick))});
        const size_t before = comers.size();
        for (int i = 0; i < COMERS_IN_A_TICK; ++i) comers.emplace_back(hall, std::vector<Values>{Enter()});
        hall.Tick(tick / 10.0);
        // Looks only at those who came in this tick, so that nobody has had a second one to catch
        // up.
        for (size_t i = before; i < comers.size(); ++i)
            ASSERT_EQ(comers[i].KnownRooms().size(), hosts.size()) << tick;
    }
}

TEST_F(Hall, AThousandWrongPasswordsTakeTheirTimeAndOpenNothing) {
    // The third has the right password but another room's name, for a key is made from both.
    const RoomPassword right("RIGHT", "room"), wrong("WRONG", "room"), ofOtherRoom("RIGHT", "other");
    Visitor host(hall, {Enter(), Create("room", right.Lock())}), guesser(hall, {Enter()}, "10.0.0.66");
    // Asks to join and gives back the challenge, which must come at once and not with a later
    // tick.
    auto knock = [](Visitor& visitor) {
        visitor.Say(Join("room"));
        return visitor.heard.back().at(1).As<Bytes>().value();
    };
    // A signature made with the right key, but for another challenge, as if it had been listened
    // to and sent again.
    const Bytes overheard = right.Sign(RoomPassword::NewChallenge());
    double seconds = 0;
    for (int i = 0; i < 1000; ++i) {
        const Bytes challenge = knock(guesser);
        guesser.heard.clear();
        guesser.Say(
            {Ask::Prove, i % 3 == 0 ? overheard : (i % 3 == 1 ? wrong : ofOtherRoom).Sign(challenge)});
        // The refusal may be held back, so time moves on in quarters of a second until it comes.
        // The bound of 2000 seconds keeps a lost answer from hanging the test.
        while (guesser.IsThere() && !guesser.Count(Told::Refused) && seconds < 2000)
            hall.Tick(seconds += 0.25);
        ASSERT_EQ(guesser.Count(Told::Refused), 1);
    }
    // A thousand tries have 999 pauses between them, since the first has none before it.
    EXPECT_GE(seconds, 999 * RoomLimits::SECONDS_AFTER_WRONG_PASSWORD);
    EXPECT_EQ(host.Count(Told::PlayerCame), 0);

    Visitor invited(hall, {Enter()});
    invited.Say({Ask::Prove, right.Sign(knock(invited))});
    EXPECT_EQ(invited.Count(Told::Joined), 1) << "another address doesn't wait";
}

TEST_F(Hall, MutatedMessagesHarmNobodyElse) {
    const QuietErrors quiet;
    const RoomPassword password("RIGHT", "theirs");
    Visitor host(hall, {Enter(), Create("theirs", password.Lock())});
    host.heard.clear();
    Mutator mutator(1);
    for (const char* room : {"ours", "theirs"}) mutator.LearnText(room);
    // Examples of the requests, so that the mutated ones are close enough to real messages to get
    // past the reading.
    for (const Values& message :
         {Enter(), Create("ours"), Create("locked", password.Lock()), Join("ours"), Join("theirs"),
          Values{Ask::Prove, Bytes(64)}, Values{Ask::Leave}, Values{Ask::Name, "n"}, Values{Ask::Master, 2},
          Values{Ask::Open, true}, Values{Ask::Visible, true}, Values{Ask::Forget, 7},
          Values{Ask::Tell, -1, -7, Bytes(9)},
          Values{Ask::Properties, 0, Values{"Mode", 2.f, "Level", 3}, Values{"Mode", 1}}})
        mutator.Learn(Message(message));

    // Four at a time, so that they can meet in "ours". Whoever has been put out is replaced by a
    // newcomer from a new address when its turn comes again.
    std::array<std::optional<Visitor>, 4> strangers;
    for (size_t i = 0; i < 100'000; ++i) {
        auto& stranger = strangers[i % strangers.size()];
        // Whoever comes first makes "ours"; for the others the name is taken, and they join it
        // instead.
        if (!stranger || !stranger->IsThere())
            stranger.emplace(hall, std::vector{Enter(), Create("ours"), Join("ours")});
        stranger->SayBytes(mutator.Next());
        // Keeps a hundred thousand answers from piling up in memory.
        stranger->heard.clear();
        // Every tenth message moves time by a tenth of a second, so allowances are regained and
        // waiting requests are served in between.
        if (i % 10 == 0) hall.Tick(double(i) / 100);
    }
    // They go before the counting, so that whatever is then left beside the host and its room was
    // forgotten by the hall.
    for (auto& stranger : strangers) stranger.reset();
    EXPECT_TRUE(host.IsThere() && host.heard.empty());
    EXPECT_EQ(hall.UserCount(), 1u);
    EXPECT_EQ(hall.RoomCount(), 1u);
}
