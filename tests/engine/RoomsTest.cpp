/*
 * Plays several machines in one process and checks what they tell each other about rooms, players,
 * properties and shared objects. SecondMachine::Do runs code as another machine, while calls
 * outside it belong to the first. Messages mostly wait until Rooms::Deliver, so the tests act,
 * deliver and then compare, sometimes looking before the delivery to see what must not have
 * happened yet. Calls sent through a NetView end in Boxer, which writes down what it hears. The
 * fixture gathers warnings in complaints and resets world and rooms after each test, as both are
 * shared by the whole process.
 */
#include <gmock/gmock.h>

#include "engine/log/Log.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/RoomGuard.h"
#include "engine/service/Wire.h"
#include "engine/service/hall/Packing.h"
#include "engine/service/hall/RoomLimits.h"
#include "tests/support/TwoMachines.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
struct Punch {
    int strength = 0;
    float reach = 0;
};
// The strength travels as one byte, so 300 is reported as out of range. Read has to take the parts
// in the same order.
void Write(ByteWriter& out, const Punch& punch) { out.Byte(punch.strength), out.Float(punch.reach); }
void Read(ByteReader& in, Punch& punch) { punch.strength = in.Byte(), punch.reach = in.Float(); }

// In place of a server: says what the test has it say, or nothing.
struct Liar : RoomLink {
    std::vector<Bytes> lies;
    bool isOpen = true;
    bool IsOpen() const override { return isOpen; }
    // Requests vanish here, so a connection through this link waits until the test queues an
    // answer.
    void Send(Bytes) override {}
    std::optional<Bytes> Receive() override {
        if (lies.empty()) return {};
        const Bytes next = lies.front();
        // One message for each call, in the order they were queued; an empty queue reads as
        // nothing having arrived.
        lies.erase(lies.begin());
        return next;
    }
    int Ping() const override { return 0; }
    void Close() override { isOpen = false; }
};
}  // namespace

// Keeps a diary of the calls that reach it, so tests can compare which came, how often and in what
// order. The life and the punches travel as state instead, without leaving a trace in the diary.
class Boxer : public Component, public SharedState {
public:
    std::string heard;
    float life = 100;
    std::vector<Punch> punches;

    void RPCHit(Punch punch, Vector2 from, std::string word) {
        // The place is cut to a whole number: "hey" with strength 7 from x = 8 becomes "hey7@8 ".
        heard += word + std::to_string(punch.strength) + "@" + std::to_string(int(from.x)) + " ";
    }
    void RPCAsk() { heard += "asked "; }
    void Secret() { heard += "secret "; }
    // ReadState has to take the values in this very order.
    void WriteState(ValueStream& out) override { out.Write(life, punches); }
    void ReadState(ValueStream& in) override { in.Read(life, punches); }
    DESCRIBED
};
// Secret is described like the other two but lacks their RPC prefix, and a message that calls it
// must be turned away.
DESCRIBE(Boxer, Component, FIELDS(life), METHODS(RPCHit, RPCAsk, Secret))

class RoomsTest : public testing::Test {
protected:
    RoomsTest() {
        RegisterTypes<Boxer, NetView>();
        Content::AddTemplate("Boxer", R"({"components": {"Boxer": {}, "NetView": {}}})");
        // The type travels under this number. One registration serves all machines, since they
        // share the process.
        Wire::Register<Punch>(80, Write, Read);
        // Everything but plain log lines is collected, so a test can demand that nothing was
        // complained about.
        listener_ = Log::AddListener([this](Log::Type type, const std::string& text) {
            if (type != Log::Type::Log) complaints += text + "\n";
        });
    }
    ~RoomsTest() override {
        World::Clear(true);
        Rooms::Reset();
        // The listener holds a pointer to the fixture, so it has to go before the fixture does.
        Log::RemoveListener(listener_);
    }
    // Relies on the spawn succeeding; where it may yield nothing, tests call Rooms::Spawn
    // themselves.
    static Boxer& SpawnBoxer() { return *Rooms::Spawn("Boxer", {3, 4})->Get<Boxer>(); }

    std::string complaints;

private:
    int listener_;
};

TEST_F(RoomsTest, OfflineEverythingHappensInTheCall) {
    Boxer& early = SpawnBoxer();
    early.Get<NetView>()->Send(To::All, "RPCAsk");
    EXPECT_EQ(early.heard, "") << "without a room, sending is silent";

    Object listener;
    std::string story;
    // Creates the room from within the event, so connecting, creating and joining are all over
    // when SetOffline returns.
    Rooms::CONNECTED.Add(listener, [&] { story += "connected ", Rooms::Create("offline_room"); });
    Rooms::JOINED.Add(listener, [&] { story += "joined "; });
    Rooms::ROOM_CHANGED.Add(listener, [&](const Properties& changes) { story += changes.begin()->first; });
    // Being paused must not hold anything back offline, as the story below is complete without a
    // single Deliver.
    Rooms::SetPaused(true);
    Rooms::SetOffline(true);
    EXPECT_TRUE(Rooms::InRoom() && Rooms::IsMaster() && Rooms::Others().empty());
    Rooms::ChangeRoom({{"Level", 2}});
    EXPECT_EQ(story, "connected joined Level");

    Boxer& boxer = SpawnBoxer();
    NetView& view = *boxer.Get<NetView>();
    EXPECT_TRUE(view.IsMine() && view.Id() > 0 && Rooms::FindView(view.Id()) == &view);
    // Four calls but three entries: the one to the others finds nobody.
    for (To to : {To::All, To::AllInOrder, To::Master, To::Others}) view.Send(to, "RPCAsk");
    EXPECT_EQ(boxer.heard, "asked asked asked ");
    Rooms::CheckBytes(true);
    // A Vector3 is sent where the method takes a Vector2, and still its x arrives.
    view.Send(To::All, "RPCHit", Punch{7, 1.5f}, Vector3(8, 9), "hey");
    EXPECT_THAT(boxer.heard, HasSubstr("hey7@8"));
    EXPECT_EQ(complaints, "");
    // Nobody is there to receive it, yet with the check of bytes switched on the strength that
    // doesn't fit into a byte is reported.
    view.Send(To::Others, "RPCHit", Punch{300, 0}, Vector2(), "");
    EXPECT_THAT(complaints, HasSubstr("out of range"));
}

