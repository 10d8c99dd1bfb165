// Small things that several folders share.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/object/SceneLink.h"
#include "stage/session/GameState.h"

class SaveData;

enum PlatformFlag {
    Editor = 1,
    Windows = 2,
    Mac = 4,
    Linux = 8,
    Android = 16,
    iOS = 32,
    tvOS = 64,
    PS4 = 128,
    PS3 = 256,
    PSVita = 512,
    XBox360 = 1024,
    XBoxOne = 2048,
    Web = 4096,
    WiiU = 8192,
    _3DS = 16384,
};

// A stage of the stage map, and the scenes that stand in for it on some platforms.
struct SceneByPlatforms {
    int platform = 0;  // PlatformFlags
    SceneLink sceneToLoad;
    bool exclusiveToThesePlatforms = false;
    bool ignoreForVersus = true;
};
DESCRIBED_RECORD(SceneByPlatforms)

struct LevelScenes {
    SceneLink sceneToLoad;
    std::vector<SceneByPlatforms> sceneToLoadByPlatform;
};

namespace Utils {
constexpr int OnlineUserNameCharLimit = 16;

uint8_t TurnBitOnOff(uint8_t value, uint8_t mask, bool isOn);
bool IsBitOn(uint8_t value, uint8_t mask);              // all of the mask
std::string FromBase64String(const std::string& text);  // throws std::invalid_argument
std::string ToBase64String(const std::string& bytes);
uint16_t Check32(std::span<const uint8_t> data);  // the save file's checksum
PlatformFlag CurrentPlatformToFlag();
Level IsPlayingInBonusLevel();  // LevelEX1, LevelEX2, or Level1 for neither

std::string GetLevelName(const LevelScenes& selectedLevel, int activePlatforms = CurrentPlatformToFlag());
std::string GetLevelName(const std::string& defaultScene,
                         const std::vector<SceneByPlatforms>& sceneByPlatform, int activePlatforms);

std::string LimitUserNameLength(const std::string& userName, int maxLength);
std::string GetSaveDetailsString(const SaveData* p_saveData);
}  // namespace Utils

namespace MathUtil {
int Repeat(int t, int length);        // 0 to length - 1
int Repeat(int t, int min, int max);  // both included
float Repeat(float t, float min, float max);
}  // namespace MathUtil
