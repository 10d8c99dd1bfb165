// Scenery that passes a camera which stands.
#include <set>
#include <sstream>

#include "engine/animation/StateAnimator.h"
#include "events/setpieces/loops/MovingObjectsController.h"
#include "events/setpieces/loops/ScenarioLoop.h"
#include "tests/events/CutsceneTest.h"

// Checks endless scenery, made by a ScenarioLoop or by the layers of a MovingObjectsController,
// for gaps, pauses, waits and the ways it may end. A test builds a ride from a list of piece
// lengths, lets it run or moves it by hand, and measures the pieces that touch the screen. Both
// components are opened on an object named "Ride", with pieces named from A on, and the helpers
// find them by these names. Opening a ride clears the world, so references taken from an earlier
// ride must not be used afterwards.
class SceneryLoopTest : public CutsceneTest {
protected:
    static constexpr float ASIDE = 30;  // of the way on which they move
    // The markers "From" and "To" lie at -200 and 640, on both axes; pieces A to F are as long as given.
    static void OpenRide(const std::string& component, const std::vector<int>& lengths) {
        std::string children =
            R"({"name": "From", "position": [-200, -200]}, {"name": "To", "position": [640, 640]})";
        char name = 'A';
        for (int length : lengths) {
            std::ostringstream piece;
            // The box is moved by half its length, so that the piece's position is its left and
            // lower edge: a piece of 300 placed at 30 reaches from 30 to 330. The halves are whole
            // numbers, so lengths should be even.
            piece << R"(, {"name": ")" << name++ << R"(", "tag": "Piece", "position": [)" << ASIDE << ","
                  << ASIDE << R"(], "children": [{"position": [)" << length / 2 << "," << length / 2
                  << R"(], "components": {"ColorBox": {"size": [)" << length << "," << length << "]}}}]}";
            children += piece.str();
        }
        World::Clear(true);
        Open(R"({"name": "Ride", "components": {)" + component + R"(}, "children": [)" + children + "]}");
    }
    // The extra fields come after the defaults and may repeat a key, such as DisplaceDirection.
    // The tests rely on the later one taking effect.
    static void OpenLoop(const std::string& fields, const std::vector<int>& lengths) {
        OpenRide(R"("ScenarioLoop": {"Left": "From", "Right": "To", "Speed": 300, "ShowBeforeEdge": true,
            "DisplaceDirection": [1, 0], "BackgroundPool": )" +
                     Names(lengths.size()) + fields + "}",
                 lengths);
    }
    // As in OpenLoop, the extra fields come last and may replace a default. They belong to the
    // controller and not to its single layer, whose speed stays 300.
    static void OpenLayers(const std::string& fields, const std::vector<int>& lengths) {
        OpenRide(
            R"("MovingObjectsController": {"m_startLimit": "From", "m_endLimit": "To", "m_startOnAwake": true,
            "m_repositionOnStart": true, "m_moveDirection": [-1, 0],
            "m_objectsToMove": [{"LayerSpeed": 300, "ObjectsInLayer": )" +
                Names(lengths.size()) + "}]" + fields + "}",
            lengths);
    }
    // Gives the JSON list for the letters that OpenRide hands out, so 3 becomes ["A", "B", "C"].
    static std::string Names(size_t count) {
        std::string names;
        for (size_t i = 0; i < count; ++i) names += std::string(i ? ", " : "") + '"' + char('A' + i) + '"';
        return "[" + names + "]";
    }
    static ScenarioLoop& Ride() { return The<ScenarioLoop>("Ride"); }
    static MovingObjectsController& Layers() { return The<MovingObjectsController>("Ride"); }
    static float X(const std::string& piece) { return The("Ride/" + piece).Position().x; }

    // The widest gap or overlap between 0 and 427.
    static float Flaw(bool upright = false) {
        // Spans are taken along the direction of travel, from active pieces that reach into the
        // view. Copies that the component makes are measured too, as long as they carry the tag.
        std::vector<std::pair<float, float>> spans;
        for (SceneObject* piece : World::FindAllByTag("Piece")) {
            const Rect area = piece->GetBelow<Renderer>()->Bounds();
            const auto span = upright ? std::pair(area.bottom, area.top) : std::pair(area.left, area.right);
            if (piece->IsActive() && span.second > 0 && span.first < 427) spans.push_back(span);
        }
        // With no piece in view the whole width is open, which is the worst value there is.
        if (spans.empty()) return 427;
        std::ranges::sort(spans);
        // Starts with what is open at the two edges, which is negative where the pieces reach
        // beyond them. Spans of -20 to 200 and 203 to 500 give max(-20, -73) = -20 here, and the
        // step between them then raises it to 3.
        float flaw = std::max(spans.front().first, 427 - spans.back().second);
        for (size_t i = 1; i < spans.size(); ++i)
            flaw = std::max(flaw, std::abs(spans[i].first - spans[i - 1].second));
        return flaw;
    }
    static void ExpectClosedFor(int seconds, bool upright = false) {
        constexpr float PIXEL = 1 / 3.f;
        // Looks five times a second. A failed ASSERT ends the looking, but the test that called
        // goes on.
        for (int step = 0; step < seconds * 5; ++step) {
            Pass(0.2f);
            ASSERT_LT(Flaw(upright), PIXEL) << "after " << step / 5 << " s";
            // Travel may change one axis alone. The other must still be exactly the ASIDE that the
            // piece was given, with no tolerance.
            const Vector3 place = World::FindAllByTag("Piece").front()->Position();
            ASSERT_EQ(upright ? place.x : place.y, ASIDE);
        }
    }
};