TEST_F(RoomsTest, OfSeveralWishesForARoomTheLastCounts) {
    RoomHall hall;
    // Has to come before Connect, which asks the service for a link; each machine opens its own to
    // the same hall.
    Rooms::SetService([&](const Rooms::Settings&) { return hall.Open(); });
    Rooms::Connect({});
    const Rooms::SecondMachine hosts[2];
    for (const auto& host : hosts) host.Do([] { Rooms::Connect({}); });
    Rooms::Deliver();
    // Comparing the address with the start of the array tells which host it is: the first creates
    // "first", the other "last".
    for (const auto& host : hosts) host.Do([&] { Rooms::Create(&host == hosts ? "first" : "last"); });
    Object listener;
    std::string story;
    Rooms::JOINED.Add(listener, [&] { story += Rooms::Name(); });
    Rooms::JOIN_FAILED.Add(listener, [&](RoomError) { story += "failed "; });
    for (const char* first : {"first", "missing"}) {
        // Holds the answers back, so that all the wishes are made before the first of them is
        // settled.
        Rooms::SetPaused(true);  // the answers are late
        Rooms::Join(first);
        Rooms::Leave();
        Rooms::Join("missing");
        Rooms::Join("last");
        Rooms::SetPaused(false);
        for (int i = 0; i < 3; ++i) Rooms::Deliver();
        // Neither the success of the overtaken join nor the failure of the missing room is told,
        // as the story would contain them.
        EXPECT_EQ(std::exchange(story, ""), "last") << first;
        Rooms::Leave();
        Rooms::Deliver();
    }
    Rooms::SetPaused(true);
    for (const char* room : {"first", "last"}) Rooms::Join(room);
    // Leaving is a wish too and, being the last, outdoes both joins before it.
    Rooms::Leave();
    Rooms::SetPaused(false);
    for (int i = 0; i < 4; ++i) Rooms::Deliver();
    EXPECT_FALSE(Rooms::InRoom()) << "in the end he wanted none";
    EXPECT_EQ(complaints, "");
}

TEST_F(RoomsTest, ARoomWithAPasswordOpensToWhoKnowsIt) {
    RoomHall hall;
    Rooms::SetService([&](const Rooms::Settings&) { return hall.Open(); });
    const Rooms::SecondMachine host;
    host.Do([] { Rooms::Connect({}); });
    Rooms::Connect({});
    Rooms::Deliver();
    host.Do([] { Rooms::Create("room", {}, {}, "KEY"); });
    const Object listener;
    std::string story;
    Rooms::JOINED.Add(listener, [&] { story += "in"; });
    Rooms::JOIN_FAILED.Add(listener, [&](RoomError error) {
        story += error == RoomError::WrongPassword ? "wrong, " : "another mistake, ";
    });
    // Upper and lower case count, so a password that differs in one letter's case is refused. A
    // refusal does not keep the same player from trying again.
    for (const char* password : {"", "kEY", "KEY"}) {
        Rooms::Join("room", password);
        for (int i = 0; i < 2; ++i) Rooms::Deliver();
    }
    EXPECT_EQ(story, "wrong, wrong, in");
}

TEST_F(RoomsTest, ACopyFollowsItsOwner) {
    TwoMachines machines;
    Boxer& boxer = SpawnBoxer();
    NetView& view = *boxer.Get<NetView>();
    Rooms::Deliver();
    NetView* copyView = machines.CopyOf(view);
    // The copy is an object of its own although both machines live in one process.
    ASSERT_TRUE(copyView && copyView != &view);
    Boxer& copy = *copyView->Get<Boxer>();
    EXPECT_EQ(copy.Position(), Vector3(3, 4));
    EXPECT_TRUE(view.IsMine() && !copyView->IsMine());

    boxer.life = 40, boxer.punches = {{1, 2}, {3, 4}};
    machines.PassStates();
    EXPECT_EQ(copy.life, 40);
    EXPECT_EQ(copy.punches[1].reach, 4);

    // To::All runs on the sender at once and reaches the copy with the next delivery.
    view.Send(To::All, "RPCAsk");
    EXPECT_EQ(boxer.heard, "asked ");
    EXPECT_EQ(copy.heard, "");
    // In order, even the sender waits for the delivery. Were it to hear its own call at once, its
    // diary would have "oof" before "asked", unlike the owner's.
    copyView->Send(To::AllInOrder, "RPCHit", Punch{5, 0}, Vector2(1, 0), "oof");
    EXPECT_EQ(copy.heard, "");
    Rooms::Deliver();
    EXPECT_EQ(boxer.heard, "asked oof5@1 ");
    EXPECT_EQ(copy.heard, "asked oof5@1 ");

    const int other = Rooms::Others()[0].id;
    int spawnedThere = 0;
    // Do returns nothing, so the number is carried out through a captured variable.
    machines.second.Do([&] { spawnedThere = SpawnBoxer().Get<NetView>()->Id(); });
    Rooms::Deliver();
    EXPECT_EQ(Rooms::FindView(spawnedThere)->Owner(), other);

    copyView->RequestOwnership();
    Rooms::Deliver();
    EXPECT_TRUE(!view.IsMine() && copyView->IsMine());
    // From here the states flow the other way, from the former copy to the first machine.
    copy.life = 10;
    machines.PassStates();
    machines.PassStates();
    EXPECT_EQ(boxer.life, 10);

    // The machine that removes it here is no longer its owner but has only just given it away.
    Rooms::Destroy(view.Host());
    Rooms::Deliver();
    EXPECT_TRUE(copyView->IsDestroyed());
    EXPECT_EQ(complaints, "");
}

