/*
 * Turns calls for log lines into tagged text and passes them on to the engine's log. Lines about
 * an object pass only if the name of its class is in a shared set, which starts empty. Plain and
 * object lines then get a size tag if needed, while formatted lines and exceptions skip that step.
 * All of them end in WritePlain, where isEnabled has the last word. Apart from this, a ray can be
 * drawn in the world for a limited time.
 */
#include "debug/DebugUtils.h"

#include <cmath>
#include <set>

#include "engine/log/LogSwitch.h"
#include "engine/object/World.h"
#include "localization/FillIn.h"

using DebugUtils::Text;
using LogType = Log::Type;

int DebugUtils::fontSize = _defaultSize;
bool DebugUtils::isEnabled = false;

// Holds views, not copies, so the class names must outlive the set.
static std::set<std::string_view> _objects;  // by the names of their classes

// Hands over the value isEnabled has at this moment; after a later change the engine's log follows
// only when this is called again. The leading :: is needed because Log alone would mean the
// function of this namespace.
void DebugUtils::Init() { ::Log::SetEnabled(isEnabled); }
void DebugUtils::Add(const Object& obj) { _objects.insert(obj.GetType().name); }
// Works by class, as Add does: removing one object silences all others of its class too.
void DebugUtils::Remove(const Object& obj) { _objects.erase(obj.GetType().name); }

static std::string Bold(Text message) { return "<b>" + message + "</b>"; }
static std::string Italic(Text message) { return "<i>" + message + "</i>"; }
static std::string Colored(Text message, Text color) {
    return "<color=" + color + ">" + message + "</color>";
}

static void WritePlain(LogType level, Text message) {
    if (DebugUtils::isEnabled) Log::Write(level, message);
}

// The size tag goes outside any other: at fontSize 20, "hi" becomes "<size=20>hi</size>", and at
// 12 it stays bare.
static void WriteStyled(LogType level, Text message) {
    const int size = DebugUtils::fontSize;
    WritePlain(level, size == DebugUtils::_defaultSize
                          ? message
                          : "<size=" + std::to_string(size) + ">" + message + "</size>");
}

static void WriteTagged(LogType level, const Object& obj, Text message) {
    if (_objects.contains(obj.GetType().name))
        WriteStyled(level, "[" + std::string(obj.GetType().name) + "]: " + message);
}

void DebugUtils::Log(const Object& obj, Text message) { WriteTagged(LogType::Log, obj, message); }
void DebugUtils::LogWarning(const Object& obj, Text message) { WriteTagged(LogType::Warning, obj, message); }
void DebugUtils::LogError(const Object& obj, Text message) { WriteTagged(LogType::Error, obj, message); }
// The message is wrapped before the class name is put in front, so the name itself stays plain:
// "[Name]: <b>hi</b>".
void DebugUtils::LogBold(const Object& obj, Text message) { Log(obj, Bold(message)); }
void DebugUtils::LogItalic(const Object& obj, Text message) { Log(obj, Italic(message)); }
void DebugUtils::LogColor(const Object& obj, Text message, Text color) { Log(obj, Colored(message, color)); }

void DebugUtils::Log(Text message) { WriteStyled(LogType::Log, message); }
void DebugUtils::LogWarning(Text message) { WriteStyled(LogType::Warning, message); }
void DebugUtils::LogError(Text message) { WriteStyled(LogType::Error, message); }
void DebugUtils::LogBold(Text message) { Log(Bold(message)); }
void DebugUtils::LogItalic(Text message) { Log(Italic(message)); }
void DebugUtils::LogColor(Text message, Text color) { Log(Colored(message, color)); }
// Colour is applied first and ends up inside: "<b><color=cyan>hi</color></b>".
void DebugUtils::LogColorBold(Text message, Text color) { Log(Bold(Colored(message, color))); }

void DebugUtils::LogFormat(Text format, const std::vector<std::string>& values) {
    WritePlain(LogType::Log, FillIn(format, values));
}
void DebugUtils::LogWarningFormat(Text format, const std::vector<std::string>& values) {
    WritePlain(LogType::Warning, FillIn(format, values));
}
void DebugUtils::LogErrorFormat(Text format, const std::vector<std::string>& values) {
    WritePlain(LogType::Error, FillIn(format, values));
}
void DebugUtils::LogException(const std::exception& exception) {
    WritePlain(LogType::Exception, exception.what());
}

void DebugUtils::DrawRay(Vector2 start, Vector2 direction, Color color, float duration) {
    SceneObject& ray = World::Create("Ray");
    // The box is placed by its middle, hence half the direction: from (0, 0) along (3, 4) it sits
    // at (1.5, 2) and is 5 long.
    ray.SetPosition(start + direction / 2);
    ray.SetRotation(direction.Degrees());
    ColorBox& line = ray.Add<ColorBox>();
    line.size = {direction.Length(), 1 / PIXELS_PER_UNIT};
    line.color = color;
    line.CallLater(duration, [&ray] { World::Destroy(ray); });
}
