// Looks at the street while the camera goes along it, in the frame of as many lines as the test is told.
#include <cstring>
#include <set>

#include "engine/object/Scenes.h"
#include "engine/render/Painter.h"
#include "engine/sprite/ColorBox.h"
#include "engine/sprite/Sprite.h"
#include "start/Game.h"
#include "tests/stage/StreetWithWalkers.h"

// The parameter is the number of lines asked of the painter. Tests move the rig, let Next draw,
// and compare the bytes of the pictures they read back.
class StreetPictureTest : public testing::TestWithParam<int> {
protected:
    StreetPictureTest() {
        std::string why;
        // The painter is opened by the first test that needs it and then stays open. A failure
        // throws its reason, so no test body runs without a painter.
        if (!Painter::IsOpen() && !Painter::Open("", true, why)) throw std::runtime_error(why);
        Painter::AskForLines(GetParam());
        Game::Start();
        Content::AddScene("Walk",
                          R"({"objects": [{"name": "Camera", "template": "Stage/Camera", "position": [50, 0]},
            {"components": {"Scenery": {"like": "scenery/neon_mile/street"}}}]})");
        Enter();
    }
    ~StreetPictureTest() override {
        World::Clear(true);
        // The painter outlives the test, so the wish for a number of lines is taken back here.
        Painter::AskForLines(0);
    }

    // Load asks for the scene and ChangeIfAsked carries it out. It may be called again in a test:
    // the scene is then built anew, so rig must be fetched again and older pointers into the scene
    // dropped.
    void Enter() {
        Scenes::Load("Walk");
        Scenes::ChangeIfAsked();
        rig = World::Find("Camera");
        rig->Get<CameraController>()->b_ignoreAnyProcessing = true;
    }

    // Spreads one frame of the world over picturesInFrame pictures. With 3 of them the world moves
    // on when picture is back at 0, and the shares drawn are 1/3, 2/3 and 1. With 1, each call is
    // a whole frame and nothing is drawn between. The wrap tests for equality, so picture must
    // stay below picturesInFrame when a test changes that.
    std::vector<uint8_t> Next() {
        if (++picture == picturesInFrame) picture = 0;
        if (picture == 0) {
            rig->SetPosition(rig->Position() + Vector3{1.29f, 0});
            Loop::Frame(1 / 60.f);
            Camera::DrawAll();
        }
        if (picturesInFrame > 1) Camera::DrawBetween(float(picture + 1) / float(picturesInFrame));
        return Painter::Picture();
    }

    // By how many pixels the picture has moved to the left; -1 when that isn't all that has changed.
    static int ShiftBetween(const std::vector<uint8_t>& before, const std::vector<uint8_t>& now) {
        const size_t row = size_t(Painter::FrameWidth()) * 4;
        // Tries small shifts first, so a picture of one plain colour gives 0. For a shift of 3,
        // the pixels of now from column 0 on must equal those of before from column 3 on. The last
        // 3 columns are left out, as new scenery has come in there. Looking at each fifth row is
        // enough and saves time.
        for (size_t shift = 0; shift < 15; ++shift) {
            bool same = true;
            for (size_t y = 0; same && y < size_t(Painter::FrameHeight()); y += 5)
                same = !std::memcmp(&now[y * row], &before[y * row + shift * 4], row - shift * 4);
            if (same) return int(shift);
        }
        return -1;
    }

    SceneObject* rig;
    int picturesInFrame = 1, picture = 0;
};

TEST_P(StreetPictureTest, EachLayerPassesEvenlyAndWithoutSeamsOnAnyMonitor) {
    // Each row holds a layer, its share of the camera's movement and the pictures per frame. Near
    // with 0.35 and 2 pictures should move 1.29 * 0.35 / 2, about 0.23 units, from one picture to
    // the next.
    for (auto [layer, pace, pictures] : {std::tuple{"Sky", 0.f, 1},
                                         {"Far", 0.15f, 1},
                                         {"Near", 0.35f, 1},
                                         {"Fronts", 1.f, 1},
                                         {"Foreground", 1.3f, 1},
                                         {"Near", 0.35f, 2},
                                         {"Fronts", 1.f, 3}}) {
        picturesInFrame = pictures;
        picture = 0;
        // One batch of one layer stays visible. Layers of different pace in the same picture would
        // leave no single shift to find.
        for (Renderer* renderer : World::FindAll<Renderer>())
            renderer->visible = renderer->sortingLayer == layer && renderer->Host().Name() == "Batched_0";
        std::vector<uint8_t> before = Next();
        for (int i = 0; i < 25; ++i) {
            std::vector<uint8_t> now = Next();
            int shift = ShiftBetween(before, now);
            // A shift of -1 means a seam or another change, and measuring the pace makes no sense
            // after that.
            ASSERT_GE(shift, 0) << layer;
            // A picture moves by whole pixels while the pace is a fraction, so the shift may be
            // off by up to one pixel.
            EXPECT_LE(std::abs(float(shift) - 1.29f * Painter::PixelsPerUnit() * pace / float(pictures)), 1)
                << layer;
            before = std::move(now);
        }
    }
}

