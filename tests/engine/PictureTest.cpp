// What cameras draw, read from the frame's pixels.
#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/sprite/ColorBox.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "engine/widget/ScrollArea.h"

namespace {
// With parts of 0 and 1 only, a reading far from both ends can come from nothing but mixing,
// tinting or fading.
constexpr Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1};
constexpr int SIDE = 60;  // of the picture, in pixels

// Four squares around its anchor: red and green, and below them blue and white. Also a letter.
std::shared_ptr<SpriteCollection> Flag(float fineness = 1) {
    // More pixels for the same size in the world, because pixelsPerUnit below grows by the same
    // factor: at a fineness of 2 the page would be 120 pixels wide with twice as many to a unit,
    // and so no larger.
    const int side = int(SIDE * fineness);
    SheetPage page{side, side, false, {}};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // Rows run from the top down. The parts come out as 1,0,0 at the upper left (red),
            // 0,1,0 at the upper right (green), 0,0,1 at the lower left (blue) and 1,1,1 at the
            // lower right (white). The fourth part, the opacity, is full everywhere.
            const bool isRight = x >= side / 2, isLower = y >= side / 2;
            for (bool part : {isRight == isLower, isRight, isLower, true})
                page.pixels.push_back(part ? 255 : 0);
        }
    Sheet sheet;
    sheet.pixelsPerUnit = PIXELS_PER_UNIT * fineness;
    sheet.pages = {page};
    sheet.frames = {{"F", 0, 0, 0, side, side, float(side) / 2, float(side) / 2, {}}};
    // Not multiplied by the fineness, unlike the frame's sizes and its anchor.
    sheet.advances["F"] = sheet.lineHeight = SIDE;
    return std::make_shared<SpriteCollection>("flag", std::move(sheet));
}

class PictureTest : public testing::Test {
protected:
    PictureTest() {
        std::string why;
        // The first test opens the window and the following ones share it until TearDownTestSuite.
        // A test that closes it itself makes the next one open it again. Failure is thrown because
        // ASSERT macros cannot be used in a constructor.
        if (!Painter::IsOpen() && !Painter::Open("", /*headless=*/true, why)) throw std::runtime_error(why);
        // Tests that index the picture with SCREEN_WIDTH and SCREEN_HEIGHT rely on a frame of
        // exactly this many lines.
        Painter::AskForLines(SCREEN_HEIGHT);
        camera.clears = true;
    }
    ~PictureTest() override {
        // Takes the camera too, so every test starts with its own and with none of the objects of
        // the one before.
        World::Clear(true);
        Painter::AskForLines(0);
    }

    static void TearDownTestSuite() { Painter::Close(); }  // other tests have no window

    // The colours of the four squares in the screen's middle, as one reads.
    static std::string Seen() {
        Camera::DrawAll();
        return Painted();
    }
    // Reads the last frame without drawing a new one, which tests of DrawBetween need. The order
    // is upper left, upper right, lower left, lower right, so the plain flag reads "RGBW". The
    // reading places lie 15 pixels from the middle, the centre of a 30 pixel square. That distance
    // grows with the frame: at twice SCREEN_HEIGHT lines it is 30.
    static std::string Painted() {
        const std::vector<uint8_t> picture = Painter::Picture();
        const int width = Painter::FrameWidth(), height = Painter::FrameHeight(),
                  away = SIDE / 4 * height / SCREEN_HEIGHT;
        std::string seen;
        for (int y : {-away, away})
            for (int x : {-away, away}) {
                const int at = ((height / 2 + y) * width + width / 2 + x) * 4;
                const uint8_t* parts = &picture[size_t(at)];
                // Each part counts as on or off, and the three bits pick the letter: red 1, green
                // 2, blue 4. Red with green gives 3, a "Y"; all three give 7, a "W"; none gives
                // the dot. A fade thus shows only when it crosses one half.
                seen += ".RGYBMCW"[(parts[0] > 127) + 2 * (parts[1] > 127) + 4 * (parts[2] > 127)];
            }
        return seen;
    }
    // Whether anything has been mixed of two neighbouring pixels.
    static bool IsSoft() {
        Camera::DrawAll();
        // The limits leave room for parts that are merely a little off 0 or 255.
        return std::ranges::any_of(Painter::Picture(), [](uint8_t part) { return part > 60 && part < 190; });
    }
    static ColorBox& AddBox(Color color) {
        ColorBox& box = World::Create("box").Add<ColorBox>();
        box.color = color;
        return box;
    }

