// Log lines of chosen classes only, with emphasis for the console. Switched off until a developer needs it.
#pragma once

#include <set>
#include <string>

#include "engine/log/Log.h"
#include "engine/object/Object.h"

namespace DebugUtils {
inline constexpr int _defaultSize = 12;
extern int fontSize;
extern bool isEnabled;

void Add(const Object& obj);  // lines of its class pass from now on
void Remove(const Object& obj);

void Log(const Object& obj, const std::string& message);
void LogWarning(const Object& obj, const std::string& message);
void LogError(const Object& obj, const std::string& message);

void Log(const std::string& message);
void LogWarning(const std::string& message);
void LogError(const std::string& message);

std::string Bold(const std::string& message);
std::string Italic(const std::string& message);
std::string Colored(const std::string& message, const std::string& color);
}  // namespace DebugUtils
