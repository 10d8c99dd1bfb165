/*
 * Holds small helpers used across the game: bit masks, Base64, a checksum, platform and level
 * choice, player names, the save summary and wrap-around arithmetic. They are independent of each
 * other, except that both GetLevelName overloads go through ChooseLevel and that ChooseLevel asks
 * CurrentPlatformToFlag. The Base64 pair shares one alphabet. GetSaveDetailsString keeps its last
 * result between calls.
 */
#include "core/Utils.h"

#include <array>
#include <cmath>
#include <stdexcept>

#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/sprite/TextMesh.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/AndroidPlatform.h"
#include "save/SaveData.h"
#include "stage/session/SceneNames.h"

DESCRIBE_RECORD(SceneByPlatforms, platform, sceneToLoad, exclusiveToThesePlatforms, ignoreForVersus)

uint8_t Utils::TurnBitOnOff(uint8_t value, uint8_t mask, bool isOn) {
    // The operators work on int, hence the cast back. Turning mask 4 off in 5 gives 1.
    return uint8_t(isOn ? value | mask : value & ~mask);
}

// Every bit of the mask must be set: value 2 with mask 6 gives false.
bool Utils::IsBitOn(uint8_t value, uint8_t mask) { return (value & mask) == mask; }

// A letter's place is its six-bit value, so the order must not change.
static constexpr std::string_view BASE64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Utils::FromBase64String(const std::string& text) {
    // Built on the first call; -1 marks bytes outside the alphabet.
    static const auto VALUES = [] {
        std::array<int, 256> values;
        values.fill(-1);
        for (size_t i = 0; i < BASE64.size(); ++i) values[uint8_t(BASE64[i])] = int(i);
        return values;
    }();
    std::string decoded;
    uint32_t bits = 0;
    // When nothing but '=' is found, or the text is empty, npos + 1 wraps round to 0. Empty text
    // therefore decodes to nothing, while "====" fails the check below.
    size_t end = text.find_last_not_of('=') + 1;
    if (text.size() % 4 != 0 || text.size() - end > 2) throw std::invalid_argument("not Base64");
    for (size_t i = 0; i < end; ++i) {
        int value = VALUES[uint8_t(text[i])];
        if (value < 0) throw std::invalid_argument("not Base64");
        bits = bits << 6 | uint32_t(value);
        // The first letter of a group has too few bits for a byte; the next three give one each,
        // with shifts of 4, 2 and 0. For "TW", 19 and 22 make 1238, and 1238 >> 4 is 77, the
        // letter M. The cast drops older bits.
        if (i % 4 != 0) decoded += char(bits >> (6 - 2 * (i % 4)));
    }
    return decoded;
}

std::string Utils::ToBase64String(const std::string& bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t bits = 0;
        // Zeros stand in for bytes past the end, so the last group is still 24 bits.
        for (size_t k = i; k < i + 3; ++k) bits = bits << 8 | (k < bytes.size() ? uint8_t(bytes[k]) : 0);
        for (int shift = 18; shift >= 0; shift -= 6) text += BASE64[bits >> shift & 63];
    }
    // One leftover byte needs two '=' and two need one. "M" first becomes "TQAA", then "TQ==".
    // Empty input has none missing, so text is not touched.
    for (size_t i = 0, missing = (3 - bytes.size() % 3) % 3; i < missing; ++i)
        text[text.size() - 1 - i] = '=';
    return text;
}

// Of the last group, whole or not, only the first byte counts.
uint16_t Utils::Check32(std::span<const uint8_t> data) {
    uint32_t sum = 0;
    for (size_t i = 0; i < data.size(); i += 4) {
        bool isLast = i + 4 >= data.size();
        // Whole groups are read low byte first. Bytes 1 2 3 4 5 add 0x04030201 and then 5.
        for (size_t k = 0; k < (isLast ? 1 : 4); ++k) sum += uint32_t(data[i + k]) << 8 * k;
    }
    // Folds the high half onto the low one: 0x04030206 gives 0x0609.
    return uint16_t(sum + (sum >> 16));
}

PlatformFlag Utils::CurrentPlatformToFlag() {
    // Asked at run time before the build's own branches, which can only answer Windows, Mac or
    // Linux.
    if (dynamic_cast<AndroidPlatform*>(IPlatform::Running())) return Android;
#if defined(_WIN32)
    return Windows;
#elif defined(__APPLE__)
    return Mac;
#else
    return Linux;
#endif
}

Level Utils::IsPlayingInBonusLevel() {
    const std::string& scene = Scenes::Current();
    // Searches within the name, so a "Versus_" prefix does not hide a match. Level1 is the answer
    // for every other scene.
    if (scene.find(SceneName::Level07) != std::string::npos) return Level::LevelEX1;
    if (scene.find(SceneName::Level08) != std::string::npos) return Level::LevelEX2;
    return Level::Level1;
}