TEST_P(StreetPictureTest, AWalkerBesideTheCameraStandsStillInThePictureOnAnyMonitor) {
    for (Renderer* renderer : World::FindAll<Renderer>()) renderer->visible = false;
    // As a child of the rig it is carried along by Next, so its place in the picture must not
    // change by a pixel, also at a fraction of a unit such as 100.4.
    SceneObject& walker = World::Create("walker", rig);
    walker.SetLocalPosition({100.4f, 50});
    Sprite& sprite = walker.Add<Sprite>();
    sprite.collection = SpriteCollection::Load("scenery/neon_mile");
    sprite.SetFrame("hydrant");
    for (picturesInFrame = 1; picturesInFrame <= 4; ++picturesInFrame) {
        // The first picture after the change of picturesInFrame is thrown away, and comparing
        // begins with the second.
        Next();
        std::vector<uint8_t> before = Next();
        for (int i = 0; i < 25; ++i) ASSERT_EQ(ShiftBetween(before, Next()), 0) << picturesInFrame;
    }
}

TEST_P(StreetPictureTest, TilesLeaveNoSeamsAlsoUpsideDown) {
    for (Renderer* renderer : World::FindAll<Renderer>()) renderer->visible = false;
    SceneObject& bar = World::Create("bar", rig->Find("View"));
    bar.SetLocalScale({-1, -1});
    Sprite& sprite = bar.Add<Sprite>();
    sprite.collection = SpriteCollection::Load("sprites/show");
    // Without the bar the row could be plain background, which would pass the comparison below.
    ASSERT_TRUE(sprite.SetFrame("bar_0"));
    sprite.fill = Sprite::Fill::Tiled;
    sprite.size = {448, 53.333f};
    const std::vector<uint8_t> seen = Next();
    const size_t row = size_t(Painter::FrameWidth()) * 4, middle = size_t(Painter::FrameHeight() / 2) * row;
    // Compares the middle row with itself, one pixel further on. They are equal only if the whole
    // row has one colour, so a seam between two tiles shows up as a difference.
    EXPECT_EQ(std::memcmp(&seen[middle], &seen[middle + 4], row - 4), 0);
}

TEST_P(StreetPictureTest, WhatACameraClosesInOnKeepsItsPlaceOnAnyMonitor) {
    for (Renderer* renderer : World::FindAll<Renderer>()) renderer->visible = false;
    constexpr float AHEAD = 60;  // of the picture's middle, at zoom 1
    Camera& camera = *Camera::Main();
    SceneObject& spot = World::Create("spot");
    spot.SetPosition(camera.Position() + Vector3{AHEAD, 0});
    spot.Add<ColorBox>().size = {2, 2};
    // Gives the mean column of the bright pixels in the middle row, which is the middle of the
    // box. Here row counts pixels, not bytes. If nothing is bright, 0 / 0 gives no number and the
    // check fails.
    auto column = [] {
        const std::vector<uint8_t> picture = Painter::Picture();
        const size_t row = size_t(Painter::FrameWidth() * Painter::FrameHeight() / 2);
        int sum = 0, count = 0;
        for (int x = 0; x < Painter::FrameWidth(); ++x)
            if (picture[(row + size_t(x)) * 4] > 200) {
                sum += x;
                ++count;
            }
        return float(sum) / float(count);
    };
    for (camera.zoom = 1; camera.zoom < 2; camera.zoom += 0.1f) {
        // Puts the camera 60 / zoom units before the spot. At zoom 1.5 that is 40 units, drawn as
        // 40 * 1.5 = 60 again, so the spot should stay in its column.
        rig->SetPosition(rig->Position() +
                         Vector3{spot.Position().x - AHEAD / camera.zoom - camera.Position().x, 0});
        Loop::Frame(1 / 60.f);
        Camera::DrawAll();
        // Place and zoom both change in the frame. If they weren't blended to match each other,
        // the spot would drift at the shares below 1.
        for (float share : {0.25f, 0.5f, 0.75f, 1.f}) {
            Camera::DrawBetween(share);
            EXPECT_NEAR(column(), float(Painter::FrameWidth()) / 2 + AHEAD * Painter::PixelsPerUnit(), 1.5)
                << camera.zoom << " " << share;
        }
    }
}

