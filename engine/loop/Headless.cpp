#include "engine/loop/Headless.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/loop/Pace.h"
#include "engine/loop/Strip.h"
#include "engine/math/Random.h"
#include "engine/object/Node.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/service/Rooms.h"

// ---- scripted input

void InputScript::Read(const std::string& text) {
    std::istringstream lines(text);
    std::string line, word;
    for (int number = 1; std::getline(lines, line); ++number) {
        std::istringstream words(line);
        int frame = 0;
        size_t seat = 0;
        if (line.empty() || line[0] == '#') continue;
        auto fail = [&](const std::string& what) {
            throw ContentError("input line " + std::to_string(number) + ": " + what);
        };
        if (!(words >> frame >> seat) || seat >= seats_.size()) fail("should be FRAME SEAT BUTTONS...");
        Change change{frame, {}, {}};
        for (auto& [name, key] : seats_[seat]) change.ofSeat.push_back(key);
        while (words >> word) {
            if (word == "-") continue;
            auto key = seats_[seat].find(word);
            if (key == seats_[seat].end()) fail("there is no button " + word);
            change.keys.push_back(key->second);
        }
        changes_.push_back(std::move(change));
    }
    std::stable_sort(changes_.begin(), changes_.end(), [](auto& a, auto& b) { return a.frame < b.frame; });
}

void InputScript::Feed(int frame) {
    auto has = [](const std::vector<int>& keys, int key) {
        return std::find(keys.begin(), keys.end(), key) != keys.end();
    };
    for (; next_ < changes_.size() && changes_[next_].frame <= frame; ++next_) {
        const Change& change = changes_[next_];
        std::erase_if(held_, [&](int key) {
            bool let = has(change.ofSeat, key) && !has(change.keys, key);
            if (let) Input::Release(key);
            return let;
        });
        for (int key : change.keys)
            if (!has(held_, key)) {
                Input::Press(key);
                held_.push_back(key);
            }
    }
}

// ---- the run

static std::string Numbered(const std::string& file, int frame) {
    std::filesystem::path path = file;
    char number[16];
    std::snprintf(number, sizeof number, "-%05d", frame);
    return (path.parent_path() / (path.stem().string() + number + path.extension().string())).string();
}

// The other machine doesn't hurry either.
static void KeepRealTimeOnline() {
    if (!Rooms::IsOffline() && Rooms::GetState() != Rooms::State::Disconnected) WaitForTurn(60);
}

int RunHeadless(const HeadlessRun& run, const HeadlessGame& game) {
    bool draws = !run.shotFile.empty() || !run.stripFile.empty();
    std::string why;
    if (draws && !Painter::Open("", /*headless=*/true, why)) {
        std::fprintf(stderr, "No picture can be drawn: %s\n", why.c_str());
        return 1;
    }
    InputScript script(game.seats);
    if (!run.inputFile.empty()) {
        std::ifstream in(run.inputFile);
        if (!in) throw ContentError(run.inputFile + ": can't be read");
        script.Read(std::string(std::istreambuf_iterator<char>(in), {}));
    }
    const Object listener;
    std::vector<std::string> scenes;
    Scenes::LOADED.Add(listener, [&](const std::string& scene) { scenes.push_back(scene); });
    Random::Seed(run.seed.value_or(1));
    Scenes::Load(run.scene);
    Scenes::ChangeIfAsked();
    Strip strip;
    for (int frame = 0; frame < run.frames; ++frame) {
        KeepRealTimeOnline();
        script.Feed(frame);
        Loop::Frame(Pace::FRAME);
        bool wanted = draws && (frame + 1 == run.frames || (run.every > 0 && frame % run.every == 0));
        Camera::DrawAll(/*paints=*/wanted);  // what nobody fetches would pile up in the driver
        if (!wanted) continue;
        if (!run.stripFile.empty()) strip.Add(Painter::Picture());
        if (!run.shotFile.empty())
            Painter::SavePicture(frame + 1 == run.frames ? run.shotFile : Numbered(run.shotFile, frame));
    }
    if (!run.stripFile.empty()) strip.Write(run.stripFile);
    if (!run.reportFile.empty()) {
        nlohmann::ordered_json report;
        if (game.report) game.report(report);
        report["scenes"] = scenes;
        if (!(std::ofstream(run.reportFile) << report.dump(2) << std::endl))
            throw std::runtime_error(run.reportFile + ": can't be written");
    }
    Scenes::End();
    Rooms::Reset();  // says goodbye to the server
    Painter::Close();
    return 0;
}
