// Tries a stage out without a display. Run it from the project's folder.
#include <cstdio>
#include <set>

#include "core/fighter/PlayerController.h"
#include "engine/loop/Loop.h"
#include "engine/loop/Strip.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"
#include "events/dialog/DialogBox.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/waves/EventTrigger.h"
#include "start/Game.h"
#include "tests/support/StageRun.h"

// Runs one stage headless and turns it into pictures or a table of numbers. main reads the scene,
// the task and the optional numbers, starts the game and hands over to one function per task. Tour
// moves the camera through an otherwise unplayed scene, while Play, Story and Figures step a
// StageRun until it ends or a limit is met. The three picture tasks open the painter before they
// load anything; Figures draws nothing and does without it.
static const char* USAGE =
    R"(rehearse SCENE tour FILE.png [FROM [TO]]            the place from end to end; with FROM alone one full picture
rehearse SCENE play FILE.png [EVERY [FROM [TO]]]    a picture every so many seconds of a rule-made player's run
rehearse SCENE story FILE.png [EVERY]               the same of two players' cutscenes, and of each speaker in them
rehearse SCENE figures [SEEDS]                      lives lost and time taken on each difficulty
)";

using Numbers = std::vector<float>;
static float At(const Numbers& numbers, size_t i, float otherwise) {
    return i < numbers.size() ? numbers[i] : otherwise;
}

static void OpenPainter() {
    std::string why;
    if (!Painter::Open("", /*headless=*/true, why))
        throw std::runtime_error("No picture can be drawn: " + why);
}

static void Tour(const std::string& scene, const std::string& file, const Numbers& numbers) {
    constexpr float WIDTH = SCREEN_WIDTH / PIXELS_PER_UNIT;
    OpenPainter();
    Scenes::Load(scene);
    Scenes::ChangeIfAsked();
    Loop::Frame(1 / 60.f);
    for (EventTrigger* wave : World::FindAll<EventTrigger>()) wave->b_authorizeTest = false;
    CameraController& camera = *World::FindFirst<CameraController>();
    // The left edge of the last picture: TO if given, else FROM, else one screen before the
    // stage's right limit. With FROM alone, start and end are equal and the loop runs once.
    const float last =
        At(numbers, 1, At(numbers, 0, World::FindFirst<CameraTargetController>()->m_limitRight - WIDTH));
    Strip strip;
    for (float x = At(numbers, 0, 0); x < last + WIDTH; x += WIDTH) {
        camera.b_ignoreAnyProcessing = true;
        // The last step is held back at the end, so it may overlap the one before. With a width of
        // 10 and last at 25, x runs through 0, 10, 20 and 30, and the camera stands at 0, 10, 20
        // and 25.
        camera.SetPosition({std::min(x, last), camera.Position().y});
        for (PlayerController* fighter : World::FindAll<PlayerController>()) fighter->Host().SetActive(false);
        for (int i = 0; i < 2; ++i) {  // layers follow, and what looks out for the picture notices
            World::Frame();
            World::AfterFrame();
        }
        // Comes after the two frames, so parts that appear during them are hidden as well.
        for (Renderer* part : World::FindAll<Renderer>())
            if (part->sortingLayer == "GUI") part->visible = false;
        Camera::DrawAll();
        strip.Add(Painter::Picture());
    }
    numbers.size() == 1 ? Painter::SavePicture(file) : strip.Write(file);
}

static void Play(const std::string& scene, const std::string& file, const Numbers& numbers) {
    OpenPainter();
    StageRun run(scene, {});
    Strip strip;
    // The numbers are EVERY, FROM and TO. With 5, 10 and 20 there are pictures at about 10, 15 and
    // 20 seconds; then next is 25 and the loop ends, even if the run could go on.
    for (float next = At(numbers, 1, 1); run.Step() && next <= At(numbers, 2, 1e6f);) {
        if (run.Seconds() < next) continue;
        next += At(numbers, 0, 12);
        Camera::DrawAll();
        strip.Add(Painter::Picture());
        std::puts(run.Whereabouts().c_str());
    }
    strip.Write(file);
}