TEST_F(SceneryLoopTest, ALoopShowsNoGapAfterTenMinutes) {
    OpenLoop("", {300, 180, 260, 310});
    // At a speed of 300 that is a way of 180000, and the joints may still not be off by a third of
    // a unit. Errors that add up with each round would show here.
    ExpectClosedFor(600);
}

TEST_F(SceneryLoopTest, ItStaysClosedInEveryDirectionAndOrder) {
    OpenLoop(R"(, "DisplaceDirection": [0, 1])", {300, 180, 260, 310});
    ExpectClosedFor(30, /*upright=*/true);
    OpenLoop(R"(, "DisplaceDirection": [-1, 0], "StartFillingByRight": true)", {280, 280, 280, 280});
    ExpectClosedFor(30);
    OpenLoop("", {900});
    // A single piece cannot follow itself, so a second one has to be made even though 900 is
    // longer than the way of 840 between the markers.
    EXPECT_EQ(Ride().Pieces().size(), 2u);
    ExpectClosedFor(30);

    OpenLoop(R"(, "UseFixedLenghtForAll": true, "FixedLenght": 400, "RandomizePooling": true)",
             std::vector(6, 400));
    std::set<long> distances;
    // Six pieces of 400 make a round of 2400. The distance from A to B is taken within it, so that
    // it does not matter which of them was moved back last: -400 and 2000 both give 2000. A fixed
    // order would keep giving the same number.
    Ride().OnPoolObject.Add(Ride(), [&] { distances.insert((std::lround(X("B") - X("A")) + 2400) % 2400); });
    ExpectClosedFor(60);
    EXPECT_GT(distances.size(), 2u) << "their order changes";
}

TEST_F(SceneryLoopTest, APieceWaitsOutsideBeforeItComesAgain) {
    // Least and most time are both 3, so the random wait has a known length.
    OpenLoop(
        R"(, "MoveBackToSide": true, "RandomizeRespawnTime": true, "MinTimeToRespawn": 3, "MaxTimeToRespawn": 3)",
        {100, 100});
    std::vector<double> times;
    Ride().OnPoolObject.Add(Ride(), [&] { times.push_back(Clock::Time()); });
    PassUntil([&] { return times.size() == 1; });
    EXPECT_EQ(X("A"), 640);
    // B stands its own length of 100 before the left marker at -200. The tolerance of 6 is the way
    // of 0.02 seconds at this speed.
    EXPECT_NEAR(X("B"), -300, 6);
    PassUntil([&] { return times.size() == 2; });
    EXPECT_NEAR(times[1] - times[0], 3, 0.05);
}

TEST_F(SceneryLoopTest, EveryKindOfEndComesAndTheLoopGoesOnFromThere) {
    // One way of ending, with the span of time within which the loop must report that it has
    // ended.
    struct Case {
        const char* fields;
        float least, most;  // seconds
    };
    for (auto [fields, least, most] :
         {Case{"", 0, 0.02f},
          {R"(, "DelayedEnd": true)", 0.02f, 1.1f},
          {R"(, "DelayedEnd": true, "DelayedEndCheckForeground": true, "BackgroundPool": [],
              "ForegroundPool": ["A", "B", "C", "D", "E"])",
           0.02f, 1.1f},
          {R"(, "DelayedEnd": true, "EndWhenLastSpawnedPieceLooped": true, "DisableOnEnd": false)", 1.8f, 3},
          {R"(, "DelayedEnd": true, "EndAfterPieceCrossScreen": true, "StartFillingByRight": true)", 0.1f,
           5}}) {
        SCOPED_TRACE(fields);
        OpenLoop(fields, std::vector(5, 300));
        Ride().Interact();
        Pass(0.5f);
        Ride().CutsceneEnded();
        const float took = PassUntil([] { return Ride().Ended(); });
        EXPECT_TRUE(took >= least && took <= most) << took;
        // After the end C must stay where it is, also when Interact is called, and move on from
        // that very place instead of jumping to a start.
        const float x = X("C");
        Pass(1);
        Ride().Interact();
        EXPECT_EQ(X("C"), x);
        Pass(0.1f);
        EXPECT_NE(X("C"), x);
        // Longer than the 5 seconds that the slowest kind of end may take, so a request left over
        // from before would have ended the loop by now.
        Pass(6);
        EXPECT_FALSE(Ride().Ended()) << "before it is asked to";
    }
}