TEST_F(RoomsTest, ObjectsOfSeveralPartsShareNoNumber) {
    const TwoMachines machines;
    Content::AddTemplate("Pair", R"({"components": {"Boxer": {}, "NetView": {}},
        "children": [{"name": "friend", "components": {"Boxer": {}, "NetView": {}}}]})");
    std::vector<Boxer*> boxers;
    // Two pairs make four views. If two of them had the same number, one copy would hear two calls
    // and another none, while each has to hear exactly one.
    for (int i = 0; i < 2; ++i) {
        SceneObject& pair = *Rooms::Spawn("Pair", {});
        boxers.insert(boxers.end(), {pair.Get<Boxer>(), pair.Find("friend")->Get<Boxer>()});
    }
    Rooms::Deliver();
    for (Boxer* boxer : boxers) boxer->Get<NetView>()->Send(To::Others, "RPCAsk");
    Rooms::Deliver();
    for (Boxer* boxer : boxers)
        EXPECT_EQ(machines.CopyOf(*boxer->Get<NetView>())->Get<Boxer>()->heard, "asked ");
}

TEST_F(RoomsTest, ViewsOfAFixedOwnerAreHandedOverButNotTaken) {
    TwoMachines machines;
    Content::AddTemplate("Guard", R"({"components": {"NetView": {"fixedOwner": true}}})");
    NetView& view = *Rooms::Spawn("Guard", {})->Get<NetView>();
    Rooms::Deliver();
    // The request is turned down because of fixedOwner, while HandTo, which comes from the owner
    // itself, goes through.
    machines.CopyOf(view)->RequestOwnership();
    Rooms::Deliver();
    EXPECT_TRUE(view.IsMine());
    view.HandTo(Rooms::Others()[0].id);
    Rooms::Deliver();
    EXPECT_TRUE(machines.CopyOf(view)->IsMine());
    Rooms::Leave();
    Rooms::Deliver();
    // In the new room the view is the creator's again, although it had been handed to a player of
    // the old one.
    Rooms::Create("another");
    Rooms::Deliver();
    EXPECT_TRUE(Rooms::InRoom() && view.IsMine()) << "nobody has anything there yet";
}

TEST_F(RoomsTest, AGuestRemovesOnlyWhatIsOrJustWasItsOwn) {
    TwoMachines machines;
    NetView &hosts = *SpawnBoxer().Get<NetView>(), &lent = *SpawnBoxer().Get<NetView>();
    // Kept apart from the views, since one of them will be gone when the numbers are needed.
    const int hostsId = hosts.Id(), lentId = lent.Id();
    lent.HandTo(Rooms::Others()[0].id);
    Rooms::Deliver();
    // Not delivered yet when the second machine removes the thing, which therefore still takes it
    // for its own. That removal has to count, while the one of the host's thing does not.
    lent.HandTo(Rooms::Me().id);  // crosses its end
    for (int id : {hostsId, lentId}) machines.second.Do([&] { Rooms::Destroy(Rooms::FindView(id)->Host()); });
    Rooms::Deliver();
    EXPECT_TRUE(Rooms::FindView(hostsId));
    EXPECT_FALSE(Rooms::FindView(lentId));

    // Who joins afterwards must find the same: the room has to remember the allowed removal and
    // forget the refused one.
    Rooms::SecondMachine late;
    late.Do([] { Rooms::Connect({}); });
    Rooms::Deliver();
    late.Do([&] {
        Rooms::Join("room");
        Rooms::Deliver();
        EXPECT_TRUE(Rooms::FindView(hostsId));
        EXPECT_FALSE(Rooms::FindView(lentId));
    });
}

TEST_F(RoomsTest, WhoStaysTakesOverFromAMasterWhoLeaves) {
    TwoMachines machines;
    NetView& view = *SpawnBoxer().Get<NetView>();
    Rooms::Deliver();
    NetView* copy = machines.CopyOf(view);
    Rooms::SetMaster(Rooms::Others()[0].id);
    for (int i = 0; i < 2; ++i) Rooms::Deliver();
    // Goes to whoever is master at the time, so after the change the second machine's copy hears
    // it and the sender's own object does not.
    view.Send(To::Master, "RPCAsk");
    Rooms::Deliver();
    EXPECT_EQ(copy->Get<Boxer>()->heard, "asked ") << "whoever leads is asked";
    EXPECT_EQ(view.Get<Boxer>()->heard, "");
    // Seen from the second machine, the first of the others is the first machine, which thus leads
    // again before it leaves.
    machines.second.Do([] { Rooms::SetMaster(Rooms::Others()[0].id); });
    Rooms::Deliver();
    Rooms::Leave();
    Rooms::Deliver();
    EXPECT_TRUE(copy->IsMine());
    machines.second.Do([] { EXPECT_TRUE(Rooms::IsMaster() && Rooms::Others().empty()); });
}

