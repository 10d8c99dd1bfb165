/*
 * Checks objects, templates, scenes and events by what a component, Actor, tells: its callbacks
 * append to one shared string, story, which tests read and empty with Told. The fixture registers
 * the component types before each test and clears the world after it. No loop runs here, so
 * PassFrame plays a frame by hand: callbacks first, then routines, then the burial of what was
 * destroyed. Objects come from World::Create or from JSON given to Content, which World::Spawn and
 * Scenes turn into live ones. The last three tests need no frames and use plain Objects as
 * listeners and holders.
 */
#include <gtest/gtest.h>

#include "engine/object/Content.h"
#include "engine/object/Event.h"
#include "engine/object/Holds.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"

static std::string story;

// The described fields can be filled from a template and the described methods called by name
// through Send or Broadcast.
class Actor : public Component {
public:
    std::string str_name;
    std::vector<int> list_numbers;
    Color color_shirt;
    Ref<Actor> friend_;
    Ref<SceneObject> go_target;

    void Created() override { Tell("created"); }
    void Enabled() override { Tell("enabled"); }
    void Started() override { Tell("started"); }
    void Frame() override { Tell("frame"); }
    void Disabled() override { Tell("disabled"); }
    void Destroyed() override { Tell("destroyed"); }

    // The number is cut to a whole one: "hello" and 3 give "hello3".
    void Greet(std::string word, float number) { Tell(word + std::to_string(int(number))); }
    // Has no end of its own: it tells 0 as soon as it is started and then waits, until it is
    // stopped or its object goes.
    Routine Count() {
        for (int i = 0;; ++i) {
            Tell(std::to_string(i));
            co_await NextFrame{};
        }
    }
    // Without a name the entry still begins with the space, which is why some expected stories
    // have two spaces in a row.
    void Tell(const std::string& what) { story += str_name + " " + what + ", "; }
    DESCRIBED
};
DESCRIBE(Actor, Component, FIELDS(str_name, list_numbers, color_shirt, friend_, go_target),
         METHODS(Greet, Count))

class EarlyActor : public Actor {
public:
    // Below zero, so that its callbacks come before those of a plain Actor, even when it sits on a
    // child.
    static constexpr int ORDER = -10;
    DESCRIBED
};
DESCRIBE(EarlyActor, Actor, FIELDS(), METHODS())

class ObjectTest : public testing::Test {
protected:
    ObjectTest() {
        // Clearing the world after the test before may have made its actors tell their end.
        story.clear();
        RegisterTypes<Actor, EarlyActor>();
    }
    ~ObjectTest() override { World::Clear(true); }
    // The burial comes last: what is destroyed during the frame gets its Disabled and Destroyed
    // only here.
    static void PassFrame() {
        World::Frame();
        Routines::Step(RoutinePhase::Frame);
        World::BuryDestroyed();
    }
    static std::string Told() { return std::exchange(story, ""); }
};

TEST_F(ObjectTest, ComponentsLiveThroughTheirCallbacksInOrder) {
    Content::AddTemplate("Pair", R"({"components": {"Actor": {"str_name": "late"}},
        "children": [{"name": "child", "components": {"EarlyActor": {"str_name": "early"}}}]})");
    SceneObject& pair = World::Spawn("Pair");
    // Created runs for both before Enabled runs for either, and Started waits for the first frame.
    EXPECT_EQ(Told(), "early created, late created, early enabled, late enabled, ");
    PassFrame();
    EXPECT_EQ(Told(), "early started, late started, early frame, late frame, ");
    // No "frame" follows in the story, since an inactive object gets none.
    pair.SetActive(false);
    PassFrame();
    EXPECT_EQ(Told(), "early disabled, late disabled, ");
    pair.SetActive(true);
    // Drops what switching it on again told.
    Told();
    Ref<SceneObject> ref = &pair;
    World::Destroy(pair);
    // The reference is empty at once, though the callbacks come only with the burial. There the
    // parent's component goes first, unlike in the steps before, where ORDER put the child's
    // first.
    EXPECT_FALSE(ref);
    EXPECT_EQ(Told(), "");
    PassFrame();
    EXPECT_EQ(Told(), "late disabled, late destroyed, early disabled, early destroyed, ");
}

