#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <map>

#include "engine/loop/Headless.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Node.h"
#include "engine/service/Machine.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "start/Choices.h"
#include "start/Game.h"

static const char* USAGE =
    R"(./play [--phone] [--mode campaign|versus|lives] [--character NAME] [--language NAME] [--scene NAME]
./play --headless [--phone] --scene NAME [--frames N] [--input FILE] [--shot FILE.png [--every N]] [--strip FILE.png]
                  [--report FILE.json] [--seed N]
)";

int main(int count, char** words) try {
    HeadlessRun run;
    bool headless = false, phone = false;
    std::string mode = "campaign", character, language;
    std::map<std::string, std::function<void(const char*)>> options{
        {"--mode", [&](const char* value) { mode = value; }},
        {"--character", [&](const char* value) { character = value; }},
        {"--language", [&](const char* value) { language = value; }},
        {"--scene", [&](const char* value) { run.scene = value; }},
        {"--frames", [&](const char* value) { run.frames = std::atoi(value); }},
        {"--input", [&](const char* value) { run.inputFile = value; }},
        {"--shot", [&](const char* value) { run.shotFile = value; }},
        {"--every", [&](const char* value) { run.every = std::atoi(value); }},
        {"--strip", [&](const char* value) { run.stripFile = value; }},
        {"--report", [&](const char* value) { run.reportFile = value; }},
        {"--seed", [&](const char* value) { run.seed = std::strtoull(value, nullptr, 10); }},
    };
    for (int i = 1; i < count; ++i) {
        if (!std::strcmp(words[i], "--headless")) {
            headless = true;
            continue;
        }
        if (!std::strcmp(words[i], "--phone")) {
            phone = true;
            continue;
        }
        auto option = options.find(words[i]);
        if (option == options.end() || i + 1 == count) {
            std::fputs(USAGE, stderr);
            return 2;
        }
        option->second(words[++i]);
    }
    Game::Start();
    PlatformEnvironment::Choose(phone ? PlatformEnvironment::Kind::Phone : PlatformEnvironment::Kind::Desktop,
                                headless ? "" : Machine::UserFolder(Game::TITLE));
    const std::string stage = Choices::ChooseMode(mode);
    if (run.scene.empty()) run.scene = stage;
    if (!character.empty()) Choices::ChooseCharacter(character);
    if (language.empty())
        LocalizationTool::InitWithLanguage(headless ? Language::English
                                                    : PlatformEnvironment::BestLocalizationLanguage());
    else
        Choices::ChooseLanguage(language);
    if (!Content::HasScene(run.scene)) throw ContentError("there is no scene \"" + run.scene + "\"");
    return headless ? RunHeadless(run, Game::ForHeadlessRuns()) : Loop::Run(Game::TITLE, run.scene);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