TEST_F(RoomsTest, WhoIsInARoomHearsOfTheOthersAndIsInChargeBeforeTheMasterIsGone) {
    RoomInfo room;
    room.properties = {{"Level", 2}};
    const TwoMachines machines(room);
    const Object listener;
    std::string story;
    const auto tell = [&](const std::string& what, const RoomPlayer& player) {
        // Notes whether this machine leads at the very moment of the event, so the order of change
        // and announcement can be read from the story.
        story += what + " " + player.name + (Rooms::IsMaster() ? ", " : " while another leads, ");
    };
    Rooms::PLAYER_CAME.Add(listener, [&](const RoomPlayer& player) { tell("came", player); });
    Rooms::PLAYER_LEFT.Add(listener, [&](const RoomPlayer& player) { tell("left", player); });
    Rooms::MASTER_CHANGED.Add(listener, [&](const RoomPlayer& player) { tell("master", player); });
    Rooms::LEFT.Add(listener, [&] { story += "out"; });
    const auto storyAfter = [&](const std::function<void()>& act) {
        act();
        for (int i = 0; i < 2; ++i) Rooms::Deliver();
        return std::exchange(story, "");
    };
    // Takes a plain function pointer, so what is passed must not capture anything.
    const auto second = [&](void (*act)()) { return storyAfter([&] { machines.second.Do(act); }); };
    Rooms::SetMyName("Ana");
    EXPECT_EQ(second([] { Rooms::SetMyName("Bob"); }), "");
    const int firstId = Rooms::Others().at(0).id;
    EXPECT_EQ(second([] { Rooms::Leave(); }), "left Bob, ");
    EXPECT_EQ(second([] { Rooms::Join("room"); }), "came Bob, ");
    EXPECT_NE(Rooms::Others().at(0).id, firstId) << "what he has said before isn't mixed up with it";
    EXPECT_EQ(storyAfter([] { Rooms::SetMaster(Rooms::Others().at(0).id); }),
              "master Bob while another leads, ");
    // The new master is told first. When "left" arrives, this machine already leads and can deal
    // with what the other leaves behind.
    EXPECT_EQ(second([] { Rooms::Leave(); }), "master Ana, left Bob, ");
    EXPECT_EQ(storyAfter([] { Rooms::Leave(); }), "out");
    EXPECT_EQ(Rooms::Me().name, "Ana");
    EXPECT_EQ(Rooms::Me().id, 0);
    EXPECT_EQ(Rooms::Name(), "");
    // Outside a room everyone counts as master, with no players and no properties.
    EXPECT_TRUE(Rooms::RoomProperties().empty() && Rooms::Players().empty() && Rooms::IsMaster());
}

TEST_F(RoomsTest, SceneObjectsHaveTheSameNumberOnEveryMachineAlsoWhileHidden) {
    Content::AddScene("Street", R"({"objects": [{"name": "a", "components": {"NetView": {}}},
        {"name": "hidden", "active": false, "components": {"NetView": {}, "Boxer": {}}}]})");
    TwoMachines machines;
    World::AddScene("Street");
    World::Clear(/*alsoKept=*/false);
    // Raised by hand, after which the scene is loaded again. The first machine has then loaded it
    // twice and the second once, and the numbers must agree nevertheless.
    Scenes::UNLOADED("Street");  // the other machine has never been there
    World::AddScene("Street");
    Boxer& boxer = *World::Find("hidden")->Get<Boxer>();
    machines.second.Do([] { World::AddScene("Street"); });
    NetView* copy = machines.CopyOf(*boxer.Get<NetView>());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Host().Name(), "hidden");
    EXPECT_FALSE(copy->IsMine());

    // Asks from the second machine; the first one, as master, has the object that should hear it.
    auto ask = [&] {
        copy->Send(To::Master, "RPCAsk");
        Rooms::Deliver();
        return boxer.heard;
    };
    EXPECT_EQ(ask(), "") << "it has never been there";
    // Being active once is enough: afterwards the object hears calls even while it is hidden
    // again.
    boxer.Host().SetActive(true);
    boxer.Host().SetActive(false);
    EXPECT_EQ(ask(), "asked ");
}