TEST_F(SceneryLoopTest, ACutsceneWaitsForTheEndAndAPauseHoldsTheRide) {
    OpenRide(
        R"("ScenarioLoop": {"Left": "From", "Right": "To", "Speed": 300, "DisplaceDirection": [1, 0], "BackgroundPool": ["A"]},
        "CheckScenarioLoopEnded": {"_scenarioLoopToCheck": "."},
        "Cutscene": {"actions": [{"do": "ComplexEvent", "m_complexEventScript": "."}, {"do": "Note", "text": "there"}]})",
        {900});
    The<Cutscene>("Ride").Interact();
    const float x = X("A");
    PauseFor(1);
    EXPECT_EQ(X("A"), x);
    EXPECT_EQ(notes, "");
    // Until this call the cutscene stands at its ComplexEvent, which is why no note has been
    // written yet.
    Ride().EndMovingOut();
    Pass(0.2f);
    EXPECT_EQ(notes, "there");
}

TEST_F(SceneryLoopTest, ACutsceneWaitsUntilAnAnimationHasEnded) {
    Cutscene& scene = Write(R"({"do": "ComplexEvent", "m_complexEventScript": "/Lift"})",
                            R"({"name": "Lift", "components": {
        "StateAnimator": {"states": [{"name": "Below"}, {"name": "Up", "seconds": 1}]},
        "CheckAnimatorStateEnded": {"m_animator": ".", "m_state": "Up"}}})");
    scene.Interact();
    // The lift is still below. A second is as long as "Up" lasts, so a check that merely counted
    // time would already have let the scene go on.
    Pass(1);
    EXPECT_TRUE(scene.IsRunning());
    The<StateAnimator>("Lift").Play("Up");
    EXPECT_NEAR(PassUntil([&] { return !scene.IsRunning(); }), 1, 0.1f);
}

TEST_F(SceneryLoopTest, LayersFillTheirWayAndStayClosedInEveryDirection) {
    OpenLayers("", {150, 110});
    // Pieces of 150 and 110 cover 260 of a way of 840, so the layer can stay closed only by
    // repeating them.
    ExpectClosedFor(600);
    OpenLayers(R"(, "m_moveDirection": [1, 0])", {150, 110});
    ExpectClosedFor(20);
    // For travel up or down the comparison has to be moved from x to y as well.
    OpenLayers(R"(, "m_moveDirection": [0, -1], "m_compareX": false, "m_compareY": true)", {150, 110});
    ExpectClosedFor(20, /*upright=*/true);
}

TEST_F(SceneryLoopTest, LayersRestInAPauseAndInOneOfTheirOwnUntilTheyAreStartedAgain) {
    OpenLayers("", {150, 110});
    const float x = X("A");
    PauseFor(1);
    EXPECT_EQ(X("A"), x);
    Layers().Pause(true);
    Pass(0.5f);
    EXPECT_EQ(X("A"), x);
    Layers().Interact();
    Pass(0.5f);
    // Half a second at 300 is a way of 150, counted from the left marker at -200.
    EXPECT_NEAR(X("A"), -200 - 150, 6);
    Layers().CutsceneEnded();
    EXPECT_TRUE(Layers().Ended()) << "at once";
}

TEST_F(SceneryLoopTest, LayersStayClosedAfterStepsOfManyPieces) {
    OpenLayers("", {150, 110});
    // Halted so that nothing but ForceMove moves the pieces, which makes the steps exact. 250 is
    // longer than either piece, and 2900 is longer than the whole row.
    Layers().Pause(true);
    for (float step : {250.f, 250.f, 250.f, 250.f, 250.f, 731.f, 2900.f}) {
        Layers().SetSpeed(step, -1);
        Layers().ForceMove();
        EXPECT_LT(Flaw(), 0.01f) << step;
        constexpr float ROW = 6 * 150 + 110;
        // The row is 1010 long. Adding it first keeps the remainder from turning negative: with B
        // 860 before A, -860 + 1010 gives 150, the length of A, just as when B follows directly.
        EXPECT_NEAR(std::fmod(X("B") - X("A") + ROW, ROW), 150, 0.01f) << "they keep their order: " << step;
    }
}

TEST_F(SceneryLoopTest, LayersRunOutAndStayEnded) {
    for (std::string when :
         {"m_endWhenPieceSpawn", "m_endWhenPieceIsPooled", "m_endWhenLastSpawnedPieceCrossScreen"}) {
        OpenLayers(R"(, "m_delayedEnd": true, ")" + when + R"(": true)", {400});
        Layers().Interact();
        Layers().CutsceneEnded();
        // The end is delayed, so it may not come at once as it does without these fields.
        EXPECT_GT(PassUntil([] { return Layers().Ended(); }), 0.5f) << when;
        // Unlike a ScenarioLoop, layers that have run out are not started again by Interact.
        Layers().Interact();
        Pass(1);
        EXPECT_EQ(X("A"), -200);
    }
}

TEST_F(SceneryLoopTest, ALayerWithoutALengthIsLeftOut) {
    // Neither no pieces nor a piece of length 0 can ever fill the way, so such a layer has to
    // count as ended instead of being filled without end.
    for (const std::vector<int>& lengths : {std::vector<int>{}, {0}}) {
        OpenLayers("", lengths);
        Pass(0.1f);
        EXPECT_TRUE(Layers().Ended());
    }
}
