// What the save says of language and controls, put into force when the game starts.
#pragma once

#include <optional>

#include "localization/Language.h"

namespace SavedSettings {
inline std::optional<Language> askedLanguage;  // on the command line: holds over the machine's and the save's
inline Language broughtLanguage = Language::English;  // in force when the game started: the options offer it

Language FirstLanguage();  // while no save has been read
void Apply();
void RestoreControls();  // of all connected devices
}  // namespace SavedSettings