TEST_F(ObjectTest, WhatJoinsADestroyedObjectGoesWithIt) {
    SceneObject& parent = World::Create("parent");
    World::Destroy(parent);
    // Added after Destroy was called on the parent, so the burial must look at the children there
    // are then, not at those of the moment of Destroy.
    World::Create("child", &parent).Add<Actor>();
    World::BuryDestroyed();
    EXPECT_TRUE(World::Components().empty());
}

TEST_F(ObjectTest, ATemplateTakesOverWhatItDoesNotChange) {
    Content::AddTemplate("Base", R"({"components": {"Actor": {"str_name": "base", "list_numbers": [1, 2]}},
        "children": [{"name": "hand", "position": [3, 4]}]})");
    // Children are matched by name: "hand" changes the one from Base, keeping its position and
    // adding the rotation, while "hat" and "coat" are new. Fields of Actor that are not named,
    // such as list_numbers, stay as in Base.
    Content::AddTemplate(
        "Made", R"({"template": "Base", "components": {"Actor": {"str_name": "made", "go_target": "hand",
                                                                "color_shirt": "#ff330066"}},
        "children": [{"name": "hand", "rotation": 90},
            {"name": "hat", "active": false, "layer": "Screen", "tag": "worn", "turned": true, "scale": [2, 3]},
            {"name": "coat", "components": {"Actor": {"enabled": false}, "EarlyActor": {"enabled": true}}}]})");
    SceneObject& made = World::Spawn("Made", {10, 0});
    Actor& actor = *made.Get<Actor>();
    EXPECT_EQ(actor.str_name, "made");
    EXPECT_EQ(actor.list_numbers, (std::vector<int>{1, 2}));
    // The four pairs are red, green, blue and alpha: 0x33 is 51, and 51 / 255 = 0.2; 0x66 is 102,
    // and 102 / 255 = 0.4.
    EXPECT_EQ(actor.color_shirt, (Color{1, 0.2f, 0, 0.4f}));
    // The name "hand" has become a reference to the child of this very copy: 10 + 3 and 0 + 4.
    EXPECT_EQ(actor.go_target->Position(), Vector3(13, 4));
    EXPECT_EQ(actor.go_target->Rotation(), 90);
    const SceneObject& hat = *made.Find("hat");
    EXPECT_EQ(hat.LocalScale(), Vector2(2, 3));
    EXPECT_TRUE(hat.IsTurned() && !hat.IsActive());
    EXPECT_EQ(hat.Tag() + " " + hat.Layer(), "worn Screen");
    // Of coat's two components just the EarlyActor is enabled, so running and being of that type
    // must agree for both.
    for (const auto& component : made.Find("coat")->Components())
        EXPECT_EQ(component->IsRunning(), component->GetType().name == std::string("EarlyActor"));

    made.SetPosition({20, 5, 1});
    const SceneObject& twin = *World::Copy(made);
    EXPECT_NE(&twin, &made);
    EXPECT_EQ(twin.Position(), Vector3(20, 5, 1));
    EXPECT_EQ(twin.Get<Actor>()->str_name, "made");

    // An object in place of a list changes single elements by index, counted from 0: [1, 2] with
    // "1": 7 becomes [1, 7].
    Content::AddTemplate("Again",
                         R"({"template": "Made", "components": {"Actor": {"list_numbers": {"1": 7}}}})");
    EXPECT_EQ(World::Spawn("Again").Get<Actor>()->list_numbers, (std::vector<int>{1, 7}));
    // Index 2 lies just past the end of [1, 2]; it is an error and does not lengthen the list.
    Content::AddTemplate("Beyond",
                         R"({"template": "Made", "components": {"Actor": {"list_numbers": {"2": 7}}}})");
    EXPECT_THROW(World::Spawn("Beyond"), ContentError);
}