TEST_F(RoomsTest, PropertiesEndUpTheSameEverywhere) {
    RoomInfo room;
    room.properties = {{"seat", 0}};
    TwoMachines machines(room);
    auto seatOfSecond = [&] {
        int seat = 0;
        machines.second.Do([&] { seat = Rooms::RoomProperties().Get<int>("seat").value_or(-1); });
        return seat;
    };
    // Both change the seat before anything is delivered. The room takes them one after the other,
    // so the second machine's 2 wins on both.
    Rooms::ChangeRoom({{"seat", 1}});
    machines.second.Do([] { Rooms::ChangeRoom({{"seat", 2}}); });
    Rooms::Deliver();
    EXPECT_EQ(seatOfSecond(), 2);
    EXPECT_EQ(Rooms::RoomProperties().Get<int>("seat"), 2);

    // The second list names what the room must still hold. Both expect a seat of 2; the first
    // change makes it 3, so the condition of the other no longer fits and its 4 is dropped.
    Rooms::ChangeRoom({{"seat", 3}}, {{"seat", 2}});
    machines.second.Do([] { Rooms::ChangeRoom({{"seat", 4}}, {{"seat", 2}}); });
    EXPECT_EQ(Rooms::RoomProperties().Get<int>("seat"), 2) << "not before the room agrees";
    Rooms::Deliver();
    EXPECT_EQ(seatOfSecond(), 3);
    EXPECT_EQ(Rooms::RoomProperties().Get<int>("seat"), 3);
    EXPECT_FALSE(Rooms::RoomProperties().Get<std::string>("seat")) << "another type reads as none";

    machines.second.Do([] { Rooms::ChangeMe({{"ready", true}}); });
    Rooms::Deliver();
    EXPECT_EQ(Rooms::Others()[0].properties.Get<bool>("ready"), true);
    // An empty value removes the property instead of storing an empty one.
    Rooms::ChangePlayer(Rooms::Others()[0].id, {{"ready", {}}});
    Rooms::Deliver();
    machines.second.Do([] { EXPECT_TRUE(Rooms::Me().properties.empty()); });

    machines.second.Do([] {
        // Sent right before leaving, so its confirmation never comes to this stay. If the change
        // were still kept as a pending one after the return, it would hide the 6 below.
        Rooms::ChangeRoom({{"seat", 5}});
        Rooms::Leave();
    });
    Rooms::Deliver();
    machines.second.Do([] {
        // Made while in no room; it has to be kept and taken into the next one.
        Rooms::ChangeMe({{"hat", 3}});
        Rooms::Join("room");
    });
    for (int i = 0; i < 2; ++i) Rooms::Deliver();
    EXPECT_EQ(Rooms::Others().at(0).properties.Get<int>("hat"), 3) << "he brings it along";
    Rooms::ChangeRoom({{"seat", 6}});
    Rooms::Deliver();
    EXPECT_EQ(seatOfSecond(), 6) << "what he had changed as he left counts no more";
}

TEST_F(RoomsTest, TheMasterHearsEveryChangeOfAPlayerAlsoWhileItTakesOneBack) {
    TwoMachines machines;
    Object listener;
    std::string heard;
    Rooms::PLAYER_CHANGED.Add(listener, [&](const RoomPlayer& player, const Properties& changes) {
        const auto wish = changes.Get<std::string>("wish");
        // Taking the wish back is a change as well. It holds no text, so the listener stops here
        // instead of answering itself.
        if (!wish) return;
        heard += *wish + " ";
        Rooms::ChangePlayer(player.id, {{"wish", {}}});
    });
    // All three are made before one delivery. Taking back the first must not swallow the two that
    // are already on their way.
    for (const char* wish : {"look", "buy", "go"})
        machines.second.Do([&] { Rooms::ChangeMe({{"wish", wish}}); });
    Rooms::Deliver();
    EXPECT_EQ(heard, "look buy go ");
    EXPECT_TRUE(Rooms::Others()[0].properties.empty());
    machines.second.Do([] { EXPECT_TRUE(Rooms::Me().properties.empty()); });
}

TEST_F(RoomsTest, TheLobbyListsRoomsAndSaysWhyOneCannotJoin) {
    RoomInfo room;
    room.maxPlayers = 2;
    room.properties = {{"Mode", 1}, {"secret", 5}};
    // Only these names are shown to the lobby: "Mode" appears, "secret" does not, and "Level" is
    // missing because the room has no such property.
    TwoMachines machines(room, {"Mode", "Level"});
    Object listener;
    std::vector<RoomError> errors, errorsOfCreation;
    Rooms::JOIN_FAILED.Add(listener, [&](RoomError error) { errors.push_back(error); });
    Rooms::CREATE_FAILED.Add(listener, [&](RoomError error) { errorsOfCreation.push_back(error); });
    Rooms::Leave();
    Rooms::Deliver();
    ASSERT_EQ(Rooms::List().size(), 1u);
    const RoomInfo& listed = Rooms::List().at("room");
    EXPECT_EQ(listed.players, 1);
    EXPECT_EQ(listed.properties, (Properties{{"Mode", 1}})) << "only what is listed";
    Rooms::SecondMachine third;
    third.Do([] { Rooms::Connect({}); });
    Rooms::Deliver();
    // Asks before the first machine does and gets the second and last place, which leaves "full"
    // for the one after it.
    third.Do([] { Rooms::Join("room"); });
    Rooms::Join("room");
    Rooms::Deliver();
    Rooms::Join("nowhere");
    Rooms::Deliver();
    Rooms::Create("room");
    Rooms::Deliver();
    machines.hall.ping = 40;
    EXPECT_EQ(Rooms::Ping(), 40);
    // Makes a place free, so the next refusal can only come from the room being closed.
    third.Do([] { Rooms::Leave(); });
    machines.second.Do([] { Rooms::SetOpen(false); });
    Rooms::Join("room");
    Rooms::Deliver();
    EXPECT_EQ(errors.back(), RoomError::Closed);
    // Checked already; the comparison at the end is about the two earlier failures.
    errors.pop_back();
    EXPECT_EQ(Rooms::List().size(), 1u);
    machines.second.Do([] { Rooms::SetVisible(false); });
    Rooms::Deliver();
    EXPECT_TRUE(Rooms::List().empty());
    EXPECT_THAT(errors, ElementsAre(RoomError::Full, RoomError::NotFound));
    EXPECT_THAT(errorsOfCreation, ElementsAre(RoomError::NameTaken));
}