    // Initialised before the constructor's body runs, hence before the first test has opened the
    // window.
    Camera& camera = World::Create("camera").Add<Camera>();
};
}  // namespace

TEST_F(PictureTest, ASpriteIsTurnedCutAndColoured) {
    // The reading places lie at a quarter and three quarters of the flag's width and height. That
    // is why a clip from 0.7 still shows the right half, and one up to 0.5 hides it. A quarter
    // turn goes against the clock: green moves from the upper right to the upper left. A colour
    // multiplies, so red leaves red and white standing, while a flash replaces every colour.
    const std::pair<const char*, std::function<void(Sprite&)>> LOOKS[] = {
        {"RGBW", [](Sprite&) {}},
        {"GRWB", [](Sprite& flag) { flag.Host().SetTurned(true); }},
        {"GWRB", [](Sprite& flag) { flag.Host().SetRotation(90); }},
        {"BWRG",
         [](Sprite& flag) {
             flag.scale = {1, -1};
         }},
        {"R.B.", [](Sprite& flag) { flag.clip.right = 0.5f; }},
        {"..BW", [](Sprite& flag) { flag.clip.top = 0.5f; }},
        {".G.W", [](Sprite& flag) { flag.clip.left = 0.7f; }},
        {"RG..", [](Sprite& flag) { flag.clip.bottom = 0.5f; }},
        {"R..R", [](Sprite& flag) { flag.color = RED; }},
        {"BBBB", [](Sprite& flag) { flag.flash = BLUE; }},
        {"....", [](Sprite& flag) { flag.color.a = 0; }},
        {"....", [](Sprite& flag) { flag.visible = false; }},
        {"GRWB",
         [](Sprite& flag) {
             flag.fill = Sprite::Fill::Tiled;
             // Two tiles of 60 pixels meet in the middle. To the left of it stands the first
             // tile's right half, to the right of it the second's left half, hence green before
             // red.
             flag.size = Vector2{2 * SIDE, SIDE} / PIXELS_PER_UNIT;
         }},
        {"R.B.",  // the second tile is cut before its right half
         [](Sprite& flag) {
             flag.fill = Sprite::Fill::Tiled;
             flag.size = Vector2{100, SIDE} / PIXELS_PER_UNIT;
             // The 100 pixels now reach from -90 to 10 and the second tile begins at -30. The
             // reading place at -15 falls into its red and blue half, the one at 15 beyond the
             // end.
             flag.SetPosition(Vector2{-40, 0} / PIXELS_PER_UNIT);
         }},
    };
    for (int number = 0; const auto& [expected, change] : LOOKS) {
        // Counts from 1, so a failure names the entry of LOOKS.
        ++number;
        Sprite& flag = World::Create("flag").Add<Sprite>();
        flag.collection = Flag();
        flag.SetFrame("F");
        change(flag);
        EXPECT_EQ(Seen(), expected) << number;
        World::Destroy(flag.Host());
        // Without this the old flag could still be in the picture when the next one is drawn in
        // the same place.
        World::BuryDestroyed();
    }
}

TEST_F(PictureTest, AFineSheetIsAsLargeInEveryFrame) {
    for (const float fineness : {1.f, FINENESS}) {
        Sprite& flag = World::Create("flag").Add<Sprite>();
        flag.collection = Flag(fineness);
        flag.SetFrame("F");
        flag.clip.right = 0.75f;  // up to the middle of its right half, where it is looked at
        // Centred, the cut at 0.75 would lie exactly on the right reading place. Two units to the
        // right bring that place into view and two to the left take it out, so a sheet drawn
        // noticeably too large or too small fails one of the two.
        flag.SetPosition({2, 0});
        for (const int lines : {SCREEN_HEIGHT, Painter::FINE_LINES}) {
            Painter::AskForLines(lines);
            EXPECT_EQ(Seen(), "RGBW") << fineness << " " << lines;
            flag.SetPosition({-2, 0});
            EXPECT_EQ(Seen(), "R.B.") << fineness << " " << lines;
            flag.SetPosition({2, 0});
        }
        World::Destroy(flag.Host());
        World::BuryDestroyed();
    }
}