TEST_F(ObjectTest, ATemplateChangesARecordWhereverItIsTakenOver) {
    // "older" takes over "old" and changes index 1, which makes "old" and [1, 9].
    Content::AddData("people", R"({"old": {"str_name": "old", "list_numbers": [1, 2]},
        "older": {"like": "people/old", "list_numbers": {"1": 9}}})");
    Content::AddData("news", R"({"people/old": {"str_name": "ancient", "list_numbers": {"0": 5, "1": 6}}})");
    Content::AddTemplate("Elders", R"({"components": {"Actor": {"like": "people/older"}},
        "children": [{"name": "guest", "components": {"Actor": {"like": "people/old"}}}]})");
    Content::AddTemplate("Changed", R"({"template": "Elders", "changes": "news"})");
    auto namesAndNumbers = [](const std::string& name) {
        SceneObject& elders = World::Spawn(name);
        const Actor &one = *elders.Get<Actor>(), &guest = *elders.Find("guest")->Get<Actor>();
        return std::tuple{one.str_name, one.list_numbers, guest.list_numbers};
    };
    using Numbers = std::vector<int>;
    // The change reaches "old" before "older" takes it over: [5, 6] with index 1 set to 9 gives
    // [5, 9]. Elders, spawned afterwards, still has the old values, so the changes hold only for
    // the template that names them.
    EXPECT_EQ(namesAndNumbers("Changed"), std::tuple("ancient", Numbers{5, 9}, Numbers{5, 6}));
    EXPECT_EQ(namesAndNumbers("Elders"), std::tuple("old", Numbers{1, 9}, Numbers{1, 2}));

    // Changing a record that doesn't exist is an error, not a new record.
    Content::AddData("slips", R"({"people/nobody": {}})");
    Content::AddTemplate("Slipped", R"({"template": "Elders", "changes": "slips"})");
    EXPECT_THROW(World::Spawn("Slipped"), ContentError);
}

TEST_F(ObjectTest, AllMistakesOfATemplateAreNamedAtOnce) {
    Content::AddTemplate("Hat", R"({"components": {"Actor": {"brim": 3}}})");
    Content::AddTemplate("Wrong",
                         R"({"components": {"Actor": {"str_name": 5, "colour": "red", "friend_": "nobody"},
        "Ghost": {}}, "children": [{"name": "hat", "template": "Hat"}]})");
    // Caught by hand because the text matters: one error must name the mistakes of the template,
    // of its unknown component and of the template used by its child.
    try {
        World::Spawn("Wrong");
        FAIL();
    } catch (const ContentError& error) {
        std::string all = error.what();
        for (const char* part :
             {"templates/Wrong.json", "str_name: should be a text", "colour: Actor has no such field",
              "no object \"nobody\"", "no component type \"Ghost\"", "hat of templates/Hat.json: brim"})
            EXPECT_NE(all.find(part), all.npos) << part << " is missing in\n" << all;
    }
}

TEST_F(ObjectTest, MethodsAreCalledByNameWithFittingArguments) {
    SceneObject& object = World::Create("object");
    object.Add<Actor>();
    Told();
    EXPECT_TRUE(object.Send("Greet", {"hello", 3}));
    // A number doesn't fit where the method takes a text, so nothing is called and Send says
    // false, as it does for an unknown name.
    EXPECT_FALSE(object.Send("Greet", {1, 3}));
    EXPECT_FALSE(object.Send("Nothing"));
    // Runs Count up to its first wait, so 0 is told at once. The first PassFrame brings no 1 yet,
    // and after StopRoutines none can come.
    object.Send("Count");
    PassFrame();
    object.Get<Actor>()->StopRoutines();
    PassFrame();
    EXPECT_EQ(Told(), " hello3,  0,  started,  frame,  frame, ");
}

// The pointer is taken by value, so the suspended routine owns a share of it. The wait is far
// longer than the test, so only clearing the world can release it.
static Routine Keep(std::shared_ptr<int>) { co_await WaitSeconds{1000}; }

