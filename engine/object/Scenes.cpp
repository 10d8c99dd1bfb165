/*
 * Changes scenes and reads the files they name ahead of need. Load, KeepTo and Enter only note a
 * wish; ChangeIfAsked carries it out, clearing the world, adding the new scene and sending the
 * events around it. Reading ahead collects every text in a scene's or template's data and offers
 * each to all registered readers, on other threads. The state is shared by plain variables of this
 * file, of which only the progress count is atomic.
 */
#include "engine/object/Scenes.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"

namespace {
struct Preparation {
    std::string scene;
    std::vector<std::string> texts;
    // Raised by the reading thread while Progress looks at it from another.
    std::atomic<size_t> read = 0;
    std::thread reader;
    bool mayEnter = false;

    // The thread works on this very object, so destruction has to wait until it is done.
    ~Preparation() {
        if (reader.joinable()) reader.join();
    }
};
std::string current, wanted;
std::deque<std::string> fixedWay;  // what is still to come of it
bool readsBesideTheGame = false;
std::vector<Scenes::ReadAhead> readers;
std::unique_ptr<Preparation> preparation;  // uses them until it is destroyed
}  // namespace

Event<const std::string&> Scenes::LOADED, Scenes::UNLOADED;

const std::string& Scenes::Current() { return current; }
void Scenes::Load(const std::string& name) { wanted = name; }
void Scenes::KeepTo(std::deque<std::string> way) {
    fixedWay = std::move(way);
    // The way needs at least one scene, since its front is asked for at once.
    Load(fixedWay.front());
}
void Scenes::ReadBesideTheGame() { readsBesideTheGame = true; }
void Scenes::AddReadAhead(ReadAhead readAhead) { readers.push_back(readAhead); }

static void CollectTexts(const nlohmann::json& json, std::vector<std::string>& texts) {
    if (json.is_string()) texts.push_back(json.get<std::string>());
    if (json.is_structured())
        for (const nlohmann::json& entry : json) CollectTexts(entry, texts);
}

// Every text in it, each once.
static std::vector<std::string> TextsOf(const nlohmann::json& json) {
    std::vector<std::string> texts;
    CollectTexts(json, texts);
    std::sort(texts.begin(), texts.end());
    texts.erase(std::unique(texts.begin(), texts.end()), texts.end());
    return texts;
}

// A damaged file is no matter here: whoever needs it hears of it when it is loaded.
static void ReadFilesOf(const std::string& text, const std::vector<Scenes::ReadAhead>& readers) {
    // The try stands inside the loop, so one reader's failure doesn't keep the text from the
    // others.
    for (Scenes::ReadAhead read : readers) try {
            read(text);
        } catch (const std::exception&) {}
}

void Scenes::Prepare(const std::string& name) {
    // Replacing an earlier preparation waits for its thread to finish.
    preparation = std::make_unique<Preparation>();
    Preparation& task = *preparation;
    task.scene = name;
    task.texts = TextsOf(Content::SceneData(name));
    // Works on the shared list of readers, so none may be added while it runs.
    task.reader = std::thread([&task] {
        for (const std::string& text : task.texts) {
            ReadFilesOf(text, readers);
            ++task.read;
        }
    });
    // Without reading beside the game, everything is read before this returns and Progress is
    // already 1.
    if (!readsBesideTheGame) task.reader.join();
}

std::future<void> Scenes::ReadTemplateAhead(const std::string& name) {
    auto reading =
        std::async(std::launch::async, [texts = TextsOf(Content::TemplateData(name)), readers = readers] {
            for (const std::string& text : texts) ReadFilesOf(text, readers);
        });
    if (!readsBesideTheGame) reading.wait();
    return reading;
}

float Scenes::Progress() {
    if (!preparation) return 1;
    // With 3 of 4 texts read this is 0.75. A scene without texts counts as read, which avoids
    // dividing by zero.
    return preparation->texts.empty() ? 1 : float(preparation->read) / float(preparation->texts.size());
}

void Scenes::Enter() {
    if (preparation) preparation->mayEnter = true;
}

// All cores read what the scene names.
static void ReadAtOnce(const std::string& scene) {
    const std::vector<std::string> texts = TextsOf(Content::SceneData(scene));
    std::atomic<size_t> next = 0;
    std::vector<std::thread> workers;
    // hardware_concurrency may return 0, when the number is unknown; one worker still runs then.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            // The counter hands out each index once, so a slow file holds up one worker while the
            // others go on.
            for (size_t at; (at = next++) < texts.size();) ReadFilesOf(texts[at], readers);
        });
    for (std::thread& worker : workers) worker.join();
}

bool Scenes::ChangeIfAsked() {
    if (preparation && preparation->mayEnter && Progress() >= 1) {
        // A prepared scene that may be entered takes precedence over one asked for by Load.
        wanted = preparation->scene;
        preparation.reset();
    }
    if (wanted.empty()) return false;
    // Cleared before anything else runs, so a Load made by a handler or a new object counts for
    // the next change.
    std::string next = std::exchange(wanted, "");
    if (!fixedWay.empty()) {
        // The name asked for is only the trigger. On the way A, B, the first change enters A, a
        // Load of X then enters B, and only the next one reaches X.
        next = fixedWay.front();
        fixedWay.pop_front();
    }
    Content::SceneData(next);  // when there is none, the running scene stays as it is
    World::Clear(/*alsoKept=*/false);
    if (current.empty())
        ReadAtOnce(next);  // the program starts: nothing is there yet
    else
        UNLOADED(current);
    // Set after UNLOADED and before the scene is added, so new objects already find its name in
    // Current().
    current = next;
    Clock::SceneBegins();
    World::AddScene(current);
    LOADED(current);
    return true;
}

void Scenes::End() {
    // Waits for a reading thread that is still at work before the objects go.
    preparation.reset();
    World::Clear(/*alsoKept=*/true);
}
