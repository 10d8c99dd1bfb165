#include "core/Utils.h"

#include <cmath>
#include <stdexcept>

#include "core/PlayableCharacter.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/sprite/TextMesh.h"
#include "localization/LocalizationTool.h"
#include "save/SaveData.h"

DESCRIBE_RECORD(SceneByPlatforms, platform, sceneToLoad, exclusiveToThesePlatforms, ignoreForVersus)
DESCRIBE_RECORD(LevelDetail, sceneToLoad, sceneToLoadByPlatform)

uint8_t Utils::TurnBitOnOff(uint8_t value, uint8_t mask, bool isOn) {
    return uint8_t(isOn ? value | mask : value & ~mask);
}

bool Utils::IsBitOn(uint8_t value, uint8_t mask) { return (value & mask) == mask; }

std::string Utils::FromBase64String(const std::string& text) {
    static const std::string LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string decoded;
    uint32_t bits = 0;
    size_t end = text.find_last_not_of('=') + 1;
    if (text.size() % 4 != 0 || text.size() - end > 2) throw std::invalid_argument("not Base64");
    for (size_t i = 0; i < end; ++i) {
        size_t value = LETTERS.find(text[i]);
        if (value == std::string::npos) throw std::invalid_argument("not Base64");
        bits = bits << 6 | uint32_t(value);
        if (i % 4 != 0) decoded += char(bits >> (6 - 2 * (i % 4)));
    }
    return decoded;
}

PlatformFlag Utils::CurrentPlatformToFlag() {
#if defined(__ANDROID__)
    return Android;
#elif defined(_WIN32)
    return Windows;
#elif defined(__APPLE__)
    return Mac;
#else
    return Linux;
#endif
}

Level Utils::IsPlayingInBonusLevel() {
    const std::string& scene = Scenes::Current();
    if (scene.find("Level07") != std::string::npos) return Level::LevelEX1;
    if (scene.find("Level08") != std::string::npos) return Level::LevelEX2;
    return Level::Level1;
}

static std::string ChooseLevel(std::string scene, const std::vector<SceneByPlatforms>& choices, int platforms,
                               bool honourVersus) {
    bool versus = GameState::currentPlayMode == Game_Mode::VERSUS;
    for (const SceneByPlatforms& choice : choices) {
        if (!(choice.platform & platforms)) continue;
        if (choice.exclusiveToThesePlatforms && !(choice.platform & Utils::CurrentPlatformToFlag())) continue;
        if (honourVersus && versus && choice.ignoreForVersus) continue;
        scene = choice.sceneToLoad;
        break;
    }
    return (versus ? "Versus_" : "") + scene;
}

std::string Utils::GetLevelName(const LevelDetail& selectedLevel, int activePlatforms) {
    return ChooseLevel(selectedLevel.sceneToLoad, selectedLevel.sceneToLoadByPlatform, activePlatforms, true);
}

std::string Utils::GetLevelName(const std::string& defaultScene,
                                const std::vector<SceneByPlatforms>& sceneByPlatform, int activePlatforms) {
    return ChooseLevel(defaultScene, sceneByPlatform, activePlatforms, false);
}

std::string Utils::LimitUserNameLength(const std::string& userName, int maxLength) {
    std::string name = userName.substr(0, userName.find('\0'));
    if (userName.empty()) return "NO NAME";
    if (CountLetters(name) <= size_t(maxLength)) return name;
    size_t end = 0;
    for (int letter = 0; letter < maxLength - 3; ++letter) NextLetter(name, end);
    return name.substr(0, end) + "...";
}

std::string Utils::GetSaveDetailsString(const SaveData* p_saveData) {
    static std::string s_saveDetails;
    if (!p_saveData) return s_saveDetails;
    auto text = [](int id) { return LocalizationTool::GetText(uint32_t(id)); };
    std::string details = text(IDS_SAVE_DETAILS_UNLOCKED_CHARS) + ":\n";
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get()) {
        const auto* upgrades = p_saveData->GetCharacterUpgrades(character->characterID);
        if (character->characterID > 49 || !upgrades || !upgrades->isUnlocked) continue;
        details += "  " + character->characterName();
        if (upgrades->didCompletedCampaign) details += ": " + text(IDS_SAVE_DETAILS_COMPLETE_CAMPAIGN);
        details += "\n";
    }
    if (const auto& run = p_saveData->continueData; run.isAvailable) {
        const PlayableCharacter* character = PlayableCharacterList::GetCharacter(run.chosenCharacter);
        bool knownStage = run.inStage >= Level::Level1 && run.inStage <= Level::LevelEX2;
        bool knownDifficulty = size_t(run.selectedDifficulty) <= size_t(Game_Difficulty::ELITE);
        const std::pair<int, std::string> lines[] = {
            {IDS_SAVE_DETAILS_CHOSEN_CHAR, character ? character->characterName() : ""},
            {IDS_SAVE_DETAILS_LIVES, std::to_string(run.remainingLives)},
            {IDS_SAVE_DETAILS_STAGE, knownStage ? text(IDS_STAGE_SELECT_STAGE_1 + int(run.inStage)) : ""},
            {IDS_SAVE_DETAILS_DIFFICULTY,
             knownDifficulty ? text(IDS_MENU_DIFF_EASY + int(run.selectedDifficulty)) : "OKKO"},
        };
        details += text(IDS_SAVE_DETAILS_CONTINUE) + ":\n";
        for (const auto& [label, value] : lines) details += "  " + text(label) + ": " + value + "\n";
    }
    return s_saveDetails = details;
}

int MathUtil::Repeat(int t, int length) { return (t % length + length) % length; }
int MathUtil::Repeat(int t, int min, int max) { return min + Repeat(t - min, max - min + 1); }
float MathUtil::Repeat(float t, float min, float max) {
    float range = max - min + 1, from = t - min;
    return min + std::clamp(from - range * std::floor(from / range), 0.f, range);
}