TEST_F(ObjectTest, AClearedWorldLeavesNothingThatRoutinesHeld) {
    auto held = std::make_shared<int>();
    World::Create("host").Add<Actor>().StartRoutine(Keep(held));
    // Only more than one is asked for, as the number of copies on the way doesn't matter. After
    // Clear it must be exactly the test's own.
    EXPECT_GT(held.use_count(), 1);
    World::Clear(true);
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(ObjectTest, ASceneTakesThePlaceOfTheLastAndWhatIsKeptStays) {
    for (const char* name : {"street", "roof"})
        Content::AddScene(name, R"({"objects": [{"name": ")" + std::string(name) + R"("}]})");
    const SceneObject& kept = World::Create("kept", &World::Create("above"));
    // It is kept without its parent: after the change it is found as "kept" at the top, and
    // "above" is gone.
    World::KeepAcrossScenes(*World::Find("above/kept"));
    // The listeners are tied to this object and go with it at the test's end.
    const Object listener;
    Scenes::UNLOADED.Add(listener, [](const std::string& scene) { story += "left " + scene + ", "; });
    Scenes::LOADED.Add(listener, [](const std::string& scene) { story += "came to " + scene + ", "; });
    for (const char* name : {"street", "roof"}) {
        // Load only asks for the change. ChangeIfAsked makes it, and says false when nobody has
        // asked.
        Scenes::Load(name);
        EXPECT_FALSE(World::Find(name)) << "at the frame's end";
        EXPECT_TRUE(Scenes::ChangeIfAsked());
        EXPECT_EQ(Scenes::Current(), name);
        EXPECT_TRUE(World::Find(name));
        EXPECT_EQ(World::Find("kept"), &kept);
        EXPECT_FALSE(World::Find("above"));
    }
    EXPECT_FALSE(World::Find("street"));
    EXPECT_FALSE(Scenes::ChangeIfAsked());
    const std::string told = Told();
    // Leaving is told before arriving. The search leaves open what else stands in the story, such
    // as what was left before "street".
    EXPECT_NE(told.find("came to street, left street, came to roof, "), told.npos) << told;
}

TEST_F(ObjectTest, ATurnedObjectMirrorsWhatIsBelow) {
    SceneObject& body = World::Create("body");
    SceneObject& hand = World::Create("hand", &body);
    hand.SetLocalPosition({5, 2});
    body.SetPosition({100, 50});
    body.SetTurned(true);
    // Turned, the offset counts to the left: 100 - 5 = 95, while the height stays 50 + 2 = 52. The
    // other way round, x 90 is 100 - 90 = 10 from the body.
    EXPECT_EQ(hand.Position(), Vector3(95, 52));
    hand.SetPosition({90, 50});
    EXPECT_EQ(hand.LocalPosition(), Vector3(10, 0));
}

TEST_F(ObjectTest, AMessageReachesAllBelowAlsoWhoIsSwitchedOff) {
    SceneObject& above = World::Create("above");
    for (const char* name : {"first", "second"}) {
        SceneObject& below = World::Create(name, &above);
        below.Add<Actor>().str_name = name;
        below.SetActive(false);
    }
    Told();
    // Broadcast goes down to the children, even inactive ones. Send asks only the object itself,
    // so on "above", which has no components, it says false.
    above.Broadcast("Greet", {"hello", 2});
    EXPECT_EQ(Told(), "first hello2, second hello2, ");
    EXPECT_FALSE(above.Send("Greet", {"hello", 2}));
    EXPECT_TRUE(above.Find("first")->Send("Greet", {"you", 3}));
    above.Find("first")->Add<EarlyActor>().str_name = "also first";
    Told();
    // Every component of the object that has the method gets it, here in the order they were
    // added; the ORDER of EarlyActor does not put it first.
    above.Find("first")->Send("Greet", {"both", 2});
    EXPECT_EQ(Told(), "first both2, also first both2, ");
    for (const char* name : {"first", "second"}) above.Find(name)->SetTag("lamp");
    above.Find("second")->SetActive(true);
    // Unlike messages, the search by tag passes over inactive objects: both are lamps, but only
    // the second is on.
    EXPECT_EQ(World::FindAllByTag("lamp"), std::vector{above.Find("second")}) << "who is switched on";
    World::Create("hand", above.Find("first"));
    above.SetLayer("Screen", /*alsoBelow=*/true);
    EXPECT_EQ(above.Find("first/hand")->Layer(), "Screen");
}

TEST_F(ObjectTest, AnObjectStaysWhereItIsAlsoBelowAnotherUnlessItIsToFollow) {
    SceneObject &above = World::Create("above"), &moved = World::Create("moved");
    above.SetPosition({10, 20, 1});
    above.SetRotation(90);
    above.SetLocalScale({2, 2});
    moved.SetPosition({3, 4, 5});
    moved.SetParent(&above, /*keepPosition=*/true);
    EXPECT_EQ(moved.Position(), Vector3(3, 4, 5));
    moved.SetParent(nullptr, /*keepPosition=*/true);
    EXPECT_EQ(moved.Position(), Vector3(3, 4, 5));
    moved.SetParent(&above, /*keepPosition=*/false);
    // Now the local (3, 4, 5) is kept and read from above: doubled to (6, 8), turned by 90 degrees
    // to (-8, 6), then moved to (2, 26), with depth 1 + 5 = 6.
    EXPECT_EQ(moved.Position(), Vector3(10 - 2 * 4, 20 + 2 * 3, 6));
    EXPECT_EQ(moved.Scale(), Vector2(2, 2));
}

TEST_F(ObjectTest, ListenersMayGoWhileAnEventIsRaised) {
    Object one, two;
    auto three = std::make_unique<Object>();
    Event<int> event;
    int heard = 0;
    event.Add(one,
              [&](int n) { heard += n, event.Clear(), event.Add(one, [&](int m) { heard += 100 * m; }); });
    event.Add(two, [&](int n) { heard += 10 * n; });
    event(1);
    // Only the first was heard: the second was removed before its turn, which would have added 10,
    // and the new one waits for the next raise, or it would be 101.
    EXPECT_EQ(heard, 1);
    event(1);
    EXPECT_EQ(heard, 101);
    event.Add(*three, [&](int) { heard = 0; });
    // Its listener would set heard to 0. As its owner is gone it isn't called, and 101 becomes
    // 201.
    three.reset();
    event(1);
    EXPECT_EQ(heard, 201);
}

TEST_F(ObjectTest, AMethodHearsOnceHoweverOftenItIsAdded) {
    struct Listener : Object {
        int heard = 0, alsoHeard = 0;
        void Hear(int n) { heard += n; }
        void AlsoHear(int n) { alsoHeard += n; }
    } one, two;
    Event<int> event;
    // Added twice, yet called once: a pair of object and method counts as one listener.
    for (int times = 0; times < 2; ++times) {
        event.Add<&Listener::Hear>(one);
        event.Add<&Listener::AlsoHear>(one);
        event.Add<&Listener::Hear>(two);
    }
    event(1);
    // Takes away one method of one object, so alsoHeard and the other object go on to 2. Remove
    // without a method takes all of that object's, and only the other reaches 3.
    event.Remove<&Listener::Hear>(one);
    event(1);
    EXPECT_EQ(std::tuple(one.heard, one.alsoHeard, two.heard), std::tuple(1, 2, 2));
    event.Remove(one);
    event(1);
    EXPECT_EQ(std::tuple(one.heard, one.alsoHeard, two.heard), std::tuple(1, 2, 3));
}

TEST_F(ObjectTest, ALockLastsWhileAnybodyHoldsIt) {
    Holds lock;
    Object one, lifter;
    auto two = std::make_unique<Object>();
    // Holds are kept per holder and not counted: two was set twice, and one false lets it go.
    lock.Set(true, one);
    lock.Set(true, *two);
    lock.Set(true, *two);
    lock.Set(false, *two);
    EXPECT_TRUE(lock) << "each lets go of its own hold";
    lock.Set(true, *two);
    lock.Set(false, one);
    EXPECT_TRUE(lock);
    // A lift opens the lock without touching the holds, so they are in force again once it ends.
    lock.Lift(true, lifter);
    EXPECT_FALSE(lock);
    lock.Lift(false, lifter);
    EXPECT_TRUE(lock) << "none was lost";
    two.reset();
    EXPECT_FALSE(lock) << "it ends with its holder";
    // Assigned without a holder, it is a hold of its own: Set(false) by another object doesn't end
    // it, only assigning false does.
    lock = true;
    lock.Set(false, one);
    EXPECT_TRUE(lock) << "this one has none";
    lock = false;
    EXPECT_FALSE(lock);
}
