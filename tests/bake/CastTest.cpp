/*
 * Loads the characters in content/characters, animates their clips and checks the resulting
 * drawings: where their boxes lie, which events they carry and at what time. A typical test goes
 * from Cast or CastFile through LoadCharacter and LoadMoves to Animate, then searches the drawings
 * with Reach, Has, When or WhenItHas. Indices of drawings become seconds when divided by the
 * clip's fps. Boxes are measured from the figure's origin, x ahead and y upwards, with x and y at
 * the box's centre. The tests share no state, but need a working directory that holds content.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "bake/rig/Animation.h"

namespace fs = std::filesystem;
using namespace rig;

static std::vector<fs::path> Cast() {
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator("content/characters")) files.push_back(entry.path());
    // A directory is listed in no particular order; sorting makes failures appear in the same
    // order on each run.
    std::sort(files.begin(), files.end());
    return files;
}

// How far ahead the named boxes of a clip reach.
static float Reach(const std::vector<Drawing>& drawings, const std::string& box) {
    // Starting at 0 means that a box which is missing, or lies wholly behind the origin, reaches
    // 0. A box at x 20 with width 30 reaches 35.
    float reach = 0;
    for (const Drawing& drawing : drawings)
        for (const SheetBox& b : drawing.boxes)
            if (b.name == box) reach = std::max(reach, b.x + b.width / 2);
    return reach;
}

TEST(Cast, HasElevenPlayersAndThreeOutfitsForEverybody) {
    std::map<int, std::string> byId;
    for (const fs::path& file : Cast()) {
        Json json = ReadJson(file);
        // emplace refuses an id that is already there and returns false in second, which is how a
        // shared id shows.
        EXPECT_TRUE(byId.emplace(json.at("id"), json.at("role")).second) << file << " shares its id";
        for (const char* outfit : {"alt1", "alt2", "alt3"})
            EXPECT_TRUE(json.at("palettes").contains(outfit)) << file;
    }
    // Indexing adds an empty role for an id that nobody has, so a gap fails the comparison instead
    // of throwing.
    for (int id = 1; id <= 11; ++id) EXPECT_EQ(byId[id], "player") << id;
}

TEST(Cast, EveryBlowReachesBeyondTheBodyThatStrikes) {
    for (const fs::path& file : Cast()) {
        Character character = LoadCharacter(file);
        Moves moves = LoadMoves(character);
        auto named = [&](const std::string& name) {
            return *std::find_if(moves.clips.begin(), moves.clips.end(),
                                 [&](const Clip& clip) { return clip.name == name; });
        };
        // The body is measured standing idle, not in the blow itself, so leaning into a punch
        // doesn't raise the bar. With a body that reaches 15, a blow must reach beyond 23.
        float body = Reach(Animate(character, moves, named("idle")), "C_BODY");
        for (const char* blow : {"punch_1", "punch_2", "punch_3", "punch_finish", "kick_1", "kick_2",
                                 "kick_3", "kick_finish", "area_special"})
            EXPECT_GT(Reach(Animate(character, moves, named(blow)), "C_HIT"), body + 8)
                << file.stem() << " " << blow;
    }
}

static bool Has(const Drawing& drawing, const char* box) {
    return std::ranges::count(drawing.boxes, box, &SheetBox::name) > 0;
}

TEST(Cast, EnemiesShowTheirOpeningBlowsTheLongerTheHarderTheyHitAndCanBeSeizedMeanwhile) {
    std::map<int, float> shortest, longest;  // seconds until it lands, by strength
    for (const fs::path& file : Cast()) {
        if (ReadJson(file).at("role") != "enemy") continue;
        Character character = LoadCharacter(file);
        Moves moves = LoadMoves(character);
        for (const char* blow : {"punch_1", "kick_1", "knife_punch", "bat_punch"}) {
            const Clip& clip = moves.ClipNamed(blow);
            const std::vector<Drawing> drawings = Animate(character, moves, clip);
            // Points at the first drawing that can hit. The drawings before it are the warning,
            // and their number is its length.
            const auto lands =
                std::ranges::find_if(drawings, [](const Drawing& drawing) { return Has(drawing, "C_HIT"); });
            // A hit on drawing 6 at 15 fps gives 6 / 15 = 0.4 s, within the limits. On drawing 3
            // it would be 0.2 s, too short to pass.
            const float warning = float(lands - drawings.begin()) / clip.fps;
            SCOPED_TRACE(testing::Message() << file.stem() << " " << blow);
            EXPECT_GE(warning, 0.3f);
            EXPECT_LE(warning, 0.5f);
            // The range ends before the drawing that lands, so the box for seizing is required
            // during the warning but not during the hit.
            EXPECT_TRUE(std::all_of(drawings.begin(), lands,
                                    [](const Drawing& drawing) { return Has(drawing, "C_GRAB_AREA"); }));
            const int strength = ReadJson(file).at("strength");
            // try_emplace puts the first warning in as the starting value. Reading
            // shortest[strength] directly would start at 0, and the minimum would then stay 0.
            shortest[strength] = std::min(warning, shortest.try_emplace(strength, warning).first->second);
            // Here the 0 that indexing creates does no harm, since no warning is negative.
            longest[strength] = std::max(warning, longest[strength]);
        }
    }
    // Even the slowest blow at strength 1 must land sooner than the quickest at strength 4. If no
    // enemy had strength 4, its entry would read 0 and the comparison would fail.
    EXPECT_LT(longest[1], shortest[4]) << "seconds that the weak and the strong show their blows";
    EXPECT_LT(longest[3], shortest[5]) << "seconds that the strong and the strongest show their blows";
}

// The drawings on which the game is told this.
static std::vector<size_t> When(const std::vector<Drawing>& drawings, const std::string& command) {
    std::vector<size_t> when;
    // An event can hold several commands joined by "||". Wrapping both sides in the separator
    // matches whole commands: "Step||Area" becomes "||Step||Area||", which contains "||Area||",
    // while "Areas" would not match.
    for (size_t i = 0; i < drawings.size(); ++i)
        if (("||" + drawings[i].event + "||").find("||" + command + "||") != std::string::npos)
            when.push_back(i);
    return when;
}

static std::vector<size_t> WhenItHas(const std::vector<Drawing>& drawings, const char* box) {
    std::vector<size_t> when;
    for (size_t i = 0; i < drawings.size(); ++i)
        if (Has(drawings[i], box)) when.push_back(i);
    return when;
}

TEST(Cast, ClipsTellTheGameWhatIsHeardAndStruckAndWhen) {
    for (const char* name : {"rook", "nip"}) {
        const Character character = LoadCharacter(CastFile(name));
        const Moves moves = LoadMoves(character);
        // Animates the clip anew on each call, so keep the result in a variable where several
        // checks must look at the same drawings.
        auto animated = [&](const std::string& clip) {
            return Animate(character, moves, moves.ClipNamed(clip));
        };
        for (const auto& [walk, steps] :
             {std::pair{"walk", 2}, {"run", 2}, {"pipe_item_walk", 2}, {"walk_start", 1}})
            EXPECT_EQ(When(animated(walk), "Step").size(), size_t(steps)) << name << " " << walk;
        // The number is the least count of drawings that must carry C_HIT; more are allowed.
        for (const auto& [blow, lasts] : {std::pair{"punch_1", 2},
                                          {"kick_3", 2},
                                          {"blitz_kick", 3},
                                          {"jump_kick", 8},
                                          {"bat_punch", 2},
                                          {"smashed_bottle_punch", 2}}) {
            SCOPED_TRACE(testing::Message() << name << " " << blow);
            const std::vector<Drawing> drawings = animated(blow);
            const std::vector<size_t> hits = WhenItHas(drawings, "C_HIT");
            // Stops the test here if there are too few hits, because hits[0] is read next.
            ASSERT_GE(hits.size(), size_t(lasts));
            // The event must be on one drawing alone, the one after the first hit: with hits on 3
            // and 4, the expected list is just 4.
            EXPECT_EQ(When(drawings, "MissAttack"), std::vector{hits[0] + 1}) << "the swing";
            for (const SheetBox& box : drawings[hits[0]].boxes)
                if (box.name == "C_HIT") {
                    // The rear edge must lie behind the origin. A box at x 20 with width 50 begins
                    // at -5 and passes; with width 30 it begins at 5 and leaves a gap close to the
                    // body.
                    EXPECT_LT(box.x - box.width / 2, 0) << "whoever stands too close runs into it";
                }
        }
        // Drawing 0 must already hit, as the clip carries on from a blow that has landed.
        EXPECT_EQ(WhenItHas(animated("smashed_bottle_punch"), "C_HIT").front(), 0u)
            << "it goes on when it has hit";

        const std::vector<Drawing> burst = animated("area_special");
        // at(0) throws if no drawing hits, which fails the test rather than reading past an empty
        // list.
        const size_t breaksOut = WhenItHas(burst, "C_HIT").at(0);
        EXPECT_EQ(When(burst, "Area"), std::vector{breaksOut});
        for (const SheetBox& box : burst[breaksOut].boxes)
            if (box.name == "C_HIT") {
                // x is the centre, so 0 spreads the box equally ahead and behind.
                EXPECT_EQ(box.x, 0) << "to both sides";
            }

        const std::vector<Drawing> thrown = animated("pipe_throw");
        const size_t leaves = When(thrown, "ThrowItem").at(0);
        EXPECT_EQ(WhenItHas(thrown, "P_BULLET"), std::vector{leaves});
        // The pipe must vanish from the hand on the very drawing that carries the event and the
        // P_BULLET box. One drawing later it would be seen twice, one sooner not at all.
        for (size_t i = 0; i < thrown.size(); ++i)
            EXPECT_EQ(thrown[i].weapon, i < leaves ? "pipe" : "") << name << " " << i;
        for (const char* down : {"stun", "stun_recovery", "dead"})
            EXPECT_TRUE(WhenItHas(animated(down), "C_BODY").empty()) << "who lies can't be struck";
        EXPECT_TRUE(WhenItHas(animated("walk_end"), "C_GRAB_HAND").empty()) << "who stops seizes nobody";
        // Counts the keys that use the weapon's own pose: exactly one, so a clip that borrows
        // another weapon's blow fails.
        for (const auto& [weapon, blow] : {std::pair{"knife", "stab"}, {"bat", "swing"}, {"pipe", "smash"}})
            EXPECT_EQ(
                std::ranges::count(moves.ClipNamed(weapon + std::string("_punch")).keys, blow, &Key::pose), 1)
                << name << " " << weapon;
        EXPECT_EQ(animated("smashed_bottle_punch").back().weapon, "broken_bottle");

        // Takes the box from the first drawing that has it, which need not be the clip's first
        // drawing.
        auto boxOf = [&](const char* clip, const char* box) {
            const std::vector<Drawing> drawings = animated(clip);
            const size_t when = WhenItHas(drawings, box).at(0);
            return *std::ranges::find(drawings[when].boxes, box, &SheetBox::name);
        };
        for (const char* stoop : {"get_item", "pipe_item_get_item"})
            EXPECT_GT(boxOf(stoop, "C_ITEM_HAND").width, 5) << "an apple also with a pipe in the hand";
        const SheetBox flies = boxOf("stun_air", "C_HIT"), stands = boxOf("idle", "C_BODY");
        // Less than half the height apart means that the centre of a standing body lies within the
        // height of the flying hit box.
        EXPECT_LT(std::abs(flies.y - stands.y), flies.height / 2) << "who is thrown strikes others' chests";
        float highest = 0;
        // P_GRAB is looked up on each drawing without a check for its absence, so the throw must
        // carry it throughout.
        for (const Drawing& drawing : animated("throw_suplex"))
            highest = std::max(highest, std::ranges::find(drawing.boxes, "P_GRAB", &SheetBox::name)->y);
        EXPECT_GT(highest, 30) << "who is held is lifted";
        for (const auto& [clip, wrap] : {std::pair{"walk", SheetClip::Wrap::Loop},
                                         {"walk_start", SheetClip::Wrap::Once},
                                         {"block", SheetClip::Wrap::LoopSection},
                                         {"punch_1", SheetClip::Wrap::Once}})
            EXPECT_EQ(WrapOf(moves.ClipNamed(clip)), wrap) << clip;
    }
}

TEST(Cast, AThrowIsHeardOnceAsTheArmsSwing) {
    for (const fs::path& file : Cast()) {
        const Character character = LoadCharacter(file);
        const Moves moves = LoadMoves(character);
        for (const char* name : {"throw_forward", "throw_back", "throw_suplex"}) {
            SCOPED_TRACE(file.stem().string() + " " + name);
            const Clip& clip = moves.ClipNamed(name);
            const std::vector<Drawing> drawings = Animate(character, moves, clip);
            // Exactly one drawing may carry Heave; two would be heard twice.
            const std::vector<size_t> swings = When(drawings, "Heave");
            ASSERT_EQ(swings.size(), 1u);
            // The indices are unsigned. A swing after the hit wraps round to a huge number and
            // fails the upper limit, and one on the same drawing gives 0 and fails the lower. From
            // drawing 5 to 8 at 12 fps is 0.25 s, which passes.
            const float before = float(WhenItHas(drawings, "C_GRAB_HIT").at(0) - swings[0]) / clip.fps;
            EXPECT_TRUE(before > 0 && before < 0.3f) << before << " s before the victim flies";
        }
    }
}

TEST(Cast, WhoIsHeldIsWithinReachOfTheBlowsAndThrows) {
    for (const fs::path& file : Cast()) {
        const Character character = LoadCharacter(file);
        if (character.role != "player") continue;
        const Moves moves = LoadMoves(character);
        for (const char* clip : {"grab_attack", "grab_finisher", "throw_forward"}) {
            const std::vector<Drawing> drawings = Animate(character, moves, moves.ClipNamed(clip));
            const Drawing& lands = drawings.at(WhenItHas(drawings, "C_GRAB_HIT").at(0));
            const auto hit = std::ranges::find(lands.boxes, "C_GRAB_HIT", &SheetBox::name),
                       held = std::ranges::find(lands.boxes, "P_GRAB", &SheetBox::name);
            // The hold may lie up to 5 outside the hit box. With a hit box 20 wide, the two
            // centres must be less than 15 apart.
            EXPECT_LT(std::abs(held->x - hit->x), hit->width / 2 + 5) << file.stem() << " " << clip;
        }
    }
}

TEST(Cast, TheLightStrikeFasterAndAllShotsFlyAtOneHeight) {
    std::map<std::string, float> speeds;
    // A set of exact heights: a shot that differs even slightly adds a second entry and breaks the
    // count of one below.
    std::set<float> heights;
    for (const char* name : {"kiko", "rook", "mungo"}) {
        const Character character = LoadCharacter(CastFile(name));
        const Moves moves = LoadMoves(character);
        speeds[name] = moves.ClipNamed("punch_2").fps;
        for (const Drawing& drawing : Animate(character, moves, moves.ClipNamed("area_special")))
            for (const SheetBox& box : drawing.boxes)
                if (box.name == "P_BULLET") heights.insert(box.y);
    }
    EXPECT_GT(speeds["kiko"], speeds["rook"]);
    EXPECT_GT(speeds["rook"], speeds["mungo"]);
    EXPECT_EQ(heights.size(), 1u) << "shots fly at " << testing::PrintToString(heights);
    EXPECT_GT(*heights.begin(), 10);
}

// How far ahead the boots are drawn while a clip's blows hit.
static float ReachOfBoots(const Character& character, const std::vector<Drawing>& drawings) {
    // Measures the paths that are drawn rather than the boxes, on drawings with C_HIT alone.
    // Dividing by 3 brings path units to those of the boxes, with which the caller compares the
    // result.
    double reach = 0;
    for (const Drawing& drawing : drawings)
        if (Has(drawing, "C_HIT"))
            for (const Part& part : Build(character, drawing.stance))
                if (part.box.starts_with("foot")) reach = std::max(reach, ExtentOf(part.paths).right / 3);
    return float(reach);
}

TEST(Cast, APlayersKicksReachFurtherThanPunchesAndAreDrawnAsFarAsTheyHit) {
    for (const fs::path& file : Cast()) {
        const Character character = LoadCharacter(file);
        if (character.role != "player") continue;
        const Moves moves = LoadMoves(character);
        auto animated = [&](const char* clip) { return Animate(character, moves, moves.ClipNamed(clip)); };
        EXPECT_GT(Reach(animated("kick_1"), "C_HIT"), Reach(animated("punch_1"), "C_HIT")) << file.stem();
        // The boot may fall short of the hit box by less than 10: if the box reaches 50, the boot
        // must be drawn beyond 40.
        for (const char* kick : {"kick_1", "kick_2", "kick_3"})
            EXPECT_GT(ReachOfBoots(character, animated(kick)), Reach(animated(kick), "C_HIT") - 10)
                << file.stem() << " " << kick;
    }
}

TEST(Cast, EverybodyCanTakeHoldOfEverybody) {
    std::map<std::string, std::pair<float, float>>
        heights[2];  // of the hands that hold, and of where they can
    for (const fs::path& file : Cast()) {
        Character character = LoadCharacter(file);
        Moves moves = LoadMoves(character);
        auto walk = std::find_if(moves.clips.begin(), moves.clips.end(),
                                 [](const Clip& clip) { return clip.name == "walk"; });
        const auto drawings = Animate(character, moves, *walk);
        // The first drawing of the walk stands for the whole clip. Each box is kept as its lower
        // and upper edge, under the character's file name.
        for (const SheetBox& box : drawings.front().boxes)
            for (int i : {0, 1})
                if (box.name == (i ? "C_GRAB_AREA" : "C_GRAB_HAND"))
                    heights[i][file.stem()] = {box.y - box.height / 2, box.y + box.height / 2};
    }
    // Each holder is tried with each one held, himself included. The overlap is the lower of the
    // two tops less the higher of the two bottoms: hands from 40 to 52 and an area from 30 to 48
    // share 8, more than the 3 needed.
    for (auto& [holder, hands] : heights[0])
        for (auto& [held, area] : heights[1])
            EXPECT_GT(std::min(hands.second, area.second), std::max(hands.first, area.first) + 3)
                << holder << " " << held;
}

// Where the second one is from the first, who holds him.
static Point PlaceOfHeld(const Drawing& holder, const Drawing& held) {
    const auto grab = std::ranges::find(holder.boxes, "P_GRAB", &SheetBox::name),
               captured = std::ranges::find(held.boxes, "P_CAPTURED", &SheetBox::name);
    // Lays the two points on each other. x is added because the held figure faces the holder, so
    // his own forward offset counts backwards; y is not mirrored and is subtracted. A grab at (20,
    // 40) and a captured point at (5, 38) put him at (25, 2).
    return {grab->x + captured->x, grab->y - captured->y};
}

TEST(Cast, WhoIsLedByTheHandIsTakenWhereHeIsAndDoesNotSinkIntoTheGround) {
    // The leeway in box units: how far the held one may sink below the ground, and how far he may
    // shift when a hold turns into a throw.
    constexpr double SOLE = 4, HAND = 12;
    for (const char* name : {"quill", "vesper", "zeph"}) {
        const Character holder = LoadCharacter(CastFile(name));
        const Moves moves = LoadMoves(holder);
        const auto holds = Animate(holder, moves, moves.ClipNamed("grab")),
                   leads = Animate(holder, moves, moves.ClipNamed("throw_forward"));
        for (const fs::path& file : Cast()) {
            const Character held = LoadCharacter(file);
            if (held.role == "boss") continue;
            const Moves its = LoadMoves(held);
            const auto hangs = Animate(held, its, its.ClipNamed("captured")),
                       isLed = Animate(held, its, its.ClipNamed("captured_by_hand"));
            EXPECT_LT(Distance(PlaceOfHeld(holds[0], hangs[0]), PlaceOfHeld(leads[0], isLed[0])), HAND)
                << name << " " << file.stem();
            // Drawing 0 is checked whatever its event; after that the loop ends at the first
            // drawing with an event. Both clips are read by the same index, so captured_by_hand
            // must last at least until then.
            for (size_t i = 0; i == 0 || leads[i].event.empty(); ++i)
                EXPECT_GT(PlaceOfHeld(leads[i], isLed[i]).y, -SOLE) << name << " " << file.stem() << " " << i;
        }
    }
}

TEST(Cast, FeetStandStillOnTheStreetAtTheSpeedOfTheGame) {
    for (const fs::path& file : Cast()) {
        fs::path fighter = "content/templates/Fighters" / file.filename();
        if (!fs::exists(fighter)) continue;  // bosses walk by other rules
        Character character = LoadCharacter(file);
        Moves moves = LoadMoves(character);
        const Json components = ReadJson(fighter)["components"];
        const Json& speeds = components["NormalPlayerController"]["movement"]["info_movimentation"];
        for (const Clip& clip : moves.clips) {
            if (clip.name != "walk" && clip.name != "run" && clip.name != "walk_back") continue;
            float speed = speeds.at(clip.name == "run" ? "v2_runningSpeed" : "v2_walkingSpeed").at(0);
            // A component with its own running speeds overrides the common one, for the run alone.
            // The middle of its range is used: 100 and 140 give 120.
            for (const Json& mind : components)  // enemies run as theirs says
                if (clip.name == "run" && mind.contains("v2_minRunningSpeed"))
                    speed = (float(mind["v2_minRunningSpeed"][0]) + float(mind["v2_maxRunningSpeed"][0])) / 2;
            // GaitSpeed is the distance per drawing in path units, so fps makes it a distance per
            // second and 3 turns it into box units. A gait of 15 at 12 fps gives 60.
            float drawn = float(GaitSpeed(character, clip.gait)) * clip.fps / 3;
            // Comparing the ratio allows 3 percent to slow and fast figures alike: at a speed of
            // 60, from 58.2 to 61.8. Changing a gait, its fps or the template's speed alone can
            // break this.
            EXPECT_NEAR(drawn / speed, 1, 0.03) << file.stem() << " " << clip.name;
        }
    }
}
