/*
 * Tests the steps from a character file to a packed sheet: skeletons and boxes of animated clips,
 * the errors for a faulty file, and the frames and palettes that AtlasPacker makes. The Rig tests
 * load characters and pick clips through Named, while the packer tests draw simple boxes on a
 * Canvas and need no content. In skeletons and drawn paths y grows downwards from the ground at 0,
 * whereas the boxes of a drawing count upwards.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "bake/draw/Paint.h"
#include "bake/rig/Animation.h"
#include "bake/sheet/AtlasPacker.h"

namespace fs = std::filesystem;
using namespace rig;

static Clip Named(const Moves& moves, const std::string& name) {
    auto clip =
        std::find_if(moves.clips.begin(), moves.clips.end(), [&](const Clip& c) { return c.name == name; });
    // Throwing with the name ends the test with a clear message, where dereferencing the end would
    // be undefined.
    if (clip == moves.clips.end()) throw std::runtime_error("no clip " + name);
    return *clip;
}

TEST(Rig, PlantedFeetStandStillWhileAFighterWalks) {
    for (const char* name : {"rook", "mungo", "twine"})
        for (const char* gait : {"walk", "run"}) {
            Character c = LoadCharacter(std::string("content/characters/") + name + ".json");
            Moves moves = LoadMoves(c);
            Clip clip = Named(moves, gait);
            std::vector<Drawing> drawings = Animate(c, moves, clip);
            double speed = GaitSpeed(c, clip.gait);
            int planted = 0;
            for (size_t i = 1; i < drawings.size(); ++i) {
                // Follows one fixed spot on the near foot, so both drawings are measured at the
                // same place.
                auto toe = [&](size_t at) {
                    return MakeSkeleton(c, drawings[at].stance).foot[NEAR].At(2.1, 0.95);
                };
                Point before = toe(i - 1), now = toe(i);
                // Above -0.5 the toe is in the air. A pair counts when both drawings have it down,
                // since a foot being lifted or set down may move freely.
                if (before.y < -0.5 || now.y < -0.5) continue;
                ++planted;
                // The figure is drawn in place, so a planted foot must slide back by the distance
                // walked per drawing: from 20 at a speed of 6 to 14, give or take 1.
                EXPECT_NEAR(now.x + speed, before.x, 1) << name << " " << gait << " " << i;
            }
            // Without this, a walk whose foot never touched the ground would pass with nothing
            // compared.
            EXPECT_GT(planted, 0) << name << " " << gait;
        }
}

TEST(Rig, AHeldOpponentHasAPlaceOnEveryDrawingOfAThrow) {
    Character c = LoadCharacter("content/characters/rook.json");
    Moves moves = LoadMoves(c);
    for (const char* name : {"grab", "grab_attack", "throw_forward", "throw_back", "throw_suplex"})
        for (const Drawing& drawing : Animate(c, moves, Named(moves, name)))
            EXPECT_EQ(std::count_if(drawing.boxes.begin(), drawing.boxes.end(),
                                    [](const SheetBox& box) { return box.name == "P_GRAB"; }),
                      1)
                << name;
}

TEST(Rig, WhomTheHeavySwingRoundDoesNotJump) {
    for (const char* name : {"mungo", "bruno"}) {
        Character c = LoadCharacter(std::string("content/characters/") + name + ".json");
        Moves moves = LoadMoves(c);
        // 0 stands for no drawing before, so the first one is not compared.
        double before = 0;
        for (const Drawing& drawing : Animate(c, moves, Named(moves, "throw_forward"))) {
            const auto hold = std::ranges::find(drawing.boxes, "P_GRAB", &SheetBox::name);
            // Has to stop the test, since hold is dereferenced below.
            ASSERT_NE(hold, drawing.boxes.end());
            if (before != 0) {
                EXPECT_NEAR(hold->x, before, 12) << name;
            }
            before = hold->x;
        }
    }
}

TEST(Rig, NoWeaponIsSwungThroughTheGround) {
    for (const char* name : {"bruno", "kiko", "marola"}) {  // who wait with it raised behind them
        Character c = LoadCharacter(std::string("content/characters/") + name + ".json");
        Moves moves = LoadMoves(c);
        for (const char* clip : {"pipe_punch", "pipe_blitz_punch", "bat_item_walk_end", "pipe_item_get_item"})
            for (const Drawing& drawing : Animate(c, moves, Named(moves, clip)))
                for (const Part& part : drawing.Parts(c))
                    if (part.box == "weapon") {
                        // The bottom is the lowest point of the weapon's paths; less than 6 below
                        // the ground line is allowed.
                        EXPECT_LT(ExtentOf(part.paths).bottom, 6) << name << " " << clip;
                    }
    }
}

TEST(Rig, AllMistakesInACharacterAreNamedAtOnce) {
    Json json = ReadJson("content/characters/rook.json");
    // Four different kinds of mistake go into one file: an unknown colour name, a malformed
    // colour, an unknown field and a missing one. Loading must gather them all before it throws.
    json["wear"][0]["color"] = "mauve";
    json["colors"]["skin"] = "pink";
    json["hight"] = 3;
    json.erase("torso");
    // The process id keeps test runs at the same time from overwriting each other's file.
    fs::path file = fs::temp_directory_path() / ("wrong" + std::to_string(getpid()) + ".json");
    // The temporary stream is closed at the end of this statement, so the file is complete before
    // it is loaded.
    std::ofstream(file) << json;
    // Stays empty if loading doesn't throw, and then each expectation below fails.
    std::string text;
    try {
        LoadCharacter(file);
    } catch (const std::exception& error) {
        text = error.what();
    }
    fs::remove(file);
    for (const char* mistake : {"wear[0]: unknown colour \"mauve\"", "colors: \"pink\" is no colour",
                                "hight: unknown field", "torso: missing"})
        EXPECT_NE(text.find(mistake), std::string::npos) << mistake << " isn't in\n" << text;
}

TEST(AtlasPacker, KeepsPicturesAnchorsAndOtherColours) {
    // Each picture is the same 16 by 8 box within a larger canvas, so the pictures differ in
    // colour alone.
    auto picture = [](const Color& color) {
        Canvas canvas(60, 50, 30, 40);
        Flat(canvas, Box(-10, -20, 16, 8), color);
        return canvas;
    };
    AtlasPacker packer;
    int first = packer.Add("first", picture("#ff0000"));
    packer.Add("again", picture("#ff0000"));
    packer.Add("other", picture("#00ff00"));
    packer.AddRecolored("alt1", first, picture("#0000ff"));
    Sheet sheet = packer.Pack(AtlasPacker::Format::Indexed);

    const SheetFrame& frame = sheet.frames[size_t(first)];
    // The empty margin is cut away, leaving the box. Its corner lies at (-10, -20) from the
    // origin, so the anchor is 10 across and 20 down within the frame.
    EXPECT_EQ(float(frame.width), 16 * FINENESS);
    EXPECT_EQ(float(frame.height), 8 * FINENESS);
    EXPECT_EQ(frame.anchorX, 10 * FINENESS);
    EXPECT_EQ(frame.anchorY, 20 * FINENESS);
    // An identical picture gets a frame of its own but shares the pixels of the first; a different
    // colour needs another place.
    EXPECT_EQ(sheet.frames[1].x, frame.x);
    EXPECT_EQ(sheet.frames[1].y, frame.y);
    EXPECT_NE(std::pair(sheet.frames[2].x, sheet.frames[2].y), std::pair(frame.x, frame.y));

    // Looks 3 pixels in from the corner, inside the flat colour. The same index must give red in
    // the default palette and blue in alt1, so recolouring changes the palette and not the pixels.
    uint8_t index = sheet.pages[0].pixels[size_t((frame.y + 3) * sheet.pages[0].width + frame.x + 3)];
    EXPECT_EQ(sheet.palettes["default"][index], (std::array<uint8_t, 4>{255, 0, 0, 255}));
    EXPECT_EQ(sheet.palettes["alt1"][index], (std::array<uint8_t, 4>{0, 0, 255, 255}));
}

TEST(AtlasPacker, TheTilesOfAWidePictureMeetWithoutLyingOverEachOther) {
    const Canvas street(1500, 20, 60, 20);
    Flat(street, Box(-60, -20, 1500, 20), Color("#ff0000").Alpha(0.5));
    AtlasPacker packer;
    packer.AddWide("street", street);
    const std::vector<SheetFrame> tiles = packer.Pack(AtlasPacker::Format::Rgba).frames;
    ASSERT_GT(tiles.size(), 1u);
    // A tile's right edge is its width less its anchor, and the next one's left edge is its
    // negated anchor. A tile 1000 wide with anchor 60 ends at 940, so the next needs anchor -940;
    // a larger one would overlap, a smaller one leave a gap.
    for (size_t i = 1; i < tiles.size(); ++i)
        EXPECT_EQ(float(tiles[i - 1].width) - tiles[i - 1].anchorX, -tiles[i].anchorX) << tiles[i].name;
}