TEST_P(StreetPictureTest, WhereTheCameraIsShakenHardTheHillsStayBehindTheStreet) {
    Next();
    // A jump of 7 units in one frame, against 1.29 in Next. After it, the picture at half the way
    // must equal that of the frame itself, with no layer drawn part of the way.
    rig->SetPosition(rig->Position() + Vector3{7, 0});
    Loop::Frame(1 / 60.f);
    Camera::DrawAll();
    const std::vector<uint8_t> frame = Painter::Picture();
    Camera::DrawBetween(0.5f);
    EXPECT_TRUE(Painter::Picture() == frame) << "between two frames something has moved";
}

TEST_P(StreetPictureTest, AFrameThatGetsOtherLinesLooksAsIfItHadAlwaysHadThem) {
    Next();
    Painter::AskForLines(GetParam() == SCREEN_HEIGHT ? Painter::FINE_LINES : SCREEN_HEIGHT);
    // Draws the same frame again with the other number of lines. Enter and Next then repeat the
    // first step in a fresh scene that has had these lines from its start, so both pictures show
    // the same place.
    Camera::DrawBetween(1);
    const std::vector<uint8_t> changed = Painter::Picture();
    Enter();
    EXPECT_TRUE(Next() == changed) << "the picture looks different";
}

TEST_P(StreetPictureTest, ACoverOfTilesHidesEveryPixelWhereverItsEdgesLie) {
    SceneObject& object = World::Create("cover", &Camera::Main()->Host());
    Sprite& cover = object.Add<Sprite>();
    cover.collection = SpriteCollection::Load("sprites/hud");
    cover.SetFrame("curtain");
    cover.color = {1, 0, 0, 1};
    cover.sortingLayer = "GUI";
    cover.order = 1000;
    cover.fill = Sprite::Fill::Tiled;
    // The sizes differ by thirds of a unit, so that the edges of the cover and its tiles fall on
    // different parts of a pixel.
    for (float size : {430.f, 430 + 1 / 3.f, 430 + 2 / 3.f, 431.f}) {
        cover.size = {size, size};
        const std::vector<uint8_t> picture = Next();
        size_t open = 0;
        // The cover is pure red, so a pixel with less than full red or with some green lets
        // something through.
        for (size_t i = 0; i < picture.size(); i += 4) open += picture[i] != 255 || picture[i + 1] != 0;
        EXPECT_EQ(open, 0u) << size;
    }
}

TEST_P(StreetPictureTest, TheHandheldScreenKnowsOneColour) {
    auto ratios = [this] {  // of red to green, in brighter pixels
        std::set<int> ratios;
        std::vector<uint8_t> picture = Next();
        // Looks at each 97th pixel. Grey gives 20, since red equals green there. The limit on
        // green keeps out dark pixels, whose ratios are coarse, and a division by zero.
        for (size_t i = 0; i < picture.size(); i += 4 * 97)
            if (picture[i + 1] > 100) ratios.insert(20 * picture[i] / picture[i + 1]);
        return ratios;
    };
    const Color usual = Camera::Main()->grading;
    EXPECT_GT(ratios().size(), 10u);
    rig->Get<CameraController>()->EnableGameBoyEffect(true);
    const std::set<int> green = ratios();
    EXPECT_LE(green.size(), 2u);
    // The set is sorted, so its last entry is the largest ratio. Below 20, red is weaker than
    // green in all the pixels looked at.
    EXPECT_LT(*green.rbegin(), 20) << "no grey";
    rig->Get<CameraController>()->EnableGameBoyEffect(false);
    EXPECT_GT(ratios().size(), 10u);
    EXPECT_EQ(Camera::Main()->grading, usual);
}

INSTANTIATE_TEST_SUITE_P(Lines, StreetPictureTest, testing::Values(SCREEN_HEIGHT, Painter::FINE_LINES));