TEST_F(RoomsTest, WhoComesLaterFindsWhatIsThere) {
    TwoMachines machines;
    Rooms::SetMyName("Ana");
    machines.second.Do([] { Rooms::SetMyName("Bob"); });
    NetView& view = *SpawnBoxer().Get<NetView>();
    NetView& gone = *SpawnBoxer().Get<NetView>();
    // This and the next three lines leave four traces before the third machine comes: a new owner,
    // a call kept for later, a call meant for those present, and a removal. The latecomer must
    // find the first, second and fourth but not hear the third.
    view.HandTo(Rooms::Others()[0].id);
    view.Send(To::AllAndLater, "RPCAsk");
    view.Send(To::Others, "RPCHit", Punch(), Vector2(), "");
    Rooms::Destroy(gone.Host());
    Rooms::SecondMachine third;
    third.Do([] { Rooms::Connect({}); });
    Rooms::Deliver();
    third.Do([&] {
        Rooms::Join("room");
        Rooms::Deliver();
        NetView* copy = Rooms::FindView(view.Id());
        ASSERT_TRUE(copy);
        EXPECT_EQ(copy->Get<Boxer>()->heard, "asked ");
        EXPECT_EQ(copy->Owner(), view.Owner());
        EXPECT_FALSE(Rooms::FindView(gone.Id()));
        std::string names;
        for (const RoomPlayer& player : Rooms::Others()) names += player.name + ", ";
        EXPECT_EQ(names, "Ana, Bob, ");
    });
    // The first machine led. Of the two who remain, the one who came earlier follows it, not the
    // latecomer.
    Rooms::Leave();
    Rooms::Deliver();
    third.Do([] { EXPECT_EQ(Rooms::FindPlayer(Rooms::Master())->name, "Bob") << "who was there before"; });
}

TEST_F(RoomsTest, APoolGivesObjectsThatWakeUpNumberedAndOwned) {
    // Owns nothing but a reference: the world keeps the boxer. Take hands it out still asleep, so
    // it can get its number and owner before it wakes, and yields nothing while the only one is in
    // use.
    struct OneBoxer : Rooms::Pool {
        SceneObject& boxer = World::Spawn("Boxer");
        OneBoxer() { boxer.SetActive(false); }
        SceneObject* Take(const std::string&, Vector3 position) override {
            if (boxer.IsActiveSelf()) return nullptr;
            boxer.SetPosition(position);
            return &boxer;
        }
        void GiveBack(SceneObject& object) override { object.SetActive(false); }
    } pool;
    TwoMachines machines;
    Rooms::SetPool(&pool);
    Boxer& boxer = SpawnBoxer();
    int id = boxer.Get<NetView>()->Id();
    EXPECT_TRUE(boxer.IsRunning() && Rooms::FindView(id) && boxer.Get<NetView>()->IsMine());
    EXPECT_FALSE(Rooms::Spawn("Boxer", {}));
    Rooms::Destroy(boxer.Host());
    EXPECT_TRUE(!boxer.IsRunning() && !Rooms::FindView(id));
    // The same object comes back under a new number, so a late message for its former life cannot
    // be meant for it.
    EXPECT_NE(SpawnBoxer().Get<NetView>()->Id(), id);
}

TEST_F(RoomsTest, WhileItIsPausedMessagesWait) {
    TwoMachines machines;
    Boxer& boxer = SpawnBoxer();
    Rooms::Deliver();
    Rooms::SetPaused(true);
    machines.CopyOf(*boxer.Get<NetView>())->Send(To::Others, "RPCAsk");
    // Delivers nothing while paused, but loses nothing either: the call arrives after the pause.
    Rooms::Deliver();
    EXPECT_EQ(boxer.heard, "");
    Rooms::SetPaused(false);
    Rooms::Deliver();
    EXPECT_EQ(boxer.heard, "asked ");
}

TEST_F(RoomsTest, LosingTheServiceIsTold) {
    Object listener;
    std::string story;
    Rooms::CONNECT_FAILED.Add(listener, [&](const std::string&) { story += "failed "; });
    Rooms::CONNECTION_LOST.Add(listener, [&](const std::string&) { story += "lost "; });
    Rooms::DISCONNECTED.Add(listener, [&] { story += "disconnected "; });
    // No service has been set here, so there is no link to open, and the failure is told with the
    // delivery.
    Rooms::Connect({});
    Rooms::Deliver();
    EXPECT_EQ(story, "failed ");
    EXPECT_EQ(Rooms::GetState(), Rooms::State::Disconnected);
    story.clear();
    // This link is open but never answers. Connecting has to wait for at least the first eight
    // seconds and give up before the loop ends.
    Rooms::SetService([](const Rooms::Settings&) { return std::make_unique<Liar>(); });
    Rooms::Connect({});
    for (int seconds = 0; seconds < 15; ++seconds) {
        Rooms::Deliver();
        if (seconds < 8) {
            EXPECT_EQ(Rooms::GetState(), Rooms::State::Connecting);
        }
        Clock::Advance(1);
    }
    EXPECT_EQ(std::exchange(story, ""), "failed ");
    TwoMachines machines;
    machines.hall.CloseAll();
    Rooms::Deliver();
    EXPECT_EQ(std::exchange(story, ""), "lost disconnected ");
    EXPECT_FALSE(Rooms::InRoom());

    Rooms::Connect({});
    Rooms::Deliver();
    // Only the first machine has come back; the second lost its link with CloseAll as well.
    EXPECT_EQ(machines.hall.UserCount(), 1u);
    // A pause must not hold back the farewell, and it ends with the connection.
    Rooms::SetPaused(true);
    Rooms::Disconnect();
    Rooms::Deliver();
    EXPECT_EQ(story, "disconnected ");
    EXPECT_FALSE(Rooms::IsPaused());
    EXPECT_EQ(machines.hall.UserCount(), 0u);
    EXPECT_EQ(Rooms::GetState(), Rooms::State::Disconnected);
}

