// Log lines of chosen classes only, with emphasis for the console. Switched off until a developer needs it.
#pragma once

#include <exception>
#include <string>
#include <vector>

#include "engine/log/Log.h"
#include "engine/object/Object.h"
#include "engine/sprite/ColorBox.h"

namespace DebugUtils {
using Text = const std::string&;

inline constexpr int _defaultSize = 12;
#ifdef NDEBUG
inline constexpr bool isDebugBuild = false;
#else
inline constexpr bool isDebugBuild = true;
#endif
extern int fontSize;
extern bool isEnabled;

void Init();  // the game's whole log follows isEnabled

void Add(const Object& obj);  // lines of its class pass from now on
void Remove(const Object& obj);

// With the name of the object's class before them.
void Log(const Object& obj, Text message);
void LogWarning(const Object& obj, Text message);
void LogError(const Object& obj, Text message);
void LogBold(const Object& obj, Text message);
void LogItalic(const Object& obj, Text message);
void LogColor(const Object& obj, Text message, Text color);

void Log(Text message);
void LogWarning(Text message);
void LogError(Text message);
void LogBold(Text message);
void LogItalic(Text message);
void LogColor(Text message, Text color);
void LogColorBold(Text message, Text color);

#define LOG_IN_COLOR(name, color)                                     \
    inline void Log##name(Text message) { LogColor(message, color); } \
    inline void Log##name##Bold(Text message) { LogColorBold(message, color); }
LOG_IN_COLOR(Orange, "#ffa500ff")
LOG_IN_COLOR(Cyan, "cyan")
LOG_IN_COLOR(Magenta, "magenta")
LOG_IN_COLOR(Pink, "#ffb8c6ff")
LOG_IN_COLOR(Green, "green")
#undef LOG_IN_COLOR

// In the usual size; the values take the places of "{0}", "{1}" and so on.
void LogFormat(Text format, const std::vector<std::string>& values);
void LogWarningFormat(Text format, const std::vector<std::string>& values);
void LogErrorFormat(Text format, const std::vector<std::string>& values);
void LogException(const std::exception& exception);

// They only say what the code relies on.
inline void Assert(bool /*condition*/, Text /*message*/) {}
inline void LogAssertion(Text /*message*/) {}

void DrawRay(Vector2 start, Vector2 direction, Color color, float duration);
}  // namespace DebugUtils
