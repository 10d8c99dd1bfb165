// What the save says of language and controls, put into force when the game starts.
#pragma once

#include <optional>
#include <vector>

#include "localization/Language.h"

namespace SavedSettings {
// On the command line: holds over the machine's and the save's until one is chosen in the options. Never
// saved.
inline std::optional<Language> askedLanguage;
// By the options: besides these two, each that was saved or asked for.
inline std::vector<Language> offeredLanguages{Language::English, Language::Portuguese};

Language FirstLanguage();  // while no save has been read
void Apply();
void RestoreControls();  // of all connected devices
}  // namespace SavedSettings