static void Story(const std::string& scene, const std::string& file, float every) {
    OpenPainter();
    StageRun run(scene, {.seats = 2});
    Strip strip;
    std::set<std::string> speakers;  // of this talk
    for (float next = 0; run.Step();) {
        const DialogBox* box = World::FindFirst<DialogBox>();
        if (box && box->IsTalking()) {
            const TextMesh& name = *(box->PlayerBox->IsActiveSelf() ? box->playerName : box->enemyName);
            // The mark is tested first, because insert already notes the speaker: the other way
            // round, a name seen before the mark shows would never get its picture.
            if (!box->goOnMark->IsActive() || !speakers.insert(name.text).second) continue;
        } else {
            // The talk is over, so the same speakers are pictured again in the next one.
            speakers.clear();
            if (!GameState::IsInEvent || run.Seconds() < next) continue;
        }
        // Counted from this picture, so a speaker's picture also puts off the next one of the
        // cutscene.
        next = run.Seconds() + every;
        Camera::DrawAll();
        strip.Add(Painter::Picture());
    }
    strip.Write(file);
}

static void Figures(const std::string& scene, int seeds) {
    using enum Game_Difficulty;
    using enum StreetPlayer::Manner;
    std::printf("%s: lives lost, seconds, least clock, points; the mean of %d runs\n", scene.c_str(), seeds);
    std::printf("%8s%26s%26s%26s%26s%26s\n", "", "one who stands and punches", "one who mashes",
                "one who mixes", "... with all upgrades", "two who mix");
    for (auto [name, difficulty] :
         {std::pair{"lowest", OKKO}, {"normal", NORMAL}, {"hard", HARD}, {"elite", ELITE}}) {
        std::printf("%-8s", name);
        // The order has to match the headings above; the empty setup is the one who mixes. Each
        // setup plays the same seeds, from 1 up, so the columns can be compared.
        for (StageRun::Setup setup : {StageRun::Setup{.manner = OnlyPunches},
                                      {.manner = WalksAndPunches},
                                      {},
                                      {.isUpgraded = true},
                                      {.seats = 2}}) {
            setup.difficulty = difficulty;
            float lives = 0, seconds = 0, clock = 0, points = 0;
            for (int seed = 1; seed <= seeds; ++seed) {
                setup.seed = uint64_t(seed);
                StageRun run(scene, setup);
                while (run.Step() && run.ClockLeft() > 1) {}
                // A run that ends uncleared still counts in the means. It is told on stderr, which
                // keeps the table on stdout whole.
                if (!run.IsCleared())
                    std::fprintf(stderr, "not cleared, with %d lives lost: %s\n", run.LivesLost(),
                                 run.Whereabouts().c_str());
                lives += float(run.LivesLost());
                seconds += run.Seconds();
                clock += float(run.ClockLeft());
                points += float(run.Score());
            }
            const float runs = float(seeds);
            // The widths add up to 26, the width of each heading: 9 + 5 + 2 for " s" + 3 + 7.
            std::printf("%9.1f%5.0f s%3.0f%7.0f", lives / runs, seconds / runs, clock / runs, points / runs);
        }
        std::puts("");
    }
}

int main(int count, char** words) try {
    const std::vector<std::string> given(words + 1, words + count);
    const std::string task = given.size() > 1 ? given[1] : "";
    if (task != "figures" && ((task != "tour" && task != "play" && task != "story") || given.size() < 3)) {
        std::fputs(USAGE, stderr);
        return 2;
    }
    Numbers numbers;
    // Numbers follow the file name, or the task itself for figures, which has no file. stof throws
    // on a word that is no number, and the handler below turns that into exit code 1.
    for (size_t i = task == "figures" ? 2 : 3; i < given.size(); ++i) numbers.push_back(std::stof(given[i]));
    Game::Start();
    if (task == "tour") Tour(given[0], given[2], numbers);
    if (task == "play") Play(given[0], given[2], numbers);
    if (task == "story") Story(given[0], given[2], At(numbers, 0, 2));
    if (task == "figures") Figures(given[0], int(At(numbers, 0, 2)));
    Scenes::End();
    // After figures the painter was never opened.
    if (Painter::IsOpen()) Painter::Close();
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