// The wider borders hold the line between its colours, which stands as far from that edge as in the frame.
TEST_F(PictureTest, AFrameIsStretchedOnlyBetweenItsBorders) {
    Sprite& pane = World::Create("pane").Add<Sprite>();
    pane.collection = Flag();
    pane.SetFrame("F");
    pane.fill = Sprite::Fill::Sliced;
    // Borders are given in pixels as left, bottom, right, top. With 40 at the left, the line
    // between the colours, 30 from the frame's edge, belongs to the border and is not stretched:
    // in a pane 120 wide it stands at 30 - 60 = -30. Both reading places, -15 and 15, are then to
    // the right of it. With 40 at the top as well, both are below it too, and everything reads
    // white.
    const std::tuple<float, Rect, const char*> PANES[] = {
        {120, {}, "RGBW"},
        {120, {40, 10, 10, 40}, "WWWW"},
        {120, {10, 40, 40, 10}, "RRRR"},
        {120, {40, 40, 10, 10}, "GGGG"},
        {80, {10, 10, 40, 40}, "RGBW"},
        {80, {40, 40, 10, 10}, "RGBW"},
    };
    for (const auto& [side, border, seen] : PANES) {
        pane.size = Vector2{side, side} / PIXELS_PER_UNIT;
        pane.border = Border(border);
        EXPECT_EQ(Seen(), seen);
    }
}

// Needs no window, as the materials are looked up and nothing is drawn.
TEST(SpriteCollectionTest, TheLastMaterialIsForAllFurtherPages) {
    Sheet sheet;
    sheet.pages.resize(4, {1, 1, false, std::vector<uint8_t>(4)});
    sheet.frames.resize(4);
    for (int page = 0; page < 4; ++page) sheet.frames[size_t(page)].page = page;
    SpriteCollection pages("pages", std::move(sheet));
    const auto red = std::make_shared<Material>(), blue = std::make_shared<Material>();
    pages.SetMaterials({red, blue});
    // Compares addresses, because the two fresh materials do not differ in content.
    EXPECT_EQ(&pages.MaterialOf(pages.Frames()[0]), red.get());
    for (size_t page : {1, 2, 3}) EXPECT_EQ(&pages.MaterialOf(pages.Frames()[page]), blue.get()) << page;
}

