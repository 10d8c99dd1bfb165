#include "debug/DebugUtils.h"

int DebugUtils::fontSize = _defaultSize;
bool DebugUtils::isEnabled = false;

static std::set<std::string_view> _objects;  // by the names of their classes

void DebugUtils::Add(const Object& obj) { _objects.insert(obj.GetType().name); }
void DebugUtils::Remove(const Object& obj) { _objects.erase(obj.GetType().name); }

std::string DebugUtils::Bold(const std::string& message) { return "<b>" + message + "</b>"; }
std::string DebugUtils::Italic(const std::string& message) { return "<i>" + message + "</i>"; }
std::string DebugUtils::Colored(const std::string& message, const std::string& color) {
    return "<color=" + color + ">" + message + "</color>";
}

static void WriteStyled(Log::Type type, const std::string& message) {
    using namespace DebugUtils;
    if (!isEnabled) return;
    bool styled = fontSize != _defaultSize;
    ::Log::Write(type, styled ? "<size=" + std::to_string(fontSize) + ">" + message + "</size>" : message);
}

static void WriteTagged(Log::Type type, const Object& obj, const std::string& message) {
    if (_objects.contains(obj.GetType().name))
        WriteStyled(type, "[" + std::string(obj.GetType().name) + "]: " + message);
}

void DebugUtils::Log(const Object& obj, const std::string& text) { WriteTagged(::Log::Type::Log, obj, text); }
void DebugUtils::LogWarning(const Object& obj, const std::string& text) {
    WriteTagged(::Log::Type::Warning, obj, text);
}
void DebugUtils::LogError(const Object& obj, const std::string& text) {
    WriteTagged(::Log::Type::Error, obj, text);
}
void DebugUtils::Log(const std::string& text) { WriteStyled(::Log::Type::Log, text); }
void DebugUtils::LogWarning(const std::string& text) { WriteStyled(::Log::Type::Warning, text); }
void DebugUtils::LogError(const std::string& text) { WriteStyled(::Log::Type::Error, text); }