TEST_F(RoomsTest, WhoHasJustHandedOnARoleOrAThingMayStillSpeakForIt) {
    const TwoMachines machines;
    const NetView& view = *SpawnBoxer().Get<NetView>();
    Rooms::Deliver();
    const int me = Rooms::Me().id, other = Rooms::Others()[0].id;
    // First whether the player leads or has led lately, then whether the view is or was lately
    // his.
    const auto decides = [&](int player) {
        return std::pair(RoomGuard::HasBeenMaster(player), RoomGuard::HasDecided(view, player));
    };
    EXPECT_EQ(decides(me), std::pair(true, true));
    EXPECT_EQ(decides(other), std::pair(false, false));
    Rooms::FindView(view.Id())->HandTo(other);
    Rooms::SetMaster(other);
    Rooms::Deliver();
    // Both count for a while, since what the former one said may still be under way when the
    // change arrives.
    for (const int player : {me, other}) EXPECT_EQ(decides(player), std::pair(true, true)) << player;
    Clock::Advance(60);
    EXPECT_FALSE(RoomGuard::HasBeenMaster(me));
    EXPECT_TRUE(RoomGuard::HasBeenMaster(other));
}

TEST_F(RoomsTest, OthersDoOnlySoMuchToAThingAndMoreAfterAWhile) {
    const TwoMachines machines;
    const NetView &view = *SpawnBoxer().Get<NetView>(), &another = *SpawnBoxer().Get<NetView>();
    // An allowance for each thing, refilled by 5 a second up to 20.
    const auto takes = [](const NetView& thing, double amount) {
        return RoomGuard::KeepsPace(thing, amount, /*aSecond=*/5, /*most=*/20);
    };
    // 12 and 8 use up the 20 exactly, so even 1 more is refused, while another thing still has its
    // full amount.
    EXPECT_TRUE(takes(view, 12) && takes(view, 8));
    EXPECT_FALSE(takes(view, 1));
    EXPECT_TRUE(takes(another, 20));
    for (int seconds = 0; seconds < 10; ++seconds) {
        // A second brings back 5, which the next line spends. The refused 1 costs nothing, or the
        // following round would come up short.
        Clock::Advance(1);
        EXPECT_TRUE(takes(view, 5));
        EXPECT_FALSE(takes(view, 1));
    }
    // A minute would bring 300 but the store ends at 20, so 21 is refused, and 20 still goes
    // through after that refusal.
    Clock::Advance(60);
    EXPECT_FALSE(takes(view, 21)) << "however long it was spared";
    EXPECT_TRUE(takes(view, 20));
}

TEST_F(RoomsTest, BadMessagesAreDroppedWithAWarning) {
    TwoMachines machines;
    Boxer& boxer = SpawnBoxer();
    int view = boxer.Get<NetView>()->Id();
    Rooms::Deliver();
    auto stranger = machines.hall.Open();  // says whatever it likes
    // Speaks to the hall in raw messages, past the checks that Rooms makes before sending. It
    // enters and joins properly, so what follows comes from a real member of the room.
    stranger->Send(*Wire::Write({Value(Ask::Enter), ROOM_PROTOCOL, "", "", Values{}}));
    stranger->Send(*Wire::Write({Value(Ask::Join), "room", "stranger", Values{}}));
    // In a spawned object's number the upper bits hold the player and the lower 16 a count: 3 <<
    // 16 | 1 is 196609, the third player's first. 1 << 16 | 9, or 65545, would belong to the first
    // player and is refused when it comes from someone else.
    struct {
        const char* what;
        Values message;
    } cases[] = {
        {"nothing", {}},
        {"an unknown kind", {99, view}},
        {"a call of another method", {Value(Note::Call), view, "Secret", Values{}}},
        {"a call with wrong types", {Value(Note::Call), view, "RPCHit", Values{1, 2, 3}}},
        {"a spawn of no template", {Value(Note::Spawn), 3 << 16 | 1, "Nothing", Vector3()}},
        {"a spawn with another's number", {Value(Note::Spawn), 1 << 16 | 9, "Boxer", Vector3()}},
        {"a hand-over to nobody", {Value(Note::Owner), view, 77, true}},
    };
    for (auto& [what, message] : cases) {
        // Emptied each time, so every case has to give its own warning.
        complaints.clear();
        stranger->Send(*Wire::Write({Value(Ask::Tell), int(ToAll), 0, *Wire::Write(message)}));
        Rooms::Deliver();
        EXPECT_THAT(complaints, HasSubstr("Rooms: ")) << what;
    }
    // Well formed, but sent by someone who doesn't own the view, so the life of 7 must not be
    // taken over.
    const Values state{Value(Note::State), view, 0, Values{7.f, Values{}}};
    stranger->Send(*Wire::Write({Value(Ask::Tell), int(ToAll), 0, *Wire::Write(state)}));
    Rooms::Deliver();
    EXPECT_EQ(boxer.life, 100) << "only its owner knows how it is";
    // Not even a readable message; the hall drops it within Send, before anything is delivered.
    stranger->Send({1, 2, 3});
    EXPECT_THAT(complaints, HasSubstr("RoomHall: dropped"));
    EXPECT_EQ(boxer.heard, "");
    EXPECT_TRUE(boxer.Get<NetView>()->IsMine());
}