TEST_F(PictureTest, AMaterialGivesASheetAnotherLook) {
    enum : uint8_t { CLEAR, LEFT, RIGHT };
    Sheet sheet;
    // An indexed page has one byte to a pixel, a number in the palette, where Flag's page has
    // four.
    sheet.pages = {{SIDE, SIDE, true, {}}};
    for (int i = 0; i < SIDE * SIDE; ++i) sheet.pages[0].pixels.push_back(i % SIDE < SIDE / 2 ? LEFT : RIGHT);
    sheet.frames = {{"F", 0, 0, 0, SIDE, SIDE, SIDE / 2, SIDE / 2, {}, /*opaque=*/true}};
    // Fills in one palette of the sheet, so it has to be called before the sheet is moved into the
    // collection.
    const auto dye = [&](const char* palette, Color left, Color right) {
        for (const auto& [index, color] : {std::pair{LEFT, left}, {RIGHT, right}})
            sheet.palettes[palette][index] = {uint8_t(color.r * 255), uint8_t(color.g * 255),
                                              uint8_t(color.b * 255), 255};
    };
    dye("default", RED, GREEN);
    dye("night", BLUE, {1, 1, 1, 1});
    Sprite& flag = World::Create("flag").Add<Sprite>();
    flag.collection = std::make_shared<SpriteCollection>("flag", std::move(sheet));
    flag.SetFrame("F");
    EXPECT_EQ(Seen(), "RGRG");
    flag.palette = "night";
    EXPECT_EQ(Seen(), "BWBW");
    // A name the sheet does not know falls back to the default palette.
    flag.palette = "unknown";
    EXPECT_EQ(Seen(), "RGRG");

    // Greater z is farther away, so the box is behind the flag.
    AddBox(BLUE).SetPosition({0, 0, 1});
    // The frame is marked opaque and has to be mixed all the same once its sprite fades. At 0.4
    // red keeps 102 of 255 and the blue behind it 153, which reads as blue; without mixing it
    // would still be "RGRG".
    flag.color.a = 0.4f;
    EXPECT_EQ(Seen(), "BBBB") << "it fades";
    flag.color.a = 1;
    int changes = 0;
    SpriteCollection::CHANGED.Add(
        flag, [&](const SpriteCollection& changed) { changes += &changed == flag.collection.get(); });
    Material material;
    // Hands over a copy, so later changes to the local material reach the collection with the next
    // call only. Three calls therefore make the three changes counted at the end.
    const auto lookOf = [&](const Material& changed) {
        flag.collection->SetMaterials({std::make_shared<Material>(changed)});
        return Seen();
    };
    material.blend = Blend::Add;
    // Added to the blue behind, red becomes magenta and green becomes cyan.
    EXPECT_EQ(lookOf(material), "MCMC");
    flag.blend = Blend::Multiply;
    EXPECT_EQ(Seen(), "....") << "its own blend counts more";
    flag.blend = Blend::Normal;
    material.blend = Blend::Normal;
    material.palette = "night";
    // The flag still asks for the unknown palette, so the one named by the material decides.
    EXPECT_EQ(lookOf(material), "BWBW");
    material.color = RED;
    // The material's colour multiplies what the palette gives: blue times red is black, white
    // times red is red.
    EXPECT_EQ(lookOf(material), ".R.R");
    EXPECT_EQ(changes, 3) << "what was painted of it has to know";
}

TEST_F(PictureTest, OfAScrolledListOnlyItsAreaIsSeen) {
    SceneObject& list = World::Create("list");
    Button& background = list.Add<Button>();
    ScrollArea& scroller = list.Add<ScrollArea>();
    scroller.content = &World::Create("content", &list);
    Sprite& flag = World::Create("entry", scroller.content.Get()).Add<Sprite>();
    flag.collection = Flag();
    flag.SetFrame("F");
    const std::tuple<Rect, bool, const char*> AREAS[] = {
        {{-50, -50, 50, 50}, false, "RGBW"}, {{0, -50, 50, 50}, false, ".G.W"},
        {{-50, -50, 0, 50}, false, "R.B."},  {{-50, 0, 50, 50}, false, "RG.."},
        {{-50, -50, 50, 0}, false, "..BW"},  {{0, -50, 50, 50}, true, ".R.B"}};
    // In the last case the content is mirrored but the visible area is not: it stays on the right,
    // where the flag's red and blue now are.
    for (const auto& [area, isTurned, seen] : AREAS) {
        background.area = area;
        scroller.content->SetTurned(isTurned);
        // Nothing else steps the world in this test, so the end of the frame is run by hand after
        // the area has changed.
        World::AfterFrame();
        EXPECT_EQ(Seen(), seen);
    }
}

TEST_F(PictureTest, WhatReachesIntoThePictureIsSeenWhereverItsMiddleIs) {
    for (const Vector2 side : {Vector2{0, 1}, {1, 0}}) {
        ColorBox& box = AddBox(GREEN);
        // The upright box is 1020 units high with its middle at 450, so it reaches from -60 to
        // 960. Whoever leaves things out by their middle instead of their bounds would lose it.
        box.size = Vector2{20, 20} + side * 1000;
        box.SetPosition(side * 450);
        EXPECT_EQ(Seen(), "GGGG");
        World::Destroy(box.Host());
        World::BuryDestroyed();
    }
}