// The first choice that passes all tests wins, so the order of the list matters; with none, the
// default scene stays.
static std::string ChooseLevel(std::string scene, const std::vector<SceneByPlatforms>& choices, int platforms,
                               bool honourVersus) {
    bool versus = GameState::currentPlayMode == Game_Mode::VERSUS;
    for (const SceneByPlatforms& choice : choices) {
        if (!(choice.platform & platforms)) continue;
        // An exclusive choice must also match the machine the game runs on, not just the active
        // platforms.
        if (choice.exclusiveToThesePlatforms && !(choice.platform & Utils::CurrentPlatformToFlag())) continue;
        if (honourVersus && versus && choice.ignoreForVersus) continue;
        scene = choice.sceneToLoad;
        break;
    }
    // The prefix goes on whichever scene was picked, the default included.
    return (versus ? "Versus_" : "") + scene;
}

std::string Utils::GetLevelName(const LevelScenes& selectedLevel, int activePlatforms) {
    return ChooseLevel(selectedLevel.sceneToLoad, selectedLevel.sceneToLoadByPlatform, activePlatforms,
                       /*honourVersus=*/true);
}

std::string Utils::GetLevelName(const std::string& defaultScene,
                                const std::vector<SceneByPlatforms>& sceneByPlatform, int activePlatforms) {
    // Skips the ignoreForVersus test, yet versus play still adds the prefix.
    return ChooseLevel(defaultScene, sceneByPlatform, activePlatforms, /*honourVersus=*/false);
}

std::string Utils::LimitUserNameLength(const std::string& userName, int maxLength) {
    // Cuts at the first null character; without one, npos keeps the whole name.
    std::string name = userName.substr(0, userName.find('\0'));
    if (userName.empty()) return "NO NAME";
    if (CountLetters(name) <= size_t(maxLength)) return name;
    size_t end = 0;
    // Leaves room for the three dots: twelve letters with a limit of 10 become seven and "...".
    // Stepping by letters keeps the cut from splitting one of several bytes.
    for (int letter = 0; letter < maxLength - 3; ++letter) NextLetter(name, end);
    return name.substr(0, end) + "...";
}

std::string Utils::GetSaveDetailsString(const SaveData* p_saveData) {
    static std::string s_saveDetails;
    // Without save data the last summary built is returned, or empty text if there was none.
    if (!p_saveData) return s_saveDetails;
    auto text = [](int id) { return LocalizationTool::GetText(uint32_t(id)); };
    std::string details = text(IDS_SAVE_DETAILS_UNLOCKED_CHARS) + ":\n";
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get()) {
        const auto* upgrades = p_saveData->GetCharacterUpgrades(character->characterID);
        // Ids above 49 are left out, as are characters with no upgrades or still locked.
        if (character->characterID > 49 || !upgrades || !upgrades->IsUnlocked()) continue;
        details += "  " + character->characterName();
        if (upgrades->DidCompletedCampaign()) details += ": " + text(IDS_SAVE_DETAILS_COMPLETE_CAMPAIGN);
        details += "\n";
    }
    if (const SaveData::ContinueData* run = p_saveData->GetContinueData(); run && run->IsAvailable()) {
        const PlayableCharacter* character = PlayableCharacterList::GetCharacter(run->ChosenCharacter());
        // Stage and difficulty texts are found by adding to the first id, so those ids must stay
        // consecutive and in enum order.
        const std::pair<int, std::string> lines[] = {
            {IDS_SAVE_DETAILS_CHOSEN_CHAR, character ? character->characterName() : ""},
            {IDS_SAVE_DETAILS_LIVES, std::to_string(run->RemainingLives())},
            {IDS_SAVE_DETAILS_STAGE, text(IDS_STAGE_SELECT_STAGE_1 + int(run->InStage()))},
            {IDS_SAVE_DETAILS_DIFFICULTY, text(IDS_MENU_DIFF_EASY + int(run->SelectedDifficulty()))},
        };
        details += text(IDS_SAVE_DETAILS_CONTINUE) + ":\n";
        for (const auto& [label, value] : lines) details += "  " + text(label) + ": " + value + "\n";
    }
    return s_saveDetails = details;
}

// The second % is for negatives, whose remainder is negative: -1 with length 5 gives 4. Length
// must not be 0.
int MathUtil::Repeat(int t, int length) { return (t % length + length) % length; }
// Both ends count: 11 in 1 to 10 gives 1.
int MathUtil::Repeat(int t, int min, int max) { return min + Repeat(t - min, max - min + 1); }
// Uses the same span as the int version, so 0 to 9 repeats every 10: -1 gives 9, while 9.5 stays
// 9.5. The clamp catches rounding that would push the remainder outside the span.
float MathUtil::Repeat(float t, float min, float max) {
    float range = max - min + 1, from = t - min;
    return min + std::clamp(from - range * std::floor(from / range), 0.f, range);
}