TEST_F(RoomsTest, AServerFillsNeitherListNorTablesNorLogWithoutEnd) {
    Liar* server = nullptr;
    Rooms::SetService([&](const Rooms::Settings&) {
        auto made = std::make_unique<Liar>();
        // The link itself passes to Rooms. This pointer is good until that connection ends, and
        // the next Connect sets it anew.
        server = made.get();
        return made;
    });
    Rooms::Connect({});
    auto say = [&](const Values& message) {
        server->lies.push_back(*Wire::Write(message));
        Rooms::Deliver();
    };
    // Puts one entry at a numbered place of the lobby's list. A later entry for the same place
    // would take over from it.
    auto list = [&](int place, const std::string& name, const Values& properties) {
        const Bytes entry = *Wire::Write({name, true, 2, 1, properties});
        say({Told::Lobby, 1, true, Pack(*Wire::Write({Values{place}, Values{entry}}))});
    };
    say({Told::Welcome});
    // The oversized property is left out while the room stays listed with the rest.
    list(0, "room", {"Mode", 1, "heavy", Values(1000)});
    EXPECT_EQ(Rooms::List().at("room").properties, (Properties{{"Mode", 1}}));
    Values many;
    // From here on each entry breaks one limit: too many properties, too long a text, a name one
    // byte too long, a place below zero or beyond the table, data that cannot be unpacked, and
    // data that unpacks to more than a message may hold. The list must stay at one room.
    for (int i = 0; i < 100; ++i) many.insert(many.end(), {Value(std::to_string(i)), Value(i)});
    list(1, "many", many);
    list(1, "long", {"text", std::string(RoomLimits::ENTRY_BYTES, 'x')});
    list(1, std::string(RoomLimits::NAME_BYTES + 1, 'x'), {});
    list(-1, "below", {});
    list(2 * RoomLimits::PEERS, "beyond", {});
    say({Told::Lobby, 1, true, Bytes(100)});
    say({Told::Lobby, 1, true, Pack(Bytes(RoomLimits::MESSAGE_BYTES + 1))});
    for (int i = 0; i < 100; ++i) list(1, "many", many);
    EXPECT_EQ(Rooms::List().size(), 1u);

    say({Told::Joined, false, 1, 2, "room", 2, Values{},
         Values{Values{1, "", Values{}}, Values{2, "", Values{}}}});
    ASSERT_TRUE(Rooms::InRoom());
    // Every round adds a new name with a thousand characters, up to about 100,000 in all. Before
    // that is reached the client has to break off the connection, which also ends the loop.
    for (int i = 0; i < 100 && Rooms::InRoom(); ++i)
        say({Told::Properties, 2, true, 2, Values{std::to_string(i), std::string(1000, 'x')}});
    EXPECT_EQ(Rooms::GetState(), Rooms::State::Disconnected);
    // Well over a hundred messages have been refused by now, so most of them must have passed
    // without a line of their own.
    EXPECT_LT(std::ranges::count(complaints, '\n'), 30);

    EXPECT_TRUE(Rooms::List().empty());
    Rooms::Connect({});
    say({Told::Welcome});
    // "room" stood at place 0 on the last server and stands at 1 on this one. If the old places
    // were remembered, putting "other" at 0 would remove it.
    list(1, "room", {});
    list(0, "other", {});
    EXPECT_EQ(Rooms::List().size(), 2u) << "whatever stood there on the last server";
}

TEST(Wire, CarriesAllPlainValuesAndNothingBroken) {
    // One of each kind, with the empty value, the bytes 0 and 255 and a list within a list among
    // them.
    Values all{
        Value(), true, -5, 2.5f, "text", Vector2{1, 2}, Vector3(1, 2, 3), Bytes{0, 255}, Values{1, Values{}}};
    Bytes bytes = *Wire::Write(all);
    EXPECT_EQ(Wire::Read(bytes), all);
    // Every shorter beginning has to be refused, so no length may pass as a complete message by
    // chance.
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_FALSE(Wire::Read({bytes.data(), length})) << "cut after " << length;
    for (size_t i = 0; i < bytes.size(); ++i) {
        Bytes broken = bytes;
        // Turns over all bits of one byte, which may hit a kind, a length or a plain value. Some
        // results are still readable, so only the return is asked for, not the outcome.
        broken[i] ^= 0xff;
        Wire::Read(broken);  // must only come back
    }
    // Such a number can be written but is refused on reading, since it would not even equal
    // itself.
    EXPECT_FALSE(Wire::Read(*Wire::Write({NAN})));
}