TEST_F(PictureTest, AWindowOfAnyShapeShowsAllOfItInItsMiddle) {
    ColorBox& box = AddBox(GREEN);  // in the upper right quarter
    box.size = box.size / 2;
    // Moved by half of its new size, the box has its lower left corner in the picture's middle.
    box.SetPosition(box.size / 2);
    ColorBox& dot = AddBox(BLUE);
    dot.size = {2, 2};
    dot.SetPosition({-51, -31});
    struct Case {
        int width, height;
        Rect green;  // pixels from the lower left
    };
    // The picture keeps its shape and the rest stays free. In a window of 640 by 720 it is 640 by
    // 360 with 180 lines above and below, so the green quarter spans 320 to 640 across and 360 to
    // 540 upwards.
    for (const Case& window : {Case{1280, 720, {640, 360, 1280, 720}},
                               {640, 720, {320, 360, 640, 540}},
                               {960, 540, {480, 270, 960, 540}},
                               {1000, 360, {500, 180, 820, 360}}}) {
        SDL_SetWindowSize(Painter::Window(), window.width, window.height);
        Camera::DrawAll();
        Painter::Present();
        // Framebuffer 0 is the window itself, as the question here is what Present has put there.
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        std::vector<uint8_t> pixels(size_t(window.width * window.height * 4));
        glReadPixels(0, 0, window.width, window.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        // Starts inside out, so the first green pixel sets the lower corner; if none is found it
        // matches no case. Both corners of each pixel are included, which makes the upper end the
        // one after the last pixel.
        Rect green{1e9f, 1e9f, 0, 0};
        for (int y = 0; y < window.height; ++y)
            for (int x = 0; x < window.width; ++x)
                if (pixels[size_t((y * window.width + x) * 4 + 1)] > 127) {
                    green.Include({float(x), float(y)});
                    green.Include({float(x + 1), float(y + 1)});
                }
        EXPECT_EQ(green, window.green) << window.width;
        const bool isSoft = std::ranges::any_of(pixels, [](uint8_t part) { return part > 60 && part < 190; });
        EXPECT_EQ(isSoft, window.width == 960) << "the dot's edges lie between its pixels";
    }
    // The window is shared with the following tests, and the binding made above for reading must
    // not stay either.
    SDL_SetWindowSize(Painter::Window(), SCREEN_WIDTH, SCREEN_HEIGHT);
    RenderTarget::BindScreen();
}

TEST_F(PictureTest, WhatIsPaintedOnceOfManyPartsStandsWhereItIsPut) {
    struct Painting : Renderer {
        QuadList parts;
        // The parts are recorded once around the painting's own anchor and get its place only
        // while drawing.
        void Draw(QuadList& quads) const override { quads.Add(parts, Host().Place()); }
        Rect Bounds() const override { return {-1000, -1000, 1000, 1000}; }
    };
    Painting& painting = World::Create("painting").Add<Painting>();
    painting.parts.AddPlain({}, {-110, -10, -100, 10}, RED);
    painting.parts.AddPlain({}, {-100, -10, -90, 10}, GREEN);
    // Red then reaches from -10 to 0 and green from 0 to 10.
    painting.SetPosition({100, 0});
    EXPECT_EQ(Seen(), "RGRG");
    painting.Host().SetTurned(true);
    // Mirrored about the anchor, red lies at 100 to 110 and green at 90 to 100; moved by -100,
    // green is left of the middle. Mirroring after moving would put them elsewhere.
    painting.SetPosition({-100, 0});
    EXPECT_EQ(Seen(), "GRGR");
}

TEST_F(PictureTest, AFastMonitorShowsWhatMovesOnItsWay) {
    ColorBox& box = AddBox(GREEN);
    box.size = {20, 1000};
    const auto seenBetween = [](float share) {
        Camera::DrawBetween(share);
        return Painted();
    };
    for (const float side : {-1.f, 1.f}) {  // its edge comes from beyond the squares' middles to before them
        // Standing at 16 twice leaves the step to 12 as the only movement between the last two
        // frames. The box is 20 wide, so its near edge goes from 6 to 2 units: about 5.6 after a
        // tenth of the way, still beyond the reading places, and 3.2 after seven tenths, past
        // them.
        for (const float place : {16.f, 16.f, 12.f}) {
            box.SetPosition({side * place, 0});
            Camera::DrawAll();
        }
        const std::string one = side < 0 ? "G.G." : ".G.G";
        EXPECT_EQ(Painted(), one);
        EXPECT_EQ(seenBetween(0.1f), "....");
        EXPECT_EQ(seenBetween(0.7f), one);
    }
    box.SetPosition({116, 0});
    Camera::DrawAll();
    box.SetPosition({112, 0});
    // The camera leaps by 100 in one frame. Were that blended like a movement, the box would at a
    // tenth of the way stand about 105 units from the camera and be missing.
    camera.SetPosition({100, 0});
    Camera::DrawAll();
    EXPECT_EQ(seenBetween(0.1f), ".G.G") << "after a cut, all stands where it is";

    camera.SetPosition({});
    box.SetPosition({18, 0});
    // Two frames at zoom 1 put the camera's leap back behind it. At 0.5 the box's near edge comes
    // from 8 to 4 units from the middle, while at a tenth of the way it is still at about 7.6.
    for (const float zoom : {1.f, 1.f, 0.5f}) {
        camera.zoom = zoom;
        Camera::DrawAll();
    }
    EXPECT_EQ(Painted(), ".G.G");
    EXPECT_EQ(seenBetween(0.1f), "....") << "it is still nearly as near";
}

TEST_F(PictureTest, WhatIsEnlargedOrTurnedHasSoftEdges) {
    Sprite& flag = World::Create("flag").Add<Sprite>();
    flag.collection = Flag();
    flag.SetFrame("F");
    EXPECT_FALSE(IsSoft());
    flag.Host().SetRotation(3);
    EXPECT_TRUE(IsSoft());
    // Upright again, so that the zoom alone has to account for the softness.
    flag.Host().SetRotation(0);
    camera.zoom = 3;
    EXPECT_TRUE(IsSoft());
}

TEST_F(PictureTest, OnlyAFineFrameShowsEachPixelOfAFineSheet) {
    const int side = int(SIDE * FINENESS);
    Sheet stripes;
    stripes.pixelsPerUnit = PIXELS_PER_UNIT * FINENESS;
    stripes.pages = {{side, side, false, {}}};
    for (int i = 0; i < side * side; ++i)
        stripes.pages[0].pixels.insert(stripes.pages[0].pixels.end(), 4, i % 2 ? 255 : 0);
    stripes.frames = {{"F", 0, 0, 0, side, side, float(side) / 2, float(side) / 2, {}}};
    Sprite& sprite = World::Create("stripes").Add<Sprite>();
    sprite.collection = std::make_shared<SpriteCollection>("stripes", std::move(stripes));
    sprite.SetFrame("F");
    for (const int lines : {SCREEN_HEIGHT, Painter::FINE_LINES}) {
        Painter::AskForLines(lines);
        EXPECT_EQ(IsSoft(), lines == SCREEN_HEIGHT);
    }
}

TEST_F(PictureTest, WhoWalksWithTheCameraDoesNotTremble) {
    Sprite& flag = World::Create("flag").Add<Sprite>();
    flag.collection = Flag();
    flag.SetFrame("F");
    std::set<size_t> edges;
    for (int frame = 0; frame < 20; ++frame) {
        const float place = float(frame) * 0.77f;
        camera.SetPosition({place, 0});
        // Always 0.4 ahead of the camera. Rounded to whole steps separately, the two would drift:
        // 1.54 and 1.94 both give 2, but a frame later 2.31 gives 2 and 2.71 gives 3.
        flag.SetPosition({place + 0.4f, 0});
        Camera::DrawAll();
        const std::vector<uint8_t> picture = Painter::Picture();
        // Five lines above the middle, where the flag begins with its red half; the first pixel
        // with much red is therefore its left edge. The search relies on the flag being in that
        // row.
        const size_t row = size_t(SCREEN_HEIGHT / 2 - 5) * SCREEN_WIDTH * 4;
        size_t x = 0;
        while (picture[row + x * 4] < 128) ++x;
        if (frame > 1) edges.insert(x);
    }
    EXPECT_EQ(edges.size(), 1u);
}

TEST_F(PictureTest, ThingsHearOnceWhenTheyComeIntoThePictureAndWhenTheyLeaveIt) {
    struct Actor : Component {
        std::string heard;
        void BecameSeen() override { heard += "seen "; }
        void BecameUnseen() override { heard += "unseen "; }
    };
    ColorBox& box = AddBox(GREEN);
    Actor& actor = box.Host().Add<Actor>();
    // Each step says where the box goes and what is heard in that frame alone. Staying inside or
    // staying outside is silent.
    for (const auto& [place, heard] :
         {std::pair{0.f, "seen "}, {10.f, ""}, {999.f, "unseen "}, {999.f, ""}, {0.f, "seen "}}) {
        box.SetPosition({place, 0});
        Camera::DrawAll();
        EXPECT_EQ(std::exchange(actor.heard, ""), heard);
        EXPECT_EQ(box.IsSeen(), place < 999);
    }
}

TEST_F(PictureTest, WhatACameraPaintsForAnotherIsSeenInTheSameFrame) {
    struct Television : Renderer {
        std::shared_ptr<RenderTarget> studio = std::make_shared<RenderTarget>(SCREEN_WIDTH, SCREEN_HEIGHT);
        void Draw(QuadList& quads) const override {
            quads.Add({&studio->Picture()}, {}, Bounds(), {0, 0, SCREEN_WIDTH, SCREEN_HEIGHT}, {});
        }
        Rect Bounds() const override { return {-20, -20, 20, 20}; }
    };
    Television& television = World::Create("television").Add<Television>();
    Camera& second = World::Create("second").Add<Camera>();
    second.layers = {"Screen"};
    second.target = television.studio;
    // The first camera does not draw this layer, so green can reach the picture only by way of the
    // television, whose camera was made after the first.
    AddBox(GREEN).Host().SetLayer("Screen");
    EXPECT_EQ(Seen(), "GGGG");

    Camera& replay = World::Create("replay").Add<Camera>();
    replay.target = television.studio;
    // The depth is changed while the camera is off, so it takes its place among the cameras anew
    // when it is enabled.
    replay.SetEnabled(false);
    replay.depth = -1;
    replay.SetEnabled(true);
    EXPECT_EQ(Camera::Main(), &camera) << "whatever others see of the street";
}

TEST_F(PictureTest, AGraphicsCardDrawsMoreFinelyWhereTheWindowHasRoom) {
    Painter::Close();
    // In epoxy this is a pointer to a function, so it can be exchanged while the painter opens and
    // put back directly after. The second round keeps the driver's own answer.
    const auto ask = epoxy_glGetString;
    for (const bool isReal : {true, false}) {
        if (isReal)
            epoxy_glGetString = [](GLenum) {
                return reinterpret_cast<const GLubyte*>("A card of some make");
            };
        std::string why;
        ASSERT_TRUE(Painter::Open("", /*headless=*/true, why)) << why;
        epoxy_glGetString = ask;
        Painter::AskForLines(0);
        // The smaller fit decides: 2560 by 720 has room for 720 lines only. A height of 768 is
        // more than 720 and already gets 1080.
        for (const auto& [width, height, lines] :
             {std::tuple{1920, 1080, 1080}, {1280, 720, 720}, {2560, 720, 720}, {1366, 768, 1080}}) {
            SDL_SetWindowSize(Painter::Window(), width, height);
            Painter::Present();
            EXPECT_EQ(Painter::FrameHeight(), isReal ? lines : 720) << width;
            EXPECT_EQ(Painter::FrameWidth(), Painter::FrameHeight() * 16 / 9);
        }
        Painter::AskForLines(720);
        // For the pretended card this is a real change, since the last window, 1366 by 768, had
        // given 1080.
        EXPECT_EQ(Painter::FrameHeight(), 720) << "whatever the card can do";
        Painter::Close();
    }
}

TEST_F(PictureTest, ACameraMayLoseItsColours) {
    AddBox(GREEN);
    camera.colorfulness = 0;
    // White means that each part is over one half, as the grey of full green is.
    EXPECT_EQ(Seen(), "WWWW");
    camera.colorfulness = 0.9f;
    EXPECT_EQ(Seen(), "GGGG");
}

TEST_F(PictureTest, WhatIsNearerCoversWhatIsFartherOrMixesWithIt) {
    Renderer::SetSortingLayers({"Default", "Front"});
    // Green is made first. Order, sorting layer and a smaller z each bring it to the front; a
    // greater z leaves it behind.
    const std::pair<const char*, std::function<void(ColorBox & green)>> PLACES[] = {
        {"R", [](ColorBox&) {}},  // which has come later
        {"G", [](ColorBox& green) { green.order = 1; }},
        {"G", [](ColorBox& green) { green.sortingLayer = "Front"; }},
        {"G",
         [](ColorBox& green) {
             green.SetPosition({0, 0, -1});
         }},
        {"R",
         [](ColorBox& green) {
             green.SetPosition({0, 0, 1});
         }},
    };
    for (const auto& [nearer, place] : PLACES) {
        ColorBox &green = AddBox(GREEN), &red = AddBox(RED);
        place(green);
        EXPECT_EQ(Seen().substr(0, 1), nearer);
        for (ColorBox* box : {&green, &red}) World::Destroy(box->Host());
        World::BuryDestroyed();
    }

    AddBox(GREEN);
    ColorBox& over = AddBox(RED);
    over.blend = Blend::Add;
    EXPECT_EQ(Seen(), "YYYY");
    over.blend = Blend::Multiply;
    EXPECT_EQ(Seen(), "....");
    over.color.a = 0.2f;
    // Multiplying with little opacity takes little away: about 0.8 of the green remains, well over
    // one half.
    EXPECT_EQ(Seen(), "GGGG") << "a breath of it takes nothing away";
    over.blend = Blend::Normal;
    // White at 0.6 lifts red and blue to 153 of 255, at 0.4 to 102, on either side of the limit of
    // 127.
    over.color = {1, 1, 1, 0.6f};
    EXPECT_EQ(Seen(), "WWWW");
    over.color.a = 0.4f;
    EXPECT_EQ(Seen(), "GGGG");
}

TEST_F(PictureTest, ACameraShowsItsLayersOverThoseOfLowerDepth) {
    AddBox(GREEN);
    AddBox(RED).Host().SetLayer("Screen");
    EXPECT_EQ(Seen(), "GGGG");
    Camera& second = World::Create("second").Add<Camera>();
    second.layers = {"Screen"};
    // At depth -1 the second camera paints first, and the first one then clears the frame before
    // drawing its green.
    for (auto [depth, seen] : {std::pair{1, "RRRR"}, {-1, "GGGG"}}) {
        second.SetEnabled(false);
        second.depth = depth;
        second.SetEnabled(true);
        EXPECT_EQ(Seen(), seen);
    }
    // Grading multiplies the finished look, the background included: green times blue is black,
    // and a white background turns blue.
    camera.grading = BLUE;
    EXPECT_EQ(Seen(), "....");
    camera.background = {1, 1, 1, 1};
    camera.layers = {"Nothing"};
    EXPECT_EQ(Seen(), "BBBB");
}

TEST_F(PictureTest, LettersMayChangeTheirColourFromHeadToFoot) {
    TextMesh& text = World::Create("text").Add<TextMesh>();
    text.font = Flag();
    text.text = "F";
    EXPECT_EQ(Seen(), "RGBW");
    text.color = RED;
    text.color2 = BLUE;
    EXPECT_EQ(Seen(), "R..R");
    // Until now the second colour had no effect. Going evenly from red to blue, the upper squares
    // get about 191 red and 64 blue, the lower ones the reverse, so white at the foot reads blue.
    text.useGradient = true;
    EXPECT_EQ(Seen(), "R.BB");
}
